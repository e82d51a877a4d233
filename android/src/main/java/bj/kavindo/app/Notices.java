package bj.kavindo.app;

import android.app.Notification;
import android.app.NotificationChannel;
import android.app.NotificationManager;
import android.app.PendingIntent;
import android.content.Context;
import android.content.Intent;
import android.service.notification.StatusBarNotification;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/** The phone's notifications: those that the page shows, and the one that stands while the driver is at work. */
final class Notices {
  static final int WORK = 888;
  private static final int OTHER = 1;
  private static final int LOW = 2;
  private static final int HIGH = 4;
  private static final long[] CALLING = {0, 1000, 500, 1000, 500, 1000, 500};

  private static String[] work;

  private static NotificationManager manager(Context context) {
    return (NotificationManager) context.getSystemService(Context.NOTIFICATION_SERVICE);
  }

  private static Notification.Builder begin(Context context, NotificationChannel channel, String id) {
    Newer.createNotificationChannel(manager(context), channel);
    Notification.Builder notice = new Notification.Builder(context)
        .setSmallIcon(R.drawable.notice)
        .setColor(context.getColor(R.color.brand));
    Newer.setChannelId(notice, id);
    return notice;
  }

  private static PendingIntent window(Context context) {
    return PendingIntent.getActivity(context, 0, new Intent(context, PageActivity.class), PendingIntent.FLAG_IMMUTABLE);
  }

  private static PendingIntent tap(Context context, JSONObject notice, String action) throws JSONException {
    String tap = new JSONObject()
        .put("tag", notice.getString("tag"))
        .put("route", notice.getString("route"))
        .put("action", action)
        .put("data", notice.opt("data"))
        .toString();
    Intent touched = new Intent(context, TapActivity.class).addFlags(Intent.FLAG_ACTIVITY_NEW_TASK).putExtra("tap", tap);
    int flags = PendingIntent.FLAG_UPDATE_CURRENT | PendingIntent.FLAG_IMMUTABLE;
    return PendingIntent.getActivity(context, tap.hashCode(), touched, flags);
  }

  static Notification work(Context context) {
    NotificationChannel channel = new NotificationChannel("ride_service_channel", "Service de courses VTC", LOW);
    channel.setDescription("Ce canal est utilisé pour le service de courses VTC.");
    return begin(context, channel, "ride_service_channel")
        .setContentTitle(work == null ? context.getString(R.string.work_title) : work[0])
        .setContentText(work == null ? context.getString(R.string.work_text) : work[1])
        .setContentIntent(window(context))
        .setVisibility(Notification.VISIBILITY_PUBLIC)
        .setShowWhen(false)
        .setOngoing(true)
        .build();
  }

  static void setWork(Context context, String title, String text) {
    work = new String[] {title, text};
    if (WorkService.isRunning) manager(context).notify(WORK, work(context));
  }

  static void show(Context context, JSONObject notice) throws JSONException {
    boolean calls = notice.optBoolean("calls");
    String id = calls ? "ride_requests_channel_high" : "high_importance_channel";
    String name = calls ? "Demandes de course urgentes" : "High Importance Notifications";
    NotificationChannel channel = new NotificationChannel(id, name, HIGH);
    channel.setDescription("Ce canal est utilisé pour les " + (calls ? "demandes de course urgentes." : "notifications importantes."));
    if (calls) {
      // The page rings.
      channel.setSound(null, null);
      channel.setVibrationPattern(CALLING);
    }
    Notification.Builder shown = begin(context, channel, id)
        .setContentTitle(notice.getString("title"))
        .setContentText(notice.getString("body"))
        .setStyle(new Notification.BigTextStyle().bigText(notice.getString("body")))
        .setContentIntent(tap(context, notice, ""))
        // What somebody writes to the driver is for nobody else who sees the locked phone.
        .setVisibility(calls ? Notification.VISIBILITY_PUBLIC : Notification.VISIBILITY_SECRET)
        .setAutoCancel(true);
    JSONArray actions = notice.optJSONArray("actions");
    for (int i = 0; actions != null && i < actions.length(); i++) {
      JSONObject action = actions.getJSONObject(i);
      shown.addAction(0, action.getString("title"), tap(context, notice, action.getString("action")));
    }
    if (calls) {
      // On a phone that lies dark its window opens by itself.
      shown.setCategory(Notification.CATEGORY_CALL).setOngoing(true).setFullScreenIntent(window(context), true);
      // The page takes it back sooner, unless the phone has ended it.
      Newer.setTimeoutAfter(shown, 60_000);
    }
    manager(context).notify(notice.getString("tag"), OTHER, shown.build());
  }

  static boolean shows(Context context, String tag) {
    for (StatusBarNotification shown : manager(context).getActiveNotifications()) {
      if (tag.equals(shown.getTag())) return true;
    }
    return false;
  }

  /** All when no tag is given; the phone itself keeps the one of the service. */
  static void clear(Context context, String tag) {
    if (tag == null) manager(context).cancelAll();
    else manager(context).cancel(tag, OTHER);
  }
}
