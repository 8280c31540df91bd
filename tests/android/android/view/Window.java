package android.view;

public class Window {
    public WindowManager.LayoutParams getAttributes() {
        return null;
    }

    public void setAttributes(WindowManager.LayoutParams wishes) {}
}
