#include "engine/media/Audio.h"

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
constexpr int kMusicNumber = Audio::kEffectCount;
constexpr int kVideoNumber = kMusicNumber + 1;
constexpr int kChannelCount = kVideoNumber + 1;
// A paused clip has a place, even when it was paused before its first frame.
constexpr float kLeastPausedPosition = 0.001f;

enum class Mixer { Closed, Open, Missing } mixer = Mixer::Closed;
bool suspended = false;

std::unordered_map<std::string, std::shared_ptr<AudioClip>>& LoadedClips() {
    static std::unordered_map<std::string, std::shared_ptr<AudioClip>> clips;
    return clips;
}

void IgnoreAlsaError(const char*, int, const char*, int, const char*, ...) {}

// Where there is no sound card ALSA fills the terminal with its search for one. The game's own warning says enough.
void SilenceAlsa() {
    if (void* setHandler = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))
        reinterpret_cast<int (*)(decltype(&IgnoreAlsaError))>(setHandler)(IgnoreAlsaError);
}

// Only a player who sits in front of the game hears it, unless a sound driver is named.
bool OpenMixer() {
    if (mixer != Mixer::Closed) return mixer == Mixer::Open;
    mixer = Mixer::Missing;
    if (!Device::HasPlayer() && !SDL_getenv("SDL_AUDIODRIVER")) return false;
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

AudioClip::AudioClip(std::vector<int16_t> given)
    : seconds(static_cast<float>(given.size()) / (kOutputChannels * MediaFile::kSoundFrequency)),
      samples(std::move(given)) {}

AudioClip::AudioClip(std::filesystem::path path, float length) : file(std::move(path)), seconds(length) {}

AudioClip::~AudioClip() = default;

Mix_Chunk* AudioClip::Chunk() {
    constexpr bool ownsSamples = false;
    if (chunk) return chunk.get();
    if (!file.empty()) samples = MediaFile::ReadSound(file);
    chunk =
        std::make_unique<Mix_Chunk>(Mix_Chunk{ownsSamples, reinterpret_cast<Uint8*>(samples.data()),
                                              static_cast<Uint32>(samples.size() * sizeof(int16_t)), MIX_MAX_VOLUME});
    return chunk.get();
}

void AudioChannel::SetClip(std::shared_ptr<AudioClip> next) {
    if (next == clip) return;
    Stop();
    clip = std::move(next);
}

void AudioChannel::SetVolume(float next) {
    volume = Clamp01(next);
    if (heard) Mix_Volume(number, RoundToInt(volume * MIX_MAX_VOLUME));
}

void AudioChannel::Play() {
    Stop();
    playing = starting = clip != nullptr;
}

void AudioChannel::Stop() {
    Silence();
    playing = starting = false;
    position = 0;
}

void AudioChannel::Pause() {
    if (!playing) return;
    playing = false;
    position = std::max(position, kLeastPausedPosition);
    if (heard) Mix_Pause(number);
}

void AudioChannel::Resume() {
    if (playing || position == 0) return;
    playing = true;
    if (heard) Mix_Resume(number);
}

void AudioChannel::Update(float seconds) {
    if (!playing) return;
    if (starting) {
        starting = false;
        Hear();
        return;
    }
    position += seconds;
    const float length = clip->Seconds();
    if (position < length) return;
    if (loop && length > 0) {
        position = std::fmod(position, length);
        if (!heardLooping) Hear();
        return;
    }
    // The mixer may lag behind the frames; it then plays the last moment to its end.
    if (heardLooping) Silence();
    playing = false;
    position = 0;
}

void AudioChannel::Hear() {
    if (!OpenMixer()) return;
    heardLooping = loop;
    heard = Mix_PlayChannel(number, clip->Chunk(), loop ? -1 : 0) >= 0;
    SetVolume(volume);
}

void AudioChannel::Silence() {
    if (heard) Mix_HaltChannel(number);
    heard = heardLooping = false;
}

std::vector<AudioChannel>& Audio::Channels() {
    static std::vector<AudioChannel> channels = [] {
        std::vector<AudioChannel> made(kChannelCount);
        for (int number = 0; number < kChannelCount; ++number) made[static_cast<size_t>(number)].number = number;
        return made;
    }();
    return channels;
}

AudioChannel& Audio::Music() { return Channels()[kMusicNumber]; }
AudioChannel& Audio::Effect(int index) { return Channels()[static_cast<size_t>(Clamp(index, 0, kEffectCount - 1))]; }
AudioChannel& Audio::Video() { return Channels()[kVideoNumber]; }

std::shared_ptr<AudioClip> Audio::Clip(const std::string& name) {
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
    for (AudioChannel& channel : Channels())
        if (channel.heard && channel.playing) suspended ? Mix_Pause(channel.number) : Mix_Resume(channel.number);
}

void Audio::Close() {
    for (AudioChannel& channel : Channels()) {
        channel.SetClip(nullptr);
        channel.SetLoop(false);
        channel.SetVolume(1);
    }
    LoadedClips().clear();
    suspended = false;
    if (mixer == Mixer::Open) {
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    mixer = Mixer::Closed;
}
