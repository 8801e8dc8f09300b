// Access to the Java virtual machine that runs the game: each thread's environment, classes and texts. The
// calls into Java are in the game's own code.
#pragma once

#include <jni.h>

#include <string>
#include <string_view>

namespace engine {

// The Java package of the platform's own classes.
inline constexpr const char* kPlatformPackage = "platform";

void setJavaMachine(JavaVM* machine);
// Remembers the class loader of `known`, so that threads that Java didn't start find classes, too.
void rememberClassLoader(JNIEnv* env, jclass known);

// The calling thread's environment; null without a machine, or if the thread can't be attached. Attaches a
// thread that Java didn't start, until the thread ends.
JNIEnv* javaEnvironment();

// Prints and clears a pending exception, which would break the next call into Java. False if there was none.
bool clearException(JNIEnv* env);

// Returns a local reference. If there is no such class, prints and clears Java's exception and returns null.
jclass findJavaClass(JNIEnv* env, const std::string& path);

// Convert through UTF-16, since Java's own UTF-8 differs for some characters.
jstring toJava(JNIEnv* env, std::string_view text);
std::string fromJava(JNIEnv* env, jstring text);

}  // namespace engine
