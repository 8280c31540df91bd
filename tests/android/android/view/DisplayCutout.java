package android.view;

public class DisplayCutout {
    public int getSafeInsetLeft() {
        return 0;
    }

    public int getSafeInsetRight() {
        return 0;
    }
}
