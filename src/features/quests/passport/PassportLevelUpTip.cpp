/*
 * Fills a popup with the normal and the high rewards of a level-up and calls back once it is
 * confirmed. UpdateRewardDic empties and refills both grids through Fill and stores the callback,
 * which Confirm runs after hiding the popup. The manager passed in tells the level to name and
 * whether an edition is owned.
 */
#include "features/quests/passport/PassportLevelUpTip.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "ui/SmallWords.h"

void PassportLevelUpTip::UpdateRewardDic(const Map<int32, int32>& normal, const Map<int32, int32>& high,
                                         Shared<PassportInfoManager> passport, Action<> confirmed) {
  for (auto& panel : {panelNormal, panelHigh}) panel->clipOffset = {};
  panelNormal->object->localPosition = {466.2f, 50.9f, 0};
  panelHigh->object->localPosition = {466.2f, -58.4f, 0};
  Fill(gridNormalReward, normal, false);
  // Without an edition the high rewards still appear, but with a lock on their cells.
  Fill(gridHighReward, high, !passport->IsBuy());
  SetTxt(lbHighTip,
         GetUIText(passport->IsBuy() ? "UIPassportScreen_LevelUpHighUnlock" : "UIPassportScreen_LevelUpHighReward"));
  SetTxt(lbTip, GetUIText("UIPassportScreeb_LevelUpTip", {std::to_string(passport->CurrentLevel())}));
  confirmCallback = std::move(confirmed);
  BindClick(btnConfirm, On<&PassportLevelUpTip::Confirm>(this));
}

void PassportLevelUpTip::Fill(Handle<Grid> grid, const Map<int32, int32>& items, bool isLocked) {
  constexpr size_t kPlaces = 6;  // that are always to be seen
  constexpr float kScale = 1.55f;
  TransformExtension::DestroyAllChild(grid->object);
  auto add = [&] {
    auto cell = AddChild(grid->object, templateReward);
    cell->SetIconScale(kScale);
    return cell;
  };
  for (auto& [item, count] : items) {
    auto cell = add();
    cell->SetItemIcon(item, count);
    cell->BindClick();
    cell->SetLockState(isLocked);
  }
  // Empty places make up the rest: 4 items get 2 of them, 6 or more get none.
  for (size_t i = items.size(); i < kPlaces; i++) Show(add()->object->Find("SpEmpty"), true);
  grid->RepositionLater();
}

void PassportLevelUpTip::Confirm() {
  object->SetActive(false);
  // The member is emptied before the call, so a second click runs nothing, and a callback set
  // during the call is not wiped afterwards.
  if (confirmCallback) std::exchange(confirmCallback, nullptr)();
}

void PassportLevelUpTip::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("templateReward", templateReward)("panelNormal", panelNormal)("panelHigh", panelHigh);
  f("gridNormalReward", gridNormalReward)("gridHighReward", gridHighReward)("btnConfirm", btnConfirm);
  f("lbTip", lbTip)("lbHighTip", lbHighTip);
}
