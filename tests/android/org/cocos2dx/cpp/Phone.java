package org.cocos2dx.cpp;

/** The phone around the application: it loads the game and reports to it. */
public class Phone {
    public static void load(String library) {
        System.load(library);
    }

    /** Everything at once, from a thread that the game doesn't know. */
    public static void tellAll() throws InterruptedException {
        Thread other = new Thread(() -> {
            Game.sendVideoWatched();
            Game.sendVideoStatus(1);
            Game.sendOfferwallStatus(1);
            Game.notifyItemBought(3);
            Game.notifyItemBought(3);
            Game.notifyItemBought(100);
            Game.notifyShowOurBigAd();
        });
        other.start();
        other.join();
    }
}
