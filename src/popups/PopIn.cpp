/*
 * Scales the object from 0.9 through 1.02 to 1 within 0.16 s of being enabled, then rests.
 */
#include "popups/PopIn.h"

#include "engine/basics/Clock.h"
#include "engine/objects/Object.h"

template struct Registered<PopIn>;

static constexpr double kSeconds = 0.16;
static constexpr float kFrom = 0.9f, kBeyond = 1.02f;  // sizes: it swells a little beyond its own

void PopIn::OnEnable() {
    since = Clock::Running();
    done = false;
    object->SetLocalScale(kFrom);
}

void PopIn::OnFrame() {
    if (done) return;
    const auto part = static_cast<float>((Clock::Running() - since) / kSeconds);
    done = part >= 1;
    // Two straight pieces that meet at part 0.7: at 0.35 the size is 0.96, at 0.85 it is 1.01.
    const float grown =
        part < 0.7f ? kFrom + (kBeyond - kFrom) * part / 0.7f : kBeyond + (1 - kBeyond) * (part - 0.7f) / 0.3f;
    object->SetLocalScale(done ? 1 : grown);
}
