// A function for each back-end call.
import { createClient } from './http';
import { account } from './operations/account';
import { carpool } from './operations/carpool';
import { ratings } from './operations/ratings';
import { rental } from './operations/rental';
import { rides } from './operations/rides';
import { signIn } from './operations/sign-in';
import { transport } from './operations/transport';
import { wallet } from './operations/wallet';

export const operations = {
  ...signIn,
  ...account,
  ...rides,
  ...carpool,
  ...rental,
  ...transport,
  ...wallet,
  ...ratings,
};

/** Takes the values of the path, if it has any, then the body: `client.updateUser({ id }, form)`. */
export const client = createClient(operations);
