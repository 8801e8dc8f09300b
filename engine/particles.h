// A particle system: sparks, smoke, snow.
#pragma once

#include <string_view>
#include <vector>

#include "engine/canvas.h"
#include "engine/node.h"

namespace engine {

// A value that varies by up to `variance` from particle to particle.
struct Spread {
    float value = 0, variance = 0;
    float pick() const;
};

struct ParticlePlan {
    Ref<Texture> texture;
    int count = 0;
    float rate = 0;       // particles a second
    float duration = -1;  // -1: endless
    Spread life, angle, speed, startSize, endSize, startSpin, endSpin;
    Point gravity, area;
    float radialPull = 0;
    Spread start[4], end[4];  // red, green, blue, alpha
    bool additive = false;
};

class Particles : public Node {
public:
    // Emits as soon as the system is on stage. Null if the file is missing or damaged, which is logged once.
    static Ref<Particles> fromFile(std::string_view file);
    explicit Particles(ParticlePlan plan);

    const ParticlePlan& plan() const { return m_plan; }
    float life() const { return m_plan.life.value; }
    float lifeVariance() const { return m_plan.life.variance; }
    float duration() const { return m_plan.duration; }
    void setDuration(float seconds) { m_plan.duration = seconds; }
    void stopEmission() { m_emits = false; }  // existing particles live on to their end
    void restart();
    bool isOver() const { return !m_emits && m_particles.empty(); }

    void update(float seconds) override;
    void draw(Canvas& canvas) override;

private:
    struct Particle {
        Point place, speed;
        float age = 0, life = 1;
        float size = 0, grow = 0, turn = 0, spin = 0;
        float colour[4] = {}, change[4] = {};
    };
    void emit();
    ParticlePlan m_plan;
    std::vector<Particle> m_particles;
    std::vector<Quad> m_quads;
    float m_elapsed = 0, m_due = 0;
    bool m_emits = true;
};

}  // namespace engine
