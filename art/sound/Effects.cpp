/*
 * Describes the game's sound effects as rows of a table and renders them to mono samples on
 * request. The list given to the caller holds names and functions; calling such a function mixes
 * the layers of its row, brightens the mix, adds the room, brings it to the wanted loudness and,
 * unless it loops, cuts its silent end. That order matters, because loudness is measured on the
 * finished mix and the cut judges the final level. The table is the only shared state: it is built
 * once, is never changed, and the functions refer to its rows.
 */
#include <cstring>

#include "Drawing.h"
#include "sound/EffectLayers.h"
#include "sound/Loudness.h"
#include "sound/Mixing.h"
#include "sound/Sounds.h"

namespace {
// How loud the kinds of sounds are, in dB. A tap must not compete with a battle or with the reward that it collects,
// and no battle may drown its result. In the game they are softer: mono loses 3 dB when it becomes stereo, without
// which battles would clip, and SoundManager plays most at a volume of 0.6, a laser's "_ing" at 0.4, and only
// kFullVolume at 1.
constexpr float kTap = -23.5f, kMark = -24, kJingle = -20.5f, kFullVolume = -25.5f, kResult = -14.5f;
// These are targets, not gains: Make measures a rendered sound and moves it to the number given
// here. Making a row's layers all louder by the same factor therefore barely changes the result,
// while their balance does. From kNick to kBomb there are 15.5 dB, about six times the amplitude.
constexpr float kGun = -20.5f, kBigGun = -19.5f, kHum = -25;
constexpr float kNick = -27, kSlight = -23.5f, kHit = -20.5f, kBlast = -16.5f, kBomb = -11.5f;

// What a small loudspeaker needs of sounds that live in the lows.
constexpr float kOvertones = 0.8f;                       // as a share of the lows
// Applied once to the sum of the layers; 9 dB is about 2.8 times the amplitude.
constexpr float kLiftFrom = 450, kLift = 9;              // Hz, dB
// The first is about 56 dB below full scale. It is compared with samples that already have their
// final loudness, so a quiet kind of sound is cut earlier in its tail than a loud one.
constexpr float kInaudible = 0.0015f, kFadeOut = 0.02f;  // of full scale; seconds

// The rows of the table fill these fields by position, and what a row leaves out takes the
// default. Four fields are plain floats, so swapping two of them here would still compile and
// quietly change the rows. A row that sets `every` has to spell out `room` and `size` too.
struct Effect {
    // Also the source of the noise seed, so a renamed effect gets different noise. The pointer is
    // kept as it is and must outlive the table, as string literals do.
    const char* name;
    // In dB, for the loudest 0.4 seconds of the finished sound.
    float loudness;
    Layers layers;
    float room = 0.2f;  // share of reverberation
    // A sound that plays once is made longer by 0.8 of this; a loop is not.
    float size = 0.7f;  // seconds until the room is silent
    // Zero means that it plays once. Otherwise this is the exact length of the samples, so it has
    // to suit the layers: rows with Burning use kBurningRound, and the eight notes of
    // "Log_Book_ing", 0.375 apart, fill those 3 seconds exactly.
    float every = 0;    // a sound that rings on: seconds until it starts again
};

const std::vector<Effect>& Table() {
    // Chime and Fanfare count in half-tones: 440 with {0, 7, 12} gives about 440, 659 and 880 Hz.
    // The three lasers are sets of a flare, a burning loop and a fade at one pitch, 440, 294 or
    // 147 Hz, so a new pitch belongs in all three rows of a set. The order of rows only decides
    // the order of the list that Effects returns.
    static const std::vector<Effect> table = {
        // The interface
        {"ETC_5", kTap, Click(620, 540), 0.1f, 0.3f},
        {"Button", kTap, Click(440, 500) + Later(0.03f, Clunk(210, 0.3f)), 0.1f, 0.3f},
        {"Tab_2", kTap, Click(520) + Later(0.05f, Click(780)), 0.1f, 0.3f},
        {"Open_1", kTap, Whoosh(500, 2600, 0.22f) + Later(0.1f, Chime(392, {0, 7}, 0.06f, 0.3f))},
        {"Close_1", kTap, Whoosh(2400, 420, 0.2f) + Chime(392, {7, 0}, 0.06f, 0.3f)},
        {"Open", kMark, Whoosh(300, 2400, 0.6f) + Servo(70, 110, 0.5f) + Later(0.45f, Clunk(120)), 0.35f, 1.2f},
        {"Touch_1", kTap, Chime(587, {0, 7}, 0.05f, 0.35f)},
        {"Change_2", kMark,
         Whoosh(260, 1900, 0.55f) + Later(0.08f, Charge(110, 330, 0.4f)) +
             Later(0.42f, Chime(440, {0, 7, 12}, 0.05f, 0.6f)),
         0.4f, 1.4f},
        {"Adventure_1", kMark, Fanfare(196, {0, 7, 12}, 0.5f) + Later(0.16f, Chime(587, {0, 5, 9}, 0.07f, 0.6f)), 0.35f,
         1.2f},
        {"Notification", kJingle, Chime(587, {0, 4, 7, 12}, 0.07f, 0.7f), 0.3f, 1},
        {"Event_Thump", kJingle, Boom(0.35f, 0.5f) + Later(0.1f, Chime(440, {0, 7, 12, 16}, 0.06f, 0.8f)), 0.35f, 1.2f},
        {"Event_Gacha", kFullVolume,
         Chime(392, {0, 4, 7, 11, 12, 16, 19}, 0.07f, 0.8f) + Later(0.5f, Fanfare(196, {0, 4, 7, 12}, 0.9f)), 0.4f,
         1.5f},
        {"Log_Book", kFullVolume,
         Whoosh(1800, 400, 0.4f) + Later(0.25f, Clunk(140, 0.4f)) + Later(0.32f, Chime(330, {0, 7, 14}, 0.14f, 1.4f)),
         0.45f, 1.8f},
        {"Log_Book_ing", kHum,
         Burning(220) + Gain(0.6f, Burning(330)) + Chime(1319, {0, 12, 7, 0, 12, 0, 7, 12}, 0.375f, 0.15f), 0.35f, 1.1f,
         kBurningRound},
        {"Bell_1", kMark, Chime(659, {0, 5, 0, 5, 0, 5, 0, 5}, 0.075f, 0.3f), 0.25f, 0.8f, 2},
        {"Slot_4", kTap, Clunk(170) + Later(0.08f, Clunk(230, 0.7f)) + Later(0.16f, Click(660))},
        {"Havest_6", kJingle, Whoosh(700, 2600, 0.25f) + Later(0.06f, Chime(440, {0, 5, 9}, 0.055f, 0.5f))},
        {"Money", kResult,
         Chime(698, {0, 7, 0, 7, 9, 12}, 0.055f, 0.45f) + Gain(0.4f, Clunk(420, 1.5f)) +
             Gain(0.6f, Ring(2794, 0.3f) + Later(0.09f, Ring(3520, 0.3f)) + Later(0.17f, Ring(4186, 0.3f))),
         0.25f, 0.9f},
        {"Upgrade_Complete", kJingle,
         Charge(110, 440, 0.45f) + Later(0.4f, Fanfare(220, {0, 7, 12, 16}, 1)) +
             Later(0.45f, Chime(880, {0, 4, 7, 12}, 0.07f, 0.9f)),
         0.4f, 1.6f},
        {"Build_Start", kMark, Servo(80, 150, 0.5f) + Later(0.1f, Clunk(130)) + Later(0.42f, Clunk(170)), 0.3f, 0.9f},
        {"Build_Complete_", kJingle,
         Clunk(120) + Later(0.12f, Clunk(160)) + Later(0.2f, Chime(440, {0, 7, 12, 16}, 0.08f, 0.9f)), 0.35f, 1.3f},
        {"Repair_1", kMark, Sparks(5, 0.06f, 0.7f) + Later(0.3f, Clunk(220, 1)), 0.25f},

        // The result of a battle, whose music goes on in D minor. A victory's sounds overlap and share one chord, F.
        {"Back", kResult,
         Whoosh(400, 2200, 0.7f) + Fanfare(174.6f, {0, 7, 12}, 1.2f) +
             Later(1.1f, Fanfare(174.6f, {0, 4, 7, 12}, 1.9f)),
         0.45f, 2},
        {"Win_Line", kResult, Boom(0.3f, 0.5f) + Chime(698, {0, 4, 7, 12}, 0.09f, 0.9f), 0.4f, 1.5f},
        {"Lose_Line", kResult, Boom(0.4f, 0.35f) + Chime(294, {7, 3, 0}, 0.16f, 1), 0.4f, 1.5f},
        {"Win", kResult,
         Gain(0.6f, Boom(0.5f, 0.5f)) + Gain(3, Fanfare(349.2f, {0, 4, 7}, 0.28f)) +
             Later(0.2f, Gain(3.5f, Fanfare(349.2f, {0, 4, 7}, 0.24f))) +
             Later(0.4f, Gain(2, Fanfare(349.2f, {4, 7, 12}, 0.5f))) +
             Later(0.8f, Fanfare(349.2f, {7, 12, 16, 19}, 1.8f)) +
             Later(0.82f, Gain(0.25f, Chime(1396.9f, {0, 4, 7, 12}, 0.08f, 1.2f))),
         0.45f, 2},
        {"Lose", kResult,
         Boom(0.8f, 0.4f) + Fanfare(147, {0, 7, 15}, 0.8f) + Later(0.7f, Fanfare(147, {-4, 3, 12}, 0.8f)) +
             Later(1.4f, Fanfare(147, {-12, 0, 3, 7}, 2)),
         0.45f, 2},
        {"Damage", kMark, Boom(0.35f, 0.6f) + Later(0.05f, Clunk(150, 1)), 0.3f},

        // A tapped part says what it is
        {"Command_3", kMark, Clunk(110) + Later(0.08f, Chime(294, {0, 7, 12}, 0.08f, 0.9f)), 0.35f, 1.1f},
        {"Food_Scrap_1", kMark, Squelch(420, 0.12f) + Later(0.09f, Chime(440, {0, 4}, 0.07f, 0.4f)), 0.2f},
        {"Iron_Scrap_1", kMark, Clunk(260, 1.6f) + Later(0.11f, Clunk(200, 1.8f)) + Later(0.19f, Clunk(310, 1.4f)),
         0.25f},
        {"Intercepter_Factory_1", kMark, Servo(120, 180, 0.28f) + Later(0.26f, Clunk(190, 1)), 0.25f},
        {"Intercepter_Hangar_1", kMark, Servo(75, 60, 0.45f) + Later(0.38f, Clunk(100, 0.6f)), 0.35f, 1.2f},
        {"Intercepter_1", kMark, Whoosh(500, 2400, 0.35f) + Charge(160, 260, 0.3f), 0.25f},
        {"Intercepter_2", kMark, Whoosh(700, 3000, 0.3f) + Charge(220, 420, 0.28f), 0.25f},
        {"Intercepter_3", kMark, Whoosh(400, 2000, 0.42f) + Charge(120, 300, 0.38f), 0.25f},
        {"Physics_Attack_1", kMark, Servo(90, 130, 0.22f) + Later(0.18f, Clunk(160)) + Later(0.26f, Clunk(180)), 0.25f},
        {"Physics_Attack_2", kMark, Servo(60, 85, 0.32f) + Later(0.27f, Clunk(95, 0.8f)), 0.3f},
        {"Physics_Attack_3", kMark, Charge(100, 240, 0.3f) + Later(0.28f, Clunk(130, 1.4f)), 0.25f},
        {"Physics_Attack_4", kMark, Clunk(140) + Later(0.1f, Servo(140, 100, 0.25f)) + Later(0.3f, Clunk(150)), 0.25f},
        {"Physics_Attack_5", kMark, Servo(170, 240, 0.15f) + Later(0.12f, Clunk(250, 0.8f)), 0.2f},
        {"Physics_Attack_6", kMark, Servo(110, 150, 0.18f) + Later(0.15f, Clunk(170, 0.8f)), 0.2f},
        {"Energy_Attack_1", kMark, Charge(70, 180, 0.5f) + Later(0.4f, Beam(150, 0.35f, 1.2f)), 0.35f, 1.1f},
        {"Energy_Attack_2", kMark, Charge(130, 300, 0.32f) + Later(0.28f, Chime(392, {0, 6}, 0.05f, 0.5f)), 0.3f},
        {"Energy_Attack_3", kMark, Sparks(6, 0.045f) + Charge(120, 210, 0.25f), 0.25f},
        {"Energy_Attack_4", kMark, Charge(160, 320, 0.28f) + Later(0.22f, Beam(240, 0.25f, 1.1f)), 0.3f},
        {"Energy_Attack_5", kMark, Charge(240, 440, 0.18f) + Later(0.14f, Beam(330, 0.18f, 1.1f)), 0.25f},
        {"Shield_1", kMark, Charge(98, 196, 0.4f) + Later(0.15f, Chime(294, {0, 7, 14}, 0.06f, 0.9f)), 0.4f, 1.3f},
        {"Shield_3", kMark, Charge(147, 294, 0.28f) + Later(0.12f, Chime(440, {0, 7}, 0.06f, 0.7f)), 0.35f, 1.1f},
        {"Skill_Parts_1", kMark, Charge(110, 440, 0.4f) + Later(0.3f, Sparks(4, 0.05f, 0.7f)), 0.35f, 1.2f},
        {"Skill_Parts_2", kMark, Clunk(120) + Later(0.1f, Charge(90, 270, 0.4f)) + Later(0.46f, Clunk(180)), 0.35f,
         1.2f},
        {"Skill_Parts_3", kMark, Charge(300, 75, 0.5f) + Later(0.2f, Chime(220, {0, 6, 13}, 0.1f, 0.9f)), 0.45f, 1.6f},
        {"Skill_Parts_4", kMark, Servo(50, 70, 0.6f) + Later(0.5f, Clunk(80, 0.5f)) + Later(0.55f, Boom(0.3f, 0.4f)),
         0.4f, 1.5f},

        // Guns
        {"MiniVulcan", kGun, Salvo(4, 0.062f, 240), 0.15f, 0.4f},
        {"Vulcan_Lauch", kGun, Salvo(6, 0.058f, 170), 0.2f, 0.5f},
        {"Vulcan_Burst", kSlight, Rattle(4, 0.045f, 330) + Gain(0.6f, Shot(0.2f, 0.6f)), 0.12f, 0.3f},
        {"Canon_Launch_1", kBigGun, Shot(1.1f, 0.7f) + Gain(0.7f, Boom(0.35f, 0.6f)), 0.3f, 1},
        {"Canon_Launch_2", kGun, Shot(0.6f, 0.85f), 0.25f, 0.7f},
        {"Canon_Burst", kHit, Gain(0.8f, Shot(1.2f, 0.45f)) + Ring(165, 0.55f), 0.25f, 0.8f},
        {"Railgun_Lunch", kBigGun, Shot(0.7f, 1.2f) + Beam(520, 0.4f, 0.18f) + Sparks(3, 0.05f), 0.3f, 1},
        {"Railgun_Burst", kHit, Shot(0.3f, 1.4f) + Ring(740, 0.5f) + Later(0.03f, Whistle(2900, 900, 0.5f)), 0.25f,
         0.9f},
        {"Missile_Launch", kGun, Whoosh(900, 2900, 0.75f) + Gain(0.6f, Shot(0.5f, 0.6f)), 0.25f, 0.8f},
        {"Missile_Launch_ing", kSlight, Clunk(150) + Later(0.04f, Servo(140, 100, 0.35f)), 0.2f},
        {"Missile_Boom", kBlast, Boom(0.85f) + Later(0.09f, Gain(0.5f, Boom(0.5f, 0.7f))), 0.3f, 1.1f},
        {"Parts_Destroy", kBlast,
         Boom(1.2f) + Later(0.12f, Gain(0.7f, Boom(0.7f, 0.8f))) + Later(0.2f, Gain(0.4f, Clunk(90, 2))), 0.4f, 1.7f},

        // Energy
        {"Small_Laser_Launch_ing", kHit, Flare(440, 0.45f), 0.2f},
        {"Small_Laser_Launch", kHum, Burning(440), 0.25f, 0.7f, kBurningRound},
        {"Small_Laser_Launch_End", kSlight, Fade(440, 0.28f), 0.25f},
        {"Laser_Lauch_ing", kHit, Flare(294, 0.8f) + Gain(0.6f, Shot(0.4f)), 0.25f},
        {"Laser_Lauch", kHum, Burning(294), 0.3f, 0.9f, kBurningRound},
        {"Laser_End", kSlight, Fade(294, 0.4f), 0.3f, 0.9f},
        {"Wide_Laser_Lauch_ing", kHit, Flare(147, 1.4f) + Boom(0.7f, 0.7f), 0.35f, 1.4f},
        {"Wide_Laser_Lauch", kSlight, Burning(147), 0.35f, 1.4f, kBurningRound},
        {"Wide_Laser_End", kHit, Fade(147, 0.8f), 0.4f, 1.5f},
        {"Energy_Backing", kHit, Wobble(9, Beam(130, 0.8f, 0.8f)), 0.3f},
        {"Energy_Launch_1", kBigGun, Beam(170, 0.6f, 1.6f) + Gain(0.6f, Shot(0.6f, 0.5f)), 0.3f, 0.9f},
        {"Energy_Burst", kHit, Wobble(13, Boom(0.6f, 0.6f)) + Beam(240, 0.7f, 0.25f), 0.35f, 1.2f},
        {"Crescendo_Launch", kHum, Wobble(5, Burning(220)) + Gain(0.6f, Burning(330)), 0.35f, 1.1f, kBurningRound},
        {"Cerberus_Launch", kGun,
         Shot(0.5f, 0.5f) + Beam(95, 0.14f, 0.6f) + Later(0.08f, Beam(120, 0.14f, 0.6f)) +
             Later(0.16f, Beam(150, 0.2f, 0.5f)),
         0.2f},
        {"Accord_Launch", kGun, Chime(523, {0, 4, 7}, 0.01f, 0.35f) + Gain(0.4f, Shot(0.3f, 0.5f)), 0.3f},
        {"Accord_Burst", kSlight, Chime(196, {0, 7}, 0.01f, 0.6f) + Clunk(196, 2), 0.35f, 1},
        {"Tron_Launch", kGun,
         Clunk(220) + Later(0.08f, Servo(240, 620, 0.3f)) + Later(0.36f, Chime(880, {0, 5}, 0.07f, 0.12f)), 0.2f},
        {"Tron_Burst", kSlight, Sparks(3, 0.03f) + Chime(1568, {0, 3, -2}, 0.025f, 0.12f), 0.2f},
        {"Spielban_Launch", kBigGun, Charge(520, 1300, 0.25f) + Later(0.22f, Beam(700, 0.8f, 0.15f)), 0.4f, 1.4f},
        {"Energy_End", kSlight, Fade(210, 0.45f), 0.3f},
        {"Lighting_Launch", kBigGun, Sparks(9, 0.05f) + Beam(180, 0.5f, 0.9f), 0.3f, 0.9f},
        {"Lighting_Brust", kHit, Sparks(11, 0.037f, 1.5f) + Later(0.015f, Sparks(6, 0.071f, 0.8f)), 0.3f, 0.9f},
        {"Spielban_Burst", kSlight, Beam(1046, 0.22f, 1) + Gain(0.5f, Chime(523, {0, 12}, 0.02f, 0.2f)), 0.3f, 0.9f},
        {"Natter_Burst", kNick, Ring(1900, 0.12f) + Gain(0.4f, Shot(0.05f, 1.4f)), 0.1f, 0.3f},
        {"Marceline_Burst", kSlight, Gain(0.7f, Boom(0.22f, 0.45f)) + Later(0.13f, Boom(0.32f, 0.4f)), 0.2f, 0.6f},
        {"Swordfish_Burst", kNick, Sizzle(2600, 0.3f) + Gain(0.6f, Whistle(3500, 1800, 0.12f)), 0.15f, 0.4f},
        {"Flier_Burst", kNick, Squelch(520, 0.16f), 0.15f, 0.4f},
        {"Nuclear_Burst", kBomb, Boom(2.4f, 1.2f) + Later(0.25f, Gain(0.8f, Boom(3, 0.35f))), 0.45f, 2.4f},
        {"Small_Laser_Burst", kNick, Sparks(3, 0.05f, 1.4f), 0.1f, 0.3f},
        {"Laser_Burst", kNick, Sparks(5, 0.04f, 0.7f) + Gain(0.6f, Beam(150, 0.24f, 0.9f)), 0.15f, 0.5f},
        {"Wide_Laser_Burst", kSlight, Whoosh(260, 1100, 0.5f) + Later(0.12f, Sizzle(700, 0.4f)), 0.3f, 0.9f},
        {"Crescendo_Burst", kNick, Wobble(19, Beam(587, 0.45f, 1.5f)), 0.3f, 0.8f},
        {"Lighting_Brust_ing", kSlight, Sparks(14, 0.06f, 0.8f), 0.25f},

        // Interceptors
        {"Intercepter_Attack_1", kGun, Salvo(3, 0.07f, 330), 0.15f, 0.4f},
        {"Intercepter_LaserAttack_1", kHum, Burning(587), 0.2f, 0.5f, kBurningRound},
        {"Intercepter_Fly_1", kHit, Whoosh(350, 2300, 0.9f) + Charge(85, 190, 0.6f), 0.3f, 0.9f},
        {"Intercepter_Boom_2", kHit, Gain(0.8f, Boom(0.25f, 1.3f)) + Later(0.06f, Wobble(17, Fade(620, 0.65f))), 0.25f,
         0.9f},

        // Monsters
        {"Small_Worm_Launch", kGun, Squelch(260, 0.28f) + Whoosh(500, 1500, 0.3f), 0.25f},
        {"Small_Worm_Boom", kHit, Squelch(520, 0.1f) + Later(0.07f, Squelch(300, 0.24f)), 0.25f},
        {"Big_Worm_Launch_ing", kSlight, Growl(72, 0.9f) + Squelch(120, 0.8f), 0.35f, 1},
        {"Big_Worm_Launch", kBigGun, Growl(95, 0.5f) + Squelch(140, 0.45f) + Whoosh(300, 1300, 0.5f), 0.35f, 1},
        {"Big_Worm_Boom", kBlast, Growl(140, 0.5f) + Squelch(160, 0.6f) + Gain(0.6f, Boom(0.6f, 0.4f)), 0.3f, 1.1f},
        {"Tentacle_Launch", kGun, Whoosh(300, 1700, 0.35f) + Squelch(170, 0.35f), 0.3f},
        {"Tentacle_Hold", kHit, Clunk(90, 0.4f) + Squelch(95, 0.7f) + Gain(0.5f, Growl(60, 0.7f)), 0.3f},
        {"Small_Eyes_Launch_1", kGun, Squelch(380, 0.12f) + Later(0.06f, Beam(390, 0.35f, 1.3f)), 0.3f},
        {"Small_Eyes_Launch_2", kGun, Squelch(330, 0.12f) + Later(0.06f, Beam(330, 0.38f, 1.35f)), 0.3f},
        {"Small_Eyes_Boom", kHit,
         Whistle(1500, 260, 0.28f) + Gain(0.5f, Beam(420, 0.3f, 0.4f)) + Gain(0.5f, Sizzle(1300, 0.2f)), 0.3f},
        {"Big_Eyes_Launch", kBigGun, Growl(85, 0.6f) + Later(0.15f, Beam(175, 0.8f, 1.25f)), 0.35f, 1.1f},
        {"Big_Eyes_Boom", kBlast,
         Gain(0.7f, Boom(0.75f, 0.5f)) + Later(0.04f, Whistle(900, 130, 0.8f)) + Gain(0.6f, Growl(120, 0.7f)), 0.35f,
         1.2f},
        {"Monster_Canon_Launch_1", kGun, Squelch(150, 0.2f) + Shot(0.7f, 0.5f), 0.25f},
        {"Monster_Canon_Launch_2", kGun, Squelch(170, 0.2f) + Shot(0.6f, 0.55f), 0.25f},
        {"Monster_Canon_Launch_3", kGun, Squelch(130, 0.22f) + Shot(0.8f, 0.45f), 0.25f},
        {"Monster_Canon_Boom", kHit,
         Squelch(200, 0.25f) + Later(0.05f, Sizzle(1600, 0.75f)) + Gain(0.5f, Shot(0.7f, 0.3f)), 0.25f},
        {"Bone_Launch", kGun, Whoosh(600, 2400, 0.3f) + Clunk(340, 0.7f), 0.2f},
        {"Bone_Boom", kHit,
         Clunk(640, 0.1f) + Later(0.05f, Clunk(460, 0.1f)) + Later(0.11f, Clunk(720, 0.1f)) +
             Later(0.2f, Gain(0.5f, Clunk(540, 0.1f))),
         0.2f},
    };
    // The functions made by Effects point into this vector, so it has to stay the one static
    // object; a copy would leave them pointing at nothing.
    return table;
}

// Nobody hears the last of the room: the sound ends there, softly.
void CutSilence(Samples& sound) {
    while (sound.size() > 1 && std::abs(sound.back()) < kInaudible) sound.pop_back();
    // A sound shorter than the fade is faded over its whole length, which keeps the index below
    // from running past its start. The loop above leaves at least one sample of a sound that had
    // any, even if all were silent.
    const size_t fade = std::min(sound.size(), static_cast<size_t>(kSampleRate * kFadeOut));
    // Counts from the back, so the last sample becomes exactly zero and the end cannot click. With
    // a fade of 4 samples the factors are 0, 0.25, 0.5 and 0.75 from the end inwards. An empty
    // sound never gets to the division.
    for (size_t i = 0; i < fade; ++i) sound[sound.size() - 1 - i] *= static_cast<float>(i) / fade;
}

// Its noise comes from its name, so that it stays the same when others are added.
Channels Make(const Effect& effect) {
    // Each layer adds one to this, so the first plays with the hash plus one. Overflow merely
    // wraps, as the type is unsigned.
    auto seed = static_cast<unsigned>(Hash(effect.name, std::strlen(effect.name)));
    const bool loop = effect.every > 0;
    // A layer length of 0.5 with the default size of 0.7 gives 0.5 + 0.56 = 1.06 seconds, which
    // leaves space for the reverberation. A loop gets no such space, because its length is the
    // time until it starts again.
    const float length = LengthOf(effect.layers), seconds = loop ? effect.every : length + effect.size * 0.8f;
    // For a loop this must come to at least one sample, since positions are taken modulo the size
    // below.
    Samples sound(static_cast<size_t>(seconds * kSampleRate));
    // Every layer is rendered into a buffer of its own and then added, so the overtones are made
    // from one layer at a time and not from the mix.
    for (const Layer& layer : effect.layers) {
        // Only a loop can have layers that outlast `seconds`. With layers of 3.6 seconds and a
        // round of 3, the voice holds 3.6 and its last 0.6 are added to the first 0.6 of the
        // sound. Without the larger of the two, that end would be lost and the seam heard.
        Samples voice(static_cast<size_t>(std::max(seconds, length) * kSampleRate));
        // The seed goes up with each layer, so that two noisy layers do not share one noise.
        // Putting a layer in front of others therefore changes the noise of those behind it.
        Play(voice, layer, 0, 1, 1, ++seed, false);
        AddOvertones(voice, kOvertones);
        // A loop takes what runs over its end at its start.
        for (size_t i = 0; i < voice.size(); ++i) sound[i % sound.size()] += voice[i];
    }
    // Comes before the room, so that the reverberation is made from the lifted sound, and before
    // the measuring, so that the lift is counted in the loudness.
    Brighten(sound, kLiftFrom, kLift);
    // The room has to know about a loop, whose samples have no spare length at the end for a tail.
    Room(sound, effect.size, effect.room, loop);
    // `sound` has been moved from here on and must not be read again; the samples are in
    // `mono[0]`.
    Channels mono = {std::move(sound)};
    // The difference is what is missing in dB: a sound measured at -30 that should have -16.5 is
    // given 13.5. Short sounds measure low, as silence fills the rest of their 0.4 seconds: a
    // steady tone of 0.1 seconds counts 6 dB less than one that lasts, and is raised by that much
    // more. Complete silence measures -120, not minus infinity, so the difference stays finite.
    Master(mono, effect.loudness - Loudness(mono, Span::LoudestMoment), loop);
    // A loop keeps every sample: a shorter one would start again too early, and a fade would leave
    // a gap in each round.
    if (!loop) CutSilence(mono[0]);
    return mono;
}
}  // namespace

// Renders nothing itself. The work is done when the function of a source is called, and is done
// anew on each call.
std::vector<SoundSource> Effects() {
    std::vector<SoundSource> out;
    // `effect` has to be a reference: the function captures the row of the static table through it
    // and may run long after this loop. With a copy as the loop variable, it would refer to an
    // object that is gone.
    for (const Effect& effect : Table()) out.push_back({effect.name, [&effect] { return Make(effect); }});
    return out;
}
