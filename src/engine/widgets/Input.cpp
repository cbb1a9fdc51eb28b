#include "engine/widgets/Input.h"

#include <deque>
#include <unordered_set>

#include <glm/gtc/quaternion.hpp>

#include "engine/objects/World.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Widgets.h"

namespace {

constexpr float kUsualThreshold = 10;  // pixels
constexpr float kPinchStep = 30;       // pixels by which a turn of the wheel moves two fingers apart
constexpr float kPinchWidth = 200;

// A finger that is down, and who hears of it.
struct Press {
    Touch touch;
    Pointer pointer;
    Ref<Object> held;     // heard of the press, and hears of its end
    Ref<Object> clicked;  // takes the click, if the finger is still over it
    Ref<Object> dragged;
    bool mayClick = true, inside = true;
};

struct {
    std::deque<Touch> waiting;
    std::vector<Press> presses;
    std::vector<Touch> touches;
    std::optional<int> carrier;  // the finger that carries something
    std::function<bool()> rests;
    Vec2 pointer{0};
    float wheel = 0;
    Vec2 wheelAt{0};
    std::unordered_set<std::string> keys;
    std::vector<Stroke> strokes;
    float threshold = kUsualThreshold;
} input;

using Takes = bool ComponentKind::*;
using Event = void (Component::*)(const Pointer&);

// The nearest object, from this one upwards, that has a component for an event.
Ref<Object> TakerOf(Ref<Object> object, Takes takes) {
    for (; object; object = object->Parent())
        for (const auto& component : object->RawComponents())
            if (component->Kind().*takes && component->Enabled()) return object;
    return {};
}

void Send(const Ref<Object>& object, Event event, const Pointer& pointer) {
    if (!object) return;
    for (const Ref<Component>& component : object->GetAll<Component>())
        if (component && component->Enabled())
            World::Guard(component.Get(), [&] { (component.Get()->*event)(pointer); });
}

Ref<Object> Frontmost(Vec2 pixels) {
    const List<Ref<Object>> hit = Input::ObjectsAt(pixels);
    return hit.empty() ? Ref<Object>() : hit[0];
}

void BeginPress(const Touch& touch) {
    std::erase_if(input.presses, [&](const Press& press) { return press.touch.finger == touch.finger; });
    Press press{.touch = touch};
    press.pointer = {.finger = touch.finger, .position = touch.position, .pressedAt = touch.position};
    const Ref<Object> under = Frontmost(touch.position);
    press.pointer.pressed = press.pointer.under = under;
    press.clicked = TakerOf(under, &ComponentKind::takesClicks);
    press.held = TakerOf(under, &ComponentKind::takesPresses);
    press.dragged = TakerOf(under, &ComponentKind::takesDrags);
    input.presses.push_back(press);
    Send(press.held, &Component::OnPointerDown, press.pointer);
}

bool AnotherCarries(const Press& press) { return input.carrier && input.carrier != press.touch.finger; }

void BeginDragging(Press& press) {
    press.pointer.dragging = true;
    press.mayClick = false;
    // What only moves along with the drag, such as a key in a list, comes up again.
    if (press.held != press.dragged && press.inside) {
        press.inside = false;
        Send(press.held, &Component::OnPointerLeave, press.pointer);
    }
    Send(press.dragged, &Component::OnBeginDrag, press.pointer);
}

void MovePress(Press& press) {
    press.pointer.position = press.touch.position;
    press.pointer.moved = press.touch.moved;
    press.pointer.under = Frontmost(press.touch.position);
    const bool inside = press.held && press.pointer.under && press.pointer.under->IsInside(press.held.Get());
    if (press.inside && !inside) Send(press.held, &Component::OnPointerLeave, press.pointer);
    press.inside = inside && press.mayClick;
    const bool slipped = glm::length(press.pointer.position - press.pointer.pressedAt) >= input.threshold;
    if (!press.pointer.dragging && slipped && press.dragged && !AnotherCarries(press)) BeginDragging(press);
    if (press.pointer.dragging) Send(press.dragged, &Component::OnDrag, press.pointer);
}

void EndPress(Press& press) {
    press.pointer.position = press.touch.position;
    press.pointer.under = Frontmost(press.touch.position);
    const Ref<Object> taker = TakerOf(press.pointer.under, &ComponentKind::takesClicks);
    const bool clicks =
        press.mayClick && press.clicked && taker == press.clicked && !AnotherCarries(press) && !Input::Rests();
    Send(press.held, &Component::OnPointerUp, press.pointer);
    if (clicks) Send(press.clicked, &Component::OnClick, press.pointer);
    if (press.pointer.dragging) Send(press.dragged, &Component::OnEndDrag, press.pointer);
}

// Takes what has come in since the last frame; the second change of a finger's phase waits for the next.
std::vector<Touch> TakeTouches() {
    std::vector<Touch> taken;
    std::deque<Touch> later;
    for (const Touch& touch : input.waiting) {
        const auto same = [&](const Touch& other) { return other.finger == touch.finger; };
        const auto earlier = std::find_if(taken.begin(), taken.end(), same);
        if (std::any_of(later.begin(), later.end(), same)) later.push_back(touch);
        else if (earlier == taken.end()) taken.push_back(touch);
        else if (earlier->phase == Touch::Phase::Moved && touch.phase == Touch::Phase::Moved)
            earlier->position = touch.position;
        else later.push_back(touch);
    }
    input.waiting = std::move(later);
    return taken;
}

Press* PressOf(int finger) {
    for (Press& press : input.presses)
        if (press.touch.finger == finger) return &press;
    return nullptr;
}

void Follow(const Touch& touch) {
    if (touch.phase == Touch::Phase::Began) {
        if (!Input::Rests()) BeginPress(touch);
        return;
    }
    Press* press = PressOf(touch.finger);
    if (!press) return;
    const Vec2 before = press->touch.position;
    press->touch = touch;
    press->touch.moved = touch.position - before;
    // Handlers may feed input again, so the press is worked on as a copy.
    Press current = *press;
    if (touch.phase == Touch::Phase::Ended) {
        if (current.touch.moved != Vec2(0)) MovePress(current);
        EndPress(current);
    } else {
        MovePress(current);
    }
    if (Press* kept = PressOf(touch.finger)) *kept = current;
}

// The wheel turns the list under the pointer. Maps that move both ways are zoomed instead: by two fingers of its own.
void TurnWheel() {
    if (input.wheel == 0) return;
    const Ref<Object> under = Frontmost(input.wheelAt);
    Ref<Object> taker = TakerOf(under, &ComponentKind::takesWheel);
    const Ref<ScrollView> view = taker ? taker->Get<ScrollView>() : Ref<ScrollView>();
    if (view && view->horizontal && view->vertical) taker = nullptr;
    if (taker) {
        const Pointer pointer{.position = input.wheelAt,
                              .pressedAt = input.wheelAt,
                              .wheel = input.wheel,
                              .pressed = under,
                              .under = under};
        Send(taker, &Component::OnWheel, pointer);
        return;
    }
    if (!input.touches.empty()) return;
    const float way = std::max(input.wheel * kPinchStep, -kPinchWidth) / 2;  // fingers meet, but never cross
    for (const float side : {-1.0f, 1.0f}) {
        const Vec2 moved{side * way, 0};
        const Vec2 place = input.wheelAt + Vec2(side * kPinchWidth / 2, 0) + moved;
        input.touches.push_back(
            {.finger = side < 0 ? -2 : -3, .position = place, .moved = moved, .phase = Touch::Phase::Moved});
    }
}

// The line of sight through a point of the window, in an object's own measure.
struct Sight {
    Vec3 from{0}, way{0, 0, 1};

    // The same one measured by a child; nothing when the child has no extent.
    std::optional<Sight> Inside(const Object& child) const {
        const Vec3 scale = child.LocalScale();
        if (scale.x == 0 || scale.y == 0) return {};
        const Quat back = glm::conjugate(child.LocalTurn());
        const Vec3 by{scale.x, scale.y, scale.z == 0 ? 1 : scale.z};
        return Sight{back * (from - child.LocalPosition()) / by, back * way / by};
    }
    bool Meets(const Rect& rect) const {
        return way.z != 0 && rect.Own().Contains(Vec2(from - way * (from.z / way.z)));
    }
};

// Front first: the last child lies in front of its siblings, and all of them in front of their parent.
void AddHits(const Object& object, const Sight& above, List<Ref<Object>>& hits) {
    if (!object.Shown() || !object.rect) return;
    const std::optional<Sight> sight = above.Inside(object);
    if (!sight) return;
    bool touchable = false;
    for (const auto& component : object.RawComponents()) {
        if (!component->Enabled()) continue;
        if (As<Mask>(component.get()) && !sight->Meets(*object.rect)) return;
        if (const Graphic* graphic = As<Graphic>(component.get())) touchable |= graphic->touchable;
    }
    const auto& children = object.RawChildren();
    for (auto child = children.rbegin(); child != children.rend(); ++child) AddHits(**child, *sight, hits);
    if (touchable && sight->Meets(*object.rect) && CanvasGroup::Above(object).blocksTouches)
        hits.push_back(const_cast<Object*>(&object));
}

// While something is typed or chosen, the back key ends that and no more: the screen behind does not hear of it.
void TakeBackKey() {
    if (!Input::BackPressed() || !(InputField::LeaveFocused() || DropDownList::CloseOpen())) return;
    input.keys.erase("Escape");
    input.keys.erase("AC Back");
}

void ForgetKeys() {
    input.keys.clear();
    input.strokes.clear();
    input.wheel = 0;
}

}  // namespace

const std::vector<Touch>& Input::Touches() { return input.touches; }

Vec2 Input::PointerPosition() { return input.pointer; }

bool Input::PointerDown() {
    return std::ranges::any_of(
        input.touches, [](const Touch& touch) { return touch.finger == 0 && touch.phase == Touch::Phase::Began; });
}

bool Input::BackPressed() { return !input.carrier && (KeyPressed("Escape") || KeyPressed("AC Back")); }
// Of two thumbs in one frame, the tap may have begun what the game now waits for.
bool Input::KeyPressed(const std::string& key) { return input.keys.contains(key) && !Rests(); }
const std::vector<Stroke>& Input::Strokes() { return input.strokes; }

void Input::Carry(int finger) { input.carrier = finger; }

void Input::RestWhile(std::function<bool()> condition) { input.rests = std::move(condition); }

bool Input::Rests() { return input.rests && input.rests(); }

void Input::SetDragThreshold(float pixels) { input.threshold = pixels; }

List<Ref<Object>> Input::ObjectsAt(Vec2 pixels) {
    List<Ref<Object>> hits;
    const std::vector<Canvas*>& canvases = Canvas::AllShown();
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        const Object& object = *(*canvas)->object;
        const Vec3 place((*canvas)->FromScreen(pixels), 0);
        AddHits(object, {object.RawParent() ? object.RawParent()->ToLocal(place) : place}, hits);
    }
    return hits;
}

bool Input::OverWidget(Vec2 pixels) { return !ObjectsAt(pixels).empty(); }

void Input::Feed(Touch touch) { input.waiting.push_back(touch); }
void Input::FeedHover(Vec2 pixels) { input.pointer = pixels; }

void Input::FeedWheel(float turns, Vec2 pixels) {
    input.wheel += turns;
    input.pointer = input.wheelAt = pixels;
}

void Input::FeedKey(const std::string& key) {
    input.keys.insert(key);
    input.strokes.push_back({.key = key});
}

void Input::FeedText(const std::u32string& text) {
    for (const char32_t letter : text) input.strokes.push_back({.letter = letter});
}

void Input::LetGo() {
    for (Press& press : input.presses) {
        press.mayClick = false;
        Feed({.finger = press.touch.finger, .position = press.touch.position, .phase = Touch::Phase::Ended});
    }
}

void Input::Dispatch() {
    const bool rests = Rests();
    if (rests) {
        input.waiting.clear();
        ForgetKeys();
        LetGo();
    }
    TakeBackKey();
    const std::vector<Touch> taken = TakeTouches();
    // The list of touches stands before anybody hears of them.
    input.touches.clear();
    for (const Press& press : input.presses) {
        Touch touch = press.touch;
        touch.phase = Touch::Phase::Still;
        touch.moved = Vec2(0);
        for (const Touch& now : taken)
            if (now.finger == touch.finger) {
                touch = now;
                touch.moved = now.position - press.touch.position;
            }
        input.touches.push_back(touch);
    }
    for (const Touch& touch : taken)
        if (touch.phase == Touch::Phase::Began && !PressOf(touch.finger)) input.touches.push_back(touch);
    // Who watches the fingers itself must not take this for a tap.
    if (rests) input.touches.clear();
    if (!input.touches.empty()) input.pointer = input.touches[0].position;

    for (const Touch& touch : taken) Follow(touch);
    TurnWheel();
}

void Input::EndFrame() {
    std::erase_if(input.presses, [](const Press& press) { return press.touch.phase == Touch::Phase::Ended; });
    if (input.carrier && !PressOf(*input.carrier)) input.carrier.reset();
    std::erase_if(input.touches,
                  [](const Touch& touch) { return touch.phase == Touch::Phase::Ended || touch.finger < 0; });
    ForgetKeys();
}

void Input::Reset() { input = {}; }
