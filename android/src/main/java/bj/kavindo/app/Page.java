package bj.kavindo.app;

import android.app.KeyguardManager;
import android.content.Context;
import android.content.Intent;
import android.content.MutableContextWrapper;
import android.graphics.Bitmap;
import android.net.Uri;
import android.os.Build;
import android.os.Handler;
import android.os.Looper;
import android.os.Message;
import android.os.SystemClock;
import android.provider.Settings;
import android.util.DisplayMetrics;
import android.util.Log;
import android.webkit.CookieManager;
import android.webkit.JavascriptInterface;
import android.webkit.PermissionRequest;
import android.webkit.RenderProcessGoneDetail;
import android.webkit.ServiceWorkerClient;
import android.webkit.ServiceWorkerController;
import android.webkit.ValueCallback;
import android.webkit.WebChromeClient;
import android.webkit.WebMessage;
import android.webkit.WebMessagePort;
import android.webkit.WebResourceRequest;
import android.webkit.WebResourceResponse;
import android.webkit.WebSettings;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import java.util.ArrayList;
import java.util.List;
import java.util.regex.Matcher;
import java.util.regex.Pattern;
import org.json.JSONException;
import org.json.JSONObject;

/**
 * The web app: one page for the whole process, which lives on without a window while the driver is at work. Only a look for news
 * has another beside it.
 */
final class Page extends WebViewClient {
  private static Page page;
  /** Looks for news and does nothing else: beside the page while that rests. */
  private static Page looking;
  /** Hears of the end of that look. */
  private static Runnable looked;
  /** Whether the driver has it before their eyes. */
  static volatile boolean isVisible;

  /** Another one after each `renew`. */
  WebView view;
  final Locator locator;
  /** The window that shows it, if one does. */
  PageActivity window;
  /** What a frame has opened beside it. */
  OtherPage other;
  /** What waits for the driver's return from another app; the phone may have made the window anew meanwhile. */
  PageActivity.Return then;
  /** While it calls the driver it lies over the phone's lock, and no longer. */
  private boolean isOverLock;
  /** The phone has taken its memory while nobody needed it. */
  private boolean isTaken;

  private final Context app;
  private final MutableContextWrapper around;
  private final PackedFiles files;
  private final Abilities abilities;
  private final Handler main = new Handler(Looper.getMainLooper());
  private final List<WebMessagePort> ports = new ArrayList<>();
  private long begun;
  /** The one that leads to the page. */
  private WebMessagePort port;
  /** The touch that has opened the app. */
  private JSONObject early;

  static Page of(Context context) {
    endLook();
    if (page == null) page = new Page(context.getApplicationContext(), "/");
    return page;
  }

  /** The phone's web view may be switched off, or just being replaced: without it there is no page. */
  static boolean isPossible() {
    try {
      ServiceWorkerController.getInstance();
      return true;
    } catch (RuntimeException missing) {
      return false;
    }
  }

  /** False where the driver sees the app, or is at work: then it hears of news anyway. Behind other apps the phone stops it. */
  static boolean look(Context context, Runnable then) {
    if (isVisible || WorkService.isRunning || !isPossible()) return false;
    looked = then;
    looking = new Page(context.getApplicationContext(), "/look");
    return true;
  }

  static void endLook() {
    if (looking == null) return;
    looking.end();
    looking = null;
    looked.run();
  }

  /** Without a window and without work, the app is closed. */
  static void endIfIdle() {
    if (page == null || page.window != null || WorkService.isRunning) return;
    page.end();
    page = null;
  }

  private void end() {
    final WebView last = view;
    port = null;
    ports.clear();
    then = null;
    if (other != null) other.close();
    coverLock(false);
    locator.follow(false);
    abilities.end();
    // It may just be asking for this itself.
    main.post(new Runnable() {
      @Override
      public void run() {
        last.destroy();
      }
    });
  }

  /**
   * The app begins anew, as after a restart of the phone. A page that has once had a window is stopped soon after it has lost
   * it; one that never had any works on.
   */
  void renew() {
    end();
    view = load("/");
  }

  private Page(Context app, String path) {
    this.app = app;
    around = new MutableContextWrapper(app);
    files = new PackedFiles(app);
    locator = new Locator(app, this);
    abilities = new Abilities(app, this);
    // Heard only when it is set before the first web view.
    ServiceWorkerController.getInstance().setServiceWorkerClient(new ServiceWorkerClient() {
      @Override
      public WebResourceResponse shouldInterceptRequest(WebResourceRequest request) {
        return files.answerWorker(request);
      }
    });
    view = load(path);
  }

  private WebView load(String path) {
    WebView view = new WebView(around) {
      /** A hidden page is slowed down, and stopped after a minute: at work it counts as seen. */
      @Override
      protected void onWindowVisibilityChanged(int visibility) {
        super.onWindowVisibilityChanged(WorkService.isRunning ? VISIBLE : visibility);
      }
    };
    prepare(view);
    WebSettings settings = view.getSettings();
    // As in a browser: the app's own design decides how large its texts are.
    settings.setTextZoom(100);
    // An offer rings before the first touch.
    settings.setMediaPlaybackRequiresUserGesture(false);
    // Without it, a page that a frame opens would take the place of ours.
    settings.setSupportMultipleWindows(true);
    view.setWebViewClient(this);
    view.setWebChromeClient(new Questions());
    view.addJavascriptInterface(new Door(), "androidPackage");
    // After a restart of the phone it has no window that would give it a size.
    DisplayMetrics screen = app.getResources().getDisplayMetrics();
    view.layout(0, 0, screen.widthPixels, screen.heightPixels);
    begun = SystemClock.elapsedRealtime();
    view.loadUrl(files.address + path);
    return view;
  }

  boolean isOutdated() {
    Matcher version = Pattern.compile("Chrome/(\\d+)").matcher(view.getSettings().getUserAgentString());
    int oldest = Integer.parseInt(app.getString(R.string.oldest_web_view));
    return version.find() && Integer.parseInt(version.group(1)) < oldest;
  }

  /** What any page from the web needs, and no more. */
  static void prepare(WebView view) {
    WebSettings settings = view.getSettings();
    settings.setJavaScriptEnabled(true);
    settings.setDomStorageEnabled(true);
    settings.setAllowFileAccess(false);
    settings.setAllowContentAccess(false);
    // A bank's page has to know its customer again, as in a browser.
    CookieManager.getInstance().setAcceptThirdPartyCookies(view, true);
  }

  /** Called whenever the driver's work has begun or ended. */
  void refresh() {
    locator.refresh();
    view.dispatchWindowVisibilityChanged(view.getWindowVisibility());
  }

  /** Menus and questions of the page need a window; the page itself does not. */
  void shownIn(PageActivity activity) {
    window = activity;
    around.setBaseContext(activity == null ? app : activity);
  }

  /** Brings the window to the front. The phone refuses it to an app that may not lie over others: the notice stands anyway. */
  void callDriver() {
    if (!isVisible && Settings.canDrawOverlays(app)) toFront();
  }

  void coverLock(boolean isOverLock) {
    this.isOverLock = isOverLock;
    if (other != null) other.setAside(isOverLock);
    lift();
  }

  /** A phone that lies dark shows who calls; everything else stays behind its lock. */
  void lift() {
    if (window != null && Build.VERSION.SDK_INT >= 27) Newer.setOverLock(window, isOverLock);
  }

  /** Without an unlocked phone, all that follows stays behind the lock. */
  void unlock(final ValueCallback<Object> answer) {
    KeyguardManager lock = (KeyguardManager) app.getSystemService(Context.KEYGUARD_SERVICE);
    if (window == null || !lock.isKeyguardLocked()) {
      answer.onReceiveValue(true);
      return;
    }
    lock.requestDismissKeyguard(window, new KeyguardManager.KeyguardDismissCallback() {
      @Override
      public void onDismissSucceeded() {
        answer.onReceiveValue(true);
      }

      @Override
      public void onDismissCancelled() {
        coverLock(false);
        answer.onReceiveValue(false);
      }

      @Override
      public void onDismissError() {
        onDismissCancelled();
      }
    });
  }

  void toFront() {
    app.startActivity(new Intent(app, PageActivity.class).addFlags(Intent.FLAG_ACTIVITY_NEW_TASK));
  }

  void setVisible(boolean now) {
    isVisible = now;
    if (now && isTaken) beginAnew();
    locator.refresh();
    tell("visible", now);
  }

  /** Tells of a touched notification, as soon as the page can hear of it. */
  void tapped(JSONObject tap) {
    if (!tell("tap", tap)) early = tap;
  }

  /** Tells the page something; false while it hears nothing. */
  boolean tell(String name, Object value) {
    return send("name", name, value);
  }

  private boolean send(String key, Object to, Object value) {
    if (port == null) return false;
    try {
      port.postMessage(new WebMessage(new JSONObject().put(key, to).put("value", value).toString()));
    } catch (JSONException impossible) {
      throw new AssertionError(impossible);
    }
    return true;
  }

  /**
   * All that stands in the page can call this, frames of others too. What it opens is a way to our own page alone: the
   * phone hands the port to nobody else.
   */
  private final class Door {
    /** The page knows its port by the mark. Tells whether the driver sees it. */
    @JavascriptInterface
    public boolean open(final String mark) {
      main.post(new Runnable() {
        @Override
        public void run() {
          connect(mark);
        }
      });
      return isVisible;
    }
  }

  private void connect(String mark) {
    WebMessagePort[] ends = view.createWebMessageChannel();
    final WebMessagePort own = ends[0];
    // The phone closes a port that nobody holds.
    ports.add(own);
    own.setWebMessageCallback(new WebMessagePort.WebMessageCallback() {
      @Override
      public void onMessage(WebMessagePort same, WebMessage message) {
        if (port != own) speakThrough(own);
        take(message.getData());
      }
    });
    view.postWebMessage(new WebMessage(mark, new WebMessagePort[] {ends[1]}), Uri.parse(files.address));
  }

  /** Only once the page has spoken there: it takes no port for which a frame has asked. */
  private void speakThrough(WebMessagePort own) {
    port = own;
    // It may have changed since the door was opened.
    tell("visible", isVisible);
    if (early != null) tell("tap", early);
    early = null;
  }

  /** `{"id":1,"name":"…","value":…}`; the answer goes back with the same number. */
  private void take(String text) {
    try {
      JSONObject call = new JSONObject(text);
      final int id = call.getInt("id");
      String name = call.getString("name");
      final WebMessagePort asked = port;
      ValueCallback<Object> answer = new ValueCallback<Object>() {
        @Override
        public void onReceiveValue(Object value) {
          // Another page by now has calls of the same number.
          if (port == asked) send("id", id, value);
        }
      };
      try {
        abilities.call(name, call.opt("value"), answer);
      } catch (JSONException | RuntimeException unknown) {
        // The page may be older or newer than this package. What it says may be the driver's own, and is not logged.
        Log.w("Kavindo", name + ": " + unknown.getClass().getName());
        answer.onReceiveValue(null);
      }
    } catch (JSONException noCall) {
      Log.w("Kavindo", "Not a call");
    }
  }

  /** Until the next page has spoken, nobody hears: what is touched meanwhile waits for it. */
  @Override
  public void onPageStarted(WebView view, String address, Bitmap icon) {
    port = null;
  }

  /**
   * The phone has taken the page's memory, or it has crashed. Without this, which phones know since Android 8, the driver's
   * work would end with it.
   */
  public boolean onRenderProcessGone(WebView gone, RenderProcessGoneDetail why) {
    if (this == looking) {
      endLook();
      return true;
    }
    // One that cannot live at all is left to the phone.
    if (SystemClock.elapsedRealtime() - begun < 10_000) return false;
    if (window == null && !WorkService.isRunning) {
      endIfIdle();
      return true;
    }
    // Behind other apps the phone would soon take the next one's memory, too: it waits for the driver.
    if (!isVisible && !WorkService.isRunning) {
      isTaken = true;
      port = null;
      return true;
    }
    // The phone is still clearing up behind the old one.
    main.post(new Runnable() {
      @Override
      public void run() {
        beginAnew();
      }
    });
    return true;
  }

  private void beginAnew() {
    isTaken = false;
    renew();
    if (window != null) window.show();
  }

  private boolean isOurs(Uri address) {
    return files.address.equals(address.getScheme() + "://" + address.getAuthority());
  }

  /** Not every way to another page is told before (below): it would find nothing there, and ours stays. */
  @Override
  public WebResourceResponse shouldInterceptRequest(WebView view, WebResourceRequest request) {
    if (isOurs(request.getUrl())) return files.answer(request);
    return request.isForMainFrame() ? PackedFiles.nothing() : null;
  }

  static boolean isOfWeb(Uri address) {
    return address.getScheme().matches("https?|about|blob|data");
  }

  /** Only our own pages open here, and those of others in a frame. Phones ask this since Android 7. */
  public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
    return leadsOut(request, isOurs(request.getUrl()) || !request.isForMainFrame() && isOfWeb(request.getUrl()));
  }

  /** What does not belong into the app belongs to others, and opens there after a touch alone. */
  boolean leadsOut(WebResourceRequest request, boolean belongsHere) {
    if (!belongsHere && request.hasGesture()) abilities.open(new Intent(Intent.ACTION_VIEW, request.getUrl()));
    return !belongsHere;
  }

  private final class Questions extends WebChromeClient {
    @Override
    public void onPermissionRequest(PermissionRequest request) {
      if (!isOurs(request.getOrigin())) {
        request.deny();
        return;
      }
      // For a call. The driver has been asked by the page before.
      WorkService.hear(app);
      request.grant(request.getResources());
    }

    @Override
    public boolean onCreateWindow(WebView view, boolean isSmall, boolean isTouched, Message asked) {
      if (window == null || !isTouched) return false;
      if (other != null) other.close();
      other = new OtherPage(Page.this, asked);
      return true;
    }

    @Override
    public boolean onShowFileChooser(WebView view, ValueCallback<Uri[]> chosen, FileChooserParams wanted) {
      if (window == null) return false;
      HandedFiles.choose(window, chosen, wanted);
      return true;
    }
  }
}
