import java.io.InputStream;
import java.io.OutputStream;
import java.security.InvalidAlgorithmParameterException;
import java.security.Key;
import java.security.KeyStoreSpi;
import java.security.Provider;
import java.security.SecureRandom;
import java.security.cert.Certificate;
import java.security.spec.AlgorithmParameterSpec;
import java.util.Collections;
import java.util.Date;
import java.util.Enumeration;
import javax.crypto.KeyGeneratorSpi;
import javax.crypto.SecretKey;
import javax.crypto.spec.SecretKeySpec;

/** The phone's own keys: makes one, and gives the one made last. */
public final class Keys extends Provider {
  private static SecretKey key;
  /** Without one that it knows, the phone makes no key that asks for it. */
  static boolean hasFinger = true;

  public Keys() {
    super("AndroidKeyStore", "1", "");
    put("KeyGenerator.AES", Maker.class.getName());
    put("KeyStore.AndroidKeyStore", Store.class.getName());
  }

  public static final class Maker extends KeyGeneratorSpi {
    protected void engineInit(SecureRandom random) {}
    protected void engineInit(int size, SecureRandom random) {}

    protected void engineInit(AlgorithmParameterSpec how, SecureRandom random) throws InvalidAlgorithmParameterException {
      if (!hasFinger) throw new InvalidAlgorithmParameterException("At least one biometric must be enrolled");
    }

    protected SecretKey engineGenerateKey() {
      byte[] bytes = new byte[32];
      new SecureRandom().nextBytes(bytes);
      return key = new SecretKeySpec(bytes, "AES");
    }
  }

  public static final class Store extends KeyStoreSpi {
    public Key engineGetKey(String name, char[] password) { return key; }
    public void engineLoad(InputStream from, char[] password) {}
    public void engineStore(OutputStream to, char[] password) {}
    public Certificate[] engineGetCertificateChain(String name) { return null; }
    public Certificate engineGetCertificate(String name) { return null; }
    public Date engineGetCreationDate(String name) { return null; }
    public void engineSetKeyEntry(String name, Key key, char[] password, Certificate[] chain) {}
    public void engineSetKeyEntry(String name, byte[] key, Certificate[] chain) {}
    public void engineSetCertificateEntry(String name, Certificate certificate) {}
    public void engineDeleteEntry(String name) {}
    public Enumeration<String> engineAliases() { return Collections.emptyEnumeration(); }
    public boolean engineContainsAlias(String name) { return true; }
    public int engineSize() { return 1; }
    public boolean engineIsKeyEntry(String name) { return true; }
    public boolean engineIsCertificateEntry(String name) { return false; }
    public String engineGetCertificateAlias(Certificate certificate) { return null; }
  }
}
