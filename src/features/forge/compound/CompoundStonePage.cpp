/*
 * Lets the player pick a gem from lists by type, set how many to make and send the request.
 * ShowPage serves opening, choosing and refreshing alike: it reads the lists and amounts again,
 * then UpdateStoneInfos shows the details of mGemInfo. A click on a gem goes through
 * CompoundScreen::UpdateStoneInfo and comes back to ShowPage. The count is held by the input field
 * alone, and each change of it ends in UpdateCostGold, which decides which of three buttons is
 * seen.
 */
#include "features/forge/compound/CompoundStonePage.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "cs/cs_compound.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_compound_gem.pb.h"
#include "data/data_gem_stone.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Icons.h"
#include "features/forge/compound/CompoundScreen.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/send/Forge.h"
#include "net/web/WebReqBase.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using Proto::CS::EquipWashType;
using enum UISoundID;

namespace {

// Id of the item that is sent along while protection is switched on.
constexpr int32 kProtection = 1007;

int32 Owned(int32 item) { return Store()->GetRoleBagItemVoQtyByDataId(item); }
// Whole division: 7 owned at 3 apiece make 2. A recipe that asks for none counts as 0, which also
// avoids dividing by zero.
int32 PossibleCount(const Data::CompoundGem& gem) { return gem.item_num() ? Owned(gem.item_id()) / gem.item_num() : 0; }
void ShowIcon(int32 item, Handle<Sprite> sprite) {
  if (auto row = DataManager::Instance()->GetItemInfo(item)) ItemShowCompent::SetItemIcon(sprite, IconRes(*row));
}
std::string NameOfItem(int32 item) {
  auto row = DataManager::Instance()->GetItemInfo(item);
  return row ? GetUIText(row->name()) : "";
}

// Makes as many rows as wanted out of the template.
template <class Item>
void Resize(std::vector<Handle<Item>>& items, Handle<Item> copyFrom, size_t count) {
  // The template stays hidden and new rows are hung beside it, under the same parent. Existing
  // rows are reused, so a refresh doesn't lose which lists are open.
  Show(copyFrom, false);
  while (items.size() < count) items.push_back(AddChild(copyFrom->object->Parent(), copyFrom));
  while (items.size() > count) {
    Destroy(items.back()->object);
    items.pop_back();
  }
}

}  // namespace

// ---- The list

void CompoundScreenStoneSmallItem::UpdateInfo(Ptr<Data::CompoundGem> gem) {
  mGemInfo = gem;
  BindClick(btnItem, On<&CompoundScreenStoneSmallItem::OnClickGemItem>(this));
  lbName->SetText(GetUIText("uiCompoundLevel" + std::to_string(gem->level())));
  const int32 count = PossibleCount(*gem);
  lbNum->SetText(std::to_string(count));
  // A zero isn't shown at all.
  Show(lbNum, count > 0);
  ShowIcon(gem->id(), spGemIcon);
}
// UpdateInfo must have run before, since mGemInfo is read here. The page fills its rows before it
// marks the selection.
void CompoundScreenStoneSmallItem::SetSelectGemId(int32 gemId) { Show(spSelect, mGemInfo->id() == gemId); }
void CompoundScreenStoneSmallItem::OnClickGemItem() {
  SoundManager::PlayUISound(BtnNormalClick);
  if (auto screen = GameUIRoots::Get<CompoundScreen>()) screen->UpdateStoneInfo(mGemInfo);
}

void CompoundScreenStoneBigItem::Fields(FieldList& f) {
  f("lbItemName", lbItemName)("lbItemNameSelect", lbItemNameSelect)("goItemBg", goItemBg)("goSeletBg", goSeletBg);
  f("btnGemList", btnGemList)("playTween", playTween, Optional)("smallItem", smallItem);
}

void CompoundScreenStoneBigItem::UpdateInfo(int32 gemType) {
  BindClick(btnGemList, On<&CompoundScreenStoneBigItem::OnGemListClick>(this));
  auto data = DataManager::Instance();
  auto gems = data->GetCompoundGemsByType(gemType);
  // Gems above level 5 are left out of the list until the function is open. This happens before
  // Resize, so they get no row either.
  if (!data->IsFunctionOpen(FunctionType::BetterGemOpen))
    std::erase_if(gems, [](auto& gem) { return gem->level() > 5; });
  Resize(mLstGemItem, smallItem, gems.size());
  for (size_t i = 0; i < gems.size(); i++) mLstGemItem[i]->UpdateInfo(gems[i]);
  const std::string name =
      Replace(GetUIText("CompoundGemType" + std::to_string(gemType)), GetUIText("ItemUseType_15"), "");
  lbItemName->SetText(name);
  lbItemNameSelect->SetText(name);
}

// Runs on a click, but ShowPage also calls it once to open the first list.
void CompoundScreenStoneBigItem::OnGemListClick() {
  SoundManager::PlayUISound(BtnNormalClick);
  bGemListOpen = !bGemListOpen;
  Show(goSeletBg, bGemListOpen);
  Show(goItemBg, !bGemListOpen);
  if (playTween) playTween->Play(bGemListOpen);
  // Opening or closing changes the height of this entry, so the table around it has to place its
  // entries again.
  if (auto list = object->Parent()->Get<TableLayout>()) list->RepositionLater();
}

void CompoundScreenStoneBigItem::UpdateSelectId(int32 gemId) {
  for (auto& gem : mLstGemItem) gem->SetSelectGemId(gemId);
}

// ---- The page

void CompoundScreenStone::Fields(FieldList& f) {
  f("lbUseRune", lbUseRune)("tbLeftList", tbLeftList)("stoneBigItem", stoneBigItem)("lbStoneName", lbStoneName);
  f("lbCompoundCostGold", lbCompoundCostGold)("lbCompoundCostItem", lbCompoundCostItem);
  f("LbPropertyTitle", LbPropertyTitle)("LbPropertyValue", LbPropertyValue)("LbRandomShow", LbRandomShow);
  f("spStoneIcon", spStoneIcon)("spNeedItemIcon", spNeedItemIcon)("spRuneIcon", spRuneIcon);
  f("btnCompound", btnCompound)("btnNoMateral", btnNoMateral)("btnNoMoney", btnNoMoney)("btnLeft", btnLeft);
  f("btnRight", btnRight)("btnMax", btnMax)("btnUseRune", btnUseRune)("spUsingRuneSign", spUsingRuneSign);
  f("ipNum", ipNum)("lbRuneCount", lbRuneCount);
}

// Runs once, at the first ShowPage. The colour of the cost has to be taken here, before ShowLack
// first changes it.
void CompoundScreenStone::Bind() {
  BindClick(btnCompound, On<&CompoundScreenStone::OnClickCompound>(this));
  BindClick(btnLeft, On<&CompoundScreenStone::OnClickLeft>(this));
  BindClick(btnRight, On<&CompoundScreenStone::OnClickRight>(this));
  BindClick(btnMax, On<&CompoundScreenStone::OnClickMax>(this));
  BindClick(btnUseRune, On<&CompoundScreenStone::OnClickUseRune>(this));
  ipNum->onChange.Add(On<&CompoundScreenStone::OnInputChange>(this));
  originCostColor_ = lbCompoundCostGold->color;
  Show(spUsingRuneSign, false);
  ShowIcon(kProtection, spRuneIcon);
}

void CompoundScreenStone::ShowPage(Ptr<Data::CompoundGem> gem) {
  // Null means a refresh, which keeps the gem chosen so far.
  if (gem) mGemInfo = gem;
  // Reads and clears the flag in one step. ShowPage runs at each refresh, and binding again would
  // add OnInputChange to the field once more.
  const bool isFirst = std::exchange(bFirstOpen, false);
  if (isFirst) Bind();
  UpdateProtection();
  UpdateStoneItem();
  // The rows must exist before the first list can be opened, hence after UpdateStoneItem.
  if (isFirst && !mLstGemItem.empty()) mLstGemItem[0]->OnGemListClick();
  UpdateStoneInfos();
}

void CompoundScreenStone::UpdateStoneItem() {
  const auto types = DataManager::Instance()->GetCompoundGemTypes();
  Resize(mLstGemItem, stoneBigItem, types.size());
  for (size_t i = 0; i < types.size(); i++) mLstGemItem[i]->UpdateInfo(types[i]);
  tbLeftList->Reposition();
}

void CompoundScreenStone::UpdateStoneInfos() {
  auto data = DataManager::Instance();
  if (!mGemInfo) {
    const auto types = data->GetCompoundGemTypes();
    if (types.empty()) return;
    // Nothing has been chosen yet, so the first gem of the first type is taken.
    mGemInfo = data->GetCompoundGemsByType(types[0])[0];
  }
  auto& gem = *mGemInfo;
  lbStoneName->SetText(NameOfItem(gem.id()));
  LbRandomShow->SetText(std::to_string(gem.random_show()) + "%");
  if (auto stone = data->GetGemStoneInfo(gem.id())) {
    LbPropertyTitle->SetText(GetUIText(Ex::GetAttributeName(static_cast<EquipWashType>(stone->stat_type1()))));
    LbPropertyValue->SetText("+" + std::to_string(stone->stst_value1()));
  }
  const int32 owned = Owned(gem.item_id());
  // Needed comes before owned here: 3 needed with 7 owned reads "3/7". The equipment page has it
  // the other way round.
  lbCompoundCostItem->SetText(std::to_string(gem.item_num()) + "/" + std::to_string(owned));
  ShowLack(lbCompoundCostItem, owned < gem.item_num());
  ShowIcon(gem.id(), spStoneIcon);
  ShowIcon(gem.item_id(), spNeedItemIcon);
  mMaxNum = PossibleCount(gem);
  // Each refresh starts again from 1, or from 0 when the material isn't enough for a single gem.
  // mMaxNum has to be set before, as it bounds the input.
  SetCount(mMaxNum >= 1 ? 1 : 0);
  for (auto& kind : mLstGemItem) kind->UpdateSelectId(gem.id());
}

void CompoundScreenStone::UpdateCostGold() {
  if (!mGemInfo) return;
  mBCanCompound = Store()->RoleBaseInfo->gold() >= mGemInfo->cost_gold();
  lbCompoundCostGold->SetText(std::to_string(mGemInfo->cost_gold()));
  ShowLack(lbCompoundCostGold, !mBCanCompound, originCostColor_);
  // Exactly one of the three is shown. A count of 0 means lacking material, whatever the gold.
  // With a count of 2, the gold decides between making and lacking money.
  Show(btnCompound, Count() && mBCanCompound);
  Show(btnNoMoney, Count() && !mBCanCompound);
  Show(btnNoMateral, !Count());
}

// ---- How many

int32 CompoundScreenStone::Count() const { return Ex::ParseInt(ipNum->Value()); }
void CompoundScreenStone::SetCount(int32 count) {
  ipNum->SetValue(std::to_string(count));
  UpdateCostGold();
}
void CompoundScreenStone::OnInputChange() {
  // With mMaxNum 5 the range is 1 to 5, so 9 becomes 5 and 0 becomes 1. With mMaxNum 0 the lower
  // bound drops to 0 as well, because std::clamp needs it to be no greater than the upper one.
  const int32 count = std::clamp(Count(), std::min(mMaxNum, 1), mMaxNum);
  // Written only when it differs, so a change reported by SetValue finds nothing left to correct
  // and the calls come to an end.
  if (ipNum->Value() != std::to_string(count)) ipNum->SetValue(std::to_string(count));
  UpdateCostGold();
}
void CompoundScreenStone::OnClickLeft() {
  if (Count() <= 0) return;
  SoundManager::PlayUISound(BtnNormalClick);
  SetCount(Count() - 1);
}
void CompoundScreenStone::OnClickRight() {
  // At the maximum the click is ignored, without a sound.
  if (Count() >= mMaxNum) return;
  SoundManager::PlayUISound(BtnNormalClick);
  SetCount(Count() + 1);
}
void CompoundScreenStone::OnClickMax() {
  SoundManager::PlayUISound(BtnNormalClick);
  SetCount(mMaxNum);
}

// ---- Protection

void CompoundScreenStone::UpdateProtection() {
  const int32 count = Owned(kProtection);
  // With none in the bag the icon is blacked out and the amount left empty.
  spRuneIcon->color = count < 1 ? Color::black : Color::white;
  lbRuneCount->SetText(count < 1 ? "" : "x" + std::to_string(count));
}
void CompoundScreenStone::OnClickUseRune() {
  const bool hasOne = Owned(kProtection) >= 1;
  // With one in the bag each click flips the choice. With none it is always switched off, and the
  // player is told what is lacking.
  usingProtectionRune = hasOne && !usingProtectionRune;
  if (!hasOne) Refuse("uiCompoundLackMaterial", {DataManager::Instance()->GetItemName(kProtection)});
  Show(spUsingRuneSign, usingProtectionRune);
}

// The tests go from connection to gold to count, and the first that fails gives the message. They
// are made here again, apart from the choice of buttons in UpdateCostGold.
void CompoundScreenStone::OnClickCompound() {
  if (!WebReqBase::IsNetReachable()) return Refuse("uiSettingCDK_Error_9");
  if (!mBCanCompound) return Refuse("UICompoundGoldOrItemNotEnough");
  if (Count() <= 0) return Refuse("UICompoundCountNotEnough");
  SoundManager::PlayUISound(BtnNormalClick);
  // The last argument is 0 when no protection is to be used.
  CClientSendMessage::SendCompoundReq(Proto::CS::CM_Gem, mGemInfo->id(), Count(),
                                      usingProtectionRune ? kProtection : 0);
}
