/*
 * Shows one way to bind the account with its rewards, bright while binding is possible and faded
 * otherwise. Init decides this from the time of the last binding and passes it on to ShowRewards.
 * A tap only sends a message with the type; the binding itself is left to whoever listens.
 */
#include "features/activities/events/AccountBindItem.h"

#include "account/ProxyUser.h"
#include "battle/flow/SceneDropingManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_item.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/LoginDays.h"
#include "features/items/ItemShowCompent.h"
#include "ui/SmallWords.h"

static constexpr Color kName{0xf8 / 255.0f, 0xe6 / 255.0f, 0xbf / 255.0f, 1};

bool AccountBindItem::IsAbleBind(int64 boundAt) {
  // Whole days are compared, so 30 days and 23 hours still count as 30 and the 31st day must be
  // full.
  return boundAt == 0 || (ProxyUser::Instance()->ServerTime() - boundAt) / 86400 > 30;
}

void AccountBindItem::Init(int64 boundAt) {
  const bool able = IsAbleBind(boundAt);
  ShowRewards(able);
  Show(goMask, !able);
  Show(goRedPoint, false);
  lbItemName->color = able ? kName : LoginDays::kFaded;
  // Any type other than Phone is treated as mail, here and for the rewards.
  const std::string key = bindType == Phone ? "UIEventScreen_PhoneBind" : "UIEventScreen_MailBind";
  lbItemName->SetText(GetUIText(able ? key : key + "Finish"));
  // The state is captured as it is now, so Init has to run again after a binding for taps to
  // follow it.
  BindClick(btnSelect, [able, type = bindType](auto) {
    if (able) MessageDispatcher<UIMsg>::SendMessage(UIMsg::Activity_AccountBind, 0, type);
  });
}

void AccountBindItem::ShowRewards(bool able) {
  const auto type = bindType == Phone ? GlobalType::AccountBindPhoneReward : GlobalType::AccountBindMailReward;
  auto tables = DataManager::Instance();
  const auto items = SceneDropingManager::DropItemByGroup(Ex::ParseInt(tables->GetGlobalValue(type, "")));
  for (size_t i = 0; i < goRewardItem.size(); i++) {
    auto icon = goRewardItem[i];
    // Icons beyond the rewards, and those whose item has no row, are hidden.
    auto row = i < items.size() ? tables->GetItemInfo(items[i].Id()) : nullptr;
    Show(icon, row != nullptr);
    if (!row) continue;
    auto count = icon->object->Find("LbCount")->Get<Label>();
    count->SetText(std::to_string(items[i].Count));
    count->color = able ? Color::white : LoginDays::kFaded;
    // The item's picture appears twice, on the icon and beside the count, and both are darkened
    // alike.
    for (auto& sprite : {icon, count->object->Find("SpReward")->Get<Sprite>()}) {
      ItemShowCompent::SetItemIcon(sprite, IconRes(*row));
      sprite->color = able ? Color::white : Color::black;
    }
  }
}

void AccountBindItem::Fields(FieldList& f) {
  f("bindType", bindType)("lbItemName", lbItemName)("btnSelect", btnSelect)("goMask", goMask);
  f("goRedPoint", goRedPoint, Optional)("goRewardItem", goRewardItem);
}
