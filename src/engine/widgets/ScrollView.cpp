/*
 * Moves the content inside its viewport by finger, bar, wheel or code, then lets it glide or
 * spring back. A drag notes where finger and content began and places the content from there, so
 * no error adds up between events. Drag, wheel and pull-back all go by Excess, which tells how far
 * the content stands past its end. Once a frame OnLateFrame takes the speed from a dragged
 * content, or else glides or pulls back, and then sets the bar and calls onScroll.
 */
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "engine/widgets/Widgets.h"

template struct Registered<ScrollView>;

constexpr float kSpeedLeftAfterASecond = 0.135f;
constexpr float kSlowestGlide = 10;        // units a second
constexpr float kPullBackSeconds = 0.08f;  // in which most of a pull past the end is taken back
constexpr float kResistance = 0.55f;       // of the finger's way past the end
constexpr float kWheelStep = 80;           // units a turn
constexpr float kSpeedMemory = 10;         // how quickly the speed follows the finger
constexpr float kBarReach = 10;            // units beside its track from which a finger takes the bar

// The track of a bar, if a drag began on it.
static Ref<Rect> TrackUnder(const Ref<Rect>& bar, const Pointer& pointer) {
    // The test uses the point where the finger went down, not where it is now, so the answer does
    // not change when the finger strays from the track during the drag.
    if (!bar || !bar->Shown()) return {};
    const Ref<Rect> track = bar->object->Parent()->rect;
    const Area reach{track->Own().low - kBarReach, track->Own().size + 2 * kBarReach};
    return reach.Contains(track->FromScreen(pointer.pressedAt)) ? track : Ref<Rect>();
}

Rect& ScrollView::View() const { return viewport ? *viewport : *object->rect; }

// Position and scale are relative to the parent, so the result is in the viewport's measure as
// long as the content hangs directly below it. Scale is included, rotation is not.
Area ScrollView::Content() const {
    const Object& held = *content->object;
    const Vec2 scale(held.LocalScale());
    const Area own = content->Own();
    const Vec2 place(held.LocalPosition());
    return {place + own.low * scale, own.size * scale};
}

// How far the content's edges would stand inside the viewport after a shift; lists begin at the left and at the top.
Vec2 ScrollView::Excess(Vec2 shift) const {
    // In a view from 0 to 100, content from 0 to 300 shifted by 20 gives 20, shifted by -250 gives
    // -50. Content smaller than the view is measured at its left or top edge alone, so that it
    // comes to rest there.
    const Area view = View().Own(), held = Content();
    const Vec2 low = held.low + shift, high = held.High() + shift;
    Vec2 excess(0);
    if (horizontal) {
        if (low.x > view.low.x || held.size.x <= view.size.x) excess.x = low.x - view.low.x;
        else if (high.x < view.High().x) excess.x = high.x - view.High().x;
    }
    if (vertical) {
        if (high.y < view.High().y || held.size.y <= view.size.y) excess.y = high.y - view.High().y;
        else if (low.y > view.low.y) excess.y = low.y - view.low.y;
    }
    return excess;
}

Vec2 ScrollView::Pulled() const {
    const Vec2 excess = Excess(Vec2(0));
    // Only x changes its sign: content pulled past the left has a positive excess there, while
    // past the top the excess is negative already.
    return {-excess.x, excess.y};
}

Vec2 ScrollView::Position() const {
    const Area view = View().Own(), held = Content();
    const Vec2 room = held.size - view.size;
    const Vec2 beyond = view.low - held.low;
    // With a view of 100 and content of 300 that begins 50 before it, this is 50 / 200 = 0.25.
    // Content that fits counts as standing at the left and the top, which also avoids dividing by
    // zero.
    return {room.x > 0 ? beyond.x / room.x : 0, room.y > 0 ? beyond.y / room.y : 1};
}

void ScrollView::SetPosition(Vec2 position) {
    const Area view = View().Own(), held = Content();
    const Vec2 room = glm::max(held.size - view.size, Vec2(0));
    Vec2 way = view.low - position * room - held.low;
    // Without room to scroll the position says nothing about the height, so the upper edges are
    // brought together.
    if (room.y == 0) way.y = view.High().y - held.High().y;
    StopMovement();
    MoveBy({horizontal ? way.x : 0, vertical ? way.y : 0});
}

void ScrollView::Reveal(const Rect& entry) {
    const auto inView = [&](Vec2 own) { return Vec2(View().object->ToLocal(entry.object->ToWorld(Vec3(own, 0)))); };
    const Area view = View().Own();
    // In a view from 0 to 100, an entry from 120 to 160 gives -60 and one from -30 to 10 gives 30;
    // one already in sight gives 0. For an entry larger than the view the outer max wins and its
    // lower left edges line up.
    const Vec2 way =
        glm::max(view.low - inView(entry.Own().low), glm::min(view.High() - inView(entry.Own().High()), Vec2(0)));
    StopMovement();
    MoveBy({horizontal ? way.x : 0, vertical ? way.y : 0});
}

void ScrollView::StopMovement() { velocity = Vec2(0); }

void ScrollView::MoveBy(Vec2 way) { content->at += way; }

void ScrollView::OnBeginDrag(const Pointer& pointer) {
    // A second finger must not take over a running drag, as dragFrom and contentFrom belong to the
    // first.
    if (!Shown() || (dragging && pointer.finger != finger)) return;
    dragging = true;
    finger = pointer.finger;
    velocity = Vec2(0);
    dragFrom = View().FromScreen(pointer.position);
    contentFrom = content->at;
    // The handler is called from a copy, so it may replace or clear the field while it runs.
    if (const auto call = onBeginDrag) call(pointer);
}

void ScrollView::OnDrag(const Pointer& pointer) {
    if (pointer.finger != finger) return;
    if (const Ref<Rect> track = dragging ? TrackUnder(bar, pointer) : Ref<Rect>()) {
        // The knob follows the finger, so the content goes the other way.
        const int axis = vertical ? 1 : 0;
        // The content's room is spread over the knob's: a track of 200 with a knob of 50 and 600
        // units of hidden content gives 4 units for each unit of the finger. The minimum of 1
        // keeps the divisor above zero.
        const float knobRoom = std::max(track->RealSize()[axis] - bar->RealSize()[axis], 1.0f),
                    room = Content().size[axis] - View().RealSize()[axis];
        Vec2 shift = contentFrom - content->at;
        shift[axis] -=
            (track->FromScreen(pointer.position) - track->FromScreen(pointer.pressedAt))[axis] * room / knobRoom;
        // Taking off the excess stops the content exactly at its end; the bar has no elastic pull.
        MoveBy(shift - Excess(shift));
    } else if (dragging) {
        Vec2 way = View().FromScreen(pointer.position) - dragFrom;
        if (!horizontal) way.x = 0;
        if (!vertical) way.y = 0;
        const Vec2 shift = contentFrom + way - content->at;
        const Vec2 excess = Excess(shift);
        // Past its end the content follows the finger more and more slowly.
        const Vec2 view = View().RealSize();
        const auto pull = [](float past, float length) {
            // The result grows with the pull but stays below the view's length: 100 units past the
            // end of a view of 100 show as about 35.
            return std::copysign((1 - 1 / (std::abs(past) * kResistance / length + 1)) * length, past);
        };
        Vec2 kept(0);
        if (elastic && view.x > 0 && view.y > 0)
            kept = {excess.x == 0 ? 0 : pull(excess.x, view.x), excess.y == 0 ? 0 : pull(excess.y, view.y)};
        MoveBy(shift - excess + kept);
    }
    if (const auto call = onDrag) call(pointer);
}

void ScrollView::OnEndDrag(const Pointer& pointer) {
    if (pointer.finger != finger) return;
    dragging = false;
    // Speed gathered while dragging the bar would otherwise send the content gliding on after the
    // knob is let go.
    if (!inertia || TrackUnder(bar, pointer)) velocity = Vec2(0);
    if (const auto call = onEndDrag) call(pointer);
}

void ScrollView::OnWheel(const Pointer& pointer) {
    Vec2 way = vertical ? Vec2(0, -pointer.wheel * kWheelStep) : Vec2(pointer.wheel * kWheelStep, 0);
    velocity = Vec2(0);
    MoveBy(way - Excess(way));
}

void ScrollView::OnDisable() {
    dragging = false;
    velocity = Vec2(0);
}

// Screens scroll at time scale 0 too, so the running time counts.
void ScrollView::OnLateFrame() {
    const float seconds = static_cast<float>(Clock::Running() - lastTime);
    // The time is kept before the early return, so after a long pause one frame is skipped instead
    // of the content leaping by the whole gap.
    lastTime = Clock::Running();
    if (!content || seconds <= 0 || seconds > 1) return;
    if (dragging) {
        const Vec2 speed = (content->at - last) / seconds;
        // The speed is smoothed over several frames, so one uneven frame before release does not
        // decide the glide. A frame of 0.02 seconds takes over a fifth of the difference.
        velocity = Lerp(velocity, speed, seconds * kSpeedMemory);
    } else {
        const Vec2 excess = Excess(Vec2(0));
        for (int axis = 0; axis < 2; ++axis) {
            if (excess[axis] != 0) {
                const float back = elastic ? 1 - std::exp(-seconds / kPullBackSeconds) : 1;
                // The pull shrinks by a share of what is left, about 22 % in a frame of 0.02
                // seconds, and would never quite end; below half a unit the rest is taken at once.
                content->at[axis] -= std::abs(excess[axis]) < 0.5f ? excess[axis] : excess[axis] * back;
                velocity[axis] = 0;
                continue;
            }
            // The power makes the slowing independent of the frame rate: 500 units a second become
            // about 184 after half a second, however many frames that took.
            velocity[axis] *= std::pow(kSpeedLeftAfterASecond, seconds);
            if (std::abs(velocity[axis]) < kSlowestGlide) velocity[axis] = 0;
            const float way = velocity[axis] * seconds;
            content->at[axis] += way;
        }
    }
    const bool movedNow = content->at != last;
    // Stored before the handler runs, so a move made by the handler is noticed in the next frame.
    last = content->at;
    ShowBar();
    if (movedNow && onScroll) {
        const auto call = onScroll;
        call(Position());
    }
}

void ScrollView::ShowBar() {
    if (!bar) return;
    const int axis = vertical ? 1 : 0;
    const float view = View().RealSize()[axis], length = Content().size[axis];
    const bool needed = length > view + 0.5f;
    if (const Ref<Object> track = bar->object->Parent()) track->SetActive(needed);
    if (!needed) return;
    constexpr float kShortest = 0.08f;
    const float part = std::max(view / length, kShortest);
    // The knob travels over what its own length leaves free. With a view of 100 and content of 400
    // it takes 0.25, and at position 0.5 it spans 0.375 to 0.625. A pull past the end gives
    // positions outside 0 to 1, hence the clamp.
    const float from = Clamp01(Position()[axis]) * (1 - part);
    bar->anchorMin[axis] = from;
    bar->anchorMax[axis] = from + part;
}
