/*
 * Announces the guild's party with its hours and rewards, and leads the hero there. The hours and
 * a pending destination live in one Party record outside the window, so the static methods can
 * answer while no window is open. CheckEventTime fills the hours before they are read. A click in
 * the city starts the way to the camp and stores the second leg; after the change of scene
 * PopupAvailable lets the window open again, and LeadOn uses up what was stored.
 */
#include "features/city/PartyDailyRewardPushPop.h"

#include "account/ProxyUser.h"
#include "app/GameAppStateManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/TimerBehaviour.h"
#include "core/common/Widgets.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildData.h"
#include "features/quests/QuestTrackScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Activities.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

class GuildScreen;

namespace {

// Places of the levels: the way from the city to the camp, and in the camp its party.
constexpr int32 kWayToCamp = 1111, kParty = 1032;
constexpr int32 kShownToday = 1;  // key of a mark that a new day takes away

// What is kept of the party for the whole run.
struct Party {
  std::optional<DateTime> from, until;  // of a day; only hours and minutes count
  // Anything below 1 means that no way is pending.
  int32 guideInCamp = -1;               // place to walk to in the next city or camp
};
Party& Current() { return Global<Party>(); }

// "19:30" becomes today at 19:30, and "19" alone today at 19:00.
DateTime Today(const std::string& time) {
  const auto parts = Split(time, ':');
  const DateTime day = TimeUtil::GetDate();
  return {day.Year(), day.Month(), day.Day(), Ex::ParseInt(parts[0]), parts.size() > 1 ? Ex::ParseInt(parts[1]) : 0};
}

// "19:30-20:00" gives both ends. A text without a dash has one part, which is then front and back
// at once, so both ends are equal and the period is empty.
std::pair<DateTime, DateTime> HoursOfTables() {
  const auto window = Split(DataManager::Instance()->GetGlobalValue(GlobalType::GuildGraceOpenTime, "0:0-0:0"), '-');
  return {Today(window[0]), Today(window.back())};
}

void CheckEventTime() {
  if (Current().from || Current().until) return;
  if (auto grace = Store()->guildGraceInfo; grace && !grace->time_start().empty())
    return PartyDailyRewardPushPop::SetStartEndTimeWithString(grace->time_start(), grace->time_end());
  // The tables bridge the time until the server has answered. As both ends are now set, later
  // calls return at the top and don't send the request again; from then on only
  // SetStartEndTimeWithString changes the hours.
  std::tie(Current().from, Current().until) = HoursOfTables();
  CClientSendMessage::SendGuildGraceInfoReq();
}

// The order matters: RefleshDisplay uses the value as an index into kWays.
enum class Membership { Closed, None, Member };
Membership GetGuildFunctionState() {
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::GuildSystem)) return Membership::Closed;
  return Store()->GuildNetInfo()->BeInGuild() ? Membership::Member : Membership::None;
}

bool IsClaimed() {
  auto grace = Store()->guildGraceInfo;
  // Without a record from the server the reward counts as not claimed.
  return grace && grace->claimed();
}

Routine WaitToGuide(int32 place) {
  AWAIT(Seconds(1));
  MainCityPushPop::GuideToPoint(place);
}

}  // namespace

void PartyDailyRewardPushPop::Fields(FieldList& f) {
  MainCityPushPop::Fields(f);
  f("lbTitleDes", lbTitleDes)("lbGoLabel", lbGoLabel)("lbGoDes", lbGoDes)("uiRepos", uiRepos, Optional);
  f("spriteTitle", spriteTitle, Optional)("goSoulBallEffPoint", goSoulBallEffPoint, Optional);
}

// After a change of scene it only leads the hero on to the party, unless he has gone elsewhere.
bool PartyDailyRewardPushPop::LeadOn() {
  // Reading also clears it, so a destination serves once. If the hero has landed anywhere but in
  // the camp it is dropped, yet the result is still true, and Awake closes the window.
  const int32 place = std::exchange(Current().guideInCamp, -1);
  if (place > 0 && GameAppStateManager::IsIn(GameAppState::GuildCamp))
    TimerBehaviour::Instance()->StartRoutine(WaitToGuide(place));
  return place > 0;
}
void PartyDailyRewardPushPop::Awake() {
  if (LeadOn()) return onClickClose();
  MainCityPushPop::Awake();
  // From now on PopupAvailable declines for the rest of the day, unless RefleshDisplay takes the
  // mark back.
  RedPointManager::Instance()->NewDayState().AddPoint(kShownToday, NewDayRedPoint::A01);
  RefleshDisplay();
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_LanguageWordsSwitch,
                                           On<&PartyDailyRewardPushPop::RefleshDisplay>(this));
  // Set only after the first RefleshDisplay, which may close the window when this is true; the
  // call above just fills in the texts.
  isAwake_ = true;
  if (spriteTitle) CommonUtil::PictureSwitch(spriteTitle, "HunZhiGongMing");
}

// The effect belongs over the title, once that is drawn.
void PartyDailyRewardPushPop::Update() {
  if (isEffectSorted_ || !spriteTitle || !spriteTitle->drawCall) return;
  isEffectSorted_ = true;
  if (goSoulBallEffPoint) CommonUtil::SetUIEffectRenderQueue(goSoulBallEffPoint, spriteTitle, 1, true);
}

void PartyDailyRewardPushPop::RefleshDisplay() {
  CheckEventTime();
  // Both can be dereferenced, since CheckEventTime returns with the two ends set.
  auto [from, until] = std::pair(*Current().from, *Current().until);
  // Only the local copies change, for the texts. The stored ends stay equal, so
  // IsDuringEventPeriod goes on saying no.
  if (from == until) std::tie(from, until) = HoursOfTables();  // he isn't invited yet, but may ask
  SetTxt(lbGoLabel, GetUIText("uiPushGraceGoLabel"));
  const std::string window = "[f7e5be]" + from.Format("HH:mm") + "-" + until.Format("HH:mm") + "[-]";
  SetTxt(lbTitleDes, GetUIText("uiPushGraceTitleDes", {window, ServerZone()}));
  const char* kWays[] = {"uiPushGraceGoDesDisGuild", "uiPushGraceGoDesOutGuild", "uiPushGraceGoDesGoGuild"};
  SetTxt(lbGoDes, GetUIText(kWays[static_cast<size_t>(GetGuildFunctionState())], {window}));
  for (auto& widget : uiRepos) widget->UpdateAnchors();
  ShowRewards();
  // A later refresh, such as a change of language, closes the window once the party is over or the
  // reward claimed.
  if (!isAwake_ || (IsDuringEventPeriod() && !IsClaimed())) return;
  RedPointManager::Instance()->NewDayState().RemovePoint(kShownToday, NewDayRedPoint::A01);
  onClickClose();
}

void PartyDailyRewardPushPop::ShowRewards() {
  auto data = DataManager::Instance();
  // The setting names a drop group, its first line a weight group, and that one's entries are the
  // rewards. If a link of this chain is missing, none are shown.
  const auto group = ParseNumber<int32>(data->GetGlobalValue(GlobalType::GuildGraceRewards, ""));
  auto lines = group ? data->getDropGroupById(*group) : nullptr;
  auto items = lines && !lines->empty() ? data->GetDropWeightGroupDataById(lines->front().WeightId) : nullptr;
  if (!items) return;
  std::vector<std::pair<int32, int32>> rewards;
  for (auto& item : items->DataList) rewards.emplace_back(item.DefaultDropItem.Id, item.DefaultDropItem.Count);
  DisplayRewards(rewards);
}

void PartyDailyRewardPushPop::SetStartEndTimeWithString(const std::string& start, const std::string& end) {
  Current().from = DateTime::Parse(start).value_or(Today(start));  // or only "19:30"
  Current().until = DateTime::Parse(end).value_or(Today(end));
}

bool PartyDailyRewardPushPop::IsDuringEventPeriod() {
  CheckEventTime();
  auto& party = Current();
  if (!party.from || !party.until) return false;
  auto minute = [](DateTime time) { return time.Hour() * 60 + time.Minute(); };
  const int32 now = minute(TimeUtil::GetDate(ProxyUser::Instance()->ServerTime() * 1000));
  // Compared as minutes since midnight, with both ends excluded: 19:30 to 20:00 is 1170 to 1200,
  // so it holds from 19:31 to 19:59. The hours have to lie within one day; with an end before the
  // start no minute passes both tests.
  return now > minute(*party.from) && now < minute(*party.until);
}

bool PartyDailyRewardPushPop::PopupAvailable() {
  // A pending way opens the window at any hour, even if it was shown today, because Awake is what
  // calls LeadOn.
  if (Current().guideInCamp >= 1) return true;
  return !IsClaimed() && IsDuringEventPeriod() &&
         !RedPointManager::Instance()->NewDayState().CheckPointOneTrue(kShownToday, NewDayRedPoint::A01);
}

void PartyDailyRewardPushPop::LeadToParty() {
  // From the city there are two legs: to 1111 now, and to 1032 once the camp has loaded. In the
  // camp the second is enough, and elsewhere nothing happens.
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) {
    GuideToPoint(kWayToCamp);
    Current().guideInCamp = kParty;
  } else if (GameAppStateManager::IsIn(GameAppState::GuildCamp)) {
    GuideToPoint(kParty);
  }
}

void PartyDailyRewardPushPop::onClickGo() {
  switch (GetGuildFunctionState()) {
    case Membership::Member: LeadToParty(); return onClickClose();
    case Membership::None:
      // The window stays open behind the question; LookForGuild closes it if he agrees.
      return GameUIRoots::ShowDialogExImpl("", GetUIText("uiPushPopOutGuild"), PopDlgStyle::PS_YESNO,
                                           On<&PartyDailyRewardPushPop::LookForGuild>(this), nullptr,
                                           {GetUIText("UIPopDialogSure"), GetUIText("UIPopDialogCancel")});
    case Membership::Closed:
      Tip("uiPushPopDisableGuild");
      // Outside the city he gets the tip alone, and the window stays.
      if (!GameAppStateManager::IsIn(GameAppState::MainCity)) return;
      QuestTrackScreen::NavWorldTree();
      return onClickClose();
  }
}

void PartyDailyRewardPushPop::LookForGuild() {
  onClickClose();
  GameUIRoots::Open<GuildScreen>();
}
