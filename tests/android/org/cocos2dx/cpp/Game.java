package org.cocos2dx.cpp;

/** What the phone's application tells the game. */
public class Game {
    public static native void sendVideoWatched();
    public static native void sendVideoStatus(int status);
    public static native void sendOfferwallStatus(int status);
    public static native void notifyItemBought(int product);
    public static native void notifyShowOurBigAd();

    public static void load(String library) {
        System.load(library);
    }

    /** Everything at once, from a thread that the game doesn't know. */
    public static void tellAll() throws InterruptedException {
        Thread other = new Thread(() -> {
            sendVideoWatched();
            sendVideoStatus(1);
            sendOfferwallStatus(1);
            notifyItemBought(3);
            notifyItemBought(3);
            notifyItemBought(100);
            notifyShowOurBigAd();
        });
        other.start();
        other.join();
    }
}
