package org.cocos2dx.cpp;

/** What the application reports to the game, on any thread. */
public class Game {
    /** The player has seen a video to its end. */
    public static native void sendVideoWatched();

    /** 1: a video is ready. The game offers none before it knows. */
    public static native void sendVideoStatus(int status);

    public static native void sendOfferwallStatus(int status);

    /** Paid. The product is on the disk when this returns, so that the shop may hear that it was delivered. */
    public static native void notifyItemBought(int product);

    /** An ad for our own games may come instead of another. */
    public static native void notifyShowOurBigAd();

    /** The number of the game's language for a locale, such as "zh-Hant-TW". */
    public static native int languageOf(String locale);
}
