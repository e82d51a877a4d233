package bj.kavindo.app;

import android.app.Activity;
import android.app.Notification;
import android.app.NotificationChannel;
import android.app.NotificationManager;
import android.content.Context;
import android.content.Intent;
import android.location.Location;

/** Calls that every phone since Android 8 knows, and the library we compile with does not. */
final class Newer {
  static void startForegroundService(Context context, Intent service) {
    call(Context.class, context, "startForegroundService", Intent.class, service);
  }

  static void createNotificationChannel(NotificationManager manager, NotificationChannel channel) {
    call(NotificationManager.class, manager, "createNotificationChannel", NotificationChannel.class, channel);
  }

  static void setChannelId(Notification.Builder notice, String channel) {
    call(Notification.Builder.class, notice, "setChannelId", String.class, channel);
  }

  /** Since Android 8.1. */
  static void setOverLock(Activity window, boolean isOver) {
    call(Activity.class, window, "setShowWhenLocked", boolean.class, isOver);
    call(Activity.class, window, "setTurnScreenOn", boolean.class, isOver);
  }

  static void setTimeoutAfter(Notification.Builder notice, long ms) {
    call(Notification.Builder.class, notice, "setTimeoutAfter", long.class, ms);
  }

  static boolean areNotificationsEnabled(NotificationManager manager) {
    return (boolean) call(NotificationManager.class, manager, "areNotificationsEnabled", null, null);
  }

  /** Degrees; 0 where the phone does not know it. */
  static float getBearingAccuracyDegrees(Location at) {
    return (float) call(Location.class, at, "getBearingAccuracyDegrees", null, null);
  }

  private static Object call(Class<?> type, Object on, String name, Class<?> of, Object value) {
    try {
      return of == null ? type.getMethod(name).invoke(on) : type.getMethod(name, of).invoke(on, value);
    } catch (ReflectiveOperationException failed) {
      throw new IllegalStateException(name, failed);
    }
  }
}
