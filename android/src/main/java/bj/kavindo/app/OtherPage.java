package bj.kavindo.app;

import android.app.Dialog;
import android.content.DialogInterface;
import android.os.Message;
import android.webkit.RenderProcessGoneDetail;
import android.webkit.WebChromeClient;
import android.webkit.WebResourceRequest;
import android.webkit.WebView;
import android.webkit.WebViewClient;

/** A page that a frame opens beside ours, such as that of a bank: it has a window of its own, which the back key closes. */
final class OtherPage extends WebViewClient implements DialogInterface.OnDismissListener {
  private final Page page;
  private final WebView view;
  private final Dialog window;

  /** `asked` is the phone's question for a place where that page can load. */
  OtherPage(Page page, Message asked) {
    this.page = page;
    view = new WebView(page.window);
    Page.prepare(view);
    view.setWebViewClient(this);
    view.setWebChromeClient(new WebChromeClient() {
      @Override
      public void onCloseWindow(WebView closed) {
        close();
      }
    });
    window = new Dialog(page.window, R.style.App);
    window.setContentView(page.window.between(view));
    window.setOnDismissListener(this);
    window.show();
    ((WebView.WebViewTransport) asked.obj).setWebView(view);
    asked.sendToTarget();
  }

  /** While the page beneath calls the driver, it gives way. */
  void setAside(boolean isAside) {
    if (isAside) window.hide();
    else window.show();
  }

  void close() {
    window.dismiss();
  }

  @Override
  public void onDismiss(DialogInterface closed) {
    // The next one may stand there already.
    if (page.other == this) page.other = null;
    view.destroy();
  }

  /** The phone has taken the memory of both pages: ours comes back by itself. */
  public boolean onRenderProcessGone(WebView gone, RenderProcessGoneDetail why) {
    close();
    return true;
  }

  public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
    return page.leadsOut(request, Page.isOfWeb(request.getUrl()));
  }
}
