package android.app;

import android.os.Bundle;
import android.view.Window;

public class Activity {
    public static final String AUDIO_SERVICE = "audio";

    protected void onCreate(Bundle saved) {}

    protected void onStart() {}

    protected void onStop() {}

    public Window getWindow() {
        return null;
    }

    public Object getSystemService(String name) {
        return null;
    }

    public void setVolumeControlStream(int stream) {}
}
