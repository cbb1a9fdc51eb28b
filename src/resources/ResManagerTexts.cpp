// Texts in the player's language. A language file holds lines such as "STRKEY#GUILD @ Guild@"; what has no "@" in it is
// a heading for whoever edits the file. The server adds lines at its end, and the last line of a key counts.
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/NumberMarks.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Files.h"
#include "engine/widgets/Label.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/Languages.h"
#include "shared/PlainText.h"
#include "shared/replies/PlayerReplies.h"

namespace {

using Dictionary = std::unordered_map<std::string, std::string>;

constexpr float kReloadAfter = 1;  // seconds after the files had to be restored

// Adds a file's texts. False at a line that has no key or no text: then the file is broken.
bool ReadTexts(std::string_view file, Dictionary& texts) {
    // The view shrinks by a line each round, and a last line without a line break is read too.
    while (!file.empty()) {
        const size_t end = file.find('\n');
        const std::string_view line = file.substr(0, end);
        file.remove_prefix(end == std::string_view::npos ? file.size() : end + 1);
        const size_t first = line.find('@');
        if (first == std::string_view::npos) continue;
        // The text runs to the second "@". If there is none, the length becomes larger than the
        // line and substr stops at its end.
        const std::string_view text = line.substr(first + 1, line.find('@', first + 1) - first - 1);
        // Both checks also protect the cuts below, which drop one character from the key's end and
        // one from the text's start. In "STRKEY#GUILD @ Guild@" the sign is at 13, so the key is
        // the first 12 characters and the text " Guild" loses its blank. Lines read before a
        // broken one stay in the dictionary.
        if (first == 0 || text.empty()) return false;
        // A blank stands on either side of the sign.
        texts[std::string(line.substr(0, first - 1))] = text.substr(1);
    }
    return true;
}

// Takes out every occurrence, and tells whether there was one.
bool Cut(std::string& text, std::string_view what) {
    if (text.find(what) == std::string::npos) return false;
    Replace(text, what, "");
    return true;
}

std::string Coloured(const char* colour, const std::string& text) {
    return Concat("<color=", colour, ">", text, "</color>");
}

// By the ship that a rank gives.
constexpr const char* kLegendPartNames[] = {nullptr, "STRKEY#PARTS#REAPER", "STRKEY#PARTS#SWORD", "STRKEY#PARTS#MARK"};

// A key may carry a mark that puts its text into another one.
struct Frame {
    // The key's own text must have a place for the framed text, since Format puts that in.
    const char *mark, *key;
};
// All the marks in a key are cut out, but only one frame is used: the last match in this order.
// The closing bracket keeps "[MD]" from matching inside "[MDS]".
constexpr Frame kFrames[] = {{"[KILL]", "STRKEY#DESTROY#OBJECT"},
                             {"[FINDNKILL]", "STRKEY#FINDNKILL"},
                             {"[ARREST]", "STRKEY#ARREST#TITLE"},
                             {"[MD]", "STRKEY#UPGRADEMODULE"},
                             {"[MDS]", "STRKEY#UPGRADEMODULESCR"}};

std::string Find(const OrderedMap<int, std::string>& keys, int id) { return keys.Contains(id) ? keys.At(id) : ""; }

}  // namespace

// By the number of the person in the dialogues, less one.
const std::array<std::string, 33> ResManager::npcNames{
    "STRKEY#CHANAME#DONDON",   "STRKEY#CHANAME#DALAS",     "STRKEY#CHANAME#ELLEN",
    "STRKEY#CHANAME#IMANI",    "STRKEY#CHANAME#SWAROVSKI", "STRKEY#CHANAME#RIX",
    "STRKEY#CHANAME#BRUNO",    "STRKEY#CHANAME#ADA",       "STRKEY#CHANAME#OOBLO",
    "STRKEY#CHANAME#PERCIVAL", "STRKEY#CHANAME#WALT",      "STRKEY#CHANAME#KENZO",
    "STRKEY#CHANAME#TILDA",    "STRKEY#CHANAME#PELL",      "STRKEY#CHANAME#GORM",
    "STRKEY#CHANAME#RUBY",     "STRKEY#CHANAME#NOX",       "STRKEY#CHANAME#GINGER",
    "STRKEY#CHANAME#BOB",      "STRKEY#CHANAME#LINDEN",    "STRKEY#CHANAME#MAUNZ",
    "STRKEY#CHANAME#VEX",      "STRKEY#CHANAME#QUILL",     "STRKEY#CHANAME#LYRA",
    "STRKEY#CHANAME#AMELIA",   "STRKEY#CHANAME#OMAR",      "",
    "STRKEY#CHANAME#MORT",     "STRKEY#CHANAME#VIOLET",    "STRKEY#CHANAME#GENERAL",
    "STRKEY#CHANAME#QUEEN",    "STRKEY#CHANAME#BRAKK",     "STRKEY#CHANAME#PARCEL"};

// Runs parallel to npcNames: index 18 is Bob in the one and his title in the other. An empty entry
// keeps the place of someone without a title, so entries must not be removed.
const std::array<std::string, 33> ResManager::npcSubNames{"STRKEY#NPCSUBNAME#CONSTRUCTIONCONTRACTOR",
                                                          "",
                                                          "STRKEY#NPCSUBNAME#BEBOP#RESEARCHDIRECTOR",
                                                          "",
                                                          "STRKEY#NPCSUBNAME#BLACKCEO",
                                                          "STRKEY#NPCSUBNAME#MERCENARY",
                                                          "STRKEY#NPCSUBNAME#MERCENARY",
                                                          "STRKEY#NPCSUBNAME#ANDROID",
                                                          "STRKEY#NPCSUBNAME#ALIEN88CREW",
                                                          "STRKEY#NPCSUBNAME#BUSINESSMAN",
                                                          "STRKEY#NPCSUBNAME#VAGABOND",
                                                          "STRKEY#NPCSUBNAME#SPACESAMURAI",
                                                          "STRKEY#NPCSUBNAME#ENGINEER",
                                                          "STRKEY#NPCSUBNAME#ZETASOLDIER",
                                                          "STRKEY#NPCSUBNAME#ZETABODYGUARD",
                                                          "STRKEY#NPCSUBNAME#BOUNTYHUNTINGBROKER",
                                                          "STRKEY#NPCSUBNAME#UNKNOWNOLDMAN",
                                                          "STRKEY#NPCSUBNAME#BOBCREW",
                                                          "STRKEY#NPCSUBNAME#BOBLEADER",
                                                          "STRKEY#NPCSUBNAME#EDENCAPTAIN",
                                                          "",
                                                          "STRKEY#NPCSUBNAME#ROGUEMERCENARY",
                                                          "STRKEY#NPCSUBNAME#SCIENTIST",
                                                          "",
                                                          "STRKEY#NPCSUBNAME#HASTELEADER",
                                                          "STRKEY#NPCSUBNAME#DALLEADER",
                                                          "",
                                                          "STRKEY#NPCSUBNAME#MESSENGEROFDEATH",
                                                          "STRKEY#NPCSUBNAME#UNKOWN",
                                                          "STRKEY#NPCSUBNAME#ZETAHEAD",
                                                          "STRKEY#NPCSUBNAME#ALIENHEAD",
                                                          "STRKEY#NPCSUBNAME#MONDOGUARD",
                                                          "STRKEY#NPCSUBNAME#PACMAN"};

// Loads the texts for the current language and can be run again, since both dictionaries are
// emptied first. Number marks and the label language are set here too, so that they change
// together with the texts.
void ResManager::InitLocal() {
    const Language& language = Language::Of(PublicFunc::instance()->GetLanguage());
    dicLocalizing.clear();
    // A missing file reads as empty, which doesn't count as broken; its texts then come from
    // builtIn. After a broken line, what was read before it stays in use until the reload.
    if (!ReadTexts(Documents::Read(language.file).value_or(""), dicLocalizing)) RestoreTexts();
    builtIn.clear();
    // English goes first so that the player's language overwrites it key by key, and a key that is
    // only in the English file still has a text.
    for (const char* file : {"EN", language.file}) ReadTexts(GetStringFromFile(Concat("Txt/", file)), builtIn);
    SetNumberMarks(language.thousands, language.decimals);
    Label::SetLanguage(language.code);
}

// The files can be damaged by whatever else runs on a phone. An empty "VERSION" makes the game ask for the server's
// additions from the beginning.
void ResManager::RestoreTexts() {
    Log::Error("A language file is broken: all are written anew.");
    // Every language is written, not just the broken one, so a later change of language also finds
    // a whole file.
    for (const Language& one : kLanguages) Documents::Write(one.file, GetStringFromFile(Concat("Txt/", one.file)));
    Documents::Write("VERSION", "");
    // The reload comes later and not from here, since this is called in the middle of InitLocal.
    // The manager must still exist when the delay is over, because the call holds its pointer.
    CallLater(kReloadAfter, [this] { InvokeInitLocal(); });
}

// The files in the documents folder can be older than the game: what they lack comes from the game's own, in English if
// need be.
const std::string* ResManager::FindText(const std::string& key) {
    // The documents come first because they can hold the server's additions. The pointer returned
    // leads into a dictionary and is good only until InitLocal clears it, so callers should copy
    // the text at once.
    for (const Dictionary* texts : {&dicLocalizing, &builtIn})
        if (const auto found = texts->find(key); found != texts->end()) return &found->second;
    return nullptr;
}

// Turns a key into a finished text: tidy the key, cut its marks, look it up, fill in the
// placeholders, then put the result into its frame. It calls itself for the ship's part name, for
// the sector's name and for the frame.
std::string ResManager::GetLocalizingStringWithKey(const std::string& asked) {
    std::string key = asked;
    // Tables may spell keys with blanks or underscores: "STRKEY_CHANAME_BOB" becomes
    // "STRKEY#CHANAME#BOB". Anything without "STRKEY" is left alone, as it may be plain text.
    if (key.find("STRKEY") != std::string::npos) {
        std::erase(key, ' ');
        std::ranges::replace(key, '_', '#');
    }
    const char* frame = nullptr;
    // The marks have to go before the search, because the dictionaries hold the keys without them.
    for (const Frame& each : kFrames)
        if (Cut(key, each.mark)) frame = each.key;
    const std::string* found = FindText(key);
    // An unknown key comes back as it is, so callers can pass plain text. A mark is gone by then,
    // and no frame is applied.
    if (!found) return key;

    std::string text = *found;
    // The files write a line break as a backslash and an n, because a real one would end the
    // entry.
    Replace(text, "\\n", "\n");
    Replace(text, "\\p{Z}", "");
    // Texts without a bracket need nothing from the server or the ranking and skip all of this.
    if (text.find('[') != std::string::npos) {
        const Ref<WWWServer> server = WWWServer::instance();
        // The name is escaped before the colour tags go around it, so that signs in it aren't read
        // as markup.
        Replace(text, "[user]", Coloured("yellow", Label::Escape(server->GetUserName())));
        if (const char* parts = kLegendPartNames[static_cast<int>(PublicFunc::GetLegendShip(preRanking))];
            parts && text.find("[legendparts]") != std::string::npos)
            Replace(text, "[legendparts]", Coloured("#FBC809FF", GetLocalizingStringWithKey(parts)));
        // The sector's name takes a search of its own, so it is fetched only when the text asks
        // for it. Without the player's data, sector 0 is used.
        if (text.find("[sector]") != std::string::npos)
            Replace(text, "[sector]",
                    Coloured("yellow", GetSectorName(server->nx_basic ? server->nx_basic->world_quest_sector : 0)));
    }
    // The keys in kFrames carry no marks themselves, so this call can't go on framing.
    return frame ? Format(GetLocalizingStringWithKey(frame), text) : text;
}

std::string Localized(const std::string& key) { return ResManager::instance()->GetLocalizingStringWithKey(key); }

// A file that can't be read gives an empty text, so callers see no difference between a missing
// file and an empty one.
std::string ResManager::GetStringFromFile(const std::string& path) { return Assets::Read(path).value_or(""); }

void ResManager::SaveStringFromFile(const std::string& path, const std::string& contents) {
    // Unlike reading, a failed write isn't passed over: the exception goes up to whoever asked for
    // the saving.
    if (!Files::Write(path, contents)) throw std::runtime_error("The file " + path + " can't be written");
}

// Some speak without a face or a name.
static std::string Named(const std::array<std::string, 33>& keys, int idx) {
    // The index counts from 0, and one outside the list gives an empty name, so callers needn't
    // check it.
    return idx >= 0 && idx < static_cast<int>(keys.size())
               ? ResManager::instance()->GetLocalizingStringWithKey(keys[static_cast<size_t>(idx)])
               : "";
}
std::string ResManager::GetNPCName(int idx) { return Named(npcNames, idx); }
std::string ResManager::GetNPCSubName(int idx) { return Named(npcSubNames, idx); }
std::string ResManager::GetSectorName(int sectorId) {
    // An id that the table lacks becomes an empty key, which then goes through the usual search
    // like any other.
    return GetLocalizingStringWithKey(Find(PublicVar::dicSectorName(), sectorId));
}
std::string ResManager::GetSectorDescription(int sectorId) {
    return GetLocalizingStringWithKey(Find(PublicVar::dicSectorDescription(), sectorId));
}
std::string ResManager::GetNpcTypeName(int npctype) {
    return GetLocalizingStringWithKey(Find(PublicVar::dicNpcTypeName(), npctype));
}

std::string ResManager::GetPartsName(const Parts& part, const GeneralLUTParts& row) {
    // A name stored on the part itself comes before the table's. It is shown as written, with its
    // signs escaped and without a search for a translation.
    return part.parts_name.empty() ? GetPartsName(row) : Label::Escape(part.parts_name);
}
std::string ResManager::GetPartsName(const GeneralLUTParts& row) { return GetLocalizingStringWithKey(row.name); }

std::string ResManager::GetItctName(int kind_itct) {
    static constexpr std::array keys = {"STRKEY#ITCT#NATTER", "STRKEY#ITCT#MARCELINE", "STRKEY#ITCT#SWORDFISH",
                                        "STRKEY#ITCT#MONSTER1"};
    // Kind 1 is at index 0. Kind 0 wraps to a huge index and gets an empty name.
    const size_t index = static_cast<size_t>(kind_itct - 1);
    return index < keys.size() ? GetLocalizingStringWithKey(keys[index]) : "";
}

std::string ResManager::GetStringErrorMessage(EErrorMessage message) {
    static constexpr const char* kItem = "STRKEY#NEED#MORE#UPGRADEITEM";
    // The place is the value of EErrorMessage, so the order must follow the enum. Values 12, 13,
    // 14 and 16 share the text about upgrade items; 0 and 15 have no key of their own but must
    // keep their places.
    static constexpr std::array keys = {"",
                                        "STRKEY#NEED#MORE#FOOD",
                                        "STRKEY#NEED#MORE#IRON",
                                        "STRKEY#NEED#MORE#CORE",
                                        "STRKEY#NEED#MORE#URANIUM",
                                        "STRKEY#PART#LEVEL#MAX",
                                        "STRKEY#FULL#PARTS#COUNT",
                                        "STRKEY#ROBOT#BUSY",
                                        "STRKEY#NEED#CORE#LEVEL",
                                        "STRKEY#PARTS#ALREADY#CONSTUCT",
                                        "STRKEY#NEED#MORE#BLUEPRINT",
                                        "STRKEY#MAX#BUILD#NUM",
                                        kItem,
                                        kItem,
                                        kItem,
                                        "",
                                        kItem};
    const size_t code = static_cast<size_t>(message);
    // A value beyond the list gives an empty message instead of reading past its end.
    return code < keys.size() ? GetLocalizingStringWithKey(keys[code]) : "";
}
