#pragma once
#include "features/soulcores/SoulCoreInfoControl.h"
#include "features/soulcores/SoulCorePanelType.h"

class SkillLInkTips;
class SkillLinkScreen;
class SoulCoreBagScreen;
struct SoulCoreItemVo;

// Everything about a soul core, and what can be done with it. The place where it is shown decides which.
class SoulCoreBagInfo final : public Component {
 public:
  Handle<SoulCoreInfoControl> mControl;
  Shared<SoulCoreItemVo> mItemInfo;  // absent while it is closed
  SoulCorepBagPanelType infoPanelType{};
  Action<> close;                                // it has closed itself
  Shared<Proto::CS::OtherRoleInfoRes> stranger;  // whose it is, if not the player's own

  void UpdateSoulCoreInfo(Shared<SoulCoreItemVo> itemVo, SoulCorepBagPanelType infoPanelType);  // absent: closes it
  void SetSoulcoreLV(int32 lv, bool isAdd, bool isLvMax);
  void SetSoulcoreLvMax(int32 lvMax, bool isAdd, bool isLvMax);
  void ResetStarOrder();  // after the panel's order has changed
  void SetEnterTrialRoomShow(bool flag);
  void SetBagButtons();
  void OnClickSoulCoreChange(Handle<SceneObject> btn);
  void OnClickYokeItem(int32 yokeId);  // with the cores that form it

  // ---- What a growth would bring
  struct State {
    int32 level = 0, progress = 0, star = 0;
  };
  void ShowAttributesAfter(const State& after);
  void ShowForceAfter(const State& after, int32 skillLevels);
  void ShowProgressAfter(int32 progress);               // not above the present one: nothing
  void ShowExperience(float present, float after = 0);  // shares of the level; 0: nothing is to come
  void HideAttributesAfter();
  void HideAfter();  // all of it

  void Start() override;

 private:
  enum Movie { Inline, PopUp };
  void SetLook();
  void SetLevel();
  void SetCost();
  void SetAttributes();
  void SetSkills();
  void SelectSkill(Handle<Component> line);
  void OnClickSkill(size_t place);
  void OnClickFusion(Handle<SoulcoreSkillFusion> line);
  void SetStory();
  void FillStory(Handle<TableLayout> table, Handle<SoulCoreSkillItemControl> line);
  void ShowIsCherish(bool isCherish);
  void SetMovie();
  void SetFetter();

  void SetLinkButtons();
  void OnClickSoulCoreEquip();
  void OnClickSoulCoreUnequip();
  void OnClickSoulCoreCultivate();
  void OnClickSoulCoreFetter();
  void ShowFetter(int32 yokeId, bool withCores);
  void OnClickEnterTrialRoom();
  void OnClickSoulCoreStory();
  void OnClickSoulCoreAudio();
  void OnClickClose();

  std::vector<Handle<SoulcoreSkillFusion>> fusionList_;
  Handle<SceneObject> spIsCherish_;
  bool isLoadingCherish_ = false;
};
