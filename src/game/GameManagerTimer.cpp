// What runs on from second to second, and the return from the background.
#include "base/construction/UIConstructionPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/storage/Preferences.h"
#include "engine/widgets/Label.h"
#include "game/GameManager.h"
#include "game/home/UIMainSideBtn.h"
#include "map/UISector.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UICollector.h"
#include "missions/ClientEventManager.h"
#include "missions/events/UIKivPannel.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "social/chat/ChatController.h"

namespace {

constexpr float kSystemMessageWait = 10;
constexpr int64_t kWarnings[] = {3600, 1800, 600, 300, 240, 180, 120, 60};  // seconds before the server stops
constexpr int64_t kLongestAbsence = 600;                                    // seconds; later the player logs in again
constexpr const char *kShownTier = "KEY_MYTIER", *kShownTierOwner = "KEY_MYTIER_USER";
constexpr int kMonthLevel = 2;  // above it there are rewards by the month
constexpr int kMonthPage = 0;
constexpr float kHalfSeen = 0.5f;
constexpr int kAllPages = -1;

void CheckShip(PartsManager& ships) {
    ships.CheckBuildingAndUpdade();
    ships.CheckHarvest();
    ships.CheckRepair();
    ships.CheckSkillCharge();
}

// Gifts of yesterday that she has left lying have come by mail. Elsewhere the way home brings the dot.
void MarkNewMail(GameManager& game) {
    const auto mark = [&game](ReqSubHomeOutput& reply) {
        game.homeNotice = reply.homeNotice;
        game.CheckNewMark();
    };
    if (game.IsMain()) game.WWWS()->ReqSubHome(IfAlive(&game, mark));
}

// The gifts, and how far the player has come with them. They open by themselves after a login, never amid the game.
void FetchEvents(GameManager& game) {
    const auto show = [&game](ReqEventOutput& events) {
        const bool amidGame = game.WWWS()->tempEventoutput != nullptr;  // This list is kept after it was shown.
        game.ShowKivAd(0);
        PublicFunc::instance()->SetUserAttendTime();
        game.uiKiv->ReceivedEvent(kAllPages, events);
        if (amidGame) {
            game.uiKiv->bAbleMonthRwd = false;
            game.WWWS()->ReqStay();  // On a new day the clock begins anew together with the gifts.
            MarkNewMail(game);
        } else if (game.GetCCLevel() > kMonthLevel) {
            game.StartRoutine(&GameManager::CoCheckMonthRwd);
        }
    };
    // An answer that comes during a battle is lost, so they are asked for again after it.
    const auto refused = [&game](const DefaultMsg&) { game.sendReqEvent = !PublicFunc::instance()->IsBattleIng(); };
    game.WWWS()->ReqEvent(IfAlive(&game, show), IfAlive(&game, refused));
}

void SetSeen(const OptionalRef<Label>& label, float alpha) {
    if (label) label->colour = Colour::White.WithAlpha(alpha);
}

}  // namespace

Routine GameManager::CheckTimer() {
    co_await Seconds{1};
    while (true) {
        co_await Seconds{1};
        if (PublicFunc::instance()->bBattleIng || PopupManager::instance()->bShowBlackmarket) continue;
        CheckServerMaintenance();
        CheckShip(*PM());
        uiConstruction->RefreshRepairing();
        PM()->CheckProductItct();
        uiInterceptor->RefreshInterceptor();
        PM()->CheckReadyProductITCT();
        if (PublicVar::tutoIdx != -1) continue;
        const int today = NxBasic::GetUTCDay();
        if (std::exchange(dayOfEvents, today) != today) sendReqEvent = false;  // Each day has a gift of its own.
        if (!std::exchange(sendReqEvent, true)) {
            FetchEvents(*this);
        } else if (!CheckChangeTier()) {
            CheckChangeCollectorTime();
            uiCollector->UICollectorTimerCheck();
            uiBlackMarket->RefreshSpecialShopMenu();
        }
    }
}

void GameManager::CheckServerMaintenance() {
    const int64_t remaining = home->dt_server_maintenance - Utills::GetTimeStamp();
    if (std::ranges::find(kWarnings, remaining) == std::end(kWarnings)) return;
    const std::string text = Localized("STRKYE#SERVERCLOSEAFTER");
    PopupManager::instance()->OpenNoticePopup(Format(text, remaining / 60), true);
}

bool GameManager::CheckChangeTier() {
    if (!homeNotice) return false;  // The league comes with it.
    const int tier = WWWS()->my_tier, id_user = WWWS()->id_user;
    // That of another player of this device is no news.
    const bool own = Preferences::GetInt(kShownTierOwner, id_user) == id_user;
    if (own && Preferences::GetInt(kShownTier) == tier) return false;
    if (!PopupManager::instance()->MayInterrupt() || (!IsMain() && !IsOnTop(uiSector))) return false;
    Preferences::SetInt(kShownTier, tier);
    Preferences::SetInt(kShownTierOwner, id_user);
    Preferences::Save();
    if (tier == 0 || !own) return false;
    PopupManager::instance()->OpenTierUpDownPopup(tier, {});
    return true;
}

Routine GameManager::CoCheckMonthRwd() {
    // Over any other panel it would lie behind that one, nothing can open while one is on its way, and in a battle, in
    // a guided scene or while a new part is placed it would be in the way.
    const auto mayOpen = [this] {
        return uiKiv && uiKiv->bAbleMonthRwd && GetCCLevel() > kMonthLevel && IsLookingAround() && !PlacingPart() &&
               PopupManager::instance()->MayInterrupt() && !bChangeUIAnimation && !PublicFunc::instance()->bBattleIng &&
               !objCantTouchImage->Active() && !bAttackOnItsWay && !ClientEventManager::instance()->IsGuiding();
    };
    while (!mayOpen()) co_await Seconds{0.1f};
    SetSeen(uiKiv->txtEvent, 1);
    SetSeen(uiKiv->txtChannel, kHalfSeen);
    if (uiKiv->objKivDialog) uiKiv->objKivDialog->SetActive(false);
    uiKiv->SetPage(kMonthPage);
    uiKiv->bAbleMonthRwd = false;
    OpenKiv();
}

Routine GameManager::CheckSystemMsg() {
    co_await Seconds{kSystemMessageWait};
    if (!uiMainSideBtn || !uiMainSideBtn->chatController) co_return;
    uiMainSideBtn->chatController->GetSystemMsg(
        IfAlive(this, [this] { RestartRoutine(&GameManager::CheckSystemMsg); }));
}

void GameManager::OnPause(bool paused) {
    if (!canvasMain || PublicFunc::instance()->bBattleIng) return;
    const int64_t away = std::exchange(hideTime, Utills::GetTimeStamp());
    if (paused) return;
    if (hideTime - away > kLongestAbsence) return WWWS()->ReLogin();
    if (!PM()->myShip) return;  // The home reply is still on its way, and asks for the repairs itself.
    WWWS()->ReqSptRepair(IfAlive(this, [this](const List<Shared<BrokenParts>>& parts) {
        ReceivedSptRepair(parts);
        if (IsOpen(uiConstruction)) uiConstruction->RefreshRepairScrollview();
    }));
}
