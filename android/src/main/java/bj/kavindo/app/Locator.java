package bj.kavindo.app;

import android.content.Context;
import android.location.Location;
import android.location.LocationListener;
import android.location.LocationManager;
import android.os.Build;
import android.os.Bundle;
import java.util.List;
import org.json.JSONException;
import org.json.JSONObject;

/** Tells the page the position while it follows it, as long as the driver looks or is at work. */
final class Locator implements LocationListener {
  /** For so long after the satellites' word, in ms, no guess by the network counts. */
  private static final long EXACT = 15_000;
  /** How far off a guess of unknown accuracy may be, in metres: the page then waits a little for a better position. */
  private static final float ANYWHERE = 100_000;

  private final Context app;
  private final Page page;
  private final LocationManager locations;
  private boolean isFollowed;
  /** In ms; 0 while it reads nothing. */
  private long pace;
  /** When the satellites last spoke, on the phone's own clock: theirs may differ. */
  private long exact = -EXACT;

  Locator(Context app, Page page) {
    this.app = app;
    this.page = page;
    locations = (LocationManager) app.getSystemService(Context.LOCATION_SERVICE);
  }

  /** False when the driver does not allow it; it begins as soon as they do. */
  boolean follow(boolean isFollowed) {
    this.isFollowed = isFollowed;
    refresh();
    return Permissions.allowsPosition(app);
  }

  /** Called whenever one of its conditions may have changed. */
  void refresh() {
    boolean isDue = isFollowed && (Page.isVisible || WorkService.isRunning) && Permissions.allowsPosition(app);
    // Nobody watches the map while it is hidden, and the battery has to last the day.
    long due = !isDue ? 0 : Page.isVisible ? 1000 : 10_000;
    if (due == pace) return;
    if (pace > 0) locations.removeUpdates(this);
    pace = due;
    if (pace == 0) return;
    List<String> sources = locations.getAllProviders();
    // Newer phones combine all others under one name, which alone would spare the satellites.
    String guess = Build.VERSION.SDK_INT >= 31 && sources.contains("fused") ? "fused" : LocationManager.NETWORK_PROVIDER;
    for (String source : new String[] {LocationManager.GPS_PROVIDER, guess}) {
      if (sources.contains(source)) locations.requestLocationUpdates(source, pace, 0, this);
    }
  }

  /** Some phones give no number for what they do not know, and no message carries that. */
  private static boolean isKnown(double told) {
    return !Double.isNaN(told) && !Double.isInfinite(told);
  }

  /** As other phones say it. */
  private static double orZero(double told) {
    return isKnown(told) ? told : 0;
  }

  @Override
  public void onLocationChanged(Location at) {
    if (!isKnown(at.getLatitude()) || !isKnown(at.getLongitude())) return;
    long now = at.getElapsedRealtimeNanos() / 1_000_000;
    boolean isExact = LocationManager.GPS_PROVIDER.equals(at.getProvider());
    if (isExact) exact = now;
    else if (now - exact < EXACT) return;
    try {
      JSONObject fix = new JSONObject()
          .put("latitude", at.getLatitude())
          .put("longitude", at.getLongitude())
          .put("accuracy", isExact || isKnown(at.getAccuracy()) ? orZero(at.getAccuracy()) : ANYWHERE)
          .put("altitude", orZero(at.getAltitude()))
          .put("speed", orZero(at.getSpeed()))
          .put("time", at.getTime());
      // Standing still, the phone knows none.
      if (at.hasBearing() && isKnown(at.getBearing())) {
        fix.put("heading", at.getBearing()).put("headingAccuracy", orZero(Newer.getBearingAccuracyDegrees(at)));
      }
      page.tell("position", fix);
    } catch (JSONException impossible) {
      throw new AssertionError(impossible);
    }
  }

  /** By the time it is switched on again, the driver may have gone far. */
  @Override
  public void onProviderDisabled(String source) {
    page.tell("lost", null);
  }

  // Phones before Android 11 call these.
  @Override
  public void onStatusChanged(String source, int status, Bundle more) {}

  @Override
  public void onProviderEnabled(String source) {}
}
