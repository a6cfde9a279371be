/*
 * Lists what each layer of the trial gives, for one difficulty at a time. InitScreen builds a
 * button for each difficulty and opens the one in the store; a click on another runs InitReward,
 * which fills the rows of layers. Buttons and rows are copies of hidden templates, and the rows
 * are used again from one difficulty to the next.
 */
#include "features/trial/fight/TheTrialOfBraveRewardScreen.h"

#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_warrior_trial.pb.h"
#include "data/rows/Icons.h"
#include "features/items/ItemShowCompent.h"
#include "features/trial/fight/TheTrialOfBraveRewardControl.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

// With more buttons than this the slider appears and the list can be scrolled.
static constexpr size_t kVisible = 5;  // difficulties

void TheTrialOfBraveRewardScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnClose, On<&TheTrialOfBraveRewardScreen::GoBack>(this));
  control->biffSlider->onChange.Add(On<&TheTrialOfBraveRewardScreen::OnScrollBar>(this));
  InitScreen();
}

// ---- Difficulties

void TheTrialOfBraveRewardScreen::InitScreen() {
  auto store = Store();
  btnDiffs.clear();
  const int32 count = DataManager::Instance()->GetTTOBWarriorMaxDiff(store->DifficultyMode());
  for (int32 i = 1; i <= count; i++) {
    auto button = AddChild(control->diffGrid->object, control->btnDiffItem);
    button->lbTxt->SetText(GetUIText("uiTrialDifficulty", {std::to_string(i)}));
    // The sprite marks the chosen button, and OnClickDiff reads its visibility to tell which one
    // is chosen.
    Show(button->spTxt, i == store->TTOBDiff);
    BindClick(button, On<&TheTrialOfBraveRewardScreen::OnClickDiff>(this));
    btnDiffs.push_back(button);
  }
  Show(control->btnDiffItem, false);
  control->diffGrid->Reposition();
  Show(control->biffSlider, btnDiffs.size() > kVisible);
  InitReward(store->TTOBDiff);
  // There are at least six buttons here, so the index stays within the list. With ten
  // difficulties, 9 and 10 take the fifth button from the end, and 6 to 8 the third from the end.
  if (btnDiffs.size() > kVisible && store->TTOBDiff > static_cast<int32>(kVisible))
    ScrollTo(btnDiffs[btnDiffs.size() - (store->TTOBDiff > count - 2 ? 5 : 3)]);
}

void TheTrialOfBraveRewardScreen::ScrollTo(Handle<ButtonAndTxt> button) {
  // Slider 0 gives the button's whole distance and 1 gives none. For a button at y -400 and a
  // value of 0.25 the offset is -300: the clip window goes to -300 and the panel to 300, so the
  // window keeps its place while the content moves.
  const float offset = (1 - control->biffSlider->Value()) * button->object->localPosition.y;
  control->diffPanel->clipOffset = {0, offset};
  control->diffPanel->object->localPosition = {0, -offset, 0};
}
void TheTrialOfBraveRewardScreen::OnScrollBar() {
  // The last button is the farthest, so the slider covers the whole list.
  if (!btnDiffs.empty()) ScrollTo(btnDiffs.back());
}

void TheTrialOfBraveRewardScreen::OnClickDiff(Handle<SceneObject> clicked) {
  auto chosen = clicked->Get<ButtonAndTxt>();
  if (!chosen || chosen->spTxt->object->ActiveSelf()) return;
  Click();
  for (size_t i = 0; i < btnDiffs.size(); i++) {
    Show(btnDiffs[i]->spTxt, btnDiffs[i] == chosen);
    // Buttons stand in order of difficulty, starting with 1, hence the index plus one.
    if (btnDiffs[i] == chosen) InitReward(static_cast<int32>(i) + 1);
  }
}

// ---- Layers

void TheTrialOfBraveRewardScreen::InitReward(int32 diff) {
  auto rows = DataManager::Instance()->GetTTOBWarriorDatasByDiff(diff, Store()->DifficultyMode());
  // Rows are added but never removed. If 12 were needed before and 8 are now, the last four are
  // hidden below.
  while (rewardItems.size() < rows.size())
    rewardItems.push_back(AddChild(control->rewardGrid->object, control->rewardItem));
  Show(control->rewardItem, false);
  for (size_t i = 0; i < rewardItems.size(); i++) {
    Show(rewardItems[i], i < rows.size());
    if (i < rows.size()) rewardItems[i]->UpdateReward(*rows[i]);
  }
  control->rewardGrid->Reposition();
  // A new difficulty starts at the top, wherever the list was before.
  if (auto list = control->rewardGrid->object->GetAbove<ScrollView>()) list->ResetPosition();
}

void TheTrialOfBraveRewardItem::UpdateReward(const Data::WarriorTrial& row) {
  constexpr size_t kMost = 3;
  auto store = Store();
  lbLayer->SetText(GetUIText("uiShowLayer", {DataManager::NumMultiLanguage(row.id())}));
  // The row may have shown another layer before, so its old icons go first.
  TransformExtension::DestroyImmediateAllChild(rewardGrid->object);
  // Only the difficulty of the current run can have passed layers. With order id 5, layers 1 to 4
  // are marked.
  const bool isPassed = row.diffcult() == store->TTOBDiff && row.id() < store->TheTrialOfBraveOrderID();
  const auto rewards = DataManager::Instance()->GetTTOBCurLevelAwardListByOrder(row.id(), store->TTOBDiff);
  for (size_t i = 0; i < std::min(kMost, rewards.size()); i++) {
    auto icon = ItemShowCompent::CopyItemShowCompent(rewards[i].itemId, rewards[i].itemNum, rewardGrid->object, true,
                                                     false, true);
    icon->SetIconScale(0.7f);
    if (!isPassed) continue;
    // The icon's background sprite serves as the mark, and the depth brings it forward.
    ItemShowCompent::SetItemIcon(icon->spBg, {"Atlas/$SkillLinkScreen/SoulcoreBagAtlas", "Pic_Gou"});
    icon->spBg->depth = 10;
  }
  rewardGrid->Reposition();
}
void TheTrialOfBraveRewardItem::Fields(FieldList& f) { f("lbLayer", lbLayer)("rewardGrid", rewardGrid); }

SCREEN(TheTrialOfBraveRewardScreen);
