package bj.kavindo.app;

import android.app.Service;
import android.content.Context;
import android.content.Intent;
import android.os.Handler;
import android.os.IBinder;
import android.os.PowerManager;

/** Runs while the driver is at work: for as long, the phone keeps the page alive, with or without a window. */
public final class WorkService extends Service {
  private static final String AT_WORK = "at work";
  /** ServiceInfo.FOREGROUND_SERVICE_TYPE_LOCATION, and …_MICROPHONE. */
  private static final int LOCATES = 8;
  private static final int HEARS = 128;

  static boolean isRunning;
  /** The page listens to the driver, for a call. */
  private static boolean hears;

  private PowerManager.WakeLock awake;

  /** Remembered over a restart of the phone. */
  static boolean isDue(Context app) {
    return Kept.of(app).getBoolean(AT_WORK, false);
  }

  static void set(Context app, boolean atWork) {
    if (atWork != isDue(app)) Kept.of(app).edit().putBoolean(AT_WORK, atWork).apply();
    if (atWork && !isRunning) start(app);
    // One that is still beginning ends by itself: stopped before, it would take the whole app with it.
    if (!atWork && isRunning) app.stopService(new Intent(app, WorkService.class));
  }

  /** The phone goes on listening behind other apps only for a service that has said so before the driver's eyes. */
  static void hear(Context app) {
    hears = true;
    if (isRunning && Page.isVisible) app.startService(new Intent(app, WorkService.class));
  }

  static void start(Context app) {
    // Without the position the phone would end the whole app for it.
    if (!(Page.isVisible ? Permissions.allowsPosition(app) : Permissions.allows(app, "position"))) return;
    try {
      Newer.startForegroundService(app, new Intent(app, WorkService.class));
    } catch (IllegalStateException refused) {
      // The page asks again soon, and a phone that refuses now allows it as soon as the driver looks.
    }
  }

  @Override
  public int onStartCommand(Intent intent, int flags, int id) {
    try {
      Newer.startForeground(this, Notices.WORK, Notices.work(this), hears && Page.isVisible ? LOCATES | HEARS : LOCATES);
    } catch (IllegalStateException refused) {
      // One that runs goes on as before.
      if (isRunning) return START_STICKY;
      // The phone has begun it anew by itself, and the driver allows the position no longer.
      stopSelf();
      return START_NOT_STICKY;
    }
    if (isRunning) return START_STICKY;
    if (!isDue(this)) {
      stopSelf();
      return START_NOT_STICKY;
    }
    boolean isFirst = awake == null;
    awake = ((PowerManager) getSystemService(POWER_SERVICE)).newWakeLock(PowerManager.PARTIAL_WAKE_LOCK, "kavindo:work");
    if (!Page.isPossible()) {
      // A dark phone would sleep over the next try; a longer wait is not worth its battery.
      if (isFirst) awake.acquire(60_000);
      // One that is just being replaced is there by the next try; else the notice then says what is missing.
      Notices.setWork(this, getString(R.string.app), getString(R.string.old_web_view));
      new Handler().postDelayed(new Runnable() {
        @Override
        public void run() {
          start(WorkService.this);
        }
      }, 30_000);
      return START_STICKY;
    }
    isRunning = true;
    // The screen may go dark; the page goes on.
    awake.acquire();
    // After a restart of the phone this is what loads it.
    Page.of(this).refresh();
    return START_STICKY;
  }

  @Override
  public void onDestroy() {
    if (isRunning) {
      isRunning = false;
      hears = false;
      awake.release();
      Page.of(this).refresh();
      Page.endIfIdle();
    }
    super.onDestroy();
  }

  @Override
  public IBinder onBind(Intent intent) {
    return null;
  }
}
