// Everything that the game's assets hold by id or name: the texts of the player's language, pictures, colours,
// templates and the words that nobody may use. Its sources are named after these topics.
#pragma once

#include <unordered_map>

#include "core/MonoSingleton.h"
#include "engine/basics/Colour.h"

class EffectPowerSuply;
class FlareShield;
class PartsController;
class SectionShield;
class Sprite;
class UINpcIcon;
struct GeneralLUTParts;
struct Parts;
enum class ENpc : int;

enum class EResType { none = 0, food, iron, core, uranium, medal };
enum class EFontMat { normal = 0, foodOutLine, ironOutLine, uraniumOutLine };
enum class ECrewType { none = 0, zeta, dal, lyx, haste, mondo, bob, alien };
enum class EShieldType;
enum class EGuildPosition;
enum class EErrorMessage {
    none = 0,
    need_more_food,
    need_more_iron,
    need_more_core,
    need_more_uranium,
    part_level_max,
    full_parts_count,
    robot_busy,
    need_core_level_build,
    parts_already_constuct,
    need_more_bp,
    need_core_level_limit_num,
    need_more_item,
    need_more_cclass,
    need_more_pulsed,
    need_construct_preparts,
    need_more_jet
};

// How letters are outlined on prices and stocks.
struct FontMaterial {
    float outline = 0;
    Colour colour;
};

class ResManager : public MonoSingleton<ResManager> {
public:
    using Pictures = std::vector<const Sprite*>;

    // Texts, by key, in the player's language
    std::unordered_map<std::string, std::string> dicLocalizing;
    int preRanking = 1000;  // the last known place among the legends: it names [legendparts]
    static const std::array<std::string, 33> npcNames, npcSubNames;

    // The text of a key such as "STRKEY#GUILD"; what is no key comes back as it is. Callers fill "{0}" themselves.
    std::string GetLocalizingStringWithKey(const std::string& key);
    // Reads the texts of the language that is set now, and has all fixed labels show them.
    void InitLocal();
    void InvokeInitLocal() { InitLocal(); }
    // A text that comes with the game, such as "Txt/EN"; empty when there is none.
    std::string GetStringFromFile(const std::string& path);
    void SaveStringFromFile(const std::string& path, const std::string& contents);
    std::string GetNPCName(int idx);     // from 0
    std::string GetNPCSubName(int idx);  // from 0
    std::string GetSectorName(int sectorId);
    std::string GetSectorDescription(int sectorId);
    std::string GetNpcTypeName(int npctype);
    std::string GetPartsName(const Parts& part,
                             const GeneralLUTParts& row);  // the player's own name for it comes first
    std::string GetPartsName(const GeneralLUTParts& row);
    std::string GetItctName(int kind_itct);
    std::string GetStringErrorMessage(EErrorMessage message);

    // Words that nobody may use. Both mask what they find and tell whether there was anything.
    bool GetCheckFuckChat(std::string& msg);        // whole words of a chat line
    bool GetCheckFuckCharactor(std::string& name);  // anywhere in a name

    // Pictures. None (null) for an unknown id or name, unless said otherwise.
    const Sprite* GetSprite(const std::string& name);
    const Sprite* GetResIcon(EResType type, bool big = false);
    const Sprite* GetFlag(const std::string& code);     // the earth's for an unknown code
    Pictures GetFlags();                                // the earth's first; their names are the codes
    const Sprite* GetChaEvent(const Sprite* portrait);  // in holiday dress while there is a holiday
    FontMaterial GetFontMaterial(EFontMat material);

    // A part changes its looks as it grows: 1 to 10, and 0 for kinds that never change.
    static int GetPartsCostumeLv(int kind, int level);
    const Sprite* GetPartsIcon(int kind_parts, int level);
    // The template's name without its folder; empty when there is none.
    std::string GetPartsPath(int kind, int level);
    // A command centre on the map is drawn in three layers.
    void GetCCParts(int costumeLevel, const Sprite*& layer1, const Sprite*& layer2, const Sprite*& layer3);

    const Sprite* GetItemIcon(int id_lut_item);           // always a picture
    const Sprite* GetDialogItemIcon(int id_dialog_item);  // always a picture
    const Sprite* GetItctIcon(int kind_itct, int level);
    const Sprite* GetItctSpriteRenderer(int kind_itct, int level);
    const Sprite* GetCrewTypeIcon(ECrewType crew);
    const Sprite* GetCrewTypeIcon(int crew) { return GetCrewTypeIcon(static_cast<ECrewType>(crew)); }
    const Sprite* GetSkillIcon(int skill);
    const Sprite* GetSmallSkillIcon(int kind_parts);
    const Sprite* GetMissileTypeIcon(int kind_missile);
    const Sprite* GetDamageTypeIcon(int type);
    const Sprite* GetRaidBuffIcon(int buff);
    const Sprite* GetEquipKind(int kind);
    const Sprite* GetEquipRank(int rank);

    // Faces of the two sides before a battle.
    const Sprite* GetMonsterProfile(int level);
    const Sprite* GetFaceOfCaptain(int id_user);  // another player's; always the same one
    const Sprite* GetNamdProfile(int id);
    const Sprite* GetColonyProfile(int sub_type);
    const Sprite* GetCrewProfile(int crew);

    const Sprite* GetGuildEmblem(int number);  // from 1
    Colour GetGuildEmblemColor(int number);    // from 0; the first one for an unknown number
    const Sprite* GetGuildPosition(int position);

    // Pictures that screens pick by number, from 0.
    Pictures spriteResIcon;                                // food, iron, core, uranium, medal
    Pictures spriteResShopIcon;                            // by product: food and iron 0 to 5, uranium 6 to 11
    Pictures spriteNpcBig, spriteNpcSmall, spriteNpcFace;  // by person, face and profile with the beasts behind them
    Pictures spriteNpcProfile;
    Pictures spriteRumor;
    Pictures effNum;             // digits 0 to 9 of damage, of damage to shields, of critical hits, of healing
    Pictures spriteEmblem;       // league by grade, 0 without a league
    Pictures spriteEmblemBadge;  // levels 1 to 3 of a grade, and once more larger
    Pictures spriteTxtEmblem, spriteEmblemLevel;
    Pictures spriteGuildEmblem, spriteGuildPosition;
    std::vector<Colour> colGuildEmblem;

    // Paint: texts such as "#eb512f", by the id of the paint
    OrderedMap<int, std::string> dicMainColor, dicSubColor;
    void InitPartsColor();
    std::string GetPaintMainColor(int id_lut_item);
    std::string GetPaintSubColor(int id_lut_item);
    // What a part is painted with; without paint (0) the colours of its kind and looks.
    void GetPaintColor(int id_lut_item, int kind_parts, int level, Colour& main, Colour& sub, int influencer = 0);
    Colour GetCoatColor(int id_lut_item);  // of all armour; clear on a ship that nobody has painted
    void ChangePaintColor(int id_lut_item, const std::string& main, const std::string& sub);
    void ChangePaintColorAndSave(int id_lut_item, const std::string& main, const std::string& sub);

    // Effects: the names of templates for the pool, and copies that are made at once
    static constexpr const char *effBlockSectionSheild = "Effects/ShieldBlock",
                                *effSheildBomb = "Effects/Burst/Shields/Spark", *effBlock = effBlockSectionSheild;
    static constexpr const char *portalShowEffectObject = "Prefabs/PortalShow",
                                *portalHideEffectObject = "Prefabs/PortalHide";
    // Both hang on the part, around its middle, and reach as many cells.
    Ref<EffectPowerSuply> CopyEffectPowerSuply(PartsController& part, float range);
    Ref<SectionShield> CopySectionObject(PartsController& part, float range);

    // Downloads. Only http and https, with a limit on time and size.
    const Sprite* spEndPopUrl = nullptr;
    // Tunes a missile from a published sheet, all of it or nothing; tells whether that worked.
    void GetGoogleSheetCrescendo(std::function<void(bool)> done = {});
    bool TuneMissile(const std::string& sheet);
    // The picture of the farewell dialogue. It keeps the one it has until a new one has come.
    void DownLoadEndPop(const std::string& url);
    const Sprite* GetEndPopImg() const { return spEndPopUrl; }

    void OnCreate() override;

    // Nothing calls these at present.
    void ChangeMainPaintColor(int id_lut_item, const std::string& colour);
    void ChangeSubPaintColor(int id_lut_item, const std::string& colour);
    Ref<UINpcIcon> GetNpcCargeIcon(int crew);  // the pattern of the badge, to be copied
    const Sprite* GetRandomPartsIcon();
    const Sprite* GetRandomNPCProfile();
    const Sprite* GetProfile(ENpc npc);
    void SaveStringFromFileRes(const std::string& /*fileName*/, const std::string& /*contents*/) {}  // does nothing
    std::string GetItctDescription(int kind_itct) { return GetItctName(kind_itct); }
    const Sprite* GetPackageItemIcon(const std::string& package);
    Ref<FlareShield> CopyFlareShield(EShieldType type);
    // Fills the tables about parts, missiles and interceptors from the developers' sheet, tab by tab.
    int progressCount = 0;
    void GetGoogleSheet();
    void ReceivedGoogleData(const std::string& lut_name, const std::string& contents);

private:
    std::unordered_map<std::string, std::string> builtIn;  // what stands in for texts that the language's file lacks
    std::vector<std::string> dicFuckchat, dicFuckcharactor;

    void InitDicFuckChat();
    void InitDicFuckCharactor();
    const std::string* FindText(const std::string& key);
    void RestoreTexts();
    void NamePictures();
    const Sprite* IconOfLook(int kind, int look);
};

// The text of a key in the player's language (GetLocalizingStringWithKey).
std::string Localized(const std::string& key);
