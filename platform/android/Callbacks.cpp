// What the phone's application calls: its class Game declares these as native methods. They may come on any thread.
#include "engine/files/Files.h"
#include "engine/store/Store.h"
#include "made/Languages.h"
#include "platform/android/JavaHost.h"

extern "C" {

/// Java has loaded the library: from now on the application is the game's host, and may report purchases, though the
/// game hasn't begun yet.
JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
    void* java = nullptr;
    if (machine->GetEnv(&java, JNI_VERSION_1_6) != JNI_OK) return JNI_ERR;
    static JavaHost application(static_cast<JNIEnv*>(java), "org/cocos2dx/cpp/CJni");
    Host::set(&application);
    const std::string folder = JavaHost::folder(static_cast<JNIEnv*>(java));
    if (!folder.empty()) engine::Store::get().willLieAt(folder + "/store.db");
    engine::files::setWritableFolder(folder);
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

JNIEXPORT jint JNICALL Java_org_cocos2dx_cpp_Game_languageOf(JNIEnv* java, jclass, jstring locale) {
    if (!locale) return 0;
    const char* letters = java->GetStringUTFChars(locale, nullptr);
    const int language = languages::forLocale(letters);
    java->ReleaseStringUTFChars(locale, letters);
    return language;
}

} // extern "C"
