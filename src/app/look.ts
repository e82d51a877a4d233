// The Android package opens the app here now and then, while its driver uses others: it posts what is new, and does nothing else.
import { remembered } from '../data/store/remembered';
import { firstPicture } from '../lib/first-picture';
import { connectAndroid } from '../phone/android';
import { work } from '../phone/work';
import { postNews } from '../services/documents-as-pushes';

export async function look(): Promise<void> {
  connectAndroid();
  // There is none to wait for.
  firstPicture.complete();
  try {
    const user = await remembered.fetchUser();
    if (user?.id !== undefined) await postNews(user.id);
  } finally {
    work.looked();
  }
}
