// What a tap on an icon does: it opens the target, the Collector's shop, or the billboard's advert.
#include "boot/sound/SoundManager.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/ReadNumber.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "missions/EventManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SectorReplies.h"
#include "ship/PartsManager.h"

namespace {

constexpr const char* kAdViewTimeKey = "AD_VIEW_TIME";
constexpr int64_t kTicksInSecond = 10'000'000;
constexpr int kAdvertPauseSeconds = 1;

// Whole seconds; the division drops the rest.
int64_t AdvertClock() { return Clock::Ticks() / kTicksInSecond; }

// A stored number below zero counts as 0, which puts the last advert far into the past. The result
// is negative when the stored time lies ahead of the clock.
int64_t SecondsSinceAdvert() {
    int64_t time = 0;
    ReadNumber(Preferences::GetText(kAdViewTimeKey), time);
    return AdvertClock() - std::max<int64_t>(time, 0);
}

void StartAdvertPause() {
    Preferences::SetText(kAdViewTimeKey, Concat(AdvertClock()));
    Preferences::Save();
}

// Indexed by npc_type, so type 3 wears paint 704. The first entry only fills the place of type 0,
// whose ships bring their own paint. Other objects, and types beyond the table, get 0.
int PaintOfTarget(const SectorObject& obj) {
    constexpr std::array paintOfCrew = {0, 701, 719, 704, 721, 718, 720, 716};
    if (obj.object_type != OBJ_npc || obj.npc_type < 0 || obj.npc_type >= std::ssize(paintOfCrew)) return 0;
    return obj.npc_type == 0 ? obj.id_painting : paintOfCrew[static_cast<size_t>(obj.npc_type)];
}

// What a request does when the server refuses it: the selection made by Select is taken back,
// provided that the map still exists.
Refused CancellingTarget(const Ref<UISector>& map) {
    return IfAlive(map.Get(), [map](const DefaultMsg&) { map->CancelTarget(); });
}

}  // namespace

// The checks run from general to special. A free icon has no object, so that test must come before
// anything reads sectorObject.
void UISectorIcon::OnSelectObject() {
    const Ref<GameManager> game = GameManager::instance();
    if (game->bChangeUIAnimation || !sectorObject || game->bAttackOnItsWay) return;
    PartsManager::instance()->ResetRaidBuff();
    if (sectorObject->object_type == OBJ_collector && sectorObject->pvp_flag == NAMED_collector) {
        if (uiSector->bMoved) return;  // A drag that began on the shop ends on it too.
        EventManager::instance()->CClickSectorObjcet(0, 0, NAMED_collector);
        return game->OpenUICollector();  // A target that is being shown stays the one to attack.
    }
    // While a target is shown, a tap on an icon counts as a tap beside the target.
    // LeaveDetailByTap still judges whether it was short and steady enough.
    if (uiSector->bDetailMode) return uiSector->LeaveDetailByTap();
    if (uiSector->bSelectShip || uiSector->bDetailModeAnimationIng || uiSector->bMoved || uiSector->bMyShipMoving)
        return;
    // Select sets this as well, but the billboard returns before reaching it.
    uiSector->selectSectorIcon = this;
    if (sectorObject->pvp_flag == NAMED_billboard) return OfferAdvert();

    Select();
    // The waiting view opens before the request goes out, so that a reply or a refusal finds it in
    // place.
    uiSector->ShowDetailModePreLoading();
    RequestTarget();
}

// Records the target with the map, the sector manager and the parts manager, which the later steps
// read. Until bSelectShip is cleared, OnSelectObject ignores further taps and the map does not
// glide.
void UISectorIcon::Select() {
    SoundManager::instance()->PlaySoundTouchSectorObject();
    uiSector->selectSectorIcon = this;
    uiSector->bSelectShip = true;
    // A zoom flag left standing would make UISector::OnFrame drop the selection as soon as no
    // finger is down.
    uiSector->bZoom = uiSector->bUraniumColonyQuestion = false;
    uiSector->SendReqShipData();
    SectorManager::instance()->selectSectorObj = sectorObject;
    SectorManager::instance()->selectSectorRect = this;
    uiSector->ShowRaider(true);
    uiSector->lastScale = uiSector->currentScale;
    PartsManager::instance()->enemy_id_painting = PaintOfTarget(*sectorObject);
    PartsManager::instance()->SetGuildEnemyInfo(0, 0, 0, "");  // Only the reply about another player names a guild.
}

// Asks by the object's type, since each kind has its own request and its own receiver. Every path
// ends in a view of the target or in CancelTarget, so the waiting view does not stay open for
// unknown kinds.
void UISectorIcon::RequestTarget() {
    WWWServer& server = *WWWServer::instance();
    GameManager* game = GameManager::instance().Get();
    const int id = sectorObject->id_object;
    const Refused refused = CancellingTarget(uiSector);
    // The reply knows of a shield that was raised after the map was sent.
    const auto shielded = [this, game](auto received) {
        return IfAlive(this, [this, game, received](auto& reply) {
            const Ref<UISectorIcon>& shown = uiSector->selectSectorIcon;
            // Another icon may have been selected, or none, by the time the reply arrives, hence
            // the test. A reply without a shield leaves the running countdown alone.
            if (reply.dt_shield > 0 && shown) shown->dt_shield = static_cast<float>(reply.dt_shield);
            (game->*received)(reply);
        });
    };
    switch (sectorObject->object_type) {
        // Needs no request, because everything about the player's ship is known here. The map runs
        // the routine, not the icon.
        case OBJ_my_ship: uiSector->StartRoutine(CoShowMyShip()); return;
        case OBJ_npc:
        case OBJ_event: return server.ReqNPC(id, IfAlive(game, &GameManager::ReceivedReqNpc), refused);
        case OBJ_monster: return server.ReqMonster(id, IfAlive(game, &GameManager::ReceivedReqMonster), refused);
        case OBJ_player: return server.ReqPvP(id, shielded(&GameManager::ReceivedReqPvp), refused);
        case OBJ_colony: return server.ReqColony(id, shielded(&GameManager::ReceivedReqColony), refused);
        case OBJ_dummy: return server.ReqPvPDummy(id, IfAlive(game, &GameManager::ReceivedReqPvpDummy), refused);
        // Named objects are shown from what the map already knows, without asking the server.
        case OBJ_named: return uiSector->ShowEtcObject(*sectorObject);
        default: return uiSector->CancelTarget();  // Nothing is known about other kinds.
    }
}

// The wait separates this from the call that opened the waiting view. Without it the ship would be
// shown within that same call, unlike targets that need a reply.
Routine UISectorIcon::CoShowMyShip() {
    co_await FixedStep{};
    uiSector->ShowMyShip();
}

// Skips the checks of OnSelectObject, so the caller decides when a tap is allowed. Only a monster
// is accepted; anything else is deselected at once.
void UISectorIcon::OnSelectObjectTutorial() {
    Select();
    uiSector->ShowDetailModePreLoading();
    if (sectorObject->object_type != OBJ_monster) return uiSector->CancelTarget();
    const auto show = [this](ReqMonsterOutput& monster) {
        // The selection may have been dropped while the request was under way, and then there is
        // nothing to show.
        if (!uiSector->selectSectorIcon) return uiSector->CancelTarget();
        uiSector->ShowMonster(monster);
        TutorialManager::instance()->Tutorial57();
    };
    WWWServer::instance()->ReqMonster(sectorObject->id_object, IfAlive(this, show), CancellingTarget(uiSector));
}

// A stored time in the future, after the device's clock was set back, counts as long ago.
bool UISectorIcon::CheckAdvertisement() { return std::abs(SecondsSinceAdvert()) > kAdvertPauseSeconds; }

std::string UISectorIcon::AdvertWaitText() {
    if (CheckAdvertisement() || SecondsSinceAdvert() > 0) return "";
    return Concat(Utills::GetTime(1 - SecondsSinceAdvert()), " ", Localized("STRKEY#AFTERCANSEEAD"));
}

// Asks first and plays only after consent. The first network is preferred and the second is used
// when the first has nothing ready; if neither has, a notice is all that appears.
void UISectorIcon::OfferAdvert() {
    if (!CheckAdvertisement()) return;
    const Ref<PublicFunc> services = PublicFunc::instance();
    const bool firstNetwork = services->IsAbleAdMobAd();
    if (!firstNetwork && !services->IsAbleShowLutcAd())
        return PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#NOAD"), false);

    int left = 0;
    const bool able = services->CheckADViewCount(left);
    // Captures by value, because the popup calls it long after this method has returned.
    const auto watch = [this, services, able, firstNetwork] {
        // The daily count is checked before the popup but reported only after consent. This branch
        // does not reach EndAdvert, so it has to free the map itself.
        if (!able) {
            PopupManager::instance()->OpenBasePopup(Localized("STRKEY#DONTVIEWAD"));
            uiSector->imgBlockSectorTouch->SetActive(false);
        } else if (firstNetwork) {
            // Set before the advert starts, so that no ending can be missed.
            services->adMobADCloseDel = IfAlive(this, [this](bool watched) {
                if (!watched) StartAdvertPause();
                EndAdvert(watched);
            });
            services->ShowADMobAd();
        } else {
            GameManager::instance()->objCantTouchImage->SetActive(true);
            services->ShowLutcAd(IfAlive(this, [this](int result) {
                // Any result other than Finished ends without a reward.
                const auto ending = static_cast<Adverts::Result>(result);
                if (ending == Adverts::Result::Skipped) Log::Warn("Video was skipped - Do NOT reward the player");
                if (ending == Adverts::Result::Finished) RTLOG::CLOGN("Video completed - Offer a reward to the player");
                EndAdvert(ending == Adverts::Result::Finished);
            }));
        }
    };
    const auto decline = [this] {
        StartAdvertPause();
        EndAdvert(false);
    };
    // UISector::OnFrame ignores the map's touches while this is active. Every answer to the popup
    // must switch it off again.
    uiSector->imgBlockSectorTouch->SetActive(true);
    const std::string title = Localized("STRKEY#ADSHOWTITLE");
    PopupManager::instance()->OpenAdAbleRwdPopup(
        title, Format(Localized("STREKY#ADSHOWMSG"), left, WWWServer::instance()->nx_basic->ad_count_max), title,
        Localized("STRKEY#ONEPNPOP#DEFAULT#NO"), IfAlive(this, watch), IfAlive(this, decline));
}

// Both covers go before the result is looked at, since an unwatched advert must free the screen
// too. Only a watched one asks the server for the reward.
void UISectorIcon::EndAdvert(bool watched) {
    const Ref<GameManager> game = GameManager::instance();
    game->objCantTouchImage->SetActive(false);
    uiSector->imgBlockSectorTouch->SetActive(false);
    if (!watched) return;
    WWWServer::instance()->DoGetAdRwd(PublicVar::lastAdRwdFoodNum, PublicVar::lastAdRwdIronNum,
                                      PublicVar::lastAdRwdCoreNum, PublicVar::lastAdRwdUraniumNum,
                                      PublicVar::lastAdRwdItemCNum,
                                      IfAlive(game.Get(), &GameManager::ReceivedDoGetAdRwd));
}
