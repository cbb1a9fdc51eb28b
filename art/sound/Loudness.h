// How loud an ear finds a sound, in dB below full scale.
#pragma once

#include "sound/Samples.h"

// A phone's gives hardly anything below 500 Hz.
enum class Loudspeaker { Good, Phone };
// Music is as loud as all of it together, an effect as its loudest moment.
enum class Span { Whole, LoudestMoment };

float Loudness(const Channels& sound, Span span, Loudspeaker speaker);
// Halfway between both loudspeakers: what is set by this one keeps its place in the game on either.
float Loudness(const Channels& sound, Span span);
