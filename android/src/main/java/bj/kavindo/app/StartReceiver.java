package bj.kavindo.app;

import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;

/** After a restart of the phone, or a newer package, a driver who was at work still is. */
public final class StartReceiver extends BroadcastReceiver {
  @Override
  public void onReceive(Context context, Intent intent) {
    if (WorkService.isDue(context)) WorkService.start(context);
  }
}
