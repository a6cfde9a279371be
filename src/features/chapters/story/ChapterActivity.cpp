/*
 * Shows levels that are open for a limited time, as a mark on the map, a panel of details and a
 * notice, each with its own countdown. All three derive the end from the opening time and the
 * row's duration, and measure what is left against the clock anew at each tick, so late ticks
 * don't add up. The ids passed in must have both a row and a level, as they are used without a
 * check. Entering goes through the details panel, which puts the level into the shared store
 * before it sends the request.
 */
#include "features/chapters/story/ChapterActivity.h"

#include "app/AppGlobal.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "core/TransformExtension.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_chapter_activity_cfg.pb.h"
#include "data/data_instance.pb.h"
#include "features/chapters/story/StoryLevelLevelInfo.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "ui/SmallWords.h"

static constexpr int64 kSecond = 1000;

// It is as hard, and as rich, as the world in which he plays the story.
static Ptr<Data::Instance> LevelOf(const Data::ChapterActivityCfg& row) {
  return DataManager::Instance()->GetInstById(row.instance_id(), Store()->MapWorld());
}

// Times are in ms but the duration is in seconds: 600 adds 600000.
static int64 EndOf(int64 openTime, const Data::ChapterActivityCfg& row) { return openTime + row.duration() * kSecond; }
static int64 LeftUntil(int64 end) { return end - TimeUtil::GetDateTime(); }
// Cuts to whole seconds, so 5999 ms shows 5, and a time already past shows 0.
static std::string Clock(int64 left) {
  return TimeUtil::GetStringBySecond(static_cast<int32>(std::max<int64>(left, 0) / kSecond), ":");
}
// Until a clock shows the next second. So all clocks of one activity show the same.
static Wait NextTick(int64 left) { return Seconds(static_cast<float>(left % kSecond + 1) / kSecond); }
template <class Widget>
static void ShowKind(const Data::Instance& level, Handle<Widget> lust, Handle<Widget> treasure) {
  // A level of neither kind hides both.
  Show(lust, level.chapter_type() == Proto::CS::IT_LandOfLust);
  Show(treasure, level.chapter_type() == Proto::CS::IT_TreasureOfSecrtArea);
}

// ---- On the map

void ChapterActivityOpenItem::Fields(FieldList& f) {
  f("btnEnter", btnEnter)("LOLIcon", LOLIcon)("TOSAIcon", TOSAIcon)("lbLeftTime", lbLeftTime);
}

void ChapterActivityOpenItem::UpdateInfo(int32 id, Action<int32> callback) {
  activityId = id;
  enterCallback = std::move(callback);
  BindClick(btnEnter, On<&ChapterActivityOpenItem::OnClickEntity>(this));
  auto row = DataManager::Instance()->GetChapterAcitivityCfg(id);
  auto level = LevelOf(*row);
  object->localPosition = {static_cast<float>(level->pos_x()), static_cast<float>(level->pos_y()), 0};
  ShowKind(*level, LOLIcon, TOSAIcon);
  Show(object, true);
  StartRoutine(CountDown());
}

Routine ChapterActivityOpenItem::CountDown() {
  const int64 end = EndOf(Store()->GetChapterActivityOpenInfo(activityId).OpenTime,
                          *DataManager::Instance()->GetChapterAcitivityCfg(activityId));
  while (LeftUntil(end) > 0) {
    lbLeftTime->SetText(Clock(LeftUntil(end)));
    AWAIT(NextTick(LeftUntil(end)));
  }
  // The mark takes itself off the map when the time is up, or at once if it was over from the
  // start.
  Show(object, false);
}

// ---- Its details

void ChapterActivityInfoPanel::Fields(FieldList& f) {
  f("btnBack", btnBack)("btnEnter", btnEnter)("goTimeOver", goTimeOver)("goLOL", goLOL)("goTOSA", goTOSA);
  f("lbLeftTime", lbLeftTime)("lbName", lbName)("lbDesc", lbDesc)("gdItemDrop", gdItemDrop);
}

void ChapterActivityInfoPanel::Awake() {
  BindClick(btnBack, On<&ChapterActivityInfoPanel::OnClickBack>(this));
  BindClick(btnEnter, On<&ChapterActivityInfoPanel::OnClickEnter>(this));
}

void ChapterActivityInfoPanel::UpdateInfo(int32 id) {
  activityId = id;
  auto row = DataManager::Instance()->GetChapterAcitivityCfg(id);
  auto level = LevelOf(*row);
  endTime = EndOf(Store()->GetChapterActivityOpenInfo(id).OpenTime, *row);
  lbName->SetText(GetUIText(row->name()));
  lbDesc->SetText(GetUIText(row->desc()));
  ShowKind(*level, goLOL, goTOSA);
  // The panel is used again for other activities, so the icons of the last one go first.
  TransformExtension::DestroyAllChild(gdItemDrop->object);
  for (auto& drop : CommonUtil::GetItemShowVoListByRewardDataAndJob(level->item_list(), Store()->RoleJob()))
    ItemShowCompent::CopyItemShowCompent()->SetItemIcon(drop.itemId, Brought(drop.itemNum), gdItemDrop->object);
  gdItemDrop->Reposition();
  Show(object, true);
  // Ends the countdown of the activity shown before; otherwise two loops would write the same
  // label.
  StopAllRoutines();
  StartRoutine(CountDown());
}

void ChapterActivityInfoPanel::ShowTime() {
  // CountDown reads leftTime to decide whether to go on, so it is refreshed here on each tick.
  // With 400 ms left the clock already shows 0, yet the button stays until leftTime drops to 0 or
  // below.
  leftTime = LeftUntil(endTime);
  lbLeftTime->SetText(Clock(leftTime));
  Show(btnEnter, leftTime > 0);
  Show(goTimeOver, leftTime < 1);
}

Routine ChapterActivityInfoPanel::CountDown() {
  // Shows the time before the first wait and once more after the last, and that last call swaps
  // the button for the sign that time is over.
  for (ShowTime(); leftTime > 0; ShowTime()) AWAIT(NextTick(leftTime));
}

void ChapterActivityInfoPanel::OnClickBack() {
  leftTime = 0;
  Show(object, false);
}

// Enters the activity's level, which can be done only once.
void ChapterActivityInfoPanel::OnClickEnter() {
  auto store = Store();
  auto level = LevelOf(*DataManager::Instance()->GetChapterAcitivityCfg(activityId));
  // The request takes no arguments, so the level and its difficulty are set beforehand. The
  // activity is ended as soon as the request is sent, without waiting for an answer.
  store->SetInstEnterId(level->id(), level->diffcult());
  AppGlobal::nLevelID = DataManager::Instance()->GetInstLevelId(level);
  CClientSendMessage::SendInstanceEnter();
  store->ChapterActivitEnd(activityId);
}

// ---- The notice

void ChpterActivityOpenControl::Fields(FieldList& f) {
  f("ActivityName", ActivityName)("ActivityTime", ActivityTime)("BtnActivityEnter", BtnActivityEnter);
  f("BtnActivityOut", BtnActivityOut)("SprLOL", SprLOL)("SprTOSA", SprTOSA);
}

void ChpterActivityOpenControl::Show(int32 id, int64 openTime) {
  auto row = DataManager::Instance()->GetChapterAcitivityCfg(id);
  ShowKind(*LevelOf(*row), SprLOL, SprTOSA);
  ActivityName->SetText(GetUIText(row->opendesc()));
  activityEndTime = EndOf(openTime, *row);
  activityLeftTime = LeftUntil(activityEndTime);
  ActivityTime->SetText(Clock(activityLeftTime));
  // Comes last, because activating the object calls OnEnable, which starts the countdown only if
  // activityLeftTime is already set.
  object->SetActive(true);
}

void ChpterActivityOpenControl::OnEnable() {
  if (activityLeftTime > 0) StartRoutine(CountDown());
}

Routine ChpterActivityOpenControl::CountDown() {
  while (activityLeftTime > 0) {
    // OnDisable stops this loop. After a new OnEnable the first wait is reckoned from the old time
    // left, at most a second, and then the true time is read.
    AWAIT(NextTick(activityLeftTime));
    activityLeftTime = LeftUntil(activityEndTime);
    ActivityTime->SetText(Clock(activityLeftTime));
  }
  // The free Show is called with :: below because the member Show hides it.
  activityLeftTime = -1;
  ::Show(BtnActivityEnter, false);
}
