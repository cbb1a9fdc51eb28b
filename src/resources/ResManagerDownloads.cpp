// What the game takes from elsewhere in the net. Nobody waits for it, and nothing changes unless all of it has come.
#include "engine/app/Http.h"
#include "engine/basics/ReadNumber.h"
#include "engine/basics/Split.h"
#include "engine/drawing/Sprite.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"

namespace {

// The shifts give limits of 1 MiB for the sheet and 8 MiB for a picture.
const Http::Options kSheet{.seconds = 20, .mostBytes = 1u << 20}, kPicture{.seconds = 30, .mostBytes = 8u << 20};
constexpr int kTunedMissile = 1007, kLevels = 5;

}  // namespace

void ResManager::GetGoogleSheetCrescendo(std::function<void(bool)> done) {
    const std::string& address = Settings::Get().tuning_sheet;
    if (address.empty()) {
        // Without an address no request starts, so the caller hears false before this method
        // returns.
        if (done) done(false);
        return;
    }
    const Ref<ResManager> self(this);
    Http::Get(
        address,
        [self, done](HttpExchange& exchange) {
            // The order matters: the body is parsed only once self is there and the download has
            // succeeded.
            const bool tuned = self && exchange.Succeeded() && self->TuneMissile(exchange.body);
            if (!tuned)
                Log::Warn("The tuning sheet is of no use: ",
                          exchange.Succeeded() ? "it can't be read" : exchange.error);
            if (done) done(tuned);
        },
        kSheet);
}

// The sheet's parts end in "@". Four of them hold a value each for the five levels, in every second cell.
bool ResManager::TuneMissile(const std::string& sheet) {
    const Ref<WWWServer> server = WWWServer::instance();
    const std::vector<std::string> parts = Split(sheet, '@');
    // Parts 3 to 6 are read below, so at least seven must exist; parts 0 to 2 are ignored.
    if (parts.size() < 7) return false;
    const auto cell = [&](size_t part, int level) {
        const std::vector<std::string> cells = Split(parts[part], ',');
        // Level 1 reads cell 2 and level 5 reads cell 10, so a part needs eleven cells to serve
        // all levels.
        const size_t index = static_cast<size_t>(2 * level);
        return index < cells.size() ? cells[index] : "";
    };
    // Changes gather in these copies first, so a bad cell at level 4 leaves levels 1 to 3 of the
    // live table as they were.
    std::array<LUTMissile, kLevels> tuned;
    for (int level = 1; level <= kLevels; ++level) {
        const auto row = server->GetLUTMissile(kTunedMissile, level);
        if (!row) return false;
        // Starting from the whole current row keeps the fields that the sheet doesn't set.
        LUTMissile& missile = tuned.at(static_cast<size_t>(level - 1)) = *row;
        if (!ReadNumber(cell(3, level), missile.min_dmg) || !ReadNumber(cell(4, level), missile.atk_dmg) ||
            !ReadNumber(cell(5, level), missile.time_md) || !ReadNumber(cell(6, level), missile.draw_speed))
            return false;
    }
    // Each row is found again by its own level field, which must therefore match the level it was
    // fetched with.
    for (const LUTMissile& missile : tuned) *server->GetLUTMissile(kTunedMissile, missile.level) = missile;
    return true;
}

void ResManager::DownLoadEndPop(const std::string& url) {
    if (url.empty() || url == "Null") return;
    const Ref<ResManager> self(this);
    Http::Get(
        url,
        [self](HttpExchange& exchange) {
            if (!self || !exchange.Succeeded()) return;
            const auto* bytes = reinterpret_cast<const uint8_t*>(exchange.body.data());
            // A finished download may still not decode as a picture, and then spEndPopUrl stays
            // untouched.
            if (const Sprite* picture = Sprites::FromFile("farewell", {bytes, exchange.body.size()}))
                self->spEndPopUrl = picture;
        },
        kPicture);
}
