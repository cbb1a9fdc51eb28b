// Effects.
#include "battle/PartsController.h"
#include "boot/SoundManager.h"
#include "core/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/media/Audio.h"

namespace {

// Least time between two starts of the same clip; other clips are not held up by it.
constexpr double kSameEffectPause = 0.2;  // seconds
constexpr int kSwordfish = 3;             // the interceptor that has a laser

// One row of the tables below. What `kind` counts depends on the table: kinds of parts in most,
// kinds of missiles in kHits, so the same number may stand in two tables with different clips.
struct Sound {
    int kind;
    EAudioClip clip;
};

// clang-format off
constexpr Sound kParts[] = {
    {1, EAudioClip::Command_3}, {101, EAudioClip::Food_Scrap_1}, {102, EAudioClip::Iron_Scrap_1}, {201, EAudioClip::Intercepter_Factory_1}, {301, EAudioClip::Intercepter_Hangar_1}, {401, EAudioClip::Intercepter_1},
    {402, EAudioClip::Intercepter_3}, {403, EAudioClip::Intercepter_2}, {501, EAudioClip::Physics_Attack_5}, {502, EAudioClip::Energy_Attack_5}, {503, EAudioClip::Physics_Attack_6}, {504, EAudioClip::Physics_Attack_1},
    {505, EAudioClip::Energy_Attack_4}, {506, EAudioClip::Physics_Attack_3}, {507, EAudioClip::Physics_Attack_2}, {508, EAudioClip::Physics_Attack_4}, {509, EAudioClip::Energy_Attack_2},
    {510, EAudioClip::Energy_Attack_3}, {511, EAudioClip::Energy_Attack_1}, {512, EAudioClip::Shield_1}, {513, EAudioClip::Shield_3}, {601, EAudioClip::Skill_Parts_2}, {602, EAudioClip::Skill_Parts_4},
    {603, EAudioClip::Skill_Parts_3}, {604, EAudioClip::Skill_Parts_1}};
// clang-format off
// clang-format on
constexpr Sound kLaunches[] = {{501, EAudioClip::MiniVulcan},         {502, EAudioClip::Small_Laser_Launch},
                               {503, EAudioClip::Canon_Launch_2},     {504, EAudioClip::Vulcan_Lauch},
                               {505, EAudioClip::Laser_Lauch},        {506, EAudioClip::Railgun_Lunch},
                               {507, EAudioClip::Canon_Launch_1},     {508, EAudioClip::Missile_Launch},
                               {509, EAudioClip::Energy_Launch_1},    {510, EAudioClip::Lighting_Launch},
                               {511, EAudioClip::Wide_Laser_Lauch},   {517, EAudioClip::Crescendo_Launch},
                               {518, EAudioClip::Cerberus_Launch},    {519, EAudioClip::Accord_Launch},
                               {520, EAudioClip::Tron_Launch},        {521, EAudioClip::Spielban_Launch},
                               {1201, EAudioClip::Small_Worm_Launch}, {1202, EAudioClip::Big_Worm_Launch},
                               {1203, EAudioClip::Tentacle_Launch},   {1204, EAudioClip::Small_Eyes_Launch_1},
                               {1205, EAudioClip::Big_Eyes_Launch},   {1206, EAudioClip::Monster_Canon_Launch_1},
                               {1207, EAudioClip::Bone_Launch}};
// clang-format on
constexpr Sound kCharges[] = {{502, EAudioClip::Small_Laser_Launch_ing},
                              {508, EAudioClip::Missile_Launch_ing},
                              {509, EAudioClip::Energy_Backing},
                              {511, EAudioClip::Wide_Laser_Lauch_ing},
                              {1202, EAudioClip::Big_Worm_Launch_ing}};
// clang-format off
constexpr Sound kHits[] = {  // by the kind of missile
    {1, EAudioClip::Vulcan_Burst}, {2, EAudioClip::Canon_Burst}, {3, EAudioClip::Vulcan_Burst}, {4, EAudioClip::Canon_Burst}, {5, EAudioClip::Missile_Boom}, {6, EAudioClip::Canon_Burst}, {7, EAudioClip::Accord_Burst}, {11, EAudioClip::Tron_Burst}, {1003, EAudioClip::Energy_Burst}, {1004, EAudioClip::Lighting_Brust},
    {1005, EAudioClip::Railgun_Burst}, {2001, EAudioClip::Small_Worm_Boom}, {2002, EAudioClip::Big_Worm_Boom}, {2003, EAudioClip::Tentacle_Hold}, {2004, EAudioClip::Small_Eyes_Boom},
    {2005, EAudioClip::Big_Eyes_Boom}, {2006, EAudioClip::Monster_Canon_Boom}, {2007, EAudioClip::Bone_Boom},
    {8, EAudioClip::Spielban_Burst}, {101, EAudioClip::Natter_Burst}, {102, EAudioClip::Marceline_Burst},
    {103, EAudioClip::Swordfish_Burst}, {104, EAudioClip::Flier_Burst}, {201, EAudioClip::Nuclear_Burst},
    {1001, EAudioClip::Small_Laser_Burst}, {1002, EAudioClip::Laser_Burst}, {1006, EAudioClip::Wide_Laser_Burst},
    {1007, EAudioClip::Crescendo_Burst}};
// clang-format on
constexpr Sound kEnds[] = {
    {502, EAudioClip::Small_Laser_Launch_End}, {505, EAudioClip::Laser_End}, {511, EAudioClip::Wide_Laser_End}};

// Looks a kind up row by row, so the rows need no order, and kHits indeed has none. If a kind
// stood in a table twice, the first row would win. A kind without a row gets `otherwise`, so each
// caller always has a clip to play.
template <size_t Count>
EAudioClip Find(const Sound (&sounds)[Count], int kind, EAudioClip otherwise) {
    const auto found = std::ranges::find(sounds, kind, &Sound::kind);
    return found == std::end(sounds) ? otherwise : found->clip;
}

}  // namespace

// Copies the player's setting. The PlayEffSound below asks only this copy, so a changed setting
// has no effect on it until this has run again.
void SoundManager::UpdateUseEffectSound() { bUseEffeectSound = PublicFunc::instance()->GetUseEffectSound(); }

// Starts a clip unless effects are off or the same clip started a moment ago. The other effect
// methods here that pick an EAudioClip from a table come through this one too, and so obey the
// same pause.
void SoundManager::PlayEffSound(const std::string& clip_name, float vol, bool repeat) {
    if (!bUseEffeectSound) return;
    const double now = Clock::Now();
    // Stores the time only for a name that is new; for a known one the earlier start is kept and
    // `first` is false. Without `first`, a new clip would be compared with its own time and
    // refused.
    const auto [started, first] = dicClicpName.try_emplace(clip_name, now);
    // With a start at 10.0, a request at 10.15 is dropped, as 10.0 is not before 9.95; one at
    // 10.25 plays, as 10.0 is before 10.05. A dropped request leaves the stored time alone, so a
    // steady stream of requests is thinned out, not silenced.
    if (!first && started->second >= now - kSameEffectPause) return;
    started->second = now;
    // Channels are taken in turn without asking whether they still play. Once all have been used,
    // a new effect takes over the one whose turn is longest ago, even if that one loops.
    AudioChannel& channel = Audio::Effect(audioSourceIdx);
    channel.SetClip(Audio::Clip(clip_name));
    channel.SetVolume(vol);
    channel.SetLoop(repeat);
    channel.Play();
    audioSourceIdx = (audioSourceIdx + 1) % Audio::kEffectCount;
}

// The three charging sounds of lasers have a volume of their own; other clips, the charging
// missile among them, use the common one.
void SoundManager::PlayEffSound(EAudioClip audio) {
    const bool charges = audio == EAudioClip::Laser_Lauch_ing || audio == EAudioClip::Small_Laser_Launch_ing ||
                         audio == EAudioClip::Wide_Laser_Lauch_ing;
    PlayEffSound(NameOf(audio), charges ? laserIngRate : feffRate, false);
}

void SoundManager::PlayeSoundBellDialog() { PlayEffSoundRepeat(NameOf(EAudioClip::Bell_1)); }

// Ends looping effects too. The stored start times stay, so a clip that is stopped right after its
// start is still refused until its pause is over.
void SoundManager::StopAllEffSound() {
    for (int i = 0; i < Audio::kEffectCount; ++i) Audio::Effect(i).Stop();
}

// Work on a part goes before its kind: while it is upgraded, built or repaired, it gives the
// repair sound whatever it is. A kind without a row gives that sound as well.
void SoundManager::PlaySoundSelectParts(const PartsController& selectParts) {
    using enum EPartsState;
    const bool inWork =
        selectParts.eState == upgrading || selectParts.eState == building || selectParts.eState == repairing;
    PlayEffSound(inWork ? EAudioClip::Repair_1 : Find(kParts, selectParts.kind_parts, EAudioClip::Repair_1));
}

// Kind 504 gives Vulcan_Lauch; 512 has no row among the launches and gives Missile_Boom.
void SoundManager::PlaySoundLauch(int kind_parts) {
    PlayEffSound(Find(kLaunches, kind_parts, EAudioClip::Missile_Boom));
}
// Kind 505 has no row and gets the fallback, Laser_Lauch_ing, which PlayEffSound plays at the
// volume for charging lasers.
void SoundManager::PlaySoundLauching(int kind_parts) {
    PlayEffSound(Find(kCharges, kind_parts, EAudioClip::Laser_Lauch_ing));
}
// Takes the kind of the missile, not that of the part that fired it.
void SoundManager::PlaySoundBurst(int kind_missile) {
    PlayEffSound(Find(kHits, kind_missile, EAudioClip::Missile_Boom));
}
// Three kinds of parts have an end of their own: 502, 505 and 511. The rest share Energy_End.
void SoundManager::PlaySoundAttackEnd(int kind_parts) { PlayEffSound(Find(kEnds, kind_parts, EAudioClip::Energy_End)); }
void SoundManager::PlaySoundItctAttack(int type) {
    PlayEffSound(type == kSwordfish ? EAudioClip::Intercepter_LaserAttack_1 : EAudioClip::Intercepter_Attack_1);
}
