// The controls. Each draws through the images and labels of its object, which the theme and the blocks lay out.
#pragma once

#include "engine/Graphic.h"
#include "engine/Label.h"

using Handler = std::function<void()>;

// Base of what can be pressed: knows its looks in each state and whether it works.
class Control : public Component {
public:
    bool interactable = true;
    // Names of sprites for the states; what is empty leaves the picture as it is. A control that is not interactable
    // looks off, which in rows of tabs reads as chosen.
    const Sprite* normal = nullptr;
    const Sprite* pressed = nullptr;
    const Sprite* off = nullptr;
    OptionalRef<Image> image;  // the picture that changes; its own object's, unless bound
    // Interactable itself, and through all groups above.
    bool Works() const;
    FIELDS(interactable, normal, pressed, off, image)
};

class Button : public Control {
public:
    // Handlers run in the order in which they were added, from a copy of the list.
    void AddHandler(Handler handler);
    void RemoveHandlers();  // those added by code; the layout's own stay
    void Click();

    std::string onClick;  // "Component.Operation" or an operation of the nearest component above that has it
    std::string argument;
    OptionalRef<Label> label;

    void OnPointerDown(const Pointer&) override;
    void OnPointerUp(const Pointer&) override;
    void OnPointerLeave(const Pointer&) override;
    void OnClick(const Pointer&) override;
    FIELDS(onClick, argument, label)

private:
    std::vector<Handler> handlers;
};

class Toggle : public Control {
public:
    bool on = false;
    OptionalRef<Object> mark;  // shown while on
    std::function<void(bool)> onChange;
    void Set(bool value, bool tell = true);
    void OnClick(const Pointer&) override;
    FIELDS(on, mark)
};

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
};

class DropDown : public Control {
public:
    List<std::string> options;
    int chosen = 0;
    OptionalRef<Label> label;
    std::string list = "Blocks/DropDownList";
    std::function<void(int)> onChange;
    void Clear();
    void Add(const std::string& option);
    void Choose(int index, bool tell = true);
    void OnClick(const Pointer&) override;
    FIELDS(options, chosen, label, list)

private:
    Ref<Object> open;
};

class InputField : public Control {
public:
    std::string text;
    Ref<Label> label;
    OptionalRef<Label> placeholder;
    int limit = 0;  // letters, not bytes; 0 none
    bool readOnly = false, manyLines = false, secret = false;
    // Gives the letter to take, or 0 for none.
    std::function<char32_t(const std::string& text, int place, char32_t letter)> validate;
    std::function<void(const std::string&)> onChange, onEnd;
    void Set(const std::string& newText, bool tell = true);
    void Focus();
    void Leave();
    bool Focused() const;
    void OnClick(const Pointer&) override;
    void OnFrame() override;
    void OnDisable() override;
    FIELDS(text, label, placeholder, limit, readOnly, manyLines, secret)

private:
    int caret = 0;
};

// Drags, glides and pulls elastically past its ends.
class ScrollView : public Component {
public:
    Ref<Rect> content;
    OptionalRef<Rect> viewport;
    OptionalRef<Rect> bar;  // the knob of the scroll bar
    bool horizontal = false, vertical = true;
    bool inertia = true, elastic = true;
    std::function<void(Vec2)> onScroll;
    std::function<void(const Pointer&)> onBeginDrag, onDrag, onEndDrag;

    // 0 to 1 from the left and from the bottom.
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    // How far it is pulled past its end, in units: negative before the start, positive past the end.
    Vec2 Pulled() const;
    void StopMovement();
    bool Dragging() const;

    void OnBeginDrag(const Pointer&) override;
    void OnDrag(const Pointer&) override;
    void OnEndDrag(const Pointer&) override;
    void OnWheel(const Pointer&) override;
    void OnLateFrame() override;
    FIELDS(content, viewport, bar, horizontal, vertical, inertia, elastic)

private:
    Vec2 velocity{0};
    bool dragging = false;
};
