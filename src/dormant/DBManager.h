// A store of its own beside the server's: values that come with the game, and a player's record in a file on this
// device. No screen needs it while there is a server.
#pragma once

#include "core/MonoSingleton.h"
#include "shared/Records.h"
#include "shared/tables/ItemRecords.h"
#include "shared/tables/PartRecords.h"

// One level of the ships that repair and build.
struct RepairShip {
    int lv = 0, count = 0, upgradecost = 0;
    std::string Text() const;  // for the log, a field on each line
    FIELDS(lv, count, upgradecost)
};
struct BuildingShip : RepairShip {};

// One file of such values; some folders hold several.
template <class Row>
struct AssetList {
    int ablelv = 1;
    List<Row> list;
    const Row& GetPartsWithLv(int lv) const {
        return list[static_cast<size_t>(lv - 1)];
    }  // throws for a level it lacks
    FIELDS(ablelv, list)
};
using PartsList = AssetList<LUTParts>;
using InterceptorList = AssetList<LUTItct>;
using MissileList = AssetList<LUTMissile>;
using RepairShipList = AssetList<RepairShip>;
using BuildingShipList = AssetList<BuildingShip>;

struct UserData {
    int corelv = 1, food = 100, iron = 100, core = 100, uranium = 100;
    int building_ship_lv = 1, repair_ship_lv = 1, costume_skin_id = 0, captain_id = 0;
    bool itctpart_build_yn = false, hangar_build_yn = false;
    std::string background_prefabs_path = "Bg1";
    List<Parts> build_parts, inventory_parts, repairing_parts;
    int win = 0, defeat = 0, draw = 0;
    int GetTotalBattle() const { return win + defeat + draw; }
    std::string Text() const;  // for the log: what the player has, without her parts
    FIELDS(corelv, food, iron, core, uranium, building_ship_lv, repair_ship_lv, costume_skin_id, captain_id,
           itctpart_build_yn, hangar_build_yn, background_prefabs_path, build_parts, inventory_parts, repairing_parts,
           win, defeat, draw)
};

class DBManager : public MonoSingleton<DBManager> {
public:
    UserData m_userdata;
    List<RepairShip> m_repairships;
    List<BuildingShip> m_buildingships;
    List<LUTParts> m_allParts;
    List<LUTItct> m_allInterceptor;
    List<LUTMissile> m_allMissile;
    List<PartsList> listPartsList;
    List<InterceptorList> listInterceptorList;
    List<MissileList> listMissileList;

    void OnCreate() override { LoadLUTData(); }
    // Loads what is not there yet.
    void LoadLUTData();

    static std::string GetPath();
    void SaveData() {}  // does nothing
    bool SaveData2();   // in the clear
    // From the enciphered form of the file, and from the clear one. False without a file, or when it can't be read: the
    // record then is a new one, or the one that was there.
    bool LoadData();
    bool LoadData2();

    // Nothing when it can't be done. The keys are the beginnings of the setting `file_key`.
    using Bytes = std::optional<std::string>;
    static Bytes encryptAES128(std::string_view bytes);
    static Bytes decryptAES128(std::string_view bytes);
    static Bytes encryptAES256(std::string_view bytes);
    static Bytes decryptAES256(std::string_view bytes);
    static Bytes encryptSHA256(std::string_view bytes);

    // What a fight brings.
    static void GetRewald(int& food, int& iron, int& core, int& uranium);
};
