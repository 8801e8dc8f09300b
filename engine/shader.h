// A fragment shader of the game's own, combined with the engine's vertex shader.
//
// Its inputs are `varying lowp vec4 v_fragmentColor`, `varying mediump vec2 v_texCoord` and `uniform
// sampler2D u_texture0`; colours are multiplied with alpha.
#pragma once

#include <cstdint>
#include <string>

#include "engine/object.h"

namespace engine {

class ShaderProgram : public Object {
public:
    explicit ShaderProgram(std::string fragmentSource);
    ~ShaderProgram() override;
    std::uint32_t name() const { return m_name; }
    // False if the program couldn't be built. Sprites then use the engine's shader.
    bool isGood() const { return m_name != 0; }

private:
    friend void reloadPrograms();
    std::string m_source;
    std::uint32_t m_name = 0;
};

// Compiles all programs again, for a new device or drawing context.
void reloadPrograms();

}  // namespace engine
