package android.app;

import android.os.Bundle;
import android.view.Window;
import android.window.OnBackInvokedDispatcher;

public class Activity {
    public static final String AUDIO_SERVICE = "audio";

    protected void onCreate(Bundle saved) {}

    protected void onStart() {}

    public void onUserInteraction() {}

    public Window getWindow() {
        return null;
    }

    public OnBackInvokedDispatcher getOnBackInvokedDispatcher() {
        return null;
    }

    public Object getSystemService(String name) {
        return null;
    }

    public void setVolumeControlStream(int stream) {}
}
