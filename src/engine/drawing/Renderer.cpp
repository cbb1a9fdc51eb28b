/*
 * Paints the draw list that Scene fills, with OpenGL ES 3, as batches of rectangles in list order.
 * Prepare comes before the window is made, Open after it; then Draw collects a frame, paints it
 * and shows it. The list is kept after the frame, so ReadPixels can paint it once more for a
 * picture. Everything shares the one state in gl, and a context in it is what counts as opened.
 * Colours are premultiplied throughout, so one blend mode serves both covering and glowing things.
 */
#include "engine/drawing/Renderer.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <cstddef>
#include <stdexcept>

#include "engine/basics/Log.h"
#include "engine/drawing/DrawState.h"
#include "engine/drawing/Pages.h"
#include "engine/drawing/Scene.h"
#include "engine/drawing/Sprite.h"

namespace {
constexpr Colour kSpace{0.02f, 0.04f, 0.1f};  // where no sky is

// Places arrive in pixels of the window: at a width of 800, 600 becomes 600 / 800 * 2 - 1 = 0.5.
// The layer arrives as a byte scaled to 0..1, so it is multiplied by 255 and rounded to get the
// whole number back; a page can thus have layers 0 to 255.
constexpr const char* kVertexShader = R"(#version 300 es
uniform vec2 window;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 onLayer;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 flash;
layout(location = 4) in vec4 look;   // grey, glow, plain, layer
out vec2 at;
out vec4 tint;
out vec4 mixedIn;
flat out vec4 looks;
void main() {
    gl_Position = vec4(place / window * 2.0 - 1.0, 0, 1);
    at = onLayer;
    tint = vec4(colour.rgb * colour.a, colour.a);
    mixedIn = flash;
    looks = vec4(look.xyz, floor(look.w * 255.0 + 0.5));
})";

// Everything is premultiplied: what glows keeps its colour and loses its cover, so that light is added.
constexpr const char* kFragmentShader = R"(
precision mediump float;
precision highp sampler2DArray;
uniform sampler2DArray page;
in highp vec2 at;
in vec4 tint;
in vec4 mixedIn;
flat in highp vec4 looks;
out vec4 result;
// Pictures between two sizes are taken from the larger one, or thin strokes of icons blur away.
const float sharper = -0.4;
// What is greyed turns to steel: cool, with a trace of its own colour.
const vec3 steel = vec3(0.58, 0.84, 1.16);
const float greyed = 0.78;
#ifdef MASKED
uniform sampler2DArray maskPage;
uniform highp mat3 toMask;
uniform highp float maskLayer;
#endif
void main() {
    vec4 c = mix(texture(page, vec3(at, looks.w), sharper), vec4(1), looks.z) * tint;
    c.rgb = mix(c.rgb, min(dot(c.rgb, vec3(0.299, 0.587, 0.114)) * steel, c.a), looks.x * greyed);
    c.rgb = mix(c.rgb, mixedIn.rgb * c.a, mixedIn.a);
    c.a *= 1.0 - looks.y;
#ifdef MASKED
    c *= texture(maskPage, vec3((toMask * vec3(gl_FragCoord.xy, 1)).xy, maskLayer)).a;
#endif
    result = c;
})";

// Places of the uniforms; those that a program lacks stay at -1, which OpenGL ignores when they
// are set.
struct Program {
    GLuint id = 0;
    GLint window = -1, toMask = -1, maskLayer = -1;
};

struct {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    int width = 0, height = 0;
    Program plain, masked;
    GLuint layout = 0, vertices = 0, corners = 0;
    // How many rectangles the corner buffer of this context already covers; it must go back to 0
    // along with the context.
    int cornersFor = 0;  // rectangles
    DrawList list;
    bool forPicturesOnly = false;
    Renderer::Counts counts;
} gl;

// The texts are joined in their order to one source. A failure throws with the driver's report,
// cut to 1000 characters.
GLuint Compile(GLenum kind, std::initializer_list<const char*> texts) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, static_cast<GLsizei>(texts.size()), texts.begin(), nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    char report[1000] = "";
    glGetShaderInfoLog(shader, sizeof report, nullptr, report);
    throw std::runtime_error(std::string("a shader doesn't compile: ") + report);
}

Program Link(const char* options) {
    Program program{glCreateProgram()};
    const GLuint vertex = Compile(GL_VERTEX_SHADER, {kVertexShader});
    // The version must be the first line of the source, so the options go between it and the
    // shader.
    const GLuint fragment = Compile(GL_FRAGMENT_SHADER, {"#version 300 es\n", options, kFragmentShader});
    glAttachShader(program.id, vertex);
    glAttachShader(program.id, fragment);
    glLinkProgram(program.id);
    // Attached shaders are only marked here; OpenGL frees them together with the program.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint good = 0;
    glGetProgramiv(program.id, GL_LINK_STATUS, &good);
    if (!good) throw std::runtime_error("the shaders don't fit together");
    // Uniforms are set on the program in use, so this must precede the two glUniform1i calls. They
    // tie the pictures to unit 0 and the masks to unit 1, as Use binds them.
    glUseProgram(program.id);
    program.window = glGetUniformLocation(program.id, "window");
    program.toMask = glGetUniformLocation(program.id, "toMask");
    program.maskLayer = glGetUniformLocation(program.id, "maskLayer");
    glUniform1i(glGetUniformLocation(program.id, "page"), 0);
    glUniform1i(glGetUniformLocation(program.id, "maskPage"), 1);
    return program;
}

void MakeBuffers() {
    glGenVertexArrays(1, &gl.layout);
    // The vertex array remembers the corner buffer and the attributes, and all three stay bound.
    // NeedCorners and Paint rely on this when they fill buffers without binding them.
    glBindVertexArray(gl.layout);
    glGenBuffers(1, &gl.vertices);
    glGenBuffers(1, &gl.corners);
    glBindBuffer(GL_ARRAY_BUFFER, gl.vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, gl.corners);
    // Bytes are scaled to 0..1 on their way to the shader, floats arrive as they are.
    const auto attribute = [](GLuint at, GLint size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(at);
        glVertexAttribPointer(at, size, type, type == GL_UNSIGNED_BYTE, sizeof(ScreenVertex),
                              reinterpret_cast<const void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, offsetof(ScreenVertex, place));
    attribute(1, 2, GL_FLOAT, offsetof(ScreenVertex, onLayer));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(ScreenVertex, colour));
    attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(ScreenVertex, flash));
    // Takes four bytes from grey on, so grey, glow, plain and layer must stay neighbours in this
    // order in ScreenVertex.
    attribute(4, 4, GL_UNSIGNED_BYTE, offsetof(ScreenVertex, grey));
}

// Two triangles for each rectangle; the list only grows.
void NeedCorners(int rectangles) {
    if (rectangles <= gl.cornersFor) return;
    // Grows in big steps so that it is seldom filled anew: the first 10 rectangles make room for
    // 1024, and the 1025th for 3072.
    gl.cornersFor = std::max(rectangles, 2 * gl.cornersFor + 1024);
    std::vector<uint32_t> corners;
    corners.reserve(size_t{6} * gl.cornersFor);
    for (uint32_t i = 0; i < 4u * gl.cornersFor; i += 4)
        corners.insert(corners.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * 4), corners.data(), GL_STATIC_DRAW);
}

void Use(const DrawList::State& state, const DrawBatch& batch) {
    const Program& program = batch.mask < 0 ? gl.plain : gl.masked;
    glUseProgram(program.id);
    glUniform2f(program.window, static_cast<float>(gl.width), static_cast<float>(gl.height));
    if (batch.mask >= 0) {
        const DrawMask& mask = state.masks[batch.mask];
        // Column by column, as OpenGL reads it: multiplied with a pixel's place it gives origin +
        // x * alongX + y * alongY, the place on the mask's page.
        const float toMask[] = {mask.alongX.x, mask.alongX.y, 0, mask.alongY.x, mask.alongY.y, 0,
                                mask.origin.x, mask.origin.y, 1};
        glUniformMatrix3fv(program.toMask, 1, GL_FALSE, toMask);
        glUniform1f(program.maskLayer, static_cast<float>(mask.layer));
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D_ARRAY, Pages::Texture(mask.texture));
        // Back to unit 0, or the batch's page below would be bound in place of the mask.
        glActiveTexture(GL_TEXTURE0);
    }
    glBindTexture(GL_TEXTURE_2D_ARRAY, Pages::Texture(batch.texture));
}

// Sends the list as it is; the same list gives the same picture again.
void Paint() {
    Pages::Upload();
    const DrawList::State& state = gl.list.Raw();
    glViewport(0, 0, gl.width, gl.height);
    glClearColor(kSpace.r, kSpace.g, kSpace.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    if (state.batches.empty()) return;
    NeedCorners(static_cast<int>(state.vertices.size() / 4));
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(state.vertices.size() * sizeof(ScreenVertex)),
                 state.vertices.data(), GL_STREAM_DRAW);
    // Strictly in list order, since blending puts later batches over earlier ones.
    for (const DrawBatch& batch : state.batches) {
        Use(state, batch);
        // First and count are in rectangles: each has 6 corners of 4 bytes, so batch.first = 10
        // starts at byte 240.
        glDrawElements(GL_TRIANGLES, 6 * batch.count, GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(size_t{24} * batch.first));
    }
}

// A video driver chosen through the environment counts as a display, so that Prepare leaves the
// choice alone unless offscreen is asked for.
bool HasDisplay() {
    const char* chosen = SDL_getenv("SDL_VIDEODRIVER");
    return (chosen && *chosen) || SDL_getenv("DISPLAY") || SDL_getenv("WAYLAND_DISPLAY");
}
}  // namespace

void Renderer::Prepare(bool offscreen) {
#if defined(__linux__) && !defined(__ANDROID__)
    // The override priority is needed, because a hint of normal priority gives way to the
    // environment variable.
    if (offscreen || !HasDisplay()) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
#endif
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // No depth buffer is needed: what lies in front is decided by the order of the list.
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
}

void Renderer::Open(void* window) {
    // Opening again starts from nothing; on the first call this does nothing.
    Close();
    gl.window = static_cast<SDL_Window*>(window);
    gl.context = SDL_GL_CreateContext(gl.window);
    if (!gl.context) throw std::runtime_error(std::string("no drawing surface: ") + SDL_GetError());
    const std::string driver = SDL_GetCurrentVideoDriver();
    // Offscreen there is no display whose refresh is worth waiting for.
    SDL_GL_SetSwapInterval(driver == "offscreen" ? 0 : 1);
    gl.plain = Link("");
    gl.masked = Link("#define MASKED\n");
    MakeBuffers();
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // The source is added to what its alpha leaves of the ground. Full glow makes that alpha 0:
    // 0.25 over 0.5 gives 0.75, pure light.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    Sprites::Load();
}

void Renderer::Close() {
    if (!gl.context) return;
    // Before the context goes, while OpenGL calls still have one. The programs and buffers made
    // here are freed with the context itself.
    Pages::Close();
    SDL_GL_DeleteContext(gl.context);
    gl.window = nullptr;
    gl.context = nullptr;
    // The next context begins with an empty corner buffer; an old count would keep NeedCorners
    // from filling it.
    gl.cornersFor = 0;
    gl.counts = {};
    gl.list.Raw().Begin({});
}

bool Renderer::Opened() { return gl.context != nullptr; }

void Renderer::Draw() {
    if (!Opened()) return;
    // In real pixels, which can be more than the window's own units on dense displays; asked each
    // frame, so resizing needs no other call.
    SDL_GL_GetDrawableSize(gl.window, &gl.width, &gl.height);
    Pages::CollectFrame([] { Scene::Draw(gl.list, Vec2(gl.width, gl.height)); });
    const DrawList::State& state = gl.list.Raw();
    // Counted before the early return, so LastFrame also holds for frames that are never painted.
    gl.counts = {static_cast<int>(state.batches.size()), static_cast<int>(state.vertices.size() / 4)};
    if (gl.forPicturesOnly) return;
    Paint();
    SDL_GL_SwapWindow(gl.window);
}

void Renderer::PaintForPicturesOnly(bool on) { gl.forPicturesOnly = on; }

std::vector<uint8_t> Renderer::ReadPixels(int& width, int& height) {
    width = gl.width;
    height = gl.height;
    if (!Opened()) return {};
    Paint();  // what was shown is gone from the surface
    const size_t row = size_t{4} * width;
    std::vector<uint8_t> fromBottom(row * height), pixels(row * height);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, fromBottom.data());
    // OpenGL delivers rows from the bottom: with a height of 3, row 0 of the result is row 2 of
    // what was read.
    for (int y = 0; y < height; ++y) std::copy_n(&fromBottom[row * (height - 1 - y)], row, &pixels[row * y]);
    // The picture is made opaque, whatever alpha the surface holds.
    for (size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    return pixels;
}

bool Renderer::SavePicture(const std::string& path) {
    Pixels pixels;
    // ReadPixels fills in the size on the side. Its result is empty when nothing is open or no
    // frame has set a size yet, and then no file is written.
    pixels.rgba = ReadPixels(pixels.width, pixels.height);
    return !pixels.rgba.empty() && pixels.Save(path);
}

Renderer::Counts Renderer::LastFrame() { return gl.counts; }
