#pragma once
#include "features/challenges/gods/GodMatching.h"
#include "ui/Screen.h"

class ChallengeGodInstanceList;
class ChallengeGodScreenControl;

// The god challenge of teams that meet on a battle server: its levels, and what is heard of the team's room.
class ChallengeGodMainScreen final : public Screen<ChallengeGodScreenControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  bool EnterQuickMatch();  // false when nothing begins
  bool IsMatching() const { return matching.IsUnderWay(); }

  void NotifyGetInfo() { UpdateSurpplusNumber(); }
  void NotifyQuickMatchResult(bool isSuccess);
  void OnReceivedTeamMatchCanceled() { matching.End(); }
  void NotifyEnterBattleTrap();
  void NotifyEnterBattleFailed() { matching.End(); }
  void NotifyCreatTeam(bool) {}
  void NotifyRoomUpdate() {}
  void NotifyBuyTimeResult(bool, int32) { UpdateSurpplusNumber(); }
  void NotifyJoinResult(bool) {}
  void NotifyKickResult(bool) {}
  void NotifyBeKicked();
  void NotifyGetEverInvitedList(bool) {}
  void NotifyInvitePlayerImageResult(bool) {}
  void RefreshFriendUI() {}

 private:
  void UpdateSurpplusNumber();
  void cancelCOGMatch();
  GodMatching matching;
  Handle<ChallengeGodInstanceList> instanceList;
};
