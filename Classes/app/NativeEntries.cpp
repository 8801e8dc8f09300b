// The native functions that the Java side calls. Functions that change the game run on the main thread;
// functions that read the player's data answer at once from a copy (`JavaView`).
#include <jni.h>

#include "Classes/app/GameWindow.h"
#include "Classes/app/JavaView.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/Lander.h"
#include "Classes/core/PlatformServices.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/director.h"
#include "engine/java_host.h"

extern "C" {

// Passes calls from Java on to the game, and data about the player back. Requests that change the
// game are queued for the main thread, and several reach the screens through the functions
// registered in `javaCalls()`. Text arguments are converted to C++ strings before queueing,
// because Java's references and `env` belong to the calling thread and end with the call. Queries
// answer directly from the locked copy in `javaView()`. The number returned at loading asks for
// JNI version 1.4.
JNIEXPORT jint JNI_OnLoad(JavaVM* machine, void*) {
    engine::setJavaMachine(machine);
    return 0x10004;
}

JNIEXPORT void Java_platform_Launcher_startRenderer(JNIEnv* env, jclass launcher, jint width, jint height) {
    // Done before the game starts, so that the loader is known by the time launch code needs Java
    // classes.
    engine::rememberClassLoader(env, launcher);
    startGame(width, height);
}

JNIEXPORT jboolean Java_platform_Launcher_runFrame(JNIEnv*, jclass) {
    return runGameFrame() ? JNI_TRUE : JNI_FALSE;
}

// In these names `_1` stands for an underscore, so `q_1nine` is the Java package `q_nine`.
// Renaming the package or class on either side breaks the link.
JNIEXPORT void Java_q_1nine_SocketUtil_sendSdkToken(JNIEnv* env, jclass, jstring code, jstring platform) {
    engine::logInfo("start send auth code");
    engine::runOnMainThread([code = engine::fromJava(env, code), platform = engine::fromJava(env, platform)] {
        requestThirdPartyUserId(code, platform);
    });
    // Marks the end of queueing; the request itself may not have run yet.
    engine::logInfo("end");
}

JNIEXPORT void Java_q_1nine_SocketUtil_callCheckVersion(JNIEnv*, jclass) {
    engine::runOnMainThread([] { g_lander.StartCheckVersion(); });
}

JNIEXPORT void Java_q_1nine_GameUtil_endDirector(JNIEnv*, jclass) {
    engine::runOnMainThread([] { engine::director().end(); });
}

JNIEXPORT void Java_q_1nine_GameUtil_gameLogout(JNIEnv*, jclass) {
    engine::runOnMainThread([] { Logout(); });
}

JNIEXPORT void Java_q_1nine_GameUtil_showSocialShare(JNIEnv*, jclass) {
    engine::runOnMainThread([] { javaCalls().showSocialShare(); });
}

JNIEXPORT void Java_q_1nine_GameUtil_bindSinaWeiboResult(JNIEnv*, jclass, jboolean bound) {
    engine::runOnMainThread([bound] { javaCalls().accountBound(bound != JNI_FALSE); });
}

JNIEXPORT void Java_q_1nine_GameUtil_shareResult(JNIEnv* env, jclass, jboolean shared, jstring problem) {
    engine::runOnMainThread([shared, problem = engine::fromJava(env, problem)] {
        javaCalls().shared(shared != JNI_FALSE, problem);
    });
}

JNIEXPORT void Java_q_1nine_GameUtil_updateTokenState(JNIEnv* env, jclass, jstring token, jint expiry) {
    // The expiry arrives as a whole number and is widened to the double that `accountToken` takes.
    engine::runOnMainThread(
        [token = engine::fromJava(env, token), expiry] { javaCalls().accountToken(token, expiry); });
}

// The copy is refreshed once a frame, so the answer can be a frame old, and it is 0 before the
// first refresh.
JNIEXPORT jint Java_q_1nine_GameUtil_getServerId(JNIEnv*, jclass) {
    return javaView().serverId;
}

JNIEXPORT jstring Java_q_1nine_GameUtil_getServerName(JNIEnv* env, jclass) {
    // The temporary copy lives until the whole expression ends, so its text stays valid during the
    // conversion.
    return engine::toJava(env, javaView().serverName);
}

JNIEXPORT jint Java_q_1nine_GameUtil_getRoleId(JNIEnv*, jclass) {
    return javaView().roleId;
}

JNIEXPORT jint Java_q_1nine_GameUtil_getVipLevel(JNIEnv*, jclass) {
    return javaView().vipLevel;
}

JNIEXPORT jstring Java_q_1nine_GameUtil_getRoleName(JNIEnv* env, jclass) {
    return engine::toJava(env, javaView().roleName);
}

JNIEXPORT jint Java_q_1nine_GameUtil_getRoleLevel(JNIEnv*, jclass) {
    return javaView().roleLevel;
}

}  // extern "C"
