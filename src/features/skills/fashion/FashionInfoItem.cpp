/*
 * Fills one cell of the wardrobe list with a fashion, and a row with three such cells. Init hides
 * the marks and then takes one of two ways: an owned fashion shows its name, whether it is worn
 * and whether it is still unseen, while any other goes through ShowPrice. Icons arrive later by
 * callback, when the cell may already hold another fashion. A click only sends a message; the cell
 * doesn't mark itself as selected.
 */
#include "features/skills/fashion/FashionInfoItem.h"

#include "com/com_item.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_fashion_info.pb.h"
#include "data/rows/Fashions.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "ui/SmallWords.h"

namespace {

std::string Coloured(const std::string& color, const std::string& text) { return "[" + color + "]" + text + "[-]"; }

const char* FrameOf(int32 quality) {
  return quality == 1 ? "Clothe_PinZhiFrame_Zi" : quality == 2 || quality == 3 ? "Clothe_PinZhiFrame_Cheng" : "";
}

// Weapons have a folder for each hero.
std::string IconFolder(const Data::FashionInfo& row) {
  const std::string folder = "Prefab/UI/$FashionScreen/$FashionIcon/";
  if (row.fashion_type() != Proto::Com::FT_Weapon) return folder;
  // The first of these jobs that may wear the weapon decides, and 1003 and 1004 share a folder. If
  // none may, the folder is empty.
  for (auto [job, name] : {std::pair(1003, "$hl/"), {1004, "$hl/"}, {1006, "$yst/"}, {1009, "$kas/"}})
    if (IsAbleWear(row, job, 0)) return folder + name;
  return "";
}

}  // namespace

void FashionInfoItem::Fields(FieldList& f) {
  f("txIcon", txIcon)("lbFashionName", lbFashionName)("btnSelect", btnSelect)("goSelect", goSelect);
  f("spPrice", spPrice)("lbPrice", lbPrice)("spQuality", spQuality)("goPrice", goPrice)("goEquip", goEquip);
  f("goLock", goLock)("goRedPoint", goRedPoint);
}

void FashionInfoItem::Init(Shared<FashionInfo> fashionInfo) {
  info = fashionInfo;
  // A cell can be filled again, so what an earlier fashion left switched on has to go before the
  // first return.
  for (auto& mark : {goPrice, goLock, goEquip, goRedPoint, goSelect}) Show(mark, false);
  Show(lbFashionName, false);
  if (!info) return;

  BindClick(btnSelect, On<&FashionInfoItem::OnClickBtnSelect>(this));
  ShowIcon();
  auto& row = *info->data;
  lbFashionName->SetText(Coloured(info->GetTextColor(), GetUIText(row.fashion_name())));
  spQuality->spriteName = FrameOf(row.fashion_quality());
  if (!info->IsHave()) return ShowPrice();
  auto store = Store();
  // The value tells whether the fashion has been seen: false lights the point, while true or no
  // entry leaves it dark.
  auto* isSeen = store->FashionInfo()->NewFashionDic().Find(row.fashion_id());
  SetRedPoint(isSeen && !*isSeen);
  Show(goEquip, IsCurrentStateWear(*info->info, FashionInfoManager::Wearer(), 0));
  Show(lbFashionName, true);
}

void FashionInfoItem::ShowIcon() {
  if (info->data->fashion_icon().empty()) return;
  // Remembers which fashion the picture was asked for. If Init has changed info before it comes,
  // the picture belongs to another fashion and is dropped.
  auto loaded = [this, asked = info](Shared<ResLoadParams>, Handle<Object> picture) {
    if (picture && asked == info) txIcon->mainTexture = picture.As<Texture>();
  };
  ResourceManager::Instance()->LoadTexture(IconFolder(*info->data) + info->data->fashion_icon() + ".png",
                                           ResLoadDelegate(this, loaded));
}

// What unlocks it, and how much of that the role has; another player's wardrobe shows the name instead.
void FashionInfoItem::ShowPrice() {
  auto store = Store();
  const auto price = info->Price();
  // Only the first item of the price counts. Without a price both numbers are 0, which passes as
  // enough.
  const int32 have = info->ConsumeBagCount(), need = price.empty() ? 0 : price.begin()->value;
  const bool isEnough = have >= need;
  const std::string color = info->GetTextColor();
  const std::string style = std::to_string(store->OnlyJobId());
  SetRedPoint(info->isShowSelf && isEnough && info->data->job_limit().find(style) != std::string::npos);
  Show(lbFashionName, !info->isShowSelf);
  if (!info->isShowSelf) return;
  // The first number stops at what is needed: with 8 of 5 it reads 5/5; with 3 of 5 it reads 3/5,
  // and the 3 carries the warning tag.
  lbPrice->SetText((isEnough ? Coloured(color, std::to_string(need)) : kWarningTag + std::to_string(have) + "[-]") +
                   Coloured(color, "/" + std::to_string(need)));
  if (!price.empty()) ItemShowCompent::SetItemIconByItemId(spPrice, price.begin()->key);
  Show(goPrice, true);
  Show(goLock, true);
}

void FashionInfoItem::SetSelect(bool isSelect) { Show(goSelect, isSelect); }
void FashionInfoItem::SetRedPoint(bool isShow) { Show(goRedPoint, isShow); }

void FashionInfoItem::OnClickBtnSelect() {
  Click();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Fashion_Select, 0, Handle<FashionInfoItem>(this));
}

void FashionInfoItemRow::UpdateRowInfo(const std::vector<Shared<FashionInfo>>& infoList) {
  object->SetActive(!infoList.empty());
  if (itemList.size() != rowLimit) return;
  // Cells beyond the end of infoList are cleared and hidden; entries beyond the third are not
  // shown.
  for (size_t i = 0; i < rowLimit; i++) {
    const bool isThere = i < infoList.size();
    itemList[i]->Init(isThere ? infoList[i] : nullptr);
    if (isThere) itemList[i]->object->name = "fashionInfoItem" + std::to_string(infoList[i]->DataId());
    Show(itemList[i], isThere);
  }
}
