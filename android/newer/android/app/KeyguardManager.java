package android.app;

/** Declares what Android 8 has added to this class; the phone has the real one. */
public class KeyguardManager {
  public boolean isKeyguardLocked() {
    throw new RuntimeException("Stub!");
  }

  public void requestDismissKeyguard(Activity over, KeyguardDismissCallback then) {
    throw new RuntimeException("Stub!");
  }

  public abstract static class KeyguardDismissCallback {
    public void onDismissSucceeded() {
      throw new RuntimeException("Stub!");
    }

    public void onDismissCancelled() {
      throw new RuntimeException("Stub!");
    }

    public void onDismissError() {
      throw new RuntimeException("Stub!");
    }
  }
}
