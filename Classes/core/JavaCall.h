// Calls static Java methods: the signature follows from the types of arguments and result.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/java_host.h"

namespace java {

using Texts = std::vector<std::string>;

// Types not listed, such as std::string and std::optional<std::string>, count as Java strings.
template <class T>
constexpr std::string_view signatureOf() {
    if constexpr (std::is_void_v<T>)
        return "V";
    else if constexpr (std::is_same_v<T, bool>)
        return "Z";
    else if constexpr (std::is_same_v<T, int>)
        return "I";
    else if constexpr (std::is_same_v<T, float>)
        return "F";
    else if constexpr (std::is_same_v<T, double>)
        return "D";
    else if constexpr (std::is_same_v<T, Texts>)
        return "[Ljava/lang/String;";
    else
        return "Ljava/lang/String;";
}

// A null `id` means that the method wasn't found. `owner` is a global reference, so it can be used
// in later calls and on other threads.
struct Method {
    jclass owner = nullptr;
    jmethodID id = nullptr;
};
// Found methods are cached; a missing class or method is searched for again at the next call.
Method findMethod(JNIEnv* env, const char* owner, const char* name, const std::string& signature);

jobjectArray toJavaTexts(JNIEnv* env, const Texts& texts);
Texts fromJavaTexts(JNIEnv* env, jobjectArray texts);

// The union field set here must fit the letter from `signatureOf`, since Java reads the value by
// the signature; a new type needs a branch in both. Texts become local references, which the frame
// in `call` releases.
template <class T>
jvalue toJavaValue(JNIEnv* env, const T& value) {
    jvalue result{};
    if constexpr (std::is_same_v<T, bool>)
        result.z = value;
    else if constexpr (std::is_same_v<T, int>)
        result.i = value;
    else if constexpr (std::is_same_v<T, float>)
        result.f = value;
    else if constexpr (std::is_same_v<T, double>)
        result.d = value;
    else if constexpr (std::is_same_v<T, Texts>)
        result.l = toJavaTexts(env, value);
    else
        result.l = engine::toJava(env, value);
    return result;
}

// Gives R() if the environment, the frame or the method is missing, or if Java throws: false, 0,
// an empty text or an empty optional. Float and double are handled as arguments only.
template <class R, class... A>
R call(const char* owner, const char* name, const A&... arguments) {
    JNIEnv* env = engine::javaEnvironment();
    if (!env || env->PushLocalFrame(16) != 0)
        return R();
    // Created only after the frame was pushed, so each push is matched by one pop on every way
    // out. Popping with null keeps no reference, so results must be turned into C++ values before
    // the return.
    struct Frame {  // releases the local references of this call
        JNIEnv* env;
        ~Frame() { env->PopLocalFrame(nullptr); }
    } const frame{env};

    // For example, an int and a bool argument with a std::string result give
    // "(IZ)Ljava/lang/String;".
    std::string signature = "(";
    (signature.append(signatureOf<A>()), ...);
    signature.append(")").append(signatureOf<R>());
    const Method method = findMethod(env, owner, name, signature);
    if (!method.id)
        return R();

    // The extra last element keeps the array from having size zero when there are no arguments;
    // Java doesn't read it.
    const jvalue values[sizeof...(A) + 1] = {toJavaValue(env, arguments)..., jvalue{}};
    if constexpr (std::is_void_v<R>) {
        env->CallStaticVoidMethodA(method.owner, method.id, values);
        engine::clearException(env);
    } else if constexpr (std::is_same_v<R, bool>) {
        const bool result = env->CallStaticBooleanMethodA(method.owner, method.id, values) != JNI_FALSE;
        // After an exception the returned value has no meaning, so it is dropped.
        return engine::clearException(env) ? R() : result;
    } else if constexpr (std::is_same_v<R, int>) {
        const int result = env->CallStaticIntMethodA(method.owner, method.id, values);
        return engine::clearException(env) ? R() : result;
    } else {
        const jobject result = env->CallStaticObjectMethodA(method.owner, method.id, values);
        // A null from Java becomes R() too: with an optional result, the caller can tell null from
        // an empty text.
        if (engine::clearException(env) || !result)
            return R();
        if constexpr (std::is_same_v<R, Texts>)
            return fromJavaTexts(env, static_cast<jobjectArray>(result));
        else
            return R(engine::fromJava(env, static_cast<jstring>(result)));
    }
}

}  // namespace java
