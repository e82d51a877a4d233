package android.window;

/** Declares where Android 13 is told of it; the phone has the real one. */
public interface OnBackInvokedDispatcher {
  void registerOnBackInvokedCallback(int priority, OnBackInvokedCallback callback);
}
