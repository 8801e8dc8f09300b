// Fragment shaders of the game's own.
#include "engine/shader.h"

#include <vector>

#include "engine/device.h"

namespace engine {
namespace {

// Registers each living program with its source, so that `reloadPrograms` can give the same
// objects new names. The list is never destroyed, so programs that die at exit can still leave it.
std::vector<ShaderProgram*>& living() {
    static auto* programs = new std::vector<ShaderProgram*>;
    return *programs;
}

}  // namespace

ShaderProgram::ShaderProgram(std::string fragmentSource)
    : m_source(std::move(fragmentSource)), m_name(device().makeProgram(m_source)) {
    living().push_back(this);
}

ShaderProgram::~ShaderProgram() {
    std::erase(living(), this);
    // 0 means that the build failed.
    if (m_name)
        device().dropProgram(m_name);
}

void reloadPrograms() {
    for (ShaderProgram* program : living())
        program->m_name = device().makeProgram(program->m_source);
}

}  // namespace engine
