/*
 * Measures at a touch during a session how long ago the last one was.
 */
#include "net/SesCheckManager.h"

#include "core/IfAlive.h"
#include "engine/basics/Clock.h"
#include "engine/widgets/Input.h"
#include "net/WWWServer.h"

template struct Registered<SesCheckManager>;

static constexpr int64_t kLongestIdle = 1800LL * 10'000'000;  // half an hour in ticks

void SesCheckManager::OnFrame() {
    if (!Input::PointerDown() || WWWServer::instance()->skey.empty()) return;
    // Zero means no touch yet. After a long pause the old time stays until the reply, so further
    // touches ask again.
    if (checkTime == 0 || Clock::Ticks() - checkTime <= kLongestIdle) checkTime = Clock::Ticks();
    else WWWServer::instance()->DoSesCheck(IfAlive(this, [this](BaseOutput&) { checkTime = Clock::Ticks(); }));
}
