package android.hardware.biometrics;

import android.content.Context;
import android.content.DialogInterface;
import android.os.CancellationSignal;
import java.util.concurrent.Executor;
import javax.crypto.Cipher;

/** Declares a class of Android 9 for the compiler; the phone has the real one. */
public class BiometricPrompt {
  public void authenticate(CryptoObject key, CancellationSignal end, Executor by, AuthenticationCallback then) {
    throw new RuntimeException("Stub!");
  }

  public static class Builder {
    public Builder(Context context) {
      throw new RuntimeException("Stub!");
    }

    public Builder setTitle(CharSequence title) {
      throw new RuntimeException("Stub!");
    }

    public Builder setDescription(CharSequence description) {
      throw new RuntimeException("Stub!");
    }

    public Builder setNegativeButton(CharSequence text, Executor by, DialogInterface.OnClickListener then) {
      throw new RuntimeException("Stub!");
    }

    public BiometricPrompt build() {
      throw new RuntimeException("Stub!");
    }
  }

  public static final class CryptoObject {
    public CryptoObject(Cipher cipher) {
      throw new RuntimeException("Stub!");
    }
  }

  public static class AuthenticationResult {}

  public abstract static class AuthenticationCallback {
    public void onAuthenticationSucceeded(AuthenticationResult result) {
      throw new RuntimeException("Stub!");
    }

    public void onAuthenticationError(int code, CharSequence text) {
      throw new RuntimeException("Stub!");
    }
  }
}
