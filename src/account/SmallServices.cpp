// The change of the day, and gift codes.
#include "account/AccountRequests.h"
#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "core/ex/Pairs.h"
#include "data/TableEnums.h"
#include "db/db_game.pb.h"
#include "engine/scene/Time.h"
#include "features/items/GetItemScreen.h"
#include "features/session/InCity.h"
#include "features/settings/GameSystemSetting.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Activities.h"
#include "net/send/Chapters.h"
#include "net/send/City.h"
#include "net/send/Common.h"
#include "net/send/Draws.h"
#include "net/send/Items.h"
#include "net/send/Mail.h"
#include "net/send/Passport.h"
#include "net/send/Quests.h"
#include "net/send/Shop.h"
#include "net/send/TeamBattle.h"
#include "net/send/Trials.h"
#include "net/send/Versus.h"
#include "net/store/Owned.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

namespace {

constexpr int64 kDay = 86400;                                        // s
constexpr double kPatience = CClientSendMessage::commonTimeOut + 5;  // s: or the wait for an answer began anew

// Until the answers are there: a machine that has slept over midnight asks on a dead line first.
struct NewDay {
  bool isWanted = false;
  double askAt = 0;     // s
  Handle<Object> line;  // whoever has lost one has missed what was said meanwhile, and answers with it
};

// What a new day changes and several show. Pages that stand open hear when it is there, and ask for what only they
// show.
void AskForTheDay() {
  using namespace CClientSendMessage;
  GameSystemSetting::OnUpdateSeverTime(ProxyUser::Instance()->ServerTime());
  SendQuestInfoListReq();  // a new day has new ones
  SendGetSaleShopInfoReq();
  SendShopChargeRewardCheckReq();  // its gifts have their marks in the city, like the next ones
  SendActivityLoginNewPlayerInfoReq();
  SendActivityLoginTimeLimitInfoReq();
  SendSevenDaysStateReq();
  SendOfficialAccountCommunityGetReq();
  GetWorldTreeProgressInfo();
  SendActivityCalendarInfoReq();
  SendGuildGraceInfoReq();                           // its party's gifts can be had again
  if (IsInCity()) SendLevelRandomEventInfoGetReq();  // a level keeps what was on it when he went there
  SendChapterHookRewardsInfoGetReq();
  SendTeamBattleInstanceStartTimeReq();
  SendInvadeSeasonInfoReq(AppGlobal::GetChannelId());
  SendTTOBLastSeasonInfoReq(AppGlobal::GetChannelId());
  SendVersionActivityReq();
  SendDrawCardMarkReq();
  SendMailGetReq(false);
  SendPassportInfoGetReq([](auto&) {  // the last answer
    Global<NewDay>().isWanted = false;
    TellOwned();  // a lost answer may have changed the bag
    // After a machine has slept, his record comes before the clock is set.
    for (auto type : {FunctionType::WanFa, FunctionType::MultiPlay, FunctionType::AdvForging, FunctionType::LegForging})
      RedPointManager::Instance()->CheckFunctionDailyRedPoint(type);
    MessageDispatcher<DayMsg>::SendMessage(DayMsg::NewDay, 0);
  });
}

// Seconds since 1970 by the server's calendar.
int64 CalendarTime() {
  auto last = Store()->LastServerTime;
  return ProxyUser::Instance()->ServerTime() + (last ? last->TimeZone * 3600 : 0);
}

}  // namespace

// ---- Levels

void ProxyUser::OpenLevelSect() {
  Invoke(Action<>(this,
                  [this] {
                    if (IsBackOnGeneralLevel) openLevelSect_();
                  }),
         0.2f);
}

// ---- Days

void ProxyUser::Update() {
  if (!IsServerTimeKnown()) return;
  const auto day = static_cast<int32>(CalendarTime() / kDay);
  auto& news = Global<NewDay>();
  const auto line = CClientSendMessage::GameLogicProcessLayer()->Link();
  const bool isNewDay = std::exchange(lastDayIndex_, day) != day;
  if (isNewDay) {
    Store()->TeamBattleIntstanceRewardCount = Store()->TeamBattleLevelRewardCount = 0;  // only its pages ask how many
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::Camp_UIInfoRefresh, 1);
  }
  if (isNewDay || news.line != line) news = {.isWanted = true, .line = line};
  if (!Store()->roleId) news.isWanted = false;
  if (!news.isWanted || Time::unscaledTime < news.askAt) return;
  if (!CClientSendMessage::GameLogicProcessLayer()->IsConnected()) return;
  news.askAt = Time::unscaledTime + kPatience;
  CClientSendMessage::AskQuietly(&AskForTheDay);  // he may be fighting
}

template <class Timer>
static void Tell(const Timer& timer, int64 now) {
  Guard("daily countdown", [&] { timer.onTimer(static_cast<int32>(kDay - (now + timer.offset) % kDay)); });
}

void ProxyUser::StartDailyTimeCounter(Action<int32> onTimer, int32 timeOffset) {
  if (std::ranges::find(dayTimers_, onTimer, &DayTimer::onTimer) != dayTimers_.end()) return;
  dayTimers_.push_back({std::move(onTimer), timeOffset});
  if (!dayCounter_)
    dayCounter_ = StartRoutine(DailyTimeCounter());
  else
    Tell(DayTimer(dayTimers_.back()), CalendarTime());  // the others have just been told
}

void ProxyUser::StopDailyTimeCounter(const Action<int32>& onTimer) {
  std::erase_if(dayTimers_, [&](auto& timer) { return timer.onTimer == onTimer; });
}

Routine ProxyUser::DailyTimeCounter() {
  while (!dayTimers_.empty()) {
    const int64 now = CalendarTime();
    for (auto& timer : std::vector(dayTimers_)) Tell(timer, now);
    AWAIT(Seconds(1));
  }
  dayCounter_ = nullptr;
}

// ---- Lists of tasks

void ProxyUser::ReqAddupTask(Action<const Shared<RecAddupTask>&>, Action<int32> failed) {
  if (failed) failed(-1);
}

// ---- Gift codes

void ProxyUser::ReqPickCDKey(const std::string& cdKey, Action<const Shared<RecPickCDKey>&> success,
                             Action<int32> failed) {
  init_deviceid_withtimeid();
  ::ReqPickCDKey request;
  request.CdKey = cdKey;
  request.ReqSuccessCallback =
      Action<const Shared<RecPickCDKey>&>(this, [this, success](const Shared<RecPickCDKey>& reply) {
        OnPickCDKeySuccess(*reply);
        success(reply);
        ReqServerControl(nullptr, nullptr);
      });
  request.ReqFailedCallback = failed;
  request.HttpRequest();
}

// "item:count;item:count". The account's service knows no bags: the game server is asked for each.
void ProxyUser::OnPickCDKeySuccess(const RecPickCDKey& reply) {
  GetItemScreen::Fill([content = reply.Content](GetItemScreen& screen) {
    for (auto& [id, count] : Ex::PairsOf(content, ';', ':')) {
      CClientSendMessage::SendItemGetItemWithTip(id, count);
      screen.AddItem(id, count);
    }
    screen.StartAction();
  });
}
