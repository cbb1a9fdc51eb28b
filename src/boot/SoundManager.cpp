/*
 * Effects share a fixed set of channels: each request goes to the first one that is idle, while
 * the named methods only choose clip, volume and looping. Music has one channel of its own, which
 * loops. The player's settings are read again at each start, pause and resume, so a change counts
 * from the next call; stopping asks no setting.
 */
#include "boot/SoundManager.h"

#include "core/PublicFunc.h"
#include "engine/Audio.h"

static const Registered<SoundManager> registered;

static constexpr float kEffectVolume = 0.6f;

void SoundManager::PlayEffSound(const std::string& clip, float volume, bool repeat) {
    if (!PublicFunc::instance()->GetUseEffectSound()) return;
    for (int i = 0; i < Audio::EffectCount; ++i) {
        AudioChannel& channel = Audio::Effect(i);
        // A looping clip keeps its channel busy until StopAllEffSound. When no channel is idle the
        // loop runs out and the new sound is dropped, so nothing that plays is cut off.
        if (channel.Playing()) continue;
        channel.SetClip(Audio::Clip(clip));
        channel.SetVolume(volume);
        channel.SetLoop(repeat);
        channel.Play();
        return;
    }
}

void SoundManager::PlaySoundEtcBtn() { PlayEffSound("ETC_5", 1, false); }
void SoundManager::PlayeSoundBellDialog() { PlayEffSound("Bell_1", kEffectVolume, true); }

void SoundManager::StopAllEffSound() {
    for (int i = 0; i < Audio::EffectCount; ++i) Audio::Effect(i).Stop();
}

void SoundManager::PlayBgmSoundFade(const std::string& clip) {
    if (!PublicFunc::instance()->GetUseMusic()) return;
    AudioChannel& music = Audio::Music();
    music.SetClip(Audio::Clip(clip));
    music.SetLoop(true);
    // A channel that already plays is not started a second time.
    if (!music.Playing()) music.Play();
}

void SoundManager::BgmSoundFadeOut() { Audio::Music().Stop(); }

void SoundManager::PlaySoundWinLine() { PlayEffSound("Win_Line", 1, false); }
void SoundManager::PlaySoundLoseLine() { PlayEffSound("Lose_Line", 1, false); }
void SoundManager::PlaySoundWin() { PlayEffSound("Win", 1, false); }
void SoundManager::PlaySoundLose() { PlayEffSound("Lose", 1, false); }
void SoundManager::PlaySoundDamage() { PlayEffSound("Damage", 1, false); }
void SoundManager::PlaySoundWinBgm() { PlayEffSound("Back", 1, false); }
void SoundManager::PlaySoundWinMoney() { PlayEffSound("Money", 1, false); }

void SoundManager::AllSoundPause() {
    if (PublicFunc::instance()->GetUseMusic()) Audio::Music().Pause();
}

void SoundManager::AllSoundPlay() {
    if (PublicFunc::instance()->GetUseMusic()) Audio::Music().Resume();
}
