// Finds Java classes and methods, and caches them.
#include "Classes/core/JavaCall.h"

#include <map>
#include <mutex>

namespace java {
namespace {

// Held only to look up or store an entry, not during the JNI search, so two threads may search for
// the same method at once.
std::mutex lock;
// The map is never destroyed, so it stays usable while other static objects are destroyed at exit.
std::map<std::string, Method, std::less<>>& known() {
    static auto* methods = new std::map<std::string, Method, std::less<>>;
    return *methods;
}

}  // namespace

// The signature is part of the key, which keeps overloads apart: "a/B", "f" and "(I)V" give
// "a/B.f(I)V".
Method findMethod(JNIEnv* env, const char* owner, const char* name, const std::string& signature) {
    const std::string key = std::string(owner) + "." + name + signature;
    {
        std::lock_guard guard(lock);
        if (const auto found = known().find(key); found != known().end())
            return found->second;
    }
    const jclass found = engine::findJavaClass(env, owner);
    if (!found)
        return {};
    Method method;
    // A missing method leaves a Java exception pending, which must be cleared before further JNI
    // calls.
    method.id = env->GetStaticMethodID(found, name, signature.c_str());
    if (engine::clearException(env))
        return {};
    // `call` releases its local references on return; the global one keeps the class loaded, and
    // with it the cached method id valid.
    method.owner = static_cast<jclass>(env->NewGlobalRef(found));
    std::lock_guard guard(lock);
    return known().emplace(key, method).first->second;
}

jobjectArray toJavaTexts(JNIEnv* env, const Texts& texts) {
    const jclass strings = env->FindClass("java/lang/String");
    const jobjectArray array = env->NewObjectArray(static_cast<jsize>(texts.size()), strings, nullptr);
    for (std::size_t i = 0; i < texts.size(); ++i) {
        const jstring text = engine::toJava(env, texts[i]);
        env->SetObjectArrayElement(array, static_cast<jsize>(i), text);
        // Released at once, so that a long list doesn't pile up local references.
        env->DeleteLocalRef(text);
    }
    return array;
}

Texts fromJavaTexts(JNIEnv* env, jobjectArray texts) {
    Texts result;
    const jsize count = env->GetArrayLength(texts);
    result.reserve(count);
    for (jsize i = 0; i < count; ++i) {
        const jobject text = env->GetObjectArrayElement(texts, i);
        result.push_back(engine::fromJava(env, static_cast<jstring>(text)));
        env->DeleteLocalRef(text);
    }
    return result;
}

}  // namespace java
