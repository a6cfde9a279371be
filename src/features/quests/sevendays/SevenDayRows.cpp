/*
 * Fills the two views of the seven-day window from the table row of a day and the player's state
 * in the store. Lists in the table are packed text, split here into items or quest numbers.
 * Changing the page rebuilds the rows from nothing, so a row keeps no state worth saving. Clicks
 * only send requests or lead elsewhere; the buttons change when the view is shown again with newer
 * state.
 */
#include "com/com_activity.pb.h"
#include "com/com_quest.pb.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_item.pb.h"
#include "data/data_quest.pb.h"
#include "data/data_seven_day.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/sevendays/SevenDayPartyScreenControl.h"
#include "features/quests/tasks/TaskScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using Proto::Com::TaskType;

// "1001$5" or, for one job only, "2$1001$5".
static std::vector<std::pair<int32, int32>> ItemsOf(const std::string& text) {
  std::vector<std::pair<int32, int32>> items;
  // Commas and semicolons both part the entries.
  for (auto& entry : Split(Replace(text, ",", ";"), ';')) {
    auto parts = Split(entry, '$');
    // An entry for the player's own job loses its job number and then counts as a plain pair. One
    // for another job keeps three parts and is dropped below: for job 1, "2$1001$5;1002$3" gives
    // only item 1002, 3 times.
    if (parts.size() == 3 && Ex::ParseInt(parts[0]) == Store()->RoleJobId()) parts.erase(parts.begin());
    if (parts.size() == 2) items.emplace_back(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]));
  }
  return items;
}

// ---- A row

void SevenDayOneTask::Start() {
  BindClick(btnGo, On<&SevenDayOneTask::OnClickedGo>(this));
  BindClick(btnGet, On<&SevenDayOneTask::OnClickedGet>(this));
}

void SevenDayOneTask::ShowRewards(const std::vector<std::pair<int32, int32>>& items) {
  // Removed at once, so that Reposition doesn't lay out old cells among the new ones.
  TransformExtension::DestroyImmediateAllChild(grid->object);
  for (auto [item, count] : items)
    if (item != 0 && count > 0) ItemShowCompent::CopyItemShowCompent(item, count, grid->object)->SetIconScale(0.8f);
  grid->Reposition();
}

void SevenDayOneTask::ShowDailyReward(int32 day, const std::vector<std::pair<int32, int32>>& items) {
  dayIndex_ = day;
  ShowRewards(items);
  SetTxt(lbTask, GetUIText("每日领取"));
  auto state = Store()->GetSevenDayInfo(day);
  // A day the store knows nothing of counts as not received, so its reward is offered.
  const bool isReceived = state && state->is_received();
  Show(lbTaskNumber, false);
  Show(lbStatusInfo, false);
  Show(btnGo, false);
  Show(btnGet, !isReceived);
  Show(spGot, isReceived);
}

void SevenDayOneTask::ShowQuest(int32 quest) {
  quest_ = DataManager::GetTaskById(quest);
  if (!quest_) return;
  SetTxt(lbTask, GetUIText(quest_->quest_target()));  // its name alone says nothing here
  ShowRewards(TaskScreen::Prizes(*quest_));
  // The status picks one of four: the mark for a claimed quest, the claim button, the go button or
  // the text that says why it waits.
  const QuestStatus status = GetQuestStatus(quest);
  Show(spGot, status == QuestStatus::HaveCompleted);
  Show(btnGet, status == QuestStatus::CanCompleted);
  Show(btnGo, status == QuestStatus::Go);
  Show(lbStatusInfo, status == QuestStatus::Unknown);
  auto store = Store();
  constexpr int32 kRoleLevel = 10301;
  // Stays 0 unless the quest's first condition is a role level, so the level text can't appear for
  // other conditions. If 20 is asked for and the role has 15, the text names 20; at 20 or above
  // the other text is used.
  const int32 level = quest_->accept_cond_type1() == kRoleLevel ? quest_->accept_cond_val1() : 0;
  SetTxt(lbStatusInfo, store->RoleBaseInfo->level() < level ? GetUIText("UITaskLevelNotEnough", {std::to_string(level)})
                                                            : GetUIText("uiSevenDayEarlierFirst"));
  const TaskType type{quest_->type()};
  const int32 target = quest_->complete_cond_val0();
  auto pending = store->GetTaskPendingById(quest, type);
  const bool isDone = status == QuestStatus::HaveCompleted || status == QuestStatus::CanCompleted;
  // A finished quest shows its target as reached without looking at the pending record. With a
  // target of 10, a running quest counted to 4 gives "(4/10)" and a claimed one "(10/10)".
  const int32 done = isDone                                 ? target
                     : pending && pending->conds_size() > 0 ? static_cast<int32>(pending->conds(0).run_val())
                                                            : 0;
  Show(lbTaskNumber, status != QuestStatus::Unknown);  // what waits isn't counted yet, even if it was done
  SetTxt(lbTaskNumber, "(" + std::to_string(done) + "/" + std::to_string(target) + ")");
}

QuestStatus SevenDayOneTask::GetQuestStatus(int32 data_id) {
  auto row = DataManager::GetTaskById(data_id);
  if (!row) {
    Logger::Error(LoggerChannel::UI_CHANNEL, "There is no task " + std::to_string(data_id));
    return QuestStatus::Unknown;
  }
  auto store = Store();
  // Completed quests are looked up first, so a pending record can't turn one back into a claimable
  // quest. A quest in neither place hasn't been accepted yet and is Unknown.
  if (Has(store->TaskCompleteIds, data_id)) return QuestStatus::HaveCompleted;
  auto pending = store->GetTaskPendingById(data_id, TaskType{row->type()});
  if (!pending) return QuestStatus::Unknown;
  return pending->is_completed() ? QuestStatus::CanCompleted : QuestStatus::Go;
}

void SevenDayOneTask::OnClickedGo() {
  auto party = GameUIRoots::Get<SevenDayPartyScreen>();
  // The page is copied into the callback, which therefore doesn't need this screen to exist any
  // more. It sets opensOn, so the next opening starts on the same day and tab. The screen is
  // closed last, after the row's quest has been used.
  ComeBackTo<SevenDayPartyScreen>([page = party->page] { SevenDayPartyScreen::opensOn = page; });
  TaskScreen::OnTaskGo(*quest_);
  party->OnClose();
}
void SevenDayOneTask::OnClickedGet() {
  if (quest_)
    TaskScreen::OnTaskCommit(*quest_);
  else
    CClientSendMessage::SendGetSevenDayReceiveRewardReq(dayIndex_);
}

void SevenDayOneTask::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbTask", lbTask)("lbTaskNumber", lbTaskNumber)("lbStatusInfo", lbStatusInfo)("grid", grid)("btnGo", btnGo);
  f("btnGet", btnGet)("spGot", spGot);
}

// ---- A day's rows

void SevenDayTemplate1::Show(int32 dayindex, SevenDayPartyScreen::ItemTypeEnum typeEnum) {
  using enum SevenDayPartyScreen::ItemTypeEnum;
  object->SetActive(true);
  // Cleared before the day is looked up, so a day without a table row leaves an empty grid and not
  // the rows of the previous page.
  TransformExtension::DestroyImmediateAllChild(grid->object);
  ::Show(goOneTask, false);
  ::Show(goGift, false);
  auto day = DataManager::Instance()->GetSevenDayItem(dayindex);
  if (!day) return;
  // The daily reward is a single row made from goGift; the other tabs copy goOneTask for each
  // quest number. "101|102" makes two rows, and an empty piece makes none.
  if (typeEnum == DailyReward)
    AddChild(grid->object, goGift)->ShowDailyReward(dayindex, ItemsOf(day->daily_reward_item()));
  else
    for (auto& quest : Split(typeEnum == DailyGoal ? day->daily_goal() : day->chapter_reward(), '|'))
      if (!quest.empty()) AddChild(grid->object, goOneTask)->ShowQuest(Ex::ParseInt(quest));
  grid->Reposition();
}
void SevenDayTemplate1::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("grid", grid)("goOneTask", goOneTask)("goGift", goGift);
}

// ---- The offer

void SevenDayTemplate2::Start() {
  // Bound once: the day is read at the click, so the request follows the latest Show.
  BindClick(btnBuy, {this, [this] { CClientSendMessage::SendGetSevenDayBuyRushPurcheReq(currentDayIndex); }});
}

void SevenDayTemplate2::Show(int32 dayindex) {
  object->SetActive(true);
  currentDayIndex = dayindex;
  auto day = DataManager::Instance()->GetSevenDayItem(dayindex);
  if (!day) return;
  TransformExtension::DestroyImmediateAllChild(goItemParent);
  // Only the first item that suits the player's job is shown and named.
  if (const auto items = ItemsOf(day->rush_purchase()); !items.empty()) {
    ItemShowCompent::CopyItemShowCompent(items[0].first, items[0].second, goItemParent);
    if (auto item = DataManager::Instance()->GetItemInfo(items[0].first)) SetTxt(lbItemName, GetUIText(item->name()));
  }
  // Holds the new price, the old price and the number of buyers, as in "60$120$100". Resizing to
  // three makes the indexes below valid when parts are absent.
  auto details = Split(day->details(), '$');
  details.resize(3);
  SetTxt(lbPriceNew, details[0]);
  SetTxt(lbPriceOrigin, details[1]);
  auto state = Store()->GetSevenDayInfo(dayindex);
  const bool isBought = state && state->buy_num() > 0;
  ::Show(btnBuy, !isBought);
  // The price is marked as lacking only while the offer can still be bought: 50 diamonds against a
  // price of 60 mark it, but not after the purchase.
  ShowLack(lbPriceNew, !isBought && Store()->GetRoleBagItemVoQtyByDataId(kDiamonds) < Ex::ParseInt(details[0]),
           ToColor(0xf2e8d1));
  // The player's own purchase comes before the limit. Otherwise a limit below 1 reads as
  // unlimited, and 100 as the first 100 buyers on the server.
  SetTxt(lbSurplus, isBought                       ? GetUIText("uiNPCStoreSoldOut")
                    : Ex::ParseInt(details[2]) < 1 ? GetUIText("不限购")
                                                   : GetUIText("全服限前{0}人购买", {details[2]}));
}

void SevenDayTemplate2::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbItemName", lbItemName)("lbPriceNew", lbPriceNew)("lbPriceOrigin", lbPriceOrigin)("lbSurplus", lbSurplus);
  f("goItemParent", goItemParent)("btnBuy", btnBuy);
}

void SevenDayPartyScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  // The counts must agree with kDays and with the four values of ItemTypeEnum, as the screen finds
  // its toggles by these numbers.
  f("btnBack", btnBack)("lbActivityRemainTimeInfo", lbActivityRemainTimeInfo)("btn7Days", btn7Days, 7);
  f("btnTabs", btnTabs, 4)("template1", template1)("template2", template2);
}
