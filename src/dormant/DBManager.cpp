/*
 * Fills the game's own tables from JSON assets when the singleton is created, and keeps one player
 * record in a file of the documents folder. Each table folder is read file by file; the rows are
 * then joined into one flat list per table. SaveData2 writes the record as plain JSON and
 * LoadData2 reads that form back, while LoadData expects the file of the same name to be
 * enciphered with the 32-character key.
 */
#include "dormant/DBManager.h"

#include "engine/basics/Random.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Crypto.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Json.h"
#include "shared/Settings.h"

template struct Registered<DBManager>;

namespace {

constexpr const char* kDataFile = "gamedata.dt";
constexpr int kLeastReward = 30, kRewardLimit = 60;  // the limit is never reached

// A file that can't be parsed is logged and skipped, so the result may be shorter than the folder
// and a position in it is no file number.
template <class Row>
List<AssetList<Row>> ReadLists(const std::string& folder) {
    List<AssetList<Row>> lists;
    for (const std::string& name : Assets::List(folder)) {
        AssetList<Row> list;
        if (FromJson(Assets::Read(name).value_or(""), list)) lists.push_back(std::move(list));
        else Log::Error(name, " can't be read.");
    }
    return lists;
}

template <class Row>
void Gather(const List<AssetList<Row>>& lists, List<Row>& rows) {
    for (const AssetList<Row>& list : lists) rows.insert(rows.end(), list.list.begin(), list.list.end());
}

// The guard looks at the lists, not the rows. Gather appends, so a second pass without it would
// double every row. A folder that gave nothing is read again on the next call.
template <class Row>
void LoadOnce(const std::string& folder, List<AssetList<Row>>& lists, List<Row>& rows) {
    if (!lists.empty()) return;
    lists = ReadLists<Row>(folder);
    Gather(lists, rows);
}

// substr stops at the end of the setting, so a shorter file_key gives a shorter key and no
// exception.
std::string Key(size_t length) { return Settings::Get().file_key.substr(0, length); }

}  // namespace

std::string RepairShip::Text() const {
    return Concat("lv = ", lv, "\ncount = ", count, "\nupgradecost = ", upgradecost);
}

std::string UserData::Text() const {
    const auto answer = [](bool yes) { return yes ? "True" : "False"; };
    return Concat("[UserData]\nid = 0\ncorelv = ", corelv, "\nfood = ", food, "\niron = ", iron, "\ncore = ", core,
                  "\nuranium = ", uranium, "\nbuilding_ship_lv = ", building_ship_lv,
                  "\nrepair_ship_lv = ", repair_ship_lv, "\ncostume_skin = ", costume_skin_id,
                  "\ncaptain_id = ", captain_id, "\nitctpart_build_yn = ", answer(itctpart_build_yn),
                  "\nhangar_build_yn = ", answer(hangar_build_yn));
}

void DBManager::LoadLUTData() {
    LoadOnce("Data/LUTParts", listPartsList, m_allParts);
    LoadOnce("Data/LUTItct", listInterceptorList, m_allInterceptor);
    LoadOnce("Data/LUTMissile", listMissileList, m_allMissile);
    // The lists of the single files aren't kept for ships, so the flat list is its own guard. Two
    // files of three rows give six rows here.
    if (m_repairships.empty()) Gather(ReadLists<RepairShip>("Data/RepairShip"), m_repairships);
    if (m_buildingships.empty()) Gather(ReadLists<BuildingShip>("Data/BuildingShip"), m_buildingships);
}

std::string DBManager::GetPath() { return (Documents::Folder() / kDataFile).string(); }

bool DBManager::SaveData2() { return Documents::Write(kDataFile, ToJson(m_userdata)); }

bool DBManager::LoadData() {
    const Bytes file = Documents::Read(kDataFile);
    // The old record goes before the file is checked, so a missing file also leaves a new one.
    m_userdata = {};
    if (!file) return false;
    const Bytes plain = decryptAES256(*file);
    if (plain && FromJson(*plain, m_userdata)) return true;
    // Drops whatever a failed parse has already filled in.
    m_userdata = {};
    Log::Error(kDataFile, " can't be read.");
    return false;
}

bool DBManager::LoadData2() {
    const Bytes file = Documents::Read(kDataFile);
    if (!file) return false;
    // Parsed into a local first, so a failure leaves m_userdata untouched.
    UserData read;
    if (!FromJson(*file, read)) {
        Log::Error(kDataFile, " can't be read.");
        return false;
    }
    m_userdata = std::move(read);
    return true;
}

DBManager::Bytes DBManager::encryptAES128(std::string_view bytes) { return Crypto::Encrypt(bytes, Key(16), Key(16)); }
DBManager::Bytes DBManager::decryptAES128(std::string_view bytes) { return Crypto::Decrypt(bytes, Key(16), Key(16)); }
// Both key sizes pass the same first 16 characters as the last argument; only the key grows to 32.
// Text must be deciphered with the size it was enciphered with.
DBManager::Bytes DBManager::encryptAES256(std::string_view bytes) { return Crypto::Encrypt(bytes, Key(32), Key(16)); }
DBManager::Bytes DBManager::decryptAES256(std::string_view bytes) { return Crypto::Decrypt(bytes, Key(32), Key(16)); }
DBManager::Bytes DBManager::encryptSHA256(std::string_view bytes) { return Crypto::Sha256(bytes); }

// Overwrites all four arguments with separate draws, each from 30 to 59.
void DBManager::GetRewald(int& food, int& iron, int& core, int& uranium) {
    for (int* reward : {&food, &iron, &core, &uranium}) *reward = Random::Range(kLeastReward, kRewardLimit);
}
