// Plays an entry of the animation table after a delay, then removes itself.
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
    // The node is removed `seconds` after the animation has begun; 0: when the animation ends.
    void SetRemoveTime(float seconds) { m_removeTime = seconds; }
    void SetFinishHandler(std::function<void()> handler) { m_finished = std::move(handler); }
    void Start();

private:
    void build();
    void finish();

    const S_Animation m_config;  // a copy, since the table may be reloaded during the delay
    float m_delay = 0, m_removeTime = 0;
    std::function<void()> m_finished;
};

inline const S_Animation* LookupAnimationConfigByName(const std::string& name) {
    return AnimationConfig::GetInstance()->FindConfigByName(name);
}
inline const S_Animation* LookupAnimationConfigByID(int id) {
    return AnimationConfig::GetInstance()->FindConfig(id);
}

// Creates an animation and starts it; the caller sets its position and adds it. Null if `config` is null.
Ref<SuperAnimation> CreateAnimation(const S_Animation* config, float removeTime = 0, float delay = 0);

// Loads an animation's frame sequences (not its particles) ahead of time, on a worker thread.
void LoadAnimationAhead(int id);

// The node that shows an animation, and its duration.
struct BuiltAnimation {
    Ref<Node> node;
    float duration = 0;
};
BuiltAnimation MakeSuperAnimation(const S_Animation& config);

// Multiplies the speed of the frame sequences in `node` and all nodes below it by `factor`.
void Speedup(Node& node, float factor);
// Calls `work` after `seconds`, as an action of `node`; at once if `seconds` is below 0.05.
void AutoDelayDo(float seconds, Node& node, std::function<void()> work);
