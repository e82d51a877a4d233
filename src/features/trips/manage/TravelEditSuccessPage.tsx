// Tells that passengers find the trip as it was changed.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Success } from '../../../ui/pages/Success';
import css from '../questions/Questions.module.css';

export default observer(() => (
  <main className={css.page}>
    <Success isPlain title={t('Félicitations !')} text={t('Votre trajet a été modifié avec succès')} />
  </main>
));
