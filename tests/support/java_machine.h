// Starts the Java virtual machine of a test program, which runs the game's Java side in its own home folder.
#pragma once

#include <jni.h>

#include <filesystem>
#include <string>
#include <vector>

#include "engine/java_host.h"

inline bool startJavaMachine(const std::string& home, std::vector<std::string> settings = {}) {
    std::filesystem::remove_all(home);
    settings.insert(settings.begin(), {"-Djava.class.path=" + std::string(BUILD_FOLDER) + "java/classes",
                                       "-Dgame.home=" + home, "-Dgame.network=1", "-Dgame.browser=true"});
    std::vector<JavaVMOption> options;
    for (std::string& setting : settings)
        options.push_back({setting.data(), nullptr});
    JavaVMInitArgs arguments{JNI_VERSION_1_8, static_cast<jint>(options.size()), options.data(), JNI_FALSE};
    JavaVM* machine = nullptr;
    JNIEnv* env = nullptr;
    if (JNI_CreateJavaVM(&machine, reinterpret_cast<void**>(&env), &arguments) != JNI_OK)
        return false;
    engine::setJavaMachine(machine);
    engine::rememberClassLoader(env, env->FindClass("q_nine/JNIProxy"));
    return true;
}
