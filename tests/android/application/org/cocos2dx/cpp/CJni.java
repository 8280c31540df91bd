package org.cocos2dx.cpp;

import java.util.Locale;

/** What the game calls, on its own thread: it stands still until these return. This application sells and shows nothing yet. */
public class CJni {
    private static final int NEVER = Integer.MAX_VALUE;

    public static int cocosGetValue(int query) {
        switch (query) {
            case 1:
                return CardsActivity.shape();
            case 3:
                return Game.languageOf(Locale.getDefault().toLanguageTag());
            case 4:
                return 0;
            case 20: // ads and free videos begin at this level
            case 21: // ads for our own games
                return NEVER;
            default:
                return -1;
        }
    }

    public static void cocosSendMessage(int message) {}

    public static void onEventNew(String name, String values) {}
}
