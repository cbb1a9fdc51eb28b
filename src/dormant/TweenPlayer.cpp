/*
 * Plays tweens on one object in three stages: waiting for the delay, running once canStart is set,
 * and ended. ReadEntries turns the child entries into patterns, AddTweens plays a copy of each,
 * and OnFrame carries the copies through the stages. A start value is read when the tween starts,
 * not when it is added, so a delayed tween goes on from where the one before left the object.
 * Ended tweens stay in the list, because MakeLoop rewinds them.
 */
#include "dormant/TweenPlayer.h"

#include "engine/basics/Clock.h"
#include "engine/widgets/Canvas.h"

template struct Registered<TweenEntry>;
template struct Registered<TweenPlayer>;

namespace {

// The goal is left to the caller, since its type differs by kind. It must be set at once, as the
// returned reference may not survive the list's next growth.
template <class Tween>
Tween& AppendTween(List<Tween>& list, const TweenEntry& entry) {
    Tween& tween = list.emplace_back();
    tween.totalTime = entry.totalTime;
    tween.delay = entry.delay;
    tween.ease = entry.ease;
    return tween;
}

// It lands on its goal, however far past its end the last frame comes.
template <class Tween>
auto PresentValue(const Tween& tween) {
    if (tween.ended) return tween.tweenValue;
    // With a linear curve, a total of 2 and 0.5 elapsed, the share is 0.25, so a way from 10 to 30
    // stands at 15.
    const float share = Equations::ChangeFloat(tween.Elapsed(), 0, 1, tween.totalTime, tween.ease);
    return tween.startValue + (tween.tweenValue - tween.startValue) * share;
}

}  // namespace

void TweenPlayer::ReadEntries() {
    for (const Ref<Object>& child : object->Children()) {
        const Ref<TweenEntry> entry = child->Get<TweenEntry>();
        if (!entry) continue;
        switch (entry->tweenType) {
            case TweenType::TweenPosition: AppendTween(positions, *entry).tweenValue = entry->tweenValue; break;
            case TweenType::TweenRotation: AppendTween(rotations, *entry).tweenValue = entry->tweenValue; break;
            // A fade needs a single number, so only x counts.
            case TweenType::TweenAlpha: AppendTween(alphas, *entry).tweenValue = entry->tweenValue.x; break;
        }
    }
}

void TweenPlayer::OnStart() {
    ReadEntries();
    AddTweens();
}

void TweenPlayer::AddTweens() {
    for (const TweenPositionObject& tween : positions) TweenPosition(tween);
    for (const TweenRotationObject& tween : rotations) TweenRotation(tween);
    for (const TweenAlphaObject& tween : alphas) TweenAlpha(tween);
}

void TweenPlayer::Begin(std::shared_ptr<BaseTweenObject> tween, const BaseTweenObject& pattern) {
    tween->startTime = Clock::Now();
    tween->CopyTween(pattern);
    tween->Init();
    tweens.push_back(std::move(tween));
}

// A tween of another id that is still waiting ends too, and so doesn't start unless MakeLoop
// rewinds it.
void TweenPlayer::ClearTweensSameType(const BaseTweenObject& tween) {
    for (const auto& other : tweens)
        if (other->tweenType == tween.tweenType && other->id != tween.id) EndTween(*other);
}

void TweenPlayer::OnFrame() {
    // All due tweens start before any tween moves the object. Start values are thus read from an
    // untouched object, and a tween that has just been replaced writes nothing more.
    for (const auto& tween : tweens) {
        if (tween->canStart || tween->ended || tween->Elapsed() <= 0) continue;
        TakeStartValue(*tween);
        ClearTweensSameType(*tween);
        tween->canStart = true;
    }
    for (const auto& tween : tweens)
        if (tween->canStart && !tween->ended) Advance(*tween);
    if (loopArray && std::ranges::all_of(tweens, [](const auto& tween) { return tween->ended; })) MakeLoop();
}

// The choice between local and world position must match the one in Advance, or the object would
// jump at the start.
void TweenPlayer::TakeStartValue(BaseTweenObject& tween) {
    if (auto* move = dynamic_cast<TweenPositionObject*>(&tween))
        move->startValue = object->rect ? object->LocalPosition() : object->Position();
    if (auto* turn = dynamic_cast<TweenRotationObject*>(&tween)) turn->startValue = object->Angles();
    const Ref<CanvasGroup> group = object->Get<CanvasGroup>();
    if (auto* fade = dynamic_cast<TweenAlphaObject*>(&tween); fade && group) fade->startValue = group->alpha;
}

void TweenPlayer::Advance(BaseTweenObject& tween) {
    const Ref<CanvasGroup> group = object->Get<CanvasGroup>();
    // It returns before the end is checked, so a loop waits for such a fade until another one ends
    // it.
    if (tween.tweenType == TweenType::TweenAlpha && !group) return;
    // Ended before the value is read, so the last frame writes the goal itself, and a total of 0
    // doesn't reach the easing.
    if (tween.Elapsed() >= tween.totalTime) EndTween(tween);
    if (const auto* move = dynamic_cast<TweenPositionObject*>(&tween)) {
        if (object->rect) object->SetLocalPosition(PresentValue(*move));
        else object->SetPosition(PresentValue(*move));
    }
    if (const auto* turn = dynamic_cast<TweenRotationObject*>(&tween)) object->SetAngles(PresentValue(*turn));
    if (const auto* fade = dynamic_cast<TweenAlphaObject*>(&tween)) group->alpha = PresentValue(*fade);
}

// Delays count again from now, but the object isn't put back. If it stood at 1 and its last goal
// was 0, the second round starts from 0.
void TweenPlayer::MakeLoop() {
    for (const auto& tween : tweens) {
        tween->ended = tween->canStart = false;
        tween->startTime = Clock::Now();
    }
}
