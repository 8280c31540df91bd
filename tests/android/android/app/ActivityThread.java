package android.app;

/** The phone, as far as the game asks it for its folder. */
public class ActivityThread {
    public static Application currentApplication() {
        return new Application();
    }
}
