// What happens to a sound after it has been played: rooms, overtones, levels. A loop starts with the echoes of its end.
#pragma once

#include "sound/Samples.h"

void Echo(Samples& sound, float seconds, float feedback, float amount, bool loop);

// Reverberation that dies away by 60 dB within the given time. Its echoes differ between the ears, which makes a room
// sound wide.
enum class Ear { Left, Right };
void Room(Samples& sound, float seconds, float amount, bool loop, Ear ear = Ear::Left);

// Lifts everything above the given pitch.
void Brighten(Samples& sound, float hz, float decibels);

// Adds overtones of the lows, from which an ear at a small loudspeaker guesses what that leaves out. Notes have to go
// through it one by one, or there are overtones of their differences too.
void AddOvertones(Samples& sound, float amount);

// Makes the sound louder by so many decibels and holds its peaks below full scale.
void Master(Channels& sound, float decibels, bool loop);
