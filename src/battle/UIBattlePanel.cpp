/*
 * Gives the battle panel's methods empty bodies. Calls to them change nothing, the getters return
 * 0 whatever ship they are given, and both coroutines end as soon as they run.
 */
#include "battle/UIBattlePanel.h"

void UIBattlePanel::Init() {}
void UIBattlePanel::RefreshTotalHpSpDps(ShipData&) {}
void UIBattlePanel::SetTimer(int) {}
void UIBattlePanel::OnPause() {}
void UIBattlePanel::CallItct(int) {}
void UIBattlePanel::SetItctBtnGrayScale() {}
void UIBattlePanel::DestroyMyInterceptor(int) {}
void UIBattlePanel::FillAmountImage(Image&, float) {}
int UIBattlePanel::GetPartsMaxHp(const ShipData&) { return {}; }
int UIBattlePanel::GetPartsDps(const ShipData&) { return {}; }
int UIBattlePanel::GetPartsMaxDps(const ShipData&) { return {}; }
void UIBattlePanel::OnEnable() {}
void UIBattlePanel::SettingItctBtns() {}
void UIBattlePanel::UpdateInterceptorNum(int) {}
// The co_return makes this empty body a coroutine, so that callers still get a Routine.
Routine UIBattlePanel::CoFixedUpdate() { co_return; }
Routine UIBattlePanel::CallItctTimerCor() { co_return; }
