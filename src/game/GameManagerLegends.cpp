// The player's place among the legends and the part that it earns her, and where the Collector trades.
#include "base/construction/UIUpgradePanel.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Random.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Rules.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"

namespace {

constexpr const char *kCollectorTimeKey = "COLLECTORTIME", *kCollectorSectorKey = "COLLECTORSECTOR";
constexpr int kCollectorStaySeconds = 600;
constexpr int kCollectorSectors = 7;

// Both keys end in the player's id. The first holds 1 until she has built a legend's part, the second her last rank.
constexpr const char *kFirstLegendKey = "KEY_PVPFLAG_FIRST_", *kLegendRankKey = "KEY_PVPFLAG_";
constexpr int kNoLegendRank = 1000;
constexpr int kDialogueFirstLegend = 136, kDialogueLegendLost = 154, kDialogueLegendAgain = 156;

std::string OwnLegendKey(const char* key) { return Concat(key, WWWServer::instance()->id_user); }

// Older versions kept the value under the player's name.
int ReadLegendValue(const char* key, int missing) {
    const std::string oldKey = key + WWWServer::instance()->GetUserName();
    const int old = Preferences::GetInt(oldKey, missing);
    if (old != missing && oldKey != OwnLegendKey(key)) {
        Preferences::SetInt(OwnLegendKey(key), old);
        Preferences::SetInt(oldKey, missing);
        Preferences::Save();
    }
    return Preferences::GetInt(OwnLegendKey(key), missing);
}

void StoreLegendRank(int rank) {
    Preferences::SetInt(OwnLegendKey(kLegendRankKey), rank != 0 ? rank : kNoLegendRank);
    Preferences::Save();
}

// At its end the map closes. A dialogue that the tables lack ends at once.
void PlayLegendDialogue(GameManager& game, int pack) {
    List<Shared<LUTDialog>> lines;
    for (const Shared<LUTDialog>& row : DialogLines(pack)) {
        lines.push_back(Make<LUTDialog>(*row));
        if (pack == kDialogueLegendAgain) lines.back()->dialog_text = Concat("STRKEY#REOPTAIONLEGEND", lines.size());
    }
    const auto goHome = [&game](int, int) { game.StartRoutine(&GameManager::CoOnBack); };
    PopupManager::instance()->OpenDialogPopup(lines, IfAlive(&game, goHome), false);
}

List<Shared<Parts>> LegendParts(const PartsManager& ships) {
    List<Shared<Parts>> found;
    for (const Shared<Parts>& record : ships.listReqPartsMyShip)
        if (kLegendParts.Has(record->kind_parts)) found.push_back(record);
    return found;
}

// They make room for the next one. The server keeps them until that is built, and so do the records.
void HideLegendParts(PartsManager& ships) {
    for (const Shared<Parts>& record : LegendParts(ships)) {
        ships.DelParts(ships.GetPartsController(record->id_parts, *ships.myShip));
        ships.myShip->listCargo.Remove(record);
    }
}

void RemoveLegendParts(PartsManager& ships) {
    HideLegendParts(ships);
    for (const Shared<Parts>& record : LegendParts(ships)) ships.DelReqPartsMyShip(*record);
}

}  // namespace

bool GameManager::CheckChangePvpFlag() {
    const bool first = ReadLegendValue(kFirstLegendKey, 1) == 1;
    const int before = rm->preRanking = ReadLegendValue(kLegendRankKey, kNoLegendRank);
    if (bPlayLegendPartsCreateAnimation) return false;

    const int rank = home->pvp_flag, earned = Rules::LegendKind(rank);
    if (earned != 0 && rank < before && IsOnTop(uiSector) && !PM()->CheckAlreadyConstructParts(earned)) {
        HideLegendParts(*PM());
        bPlayLegendPartsCreateAnimation = true;
        PlayLegendDialogue(*this, first ? kDialogueFirstLegend : kDialogueLegendAgain);
        return true;  // the rank is stored once the part stands
    }
    StoreLegendRank(rank);
    if (rank != 0 || Rules::LegendKind(before) == 0) return false;
    PlayLegendDialogue(*this, kDialogueLegendLost);
    return true;
}

void GameManager::OfferLegendParts() {
    const int kind = Rules::LegendKind(home->pvp_flag);
    // Whoever has lost her new rank again, on the way home or in the next battle, still has the part of the old one.
    const bool owned = std::ranges::count(LegendParts(*PM()), kind, &Parts::kind_parts) > 0;
    const Shared<GeneralLUTParts> row = kind != 0 && !owned ? WWWS()->GetGeneralParts(kind, 1) : nullptr;
    bPlayLegendPartsCreateAnimation = row != nullptr;
    if (!row) return;
    HideLegendParts(*PM());
    PM()->tempShopLut = row;
    PlaceShopParts(&GameManager::OnLegendShipOk, false);
}

void GameManager::OnLegendShipOk() {
    if (!PM()->tempShopPartscontroller) return;
    const Parts& record = *PM()->tempShopPartscontroller->dataParts;
    // She gets her old part back. This one is offered again when she next comes home.
    const auto refused = [this](const DefaultMsg&) {
        OnCancelParts();
        RebuildHomeShip();
    };
    WWWS()->DoLegendPartsConstruct(record.kind_parts, record.x, record.y,
                                   IfAlive(this, &GameManager::ReveivedLegendPartsConstruct), IfAlive(this, refused));
}

void GameManager::ReveivedLegendPartsConstruct(LegendPartsConstructOutput& reply) {
    SoundManager::instance()->PlaySoundPartsConstruct();
    if (home->pvp_flag != 0) Preferences::SetInt(OwnLegendKey(kFirstLegendKey), 0);
    StoreLegendRank(home->pvp_flag);
    bPlayLegendPartsCreateAnimation = false;

    Parts told;
    Utills::DuckCopyShallow(told, reply);
    told.is_complete = 1;
    RemoveLegendParts(*PM());
    const Ref<PartsController> part = AdoptShopParts(told);
    if (reply.level == 1) BlackBoxManager::instance()->PartsConstruct(reply.kind_parts);
    PM()->myShip->CheckLegendParts(PublicVar::myPvpFlag);
    RefreshStocksAndGauges();
    if (uiUpgrade->object->Active()) uiUpgrade->ShowUpgradeButton();
    if (part) PopupManager::instance()->OpenLevelUpPopup(part, {});
}

bool GameManager::CheckChangeCollectorTime() {
    if (!PublicVar::bShowWorldQuest) {
        collector_sector = -1;
        return false;
    }
    collector_time = Preferences::GetInt(kCollectorTimeKey);
    collector_sector = Preferences::GetInt(kCollectorSectorKey);
    // Settings hold 32 bits, which cut the time from 2038 on. The difference is right all the same.
    const int stayed = static_cast<int>(Utills::GetTimeStamp() - collector_time);
    const bool clockWasSetBack = stayed < 0;
    if (!clockWasSetBack && stayed <= kCollectorStaySeconds) return false;
    const bool first = collector_time == 0;
    SetCollectorSector();
    return !first;
}

void GameManager::SetCollectorSector() {
    collector_time = static_cast<int>(Utills::GetTimeStamp());
    collector_sector = Random::Range(1, kCollectorSectors + 1);
    Preferences::SetInt(kCollectorTimeKey, collector_time);
    Preferences::SetInt(kCollectorSectorKey, collector_sector);
    Preferences::Save();
}
