/*
 * Keeps ready-made missile copies in lists keyed by kind and level, and hands them out in rotation
 * instead of creating one for each shot. The lists are filled from patterns with inactive copies;
 * GetMissile then moves the key's index on and activates the copy it finds there. Nothing is
 * handed back: a copy becomes free when its object is made inactive. The lists and the indices
 * share their keys and are cleared together.
 */
#include "weapons/MissilePoolManager.h"

#include "engine/templates/Templates.h"
#include "shared/parts/MissileTable.h"
#include "weapons/Missile.h"

template struct Registered<MissilePoolManager>;

namespace {

constexpr int kPoolLevel = 1, kHighestMissileLevel = 14;

}  // namespace

void MissilePoolManager::InitMissilePoolManager() {
    dicMissileList.Clear();
    dicMissileCount.Clear();
}

// Kind 12 at level 3 gives "12_3"; the separator keeps it apart from kind 1 at level 23.
std::string MissilePoolManager::GetKey(int missile_kind, int missile_level) {
    return std::to_string(missile_kind) + '_' + std::to_string(missile_level);
}

std::string MissilePoolManager::GetKey(const Missile& missile) {
    return GetKey(missile.missile_kind, missile.missile_level);
}

Ref<Missile> MissilePoolManager::CopyMissile(Ref<Missile> missile, Ref<Object> trans) {
    return Instantiate(missile, trans);
}

void MissilePoolManager::AddMissilePool(Ref<Missile> missile, Ref<Object> trans) {
    if (!missile) return;
    const int own = FindMissileKind(missile->missile_kind).copies;
    AddMissilePool(missile, own ? own : missileMaxNum, trans);
}

// Copies are appended, so two calls with 20 leave 40 under the key. The key uses the pattern's own
// level, while GetMissile looks under level 1.
void MissilePoolManager::AddMissilePool(Ref<Missile> missile, int count, Ref<Object> trans) {
    if (!missile) return;
    List<Ref<Missile>>& copies = dicMissileList[GetKey(*missile)];
    for (int i = 0; i < count; ++i) copies.emplace_back(CopyMissile(missile, trans))->object->SetActive(false);
}

Ref<Missile> MissilePoolManager::GetMissile(int missile_kind, int) {
    const std::string key = GetKey(missile_kind, kPoolLevel);
    const List<Ref<Missile>>* copies = dicMissileList.Find(key);
    if (!copies) return {};
    const bool skipsBusy = FindMissileKind(missile_kind).keepsCopy;
    int& index = dicMissileCount[key];
    // One round at most, so a list whose copies are all busy gives an empty result instead of an
    // endless search.
    for (int tried = 0; tried < copies->Count(); ++tried) {
        index = (index + 1) % copies->Count();
        const Ref<Missile> copy = (*copies)[index];
        if (skipsBusy && copy->object->Active()) continue;
        copy->object->SetActive(true);
        return copy;
    }
    return {};
}

List<Ref<Missile>> MissilePoolManager::GetListMissile(int missile_kind) const {
    List<Ref<Missile>> all;
    for (int level = 1; level <= kHighestMissileLevel; ++level)
        if (const auto* copies = dicMissileList.Find(GetKey(missile_kind, level)))
            all.insert(all.end(), copies->begin(), copies->end());
    return all;
}

void MissilePoolManager::RemoveAllMissile() {
    for (const auto& [key, copies] : dicMissileList)
        for (const Ref<Missile>& copy : copies)
            if (copy) copy->object->Destroy();
    InitMissilePoolManager();
}
