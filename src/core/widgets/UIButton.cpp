/*
 * Animates a button by its scale and repeats an action while it is held. A press starts two
 * routines side by side, one that shrinks the button and one that repeats; letting go or sliding
 * off stops both and starts the spring back. bPressed tells whether there is a press to end.
 */
#include "core/widgets/UIButton.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"

template struct Registered<UIButton>;

constexpr float kNearEnough = 0.01f;
constexpr float kReleaseSpeed = 2;  // times the speed of the press
constexpr float kSidePieces = 15;   // how far they move, in units
constexpr float kFirstRepeatSeconds = 1;
constexpr float kDimmed = 0.5f;

void UIButton::OnCreate() {
    // Remembered once, since SetScale works out each position from the place at rest and not from
    // the last one.
    for (const auto& piece : rtLeftRight) restPlaces.push_back(piece->at);
}

Ref<Button> UIButton::GetBtn() {
    if (!btn) btn = object->Get<Button>();
    return btn;
}

void UIButton::SetPressedBtnCallback(Action call, float delay) {
    callBack = std::move(call);
    pressDelay = delay;
}

void UIButton::OnEnable() {
    if (objsideimg) objsideimg->SetActive(true);
}

// A panel that its own button closes must not come back with the button still held down.
void UIButton::OnDisable() {
    bPressed = false;
    SetScale(1);
    if (imgAlpha) imgAlpha->colour = Colour::White;
    if (objsideimg) objsideimg->SetActive(false);
}

void UIButton::OnPointerDown(const Pointer&) {
    if (imgAlpha) imgAlpha->colour = Colour::White.WithAlpha(kDimmed);
    if (!bUseAnimation || !GetBtn() || !btn->Works()) return;
    bPressed = true;
    // A spring back that is still running would pull the scale against the new press.
    StopAllRoutines();
    StartRoutine(&UIButton::CoPress);
    StartRoutine(&UIButton::CoRepeat);
}

void UIButton::OnPointerUp(const Pointer&) { Release(); }

void UIButton::OnPointerLeave(const Pointer&) { Release(); }

void UIButton::Release() {
    if (imgAlpha) imgAlpha->colour = Colour::White;
    // Lifting and leaving can both arrive for one press; only the first of them starts the spring
    // back.
    if (!std::exchange(bPressed, false)) return;
    StopAllRoutines();
    StartRoutine(&UIButton::CoRelease);
}

void UIButton::SetScale(float scale) {
    Target().SetLocalScale({scale, scale, 1});
    // The side pieces move only when the whole button shrinks and there are exactly two. A minimum
    // scale of 1 would divide by zero below.
    if (sacleObject || restPlaces.size() != 2 || fMinScale == 1) return;
    // With a minimum of 0.9, a scale of 0.95 gives -0.05 * 15 / -0.1 = 7.5 units outwards for each
    // piece, and 0.9 gives the full 15. Above 1 they move inwards.
    const Vec2 aside((scale - 1) * kSidePieces / (fMinScale - 1), 0);
    rtLeftRight[0]->at = restPlaces[0] - aside;
    rtLeftRight[1]->at = restPlaces[1] + aside;
}

Routine UIButton::CoPress() { co_await CoScaleTo(fMinScale, 1); }

Routine UIButton::CoRelease() {
    co_await CoScaleTo(fMaxScale, kReleaseSpeed);
    co_await CoScaleTo(1, kReleaseSpeed);
}

Routine UIButton::CoScaleTo(float goal, float speed) {
    do {
        // Each step covers a share of the distance that is left, so the movement slows down
        // towards the goal. It would only creep closer, hence the limit and the final jump to the
        // exact value.
        SetScale(Lerp(Target().LocalScale().x, goal, speed * FixedStep::kLength / fScaleTime));
        co_await FixedStep{};
    } while (std::abs(Target().LocalScale().x - goal) >= kNearEnough);
    SetScale(goal);
}

Routine UIButton::CoRepeat() {
    float held = 0, last = Clock::Now();
    while (true) {
        co_await FixedStep{};
        held += FixedStep::kLength;
        // The time since the last call counts from the press at first, so a delay longer than a
        // second also puts off the first repeat.
        if (held <= kFirstRepeatSeconds || Clock::Now() - last <= pressDelay) continue;
        last = Clock::Now();
        if (const Action call = callBack) call();
    }
}
