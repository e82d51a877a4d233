package bj.kavindo.app;

import android.content.ActivityNotFoundException;
import android.content.Context;
import android.content.Intent;
import android.media.AudioAttributes;
import android.media.AudioManager;
import android.net.Uri;
import android.os.Vibrator;
import android.telephony.TelephonyManager;
import android.webkit.ValueCallback;
import android.widget.Toast;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/** What the page may ask of the phone, one name for each; `src/phone/android.ts` is the other end. */
final class Abilities {
  private final Context app;
  private final Page page;
  private final Permissions permissions;
  private final Bubble bubble;

  Abilities(Context app, Page page) {
    this.app = app;
    this.page = page;
    permissions = new Permissions(app, page);
    bubble = new Bubble(app, page);
  }

  void call(String name, Object value, ValueCallback<Object> answer) throws JSONException {
    switch (name) {
      case "query":
        answer.onReceiveValue(permissions.query((String) value));
        return;
      case "ask":
        permissions.ask((String) value, answer);
        return;
      case "follow":
        answer.onReceiveValue(page.locator.follow((boolean) value));
        return;
      case "shows":
        answer.onReceiveValue(Notices.shows(app, (String) value));
        return;
      case "country":
        answer.onReceiveValue(((TelephonyManager) app.getSystemService(Context.TELEPHONY_SERVICE)).getSimCountryIso());
        return;
      case "hasLock":
        answer.onReceiveValue(DriverCheck.isThere());
        return;
      case "check":
        DriverCheck.ask(app, page, (boolean) value, answer);
        return;
      case "unlock":
        page.unlock(answer);
        return;
      case "coverLock":
        page.coverLock((boolean) value);
        break;
      case "work":
        work(value instanceof JSONObject ? (JSONObject) value : null);
        break;
      case "lookOut":
        NewsJob.set(app, (boolean) value);
        break;
      case "looked":
        Page.endLook();
        break;
      case "notify":
        Notices.show(app, (JSONObject) value);
        if (((JSONObject) value).optBoolean("calls")) page.callDriver();
        break;
      case "clear":
        Notices.clear(app, value instanceof String ? (String) value : null);
        break;
      case "badge":
        badge((int) value);
        break;
      case "bubble":
        JSONArray lines = value instanceof JSONArray ? (JSONArray) value : null;
        if (lines == null) bubble.hide();
        else bubble.show(lines.getString(0), lines.getString(1));
        break;
      case "stayOn":
        page.view.setKeepScreenOn((boolean) value);
        break;
      case "vibrate":
        vibrate((JSONArray) value);
        break;
      case "loud":
        AudioManager sounds = (AudioManager) app.getSystemService(Context.AUDIO_SERVICE);
        sounds.setStreamVolume(AudioManager.STREAM_MUSIC, sounds.getStreamMaxVolume(AudioManager.STREAM_MUSIC), 0);
        break;
      case "open":
        open(Uri.parse((String) value));
        break;
      case "share":
        open(Intent.createChooser(new Intent(Intent.ACTION_SEND).setType("text/plain").putExtra(Intent.EXTRA_TEXT, (String) value), null));
        break;
      case "document":
        JSONObject file = (JSONObject) value;
        open(HandedFiles.show(app, file.getString("name"), file.getString("type"), file.getString("data")));
        break;
      case "leave":
        if (page.window != null) page.window.moveTaskToBack(true);
        break;
      default:
        // The page may be newer than this package.
        answer.onReceiveValue(null);
        return;
    }
    answer.onReceiveValue(true);
  }

  private void work(JSONObject lines) throws JSONException {
    if (lines != null) Notices.setWork(app, lines.getString("title"), lines.getString("text"));
    WorkService.set(app, lines != null);
  }

  /** Start screens that show numbers listen to this; others show a dot for each notification. */
  private void badge(int count) {
    app.sendBroadcast(new Intent("android.intent.action.BADGE_COUNT_UPDATE")
        .putExtra("badge_count", count)
        .putExtra("badge_count_package_name", app.getPackageName())
        .putExtra("badge_count_class_name", PageActivity.class.getName()));
  }

  private void vibrate(JSONArray pattern) throws JSONException {
    Vibrator vibrator = (Vibrator) app.getSystemService(Context.VIBRATOR_SERVICE);
    vibrator.cancel();
    if (pattern.length() == 0) return;
    // The phone's patterns begin with a rest.
    long[] times = new long[pattern.length() + 1];
    for (int i = 0; i < pattern.length(); i++) times[i + 1] = pattern.getLong(i);
    AudioAttributes ringing = new AudioAttributes.Builder().setUsage(AudioAttributes.USAGE_NOTIFICATION_RINGTONE).build();
    vibrator.vibrate(times, -1, ringing);
  }

  /** Our page is trusted with a call that the phone places at once; the driver is asked the first time. */
  private void open(final Uri address) {
    // Codes with * and # can move money: with them the dialler waits for the driver's finger.
    boolean isNumber = "tel".equals(address.getScheme()) && address.getSchemeSpecificPart().matches("[+0-9 ]+");
    if (!isNumber) {
      open(new Intent(Intent.ACTION_VIEW, address));
      return;
    }
    permissions.ask("calls", new ValueCallback<Object>() {
      @Override
      public void onReceiveValue(Object allowed) {
        open(new Intent("granted".equals(allowed) ? Intent.ACTION_CALL : Intent.ACTION_DIAL, address));
      }
    });
  }

  void open(Intent other) {
    try {
      app.startActivity(other.addFlags(Intent.FLAG_ACTIVITY_NEW_TASK));
    } catch (ActivityNotFoundException | SecurityException none) {
      Toast.makeText(app, R.string.no_app, Toast.LENGTH_LONG).show();
    }
  }

  void end() {
    bubble.hide();
  }
}
