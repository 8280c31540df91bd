package org.cocos2dx.cpp;

/** An application of another age: one method fails, one has another signature, one is missing. */
public class Broken {
    public static int cocosGetValue(int query) {
        throw new IllegalStateException("query " + query);
    }

    public static void cocosSendMessage(String text) {}
}
