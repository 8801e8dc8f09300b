// Particle systems.
#include "engine/particles.h"

#include <algorithm>
#include <numbers>
#include <optional>
#include <unordered_map>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/property_list.h"

namespace engine {
namespace {

// Simulates particle systems and draws them as textured quads. `fromFile` reads a plan from a
// property list, keeps it by path and gives each system its own copy. Each frame `update` emits
// what is due, then moves, ages and removes particles; `draw` turns those left into quads for a
// single canvas call. Places are relative to the node's origin, so particles move along with their
// node.
constexpr int kMost = 2000;
constexpr const char* kChannels[] = {"Red", "Green", "Blue", "Alpha"};

std::optional<ParticlePlan> readPlan(const std::string& path) {
    const auto list = readPropertyList(path);
    if (!list)
        return std::nullopt;
    const Property& values = *list;
    const auto number = [&](const std::string& key) { return values[key].number(); };
    const auto spread = [&](const std::string& key) { return Spread{number(key), number(key + "Variance")}; };
    ParticlePlan plan;
    // The picture's path is relative to the folder of the list. Without a slash, `npos` + 1 wraps
    // to 0 and the folder is empty.
    plan.texture = loadTexture(path.substr(0, path.find_last_of('/') + 1) + values["texture"].text());
    plan.count = std::clamp(values["count"].integer(), 0, kMost);
    plan.rate = std::clamp(number("rate"), 0.0f, 10000.0f);
    plan.duration = values["duration"].number(-1);
    plan.life = spread("life");
    plan.angle = spread("angle");
    plan.speed = spread("speed");
    plan.startSize = spread("startSize");
    plan.endSize = spread("endSize");
    // Both spins share the key `spinVariance`, but `emit` picks a separate random offset for each.
    plan.startSpin = {number("startSpin"), number("spinVariance")};
    plan.endSpin = {number("endSpin"), number("spinVariance")};
    plan.gravity = {number("gravityX"), number("gravityY")};
    plan.area = {number("areaX"), number("areaY")};
    plan.radialPull = number("radialPull");
    for (int i = 0; i < 4; ++i) {
        plan.start[i] = spread(std::string("start") + kChannels[i]);
        plan.end[i] = spread(std::string("end") + kChannels[i]);
    }
    plan.additive = values["additive"].isTrue();
    if (!plan.texture || plan.count == 0 || plan.life.value <= 0) {
        logError("particles %s: no picture, count or life", path);
        return std::nullopt;
    }
    return plan;
}

// Colours change linearly and may leave 0 to 1, so they are clamped before the cast, which cuts
// off fractions: 0.5 becomes 127.
std::uint8_t toByte(float part) {
    return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255);
}

}  // namespace

float Spread::pick() const {
    return variance == 0 ? value : value + variance * static_cast<float>(randomReal() * 2 - 1);
}

Ref<Particles> Particles::fromFile(std::string_view file) {
    static int readIn = 0;
    static auto* plans = new std::unordered_map<std::string, std::optional<ParticlePlan>>;
    // `exchange` stores the new version and returns the old one, so any change of `filesVersion()`
    // empties the cache, kept failures included.
    if (const int version = filesVersion(); std::exchange(readIn, version) != version)
        plans->clear();
    const std::string path = fullPath(file);
    auto known = plans->find(path);
    if (known == plans->end())
        known = plans->emplace(path, readPlan(path)).first;  // also keeps a failure, to log it only once
    // The system gets a copy of the plan, so `setDuration` on one system leaves the cached plan
    // alone.
    return known->second ? create<Particles>(*known->second) : nullptr;
}

Particles::Particles(ParticlePlan plan) : m_plan(std::move(plan)) {
    m_particles.reserve(m_plan.count);
    m_quads.reserve(m_plan.count);
    startUpdates();
}

// Existing particles vanish at once. Emission starts anew even after `stopEmission` or the end of
// the duration.
void Particles::restart() {
    m_particles.clear();
    m_elapsed = m_due = 0;
    m_emits = true;
}

void Particles::emit() {
    Particle particle;
    // The lower limit keeps the divisions by `life` below finite, even if the variance exceeds the
    // value.
    particle.life = std::max(0.01f, m_plan.life.pick());
    // The area reaches to both sides of the origin: an `area.x` of 50 gives places from -50 to 50.
    particle.place = {Spread{0, m_plan.area.x}.pick(), Spread{0, m_plan.area.y}.pick()};
    const float angle = m_plan.angle.pick() * std::numbers::pi_v<float> / 180;
    particle.speed = Point{std::cos(angle), std::sin(angle)} * m_plan.speed.pick();
    particle.size = std::max(0.0f, m_plan.startSize.pick());
    // Change per second, so that the picked end size is reached just as life ends: from 10 to 30
    // in 2 s is 10 a second. Spin and colours work alike.
    particle.grow = (std::max(0.0f, m_plan.endSize.pick()) - particle.size) / particle.life;
    particle.turn = m_plan.startSpin.pick();
    particle.spin = (m_plan.endSpin.pick() - particle.turn) / particle.life;
    for (int i = 0; i < 4; ++i) {
        particle.colour[i] = m_plan.start[i].pick();
        particle.change[i] = (m_plan.end[i].pick() - particle.colour[i]) / particle.life;
    }
    m_particles.push_back(particle);
}

void Particles::update(float seconds) {
    if (m_emits) {
        const bool ends = m_plan.duration >= 0 && m_elapsed + seconds >= m_plan.duration;
        // The last frame emits only for the rest of the duration: with 1 s planned and 0.75 s
        // elapsed, a frame of 0.5 s counts as 0.25 s.
        const float emitting = ends ? std::max(0.0f, m_plan.duration - m_elapsed) : seconds;
        // Fractions carry over to the next frame: a rate of 30 at 60 frames a second adds 0.5 each
        // time, hence one particle every second frame.
        m_due = std::min(m_due + m_plan.rate * emitting, static_cast<float>(m_plan.count));
        // What is due is used up even when the system is full, so those particles are lost rather
        // than emitted later in a burst.
        for (; m_due >= 1; --m_due)
            if (static_cast<int>(m_particles.size()) < m_plan.count)
                emit();
        m_emits = !ends;
    }
    m_elapsed += seconds;
    for (Particle& particle : m_particles) {
        particle.age += seconds;
        const float far = particle.place.length();
        // A pull of constant strength along the line from the origin: positive values push
        // outwards, negative ones draw inwards. A particle exactly at the origin has no direction,
        // and the test avoids dividing by zero.
        const Point pull = far > 0 ? particle.place * (m_plan.radialPull / far) : Point{};
        particle.speed = particle.speed + (m_plan.gravity + pull) * seconds;
        particle.place = particle.place + particle.speed * seconds;
        particle.size += particle.grow * seconds;
        particle.turn += particle.spin * seconds;
        for (int i = 0; i < 4; ++i)
            particle.colour[i] += particle.change[i] * seconds;
    }
    std::erase_if(m_particles, [](const Particle& particle) { return particle.age >= particle.life; });
}

void Particles::draw(Canvas& canvas) {
    m_quads.clear();
    for (const Particle& particle : m_particles) {
        const float half = std::max(0.0f, particle.size) / 2;
        const float angle = -particle.turn * std::numbers::pi_v<float> / 180;
        // `up` is `across` turned by a right angle, so the quad is a square whose side is the
        // particle's size.
        const Point across = Point{std::cos(angle), std::sin(angle)} * half, up{-across.y, across.x};
        const Color colour{toByte(particle.colour[0]), toByte(particle.colour[1]),
                           toByte(particle.colour[2])};
        Quad quad = makeQuad({}, {0, 0, 1, 1}, {1, 1}, colour, toByte(particle.colour[3]));
        const Point corners[] = {particle.place - across - up, particle.place + across - up,
                                 particle.place - across + up, particle.place + across + up};
        for (int i = 0; i < 4; ++i) {
            quad[i].x = corners[i].x;
            quad[i].y = corners[i].y;
        }
        m_quads.push_back(quad);
    }
    canvas.drawQuads(*m_plan.texture, m_quads.data(), m_quads.size(),
                     m_plan.additive ? Blend::additive : Blend::normal);
}

}  // namespace engine
