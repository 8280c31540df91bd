package android.media;

public class AudioManager {
    public static final int STREAM_MUSIC = 3, AUDIOFOCUS_GAIN = 1, AUDIOFOCUS_LOSS_TRANSIENT = -2;

    public interface OnAudioFocusChangeListener {
        void onAudioFocusChange(int change);
    }

    public boolean isMusicActive() {
        return false;
    }

    public int requestAudioFocus(OnAudioFocusChangeListener listener, int stream, int duration) {
        return 0;
    }
}
