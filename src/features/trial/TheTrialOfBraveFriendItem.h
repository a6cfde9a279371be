#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/SceneObject.h"

class Label;
class Sprite;
struct FriendCacheInfo;

// Somebody who could come along into the trial: a friend, or the image of another player, which the game leads.
class TheTrialOfBraveFriendItem final : public Component {
 public:
  Handle<Label> name_, level_, battleNum, lbState, lbbtn;
  Handle<SceneObject> btn, imageObj;  // the latter marks those whose image would come
  Handle<Sprite> camp, icon;
  uint64 roleid = 0;
  std::string rolename;
  int32 level = 0;
  bool isOnline = false, isRobot = false;
  Shared<Proto::CS::OtherRoleInfoRes> RobotInfo;

  void Init(const FriendCacheInfo& friendInfo);  // again when he has changed: who has been asked stays so
  void InitRobot(Shared<Proto::CS::OtherRoleInfoRes> info);
  void Ready();  // to be asked
  void OnClickBtn();
  void InvitationImage();
  static std::string GetPlayerStateStr(bool isOnline, const std::string& offlineTime);
  static std::string GetPlayerStateStr(bool isOnline, int64 offlineTime);
  void Fields(FieldList& f) override;
};

// A chat channel in which a partner can be looked for.
class TTOBchannelItem final : public Component {
 public:
  using Click = Action<Handle<SceneObject>>;
  Handle<SceneObject> btn;
  Handle<Label> name_;
  Handle<Sprite> icon;
  void InitCamp(const std::string& name, Click click);
  void InitGuild(const std::string& name, Click click);
  void InitWorld(const std::string& name, Click click);
  void Fields(FieldList& f) override;
};
