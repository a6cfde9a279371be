/*
 * Fills one row of the calendar: both Init overloads copy the times, guide number and buff of a
 * server message into the item, then hand a coloured name and a banner to Show, which places the
 * bar by the calendar's own GetPosX. Whether the row is running is worked out afresh by
 * IsInActive, so SetActiveState can be called again as the day goes on. The guide button either
 * follows the guide number or, for the guild's activity, opens a window in the city. The row for a
 * quest takes a path of its own and sets no times at all.
 */
#include "com/com_activity.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_activity.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "features/activities/ActivityCalendarScreen.h"
#include "features/activities/ActivityCalendarScreenControl.h"
#include "features/city/MainCityPushPop.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestTrackScreen.h"
#include "net/NetDataMgr.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using namespace Proto::Com;

static constexpr int32 kDay = 86400;  // s

// Empty while the calendar is not open, so callers test it before use.
static Handle<ActivityCalendarScreen> Calendar() { return GameUIRoots::Get<ActivityCalendarScreen>(); }

// Keys of their names are the names of the kinds, the protocol's "AT_PVPDoubleReward" as "AtPvpdoubleReward".
static const struct {
  ActivityType type;
  const char *name, *banner;
} kTimed[] = {{AT_PVPDoubleReward, "AtPvpdoubleReward", "pic_HDRL_Line_JingJiChang"},
              {AT_TTOBDoubleReward, "AtTtobdoubleReward", "pic_HDRL_ShuangSheng"},
              {AT_BossRushDoubleReward, "AtBossRushDoubleReward", "pic_HDRL_Line_LingHunLieRen"},
              {AT_TeamBattleDoubleReward, "AtTeamBattleDoubleReward", "pic_HDRL_Line_GuShenGongDou"},
              {AT_EndlessCloisterDoubleReward, "AtEndlessCloisterDoubleReward", ""},
              {AT_COGDoubleReward, "AtCogdoubleReward", ""}};
static const struct {
  DailyActivityType type;
  const char *name, *banner;
} kAllDay[] = {{DAT_GreedBorderDoubleReward, "DatGreedBorderDoubleReward", "pic_HDRL_Line_TanLanZhiDi"},
               {DAT_TreasureFamDoubleReward, "DatTreasureFamDoubleReward", "pic_HDRL_Line_BaoZangMiJing"},
               {DAT_SoulFamDoubleReward, "DatSoulFamDoubleReward", "pic_HDRL_Line_QieHunWangYu"}};

// A template because the two tables have different unnamed types. The first match wins; a type in
// neither row is no error: type 42 would give the key "42" and no banner.
template <class Kinds, class Type>
static std::pair<std::string, std::string> Looks(const Kinds& kinds, Type type) {  // key of the name, banner
  for (auto& kind : kinds)
    if (kind.type == type) return {kind.name, kind.banner};
  return {std::to_string(static_cast<int32>(type)), ""};
}

void ActivityCalendarItem::Init(const Proto::CS::ActivityInfo& info, bool isOfToday) {
  // All fields are set before Show, which reads the times and isDailyInfo and, through
  // SetActiveState, isToday and buff_ too.
  isDailyInfo = false;
  isToday = isOfToday;
  isGrace_ = info.activity_type() == AT_GuildGrace;
  start_ = info.start_time();
  end_ = info.end_time();
  guide_ = info.guide_id();
  buff_ = info.buff_value();
  auto [name, banner] = Looks(kTimed, info.activity_type());
  // Only the guild's activity brings its text key in the message; the others use the key from the
  // table.
  Show("[F5E4D2]" + GetUIText(isGrace_ ? info.activity_name() : name) + "[-]", banner);
}
void ActivityCalendarItem::Init(const Proto::CS::DailyActivityInfo& info, bool isOfToday) {
  isDailyInfo = true;
  isToday = isOfToday;
  isGrace_ = false;
  // From 0 to 86400 the bar covers the whole axis, whatever the message says.
  start_ = 0;
  end_ = kDay;
  guide_ = info.guide_id();
  buff_ = info.buff_value();
  auto [name, banner] = Looks(kAllDay, info.activity_type());
  Show("[D0EAFD]" + GetUIText(name) + "[-]", banner);
}

void ActivityCalendarItem::Show(const std::string& name, const std::string& banner) {
  auto calendar = Calendar();
  if (!calendar) return;
  auto& looks = *calendar->control;
  // With cells 100 wide, 12:00 to 14:00 (43200 to 50400 s) gives 100 and 300, so the bar starts at
  // 100 and is 200 wide.
  const float from = calendar->GetPosX(static_cast<float>(start_)), until = calendar->GetPosX(static_cast<float>(end_));
  spProgress->object->localPosition = {from, 0, 0};
  spProgress->resizeCollider = true;
  spProgress->SetWidth(static_cast<int32>(until - from));
  spProgress->spriteName = (isDailyInfo ? looks.spBgBlue : looks.spBgRed)->spriteName;
  spBuffBg->spriteName = isDailyInfo ? "" : looks.spRedBuffBg->spriteName;
  // Only x is set here; y depends on whether the activity is running and is left to
  // SetActiveState.
  lbActivityName->object->localPosition.x = from + 22;
  SetTxt(lbActivityName, name);
  spBanner->spriteName = banner;
  spBanner->object->localPosition = {from, 0, 0};
  // The share of the whole axis that the bar takes: two of its nine cells give about 0.22.
  spBanner->fillAmount = (until - from) / calendar->GetPosX(kDay);
  SetActiveState();
  BindClick(btnGuide, On<&ActivityCalendarItem::OnClickBtnGuide>(this));
}

// Both ends are exclusive: an activity from 43200 is not running at 43200 but is at 43201. One
// that lasts all day only has to be today's.
bool ActivityCalendarItem::IsInActive() const {
  const int32 now = ActivityCalendarScreen::Now();
  return isToday && (isDailyInfo || (start_ < now && now < end_));
}

void ActivityCalendarItem::SetActiveState() {
  // The free Show needs its "::" here, since the member of the same name would hide it.
  const bool isOn = IsInActive();
  ::Show(lbState, isOn && buff_ != 0);
  ::Show(lbBuffValue, isOn);
  ::Show(spBuffBg, isOn);
  // Without a buff, lbState is hidden and this label tells that the activity is running instead of
  // giving a number.
  SetTxt(lbBuffValue, buff_ != 0 ? GetUIText("AddBuffFormat", {"+" + std::to_string(buff_)})
                                 : GetUIText("UIActivityCalendar_InActivity"));
  lbActivityName->object->localPosition.y = isOn ? 7.0f : 0;
}

// The check comes first, so that a function still locked leaves the calendar open. It needs
// nothing but the number, so a click handler can use it without holding the item.
static void Follow(int32 guide) {
  if (!QuestTrackScreen::CheckFunctionOpen(guide)) return;
  ComeBackTo<ActivityCalendarScreen>();
  if (auto calendar = Calendar()) calendar->OnClose();
  QuestTrackScreen::NewQuestGuide(guide);
}

// The guild's party has a window of its own over the city.
void ActivityCalendarItem::OnClickBtnGuide() {
  if (!isGrace_) return Follow(guide_);
  if (!IsInActive()) return Refuse("UIActivityCalendar_NotInActivityTime");
  // Without any info the reward counts as not yet claimed, and the window opens.
  if (auto grace = Store()->guildGraceInfo; grace && grace->claimed()) return Refuse("PushTipTodayRewarded");
  auto city = GameUIRoots::Get<MainCityScreen>();
  if (city && !city->control->mainCityPushPops.empty()) {
    if (city->CurrentPushPop) Destroy(city->CurrentPushPop->object);  // still open below the calendar
    // The window is made from the first entry of the list, hence the test for an empty one above.
    // The old window is destroyed before its handle is overwritten here.
    city->CurrentPushPop = AddChild(city->control->trPushPopParent, city->control->mainCityPushPops[0]);
    city->UpdateRecommendTip();  // the offer of better gear makes room at once
  }
  if (auto calendar = Calendar()) calendar->OnClose();
}

// Sets neither times nor isToday, and shows lbState directly. SetActiveState would hide it again
// on an item that has had no Init, so this row is kept out of the list that the screen refreshes.
void ActivityCalendarItem::InitPassportQuestItem(Shared<NewQuestInfo> quest) {
  SetTxt(lbActivityName, "[F5E4D2]" + quest->QuestDes() + "[-]");
  ::Show(lbState, true);
  spBanner->spriteName = "pic_HDRL_Line_ShuangBeiJingYan";
  spBanner->fillAmount = 1;
  BindClick(btnGuide, [guide = quest->GuideId()] { Follow(guide); });
}

void ActivityCalendarItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("spProgress", spProgress)("spBuffBg", spBuffBg)("spBanner", spBanner)("lbActivityName", lbActivityName);
  f("lbBuffValue", lbBuffValue)("lbState", lbState)("btnGuide", btnGuide);
}

void ActivityCalendarScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnClose", btnClose)("btnClaim", btnClaim)("goTimeLine", goTimeLine)("reward", reward)("gridBtn", gridBtn);
  f("gridItem", gridItem)("gridTime", gridTime)("templateBtn", templateBtn)("itemTemplate", itemTemplate);
  f("passportQuestItem", passportQuestItem)("scrollView", scrollView)("normalColor", normalColor);
  f("selectColor", selectColor)("spBgRed", spBgRed)("spBgBlue", spBgBlue)("spRedBuffBg", spRedBuffBg);
}
