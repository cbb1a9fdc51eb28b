// Effects.
#include "battle/PartsController.h"
#include "boot/SoundManager.h"
#include "core/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/media/Audio.h"

namespace {

using enum EAudioClip;

constexpr double kSameEffectPause = 0.2;  // seconds
constexpr int kSwordfish = 3;             // the interceptor that has a laser

struct Sound {
    int kind;
    EAudioClip clip;
};

constexpr Sound kParts[] = {
    {1, Command_3}, {101, Food_Scrap_1}, {102, Iron_Scrap_1}, {201, Intercepter_Factory_1}, {301, Intercepter_Hangar_1}, {401, Intercepter_1},
    {402, Intercepter_3}, {403, Intercepter_2}, {501, Physics_Attack_5}, {502, Energy_Attack_5}, {503, Physics_Attack_6}, {504, Physics_Attack_1},
    {505, Energy_Attack_4}, {506, Physics_Attack_3}, {507, Physics_Attack_2}, {508, Physics_Attack_4}, {509, Energy_Attack_2},
    {510, Energy_Attack_3}, {511, Energy_Attack_1}, {512, Shield_1}, {513, Shield_3}, {601, Skill_Parts_2}, {602, Skill_Parts_4},
    {603, Skill_Parts_3}, {604, Skill_Parts_1}};
constexpr Sound kLaunches[] = {
    {501, MiniVulcan}, {502, Small_Laser_Launch}, {503, Canon_Launch_2}, {504, Vulcan_Lauch}, {505, Laser_Lauch}, {506, Railgun_Lunch},
    {507, Canon_Launch_1}, {508, Missile_Launch}, {509, Energy_Launch_1}, {510, Lighting_Launch}, {511, Wide_Laser_Lauch},
    {1201, Small_Worm_Launch}, {1202, Big_Worm_Launch}, {1203, Tentacle_Launch}, {1204, Small_Eyes_Launch_1}, {1205, Big_Eyes_Launch},
    {1206, Monster_Canon_Launch_1}, {1207, Bone_Launch}};
constexpr Sound kCharges[] = {
    {502, Small_Laser_Launch_ing}, {508, Missile_Launch_ing}, {509, Energy_Backing}, {511, Wide_Laser_Lauch_ing}, {1202, Big_Worm_Launch_ing}};
constexpr Sound kHits[] = {  // by the kind of missile
    {1, Vulcan_Burst}, {2, Canon_Burst}, {3, Vulcan_Burst}, {4, Canon_Burst}, {5, Missile_Boom}, {6, Canon_Burst}, {1004, Lighting_Brust},
    {1005, Railgun_Burst}, {2001, Small_Worm_Boom}, {2002, Big_Worm_Boom}, {2003, Tentacle_Hold}, {2004, Small_Eyes_Boom},
    {2005, Big_Eyes_Boom}, {2006, Monster_Canon_Boom}, {2007, Bone_Boom}};
constexpr Sound kEnds[] = {{502, Small_Laser_Launch_End}, {505, Laser_End}, {511, Wide_Laser_End}};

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
    started->second = now;
    AudioChannel& channel = Audio::Effect(audioSourceIdx);
    channel.SetClip(Audio::Clip(clip_name));
    channel.SetVolume(vol);
    channel.SetLoop(repeat);
    channel.Play();
    audioSourceIdx = (audioSourceIdx + 1) % Audio::EffectCount;
}

void SoundManager::PlayEffSound(EAudioClip audio) {
    const bool charges = audio == Laser_Lauch_ing || audio == Small_Laser_Launch_ing || audio == Wide_Laser_Lauch_ing;
    PlayEffSound(NameOf(audio), charges ? laserIngRate : feffRate, false);
}

void SoundManager::PlayeSoundBellDialog() { PlayEffSoundRepeat(NameOf(Bell_1)); }

void SoundManager::StopAllEffSound() {
    for (int i = 0; i < Audio::EffectCount; ++i) Audio::Effect(i).Stop();
}

void SoundManager::PlaySoundSelectParts(const PartsController& selectParts) {
    using enum EPartsState;
    const bool inWork =
        selectParts.eState == upgrading || selectParts.eState == building || selectParts.eState == repairing;
    PlayEffSound(inWork ? Repair_1 : Find(kParts, selectParts.kind_parts, Repair_1));
}

void SoundManager::PlaySoundLauch(int kind_parts) { PlayEffSound(Find(kLaunches, kind_parts, Missile_Boom)); }
void SoundManager::PlaySoundLauching(int kind_parts) { PlayEffSound(Find(kCharges, kind_parts, Laser_Lauch_ing)); }
void SoundManager::PlaySoundBurst(int kind_missile) { PlayEffSound(Find(kHits, kind_missile, Missile_Boom)); }
void SoundManager::PlaySoundAttackEnd(int kind_parts) { PlayEffSound(Find(kEnds, kind_parts, Energy_End)); }
void SoundManager::PlaySoundItctAttack(int type) {
    PlayEffSound(type == kSwordfish ? Intercepter_LaserAttack_1 : Intercepter_Attack_1);
}
