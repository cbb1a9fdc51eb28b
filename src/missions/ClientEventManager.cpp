/*
 * Plays the story's scripted scenes on request and tells the requester when a scene is over.
 * StartClientEvent stores the callback in del and picks the scene. Scenes with talk go on through
 * OpenDialog to EndDialog, where the number of the closed dialogue pack decides what follows, and
 * End runs the callback. The black market's arrival takes the longest path: notice, flight clip,
 * callbacks from the clip, dialogue, then the home view is put back. There is a single del, so a
 * scene must end before the next one starts if its own callback is to run.
 */
#include "missions/ClientEventManager.h"

#include "boot/sound/SoundManager.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/Camera.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/universe/UIUniverse.h"
#include "market/UIBlackMarketPanel.h"
#include "missions/BlackMarketShipMoveEvent.h"
#include "missions/EventManager.h"
#include "missions/tutorial/TutorialTouchEffectPopup.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/ObjectKinds.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "weapons/SkyBoxMovement.h"

template struct Registered<ClientEventManager>;

namespace {

// The numbers are the id_client_event values that callers pass in, so they must stay put. Counting
// goes on from 3, which makes NoisyPig 4 and Record 10. A number without a case, such as 2, starts
// nothing and doesn't call back.
enum class EClientEvent {
    BlackMarketArrives = 1,
    WantedList = 3,
    NoisyPig,
    ArchivesGuardian,
    EdenIsland,
    BattleGoesOn,
    ArchivesVanish,
    UniverseOpens,
    Record
};

// Dialogue packs that this class opens. Each needs a case in EndDialog, because a pack unknown
// there ends without the callback and its event stays pending.
constexpr int kArrivalTalk = 3, kNoisyPigTalk = 25, kArchivesTalk = 29, kEdenIslandTalk = 44;
// An id_lut_event from the event table, looked up among EventManager's pending events. It is a
// different numbering from EClientEvent, where 7 is BattleGoesOn.
constexpr int kArrivalEvent = 7;
constexpr float kArrivalFadeSeconds = 0.5f;
constexpr Vec2 kHomeViewPlace{-1, -3};
constexpr float kHomeViewSize = 22.5f, kHomeSkyAngle = 40;
constexpr Vec2 kUniverseKeyPlace{81, 50};
constexpr const char* kTouchGuideTemplate = "Prefabs/Pop/TutorialTouchEffectPop";

// While this image is active at home outside a battle, EventManager takes the screen for busy and
// holds its own dialogues back, so a block left on would stall those too.
void BlockTouchesForScene(bool block) {
    if (GameManager::IsCreate()) GameManager::instance()->objCantTouchImage->SetActive(block);
}

void NoteAttackOnItsWay(bool onItsWay) {
    if (GameManager::IsCreate()) GameManager::instance()->bAttackOnItsWay = onItsWay;
}

// The ship's named id travels in pvp_flag. Nothing sets id_sector_object here, so it keeps its
// default.
Shared<SectorObject> StoryShipObject(int idNamed) {
    const Shared<SectorObject> ship = Make<SectorObject>();
    ship->object_type = OBJ_npc;
    ship->pvp_flag = idNamed;
    return ship;
}

}  // namespace

// A tutorial_step of -1 means that no tutorial runs. Without a GameManager or its home data the
// answer is false, so scenes are not held back then.
bool ClientEventManager::AreSkipped() {
    return GameManager::IsCreate() && GameManager::instance()->home &&
           GameManager::instance()->home->tutorial_step != -1;
}

void ClientEventManager::StartClientEvent(int id_event, int id_client_event, ClientEventEndDel ended) {
    if (AreSkipped()) return;
    // Stored before the scene is chosen, since some scenes end within this very call and End reads
    // it.
    del = std::move(ended);
    const Ref<GameManager> game = GameManager::IsCreate() ? GameManager::instance() : Ref<GameManager>();
    switch (static_cast<EClientEvent>(id_client_event)) {
        case EClientEvent::BlackMarketArrives:
            if (game) AnnounceBlackMarket(id_event);
            return WWWServer::instance()->SendEventSingular("Two battle 1");
        case EClientEvent::WantedList:
            // The button can only be shown on the market panel. If another view is on top, the
            // event stays pending and can be tried again.
            if (!game || !game->IsOnTop(game->uiBlackMarket)) return;
            game->uiBlackMarket->ShowWantedBtn();
            return End(id_event);
        case EClientEvent::NoisyPig: return OpenDialog(id_event, kNoisyPigTalk);
        case EClientEvent::ArchivesGuardian:
            if (!game) return;
            BlockTouchesForScene(true);
            PopupManager::instance()->OpenNoticePopup("STRKEY#EVENT#BLOCKLAZALGUL", false);
            // The notice gets two seconds before the battle is asked for. The event itself ends at
            // once, so it doesn't depend on how the battle request turns out.
            CallLater(2, [this] { LazalgulEvent(); });
            return End(id_event);
        case EClientEvent::EdenIsland: return OpenDialog(id_event, kEdenIslandTalk);
        // The 0 does no harm to EventManager, whose callback ignores its arguments and completes
        // the event it was made for.
        case EClientEvent::BattleGoesOn: return End(0);
        case EClientEvent::ArchivesVanish:
            if (!game) return;
            game->uiSector->AncientArchivesHide();
            return OpenDialog(id_event, kArchivesTalk);
        case EClientEvent::UniverseOpens:
            if (!game) return;
            PointAtUniverse();
            // The event ends as soon as the guide is up, not when the player taps it.
            return End(id_event);
        case EClientEvent::Record: SoundManager::instance()->PlayBgmSoundFadeContinue("Record_1"); return End(id_event);
    }
}

void ClientEventManager::End(int id_event) {
    // The callback runs from a copy, because it could lead to another StartClientEvent, which
    // assigns del while the old function is still running.
    if (const ClientEventEndDel ended = del) ended(id_event);
}

void ClientEventManager::OpenDialog(int id_event, int id_dialog_pack) {
    PopupManager::instance()->OpenDialogPopup(id_event, id_dialog_pack, DialogLines(id_dialog_pack),
                                              IfAlive(this, [this](int event, int pack) { EndDialog(event, pack); }),
                                              true);
}

void ClientEventManager::EndDialog(int id_event, int id_dialog_pack) {
    switch (id_dialog_pack) {
        case kArrivalTalk: return EndBlackMarketArrival(id_event);
        case kNoisyPigTalk:
            End(id_event);
            // Replaces whatever was selected on the map. Eden Island's battle keeps an existing
            // selection, as PowerBattleStart makes a ship object only when there is none.
            SectorManager::instance()->selectSectorObj = StoryShipObject(NAMED_noisy_pig);
            return PowerBattleStart(NAMED_noisy_pig);
        case kEdenIslandTalk: End(id_event); return PowerBattleStart(NAMED_eden_island);
        case kArchivesTalk: return End(id_event);
        default: return;
    }
}

void ClientEventManager::LazalgulEvent() { PowerBattleStart(NAMED_archives_guardian); }

void ClientEventManager::PowerBattleStart(int idNamed) {
    const Ref<SectorManager> sector = SectorManager::instance();
    if (!sector->selectSectorObj) sector->selectSectorObj = StoryShipObject(idNamed);
    PartsManager::instance()->tempShipName = Localized(NameOfStoryShip(idNamed));
    // The guardian's battle is noted under the archives' own id. Other ships use the id of the
    // selected object.
    PublicVar::nBattleObjectid =
        idNamed == NAMED_archives_guardian ? NAMED_archives : sector->selectSectorObj->id_sector_object;
    sector->battleObject = sector->selectSectorObj;
    NoteAttackOnItsWay(true);
    const auto begin = [](DoNamedPowerBattleOutput& reply) {
        // The reply arrives by reference, so PartsManager is given a copy that can outlive this
        // callback.
        PartsManager::instance()->SetBattle(Make<DoNamedPowerBattleOutput>(reply));
    };
    const auto refused = [](const DefaultMsg&) {
        PublicVar::nBattleObjectid = 0;  // Else the next home reply is taken for the return from a battle.
        NoteAttackOnItsWay(false);
        // Lifts the block that the guardian's scene has set, or the home view would stay locked
        // after a refusal.
        BlockTouchesForScene(false);
    };
    WWWServer::instance()->DoNamedPowerBattle(idNamed, IfAlive(this, begin), refused);
}

void ClientEventManager::AnnounceBlackMarket(int id_event) {
    const Ref<PopupManager> popups = PopupManager::instance();
    // The flag is up from here until a second after the arrival has ended, so a repeated request
    // in between starts no second flight.
    if (popups->IsShowBlackMarket()) return;
    BlockTouchesForScene(true);
    popups->SetShowBlackmarket(true);
    popups->OpenNoticePopup("STRKEY#BLACKMARKETOPEN", false, IfAlive(this, [this, id_event](auto...) {
                                StartRoutine(&ClientEventManager::CoBlackMarketArrives, id_event);
                            }));
}

// The ship flies into the view, so the camera and its bounds stay as they are.
Routine ClientEventManager::CoBlackMarketArrives(int id_event) {
    WWWServer::instance()->SendEventSingular("Battle Quest");
    GameManager::instance()->uiMain->CloseMain([] {});
    // The clip's callbacks take no arguments, so the id waits here for CBEndMoveBlackMarket2.
    id_blackmarket_event = id_event;
    co_await Seconds(0.1f);
    GameManager::instance()->blackMarketShipMoveEvent->PlayAnimation();
}

void ClientEventManager::CBEndMoveBlackMarket() { GameManager::instance()->FadeInBlackSprite(kArrivalFadeSeconds); }

void ClientEventManager::CBEndMoveBlackMarket2() {
    OpenDialog(id_blackmarket_event, kArrivalTalk);
    BlockTouchesForScene(false);
}

void ClientEventManager::CBEndMoveBlackMarket3() { StartRoutine(&ClientEventManager::CoResetView); }

Routine ClientEventManager::CoResetView() {
    co_await Seconds(0.1f);
    BlackMarketResetFirstPos();
}

// The player may close the dialogue before the clip has reached its last moment. So the clip and
// the delayed reset are both stopped, and the view is put straight here, before the black sprite
// fades out.
void ClientEventManager::EndBlackMarketArrival(int id_event) {
    GameManager& game = *GameManager::instance();
    game.blackMarketShipMoveEvent->StopAnimation();
    StopRoutine(&ClientEventManager::CoResetView);
    BlackMarketResetFirstPos();
    game.FadeOutBlackSprite(kArrivalFadeSeconds);
    game.uiMain->ShowMain([] {});
    // Restarted rather than started, so that a wait still running from an earlier arrival can't
    // clear the flag too soon.
    RestartRoutine(&ClientEventManager::CoClearArrivalFlag);
    End(id_event);
}

Routine ClientEventManager::CoClearArrivalFlag() {
    co_await Seconds(1);
    PopupManager::instance()->SetShowBlackmarket(false);
}

bool ClientEventManager::GetCheckBlackMarketMove() {
    if (!EventManager::instance()->IsEventIngCheck(kArrivalEvent)) return false;
    BlackMarketResetFirstPos();
    return true;
}

void ClientEventManager::BlackMarketResetFirstPos() {
    // A camera move still under way would pull the camera off the place set below.
    GameManager::instance()->CancelCameraMove();
    const Ref<Camera> camera = Camera::Main();
    // Only x and y are set; z stays as it is.
    camera->object->SetPosition(Vec3(kHomeViewPlace, camera->object->Position().z));
    camera->size = kHomeViewSize;
    GameManager::instance()->skyBox->object->Get<SkyCamera>()->fieldOfView = kHomeSkyAngle;
}

void ClientEventManager::PointAtUniverse() {
    GameManager& game = *GameManager::instance();
    game.uiSector->ShowUniverseBtn();
    game.uiUniverse->SetUniverseEventEnter();
    OpenTutorialTouchEffectPopup(E_ANCHOR::LEFT_BOTTOM, kUniverseKeyPlace,
                                 [] { GameManager::instance()->uiSector->OnUniverse(); });
}

void ClientEventManager::OpenTutorialTouchEffectPopup(E_ANCHOR anchor, Vec2 offset, std::function<void()> tapped) {
    // The guide is created once and then reused, with a new anchor, offset and tap action for each
    // call.
    if (!tutorialTouchEffectPopup)
        tutorialTouchEffectPopup =
            Instantiate<TutorialTouchEffectPopup>(kTouchGuideTemplate, Object::FindTagged("PopupParent"));
    tutorialTouchEffectPopup->ShowTutorialTouchEffectPopup(anchor, offset, std::move(tapped));
}

bool ClientEventManager::IsGuiding() const { return static_cast<bool>(tutorialTouchEffectPopup); }

// Ends the effect but doesn't clear the reference, by which IsGuiding decides.
// GoneTutorialTouchEffectPopup also destroys the object, so the next guide is created afresh.
void ClientEventManager::HideTutorialTouchEffectPopup() {
    if (tutorialTouchEffectPopup) tutorialTouchEffectPopup->TutorialEffectGone();
}

void ClientEventManager::GoneTutorialTouchEffectPopup() {
    if (!tutorialTouchEffectPopup) return;
    tutorialTouchEffectPopup->TutorialEffectGone();
    tutorialTouchEffectPopup->object->Destroy();
    tutorialTouchEffectPopup = {};
}
