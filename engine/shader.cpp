// A fragment program of the game's own.
#include "engine/shader.h"

#include "engine/device.h"

namespace engine {

ShaderProgram::ShaderProgram(std::string fragmentSource) : m_source(std::move(fragmentSource)) {
    reload();
}

ShaderProgram::~ShaderProgram() {
    if (m_name)
        device().dropProgram(m_name);
}

void ShaderProgram::reload() {
    m_name = device().makeProgram(m_source);
}

}  // namespace engine
