// The player's home state: asked for when the screen starts and after a battle, and applied.
#include "base/construction/UIConstructionPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "base/hold/UIFormationSide.h"
#include "base/robots/ConstructionShipController.h"
#include "battle/BattleManager.h"
#include "boot/settings/UIOption.h"
#include "boot/sound/SoundManager.h"
#include "core/OpenLink.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "core/player/StoredKeys.h"
#include "core/widgets/UIButton.h"
#include "engine/app/Device.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/storage/Preferences.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/colonies/ColonyPdShip.h"
#include "market/UIBlackMarketPanel.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsDetailPanel.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"
#include "shared/replies/PartReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SectorReplies.h"
#include "shared/replies/ShopReplies.h"
#include "ship/HomeZoom.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"
#include "social/guild/GuildManager.h"
#include "weapons/SkyBoxMovement.h"

namespace {

constexpr int kPresentLayout = -1;
constexpr int kLastRankTold = 99;
constexpr int kBattleLogTab = 1;
constexpr int kBattleFault = 111;  // how the server files what goes wrong after battles

// When the player is asked what she thinks of the game.
constexpr int kReviewLevel = 3, kReviewChance = 30;  // above this level, in so many of 100 cases

// The ships of colonies stand beside the bow of the player's, in two columns from the top down. That leaves each within
// reach, and clear of the stocks above and of the construction ship below.
constexpr Vec2 kColonyShips{8, 5}, kColonyShipStep{4.5f, -2.6f};

void RestoreCamera(const NxHomeData& home) {
    const Ref<Camera> camera = Camera::Main();
    if (home.tutorial_step != -1) PublicVar::mainCameraSize = kLeastHomeView;
    if (PublicVar::mainCameraSize == 0) return;  // the first time all of the ship is shown, see ShowWholeShip
    camera->size = PublicVar::mainCameraSize;
    camera->object->SetPosition(PublicVar::v3MainCameraPos);
}

// Adverts beside the ship, the player's rank and the tutorial.
void ResumeStory(GameManager& game, const ReqHomeOneOutput& reply) {
    const NxHomeData& home = *reply.arr_home;
    if (home.is_menu_cargo == 0 && home.is_cargo_ad == 1) game.ShowCargoAD();
    else if (home.is_menu_cargo == 1) game.uiFormationSideBtn->object->SetActive(true);
    for (const Shared<NxEvent>& event : reply.arrEvent) {
        if (!event || !event->lut || event->lut->condition_type != CONDITION_TYPE::ENTER_PLACE) continue;
        if (event->lut->cv_1 == static_cast<int>(EPLACE::HasteAd)) game.ShowCargoAD();
        if (event->lut->cv_1 == static_cast<int>(EPLACE::Kiv)) game.ShowKivAd(event->lut->ev_1);
    }
    if (home.pvp_rank <= kLastRankTold) BlackBoxManager::instance()->BeComeRank(home.pvp_rank);
    if (home.tutorial_step == -1) PublicVar::tutoIdx = -1;
    else TutorialManager::instance()->SetTutorialManager(home.tutorial_step);
}

void RebuildShip(PartsManager& ships) {
    ships.ReSetPartsWithFormation(kPresentLayout);
    ships.CreateHomeShip(ships.listReqPartsMyShip);
}

// All that shows the ship's state, once it stands.
void RefreshAroundShip(GameManager& game) {
    const Ref<PartsManager> ships = game.PM();
    const NxBasic& player = *game.WWWS()->nx_basic;
    game.uiConstruction->ShowConstructionInfo();
    game.uiConstruction->SetUpgradeBtn();
    game.constructionShip->object->SetActive(true);
    game.constructionShip->Init(*ships->myShip);
    game.uiPartsDetail->SetItctStrgList();
    game.uiInterceptor->ResetInterceptor();
    if (const Shared<StrgItct>& hangar = ships->strgItct)
        BlackBoxManager::instance()->CheckConstructItct(hangar->itct_num_401, hangar->itct_num_402,
                                                        hangar->itct_num_403);
    ships->ChangeShipPainting(*ships->myShip, player.id_painting, player.is_influencer);
}

void AskForReview(int level) {
    const std::string& store = Settings::Get().StorePage();
    if (store.empty() || !Device::HasPlayer() || Preferences::GetInt(StoredKeys::kReviewAsked) != 0 ||
        level <= kReviewLevel || Random::Range(0, 100) > kReviewChance)
        return;
    Preferences::SetInt(StoredKeys::kReviewAsked, 1);
    Preferences::Save();
    PopupManager::instance()->OpenBaseSelectPopup("STRKEY#MARKETREVIEW", [store] { OpenLink(store); }, {});
}

// What the shop sells, once.
void FetchPackages(GameManager& game) {
    if (game.uiBlackMarket->listPackShop.empty()) game.uiBlackMarket->FetchOffers();
    else game.uiMainSideBtn->InitGrowthBtn();
}

// A ship for each delivery that waits; those of the last time are used again. An empty list sends them all away: their
// mails can be claimed in the logbook too.
void ShowDeliveries(GameManager& game, const List<Shared<ColonyMail>>& deliveries) {
    const ShipData& ship = *game.PM()->myShip;
    const Vec2 bow(ship.firstObjectPosX, (ship.topObjectPosY + ship.bottomObjectPosY) / 2);
    List<Ref<ColonyPdShip>>& carriers = game.listColonyPDShip;
    for (size_t i = 0; i < std::max(carriers.size(), deliveries.size()); ++i) {
        if (i == carriers.size()) {
            const Ref<ColonyPdShip> made = Instantiate<ColonyPdShip>("Prefabs/ColonyPDShip");
            if (!made) return;
            carriers.push_back(made);
        }
        const bool needed = i < deliveries.size();
        carriers[i]->SetVisible(needed);
        if (needed)
            carriers[i]->SetColonyPdShip(deliveries[i], {bow + kColonyShips + kColonyShipStep * Vec2(i % 2, i), 0});
        else carriers[i]->colonyMail = nullptr;
    }
}

void FetchSector(GameManager& game) {
    if (!game.SM()->listSectorObj.empty()) return game.SM()->CheckReqSectorUseerObject();
    game.SM()->ReqSectorRefreshQuest();  // That asks for all while none has come.
}

// After a battle nothing may go wrong silently: the server hears of it, and the screen begins anew.
template <class Step>
bool Guarded(GameManager& game, const char* section, const Step& step) {
    try {
        step();
        return true;
    } catch (const std::exception& failure) {
        game.WWWS()->DoLogging(kBattleFault, Concat("AFTER BATTLE ERROR SECTION", section, " : ", failure.what()));
        game.WWWS()->ReLoad();
        return false;
    }
}

void LeaveRaidAfterBattle(GameManager& game) {
    if (!GuildManager::instance()->bRaidBattle) return;
    game.LeavePanel();
    GuildManager::instance()->bRaidBattle = false;
}

void UncoverAfterBattle(GameManager& game) {
    PopupManager::instance()->OpenEffectLoadingPopup(false, true, 0);
    LeaveRaidAfterBattle(game);
}

}  // namespace

// A home that can't be shown must not leave her below the picture that covers the change of screens.
void GameManager::ReceivedHome(ReqHomeOneOutput& reply) {
    if (requests::Take([&] { ShowHome(reply); })) return;
    const Ref<PopupManager> popups = PopupManager::instance();
    popups->OpenEffectLoadingPopup(false, true, 0);
    popups->OpenBasePopup(Localized("STRKEY#UNEXPECTED#ERROR#OCCURRED"), [] { WWWServer::instance()->ReLogin(); });
}

void GameManager::ShowHome(ReqHomeOneOutput& reply) {
    const Ref<WWWServer> server = WWWS();
    FetchPackages(*this);
    if (listAllBroken.empty()) FetchRepairs();

    m_cameramoveandzoom->maxZoomRate = WidestHomeZoomRate();
    m_cameramoveandzoom->SetMinMaxOrtherSize();
    RestoreCamera(*reply.arr_home);
    PublicVar::myPvpFlag = reply.arr_home->pvp_flag;
    SetHomeData(reply.arr_home);
    PM()->ReSetReqPartsMyShip();
    RebuildShip(*PM());
    const bool push = server->nx_basic->is_push_on > 0;
    PublicFunc::instance()->SetUsePush(push);
    uiOption->SettingPushAlarm(push);
    EventManager::instance()->MainCheckWithData(reply.arrEvent, PublicVar::nBattleObjectid != 0);
    BlackBoxManager::instance()->SetBlackBox(reply.arrBlackBox);
    InitAllPopUp();
    PublicFunc::instance()->RefreshMyItem();
    ShowUIInfo(PM()->myShip, true);
    modalPopScrollView->SetModalPopScrollViewQuestOnly();
    RestartRoutine(&GameManager::CheckTimer);
    RefreshAroundShip(*this);
    if (PublicVar::mainCameraSize == 0) ShowWholeShip();
    AskForReview(GetCCLevel());
    ResumeStory(*this, reply);
    if (PublicVar::nBattleObjectid != 0) {
        bEndBattleAndOpenSector = true;
        return OpenSector(-1, false, false, -1);
    }
    // The story and the map need nothing of that reply, so they go on without it, too.
    const auto goOn = [this] {
        FetchSector(*this);
        EventManager::instance()->IsEventIngCheckAndNext();
    };
    const auto came = [this, goOn](ReqSubHomeOutput& rest) {
        ReceivedSubHome(rest);
        goOn();
    };
    server->ReqSubHome(IfAlive(this, came), IfAlive(this, [goOn](const DefaultMsg&) { goOn(); }));
    PopupManager::instance()->OpenEffectLoadingPopup(false, true, 0);
}

void GameManager::SetHomeData(Shared<NxHomeData> data) {
    if (!skyBox) skyBox = Object::FindAnyOf<SkyBoxMovement>(Hidden::Include);
    const Shared<NxBasic>& player = WWWS()->nx_basic;
    if (!skyBox || !player) return;
    skyBox->ChangeBg(player->id_sector);
    home = std::move(data);
    PublicVar::is_medal_pvp_able_me = home->is_medal_pvp_able_me;
    uiMainSideBtn->SetMedal(home);
}

void GameManager::ReceivedSubHome(ReqSubHomeOutput& reply) {
    if (!IsOpen(uiSector)) ShowDeliveries(*this, reply.arrColonyMail);
    GuildManager::instance()->SetRaidReward(reply.is_raid_reward);
    homeNotice = reply.homeNotice;
    CheckNewMark();
    if (homeNotice->is_battle_log_notice > 0) EventManager::instance()->AskForAttacks();
    uiMainSideBtn->btnColony->object->SetActive(reply.is_colony_have == 1);
    const Ref<WWWServer> server = WWWS();
    server->my_tier = reply.my_tier;
    server->my_medal = reply.medal;
    server->my_rank = reply.my_rank;
    uiMainSideBtn->SetMedal(home);
    const bool market = home->is_menu_black > 0;
    uiMain->m_btn_blackmarket->object->SetActive(market);
    if (uiSector->btnBlackMarket) uiSector->btnBlackMarket->object->SetActive(market && !uiSector->bDetailMode);
    RestartRoutine(&GameManager::CheckBlackBoxComplete, reply.is_black_box_complete_notice == 1, reply.arrServerModal);
    constexpr int firstBattles = 2, secondBattle = 7;  // a goal, and the event that follows it
    if (uiSector->object->Active() && BlackBoxManager::instance()->IsBlackBoxGoalComplete(firstBattles, 0) &&
        EventManager::instance()->IsEventIngCheck(secondBattle))
        TutorialManager::instance()->TutorialTwoBattle();
}

void GameManager::ReceivedSectorNew(ReqSectorNewOutput& reply) { SM()->SetSectorObjNew(reply); }

void GameManager::InitGameScene() {
    m_cameramoveandzoom->maxZoomRate = WidestHomeZoomRate();
    if (PublicVar::mainCameraSize != 0) Camera::Main()->size = PublicVar::mainCameraSize;
    Camera::Main()->object->SetPosition({0, 0, -10});
    if (const Ref<BattleManager> battle = BattleManager::instance()) battle->InterceptorGoPartsDestroy();
    const bool rebuilt = Guarded(*this, "1", [this] {
        if (objZZoneEff) objZZoneEff->SetActive(false);
        SoundManager::instance()->PlayBgmSoundFade("Chill");
        PM()->ReSetReqPartsMyShip();
        PM()->objMyShip->SetPosition(Vec3(0));
        RebuildShip(*PM());
        PublicFunc::instance()->RefreshMyItem();
        // The home replies still have to learn whom the battle was against; rebuilding the icons forgets it.
        const int fought = PublicVar::nBattleObjectid;
        uiSector->InitSectorIcon();
        if (IsOpen(uiSector)) PublicVar::nBattleObjectid = fought;
        ShowUIInfo(PM()->myShip, true);
        RefreshAroundShip(*this);
        ShowMyShip(false);
        constructionShip->object->SetActive(false);
    });
    if (!rebuilt) return;
    // Parts that the list of damage lacks are shown as whole by whatever goes through it next.
    FetchRepairs();
    if (IsOpen(uiSector)) return WWWS()->ReqHomeOne(IfAlive(this, &GameManager::ReceibedHomeOne));
    if (PublicVar::mainCameraSize != 0) Camera::Main()->object->SetPosition(PublicVar::v3MainCameraPos);
    PopupManager::instance()->OpenEffectLoadingPopup(false, true, 0);
    if (GuildManager::instance()->bRaidBattle) LeaveRaidAfterBattle(*this);
    else OpenLogbook(kBattleLogTab);
}

void GameManager::ReceibedHomeOne(ReqHomeOneOutput& reply) {
    Guarded(*this, "2", [&] {
        RestoreCamera(*reply.arr_home);
        SetHomeData(reply.arr_home);
        PublicVar::myPvpFlag = reply.arr_home->pvp_flag;
        EventManager::instance()->MainCheckWithData(reply.arrEvent, PublicVar::nBattleObjectid != 0);
        BlackBoxManager::instance()->SetBlackBox(reply.arrBlackBox);
        BlackBoxManager::instance()->CheckTwoBattleStart(reply.arrEvent, reply.arrBlackBox);
        modalPopScrollView->SetModalPopScrollViewQuestOnly();
        RestartRoutine(&GameManager::CheckTimer);
        ResumeStory(*this, reply);
        const auto goOnWithout = [this](const DefaultMsg&) {
            PublicVar::nBattleObjectid = 0;
            UncoverAfterBattle(*this);
        };
        WWWS()->ReqSubHome(IfAlive(this, &GameManager::ReceibedSubHome2), IfAlive(this, goOnWithout));
    });
}

void GameManager::ReceibedSubHome2(ReqSubHomeOutput& reply) {
    const bool applied = Guarded(*this, "3", [&] {
        ReceivedSubHome(reply);
        FetchSector(*this);
        EventManager::instance()->IsEventIngCheckAndNext();
        EventManager::instance()->CEnterPlace(EPLACE::Sector);
        CheckChangePvpFlag();
        // The pig attacks out of nowhere. If it has won, it is on the map from now on.
        const Shared<SectorObject>& foe = SM()->battleObject;
        if ((foe && foe->pvp_flag == NAMED_noisy_pig) || SM()->bMissionEnded) SM()->ReqSectorRefreshQuest();
        if (std::exchange(PublicVar::nBattleObjectid, 0) != NAMED_archives) return;
        bEndBattleAndOpenSector = true;
        uiSector->ForcedSectorIcon(NAMED_archives);
    });
    if (applied) UncoverAfterBattle(*this);
}
