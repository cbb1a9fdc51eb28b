// Touches, mouse and keys. The mouse is a finger, the wheel a pinch, Escape the back key. Pointer events go out to the
// widgets before any step of the frame.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"

union SDL_Event;

// A letter, or a key by its name.
struct Stroke {
    std::string key;
    char32_t letter = 0;
};

struct Touch {
    enum class Phase { Began, Moved, Still, Ended };
    int finger = 0;
    Vec2 position{0}, moved{0};  // pixels from the lower left corner of the window
    Phase phase = Phase::Still;
};

class Input {
public:
    static const std::vector<Touch>& Touches();
    static int TouchCount() { return static_cast<int>(Touches().size()); }
    // The first finger or the mouse; the mouse also while it only hovers.
    static Vec2 PointerPosition();
    static bool PointerDown();  // pressed in this frame

    static bool BackPressed();
    static bool KeyPressed(const std::string& key);  // "Return", "Delete", "Left", "A", "7", in this frame
    // All that was typed in this frame, in its order: fast hands delete a letter in the frame in which they typed it.
    static const std::vector<Stroke>& Strokes();

    // This finger carries something, such as a part of a ship. Until it is lifted nobody hears of the back key, and no
    // other finger taps or drags: either could take the screen away under what is carried.
    static void Carry(int finger);

    // While this is so, nobody hears of fingers or keys, and those fingers that are down come up without a click.
    static void RestWhile(std::function<bool()> condition);
    static bool Rests();

    // Pixels that a finger may slip before it drags.
    static void SetDragThreshold(float pixels);

    // All shown objects with a touchable graphic under a point, the frontmost first.
    static List<Ref<Object>> ObjectsAt(Vec2 pixels);
    static bool OverWidget(Vec2 pixels);

    // What the window, a tour or a test feeds in. A finger changes its phase once a frame: the end of a quick tap
    // waits.
    static void FeedEvent(const SDL_Event& event);
    static void Feed(Touch touch);
    static void FeedHover(Vec2 pixels);
    static void FeedWheel(float turns, Vec2 pixels);
    static void FeedKey(const std::string& key);
    static void FeedText(const std::u32string& text);
    // Lifts all fingers without a click. What lifts them while another window has the focus is not always told.
    static void LetGo();

private:
    friend class App;
    static void Dispatch();  // pointer events of this frame
    static void EndFrame();
    static void Reset();
};
