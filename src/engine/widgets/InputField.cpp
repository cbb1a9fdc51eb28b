/*
 * Turns the strokes of a frame into changes of one focused text field, and shows the result in a
 * label. A click gives the focus; each frame then applies the strokes to a copy of the text in
 * letters, stores it and tells the handler, and the late frame brings label, placeholder and caret
 * up to date. One reference, shared by all fields, says which of them has the focus. The caret
 * counts letters, not bytes, so text is converted before it is indexed.
 */
#include <SDL.h>

#include "engine/basics/Clock.h"
#include "engine/basics/Letters.h"
#include "engine/objects/World.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

template struct Registered<InputField>;

constexpr double kBlinkSeconds = 0.5;
constexpr float kCaretGap = 3;
constexpr char32_t kSecret = U'•';

static Ref<InputField> focused;

// The caret goes to the end even when the text stays the same. The handler is copied before the
// call, and gets its own copy of the text, so it may replace either.
void InputField::Set(const std::string& newText, bool tell) {
    const bool changed = text != newText;
    text = newText;
    caret = static_cast<int>(ToLetters(text).size());
    ShowText();
    if (!changed || !tell || !onChange) return;
    const auto call = onChange;
    call(std::string(text));
}

bool InputField::Focused() const { return focused == this; }

bool InputField::AnyFocused() { return static_cast<bool>(focused); }

bool InputField::LeaveFocused() {
    if (!focused) return false;
    World::Guard(focused.Get(), [] { focused->Leave(); });
    return true;
}

void InputField::Focus() {
    if (readOnly || !Works() || Focused()) return;
    // The former field ends its editing, with its onEnd, before this one takes over.
    if (focused) focused->Leave();
    focused = this;
    caret = static_cast<int>(ToLetters(text).size());
    movedAt = Clock::Running();
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();  // brings up the keyboard of a phone
}

void InputField::Leave() {
    if (!Focused()) return;
    // Cleared before onEnd runs: the handler finds the field without focus, and a second Leave
    // returns at once.
    focused = nullptr;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
    if (!onEnd) return;
    const auto call = onEnd;
    call(std::string(text));
}

void InputField::OnClick(const Pointer& pointer) {
    Focus();
    if (!Focused() || !label) return;
    // Focus() has put the caret at the end; the click now moves it to the letter under the
    // pointer.
    caret = std::min(label->CaretAt(pointer.position), static_cast<int>(ToLetters(text).size()));
    movedAt = Clock::Running();
}

void InputField::OnDisable() {
    Control::OnDisable();
    Leave();
}

void InputField::OnFrame() {
    if (!Focused()) return;
    if (!Works() || (Input::PointerDown() && !object->rect->ContainsScreen(Input::PointerPosition()))) return Leave();
    std::u32string letters = ToLetters(text);
    // The text may have become shorter since the last frame, and Edit and Type index with the
    // caret unchecked.
    caret = std::clamp(caret, 0, static_cast<int>(letters.size()));
    const int before = caret;
    bool ends = false, full = false;
    for (const Stroke& stroke : Input::Strokes()) {
        ends = stroke.key == "Return" && !manyLines;
        // What was typed before Return still counts, what follows it in this frame is dropped.
        if (ends) break;
        const char32_t letter = stroke.key == "Return" ? U'\n' : stroke.letter;
        if (!letter) {
            Edit(letters, stroke.key);
        } else if (!full) {  // Of a long text that is pasted, the first letter too many is enough for the validator.
            // With a limit of 3 and "ab" in the field, pasting "cde" inserts c, shows d to the
            // validator without inserting it, and skips e.
            full = limit > 0 && static_cast<int>(letters.size()) >= limit;
            Type(letters, letter);
        }
    }
    if (caret != before) movedAt = Clock::Running();
    if (std::string changed = ToText(letters); changed != text) {
        text = std::move(changed);
        if (const auto call = onChange) call(std::string(text));  // handlers may write the text anew
    }
    // Comes after onChange, so that onEnd gets the final text.
    if (ends) Leave();
}

void InputField::Edit(std::u32string& letters, const std::string& key) {
    const int end = static_cast<int>(letters.size());
    if (key == "Left") caret = std::max(caret - 1, 0);
    else if (key == "Right") caret = std::min(caret + 1, end);
    else if (key == "Home") caret = 0;
    else if (key == "End") caret = end;
    else if (key == "Backspace" && caret > 0) letters.erase(static_cast<size_t>(--caret), 1);
    else if (key == "Delete" && caret < end) letters.erase(static_cast<size_t>(caret), 1);
}

void InputField::Type(std::u32string& letters, char32_t letter) {
    if (letter < U' ' && !(manyLines && letter == U'\n')) return;
    // The validator may swap the letter for another, or refuse it with 0.
    if (validate) letter = validate(ToText(letters), caret, letter);
    // The validator also hears of a letter too many, so that it can say so.
    if (letter == 0 || (limit > 0 && static_cast<int>(letters.size()) >= limit)) return;
    letters.insert(static_cast<size_t>(caret++), 1, letter);
}

void InputField::OnLateFrame() {
    Control::OnLateFrame();
    ShowText();
    ShowCaret();
}

void InputField::ShowText() {
    if (!label) return;
    // One sign for each letter keeps the caret's index valid for the hidden text too.
    const std::string seen = secret ? ToText(std::u32string(ToLetters(text).size(), kSecret)) : text;
    if (std::string escaped = Label::Escape(seen); label->text != escaped) label->text = std::move(escaped);
    if (placeholder) placeholder->object->SetActive(text.empty());
}

void InputField::ShowCaret() {
    if (rim) rim->SetEnabled(Focused());
    if (!caretMark) return;
    // Lit for the first half of each second since the last move: at 0.3 s it shows, at 0.7 s not,
    // at 1.2 s again.
    const bool lit = std::fmod(Clock::Running() - movedAt, 2 * kBlinkSeconds) < kBlinkSeconds;
    caretMark->object->SetActive(Focused() && lit);
    if (!label || !Focused()) return;
    Rect& writing = *label->object->rect;
    const Area place = label->CaretBefore(caret), room = writing.Own();
    if (!manyLines) writing.at.x = Slide(writing.at.x, place.Centre().x - room.low.x, room.size.x);
    caretMark->at = place.Centre() - room.Centre() + writing.at + Vec2(kCaretGap, 0);
}

// A line that is longer than the field slides, so that the caret stays in sight.
float InputField::Slide(float slid, float place, float room) const {
    if (room <= 0 || label->PreferredWidth() <= room) return 0;
    // Keeps slid + place between 0 and room. In a room of 100, a caret at 130 slides the line to
    // -30; back at 50 it is in sight, and the line stays at -30.
    return std::clamp(slid, -place, room - place);
}
