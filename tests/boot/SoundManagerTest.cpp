/*
 * Checks how sound effects share the audio channels, how held sounds live as long as their
 * holders, and how music fades from one track to the next. The fixture switches music and effects
 * on, and the tests move the game's time on by hand through App::Frame. Results are read from the
 * channels themselves: whether they play, which clip, how loud and at what pitch. Wherever a test
 * changes one of the player's settings, it calls the manager's matching update before it checks
 * anything.
 */
#include "boot/sound/SoundManager.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/media/Audio.h"
#include "tests/engine/World.h"

namespace {

class SoundManagerTest : public WorldTest {
protected:
    SoundManagerTest() {
        player->SetUseMusic(true);
        player->SetUseEffectSound(true);
        sound->UpdateUseEffectSound();
    }
    // Goes in steps of a tenth of a second, so that fades run over many frames. Rounding can add a
    // frame: ten subtractions of 0.1 from 1 leave a tiny rest above zero, so Pass(1) runs 11
    // frames.
    void Pass(double seconds) {
        for (; seconds > 0; seconds -= 0.1) App::Frame(0.1);
    }
    static int PlayingEffects() {
        int count = 0;
        for (int i = 0; i < Audio::kEffectCount; ++i) count += Audio::Effect(i).Playing();
        return count;
    }
    // Silence counts as a no, even if the channel still has the clip.
    static bool MusicIs(const char* clip) {
        return Audio::Music().Playing() && Audio::Music().Clip() == Audio::Clip(clip);
    }

    Ref<PublicFunc> player = PublicFunc::instance();
    Ref<SoundManager> sound = SoundManager::instance();
};

// Five equal bursts at one moment take one channel, while a burst of another number gets its own.
// After a quarter of a second the first number may sound again. Switching effects off keeps new
// ones from starting but does not cut off the three that play.
TEST_F(SoundManagerTest, ManyHitsAtOnceSoundLikeOne) {
    for (int i = 0; i < 5; ++i) sound->PlaySoundBurst(5);
    EXPECT_EQ(PlayingEffects(), 1);
    sound->PlaySoundBurst(1);
    EXPECT_EQ(PlayingEffects(), 2);
    App::Frame(0.25);
    sound->PlaySoundBurst(5);
    EXPECT_EQ(PlayingEffects(), 3);
    player->SetUseEffectSound(false);
    sound->UpdateUseEffectSound();
    sound->PlaySoundWin();
    EXPECT_EQ(PlayingEffects(), 3);
}

TEST_F(SoundManagerTest, ShotsInARowSoundALittleDifferentAndChimesStayInTune) {
    // Returns the channel that the sound went to, by counting the calls: this relies on sounds
    // taking the channels in order from 0 and on nothing else playing in between. The lambda is
    // mutable because it keeps that count.
    auto Play = [this, channel = 0](void (SoundManager::*play)(), double pause) mutable -> const AudioChannel& {
        (*sound.*play)();
        App::Frame(pause);
        return Audio::Effect(channel++);
    };
    const AudioChannel& first = Play(&SoundManager::PlaySoundDestroyParts, 0.3);
    const AudioChannel& second = Play(&SoundManager::PlaySoundDestroyParts, 0.3);
    // The four seconds after this shot end the row, so the next one must sound exactly like the
    // first.
    const AudioChannel& third = Play(&SoundManager::PlaySoundDestroyParts, 4);
    const AudioChannel& later = Play(&SoundManager::PlaySoundDestroyParts, 0.3);
    EXPECT_NE(first.Pitch(), second.Pitch());
    EXPECT_NE(second.Pitch(), third.Pitch());
    EXPECT_LT(second.Volume(), first.Volume());
    EXPECT_EQ(later.Pitch(), first.Pitch());
    EXPECT_EQ(later.Volume(), first.Volume());

    // Played twice at the same short distance as the shots, yet the second still has its plain
    // pitch of 1.
    Play(&SoundManager::PlaySoundTouchSectorObject, 0.3);
    EXPECT_EQ(Play(&SoundManager::PlaySoundTouchSectorObject, 0.3).Pitch(), 1);
}

// Six cards of a draw, with as many other sounds between them as there are variations.
TEST_F(SoundManagerTest, NoCardSoundsLikeTheOneBeforeEvenAtMoreThanFullVolume) {
    float before = 0;
    for (int card = 0; card < 6; ++card) {
        // The volume of 5 is far above full. If the variation were lost in a limit to full volume,
        // two cards in a row would come out the same.
        sound->PlayEffSound("Event_Gacha", 5, false);
        // Each round takes seven channels, one for the card and six for the others, so the cards
        // lie on 0, 7, 14 and so on up to 35.
        const float volume = Audio::Effect(card * 7).Volume();
        EXPECT_NE(volume, before) << card;
        before = volume;
        for (int other = 1; other < 7; ++other) sound->PlayEffSound(static_cast<EAudioClip>(other));
        App::Frame(0.3);
    }
}

TEST_F(SoundManagerTest, AHeldSoundGoesOnUntilNobodyHoldsIt) {
    // Both holders share one channel, hence the count of 1.
    HeldSound one = sound->HoldEffSound(EAudioClip::Laser_Lauch);
    HeldSound other = sound->HoldEffSound(EAudioClip::Laser_Lauch);
    App::Frame();
    EXPECT_EQ(PlayingEffects(), 1);
    // As many sounds as there are channels, so the search for a free one goes all the way round.
    // The held channel must not be taken from its holders.
    for (int i = 0; i < Audio::kEffectCount; ++i) {
        sound->PlaySoundWin();
        App::Frame(0.25);
    }
    one.reset();
    EXPECT_TRUE(other->Playing() && other->Clip() == Audio::Clip("Laser_Lauch"));

    for (const bool on : {false, true}) {
        player->SetUseEffectSound(on);
        sound->UpdateUseEffectSound();
        App::Frame();
        EXPECT_EQ(other->Playing(), on);
    }
    for (const bool paused : {true, false}) {
        Clock::SetScale(paused ? 0 : 1);
        App::Frame();
        EXPECT_EQ(other->Playing(), !paused);
    }
    // By now the other sounds have run out and only the held one is left. Letting go of it must
    // silence it at once, without another frame.
    Pass(10);
    EXPECT_EQ(PlayingEffects(), 1);
    other.reset();
    EXPECT_EQ(PlayingEffects(), 0);
}

TEST_F(SoundManagerTest, AHeldSoundThatWasSilencedComesBackWithTheNextWhoHoldsIt) {
    const HeldSound one = sound->HoldEffSound(EAudioClip::Laser_Lauch);
    App::Frame();
    // The first holder keeps its hold all through the test. The second must start the sound again
    // and not just join a hold that has gone silent.
    sound->StopAllEffSound();
    Pass(1);
    EXPECT_EQ(PlayingEffects(), 0);
    const HeldSound other = sound->HoldEffSound(EAudioClip::Laser_Lauch);
    App::Frame();
    EXPECT_EQ(PlayingEffects(), 1);
}

TEST_F(SoundManagerTest, MusicFadesIntoTheNextAndComesBackWhenItIsSwitchedOn) {
    sound->PlayBgmSoundFade("Chill");
    Pass(1);
    EXPECT_TRUE(MusicIs("Chill"));
    EXPECT_LT(Audio::Music().Volume(), 0.9f);
    Pass(2);
    EXPECT_FLOAT_EQ(Audio::Music().Volume(), 1);
    sound->PlayBgmSoundFade("war_Loop");
    // The old track is still heard at first, because it fades out before the next one starts.
    EXPECT_TRUE(MusicIs("Chill"));
    Pass(2.5);
    EXPECT_TRUE(MusicIs("war_Loop"));

    player->SetUseMusic(false);
    sound->ChangeMusicSetting();
    EXPECT_FALSE(Audio::Music().Playing());
    // Asked for in silence, the track must be remembered: when music comes back it is this one,
    // not the war_Loop from before.
    sound->PlayBgmSoundFade("Chill");
    EXPECT_FALSE(Audio::Music().Playing());
    player->SetUseMusic(true);
    sound->ChangeMusicSetting();
    EXPECT_TRUE(MusicIs("Chill"));
}

TEST_F(SoundManagerTest, MusicThatHasHardlyBegunDoesNotGetLouderToFadeOut) {
    sound->PlayBgmSoundFade("Chill");
    // Too short for the fade in to finish, so the fade out has to start from this low volume and
    // not from full.
    Pass(0.2);
    const float before = Audio::Music().Volume();
    sound->PlayBgmSoundFade("war_Loop");
    EXPECT_LT(Audio::Music().Volume(), before);
}

TEST_F(SoundManagerTest, WhoeverAsksTwiceStillHearsTheMusic) {
    for (const char* other : {"Chill", "war_Loop"}) {  // during its own fade, and during the fade to another track
        sound->PlayBgmSoundFade("Chill");
        Pass(0.5);
        sound->PlayBgmSoundFade(other);
        Pass(0.5);
        sound->PlayBgmSoundFade("Chill");
        Pass(3);
        EXPECT_TRUE(MusicIs("Chill"));
        EXPECT_FLOAT_EQ(Audio::Music().Volume(), 1);
    }
}

TEST_F(SoundManagerTest, ARecordPlaysOnceAndIsNotInterrupted) {
    sound->PlayBgmSoundFadeContinue("Record_1");
    sound->PlayBgmSoundFade("war_Loop");
    Pass(1);
    EXPECT_TRUE(MusicIs("Record_1"));
    sound->AllSoundPause();
    Pass(1);
    sound->AllSoundPlay();
    EXPECT_TRUE(MusicIs("Record_1"));
    // Waits for the whole record and a little more. Chill follows it and loops; the war_Loop asked
    // for during the record is not made up for.
    Pass(Audio::Clip("Record_1")->Seconds() + 1.5);
    EXPECT_TRUE(MusicIs("Chill"));
    EXPECT_TRUE(Audio::Music().Loop());
}

TEST_F(SoundManagerTest, ARecordThatHasFadedOutMakesRoomForOtherMusic) {
    sound->PlayBgmSoundFadeContinue("Record_1");
    Pass(1);
    // Other music is refused while a record plays, so the fade out must also end its hold on the
    // channel.
    sound->BgmSoundFadeOut();
    Pass(1.5);
    sound->PlayBgmSoundFade("Chill");
    Pass(1);
    EXPECT_TRUE(MusicIs("Chill"));
}

TEST_F(SoundManagerTest, ARecordPutOnInSilenceIsOverWhenTheMusicComesBack) {
    player->SetUseMusic(false);
    sound->ChangeMusicSetting();
    sound->PlayBgmSoundFadeContinue("Record_1");
    Pass(1);
    player->SetUseMusic(true);
    sound->ChangeMusicSetting();
    EXPECT_TRUE(MusicIs("Chill"));
}

TEST_F(SoundManagerTest, EveryClipHasItsSound) {
    // The names end the loop: NameOf must return a text without characters for the number after
    // the last clip, and never null, since it is read through here.
    for (int clip = 0; *NameOf(static_cast<EAudioClip>(clip)); ++clip)
        EXPECT_TRUE(Audio::Clip(NameOf(static_cast<EAudioClip>(clip)))) << NameOf(static_cast<EAudioClip>(clip));
}

}  // namespace
