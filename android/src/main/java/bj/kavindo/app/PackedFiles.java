package bj.kavindo.app;

import android.content.Context;
import android.content.res.AssetManager;
import android.webkit.WebResourceRequest;
import android.webkit.WebResourceResponse;
import java.io.ByteArrayInputStream;
import java.io.ByteArrayOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.util.HashMap;
import java.util.Iterator;
import java.util.Map;
import org.json.JSONException;
import org.json.JSONObject;

/** Answers the page's requests for the built app from the package; everything else goes to our server. */
final class PackedFiles {
  /** Where our server is: the page believes to come from there. */
  final String address;
  private final AssetManager assets;
  /** What our server sends with each file. */
  private final Map<String, String> headers = new HashMap<>();

  PackedFiles(Context app) {
    address = app.getResources().getString(R.string.address);
    assets = app.getAssets();
    try {
      JSONObject written = new JSONObject(text(assets.open("dist/headers.json")));
      for (Iterator<String> names = written.keys(); names.hasNext(); ) {
        String name = names.next();
        headers.put(name, written.getString(name));
      }
    } catch (IOException | JSONException broken) {
      throw new IllegalStateException(broken);
    }
  }

  /** An answer upon which a browser stays where it is. */
  static WebResourceResponse nothing() {
    return new WebResourceResponse("text/plain", null, 204, "No Content", new HashMap<String, String>(), new ByteArrayInputStream(new byte[0]));
  }

  /** Nothing for what is not in the package. */
  WebResourceResponse answer(WebResourceRequest request) {
    String path = request.getUrl().getPath();
    if (!"GET".equals(request.getMethod()) || path == null) return null;
    boolean isFile = path.lastIndexOf('.') > path.lastIndexOf('/');
    // As on our server, an address without a file is a screen of the app.
    if (!isFile && !request.isForMainFrame()) return null;
    try {
      InputStream file = assets.open("dist" + (isFile ? path : "/index.html"));
      String type = type(isFile ? path : ".html");
      return new WebResourceResponse(type, type.startsWith("text/") ? "utf-8" : null, 200, "OK", headers, file);
    } catch (IOException missing) {
      return null;
    }
  }

  /** The service worker looks for newer releases: from here it gets only what never changes under its name. */
  WebResourceResponse answerWorker(WebResourceRequest request) {
    String address = request.getUrl().toString();
    return address.startsWith(this.address + "/assets/") ? answer(request) : null;
  }

  private static String type(String path) {
    switch (path.substring(path.lastIndexOf('.') + 1)) {
      case "html": return "text/html";
      case "js": return "text/javascript";
      case "css": return "text/css";
      case "json": return "application/json";
      case "webmanifest": return "application/manifest+json";
      case "svg": return "image/svg+xml";
      case "png": return "image/png";
      case "jpg": return "image/jpeg";
      case "webp": return "image/webp";
      case "woff2": return "font/woff2";
      case "ogg": return "audio/ogg";
      default: return "application/octet-stream";
    }
  }

  private static String text(InputStream from) throws IOException {
    ByteArrayOutputStream to = new ByteArrayOutputStream();
    byte[] part = new byte[4096];
    for (int length; (length = from.read(part)) >= 0; ) to.write(part, 0, length);
    return to.toString("UTF-8");
  }
}
