// Life inside a Java virtual machine: the machine, each thread's environment, classes and texts. What is
// called there belongs to the game.
#pragma once

#include <jni.h>

#include <string>
#include <string_view>

namespace engine {

// The Java package that the platform's own classes live in.
inline constexpr const char* kPlatformPackage = "platform";

void setJavaMachine(JavaVM* machine);
// Remembers the loader of `known`, so that classes are also found from threads that Java did not start.
void rememberClassLoader(JNIEnv* env, jclass known);

// The calling thread's environment; null without a machine. A thread that Java did not start is attached, and
// let go when it ends.
JNIEnv* javaEnvironment();

// Logs and clears a pending exception: the next call must not find one. False when there was none.
bool clearException(JNIEnv* env);

// A local reference, or null with the exception described and cleared.
jclass findJavaClass(JNIEnv* env, const std::string& path);

// Texts cross by way of UTF-16, so that any character and any byte comes through unharmed.
jstring toJava(JNIEnv* env, std::string_view text);
std::string fromJava(JNIEnv* env, jstring text);

}  // namespace engine
