#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "features/skills/BattleLevelTips.h"

class RoleInfoScreen;
struct LoadFashionInfo;
struct ResGuildRoleInfo;

// Reports a player. It only thanks: nobody is told.
class RoleReportPanel final : public Component {
 public:
  void ShowFor(const Proto::Com::RoleInfo& role);
  void Fields(FieldList& f) override;

 private:
  void OnClickCommit();
  void OnClickClose(Handle<SceneObject> button);
  Handle<Label> lbTarget;
  std::vector<Handle<Toggle>> toggReportReasonList;
  Handle<InputField> inputDetail;
  Handle<SceneObject> btnCommit, btnClose;
};

// The first page of a profile: who somebody is, and what one can do with him.
class RoleInfoPanel final : public Component {
 public:
  void Init(Handle<RoleInfoScreen> screen, Proto::Com::RoleAttrInfo& roleAttrInfo);
  void ShowGuild(const std::string& name);                       // empty: he has none
  void SetExtraInfo(const ResGuildRoleInfo& info, bool isSelf);  // guild, progress and medals
  void SetFashionInfo(Shared<LoadFashionInfo> fashion) { fashionInfo = fashion; }
  void SetFightForce(int32 value) { lbFightForce->SetText(std::to_string(value)); }
  void SetLevel(const std::string& text) { lbLevelRight->SetText(text); }
  void ShowActions(bool canAct) { btnGroupRight->SetActive(canAct); }  // not with oneself
  void HideForNpc();  // what isn't known of him, and what can't be done with him
  void InitLanguage();
  void CloseBattleLvTips() { battleLevelTips->object->SetActive(false); }

  void UpdateBtnGroup();
  void UpdateHeadRedPoint();
  void OnChangeHeadshot();
  void OnChangeHeadframes();
  void OnChangeTitle();
  void Fields(FieldList& f) override;

 private:
  const Proto::Com::RoleInfo& Role() const;
  void UpdateHead();
  void OnClickFashion();
  void OnClickEquip();
  void OnClickSkill();
  void OnClickBtnSend();
  void OnClickBtnApply();
  void OnClickBtnBlock();
  void OnClickReport();
  void OnClickDelete();
  void OnClickBtnReback();
  void OnClickChangeHead();
  void OnClickBattleLevel();
  void OnClickCopyRoleId();

  Handle<SceneObject> btnFashion, btnEquip, btnSkill, btnSend, btnApply, btnBlock, btnReport, btnDelete, btnReback;
  Handle<Grid> gridBtnRight;
  Handle<SceneObject> btnGroupRight;  // what one can do with others
  Handle<Sprite> spHeadshot, spHeadframe, spLvFrame, spTitleBg, spCamp;
  Handle<Label> lbLevel, lbHeadTitle, lbRoleId, lbRoleName, lbFightForce, lbFight, lbLevelRight;
  Handle<Label> lbGuild, lbInstance, lbEndless;
  std::vector<Handle<SceneObject>> spLocks;  // of the gold, silver and copper medal
  Handle<Grid> gridCOGHonor;
  Handle<RoleReportPanel> roleReportPanel;
  Handle<SceneObject> effectAnchor, btnChangeHead, noTitle, headRedPoint, btnCopyRoleId, btnBattleLevel;
  Handle<BattleLevelTips> battleLevelTips;

  Handle<RoleInfoScreen> screen_;
  int32 fightForce_ = 0;
  Shared<LoadFashionInfo> fashionInfo;  // what the wardrobe shows
};
