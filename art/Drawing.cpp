/*
 * Runs a picture's recipe through Cairo and keeps the result on disk. Draw first plays the recipe
 * into a script that is only hashed, and looks for a cache file named by that hash. If it finds
 * none, it plays the recipe again into pixels, which are then trimmed or, for a picture that
 * stands alone, written whole as an image. A recipe must therefore make the same calls each time
 * it runs.
 */
#include "Drawing.h"

#include <cairo-script.h>

#include <cctype>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <thread>

#include <jpeglib.h>

// FNV-1a, byte by byte. Passing an earlier result as hash goes on where that call stopped, so
// several pieces can be hashed one after the other.
uint64_t Hash(const void* data, size_t size, uint64_t hash) {
    for (const auto* c = static_cast<const unsigned char*>(data); size--; c++) hash = (hash ^ *c) * 0x100000001b3u;
    return hash;
}

std::string CacheFile(const std::string& folder, uint64_t fingerprint) {
    char name[30];
    std::snprintf(name, sizeof name, "/cache/%016llx", static_cast<unsigned long long>(fingerprint));
    return folder + name;
}

std::string OwnFile(const std::string& folder, const Picture& picture) {
    return folder + "/pictures/" + picture.name + "." + picture.alone;
}

static void WriteJpeg(const std::string& file, cairo_surface_t* surface) {
    constexpr int kQuality = 92;
    const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
    FILE* out = std::fopen(file.c_str(), "wb");
    if (!out) throw std::runtime_error("cannot write " + file);
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    jpeg_stdio_dest(&jpeg, out);
    jpeg.image_width = width, jpeg.image_height = height;
    // On little-endian machines Cairo's 32-bit pixels lie in memory as blue, green, red and alpha;
    // the fourth byte is skipped. The colour space must be set before jpeg_set_defaults, which
    // chooses the file's settings by it.
    jpeg.input_components = 4, jpeg.in_color_space = JCS_EXT_BGRX;
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, kQuality, true);
    jpeg_start_compress(&jpeg, true);
    for (int y = 0; y < height; y++) {
        JSAMPROW row = cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    if (std::fclose(out) != 0) throw std::runtime_error("cannot write " + file);
}

// Written beside and renamed, so that a broken run leaves no half files.
void WriteImage(const std::string& file, cairo_surface_t* surface) {
    if (file.ends_with(".jpg")) WriteJpeg(file + "~", surface);
    else if (cairo_surface_write_to_png(surface, (file + "~").c_str()))
        throw std::runtime_error("cannot write " + file);
    std::filesystem::rename(file + "~", file);
}

static int Pixels(double units, double density) { return int(std::lround(units * density)); }

// Rounded up to the grid, which puts the corner of the full size on even pixels: 5 becomes (5 + 1)
// / 2 * 2 = 6.
static int MarginPixels(const Picture& p) { return (Pixels(p.margin, p.density) + kGrid - 1) / kGrid * kGrid; }

static void Run(const Picture& picture, cairo_surface_t* surface, double turn = 0) {
    cairo_t* cr = cairo_create(surface);
    cairo_rotate(cr, turn);
    const int margin = MarginPixels(picture);
    cairo_translate(cr, margin, margin);
    cairo_scale(cr, picture.density, picture.density);
    Pen pen(cr);
    picture.draw(pen);
    // A Cairo context remembers its first error and ignores later calls, so one check after the
    // recipe covers all of it.
    if (cairo_status(cr)) throw std::runtime_error(picture.name + ": " + cairo_status_to_string(cairo_status(cr)));
    cairo_destroy(cr);
}

// Cairo writes down every call instead of painting it, so a picture counts as changed only when its drawing did.
static uint64_t Fingerprint(const Picture& picture, int width, int height) {
    constexpr double kAskew = .5;  // Cairo can't write down all outlines that have only upright edges
    const double measures[] = {double(width), double(height), picture.density, double(MarginPixels(picture))};
    uint64_t hash = Hash(measures, sizeof measures);
    // A picture that changes from PNG to JPEG needs a new file although its drawing stays the
    // same.
    hash = Hash(picture.alone.data(), picture.alone.size(), hash);
    // Groups are called "s1316" and counted through all threads; their numbers say nothing about the picture.
    struct Taken {
        uint64_t hash;
        bool inName = false;
    } taken{hash};
    const auto take = [](void* closure, const unsigned char* letter, unsigned size) {
        Taken& taken = *static_cast<Taken*>(closure);
        for (; size--; letter++) {
            // Of "s1316" only the s is hashed, while digits that don't follow an s count in full.
            // inName outlives the call, because a name may be split between two pieces of the
            // stream.
            taken.inName = *letter == 's' || (taken.inName && std::isdigit(*letter));
            if (!taken.inName || *letter == 's') taken.hash = Hash(letter, 1, taken.hash);
        }
        return CAIRO_STATUS_SUCCESS;
    };
    cairo_device_t* script = cairo_script_create_for_stream(take, &taken);
    cairo_surface_t* surface = cairo_script_surface_create(script, CAIRO_CONTENT_COLOR_ALPHA, width, height);
    Run(picture, surface, kAskew);
    cairo_surface_destroy(surface);
    // Finishing the device sends the rest of the script to take, so the hash must not be read
    // before this.
    cairo_device_finish(script);
    cairo_device_destroy(script);
    return taken.hash;
}

// Cuts empty borders off; one empty pixel stays, so that edges remain soft when the picture turns or shrinks.
static void Trim(Drawing& drawing, cairo_surface_t* surface, int margin) {
    const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
    const int stride = cairo_image_surface_get_stride(surface) / 4;
    const auto* data = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(surface));
    // right and bottom lie one past the last painted pixel. If nothing is painted, left stays at
    // width and right at 0.
    int left = width, right = 0, top = height, bottom = 0;
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            if (data[y * stride + x]) {
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = y + 1;
            }
    if (left >= right) throw std::runtime_error(drawing.picture->name + " is empty");
    if (margin && (!left || !top || right == width || bottom == height))
        std::fprintf(stderr, "%s is cut off: it needs a wider margin\n", drawing.picture->name.c_str());
    // One pixel further out, then down to the grid: 7 and 8 both give 6. The margin is a multiple
    // of the grid too, so x and y stay even.
    left = std::max(0, left - 1) / kGrid * kGrid, top = std::max(0, top - 1) / kGrid * kGrid;
    right = std::min(width, right + 1), bottom = std::min(height, bottom + 1);
    drawing.x = left - margin, drawing.y = top - margin, drawing.w = right - left, drawing.h = bottom - top;
    for (int y = top; y < bottom; y++)
        drawing.pixels.insert(drawing.pixels.end(), data + y * stride + left, data + y * stride + right);
}

// Reads what WriteCache wrote: x, y, w and h as ints, then w * h pixels. The fingerprint knows
// nothing of this layout or of how Trim cuts, so a change to either needs an empty cache.
static bool ReadCache(Drawing& drawing, const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    int box[4];
    if (!in.read(reinterpret_cast<char*>(box), sizeof box)) return false;
    drawing.x = box[0], drawing.y = box[1], drawing.w = box[2], drawing.h = box[3];
    drawing.pixels.resize(size_t(drawing.w) * drawing.h);
    return bool(in.read(reinterpret_cast<char*>(drawing.pixels.data()), std::streamsize(drawing.pixels.size() * 4)));
}

static void WriteCache(const Drawing& drawing, const std::string& file) {
    const int box[4] = {drawing.x, drawing.y, drawing.w, drawing.h};
    // Two pictures that look the same share a file and may be drawn at the same time.
    const std::string part = file + "~" + std::to_string(std::hash<std::thread::id>()(std::this_thread::get_id()));
    {
        std::ofstream out(part, std::ios::binary);
        out.write(reinterpret_cast<const char*>(box), sizeof box);
        out.write(reinterpret_cast<const char*>(drawing.pixels.data()), std::streamsize(drawing.pixels.size() * 4));
        if (!out.flush()) throw std::runtime_error("cannot write " + file);
    }
    std::filesystem::rename(part, file);
}

Drawing Draw(const Picture& picture, const std::string& folder) {
    Drawing drawing;
    drawing.picture = &picture;
    drawing.fullWidth = Pixels(picture.width, picture.density),
    drawing.fullHeight = Pixels(picture.height, picture.density);
    const int margin = MarginPixels(picture);
    const int width = drawing.fullWidth + 2 * margin, height = drawing.fullHeight + 2 * margin;
    drawing.fingerprint = Fingerprint(picture, width, height);

    const std::string cached = CacheFile(folder, drawing.fingerprint);
    const std::string alone = picture.alone.empty() ? "" : OwnFile(folder, picture);
    // For a picture that stands alone the cache file is only a mark, a box of zeros without
    // pixels, that this version was written; the image itself must exist as well.
    if (alone.empty() ? ReadCache(drawing, cached) : std::filesystem::exists(cached) && std::filesystem::exists(alone))
        return drawing;

    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    Run(picture, surface);
    // Trim and WriteJpeg read the surface's memory directly, so Cairo must first finish what is
    // pending.
    cairo_surface_flush(surface);
    if (alone.empty()) Trim(drawing, surface, margin);
    else WriteImage(alone, surface);
    cairo_surface_destroy(surface);
    // Comes last, so that a picture that stands alone gets its mark only after its image is
    // written.
    WriteCache(drawing, cached);
    return drawing;
}
