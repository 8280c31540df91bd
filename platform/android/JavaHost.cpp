#include "platform/android/JavaHost.h"

#include <SDL_misc.h>

#include "engine/core/Log.h"

namespace {

/// Java on this thread. A thread that Java doesn't know is made known to it until it ends.
JNIEnv* javaOn(JavaVM* machine) {
    void* java = nullptr;
    if (machine->GetEnv(&java, JNI_VERSION_1_6) == JNI_OK) return static_cast<JNIEnv*>(java);
    struct Guest {
        JavaVM* machine;
        ~Guest() { machine->DetachCurrentThread(); }
    };
#ifdef __ANDROID__
    JNIEnv* attached = nullptr;
#else
    void* attached = nullptr;
#endif
    if (machine->AttachCurrentThread(&attached, nullptr) != JNI_OK) return nullptr;
    static thread_local Guest guest{machine};
    return static_cast<JNIEnv*>(attached);
}

} // namespace

JavaHost::JavaHost(JNIEnv* java, const char* className) {
    java->GetJavaVM(&machine);
    const jclass found = java->FindClass(className);
    if (!found) {
        java->ExceptionClear();
        engine::log("the application has no class %s", className);
        return;
    }
    bridge = static_cast<jclass>(java->NewGlobalRef(found));
    java->DeleteLocalRef(found);
}

std::string JavaHost::folder(JNIEnv* java) {
    // As in Java: ActivityThread.currentApplication().getFilesDir().getPath()
    const struct {
        const char *name, *signature;
    } calls[] = {{"getFilesDir", "()Ljava/io/File;"}, {"getPath", "()Ljava/lang/String;"}};
    const jclass process = java->FindClass("android/app/ActivityThread");
    const jmethodID current =
        process ? java->GetStaticMethodID(process, "currentApplication", "()Landroid/app/Application;") : nullptr;
    jobject found = current ? java->CallStaticObjectMethod(process, current) : nullptr;
    for (const auto& [name, signature] : calls) {
        if (!found || java->ExceptionCheck()) break;
        const jmethodID method = java->GetMethodID(java->GetObjectClass(found), name, signature);
        found = method ? java->CallObjectMethod(found, method) : nullptr;
    }
    if (java->ExceptionCheck() || !found) {
        java->ExceptionClear();
        engine::log("the phone has no folder for the game");
        return {};
    }
    const auto text = static_cast<jstring>(found);
    const char* const letters = java->GetStringUTFChars(text, nullptr);
    const std::string path = letters ? letters : "";
    if (letters) java->ReleaseStringUTFChars(text, letters);
    return path;
}

template <class Call>
void JavaHost::withMethod(const char* name, const char* signature, Call call) const {
    JNIEnv* java = bridge ? javaOn(machine) : nullptr;
    if (!java) return;
    if (const jmethodID method = java->GetStaticMethodID(bridge, name, signature)) {
        call(*java, method);
        if (java->ExceptionCheck()) engine::log("the application failed in %s", name);
    }
    java->ExceptionClear();
}

void JavaHost::message(int number) {
    withMethod("cocosSendMessage", "(I)V",
               [&](JNIEnv& java, jmethodID method) { java.CallStaticVoidMethod(bridge, method, jint(number)); });
}

int JavaHost::query(int number) {
    int answer = -1;
    withMethod("cocosGetValue", "(I)I", [&](JNIEnv& java, jmethodID method) {
        const int given = java.CallStaticIntMethod(bridge, method, jint(number));
        if (!java.ExceptionCheck()) answer = given;
    });
    return answer;
}

void JavaHost::event(const std::string& name, const std::string& value) {
    withMethod("onEventNew", "(Ljava/lang/String;Ljava/lang/String;)V", [&](JNIEnv& java, jmethodID method) {
        const jstring javaName = java.NewStringUTF(name.c_str()), javaValue = java.NewStringUTF(value.c_str());
        java.CallStaticVoidMethod(bridge, method, javaName, javaValue);
        java.DeleteLocalRef(javaName);
        java.DeleteLocalRef(javaValue);
    });
}

void JavaHost::openUrl(const std::string& url) {
    if (SDL_OpenURL(url.c_str()) != 0) engine::log("can't open %s", url.c_str());
}
