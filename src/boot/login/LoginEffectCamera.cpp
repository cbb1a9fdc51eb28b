/*
 * Gives the sky a shuffled round of sectors 1 to 12, with 4 and 8 seconds as the bounds of a stay.
 */
#include "boot/login/LoginEffectCamera.h"

#include <numeric>

#include "engine/basics/Random.h"
#include "engine/objects/Object.h"
#include "weapons/SkyBoxMovement.h"

template struct Registered<LoginEffectCamera>;

static constexpr float kShortestLoginSkySeconds = 4, kLongestLoginSkySeconds = 8;

// Restarting keeps a second call from running two drifts at once.
void LoginEffectCamera::StartBgEffect() { RestartRoutine(&LoginEffectCamera::BgScrollAndChange); }

Routine LoginEffectCamera::BgScrollAndChange() {
    List<int> sectors(12);
    std::iota(sectors.begin(), sectors.end(), 1);
    Random::Shuffle(sectors);
    return SkyBoxMovement::CoDrift(bgCamera, sectors, kShortestLoginSkySeconds, kLongestLoginSkySeconds);
}
