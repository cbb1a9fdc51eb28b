/*
 * Shows the boss of a raid, lets the player zoom its picture, and leads back to the guild's page.
 * SetRaidInfo keeps the replies and copies the boss's strengths into PartsManager, where CalStat
 * reads them, so that order must hold. CheckEnable then waits until the page is shown before it
 * works out the totals, sets the target, starts the drawing and fills the panel at the right. The
 * same path runs again whenever the boss is fetched anew. A touch block, raised at the opening,
 * holds back the zoom until CoUnblock lowers it.
 */
#include "social/raid/UIWormhole.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "map/SubUISectorSideInfoRight.h"
#include "map/UISector.h"
#include "ship/FitPicture.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "social/guild/UIGuild.h"
#include "social/raid/SubUIGuildBattle.h"

template struct Registered<UIWormhole>;

namespace {

// Fingers that move 100 pixels apart give an increment of 0.5, which changes the scale by 0.05.
constexpr float kBossZoomPerIncrement = 0.1f, kBossZoomIncrementPerPixel = 0.005f;
constexpr float kWormholeBlockSeconds = 0.3f;

constexpr std::pair<int, float PartsManager::*> kBossBuffs[] = {
    {NxRaidBuff::kHull, &PartsManager::fEmRaidBuffHP},
    {NxRaidBuff::kShield, &PartsManager::fEmRaidBuffSP},
    {NxRaidBuff::kDamage, &PartsManager::fEmRaidBuffDPS},
    {NxRaidBuff::kSize, &PartsManager::fEnemyShipScale},
    {NxRaidBuff::kResistsPhysical, &PartsManager::fEmRaidRegiPhysical},
    {NxRaidBuff::kResistsEnergy, &PartsManager::fEmRaidRegiEnergy},
    {NxRaidBuff::kResistsMulti, &PartsManager::fEmRaidRegiMulti},
    {NxRaidBuff::kResistsSingle, &PartsManager::fEmRaidRegiSingle}};

}  // namespace

UIWormhole::UIWormhole() = default;

void UIWormhole::Init() {
    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
}

void UIWormhole::SetRaidInfo(Shared<NxRaidInfo> info, Shared<ReqRaidMonsterOutput> op, Shared<NxRaidTicket> ticket,
                             int id_wave) {
    // Begins the toggle anew: ShowEquipItem and HideEquipItem each bind the button to the other.
    Utills::AddButtonEvent(btnInfo, [this] { ShowEquipItem(); });
    txtTicket->text = Concat(ticket->tk, "/", ticket->tk_max);
    select_id_wave = id_wave;
    raidInfo = info;
    raidOutput = op;
    my_ticket = ticket;
    GuildManager::instance()->selectRaidMonsterOutput = op;
    ChangeBtn(op->is_battle);

    PartsManager& ships = *PM();
    ships.enemy_id_painting = op->id_painting;
    ships.enemy_is_influencer = 0;
    // Has to come before the loop, which writes only the strengths that this boss has.
    ships.ResetRaidBuff();
    // A percent of 25 is stored as 0.25. A type that the table lacks is passed over, and of two
    // with the same type the later one counts.
    for (const Shared<NxRaidBuff>& buff : info->buff)
        for (const auto& [type, share] : kBossBuffs)
            if (buff->type == type) ships.*share = static_cast<float>(buff->percent) * 0.01f;
    rectShipContents->object->SetActive(false);
    // Drops a CheckEnable that still waits from an earlier call, so that a quick refresh does not
    // run it twice.
    CancelCalls();
    CallLater(FixedStep::kLength, [this] { CheckEnable(); });
}

// The picture takes a routine, and none starts before the guild's screen has made room for this one.
void UIWormhole::CheckEnable() {
    if (!Shown()) return CallLater(FixedStep::kLength, [this] { CheckEnable(); });
    // Comes first, because it writes hit points and shields into the records that are handed on
    // below, and sets the six totals that the panel takes.
    CalStat(raidOutput->arr_parts);
    PM()->SetTarget(raidOutput->arr_parts);
    RestartRoutine(&UIWormhole::CoCreate2DShipAndResizeSideRect, raidOutput->arr_parts);
    subUIRight->SetRaidInfo(EBattleType::eRaid, nhp, nhpmax, nsp, nspmax, ndp, ndpmax, raidInfo->buff,
                            raidOutput->arr_itct, true);
}

// The list is taken by value: the routine goes on after its caller has returned, when a reference
// might point at nothing.
Routine UIWormhole::CoCreate2DShipAndResizeSideRect(List<Shared<Parts>> arrParts) {
    RestartRoutine(&UIWormhole::CoRotateLoading);
    co_await FixedStep{};
    co_await FixedStep{};

    DrawShipInFrame(arrParts, *rectShipContents, *rectDetail, listPartsController, false, PM()->enemy_id_painting, 0);
    // Also ends CoRotateLoading, whose loop runs while this picture is active.
    imgLoading->object->SetActive(false);
}

Routine UIWormhole::CoRotateLoading() {
    // Must be active before the loop tests it, or the picture would never turn.
    imgLoading->object->SetActive(true);
    while (imgLoading->object->Active()) {
        co_await FixedStep{};
        imgLoading->object->TurnBy({0, 0, -1});
    }
}

void UIWormhole::ShowEquipItem() {
    for (const Ref<PartsController2DIcon>& icon : listPartsController) {
        const Parts& part = *icon->dataParts;
        icon->ShowEquipSlot(true);
        icon->SetHpText(Utills::GetComma1000(part.hp), part.hp, part.hp_max);
    }
    Utills::AddButtonEvent(btnInfo, [this] { HideEquipItem(); });
}

void UIWormhole::HideEquipItem() {
    for (const Ref<PartsController2DIcon>& icon : listPartsController) icon->HideEquipSlot();
    Utills::AddButtonEvent(btnInfo, [this] { ShowEquipItem(); });
}

// Wheel and fingers both ask here, so neither zooms while the touch block is up.
bool UIWormhole::CanZoom() const { return !imgBlockSectorTouch->object->Active() && PublicVar::tutoIdx == -1; }

void UIWormhole::OnWheel(const Pointer& pointer) {
    if (CanZoom()) Zoom(pointer.wheel);
}

void UIWormhole::OnFrame() {
    const std::vector<Touch>& fingers = Input::Touches();
    if (fingers.size() < 2 || fingers[0].finger < 0 || !CanZoom()) return;  // Those of the wheel are below 0.
    // Takes back what each finger moved in this frame. With fingers now at 300 and 0 that moved by
    // 20 and -10, the distance was 270; the 30 gained make an increment of 0.15, and Zoom adds
    // 0.015 to the scale.
    const Vec2 apart = fingers[0].position - fingers[1].position, before = apart - fingers[0].moved + fingers[1].moved;
    Zoom((glm::length(apart) - glm::length(before)) * kBossZoomIncrementPerPixel);
}

void UIWormhole::Zoom(float increment) {
    if (increment == 0) return;
    Object& picture = *rectShipContents->object;
    // Reading x is enough, as x and y are always set alike here. The limits are fields, so they
    // can differ from page to page.
    const float scale = Clamp(picture.LocalScale().x + increment * kBossZoomPerIncrement, mmmmmnscale, mmmmmxscale);
    picture.SetLocalScale({scale, scale, 1});
}

void UIWormhole::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    // Stays up through the opening; the callback below starts CoUnblock, which lowers it 0.3
    // seconds later.
    imgBlockSectorTouch->object->SetActive(true);
    GM()->PlayRaidBgEffect();
    const bool overMap = GM()->IsOpen(GM()->uiSector);
    PlayOpening(
        {EUiAnimation::guild_hide_raid, overMap ? EUiAnimation::wormhole_show_sector : EUiAnimation::wormhole_show},
        IfAlive(this, [this] { StartRoutine(&UIWormhole::CoUnblock); }));
}

Routine UIWormhole::CoUnblock() {
    co_await Seconds{kWormholeBlockSeconds};
    imgBlockSectorTouch->object->SetActive(false);
}

void UIWormhole::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    GM()->StopRaidBgEffect();
    PlayClosing({EUiAnimation::wormhole_hide_raid, EUiAnimation::guild_show}, IfAlive(this, [this] {
                    GM()->uiGuild->SetPage(EGuildUIPage::battle);
                    // Loads the chosen wave again instead of beginning at the current one, so the
                    // player returns to the boss she came from, with fresh numbers.
                    GM()->uiGuild->subuiGuildBattle->Reset(GuildManager::instance()->SelectedWaveId());
                }));
}
