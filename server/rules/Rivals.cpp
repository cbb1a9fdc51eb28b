/*
 * Invents the league from fixed formulas, so the same season gives the same captains on every
 * start. LeagueOf builds the 26 seasons at the first question and keeps them, and the other
 * functions look things up in the season that the accounts' clock points to. Chance comes in at
 * one place, the choice of an opponent in Near. References and pointers handed out stay valid
 * while the program runs, but an id or a place may mean other medals in the next season.
 */
#include "server/rules/Rivals.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "server/Accounts.h"
#include "server/rules/Numbers.h"
#include "server/tables/Stages.h"
#include "shared/ItemKinds.h"
#include "shared/Rules.h"

namespace {

// Captains have the ids 500'001 to 500'400 and legends 500'402 to 500'503. Find tells the two
// apart by these ranges.
constexpr int kCount = 400, kFirstId = 500'001;
// Their medals rise and fall by such a share. After so many seasons they all stand where they began.
constexpr double kSwing = 0.12;
constexpr int kSeasons = 26;

const std::array<const char*, 20> first = {"Iron",  "Silent", "Lucky",  "Red",   "Old",    "Cosmic", "Rusty",
                                           "Brave", "Sleepy", "Golden", "Mad",   "Little", "Honest", "Black",
                                           "Swift", "Quiet",  "Wild",   "Polar", "Solar",  "Salty"};
const std::array<const char*, 20> last = {"Mira",   "Otter",  "Comet", "Baker", "Fox",     "Anchor", "Tereza",
                                          "Walrus", "Orion",  "Pilot", "Nadia", "Crow",    "Yuki",   "Hammer",
                                          "Lotte",  "Badger", "Ravi",  "Dune",  "Kestrel", "Bruno"};
const std::array<const char*, 12> flags = {"KR", "US", "DE", "FR", "JP", "BR", "TH", "FI", "IN", "PL", "CA", "ES"};

// The three ranks of legends; the game puts the words and the number together.
std::string LegendName(int place) {
    const char* title = place <= 13 ? "STRKEY#DESTROYER" : place <= 47 ? "STRKEY#BLOODSHIP" : "STRKEY#PAINSHIP";
    return std::string(title) + "#" + std::to_string(place);
}

// Each in a rhythm of its own, so that neighbours overtake each other.
double SwingOf(int captain, int season) {
    // Captain 3 has rhythm 1 + 21 % 5 = 2 and begins downwards. The rhythm is a whole number, so
    // the sine is back at zero after 26 seasons, and the factor stays between 0.88 and 1.12.
    const int rhythm = 1 + captain * 7 % 5, direction = captain % 2 == 0 ? 1 : -1;
    return 1 + kSwing * direction * std::sin(2 * std::numbers::pi * rhythm * season / kSeasons);
}

struct League {
    std::vector<Rival> captains, legends;
};

// Every third ship is painted.
int PaintOf(int place) { return place % 3 == 0 ? kFirstPaint + place % (kLastPaint - kFirstPaint + 1) : 0; }

std::vector<Rival> InventCaptains(int season) {
    std::vector<Rival> rivals;
    for (int i = 0; i < kCount; ++i) {
        Rival rival;
        rival.id = kFirstId + i;
        // The last part moves the first name on by one every twenty captains. Without it captain
        // 20 would be called like captain 0, and with it the 400 names are all different.
        const size_t mixed = static_cast<size_t>(i * 7 + i / 20);
        rival.name = std::string(first[mixed % first.size()]) + " " + last[static_cast<size_t>(i) % last.size()];
        rival.flag = flags[mixed % flags.size()];
        // From 1 for the first down to just above 0. Captain 200 stands at 0.5, which gives 775 +
        // 25 = 800 medals before the swing and level 3 + 4.25 + 2, cut to 9.
        const double standing = 1 - static_cast<double>(i) / kCount;
        const int medals = static_cast<int>(6'200 * standing * standing * standing) + (kCount - i) / 8;
        rival.medals = static_cast<int>(medals * SwingOf(i, season));
        rival.level = std::clamp(static_cast<int>(3 + 17 * standing * standing + i % 3), 3, kStageCount);
        // Taken from the medals before the swing, so wins and defences are the same in each
        // season.
        rival.wins = medals / 14;
        rival.defences = medals / 31;
        rival.sector = 1 + i % 7;
        rival.painting = PaintOf(i);
        rivals.push_back(rival);
    }
    // All() promises the best first, and Near takes the last one as the weakest. Equal medals keep
    // the order of invention.
    std::ranges::stable_sort(rivals, std::greater(), &Rival::medals);
    return rivals;
}

// Legends fly ships of their own, which keep their place whoever holds it.
std::vector<Rival> InventLegends(const std::vector<Rival>& captains) {
    std::vector<Rival> ships;
    for (int i = 1; i <= Rivals::kLegends; ++i) {
        // Flag, medals, wins and defences come from the captain who holds that place in this
        // season. The fields set below depend on the place alone.
        Rival ship = captains[static_cast<size_t>(i - 1)];
        ship.id = kFirstId + kCount + i;
        ship.name = LegendName(i);
        ship.legend = i;
        ship.level = std::max(10, kStageCount - i / 10);
        ship.sector = 1 + (i - 1) % 7;
        ship.painting = PaintOf(i - 1);
        ships.push_back(ship);
    }
    return ships;
}

const League& LeagueOf(int season) {
    // Made once, at the first call, and never changed afterwards, which is why callers may keep
    // references.
    static const std::vector<League> leagues = [] {
        std::vector<League> all(kSeasons);
        for (int i = 0; i < kSeasons; ++i) {
            League& league = all[static_cast<size_t>(i)];
            league.captains = InventCaptains(i);
            league.legends = InventLegends(league.captains);
        }
        return all;
    }();
    // Season 26 is season 0 again. The number must not be negative, and SeasonAt sees to that.
    return leagues[static_cast<size_t>(season % kSeasons)];
}

}  // namespace

int Rivals::SeasonAt(int64_t moment) {
    // Without accounts or captains there is nothing to count from, and the league stands at its
    // beginning.
    if (!Accounts::InUse() || Accounts::Here().captains.empty()) return 0;
    const int64_t began = Accounts::Here().captains.front().since / Rules::kSeasonSeconds;
    // Whole seasons are subtracted, not moments: whoever began on the last day of a season is in
    // season 1 the day after.
    return static_cast<int>(std::max<int64_t>(0, moment / Rules::kSeasonSeconds - began));
}

static int PresentSeason() { return Accounts::InUse() ? Rivals::SeasonAt(Accounts::Here().now) : 0; }

const std::vector<Rival>& Rivals::All() { return InSeason(PresentSeason()); }
const std::vector<Rival>& Rivals::InSeason(int season) { return LeagueOf(season).captains; }

const Rival* Rivals::Find(int id) {
    // Legends are looked for first, as they are not in All(). An id that belongs to nobody gives
    // null.
    if (id > kFirstId + kCount && id <= kFirstId + kCount + kLegends) return &Legend(id - kFirstId - kCount);
    const auto found = std::ranges::find(All(), id, &Rival::id);
    return found == All().end() ? nullptr : &*found;
}

bool Rivals::Named(const std::string& name) {
    return std::any_of(All().begin(), All().end(), [&name](const Rival& rival) { return rival.name == name; });
}

int RankOf(int medals) { return RankOf(medals, PresentSeason()); }

int RankOf(int medals, int season) {
    // Only those with more medals count, so equals share the better place. With none above her the
    // rank is 1, with all 400 above her it is 401.
    const auto better = [medals](const Rival& rival) { return rival.medals > medals; };
    return 1 + static_cast<int>(std::ranges::count_if(Rivals::InSeason(season), better));
}

const Rival& Rivals::Near(int medals, int level) {
    std::vector<const Rival*> fitting;
    // Her own level and the one below fit, never a higher one.
    for (const Rival& rival : All())
        if (rival.level == level || rival.level == level - 1) fitting.push_back(&rival);
    std::sort(fitting.begin(), fitting.end(), [medals](const Rival* one, const Rival* other) {
        return std::abs(one->medals - medals) < std::abs(other->medals - medals);
    });
    // A level that no rival has, or nearly has, gets the captain with the fewest medals.
    if (fitting.empty()) return All().back();
    // Of the twenty nearest in medals one is drawn, so that she doesn't meet the same one each
    // time.
    fitting.resize(std::min<size_t>(fitting.size(), 20));
    return *Dice::Pick(fitting);
}

const Rival& Rivals::Legend(int place) {
    return LeagueOf(PresentSeason()).legends[static_cast<size_t>(std::clamp(place, 1, kLegends) - 1)];
}
