// Effects.
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/media/Audio.h"
#include "shared/parts/MissileTable.h"
#include "shared/parts/PartTable.h"

namespace {

constexpr double kSameEffectPause = 0.2;  // seconds
constexpr double kRepeatPause = 3;        // seconds in which one notices that it is the same sound
constexpr int kSwordfish = 3;             // the interceptor that has a laser

// No shot sounds quite like the one before: repeats take these in turn.
struct Variation {
    float pitch;
    float volume;  // as a share of the usual one
};
constexpr Variation kVariations[] = {{0.95f, 0.85f}, {1.06f, 0.7f}, {1, 0.9f},    {1.06f, 0.8f},
                                     {0.95f, 0.7f},  {1, 0.75f},    {1.06f, 0.9f}};

// The notes of these belong to the music below them.
bool IsTuned(const std::string& clip_name) {
    using enum EAudioClip;
    // clang-format off
    constexpr std::array kTuned = {
        Open_1, Close_1, Touch_1, Change_2, Adventure_1, Notification, Event_Thump, Event_Gacha, Log_Book, Havest_6,
        Money, Bell_1, Upgrade_Complete, Build_Complete_, Back, Win, Win_Line, Lose, Lose_Line, Command_3,
        Food_Scrap_1, Shield_1, Shield_3, Energy_Attack_2, Skill_Parts_3};
    // clang-format on
    return std::ranges::any_of(kTuned, [&](EAudioClip clip) { return clip_name == NameOf(clip); });
}

const PartSounds& SoundsOf(int kind_parts) {
    static const PartSounds plain;
    const PartFamily* family = FindPartFamily(kind_parts);
    return family ? family->sounds : plain;
}

}  // namespace

void SoundManager::UpdateUseEffectSound() { bUseEffeectSound = PublicFunc::instance()->GetUseEffectSound(); }

// A beam stands still in a paused battle, and so does its sound.
void SoundManager::OnFrame() {
    const bool heard = bUseEffeectSound && Clock::Scale() > 0;
    for (const auto& [clip, held] : heldSounds)
        if (const HeldSound sound = held.lock(); sound && sound->Playing() != heard)
            heard ? sound->Play() : sound->FadeOut();
}

void SoundManager::PlayEffSound(const std::string& clip_name, float vol, bool repeat) {
    if (!bUseEffeectSound) return;
    const double now = Clock::Now();
    LastStart& last = dicClicpName[clip_name];
    if (last.time >= now - kSameEffectPause) return;
    last = {now, last.time > now - kRepeatPause ? last.repeats + 1 : 0};
    const Variation variation =
        last.repeats > 0 ? kVariations[(last.repeats - 1) % std::size(kVariations)] : Variation{1, 1};
    AudioChannel& channel = NextChannel();
    channel.SetClip(Audio::Clip(clip_name));
    // Some callers ask for more than the full volume, and a channel cuts that only after the variation.
    channel.SetVolume(std::min(vol, 1.0f) * variation.volume);
    channel.SetPitch(IsTuned(clip_name) ? 1 : variation.pitch);
    channel.SetLoop(repeat);
    channel.Play();
}

// A held sound may last for minutes, and keeps its channel.
AudioChannel& SoundManager::NextChannel() {
    AudioChannel& channel = Audio::Effect(audioSourceIdx);
    audioSourceIdx = (audioSourceIdx + 1) % Audio::kEffectCount;
    const bool taken =
        std::ranges::any_of(heldSounds, [&](const auto& held) { return held.second.lock().get() == &channel; });
    return taken ? NextChannel() : channel;
}

HeldSound SoundManager::HoldEffSound(EAudioClip audio) {
    std::weak_ptr<AudioChannel>& held = heldSounds[audio];
    HeldSound sound = held.lock();
    if (!sound) {
        held = sound = HeldSound(&NextChannel(), [](AudioChannel* channel) { channel->FadeOut(); });
        sound->SetVolume(feffRate);
        sound->SetPitch(1);
        sound->SetLoop(true);
    }
    sound->SetClip(Audio::Clip(NameOf(audio)));
    return sound;
}

void SoundManager::PlayEffSound(EAudioClip audio) {
    const bool beam = audio == EAudioClip::Laser_Lauch_ing || audio == EAudioClip::Small_Laser_Launch_ing ||
                      audio == EAudioClip::Wide_Laser_Lauch_ing;
    PlayEffSound(NameOf(audio), beam ? laserIngRate : feffRate, false);
}

void SoundManager::PlayeSoundBellDialog() { PlayEffSoundRepeat(NameOf(EAudioClip::Bell_1)); }

// Without its clip a held sound stays silent until somebody else holds it, too.
void SoundManager::StopAllEffSound() {
    for (int i = 0; i < Audio::kEffectCount; ++i) Audio::Effect(i).SetClip(nullptr);
}

void SoundManager::PlaySoundSelectParts(const PartsController& selectParts) {
    using enum EPartsState;
    const bool inWork =
        selectParts.eState == upgrading || selectParts.eState == building || selectParts.eState == repairing;
    PlayEffSound(inWork ? EAudioClip::Repair_1 : SoundsOf(selectParts.kind_parts).chosen);
}

void SoundManager::PlaySoundLauch(int kind_parts) { PlayEffSound(SoundsOf(kind_parts).shot); }
void SoundManager::PlaySoundLauching(int kind_parts) { PlayEffSound(SoundsOf(kind_parts).firing); }
void SoundManager::PlaySoundAttackEnd(int kind_parts) { PlayEffSound(SoundsOf(kind_parts).end); }
void SoundManager::PlaySoundBurst(int kind_missile) { PlayEffSound(FindMissileKind(kind_missile).hit); }
void SoundManager::PlaySoundItctAttack(int type) {
    PlayEffSound(type == kSwordfish ? EAudioClip::Intercepter_LaserAttack_1 : EAudioClip::Intercepter_Attack_1);
}
