package android.app;

import android.media.AudioAttributes;
import android.net.Uri;

/** Declares a class of Android 8 for the compiler; the phone has the real one. */
public final class NotificationChannel {
  public NotificationChannel(String id, CharSequence name, int importance) {
    throw new RuntimeException("Stub!");
  }

  public void setDescription(String description) {
    throw new RuntimeException("Stub!");
  }

  public void setSound(Uri sound, AudioAttributes kind) {
    throw new RuntimeException("Stub!");
  }

  public void setVibrationPattern(long[] pattern) {
    throw new RuntimeException("Stub!");
  }
}
