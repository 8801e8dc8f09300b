// A fragment program of the game's own, with the engine's vertex stage.
//
// It reads `varying lowp vec4 v_fragmentColor`, `varying mediump vec2 v_texCoord` and `uniform sampler2D
// u_texture0`; colours are multiplied with their alpha.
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
    // False when the source was refused; sprites then draw as without it.
    bool isGood() const { return m_name != 0; }

private:
    friend void reloadPrograms();
    std::string m_source;
    std::uint32_t m_name = 0;
};

// Builds all living programs anew, on a new device or drawing context.
void reloadPrograms();

}  // namespace engine
