import android.app.Activity;
import android.app.KeyguardManager;
import android.app.Service;
import android.content.BroadcastReceiver;
import android.content.ContentProvider;
import android.content.Context;
import android.content.Intent;
import android.hardware.biometrics.BiometricPrompt;
import android.location.Location;
import android.location.LocationListener;
import android.service.notification.StatusBarNotification;
import android.view.MotionEvent;
import android.view.View;
import android.view.WindowManager;
import android.webkit.PermissionRequest;
import android.webkit.ServiceWorkerClient;
import android.webkit.WebChromeClient;
import android.webkit.WebMessage;
import android.webkit.WebMessagePort;
import android.webkit.WebResourceRequest;
import android.webkit.WebResourceResponse;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import android.window.OnBackInvokedCallback;
import java.io.BufferedReader;
import java.io.File;
import java.io.FileInputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.InputStreamReader;
import java.lang.reflect.Field;
import java.lang.reflect.InvocationTargetException;
import java.lang.reflect.Method;
import java.lang.reflect.Modifier;
import java.lang.reflect.Proxy;
import java.net.URI;
import java.nio.file.Files;
import java.security.Security;
import java.util.ArrayDeque;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.Base64;
import java.util.Collections;
import java.util.Deque;
import java.util.HashMap;
import java.util.HashSet;
import java.util.IdentityHashMap;
import java.util.LinkedHashMap;
import java.util.Map;
import java.util.Objects;
import java.util.Set;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/**
 * A phone with Android 16 as far as the package uses one. It reads what happens to it line by line, and tells what it does.
 * A method without a twin here keeps what is set and gives it back.
 */
public final class Twins {
  private static final Map<Object, Map<String, Object>> KEPT = new IdentityHashMap<>();
  private static final Deque<Runnable> POSTED = new ArrayDeque<>();
  private static final Deque<Runnable> LATER = new ArrayDeque<>();
  /** What keeps a dark phone from sleeping. */
  private static final Set<Object> AWAKE = new HashSet<>();
  private static int minutes;
  /** The windows that the app has opened from behind: a cheap phone needs a second for it. */
  private static final Deque<Intent> COMING = new ArrayDeque<>();

  // What the phone is like, and what runs on it.
  private static final Context APP = make(android.app.Application.class);
  private static final Object WORKERS = make(android.webkit.ServiceWorkerController.class);
  private static final Set<String> ALLOWED = new HashSet<>();
  private static final Map<String, Object> SETTINGS = new HashMap<>();
  private static final Map<String, Object> NOTICES = new LinkedHashMap<>();
  private static final Map<Class<?>, Service> SERVICES = new LinkedHashMap<>();
  private static Activity window;
  private static boolean isInFront;
  /** Our window lies on top of all others; the lock may hide it all the same. */
  private static boolean isOnTop;
  private static boolean isLocked;
  /** Hears whether the driver unlocks the phone. */
  private static KeyguardManager.KeyguardDismissCallback unlocking;
  /** A window without a picture takes a touch. */
  private static boolean isTouched;
  private static LocationListener follower;
  private static View overlay;
  private static WindowManager.LayoutParams overlayPlace;
  /** What our window shows. */
  private static View content;
  private static OnBackInvokedCallback back;
  /** Hears whether the driver has passed. */
  private static BiometricPrompt.AuthenticationCallback check;
  /** What the phone runs every quarter of an hour, whether the app is open or not. */
  private static Class<?> job;
  /** Lies over our window. */
  private static android.app.Dialog dialog;
  private static WebView page;
  /** Rests while another one looks for news. */
  private static WebView resting;
  /** The port that was made last, and the one that our page has taken. */
  private static WebMessagePort opened;
  private static WebMessagePort taken;
  /** What the driver is asked for, and the other app that was opened last. */
  private static String[] asked;
  private static Intent outside;

  // The library asks here.

  public static Object ask(String owner, String name, String returns, Object self, Object[] given) throws Throwable {
    Class<?> type = Class.forName(owner.replace('/', '.'), false, Twins.class.getClassLoader());
    Object[] all = new Object[given.length + 1];
    all[0] = self;
    System.arraycopy(given, 0, all, 1, given.length);
    for (Class<?> of = type; of != null && of != Object.class; of = of.getSuperclass()) {
      Method twin = twin(of, name.equals("<init>") ? "create" : name, all);
      if (twin == null) continue;
      try {
        return twin.invoke(null, all);
      } catch (InvocationTargetException failed) {
        throw failed.getCause();
      }
    }
    return kept(type, name, returns, self, given);
  }

  private static Method twin(Class<?> of, String name, Object[] given) {
    String simple = of.getName().substring(of.getName().lastIndexOf('.') + 1).replace('$', '_');
    for (Class<?> twins : Twins.class.getDeclaredClasses()) {
      if (!twins.getSimpleName().equals(simple + "_")) continue;
      for (Method method : twins.getDeclaredMethods()) {
        if (method.getName().equals(name) && fits(method.getParameterTypes(), given)) return method;
      }
    }
    return null;
  }

  private static boolean fits(Class<?>[] types, Object[] given) {
    if (types.length != given.length) return false;
    for (int i = 0; i < types.length; i++) {
      if (given[i] != null && !types[i].isPrimitive() && !types[i].isInstance(given[i])) return false;
    }
    return true;
  }

  private static Object kept(Class<?> type, String name, String returns, Object self, Object[] given) {
    if (self != null && given.length > 0) of(self).put(name.replaceFirst("^set", ""), given.length == 1 ? given[0] : given);
    Object known = self == null || given.length > 0 ? null : of(self).get(name.replaceFirst("^(get|is)", ""));
    if (known != null) return known;
    switch (returns) {
      case "boolean": return false;
      case "int": return 0;
      case "long": return 0L;
      case "float": return 0f;
      case "double": return 0d;
      default: return type.getName().equals(returns) ? self : null;
    }
  }

  private static Map<String, Object> of(Object self) {
    return KEPT.computeIfAbsent(self, any -> new HashMap<>());
  }

  @SuppressWarnings("unchecked")
  private static <T> T make(Class<T> type) {
    try {
      if (type.isInterface()) {
        return (T) Proxy.newProxyInstance(type.getClassLoader(), new Class<?>[] {type}, (self, method, given) -> {
          if (method.getDeclaringClass() == Object.class) return method.getName().equals("hashCode") ? System.identityHashCode(self) : self == given[0];
          String owner = method.getDeclaringClass().getName();
          return ask(owner, method.getName(), method.getReturnType().getName(), self, given == null ? new Object[0] : given);
        });
      }
      Field unsafe = sun.misc.Unsafe.class.getDeclaredField("theUnsafe");
      unsafe.setAccessible(true);
      return (T) ((sun.misc.Unsafe) unsafe.get(null)).allocateInstance(type);
    } catch (ReflectiveOperationException impossible) {
      throw new AssertionError(impossible);
    }
  }

  // Twins: each named like its class, with the object itself as the first parameter.

  static final class Context_ {
    static Context getApplicationContext(Object self) { return APP; }
    static String getPackageName(Object self) { return "bj.kavindo.app"; }
    static int checkSelfPermission(Object self, String name) { return ALLOWED.contains(name) ? 0 : -1; }
    static Object getSharedPreferences(Object self, String name, int mode) { return make(android.content.SharedPreferences.class); }
    static File getCacheDir(Object self) { return new File(System.getProperty("cache")); }
    static Object getDrawable(Object self, int id) { return make(android.graphics.drawable.ColorDrawable.class); }
    static String getString(Object self, int id) throws Exception { return Resources_.getString(self, id); }
    static Object getAssets(Object self) { return make(android.content.res.AssetManager.class); }
    static Object getResources(Object self) { return make(android.content.res.Resources.class); }

    static Object getSystemService(Object self, String name) {
      switch (name) {
        case Context.ACTIVITY_SERVICE: return make(android.app.ActivityManager.class);
        case Context.AUDIO_SERVICE: return make(android.media.AudioManager.class);
        case Context.JOB_SCHEDULER_SERVICE: return make(android.app.job.JobScheduler.class);
        case Context.KEYGUARD_SERVICE: return make(android.app.KeyguardManager.class);
        case Context.LOCATION_SERVICE: return make(android.location.LocationManager.class);
        case Context.NOTIFICATION_SERVICE: return make(android.app.NotificationManager.class);
        case Context.POWER_SERVICE: return make(android.os.PowerManager.class);
        case Context.TELEPHONY_SERVICE: return make(android.telephony.TelephonyManager.class);
        case Context.VIBRATOR_SERVICE: return make(android.os.Vibrator.class);
        case Context.WINDOW_SERVICE: return make(android.view.WindowManager.class);
        default: throw new IllegalArgumentException(name);
      }
    }

    static Object startForegroundService(Object self, Intent intent) throws Exception {
      Service service = serviceOf(intent);
      POSTED.add(() -> {
        service.onStartCommand(intent, 0, 1);
        promised(service);
      });
      return null;
    }

    static Object startService(Object self, Intent intent) throws Exception {
      Service service = serviceOf(intent);
      POSTED.add(() -> service.onStartCommand(intent, 0, 1));
      return null;
    }

    private static Service serviceOf(Intent intent) throws Exception {
      Class<?> type = (Class<?>) of(intent).get("class");
      Service service = SERVICES.get(type);
      if (service == null) SERVICES.put(type, service = (Service) type.getConstructor().newInstance());
      return service;
    }

    private static void promised(Service service) {
      if (!of(service).containsKey("notice")) throw new IllegalStateException("Context.startForegroundService() did not then call Service.startForeground()");
    }

    static boolean stopService(Object self, Intent intent) {
      Service service = SERVICES.get(of(intent).get("class"));
      if (service == null) return false;
      promised(service);
      Service_.stopSelf(service);
      return true;
    }

    static void sendBroadcast(Object self, Intent intent) { say("does", "number " + of(intent).get("badge_count")); }

    static void startActivity(Object self, Intent intent) throws Exception {
      if (!isInFront && !isTouched && !ALLOWED.contains("overlay")) {
        say("refused", "Background activity start");
        return;
      }
      if (isInFront || isTouched) open(intent);
      else COMING.add(intent);
    }
  }

  private static void setOnTop(boolean now) throws Exception {
    isOnTop = now;
    setInFront(now);
  }

  /** The lock hides every window that may not lie over it. */
  private static void lockAway() throws Exception {
    if (window != null) setInFront(isOnTop && (!isLocked || Boolean.TRUE.equals(of(window).get("ShowWhenLocked"))));
  }

  private static void setInFront(boolean now) throws Exception {
    if (now == isInFront) return;
    isInFront = now;
    if (window == null) return;
    call(window, now ? "onStart" : "onStop", null, null);
    if (page != null) View_.dispatchWindowVisibilityChanged(page, View_.getWindowVisibility(page));
  }

  private static void open(Intent intent) throws Exception {
    Class<?> type = (Class<?>) of(intent).get("class");
    if (type == null) {
      outside = intent;
      Object what = of(intent).getOrDefault("Data", of(intent).get(Intent.EXTRA_TEXT));
      boolean isShut = (what + "").startsWith("package:") && ALLOWED.contains("shut settings");
      if (isShut || (what + "").startsWith("closed:")) throw new SecurityException("Not open to others");
      say("outside", of(intent).get("action") + " " + (what == null ? "" : what));
      return;
    }
    if (!type.getSimpleName().equals("PageActivity")) {
      Activity other = (Activity) type.getConstructor().newInstance();
      of(other).put("Intent", intent);
      isTouched = true;
      call(other, "onCreate", android.os.Bundle.class, null);
      isTouched = false;
      return;
    }
    boolean isNew = window == null;
    if (isNew) {
      window = (Activity) type.getConstructor().newInstance();
      isInFront = false;
    }
    call(window, isNew ? "onCreate" : "onNewIntent", isNew ? android.os.Bundle.class : Intent.class, isNew ? null : intent);
    setOnTop(true);
  }

  private static void call(Object on, String name, Class<?> type, Object value) throws Exception {
    Method method = type == null ? on.getClass().getDeclaredMethod(name) : on.getClass().getDeclaredMethod(name, type);
    method.setAccessible(true);
    if (type == null) method.invoke(on);
    else method.invoke(on, value);
  }

  static final class Activity_ {
    static void requestPermissions(Activity self, String[] names, int request) {
      // Another one at the same time is told nothing, at once.
      if (asked != null) {
        self.onRequestPermissionsResult(request, new String[0], new int[0]);
        return;
      }
      asked = names;
      say("asks", names[0]);
    }

    static void startActivityForResult(Activity self, Intent intent, int request) throws Exception { open(intent); }
    static void finish(Activity self) {
      if (self == window) window = null;
    }
    static void setContentView(Activity self, View view) throws Exception {
      if (page == null) return;
      of(page).put("had a window", true);
      View_.dispatchWindowVisibilityChanged(page, View_.getWindowVisibility(page));
    }
    static Object getOnBackInvokedDispatcher(Activity self) { return make(android.window.OnBackInvokedDispatcher.class); }
    static Object getWindow(Activity self) { return make(android.view.Window.class); }

    static boolean moveTaskToBack(Object self, boolean any) throws Exception {
      setOnTop(false);
      return true;
    }
  }

  /** No other back key is told since Android 16. */
  static final class OnBackInvokedDispatcher_ {
    static void registerOnBackInvokedCallback(Object self, int priority, OnBackInvokedCallback callback) { back = callback; }
  }

  static final class BiometricPrompt_ {
    static void authenticate(Object self, Object key, Object end, Object by, BiometricPrompt.AuthenticationCallback then) {
      check = Objects.requireNonNull(then);
    }
  }

  static final class BiometricPrompt_Builder_ {
    static Object build(Object self) { return make(BiometricPrompt.class); }
  }

  static final class Toast_ {
    static Object makeText(Object none, Context context, int text, int length) { return make(android.widget.Toast.class); }
  }

  static final class ComponentName_ {
    static void create(Object self, Context from, Class<?> type) { of(self).put("class", type); }
  }

  static final class JobInfo_Builder_ {
    static void create(Object self, int id, Object service) { of(self).put("class", of(service).get("class")); }

    static Object build(Object self) {
      Object built = make(android.app.job.JobInfo.class);
      of(built).putAll(of(self));
      return built;
    }
  }

  static final class JobScheduler_ {
    static Object getAllPendingJobs(Object self) { return Collections.emptyList(); }
    static void cancel(Object self, int id) { job = null; }

    static int schedule(Object self, Object info) {
      job = (Class<?>) of(info).get("class");
      return 1;
    }
  }

  static final class Dialog_ {
    static void show(android.app.Dialog self) {
      dialog = self;
      of(self).put("is shown", true);
    }

    static void hide(android.app.Dialog self) { of(self).put("is shown", false); }

    static void dismiss(android.app.Dialog self) {
      if (dialog != self) return;
      dialog = null;
      ((android.content.DialogInterface.OnDismissListener) of(self).get("OnDismissListener")).onDismiss(self);
    }
  }

  static final class Service_ {
    static void startForeground(Service self, int id, android.app.Notification notice, int types) {
      // Since Android 14 it needs the right to all that it does; from behind it may begin to locate, and not to hear.
      boolean locates = ALLOWED.contains("android.permission.ACCESS_FINE_LOCATION")
          && (isInFront || ALLOWED.contains("android.permission.ACCESS_BACKGROUND_LOCATION"));
      boolean hears = (types & 128) != 0;
      if (!locates || hears && !(isInFront && ALLOWED.contains("android.permission.RECORD_AUDIO"))) {
        throw new SecurityException("Starting FGS with type " + types);
      }
      of(self).put("notice", notice);
      of(self).put("hears", hears);
      NOTICES.put("" + id, notice);
    }

    static void stopSelf(Service self) {
      if (!SERVICES.remove(self.getClass(), self)) return;
      self.onDestroy();
      NOTICES.remove("888");
    }
  }

  static final class Intent_ {
    static void create(Object self, Context from, Class<?> type) { of(self).put("class", type); }
    static void create(Object self, String action) { of(self).put("action", action); }
    static void create(Object self, String action, android.net.Uri data) { of(self).put("action", action); of(self).put("Data", data); }
    static Object setDataAndType(Object self, android.net.Uri data, String type) { of(self).put("Data", data); return self; }
    static Object createChooser(Object none, Intent intent, CharSequence title) { return intent; }
    static Object getData(Object self) { return of(self).get("Data"); }
    static Object putExtra(Object self, String name, Object value) { of(self).put(name, value); return self; }
    static Object getStringExtra(Object self, String name) { return of(self).get(name); }
  }

  static final class ActivityManager_ {
    static boolean isLowRamDevice(Object self) { return ALLOWED.contains("little memory"); }
  }

  static final class CookieManager_ {
    static Object getInstance(Object none) { return make(android.webkit.CookieManager.class); }
  }

  static final class KeyguardManager_ {
    static boolean isKeyguardLocked(Object self) { return isLocked; }

    static void requestDismissKeyguard(Object self, Activity over, KeyguardManager.KeyguardDismissCallback then) {
      say("asks", "unlock");
      unlocking = then;
    }

  }

  static final class PendingIntent_ {
    static Object getActivity(Object none, Context from, int id, Intent intent, int flags) {
      // Refused since Android 12 without it.
      if ((flags & android.app.PendingIntent.FLAG_IMMUTABLE) == 0) throw new IllegalArgumentException("FLAG_IMMUTABLE");
      android.app.PendingIntent made = make(android.app.PendingIntent.class);
      of(made).put("intent", intent);
      return made;
    }
  }

  static final class Notification_Builder_ {
    static Object build(Object self) {
      if (!of(self).containsKey("ChannelId")) throw new IllegalStateException("Bad notification: no channel");
      Object notice = make(android.app.Notification.class);
      of(notice).putAll(of(self));
      return notice;
    }
  }

  static final class NotificationManager_ {
    static void notify(Object self, String tag, int id, Object notice) { NOTICES.put(tag, notice); }

    static Object getActiveNotifications(Object self) {
      return NOTICES.keySet().stream().map(tag -> {
        StatusBarNotification shown = make(StatusBarNotification.class);
        of(shown).put("Tag", tag);
        return shown;
      }).toArray(StatusBarNotification[]::new);
    }

    static void cancel(Object self, String tag, int id) { NOTICES.remove(tag); }
    static void cancelAll(Object self) { NOTICES.keySet().removeIf(tag -> !"888".equals(tag)); }
    static boolean areNotificationsEnabled(Object self) { return ALLOWED.contains("android.permission.POST_NOTIFICATIONS"); }
    static void notify(Object self, int id, Object notice) { NOTICES.put("" + id, notice); }
  }

  static final class LocationManager_ {
    static boolean isProviderEnabled(Object self, String name) { return !ALLOWED.contains("no location"); }
    static Object getAllProviders(Object self) { return Arrays.asList("gps", "fused"); }
    static void requestLocationUpdates(Object self, String name, long time, float metres, LocationListener to) { follower = to; }
    static void removeUpdates(Object self, LocationListener to) { follower = null; }
  }

  static final class PowerManager_WakeLock_ {
    static void acquire(Object self) { AWAKE.add(self); }
    static void acquire(Object self, long time) {
      AWAKE.add(self);
      LATER.add(() -> AWAKE.remove(self));
    }
    static void release(Object self) { AWAKE.remove(self); }
  }

  static final class PowerManager_ {
    static Object newWakeLock(Object self, int kind, String name) { return make(android.os.PowerManager.WakeLock.class); }
    static boolean isIgnoringBatteryOptimizations(Object self, String name) { return ALLOWED.contains("battery"); }
  }

  static final class Settings_ {
    static boolean canDrawOverlays(Object none, Context app) { return ALLOWED.contains("overlay"); }
  }

  static final class View_ {
    static int getWindowVisibility(View self) { return of(self).containsKey("Parent") && isInFront ? View.VISIBLE : View.GONE; }

    static void dispatchWindowVisibilityChanged(View self, int visibility) throws Exception {
      Method changed = View.class.getDeclaredMethod("onWindowVisibilityChanged", int.class);
      changed.setAccessible(true);
      changed.invoke(self, visibility);
    }
  }

  static final class AudioManager_ {
    static int getStreamMaxVolume(Object self, int stream) { return 15; }
    static void setStreamVolume(Object self, int stream, int volume, int flags) { say("does", "volume " + volume); }
  }

  static final class Vibrator_ {
    static void vibrate(Object self, long[] times, int repeat, android.media.AudioAttributes kind) { say("does", "buzz " + Arrays.toString(times)); }
  }

  static final class ViewManager_ {
    static void addView(Object self, View view, Object place) {
      overlay = view;
      overlayPlace = (WindowManager.LayoutParams) place;
    }

    static void removeView(Object self, Object view) { overlay = null; }
    static void updateViewLayout(Object self, Object view, Object place) { say("does", "move to " + overlayPlace.x + ", " + overlayPlace.y); }
  }

  static final class ViewGroup_ {
    static void addView(Object self, View view) {
      of(view).put("Parent", self);
      content = view;
    }

    static void removeView(Object self, Object view) { of(view).remove("Parent"); }
  }

  static final class Log_ {
    static int w(Object none, String from, String text) {
      say("log", text);
      return 0;
    }
  }

  static final class Resources_ {
    static Object getDisplayMetrics(Object self) {
      android.util.DisplayMetrics screen = make(android.util.DisplayMetrics.class);
      screen.density = 1;
      return screen;
    }

    /** Its name; of the app's address the text. */
    static String getString(Object self, int id) throws Exception {
      for (Field text : Class.forName("bj.kavindo.app.R$string").getFields()) {
        if (text.getInt(null) == id) {
          switch (text.getName()) {
            case "address": return System.getProperty("address");
            case "oldest_web_view": return "114";
            default: return text.getName();
          }
        }
      }
      throw new IllegalArgumentException("" + id);
    }
  }

  static final class AssetManager_ {
    static InputStream open(Object self, String path) throws IOException { return new FileInputStream(new File(System.getProperty("assets"), path)); }
  }

  static final class SharedPreferences_ {
    static boolean getBoolean(Object self, String name, boolean otherwise) { return (boolean) SETTINGS.getOrDefault(name, otherwise); }
    static String getString(Object self, String name, String otherwise) { return (String) SETTINGS.getOrDefault(name, otherwise); }
    static Object edit(Object self) { return make(android.content.SharedPreferences.Editor.class); }
  }

  static final class SharedPreferences_Editor_ {
    static Object putBoolean(Object self, String name, boolean value) { SETTINGS.put(name, value); return self; }
    static Object putString(Object self, String name, String value) { SETTINGS.put(name, value); return self; }
  }

  static final class SystemClock_ {
    static long elapsedRealtime(Object none) { return System.nanoTime() / 1_000_000 + minutes * 60_000L; }
  }

  static final class Handler_ {
    static boolean post(Object self, Runnable later) { return POSTED.add(later); }
    static boolean postDelayed(Object self, Runnable later, long time) { return LATER.add(later); }
  }

  static final class Uri_ {
    static Object parse(Object none, String address) {
      android.net.Uri uri = make(android.net.Uri.class);
      URI read = URI.create(address);
      of(uri).put("LastPathSegment", address.substring(address.lastIndexOf('/') + 1));
      of(uri).put("text", address);
      of(uri).put("Scheme", read.getScheme());
      of(uri).put("SchemeSpecificPart", read.getSchemeSpecificPart());
      of(uri).put("Authority", read.getAuthority());
      of(uri).put("Path", read.getPath());
      return uri;
    }

    static Object withAppendedPath(Object none, android.net.Uri base, String path) { return parse(null, text(base) + "/" + path); }
    static String encode(Object none, String text) { return text.replace(" ", "%20"); }
    static String toString(Object self) { return text(self); }
    private static String text(Object uri) { return (String) of(uri).get("text"); }
  }

  static final class Base64_ {
    static byte[] decode(Object none, String text, int flags) { return Base64.getDecoder().decode(text); }
    static String encodeToString(Object none, byte[] bytes, int flags) { return Base64.getEncoder().encodeToString(bytes); }
  }

  static final class ParcelFileDescriptor_ {
    static int parseMode(Object none, String mode) { return 0; }

    static Object open(Object none, File file, int mode) {
      Object opened = make(android.os.ParcelFileDescriptor.class);
      of(opened).put("file", file);
      return opened;
    }
  }

  static final class ServiceWorkerController_ {
    static Object getInstance(Object none) {
      if (System.getProperty("browser", "").equals("none")) throw new android.util.AndroidRuntimeException("No WebView installed");
      return WORKERS;
    }
  }

  static final class WebView_ {
    /** Ours is the one that gets a door. */
    static void addJavascriptInterface(WebView self, Object door, String name) {
      resting = page;
      page = self;
      of(self).put("door", door);
    }

    static Object getSettings(WebView self) { return of(self).computeIfAbsent("settings", any -> make(android.webkit.WebSettings.class)); }
    static void loadUrl(WebView self, String address) { say("load", address); }

    /** Another one may have taken its place. */
    static void destroy(WebView self) {
      if (self == resting) resting = null;
      if (self != page) return;
      page = resting;
      resting = null;
      say("closed", null);
    }

    static void onWindowVisibilityChanged(WebView self, int visibility) { of(self).put("is seen", visibility == View.VISIBLE); }

    /** A page goes on while it has never had a window, or while that counts as seen. Every other one is stopped after a minute. */
    static boolean goesOn() {
      return !of(page).containsKey("had a window") || of(page).containsKey("Parent") && Boolean.TRUE.equals(of(page).get("is seen"));
    }

    static Object[] createWebMessageChannel(WebView self) { return new WebMessagePort[] {opened = make(WebMessagePort.class), make(WebMessagePort.class)}; }

    static void postWebMessage(WebView self, WebMessage message, android.net.Uri to) {
      if (!System.getProperty("address").equals(Uri_.text(to))) throw new IllegalStateException("To another page");
      Object mark = of(message).get("text");
      of(opened).put("mark", mark);
      say("port", mark);
    }
  }

  /** The version of the web view is told by Java's own settings. */
  static final class WebSettings_ {
    static String getUserAgentString(Object self) { return "Chrome/" + System.getProperty("browser", "143") + ".0.0.0"; }
  }

  static final class WebMessage_ {
    static void create(Object self, String text) { of(self).put("text", text); }
    static void create(Object self, String text, WebMessagePort[] ports) { of(self).put("text", text); }
    static Object getData(Object self) { return of(self).get("text"); }
  }

  static final class WebMessagePort_ {
    static void postMessage(Object self, WebMessage message) {
      if (isHeard(self)) say("message", of(message).get("text"));
    }

    static void setWebMessageCallback(Object self, Object callback) { of(self).put("callback", callback); }

    /** Our page takes no port with a mark that is not its own. */
    static boolean isHeard(Object port) { return !"a frame".equals(of(port).get("mark")); }
  }

  static final class WebResourceResponse_ {
    static void create(Object self, String type, String encoding, int status, String reason, Map<String, String> headers, InputStream data) {
      of(self).put("type", encoding == null ? type : type + "; charset=" + encoding);
      of(self).put("status", status);
      of(self).put("headers", headers);
      of(self).put("data", data);
    }
  }

  // What happens to the phone.

  private static final java.io.PrintStream OUT = System.out;

  private static void say(String what, Object value) {
    try {
      OUT.println(new JSONObject().put("what", what).put("value", value));
    } catch (JSONException impossible) {
      throw new AssertionError(impossible);
    }
  }

  private static Object happen(String what, JSONObject with) throws Exception {
    switch (what) {
      case "icon":
        open(new Intent(APP, Class.forName("bj.kavindo.app.PageActivity")));
        return null;
      case "home":
        setOnTop(false);
        return null;
      case "lock":
        isLocked = true;
        return null;
      case "unlock":
        isLocked = !with.getBoolean("yes");
        KeyguardManager.KeyguardDismissCallback asking = unlocking;
        unlocking = null;
        if (asking != null && isLocked) asking.onDismissCancelled();
        else if (asking != null) asking.onDismissSucceeded();
        return null;
      case "swiped away":
        of(window).put("Finishing", true);
        // As does one that the phone only takes for a while.
      case "window taken":
        setOnTop(false);
        call(window, "onDestroy", null, null);
        window = null;
        return null;
      case "back":
        if (dialog != null) dialog.dismiss();
        else back.onBackInvoked();
        return null;
      case "touch":
        ((View.OnClickListener) of(content).get("OnClickListener")).onClick(content);
        return null;
      case "checked":
        BiometricPrompt.AuthenticationCallback checking = check;
        check = null;
        if (with.getBoolean("passes")) checking.onAuthenticationSucceeded(null);
        else checking.onAuthenticationError(10, "");
        return null;
      case "no finger":
        Keys.hasFinger = false;
        return null;
      case "pop-up":
        // Without a window of its own it takes the place of the page that opens it; nobody is asked about a form.
        if (!Boolean.TRUE.equals(of(page.getSettings()).get("SupportMultipleWindows"))) {
          page.loadUrl(with.getString("address"));
          return false;
        }
        android.os.Message place = make(android.os.Message.class);
        place.obj = make(WebView.WebViewTransport.class);
        return ((WebChromeClient) of(page).get("WebChromeClient")).onCreateWindow(page, false, true, place);
      case "link":
        WebResourceRequest link = make(WebResourceRequest.class);
        of(link).put("Url", android.net.Uri.parse(with.getString("address")));
        of(link).put("ForMainFrame", with.getBoolean("isPage"));
        of(link).put("hasGesture", with.getBoolean("isTouched"));
        Object client = of(page).get("WebViewClient");
        Method leads = client.getClass().getMethod("shouldOverrideUrlLoading", WebView.class, WebResourceRequest.class);
        leads.setAccessible(true);
        return leads.invoke(client, page, link);
      case "a second later":
        while (!COMING.isEmpty()) open(COMING.remove());
        return null;
      case "a quarter of an hour later":
        return job != null && ((android.app.job.JobService) job.getConstructor().newInstance()).onStartJob(null);
      case "a minute later":
        minutes++;
        if (!isInFront && AWAKE.isEmpty()) return null;
        POSTED.addAll(LATER);
        LATER.clear();
        return null;
      case "web view":
        System.setProperty("browser", "143");
        return null;
      case "reload":
        ((WebViewClient) of(page).get("WebViewClient")).onPageStarted(page, System.getProperty("address"), null);
        return null;
      case "no memory":
        Method gone = of(page).get("WebViewClient").getClass().getMethod("onRenderProcessGone", WebView.class, android.webkit.RenderProcessGoneDetail.class);
        gone.setAccessible(true);
        return gone.invoke(of(page).get("WebViewClient"), page, null);
      case "listen":
        PermissionRequest request = make(PermissionRequest.class);
        of(request).put("Origin", android.net.Uri.parse(System.getProperty("address") + "/"));
        ((WebChromeClient) of(page).get("WebChromeClient")).onPermissionRequest(request);
        return of(request).containsKey("grant");
      case "boot":
        ((BroadcastReceiver) Class.forName("bj.kavindo.app.StartReceiver").getConstructor().newInstance()).onReceive(APP, new Intent("android.intent.action.BOOT_COMPLETED"));
        return null;
      case "allow":
        return ALLOWED.add(with.getString("name"));
      case "remember":
        return SETTINGS.put(with.getString("name"), true);
      case "answer":
        String[] answered = with.has("yes") ? asked : new String[0];
        asked = null;
        int[] results = new int[answered.length];
        Arrays.fill(results, with.optBoolean("yes") ? 0 : -1);
        if (with.optBoolean("yes")) ALLOWED.addAll(Arrays.asList(answered));
        window.onRequestPermissionsResult(0, answered, results);
        return null;
      case "return":
        Method result = Activity.class.getDeclaredMethod("onActivityResult", int.class, int.class, Intent.class);
        Method own = window.getClass().getDeclaredMethod(result.getName(), result.getParameterTypes());
        own.setAccessible(true);
        Intent brought = with.has("file") ? new Intent(Intent.ACTION_VIEW, android.net.Uri.parse(with.getString("file"))) : null;
        own.invoke(window, 0, with.getBoolean("isDone") ? Activity.RESULT_OK : Activity.RESULT_CANCELED, brought);
        return null;
      case "move":
        if (follower == null) return false;
        Location at = make(Location.class);
        for (String name : new String[] {"Latitude", "Longitude"}) of(at).put(name, with.optDouble(name.toLowerCase()));
        // As some phones do, which know neither.
        of(at).put("Speed", Float.NaN);
        of(at).put("Accuracy", Float.POSITIVE_INFINITY);
        of(at).put("Provider", with.optString("by", "gps"));
        of(at).put("ElapsedRealtimeNanos", SystemClock_.elapsedRealtime(null) * 1_000_000);
        follower.onLocationChanged(at);
        return true;
      case "location off":
        ALLOWED.add("no location");
        follower.onProviderDisabled("gps");
        return null;
      case "tap":
        for (Object notice : new ArrayList<>(NOTICES.values())) {
          if (with.getString("title").equals(of(notice).get("ContentTitle"))) open((Intent) of(of(notice).get("ContentIntent")).get("intent"));
        }
        return null;
      case "door":
        Object door = of(page).get("door");
        Method opens = door.getClass().getMethod("open", String.class);
        opens.setAccessible(true);
        return opens.invoke(door, with.getString("mark"));
      case "message":
        if (WebMessagePort_.isHeard(opened)) taken = opened;
        ((WebMessagePort.WebMessageCallback) of(taken).get("callback")).onMessage(null, new WebMessage(with.getString("text")));
        return null;
      case "request":
        return answer(with);
      case "finger":
        // Comes down there, goes on to the second place, and leaves.
        JSONArray way = with.getJSONArray("way");
        for (int i = 0; i < 3; i++) {
          MotionEvent event = make(MotionEvent.class);
          of(event).put("Action", new int[] {MotionEvent.ACTION_DOWN, MotionEvent.ACTION_MOVE, MotionEvent.ACTION_UP}[i]);
          of(event).put("RawX", (float) way.getDouble(i == 0 ? 0 : 2));
          of(event).put("RawY", (float) way.getDouble(i == 0 ? 1 : 3));
          ((View.OnTouchListener) of(overlay).get("OnTouchListener")).onTouch(overlay, event);
        }
        return null;
      case "choose":
        WebChromeClient.FileChooserParams wanted = make(WebChromeClient.FileChooserParams.class);
        of(wanted).put("CaptureEnabled", with.getBoolean("byCamera"));
        of(wanted).put("createIntent", new Intent(Intent.ACTION_GET_CONTENT));
        android.webkit.ValueCallback<android.net.Uri[]> chosen = files -> say("chosen", files == null ? "none" : files[0]);
        return ((WebChromeClient) of(page).get("WebChromeClient")).onShowFileChooser(page, chosen, wanted);
      case "write":
        // The camera writes its photo where it was told to.
        Files.write(handed((android.net.Uri) of(outside).get(android.provider.MediaStore.EXTRA_OUTPUT), "w"), with.getString("text").getBytes("UTF-8"));
        return null;
      case "read":
        // The app that was opened last reads what it was handed, or the page what it has chosen.
        android.net.Uri file = with.has("file") ? android.net.Uri.parse(with.getString("file")) : (android.net.Uri) of(outside).get("Data");
        return new String(Files.readAllBytes(handed(file, "r")), "UTF-8");
      case "state":
        JSONArray notices = new JSONArray();
        JSONArray locked = new JSONArray();
        for (Object notice : NOTICES.values()) {
          String text = of(notice).get("ContentTitle") + ": " + of(notice).get("ContentText");
          notices.put(text);
          if (Objects.equals(of(notice).get("Visibility"), android.app.Notification.VISIBILITY_PUBLIC)) locked.put(text);
        }
        return new JSONObject()
            .put("window", window == null ? "none" : isInFront ? "in front" : "behind")
            .put("isWorking", !SERVICES.isEmpty())
            .put("hears", SERVICES.values().stream().anyMatch(service -> Boolean.TRUE.equals(of(service).get("hears"))))
            .put("goesOn", page != null && WebView_.goesOn())
            .put("isLocating", follower != null)
            .put("isClearOfBars", page != null && of(page).get("Parent") != null && Boolean.TRUE.equals(of(of(page).get("Parent")).get("FitsSystemWindows")))
            .put("otherPage", dialog == null ? "none" : Boolean.TRUE.equals(of(dialog).get("is shown")) ? "in front" : "aside")
            .put("staysOn", page != null && Boolean.TRUE.equals(of(page).get("KeepScreenOn")))
            .put("notices", notices)
            .put("noticesOverLock", locked)
            .put("overlay", overlay == null ? JSONObject.NULL : of(overlay).get("Text"));
      default:
        throw new IllegalArgumentException(what);
    }
  }

  private static java.nio.file.Path handed(android.net.Uri address, String mode) throws Exception {
    ContentProvider files = (ContentProvider) Class.forName("bj.kavindo.app.HandedFiles").getConstructor().newInstance();
    of(files).put("Context", APP);
    return ((File) of(files.openFile(address, mode)).get("file")).toPath();
  }

  private static Object answer(JSONObject asked) throws Exception {
    WebResourceRequest request = make(WebResourceRequest.class);
    of(request).put("Url", android.net.Uri.parse(asked.getString("address")));
    of(request).put("Method", asked.getString("method"));
    of(request).put("ForMainFrame", asked.getBoolean("isPage"));
    // A service worker may still be busy before the app has started.
    if (page == null) return null;
    WebResourceResponse response = asked.getBoolean("isWorker")
        ? ((ServiceWorkerClient) of(WORKERS).get("ServiceWorkerClient")).shouldInterceptRequest(request)
        : ((WebViewClient) of(page).get("WebViewClient")).shouldInterceptRequest(page, request);
    if (response == null) return null;
    return new JSONObject()
        .put("type", of(response).get("type"))
        .put("status", of(response).get("status"))
        .put("headers", new JSONObject((Map<?, ?>) of(response).get("headers")))
        .put("data", Base64.getEncoder().encodeToString(((InputStream) of(response).get("data")).readAllBytes()));
  }

  public static void run() throws Exception {
    Field version = android.os.Build.VERSION.class.getField("SDK_INT");
    version.set(null, 36);
    Security.addProvider(new Keys());
    BufferedReader lines = new BufferedReader(new InputStreamReader(System.in, "UTF-8"));
    for (String line; (line = lines.readLine()) != null; ) {
      JSONObject told = new JSONObject(line);
      JSONObject answer = new JSONObject().put("id", told.getInt("id"));
      try {
        answer.put("value", happen(told.getString("what"), told));
        while (!POSTED.isEmpty()) POSTED.remove().run();
        lockAway();
      } catch (Exception failed) {
        Throwable cause = failed;
        while (cause.getCause() != null) cause = cause.getCause();
        failed.printStackTrace();
        answer.put("error", cause.toString());
      }
      OUT.println(answer);
    }
  }
}
