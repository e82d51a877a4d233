// The round button that opens the ways to the support, upwards and to its left.
import { Menu, MessageCircleMore, Pencil } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import { countAsNew } from '../../ui/pages/second-tap';
import css from './FeedbackButton.module.css';
import { _FeedbackButtonState } from './FeedbackButton.state';

export const FeedbackButton = observer(() => {
  const state = useOwnState(_FeedbackButtonState, usePage());
  const write = () => {
    // A card of the panel comes up in its place.
    countAsNew(document.body);
    void state.write();
  };
  return (
    // The picture of the screen leaves it out.
    <div className={css.fan} data-open={state.isOpen} data-capture="exclude">
      <div inert={!state.isOpen}>
        <button type="button" aria-label={t('Écrire au support')} onClick={write}>
          <Pencil aria-hidden />
        </button>
        <button type="button" aria-label={t('Mes demandes au support')} onClick={state.openTickets}>
          <Menu aria-hidden />
        </button>
      </div>
      <button
        type="button"
        aria-label={t('Signaler un problème')}
        aria-expanded={state.isOpen}
        aria-busy={state.isTaking}
        onClick={state.toggle}
      >
        <MessageCircleMore aria-hidden />
      </button>
    </div>
  );
});
