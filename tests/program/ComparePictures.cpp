// Compares the pictures that a tour left before and after a change: compare-pictures BEFORE AFTER SHEETS
// Names those that differ, and lays them side by side in SHEETS-1.png and so on, with an outline around what changed.
#include <cairo.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;

// Takes the names of all PNG files directly in two folders, passes over pairs whose bytes are
// equal, decodes the rest and counts the pixels that differ when both have the same size. Each
// picture that remains is printed as one line and pasted onto a sheet, the old one left and the
// new one right. A sheet is written when a fourth row is wanted, and the last one when the
// collection of sheets is destroyed at the end of the comparison. The outline comes from a coarse
// grid of cells that the pixel comparison marks.
constexpr int kWidth = 640, kHeight = 360, kGap = 8, kCaption = 22;  // of a picture on a sheet
constexpr int kRowHeight = kHeight + kCaption + kGap, kSheetWidth = 2 * kWidth + 3 * kGap, kRowsPerSheet = 3;
constexpr int kCell = 16;  // The outline follows squares of so many pixels.

struct Free {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* context) const { cairo_destroy(context); }
};
using Surface = std::unique_ptr<cairo_surface_t, Free>;
using Context = std::unique_ptr<cairo_t, Free>;

// Null when there is no such picture.
Surface Load(const fs::path& file) {
    // Cairo returns a surface in an error state rather than null when it can't read the file, so
    // its status has to be asked.
    Surface picture(cairo_image_surface_create_from_png(file.c_str()));
    if (cairo_surface_status(picture.get()) != CAIRO_STATUS_SUCCESS) return nullptr;
    return picture;
}

int Width(const Surface& picture) { return cairo_image_surface_get_width(picture.get()); }
int Height(const Surface& picture) { return cairo_image_surface_get_height(picture.get()); }

// The stride counts bytes, so it is added before the cast to pixels. This expects four bytes for
// each pixel.
const uint32_t* Row(const Surface& picture, int y) {
    return reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(picture.get()) +
                                             ptrdiff_t{y} * cairo_image_surface_get_stride(picture.get()));
}

// Where two pictures of the same size differ.
struct Difference {
    int columns, rows, pixels = 0;
    std::vector<char> cells;

    // Both must have the same size, since the bounds come from one of them. The grid has one cell
    // more than fit whole, for the remainder: at a width of 650, pixel 649 falls into column 40 of
    // 41. The cells start unmarked, and their size relies on columns and rows being declared
    // before them.
    Difference(const Surface& before, const Surface& after)
        : columns(Width(after) / kCell + 1), rows(Height(after) / kCell + 1), cells(size_t(columns) * rows) {
        for (int y = 0; y < Height(after); ++y)
            for (int x = 0; x < Width(after); ++x) {
                if (Row(before, y)[x] == Row(after, y)[x]) continue;
                ++pixels;
                cells[size_t(y / kCell) * columns + x / kCell] = true;
            }
    }
    // Places outside the grid count as unchanged, so an outline also closes at the edges of the
    // picture.
    bool At(int column, int row) const {
        return column >= 0 && row >= 0 && column < columns && row < rows && cells[size_t(row) * columns + column];
    }
    void Outline(cairo_t* cr) const {
        const auto line = [&](int x1, int y1, int x2, int y2) {
            cairo_move_to(cr, x1 * kCell, y1 * kCell);
            cairo_line_to(cr, x2 * kCell, y2 * kCell);
        };
        // A line is drawn wherever two neighbouring cells disagree, so touching cells share one
        // outline. The loops run one step past the grid to find its right and bottom borders.
        for (int y = 0; y <= rows; ++y)
            for (int x = 0; x <= columns; ++x) {
                if (At(x, y) != At(x, y - 1)) line(x, y, x + 1, y);
                if (At(x, y) != At(x - 1, y)) line(x, y, x, y + 1);
            }
        cairo_set_source_rgb(cr, 1, 0.2, 0.8);
        cairo_set_line_width(cr, 3);
        cairo_stroke(cr);
    }
};

class Sheets {
public:
    explicit Sheets(std::string file) : file(std::move(file)) {}
    ~Sheets() { Finish(); }

    void Add(const std::string& caption, const Surface& before, const Surface& after, const Difference* difference) {
        // A full sheet waits for the next picture before it is written, and Finish leaves no
        // surface, so that the next line begins a new sheet.
        if (row == kRowsPerSheet) Finish();
        if (!surface) Begin();
        const double y = row++ * kRowHeight + kCaption;
        cairo_set_source_rgb(context.get(), 1, 1, 1);
        cairo_move_to(context.get(), kGap, y - 6);
        cairo_show_text(context.get(), caption.c_str());
        if (before) Paste(before, kGap, y, difference);
        if (after) Paste(after, kWidth + 2 * kGap, y, difference);
    }

private:
    std::string file;
    int number = 0, row = 0;
    Surface surface;
    Context context;

    void Begin() {
        surface.reset(cairo_image_surface_create(CAIRO_FORMAT_RGB24, kSheetWidth, kRowsPerSheet * kRowHeight));
        context.reset(cairo_create(surface.get()));
        cairo_select_font_face(context.get(), "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
        cairo_set_font_size(context.get(), 15);
    }
    void Paste(const Surface& picture, double x, double y, const Difference* difference) {
        // The smaller ratio keeps the whole picture in its place: 360 by 640 is scaled by 0.5625,
        // not by 1.78.
        const double scale = std::min(double(kWidth) / Width(picture), double(kHeight) / Height(picture));
        // The outline is drawn in the picture's own pixels under this scale, which must be undone
        // before the next picture is placed.
        cairo_save(context.get());
        cairo_translate(context.get(), x, y);
        cairo_scale(context.get(), scale, scale);
        cairo_set_source_surface(context.get(), picture.get(), 0, 0);
        cairo_paint(context.get());
        if (difference) difference->Outline(context.get());
        cairo_restore(context.get());
    }
    void Finish() {
        // Without any difference no sheet was begun, and the destructor writes nothing.
        if (!surface) return;
        const std::string path = file + "-" + std::to_string(++number) + ".png";
        // Cuts off the rows that stayed empty: two pictures give a height of 780.
        const Surface used(cairo_surface_create_for_rectangle(surface.get(), 0, 0, kSheetWidth, row * kRowHeight));
        if (cairo_surface_write_to_png(used.get(), path.c_str()) != CAIRO_STATUS_SUCCESS)
            std::fprintf(stderr, "cannot write %s\n", path.c_str());
        context.reset();
        surface.reset();
        row = 0;
    }
};

std::set<std::string> PicturesIn(const fs::path& folder) {
    std::set<std::string> names;
    // With an error code, a missing folder yields no names instead of an exception, and all
    // pictures of the other folder are then told as new or gone.
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(folder, missing))
        if (entry.path().extension() == ".png") names.insert(entry.path().filename());
    return names;
}

std::string Bytes(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

void Compare(const fs::path& before, const fs::path& after, const std::string& sheetFile) {
    std::set<std::string> names = PicturesIn(before);
    names.merge(PicturesIn(after));
    Sheets sheets(sheetFile);
    for (const std::string& name : names) {
        if (Bytes(before / name) == Bytes(after / name)) continue;
        const Surface old = Load(before / name), present = Load(after / name);
        std::unique_ptr<Difference> difference;
        std::string how = !old ? "is new" : !present ? "is gone" : "has another size";
        if (old && present && Width(old) == Width(present) && Height(old) == Height(present)) {
            difference = std::make_unique<Difference>(old, present);
            // Files can differ in their bytes and still hold the same pixels, for example when
            // they are compressed differently.
            if (difference->pixels == 0) continue;
            how = std::to_string(difference->pixels) + " pixels differ";
        }
        const std::string line = (after.filename() / name).string() + ": " + how;
        std::printf("%s\n", line.c_str());
        sheets.Add(line, old, present, difference.get());
    }
}

}  // namespace

int main(int count, char** arguments) {
    // Differences don't change the exit status, which is 2 for a wrong call and 0 after a
    // comparison.
    if (count != 4) return std::fputs("compare-pictures BEFORE AFTER SHEETS\n", stderr), 2;
    std::setvbuf(stdout, nullptr, _IOLBF, 0);  // Several of these write side by side.
    Compare(arguments[1], arguments[2], arguments[3]);
}
