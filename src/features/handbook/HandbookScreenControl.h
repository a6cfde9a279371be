#pragma once
#include "features/handbook/HandbookExplain.h"
#include "features/handbook/HandbookHomeItem.h"
#include "features/handbook/HandbookMusicPanel.h"
#include "features/handbook/HandbookPages.h"
#include "features/handbook/HandbookTree.h"
#include "features/handbook/TaskRewardPanel.h"
#include "ui/UIControlBase.h"

class Animator;

class HandbookScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> homePanel;
  Handle<HandbookEquip> equipPanel;
  Handle<HandbookSoul> soulPanel;
  Handle<HandbookRune> runePanel;
  Handle<HandbookTree> treePanel;
  Handle<HandbookExplain> explainPanel;
  Handle<TaskRewardPanel> taskRewardPanel;
  Handle<HandbookMusicPanel> musicPanel;
  std::vector<Handle<HandbookHomeItem>> homeHandbookItems;  // equipment, soul cores, runes, tree, questions, music
  Handle<SceneObject> closeBtn, btnAdd, btnRule, btnActiveHandbook;
  Handle<SceneObject> normalState, getChestState;  // of that last button
  Handle<Label> materialNum;
  std::vector<Handle<SceneObject>> handbookMaterialEffect;  // one for each unit of material
  Handle<Animator> activeAnimator;
  Handle<SceneObject> activeEffect, effectPlace;
  std::vector<Handle<Widget>> bg, bgPC;             // of narrow and wide displays
  std::vector<Handle<Widget>> closeBtns, leftMenu;  // tied to the edges of wide ones
  void Fields(FieldList& f) override;
};
