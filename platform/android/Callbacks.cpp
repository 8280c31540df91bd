// What the phone's application calls: its class Game declares these as native methods. They may come on any thread.
#include "platform/android/JavaHost.h"

extern "C" {

/// Java has loaded the library: from now on the application is the game's host.
JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
    void* java = nullptr;
    if (machine->GetEnv(&java, JNI_VERSION_1_6) != JNI_OK) return JNI_ERR;
    static JavaHost application(static_cast<JNIEnv*>(java), "org/cocos2dx/cpp/CJni");
    Host::set(&application);
    return JNI_VERSION_1_6;
}

JNIEXPORT void JNICALL Java_org_cocos2dx_cpp_Game_sendVideoWatched(JNIEnv*, jclass) {
    reports::videoWatched();
}

JNIEXPORT void JNICALL Java_org_cocos2dx_cpp_Game_sendVideoStatus(JNIEnv*, jclass, jint status) {
    reports::videoStatus(status);
}

JNIEXPORT void JNICALL Java_org_cocos2dx_cpp_Game_sendOfferwallStatus(JNIEnv*, jclass, jint status) {
    reports::offerwallStatus(status);
}

JNIEXPORT void JNICALL Java_org_cocos2dx_cpp_Game_notifyItemBought(JNIEnv*, jclass, jint product) {
    reports::itemBought(product);
}

JNIEXPORT void JNICALL Java_org_cocos2dx_cpp_Game_notifyShowOurBigAd(JNIEnv*, jclass) {
    reports::showOurBigAd();
}

} // extern "C"
