package bj.kavindo.app;

import android.app.Activity;
import android.content.ActivityNotFoundException;
import android.content.Intent;
import android.os.Bundle;
import android.view.ViewGroup;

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
    page = Page.of(this);
    page.shownIn(this);
    show();
  }

  void show() {
    takeOut();
    setContentView(page.view);
  }

  @Override
  protected void onNewIntent(Intent intent) {
    super.onNewIntent(intent);
    page.lift();
  }

  @Override
  protected void onStart() {
    super.onStart();
    page.lift();
    page.setVisible(true);
  }

  @Override
  protected void onStop() {
    if (page.window == this) page.setVisible(false);
    super.onStop();
  }

  @Override
  protected void onDestroy() {
    if (page.window == this) {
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

  @Override
  public void onBackPressed() {
    if (!page.tell("back", null)) moveTaskToBack(true);
  }

  void ask(String[] permissions, Return then) {
    page.then = then;
    requestPermissions(permissions, 0);
  }

  void visit(Intent other, Return then) {
    page.then = then;
    try {
      startActivityForResult(other, 0);
    } catch (ActivityNotFoundException none) {
      come(false, null);
    }
  }

  @Override
  public void onRequestPermissionsResult(int request, String[] permissions, int[] results) {
    come(true, null);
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
