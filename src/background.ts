// The background worker: what must keep its pace while the page is hidden runs here, as long as the app is open.
import { startOfferPoll } from './services/offers/poll';
import { startPositionJobs } from './services/position-jobs';

startOfferPoll();
startPositionJobs();
