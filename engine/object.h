// Reference-counted objects of the main thread. An object without references is destroyed at the end of the
// frame, never in the middle of a callback. Hold children and members with Ref. Hold owners
// and delegates with Weak, which is null once the object is destroyed.
#pragma once

#include <concepts>
#include <cstddef>
#include <type_traits>
#include <utility>

namespace engine {

class Object {
public:
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

protected:
    Object() = default;

private:
    template <class T>
    friend class Ref;
    template <class T>
    friend class Weak;
    template <class T, class... A>
    friend auto create(A&&... arguments);
    friend void destroyDropped();

    // Tells each Weak whether the object still exists. Deleted after the object and its last Weak.
    struct Life {
        bool over = false;
        int watchers = 0;
    };
    void hold() { ++m_holders; }
    void letGo() {
        if (--m_holders == 0 && m_counted && !m_dropped)
            drop();
    }
    void drop();
    Life* life();

    Life* m_life = nullptr;
    int m_holders = 0;
    // True for objects made by `create`, which are destroyed when no reference is left. Other objects belong
    // to their scope or owner.
    bool m_counted = false;
    bool m_dropped = false;
};

// Destroys all objects without references. Called at the end of each frame.
void destroyDropped();

// T may be an incomplete type where a Ref<T> is only declared, as a member for example.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_object(object), m_counted(object) { hold(); }
    Ref(const Ref& other) : m_object(other.m_object), m_counted(other.m_counted) { hold(); }
    Ref(Ref&& other) noexcept
        : m_object(std::exchange(other.m_object, nullptr)),
          m_counted(std::exchange(other.m_counted, nullptr)) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get())) {}
    ~Ref() {
        if (m_counted)
            m_counted->letGo();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(m_object, other.m_object);
        std::swap(m_counted, other.m_counted);
        return *this;
    }

    T* get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    operator T*() const { return m_object; }
    explicit operator bool() const { return m_object != nullptr; }

private:
    void hold() {
        if (m_counted)
            m_counted->hold();
    }
    T* m_object = nullptr;
    Object* m_counted = nullptr;
};

// T may also be an interface. If the class that implements it is no Object, Weak doesn't notice when the
// implementing object is destroyed, so the caller must keep that object alive.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(std::nullptr_t) {}
    Weak(T* object) : m_object(object), m_life(lifeOf(object)) { watch(); }
    template <class U>
    requires std::convertible_to<U*, T*> Weak(const Ref<U>& object) : Weak(static_cast<T*>(object.get())) {}
    Weak(const Weak& other) : m_object(other.m_object), m_life(other.m_life) { watch(); }
    ~Weak() { forget(); }
    Weak& operator=(Weak other) noexcept {
        std::swap(m_object, other.m_object);
        std::swap(m_life, other.m_life);
        return *this;
    }

    T* get() const { return m_life && m_life->over ? nullptr : m_object; }
    T* operator->() const { return get(); }
    operator T*() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }

private:
    static Object::Life* lifeOf(T* object) {
        if (!object)
            return nullptr;
        if constexpr (std::derived_from<T, Object>) {
            return static_cast<Object*>(object)->life();
        } else {
            auto* counted = dynamic_cast<Object*>(object);
            return counted ? counted->life() : nullptr;
        }
    }
    void watch() {
        if (m_life)
            ++m_life->watchers;
    }
    void forget() {
        if (m_life && --m_life->watchers == 0 && m_life->over)
            delete m_life;
    }
    T* m_object = nullptr;
    Object::Life* m_life = nullptr;
};

// Makes an object and calls its `init()`, if it has one. Null if `init` returns false.
template <class T, class... A>
auto create(A&&... arguments) {
    auto* object = new T(std::forward<A>(arguments)...);
    static_cast<Object*>(object)->m_counted = true;
    Ref<T> result(object);
    if constexpr (requires {
                      { object->init() } -> std::same_as<bool>;
                  }) {
        if (!object->init())
            return Ref<T>();
    }
    return result;
}

}  // namespace engine
