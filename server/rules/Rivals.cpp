#include "server/rules/Rivals.h"

#include <algorithm>
#include <array>

#include "server/rules/Numbers.h"
#include "server/tables/Stages.h"

namespace {

constexpr int kCount = 400, kFirstId = 500'001;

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

std::vector<Rival> Invent() {
    std::vector<Rival> rivals;
    for (int i = 0; i < kCount; ++i) {
        Rival rival;
        rival.id = kFirstId + i;
        const size_t mixed = static_cast<size_t>(i * 7 + i / 20);
        rival.name = std::string(first[mixed % first.size()]) + " " + last[static_cast<size_t>(i) % last.size()];
        rival.flag = flags[mixed % flags.size()];
        const double standing = 1 - static_cast<double>(i) / kCount;
        rival.medals = static_cast<int>(6'200 * standing * standing * standing) + (kCount - i) / 8;
        rival.level = std::clamp(static_cast<int>(3 + 17 * standing * standing + i % 3), 3, kStageCount);
        rival.wins = rival.medals / 14;
        rival.defences = rival.medals / 31;
        rival.sector = 1 + i % 7;
        rival.painting = i % 3 == 0 ? 700 + i % 39 : 0;
        rivals.push_back(rival);
    }
    return rivals;
}

}  // namespace

const std::vector<Rival>& Rivals::All() {
    static const std::vector<Rival> rivals = Invent();
    return rivals;
}

const Rival* Rivals::Find(int id) {
    if (id < kFirstId || id > kFirstId + kCount + kLegends) return nullptr;
    const int place = id - kFirstId;
    if (place > kCount) return &Legend(place - kCount);
    return place < kCount ? &All()[static_cast<size_t>(place)] : nullptr;
}

bool Rivals::Named(const std::string& name) {
    return std::any_of(All().begin(), All().end(), [&name](const Rival& rival) { return rival.name == name; });
}

int RankOf(int medals) {
    const auto better = [medals](const Rival& rival) { return rival.medals > medals; };
    return 1 + static_cast<int>(std::count_if(Rivals::All().begin(), Rivals::All().end(), better));
}

const Rival& Rivals::Near(int medals, int level) {
    std::vector<const Rival*> fitting;
    for (const Rival& rival : All())
        if (rival.level == level || rival.level == level - 1) fitting.push_back(&rival);
    std::sort(fitting.begin(), fitting.end(), [medals](const Rival* one, const Rival* other) {
        return std::abs(one->medals - medals) < std::abs(other->medals - medals);
    });
    if (fitting.empty()) return All().back();
    fitting.resize(std::min<size_t>(fitting.size(), 20));
    return *Dice::Pick(fitting);
}

// Legends fly ships of their own, which keep their place whoever holds it.
const Rival& Rivals::Legend(int place) {
    static const std::vector<Rival> all = [] {
        std::vector<Rival> ships;
        for (int i = 1; i <= kLegends; ++i) {
            Rival ship = All()[static_cast<size_t>(i - 1)];
            ship.id = kFirstId + kCount + i;
            ship.name = LegendName(i);
            ship.legend = i;
            ship.level = std::max(10, kStageCount - i / 10);
            ships.push_back(ship);
        }
        return ships;
    }();
    return all[static_cast<size_t>(std::clamp(place, 1, kLegends) - 1)];
}
