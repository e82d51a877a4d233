package bj.kavindo.app;

import android.content.Context;
import android.content.DialogInterface;
import android.hardware.biometrics.BiometricPrompt;
import android.os.Build;
import android.os.CancellationSignal;
import android.os.Handler;
import android.os.Looper;
import android.security.keystore.KeyGenParameterSpec;
import android.security.keystore.KeyProperties;
import android.util.Base64;
import android.webkit.ValueCallback;
import java.io.IOException;
import java.security.GeneralSecurityException;
import java.security.Key;
import java.security.KeyStore;
import java.security.ProviderException;
import java.security.SecureRandom;
import java.util.concurrent.Executor;
import javax.crypto.Cipher;
import javax.crypto.KeyGenerator;
import javax.crypto.spec.GCMParameterSpec;

/**
 * The phone's own check of its driver, by finger or face: its code would let in whoever has seen it typed. A passed one gives
 * the page a secret that is always the same, and lies sealed by a key which the phone uses for that one check only.
 */
final class DriverCheck {
  private static final String KEYS = "AndroidKeyStore";
  private static final String NAME = "sign-in";
  private static final String SECRET = "sealed secret";
  private static final String START = "its start";

  /** Phones before Android 9 ask in no way of their own, and one without a finger or a face to know makes no such key. */
  static boolean isThere() {
    if (Build.VERSION.SDK_INT < 28) return false;
    try {
      maker();
      return true;
    } catch (GeneralSecurityException | RuntimeException none) {
      return false;
    }
  }

  /** Answers with the secret, which is a new one when `isNew`; with nothing when the driver does not pass. */
  static void ask(final Context app, Page page, final boolean isNew, final ValueCallback<Object> answer) {
    final Cipher seal = page.window == null || !isThere() ? null : seal(app, isNew);
    if (seal == null) {
      answer.onReceiveValue(null);
      return;
    }
    final Handler main = new Handler(Looper.getMainLooper());
    Executor soon = new Executor() {
      @Override
      public void execute(Runnable call) {
        main.post(call);
      }
    };
    DialogInterface.OnClickListener refuse = new DialogInterface.OnClickListener() {
      @Override
      public void onClick(DialogInterface window, int button) {
        answer.onReceiveValue(null);
      }
    };
    BiometricPrompt.AuthenticationCallback then = new BiometricPrompt.AuthenticationCallback() {
      @Override
      public void onAuthenticationSucceeded(BiometricPrompt.AuthenticationResult result) {
        try {
          answer.onReceiveValue(isNew ? make(app, seal) : open(app, seal));
        } catch (GeneralSecurityException | ProviderException gone) {
          answer.onReceiveValue(null);
        }
      }

      @Override
      public void onAuthenticationError(int code, CharSequence text) {
        answer.onReceiveValue(null);
      }
    };
    new BiometricPrompt.Builder(page.window)
        .setTitle(app.getString(R.string.app))
        // A title has one line only.
        .setDescription(app.getString(R.string.check_driver))
        .setNegativeButton(app.getString(R.string.cancel), soon, refuse)
        .build()
        .authenticate(new BiometricPrompt.CryptoObject(seal), new CancellationSignal(), soon, then);
  }

  /** Its key takes a check for each single use. */
  private static KeyGenerator maker() throws GeneralSecurityException {
    KeyGenerator maker = KeyGenerator.getInstance(KeyProperties.KEY_ALGORITHM_AES, KEYS);
    maker.init(new KeyGenParameterSpec.Builder(NAME, KeyProperties.PURPOSE_ENCRYPT | KeyProperties.PURPOSE_DECRYPT)
        .setBlockModes(KeyProperties.BLOCK_MODE_GCM)
        .setEncryptionPaddings(KeyProperties.ENCRYPTION_PADDING_NONE)
        .setUserAuthenticationRequired(true)
        .build());
    return maker;
  }

  /** What the check lets seal or open, once. Nothing where the phone has dropped the key, as it does for a new finger. */
  private static Cipher seal(Context app, boolean isNew) {
    try {
      Cipher seal = Cipher.getInstance("AES/GCM/NoPadding");
      if (isNew) {
        seal.init(Cipher.ENCRYPT_MODE, maker().generateKey());
        return seal;
      }
      KeyStore keys = KeyStore.getInstance(KEYS);
      keys.load(null);
      Key key = keys.getKey(NAME, null);
      if (key == null) return null;
      seal.init(Cipher.DECRYPT_MODE, key, new GCMParameterSpec(128, bytes(Kept.of(app).getString(START, ""))));
      return seal;
    } catch (GeneralSecurityException | IOException | ProviderException gone) {
      return null;
    }
  }

  private static String make(Context app, Cipher seal) throws GeneralSecurityException {
    byte[] secret = new byte[32];
    new SecureRandom().nextBytes(secret);
    Kept.of(app).edit().putString(SECRET, text(seal.doFinal(secret))).putString(START, text(seal.getIV())).apply();
    return text(secret);
  }

  private static String open(Context app, Cipher seal) throws GeneralSecurityException {
    return text(seal.doFinal(bytes(Kept.of(app).getString(SECRET, ""))));
  }

  private static String text(byte[] bytes) {
    return Base64.encodeToString(bytes, Base64.NO_WRAP);
  }

  private static byte[] bytes(String text) {
    return Base64.decode(text, Base64.NO_WRAP);
  }
}
