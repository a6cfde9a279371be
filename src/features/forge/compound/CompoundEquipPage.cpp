/*
 * Finds equipment recipes by place of the body and level, and lets the chosen one be made if its
 * material suffices. The toggles write mSelectedPos or mSelectedLevel and call
 * UpdateShowEquipItems, which builds the list and chooses its first recipe. OnEquipSelected then
 * fills the panel and sets the button, and OnClickCompound sends the id. List, marks and button
 * all ask CanMake, so they follow one rule.
 */
#include "features/forge/compound/CompoundEquipPage.h"

#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_compound.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/data_compound_equip.pb.h"
#include "data/data_equip.pb.h"
#include "engine/physics/Collider.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/send/Forge.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

namespace {

// The first material of a recipe and how much of it the role has. All zeros mean that there is no
// recipe or no material.
struct Need {
  int32 id = 0, needed = 0, owned = 0;
};
Need NeedOf(int32 recipe) {
  const auto data = DataManager::Instance()->getCompoundEquipData(recipe);
  if (!data || data->Materials.empty()) return {};
  auto& material = data->Materials[0];
  return {material.id, material.Count, Store()->GetRoleBagItemNumByDataId(material.id)};
}
bool CanMake(int32 recipe) {
  const Need material = NeedOf(recipe);
  // The id must be tested too: an empty Need has 0 owned and 0 needed, which would pass as enough.
  return material.id && material.owned >= material.needed;
}
// Gives 0 for a recipe without a piece. Buttons stand for places from 1 on, so such a recipe
// appears under none of them.
int32 PlaceOf(const Data::CompoundEquip& recipe) {
  auto piece = DataManager::Instance()->GetEquipInfo(recipe.id());
  return piece ? piece->wear_pos() : 0;
}
// The first button, index 0, is place 1, and the eighth is place 8.
int32 PlaceOf(size_t button) { return static_cast<int32>(button) + 1; }

// Shows an icon that can't be clicked instead of the former one.
void ShowIcon(int32 id, Handle<SceneObject> parent) {
  // Without this the new icon would be added beside the former one.
  TransformExtension::DestroyAllChild(parent);
  ItemShowCompent::CopyItemShowCompent(id, 1, parent, false, false, true);
}

}  // namespace

void CompoundScreenEquipBigItem::UpdateInfo(const Data::CompoundEquip& recipe) {
  const Need material = NeedOf(recipe.id());
  ShowIcon(recipe.id(), tEquip);
  ShowIcon(material.id, tChip);
  if (auto piece = DataManager::Instance()->GetEquipInfo(recipe.id())) SetTxt(lbHp, piece->attribute1_score());
  SetTxt(lbChipProgress, std::to_string(material.owned) + "/" + std::to_string(material.needed));
}

void CompoundScreenEquip::Fields(FieldList& f) {
  f("tgEquipPos", tgEquipPos, 8)("spEquipPosMark", spEquipPosMark, 8)("grLevel", grLevel)("grEquip", grEquip);
  f("goLevel", goLevel)("goEquip", goEquip)("equipProperty", equipProperty)("btnCompound", btnCompound);
  f("colliderCompound", colliderCompound);
}

void CompoundScreenEquip::ShowPage() {
  if (mEquipLevelList.empty()) InitPosAndLevelOptions();
  if (mEquipLevelList.empty()) return;
  // The toggles do the work through their handlers. While mSelectedPos is still 0 the level alone
  // builds nothing, and the list comes with the place.
  mEquipLevelList[0]->tgLevel->SetValue(true);
  tgEquipPos[0]->SetValue(true);
}

// Meant to run once, before the first list: it adds handlers to toggles that live as long as the
// page. An empty mEquipLevelList tells ShowPage that this is still to be done.
void CompoundScreenEquip::InitPosAndLevelOptions() {
  BindClick(btnCompound, On<&CompoundScreenEquip::OnClickCompound>(this));
  Show(goLevel, false);
  Show(goEquip, false);
  for (size_t i = 0; i < tgEquipPos.size(); i++)
    tgEquipPos[i]->onChange.Add(Action<>(this, [this, i] {
      // A toggle also reports being switched off. Without this test the place being left could
      // overwrite the new one.
      if (!tgEquipPos[i]->Value()) return;
      mSelectedPos = PlaceOf(i);
      UpdateShowEquipItems();
    }));
  for (int32 level : DataManager::Instance()->CompoundEquipLevelList()) {
    auto entry = AddChild(grLevel->object, goLevel);
    entry->CompoundEquipLevel = level;
    entry->lbLevel->SetText(GetUIText("uiShowLevel", {std::to_string(level)}));
    // The entry is captured by value, because the handler runs long after the loop has ended.
    entry->tgLevel->onChange.Add(Action<>(this, [this, entry] {
      if (!entry->tgLevel->Value()) return;
      mSelectedLevel = entry->CompoundEquipLevel;
      UpdateShowEquipItems();
    }));
    mEquipLevelList.push_back(entry);
  }
  grLevel->Reposition();
}

void CompoundScreenEquip::UpdateShowEquipItems() {
  // Zero means not chosen yet, and both are needed to filter.
  if (!mSelectedPos || !mSelectedLevel) return;
  for (auto& entry : mEquipItemList) DestroyNow(entry->object);
  mEquipItemList.clear();
  Ptr<Data::CompoundEquip> first;
  for (auto recipe : DataManager::Instance()->CompoundEquipList()) {
    if (recipe->require_level() != mSelectedLevel || PlaceOf(*recipe) != mSelectedPos) continue;
    auto entry = AddChild(grEquip->object, goEquip);
    BindClick(entry->btnSelect, {this, [this, recipe] { OnEquipSelected(recipe); }});
    ShowIcon(recipe->id(), entry->tParent);
    Show(entry->goEff, CanMake(recipe->id()));
    mEquipItemList.push_back(entry);
    if (!first) first = recipe;
  }
  grEquip->Reposition();
  Show(equipProperty, first != nullptr);
  colliderCompound->SetEnabled(false);  // until there is one to make
  if (first) {
    OnEquipSelected(first);
    mEquipItemList[0]->tgItem->SetValue(true);
  }
  // The marks on the places depend on the selected level, so they are renewed with each list.
  UpdatePosAndLevelMark();
}

// Marks the places and levels at which something can be made.
void CompoundScreenEquip::UpdatePosAndLevelMark() {
  for (auto& mark : spEquipPosMark) Show(mark, false);
  for (auto& level : mEquipLevelList) Show(level->spMark, false);
  for (auto recipe : DataManager::Instance()->CompoundEquipList()) {
    if (!CanMake(recipe->id())) continue;
    // Places are marked for the selected level only, levels for any place. With level 20 selected,
    // a recipe of level 30 that can be made marks level 30 but no place.
    for (size_t i = 0; i < spEquipPosMark.size(); i++)
      if (recipe->require_level() == mSelectedLevel && PlaceOf(i) == PlaceOf(*recipe)) Show(spEquipPosMark[i], true);
    for (auto& level : mEquipLevelList)
      if (level->CompoundEquipLevel == recipe->require_level()) Show(level->spMark, true);
  }
}

void CompoundScreenEquip::OnEquipSelected(Ptr<Data::CompoundEquip> recipe) {
  mCurOptEquip = recipe;
  equipProperty->UpdateInfo(*recipe);
  colliderCompound->SetEnabled(CanMake(recipe->id()));
}

void CompoundScreenEquip::OnClickCompound() {
  // The material is already covered by the collider, but the bag may have filled up since, so it
  // is tested at the click.
  if (Store()->IsBagFull()) return Refuse("EcItemBagFull");
  CClientSendMessage::SendCompoundReq(Proto::CS::CM_Equip, mCurOptEquip->id());
}

// The list stays, and the selection with it. Marks, amounts and button are read again, because
// making a piece uses up material.
void CompoundScreenEquip::UpdateEquipCompoundRes(int32 compoundId) {
  UpdatePosAndLevelMark();
  if (mCurOptEquip) OnEquipSelected(mCurOptEquip);
}
