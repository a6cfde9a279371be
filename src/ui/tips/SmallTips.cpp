/*
 * Shows small pop-ups, fills labels with fixed texts and answers clicks with an effect. The parts
 * don't call each other and hold little state: the chest list keeps its rows for the next call,
 * and the connection dialog keeps one callback until the player confirms.
 */
#include "ui/tips/SmallTips.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "features/activities/lotteries/ChestRewardItem.h"
#include "ui/SmallWords.h"
#include "ui/tips/ClickFeedBack.h"

void RewardChestTips::UIShow(const std::vector<DataMgr::DropItem>& drops, Vector3 position) {
  for (size_t i = 0; i < drops.size(); i++) {
    // Rows are used again: with 5 rows made and 3 drops, the first 3 are filled and the last 2
    // hidden.
    if (i == rewardItemList.size())
      rewardItemList.push_back(AddChild(Grid->object, ItemTemplate)->Get<ChestRewardItem>());
    rewardItemList[i]->Init(drops[i].id, drops[i].Count * 2);
  }
  for (size_t i = drops.size(); i < rewardItemList.size(); i++) rewardItemList[i]->Hide();
  Grid->Reposition();
  const auto count = static_cast<int32>(drops.size());
  // A row takes 40: 3 drops give a height of 120 and put the grid at y 40.
  ItemTipsBg->SetHeight(count * 40);
  object->localPosition = position + Vector3{30, 0, 0};
  Grid->object->localPosition = {Grid->object->localPosition.x, static_cast<float>(20 * count - 20), 0};
  object->SetActive(true);
}
void RewardChestTips::UIHide() { object->SetActive(false); }
void RewardChestTips::Fields(FieldList& f) { f("ItemTipsBg", ItemTipsBg)("ItemTemplate", ItemTemplate)("Grid", Grid); }

void DialogLanguage::LanguageLabel::Fields(FieldList& f) { f("label", label, Optional)("languageId", languageId); }
void DialogLanguage::Start() {
  for (auto& entry : languageLabels)
    if (entry.label) entry.label->SetText(GetUIText(entry.languageId));
}
void DialogLanguage::Fields(FieldList& f) { f("languageLabels", languageLabels, Optional); }

void NetMissDialog::Show(const std::string& info, Action<> then) {
  lbContent->SetText(info);
  callback_ = std::move(then);
  popRoot->SetActive(true);
}
void NetMissDialog::Start() { BindClick(btnYes, On<&NetMissDialog::OnClickedYes>(this)); }
void NetMissDialog::OnClickedYes() {
  popRoot->SetActive(false);
  // The callback leaves the field before it runs, so one that calls Show again doesn't have its
  // new callback wiped.
  std::exchange(callback_, nullptr)();
}
void NetMissDialog::Fields(FieldList& f) { f("popRoot", popRoot)("btnYes", btnYes)("lbContent", lbContent); }

void ClickFeedBack::OnClick() {
  auto camera = EventCamera::Current();
  if (!camera) return;
  const Vector2 place = EventCamera::LastEventPosition();
  auto effect = AddChild(object, obj);
  // localPosition is relative to the parent, so the world point is converted into this object's
  // space first.
  effect->localPosition = object->InverseTransformPoint(camera->ScreenToWorldPoint({place.x, place.y, 0}));
}
