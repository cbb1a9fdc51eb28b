/*
 * Lays finished drawings out on captioned pages, one numbered series of PNG files per picture
 * family. WriteSheets hands each drawing to its family's Sheet, which fills rows from left to
 * right and opens a new page when the height runs out. A page is written only when it is closed,
 * so each family's last page is saved as the map is destroyed on return.
 */
#include "Sheet.h"

#include <cmath>
#include <filesystem>
#include <map>

namespace {

constexpr double kSheetWidth = 1600, kSheetHeight = 1200, kGap = 24, kCaption = 16;

void Paste(const Drawing& d, cairo_t* cr, double x, double y) {
    // Cairo wants writable memory and keeps no copy of it, so these pixels must outlive the
    // surface.
    std::vector<uint32_t> pixels = d.pixels;
    cairo_surface_t* image = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()),
                                                                 CAIRO_FORMAT_ARGB32, d.w, d.h, d.w * 4);
    cairo_save(cr);
    cairo_translate(cr, x, y);
    cairo_scale(cr, 1 / d.picture->density, 1 / d.picture->density);
    cairo_set_source_surface(cr, image, d.x, d.y);
    cairo_paint(cr);
    cairo_restore(cr);
    cairo_surface_destroy(image);
}

class Sheet {
public:
    Sheet(const std::string& folder, std::string family) : file(folder + "/sheets/" + std::move(family)) { Begin(); }
    ~Sheet() { End(); }

    void Add(const Drawing& d) {
        const Picture& p = *d.picture;
        // Room for what reaches past the upper left: at density 2, an offset of -20 pixels gives
        // 10 units.
        const double left = std::max(0., -d.x / p.density), top = std::max(0., -d.y / p.density);
        const double w = std::max({p.width + left, left + (d.x + d.w) / p.density, Width(p.name, 13, true)});
        const double h = std::max(p.height + top, top + (d.y + d.h) / p.density) + kCaption;
        // Must precede the page test, which needs the new y: after a row 200 high, y goes from 24
        // to 248.
        if (x + w > kSheetWidth) x = kGap, y += row + kGap, row = 0;
        if (y + h > kSheetHeight) End(), Begin();
        Paste(d, cr, x + left, y + top);
        Pen(cr).Text(p.name, x, y + h, 13, kDim, {.cond = true});
        x += w + kGap, row = std::max(row, h);
    }

private:
    std::string file;
    int number = 0;
    double x = 0, y = 0, row = 0;
    cairo_surface_t* surface = nullptr;
    cairo_t* cr = nullptr;

    void Begin() {
        surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(kSheetWidth), int(kSheetHeight));
        cr = cairo_create(surface);
        Pen(cr).Rect(0, 0, kSheetWidth, kSheetHeight, Lin({{0, "#2a4a78"}, {1, "#0b1b38"}}));
        x = y = kGap, row = 0;
    }
    void End() {
        WriteImage(file + std::to_string(number++) + ".png", surface);
        cairo_destroy(cr);
        cairo_surface_destroy(surface);
    }
};

}  // namespace

void WriteSheets(const std::vector<Drawing>& drawings, const std::string& folder) {
    std::filesystem::create_directories(folder + "/sheets");
    std::map<std::string, std::unique_ptr<Sheet>> sheets;
    for (const Drawing& d : drawings) {
        if (d.pixels.empty()) continue;
        auto& sheet = sheets[d.picture->family];
        // A family's first drawing finds a null pointer here.
        if (!sheet) sheet = std::make_unique<Sheet>(folder, d.picture->family);
        sheet->Add(d);
    }
}
