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
    bool isGood() const { return m_name != 0; }
    // After the drawing context was lost.
    void reload();

private:
    std::string m_source;
    std::uint32_t m_name = 0;
};

}  // namespace engine
