// atlas.txt has one line for each picture, its values parted by blanks:
//
//     name offset bytes pageWidth pageHeight x y w h trimX trimY fullWidth fullHeight density pivotX pivotY borderLeft
//     borderTop borderRight borderBottom
//
// offset and bytes say where its page stands in atlas.pixels: the rows from the top in one Zstandard frame, red, green,
// blue and alpha, premultiplied. Each picture has a page of its own, so that the game reads only what it shows. Offset
// -1 means the file pictures/NAME.png or .jpg, which has the full size.
//
// All lengths are pixels, counted from the upper left corner; density is their number to the unit. x y w h is the part
// of the page that holds the picture. trimX trimY is the place of that part in the full picture; it is negative, or the
// part reaches beyond fullWidth, where shadow or light falls outside the thing itself: a widget of the full size is
// drawn with them around it. Pivots are fractions from the left and from the bottom.
#include "Atlas.h"

#include <zstd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "Parallel.h"

namespace {

// Around the picture its page repeats its edge, so that neighbours in the game's texture never bleed in, down to an
// eighth of the size.
constexpr int kPadding = 4, kPageStep = 8;

struct Page {
    int width = 0, height = 0;
    int64_t offset = -1;
    std::string packed;
};

int PageLength(int length) { return (length + 2 * kPadding + kPageStep - 1) / kPageStep * kPageStep; }

Page MakePage(const Drawing& d) {
    if (d.pixels.empty()) return {d.fullWidth, d.fullHeight};
    Page page{PageLength(d.w), PageLength(d.h)};
    std::vector<uint32_t> pixels;
    pixels.reserve(size_t(page.width) * page.height);
    for (int y = 0; y < page.height; y++) {
        const uint32_t* row = &d.pixels[size_t(std::clamp(y - kPadding, 0, d.h - 1)) * d.w];
        for (int x = 0; x < page.width; x++) {
            const uint32_t pixel = row[std::clamp(x - kPadding, 0, d.w - 1)];
            pixels.push_back((pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff));
        }
    }
    page.packed.resize(ZSTD_compressBound(pixels.size() * 4));
    const size_t length = ZSTD_compress(page.packed.data(), page.packed.size(), pixels.data(), pixels.size() * 4, 6);
    if (ZSTD_isError(length)) throw std::runtime_error(d.picture->name + " can't be packed");
    page.packed.resize(length);
    page.packed.shrink_to_fit();
    return page;
}

// The pages one after the other; each learns its offset. The same drawing under another name needs no second one.
std::string Join(const std::vector<Drawing>& drawings, std::vector<Page>& pages) {
    std::string all;
    std::map<uint64_t, int64_t> offsets;
    for (size_t i = 0; i < drawings.size(); i++) {
        if (pages[i].packed.empty()) continue;
        const auto [known, isNew] = offsets.try_emplace(drawings[i].fingerprint, all.size());
        if (isNew) all += pages[i].packed;
        pages[i].offset = known->second;
    }
    return all;
}

// A running game keeps the file that it has opened.
void ReplaceFile(const std::string& file, const std::string& contents) {
    if (!(std::ofstream(file + "~", std::ios::binary) << contents << std::flush))
        throw std::runtime_error("cannot write " + file);
    std::filesystem::rename(file + "~", file);
}

std::string Line(const Drawing& d, const Page& page, const std::string& name, double density) {
    const Picture& p = *d.picture;
    const bool alone = d.pixels.empty();
    std::ostringstream line;
    line << name << ' ' << page.offset << ' ' << page.packed.size() << ' ' << page.width << ' ' << page.height;
    if (alone) line << " 0 0 " << d.fullWidth << ' ' << d.fullHeight;
    else line << ' ' << kPadding << ' ' << kPadding << ' ' << d.w << ' ' << d.h;
    line << ' ' << d.x << ' ' << d.y << ' ' << d.fullWidth << ' ' << d.fullHeight << ' ' << density << ' ' << p.pivotX
         << ' ' << p.pivotY;
    for (const double border : {p.left, p.top, p.right, p.bottom}) line << ' ' << border * p.density;
    line << '\n';
    return line.str();
}

std::string List(const std::vector<Drawing>& drawings, const std::vector<Page>& pages) {
    std::string list;
    std::map<std::string_view, size_t> byName;
    for (size_t i = 0; i < drawings.size(); i++) {
        const Picture& p = *drawings[i].picture;
        byName[p.name] = i;
        list += Line(drawings[i], pages[i], p.name, p.density);
    }
    for (const OtherName& other : OtherNames::All()) {
        const auto found = byName.find(other.of);
        if (found == byName.end() || drawings[found->second].pixels.empty())
            throw std::runtime_error(other.name + " has no picture " + other.of);
        const Drawing& d = drawings[found->second];
        list += Line(d, pages[found->second], other.name, other.width ? d.fullWidth / other.width : d.picture->density);
    }
    return list;
}

}  // namespace

void WriteAtlas(const std::vector<Drawing>& drawings, const std::string& folder) {
    std::vector<Page> pages(drawings.size());
    ForEach(drawings.size(), [&](size_t i) { pages[i] = MakePage(drawings[i]); });
    ReplaceFile(folder + "/atlas.pixels", Join(drawings, pages));
    ReplaceFile(folder + "/atlas.txt", List(drawings, pages));
}
