// Text colours with a meaning. `ink` is legible on paper, the others are legible on dark panels.
#pragma once

#include "engine/geometry.h"

namespace colours {

inline constexpr engine::Color good{0xa6, 0xe3, 0x5b};   // enough, gained, won
inline constexpr engine::Color bad{0xff, 0x7a, 0x5c};    // too little, lost
inline constexpr engine::Color text{0xf6, 0xe7, 0xc8};   // neutral
inline constexpr engine::Color faint{0xe2, 0xcf, 0xa8};  // used up, unavailable
inline constexpr engine::Color ink{0x3b, 0x22, 0x12};    // on paper

inline constexpr engine::Color enough(bool isEnough) {
    return isEnough ? good : bad;
}

}  // namespace colours
