// One lazily created instance of a class for the whole process.
#pragma once

#include <memory>

template <class T>
class SingleInstance {
public:
    static T* GetInstance() {
        if (!s_pInstance)
            s_pInstance = std::make_unique<T>();
        return s_pInstance.get();
    }
    // Deletes the instance. The next `GetInstance` creates a new one.
    static void ReleaseInstance() { s_pInstance.reset(); }

protected:
    SingleInstance() = default;

private:
    inline static std::unique_ptr<T> s_pInstance;
};
