// Tells that passengers can find the trip now.
import { observer } from 'mobx-react-lite';
import { goHome } from '../../../flow/home';
import { t } from '../../../lib/translation';
import { Success } from '../../../ui/pages/Success';
import css from '../questions/Questions.module.css';

export default observer(() => (
  <main className={css.page}>
    <Success
      isPlain
      title={t('Félicitations !')}
      text={t('Votre trajet a été publié avec succès')}
      onHome={() => goHome('instant')}
    />
  </main>
));
