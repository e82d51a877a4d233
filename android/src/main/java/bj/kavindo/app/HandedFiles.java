package bj.kavindo.app;

import android.content.ContentProvider;
import android.content.ContentValues;
import android.content.Context;
import android.content.Intent;
import android.database.Cursor;
import android.database.MatrixCursor;
import android.net.Uri;
import android.os.ParcelFileDescriptor;
import android.provider.MediaStore;
import android.provider.OpenableColumns;
import android.util.Base64;
import android.webkit.MimeTypeMap;
import android.webkit.ValueCallback;
import android.webkit.WebChromeClient;
import java.io.File;
import java.io.FileNotFoundException;
import java.io.FileOutputStream;
import java.io.IOException;

/** Hands single files to one other app at a time: a document to the driver's viewer, an empty photo to the camera. */
public final class HandedFiles extends ContentProvider {
  private static final Uri ALL = Uri.parse("content://bj.kavindo.app.files");
  private static final String[] TOLD = {OpenableColumns.DISPLAY_NAME, OpenableColumns.SIZE};

  private static File folder(Context context) {
    return new File(context.getCacheDir(), "handed");
  }

  /** What lies there for an hour has long been read. */
  private static void tidy(Context context) {
    File folder = folder(context);
    // A full phone makes none.
    if (!folder.isDirectory() && !folder.mkdirs()) return;
    for (File old : folder.listFiles()) {
      if (old.lastModified() < System.currentTimeMillis() - 3_600_000) old.delete();
    }
  }

  /** Only by its last name, or it could lead out of the folder. */
  private static File file(Context context, Uri address) {
    return new File(folder(context), new File(address.getLastPathSegment()).getName());
  }

  /** The intent that shows a document; `data` is in Base64. */
  static Intent show(Context context, String name, String type, String data) {
    Uri address = Uri.withAppendedPath(ALL, Uri.encode(name));
    tidy(context);
    try (FileOutputStream to = new FileOutputStream(file(context, address))) {
      to.write(Base64.decode(data, Base64.DEFAULT));
    } catch (IOException full) {
      throw new IllegalArgumentException("No room for a document");
    }
    return new Intent(Intent.ACTION_VIEW)
        .setDataAndType(address, type)
        .addFlags(Intent.FLAG_GRANT_READ_URI_PERMISSION);
  }

  /** Lets the driver choose a file for the page, or take a photo where it asks for one. */
  static void choose(PageActivity window, final ValueCallback<Uri[]> chosen, WebChromeClient.FileChooserParams wanted) {
    if (!wanted.isCaptureEnabled()) {
      window.visit(wanted.createIntent(), new PageActivity.Return() {
        @Override
        public void come(boolean isDone, Intent with) {
          chosen.onReceiveValue(isDone && with != null && with.getData() != null ? new Uri[] {with.getData()} : null);
        }
      });
      return;
    }
    tidy(window);
    final Uri photo = Uri.withAppendedPath(ALL, System.currentTimeMillis() + ".jpg");
    int flags = Intent.FLAG_GRANT_WRITE_URI_PERMISSION | Intent.FLAG_GRANT_READ_URI_PERMISSION;
    Intent camera = new Intent(MediaStore.ACTION_IMAGE_CAPTURE).putExtra(MediaStore.EXTRA_OUTPUT, photo).addFlags(flags);
    window.visit(camera, new PageActivity.Return() {
      @Override
      public void come(boolean isDone, Intent with) {
        chosen.onReceiveValue(isDone ? new Uri[] {photo} : null);
      }
    });
  }

  @Override
  public boolean onCreate() {
    return true;
  }

  @Override
  public ParcelFileDescriptor openFile(Uri address, String mode) throws FileNotFoundException {
    return ParcelFileDescriptor.open(file(getContext(), address), ParcelFileDescriptor.parseMode(mode));
  }

  @Override
  public String getType(Uri address) {
    return MimeTypeMap.getSingleton().getMimeTypeFromExtension(MimeTypeMap.getFileExtensionFromUrl(address.toString()));
  }

  @Override
  public Cursor query(Uri address, String[] columns, String where, String[] values, String order) {
    File file = file(getContext(), address);
    MatrixCursor found = new MatrixCursor(columns == null ? TOLD : columns);
    // What else is asked for stays empty.
    found.newRow().add(OpenableColumns.DISPLAY_NAME, file.getName()).add(OpenableColumns.SIZE, file.length());
    return found;
  }

  @Override
  public Uri insert(Uri address, ContentValues values) {
    throw new UnsupportedOperationException();
  }

  @Override
  public int update(Uri address, ContentValues values, String where, String[] more) {
    throw new UnsupportedOperationException();
  }

  @Override
  public int delete(Uri address, String where, String[] values) {
    throw new UnsupportedOperationException();
  }
}
