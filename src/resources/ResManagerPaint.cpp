// What a part is painted with.
#include "engine/storage/Assets.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"

namespace {

constexpr int kFirstPaint = 700;
constexpr const char* kPaintFile = "Txt/COLOR.txt";

// A colour holds up to the given look; behind the last one a part is white.
struct Shade {
    int lastLook;
    const char* colour;
};
using Shades = std::vector<Shade>;
struct Finish {
    Shades main, sub;
};

// The colours of a part that nobody has painted.
const std::map<int, Finish>& Finishes() {
    // clang-format off
    static const std::map<int, Finish> finishes = {
        {Comandcenter, {{{10, "#eb512f"}}, {{10, "#e45633"}}}},
        {PD_food, {{{3, "#9fe0a0"}, {10, "#f2a321"}}, {}}},
        {PD_iron, {{{7, "#7994a1"}, {10, "#3c4854"}}, {}}},
        {IC_production, {{{5, "#eaca96"}}, {}}},
        {IC_hangar, {{{5, "#dd4d2d"}}, {}}},
        {IC_stydy_natter, {{{5, "#ed4727"}}, {}}},
        {IC_stydy_marceline, {{{4, "#5d7f5f"}, {5, "#ed4f26"}}, {}}},
        {IC_stydy_swordfish, {{{5, "#e55c3b"}}, {}}},
        {ATK_vulcan, {{{1, "#dc4f2d"}, {7, "#ffae30"}, {9, "#60844d"}, {10, "#ffae30"}}, {{7, "#e65835"}, {10, "#407a6f"}}}},
        {ATK_mini_laser, {{{10, "#d8492e"}}, {{10, "#f99e15"}}}},
        {ATK_mini_cannon, {{{1, "#dc4d2d"}, {5, "#fa5534"}, {7, "#eed6bb"}, {10, "#6f9666"}}, {{5, "#70b47f"}, {8, "#6a9c79"}, {10, "#d9372b"}}}},
        {ATK_large_vulcan, {{{10, "#67966f"}}, {{5, "#80bf8b"}, {10, "#67966f"}}}},
        {ATK_laser, {{{10, "#e6b790"}}, {{8, "#515d3f"}, {10, "#504c54"}}}},
        {ATK_railgun, {{{10, "#fc5126"}}, {{10, "#fc5126"}}}},
        {ATK_cannon, {{{10, "#f46506"}}, {{10, "#ff8e2b"}}}},
        {ATK_guidemissile, {{{7, "#f6764f"}, {10, "#78539c"}}, {{4, "#a170db"}, {5, "#4b507f"}, {10, "#2d2f4b"}}}},
        {ATK_energyball, {{{2, "#dd9e20"}, {3, "#bb9c77"}, {5, "#cebaa7"}}, {{5, "#db542f"}}}},
        {ATK_electronic, {{{5, "#e05933"}}, {}}},
        {ATK_wide_laser, {{{5, "#f1f3d2"}}, {}}},
        {DEF_all, {{{10, "#ffcd34"}}, {}}},
        {DEF_section, {{{5, "#dc6d42"}, {10, "#fc5833"}}, {}}},
        {DEF_nightingale, {{{5, "#f2663b"}}, {}}},
        {ATK_crescendo, {{{5, "#eaa040"}}, {{5, "#1793e6"}}}},
        {ATK_cerberus, {{{10, "#a29573"}}, {{10, "#fffbef"}}}},
        {ATK_accord, {{{10, "#ffdcb5"}}, {{10, "#de6f16"}}}},
        {ATK_tron, {{{10, "#599a7c"}}, {{10, "#f75c34"}}}},
        {ATK_spielban, {{{10, "#42525b"}}, {{10, "#fd5732"}}}},
        {SKILL_spot_attack, {{{5, "#62906a"}}, {}}},
        {SKILL_nuclear, {{{5, "#e65a30"}}, {}}},
        {SKILL_zzone, {{{5, "#df532f"}}, {}}},
        {SKILL_wideraider, {{{5, "#6e9d74"}}, {}}},
        {POWER_system, {{{1, "#f6ac27"}}, {}}},
        {GUILD_PARTS01, {{{10, "#3ca176"}}, {}}},
    };
    // clang-format on
    return finishes;
}

const char* At(const Shades& shades, int look) {
    const auto found = std::ranges::find_if(shades, [look](const Shade& shade) { return look <= shade.lastLook; });
    return found == shades.end() ? "" : found->colour;
}

std::string FindPaint(const OrderedMap<int, std::string>& colours, int id) {
    return colours.Contains(id) ? colours.At(id) : "";
}

}  // namespace

void ResManager::InitPartsColor() {
    dicMainColor.Clear();
    dicSubColor.Clear();
    std::istringstream lines(GetStringFromFile(kPaintFile));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream fields(line);
        int id = 0;
        std::string comma, main, sub;
        if (!(fields >> id) || !std::getline(fields, comma, ',') || !std::getline(fields, main, ',')) continue;
        std::getline(fields, sub, ',');
        dicMainColor[id] = main;
        dicSubColor[id] = sub;
    }
}

std::string ResManager::GetPaintMainColor(int id) { return FindPaint(dicMainColor, id ? id : kFirstPaint); }
std::string ResManager::GetPaintSubColor(int id) { return FindPaint(dicSubColor, id ? id : kFirstPaint); }

void ResManager::GetPaintColor(int id_lut_item, int kind_parts, int level, Colour& main, Colour& sub, int) {
    std::string mainText, subText;
    if (id_lut_item >= kFirstPaint) {
        mainText = GetPaintMainColor(id_lut_item);
        subText = GetPaintSubColor(id_lut_item);
    } else if (const auto found = Finishes().find(kind_parts); found != Finishes().end()) {
        const int look = std::max(1, GetPartsCostumeLv(kind_parts, level));
        mainText = At(found->second.main, look);
        subText = At(found->second.sub, look);
    }
    main = Colour::Parse(mainText).value_or(Colour::White);
    sub = Colour::Parse(subText).value_or(Colour::White);
}

Colour ResManager::GetCoatColor(int id_lut_item) {
    return Colour::Parse(FindPaint(dicMainColor, id_lut_item)).value_or(Colour::White.WithAlpha(0));
}

void ResManager::ChangePaintColor(int id, const std::string& main, const std::string& sub) {
    dicMainColor[id] = main;
    dicSubColor[id] = sub;
}
void ResManager::ChangeMainPaintColor(int id, const std::string& colour) {
    ChangePaintColorAndSave(id, colour, FindPaint(dicSubColor, id));
}
void ResManager::ChangeSubPaintColor(int id, const std::string& colour) {
    ChangePaintColorAndSave(id, FindPaint(dicMainColor, id), colour);
}

void ResManager::ChangePaintColorAndSave(int id, const std::string& main, const std::string& sub) {
    ChangePaintColor(id, main, sub);
    std::map<int, std::string> lines;
    for (const auto& [paint, colour] : dicMainColor)
        lines[paint] = Concat(paint, ",", colour, ",", FindPaint(dicSubColor, paint), ",\n");
    std::string file;
    for (const auto& [paint, line] : lines) file += line;
    SaveStringFromFile((Assets::Folder() / kPaintFile).string(), file);
}
