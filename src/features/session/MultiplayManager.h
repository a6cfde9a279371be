#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"
#include "features/rooms/CustomRoomProperty.h"
#include "ui/ScreenRows.h"

template <class T>
struct Message;
enum class NetUserProgress : int32;
enum class UIMsg : int32;

enum class MultiplayerType : int32 { None, PVP, TeamBattle, BossRush = 4, InstanceRank = 8 };  // bits of a mask

// The multiplayer room that this client is in, or is about to make.
class MultiplayManager {
 public:
  static Ptr<MultiplayManager> Instance() { return Singleton<MultiplayManager>::Instance(); }

  Shared<CustomRoomProperty> RoomProperty;  // absent outside of rooms
  MultiplayerType SelectMode = MultiplayerType::None;
  bool CloseLastPanel = true;    // the room's screen takes the place of the last one
  bool IsUseAI = false;          // free seats are filled with robots
  bool IsAgainstMirror = false;  // the duel that has been started last is
  std::vector<Shared<Proto::CS::OtherRoleInfoRes>> AIRoleInfoList;
  bool IsStartBattle = false;  // a team battle is on

  // ---- The way back through the screens of rooms
  void OpenUI(std::string_view uiName, bool isPush = true, Action<> postAction = nullptr);
  template <class T>
  void Open(Action<> postAction = nullptr) {
    OpenUI(ScreenRow::Of<T>().name, true, std::move(postAction));
  }
  void OpenLastUI();
  void PopUI(bool isOpenLastScreen);  // false: the way back is forgotten
  void ClearUI() { uiNameStack.clear(); }
  void SetNeedCloseCurPanel(bool isClose) { CloseLastPanel = isClose; }
  void OpenPlayModeScreen();  // of the room
  void OpenInstanceRankRoom();
  void ClosePlayModeScreen();

  // ---- The room
  void InitCurRoomProperty(Shared<CustomRoomProperty> room);
  void SetPlayerMode(MultiplayerType mode) { SelectMode = mode; }
  Shared<CustomRoomProperty> GetRoomSetting() const { return RoomProperty; }
  void SetClientRoomProperty(const std::string& roomName, const std::string& password, int32 mode, int32 maxNum);
  void ClearRoomProperty();
  void ModifyRoomCustomProperties(const CustomRoomProperty& room);  // tells everybody
  void ChangeRoomStateTo(TeamRoomStatus status);
  void ChangeRoomStateToFighting();
  void ChangeRoomStateToFinish();
  bool CheckRoomIsInStatus(TeamRoomStatus status) const;
  bool HasBegun() const;               // host: who comes now would wait in an empty room, and the others for him
  MultiplayerType BattleMode() const;  // of the room
  static bool IsTeamBattle() { return Instance()->BattleMode() == MultiplayerType::TeamBattle; }
  bool IsInMultiplayBattle(MultiplayerType mode) const;
  static bool IsLevelFinish();  // his result comes or is there, and needs nobody else any more

  // ---- Robots
  void SetAISetting();
  void SetAIRoleInfos(const std::vector<Shared<Proto::CS::OtherRoleInfoRes>>& roles);
  void SetAIRoleInfo(Shared<Proto::CS::OtherRoleInfoRes> role);
  void RemoveAIRoleInfos(Shared<Proto::CS::OtherRoleInfoRes> role);
  void ClearAIRoleInfos() { AIRoleInfoList.clear(); }
  void SetRoomAIPlayerNum(int32 num);

  // ---- Members
  bool IsAllPlayerReadly() const;  // but for the host
  void UpdatePlayerReadlyState(uint64 clientId);
  void NewPlayerEnterRoom(uint64 clientId);
  void PlayerExitRoom(uint64 clientId);
  bool CheckNetUserProgress(NetUserProgress progress) const;  // host: everybody has come this far

  // ---- Making a room, and changing it. The caller gives what it wants of name, password, limits, level, difficulty,
  // rank, status and the mode's own settings; the rest is filled in.
  void InstanceRankStartHostConnect(CustomRoomProperty room);
  void TeamBattleStartHostConnect(CustomRoomProperty room);
  void PvpStartHostConnect(CustomRoomProperty room);
  void TTOBStartHostConnect(CustomRoomProperty room);
  void TeamBattleChangeHostConnect(const std::string& password, int32 limitFight);
  void PvpChangeHostConnect(const CustomRoomProperty& changed);

  // ---- Joining one
  bool IsMatchRoomProperty(Shared<CustomRoomProperty> room, bool isShowTips = true) const;  // this role may join it
  void StartClientConnect(Shared<CustomRoomProperty> room, bool ispvp);

  // ---- Starting the game: host
  void StartInstanceRankGame();
  void StartTeamBattleGame();
  bool StartPvpGame(int32 patchMode);  // 0: both have met in the room; says whether the server is asked

  // ---- Leaving
  void ActiveDisconnectExitRoom();     // by choice
  void PassiviteDisconnectExitRoom();  // the connection is lost
  void DisconnectInBattle();
  static void LeaveRankedBattle();  // to the city
  bool TakeVictory();               // of a floor that is won; false: it isn't, or he has it

 private:
  void startTeamBattleGame();
  bool pvpCheckCanStart(int32 patchMode) const;
  void InstanceRankDisconnect();
  void TeamBattleDisconnect();

  std::string curOpneUIName;
  struct Page {
    std::string name;
    MultiplayerType mode;  // of its rooms: one of another kind may have been entered since
  };
  std::vector<Page> uiNameStack;  // the last is the present one
};
