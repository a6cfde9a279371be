#pragma once
#include <string>
#include <utility>
#include <vector>

#include "ui/UIControlBase.h"

class ItemShowCompent;
class ScrollView;

// A small window over the city that tells of a reward or an event and leads there.
class MainCityPushPop : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnGo;
  Handle<SceneObject> rewardGrid;
  Handle<ScrollView> rewardScrollView;
  Handle<ItemShowCompent> rewardPrefab;  // to copy from

  void Awake() override;
  // Asked of the template, not of the copy that is shown then.
  virtual bool PopupAvailable() { return false; }
  virtual void onClickClose();
  virtual void onClickGo() {}

  void DisplayRewards(const std::string& rewards);  // "1001,5;1000,20"
  void DisplayRewards(const std::vector<std::pair<int32, int32>>& items);
  static bool GuideToPoint(int32 groupID);  // the hero walks there; false when the level has no such place
  void Fields(FieldList& f) override;

 private:
  std::vector<Handle<ItemShowCompent>> rewardList_;
};
