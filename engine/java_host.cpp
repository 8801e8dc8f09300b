// Access to the Java virtual machine that runs the game.
#include "engine/java_host.h"

#include <algorithm>

#include "engine/base/utf8.h"

namespace engine {
namespace {

JavaVM* machine = nullptr;
// A global reference, usable on every thread. While it is null, `findJavaClass` falls back to
// `FindClass`.
jobject classLoader = nullptr;
jmethodID loadClass = nullptr;

// Detaches a thread that `javaEnvironment` has attached, when the thread ends.
struct Attachment {
    bool attached = false;
    ~Attachment() {
        if (attached)
            machine->DetachCurrentThread();
    }
};

}  // namespace

void setJavaMachine(JavaVM* javaMachine) {
    machine = javaMachine;
}

// Calls `known.getClassLoader()`. If that throws or returns null, the loader remembered so far
// stays in use.
void rememberClassLoader(JNIEnv* env, jclass known) {
    const jclass classes = env->GetObjectClass(known);
    const jobject loader = env->CallObjectMethod(
        known, env->GetMethodID(classes, "getClassLoader", "()Ljava/lang/ClassLoader;"));
    if (clearException(env) || !loader)
        return;
    const jclass loaders = env->GetObjectClass(loader);
    loadClass = env->GetMethodID(loaders, "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;");
    // `loader` itself is a local reference, valid only on this thread and during the current
    // native call.
    classLoader = env->NewGlobalRef(loader);
}

JNIEnv* javaEnvironment() {
    if (!machine)
        return nullptr;
    JNIEnv* env = nullptr;
    if (machine->GetEnv(reinterpret_cast<void**>(&env), JNI_VERSION_1_4) == JNI_OK)
        return env;
    // Created only in threads that get this far. Later calls on the same thread already succeed at
    // `GetEnv`, so each thread is attached once.
    thread_local Attachment attachment;
    if (machine->AttachCurrentThread(reinterpret_cast<void**>(&env), nullptr) != JNI_OK)
        return nullptr;
    attachment.attached = true;
    return env;
}

bool clearException(JNIEnv* env) {
    if (!env->ExceptionCheck())
        return false;
    env->ExceptionDescribe();
    env->ExceptionClear();
    return true;
}

jclass findJavaClass(JNIEnv* env, const std::string& path) {
    jclass found = nullptr;
    if (classLoader) {
        std::string name = path;
        // `loadClass` wants "platform.Name" where `FindClass` wants "platform/Name"; callers pass
        // slashes in both cases.
        std::replace(name.begin(), name.end(), '/', '.');
        const jstring text = toJava(env, name);
        found = static_cast<jclass>(env->CallObjectMethod(classLoader, loadClass, text));
        // A thread attached from native code doesn't return to Java, which would free local
        // references, so they would pile up.
        env->DeleteLocalRef(text);
    } else {
        found = env->FindClass(path.c_str());
    }
    return clearException(env) ? nullptr : found;
}

jstring toJava(JNIEnv* env, std::string_view text) {
    const std::u16string wide = toUtf16(text);
    // The length counts UTF-16 units: a character above U+FFFF takes two.
    return env->NewString(reinterpret_cast<const jchar*>(wide.data()), static_cast<jsize>(wide.size()));
}

std::string fromJava(JNIEnv* env, jstring text) {
    if (!text)
        return "";
    std::u16string wide(env->GetStringLength(text), u'\0');
    // Copies into our own buffer, so there is nothing to release afterwards.
    env->GetStringRegion(text, 0, static_cast<jsize>(wide.size()), reinterpret_cast<jchar*>(wide.data()));
    return toUtf8(wide);
}

}  // namespace engine
