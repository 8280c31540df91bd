package android.app;

import java.io.File;

public class Application {
    public File getFilesDir() {
        return new File(System.getProperty("folder"));
    }
}
