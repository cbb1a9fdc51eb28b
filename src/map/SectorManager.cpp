/*
 * Fills the lists of the sector map from server replies and gives arriving records a random drift.
 * Add puts a record both into the list of its kind and into listSectorObj, which the map draws. A
 * full load clears everything and notes the sector in loadedSector; later replies swap single
 * lists through Replace. When a refresh of players or ships fails, loadedSector falls to 0, and
 * ReqSectorRefreshQuest then asks for all lists again. Requests made here drop a reply that
 * arrives after a change of sector.
 */
#include "map/SectorManager.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Random.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "map/ObjectNames.h"
#include "map/UISector.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/ObjectKinds.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SectorReplies.h"

template struct Registered<SectorManager>;

namespace {

// Objects start in one of these cells. The rows are wider than the map, and wrap around like everything on it.
constexpr int kStartCells = 225, kStartColumns = 20, kStartCellSize = 256, kStartCellMargin = 25;
constexpr int kSlowestDrift = 2, kFastestDrift = 20;  // Map units a second.
constexpr int kPlayerRefreshSeconds = 300;

// The Archives and their guardian always start side by side.
constexpr struct {
    int id_object, pvp_flag, start;
} kPinnedStarts[] = {{1195, NAMED_archives, 3000}, {1184, NAMED_archives_guardian, 2900}};

// The searches by SameKeyAs go by the key alone, so these keys must differ from each other and
// from those of the server's records.
constexpr int kBillboardKey = 1, kBillboardId = 9'999'996, kCollectorKey = 2, kCollectorId = 9'999'995;

// The margin lies on the low side only: cell 0 gives 25 to 256, cell 1 gives 281 to 512.
int StartInCell(int cell) {
    return Random::Range(cell * kStartCellSize + kStartCellMargin, (cell + 1) * kStartCellSize + 1);
}

// Gives null when nothing fits. It looks into each record without a null check, which works
// because Add lets no null into the lists.
template <class Fits>
Shared<SectorObject> FirstObject(const SectorManager::Objects& objects, const Fits& fits) {
    const auto found = std::ranges::find_if(objects, [&](const Shared<SectorObject>& obj) { return fits(*obj); });
    return found == objects.end() ? nullptr : *found;
}

// Copies the key, so the test stays usable after the record itself has changed or gone.
auto SameKeyAs(const SectorObject& wanted) {
    return [key = wanted.id_sector_object](const SectorObject& obj) { return obj.id_sector_object == key; };
}

// Type and id must both match; a record of another type with the same id does not count.
bool HoldsPlayer(const SectorManager::Objects& objects, int id_object) {
    return FirstObject(objects, [id_object](const SectorObject& obj) {
               return obj.object_type == OBJ_player && obj.id_object == id_object;
           }) != nullptr;
}

// The player may be looking at it, or be about to tap it.
void KeepCourse(SectorObject& obj, const SectorObject& before) {
    // Only the course is taken over. Name, level and all else stay as the new record brought them.
    obj.first_x = before.first_x;
    obj.first_y = before.first_y;
    obj.speed = before.speed;
    obj.angle = before.angle;
}

// Empty while there is no game manager, so the lists can be filled before any screen exists.
Ref<UISector> SectorScreen() { return GameManager::IsCreate() ? GameManager::instance()->uiSector : Ref<UISector>(); }

// All that the lists hold. They may be out of date when an answer got lost.
void ShowMap() {
    const Ref<UISector> screen = SectorScreen();
    if (!screen) return;
    screen->InitSectorIcon(true);
    screen->StartMoveSectorObject();
}

// For lists that may come after she has flown on. Then the map has had those of the new sector.
std::function<void(ReqSectorNewOutput&)> UnlessFlownOn(
    SectorManager* map, std::function<void(SectorManager*, const ReqSectorNewOutput&)> take) {
    // Called once when the request is made and again when the reply comes; the reply is taken only
    // if both calls name the same sector.
    const auto sector = [] { return WWWServer::instance()->nx_basic->id_sector; };
    return IfAlive(map, [map, take = std::move(take), sector, asked = sector()](const ReqSectorNewOutput& reply) {
        if (sector() == asked) take(map, reply);
    });
}

}  // namespace

// The billboard, the collector's shop, the selection and the battle object are held apart from
// these lists and stay set.
void SectorManager::AllClearList() {
    for (Objects* list :
         {&listSectorObj, &listUser, &listNpc, &listMon, &listDeath, &listQuest, &listColony, &listEvent})
        list->clear();
    loadedSector = 0;
}

// Everything flies roughly to the left or to the right.
Shared<SectorObject> SectorManager::SetSectorObject(Shared<SectorObject> obj) {
    // The cell number splits into column and row: cell 47 is column 7 in row 2, so x starts at
    // 1817 or more and y at 537 or more.
    const int cell = Random::Range(0, kStartCells);
    obj->first_x = StartInCell(cell % kStartColumns);
    obj->first_y = StartInCell(cell / kStartColumns);
    obj->speed = Random::Range(kSlowestDrift, kFastestDrift + 1);
    // 135 to 225 degrees is leftwards within 45 degrees. Half of the objects get 180 more: 200
    // then becomes 380 and wraps to 20, which is to the right.
    const int leftwards = 135 + Random::Range(0, 91);
    obj->angle = (leftwards + 180 * Random::Range(0, 2)) % 360;
    // Comes after the random choice to overrule it. Both pinned objects get the same speed and
    // heading, so they keep their distance while they drift.
    for (const auto& pinned : kPinnedStarts) {
        if (obj->id_object != pinned.id_object || obj->pvp_flag != pinned.pvp_flag) continue;
        obj->first_x = obj->first_y = pinned.start;
        obj->speed = kSlowestDrift;
        obj->angle = 0;
    }
    // Has to stay last, when start, speed and heading are settled.
    obj->GetTimeSet();
    return obj;
}

void SectorManager::Add(Objects& kindList, const Objects& sent, const Skip& skip) {
    for (const Shared<SectorObject>& obj : sent) {
        // The test runs just before each record is added, so it also sees those added earlier from
        // the same reply. That is how the first of two equals stays and the second is left out.
        if (!obj || (skip && skip(*obj))) continue;
        listSectorObj.push_back(SetSectorObject(obj));
        kindList.push_back(obj);
    }
}

void SectorManager::Replace(Objects& kindList, const Objects& sent, const Skip& skip) {
    // An absent list means that the reply says nothing about this kind. A list that is present but
    // empty does clear the kind.
    if (sent.Absent()) return;
    const Objects before = std::exchange(kindList, {});
    // The old records must leave the map before Add runs, or the skip tests would find them and
    // reject their own successors.
    for (const Shared<SectorObject>& old : before) listSectorObj.Remove(old);
    Add(kindList, sent, skip);
    // Add has just given all of them a random course. Those whose key was there before get their
    // old one back, so they don't jump on the map.
    for (const Shared<SectorObject>& obj : kindList)
        if (const Shared<SectorObject> old = FirstObject(before, SameKeyAs(*obj))) KeepCourse(*obj, *old);
}

// Takes a copy, so the caller may go on changing its record for the next object. The result is in
// no list of a kind, and no refresh takes it away.
Shared<SectorObject> SectorManager::AddOwnObject(SectorObject obj) {
    obj.object_level = obj.sub_type = 1;
    listSectorObj.push_back(SetSectorObject(Make<SectorObject>(std::move(obj))));
    return listSectorObj.back();
}

// Counts as second only if listNpc already holds a ship with that id, so it depends on Add filling
// the list one by one.
bool SectorManager::IsSecondCaptain(const SectorObject& npc) const {
    return IsCaptainsShip(npc.sub_type) &&
           FirstObject(listNpc, [&](const SectorObject& other) { return other.id_object == npc.id_object; });
}

void SectorManager::SetSectorObjNew(const ReqSectorNewOutput& reply) {
    AllClearList();
    loadedSector = WWWServer::instance()->nx_basic->id_sector;
    Add(listUser, reply.arr_user);
    Add(listNpc, reply.arr_npc, [this](const SectorObject& npc) { return IsSecondCaptain(npc); });
    Add(listMon, reply.arr_mob);
    // Needs listUser to be filled already: a player who is flying here is not shown as a wreck
    // too.
    Add(listDeath, reply.arr_death, [this](const SectorObject& ship) {
        return ship.object_type == OBJ_player && HoldsPlayer(listUser, ship.id_object);
    });
    Add(listQuest, reply.arr_quest);
    Add(listColony, reply.arr_colony);
    Add(listEvent, reply.arr_event);

    SectorObject own;
    own.id_sector_object = kBillboardKey;
    own.id_object = kBillboardId;
    own.object_type = OBJ_named;
    own.object_name = Localized("STRKEY#BILLBOARD");
    own.pvp_flag = NAMED_billboard;
    billboard = AddOwnObject(own);
    // The shop appears only in the sector stored under this key. Elsewhere the map gets the
    // billboard alone.
    if (Preferences::GetInt("COLLECTORSECTOR") == loadedSector) {
        own.id_sector_object = kCollectorKey;
        own.id_object = kCollectorId;
        own.object_type = OBJ_collector;
        own.object_name = Localized("STRKEY#COLLECTOREXCHANGE");
        own.pvp_flag = NAMED_collector;
        collectorshop = AddOwnObject(own);
    }
    // A full load brings the players too, so their next refresh is counted from here.
    lastSendTime = Utills::GetTimeStamp();
    ShowMap();
}

void SectorManager::CheckReqSectorUseerObject() {
    if (!GameManager::IsCreate() || Utills::GetTimeStamp() - lastSendTime <= kPlayerRefreshSeconds) return;
    // Set before the answer is there, so that repeated calls don't send the request again while it
    // is under way.
    lastSendTime = Utills::GetTimeStamp();
    ReqSectorRefreshUserDeath();
}

void SectorManager::ReqSectorRefreshUserDeath() {
    WWWServer::instance()->ReqSectorRefreshUserDeath(mySectorID, UnlessFlownOn(this, &SectorManager::ReceivedPlayers),
                                                     ForgettingLists());
}

void SectorManager::ChangeNPCMONwhenCCLvup() {
    WWWServer::instance()->ReqSectorRefreshNPCMON(
        mySectorID, UnlessFlownOn(this, &SectorManager::ReceivedShipsAndMonsters), ForgettingLists());
}

// The server may have put others in the place of those that the map shows, so the next opening asks for all of them.
std::function<void(const DefaultMsg&)> SectorManager::ForgettingLists() {
    return IfAlive(this, [this](const DefaultMsg&) { loadedSector = 0; });
}

void SectorManager::ReqSectorRefreshQuest() {
    const Ref<WWWServer> server = WWWServer::instance();
    // The flag is taken down when asking and put back on refusal. The |= also keeps a mission's
    // end that was noted in the meantime.
    const auto refused = IfAlive(this, [this, ended = std::exchange(bMissionEnded, false)](const DefaultMsg&) {
        bMissionEnded |= ended;
        if (!PublicFunc::instance()->IsBattleIng()) ShowMap();  // It would forget whom she fights.
    });
    if (loadedSector != server->nx_basic->id_sector)  // A list never came, so all of them are due.
        return server->ReqSectorNew(UnlessFlownOn(this, &SectorManager::SetSectorObjNew), refused);
    server->ReqSectorRefreshQuest(server->nx_basic->id_sector, UnlessFlownOn(this, &SectorManager::ReceivedQuests),
                                  refused);
}

void SectorManager::ReceivedPlayers(const ReqSectorNewOutput& reply) {
    // Replace has already taken the old players off the map. A match is therefore someone whom
    // this reply, a battle or another list, such as that of the dead, has put there.
    Replace(listUser, reply.arr_user,
            [this](const SectorObject& player) { return HoldsPlayer(listSectorObj, player.id_object); });
    Replace(listDeath, reply.arr_death);
    Replace(listColony, reply.arr_colony);
    Replace(listEvent, reply.arr_event);
    ShowMap();
}

void SectorManager::ReceivedShipsAndMonsters(const ReqSectorNewOutput& reply) {
    Replace(listNpc, reply.arr_npc, [this](const SectorObject& npc) { return IsSecondCaptain(npc); });
    Replace(listMon, reply.arr_mob);
    Replace(listEvent, reply.arr_event);
    ShowMap();
}

void SectorManager::ReceivedQuests(const ReqSectorNewOutput& reply) {
    // Of several quest objects with the same flag only the first is kept, and none if another kind
    // already shows it. Flag 0 marks nothing special and may repeat.
    Replace(listQuest, reply.arr_quest, [this](const SectorObject& quest) {
        return quest.pvp_flag != 0 &&
               FirstObject(listSectorObj, [&](const SectorObject& other) { return other.pvp_flag == quest.pvp_flag; });
    });
    Replace(listColony, reply.arr_colony);
    ShowMap();
}

// Without a match the pointer is null, which is in neither list, so nothing is removed.
void SectorManager::RemoveFirstQuest(const Skip& fits) {
    const Shared<SectorObject> quest = FirstObject(listQuest, fits);
    listQuest.Remove(quest);
    listSectorObj.Remove(quest);
}

void SectorManager::EndBattleSectorObject(const NewResultPvpOutput* output, bool bwin) {
    if (!battleObject) return;
    // Compares keys instead of pointers, since a refresh during the battle may have put a new
    // record in place of the one that was fought.
    const auto fought = SameKeyAs(*battleObject);
    // At the Archives the player fights their guardian; they themselves stay where they are.
    const bool archives = battleObject->pvp_flag == NAMED_archives;
    if (archives && bwin)
        RemoveFirstQuest([](const SectorObject& quest) { return quest.pvp_flag == NAMED_archives_guardian; });
    if (battleObject->object_type == OBJ_event) {
        // An event's ship stays on the map whatever the outcome and only gets a new course. The
        // search runs from the back, so the last ship with this key is the one that moves.
        const auto last = std::find_if(listEvent.rbegin(), listEvent.rend(),
                                       [&](const Shared<SectorObject>& ship) { return fought(*ship); });
        if (last != listEvent.rend()) SetSectorObject(*last);
        return;
    }
    // Win or lose, a computer ship flies off on a new course. If the result brings arrivals, it is
    // taken off below.
    if (!archives && battleObject->object_type == OBJ_npc) SetSectorObject(battleObject);
    if (!archives && bwin) RemoveFirstQuest(fought);
    // Without arrivals the object stays, unless it was a quest that has just been removed.
    if (!output || (output->user_object.Absent() && output->npc_object.Absent() && output->mob_object.Absent())) return;

    if (!archives) listSectorObj.Remove(FirstObject(listSectorObj, fought));
    // Add wants a list of a kind, but this one is thrown away. The arrivals live in listSectorObj
    // alone, where they outlast the refreshes until the next full load.
    Objects inNoList;
    for (const Objects* arrivals : {&output->user_object, &output->npc_object, &output->mob_object})
        Add(inNoList, *arrivals);
}

// The pointer comes by value, which keeps the record alive while the lists let go of it.
void SectorManager::RemoveSectorObject(Shared<SectorObject> obj) {
    for (Objects* list :
         {&listSectorObj, &listUser, &listNpc, &listMon, &listDeath, &listQuest, &listColony, &listEvent})
        list->Remove(obj);
}

// Goes by the key, so the answer stays right when a refresh has replaced the record during the
// battle.
int SectorManager::IsQuestSectorObject() { return battleObject && FirstObject(listQuest, SameKeyAs(*battleObject)); }

int SectorManager::IsEventSectorObject() { return battleObject && FirstObject(listEvent, SameKeyAs(*battleObject)); }

void SectorManager::InitBillboard() {
    // Before the first full load there is nothing to rename.
    if (!billboard) return;
    billboard->object_name = Localized("STRKEY#BILLBOARD");
    if (collectorshop) collectorshop->object_name = Localized("STRKEY#COLLECTOREXCHANGE");
    if (const Ref<UISector> screen = SectorScreen()) screen->InitSectorIcon();  // It names all others anew.
}

std::string SectorManager::GetObjectName(const Shared<SectorObject>& obj) {
    if (!obj) return "UNKNOWN";
    // Must come before TitleOf, which reads the record that this call may fill in.
    CompleteObject(*obj);
    return TitleOf(*obj);
}
