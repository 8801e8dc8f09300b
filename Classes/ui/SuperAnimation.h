// Plays the animations of the animation table: after a delay, for its time, and then it removes itself.
#pragma once

#include <functional>
#include <string>

#include "Classes/core/names.h"
#include "engine/node.h"
#include "share/include/AnimationConfig.h"

class SuperAnimation : public Node {
public:
    explicit SuperAnimation(const S_Animation& config) : m_config(config) {}
    void SetDelay(float seconds) { m_delay = seconds; }
    // 0: when the animation is over.
    void SetRemoveTime(float seconds) { m_removeTime = seconds; }
    void SetFinishHandler(std::function<void()> handler) { m_finished = std::move(handler); }
    void Start();

private:
    void build();
    void finish();

    const S_Animation m_config;  // a copy: the tables may be read again meanwhile
    float m_delay = 0, m_removeTime = 0;
    std::function<void()> m_finished;
};

inline const S_Animation* LookupAnimationConfigByName(const std::string& name) {
    return AnimationConfig::GetInstance()->FindConfigByName(name);
}
inline const S_Animation* LookupAnimationConfigByID(int id) {
    return AnimationConfig::GetInstance()->FindConfig(id);
}

// The usual way: runs at once; the caller places it and adds it. Null without a record.
Ref<SuperAnimation> CreateAnimation(const S_Animation* config, float removeTime = 0, float delay = 0);

// Has a worker read the pictures of what will soon be shown.
void LoadAnimationAhead(int id);

// What a record shows, without an end, and how long it is.
struct BuiltAnimation {
    Ref<Node> node;
    float duration = 0;
};
BuiltAnimation MakeSuperAnimation(const S_Animation& config);

// All frame sequences below a node run faster; calls multiply.
void Speedup(Node& node, float factor);
// At once when the wait is below 0.05 s.
void AutoDelayDo(float seconds, Node& node, std::function<void()> work);
