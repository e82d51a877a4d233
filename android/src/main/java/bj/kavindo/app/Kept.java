package bj.kavindo.app;

import android.content.Context;
import android.content.SharedPreferences;

/** The few things that the package itself remembers. */
final class Kept {
  static SharedPreferences of(Context context) {
    return context.getSharedPreferences("package", Context.MODE_PRIVATE);
  }
}
