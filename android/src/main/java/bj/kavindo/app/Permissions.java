package bj.kavindo.app;

import android.Manifest;
import android.app.ActivityManager;
import android.app.AppOpsManager;
import android.app.NotificationManager;
import android.content.Context;
import android.content.Intent;
import android.content.pm.PackageManager;
import android.location.LocationManager;
import android.net.Uri;
import android.os.Build;
import android.os.PowerManager;
import android.os.Process;
import android.provider.Settings;
import android.webkit.ValueCallback;

/** What the driver allows, by the names that the page has for it. */
final class Permissions {
  private static final String ALWAYS = "android.permission.ACCESS_BACKGROUND_LOCATION";
  private static final String NOTIFICATIONS = "android.permission.POST_NOTIFICATIONS";
  /** Xiaomi's own switch for windows that open from behind, and the page of its settings. */
  private static final int XIAOMI_WINDOWS = 10021;
  private static final String XIAOMI_SETTINGS = "miui.intent.action.APP_PERM_EDITOR";

  private final Context app;
  private final Page page;

  Permissions(Context app, Page page) {
    this.app = app;
    this.page = page;
  }

  private static boolean has(Context app, String permission) {
    return app.checkSelfPermission(permission) == PackageManager.PERMISSION_GRANTED;
  }

  /** At least while the driver sees the app. */
  static boolean allowsPosition(Context app) {
    return has(app, Manifest.permission.ACCESS_FINE_LOCATION);
  }

  static boolean allows(Context app, String name) {
    switch (name) {
      case "position":
        return allowsPosition(app) && (Build.VERSION.SDK_INT < 29 || has(app, ALWAYS));
      case "positionService":
        LocationManager locations = (LocationManager) app.getSystemService(Context.LOCATION_SERVICE);
        return locations.isProviderEnabled(LocationManager.GPS_PROVIDER)
            || locations.isProviderEnabled(LocationManager.NETWORK_PROVIDER);
      case "notifications":
        return Newer.areNotificationsEnabled((NotificationManager) app.getSystemService(Context.NOTIFICATION_SERVICE));
      case "microphone":
        return has(app, Manifest.permission.RECORD_AUDIO);
      case "calls":
        return has(app, Manifest.permission.CALL_PHONE);
      case "overlay":
        return Settings.canDrawOverlays(app);
      case "vendorOverlay":
        return allowsXiaomiWindows(app);
      case "battery":
        PowerManager power = (PowerManager) app.getSystemService(Context.POWER_SERVICE);
        return power.isIgnoringBatteryOptimizations(app.getPackageName());
      default:
        throw new IllegalArgumentException(name);
    }
  }

  private static boolean allowsXiaomiWindows(Context app) {
    AppOpsManager switches = (AppOpsManager) app.getSystemService(Context.APP_OPS_SERVICE);
    try {
      Object answer = AppOpsManager.class
          .getMethod("checkOpNoThrow", int.class, int.class, String.class)
          .invoke(switches, XIAOMI_WINDOWS, Process.myUid(), app.getPackageName());
      return answer.equals(AppOpsManager.MODE_ALLOWED);
    } catch (ReflectiveOperationException untold) {
      return true;
    }
  }

  /** Some phones have no such thing to allow. */
  private boolean lacks(String name) {
    switch (name) {
      case "overlay":
        ActivityManager activities = (ActivityManager) app.getSystemService(Context.ACTIVITY_SERVICE);
        return Build.VERSION.SDK_INT >= 29 && activities.isLowRamDevice();
      case "vendorOverlay":
        return !"xiaomi".equalsIgnoreCase(Build.MANUFACTURER);
      default:
        return false;
    }
  }

  String query(String name) {
    return lacks(name) ? "unavailable" : allows(app, name) ? "granted" : "prompt";
  }

  /** Answers once the driver has, or has come back from the phone's settings. */
  void ask(final String name, final ValueCallback<Object> answer) {
    PageActivity.Return then = new PageActivity.Return() {
      @Override
      public void come(boolean isDone, Intent with) {
        page.locator.refresh();
        // Android 15 bars it for an app that came as a file, and does not tell that from a driver who has not allowed it.
        boolean isBarred = name.equals("overlay") && Build.VERSION.SDK_INT >= 35 && query(name).equals("prompt");
        answer.onReceiveValue(isBarred ? "denied" : query(name));
      }
    };
    Uri us = Uri.parse("package:" + app.getPackageName());
    if (page.window == null || !query(name).equals("prompt")) then.come(false, null);
    else if (page.then != null) share(name, answer);
    else if (name.equals("positionService")) visit(new Intent(Settings.ACTION_LOCATION_SOURCE_SETTINGS), then);
    else if (name.equals("overlay")) visit(new Intent(Settings.ACTION_MANAGE_OVERLAY_PERMISSION, us), then);
    else if (name.equals("vendorOverlay")) visit(new Intent(XIAOMI_SETTINGS).putExtra("extra_pkgname", app.getPackageName()), then);
    else if (name.equals("battery")) visit(new Intent(Settings.ACTION_REQUEST_IGNORE_BATTERY_OPTIMIZATIONS, us), then);
    else ask(missing(name), then);
  }

  /** The phone asks one thing at a time: a second tap hears what has come of the first. */
  private void share(final String name, final ValueCallback<Object> answer) {
    final PageActivity.Return first = page.then;
    page.then = new PageActivity.Return() {
      @Override
      public void come(boolean isDone, Intent with) {
        first.come(isDone, with);
        answer.onReceiveValue(query(name));
      }
    };
  }

  private void visit(Intent settings, PageActivity.Return then) {
    page.window.visit(settings, then);
  }

  /** What the phone is to be asked for next; nothing where only its settings help. */
  private String[] missing(String name) {
    switch (name) {
      case "position":
        if (allowsPosition(app)) return new String[] {ALWAYS};
        // Asked for alone, the exact one is refused.
        return new String[] {Manifest.permission.ACCESS_FINE_LOCATION, Manifest.permission.ACCESS_COARSE_LOCATION};
      case "notifications":
        return Build.VERSION.SDK_INT < 33 ? null : new String[] {NOTIFICATIONS};
      case "microphone":
        return new String[] {Manifest.permission.RECORD_AUDIO};
      default:
        return new String[] {Manifest.permission.CALL_PHONE};
    }
  }

  /** After the second refusal only the phone's settings help. */
  private boolean asksNoMore(String permission) {
    return !page.window.shouldShowRequestPermissionRationale(permission);
  }

  private void ask(final String[] missing, final PageActivity.Return then) {
    Uri us = Uri.parse("package:" + app.getPackageName());
    final Intent ours = new Intent(Settings.ACTION_APPLICATION_DETAILS_SETTINGS, us);
    if (missing == null) {
      visit(ours, then);
      return;
    }
    final String asked = "asked " + missing[0];
    final boolean isRepeated = Kept.of(app).getBoolean(asked, false);
    Kept.of(app).edit().putBoolean(asked, true).apply();
    page.window.ask(missing, new PageActivity.Return() {
      @Override
      public void come(boolean isDone, Intent with) {
        boolean isGranted = has(app, missing[0]);
        boolean isHalf = missing[0].equals(Manifest.permission.ACCESS_FINE_LOCATION) && !allows(app, "position");
        // Without the right to place calls, the dialler does.
        boolean isNeeded = !missing[0].equals(Manifest.permission.CALL_PHONE);
        if (!isDone || page.window == null) then.come(false, null);
        else if (isGranted && isHalf) ask(missing("position"), then);
        else if (!isGranted && isNeeded && isRepeated && asksNoMore(missing[0])) visit(ours, then);
        else then.come(isGranted, null);
      }
    });
  }
}
