// atlas.txt has one line for each picture, its values parted by blanks:
//
//     name page x y w h trimX trimY fullWidth fullHeight density pivotX pivotY borderLeft borderTop borderRight
//     borderBottom
//
// All lengths are pixels of the page, counted from its upper left corner; density is their number to the unit.
// x y w h is the part of page atlasPAGE.pixels that holds the picture. trimX trimY is the place of that part in the
// full picture; it is negative, or the part reaches beyond fullWidth, where shadow or light falls outside the thing
// itself: a widget of the full size is drawn with them around it. Pivots are fractions from the left and from the
// bottom. Page -1 means the file pictures/NAME.png or .jpg, which has the full size.
//
// A page file holds its width and height as 32-bit numbers, then the rows from the top in one Zstandard frame: red,
// green, blue and alpha, premultiplied. The game reads it ten times as fast as a PNG file; --sheet draws sheets to look
// at.
#include "Atlas.h"

#include <zstd.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "Parallel.h"

namespace {

constexpr int kPageSize = 2048;
constexpr int kPadding =
    4;  // each side repeats the picture's edge, so that neighbours never bleed in, mipmaps included

struct Place {
    int page = -1, x = 0, y = 0;
};

// A page fills from the top; the skyline says how deep it is filled at each column of the grid.
struct Page {
    std::vector<int> depth = std::vector<int>(kPageSize / kGrid, 0);
    int height = 0;

    bool Take(int w, int h, Place& place) {
        const int columns = (w + kGrid - 1) / kGrid;
        int best = kPageSize, at = -1;
        for (int i = 0; i + columns <= int(depth.size());) {
            const auto deepest = std::max_element(depth.begin() + i, depth.begin() + i + columns);
            if (*deepest + h <= kPageSize && *deepest < best) best = *deepest, at = i;
            i = int(deepest - depth.begin()) + 1;  // no place over this column lies higher
        }
        if (at < 0) return false;
        place.x = at * kGrid, place.y = best;
        const int bottom = (best + h + kGrid - 1) / kGrid * kGrid;
        std::fill_n(depth.begin() + at, columns, bottom);
        height = std::max(height, bottom);
        return true;
    }
};

std::vector<Place> Pack(const std::vector<Drawing>& drawings, std::vector<Page>& pages) {
    std::vector<size_t> order;
    for (size_t i = 0; i < drawings.size(); i++)
        if (!drawings[i].pixels.empty()) order.push_back(i);
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        const Drawing &x = drawings[a], &y = drawings[b];
        return x.picture->family != y.picture->family ? x.picture->family < y.picture->family : x.h > y.h;
    });
    std::vector<Place> places(drawings.size());
    std::map<uint64_t, size_t> drawn;  // the same drawing under another name needs no second place
    for (const size_t i : order) {
        const auto [known, isNew] = drawn.try_emplace(drawings[i].fingerprint, i);
        if (!isNew) {
            places[i] = places[known->second];
            continue;
        }
        const int w = drawings[i].w + 2 * kPadding, h = drawings[i].h + 2 * kPadding;
        if (w > kPageSize || h > kPageSize)
            throw std::runtime_error(drawings[i].picture->name + " is too large for a page");
        Place& place = places[i];
        for (place.page = 0;; place.page++) {
            if (place.page == int(pages.size())) pages.emplace_back();
            if (pages[place.page].Take(w, h, place)) break;
        }
        place.x += kPadding, place.y += kPadding;
    }
    return places;
}

void Copy(const Drawing& d, const Place& place, cairo_surface_t* page) {
    auto* pixels = reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(page));
    const int stride = cairo_image_surface_get_stride(page) / 4;
    for (int y = -kPadding; y < d.h + kPadding; y++) {
        const uint32_t* from = &d.pixels[size_t(std::clamp(y, 0, d.h - 1)) * d.w];
        uint32_t* to = pixels + (place.y + y) * stride + place.x;
        std::fill(to - kPadding, to, from[0]);
        std::copy(from, from + d.w, to);
        std::fill(to + d.w, to + d.w + kPadding, from[d.w - 1]);
    }
}

std::string PageFile(const std::string& folder, size_t page) {
    return folder + "/atlas" + std::to_string(page) + ".pixels";
}

void WritePage(const std::string& file, cairo_surface_t* surface) {
    const uint32_t size[] = {uint32_t(cairo_image_surface_get_width(surface)),
                             uint32_t(cairo_image_surface_get_height(surface))};
    std::vector<uint32_t> pixels(size_t(size[0]) * size[1]);
    const auto* from = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(surface));  // rows have no gaps
    for (size_t i = 0; i < pixels.size(); i++)
        pixels[i] = (from[i] & 0xff00ff00) | (from[i] & 0xff) << 16 | (from[i] >> 16 & 0xff);
    std::vector<char> packed(ZSTD_compressBound(pixels.size() * 4));
    const size_t length = ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size() * 4, 6);
    if (ZSTD_isError(length)) throw std::runtime_error("a page can't be packed");
    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<const char*>(size), sizeof size).write(packed.data(), std::streamsize(length));
    if (!out.flush()) throw std::runtime_error("cannot write " + file);
}

std::string Line(const Drawing& d, const Place& place, const std::string& name, double density) {
    const Picture& p = *d.picture;
    const bool alone = d.pixels.empty();
    std::ostringstream line;
    line << name << ' ' << place.page << ' ' << place.x << ' ' << place.y << ' ' << (alone ? d.fullWidth : d.w) << ' '
         << (alone ? d.fullHeight : d.h) << ' ' << d.x << ' ' << d.y << ' ' << d.fullWidth << ' ' << d.fullHeight << ' '
         << density << ' ' << p.pivotX << ' ' << p.pivotY;
    for (const double border : {p.left, p.top, p.right, p.bottom}) line << ' ' << border * p.density;
    line << '\n';
    return line.str();
}

std::string List(const std::vector<Drawing>& drawings, const std::vector<Place>& places) {
    std::string list;
    std::map<std::string_view, size_t> byName;
    for (size_t i = 0; i < drawings.size(); i++) {
        const Picture& p = *drawings[i].picture;
        byName[p.name] = i;
        list += Line(drawings[i], places[i], p.name, p.density);
    }
    for (const OtherName& other : OtherNames::All()) {
        const auto found = byName.find(other.of);
        if (found == byName.end() || drawings[found->second].pixels.empty())
            throw std::runtime_error(other.name + " has no picture " + other.of);
        const Drawing& d = drawings[found->second];
        list +=
            Line(d, places[found->second], other.name, other.width ? d.fullWidth / other.width : d.picture->density);
    }
    return list;
}

}  // namespace

void WriteAtlas(const std::vector<Drawing>& drawings, const std::string& folder) {
    std::vector<Page> pages;
    const std::vector<Place> places = Pack(drawings, pages);
    ForEach(pages.size(), [&](size_t page) {
        cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, kPageSize, pages[page].height);
        for (size_t i = 0; i < drawings.size(); i++)
            if (places[i].page == int(page)) Copy(drawings[i], places[i], surface);
        cairo_surface_mark_dirty(surface);
        WritePage(PageFile(folder, page), surface);
        cairo_surface_destroy(surface);
    });
    for (size_t page = pages.size(); std::filesystem::remove(PageFile(folder, page)); page++) {
    }
    const std::string list = folder + "/atlas.txt";
    if (!(std::ofstream(list + "~") << List(drawings, places) << std::flush))
        throw std::runtime_error("cannot write " + list);
    std::filesystem::rename(list + "~", list);
}
