package bj.kavindo.app;

import android.app.Activity;
import android.content.ActivityNotFoundException;
import android.content.Intent;
import android.graphics.Color;
import android.net.Uri;
import android.os.Build;
import android.os.Bundle;
import android.view.Gravity;
import android.view.View;
import android.view.ViewGroup;
import android.widget.FrameLayout;
import android.widget.TextView;

/** The window in which the driver sees the page. Any app may open it, so it reads nothing of what they send along. */
public final class PageActivity extends Activity {
  /** What goes on when the driver has answered the phone, or comes back from another app. */
  interface Return {
    void come(boolean isDone, Intent with);
  }

  private Page page;

  @Override
  protected void onCreate(Bundle state) {
    super.onCreate(state);
    if (!Page.isPossible()) {
      setContentView(between(advice()));
      return;
    }
    page = Page.of(this);
    page.shownIn(this);
    show();
    if (Build.VERSION.SDK_INT >= 33) {
      Newer.onBack(this, new Runnable() {
        @Override
        public void run() {
          onBackPressed();
        }
      });
    }
  }

  void show() {
    takeOut();
    setContentView(between(page.isOutdated() ? advice() : page.view));
  }

  /** Newer phones draw under their bars and the keyboard: there the view lies between them, on ground in the app's colour. */
  View between(View view) {
    FrameLayout ground = new FrameLayout(this);
    ground.setBackgroundColor(getColor(R.color.brand));
    ground.setFitsSystemWindows(true);
    ground.addView(view);
    return ground;
  }

  /** A web view too old for the app would show its logo for ever, and without one there is no page. */
  private View advice() {
    TextView text = new TextView(this);
    text.setText(R.string.old_web_view);
    text.setTextSize(20);
    text.setGravity(Gravity.CENTER);
    text.setPadding(48, 48, 48, 48);
    text.setBackgroundColor(Color.WHITE);
    text.setOnClickListener(new View.OnClickListener() {
      @Override
      public void onClick(View touched) {
        Uri store = Uri.parse("market://details?id=" + Newer.webViewPackage());
        new Abilities(PageActivity.this, page).open(new Intent(Intent.ACTION_VIEW, store));
      }
    });
    return text;
  }

  @Override
  protected void onNewIntent(Intent intent) {
    super.onNewIntent(intent);
    if (page != null) {
      page.lift();
      return;
    }
    // The work may have found a web view meanwhile, and bring an offer.
    finish();
    startActivity(intent);
  }

  @Override
  protected void onStart() {
    super.onStart();
    if (page == null) return;
    page.lift();
    page.setVisible(true);
  }

  @Override
  protected void onStop() {
    // By the driver's return there may be a web view.
    if (page == null) finish();
    else if (page.window == this) page.setVisible(false);
    super.onStop();
  }

  @Override
  protected void onDestroy() {
    if (page != null && page.window == this) {
      if (page.other != null) page.other.close();
      takeOut();
      page.shownIn(null);
      // Another one follows at once, or when the driver comes back from the camera.
      boolean isReplaced = isChangingConfigurations() || !isFinishing() && page.then != null;
      if (WorkService.isRunning && !isReplaced) page.renew();
      else if (isFinishing()) Page.endIfIdle();
    }
    super.onDestroy();
  }

  private void takeOut() {
    ViewGroup around = (ViewGroup) page.view.getParent();
    if (around != null) around.removeView(page.view);
  }

  /** Called by phones before Android 13. */
  @Override
  public void onBackPressed() {
    if (page == null || !page.tell("back", null)) moveTaskToBack(true);
  }

  void ask(String[] permissions, Return then) {
    page.then = then;
    requestPermissions(permissions, 0);
  }

  void visit(Intent other, Return then) {
    page.then = then;
    try {
      startActivityForResult(other, 0);
    } catch (ActivityNotFoundException | SecurityException none) {
      come(false, null);
    }
  }

  @Override
  public void onRequestPermissionsResult(int request, String[] permissions, int[] results) {
    // Nothing is told of a question that was interrupted.
    come(permissions.length > 0, null);
  }

  @Override
  protected void onActivityResult(int request, int result, Intent with) {
    come(result == RESULT_OK, with);
  }

  private void come(boolean isDone, Intent with) {
    Return then = page.then;
    page.then = null;
    if (then != null) then.come(isDone, with);
  }
}
