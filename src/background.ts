// The background worker: what must keep its pace while the page is hidden runs here, as long as the app is open.
import { simulateClock } from './phone/simulated-clock';
import { startOfferPoll } from './services/offers/poll';
import { startPositionJobs } from './services/position/jobs';

await simulateClock();
startOfferPoll();
startPositionJobs();
