/*
 * Gives the notices of a battle empty bodies: adding, checking or showing one returns at once and
 * changes nothing.
 */
#include "battle/BattleNoticeManager.h"

void BattleNoticeManager::AddMyBattleNotice(EBattleNoticeType, int, int, const std::string&) {}
void BattleNoticeManager::AddYourBattleNotice(EBattleNoticeType, int, int, const std::string&) {}
void BattleNoticeManager::CheckBattleNotice() {}
void BattleNoticeManager::OnStart() {}
void BattleNoticeManager::ShowNext(Side&, bool) {}
