#include "boot/SoundManager.h"

static const Registered<SoundManager> registered;

void SoundManager::PlayEffSound(const std::string&, float, bool) {}

void SoundManager::PlaySoundEtcBtn() { PlayEffSound("ETC_5", 1, false); }
void SoundManager::PlaySoundWinLine() { PlayEffSound("Win_Line", 1, false); }
void SoundManager::PlaySoundLoseLine() { PlayEffSound("Lose_Line", 1, false); }
void SoundManager::PlaySoundWin() { PlayEffSound("Win", 1, false); }
void SoundManager::PlaySoundLose() { PlayEffSound("Lose", 1, false); }
void SoundManager::PlaySoundDamage() { PlayEffSound("Damage", 1, false); }
void SoundManager::PlaySoundWinBgm() { PlayEffSound("Back", 1, false); }
void SoundManager::PlaySoundWinMoney() { PlayEffSound("Money", 1, false); }

void SoundManager::AllSoundPause() {}

void SoundManager::AllSoundPlay() {}
