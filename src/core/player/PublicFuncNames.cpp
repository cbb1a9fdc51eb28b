// How ranks, equipment and chat are worded and coloured, and where hints stand.
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Canvas.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/EquipKinds.h"
#include "shared/PlainText.h"

namespace {

// The eight grades of slayers and diplomats. Players without a rank have a white of their own on their flag.
constexpr struct {
    // The last rank that still belongs to the grade. Rows must stay in rising order, because
    // GradeOf takes the first that fits.
    int lastRank;
    // Written without the leading sign, which ColourOf adds; GetPvpFlagColor hands the text out as
    // it is.
    const char* colour;
} kGrades[] = {{1, "ff8000"},  {3, "fdfd00"},  {7, "2bf09b"},  {14, "6969ff"},
               {24, "c5ecf0"}, {36, "fffbef"}, {60, "fffbef"}, {100, "fffbef"}};
constexpr const char* kNoRank = "ffffef";

// From 1; 0 for none.
int GradeOf(int rank) {
    if (rank < 1) return 0;
    // Rank 5 is past 1 and 3 but within 7, so it lands on the third row and gets grade 3.
    const auto* grade = std::ranges::find_if(kGrades, [rank](const auto& each) { return rank <= each.lastRank; });
    // Ranks beyond the last row, from 101 on, have no grade, just like ranks below 1.
    return grade == std::end(kGrades) ? 0 : static_cast<int>(grade - kGrades) + 1;
}

// The parsed colour is used without a check, so only valid hex texts such as those in the tables
// here may be passed.
Colour ColourOf(const char* hex) { return *Colour::Parse(Concat("#", hex)); }

constexpr struct {
    // The row number is the value of GetLegendShip. Row 0 is empty because 0 means no legend ship,
    // and it must not be read.
    const char *name, *colour;
} kLegendShips[] = {{}, {"STRKEY#DESTROYER", "ff8000"}, {"STRKEY#BLOODSHIP", "fdfd00"}, {"STRKEY#PAINSHIP", "2bf09b"}};

void DescribeLegend(int rank, const std::string& before, const std::string& after, std::string& name, Colour& col,
                    std::string& descript) {
    // Name, text and colour are reset first, so a caller that reuses its variables doesn't keep
    // those of the previous player.
    name = descript = "";
    col = PublicVar::colorDefaultWhite;
    const int ship = static_cast<int>(PublicFunc::GetLegendShip(rank));
    if (ship == 0) return;
    name = before + Localized(kLegendShips[ship].name) + after;
    // The ship's number ends the key, so each legend ship needs a text of its own: ship 2 uses
    // STRKEY#PVP#RANKDESCRIPT2.
    descript = Localized(Concat("STRKEY#PVP#RANKDESCRIPT", ship));
    col = ColourOf(kLegendShips[ship].colour);
}

void DescribeGrade(const char* key, int rank, std::string& name, Colour& col, std::string& descript) {
    name = descript = "";
    col = PublicVar::colorDefaultWhite;
    const int grade = GradeOf(rank);
    if (grade == 0) return;
    // Slayer rank 20 falls into grade 5, which gives the keys STRKEY#SLAYER#RANK5 and
    // STRKEY#SLAYER#RANKDESCRIPT5. A new grade therefore needs new texts for slayers and for
    // diplomats.
    name = Localized(Concat(key, grade));
    descript = Localized(Concat(key, "DESCRIPT", grade));
    // Grades start at 1 and rows at 0.
    col = ColourOf(kGrades[grade - 1].colour);
}

// What equipment does. The text of the key takes the piece's values in their order.
constexpr struct {
    // Matched against id_lut_item. A type without a row here falls back to the description in the
    // item table.
    int type;
    const char* key;
} kEquipment[] = {{902, "STRKEY#EQUIP#NEW#BREADMAKER"},
                  {903, "STRKEY#EQUIP#NEW#FURNACE"},
                  {904, "STRKEY#EQUIP#AUTOMATION#ROBOT#MARK2"},
                  {906, "STRKEY#EQUIP#NATTER#EMERGENCY#ESCAPE#KIT"},
                  {907, "STRKEY#EQUIP#MARCELINE#EMERGENCY#ESCAPE#KIT"},
                  {908, "STRKEY#EQUIP#SWORDFISH#EMERGENCY#ESCAPE#KIT"},
                  {909, "STRKEY#EQUIP#BAD#TOUCH#LONG-RANGE#SHOT"},
                  {910, "STRKEY#EQUIP#BOMBI#ADDITIONAL#BATTERY"},
                  {911, "STRKEY#EQUIP#HAMMER#LASER#TRACKING#MISSILE"},
                  {912, "STRKEY#EQUIP#BALKAN#SHREDDER"},
                  {913, "STRKEY#EQUIP#LASER#SHIELD#BUSTER"},
                  {914, "STRKEY#EQUIP#KNITTING#NEEDLE#MISSILE"},
                  {915, "STRKEY#EQUIP#ANGRY#PANDA#MISSILE"},
                  {916, "STRKEY#EQUIP#WINGBUS#LASER#SEEKER"},
                  {920, "STRKEY#EQUIP#AEGIS#EMERGENCY#PULSE#GENERATOR"},
                  {921, "STRKEY#EQUIP#INDUCTION#INSTANTANEOUS#SHIELD#AMPLIFIER"},
                  {926, "STRKEY#EQUIP#POWER#SUPPLY#OVERCLOCK#MODULE"},
                  {1001, "STRKEY#EQUIP#ICE#BLINK#MISSILE"},
                  {1002, "STRKEY#EQUIP#BUILT-IN#ENERGY#AMPLIFICATION#MODULE"},
                  {1003, "STRKEY#EQUIP#LIQUID#NITRATE#MISSILE"},
                  {1004, "STRKEY#EQUIP#STONED#VIRUS#MODULE"},
                  {1005, "STRKEY#EQUIP#VIPER#ENERGY#ABSORPTION#MODULE"},
                  {1006, "STRKEY#EQUIP#SLUG#MISSILE"},
                  {1007, "STRKEY#EQUIP#WIND#FORCE#ENGINE"},
                  {1008, "STRKEY#EQUIP#CARBIN#BULLET#PAD"},
                  {1009, "STRKEY#EQUIP#TITANIUM#BULLET#PAD"},
                  {1010, "STRKEY#EQUIP#NANO#METAL#RECOVERY#KIT"},
                  {1011, "STRKEY#EQUIP#INTERIM#STRENGTHENING#FRAME"},
                  {1012, "STRKEY#EQUIP#ANTI-ANY#SYSTEM"},
                  {1013, "STRKEY#EQUIP#SHOCK#ABSORPTION#MODULE"}};
constexpr int kLiquidNitrate = 1003;

// Equipment that nobody can get yet.
constexpr int kOnHold[] = {901, 905, 917, 918, 919, 922, 923, 924, 925};
// Returned as it stands, without going through Localized.
constexpr const char* kOnHoldText = "보류";

std::string Green(const std::string& value) { return "<color=#3fffad>" + value + "</color>"; }
std::string Green(float value) { return Green(FormatNumber(value, "N1")); }
// The argument's type picks the overload: a value that was rounded or floored to int is shown as a
// whole number, a float goes through N1.
std::string Green(int count) { return Green(FormatNumber(count, "N0")); }

}  // namespace

std::string PublicFunc::GetPvpFlagColor(int rank) {
    // Uses the same grades as slayers and diplomats, while the names of PvP ranks come from
    // GetLegendShip.
    const int grade = GradeOf(rank);
    return grade == 0 ? kNoRank : kGrades[grade - 1].colour;
}

void PublicFunc::SetPvpColorAndName(int rank, std::string& name, Colour& col, std::string& descript) {
    // Here the rank follows the ship's name; SetPvpColorAndName2 puts it in front.
    DescribeLegend(rank, "", Concat(" #", rank), name, col, descript);
}

void PublicFunc::SetPvpColorAndName2(int rank, int size, std::string& name, Colour& col, std::string& descript) {
    const std::string number = Concat("No.", rank);
    // A size below 1 leaves the number in the size of the surrounding text. Either way a space
    // parts it from the name.
    DescribeLegend(rank, size < 1 ? number + " " : Concat("<size=", size, ">", number, "</size> "), "", name, col,
                   descript);
}

void PublicFunc::SetSlayerColorAndName(int rank, std::string& name, Colour& col, std::string& descript) {
    DescribeGrade("STRKEY#SLAYER#RANK", rank, name, col, descript);
}

void PublicFunc::SetDiplomacyColorAndName(int rank, std::string& name, Colour& col, std::string& descript) {
    DescribeGrade("STRKEY#DIPLOMACY#RANK", rank, name, col, descript);
}

std::string PublicFunc::GetDescriptEquip(MyItem& item) {
    const Ref<WWWServer> tables = WWWServer::instance();
    // Asked first, so these types get the placeholder even if the item table has a description for
    // them.
    if (std::ranges::find(kOnHold, item.id_lut_item) != std::end(kOnHold)) return kOnHoldText;
    const auto* effect = std::ranges::find(kEquipment, item.id_lut_item, [](const auto& each) { return each.type; });
    if (effect == std::end(kEquipment)) {
        const Shared<LUTItem> row = tables->GetLUTItem(item.id_lut_item);
        // A type unknown to the item table as well gives an empty text.
        return row ? Localized(row->desc) : "";
    }
    // The values are kept as whole tenths: 125 stands for 12.5.
    const auto tenth = [](int value) { return static_cast<float>(value) * 0.1f; };
    const float a = tenth(item.equip_value_1), b = tenth(item.equip_value_2), c = tenth(item.equip_value_3);
    // The usual wording of all three values; the cases below replace single ones, so they have to
    // come after this.
    std::string first = Green(a), second = Green(b), third = Green(c);
    // A battle knows no parts of an interceptor, of a hit point or of a shield's return.
    if (item.id_lut_item >= eNatters_lab && item.id_lut_item <= eSwordfishs_lab) first = Green(RoundToInt(a));
    // Floored, so a stored 129 shows as 12 and the text doesn't promise more than was reached.
    if (item.id_lut_item == eSteel_bulletproof_pad_ver_2) first = Green(FloorToInt(a));
    if (item.id_lut_item == eAegis_shield) third = Green(FloorToInt(c));
    if (item.id_lut_item == kLiquidNitrate) {
        // Combines all three values: 300, 50 and 20 are stored for 30, 5 and 2, which gives 2 *
        // (30 / 5) = 12. A second value of 0 shows as 0 instead of dividing by it.
        second = Green(b == 0 ? 0 : c * (a / b));
        // The third place shows the grade, since the third value has already gone into the second
        // place.
        third = Green(item.GetEquipGrade(*tables));
    }
    return Format(Localized(effect->key), first, second, third);
}

std::string PublicFunc::GetLocalizingChat(const std::string& text) {
    for (const auto& [id, row] : WWWServer::instance()->dicLUTItem) {
        // An empty name has to be skipped, as it would be found in any text and end the search at
        // once.
        if (row->name.empty() || text.find(row->name) == text.npos) continue;
        std::string translated = text;
        Replace(translated, row->name, Localized(row->name));
        // Stops at the first item found, so a message that names two different items has only one
        // of them translated.
        return translated;
    }
    return text;
}

// The widget hangs at the lower left corner of the screen.
void PublicFunc::MovetAtherObjectWithUI(Ref<Object> worldObject, Ref<Rect> element, float, float, float marginx,
                                        float marginy) {
    const Vec3 place = worldObject->Position();
    // The margins are added before the projection, so they are distances in the world and not
    // pixels.
    const Vec2 pixels = Camera::Main()->ToScreen({place.x + marginx, place.y + marginy, 0});
    // Turns pixels into the canvas's own units: 900 pixels at a scale of 1.5 become 600.
    element->at = pixels / Canvas::Of(*element->object)->ScaleFactor();
    element->depth = 0;
}

void PublicFunc::MovetAtherObjectWithUI(Ref<Rect> beside, Ref<Rect> element, float pivotx, float pivoty, float marginx,
                                        float marginy) {
    // With nothing to stand beside, the element stays where it is.
    if (!beside) return;
    // The way from the neighbour's own pivot to the wanted point, with pivots as fractions of its
    // size. For a neighbour 200 wide with pivotx 1, its pivot at 0.5 and a margin of 10, that is
    // 0.5 * 200 + 10 = 110 to the right.
    const Vec2 way = (Vec2(pivotx, pivoty) - beside->pivot) * beside->RealSize() + Vec2(marginx, marginy);
    element->object->SetPosition(beside->object->Position() + Vec3(way, 0));
}
