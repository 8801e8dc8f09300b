// A picture in shades of grey.
#pragma once

#include <string_view>

#include "Classes/core/names.h"
#include "engine/shader.h"
#include "engine/sprite.h"

class GraySprite : public Sprite {
public:
    // Null if the picture can't be loaded.
    static Ref<GraySprite> create(std::string_view file) {
        static const auto program = engine::create<ShaderProgram>(R"(
            varying lowp vec4 v_fragmentColor;
            varying mediump vec2 v_texCoord;
            uniform sampler2D u_texture0;
            void main() {
                lowp vec4 texel = texture2D(u_texture0, v_texCoord);
                gl_FragColor = vec4(vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114))), texel.a);
            })");
        auto sprite = engine::create<GraySprite>();
        if (!sprite->setFile(file))
            return nullptr;
        sprite->setProgram(program);
        return sprite;
    }
};

// Part of the fixed interface, though no page of the game shows it: `GraySprite`.
