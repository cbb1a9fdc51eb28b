// Sound: one channel for music, 300 for effects and one for videos. Clips come by name from the art's sounds; a
// missing one is silence. Effects are decoded when they are first heard and stay in memory; music streams from its
// file. Positions follow the game's frames, so a clip also ends where nothing can be heard, and a test's clock carries
// it there at once.
//
//     AudioChannel& music = Audio::Music();
//     music.SetClip(Audio::Clip("Chill"));
//     music.SetLoop(true);
//     music.Play();
#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

class AudioClip {
public:
    // Plain samples: 44,100 a second, left and right in turn.
    explicit AudioClip(std::vector<int16_t> samples);
    // A file of that length. Where the game runs without sound it is never read.
    AudioClip(std::filesystem::path file, float seconds);
    ~AudioClip();
    AudioClip(const AudioClip&) = delete;

    float Seconds() const { return seconds; }

private:
    friend class AudioChannel;
    struct Decoded;
    Decoded& AtPitch(float pitch);

    std::filesystem::path file;
    float seconds = 0;
    std::map<float, std::unique_ptr<Decoded>> decoded;  // by pitch
};

class AudioChannel {
public:
    AudioChannel();
    ~AudioChannel();

    // The clip that already lies on the channel goes on playing; another one stops it. Null is silence.
    void SetClip(std::shared_ptr<AudioClip> clip);
    const std::shared_ptr<AudioClip>& Clip() const { return clip; }
    // Kept between 0 and 1.
    void SetVolume(float volume);
    float Volume() const { return volume; }
    void SetLoop(bool loop) { this->loop = loop; }
    bool Loop() const { return loop; }
    // Set before the start: 2 is an octave higher and twice as fast. A clip keeps a copy of itself for every pitch at
    // which it was heard, so use few. Music stays at 1.
    void SetPitch(float pitch) { this->pitch = pitch; }
    float Pitch() const { return pitch; }

    // From the start.
    void Play();
    void Stop();
    void FadeOut();  // the same, but softly, so that nothing clicks
    void Pause();
    void Resume();
    bool Playing() const { return playing; }
    // In seconds. 0 on a channel that does not play: the clip has ended or was stopped. A paused one keeps its place.
    float Position() const { return position; }

private:
    friend class Audio;
    class Output;
    class ClipOutput;
    class StreamOutput;
    void Update(float seconds);
    void Hear();
    void Silence();

    std::unique_ptr<Output> output;
    std::shared_ptr<AudioClip> clip;
    float volume = 1;
    float pitch = 1;
    float position = 0;
    bool loop = false;
    bool playing = false;
    bool starting = false;      // from the next frame on
    bool heard = false;         // the mixer has the clip
    bool heardLooping = false;  // and repeats it
};

class Audio {
public:
    static constexpr int kEffectCount = 300;

    static AudioChannel& Music();
    static AudioChannel& Effect(int index);
    static AudioChannel& Video();

    // Null when there is no such sound, which is logged once.
    static std::shared_ptr<AudioClip> Clip(const std::string& name);

    // Once a frame, with its length.
    static void Update(float seconds);
    // Everything stands still while the app is in the background.
    static void Suspend(bool suspended);
    // Stops all channels and lets go of the sound device.
    static void Close();

private:
    static std::vector<AudioChannel>& Channels();
};
