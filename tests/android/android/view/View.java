package android.view;

public class View {
    public interface OnApplyWindowInsetsListener {
        WindowInsets onApplyWindowInsets(View view, WindowInsets insets);
    }

    public void setOnApplyWindowInsetsListener(OnApplyWindowInsetsListener listener) {}

    public void setPadding(int left, int top, int right, int bottom) {}

    public int getWidth() {
        return 0;
    }

    public int getHeight() {
        return 0;
    }
}
