package bj.kavindo.app;

import android.app.Activity;
import android.content.Intent;
import android.os.Bundle;
import org.json.JSONException;
import org.json.JSONObject;

/** Takes the touch on a notification, which no other app can do, and opens the window. */
public final class TapActivity extends Activity {
  @Override
  protected void onCreate(Bundle state) {
    super.onCreate(state);
    try {
      JSONObject tap = new JSONObject(getIntent().getStringExtra("tap"));
      Notices.clear(this, tap.getString("tag"));
      if (Page.isPossible()) Page.of(this).tapped(tap);
    } catch (JSONException impossible) {
      throw new AssertionError(impossible);
    }
    startActivity(new Intent(this, PageActivity.class));
    finish();
  }
}
