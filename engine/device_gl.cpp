// The graphics device on OpenGL ES 2.
#include <GLES2/gl2.h>

#include "engine/base/log.h"
#include "engine/device.h"

namespace engine {
namespace {

// Draws batches of textured quads with a few small shader programs. Colours are premultiplied by
// their alpha from the vertex shader to the blending, which lets normal and additive quads share
// one draw call. The constructor and rebuild both go through build, which makes the buffers,
// programs and fixed state; draw then picks a program and sends the vertices in parts that 16-bit
// indexes can reach. Texture calls work on unit 0, and texture targets share one framebuffer.
constexpr int kMostQuads = 16384;  // the limit of 16-bit indexes

// The z of a vertex is no depth: it holds the texture's slot, plus 4 for an additive quad. So z =
// 5 means slot 1, additive. Such a quad gets alpha 0, and the blending then keeps all of what lies
// below and adds the colour.
constexpr const char* kVertexSource = R"(
attribute vec3 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
uniform mat3 u_matrix;
varying lowp vec4 v_fragmentColor;
varying vec2 v_texCoord;
varying mediump float v_slot;
void main() {
    vec3 place = u_matrix * vec3(a_position.xy, 1.0);
    gl_Position = vec4(place.xy, 0.0, 1.0);
    float light = step(3.5, a_position.z);  // 1: an additive quad, which only adds light to what lies below
    v_fragmentColor = vec4(a_color.rgb * a_color.a, a_color.a * (1.0 - light));
    v_texCoord = a_texCoord;
    v_slot = a_position.z - 4.0 * light;
})";

// Texture coordinates need more than the 10 bits of medium precision: else characters would shake.
constexpr const char* kPrecision = R"(#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
)";

// Ignores the vertex colour, so it only suits batches that are not tinted.
constexpr const char* kPlain = R"(
varying vec2 v_texCoord;
uniform sampler2D u_texture0;
void main() { gl_FragColor = texture2D(u_texture0, v_texCoord); })";

constexpr const char* kTinted = R"(
varying lowp vec4 v_fragmentColor;
varying vec2 v_texCoord;
uniform sampler2D u_texture0;
void main() { gl_FragColor = texture2D(u_texture0, v_texCoord) * v_fragmentColor; })";

// The slot is compared with 0.5 and not with 0, because a varying may come out slightly off after
// interpolation.
constexpr const char* kTwoTextures = R"(
varying lowp vec4 v_fragmentColor;
varying vec2 v_texCoord;
varying mediump float v_slot;
uniform sampler2D u_texture0;
uniform sampler2D u_texture1;
void main() {
    vec4 texel;
    if (v_slot < 0.5) texel = texture2D(u_texture0, v_texCoord);
    else texel = texture2D(u_texture1, v_texCoord);
    gl_FragColor = texel * v_fragmentColor;
})";

// Compiled with GREY, this shader draws without colours.
constexpr const char* kSeveralTextures = R"(
varying lowp vec4 v_fragmentColor;
varying vec2 v_texCoord;
varying mediump float v_slot;
uniform sampler2D u_texture0;
uniform sampler2D u_texture1;
uniform sampler2D u_texture2;
uniform sampler2D u_texture3;
void main() {
    vec4 texel;
    if (v_slot < 0.5) texel = texture2D(u_texture0, v_texCoord);
    else if (v_slot < 1.5) texel = texture2D(u_texture1, v_texCoord);
    else if (v_slot < 2.5) texel = texture2D(u_texture2, v_texCoord);
    else texel = texture2D(u_texture3, v_texCoord);
    gl_FragColor = texel * v_fragmentColor;
#ifdef GREY
    gl_FragColor.rgb = dot(gl_FragColor.rgb, vec3(0.299, 0.587, 0.114)) * vec3(0.76, 0.74, 0.71);
#endif
})";

// Returns 0 after logging the reason if the source doesn't compile. The head goes before the
// source as a separate string, so that the precision is declared before the first float.
GLuint compile(GLenum kind, const char* head, const char* source) {
    const GLuint shader = glCreateShader(kind);
    const char* const sources[] = {head, source};
    glShaderSource(shader, 2, sources, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good)
        return shader;
    char words[1024] = "";
    glGetShaderInfoLog(shader, sizeof words, nullptr, words);
    logError("shader: %s", words);
    glDeleteShader(shader);
    return 0;
}

class GlDevice : public Device {
public:
    GlDevice() { build(); }

    void rebuild() override {
        // The old name belonged to the lost context. With 0 here, useTarget makes a new
        // framebuffer when it next needs one.
        m_buffer = 0;
        build();
    }

    void build() {
        glGenBuffers(1, &m_vertices);
        glGenBuffers(1, &m_indexes);
        std::vector<GLushort> indexes;
        indexes.reserve(kMostQuads * 6);
        // Corners 0 1 2 and 2 1 3 form two triangles that share an edge. The last quad, 16383,
        // ends with index 16383 * 4 + 3 = 65535, the largest that 16 bits hold.
        for (int quad = 0; quad < kMostQuads; ++quad)
            for (const int corner : {0, 1, 2, 2, 1, 3})
                indexes.push_back(static_cast<GLushort>(quad * 4 + corner));
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indexes);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indexes.size() * sizeof(GLushort)),
                     indexes.data(), GL_STATIC_DRAW);
        m_plain = makeProgram(kPlain);
        m_tinted = makeProgram(kTinted);
        m_two = makeProgram(kTwoTextures);
        m_several = makeProgram(kSeveralTextures);
        // The shader text starts with a line break, which ends the #define line.
        m_grey = makeProgram(std::string("#define GREY") + kSeveralTextures);
        glEnable(GL_BLEND);
        // The source factor is one because colours are already multiplied by their alpha.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glDisable(GL_DEPTH_TEST);
        // Rows with two bytes for each pixel may have a length that is no multiple of 4, the
        // default alignment, and would be read askew.
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        const auto told = [](GLenum what) {
            // glGetString returns null without a current context, and a string can't be made from
            // that.
            const auto* text = reinterpret_cast<const char*>(glGetString(what));
            return std::string(text ? text : "");
        };
        // Plain OpenGL ES 2 allows mipmaps only for sizes that are powers of two; the extension or
        // version 3 lifts this.
        m_mipmapsAnySize = told(GL_EXTENSIONS).find("GL_OES_texture_npot") != std::string::npos ||
                           told(GL_VERSION).find("OpenGL ES 3") != std::string::npos;
    }

    std::uint32_t makeTexture(int width, int height, const std::uint8_t* pixels) override {
        // Given null, OpenGL would leave the contents undefined, so zeros are sent instead. With
        // pixels, the vector stays empty.
        std::vector<std::uint8_t> transparent(pixels ? 0 : static_cast<std::size_t>(width) * height * 4);
        return make(GL_RGBA, width, height, pixels ? pixels : transparent.data());
    }
    std::uint32_t makeWhiteTexture(int width, int height, const std::uint8_t* coverage) override {
        // The temporary pixels live until the end of the whole statement, so they outlast the
        // upload.
        return make(GL_LUMINANCE_ALPHA, width, height, lightAndAlpha(coverage, width, height).data());
    }
    void updateWhiteTexture(std::uint32_t name, int x, int y, int width, int height,
                            const std::uint8_t* coverage) override {
        bind(name);
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_LUMINANCE_ALPHA, GL_UNSIGNED_BYTE,
                        lightAndAlpha(coverage, width, height).data());
    }
    static std::vector<std::uint8_t> lightAndAlpha(const std::uint8_t* coverage, int width, int height) {
        const std::size_t count = static_cast<std::size_t>(width) * height;
        std::vector<std::uint8_t> pixels(count * 2);
        // Light equals alpha because the colour is premultiplied: a coverage of 128 becomes 128,
        // 128, which is white at half strength.
        for (std::size_t i = 0; i < count; ++i)
            pixels[2 * i] = pixels[2 * i + 1] = coverage[i];
        return pixels;
    }
    static std::uint32_t make(GLenum format, int width, int height, const std::uint8_t* pixels) {
        GLuint name = 0;
        glGenTextures(1, &name);
        bind(name);
        // The default filter expects mipmaps, and without them the texture would count as
        // incomplete and be sampled as black.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        // OpenGL ES 2 requires clamping for sizes that are no powers of two. It also keeps the
        // opposite edge from showing at the border.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format), width, height, 0, format, GL_UNSIGNED_BYTE,
                     pixels);
        return name;
    }
    void dropTexture(std::uint32_t name) override { glDeleteTextures(1, &name); }

    void addMipmaps(std::uint32_t name) override {
        if (!m_mipmapsAnySize)
            return;
        bind(name);
        glGenerateMipmap(GL_TEXTURE_2D);
        useMipmaps(name, true);
    }
    void useMipmaps(std::uint32_t name, bool used) override {
        // Without mipmaps of any size, the filter must stay linear, or the texture would become
        // incomplete.
        if (!m_mipmapsAnySize)
            return;
        bind(name);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, used ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    }

    void clear() override {
        glClearColor(0, 0, 0, target().texture ? 0 : 1);  // the window itself is opaque
        // Clearing obeys the scissor test, so a clip that is set limits it.
        glClear(GL_COLOR_BUFFER_BIT);
    }

    void draw(const Batch& batch) override {
        // The batch's own program comes first, then grey, then the number of textures. The grey
        // shader reads all four slots, so it fits any of these counts, and shaders for several
        // textures apply the tint in any case.
        const GLuint program = batch.program            ? batch.program
                               : batch.grey             ? m_grey
                               : batch.textureCount > 2 ? m_several
                               : batch.textureCount > 1 ? m_two
                               : batch.tinted           ? m_tinted
                                                        : m_plain;
        glUseProgram(program);
        const Transform& t = batch.toTarget;
        // OpenGL reads this column by column, so x becomes a * x + c * y + tx.
        const GLfloat matrix[] = {t.a, t.b, 0, t.c, t.d, 0, t.tx, t.ty, 1};
        glUniformMatrix3fv(glGetUniformLocation(program, "u_matrix"), 1, GL_FALSE, matrix);
        // Counts down so that unit 0 is the active one at the end.
        for (int i = batch.textureCount - 1; i >= 0; --i) {
            glActiveTexture(GL_TEXTURE0 + i);
            glBindTexture(GL_TEXTURE_2D, batch.textures[i]);
        }
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indexes);
        glBindBuffer(GL_ARRAY_BUFFER, m_vertices);
        for (int attribute = 0; attribute < 3; ++attribute)
            glEnableVertexAttribArray(attribute);
        // Each part loads its vertices to the start of the buffer, so the same indexes serve all
        // parts: 20,000 quads are drawn as 16,384 and 3,616.
        for (std::size_t done = 0; done < batch.quads; done += kMostQuads) {
            const std::size_t part = std::min<std::size_t>(batch.quads - done, kMostQuads);
            // Gives the buffer new storage each time, so the driver need not wait for earlier
            // draws that still read the old one.
            glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(part * 4 * sizeof(Vertex)),
                         batch.vertices + done * 4, GL_STREAM_DRAW);
            glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
            // Normalized, so bytes from 0 to 255 reach the shader as 0 to 1.
            glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                                  reinterpret_cast<void*>(offsetof(Vertex, red)));
            glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                                  reinterpret_cast<void*>(offsetof(Vertex, u)));
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(part * 6), GL_UNSIGNED_SHORT, nullptr);
        }
    }

    Image readPixels(int width, int height) override {
        Image image{width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4)};
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
        const std::ptrdiff_t row = static_cast<std::ptrdiff_t>(width) * 4;
        // OpenGL returns the lowest row first, so rows are swapped to put the top first. With a
        // height of 5, rows 0 and 4 and rows 1 and 3 change places, and the middle row stays.
        for (int y = 0; y < height / 2; ++y)
            std::swap_ranges(image.pixels.begin() + y * row, image.pixels.begin() + (y + 1) * row,
                             image.pixels.begin() + (height - 1 - y) * row);
        return image;
    }

    std::uint32_t makeProgram(const std::string& fragmentSource) override {
        const GLuint vertex = compile(GL_VERTEX_SHADER, "", kVertexSource);
        const GLuint fragment = compile(GL_FRAGMENT_SHADER, kPrecision, fragmentSource.c_str());
        if (!vertex || !fragment)
            return 0;
        const GLuint program = glCreateProgram();
        glAttachShader(program, vertex);
        glAttachShader(program, fragment);
        // Locations only take effect at linking, so they are set before it. They must match the
        // numbers that draw uses.
        glBindAttribLocation(program, 0, "a_position");
        glBindAttribLocation(program, 1, "a_color");
        glBindAttribLocation(program, 2, "a_texCoord");
        glLinkProgram(program);
        // The program still holds the shaders, so they are only marked here and go away with it.
        glDeleteShader(vertex);
        glDeleteShader(fragment);
        GLint good = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &good);
        if (!good) {
            logError("shader: its vertex and fragment parts can't be linked");
            glDeleteProgram(program);
            return 0;
        }
        // Uniforms are set on the program in use, so it has to be selected first. A shader that
        // lacks one of the names gives location -1, which OpenGL ignores.
        glUseProgram(program);
        for (int i = 0; i < 4; ++i)
            glUniform1i(glGetUniformLocation(program, ("u_texture" + std::to_string(i)).c_str()), i);
        return program;
    }
    void dropProgram(std::uint32_t program) override { glDeleteProgram(program); }

private:
    void useTarget(const Target& target) override {
        // Made on first use and then shared by all texture targets; only the attached texture
        // changes.
        if (target.texture && !m_buffer)
            glGenFramebuffers(1, &m_buffer);
        glBindFramebuffer(GL_FRAMEBUFFER, target.texture ? m_buffer : 0);
        if (target.texture)
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.texture, 0);
        glViewport(0, 0, target.width, target.height);
        // The scissor state is global, so a clip left from the last target would otherwise apply
        // to this one.
        useClip(target.clip);
    }
    void useClip(const Target::Clip& clip) override {
        // Only a negative width turns clipping off; a width of 0 lets nothing be drawn.
        if (clip.width < 0) {
            glDisable(GL_SCISSOR_TEST);
            return;
        }
        glEnable(GL_SCISSOR_TEST);
        glScissor(clip.x, clip.y, clip.width, clip.height);
    }
    // Selects unit 0 first, so the units above it keep their textures.
    static void bind(GLuint name) {
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, name);
    }
    GLuint m_vertices = 0, m_indexes = 0, m_buffer = 0;
    std::uint32_t m_plain = 0, m_tinted = 0, m_two = 0, m_several = 0, m_grey = 0;
    bool m_mipmapsAnySize = false;
};

}  // namespace

// The constructor calls OpenGL at once, so a context must be current on this thread.
std::unique_ptr<Device> makeGlDevice() {
    return std::make_unique<GlDevice>();
}

}  // namespace engine
