// The other captains of the league. Nobody plays them, but they have names, ships and medals.
#pragma once

#include <string>
#include <vector>

struct Rival {
    int id = 0;
    std::string name, flag;
    int level = 1, medals = 0, wins = 0, defences = 0, sector = 1;
    int painting = 0;
    int legend = 0;  // place among the legends, from 1 on
};

class Rivals {
public:
    static constexpr int kLegends = 102;
    static const std::vector<Rival>& All();  // by medals, the best first
    // Their medals change with each season. These are counted from the one in which the first player began.
    static const std::vector<Rival>& InSeason(int season);
    static int SeasonAt(int64_t moment);
    static const Rival* Find(int id);
    static bool Named(const std::string& name);
    // Somebody whom a captain of these medals and this level can beat.
    static const Rival& Near(int medals, int level);
    static const Rival& Legend(int place);
};

// The player's place in the league.
int RankOf(int medals);
int RankOf(int medals, int season);
