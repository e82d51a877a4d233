package bj.kavindo.app;

import android.app.Activity;
import android.app.Notification;
import android.app.NotificationChannel;
import android.app.NotificationManager;
import android.app.Service;
import android.content.Context;
import android.content.Intent;
import android.content.pm.PackageInfo;
import android.location.Location;
import android.os.Build;
import android.webkit.WebView;
import android.window.OnBackInvokedCallback;
import android.window.OnBackInvokedDispatcher;

/** Calls that every phone since Android 8 knows, and the library we compile with does not. */
final class Newer {
  static void startForegroundService(Context context, Intent service) {
    call(Context.class, context, "startForegroundService", Intent.class, service);
  }

  /** `types` tells newer phones what it does. */
  static void startForeground(Service service, int id, Notification notice, int types) {
    if (Build.VERSION.SDK_INT < 29) service.startForeground(id, notice);
    else call(Service.class, service, "startForeground", int.class, id, Notification.class, notice, int.class, types);
  }

  static void createNotificationChannel(NotificationManager manager, NotificationChannel channel) {
    call(NotificationManager.class, manager, "createNotificationChannel", NotificationChannel.class, channel);
  }

  static void setChannelId(Notification.Builder notice, String channel) {
    call(Notification.Builder.class, notice, "setChannelId", String.class, channel);
  }

  /** Since Android 8.1. */
  static void setOverLock(Activity window, boolean isOver) {
    // The second one looks at once whether to wake the screen.
    call(Activity.class, window, "setTurnScreenOn", boolean.class, isOver);
    call(Activity.class, window, "setShowWhenLocked", boolean.class, isOver);
  }

  static void setTimeoutAfter(Notification.Builder notice, long ms) {
    call(Notification.Builder.class, notice, "setTimeoutAfter", long.class, ms);
  }

  static boolean areNotificationsEnabled(NotificationManager manager) {
    return (boolean) call(NotificationManager.class, manager, "areNotificationsEnabled");
  }

  /** Degrees; 0 where the phone does not know it. */
  static float getBearingAccuracyDegrees(Location at) {
    return (float) call(Location.class, at, "getBearingAccuracyDegrees");
  }

  /** Since Android 13; newer phones know no other back key. */
  static void onBack(Activity window, final Runnable then) {
    OnBackInvokedDispatcher keys = (OnBackInvokedDispatcher) call(Activity.class, window, "getOnBackInvokedDispatcher");
    keys.registerOnBackInvokedCallback(0, new OnBackInvokedCallback() {
      @Override
      public void onBackInvoked() {
        then.run();
      }
    });
  }

  /** The app whose web view the phone uses: Chrome, or one of its own. */
  static String webViewPackage() {
    PackageInfo used = (PackageInfo) call(WebView.class, null, "getCurrentWebViewPackage");
    return used == null ? "com.google.android.webview" : used.packageName;
  }

  /** Each value follows its class. */
  private static Object call(Class<?> type, Object on, String name, Object... given) {
    Class<?>[] classes = new Class<?>[given.length / 2];
    Object[] values = new Object[classes.length];
    for (int i = 0; i < classes.length; i++) {
      classes[i] = (Class<?>) given[2 * i];
      values[i] = given[2 * i + 1];
    }
    try {
      return type.getMethod(name, classes).invoke(on, values);
    } catch (ReflectiveOperationException failed) {
      throw new IllegalStateException(name, failed);
    }
  }
}
