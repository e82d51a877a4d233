package bj.kavindo.app;

import android.app.KeyguardManager;
import android.content.Context;
import android.content.Intent;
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
import javax.crypto.Cipher;
import javax.crypto.KeyGenerator;
import javax.crypto.spec.GCMParameterSpec;

/**
 * The phone's own check of its driver, by finger, face or code. A passed one gives the page a secret that is always the
 * same, and lies sealed by a key which the phone uses only right after such a check.
 */
final class DriverCheck {
  private static final String KEYS = "AndroidKeyStore";
  private static final String NAME = "sign-in";
  private static final String SECRET = "sealed secret";
  private static final String START = "its start";

  private static KeyguardManager lock(Context app) {
    return (KeyguardManager) app.getSystemService(Context.KEYGUARD_SERVICE);
  }

  static boolean isThere(Context app) {
    return lock(app).isDeviceSecure();
  }

  /** Answers with the secret, which is a new one when `isNew`; with nothing when the driver does not pass. */
  static void ask(final Context app, Page page, final boolean isNew, final ValueCallback<Object> answer) {
    Intent check = lock(app).createConfirmDeviceCredentialIntent(app.getString(R.string.app), app.getString(R.string.check_driver));
    if (check == null || page.window == null) {
      answer.onReceiveValue(null);
      return;
    }
    page.window.visit(check, new PageActivity.Return() {
      @Override
      public void come(boolean isPassed, Intent with) {
        try {
          answer.onReceiveValue(!isPassed ? null : isNew ? make(app) : open(app));
        } catch (GeneralSecurityException | IOException | ProviderException gone) {
          // The phone drops the key when its driver changes the lock: the password is asked for again.
          answer.onReceiveValue(null);
        }
      }
    });
  }

  private static String make(Context app) throws GeneralSecurityException {
    KeyGenerator maker = KeyGenerator.getInstance(KeyProperties.KEY_ALGORITHM_AES, KEYS);
    maker.init(new KeyGenParameterSpec.Builder(NAME, KeyProperties.PURPOSE_ENCRYPT | KeyProperties.PURPOSE_DECRYPT)
        .setBlockModes(KeyProperties.BLOCK_MODE_GCM)
        .setEncryptionPaddings(KeyProperties.ENCRYPTION_PADDING_NONE)
        .setUserAuthenticationRequired(true)
        .setUserAuthenticationValidityDurationSeconds(30)
        .build());
    Cipher seal = Cipher.getInstance("AES/GCM/NoPadding");
    seal.init(Cipher.ENCRYPT_MODE, maker.generateKey());
    byte[] secret = new byte[32];
    new SecureRandom().nextBytes(secret);
    Kept.of(app).edit().putString(SECRET, text(seal.doFinal(secret))).putString(START, text(seal.getIV())).apply();
    return text(secret);
  }

  private static String open(Context app) throws GeneralSecurityException, IOException {
    KeyStore keys = KeyStore.getInstance(KEYS);
    keys.load(null);
    Key key = keys.getKey(NAME, null);
    if (key == null) return null;
    Cipher seal = Cipher.getInstance("AES/GCM/NoPadding");
    seal.init(Cipher.DECRYPT_MODE, key, new GCMParameterSpec(128, bytes(Kept.of(app).getString(START, ""))));
    return text(seal.doFinal(bytes(Kept.of(app).getString(SECRET, ""))));
  }

  private static String text(byte[] bytes) {
    return Base64.encodeToString(bytes, Base64.NO_WRAP);
  }

  private static byte[] bytes(String text) {
    return Base64.decode(text, Base64.NO_WRAP);
  }
}
