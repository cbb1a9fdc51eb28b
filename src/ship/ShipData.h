// One ship at run time: the player's, at home and in battle, the enemy's or a legend ship. Its parts stand below the
// ship's object; what it knows of them are references, so that whoever takes a part off destroys its object too.
//
// Sources: ShipData.cpp (grid, sums, what is left of it), ShipDataExtent.cpp, ShipDataBonuses.cpp.
#pragma once

#include <ranges>

#include "shared/Records.h"

class FlareShield;
class InterceptorController;
class NightingaleController;
class PartsController;
class ResManager;
class SectionShield;

struct GridCell {
    int x = 0, y = 0;
};

// The cells of a ship, column by column: 0 free, an id where that part stands, the negative id where nothing may stand
// for its sake.
class BatchGrid {
public:
    BatchGrid() = default;
    BatchGrid(int width, int height) : width(width), height(height), cells(static_cast<size_t>(width * height)) {}
    int Width() const { return width; }
    int Height() const { return height; }
    bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
    int& At(int x, int y) { return cells.at(static_cast<size_t>(x * height + y)); }
    int At(int x, int y) const { return cells.at(static_cast<size_t>(x * height + y)); }
    GridCell Middle() const;                               // that of the ship's own place
    GridCell LowestOf(const PartsController& part) const;  // at its lower left, without its margin
    void Clear() { std::ranges::fill(cells, 0); }
    void Replace(int from, int to) { std::ranges::replace(cells, from, to); }

private:
    int width = 0, height = 0;
    std::vector<int> cells;
};

class ShipData {
public:
    ShipData();

    Ref<Object> objShip;
    bool bEnemy = false;
    bool bBattleInit = false;
    List<Ref<PartsController>> listParts;  // in the order in which the ship was built; some may be gone
    // Those that are still there, wrecks too.
    auto AllParts() const {
        return listParts | std::views::filter([](const Ref<PartsController>& part) { return bool{part}; }) |
               std::views::transform([](const Ref<PartsController>& part) -> PartsController& { return *part; });
    }
    List<Shared<Parts>> listCargo;
    List<Ref<InterceptorController>> listInterceptor;
    List<Ref<SectionShield>> listShield;
    List<Ref<PartsController>> listAegisShieldParts;  // those that feed the shield of the whole ship
    List<Ref<FlareShield>> listFlareShield;
    List<Ref<NightingaleController>> listNightingale;  // healers
    List<Ref<PartsController>> listAccordparts;        // in the order in which they fire
    Ref<PartsController> hangarParts, suplyPowerParts;
    Ref<Object> effPowerSuply;
    Ref<Object> m_hangar_pos;  // where interceptors take off
    Shared<Parts> commandcenterData;

    // The grid. A cell is a unit of the world; the ship's own place is the corner of the four cells in the middle.
    BatchGrid arrBatchPartsGrid;
    Vec3 v3ShipCenterPos{0};
    void InitGrid(int x, int y);

    // How far it reaches, as of the last measuring
    float shipSizeX = 0, shipSizeY = 0;
    float topObjectPosY = 0, bottomObjectPosY = 0, firstObjectPosX = 0;
    Ref<PartsController> frontParts, maxXParts, maxYParts, minXParts, minYParts;
    void GetPartsSizeAndFrontX();
    Vec2 GetLeftUpPartsPos();
    Vec2 GetRightDownPartsPos();

    // Battle
    void SetEnemy(bool benemy);
    void SetShipData(bool bEnemy, Ref<Object> objShip, Ref<Object> itcttrans);
    void SetShipDataColony(bool bEnemy, Ref<Object> objShip, Ref<Object> itcttrans);
    void FindHangar();
    void ConnectParts();  // with the shields that cover them, and with power
    // Whether its owner lets a skill part defend the ship. None for parts that have no skill.
    bool* DefenceFlag(int kind_parts);
    void NoteSkill(const Parts& record);
    void SetShield(int idx, PartsController& part, ResManager& rm);
    // Centres the parts on the ship's object and turns them as their records say; an enemy looks the other way.
    void CalculationSizeOfShip(bool enemy);
    void FlipX(PartsController& part);
    void RotateParts(PartsController& part, bool enemy);
    int totalAllTypeSp = 0, maxTotalAllTypeSp = 0, totalSectionSp = 0, maxTotalSectionSp = 0;
    int64_t takenByShields = 0;  // in this battle
    int allNumItctType1 = 0, allNumItctType2 = 0, allNumItctType3 = 0, allNumItctType4 = 0;
    int pickedNumItctType1 = 0, pickedNumItctType2 = 0, pickedNumItctType3 = 0, pickedNumItctType4 = 0;
    float itctEquipAddDamagePer = 0;
    int maxhp = 0, maxsp = 0, maxdps = 0, hp = 0, sp = 0, dps = 0;  // as the battle shows them
    Ref<Object> objAccordTargetAim;
    Ref<PartsController> targetAccord;
    bool bUseConverging = false, bUseNuclear = false, bUseZzone = false, bUseWideraider = false;
    void RemoveAllItct();  // destroys its craft

    // Bonuses of the whole ship: 0.1 is 10 %
    float addLegendPartsDamage = 0, addLegendPartsHealth = 0;
    float fRaidRegiPhysical = 0, fRaidRegiEnergy = 0, fRaidRegiMulti = 0, fRaidRegiSingle = 0, fRaidRegiDamage = 0;
    float fRaidBuffHP = 0, fRaidBuffSP = 0, fRaidBuffDPS = 0;
    void InitRegi();
    void CheckLegendParts(int rank);
    // More damage and more hit points of a ship of that rank.
    static std::pair<float, float> GetLegendBonus(int rank);
    void AddLegendHp();
    void AddRaidBuff() {}  // they came with InitRegi
    // Gives the weapons in reach of the power supply its bonus.
    void CheckPowerSuplyEquip(bool bIconShow);
    // Of several power systems the one that is fitted with a supply serves the weapons.
    void NotePowerSystem(PartsController& part);
    // The power system that serves the weapons is lost. Another one that is fitted with a supply takes over.
    void CheckPowerSuplyDestroy();
    void CheckNightinGaleEffect(bool bIconShow);
    void CheckAccordPartsAndTron(Ref<Object> objAim);
    void AegisShieldEquipCheck();

    // Sums over the parts, and over the craft
    int GetPartsHp(bool battle);
    int GetPartsMaxHp();
    int GetPartsAllTypeSp();
    int GetPartsSectionSp();
    int GetPartsMaxAllTypeSp();
    int GetPartsMaxSectionSp();
    int GetPartsDps();
    int GetPartsMaxDps();
    int GetItctsHp();
    int GetItctsMaxHp();
    int GetItctsDps();
    int GetItctsMaxDps();
    void GetPopuration(int& now, int& max);

    // Whether it has lost: no part that counts is left, no craft of its own.
    bool GetBrokenAllParts();
    bool GetBrokenAllItct();

    Shared<Parts> GetCCparts();
    void ChangePainting(int id_painting);
};
