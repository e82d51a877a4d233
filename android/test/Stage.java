import java.io.File;
import java.io.FileInputStream;
import java.io.IOException;
import java.io.InputStream;
import java.util.ArrayList;
import java.util.List;
import java.util.jar.JarFile;
import org.objectweb.asm.ClassReader;
import org.objectweb.asm.ClassVisitor;
import org.objectweb.asm.ClassWriter;
import org.objectweb.asm.FieldVisitor;
import org.objectweb.asm.MethodVisitor;
import org.objectweb.asm.Opcodes;
import org.objectweb.asm.Type;
import org.objectweb.asm.commons.GeneratorAdapter;

/**
 * Runs the package's own code on Java: gives the empty methods of Android's library a body that asks `Twins`.
 * Arguments: what newer phones add to the library, the library itself, then the places of all other classes.
 */
public final class Stage extends ClassLoader implements Opcodes {
  /** Methods that the library is too old to know, and every phone has; a static one says so at its end. */
  private static final String[][] NEWER = {
    {"android/content/Context", "startForegroundService", "(Landroid/content/Intent;)Landroid/content/ComponentName;"},
    {"android/app/Service", "startForeground", "(ILandroid/app/Notification;I)V"},
    {"android/app/Activity", "setShowWhenLocked", "(Z)V"},
    {"android/app/Activity", "setTurnScreenOn", "(Z)V"},
    {"android/app/Activity", "getOnBackInvokedDispatcher", "()Landroid/window/OnBackInvokedDispatcher;"},
    {"android/app/NotificationManager", "createNotificationChannel", "(Landroid/app/NotificationChannel;)V"},
    {"android/app/NotificationManager", "areNotificationsEnabled", "()Z"},
    {"android/webkit/WebView", "getCurrentWebViewPackage", "()Landroid/content/pm/PackageInfo;", "static"},
    {"android/location/Location", "getBearingAccuracyDegrees", "()F"},
    {"android/app/Notification$Builder", "setTimeoutAfter", "(J)Landroid/app/Notification$Builder;"},
    {"android/app/Notification$Builder", "setChannelId", "(Ljava/lang/String;)Landroid/app/Notification$Builder;"},
  };

  private final List<Object> library;
  private final List<Object> others;

  private Stage(String[] paths) throws IOException {
    super(Stage.class.getClassLoader());
    List<Object> places = new ArrayList<>();
    for (String path : paths) places.add(new File(path).isDirectory() ? new File(path) : new JarFile(path));
    library = places.subList(0, 2);
    others = places.subList(2, places.size());
  }

  public static void main(String[] paths) throws Exception {
    new Stage(paths).loadClass("Twins").getMethod("run").invoke(null);
  }

  @Override
  protected Class<?> loadClass(String name, boolean resolve) throws ClassNotFoundException {
    synchronized (getClassLoadingLock(name)) {
      Class<?> known = findLoadedClass(name);
      if (known != null) return known;
      try {
        byte[] code = code(name.replace('.', '/') + ".class");
        return code == null ? super.loadClass(name, resolve) : defineClass(name, code, 0, code.length);
      } catch (IOException unreadable) {
        throw new ClassNotFoundException(name, unreadable);
      }
    }
  }

  private byte[] code(String path) throws IOException {
    byte[] ours = find(others, path);
    if (ours != null || !path.startsWith("android/")) return ours;
    byte[] empty = find(library, path);
    return empty == null ? null : filled(empty);
  }

  private static byte[] find(List<Object> places, String path) throws IOException {
    for (Object place : places) {
      if (place instanceof File) {
        File file = new File((File) place, path);
        if (file.exists()) return read(new FileInputStream(file));
      } else {
        JarFile jar = (JarFile) place;
        if (jar.getEntry(path) != null) return read(jar.getInputStream(jar.getEntry(path)));
      }
    }
    return null;
  }

  private static byte[] read(InputStream from) throws IOException {
    try (InputStream closed = from) {
      return closed.readAllBytes();
    }
  }

  private static byte[] filled(byte[] code) {
    ClassWriter writer = new ClassWriter(ClassWriter.COMPUTE_MAXS);
    new ClassReader(code).accept(new ClassVisitor(ASM9, writer) {
      private String owner;
      private boolean isInterface;

      @Override
      public void visit(int version, int access, String name, String generic, String parent, String[] interfaces) {
        owner = name;
        isInterface = (access & ACC_INTERFACE) != 0;
        int open = isInterface ? access : access & ~(ACC_ABSTRACT | ACC_FINAL);
        super.visit(version, open, name, generic, parent, interfaces);
      }

      @Override
      public FieldVisitor visitField(int access, String name, String type, String generic, Object value) {
        return super.visitField(isInterface ? access : access & ~ACC_FINAL, name, type, generic, value);
      }

      @Override
      public MethodVisitor visitMethod(int access, String name, String type, String generic, String[] errors) {
        if (isInterface) return super.visitMethod(access, name, type, generic, errors);
        MethodVisitor to = super.visitMethod(access & ~(ACC_ABSTRACT | ACC_FINAL | ACC_NATIVE), name, type, generic, errors);
        if ((access & (ACC_ABSTRACT | ACC_NATIVE)) == 0) return new Body(to, owner, access, name, type);
        ask(to, owner, access & ~ACC_ABSTRACT, name, type);
        return null;
      }

      @Override
      public void visitEnd() {
        for (String[] newer : NEWER) {
          int access = newer.length > 3 ? ACC_PUBLIC | ACC_STATIC : ACC_PUBLIC;
          if (newer[0].equals(owner)) ask(super.visitMethod(access, newer[1], newer[2], null, null), owner, access, newer[1], newer[2]);
        }
        super.visitEnd();
      }
    }, ClassReader.SKIP_FRAMES | ClassReader.SKIP_DEBUG);
    return writer.toByteArray();
  }

  private static void ask(MethodVisitor to, String owner, int access, String name, String type) {
    to.visitCode();
    body(to, owner, access, name, type);
    to.visitMaxs(0, 0);
    to.visitEnd();
  }

  private static void body(MethodVisitor to, String owner, int access, String name, String type) {
    GeneratorAdapter code = new GeneratorAdapter(ASM9, to, access, name, type) {};
    code.push(owner);
    code.push(name);
    code.push(Type.getReturnType(type).getClassName());
    if ((access & ACC_STATIC) != 0) code.visitInsn(ACONST_NULL);
    else code.loadThis();
    code.loadArgArray();
    code.visitMethodInsn(
        INVOKESTATIC,
        "Twins",
        "ask",
        "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/Object;[Ljava/lang/Object;)Ljava/lang/Object;",
        false);
    if (Type.getReturnType(type) == Type.VOID_TYPE) code.pop();
    else code.unbox(Type.getReturnType(type));
    code.returnValue();
  }

  /** The library's methods only throw: from there on the body is ours. */
  private static final class Body extends MethodVisitor {
    private final Runnable ours;
    private boolean isOver;

    Body(MethodVisitor to, String owner, int access, String name, String type) {
      super(ASM9, to);
      ours = () -> body(to, owner, access, name, type);
    }

    @Override
    public void visitTypeInsn(int code, String type) {
      if (isOver) return;
      isOver = code == NEW && type.equals("java/lang/RuntimeException");
      if (isOver) ours.run();
      else super.visitTypeInsn(code, type);
    }

    @Override
    public void visitInsn(int code) {
      if (!isOver) super.visitInsn(code);
    }

    @Override
    public void visitLdcInsn(Object value) {
      if (!isOver) super.visitLdcInsn(value);
    }

    @Override
    public void visitMethodInsn(int code, String owner, String name, String type, boolean isInterface) {
      if (!isOver) super.visitMethodInsn(code, owner, name, type, isInterface);
    }
  }
}
