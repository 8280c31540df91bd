package org.cocos2dx.cpp;

/** What the game calls in the phone's application: here it notes each call, and fails when it is asked to. */
public class CJni {
    private static final StringBuilder heard = new StringBuilder();

    public static void cocosSendMessage(int number) {
        note("message " + number);
    }

    public static int cocosGetValue(int query) {
        note("query " + query);
        return query * 10;
    }

    public static void onEventNew(String name, String value) {
        note("event " + name + " " + value);
    }

    /** All calls since the last time, one a line. */
    public static synchronized String heard() {
        String all = heard.toString();
        heard.setLength(0);
        return all;
    }

    private static synchronized void note(String call) {
        heard.append(call).append('\n');
    }
}
