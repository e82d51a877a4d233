// The English texts of the interface, by their French ones: one file for each subject.
import { accounts } from './accounts';
import { guides } from './guides';
import { history } from './history';
import { home } from './home';
import { messages } from './messages';
import { myTrips } from './my-trips';
import { offers } from './offers';
import { people } from './people';
import { places } from './places';
import { profile } from './profile';
import { ratings } from './ratings';
import { rental } from './rental';
import { rewards } from './rewards';
import { rides } from './rides';
import { shared } from './shared';
import { shell } from './shell';
import { transport } from './transport';
import { trips } from './trips';
import { wallet } from './wallet';

export const english = {
  ...accounts,
  ...guides,
  ...history,
  ...home,
  ...messages,
  ...myTrips,
  ...offers,
  ...people,
  ...places,
  ...profile,
  ...ratings,
  ...rental,
  ...rewards,
  ...rides,
  ...shared,
  ...shell,
  ...transport,
  ...trips,
  ...wallet,
};

/** Every text of the interface, in French. */
export type Text = keyof typeof english;
