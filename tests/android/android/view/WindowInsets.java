package android.view;

public class WindowInsets {
    public DisplayCutout getDisplayCutout() {
        return null;
    }
}
