// The controls. Each draws through the images and labels of its object, which the theme and the blocks lay out.
#pragma once

#include "engine/widgets/Graphic.h"
#include "engine/widgets/Label.h"

using Handler = std::function<void()>;

// Base of what can be pressed: knows its looks in each state and whether it works.
class Control : public Component {
public:
    static constexpr bool kOnCanvas = true;
    bool interactable = true;
    // Pictures for the states; what is empty leaves the picture as it is. A control that is not interactable looks
    // off, which in rows of tabs reads as chosen. In all other states it shows what its image held before.
    const Sprite* pressed = nullptr;
    const Sprite* off = nullptr;
    Colour offColour{0, 0, 0, 0};  // of its text and icon while it is off; clear leaves them as they are
    float sink = 0;                // how far its face goes down while it is pressed
    OptionalRef<Image> image;      // the picture that changes; its own object's, unless bound
    OptionalRef<Label> label;
    OptionalRef<Image> icon;
    OptionalRef<Rect> face;        // holds label and icon
    OptionalRef<Object> whileOff;  // shown only while it is off
    // Interactable itself, and through all groups above.
    bool Works() const;

    void OnPointerDown(const Pointer&) override;
    void OnPointerUp(const Pointer&) override;
    void OnPointerLeave(const Pointer&) override;
    void OnDisable() override;
    void OnLateFrame() override;
    FIELDS(interactable, pressed, off, offColour, sink, image, label, icon, face, whileOff, usual, usualLabel,
           usualIcon)

protected:
    // The picture of the present state, or null; and whether a picture is that of any such state.
    virtual const Sprite* Look() const;
    virtual bool IsLook(const Sprite* sprite) const { return sprite == pressed || sprite == off; }

private:
    bool lowered = false;
    std::optional<bool> looksOff;
    // How it looks otherwise; copies need to know it too.
    const Sprite* usual = nullptr;
    Colour usualLabel, usualIcon;
    void ShowOff(bool isOff);
    void Lower(bool down);
};

class Button : public Control {
public:
    // Handlers run in the order in which they were added, from a copy of the list, after the layout's own.
    void AddHandler(Handler handler);
    void SetHandler(Handler handler);  // in place of all that code has added, as for rows that are filled anew
    void RemoveHandlers();             // the layout's own stays
    void Click();                      // does nothing while it does not work

    std::string onClick;  // "Component.Operation", or an operation of the nearest component above that has it
    std::string argument;

    void OnClick(const Pointer&) override;
    FIELDS(onClick, argument)

private:
    std::vector<Handler> handlers;
};

class Toggle : public Control {
public:
    bool on = false;
    const Sprite* whileOn = nullptr;  // its picture while on
    OptionalRef<Object> mark;         // shown while on
    OptionalRef<Rect> knob;           // slides to the right while on
    std::function<void(bool)> onChange;
    void Set(bool value, bool tell = true);
    void OnClick(const Pointer&) override;
    void OnLateFrame() override;
    FIELDS(on, whileOn, mark, knob)

protected:
    const Sprite* Look() const override;
    bool IsLook(const Sprite* sprite) const override { return sprite == whileOn || Control::IsLook(sprite); }

private:
    double lastTime = 0;
};

// The knob runs along the width of the object; the filling reaches from its left end to the knob.
class Slider : public Control {
public:
    float low = 0, high = 1, value = 0;
    bool whole = false;
    OptionalRef<Rect> filling, knob;
    std::function<void(float)> onChange;  // only when the value changes
    void Set(float newValue, bool tell = true);
    void OnPointerDown(const Pointer&) override;
    void OnDrag(const Pointer&) override;
    void OnLateFrame() override;
    FIELDS(low, high, value, whole, filling, knob)

private:
    float grabbed = 0;  // from the knob's middle to the finger
    float Part() const;
    void Follow(const Pointer& pointer);
};

class DropDown : public Control {
public:
    List<std::string> options;
    int chosen = 0;
    std::string list = "Blocks/DropDownList";
    std::function<void(int)> onChange;
    void Clear();
    void Add(const std::string& option);
    void Choose(int index, bool tell = true);
    void Close();
    void OnClick(const Pointer&) override;
    void OnDisable() override;
    void OnLateFrame() override;
    FIELDS(options, chosen, list)

private:
    Ref<Object> open;
};

// The opened list of a drop-down, over everything else on its canvas; a tap beside it closes it.
class DropDownList : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> panel, content;
    Ref<Button> row;  // the pattern of all rows
    Ref<Button> outside;
    float most = 330, frame = 16;  // heights: of the whole panel, and of its rim
    void Show(DropDown& owner);
    // Closes the list that is open; false when none is.
    static bool CloseOpen();
    FIELDS(panel, content, row, outside, most, frame)

private:
    void PlaceBeside(const Rect& field);
};

class InputField : public Control {
public:
    std::string text;
    OptionalRef<Label> placeholder;
    OptionalRef<Rect> caretMark;  // moves with the caret and blinks
    OptionalRef<Image> rim;       // shown while the field has the focus
    int limit = 0;                // letters, not bytes; 0 none
    bool readOnly = false, manyLines = false, secret = false;
    // Gives the letter to take, or 0 for none.
    std::function<char32_t(const std::string& text, int place, char32_t letter)> validate;
    std::function<void(const std::string&)> onChange, onEnd;
    void Set(const std::string& newText, bool tell = true);
    void Focus();
    void Leave();
    bool Focused() const;
    // Shortcuts rest while something is being typed.
    static bool AnyFocused();
    // Ends the typing, wherever it is; false when nothing is being typed.
    static bool LeaveFocused();
    void OnClick(const Pointer&) override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;
    FIELDS(text, placeholder, caretMark, rim, limit, readOnly, manyLines, secret)

private:
    int caret = 0;       // the letter before which it stands
    double movedAt = 0;  // it does not blink for a moment after each move
    void Edit(std::u32string& letters, const std::string& key);
    void Type(std::u32string& letters, char32_t letter);
    void ShowText();
    void ShowCaret();
    float Slide(float slid, float place, float room) const;
};

// Stands behind the last letter of a text that is still being typed.
class TypingMark : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> writing;
    OptionalRef<Rect> mark;
    void OnLateFrame() override;
    FIELDS(writing, mark)
};

// Drags, glides and pulls elastically past its ends. The wheel turns lists; where a view moves both ways, as maps do,
// it is left to whoever zooms.
class ScrollView : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> content;
    OptionalRef<Rect> viewport;  // its own rectangle, unless bound
    OptionalRef<Rect> bar;       // the knob of the scroll bar, within its track
    bool horizontal = false, vertical = true;
    bool inertia = true, elastic = true;
    std::function<void(Vec2)> onScroll;
    std::function<void(const Pointer&)> onBeginDrag, onDrag, onEndDrag;

    // 0 to 1 from the left and from the bottom.
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    // Scrolls just so far that an entry is in sight.
    void Reveal(const Rect& entry);
    // How far it is pulled past its ends, in units: negative past the left or the top, positive past the right or the
    // bottom.
    Vec2 Pulled() const;
    void StopMovement();
    bool Dragging() const { return dragging; }

    void OnBeginDrag(const Pointer&) override;
    void OnDrag(const Pointer&) override;
    void OnEndDrag(const Pointer&) override;
    void OnWheel(const Pointer&) override;
    void OnDisable() override;
    void OnLateFrame() override;
    FIELDS(content, viewport, bar, horizontal, vertical, inertia, elastic)

private:
    Vec2 velocity{0}, last{0};
    Vec2 dragFrom{0}, contentFrom{0};
    double lastTime = 0;
    bool dragging = false;
    int finger = 0;  // that drags; further ones are for whoever zooms
    Rect& View() const;
    Area Content() const;  // in the viewport's own measure
    Vec2 Excess(Vec2 shift) const;
    void MoveBy(Vec2 way);
    void ShowBar();
};
