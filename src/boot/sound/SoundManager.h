// Music and effects, as far as the player wants to hear them. The music fades from one track to the next; effects take
// 300 channels in turn.
#pragma once

#include <limits>
#include <map>
#include <memory>
#include <unordered_map>

#include "core/MonoSingleton.h"
#include "shared/parts/EAudioClip.h"

class AudioChannel;
class PartsController;
enum class EResType;

// Goes round as long as somebody holds it, and then fades out.
using HeldSound = std::shared_ptr<AudioChannel>;

class SoundManager : public MonoSingleton<SoundManager> {
public:
    float fbgmRate = 1, feffRate = 0.6f, laserIngRate = 0.4f;  // volumes: music, effects, beams as they fire
    bool bPlayingContinueBGM = false;  // a record plays, once; other music waits until it is over

    // Music. The last wish is remembered, also for the next start of the game.
    void PlayBgmSoundFade(const std::string& clip_name);
    void PlayBgmSoundFadeContinue(const std::string& clip_name);
    void BgmSoundFadeOut();
    void StopBgmSound();
    void ChangeMusicSetting();  // the player has switched music on or off
    // Pauses and resumes it, while the player has it on.
    void AllSoundPause();
    void AllSoundPlay();

    // Effects. The same one sounds at most every 0.2 seconds, and a little different when it soon sounds again.
    void PlayEffSound(const std::string& clip_name, float vol, bool repeat);
    void PlayEffSound(EAudioClip audio);
    void PlayEffSoundRepeat(const std::string& clip_name) { PlayEffSound(clip_name, feffRate, true); }
    HeldSound HoldEffSound(EAudioClip audio);  // All who hold the same one share it.
    void PlayeSoundBellDialog();               // rings until all effects stop
    void StopAllEffSound();
    void UpdateUseEffectSound();  // the player has switched effects on or off
    void EffectSoundFade(float val) { feffRate = val; }

    // Battle, by the kind of the part or of its missile
    void PlaySoundLauch(int kind_parts);
    void PlaySoundLauching(int kind_parts);
    void PlaySoundBurst(int kind_missile);
    void PlaySoundAttackEnd(int kind_parts);
    void PlaySoundItctAttack(int type);
    void PlaySoundDestroyParts() { PlayEffSound(EAudioClip::Parts_Destroy); }
    void PlaySoundItctOut() { PlayEffSound(EAudioClip::Intercepter_Fly_1); }
    void PlaySoundItctDestroy() { PlayEffSound(EAudioClip::Intercepter_Boom_2); }

    // Buttons and screens
    void PlaySoundEtcBtn() { PlayEffSound(EAudioClip::ETC_5); }
    void PlaySoundMenuSliderOn() { PlayEffSound(EAudioClip::Open_1); }
    void PlaySoundMenuSliderOff() { PlayEffSound(EAudioClip::Close_1); }
    void PlaySoundAdbenture() { PlayEffSound(EAudioClip::Adventure_1); }
    void PlaySoundTabBtn() { PlayEffSound(EAudioClip::Tab_2); }
    void PlaySoundMainSectorUniverse() { PlayEffSound(EAudioClip::Change_2); }
    void PlaySoundTouchSectorObject() { PlayEffSound(EAudioClip::Touch_1); }

    // Work on the ship
    void PlaySoundSelectParts(const PartsController& selectParts);
    void PlaySoundHavest(EResType) { PlayEffSound(EAudioClip::Havest_6); }
    void PlaySoundPartsConstruct() { PlayEffSound(EAudioClip::Build_Start); }
    void PlaySoundPartsConstructComplete() { PlayEffSound(EAudioClip::Build_Complete_); }
    void PlaySoundItctProductInSlot() { PlayEffSound(EAudioClip::Slot_4); }

    // The battle's result screen
    void PlaySoundWinLine() { PlayEffSound(EAudioClip::Win_Line); }
    void PlaySoundLoseLine() { PlayEffSound(EAudioClip::Lose_Line); }
    void PlaySoundWin() { PlayEffSound(EAudioClip::Win); }
    void PlaySoundLose() { PlayEffSound(EAudioClip::Lose); }
    void PlaySoundDamage() { PlayEffSound(EAudioClip::Damage); }
    void PlaySoundWinBgm() { PlayEffSound(EAudioClip::Back); }
    void PlaySoundWinMoney() { PlayEffSound(EAudioClip::Money); }

    void Init() override;
    void OnFrame() override;

    // Nothing calls these at present.
    void PlaySoundResultBtn() { PlayEffSound(EAudioClip::Button); }

private:
    std::string curBgmClip;  // the track on the channel; none: the next one starts from silence
    bool bUseEffeectSound = true;
    int audioSourceIdx = 0;
    struct LastStart {
        double time = -std::numeric_limits<double>::infinity();
        size_t repeats = 0;  // so many times in a row, without a pause
    };
    std::unordered_map<std::string, LastStart> dicClicpName;  // by effect
    std::map<EAudioClip, std::weak_ptr<AudioChannel>> heldSounds;

    AudioChannel& NextChannel();
    static std::string GetLastBGM();
    static void SetLastBGM(const std::string& clip_name);
    void PutOn(const std::string& clip_name);
    Routine PlayBgmSoundFadeCor(std::string clip_name);
    Routine PlayBgmSoundFadeOutCor();
    Routine ContinueBGMCheck();
};
