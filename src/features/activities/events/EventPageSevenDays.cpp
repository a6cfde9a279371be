/*
 * Draws tabs for the days, the chosen day's quests and a row of chests opened by stars, all from
 * the SevenDaysState in the store. Awake builds the chests once; each OnEnable attaches the
 * listeners, redraws the days and starts the countdown. After that a claimed reward refreshes red
 * points, stars and chests, while a new day redraws the tabs and the quest list as well.
 * lastDayTag ties these paths together: it is an index from 0, or -1 before the first choice,
 * whereas quests and labels count days from 1. Apart from isEventEnable, the methods use State()
 * untested, so the state must have come before the page is built.
 */
#include "features/activities/events/EventPageSevenDays.h"

#include "account/ProxyUser.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_seven_days.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_item.pb.h"
#include "data/data_seven_daylist.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/LoginDays.h"
#include "features/quests/sevendays/SevenDayTask.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using Bus = MessageDispatcher<UIMsg>;
using Days = MessageDispatcher<DayMsg>;

namespace {

// The page is offered while days() is at most kLastDay, and the countdown runs to the end of that
// day.
constexpr int32 kChests = 7, kLastDay = 10;

Shared<Proto::CS::SevenDaysStateRes> State() { return Store()->SevenDaysState; }

}  // namespace

bool EventPageSevenDays::isEventEnable() {
  return !RedPointManager::Instance()->OtherRedPointState().CheckPoint(0, OtherRedPoint::B02) && State() &&
         State()->days() >= 0 && State()->days() <= kLastDay;
}

void EventPageSevenDays::Awake() { ChestsInit(); }
// An answer may have come while another page was seen.
void EventPageSevenDays::OnEnable() {
  AddListener();
  ShowDays();
  StartRoutine(TimeCounter());
}
void EventPageSevenDays::ShowDays() {
  // Has to come first: it turns a lastDayTag of -1 into a real index. Without it QuestListSort
  // would be asked for day 0, and the at() in SetDaySelectState would throw.
  DayTagInit();
  DisplayTasks(QuestListSort(lastDayTag + 1));
  Refresh();
}

void EventPageSevenDays::AddListener() {
  for (auto reward : {UIMsg::Quest_SevenQuest_Reward, UIMsg::Quest_SevenChest_Reward})
    Bus::AddListener(reward, On<&EventPageSevenDays::Refresh>(this));
  Days::AddListener(DayMsg::NewDay, On<&EventPageSevenDays::ShowDays>(this));
}
// Must name the same events and methods as AddListener, or a hidden page would go on redrawing
// itself.
void EventPageSevenDays::RemoveListener() {
  for (auto reward : {UIMsg::Quest_SevenQuest_Reward, UIMsg::Quest_SevenChest_Reward})
    Bus::RemoveListener(reward, On<&EventPageSevenDays::Refresh>(this));
  Days::RemoveListener(DayMsg::NewDay, On<&EventPageSevenDays::ShowDays>(this));
}

void EventPageSevenDays::Refresh() {
  for (auto& tag : dayTags)
    tag->SetRedPointVisible(tag->day <= State()->days() && RedPointManager::Instance()->CheckSevenDayTask(tag->day));
  // Copies the chosen tag's red point, so it has to follow the loop that sets them.
  SetDaySelectState(lastDayTag);
  UpdateProgress();
}

// ---- Days and their quests

void EventPageSevenDays::DayTagInit() {
  const int32 days = State()->days();
  for (int32 i = 0; auto& tag : dayTags) {
    tag->SetDay(++i);
    tag->SetLock(i > days);
    // i is already raised here, so i - 1 is the index. The days are read at the click: index 2,
    // the third day, opens once days() is 3.
    BindClick(tag->object,
              {this, [this, day = i - 1] { day < State()->days() ? SelectDayTag(day) : Refuse("PushTipItsNotTime"); }});
  }
  // Only the first showing picks a day; later ones keep the player's choice. With seven tags, days
  // 0 gives index 0, days 3 gives 2 and days 10 gives 6. There must be at least one tag, as clamp
  // needs an upper bound of 1 or more.
  if (lastDayTag < 0) SelectDayTag(std::clamp(days, 1, static_cast<int32>(dayTags.size())) - 1);
  eventCurrent->SetText(GetUIText("UISevenDaysCurrent"));
  CommonUtil::PictureSwitch(spTitle, "Title_Activity_7DAYS");
}

// Takes an index from 0. The chosen tag is hidden because daySelect takes its place, and the one
// chosen before is shown again while lastDayTag still names it.
void EventPageSevenDays::SelectDayTag(int32 day) {
  if (day == lastDayTag) return;
  if (lastDayTag >= 0) Show(dayTags[static_cast<size_t>(lastDayTag)], true);
  auto chosen = dayTags.at(static_cast<size_t>(day));
  Show(chosen, false);
  daySelect->SetPosition(chosen->object->Position());
  SetDaySelectState(day);
  SetTxt(daySelectLabel, day + 1);
  lastDayTag = day;
  DisplayTasks(QuestListSort(day + 1));
}
void EventPageSevenDays::SetDaySelectState(int32 day) {
  Show(daySelect->Find("GoRedPoint"), dayTags.at(static_cast<size_t>(day))->goRedPoint->ActiveSelf());
}

std::vector<int32> EventPageSevenDays::QuestListSort(int32 day) {
  std::vector<int32> ready, doing, taken;
  for (auto& row : DataManager::Instance()->GetSevenDaylistQuestList(0)) {
    if (row->day_num() != day) continue;
    auto info = Store()->GetSevenDayQuestInfo(row->id());
    const int32 done = info ? info->completecount() : 0;
    // Claimed is tested first, since a claimed quest still has its full count. With a target of 5,
    // a count of 5 is ready and 3 is under way; a quest without info counts as 0. Each group keeps
    // the table's order.
    auto& list = info && info->isreceive() ? taken : done >= row->quest_param1() ? ready : doing;
    list.push_back(row->id());
  }
  ready.insert(ready.end(), doing.begin(), doing.end());
  ready.insert(ready.end(), taken.begin(), taken.end());
  return ready;
}

void EventPageSevenDays::DisplayTasks(const std::vector<int32>& quests) {
  // Rows are reused and never removed: going from 4 quests to 6 adds two, and going back hides
  // two. The first row is the prefab itself.
  while (questList.size() < quests.size())
    questList.push_back(questList.empty() ? questPrefab : AddChild(questGrid->object, questPrefab));
  for (size_t i = 0; i < questList.size(); i++) {
    Show(questList[i], i < quests.size());
    if (i < quests.size()) questList[i]->UpdateQuestInfo(quests[i], Store()->GetSevenDayQuestInfo(quests[i]));
  }
  questGrid->Reposition();
  questScrollView->ResetPosition();
}

// ---- Stars and chests

void EventPageSevenDays::ChestsInit() {
  // Appends to chestList and progressPoint, so a second run would double the chests.
  for (int32 i = 0; i < kChests; i++) {
    chestList.push_back(i == 0 ? chestPrefab : AddChild(chestGrid->object, chestPrefab));
    auto& chest = *chestList.back();
    chest.index = i;
    // The thresholds lie in consecutive global values. Index and threshold must be set before
    // InitChest, which reads the index.
    chest.collect = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType{kStarsForFirstChest + i}, ""));
    progressPoint.push_back(chest.collect);
    InitChest(chest);
  }
  chestGrid->Reposition();
  for (size_t i = 0; i < std::min(progressPointNumber.size(), progressPoint.size()); i++)
    SetTxt(progressPointNumber[i], progressPoint[i]);
  auto star = DataManager::Instance()->GetItemInfo(10286);
  if (star && !IconRes(*star).sprite.empty()) {
    CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + IconRes(*star).atlas, IconRes(*star).sprite, progressDisplay);
    Show(progressDisplay, true);
    Show(progressDisplayTexture, false);
  }
}

void EventPageSevenDays::InitChest(SevenDayChest& chest) {
  // Shown when the server lists no reward for this chest or its first entry isn't a pair.
  int32 item = kDiamonds, count = 1;
  if (chest.index < State()->chestreward_size()) {
    // Entries are parted by semicolons and only the first is shown: "1001,5;1002,1" gives item
    // 1001, five times.
    const auto parts = Split(Split(State()->chestreward(chest.index), ';').front(), ',');
    if (parts.size() == 2) item = Ex::ParseInt(parts[0]), count = Ex::ParseInt(parts[1]);
  }
  if (chest.index == kChests - 1) LoginDays::ShowFigure(LoginDays::SoulCoreOf(item), traSpineParent, 21);
  chest.itemInfo->effSortOrder = 22;
  chest.itemInfo->SetItemIcon(item, count);
  chest.itemInfo->BindClick();
  BindClick(chest.overButton, [i = chest.index](auto) { CClientSendMessage::SendSevenDayChestRewardGetReq(i); });
}

// Finds the first mark above the stars and fills evenly between it and the one before. With points
// 10 and 20, 15 stars lie halfway from 0.086 to 0.236, which gives 0.161. The points must rise
// from chest to chest; then the divisor is above 0 for any stars from 0 up.
float EventPageSevenDays::ProgressOf(int32 stars, const std::vector<int32>& points) {
  static constexpr float progressPointAmount[] = {0.086f, 0.236f, 0.391f, 0.542f, 0.695f, 0.847f, 1};
  const size_t count = std::min(points.size(), std::size(progressPointAmount));
  for (size_t i = 0; i < count; i++) {
    if (points[i] <= stars) continue;
    const int32 lower = i ? points[i - 1] : 0;
    const float from = i ? progressPointAmount[i - 1] : 0;
    const float part = static_cast<float>(stars - lower) / static_cast<float>(points[i] - lower);
    return from + (progressPointAmount[i] - from) * std::clamp(part, 0.0f, 1.0f);
  }
  return 1;
}

void EventPageSevenDays::UpdateProgress() {
  SetTxt(progressValue, State()->stars());
  progressBarLight->fillAmount = ProgressOf(State()->stars(), progressPoint);
  for (auto& chest : chestList) UpdateChest(*chest);
}

void EventPageSevenDays::UpdateChest(SevenDayChest& chest) {
  // The server's list may be shorter than the row of chests; one without an entry counts as
  // closed.
  const bool isOpen = chest.index < State()->chests_size() && State()->chests(chest.index);
  const bool isReady = !isOpen && State()->stars() >= chest.collect;
  Show(chest.overButton, isReady);
  chest.UpdateAbleClaimEff(isReady);
  Show(chest.overRecived, isOpen);
  // This is the page's own red point, not the chest's, so each chest sets it to the same value.
  SetRedPoint(Store()->haveSevenDaysRewardWaitRecive);
}

// ---- The time that is left: until the end of the tenth day, by the calendar

int64 EventPageSevenDays::RemainingSeconds() const {
  // Days turn at midnight on a clock eight hours ahead of ServerTime. On day 1 at 06:00 by that
  // clock, 10 * 86400 - 21600 = 842400 seconds are left, or 9 days and 18 hours.
  constexpr int64 kDay = 86400, kZone = 8 * 3600;
  const int64 now = ProxyUser::Instance()->ServerTime();
  return (kLastDay + 1 - State()->days()) * kDay - (now + kZone) % kDay;
}

Routine EventPageSevenDays::TimeCounter() {
  // The end is fixed once and the rest measured against the server's time, so late wake-ups don't
  // add up.
  const int64 end = ProxyUser::Instance()->ServerTime() + RemainingSeconds();
  for (int64 remaining; (remaining = end - ProxyUser::Instance()->ServerTime()) >= 1;) {
    eventCountDown->SetText(GetUIText("uiSevenDayCountDown", {Ex::FormatTimeStrWithDays(remaining)}));
    AWAIT(Seconds(1));
  }
  eventCountDown->SetText(GetUIText("uiSevenDayCountDownOver"));
}

void EventPageSevenDays::Fields(FieldList& f) {
  EventPage::Fields(f);
  f("dayTags", dayTags)("daySelect", daySelect)("daySelectLabel", daySelectLabel)("questPrefab", questPrefab);
  f("questGrid", questGrid)("questScrollView", questScrollView)("chestPrefab", chestPrefab)("chestGrid", chestGrid);
  f("progressPointNumber", progressPointNumber)("progressValue", progressValue)("eventCountDown", eventCountDown);
  f("eventCurrent", eventCurrent)("progressBarLight", progressBarLight)("progressDisplay", progressDisplay);
  f("spTitle", spTitle)("progressDisplayTexture", progressDisplayTexture, Optional)("traSpineParent", traSpineParent);
}
