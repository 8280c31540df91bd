package org.cocos2dx.cpp;

import android.media.AudioManager;
import android.os.Build;
import android.os.Bundle;
import android.view.DisplayCutout;
import android.view.KeyEvent;
import android.view.WindowManager;
import android.window.OnBackInvokedDispatcher;

import org.libsdl.app.SDLActivity;

/** The game's only screen. SDL's activity loads the libraries, and starts SDL_main in the last of them. */
public class CardsActivity extends SDLActivity implements AudioManager.OnAudioFocusChangeListener {
    @Override
    protected String[] getLibraries() {
        return new String[] {"SDL2", "SDL2_image", "SDL2_mixer", "cards_android"};
    }

    @Override
    protected void onCreate(Bundle saved) {
        super.onCreate(saved);
        setVolumeControlStream(AudioManager.STREAM_MUSIC);
        WindowManager.LayoutParams wishes = getWindow().getAttributes();
        wishes.preferredRefreshRate = 60;
        getWindow().setAttributes(wishes);
        if (mLayout == null) return; // a library is missing, and SDL says so
        if (Build.VERSION.SDK_INT >= 33) { // which may swipe back without a key
            getOnBackInvokedDispatcher().registerOnBackInvokedCallback(OnBackInvokedDispatcher.PRIORITY_DEFAULT, () -> {
                onNativeKeyDown(KeyEvent.KEYCODE_BACK);
                onNativeKeyUp(KeyEvent.KEYCODE_BACK);
            });
        }

        // Beside a camera in the corner, not below it.
        mLayout.setOnApplyWindowInsetsListener((layout, insets) -> {
            DisplayCutout camera = insets.getDisplayCutout();
            if (camera != null) layout.setPadding(camera.getSafeInsetLeft(), 0, camera.getSafeInsetRight(), 0);
            return insets;
        });
    }

    @Override
    protected void onStart() {
        super.onStart();
        AudioManager sound = (AudioManager) getSystemService(AUDIO_SERVICE);
        if (sound.isMusicActive()) return; // whoever listens to a book goes on listening
        sound.requestAudioFocus(this, AudioManager.STREAM_MUSIC, AudioManager.AUDIOFOCUS_GAIN);
    }

    /** The game sleeps while the player is called. Where nobody sees it, SDL lets it sleep on. */
    @Override
    public void onAudioFocusChange(int change) {
        if (change == AudioManager.AUDIOFOCUS_LOSS_TRANSIENT) pauseNativeThread();
        else resumeNativeThread(); // also when another application plays on: no more is heard of it
    }

    /** A touch wakes it in any case: some play while they talk. */
    @Override
    public void onUserInteraction() {
        resumeNativeThread();
    }

    /** Width to height of what the game is drawn on, in percent, rounded up. */
    static int shape() {
        int width = mSurface.getWidth(), height = mSurface.getHeight();
        return height > 0 ? (width * 100 + height - 1) / height : -1;
    }
}
