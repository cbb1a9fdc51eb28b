// The player's place among the legends, and where the Collector trades.
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "engine/basics/Random.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"

namespace {

constexpr const char *kCollectorTime = "COLLECTORTIME", *kCollectorSector = "COLLECTORSECTOR";
constexpr int kCollectorStay = 600;  // seconds
constexpr int kSectors = 7;
constexpr int kNoLegend = 1000;

}  // namespace

// Notes the rank. The server decides which legend's part it earns.
bool GameManager::CheckChangePvpFlag() {
    const std::string key = Concat("KEY_PVPFLAG_", WWWS()->id_user);
    rm->preRanking = Preferences::GetInt(key, kNoLegend);
    if (bPlayLegendPartsCreateAnimation) return false;
    Preferences::SetInt(key, home->pvp_flag > 0 ? home->pvp_flag : kNoLegend);
    Preferences::Save();
    return false;
}

bool GameManager::CheckChangeCollectorTime() {
    if (!PublicVar::bShowWorldQuest) return collector_sector = -1, false;
    collector_time = Preferences::GetInt(kCollectorTime);
    collector_sector = Preferences::GetInt(kCollectorSector);
    const bool expired = Utills::GetTimeStamp() - collector_time > kCollectorStay;
    if (!expired) return false;
    const bool first = collector_time == 0;
    SetCollectorSector();
    return !first;
}

void GameManager::SetCollectorSector() {
    collector_time = Utills::GetTimeStamp();
    collector_sector = Random::Range(1, kSectors + 1);
    Preferences::SetInt(kCollectorTime, collector_time);
    Preferences::SetInt(kCollectorSector, collector_sector);
    Preferences::Save();
}

void GameManager::OfferLegendParts() {}

void GameManager::OnLegendShipOk() {}

void GameManager::ReveivedLegendPartsConstruct(LegendPartsConstructOutput&) {}
