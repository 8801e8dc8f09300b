// Lets the game's code use the engine's names without a prefix.
#pragma once

namespace engine {}
using namespace engine;
