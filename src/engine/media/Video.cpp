/*
 * Plays a video against its own clock: Advance adds the frame's length to `seconds` and shows the
 * pictures that have come due. The file stays one picture ahead, since Show copies the decoded
 * picture and at once decodes the next; `waiting` tells whether there is one.
 */
#include "engine/media/Video.h"

#include "engine/basics/Log.h"
#include "engine/media/Audio.h"
#include "engine/media/MediaFile.h"
#include "engine/storage/Assets.h"

Video::Video() = default;
Video::~Video() { Stop(); }

bool Video::Open(const std::string& name) {
    Stop();
    file.reset();
    waiting = false;
    sound.reset();
    const std::filesystem::path path = Assets::Find(name);
    auto opened = std::make_unique<MediaFile>(path);
    if (path.empty() || !opened->HasPictures()) {
        Log::Warn("no video named ", name);
        return false;
    }
    file = std::move(opened);
    waiting = file->Next();
    if (std::vector<int16_t> samples = MediaFile::ReadSound(path); !samples.empty())
        sound = std::make_shared<AudioClip>(std::move(samples));
    return true;
}

int Video::Width() const { return file ? file->Width() : 0; }
int Video::Height() const { return file ? file->Height() : 0; }

void Video::Play() {
    if (file && !waiting && seconds >= file->End()) Stop();
    playing = true;
    Audio::Video().SetClip(sound);
    Audio::Video().Play();
}

void Video::Stop() {
    if (playing) Audio::Video().Stop();
    playing = false;
    if (file && seconds > 0) {
        file->Rewind();
        waiting = file->Next();
    }
    seconds = 0;
}

void Video::Show() {
    // The copy comes first, because Next decodes into the same frame.
    file->Copy(picture);
    ++pictureNumber;
    waiting = file->Next();
}

void Video::StepForward() {
    if (!waiting) return;
    // Moves the clock along, so that Advance goes on from this picture.
    seconds = file->Time();
    Show();
}

void Video::Advance(float frameSeconds) {
    if (!playing) return;
    // A long frame can pass several pictures: with 0.04 seconds between them, the first 0.1
    // seconds show those at 0, 0.04 and 0.08.
    seconds += frameSeconds;
    while (waiting && file->Time() <= seconds) Show();
    // The last picture stays for its time.
    if (!file || (!waiting && seconds >= file->End())) End();
}

void Video::End() {
    playing = false;
    Audio::Video().Stop();
    // Called last and through a copy, so the callback may replace onEnd or call Play again.
    if (const auto tell = onEnd) tell();
}
