// A developer test of particles and frame animations. A description file lists them; they fly to a target
// that can be dragged.
#pragma once

#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/frames.h"
#include "engine/particles.h"
#include "engine/property_list.h"
#include "engine/sprite.h"

class TechDemoParticle : public Layer {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;

private:
    void addButtons();
    void read(const Property& plan);
    void addAnimation(const Property& plan, int index);
    void addParticles(const Property& plan);
    void place(Node& item, const Property& plan, int z);
    void start();
    void stop();
    void move();
    void moveToTarget(Node& item);
    void arrived();
    void showTarget(bool shown);

    int m_moveSpeed = 0, m_arrived = 0;
    bool m_separate = false;  // true: each item flies to the target by itself; false: all together
    std::vector<Ref<Sprite>> m_animSprites;
    std::vector<Ref<Particles>> m_particles;
    Ref<Node> m_rootNode;
    Ref<Sprite> m_target;
    bool m_showedStatistics = false;
};
