#pragma once
#include "Forward.h"
#include "engine/scene/SceneObject.h"

class ChangePasswordPanel;
class Label;
class Sprite;
struct ResGuildRoleInfo;

// The account: who it is, and a new password.
class SystemSettingV2Account final : public Component {
 public:
  Handle<ChangePasswordPanel> changePasswordPanel;  // to copy from
  Handle<SceneObject> centerPoint, roleInfoGO, btnChangePassword;
  Handle<Label> lbAccount, lbAccId, lbPassworld, lbAccType;
  int32 uiDepth = 430;  // of the panel above this page

  void Init();
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  void onClickChangePassword();
  Handle<SceneObject> changePasswordInst;
};

// The role, as others see it.
class SystemSettingV2OtherInfo final : public Component {
 public:
  Handle<Sprite> spHeadIcon, spHeadframes, spLvFrames, spCamp;
  Handle<Label> lbLevel, lbRoleTitle, lbRoleId, lbRoleName, lbFightForce, lbGuildName;
  Handle<SceneObject> notTitleTips, roleInfoGO;

  void Init(const Proto::Com::RoleInfo& role, const Proto::Com::HeadIconNetInfo& head);
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  void ShowProfile(Shared<Proto::CS::OtherRoleInfoRes> profile);
  void ShowGuild(const Shared<ResGuildRoleInfo>& profile);
};

// Panels that settings open above themselves: made at the first use, then only shown, each in place of the other.
void OpenSidePanel(Handle<SceneObject>& panel, Handle<Component> copyFrom, Handle<SceneObject> parent, int32 uiDepth);

// Out of the game and back to the start; at the start itself out of the program.
void LogOutOfGame();
