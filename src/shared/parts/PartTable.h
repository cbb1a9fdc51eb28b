// Every kind of ship part as an object and as a picture: how large it is, what turns and shoots, where paint goes. The
// art program draws from this table and the game makes its templates from it (PartTemplates.cpp), so that a name in one
// is always a name in the other. Lengths on a part are units from its upper left corner, 32 to the cell.
#pragma once

#include <string>
#include <vector>

#include "shared/PartKinds.h"

struct PartSpot {
    float x = 0, y = 0;
};
// One that does not lie across the part's axis has a twin below it.
struct PartPatch {
    float x = 0, y = 0, w = 0, h = 0;
};

enum class PartFire {
    Never,
    Shots,   // one muzzle after another
    Beam,    // holds until the battle tells it to end
    Aura,    // works as long as its skill lasts
    Launch,  // the missile of a skill
};

struct PartWeapon {
    PartFire fire = PartFire::Never;
    std::vector<PartSpot> muzzles = {};
    std::string missile = {};  // class
    float pause = 0;           // from one muzzle to the next
    float aim = 0, rest = 0;   // seconds before and after the shot
    float recoil = 0;          // units
};

struct PartFamily {
    int kind = 0;
    std::string kindName;       // in the names of its clips
    std::string name;           // of its template; one with looks adds "_lv" and their number
    int looks = 0;              // they grow with the part's level; 0: one look without a number
    int width = 0, height = 0;  // cells
    std::string icon = {};      // "##" stands for the look in two digits
    std::string controller = "PartsController";
    PartWeapon weapon = {};
    std::vector<PartSpot> heads = {};  // what turns towards the target stands here
    PartSpot arm = {};                 // the middle of the upper one of two arms
    PartPatch main = {}, sub = {};     // painted areas
    bool paintedHead = false;          // they lie on the head
    int icons = 0;                     // where there are more icons than looks
    float iconSize = 0;                // longest side; 0: fits the lists

    bool Alive() const { return kind == MON_IC_hangar || (kind >= MON_head && kind <= 1300); }
    // Whether paint covers its armour: not that of crews, colonies and what drifts in space.
    bool HasCoat() const { return kind == Comandcenter || (kind > 100 && kind < 800 && kind != MON_IC_hangar); }
    int Looks() const { return looks ? looks : 1; }
    int Icons() const { return icons ? icons : Looks(); }
    std::string Template(int look) const { return looks ? name + "_lv" + std::to_string(look) : name; }
    std::string Icon(int look) const;
};

const std::vector<PartFamily>& PartFamilies();
const PartFamily* FindPartFamily(int kind);
// As the clips of a part call it; two guns that nobody sells yet borrow the looks of the Cerberus, but not its name.
std::string PartKindName(int kind);
// By the name of a template, such as "parts_atk_cannon_lv3", and its look. Null when there is none.
const PartFamily* FindPartFamily(const std::string& name, int& look);
