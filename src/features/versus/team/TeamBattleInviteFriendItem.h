#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"

class Button;
class Label;
class Sprite;
struct FriendCacheInfo;

// A line of a room's invitations: a friend, or the likeness of another player that a duel can be fought against.
class TeamBattleInviteFriendItem final : public Component {
 public:
  // With mirrors a friend can be invited who isn't online: his likeness comes.
  void InitFriendInfo(Shared<FriendCacheInfo> info, bool IsMirror);
  void InitRobot(Shared<Proto::CS::OtherRoleInfoRes> info);

  Shared<FriendCacheInfo> friendInfo;  // one of the two is absent
  Shared<Proto::CS::OtherRoleInfoRes> RobotInfo;

  Handle<Label> lbRoleName, lbRoleLv, lbFightForce, onlineState, lbInviteDesc;
  Handle<Sprite> spRoleCamp, spHeadIcon;
  Handle<Button> btnInvite;
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  static constexpr int32 cdTime = 10;  // s
  static void Seat(const Shared<Proto::CS::OtherRoleInfoRes>& likeness);
  void Ready();
  void OnClickInvite();
  void OnClickInviteRobot();
  void SendRoomSingleInvite(uint64 role, const std::string& name);
  Routine InviteCd();
  int32 cdTimeProgress = cdTime;  // since the last invitation
  Handle<RoutineRun> coolDown_;
};
