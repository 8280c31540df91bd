// The phone's application as the game's host. Its class CJni answers the game's calls with static methods; what it
// reports comes through the native methods of its class Game (Callbacks.cpp).
#pragma once

#include <jni.h>

#include "Young/Host.h"

class JavaHost : public Host {
public:
    /// To be made on a thread on which Java finds the application's classes, as it does while it loads the library.
    JavaHost(JNIEnv*, const char* className);

    // From any thread. What the class lacks is passed over, and so is what a method throws; a query then gives -1.
    void message(int number) override;
    int query(int number) override;
    void event(const std::string& name, const std::string& value) override;
    void openUrl(const std::string& url) override;

    /// The folder that the phone gives this application for its files; empty where there is none. On a thread that
    /// Java knows.
    static std::string folder(JNIEnv*);

private:
    template <class Call>
    void withMethod(const char* name, const char* signature, Call) const;
    JavaVM* machine = nullptr;
    jclass bridge = nullptr; // null where the application has no such class
};
