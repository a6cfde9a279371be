/*
 * Shows a login event as a row of day cells that can be claimed singly or all at once. The static
 * info is the source for everything here and is only read, so a claim shows up in the cells once
 * info itself has been updated. ClaimableDays holds the rule that both the cells and the buttons
 * follow. A countdown runs beside this on a shared timer host.
 */
#include "features/activities/events/EventPageLoginTimeLimit.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "content/LoadImageController.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TimerBehaviour.h"
#include "core/events/DayMsg.h"
#include "cs/cs_activity.pb.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/LoginDays.h"
#include "features/items/ItemShowCompent.h"
#include "features/settings/GameSystemSetting.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using Bus = MessageDispatcher<UIMsg>;
using Days = MessageDispatcher<DayMsg>;

static bool IsOn() {
  auto& info = EventPageLoginTimeLimit::info;
  const auto now = static_cast<uint64>(ProxyUser::Instance()->ServerTime());
  // The start belongs to the event, the end does not: from 100 to 200, second 100 counts and
  // second 200 no longer does.
  return info && info->start_date() <= now && now < info->end_date();
}
std::vector<int32> EventPageLoginTimeLimit::ClaimableDays() {
  std::vector<int32> days;
  if (!IsOn()) return days;
  // Earlier days stay open until claimed: with 3 logins and day 1 claimed, the result is 2 and 3.
  for (auto& entry : info->reward_list())
    if (!entry.is_get() && entry.day() <= info->daily_login_count()) days.push_back(entry.day());
  return days;
}

bool EventPageLoginTimeLimit::isEventEnable() { return IsOn(); }
// Reads info without a check. isEventEnable is true only when info is there, so it has to be asked
// first.
std::string EventPageLoginTimeLimit::GetEventTitle() { return GetUIText(info->title()); }

void EventPageLoginTimeLimit::EventInitialize() {
  Bus::AddListener(UIMsg::Activity_LoginTimeLimitReward,
                   On<&EventPageLoginTimeLimit::OnMsgActivityLoginTimeLimitReward>(this));
  BindClick(btnGetAll, On<&EventPageLoginTimeLimit::OnClickBtnGetAll>(this));
  Days::AddListener(DayMsg::NewDay, On<&EventPageLoginTimeLimit::ShowDays>(this));
  Init();
}

void EventPageLoginTimeLimit::Init() {
  // Cells and entries are paired by position, so with differing counts the page is left as it is.
  if (!info || info->reward_list_size() != static_cast<int32>(itemList.size())) return;
  LoadImg();
  lbRule->SetText(GetUIText(info->rule_des()));
  // It goes on while the page is hidden, and ends with its label.
  TimerBehaviour::Instance()->StartRoutine(
      StartTimeCounter(lbTimeCounter, static_cast<int64>(info->end_date()) - ProxyUser::Instance()->ServerTime()));
  ShowDays();
  SpreadBackground(txBg, nullptr, 1.333333f);
}

void EventPageLoginTimeLimit::ShowDays() {
  // Tested again because a new day calls this directly, without Init, and info may have been
  // replaced since.
  if (!info || info->reward_list_size() != static_cast<int32>(itemList.size())) return;
  for (int32 i = 0; i < info->reward_list_size(); i++)
    InitItem(*itemList[static_cast<size_t>(i)], info->reward_list(i));
  UpdateBtn();
  SetRedPoint(RedPointManager::Instance()->HaveLoginTimeLimitReward);
}

void EventPageLoginTimeLimit::LoadImg() {
  std::string address = info->bg_path();
  if (address.empty()) return;
  // The path is given for the Chinese picture. With a setting other than 0, "bg_cn.png" becomes
  // "bg_en.png"; a path without that ending part is used unchanged.
  if (AppGlobal::GameSetting()->GetSetting(GameSystemSetting::WordsLanguage) != 0)
    address = Replace(address, "_cn.png", "_en.png");
  // Kept in a member because the callback reads the texture from it, which may be after this
  // method has returned.
  picture_ = std::make_shared<LoadImageController>();
  picture_->LoadImage(address, "", address, Action<>(this, [this] { txBg->mainTexture = picture_->Texture; }));
}

Routine EventPageLoginTimeLimit::StartTimeCounter(Handle<Label> label, int64 remaining) {
  // The end is fixed once and the rest is measured against the server's time on each turn, so late
  // wake-ups don't add up. With 90 s left at 1000 the end is 1090, and a turn at 1003 shows 87 s.
  const int64 end = ProxyUser::Instance()->ServerTime() + remaining;
  while ((remaining = end - ProxyUser::Instance()->ServerTime()) > 0 && label) {
    label->SetText(GetUIText("uiSevenDayCountDown", {Ex::FormatTimeStrWithDays(remaining)}));
    AWAIT(Seconds(1));
  }
  // The loop also ends when the label is gone, hence the second test.
  if (label) label->SetText(GetUIText("uiSevenDayCountDownOver"));
}

void EventPageLoginTimeLimit::InitItem(ItemShowCompent& cell, const Proto::CS::DailyRewardInfo& entry) {
  const int32 day = entry.day();
  cell.object->name = std::to_string(day);
  // The cell has room for one reward, the first; an entry without rewards keeps the icon it had.
  if (entry.rewards_size() > 0) LoginDays::SetIcon(cell, entry.rewards(0).key(), entry.rewards(0).value());
  auto caption = cell.object->Find("LbDay")->Get<Label>();
  LoginDays::SetCaption(caption, day);
  // Three states: claimed cells are dimmed, claimable ones send a request for their own day, and
  // the rest get the cell's default click. Once the event is over, unclaimed days fall into the
  // last group, since ClaimableDays is then empty.
  if (entry.is_get()) {
    LoginDays::ShowClaimed(cell);
    Show(cell.object->Find("FinalEff"), false);
    cell.spIcon->color = Color::black;
    cell.lbItemNum->color = caption->color = LoginDays::kFaded;
  } else if (Has(ClaimableDays(), day)) {
    BindClick(cell.btnIcon,
              [day](auto) { CClientSendMessage::SendActivityLoginTimeLimitRewardReq(info->activity_id(), {day}); });
  } else {
    cell.BindClick();
  }
}

void EventPageLoginTimeLimit::UpdateBtn() {
  // The two buttons replace each other. The second one thus also appears when the remaining days
  // are still to come, not just when all are claimed.
  const bool isAny = !ClaimableDays().empty();
  Show(btnGetAll, isAny);
  Show(btnAlreayGet, !isAny);
}

void EventPageLoginTimeLimit::OnClickBtnGetAll() {
  // The days are worked out at the click, so the request matches the info of that moment.
  CClientSendMessage::SendActivityLoginTimeLimitRewardReq(info->activity_id(), ClaimableDays());
}

void EventPageLoginTimeLimit::OnMsgActivityLoginTimeLimitReward(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<Proto::CS::ResActivityLoginTimeLimitReward>());
  Map<int32, int32> items;
  // Rewards of the same item are added up: 5 and 10 of one item are shown as a single 15.
  for (auto& reward : reply->reward_list()) items[reward.item_id()] += reward.item_num();
  Store()->GetRewardShow(items);
  // Days count from 1 and cells from 0, so day 7 is cell 6. Days outside either list are skipped.
  // InitItem takes the claimed state from info, not from this reply.
  for (int32 day : reply->day_id_list())
    if (day > 0 && day <= std::min(info->reward_list_size(), static_cast<int32>(itemList.size())))
      InitItem(*itemList[static_cast<size_t>(day - 1)], info->reward_list(day - 1));
  UpdateBtn();
  SetRedPoint(RedPointManager::Instance()->HaveLoginTimeLimitReward);
}

void EventPageLoginTimeLimit::Fields(FieldList& f) {
  EventPage::Fields(f);
  f("btnGetAll", btnGetAll)("btnAlreayGet", btnAlreayGet)("itemList", itemList)("lbTimeCounter", lbTimeCounter);
  f("lbRule", lbRule)("txBg", txBg);
}
