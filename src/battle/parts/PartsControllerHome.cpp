// A part of the ship on the home screen: how it looks from step to step, and the tools that work on it.
#include "base/robots/ConstructToolParent.h"
#include "battle/BattleManager.h"
#include "battle/parts/EffectPowerSuply.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/UIBattlePanel.h"
#include "boot/sound/SoundManager.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/SpriteGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/home/ResGetEffect.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Rules.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"
#include "weapons/EffectAnimation.h"
#include "weapons/HudTextManager.h"

namespace {

constexpr float kHighlight = 0.5f;  // how much of its own colour a highlighted part gives up
// Its alpha is the strength of the flash, not a transparency of the part.
constexpr Colour kUnderWork{0.27f, 0.27f, 0.27f, kHighlight};
constexpr Colour kLightsOut{0.6f, 0.62f, 0.7f, 1};
constexpr float kLightsOutGrey = 0.6f;
// From invisible to full in half a second.
constexpr float kLegendAlphaPerSecond = 2;
constexpr int64_t kHarvestPause = 10;   // seconds from one harvest to the next
constexpr float kTutorialTick = 0.01f;  // seconds
constexpr float kBattleToolDepth = -3;

// What is harvested, by the kind of part.
struct Crop {
    // The member pointers let HarvestReal treat each crop alike: stock says which number of the
    // player grows, limit which field of the command centre caps it. A kind without a row here
    // can't be harvested.
    int kind;
    int64_t NxBasic::*stock;
    int GeneralLUTParts::*limit;
    EResType type;
    E_HUD_TEXT_TYPE text;
    const char* effect;
};
const Crop kCrops[] = {
    {PD_food, &NxBasic::food_num, &GeneralLUTParts::max_food_num, EResType::food, E_HUD_TEXT_TYPE::FOOD,
     "Effects/FoodGetEff"},
    {PD_iron, &NxBasic::iron_num, &GeneralLUTParts::max_iron_num, EResType::iron, E_HUD_TEXT_TYPE::IRON,
     "Effects/IronGetEff"},
};

// The home view is put away for a screen that needs all the room.
bool ShipsAreHidden() { return GameManager::IsCreate() && GameManager::instance()->bHideMyShipAndConstructionAndKiv; }

// Without a command centre nobody knows a limit.
int64_t LimitOf(const Crop& crop) {
    const Shared<GeneralLUTParts> centre = PartsManager::instance()->GetMyCCParts();
    return centre ? (*centre).*(crop.limit) : std::numeric_limits<int>::max();
}

void ShowStocks() {
    // The amounts are zero because the callers have already changed nx_basic themselves.
    if (GameManager::IsCreate() && WWWServer::instance()->nx_basic) GameManager::instance()->AddResUpdate(0, 0, 0, 0);
}

}  // namespace

// Works out the whole look anew from the flags and colorTemp in each step, so other methods only
// set those. Anything written straight to the sprites' colour, flash or grey is overwritten,
// except in the ship editor or while bColorDamaged is set.
void PartsController::OnFixedStep() {
    if (bInShipEditor) return;
    PlayChosenClip();
    if (!partsMaterial || bColorDamaged) return;
    if (ShipsAreHidden()) return HideBehindScreens();
    // The part on trial from the shop is never drawn as under work.
    const bool preview = PartsManager::instance()->tempShopPartscontroller == this;
    const bool underWork = !preview && IsUnderWork();
    SpriteGroup& look = *partsMaterial;
    // A blue or unfinished part keeps white here, since its tint comes through the flash below;
    // otherwise colorTemp would be applied twice. Work goes before blue.
    look.colour = bColorBlue || underWork ? Colour::White : colorTemp;
    look.flash = underWork ? kUnderWork : bColorBlue ? colorTemp.WithAlpha(kHighlight) : Colour::Clear;
    look.grey = bOnPower ? 0 : kLightsOutGrey;
    if (!bOnPower) look.colour = look.colour * kLightsOut;
    // Must come last, as the lines above replace the alpha too. A colorTemp.a of 1 and a
    // partsAlphaVal of 0.5 give 0.5.
    look.colour.a = colorTemp.a * partsAlphaVal;
}

void PartsController::PlayChosenClip() {
    // Starts the chosen clip again whenever none plays, so a bare Stop() lasts only until the next
    // step. The last two conditions leave a clip halted by a virus to PauseForVirus.
    if (partsAnimation && !partsAnimation->Playing() && !strAniClip.empty() && fVirusStopTime <= 0 &&
        partsAnimationPausename.empty())
        partsAnimation->Play(strAniClip);
}

// Only a legend ship shows itself there, slowly. The player's fades out.
void PartsController::HideBehindScreens() {
    const PartsManager& all = *PartsManager::instance();
    const bool legend = all.objLegendShip && thisShip == all.legendShip;
    // While that routine runs, the alpha follows partsAlphaVal; without it the part is invisible
    // at once.
    const bool fades = GameManager::instance()->RoutineRuns(&GameManager::CoHideMyShipAndConstructionAndKiv);
    float& alpha = partsMaterial->colour.a;
    if (legend) alpha = std::min(alpha + kLegendAlphaPerSecond * FixedStep::kLength, 1.0f);
    else alpha = fades ? colorTemp.a * partsAlphaVal : 0;
    // Needed in each step, because PlayChosenClip has run just before and may have started the
    // clip again.
    if (partsAnimation) partsAnimation->Stop();
}

int PartsController::GetHarvestAmount(float& rate) const {
    const int64_t seconds = dataParts->GetPdTime();
    const auto whole = static_cast<float>(generalLutParts->pd_sec);
    // 30 seconds out of 120 give 0.25, and anything past the full time stays at 1. A pd_sec of
    // zero gives 0 instead of a division by zero.
    rate = whole > 0 ? Clamp01(static_cast<float>(seconds) / whole) : 0;
    return Rules::Harvest(*generalLutParts, seconds);
}

bool PartsController::HarvestWouldBeLost() const {
    // In the tutorial, when tutoIdx is not -1, the question is never asked and the harvest goes
    // ahead.
    return PublicVar::tutoIdx == -1 && GameManager::instance()->CheckResFull(generalLutParts->pd_type);
}

void PartsController::Harvest(bool bCheckFull) {
    if (dataParts->durability <= 0) return;
    // The player is asked only if the caller wants the check and the stock is full.
    if (!bCheckFull || !HarvestWouldBeLost()) return HarvestReal();
    // The part may be gone by the time the player answers; IfAlive then drops the call.
    PopupManager::instance()->OpenBaseSelectPopup("STRKEY#RESPRODUCTIONFULL", IfAlive(this, [this] { HarvestReal(); }),
                                                  {}, EButtonTone::Destroys);
}

// The stocks grow at once; should the server refuse, all goes back into the store.
void PartsController::HarvestReal() {
    const auto* crop = std::ranges::find(kCrops, kind_parts, &Crop::kind);
    const int64_t now = Utills::GetTimeStamp();
    // Stops a second harvest within ten seconds. harvestTime is set right after, before anything
    // is paid out.
    if (crop == std::end(kCrops) || now - harvestTime < kHarvestPause) return;
    harvestTime = now;
    SoundManager::instance()->PlaySoundHavest(crop->type);
    float rate = 0;
    // Has to be taken before dt_pd and timeGetParts are reset below. The rate isn't used here.
    const int amount = GetHarvestAmount(rate);
    if (const Ref<ResGetEffect> effect = Instantiate<ResGetEffect>(crop->effect, object))
        effect->SetResGetEffect(false);
    const Ref<WWWServer> www = WWWServer::instance();
    const Shared<NxBasic> player = www->nx_basic;
    // The sum really added is remembered, not the old stock. A refusal can then take off just this
    // much and leave other changes made meanwhile in place.
    const int64_t stored = Rules::StoredHarvest((*player).*(crop->stock), amount, LimitOf(*crop));
    (*player).*(crop->stock) += stored;
    const Vec3 middle = GetOddOffset();
    HudTextManager::instance()->SetHudText(crop->text, object->Position(), Utills::GetComma1000(stored), middle.x,
                                           middle.y, partsSizeY);
    const Shared<Parts> record = dataParts;
    // Empties the store and keeps both old values for the refusal.
    const int64_t produced = std::exchange(record->dt_pd, 0), since = std::exchange(record->timeGetParts, now);
    ShowStocks();
    const Reply<DoGetPdOutput> done = [](DoGetPdOutput& reply) {
        RTLOG::CLOGN("out  food_num : ", reply.food_num, "//  iron_num : ", reply.iron_num);
        if (GameManager::IsCreate()) GameManager::instance()->TakeStocks(reply);  // The server counts by its own clock.
    };
    // The answer may come after the part is gone. The player's data and the record are held by the
    // handler and put right in any case, while the part itself is checked first. The crop points
    // into a static table and stays valid.
    www->DoGetPd(record->id_parts, done, [=, self = Ref(this)](const DefaultMsg&) {
        (*player).*(crop->stock) -= stored;
        record->dt_pd = produced;
        record->timeGetParts = since;
        // Lifts the ten-second pause, so the player can try again at once.
        if (self) self->harvestTime = 0;
        ShowStocks();
    });
}

void PartsController::SetConnectPower(bool connect) {
    bConnectPower = connect;
    // A destroyed part shows no sign. The state is looked at only here, so a later change of
    // eState needs another call.
    if (objBattlePartsPowerOff) objBattlePartsPowerOff->SetActive(!connect && eState != EPartsState::destroyed);
}

void PartsController::SetPartsPowerState(bool state) {
    // The new state is stored in any case, also outside battle. The rest happens only when power
    // goes from on to off during a battle.
    if (std::exchange(statePower, state) == state || state || !PublicFunc::instance()->IsBattleIng()) return;
    if (kind_parts == IC_hangar && !bEnemy) BattleManager::instance()->uiBattlePanel->SetItctBtnGrayScale();
    StopSkill();
}

void PartsController::TutorialFadeOutParts() { StartRoutine(&PartsController::CoTutorialFadeOutParts); }

Routine PartsController::CoTutorialFadeOutParts() {
    // Keeps the explosion from being played a second time.
    if (!effBomb || effBomb->bPlayedEffect) co_return;
    PlayBombEffect();
    co_await Seconds{kTutorialTick};
}

void PartsController::ShowTool(bool bStart, bool bConstruct) {
    StopPartsAnimation();
    SetGrayColor();
    // A tool still at work is used again, so repeated calls don't pile up scaffolds. A new one is
    // made only if there is none or the old one has played its end.
    if (!constructToolParent || constructToolParent->bEndAnimation)
        constructToolParent =
            Instantiate<ConstructToolParent>(Concat("Prefabs/ConstructTools/ConstructTools_", kind_parts), object);
    if (constructToolParent) constructToolParent->ShowTool(object, bStart, bConstruct);
}

void PartsController::CloseTool(bool bRobotDelete, bool bConstructCancel) {
    if (constructToolParent) constructToolParent->CloseTool(bRobotDelete);
    // After a cancelled construction the part stays grey and its clip stopped.
    if (bConstructCancel) return;
    SetNormalColor();
    PlayAnimation();
}

// In battle the scaffold stands over a part that is under work, in place of its turrets.
void PartsController::ShowToolWithBattle() {
    if (!PublicFunc::instance()->IsBattleIng()) return;
    StopPartsAnimation();
    if (!constructToolParent || constructToolParent->bEndAnimation)
        constructToolParent =
            Instantiate<ConstructToolParent>(Concat("Prefabs/ConstructTools/ConstructTools_", kind_parts), object);
    Object& tool = *constructToolParent->object;
    // Hidden pictures are included, so that they are on the right layer when they appear later.
    for (const Ref<SpriteRenderer>& picture : tool.GetAllInChildren<SpriteRenderer>(Hidden::Include))
        picture->layer = "MAIN_PART_LIVE";
    // Only the depth changes; x and y stay as they were.
    tool.SetLocalPosition(Vec3(Vec2(tool.LocalPosition()), kBattleToolDepth));
    SetVisibleTopSprite(false);
}

// The circle that the power system reaches becomes visible with the first look at it.
void PartsController::CreateEffectPowerSulply() {
    if (!thisShip) return;
    // Each ship has one circle, kept in the ship. A second power system takes it over instead of
    // making another.
    if (thisShip->effPowerSuply) thisShip->effPowerSuply->SetParent(object, false);  // from another power system
    else
        thisShip->effPowerSuply =
            ResManager::instance()->CopyEffectPowerSuply(*this, PublicVar::fPowerSuplyRange)->object;
    thisShip->suplyPowerParts = this;
    if (thisShip->effPowerSuply) thisShip->effPowerSuply->SetActive(false);
    thisShip->CheckPowerSuplyEquip(false);
}
