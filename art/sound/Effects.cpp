#include <algorithm>
#include <cmath>

#include "Drawing.h"
#include "sound/Sounds.h"

namespace {
// How loud the kinds of sounds are, in dB: a tap must not compete with a battle.
constexpr float kTap = -27, kMark = -23, kJingle = -20, kGun = -21, kHit = -18, kBlast = -15;

struct Effect {
    const char* name;
    float loudness;
    Layers layers;
    float room = 0.2f;  // share of reverberation
    float size = 0.7f;  // seconds until the room is silent
    float every = 0;    // a sound that rings on: seconds until it starts again
};

// An explosion: a falling thump, a cloud of noise that grows dull, and debris.
Layers Boom(float size, float bright = 1) {
    return {{.wave = Wave::Sine, .length = 0.35f + 0.5f * size, .from = 120 / size, .to = 32, .fall = 4, .drive = 1},
            {.wave = Wave::Noise,
             .length = 0.25f + 0.9f * size,
             .gain = 0.9f,
             .fall = 5.5f,
             .low = 7500 * bright,
             .lowTo = 190},
            {.wave = Wave::Noise,
             .at = 0.06f,
             .length = 0.05f,
             .gain = 0.22f,
             .low = 6000 * bright,
             .lowTo = 1100,
             .high = 250,
             .times = 3 + static_cast<int>(5 * size),
             .every = 0.071f,
             .step = 0.9f,
             .fade = 0.8f}};
}

// A gun: a crack and the push behind it.
Layers Shot(float weight, float bright = 1) {
    return {{.wave = Wave::Noise,
             .length = 0.05f + 0.1f * weight,
             .gain = 0.8f,
             .attack = 0.001f,
             .fall = 6,
             .low = 8500 * bright,
             .lowTo = 800},
            {.wave = Wave::Sine,
             .length = 0.08f + 0.16f * weight,
             .from = 260 / (0.6f + weight),
             .to = 48,
             .attack = 0.001f,
             .fall = 5,
             .drive = 1}};
}

// Plates that meet.
Layers Clunk(float hz, float ring = 0.5f) {
    return {
        {.wave = Wave::Noise, .length = 0.045f, .gain = 0.5f, .attack = 0.001f, .fall = 6, .low = 5000},
        {.wave = Wave::Sine, .length = 0.13f, .from = hz, .to = hz * 0.6f, .gain = 0.9f, .attack = 0.001f, .fall = 5},
        {.wave = Wave::Sine,
         .length = 0.3f,
         .from = hz * 3.1f,
         .gain = 0.22f * ring,
         .attack = 0.001f,
         .fall = 7,
         .ratio = 1.47f,
         .index = 1.8f}};
}

// A motor that turns a turret or opens a bay.
Layers Servo(float from, float to, float length) {
    return {{.wave = Wave::Saw,
             .length = length,
             .from = from,
             .to = to,
             .gain = 0.28f,
             .attack = 0.04f,
             .fall = 0.8f,
             .release = 0.07f,
             .low = 2300,
             .vibrato = 27,
             .depth = 0.15f,
             .voices = 2,
             .spread = 18},
            {.wave = Wave::Noise,
             .length = length,
             .gain = 0.07f,
             .attack = 0.05f,
             .fall = 0.5f,
             .release = 0.08f,
             .low = 3200,
             .high = 700}};
}

// Energy on its way: a warm, slightly restless tone with a hiss.
Layers Beam(float hz, float length, float sink = 0.7f) {
    return {{.wave = Wave::Saw,
             .length = length,
             .from = hz,
             .to = hz * sink,
             .gain = 0.4f,
             .attack = 0.008f,
             .fall = 2.2f,
             .release = 0.1f,
             .low = hz * 9,
             .lowTo = hz * 3,
             .peak = 1.4f,
             .vibrato = 31,
             .depth = 0.25f,
             .voices = 4,
             .spread = 32},
            {.wave = Wave::Sine,
             .length = length,
             .from = hz / 2,
             .to = hz / 2 * sink,
             .gain = 0.5f,
             .attack = 0.006f,
             .fall = 2,
             .release = 0.1f},
            {.wave = Wave::Noise,
             .length = length * 0.8f,
             .gain = 0.16f,
             .attack = 0.004f,
             .fall = 4,
             .low = 5200,
             .lowTo = 1300,
             .high = 900}};
}

// Energy that gathers before it is let go.
Layers Charge(float from, float to, float length) {
    return {{.wave = Wave::Saw,
             .length = length,
             .from = from,
             .to = to,
             .gain = 0.3f,
             .attack = length * 0.85f,
             .fall = 0,
             .release = 0.05f,
             .low = from * 3,
             .lowTo = to * 4,
             .tremolo = 17,
             .dip = 0.35f,
             .voices = 3,
             .spread = 20},
            {.wave = Wave::Sine,
             .length = length,
             .from = from,
             .to = to,
             .gain = 0.5f,
             .attack = length * 0.8f,
             .fall = 0,
             .release = 0.05f},
            {.wave = Wave::Noise,
             .length = length,
             .gain = 0.12f,
             .attack = length * 0.9f,
             .fall = 0,
             .release = 0.04f,
             .low = 900,
             .lowTo = 4200,
             .high = 500}};
}

// The last breath of a beam.
Layers Fade(float hz, float length) {
    return {
        {.wave = Wave::Saw,
         .length = length,
         .from = hz,
         .to = hz * 0.25f,
         .gain = 0.35f,
         .attack = 0.01f,
         .fall = 3,
         .low = hz * 6,
         .lowTo = hz,
         .voices = 3,
         .spread = 26},
        {.wave = Wave::Noise, .length = length, .gain = 0.2f, .attack = 0.01f, .fall = 4, .low = 3000, .lowTo = 300}};
}

// Sparks that jump over.
Layers Sparks(int count, float every, float bright = 1) {
    return {{.wave = Wave::Noise,
             .length = 0.035f,
             .gain = 0.5f,
             .attack = 0.001f,
             .fall = 5,
             .low = 5600 * bright,
             .high = 900,
             .times = count,
             .every = every,
             .step = 0.96f,
             .fade = 0.9f},
            {.wave = Wave::Square,
             .length = 0.05f,
             .from = 190,
             .to = 90,
             .gain = 0.22f,
             .attack = 0.001f,
             .fall = 4,
             .low = 2600,
             .times = count,
             .every = every * 1.07f,
             .step = 1.06f,
             .fade = 0.9f}};
}

// Something alive and wet.
Layers Squelch(float hz, float length) {
    return {{.wave = Wave::Sine,
             .length = length,
             .from = hz,
             .to = hz * 0.45f,
             .gain = 0.7f,
             .attack = 0.02f,
             .fall = 3,
             .release = 0.05f,
             .vibrato = 13,
             .depth = 5,
             .ratio = 0.5f,
             .index = 3},
            {.wave = Wave::Noise,
             .length = length,
             .gain = 0.5f,
             .attack = 0.015f,
             .fall = 4,
             .low = hz * 7,
             .lowTo = hz * 1.6f,
             .peak = 3.5f,
             .tremolo = 23,
             .dip = 0.7f}};
}

// A throat of a big creature.
Layers Growl(float hz, float length) {
    return {{.wave = Wave::Saw,
             .length = length,
             .from = hz,
             .to = hz * 0.7f,
             .gain = 0.5f,
             .attack = length * 0.2f,
             .fall = 2,
             .release = 0.12f,
             .low = 1500,
             .lowTo = 450,
             .peak = 2.2f,
             .vibrato = 9,
             .depth = 1.6f,
             .tremolo = 27,
             .dip = 0.6f,
             .voices = 3,
             .spread = 60,
             .drive = 1}};
}

// Air or a hull that passes by.
Layers Whoosh(float from, float to, float length) {
    return {{.wave = Wave::Noise,
             .length = length,
             .gain = 0.8f,
             .attack = length * 0.4f,
             .fall = 2,
             .release = length * 0.3f,
             .low = from,
             .lowTo = to,
             .high = 180,
             .peak = 1.6f}};
}

// Small glass notes, given as half-tones above the pitch.
Layers Chime(float hz, std::initializer_list<int> notes, float every, float length = 0.7f) {
    Layers out;
    float at = 0;
    for (int note : notes) {
        const float f = hz * std::exp2(note / 12.f);
        out.push_back({.wave = Wave::Sine,
                       .at = at,
                       .length = length,
                       .from = f,
                       .gain = 0.5f,
                       .attack = 0.003f,
                       .fall = 6,
                       .ratio = 2,
                       .index = 0.9f});
        out.push_back(
            {.wave = Wave::Triangle, .at = at, .length = length * 0.5f, .from = f * 2, .gain = 0.1f, .fall = 7});
        at += every;
    }
    return out;
}

// A chord of horns, for banners.
Layers Fanfare(float hz, std::initializer_list<int> notes, float length) {
    Layers out;
    for (int note : notes) {
        const float f = hz * std::exp2(note / 12.f);
        out.push_back({.wave = Wave::Saw,
                       .length = length,
                       .from = f,
                       .gain = 0.24f,
                       .attack = 0.05f,
                       .fall = 1.6f,
                       .release = 0.25f,
                       .low = 900,
                       .lowTo = 1900,
                       .vibrato = 5,
                       .depth = 0.08f,
                       .voices = 3,
                       .spread = 12});
    }
    return out;
}

// The short answer of the interface to a finger.
Layers Click(float hz, float to = 0) {
    return {{.wave = Wave::Sine, .length = 0.07f, .from = hz, .to = to, .gain = 0.7f, .attack = 0.002f, .fall = 5},
            {.wave = Wave::Noise, .length = 0.018f, .gain = 0.3f, .attack = 0.001f, .fall = 5, .low = 3000}};
}

const std::vector<Effect>& Table() {
    static const std::vector<Effect> table = {
        // The interface
        {"ETC_5", kTap, Click(620, 540), 0.1f, 0.3f},
        {"Button", kTap, Click(440, 500) + Later(0.03f, Clunk(210, 0.3f)), 0.1f, 0.3f},
        {"Tab_2", kTap, Click(520) + Later(0.05f, Click(780)), 0.1f, 0.3f},
        {"Open_1", kTap, Whoosh(500, 2600, 0.22f) + Later(0.1f, Chime(392, {0, 7}, 0.06f, 0.3f))},
        {"Close_1", kTap, Whoosh(2400, 420, 0.2f) + Chime(392, {7, 0}, 0.06f, 0.3f)},
        {"Open", kMark, Whoosh(300, 2400, 0.6f) + Servo(70, 110, 0.5f) + Later(0.45f, Clunk(120)), 0.35f, 1.2f},
        {"Touch_1", kTap, Chime(523, {0, 7}, 0.05f, 0.35f)},
        {"Change_2", kMark,
         Whoosh(260, 1900, 0.55f) + Later(0.08f, Charge(110, 330, 0.4f)) +
             Later(0.42f, Chime(440, {0, 7, 12}, 0.05f, 0.6f)),
         0.4f, 1.4f},
        {"Adventure_1", kMark, Fanfare(196, {0, 7, 12}, 0.5f) + Later(0.16f, Chime(587, {0, 5, 9}, 0.07f, 0.6f)), 0.35f,
         1.2f},
        {"Notification", kMark, Chime(523, {0, 4, 7, 12}, 0.07f, 0.7f), 0.3f, 1},
        {"Event_Thump", kMark, Boom(0.35f, 0.5f) + Later(0.1f, Chime(440, {0, 7, 12, 16}, 0.06f, 0.8f)), 0.35f, 1.2f},
        {"Event_Gacha", kJingle,
         Chime(392, {0, 4, 7, 11, 12, 16, 19}, 0.07f, 0.8f) + Later(0.5f, Fanfare(196, {0, 4, 7, 12}, 0.9f)), 0.4f,
         1.5f},
        {"Log_Book", kJingle,
         Whoosh(1800, 400, 0.4f) + Later(0.25f, Clunk(140, 0.4f)) + Later(0.32f, Chime(330, {0, 7, 14}, 0.14f, 1.4f)),
         0.45f, 1.8f},
        {"Bell_1", kMark, Chime(659, {0, 5, 0, 5, 0, 5, 0, 5}, 0.075f, 0.3f), 0.25f, 0.8f, 2},
        {"Slot_4", kTap, Clunk(170) + Later(0.08f, Clunk(230, 0.7f)) + Later(0.16f, Click(660))},
        {"Havest_6", kMark, Whoosh(700, 2600, 0.25f) + Later(0.06f, Chime(494, {0, 5, 9}, 0.055f, 0.5f))},
        {"Money", kJingle, Chime(784, {0, 5, 0, 5, 9, 12}, 0.055f, 0.45f) + Gain(0.4f, Clunk(420, 1.5f)), 0.25f, 0.9f},
        {"Upgrade_Complete", kJingle,
         Charge(110, 440, 0.45f) + Later(0.4f, Fanfare(220, {0, 7, 12, 16}, 1)) +
             Later(0.45f, Chime(880, {0, 4, 7, 12}, 0.07f, 0.9f)),
         0.4f, 1.6f},
        {"Build_Start", kMark, Servo(80, 150, 0.5f) + Later(0.1f, Clunk(130)) + Later(0.42f, Clunk(170)), 0.3f, 0.9f},
        {"Build_Complete_", kJingle,
         Clunk(120) + Later(0.12f, Clunk(160)) + Later(0.2f, Chime(440, {0, 7, 12, 16}, 0.08f, 0.9f)), 0.35f, 1.3f},
        {"Repair_1", kMark, Sparks(5, 0.06f, 0.7f) + Later(0.3f, Clunk(220, 1)), 0.25f},

        // The result of a battle
        {"Back", kJingle,
         Whoosh(400, 2200, 0.7f) + Fanfare(147, {0, 7, 12}, 1.6f) + Later(0.5f, Fanfare(196, {0, 4, 7, 12}, 1.9f)),
         0.45f, 2},
        {"Win_Line", kJingle, Boom(0.3f, 0.5f) + Chime(587, {0, 4, 7, 12}, 0.09f, 0.9f), 0.4f, 1.5f},
        {"Lose_Line", kJingle, Boom(0.4f, 0.35f) + Chime(330, {7, 3, 0}, 0.16f, 1), 0.4f, 1.5f},
        {"Win", kJingle,
         Boom(0.5f, 0.5f) + Fanfare(196, {0, 4, 7}, 0.4f) + Later(0.3f, Fanfare(196, {5, 9, 12}, 0.4f)) +
             Later(0.6f, Fanfare(196, {7, 11, 14, 19}, 1.8f)) + Later(0.62f, Chime(784, {0, 4, 7, 12}, 0.08f, 1.2f)),
         0.45f, 2},
        {"Lose", kJingle,
         Boom(0.8f, 0.4f) + Fanfare(147, {0, 3, 7}, 0.8f) + Later(0.7f, Fanfare(131, {-2, 3, 5}, 0.8f)) +
             Later(1.4f, Fanfare(110, {0, 3, 7}, 2)),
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
        {"MiniVulcan", kGun,
         Layers{{.wave = Wave::Noise,
                 .length = 0.05f,
                 .gain = 0.7f,
                 .attack = 0.001f,
                 .fall = 6,
                 .low = 4200,
                 .lowTo = 700,
                 .times = 4,
                 .every = 0.062f},
                {.wave = Wave::Sine,
                 .length = 0.055f,
                 .from = 240,
                 .to = 80,
                 .attack = 0.001f,
                 .fall = 4,
                 .times = 4,
                 .every = 0.062f}},
         0.15f, 0.4f},
        {"Vulcan_Lauch", kGun,
         Layers{{.wave = Wave::Noise,
                 .length = 0.07f,
                 .gain = 0.8f,
                 .attack = 0.001f,
                 .fall = 5,
                 .low = 3600,
                 .lowTo = 450,
                 .times = 6,
                 .every = 0.058f},
                {.wave = Wave::Sine,
                 .length = 0.06f,
                 .from = 170,
                 .to = 52,
                 .attack = 0.001f,
                 .fall = 3,
                 .drive = 1,
                 .times = 6,
                 .every = 0.058f}},
         0.2f, 0.5f},
        {"Vulcan_Burst", kGun, Shot(0.2f, 0.8f) + Gain(0.5f, Clunk(330, 1.6f)), 0.15f, 0.4f},
        {"Canon_Launch_1", kHit, Shot(1.1f, 0.7f) + Gain(0.7f, Boom(0.35f, 0.6f)), 0.3f, 1},
        {"Canon_Launch_2", kGun, Shot(0.6f, 0.85f), 0.25f, 0.7f},
        {"Canon_Burst", kHit, Boom(0.55f) + Gain(0.4f, Clunk(140, 1)), 0.25f, 0.9f},
        {"Railgun_Lunch", kHit, Shot(0.7f, 1.2f) + Beam(520, 0.4f, 0.18f) + Sparks(3, 0.05f), 0.3f, 1},
        {"Railgun_Burst", kHit, Boom(0.45f, 1.3f) + Sparks(5, 0.045f), 0.25f, 0.9f},
        {"Missile_Launch", kGun, Whoosh(900, 2900, 0.75f) + Gain(0.6f, Shot(0.5f, 0.6f)), 0.25f, 0.8f},
        {"Missile_Launch_ing", kGun, Servo(100, 140, 0.35f) + Later(0.3f, Clunk(150)), 0.2f},
        {"Missile_Boom", kBlast, Boom(0.75f), 0.3f, 1.1f},
        {"Parts_Destroy", kBlast,
         Boom(1.2f) + Later(0.12f, Gain(0.7f, Boom(0.7f, 0.8f))) + Later(0.2f, Gain(0.4f, Clunk(90, 2))), 0.4f, 1.7f},

        // Energy
        {"Small_Laser_Launch_ing", kGun, Charge(260, 520, 0.45f), 0.2f},
        {"Small_Laser_Launch", kGun, Beam(440, 0.5f), 0.25f},
        {"Small_Laser_Launch_End", kGun, Fade(440, 0.28f), 0.25f},
        {"Laser_Lauch_ing", kGun, Charge(150, 420, 0.8f), 0.25f},
        {"Laser_Lauch", kHit, Beam(290, 0.95f) + Gain(0.4f, Shot(0.4f)), 0.3f, 0.9f},
        {"Laser_End", kGun, Fade(290, 0.4f), 0.3f, 0.9f},
        {"Wide_Laser_Lauch_ing", kGun, Charge(70, 280, 1.4f), 0.35f, 1.2f},
        {"Wide_Laser_Lauch", kBlast, Beam(130, 1.9f, 0.8f) + Gain(0.8f, Boom(0.7f, 0.7f)), 0.35f, 1.4f},
        {"Wide_Laser_End", kHit, Fade(130, 0.8f), 0.4f, 1.5f},
        {"Energy_Backing", kGun, Charge(90, 210, 0.9f), 0.3f},
        {"Energy_Launch_1", kHit, Beam(170, 0.6f, 1.6f) + Gain(0.6f, Shot(0.6f, 0.5f)), 0.3f, 0.9f},
        {"Energy_Burst", kHit, Boom(0.6f, 0.8f) + Beam(220, 0.6f, 0.3f), 0.35f, 1.2f},
        {"Crescendo_Launch", kGun, Charge(110, 660, 0.9f) + Later(0.7f, Beam(330, 0.5f, 1.5f)), 0.35f, 1.1f},
        {"Cerberus_Launch", kGun,
         Shot(0.5f, 0.5f) + Beam(95, 0.14f, 0.6f) + Later(0.08f, Beam(120, 0.14f, 0.6f)) +
             Later(0.16f, Beam(150, 0.2f, 0.5f)),
         0.2f},
        {"Accord_Launch", kGun, Chime(523, {0, 4, 7}, 0.01f, 0.35f) + Gain(0.4f, Shot(0.3f, 0.5f)), 0.3f},
        {"Accord_Burst", kGun, Chime(196, {0, 7}, 0.01f, 0.6f) + Clunk(196, 2), 0.35f, 1},
        {"Tron_Launch", kGun,
         Clunk(220) + Later(0.08f, Servo(240, 620, 0.3f)) + Later(0.36f, Chime(880, {0, 5}, 0.07f, 0.12f)), 0.2f},
        {"Tron_Burst", kGun, Sparks(3, 0.03f) + Chime(1568, {0, 3, -2}, 0.025f, 0.12f), 0.2f},
        {"Spielban_Launch", kHit, Charge(520, 1300, 0.25f) + Later(0.22f, Beam(700, 0.8f, 0.15f)), 0.4f, 1.4f},
        {"Energy_End", kGun, Fade(210, 0.45f), 0.3f},
        {"Lighting_Launch", kHit, Sparks(9, 0.05f) + Beam(180, 0.5f, 0.9f), 0.3f, 0.9f},
        {"Lighting_Brust", kHit, Sparks(6, 0.04f, 1.1f) + Gain(0.6f, Boom(0.35f, 1.2f)), 0.3f, 0.9f},
        {"Spielban_Burst", kGun, Beam(1046, 0.22f, 1) + Gain(0.5f, Chime(523, {0, 12}, 0.02f, 0.2f)), 0.3f, 0.9f},
        {"Natter_Burst", kTap, Shot(0.08f, 1.2f) + Gain(0.5f, Clunk(620, 2)), 0.1f, 0.3f},
        {"Marceline_Burst", kGun, Boom(0.3f, 0.6f), 0.2f, 0.6f},
        {"Swordfish_Burst", kTap, Whoosh(4200, 1400, 0.2f) + Sparks(2, 0.05f, 1.2f), 0.15f, 0.4f},
        {"Flier_Burst", kTap, Squelch(520, 0.16f), 0.15f, 0.4f},
        {"Nuclear_Burst", kBlast, Boom(2.4f, 1.2f) + Later(0.25f, Gain(0.8f, Boom(3, 0.35f))), 0.45f, 2.4f},
        {"Small_Laser_Burst", kTap, Sparks(3, 0.05f, 1.4f), 0.1f, 0.3f},
        {"Laser_Burst", kTap, Sparks(5, 0.04f, 0.7f) + Gain(0.6f, Beam(150, 0.24f, 0.9f)), 0.15f, 0.5f},
        {"Wide_Laser_Burst", kGun, Whoosh(260, 900, 0.35f) + Gain(0.6f, Boom(0.35f, 0.3f)), 0.3f, 0.9f},
        {"Crescendo_Burst", kTap, Beam(330, 0.24f, 1.12f), 0.3f, 0.8f},
        {"Lighting_Brust_ing", kGun, Sparks(14, 0.06f, 0.8f), 0.25f},

        // Interceptors
        {"Intercepter_Attack_1", kGun,
         Layers{{.wave = Wave::Noise,
                 .length = 0.045f,
                 .gain = 0.6f,
                 .attack = 0.001f,
                 .fall = 6,
                 .low = 4600,
                 .lowTo = 900,
                 .times = 3,
                 .every = 0.07f},
                {.wave = Wave::Sine,
                 .length = 0.05f,
                 .from = 330,
                 .to = 130,
                 .gain = 0.7f,
                 .attack = 0.001f,
                 .fall = 4,
                 .times = 3,
                 .every = 0.07f}},
         0.15f, 0.4f},
        {"Intercepter_LaserAttack_1", kGun, Beam(560, 0.26f, 0.45f), 0.2f, 0.5f},
        {"Intercepter_Fly_1", kHit, Whoosh(350, 2300, 0.9f) + Charge(85, 190, 0.6f), 0.3f, 0.9f},
        {"Intercepter_Boom_2", kHit, Boom(0.4f, 1.1f) + Later(0.05f, Gain(0.4f, Fade(380, 0.5f))), 0.25f, 0.9f},

        // Monsters
        {"Small_Worm_Launch", kGun, Squelch(260, 0.28f) + Whoosh(500, 1500, 0.3f), 0.25f},
        {"Small_Worm_Boom", kHit, Squelch(190, 0.3f) + Boom(0.3f, 0.5f), 0.25f},
        {"Big_Worm_Launch_ing", kGun, Growl(72, 0.9f) + Squelch(120, 0.8f), 0.35f, 1},
        {"Big_Worm_Launch", kHit, Growl(95, 0.5f) + Squelch(140, 0.45f) + Whoosh(300, 1300, 0.5f), 0.35f, 1},
        {"Big_Worm_Boom", kBlast, Boom(0.7f, 0.5f) + Squelch(110, 0.6f), 0.3f, 1.1f},
        {"Tentacle_Launch", kGun, Whoosh(300, 1700, 0.35f) + Squelch(170, 0.35f), 0.3f},
        {"Tentacle_Hold", kHit, Clunk(90, 0.4f) + Squelch(95, 0.7f) + Gain(0.5f, Growl(60, 0.7f)), 0.3f},
        {"Small_Eyes_Launch_1", kGun, Squelch(380, 0.12f) + Later(0.06f, Beam(390, 0.35f, 1.3f)), 0.3f},
        {"Small_Eyes_Launch_2", kGun, Squelch(330, 0.12f) + Later(0.06f, Beam(330, 0.38f, 1.35f)), 0.3f},
        {"Small_Eyes_Boom", kHit, Boom(0.3f, 0.9f) + Beam(310, 0.3f, 0.35f), 0.3f},
        {"Big_Eyes_Launch", kHit, Growl(85, 0.6f) + Later(0.15f, Beam(175, 0.8f, 1.25f)), 0.35f, 1.1f},
        {"Big_Eyes_Boom", kBlast, Boom(0.75f, 0.8f) + Beam(160, 0.6f, 0.3f), 0.35f, 1.2f},
        {"Monster_Canon_Launch_1", kGun, Squelch(150, 0.2f) + Shot(0.7f, 0.5f), 0.25f},
        {"Monster_Canon_Launch_2", kGun, Squelch(170, 0.2f) + Shot(0.6f, 0.55f), 0.25f},
        {"Monster_Canon_Launch_3", kGun, Squelch(130, 0.22f) + Shot(0.8f, 0.45f), 0.25f},
        {"Monster_Canon_Boom", kHit, Boom(0.5f, 0.5f) + Squelch(150, 0.4f), 0.25f},
        {"Bone_Launch", kGun, Whoosh(600, 2400, 0.3f) + Clunk(340, 0.7f), 0.2f},
        {"Bone_Boom", kHit, Clunk(210, 1) + Later(0.04f, Clunk(330, 0.8f)) + Gain(0.6f, Boom(0.35f, 0.7f)), 0.25f},
    };
    return table;
}

Samples Make(const Effect& effect, unsigned seed) {
    const bool loop = effect.every > 0;
    Samples sound(
        static_cast<size_t>((loop ? effect.every : LengthOf(effect.layers) + effect.size * 0.8f) * kSampleRate));
    for (const Layer& layer : effect.layers) Play(sound, layer, 0, 1, 1, ++seed, loop);
    Room(sound, effect.size, effect.room, loop);
    Master(sound, effect.loudness, false);
    if (loop) return sound;
    // Nobody hears the last of the room: end there, softly.
    size_t end = sound.size();
    while (end > 1 && std::abs(sound[end - 1]) < 0.0015f) --end;
    sound.resize(end);
    const size_t fade = std::min(end, static_cast<size_t>(kSampleRate * 0.02f));
    for (size_t i = 0; i < fade; ++i) sound[end - 1 - i] *= static_cast<float>(i) / fade;
    return sound;
}
}  // namespace

std::vector<SoundSource> Effects() {
    // A short sound stands for all the code that makes them: when it changes, all are made again.
    const Samples probe =
        Make({"", kGun,
              Layers{{.length = 0.05f, .from = 300, .low = 900, .voices = 2}, {.wave = Wave::Noise, .length = 0.05f}}},
             1);
    const uint64_t maker = Hash(probe.data(), probe.size() * sizeof(float));
    std::vector<SoundSource> out;
    unsigned seed = 0;
    for (const Effect& effect : Table()) {
        const float measures[] = {effect.loudness, effect.room, effect.size, effect.every, float(seed += 100)};
        const uint64_t recipe =
            Hash(effect.layers.data(), effect.layers.size() * sizeof(Layer), Hash(measures, sizeof measures, maker));
        out.push_back({effect.name, recipe, [&effect, seed] { return Make(effect, seed); }});
    }
    return out;
}
