/*
 * Looks up a wanted letter by a packed key and, when it is not known, paints it with cairo on a
 * small sheet, copies it into a cell of a shared page and remembers it. Pages are split into
 * blocks, and a free block is cut into cells of one size when a letter finds no free cell of its
 * size. When room is short, cells and blocks return to the free lists, chosen by the frame in
 * which they were last asked for; those of the running frame stay. Paint leaves its result in the
 * sheet and in stretch, which Add and Upload read right after it.
 */
#include "engine/text/GlyphPages.h"

#include <cairo.h>

#include "engine/basics/Clock.h"
#include "engine/drawing/Pages.h"
#include "engine/text/Fonts.h"
#include "engine/text/TextLayout.h"

namespace {

constexpr int kPageSize = 512, kBlockSize = 128;
// From 12 pages on, MakeRoom clears old letters before it adds a page; at 64 it adds none, and a
// letter without a cell gets an empty picture.
constexpr int kUsualPages = 12, kMostPages = 64;
// A block holds cells of one size; each letter goes into the smallest cell that takes it.
constexpr int kCellSizes[] = {12, 16, 21, 25, 32, 42, 64, 128};
constexpr float kLargestLetter = 200;  // pixels; beyond, it is stretched

struct Cell {
    uint64_t key = 0;
    // In a block, -1 marks a free cell, to which known holds no pointer.
    int lastSeen = -1;
    GlyphPicture picture;
    int x = 0, y = 0, size = 0;
};

struct Block {
    int page = 0, x = 0, y = 0;
    int size = 0;  // of its cells; 0 while it has none
    // Held by pointer, since known and freeCells keep addresses of cells that must not move.
    std::vector<std::unique_ptr<Cell>> cells;

    int LastSeen() const {
        int last = -1;
        for (const auto& cell : cells) last = std::max(last, cell->lastSeen);
        return last;
    }
};

class Store {
public:
    const GlyphPicture& Find(const GlyphPages::Wanted& wanted) {
        const uint64_t key = KeyOf(wanted);
        if (const auto found = known.find(key); found != known.end()) {
            found->second->lastSeen = Clock::Frame();
            return found->second->picture;
        }
        return Add(key, wanted);
    }

private:
    // Packs the wish into bits: id from 0, face from 24, size from 32, outline from 48, phase from
    // 57, condensed at 60. Sizes count in eighths of a pixel, so 22.3 becomes 178 and shares its
    // picture with 22.25. The limits keep the fields apart: 4000 * 8 needs 15 bits, 60 * 8 needs
    // 9.
    static uint64_t KeyOf(const GlyphPages::Wanted& wanted) {
        const auto eighths = [](float value, float most) { return uint64_t(std::clamp(value, 0.f, most) * 8 + 0.5f); };
        return uint64_t(wanted.id & 0xffffff) | uint64_t(wanted.face & 0xff) << 24 | eighths(wanted.size, 4000) << 32 |
               eighths(wanted.outline, 60) << 48 | uint64_t(wanted.phase) << 57 | uint64_t(wanted.condensed) << 60;
    }

    const GlyphPicture& Add(uint64_t key, const GlyphPages::Wanted& wanted) {
        static const GlyphPicture nothing;
        const Area painted = Paint(wanted);
        // A blank is remembered too, in a cell outside the blocks, so that it is not measured
        // again and takes no room on a page.
        if (painted.size.x <= 0) {
            blanks.push_back(std::make_unique<Cell>());
            known[key] = blanks.back().get();
            return nothing;
        }
        const int needed = static_cast<int>(std::max(painted.size.x, painted.size.y));
        // A letter of 26 pixels gets a cell of 32. Paint caps both sides at kBlockSize, the last
        // entry, so the search finds a size.
        const int size = *std::lower_bound(std::begin(kCellSizes), std::end(kCellSizes), needed);
        Cell* cell = TakeCell(size);
        // Nothing is remembered here, so the next Find for this letter tries again.
        if (!cell) return nothing;
        known[key] = cell;
        cell->key = key;
        cell->lastSeen = Clock::Frame();
        Upload(*cell);
        // Cells count rows from the top, onPage from the bottom: a letter 20 high in a cell at y 0
        // starts at 512 - 0 - 20 = 492.
        const Vec2 corner(cell->x, kPageSize - cell->y - painted.size.y);
        cell->picture.onPage = {corner / float(kPageSize), painted.size / float(kPageSize)};
        // Undoes the shrinking, so that a letter wanted at 400 pixels and painted at 200 still
        // covers its full area.
        cell->picture.area = {painted.low / stretch, painted.size / stretch};
        return cell->picture;
    }

    // Paints into the upper left corner of the sheet, with an empty rim of one pixel, and gives the area around the
    // letter's origin that was painted.
    Area Paint(const GlyphPages::Wanted& wanted) {
        const Fonts::Face& face = Fonts::Get(wanted.face);
        stretch = std::min(1.f, kLargestLetter / wanted.size);
        const auto outline = [&] {
            const double size = wanted.size * face.growth * stretch,
                         wide = size * (wanted.condensed ? TextLayout::kCondensedWidth : 1);
            const cairo_matrix_t matrix{wide, 0, face.lean * wide, size, 0, 0};
            cairo_set_font_face(pen, face.outlines);
            cairo_set_font_matrix(pen, &matrix);
            const cairo_glyph_t glyph{wanted.id, double(wanted.phase) / GlyphPages::kPhases, 0};
            cairo_new_path(pen);
            cairo_glyph_path(pen, &glyph, 1);
        };
        // Drops the shift left by the letter before; the extents must be taken around the origin.
        cairo_identity_matrix(pen);
        outline();
        double left, top, right, bottom;
        cairo_path_extents(pen, &left, &top, &right, &bottom);
        if (right <= left || bottom <= top) return {};
        // The outline and one empty pixel on either side; the further 1 in the next line allows
        // for rounding to whole pixels.
        const double around = wanted.outline * stretch + 1;
        const double most = std::max(right - left, bottom - top) + 2 * around + 1;
        if (most > kBlockSize) {
            stretch *= float((kBlockSize - 1) / most);
            outline();
            cairo_path_extents(pen, &left, &top, &right, &bottom);
        }
        // Measured again, since stretch may just have shrunk while the empty pixel did not.
        const double rim = wanted.outline * stretch + 1;
        left = std::floor(left - rim);
        top = std::floor(top - rim);
        right = std::ceil(right + rim);
        bottom = std::ceil(bottom + rim);

        cairo_set_operator(pen, CAIRO_OPERATOR_CLEAR);
        cairo_paint(pen);
        cairo_set_operator(pen, CAIRO_OPERATOR_OVER);
        cairo_translate(pen, -left, -top);
        // The path is built anew because cairo fixed the earlier one before the shift.
        outline();
        if (wanted.outline > 0) {
            // A stroke lies half inside the path, so twice the width leaves the wanted outline
            // outside. The path is kept for the fill.
            cairo_set_line_width(pen, 2 * wanted.outline * stretch);
            cairo_stroke_preserve(pen);
        }
        cairo_fill(pen);
        const double width = std::min<double>(right - left, kBlockSize),
                     height = std::min<double>(bottom - top, kBlockSize);
        // Cairo counts y downwards, the area upwards, hence the negated lower edge.
        return {Vec2(left, -top - height), Vec2(width, height)};
    }

    // The whole cell, so that nothing of an earlier letter stays at its rim.
    void Upload(const Cell& cell) {
        cairo_surface_flush(sheet);
        const uint8_t* from = cairo_image_surface_get_data(sheet);
        const int stride = cairo_image_surface_get_stride(sheet);
        // White everywhere; the sheet gives only the alpha. Its rows are stride bytes apart, which
        // may be more than its width.
        pixels.assign(size_t(cell.size) * cell.size * 4, 255);
        for (int y = 0; y < cell.size; ++y)
            for (int x = 0; x < cell.size; ++x) pixels[(size_t(y) * cell.size + x) * 4 + 3] = from[y * stride + x];
        Pages::Update(cell.picture.page, cell.x, cell.y, cell.size, cell.size, pixels.data());
    }

    Cell* TakeCell(int size) {
        // The reference outlasts the calls below, as a map does not move its entries when others
        // are added.
        auto& free = freeCells[size];
        if (free.empty()) {
            // MakeRoom may free cells of this size or whole blocks, so both lists are looked at
            // again afterwards.
            if (freeBlocks.empty()) MakeRoom(size);
            if (free.empty() && !freeBlocks.empty()) Divide(*freeBlocks.back(), size);
        }
        if (free.empty()) return nullptr;
        Cell* cell = free.back();
        free.pop_back();
        return cell;
    }

    // Takes the last free block, so the caller must pass just that one. Cells of 21 give 6 * 6 =
    // 36, and a strip of 2 pixels stays unused.
    void Divide(Block& block, int size) {
        freeBlocks.pop_back();
        block.size = size;
        for (int y = 0; y + size <= kBlockSize; y += size)
            for (int x = 0; x + size <= kBlockSize; x += size) {
                block.cells.push_back(std::make_unique<Cell>());
                Cell& cell = *block.cells.back();
                cell.picture.page = block.page;
                cell.x = block.x + x;
                cell.y = block.y + y;
                cell.size = size;
                freeCells[size].push_back(&cell);
            }
    }

    // A further page while there are few; then blocks of which nothing was seen for long, then single letters. What
    // this frame shows stays, whatever it costs.
    void MakeRoom(int size) {
        if (pages < kUsualPages) return AddPage();
        std::vector<std::pair<int, Block*>> old;
        for (const auto& block : blocks)
            if (const int last = block->LastSeen(); last < Clock::Frame()) old.push_back({last, block.get()});
        std::sort(old.begin(), old.end());
        // The oldest quarter, rounded up: 5 give 2, 1 gives 1, 0 gives 0. Clearing several at once
        // spares the next letters this search.
        old.resize((old.size() + 3) / 4);
        for (const auto& [last, block] : old) Empty(*block);
        if (!old.empty()) return;

        // Every block holds something of this frame by now. No cell of this size is free here, so
        // Forget cannot list one twice.
        std::vector<Cell*> cells;
        for (const auto& block : blocks)
            if (block->size == size)
                for (const auto& cell : block->cells)
                    if (cell->lastSeen < Clock::Frame()) cells.push_back(cell.get());
        std::sort(cells.begin(), cells.end(), [](const Cell* a, const Cell* b) { return a->lastSeen < b->lastSeen; });
        cells.resize((cells.size() + 3) / 4);
        for (Cell* cell : cells) Forget(*cell);
        if (cells.empty() && pages < kMostPages) AddPage();
    }

    void AddPage() {
        const int page = Pages::Add({kPageSize, kPageSize, {}}, Pages::Kind::Shared);
        ++pages;
        // Backwards, because Divide takes from the end of the list: the block at 0, 0 is used
        // first.
        for (int y = kPageSize - kBlockSize; y >= 0; y -= kBlockSize)
            for (int x = kPageSize - kBlockSize; x >= 0; x -= kBlockSize) {
                blocks.push_back(std::make_unique<Block>(Block{page, x, y}));
                freeBlocks.push_back(blocks.back().get());
            }
    }

    void Forget(Cell& cell) {
        known.erase(cell.key);
        cell.lastSeen = -1;
        freeCells[cell.size].push_back(&cell);
    }

    void Empty(Block& block) {
        // The free list must lose these cells before they are destroyed below. Division finds
        // their block: x 140 lies in the column that starts at 128.
        std::erase_if(freeCells[block.size], [&](const Cell* cell) {
            return cell->picture.page == block.page && cell->x / kBlockSize == block.x / kBlockSize &&
                   cell->y / kBlockSize == block.y / kBlockSize;
        });
        // A free cell still carries its old key, which may by now belong to another cell, so only
        // used ones are erased.
        for (const auto& cell : block.cells)
            if (cell->lastSeen >= 0) known.erase(cell->key);
        block.cells.clear();
        block.size = 0;
        freeBlocks.push_back(&block);
    }

    std::unordered_map<uint64_t, Cell*> known;
    std::vector<std::unique_ptr<Cell>> blanks;
    std::vector<std::unique_ptr<Block>> blocks;
    std::vector<Block*> freeBlocks;
    std::map<int, std::vector<Cell*>> freeCells;
    int pages = 0;

    // Must stand before pen, whose initializer draws on it.
    cairo_surface_t* sheet = cairo_image_surface_create(CAIRO_FORMAT_A8, kBlockSize, kBlockSize);
    cairo_t* pen = MakePen();
    std::vector<uint8_t> pixels;
    float stretch = 1;  // of the letter painted last

    cairo_t* MakePen() {
        cairo_t* made = cairo_create(sheet);
        cairo_font_options_t* options = cairo_font_options_create();
        // Hinting could pull outlines to whole pixels and undo the quarter steps of phase.
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
        cairo_set_font_options(made, options);
        cairo_font_options_destroy(options);
        cairo_set_line_join(made, CAIRO_LINE_JOIN_ROUND);
        return made;
    }
};

}  // namespace

const GlyphPicture& GlyphPages::Find(const Wanted& wanted) {
    static Store store;
    return store.Find(wanted);
}
