// What a part is painted with.
#include "engine/storage/Assets.h"
#include "resources/ResManager.h"
#include "shared/ItemKinds.h"
#include "shared/parts/PartTable.h"

namespace {

// The same relative path serves the read in InitPartsColor and, below the assets folder, the write
// in ChangePaintColorAndSave, so both must keep to one row format: id, main, sub, each followed by
// a comma.
constexpr const char* kPaintFile = "Txt/COLOR.txt";

// The first shade whose lastLook reaches the look wins, so the shades must stand in rising order.
// With last looks 3 and 6, look 4 takes the second and look 7 gets an empty text.
const char* ColourOf(const std::vector<PartShade>& shades, int look) {
    const auto found = std::ranges::find_if(shades, [look](const PartShade& shade) { return look <= shade.lastLook; });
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
        // For "7,#ffffff,#000000," the number stops at the first comma, the next read swallows
        // that comma, and main follows. Rows without a number or a main field are skipped, while a
        // missing sub is stored as empty.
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
    } else if (const PartFamily* family = FindPartFamily(kind_parts)) {
        // A look below 1 counts as 1, so even a part without looks of its own takes the first
        // shade.
        const int look = std::max(1, family->LookAt(level));
        mainText = ColourOf(family->finish.main, look);
        subText = ColourOf(family->finish.sub, look);
    }
    main = Colour::Parse(mainText).value_or(Colour::White);
    sub = Colour::Parse(subText).value_or(Colour::White);
}

// Here 0 isn't replaced by kFirstPaint, and a text that can't be parsed gives a fully transparent
// white instead of a solid one.
Colour ResManager::GetCoatColor(int id_lut_item) {
    return Colour::Parse(FindPaint(dicMainColor, id_lut_item)).value_or(Colour::White.WithAlpha(0));
}

void ResManager::ChangePaintColor(int id, const std::string& main, const std::string& sub) {
    dicMainColor[id] = main;
    dicSubColor[id] = sub;
}

void ResManager::ChangePaintColorAndSave(int id, const std::string& main, const std::string& sub) {
    ChangePaintColor(id, main, sub);
    // The std::map puts the rows in order of their ids, whatever order dicMainColor yields.
    std::map<int, std::string> lines;
    for (const auto& [paint, colour] : dicMainColor)
        lines[paint] = Concat(paint, ",", colour, ",", FindPaint(dicSubColor, paint), ",\n");
    std::string file;
    for (const auto& [paint, line] : lines) file += line;
    SaveStringFromFile((Assets::Folder() / kPaintFile).string(), file);
}
