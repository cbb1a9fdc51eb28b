// The missiles of a battle, made while it loads and handed out in turn. One list of each kind serves both ships.
#pragma once

#include "core/MonoSingleton.h"

class Missile;

class MissilePoolManager : public MonoSingleton<MissilePoolManager> {
public:
    int missileMaxNum = 20;  // copies for each part, unless the kind has a count of its own
    OrderedMap<std::string, List<Ref<Missile>>> dicMissileList;
    OrderedMap<std::string, int> dicMissileCount;  // the index of the copy that was handed out last

    void InitMissilePoolManager();
    static std::string GetKey(int missile_kind, int missile_level);
    static std::string GetKey(const Missile& missile);
    static Ref<Missile> CopyMissile(Ref<Missile> missile, Ref<Object> trans);
    // An empty pattern adds nothing.
    void AddMissilePool(Ref<Missile> missile, Ref<Object> trans);
    void AddMissilePool(Ref<Missile> missile, int count, Ref<Object> trans);
    // The next copy, shown, even if it is still in flight; all levels share one list. Empty when there is none.
    Ref<Missile> GetMissile(int missile_kind, int missile_level);
    List<Ref<Missile>> GetListMissile(int missile_kind) const;
    void RemoveAllMissile();

    // Nothing calls these at present.
    Ref<Missile> GetMissile(const Missile& missile);
};
