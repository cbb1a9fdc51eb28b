#include "engine/app/Window.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/drawing/Renderer.h"

static SDL_Window* window = nullptr;

void Window::Open(const AppOptions& options) {
    Close();
    Renderer::Prepare(options.offscreen);
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // the game goes back by itself
    SDL_SetHint(SDL_HINT_ANDROID_BLOCK_ON_PAUSE, "0");    // orders still leave in the background
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // a click that brings the window to the front counts as well
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(std::string("no video: ") + SDL_GetError());
    // The driver stays: each time that it is loaded it keeps some memory for itself.
    static const bool loaded = SDL_GL_LoadLibrary(nullptr) == 0;
    if (!loaded) throw std::runtime_error(std::string("no OpenGL: ") + SDL_GetError());
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                         (options.fullscreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width,
                              options.height, flags);
    if (!window) throw std::runtime_error(std::string("no window: ") + SDL_GetError());
    Renderer::Open(window);
}

void Window::Hide() {
    if (window) SDL_HideWindow(window);
}

void Window::Close() {
    Renderer::Close();
    if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
}

bool Window::Opened() { return window != nullptr; }

void Window::SetTitle(const std::string& title) {
    if (window) SDL_SetWindowTitle(window, title.c_str());
}

Vec2 Window::Size() {
    int width = 0, height = 0;
    if (window) SDL_GL_GetDrawableSize(window, &width, &height);
    return Vec2(width, height);
}
