// How full the player's hangar is, counting the craft that are ordered but not finished.
#pragma once

struct Hangar {
    bool exists = false;
    int used = 0, room = 0;  // in population; without a hangar there is no room

    static Hangar OfPlayer();
    bool HasRoomFor(int population) const { return used + population <= room; }
};
