// A real Java machine with the phone's application in it, which loads the game.
#pragma once

#include <gtest/gtest.h>
#include <jni.h>
#include <unistd.h>

#include <filesystem>
#include <string>

// Java handles some faults of its own memory itself.
extern "C" const char* __asan_default_options() {
    return "handle_segv=0:detect_leaks=0";
}

inline std::string ownFolder() {
    const std::string folder = testing::TempDir() + "phone" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    return folder;
}

enum class Application {
    notes, // each call, on a phone that names its folder
    plays, // as it may be on a real phone, which here has no answer
};

/// Begins with the first call.
inline JNIEnv* java(Application which = Application::notes) {
    static JNIEnv* env = [&] {
        const bool plays = which == Application::plays;
        std::string words[] = {std::string("-Djava.class.path=") + (plays ? APPLICATION ":" SHELL : SHELL),
                               plays ? "-Duser.language=de" : "-Dfolder=" + ownFolder()};
        JavaVMOption options[] = {{words[0].data(), nullptr}, {words[1].data(), nullptr}};
        JavaVMInitArgs start{JNI_VERSION_1_6, std::size(options), options, JNI_FALSE};
        JavaVM* machine = nullptr;
        void* made = nullptr;
        return JNI_CreateJavaVM(&machine, &made, &start) == JNI_OK ? static_cast<JNIEnv*>(made) : nullptr;
    }();
    return env;
}

inline void callPhone(const char* method, const char* signature, auto... values) {
    const jclass phone = java()->FindClass("org/cocos2dx/cpp/Phone");
    java()->CallStaticVoidMethod(phone, java()->GetStaticMethodID(phone, method, signature), values...);
}
inline void loadGame() {
    callPhone("load", "(Ljava/lang/String;)V", java()->NewStringUTF(LIBRARY));
    ASSERT_FALSE(java()->ExceptionCheck());
}
