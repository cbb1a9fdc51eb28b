// Music and effects, as far as the player wants to hear them.
#pragma once

#include "core/MonoSingleton.h"

class SoundManager : public MonoSingleton<SoundManager> {
public:
    void PlayEffSound(const std::string& clip, float volume, bool repeat);
    void PlaySoundEtcBtn();
    void PlayeSoundBellDialog();  // rings until all effects stop
    void StopAllEffSound();
    // The music changes; it stays away after the second.
    void PlayBgmSoundFade(const std::string& clip);
    void BgmSoundFadeOut();
    // The battle's result screen
    void PlaySoundWinLine();
    void PlaySoundLoseLine();
    void PlaySoundWin();
    void PlaySoundLose();
    void PlaySoundDamage();
    void PlaySoundWinBgm();
    void PlaySoundWinMoney();
    // Pauses and resumes the music, while the player has it on.
    void AllSoundPause();
    void AllSoundPlay();
};
