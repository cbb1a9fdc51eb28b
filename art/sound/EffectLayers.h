// What the effects are put together from. Pitches are in Hz, lengths in seconds.
#pragma once

#include <initializer_list>

#include "sound/Synth.h"

// An explosion: a falling thump, a cloud of noise that grows dull, and debris.
Layers Boom(float size, float bright = 1);
// A gun: the snap of the first moment, a bark in the middle, a crack and the push behind it.
Layers Shot(float weight, float bright = 1);
// A gun that fires several times in a row.
Layers Salvo(int count, float every, float hz);
// Plates that meet.
Layers Clunk(float hz, float ring = 0.5f);
// A plate that was struck and rings on.
Layers Ring(float hz, float length);
// A splinter that flies past.
Layers Whistle(float from, float to, float length);
// Hot metal, or acid.
Layers Sizzle(float hz, float length);
// Bullets on armour.
Layers Rattle(int count, float every, float hz);
// Makes layers throb, so many times a second.
Layers Wobble(float hz, Layers layers);
// A motor that turns a turret or opens a bay.
Layers Servo(float from, float to, float length);
// Energy on its way: a warm, slightly restless tone with a hiss.
Layers Beam(float hz, float length, float sink = 0.7f);
// A beam that burns on. After `kBurningRound` it starts again while its end still sounds, so that one hears no seam.
Layers Burning(float hz);
constexpr float kBurningRound = 3;
// A beam that is switched on: it flares up at once and sinks to its pitch.
Layers Flare(float hz, float length);
// Energy that gathers before it is let go.
Layers Charge(float from, float to, float length);
// A beam that is switched off.
Layers Fade(float hz, float length);
// Electric sparks, one after the other.
Layers Sparks(int count, float every, float bright = 1);
// Something alive and wet.
Layers Squelch(float hz, float length);
// A big creature's voice.
Layers Growl(float hz, float length);
// Air or a hull that passes by.
Layers Whoosh(float from, float to, float length);
// Small glass notes, given as half-tones above the pitch.
Layers Chime(float hz, std::initializer_list<int> notes, float every, float length = 0.7f);
// A chord of horns, for banners.
Layers Fanfare(float hz, std::initializer_list<int> notes, float length);
// The short answer of the interface to a finger: a soft knock, and a tick that no music covers.
Layers Click(float hz, float to = 0);
