package bj.kavindo.app;

import android.content.Context;
import android.graphics.Color;
import android.graphics.PixelFormat;
import android.graphics.Typeface;
import android.graphics.drawable.Drawable;
import android.graphics.drawable.GradientDrawable;
import android.provider.Settings;
import android.view.Gravity;
import android.view.MotionEvent;
import android.view.View;
import android.view.WindowManager;
import android.widget.TextView;
import org.json.JSONException;
import org.json.JSONObject;

/** Two lines over other apps, which the driver drags about; a tap leads back to the app. */
final class Bubble implements View.OnTouchListener {
  /** TYPE_APPLICATION_OVERLAY, since Android 8. */
  private static final int OVER_OTHER_APPS = 2038;

  private final Context app;
  private final Page page;
  private final WindowManager windows;
  private final float dot;
  private final WindowManager.LayoutParams place = new WindowManager.LayoutParams(
      WindowManager.LayoutParams.WRAP_CONTENT,
      WindowManager.LayoutParams.WRAP_CONTENT,
      OVER_OTHER_APPS,
      WindowManager.LayoutParams.FLAG_NOT_FOCUSABLE,
      PixelFormat.TRANSLUCENT);
  private TextView card;
  private float fromX;
  private float fromY;
  private boolean isDragged;

  Bubble(Context app, Page page) {
    this.app = app;
    this.page = page;
    windows = (WindowManager) app.getSystemService(Context.WINDOW_SERVICE);
    dot = app.getResources().getDisplayMetrics().density;
    place.gravity = Gravity.TOP | Gravity.LEFT;
    place.x = dots(50);
  }

  private int dots(int length) {
    return Math.round(length * dot);
  }

  void show(String title, String line) {
    if (!Settings.canDrawOverlays(app)) return;
    if (card == null) {
      card = draw();
      windows.addView(card, place);
    }
    card.setText(title + "\n" + line);
  }

  private TextView draw() {
    GradientDrawable white = new GradientDrawable();
    white.setColor(Color.WHITE);
    white.setCornerRadius(dots(10));
    white.setStroke(1, 0x33000000);
    Drawable logo = app.getDrawable(R.drawable.logo);
    logo.setBounds(0, 0, dots(50), dots(50));
    TextView text = new TextView(app);
    text.setBackground(white);
    text.setTextColor(0xff30313f);
    text.setTextSize(15);
    text.setTypeface(Typeface.DEFAULT_BOLD);
    text.setGravity(Gravity.CENTER_VERTICAL);
    text.setCompoundDrawables(logo, null, null, null);
    text.setCompoundDrawablePadding(dots(8));
    text.setPadding(dots(8), dots(8), dots(20), dots(8));
    text.setOnTouchListener(this);
    return text;
  }

  void hide() {
    if (card == null) return;
    windows.removeView(card);
    card = null;
  }

  @Override
  public boolean onTouch(View view, MotionEvent event) {
    switch (event.getAction()) {
      case MotionEvent.ACTION_DOWN:
        fromX = event.getRawX() - place.x;
        fromY = event.getRawY() - place.y;
        isDragged = false;
        break;
      case MotionEvent.ACTION_MOVE:
        int x = (int) (event.getRawX() - fromX);
        int y = (int) (event.getRawY() - fromY);
        // A finger never lies quite still.
        if (!isDragged && Math.abs(x - place.x) + Math.abs(y - place.y) < dots(12)) break;
        isDragged = true;
        place.x = x;
        place.y = y;
        windows.updateViewLayout(view, place);
        break;
      case MotionEvent.ACTION_UP:
        if (!isDragged) open();
        break;
    }
    return true;
  }

  private void open() {
    page.toFront();
    try {
      page.tapped(new JSONObject().put("route", "/dashboard").put("action", ""));
    } catch (JSONException impossible) {
      throw new AssertionError(impossible);
    }
  }
}
