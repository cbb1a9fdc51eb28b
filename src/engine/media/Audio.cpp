/*
 * Plays sounds through SDL_mixer on a fixed row of channels: the effects, then the music, then the
 * video. A channel keeps its own state and position, which Update moves on by the time of the
 * game, so clips run and end in the same way without a sound device. Play only marks a clip as
 * starting; the next Update opens the mixer if needed and hands the clip to the channel's output.
 * Clips are cached by name and shared, until Close empties the cache and shuts the device.
 */
#include "engine/media/Audio.h"

#include <cstdlib>
#include <unordered_map>

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>

#include "engine/app/Device.h"
#include "engine/basics/Log.h"
#include "engine/basics/Numbers.h"
#include "engine/media/MediaFile.h"
#include "engine/storage/Assets.h"

namespace {

constexpr int kOutputChannels = 2;
constexpr int kBufferSamples = 1024;
// These numbers are both the places in Channels() and the channels of the mixer, so effects take
// those from 0 to kEffectCount - 1.
constexpr int kMusicNumber = Audio::kEffectCount;
constexpr int kVideoNumber = kMusicNumber + 1;
constexpr int kChannelCount = kVideoNumber + 1;
constexpr int kFadeOutMs = 250;
// A sound that goes round has no soft beginning of its own.
constexpr int kFadeInMs = 40;
// A paused clip has a place, even when it was paused before its first frame.
constexpr float kLeastPausedPosition = 0.001f;

// Missing means that opening was tried without success; it isn't tried again until Close.
enum class Mixer { Closed, Open, Missing } mixer = Mixer::Closed;
bool suspended = false;

std::unordered_map<std::string, std::shared_ptr<AudioClip>>& LoadedClips() {
    static std::unordered_map<std::string, std::shared_ptr<AudioClip>> clips;
    return clips;
}

// Between two samples it takes what lies on the straight line from one to the other.
std::vector<int16_t> PlayedFaster(const std::vector<int16_t>& samples, float speed) {
    std::vector<int16_t> faster;
    faster.reserve(static_cast<size_t>(static_cast<float>(samples.size()) / speed) + kOutputChannels);
    // The last frame has no successor to mix with, so the loop ends before it, and empty input
    // gives nothing. With 5 frames and speed 1.5 the places are 0, 1.5 and 3; at 1.5, frames 1 and
    // 2 count half each. The speed has to be above 0, or the place never gets there.
    const double last = static_cast<double>(samples.size() / kOutputChannels) - 1;
    for (double place = 0; place < last; place += speed) {
        const auto frame = static_cast<size_t>(place);
        const double share = place - static_cast<double>(frame);
        // Left and right alternate, so the same side of the next frame lies kOutputChannels
        // further on.
        for (size_t i = frame * kOutputChannels; i < (frame + 1) * kOutputChannels; ++i)
            faster.push_back(static_cast<int16_t>(std::lerp(samples[i], samples[i + kOutputChannels], share)));
    }
    return faster;
}

void IgnoreAlsaError(const char*, int, const char*, int, const char*, ...) {}

// Where there is no sound card ALSA fills the terminal with its search for one. The game's own warning says enough.
void SilenceAlsa() {
    void* const alsa = dlopen("libasound.so.2", RTLD_LAZY);  // stays open, as the handler has to
    // Looked up while running, so the game starts without ALSA too; then there is nothing to
    // silence.
    if (void* setHandler = alsa ? dlsym(alsa, "snd_lib_error_set_handler") : nullptr)
        reinterpret_cast<int (*)(decltype(&IgnoreAlsaError))>(setHandler)(IgnoreAlsaError);
}

// Only a player who sits in front of the game hears it, unless a sound driver is named.
bool OpenMixer() {
    if (mixer != Mixer::Closed) return mixer == Mixer::Open;
    // Stands for each early return below.
    mixer = Mixer::Missing;
    if (!Device::HasPlayer() && !std::getenv("SDL_AUDIODRIVER")) return false;
    SilenceAlsa();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 ||
        Mix_OpenAudioDevice(MediaFile::kSoundFrequency, AUDIO_S16SYS, kOutputChannels, kBufferSamples, nullptr, 0) !=
            0) {
        Log::Warn("the game stays silent: ", SDL_GetError());
        return false;
    }
    Mix_AllocateChannels(kChannelCount);
    mixer = Mixer::Open;
    return true;
}

}  // namespace

// The sound at one pitch, as the mixer takes it.
struct AudioClip::Decoded {
    // The chunk points into the samples, which therefore are declared first and must not be
    // resized or copied away. Its leading 0 tells the mixer that it doesn't own the memory.
    explicit Decoded(std::vector<int16_t> given)
        : samples(std::move(given)),
          chunk{0, reinterpret_cast<Uint8*>(samples.data()), static_cast<Uint32>(samples.size() * sizeof(int16_t)),
                MIX_MAX_VOLUME} {}

    std::vector<int16_t> samples;
    Mix_Chunk chunk;
};

AudioClip::AudioClip(std::vector<int16_t> samples)
    : seconds(static_cast<float>(samples.size()) / (kOutputChannels * MediaFile::kSoundFrequency)) {
    // Stored as pitch 1, the one that other pitches are made from, so no file is needed.
    decoded[1] = std::make_unique<Decoded>(std::move(samples));
}

AudioClip::AudioClip(std::filesystem::path path, float length) : file(std::move(path)), seconds(length) {}

AudioClip::~AudioClip() = default;

// Makes each pitch once and keeps it with the clip. Another pitch than 1 calls this again for the
// original, which may add an entry while wanted is held, so decoded has to be a container whose
// references survive that.
AudioClip::Decoded& AudioClip::AtPitch(float pitch) {
    std::unique_ptr<Decoded>& wanted = decoded[pitch];
    if (!wanted)
        wanted = std::make_unique<Decoded>(pitch == 1 ? MediaFile::ReadSound(file)
                                                      : PlayedFaster(AtPitch(1).samples, pitch));
    return *wanted;
}

// Where a channel leads to in the mixer.
class AudioChannel::Output {
public:
    virtual ~Output() = default;
    virtual bool Start(AudioClip& clip, float pitch, bool loop) = 0;
    virtual void Stop() = 0;
    virtual void FadeOut() = 0;
    virtual void Pause(bool paused) = 0;
    virtual void SetVolume(int volume) = 0;
};

class AudioChannel::ClipOutput : public Output {
public:
    explicit ClipOutput(int number) : number(number) {}
    bool Start(AudioClip& clip, float pitch, bool loop) override {
        // The mixer reads the clip's own samples, so the clip has to outlive the playing.
        Mix_Chunk* chunk = &clip.AtPitch(pitch).chunk;
        // The mixer counts repeats here: -1 is without end, 0 plays once.
        return (loop ? Mix_FadeInChannel(number, chunk, -1, kFadeInMs) : Mix_PlayChannel(number, chunk, 0)) >= 0;
    }
    void Stop() override { Mix_HaltChannel(number); }
    // A sound that has only begun to fade in is still silent, and the mixer fades out only what it hears.
    void FadeOut() override {
        // Zero can also mean that the channel is already fading out. The second test lets that
        // fade go on when FadeOut is called twice.
        if (Mix_FadeOutChannel(number, kFadeOutMs) == 0 && Mix_FadingChannel(number) != MIX_FADING_OUT) Stop();
    }
    void Pause(bool paused) override { paused ? Mix_Pause(number) : Mix_Resume(number); }
    void SetVolume(int volume) override { Mix_Volume(number, volume); }

private:
    int number;
};

// A tune of minutes would take up tens of megabytes. The mixer decodes it while it plays, and goes back to its start
// without a gap.
class AudioChannel::StreamOutput : public Output {
public:
    bool Start(AudioClip& clip, float, bool loop) override {
        // The old tune has to be halted before its place is taken. The pitch is left out: a tune
        // plays at its own speed.
        Stop();
        tune.reset(Mix_LoadMUS(clip.file.c_str()));
        return tune && Mix_PlayMusic(tune.get(), loop ? -1 : 1) == 0;
    }
    void Stop() override {
        // Halting comes first, as freeing a tune that is fading out would block until the fade is
        // over.
        Mix_HaltMusic();
        tune.reset();
    }
    void FadeOut() override { Mix_FadeOutMusic(kFadeOutMs); }
    void Pause(bool paused) override { paused ? Mix_PauseMusic() : Mix_ResumeMusic(); }
    void SetVolume(int volume) override { Mix_VolumeMusic(volume); }

private:
    std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> tune{nullptr, &Mix_FreeMusic};
};

AudioChannel::AudioChannel() = default;
AudioChannel::~AudioChannel() = default;

void AudioChannel::SetClip(std::shared_ptr<AudioClip> next) {
    // Setting the same clip again doesn't interrupt it. For another one, Stop comes before the old
    // clip is let go, because the mixer may still read its samples.
    if (next == clip) return;
    Stop();
    clip = std::move(next);
}

void AudioChannel::SetVolume(float next) {
    volume = Clamp01(next);
    // Half volume is 64 of 128. A channel that isn't heard gets its volume in Hear.
    if (heard) output->SetVolume(RoundToInt(volume * MIX_MAX_VOLUME));
}

void AudioChannel::Play() {
    Stop();
    // Loop and pitch set after Play, but before the next Update, still count. Without a clip
    // nothing plays.
    playing = starting = clip != nullptr;
}

void AudioChannel::Stop() {
    Silence();
    playing = starting = false;
    position = 0;
}

void AudioChannel::FadeOut() {
    // Here heard stays true, so a later Stop or SetClip can still cut off the fading sound before
    // its clip goes.
    if (heard) output->FadeOut();
    playing = starting = false;
    position = 0;
}

void AudioChannel::Pause() {
    if (!playing) return;
    playing = false;
    position = std::max(position, kLeastPausedPosition);
    if (heard) output->Pause(true);
}

void AudioChannel::Resume() {
    // Position 0 stands for stopped, which can't be resumed. A clip paused before its first Update
    // is still marked as starting, and begins with the first Update after this.
    if (playing || position == 0) return;
    playing = true;
    if (heard) output->Pause(false);
}

void AudioChannel::Update(float seconds) {
    if (!playing) return;
    // The frame that starts the sound doesn't move the position, as its time passed before the
    // sound began.
    if (starting) {
        starting = false;
        Hear();
        return;
    }
    // Counted in seconds of the clip: at pitch 2, half a second of the game is one of the clip.
    position += seconds * pitch;
    const float length = clip->Seconds();
    if (position < length) return;
    // What ran over is kept: 2.1 in a clip of 2 seconds goes on at 0.1. Length 0 would make fmod
    // return NaN.
    if (loop && length > 0) {
        position = std::fmod(position, length);
        // A sound the mixer repeats goes round by itself. One started before loop was set has
        // ended and is started again, now as a loop.
        if (!heardLooping) Hear();
        return;
    }
    // The mixer may lag behind the frames; it then plays the last moment to its end.
    if (heardLooping) Silence();
    // A sound played once keeps heard, so volume and Stop still reach its tail.
    playing = false;
    position = 0;
}

void AudioChannel::Hear() {
    if (!OpenMixer()) return;
    heardLooping = loop;
    // Set before the start, so that the first samples don't sound at the volume of the clip
    // before.
    output->SetVolume(RoundToInt(volume * MIX_MAX_VOLUME));
    heard = output->Start(*clip, pitch, loop);
}

void AudioChannel::Silence() {
    if (heard) output->Stop();
    heard = heardLooping = false;
}

std::vector<AudioChannel>& Audio::Channels() {
    static std::vector<AudioChannel> channels = [] {
        std::vector<AudioChannel> made(kChannelCount);
        for (int number = 0; number < kChannelCount; ++number)
            made[static_cast<size_t>(number)].output = std::make_unique<AudioChannel::ClipOutput>(number);
        // SDL_mixer has one music stream apart from its numbered channels, so no second channel
        // can have this output.
        made[kMusicNumber].output = std::make_unique<AudioChannel::StreamOutput>();
        return made;
    }();
    return channels;
}

AudioChannel& Audio::Music() { return Channels()[kMusicNumber]; }
AudioChannel& Audio::Effect(int index) { return Channels()[static_cast<size_t>(Clamp(index, 0, kEffectCount - 1))]; }
AudioChannel& Audio::Video() { return Channels()[kVideoNumber]; }

std::shared_ptr<AudioClip> Audio::Clip(const std::string& name) {
    // A name without a sound keeps its null entry, so it is searched for and warned about once
    // until Close.
    const auto [found, added] = LoadedClips().try_emplace(name);
    if (!added) return found->second;
    const std::filesystem::path file = Assets::Find("sounds/" + name);
    const float seconds = MediaFile::SoundSeconds(file);
    if (seconds > 0) found->second = std::make_shared<AudioClip>(file, seconds);
    else Log::Warn("no sound named ", name);
    return found->second;
}

void Audio::Update(float seconds) {
    if (suspended) return;
    for (AudioChannel& channel : Channels()) channel.Update(seconds);
}

void Audio::Suspend(bool next) {
    suspended = next;
    if (mixer != Mixer::Open) return;
    // Channels that were paused on their own are passed over, and so stay paused when the
    // suspension ends.
    for (AudioChannel& channel : Channels())
        if (channel.heard && channel.playing) channel.output->Pause(suspended);
}

void Audio::Close() {
    for (AudioChannel& channel : Channels()) {
        // Lets go of clips and stops what is heard while the mixer is still open; the tune has to
        // be freed before Mix_CloseAudio.
        channel.SetClip(nullptr);
        channel.SetLoop(false);
        channel.SetVolume(1);
        channel.SetPitch(1);
    }
    LoadedClips().clear();
    suspended = false;
    if (mixer == Mixer::Open) {
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    // After a failed opening too, so the next sound tries the device afresh.
    mixer = Mixer::Closed;
}
