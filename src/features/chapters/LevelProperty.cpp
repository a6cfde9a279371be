/*
 * Fills one entry of a level list from its row: name, number, difficulty icon, passed mark,
 * rewards and selection. InitExtraLevel does this once, while RefreshSelect can be repeated
 * whenever the store's chosen level changes.
 */
#include "features/chapters/LevelProperty.h"

#include "app/AppGlobal.h"
#include "core/common/Parsing.h"
#include "data/DataManager.h"
#include "data/data_instance.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

void LevelProperty::Fields(FieldList& f) {
  f("selectPic", selectPic)("unSelectPic", unSelectPic)("compontPic", compontPic)("spLevelType", spLevelType);
  f("intoBtn", intoBtn)("lbLevelName", lbLevelName)("lbLevelDiff", lbLevelDiff)("dropGrid", dropGrid);
}

void LevelProperty::InitExtraLevel(Ptr<Data::Instance> row) {
  InstData = row;
  if (!row) return;
  auto store = AppGlobal::NetData();
  object->name = "level" + std::to_string(row->id());
  const std::string text = DataManager::GetLanguageText(row->lv_name());
  // Split takes the dash away, so it is put back: the example gives "1" and "-2 The shore".
  if (const auto parts = Split(text, '-'); parts.size() > 1) {  // "1-2 The shore"
    lbLevelDiff->SetText(parts[0]);
    lbLevelName->SetText("-" + parts[1]);
  } else {
    // The tens digit of the id stands in: 1023 gives 23, then 2.
    lbLevelDiff->SetText(std::to_string(row->id() % 100 / 10));
    lbLevelName->SetText(text);
  }
  static const Map<int32, std::string> icons = {{1, "Pic_Icon_XY"}, {2, "Pic_Icon_GH"}, {3, "Pic_Icon_ZH"}};
  auto* icon = icons.Find(store->LevelDif());
  spLevelType->spriteName = icon ? *icon : "Pic_Icon_XY";
  Show(compontPic, store->IsInstancePass(row->id(), store->LevelDif()));
  SetReward();
  RefreshSelect();
}

// Id and difficulty both have to match the store. Without a row the entry shows as not selected.
void LevelProperty::RefreshSelect() {
  auto store = AppGlobal::NetData();
  const bool isSelected =
      InstData && InstData->id() == store->InstEnterId() && InstData->diffcult() == store->LevelDif();
  Show(selectPic, isSelected);
  Show(unSelectPic, !isSelected);
}

void LevelProperty::SetReward() {
  constexpr size_t kMost = 3;
  auto items = CommonUtil::GetDorpItem(InstData->item_list());
  // Only ever shortens: resizing a list of two to three would add an empty item.
  if (items.size() > kMost) items.resize(kMost);
  ItemShowCompent::ShowItemsGain(dropGrid, items, 0.4f);
}
