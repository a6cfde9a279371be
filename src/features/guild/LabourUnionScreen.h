#pragma once
#include "ui/Holds.h"
#include "ui/Screen.h"

class LabourUnionManager;
class LabourUnionMember;
class LabourUnionScreenControl;
class RoomScreen;
enum class FunctionType : int32;

// What the hero can do in the guild's hall: talk with its members, and use the soul core. Only one of them at a time is
// offered.
class LabourUnionScreen final : public Screen<LabourUnionScreenControl> {
 public:
  void OnLoadSuccess() override;
  void EnableJoystick(bool) override {}  // the player walks about in the hall

  // ---- Members
  void ShowInterchangeBtn(Handle<LabourUnionMember> member);  // he is near
  void HideInterchangeBtn(Handle<LabourUnionMember> member);  // and no longer
  void ExitInterchange();
  void GreetAnew(Handle<LabourUnionMember> member);  // his player has come or left

  // ---- The soul core
  void ShowSoulcoreTriggerButton();
  void HideSoulcoreTriggerButton();
  void HideSoulcorePanel();
  bool OpenSoulcorePanel() const { return showUILevel == Panel; }

  // Begins a room of the player's own, once the room screen shows what is needed for it.
  Routine EnterMultiplayerGames(Handle<RoomScreen> rooms);

 private:
  enum Level { None, MemberButton, SoulcoreButton, Panel };  // what is offered
  void NameButtons();
  void Bind();
  void SetLevel(Level level);  // the city's screen makes room for a panel
  Handle<LabourUnionManager> Lum() const;

  void InterchangeWithMember();
  void ShowFriendButtons();
  void ShowPositionAndNormalConversation();
  Routine ResetLeftGridPos();
  void ShowProfile();
  void SayGoodbye();
  void AddFriendClick();
  void DeleteFriendClick();
  void PlayTogether(FunctionType function, const char* offlineTip, int32 game);

  void ShowSoulcorePanel();
  void ShowSoulcoreButtons(bool isShown);
  void LeaveSoulcore();
  void DoSummon();
  void DoResonateBtn();
  void ShowGames();
  static Routine HideUICameraWhenSummon();
  static Routine SetRoomInfo(Handle<RoomScreen> rooms);
  void SetComponentForPCVersion();

  bool interchangeWithMemberBtn = false;  // the button is for the current member, or was until he talked
  Handle<LabourUnionMember> curInterchangeMember;
  Level showUILevel = None;
  Held<HideCity> city_;
};
