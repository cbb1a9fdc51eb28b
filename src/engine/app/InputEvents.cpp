// What SDL tells of fingers, mouse and keys. The mouse is finger 0; fingers of a screen count from 0 as they come.
#include <SDL.h>

#include "engine/app/App.h"
#include "engine/basics/Letters.h"
#include "engine/widgets/Input.h"

namespace {

std::vector<SDL_FingerID> fingers;  // by our number; free places hold none
constexpr SDL_FingerID kNone = -1;

int NumberOf(SDL_FingerID id) {
    auto place = std::find(fingers.begin(), fingers.end(), id);
    if (place == fingers.end()) place = std::find(fingers.begin(), fingers.end(), kNone);
    if (place == fingers.end()) place = fingers.insert(place, id);
    *place = id;
    return static_cast<int>(place - fingers.begin());
}

// From the window's own measure, y downwards, to pixels from the lower left corner.
Vec2 PixelsAt(Uint32 window, float x, float y) {
    int width = 0, height = 0;
    if (SDL_Window* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &width, &height);
    const Vec2 pixels = App::WindowSize();
    if (width <= 0 || height <= 0) return {x, pixels.y - y};
    return {x * pixels.x / static_cast<float>(width), pixels.y - y * pixels.y / static_cast<float>(height)};
}

void FeedFinger(const SDL_TouchFingerEvent& event) {
    const int finger = NumberOf(event.fingerId);
    const Touch::Phase phase = event.type == SDL_FINGERDOWN ? Touch::Phase::Began
                               : event.type == SDL_FINGERUP ? Touch::Phase::Ended
                                                            : Touch::Phase::Moved;
    Input::Feed({.finger = finger, .position = Vec2(event.x, 1 - event.y) * App::WindowSize(), .phase = phase});
    if (phase == Touch::Phase::Ended) fingers[static_cast<size_t>(finger)] = kNone;
}

// Nobody tells of a mouse button that is lifted over another window. SDL goes on taking it for pressed, and of the next
// press it tells only the end.
bool missesPress = false;

bool ReallyPressed() { return SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK; }

void FollowFocus(Uint8 event) {
    if (event == SDL_WINDOWEVENT_FOCUS_LOST) Input::LetGo();
    // The missed press itself may bring the focus, so this never clears the flag.
    if (event == SDL_WINDOWEVENT_FOCUS_GAINED || event == SDL_WINDOWEVENT_ENTER)
        missesPress |= SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK && !ReallyPressed();
}

// Keys that edit a text repeat while they are held.
bool Repeats(SDL_Keycode key) {
    return key == SDLK_BACKSPACE || key == SDLK_DELETE || key == SDLK_LEFT || key == SDLK_RIGHT;
}

// What was copied elsewhere comes as if it were typed.
void Paste() {
    constexpr size_t kMostLetters = 500;  // more than any field takes
    const std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), &SDL_free);
    if (copied) Input::FeedText(ToLetters(copied.get()).substr(0, kMostLetters));
}

}  // namespace

void Input::FeedEvent(const SDL_Event& event) {
    switch (event.type) {
        case SDL_WINDOWEVENT: FollowFocus(event.window.event); break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: FeedFinger(event.tfinger); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            const SDL_MouseButtonEvent& button = event.button;
            if (button.which == SDL_TOUCH_MOUSEID || button.button != SDL_BUTTON_LEFT) break;
            const Touch::Phase phase = event.type == SDL_MOUSEBUTTONDOWN ? Touch::Phase::Began : Touch::Phase::Ended;
            const Vec2 place = PixelsAt(button.windowID, static_cast<float>(button.x), static_cast<float>(button.y));
            if (std::exchange(missesPress, false) && phase == Touch::Phase::Ended)
                Feed({.position = place, .phase = Touch::Phase::Began});
            Feed({.position = place, .phase = phase});
            break;
        }
        case SDL_MOUSEMOTION: {
            const SDL_MouseMotionEvent& motion = event.motion;
            if (motion.which == SDL_TOUCH_MOUSEID) break;
            const Vec2 place = PixelsAt(motion.windowID, static_cast<float>(motion.x), static_cast<float>(motion.y));
            const bool pressed = motion.state & SDL_BUTTON_LMASK;
            if (pressed && !missesPress) {
                Feed({.position = place, .phase = Touch::Phase::Moved});
            } else if (pressed && ReallyPressed()) {
                missesPress = false;
                Feed({.position = PointerPosition(), .phase = Touch::Phase::Began});
            } else {
                FeedHover(place);
            }
            break;
        }
        case SDL_MOUSEWHEEL: {
            const float turns = event.wheel.preciseY * (event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1.0f : 1.0f);
            FeedWheel(turns, PointerPosition());
            break;
        }
        case SDL_KEYDOWN:
            if (event.key.repeat && !Repeats(event.key.keysym.sym)) break;
            if (event.key.keysym.sym == SDLK_v && event.key.keysym.mod & KMOD_CTRL) return Paste();
            FeedKey(event.key.keysym.sym == SDLK_KP_ENTER ? "Return" : SDL_GetKeyName(event.key.keysym.sym));
            break;
        case SDL_TEXTINPUT: FeedText(ToLetters(event.text.text)); break;
        default: break;
    }
}
