#pragma once
#include <string>

#include "Forward.h"
#include "ui/Screen.h"

class TheTrialOfBraveControl;
class TheTrialOfBraveFriendItem;
enum class TTOBOtherPlayerState : int32;
enum class UIMsg : int32;

// The lobby of the trial, over its scene: what a run in progress and the season are like, and a room for two, in which
// a partner is found.
class TheTrialOfBraveScreen final : public Screen<TheTrialOfBraveControl> {
 public:
  static constexpr const char* fristShowRuleSign = "FristShowRule";
  static inline bool enterMultipStart = false;  // the host has asked everybody to start
  bool isSuccessGetImageInfo = false;           // of the chosen partner

  void ClientInroomAtTTOB();  // into another's room
  void RemoveRoomer();        // the partner has gone
  void OutRoom();
  bool IsInRoom() const;  // whose connection ends a bit later
  void UpdateProgress();
  void ShowRewardsLeft();  // today
  void SetOtherPlayerState(TTOBOtherPlayerState state);
  void FillFriends();  // again when one of them has changed: the others keep their rows, and questions about them
  void LetAskAgain(const std::string& name);  // the friend who doesn't come
  void FillImages();                          // of players who could come along, once they are known

  void OnLoadSuccess() override;
  void Update() override;
  void InitLanguage() override;

 private:
  using Msg = const Message<UIMsg>&;
  enum class InvitationType { None, Friend, Channel, Lately };

  // ---- Before a room
  void RfreshArchiveArea(bool show);
  void ShowWorldDifficulty();
  static bool IsRunning();
  static bool NeedsNobody();  // to go in now
  void ShowTicket();
  void HardModeEffectRes(Handle<Object> loaded);
  static void AskForImages();
  void OnClickEnter();
  void OnClickClose();
  void OnClickBtnChatSystem();
  void InroomBtnClick();
  void OnClickShowRule(Handle<SceneObject> button);

  // ---- Seasons (TrialLobbySeasons.cpp)
  Routine Greet();
  void FristShowRule();
  void ShowLastSeasonTip();
  void OnMsg_TTOBSeasonInfo();
  void TellOfSeason();  // once the rules are read
  void OnMsg_TTOBSeasonStart();
  void RefreshDragArea();
  void OnClickRank();

  // ---- A room (TrialRoom.cpp)
  void HandleInRoom(Msg message);
  void ShowFriendCheck();
  std::vector<Handle<TheTrialOfBraveFriendItem>> Rows() const;
  void ShowDifficulty(int32 worldDifficulty);
  void ShowFriendItemToggle();
  void ShowLatelyItemToggle();
  void ShowChannelItemToggle();
  void ChooseTab(InvitationType tab);
  void Invite(void (*send)(const std::string& text, int32 kind));
  void HandleOtherRoleInfo(Msg message);
  void refreshOtherTeam(const Proto::CS::OtherRoleInfoRes& role);
  void OtherPlayerLoadFinish(Msg message);
  void PrepareOnClick();
  void OnClickRemoveRoomer();
  void ClickRemoveRoomer(uint64 partner);
  void EmptySeat();
  void EnterGameClick();
  void OpenUIFightUICommonScreenCall();
  void InitImageInfo();
  void FriendClose();
  void OutRoomPVPBack();

  bool readsRules_ = false;
  InvitationType invitationType = InvitationType::None;
  Handle<SceneObject> HardModeEffect;
};
