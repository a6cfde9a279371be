#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"

class Grid;
class InviteMemberControl;
class Label;
class Sprite;
struct NewGuildMemberInfo;

// A member in that list.
class InviteMemberItem final : public Component {
 public:
  Handle<Label> name_, level_, battleNum, lbbtn, btnLb;
  Handle<Sprite> icon;
  Handle<SceneObject> btn, imageObj;
  uint64 roleid = 0;
  bool invitation = false;  // is asked to come
  Handle<InviteMemberControl> panel;
  void Init(const NewGuildMemberInfo& member);
  void Invite(bool on);
  void Fields(FieldList& f) override;

 private:
  void OnClick(Handle<SceneObject>);
};

// Asks members of the guild to help against the boss that attacks it. Each brings a die for the reward.
class InviteMemberControl final : public Component {
 public:
  void ShowUI(const std::vector<Shared<NewGuildMemberInfo>>& members);
  void HideUI() { object->SetActive(false); }
  void UpdateTimeDown(int32) {}  // nothing on it tells the time
  int32 DiceCount() const { return static_cast<int32>(selectedMemberList.size()) + 1; }
  void AddInvaite(Handle<InviteMemberItem> member);
  void RemoveInvaite(Handle<InviteMemberItem> member);

  void OnEnable() override;
  void OnDisable() override;

  Handle<InviteMemberItem> itemTemplate;  // to copy from
  Handle<Grid> grid;
  Handle<SceneObject> BtnAllInvite, BtnDefBossBattle, BtnDefBossBattleOne, spLock, invitationPlayerList, ruleBtn, ruleP;
  Handle<SceneObject> besideRule, besideList;  // close what has folded out
  std::vector<Handle<SceneObject>> dicePics;  // of the others' dice
  Handle<Label> proInvitation, startBtnLb, guildTip;
  Handle<Sprite> guildIcon, keySubmit;  // that key fights alone
  void Fields(FieldList& f) override;

 private:
  void OnClickAll(Handle<SceneObject>);
  void OnClickWithGuild(Handle<SceneObject>);
  void OnClickAlone(Handle<SceneObject>);
  void OnClickRule(Handle<SceneObject>);
  void ShowList(bool on);
  void ShowSelection();
  void SetTips();
  std::vector<Handle<InviteMemberItem>> selectedMemberList, allMemberList;
  bool isEmpty_ = true, isLocked_ = true;
};
