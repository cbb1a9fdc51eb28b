// Music.
#include "boot/sound/SoundManager.h"

#include "core/player/PublicFunc.h"
#include "engine/media/Audio.h"
#include "engine/storage/Preferences.h"

// Plays one music track at a time, with routines that fade the old one out and the next one in,
// and stores the last accepted wish in the preferences. The wish is stored even while music is
// off, so that ChangeMusicSetting can take it up later. The fades share curBgmClip, whose empty
// value means a start from silence. While bPlayingContinueBGM is set, other requests are dropped
// until ContinueBGMCheck sees the record end and returns to battle or home music.
template struct Registered<SoundManager>;

namespace {

constexpr const char* kStrkeylastbgm = "STRKEYLASTBGM";
constexpr float kFadeInVolumePerStep = 0.01f;  // Used when no music was playing before.

constexpr const char *kHome = "Chill", *kBattle = "war_Loop", *kOpening = "Open_Loop_2";

bool IsRecord(const std::string& clip_name) {
    // Relies on Record_1 to Record_6 having consecutive values in the enum.
    for (int clip = static_cast<int>(EAudioClip::Record_1); clip <= static_cast<int>(EAudioClip::Record_6); ++clip)
        if (clip_name == NameOf(static_cast<EAudioClip>(clip))) return true;
    return false;
}

bool MusicOn() { return PublicFunc::instance()->GetUseMusic(); }

}  // namespace

void SoundManager::Init() { UpdateUseEffectSound(); }

std::string SoundManager::GetLastBGM() { return Preferences::GetText(kStrkeylastbgm); }

void SoundManager::SetLastBGM(const std::string& clip_name) {
    Preferences::SetText(kStrkeylastbgm, clip_name);
    Preferences::Save();
}

void SoundManager::PlayBgmSoundFade(const std::string& clip_name) {
    // A wish made during a record is not stored either, so the record remains the last music.
    if (bPlayingContinueBGM) return;
    SetLastBGM(clip_name);
    if (!MusicOn()) return;
    RestartRoutine(&SoundManager::PlayBgmSoundFadeCor, clip_name);
}

// While the music is off, a record is over at once.
void SoundManager::PlayBgmSoundFadeContinue(const std::string& clip_name) {
    // Has to come before the flag is set, since PlayBgmSoundFade returns at once while it is true.
    PlayBgmSoundFade(clip_name);
    bPlayingContinueBGM = true;
    RestartRoutine(&SoundManager::ContinueBGMCheck);
}

void SoundManager::BgmSoundFadeOut() { RestartRoutine(&SoundManager::PlayBgmSoundFadeOutCor); }

void SoundManager::StopBgmSound() { Audio::Music().Stop(); }

void SoundManager::ChangeMusicSetting() {
    if (!MusicOn()) {
        StopBgmSound();
        StopAllRoutines();
        bPlayingContinueBGM = false;
        return;
    }
    // StopBgmSound leaves the old name here; without clearing it, the fade would take the track
    // for one already on the channel and never start it.
    curBgmClip.clear();
    const std::string last = GetLastBGM();
    // Lowered before the calls below, which would otherwise be dropped.
    bPlayingContinueBGM = false;
    if (IsRecord(last)) return PlayBgmSoundFadeContinue(last);
    if (last == kHome || last == kBattle || last == kOpening) PlayBgmSoundFade(last);
}

void SoundManager::AllSoundPause() {
    if (MusicOn()) Audio::Music().Pause();
}

void SoundManager::AllSoundPlay() {
    if (MusicOn()) Audio::Music().Resume();
}

void SoundManager::PutOn(const std::string& clip_name) {
    curBgmClip = clip_name;
    AudioChannel& music = Audio::Music();
    music.SetClip(Audio::Clip(clip_name));
    // A record must not loop, or ContinueBGMCheck would never find it ended.
    music.SetLoop(!IsRecord(clip_name));
    music.Play();
}

// A track that is asked for again goes on; if its fade was broken off, it comes up from where it was.
Routine SoundManager::PlayBgmSoundFadeCor(std::string clip_name) {
    AudioChannel& music = Audio::Music();
    // Taken before PutOn fills curBgmClip, because the step of the fade-in below still depends on
    // it.
    const bool fromSilence = curBgmClip.empty();
    if (curBgmClip != clip_name) {
        if (!fromSilence)
            for (float vol = music.Volume(); vol >= 0;) {
                vol -= FixedStep::kLength;
                music.SetVolume(vol);
                co_await FixedStep{};
            }
        PutOn(clip_name);
        music.SetVolume(0);
    }
    // From silence the volume climbs by 0.01 a step, so a full volume of 1 takes about 100 steps.
    const float step = fromSilence ? kFadeInVolumePerStep : FixedStep::kLength;
    for (float vol = music.Volume(); vol < fbgmRate;) {
        vol += step;
        music.SetVolume(std::min(vol, fbgmRate));
        co_await FixedStep{};
    }
}

Routine SoundManager::PlayBgmSoundFadeOutCor() {
    // Two fades at once would pull the volume in opposite directions.
    StopRoutine(&SoundManager::PlayBgmSoundFadeCor);
    curBgmClip.clear();
    bPlayingContinueBGM = false;  // Otherwise a record would play on unheard and keep other music waiting.
    AudioChannel& music = Audio::Music();
    for (float vol = music.Volume(); vol >= 0;) {
        vol -= FixedStep::kLength;
        music.SetVolume(vol);
        co_await FixedStep{};
        // Without this the loop would go on turning down the track that has just started.
        if (!curBgmClip.empty()) co_return;  // other music has begun
    }
}

// A paused record keeps its place, so it is not taken for one that has ended.
Routine SoundManager::ContinueBGMCheck() {
    while (bPlayingContinueBGM) {
        const AudioChannel& music = Audio::Music();
        if (music.Position() == 0 && !music.Playing()) {
            // Lowered first, or the request on the next line would be refused and the music would
            // stay silent.
            bPlayingContinueBGM = false;
            PlayBgmSoundFade(PublicFunc::instance()->IsBattleIng() ? kBattle : kHome);
        }
        co_await FrameEnd{};
    }
}
