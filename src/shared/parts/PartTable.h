// Every kind of ship part as an object and as a picture: how large it is, what turns and shoots, where paint goes. The
// art program draws from this table and the game makes its templates from it (PartTemplates.cpp), so that a name in one
// is always a name in the other. Lengths on a part are units from its upper left corner, 32 to the cell.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "shared/PartKinds.h"
#include "shared/parts/EAudioClip.h"
#include "shared/parts/PartRoles.h"
#include "shared/tables/EKindMissile.h"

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
    EKindMissile missile{};
    float pause = 0;          // from one muzzle to the next
    float aim = 0, rest = 0;  // seconds before and after the shot
    float recoil = 0;         // units
};

// How the damage that a weapon is said to do in a second follows from that of one strike.
struct PartFirepower {
    enum Count {
        None,
        PerSalvo,
        PerBeam,
        PerGrip,
        PerSlug,
        PerBall,
        PerLightning,
        PerCrescendo,
        PerShot,
        PerPair,
        PerStrike
    };
    Count count = None;
    int shots = 1;  // of a salvo, or at a time
    float gap = 0;  // seconds between the shots of a salvo
};

// A colour holds up to the given look; behind the last one a part is white.
struct PartShade {
    int lastLook;
    const char* colour;
};
struct PartFinish {
    std::vector<PartShade> main = {}, sub = {};
};

// The item that raises its limits. The item's picture shows the part in one of its looks.
struct PartModule {
    int item = 0, look = 0;
    int rank = 1;  // what it costs: 1 for small guns to 3 for legendary parts
};

struct PartSounds {
    EAudioClip chosen = EAudioClip::Repair_1;  // by a tap
    EAudioClip shot = EAudioClip::Missile_Boom;
    // Of a beam or a long attack: heard with each shot of a part that hums
    EAudioClip firing = EAudioClip::Laser_Lauch_ing, end = EAudioClip::Energy_End;
    bool hums = false;
    bool charges = false;  // "shot" is heard while it loads already, and "firing" when it fires
};

struct PartFamily {
    int kind = 0;
    std::string kindName;            // in the names of its clips
    std::string name;                // of its template; one with looks adds "_lv" and their number
    int looks = 0;                   // they grow with the part's level; 0: one look without a number
    std::array<int, 9> growth = {};  // the first levels of looks 2 to 10; one that equals the next is never worn
    int width = 0, height = 0;       // cells
    bool small = false;              // a gun that strikes craft; only the wide raider turns it on ships
    std::string icon = {};           // "##" stands for the look in two digits
    bool lastIconStays = false;      // for looks that have none; other parts are listed without a picture then
    int icons = 0;                   // where there are more icons than looks
    float iconSize = 0;              // longest side; 0: fits the lists
    std::string controller = "PartsController";
    EPartsType role = EPartsType::unknown;  // a weapon and a skill need not say it
    EShieldType shield = EShieldType::unknown;
    PartWeapon weapon = {};
    PartFirepower firepower = {};
    std::vector<PartSpot> heads = {};  // what turns towards the target stands here
    std::string eye = {};              // the picture of the eyes that it shoots from
    PartSpot arm = {};                 // the middle of the upper one of two arms
    PartPatch main = {}, sub = {};     // painted areas
    bool paintedHead = false;          // they lie on the head
    PartFinish finish = {};            // their colours until somebody paints them
    PartModule module = {};
    int blueprint = 0;  // the item that is the first of the six from which a legendary part is built
    PartSounds sounds = {};

    bool Legendary() const { return blueprint != 0; }
    bool Alive() const { return kind == MON_IC_hangar || (kind >= MON_head && kind <= 1300); }
    // Whether paint covers its armour: not that of crews, colonies and what drifts in space.
    bool HasCoat() const { return kind == Comandcenter || (kind > 100 && kind < 800 && kind != MON_IC_hangar); }
    int LookAt(int level) const;  // 0 for what never changes
    int Looks() const { return looks ? looks : 1; }
    int Icons() const { return icons ? icons : Looks(); }
    std::string Template(int look) const { return looks ? name + "_lv" + std::to_string(look) : name; }
    std::string Icon(int look) const;
};

const std::vector<PartFamily>& PartFamilies();
const PartFamily* FindPartFamily(int kind);  // null for kinds that only a newer save or design knows
const PartFamily& PartFamilyOf(int kind);    // of a kind that the code itself names; throws when it has no entry
EPartsType RoleOfPart(int kind);
inline bool IsWeapon(int kind) { return RoleOfPart(kind) == EPartsType::attack; }
bool IsSmallGun(int kind);
// By the name of a template, such as "parts_atk_cannon_lv3", and its look. Null when there is none.
const PartFamily* FindPartFamily(const std::string& name, int& look);
