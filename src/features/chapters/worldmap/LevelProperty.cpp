/*
 * Paints one entry in a list of levels, either a daily one through Init or a chapter's through
 * InitExtraLevel. Both start with Begin, which keeps the row and resets the state, and share the
 * code for rewards and selection. What is passed, open or selected is worked out from the store
 * and kept in flags for the getters. The flags are not updated by themselves: after the selection
 * in the store changes, RefreshSelect has to be called.
 */
#include "features/chapters/worldmap/LevelProperty.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TransformExtension.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "ui/SmallWords.h"

using Proto::CS::InstanceType;

static std::string NameOfMode(InstanceType type) { return GetUIText(TextKey(type)); }

void LevelProperty::Fields(FieldList& f) {
  f("selectPic", selectPic)("unSelectPic", unSelectPic)("compontPic", compontPic)("taskPic", taskPic, Optional);
  f("spLevelType", spLevelType)("intoBtn", intoBtn)("lbLevelName", lbLevelName)("lbLevelDiff", lbLevelDiff);
  f("lockPic", lockPic, Optional)("unlockPic", unlockPic, Optional)("lockDesc", lockDesc, Optional);
  f("dropGrid", dropGrid)("openEX", openEX, Optional)("exPic", exPic, Optional)("exEff", exEff, Optional);
}

bool LevelProperty::Begin(Ptr<Data::Instance> row) {
  InstData = row;
  // Without a row the callers stop here, and the entry keeps its old look and flags.
  if (!row) return false;
  object->name = "level" + std::to_string(row->id());
  // Cleared because the same entry may be filled again with another row.
  isUnLock = isComplont = isRedPoint = false;
  return true;
}

void LevelProperty::ShowEx() {
  // exPic and exEff are optional fields, so entries without openEX must not reach them.
  if (!openEX) return;
  SetAlpha(exPic, isSelect ? 1 : 0.2f);
  Show(exEff, isSelect);
}

// ---- Of the day

void LevelProperty::Init(Ptr<Data::Instance> row, Clicked clicked) {
  clickCallback = std::move(clicked);
  if (!Begin(row)) return;
  auto store = Store();
  const auto type = static_cast<InstanceType>(row->chapter_type());
  lbLevelName->SetText(NameOfMode(type));
  spLevelType->spriteName = DataManager::DailyLevelTypeToIconName.Or(type);
  lbLevelDiff->SetText(GetUIText("UIDailyLevel_DiffLevel", {"[c4a569]" + std::to_string(row->gradelimit()) + "[-]"}));
  isComplont = store->IsDailyLevelPass(type, row->diffcult());
  // Difficulty 1 has nothing before it. Difficulty 3 with an enter_level of 40 opens once
  // difficulty 2 is passed and the role has reached level 40.
  const bool isLowerPassed = row->diffcult() <= 1 || store->IsDailyLevelPass(type, row->diffcult() - 1);
  isUnLock = isLowerPassed && store->RoleBaseInfo->level() >= row->enter_level();
  isRedPoint = isUnLock && !isComplont;
  Show(lockPic, !isUnLock);
  Show(unlockPic, isUnLock);
  if (isUnLock) {
    Show(compontPic, isComplont);
    Show(taskPic, isRedPoint);
    ShowEx();
    SetReward();
    RefreshSelect();
  } else {
    lockReasons = LockReasons(isLowerPassed);
    SetTxt(lockDesc, lockReasons);
  }
  // Bound for locked entries too, so the callback has to check UnLocked() and can show
  // lockReasons.
  BindClick(intoBtn, On<&LevelProperty::ClickLevel>(this));
}

// Meant for a locked entry: if the lower difficulty is passed, the role's level is the only reason
// left. When both are missing, the lower difficulty comes first and the level goes on a second
// line.
std::string LevelProperty::LockReasons(bool isLowerPassed) const {
  const std::string level = GetUIText("UIDailyLevel_PreRoleLevel", {std::to_string(InstData->enter_level())});
  if (isLowerPassed) return level;
  auto lower = DataManager::Instance()->GetInstByIdByDiff(InstData->id(), InstData->diffcult() - 1);
  const std::string before =
      GetUIText("UIDailyLevel_PreInstance", {NameOfMode(static_cast<InstanceType>(InstData->chapter_type())),
                                             std::to_string(lower ? lower->gradelimit() : 0)});
  const bool isTooLow = Store()->RoleBaseInfo->level() < InstData->enter_level();
  return isTooLow ? before + "\n" + level : before;
}

void LevelProperty::ClickLevel(Handle<SceneObject> clicked) {
  auto store = Store();
  // A press on the entry already chosen does nothing, while a call with no object goes through to
  // the callback even then. Only Init sets that callback.
  if (clicked) {
    if (InstData->id() == store->InstEnterId() && InstData->diffcult() == store->DailyLevelDif) return;
    Click();
  }
  clickCallback(InstData, this);
}

// ---- Of a chapter

void LevelProperty::InitExtraLevel(Ptr<Data::Instance> row) {
  if (!Begin(row)) return;
  auto store = Store();
  const std::string text = GetUIText(row->lv_name());
  // The dash is put back in front of the second part, so this example becomes "1" and "-2 The
  // shore".
  if (const auto parts = Split(text, '-'); parts.size() > 1) {  // "1-2 The shore"
    lbLevelDiff->SetText(parts[0]);
    lbLevelName->SetText("-" + parts[1]);
  } else {
    // Takes the tens digit of the id: 1023 gives 23, then 2.
    lbLevelDiff->SetText(std::to_string(row->id() % 100 / 10));
    lbLevelName->SetText(text);
  }
  static const Map<int32, std::string> dicDiffToIconName = {{1, "Pic_Icon_XY"}, {2, "Pic_Icon_GH"}, {3, "Pic_Icon_ZH"}};
  // An unknown difficulty gets the icon of the first.
  spLevelType->spriteName = dicDiffToIconName.Or(row->diffcult(), "Pic_Icon_XY");
  isComplont = store->IsInstancePass(row->id(), row->diffcult());
  Show(compontPic, isComplont);
  ShowEx();
  SetReward();
  RefreshSelect();
}

void LevelProperty::RefreshSelect() {
  auto store = Store();
  // Both parts are compared, because one id exists in several difficulties. An entry without a row
  // is never selected.
  isSelect = InstData && InstData->id() == store->InstEnterId() && InstData->diffcult() == store->LevelDif();
  if (auto tint = intoBtn->Get<Sprite>()) tint->color = {1, 1, 1, isSelect ? 1 : 0.8f};
  Show(selectPic, isSelect);
  Show(unSelectPic, !isSelect);
}

void LevelProperty::SetReward() {
  constexpr size_t kMost = 3;
  TransformExtension::DestroyAllChild(dropGrid->object);
  auto items = CommonUtil::GetDorpItem(InstData->item_list());
  // Only the first three drops are shown, in the order of the list.
  if (items.size() > kMost) items.resize(kMost);
  // May be missing; the icons are then made without a scroll view.
  auto drag = Get<DragScroll>();
  for (auto& item : items)
    ItemShowCompent::CopyItemShowCompent(item.itemId, 0, dropGrid->object, drag ? drag->scrollView : nullptr, false)
        ->SetIconScale(0.4f);
  dropGrid->RepositionLater();
}
