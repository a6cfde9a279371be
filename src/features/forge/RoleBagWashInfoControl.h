#pragma once
#include <string>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"

// An affix: one of the piece's, one that it can become, or a result.
class WashEntryItem final : public Component {
 public:
  enum State { Lock, Normal, Change };  // Change: it is chosen
  void SetState(State state, bool isWashed);
  void SetText(const std::string& text, int32 quality);  // "key|value"; without a value the key's text alone
  void ShowEffect();                                     // for a second
  Handle<SceneObject> btn;
  void Fields(FieldList& f) override;

 private:
  Handle<Sprite> bg, box, mask, washIcon, point, pointShine;
  Handle<Label> con, num;
  Handle<SceneObject> effect;
};

class RoleBagWashInfoControl final : public UIControlBase {
 public:
  Handle<Sprite> equipIcon, equipQualityBox;
  Handle<Label> equipName, equipType, equipLevel, equipFightValue, equipRequireLevel;
  Handle<SceneObject> washBtn, continueWash, OKWash, giveupWash;
  Handle<Grid> changeEntryGrid, targetEntryGrid, saveEntryGrid;
  Handle<WashEntryItem> changeEntryItem, targetEntryItem, saveEntryItem;  // templates
  Handle<SceneObject> targetEntryPanl, saveEntryPanl;
  Handle<Label> changeTip, targetTip;
  std::vector<Handle<DropItemInfo>> costList;
  Handle<Grid> costGrid;
  Handle<SceneObject> tipPanel, OK, close;  // the question before the first time
  void Fields(FieldList& f) override;
};
