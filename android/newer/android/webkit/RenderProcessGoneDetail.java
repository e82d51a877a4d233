package android.webkit;

/** Declares a class of Android 8 for the compiler; the phone has the real one. */
public abstract class RenderProcessGoneDetail {}
