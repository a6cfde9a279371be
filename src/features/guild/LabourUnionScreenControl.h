/*
 * Holds the widgets of the guild hall's screen, bound by name in Fields, and fades out its own
 * mask at the start; LabourUnionScreen binds the clicks and sets the words.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class LabourUnionScreenControl final : public UIControlBase {
 public:
  // A talk
  Handle<SceneObject> LabourUnionRoleBtns, InterchangeBtn, memberTalkGO, NPCTalkScreenObject;
  Handle<Label> InterchangeBtnLb, memberName, memberSay, memberJobInUnion;
  // Refreshed after the title has been set, and only when there are exactly two.
  std::vector<Handle<Sprite>> memberJobLineSprites;
  Handle<Grid> LeftGrid;
  Handle<Button> HealBtn;
  Handle<SceneObject> AddFriendBtn, DeleteFriendBtn, GiveGiftBtn, MoreInfoBtn;
  Handle<Label> AddFriendLb, DeleteFriendLb, GiveGiftLb, MoreInfoBtnLb;
  Handle<SceneObject> heroTestBtn, tenPeopleBtn, helpBtn, duelBtn, goodbyeBtn;
  Handle<Label> heroTestLb, tenPeopleLb, helpLb, duelLb, ExitLb;
  // The soul core
  Handle<SceneObject> ShowSoulcoreTriggerBtn, GamesBtn, SummonBtn, ResonateBtn, StepBackBtn;
  Handle<Label> GamesBtnLb, SummonBtnLb, ResonateBtnLb;
  Handle<Sprite> mask;  // over everything until the hall is there

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  Routine MaskFade();
};
