#include "battle/BattleManager.h"

#include "battle/BattleNoticeManager.h"
#include "battle/UIBattlePanel.h"

template struct Registered<BattleManager>;

void BattleManager::ReceivedLoadData() {}
void BattleManager::StartLoading() {}
void BattleManager::SetGameSpeed(float) {}
void BattleManager::StartBattleShow() {}
void BattleManager::BattleDialogCheck() {}
void BattleManager::StartBattle(int, int) {}
void BattleManager::UIGone(bool) {}
void BattleManager::UIVisible(bool) {}
float BattleManager::GetMapWidth() const { return {}; }
bool BattleManager::CheckEndBattle(ShipData&) const { return {}; }
void BattleManager::EndBattle(bool, bool) {}
void BattleManager::EndForceBattle(bool, bool) {}
void BattleManager::EndBattleGoToGameSceneAndServerDataPush() {}
void BattleManager::ForecdWinBattle() {}
void BattleManager::ForecdDefeatBattle() {}
Routine BattleManager::EndBattleNoAttackParts(Shared<ShipData>) { co_return; }
void BattleManager::OnSkip() {}
void BattleManager::SaveBattleData() {}
void BattleManager::EndBattleAndResultShow() {}
void BattleManager::EndBattleAndResultShow(int, int) {}
void BattleManager::CheckMyItct(const List<Ref<InterceptorController>>&, bool) {}
void BattleManager::NewRecivedShowBattleResult(NewResultPvpOutput&) {}
void BattleManager::RecivedShowBattleResult(ResultPvpOutput&) {}
void BattleManager::NewRecivedShowBattleResult3(DoRaidMonsterEndOutput&) {}
void BattleManager::RecivedShowBattleResult(BaseOutput&) {}
void BattleManager::EndBattleGoToGameScene() {}
void BattleManager::GoToGameScene() {}
std::string BattleManager::Compress(const std::string&) { return {}; }
std::optional<std::string> BattleManager::Decompress(const std::string&) { return {}; }
void BattleManager::CreateMyInterCeptor(int, int, int, bool, bool) {}
void BattleManager::CreateEnemyInterCeptor(const ItctYou&, bool, bool) {}
void BattleManager::CreateItctFromEquip() {}
void BattleManager::CallItctWhenStudyDestroyed(EInterceptorKind, PartsController&, bool) {}
void BattleManager::AIInterceptorGo() {}
void BattleManager::InterceptorGoHpHalf() {}
void BattleManager::InterceptorGoPartsDestroy() {}
void BattleManager::InterceptorGoHangerDamaged() {}
void BattleManager::InterceptorGoColonyPartsDamaged() {}
void BattleManager::AllEnemyItctGoColony() {}
int BattleManager::GetPickItctNum(int, int) { return {}; }
void BattleManager::CalculationSizeOfCameraRect() {}
void BattleManager::CalculationSizeOfCameraRectColonyBattle() {}
float BattleManager::GetCameraSizeOfShipSize(bool) const { return {}; }
Routine BattleManager::BlackFadeIn(float) { co_return; }
Routine BattleManager::BlackFadeOut(float) { co_return; }
Routine BattleManager::ShipMove(float) { co_return; }
void BattleManager::AddEffectAnimatonPool(PartsController&) {}
void BattleManager::AddEffectAnimatonPool(Ref<Missile>) {}
Ref<EffectAnimation> BattleManager::GetEffectBomb(Missile&, float, float) { return {}; }
void BattleManager::ShowEffectImg(Missile&, PartsController&, Vec3, float, float) {}
void BattleManager::ShowEffectImg(Missile&, InterceptorController&, Vec3, float, float) {}
void BattleManager::ShowEffectImg(Missile&, Vec3, float, float) {}
void BattleManager::ShowEffectSectionShield(PartsController&, Vec3, Vec3, Vec3, float, float, float, bool) {}
void BattleManager::CheckDecoPartsDestroy(ShipData&) {}
void BattleManager::SetPartsFocusCamera(PartsController&, bool) {}
void BattleManager::UnSetPartsFocusCamera(PartsController&, bool) {}
int BattleManager::GetShieldValue(const PartsController&) { return {}; }
bool BattleManager::CountsShieldAsDamage(int) { return {}; }
void BattleManager::ReSetBattleResultInfomation() {}
List<Ref<PartsController>> BattleManager::SortBattleInfomation(bool) const { return {}; }
OrderedMap<int, CBattleInfomaionPartsData> BattleManager::SortBattleInfomationParts(bool) { return {}; }
void BattleManager::TestBattleReStart() {}
void BattleManager::OnCreate() {}
void BattleManager::OnStart() {}
void BattleManager::OnFixedStep() {}
void BattleManager::OnFrame() {}
void BattleManager::OnPause(bool) {}
void BattleManager::LoadFromReply() {}
void BattleManager::ChooseBattleType() {}
void BattleManager::CreateCraftFromReply() {}
void BattleManager::FinishLoading() {}
void BattleManager::PrepareScreens() {}
void BattleManager::DrawDecoThresholds() {}
void BattleManager::ShowSectorSky() {}
void BattleManager::StartColonyParts() {}
void BattleManager::StartParts() {}
void BattleManager::MoveAimMarkers() {}
void BattleManager::CheckTimer() {}
void BattleManager::CheckEndBattleWhenStart() {}
void BattleManager::CheckMyShipBroken() {}
void BattleManager::PlayEndAndReport() {}
void BattleManager::ForceOutcome(bool) {}
void BattleManager::ReportLaunchedCraft() {}
void BattleManager::SendResult(const List<int>&, int) {}
void BattleManager::ShowResultScreen() {}
void BattleManager::ShowRewards(const ResultPvpOutput&) {}
void BattleManager::LaunchOnce(bool&) {}
Routine BattleManager::AIInterceptorGoCor() { co_return; }
Routine BattleManager::AllEnemyItctGoColonyCor() { co_return; }
Routine BattleManager::StartBattleShowCor() { co_return; }
Routine BattleManager::CoSkipAnimation() { co_return; }
Routine BattleManager::CameraMove1(Vec2, float, float) { co_return; }
Routine BattleManager::CameraMove2(Vec3, float) { co_return; }
Routine BattleManager::CameraMove3(float) { co_return; }
Routine BattleManager::CoDefeatBombEffect(int) { co_return; }
Routine BattleManager::CoMoveEndBattle(int) { co_return; }
Routine BattleManager::CoEndEffect(Ref<PartsController>, bool) { co_return; }
void BattleManager::BindTesterButtons() {}
void BattleManager::LoadStaged() {}
Ref<Object> BattleManager::MakeWeaponTestShip() { return {}; }
void BattleManager::BuildStagedShip(Ref<Object>, bool) {}
void BattleManager::CreateTestCraft() {}
