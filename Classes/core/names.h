// The game speaks the engine's words without a prefix.
#pragma once

namespace engine {}
using namespace engine;
