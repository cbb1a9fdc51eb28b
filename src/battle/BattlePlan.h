// A battle between two ships that are given as plain lists of parts, for tours and tests. It starts from the game
// screen like any other, but the server has not heard of it. As a step of a tour:
//
//     battle mine=505,507+915,601 enemy=1201,1203 craft=1:3,2:3 enemycraft=4:6 level=5 colony=1
//
// "+915" fits a piece of equipment with its test values; "1:3" is three craft of kind 1.
#pragma once

#include <array>
#include <vector>

struct BattlePlan {
    struct Item {
        int id, value1 = 0, value2 = 0, value3 = 0;
    };
    struct Piece {
        int kind;
        std::vector<Item> items = {};
    };

    // Each ship also gets a command centre, a monster its head, and a hangar where it has craft. The pieces stand in a
    // column from the top down, each touching the next; many of them in two columns.
    std::vector<Piece> mine, enemy;
    std::array<int, 4> craft{}, enemyCraft{};  // by kind
    int level = 3;                             // of all parts and craft, as far as the tables go
    bool colony = false;

    void Start() const;  // the screen then loads with the next frames
};
