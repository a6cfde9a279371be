/*
 * Fills a dialog for using up part of a stack, follows the count the player picks and sends the
 * request. InitItemId stores the item and takes the stack's size as inputMax; the buttons and the
 * field change the count; UseItem reads the field and either refuses or sends. MarkUse runs after
 * a new item, a change of the field or a change of option, so that the look of the use button
 * follows the state. InitItem and InitGift fill the small cell alone and leave itemVoCache as it
 * was, so UseItem needs an earlier InitItemId.
 */
#include "ui/dialogs/CommonUseItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_item.pb.h"
#include "data/data_optional.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "ui/DropItemInfo.h"
#include "ui/GiftCell.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/CountField.h"
#include "ui/widgets/MainButton.h"

enum ItemEffect : int32 { Energy = 14, ChoiceGift = 18 };

// The limit is a text in the global table, with "0" as the fallback; with that, an energy of 0
// already counts as full.
static bool HasFullEnergy() {
  const std::string most = DataManager::Instance()->GetGlobalValue(GlobalType::PowerLimit, "0");
  return Store()->GetRoleEnergyCurrent() >= Ex::ParseInt(most);
}

// Starts again at one, so that the count of the last visit doesn't carry over. It also empties the
// stack number, so InitItemId has to come after enabling, or the number it writes is lost.
void CommonUseItem::OnEnable() {
  SetAmount(1);
  labGoodNumber->SetText("");
}

void CommonUseItem::InitItemId(Shared<RoleBagItemVo> itemVo) {
  itemVoCache = itemVo;
  // The size of the stack at this moment. It bounds the count and is also what IsOutdated compares
  // with later.
  inputMax = itemVo->iInfo->overlap_count();
  auto& row = *itemVo->iData;
  ItemShowCompent::SetItemIcon(sprCurencyIcon, IconRes(row));
  SetTxt(lbName, GetUIText(row.name()));
  labGoodNumber->SetText(std::to_string(inputMax));
  const bool isGift = row.effect_type() == ChoiceGift;
  leftLabel->SetText(GetUIText(isGift ? "UIBuyItem_GiftTitle" : "UIBuyItem_ItemTitle"));
  lbYesText->SetText(GetUIText(row.effect_type() == Energy ? "uiBagBtnUse" : "uiBagBtnUnpack"));
  Show(labShopDescParent, !isGift);
  Show(itemGrid, isGift);
  if (isGift)
    ShowOptions(row.id());
  else
    labShopDesc->SetText(GetUIText(row.basedesc().empty() ? row.desc() : row.basedesc()));
  // Comes last because it reads itemVoCache and the toggles that ShowOptions has just reset.
  MarkUse();
}

bool CommonUseItem::IsOutdated() const {
  // Opened with 5 and now 7 or 3 in the bag: outdated. Before an item has been set the answer is
  // false.
  return itemVoCache && Store()->GetRoleBagItemVoQtyByDataId(itemVoCache->iData->id()) != inputMax;
}

void CommonUseItem::ShowOptions(int32 gift) {
  auto tables = DataManager::Instance();
  itemOpts.clear();
  for (auto& option : tables->GetGiftByID(gift)) itemOpts.push_back(option);
  // Cells are kept and reused. Three options take itemPrefab and two copies; a later gift with
  // five adds two more, and one with two hides the other three. The toggle's handler is added when
  // a cell joins the list, so reuse doesn't add it twice.
  while (itemShowList.size() < itemOpts.size()) {
    itemShowList.push_back(itemShowList.empty() ? itemPrefab : AddChild(itemGrid->object, itemPrefab));
    if (auto toggle = itemShowList.back()->Get<Toggle>()) toggle->onChange.Add(On<&CommonUseItem::MarkUse>(this));
  }
  for (size_t i = 0; i < itemShowList.size(); i++) {
    auto cell = itemShowList[i];
    cell->SetActive(i < itemOpts.size());
    if (i >= itemOpts.size()) continue;
    // Clears what was ticked for an earlier gift, which would otherwise count as a choice in this
    // one.
    if (auto toggle = cell->Get<Toggle>()) toggle->SetValue(false);
    const int32 quality = ShowGiftItem(cell, itemOpts[i]->itemid());
    const Color color = tables->GetColorByItemQuality(static_cast<ItemOREquipQuality>(quality));
    if (auto name = cell->Find("name")) name->Get<Label>()->color = color;
    if (auto num = cell->Find("num")) {
      num->Get<Label>()->SetText("x" + std::to_string(itemOpts[i]->itemnum()));
      num->Get<Label>()->color = color;
    }
  }
  itemGrid->Reposition();
  itemScroll->ResetPosition();
}

void CommonUseItem::SetAmount(int32 amount) {
  useAmount = amount;
  btnNum->SetValue(std::to_string(amount));
}

void CommonUseItem::OnBtnNumChange() {
  // KeepCount gets the field first and the count is read afterwards, so useAmount follows whatever
  // text it leaves there.
  KeepCount(*btnNum, inputMax);
  useAmount = Ex::ParseInt(btnNum->Value());
  MarkUse();
}

// Golden where it wouldn't only refuse.
void CommonUseItem::MarkUse() {
  const int32 effect = itemVoCache ? itemVoCache->iData->effect_type() : 0;
  // The same two conditions under which UseItem refuses; a change to one place belongs in the
  // other too.
  const bool isRefused = (effect == Energy && HasFullEnergy()) || (effect == ChoiceGift && !Chosen());
  MarkMain(btnUse, Amount() > 0 && !isRefused);
}

int32 CommonUseItem::Amount() const { return Ex::ParseInt(btnNum->Value(), 1); }  // an empty field means one

// Of a gift with a choice; absent before there is one.
Ptr<Data::Optional> CommonUseItem::Chosen() const {
  // Stops at the number of options, not of cells: hidden cells left from a longer gift aren't
  // reset and may still be ticked. Among several ticked ones the first wins.
  for (size_t i = 0; i < itemOpts.size(); i++) {
    auto toggle = itemShowList[i]->Get<Toggle>();
    if (toggle && toggle->Value()) return itemOpts[i];
  }
  return nullptr;
}

// Checks run from the cheapest refusal on: a count below 1 gives just a sound, full energy a
// message. Ordinary items are sent with their own id, a gift with the id of the chosen option. The
// dialog isn't closed here.
void CommonUseItem::UseItem() {
  const int32 amount = Amount(), effect = itemVoCache->iData->effect_type();
  if (amount < 1) return SoundManager::PlayUISound(UISoundID::NoClick);
  if (effect == Energy && HasFullEnergy()) return Refuse("uiBuyStaminaMaxStamina");
  if (effect != ChoiceGift) return CClientSendMessage::SendItemUseGeneralReq(itemVoCache->iData->id(), amount);
  if (auto chosen = Chosen()) return CClientSendMessage::SendItemChoiceGiftReq(chosen->id(), amount);
  Refuse("PushTipSelectProps");
}

void CommonUseItem::InitItem(int32 itemId) {
  object->SetActive(true);
  auto row = DataManager::Instance()->GetItemInfo(itemId);
  if (!row) return;
  icon->UpdateIconSprite(IconRes(*row).atlas, IconRes(*row).sprite);
  icon->itemName->SetText(GetUIText(row->name()));
  icon->itemSprite->SetWidth(100);
}
void CommonUseItem::InitGift(const std::string& giftName) {
  object->SetActive(true);
  icon->UpdateEquipSprite("Atlas/$UICommon/KyvUICommon", "Icon_MailGift");
  icon->itemName->SetText(GetUIText(giftName));
  icon->itemSprite->SetWidth(100);
}

void CommonUseItem::ClosePanel(Handle<SceneObject> clicked) {
  // Code that closes the panel passes nothing and stays silent; a press on sprBack passes the
  // object and is heard.
  if (clicked) SoundManager::PlayUISound(UISoundID::BtnBack);
  object->SetActive(false);
}

void CommonUseItem::Start() {
  auto click = [](Handle<Component> button, Action<> then) {
    BindClick(button, [then](auto) {
      Click();
      then();
    });
  };
  // The steps stop at the bounds: with a stack of 5, plus at 5 leaves 5, and minus at 1 leaves 1.
  // SetAmount runs even then and writes useAmount into the field again.
  click(btnAdd, [this] { SetAmount(useAmount < inputMax ? useAmount + 1 : useAmount); });
  click(btnDel, [this] { SetAmount(useAmount < 2 ? useAmount : useAmount - 1); });
  click(btnMax, [this] { SetAmount(inputMax); });
  click(btnOne, [this] { SetAmount(1); });
  BindClick(btnUse, On<&CommonUseItem::UseItem>(this));
  BindClick(sprBack, On<&CommonUseItem::ClosePanel>(this));
  btnNum->onChange.Add(On<&CommonUseItem::OnBtnNumChange>(this));
  OnBtnNumChange();  // the first count stands there already
}

void CommonUseItem::Fields(FieldList& f) {
  f("sprCurencyIcon", sprCurencyIcon)("labGoodNumber", labGoodNumber)("icon", icon, Optional)("btnAdd", btnAdd);
  f("btnDel", btnDel)("btnMax", btnMax)("btnOne", btnOne)("btnUse", btnUse)("lbYesText", lbYesText);
  f("btnNum", btnNum)("sprBack", sprBack)("leftLabel", leftLabel)("labShopDescParent", labShopDescParent);
  f("labShopDesc", labShopDesc)("itemGrid", itemGrid)("itemScroll", itemScroll)("itemPrefab", itemPrefab);
  f("lbName", lbName, Optional);
}
