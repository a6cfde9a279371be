#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

class ButtonAndTxt;
class SkillLeafRootItem;
class SkillLinkScreen;
class VideoPlayer;

// Everything about a leaf of the skill tree, and what can be done with it where the screen of skill links stands.
class SkillLeafDetail final : public Component {
 public:
  Handle<Grid> normalBtn;  // buttons

  // Level 0 is the role's own; the core stands in the main socket of the leaf's place, 0 for none.
  void UpdateInfo(int32 leafid, int32 skillLevel, bool needUpdatetData, int32 soulCoreId, bool showBtn,
                  int32 soulCoreStarlv);
  void ShowOther(Ptr<Data::SkillTree> leaf, int32 level);  // of another player, only to be looked at
  static std::string GetSkillTypeText(int32 skillType);

  static float getHurt(const std::string& name);  // of a described damage, with the role's attributes
  int32 GetLevelUpCostId(int32 level) const;
  bool CheckRoleLevel(bool showTip, int32 upLevel) const;  // the role may raise it so far

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void ShowLevel(int32 skillLevel);
  void ShowPicture();
  void ShowStats();
  void ShowButtonsForPlace();
  bool ShowChange();  // whether it can go to the chosen place
  void ShowUpgrade();
  void LayOutButtons();
  bool IsFree() const;  // the chosen place holds another leaf, or none
  static bool CostUIUpdata(Handle<Label> num, int32 item, int32 count);

  // Buttons
  void onClickReUpgrade();
  int32 PayableLevels() const;  // as far as the material reaches
  int32 LevelsAtOnce() const;   // ... and the hero's own level
  void OnClickUpgradeMx();
  void OnClickUpgradeNotEnough();
  void OnClickRestoreSkill();
  void DoRestoreSkill();
  void OnClickLoadingSkill();
  void OnClickLoadingSkill_2();
  void OnClickReplaceSkill2();
  void OnClickUnLoadSkill();
  void OnClickReplaceSkill();
  void OnClickCultivateSkill();
  void OnClickEquipSoulcore();
  void OpenTree(bool isChangeSkill);

  Handle<Label> lbLeafName, lbLeafType, lbLeafLevel, lbLeafLimit, lbLeafNoLimit;  // the last two: locked, unlocked
  Handle<Sprite> spSkillIcon, ttPic;
  Handle<Label> skillHunname;  // a soul core has put it in place of another
  Handle<SceneObject> skillHunTipsBg;
  Handle<VideoPlayer> moviePlayer;
  Handle<SceneObject> goMovie, goSkillDes;
  Handle<Label> lbSkillLeafDes, lbHurt, lbCD, lbMP;
  Handle<SceneObject> btnUpgrade, goUpgradeNotEnough, btnMaxLevel, fullLevelTip;
  Handle<Label> costNum, costNumNotEnough, costNumMaxLevel;
  Handle<Grid> LoadingHaveBtn;
  Handle<SceneObject> btnLoadingSkill, btnCultivate, btnUnlaodSkill, btnReplaceSkill, btnRestoreSkill, btnEquipSoulcore;
  Handle<ButtonAndTxt> btnReplaceSkill2;
  Handle<SceneObject> cultivateRedPoint, skillUpRedPoint, goLevelupEff;

  int32 curId = 0;
  Shared<Data::SkillTree> tData;
  int32 curSkillLevel = 0;
  bool isOwn_ = true, showsButtons_ = true;
};
