// The background worker: what must keep its pace while the page is hidden runs here, as long as the app is open.
import { startPositionJobs } from './services/position-jobs';

startPositionJobs();
