// Reference-counted objects, and the queue of those without references.
#include "engine/object.h"

#include <vector>

namespace engine {
namespace {

std::vector<Object*>& dropped() {
    static auto* list = new std::vector<Object*>;
    return *list;
}

}  // namespace

Object::~Object() {
    if (!m_life)
        return;
    m_life->over = true;
    if (m_life->watchers == 0)
        delete m_life;
}

void Object::drop() {
    m_dropped = true;
    dropped().push_back(this);
}

Object::Life* Object::life() {
    if (!m_life)
        m_life = new Life;
    return m_life;
}

void destroyDropped() {
    // A destructor may release the last references to other objects: the list then grows during the loop.
    auto& list = dropped();
    for (std::size_t i = 0; i < list.size(); ++i) {
        Object* object = list[i];
        object->m_dropped = false;
        if (object->m_holders == 0)
            delete object;
    }
    list.clear();
}

}  // namespace engine
