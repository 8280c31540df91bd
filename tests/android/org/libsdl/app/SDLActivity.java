package org.libsdl.app;

import android.app.Activity;
import android.view.View;

/** As far as our activity uses SDL's. */
public class SDLActivity extends Activity {
    protected static View mLayout, mSurface;

    protected String[] getLibraries() {
        return null;
    }

    protected void pauseNativeThread() {}

    protected void resumeNativeThread() {}

    public static native void onNativeKeyDown(int key);

    public static native void onNativeKeyUp(int key);
}
