package android.window;

/** Declares what Android 13 calls for the back key; the phone has the real one. */
public interface OnBackInvokedCallback {
  void onBackInvoked();
}
