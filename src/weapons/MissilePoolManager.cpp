#include "weapons/MissilePoolManager.h"

#include "engine/templates/Templates.h"
#include "weapons/Missile.h"

template struct Registered<MissilePoolManager>;

namespace {

constexpr int kPoolLevel = 1, kHighestMissileLevel = 14;

struct PoolCount {
    EKindMissile kind;
    int copies;
};
constexpr PoolCount kPoolCounts[] = {
    {Missile_parts_cannon, 2},      {Missile_parts_cerberus, 6},    {Missile_parts_spielban, 4},
    {Missile_skill_nuclear, 2},     {Missile_parts_mini_laser, 2},  {Missile_parts_laser, 2},
    {Missile_parts_energyball, 2},  {Missile_parts_electronic, 20}, {Missile_parts_wide_laser, 2},
    {Missile_parts_slow_hunter, 2}, {Missile_monster_tentacle, 2}};

}  // namespace

void MissilePoolManager::InitMissilePoolManager() {
    dicMissileList.Clear();
    dicMissileCount.Clear();
}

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
    const auto* own = std::ranges::find(kPoolCounts, missile->missile_kind, &PoolCount::kind);
    AddMissilePool(missile, own == std::end(kPoolCounts) ? missileMaxNum : own->copies, trans);
}

void MissilePoolManager::AddMissilePool(Ref<Missile> missile, int count, Ref<Object> trans) {
    if (!missile) return;
    List<Ref<Missile>>& copies = dicMissileList[GetKey(*missile)];
    for (int i = 0; i < count; ++i) copies.emplace_back(CopyMissile(missile, trans))->object->SetActive(false);
}

Ref<Missile> MissilePoolManager::GetMissile(int missile_kind, int) {
    const std::string key = GetKey(missile_kind, kPoolLevel);
    const List<Ref<Missile>>* copies = dicMissileList.Find(key);
    if (!copies) return {};
    // These two beams last so long that one in use is passed over.
    const bool skipsBusy = missile_kind == Missile_parts_wide_laser || missile_kind == Missile_parts_slow_hunter;
    int& index = dicMissileCount[key];
    for (int tried = 0; tried < copies->Count(); ++tried) {
        index = (index + 1) % copies->Count();
        const Ref<Missile> copy = (*copies)[index];
        if (skipsBusy && copy->object->Active()) continue;
        copy->object->SetActive(true);
        return copy;
    }
    return {};
}

Ref<Missile> MissilePoolManager::GetMissile(const Missile& missile) {
    return GetMissile(missile.missile_kind, missile.missile_level);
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
