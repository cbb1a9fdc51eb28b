/*
 * Passes each frame, and the end of the game, on to the requests, services and sounds, the
 * requests first both times.
 */
#include "engine/app/Platform.h"

#include "engine/app/Http.h"
#include "engine/media/Audio.h"
#include "engine/services/Service.h"

void Platform::Update(float frameSeconds) {
    Http::Update();
    Audio::Update(frameSeconds);
    Services::Update(frameSeconds);
}

void Platform::Close() {
    constexpr float patience = 2;  // for the last log line to leave
    Http::Finish(patience);
    Services::Close();
    Audio::Close();
}
