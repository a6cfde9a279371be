/*
 * Gives the god challenge one class for each stage, from the choice of a mode through a team's
 * room to the fights and their result, so that an event can be told to the screen it concerns.
 * Many calls carry no more than a success flag, and failure arrives through the same method as
 * success. Apart from one static setting the classes declare no state of their own.
 */
#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// The god challenge: where its modes begin.
class COGMainScreen : public ScreenBase {
 public:
  void NotifyGetInfo() { NOT_SHOWN; }
  void NotifyQuickMatchResult(bool isSuccess) { NOT_SHOWN; }
  void OnReceivedTeamMatchCanceled() { NOT_SHOWN; }
  void NotifyEnterBattleTrap() { NOT_SHOWN; }
  void NotifyEnterBattleFailed() { NOT_SHOWN; }
  void NotifyLeaveResult(bool isSuccess) { NOT_SHOWN; }
  void OnClickedAgain() { NOT_BUILT; }
  void NotifyTrapCOGBattleStart() { NOT_SHOWN; }
  void RefreshSingle() { NOT_SHOWN; }
  void RefreshCheckMultiplayer() { NOT_SHOWN; }
};

// A team's room.
class ChallengeGodMainScreen : public ScreenBase {
 public:
  void NotifyCreatTeam(bool isSuccess) { NOT_SHOWN; }
  void NotifyJoinResult(bool isSuccess) { NOT_SHOWN; }
  void NotifyKickResult(bool isSuccess) { NOT_SHOWN; }
  void NotifyBeKicked() { NOT_SHOWN; }
  void NotifyRoomUpdate() { NOT_SHOWN; }
  void NotifyGetEverInvitedList(bool isSuccess) { NOT_SHOWN; }
  void NotifyInvitePlayerImageResult(bool isSuccess) { NOT_SHOWN; }
  void NotifyBuyTimeResult(bool isSuccess, int32 times) { NOT_SHOWN; }
  void RefreshFriendUI() { NOT_SHOWN; }
};

// The fights: together, and alone against records.
class ChallengeGodFightingScreen : public ScreenBase {
 public:
  void NotifyRoomUpdate() { NOT_SHOWN; }
  void NotifyFightStart() { NOT_SHOWN; }
  void OnHeroDie() { NOT_BUILT; }
  void NotifyRoleReviveInfo() { NOT_SHOWN; }
  void RebornResult(bool isSuccess) { NOT_SHOWN; }
  void NotifyBattleResult() { NOT_SHOWN; }
};
class ChallengeGodOfflineFightingScreen : public ScreenBase {
 public:
  // Takes no flag, unlike the method of this name in the fight together, so a caller has no way to
  // report a failure here.
  void RebornResult() { NOT_SHOWN; }
  void NotifyBattleResult() { NOT_SHOWN; }
};
class ChallengeGodOfflineResultScreen : public ScreenBase {
 public:
  void NotifyLeaveResult(bool isSuccess) { NOT_SHOWN; }
  void OnClickedAgain() { NOT_BUILT; }
};
class COGQuickDetailScreen : public ScreenBase {
 public:
  // Static, so it can be set before the screen exists, and it keeps its value from one opening to
  // the next.
  static inline bool showsEquip = false;  // what its details begin with; otherwise skills
  void NotifyEnterBattleTrap() { NOT_SHOWN; }
};
