#include "features/session/MultiplayManager.h"

#include "features/session/RelaySceneClient.h"

void MultiplayManager::OpenUI(std::string_view uiName, bool isPush, Action<> postAction) { NOT_SHOWN; }
void MultiplayManager::OpenLastUI() { NOT_SHOWN; }
void MultiplayManager::PopUI(bool isOpenLastScreen) { NOT_SHOWN; }
void MultiplayManager::OpenPlayModeScreen() { NOT_BUILT; }
void MultiplayManager::OpenInstanceRankRoom() { NOT_BUILT; }
void MultiplayManager::ClosePlayModeScreen() { NOT_BUILT; }
void MultiplayManager::InitCurRoomProperty(Shared<CustomRoomProperty> room) { NOT_BUILT; }
void MultiplayManager::ClearRoomProperty() { NOT_BUILT; }
void MultiplayManager::ModifyRoomCustomProperties(const CustomRoomProperty& room) { NOT_BUILT; }
void MultiplayManager::ChangeRoomStateTo(TeamRoomStatus status) { NOT_BUILT; }
void MultiplayManager::ChangeRoomStateToFighting() { NOT_BUILT; }
void MultiplayManager::ChangeRoomStateToFinish() { NOT_BUILT; }
bool MultiplayManager::CheckRoomIsInStatus(TeamRoomStatus status) const { NOT_BUILT; }
MultiplayerType MultiplayManager::BattleMode() const {
  return RoomProperty ? static_cast<MultiplayerType>(RoomProperty->BattleMode) : MultiplayerType::None;
}
bool MultiplayManager::IsInMultiplayBattle(MultiplayerType mode) const {
  return RelaySceneClient::Instance && RoomProperty && BattleMode() == mode;
}
void MultiplayManager::SetAISetting() { NOT_BUILT; }
void MultiplayManager::SetAIRoleInfos(const std::vector<Shared<Proto::CS::OtherRoleInfoRes>>& roles) { NOT_BUILT; }
void MultiplayManager::SetAIRoleInfo(Shared<Proto::CS::OtherRoleInfoRes> role) { NOT_BUILT; }
void MultiplayManager::RemoveAIRoleInfos(Shared<Proto::CS::OtherRoleInfoRes> role) { NOT_BUILT; }
void MultiplayManager::SetRoomAIPlayerNum(int32 num) { NOT_BUILT; }
bool MultiplayManager::IsAllPlayerReadly() const { NOT_BUILT; }
void MultiplayManager::UpdatePlayerReadlyState(uint64 clientId) { NOT_BUILT; }
bool MultiplayManager::CheckNetUserProgress(NetUserProgress progress) const { NOT_BUILT; }
void MultiplayManager::InstanceRankStartHostConnect(CustomRoomProperty room) { NOT_BUILT; }
void MultiplayManager::TeamBattleStartHostConnect(CustomRoomProperty room) { NOT_BUILT; }
void MultiplayManager::PvpStartHostConnect(CustomRoomProperty room) { NOT_BUILT; }
void MultiplayManager::TTOBStartHostConnect(CustomRoomProperty room) { NOT_BUILT; }
void MultiplayManager::TeamBattleChangeHostConnect(const std::string& password, int32 limitFight) { NOT_BUILT; }
void MultiplayManager::PvpChangeHostConnect(CustomRoomProperty room) { NOT_BUILT; }
void MultiplayManager::StartClientConnect(Shared<CustomRoomProperty> room, bool ispvp) { NOT_BUILT; }
bool MultiplayManager::IsMatchRoomProperty(Shared<CustomRoomProperty> room, bool isShowTips) const { NOT_BUILT; }
void MultiplayManager::StartInstanceRankGame() { NOT_BUILT; }
void MultiplayManager::StartTeamBattleGame() { NOT_BUILT; }
bool MultiplayManager::StartPvpGame(int32 patchMode) { NOT_BUILT; }
void MultiplayManager::ActiveDisconnectExitRoom() { NOT_BUILT; }
void MultiplayManager::PassiviteDisconnectExitRoom() { NOT_BUILT; }
void MultiplayManager::DisconnectInBattle() { NOT_BUILT; }
