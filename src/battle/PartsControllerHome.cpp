// A part of the ship on the home screen: how it looks from step to step, and the tools that work on it.
#include "battle/PartsController.h"
#include "core/PublicFunc.h"
#include "core/PublicVar.h"
#include "engine/ClipPlayer.h"
#include "engine/SpriteGroup.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"

namespace {

constexpr float kHighlight = 0.5f;  // how much of its own colour a highlighted part gives up
constexpr Colour kUnderWork{0.27f, 0.27f, 0.27f, kHighlight};
constexpr Colour kLightsOut{0.6f, 0.62f, 0.7f, 1};
constexpr float kLightsOutGrey = 0.6f;

}  // namespace

void PartsController::OnFixedStep() {
    if (partsAnimation && !partsAnimation->Playing() && !strAniClip.empty() && fVirusStopTime <= 0 && partsAnimationPausename.empty())
        partsAnimation->Play(strAniClip);
    if (!partsMaterial || bColorDamaged) return;
    const bool preview = PartsManager::instance()->tempShopPartscontroller == this;
    const bool underWork = !preview && (eState == EPartsState::upgrading || eState == EPartsState::building);
    SpriteGroup& look = *partsMaterial;
    look.colour = bColorBlue || underWork ? Colour::White : colorTemp;
    look.flash = underWork ? kUnderWork : bColorBlue ? colorTemp.WithAlpha(kHighlight) : Colour::Clear;
    look.grey = bOnPower ? 0 : kLightsOutGrey;
    if (!bOnPower) look.colour = look.colour * kLightsOut;
    look.colour.a = partsAlphaVal;
}

void PartsController::SetConnectPower(bool connect) {
    bConnectPower = connect;
    if (objBattlePartsPowerOff) objBattlePartsPowerOff->SetActive(!connect && eState != EPartsState::destroyed);
}

void PartsController::SetPartsPowerState(bool state) { statePower = state; }

void PartsController::ShowTool(bool, bool) {
    StopPartsAnimation();
    SetGrayColor();
}

void PartsController::CloseTool(bool, bool bConstructCancel) {
    if (bConstructCancel) return;
    SetNormalColor();
    PlayAnimation();
}

// The circle that the power system reaches becomes visible with the first look at it.
void PartsController::CreateEffectPowerSulply() {
    if (!thisShip) return;
    if (!thisShip->effPowerSuply) thisShip->effPowerSuply = ResManager::instance()->CopyEffectPowerSuply(*this, PublicVar::fPowerSuplyRange);
    thisShip->suplyPowerParts = this;
    if (thisShip->effPowerSuply) thisShip->effPowerSuply->SetActive(false);
    thisShip->CheckPowerSuplyEquip(false);
}
