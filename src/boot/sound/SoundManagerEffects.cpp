// Effects.
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/media/Audio.h"
#include "shared/PartKinds.h"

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

struct Sound {
    int kind;
    EAudioClip clip;
};

constexpr Sound kParts[] = {
    {Comandcenter, EAudioClip::Command_3},
    {PD_food, EAudioClip::Food_Scrap_1},
    {PD_iron, EAudioClip::Iron_Scrap_1},
    {IC_production, EAudioClip::Intercepter_Factory_1},
    {IC_hangar, EAudioClip::Intercepter_Hangar_1},
    {IC_stydy_natter, EAudioClip::Intercepter_1},
    {IC_stydy_marceline, EAudioClip::Intercepter_3},
    {IC_stydy_swordfish, EAudioClip::Intercepter_2},
    {ATK_vulcan, EAudioClip::Physics_Attack_5},
    {ATK_mini_laser, EAudioClip::Energy_Attack_5},
    {ATK_mini_cannon, EAudioClip::Physics_Attack_6},
    {ATK_large_vulcan, EAudioClip::Physics_Attack_1},
    {ATK_laser, EAudioClip::Energy_Attack_4},
    {ATK_railgun, EAudioClip::Physics_Attack_3},
    {ATK_cannon, EAudioClip::Physics_Attack_2},
    {ATK_guidemissile, EAudioClip::Physics_Attack_4},
    {ATK_energyball, EAudioClip::Energy_Attack_2},
    {ATK_electronic, EAudioClip::Energy_Attack_3},
    {ATK_wide_laser, EAudioClip::Energy_Attack_1},
    {DEF_all, EAudioClip::Shield_1},
    {DEF_section, EAudioClip::Shield_3},
    {SKILL_spot_attack, EAudioClip::Skill_Parts_2},
    {SKILL_nuclear, EAudioClip::Skill_Parts_4},
    {SKILL_zzone, EAudioClip::Skill_Parts_3},
    {SKILL_wideraider, EAudioClip::Skill_Parts_1},
};
constexpr Sound kLaunches[] = {{ATK_vulcan, EAudioClip::MiniVulcan},
                               {ATK_mini_laser, EAudioClip::Small_Laser_Launch},
                               {ATK_mini_cannon, EAudioClip::Canon_Launch_2},
                               {ATK_large_vulcan, EAudioClip::Vulcan_Lauch},
                               {ATK_laser, EAudioClip::Laser_Lauch},
                               {ATK_railgun, EAudioClip::Railgun_Lunch},
                               {ATK_cannon, EAudioClip::Canon_Launch_1},
                               {ATK_guidemissile, EAudioClip::Missile_Launch},
                               {ATK_energyball, EAudioClip::Energy_Launch_1},
                               {ATK_electronic, EAudioClip::Lighting_Launch},
                               {ATK_wide_laser, EAudioClip::Wide_Laser_Lauch},
                               {ATK_crescendo, EAudioClip::Crescendo_Launch},
                               {ATK_cerberus, EAudioClip::Cerberus_Launch},
                               {ATK_accord, EAudioClip::Accord_Launch},
                               {ATK_tron, EAudioClip::Tron_Launch},
                               {ATK_spielban, EAudioClip::Spielban_Launch},
                               {MON_parasitic, EAudioClip::Small_Worm_Launch},
                               {MON_large_parasitic, EAudioClip::Big_Worm_Launch},
                               {MON_tentacle, EAudioClip::Tentacle_Launch},
                               {MON_eyeflash, EAudioClip::Small_Eyes_Launch_1},
                               {MON_large_eyeflash, EAudioClip::Big_Eyes_Launch},
                               {MON_spit, EAudioClip::Monster_Canon_Launch_1},
                               {MON_needle, EAudioClip::Bone_Launch}};
constexpr Sound kCharges[] = {{ATK_mini_laser, EAudioClip::Small_Laser_Launch_ing},
                              {ATK_guidemissile, EAudioClip::Missile_Launch_ing},
                              {ATK_energyball, EAudioClip::Energy_Backing},
                              {ATK_wide_laser, EAudioClip::Wide_Laser_Lauch_ing},
                              {MON_large_parasitic, EAudioClip::Big_Worm_Launch_ing}};
// By the kind of missile.
constexpr Sound kHits[] = {
    {1, EAudioClip::Vulcan_Burst},       {2, EAudioClip::Canon_Burst},         {3, EAudioClip::Vulcan_Burst},
    {4, EAudioClip::Canon_Burst},        {5, EAudioClip::Missile_Boom},        {6, EAudioClip::Canon_Burst},
    {7, EAudioClip::Accord_Burst},       {8, EAudioClip::Spielban_Burst},      {11, EAudioClip::Tron_Burst},
    {101, EAudioClip::Natter_Burst},     {102, EAudioClip::Marceline_Burst},   {103, EAudioClip::Swordfish_Burst},
    {104, EAudioClip::Flier_Burst},      {201, EAudioClip::Nuclear_Burst},     {1001, EAudioClip::Small_Laser_Burst},
    {1002, EAudioClip::Laser_Burst},     {1003, EAudioClip::Energy_Burst},     {1004, EAudioClip::Lighting_Brust},
    {1005, EAudioClip::Railgun_Burst},   {1006, EAudioClip::Wide_Laser_Burst}, {1007, EAudioClip::Crescendo_Burst},
    {2001, EAudioClip::Small_Worm_Boom}, {2002, EAudioClip::Big_Worm_Boom},    {2003, EAudioClip::Tentacle_Hold},
    {2004, EAudioClip::Small_Eyes_Boom}, {2005, EAudioClip::Big_Eyes_Boom},    {2006, EAudioClip::Monster_Canon_Boom},
    {2007, EAudioClip::Bone_Boom},
};
constexpr Sound kEnds[] = {{ATK_mini_laser, EAudioClip::Small_Laser_Launch_End},
                           {ATK_laser, EAudioClip::Laser_End},
                           {ATK_wide_laser, EAudioClip::Wide_Laser_End}};

// The notes of these belong to the music below them, those of the beams too, which sound for seconds.
bool IsTuned(const std::string& clip_name) {
    using enum EAudioClip;
    // clang-format off
    constexpr std::array kTuned = {
        Open_1, Close_1, Touch_1, Change_2, Adventure_1, Notification, Event_Thump, Event_Gacha, Log_Book, Havest_6,
        Money, Bell_1, Upgrade_Complete, Build_Complete_, Back, Win, Win_Line, Lose, Lose_Line, Small_Laser_Launch,
        Laser_Lauch, Wide_Laser_Lauch};
    // clang-format on
    return std::ranges::any_of(kTuned, [&](EAudioClip clip) { return clip_name == NameOf(clip); });
}

template <size_t Count>
EAudioClip Find(const Sound (&sounds)[Count], int kind, EAudioClip otherwise) {
    const auto found = std::ranges::find(sounds, kind, &Sound::kind);
    return found == std::end(sounds) ? otherwise : found->clip;
}

}  // namespace

void SoundManager::UpdateUseEffectSound() { bUseEffeectSound = PublicFunc::instance()->GetUseEffectSound(); }

void SoundManager::PlayEffSound(const std::string& clip_name, float vol, bool repeat) {
    if (!bUseEffeectSound) return;
    const double now = Clock::Now();
    const auto [started, first] = dicClicpName.try_emplace(clip_name, now);
    if (!first && started->second >= now - kSameEffectPause) return;
    const bool repeated = !first && started->second > now - kRepeatPause;
    started->second = now;
    const Variation variation =
        repeated ? kVariations[static_cast<size_t>(audioSourceIdx) % std::size(kVariations)] : Variation{1, 1};
    AudioChannel& channel = Audio::Effect(audioSourceIdx);
    channel.SetClip(Audio::Clip(clip_name));
    channel.SetVolume(vol * variation.volume);
    channel.SetPitch(IsTuned(clip_name) ? 1 : variation.pitch);
    channel.SetLoop(repeat);
    channel.Play();
    audioSourceIdx = (audioSourceIdx + 1) % Audio::kEffectCount;
}

void SoundManager::PlayEffSound(EAudioClip audio) {
    const bool charges = audio == EAudioClip::Laser_Lauch_ing || audio == EAudioClip::Small_Laser_Launch_ing ||
                         audio == EAudioClip::Wide_Laser_Lauch_ing;
    PlayEffSound(NameOf(audio), charges ? laserIngRate : feffRate, false);
}

void SoundManager::PlayeSoundBellDialog() { PlayEffSoundRepeat(NameOf(EAudioClip::Bell_1)); }

void SoundManager::StopAllEffSound() {
    for (int i = 0; i < Audio::kEffectCount; ++i) Audio::Effect(i).Stop();
}

void SoundManager::PlaySoundSelectParts(const PartsController& selectParts) {
    using enum EPartsState;
    const bool inWork =
        selectParts.eState == upgrading || selectParts.eState == building || selectParts.eState == repairing;
    PlayEffSound(inWork ? EAudioClip::Repair_1 : Find(kParts, selectParts.kind_parts, EAudioClip::Repair_1));
}

void SoundManager::PlaySoundLauch(int kind_parts) {
    PlayEffSound(Find(kLaunches, kind_parts, EAudioClip::Missile_Boom));
}
void SoundManager::PlaySoundLauching(int kind_parts) {
    PlayEffSound(Find(kCharges, kind_parts, EAudioClip::Laser_Lauch_ing));
}
void SoundManager::PlaySoundBurst(int kind_missile) {
    PlayEffSound(Find(kHits, kind_missile, EAudioClip::Missile_Boom));
}
void SoundManager::PlaySoundAttackEnd(int kind_parts) { PlayEffSound(Find(kEnds, kind_parts, EAudioClip::Energy_End)); }
void SoundManager::PlaySoundItctAttack(int type) {
    PlayEffSound(type == kSwordfish ? EAudioClip::Intercepter_LaserAttack_1 : EAudioClip::Intercepter_Attack_1);
}
