/*
 * Drives the HUD of a battle: the gauges of both ships, the timer, the buttons that launch craft
 * and the question about giving up. Init takes the maxima and sets up the buttons, and from then
 * on a routine refreshes the gauges every 0.2 seconds. The launch buttons work on three counts for
 * each kind: those still waiting, the total, and the destroyed. While the question is open, the
 * game clock stands still.
 */
#include "battle/screens/UIBattlePanel.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/player/StoredKeys.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/tables/PartRecords.h"
#include "ship/PartsManager.h"
#include "weapons/BattleMath.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<UIBattlePanel>;

namespace {

constexpr float kHudRefreshSeconds = 0.2f, kLaunchPauseSeconds = 0.06f;

void ShowBattleGauge(Image& bar, Label& number, int now, int most) {
    number.text = Format("{0:N0}/{1:N0}", now, most);
    bar.fill = most > 0 ? Clamp01(static_cast<float>(now) / static_cast<float>(most)) : 0;
}

// Goes through the parent, so that the images beside the button turn grey as well, hidden ones
// included.
void GreyOutLaunchButton(Button& button) {
    button.interactable = false;
    for (const Ref<Image>& image : button.object->Parent()->GetAllInChildren<Image>(Hidden::Include)) image->grey = 1;
}

}  // namespace

void UIBattlePanel::Init() {
    const PartsManager& ships = *PartsManager::instance();
    RefreshTotalHpSpDps(*ships.myShip);
    RefreshTotalHpSpDps(*ships.enemyShip);
    // Must follow both refreshes, because RefreshTotalHpSpDps takes the maxima only while this is
    // false.
    bInit = true;
    SettingItctBtns();
    SetTimer(BattleManager::instance()->limitTime);
    Utills::AddButtonEvent(btnPause, [this] { OnPause(); });
}

// Hiding the HUD ends its routines, the pause between two launches among them.
void UIBattlePanel::OnEnable() {
    // If the pause was cut off, its routine can no longer set this, and no craft could be
    // launched.
    bCallItctAble = true;
    StartRoutine(&UIBattlePanel::CoFixedUpdate);
}

Routine UIBattlePanel::CoFixedUpdate() {
    while (true) {
        co_await StepSeconds(kHudRefreshSeconds);
        // Refreshing before Init would take maxima too early. The wait above comes first, so this
        // cannot spin.
        if (!bInit) continue;
        RefreshTotalHpSpDps(*PartsManager::instance()->myShip);
        RefreshTotalHpSpDps(*PartsManager::instance()->enemyShip);
    }
}

// Craft count only in a colony battle, and there the player's parts don't.
void UIBattlePanel::RefreshTotalHpSpDps(ShipData& sd) {
    // In a colony battle the player's totals come from craft alone and the enemy's from parts and
    // craft. In other battles both sides count parts alone.
    const bool craft = BattleManager::instance()->IsColonyBattle(), parts = !craft || sd.bEnemy;
    if (!bInit) {
        sd.maxhp = (parts ? sd.GetPartsMaxHp() : 0) + (craft ? sd.GetItctsMaxHp() : 0);
        sd.maxsp = parts ? sd.maxTotalAllTypeSp + sd.maxTotalSectionSp : 0;
        sd.maxdps = (parts ? sd.GetPartsMaxDps() : 0) + (craft ? sd.GetItctsMaxDps() : 0);
    }
    sd.hp = (parts ? sd.GetPartsHp(true) : 0) + (craft ? sd.GetItctsHp() : 0);
    sd.dps = (parts ? sd.GetPartsDps() : 0) + (craft ? sd.GetItctsDps() : 0);
    // The two shield totals may add up to less than 0, which the gauge must not show.
    const int shield = parts ? std::max(0, sd.totalAllTypeSp + sd.totalSectionSp) : 0;
    if (craft) {
        sd.sp = shield;
    } else {
        (sd.bEnemy ? lastEmHp : lastMyHp) = sd.hp;
        (sd.bEnemy ? lastEmMaxHP : lastMyMaxHP) = sd.maxhp;
    }
    ShowBattleGauge(*(sd.bEnemy ? imgEnemyhp : imgMyhp), *(sd.bEnemy ? txtEnemyhp : txtMyhp), sd.hp, sd.maxhp);
    ShowBattleGauge(*(sd.bEnemy ? imgEnemysp : imgMysp), *(sd.bEnemy ? txtEnemysp : txtMysp), shield, sd.maxsp);
    ShowBattleGauge(*(sd.bEnemy ? imgEnemydps : imgMydps), *(sd.bEnemy ? txtEnemyap : txtMyap), sd.dps, sd.maxdps);
}

void UIBattlePanel::SetTimer(int remindtime) { m_txt_timter->text = std::to_string(remindtime); }

// Adds to the counts without clearing them, so a second call would count each craft twice.
// `levels` has three entries, hence no more than three buttons.
void UIBattlePanel::SettingItctBtns() {
    std::array<int, 3> levels{};
    for (const Ref<InterceptorController>& craft : PartsManager::instance()->myShip->listInterceptor) {
        // Kinds start at 1 and the arrays at 0. A kind of 0 wraps to a huge unsigned number, which
        // the range check below then skips.
        const auto kind = static_cast<size_t>(craft->kind) - 1;
        if (craft->bEquip || kind >= levels.size()) continue;
        ++typecount[kind];
        ++typemaxcount[kind];
        // If craft of one kind differ in level, the last one in the list decides the icon.
        levels[kind] = craft->lutItct->level;
    }
    const auto kinds = std::ranges::count_if(typecount, [](int count) { return count > 0; });
    imgItctBtnline[0]->object->Parent()->SetActive(kinds > 0);
    for (int i = 0; i < btnInterceptor.Count(); ++i) {
        UpdateInterceptorNum(i);
        if (typecount[i] < 1) {
            GreyOutLaunchButton(*btnInterceptor[i]);
            continue;
        }
        imgItctIcon[i]->sprite = ResManager::instance()->GetItctIcon(i + 1, levels[i]);
        Utills::AddButtonEvent(btnInterceptor[i], [this, i] { CallItct(i); });
    }
    // The lines between the buttons show only if each button has craft.
    for (const Ref<Image>& line : imgItctBtnline) line->object->SetActive(kinds == btnInterceptor.Count());
}

// Those that are out, of those that are left.
void UIBattlePanel::UpdateInterceptorNum(int idxItctUI) {
    // Of 5 craft with 1 destroyed and 3 waiting, 4 are left and 1 is out, so the label reads 1/4.
    const int alive = typemaxcount[idxItctUI] - destroyItctCount[idxItctUI];
    txtInterceptor[idxItctUI]->text = Format("{0}/{1}", alive - typecount[idxItctUI], alive);
}

void UIBattlePanel::CallItct(int idxItctUI) {
    // Locks before any check and restarts the pause, so a press that is refused also puts off the
    // next launch by 0.06 seconds.
    const bool able = std::exchange(bCallItctAble, false);
    RestartRoutine(&UIBattlePanel::CallItctTimerCor);
    const ShipData& ship = *PartsManager::instance()->myShip;
    if (!able || BattleManager::instance()->eGameState != EGameState::EGame_Battle) return;
    // Without a hangar, or while a virus has stopped it, nothing may start.
    if (!ship.hangarParts || ship.hangarParts->fVirusStopTime > 0) return;
    if (typecount[idxItctUI] > 0) --typecount[idxItctUI];
    UpdateInterceptorNum(idxItctUI);
    for (const Ref<InterceptorController>& craft : ship.listInterceptor) {
        if (static_cast<int>(craft->kind) != idxItctUI + 1 || craft->eItctState != EItctState::ready) continue;
        if (craft->bEquip || craft->object->Active()) continue;
        // The craft has to be active before it is set up and sent off. The return keeps it to one
        // craft for each press.
        craft->object->SetActive(true);
        craft->StartSetting();
        return craft->GoInterceptor();
    }
}

Routine UIBattlePanel::CallItctTimerCor() {
    co_await StepSeconds(kLaunchPauseSeconds);
    bCallItctAble = true;
}

void UIBattlePanel::SetItctBtnGrayScale() {
    for (const Ref<Button>& button : btnInterceptor) GreyOutLaunchButton(*button);
}

// Drones have no button, and the extra craft of a lab were never counted on one.
void UIBattlePanel::DestroyMyInterceptor(int kind) {
    if (kind < 1 || kind > btnInterceptor.Count()) return;
    const int i = kind - 1;
    // No more can be lost than have left: with 5 in total and 3 waiting, the count stops at 2. So
    // the number of those out never falls below 0.
    destroyItctCount[i] = std::min(destroyItctCount[i] + 1, typemaxcount[i] - typecount[i]);
    UpdateInterceptorNum(i);
}

void UIBattlePanel::OnPause() {
    const bool halted = bAsking || Clock::Scale() == 0;  // The lesson about power does that too.
    if (halted || BattleManager::instance()->eGameState != EGameState::EGame_Battle) return;
    PopupManager& popups = *PopupManager::instance();
    // The tutorial can't be given up: a notice appears and the clock runs on.
    if (PublicVar::tutoIdx != -1) return popups.OpenNoticePopup("STRKEY#CANTGIVEUPWHENTUTORIAL", false, {}, true);
    bAsking = true;
    Clock::SetScale(0);
    // The wording for medals needs all of these conditions; otherwise the plainer question is
    // asked.
    const bool medals = PublicVar::is_medal_pvp_able_me > 0 && Preferences::GetInt(StoredKeys::kPvpIntroduced) == 1 &&
                        BattleManager::instance()->IsAgainstPlayer() && WWWServer::instance()->my_medal > 0;
    // Makes the handler for either button. Both let the clock run again, and only giving up ends
    // the battle, after the clock is restored.
    const auto answer = [this](bool giveUp) {
        return IfAlive(this, [this, giveUp] {
            bAsking = false;
            Clock::SetScale(1);
            if (giveUp) BattleManager::instance()->EndBattleGoToGameSceneAndServerDataPush();
        });
    };
    popups.OpenBaseSelectPopup(medals ? "STRKEY#EXIT#BATTLE" : "STRKEY#EXIT#BATTLE#LOWLEVEL", answer(true),
                               answer(false), EButtonTone::Destroys);
}

void UIBattlePanel::CloseQuestion() {
    // Restarts the clock only if this question had stopped it, so a halt by the lesson stays in
    // force.
    if (std::exchange(bAsking, false)) Clock::SetScale(1);
    PopupManager::instance()->CloseBaseSelectPopup();
}
