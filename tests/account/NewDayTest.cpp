// Midnight at the server comes in the middle of play. What stands open then shows the new day like a page that is
// opened after a new start.
#include <filesystem>
#include <regex>
#include <set>

#include "account/ProxyUser.h"
#include "core/MessageDispatcher.h"
#include "core/events/DayMsg.h"
#include "cs/cs_instance.pb.h"
#include "data/TableEnums.h"
#include "engine/scene/Device.h"
#include "engine/ui/Label.h"
#include "features/city/MainCityScreenControl.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "features/trial/TTOBSeasonScreens.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "localserver/Roles.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Seasons.h"
#include "net/send/Activities.h"
#include "net/send/Items.h"
#include "net/send/Login.h"
#include "net/send/Roles.h"
#include "net/send/TeamBattle.h"
#include "tests/account/Road.h"
#include "tests/localserver/Client.h"
#include "ui/UINetWaitting.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::CS;

// Declared outside the unnamed namespace, or it would be a different class from the one the game
// defines.
class DailyLevelScreen;

namespace {

using City = MainCityScreen;
// One row for each page that IsOnAllPages compares. The first row has to stay the seven days'
// party, because EndsTheSevenDaysOnTheirPage takes it by its index.
struct Page {
  const char* screen;
  void (*open)(City&) = nullptr;  // what asks the server first; others are simply opened
};
const Page kPages[] = {
    {"SevenDayPartyScreen", [](City& city) { city.OnClick7Day(); }},
    {"ActivityCalendarScreen", [](City& city) { city.OnClickBtnActivityCalendar(); }},
    {"VersionActivityScreen", [](City& city) { city.OnClickBtnVersionActivity(); }},
    {"VersionActivityQuestScreen", [](City&) { CClientSendMessage::SendVersionActivityQuestInfoReq(); }},
    {"ChargeRewardScreen", [](City& city) { city.OnClickBtnChargeReward(); }},
    {"SoliderTaskScreen"},
    {"AchievementScreen"},
    {"TaskScreen"},
    {"RecommendScreen"},
    {"StoryLevelScreen2"},
    {"HookRewardsScreen"},
    {"InstanceEntranceScreen"},
    {"DailyLevelScreen",
     [](City&) {
       Store()->ShowCurInstance = 5001;
       GameUIRoots::Open<DailyLevelScreen>();
     }},
    {"EndlessCloisterScreen"},
    {"COGMainScreen"},
    {"PvpMainScreen", [](City& city) { city.OnEnterPVPScreen(); }},
    {"TeamBattleSelectInstanceScreen",
     [](City&) {
       Store()->SetTeamBattleInstanceType(TeamBattleInstType::Activity);
       CClientSendMessage::SendTeamBattleInstanceListReq();
     }},
    {"RoomScreen"},
    {"DrawCardPanel", [](City& city) { city.OnClickDrawCard(); }},
    {"ChestLotteryScreen"},
    {"PassportScreen", [](City& city) { city.OnClickPassport(); }},
    {"QuestScreen"},
    {"GuildScreen"},
    {"ExchangeShopScreen", [](City& city) { city.OnClickExchangeShop(); }},
    {"EventScreen", [](City& city) { city.OnClickEvent(); }},
    {"RankDetailPanelScreen", [](City& city) { city.OnClickInvadeRank(); }},
    {"PayShopScreen", [](City& city) { city.OnClickShop(); }},
    {"PowerBuyScreen"},
    {"CampScreen"},
    {"CampConfrontationScreen"},
    {"WorldTreeRewardScreen"},
    {"SocialScreen"},
};

// Somebody who has done today whatever can be done once a day.
void UseUp(local::Role& role) {
  const int32 today = local::Today();
  const auto now = static_cast<int32>(local::UnixTime());
  role.day = role.calendarDay = today;
  role.trial.day = role.teamBattles.day = role.duels.day = role.guildDay.day = today;
  role.trial.rewards = role.duels.rewards = role.teamBattles.activityRewards = role.teamBattles.storyRewards = 1;
  // The season goes with the counts, so that they belong to the season running on that eve.
  role.trial.season = local::SeasonId();
  role.trial.best = 100;
  role.guildDay.plunders = 1;
  role.gods.season = local::GodSeason();
  role.gods.rewardedRuns = 1;
  auto& info = *role.info;
  info.set_last_camp_gift_time(now);
  auto& daily = *info.mutable_daily_level_info()->add_pass_cnt();
  daily.set_key(IT_TreasureOfSecrtArea);
  daily.set_value(1);
  info.set_endless_cloister_last_refresh_reward_time(now);
  info.set_endless_cloister_receive_reward_cnt(2);
  // Each purchase is held as a count and its day, here one bought today.
  for (const char* key : {"power", "cores", "sweeps", "daily/1"}) role.purchases[key] = {1, today};
}

// Runs the game against a server of its own whose folder outlives it. The tests can so stop the
// server, edit the role on disk, move the clock, and start both again.
class NewDay : public Road {
 protected:
  // Resets the shared clock here rather than at the end of a test, since a failed ASSERT leaves
  // the test early.
  ~NewDay() override { local::clockAhead = 0; }
  // These two lead the game to this server instead of the one that Road holds.
  int32 Gateway() const override { return house->GetPorts().gateway; }
  int32 Web() const override { return house->GetPorts().web; }
  void SetUp() override {
    std::filesystem::remove_all(folder);
    // The server has to stand before Road::SetUp, which starts the game and asks for the ports at
    // once.
    house.emplace(folder);
    Road::SetUp();
    ASSERT_NO_FATAL_FAILURE(BeginInCity());
    role = Store()->roleId;
    // A second connection with the same account and role runs through the levels at the server,
    // which spares the game seven fights.
    Client client(house->GetPorts().logic);
    Enter(*house, client, ProxyUser::Instance()->AccountID(), std::to_string(role));
    for (int32 level : {1011, 1012, 1013, 1021, 1022, 1023, 1031}) {
      InstanceEnterReq enter;
      enter.set_enter_instance_id(level);
      enter.set_instance_difficult(1);
      client.Send(CT_Instance, CC_InstanceEnterReq, enter);
      InstanceLeaveReq leave;
      // The leave request needs the id of this very run, which only the answer to the entry tells.
      leave.set_uniqid(client.Wait(CT_Instance, CC_InstanceEnterRes).GetMsgData<InstanceEnterRes>()->uniqid());
      client.Send(CT_Instance, CC_InstanceLeaveReq, leave);
      client.Wait(CT_Instance, CC_InstanceLeaveRes);
    }
  }
  // Brings back the same role ten minutes before the given day, with everything of the old day
  // used up. The game goes first and the server after it, so nobody writes to the folder while it
  // is edited.
  void ComeOnTheEveOf(int32 day) {
    World::Reset();
    house.reset();
    SetClock(local::BeginOfDay(day) - 600);
    {
      // The block ends the life of this disk before the new server opens the folder.
      local::Disk disk(folder);
      local::Roles roles(disk);
      UseUp(*roles.Find(role));
      roles.Find(role)->info->set_level(60);
      roles.Find(role)->info->set_camp(1);
      roles.Save(role);
      // Save alone concerns the role; this puts all that is pending into the files that the next
      // server reads.
      disk.WriteAll();
    }
    house.emplace(folder);
    ComeAgain();
  }
  void ComeAgain() {
    StartGame();
    ASSERT_NO_FATAL_FAILURE(GoToSlots());
    ASSERT_NO_FATAL_FAILURE(EnterWithRole());
    ASSERT_TRUE(Play([] { return WayHome::IsInCity() && GuideMgr::Instance; }, 60));
    Untaught();
    // Leaves time for the answers and greetings that follow the arrival.
    Wait(10);
  }
  // Adds the missing part to the offset already there. With the clock at 1000 and a target of 4000
  // the offset grows by 3000; a target in the past makes it shrink.
  static void SetClock(int64 time) { local::clockAhead += time - local::UnixTime(); }
  static void BringMidnight(int32 day) {
    SetClock(local::BeginOfDay(day) - 1);
    // The game learns the new time by asking the server, and then lives through the last second
    // before midnight itself.
    CClientSendMessage::SendSyncServerTimeReq();
  }
  static Handle<ScreenBase> Get(const Page& page) { return GameUIRoots::GetUI(ScreenRow::OfClass(page.screen)->name); }
  // Opens the pages one upon another and closes none, so that midnight finds them all open.
  static void OpenAll() {
    for (auto& page : kPages) {
      if (page.open)
        Guard(page.screen, [&] { page.open(*GameUIRoots::Get<City>()); });
      else
        GameUIRoots::OpenUI(ScreenRow::OfClass(page.screen)->name);
      // The result is not checked here: a page that doesn't come is missing from what See returns,
      // and the count of pages shows it.
      Play([&] { return Get(page); }, 5);
      Wait(1);
    }
    Wait(5);
  }
  using Texts = std::multiset<std::string>;
  // Gathers the visible labels below an object as "name: text". A multiset keeps equal rows apart,
  // so a row that is lost or doubled shows up.
  static void Read(const SceneObject& object, Texts& texts) {
    // Running times become one sign: "Ends in 2 d 5 h" and "Ends in 1 d 9 h" both read "Ends in
    // ~", and so does "Ends in 12:30:05".
    static const std::regex time("([0-9]+ (d|h|min)\\b *|([0-9]+:)+[0-9]+)+");  // which goes on
    // What is inactive hides its children too, so the walk stops here.
    if (!object.ActiveSelf()) return;
    if (auto label = object.Get<Label>(); label && label->Enabled() && !label->Text().starts_with("Left: "))
      texts.insert(object.name + ": " + std::regex_replace(Label::StripMarkup(label->Text()), time, "~"));
    for (auto* child : object.Children()) Read(*child, texts);
  }
  static std::map<std::string, Texts> See() {
    // Activates each page's root and all its parents, or Read would stop at a hidden one and
    // report no texts.
    for (auto& page : kPages)  // one may have hidden another
      if (auto screen = Get(page))
        for (auto object = screen->mPanelRoot; object; object = object->Parent()) object->SetActive(true);
    Wait(5);
    std::map<std::string, Texts> all;
    for (auto& page : kPages)
      if (auto screen = Get(page))
        for (auto* child : screen->mPanelRoot->Children()) Read(*child, all[page.screen]);
    // The city lies under the pages and is compared as well. It has an entry of its own, which the
    // count in IsOnAllPages relies on.
    Read(*GameUIRoots::Get<City>()->mPanelRoot, all["MainCityScreen"]);
    return all;
  }

  const std::string folder = Device::persistentPath + "/new-day-test";
  std::optional<LocalServer> house;
  uint64 role = 0;
};

// Names the lines that one side has and the other lacks. Duplicates count: two equal rows against
// one leave one line over. Equal sets give an empty text.
std::string Difference(const std::multiset<std::string>& was, const std::multiset<std::string>& is) {
  std::string text;
  auto add = [&](const char* sign, auto& some, auto& others) {
    std::vector<std::string> only;
    // Needs sorted ranges, which multisets are.
    std::ranges::set_difference(some, others, std::back_inserter(only));
    for (auto& line : only) text += sign + line + '\n';
  };
  add("  open: ", was, is);
  add("  new:  ", is, was);
  return text;
}

// His own run would take the place of the one that he waits for.
TEST_F(NewDay, WhoWaitsInATrialsRoomKeepsItsRun) {
  ASSERT_NO_FATAL_FAILURE(ComeOnTheEveOf(local::Today() + 1));
  GameUIRoots::Open<TheTrialOfBraveScreen>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<TheTrialOfBraveScreen>()); }));
  // Lets the page finish its opening, so that what it sets then doesn't overwrite the mark below.
  Wait(1);
  auto rooms = MultiplayManager::Instance();
  rooms->RoomProperty = MakeShared<CustomRoomProperty>();
  // A value to be recognised: a run fetched for himself would replace it.
  Store()->TTOBDiff = 3;
  // Sent directly, without moving the clock, so that only the page's answer to a new day is
  // tested.
  MessageDispatcher<DayMsg>::SendMessage(DayMsg::NewDay, 0);
  Wait(1);
  EXPECT_EQ(Store()->TTOBDiff, 3);
  // The manager outlives this test, and the room must not.
  rooms->RoomProperty = nullptr;
}

TEST_F(NewDay, TellsInTheLobbyHowTheTrialsSeasonWent) {
  // The first day of the next season, so the midnight before it ends the current one.
  const int32 day = local::DayOf(local::BeginOf(local::SeasonId() + 1));
  ASSERT_NO_FATAL_FAILURE(ComeOnTheEveOf(day));
  GameUIRoots::Open<TheTrialOfBraveScreen>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<TheTrialOfBraveScreen>()); }));
  BringMidnight(day);
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<TTOBSeasonEndScreen>()); }, 30));
}

TEST_F(NewDay, BringsTheExchangeShopAndTheForgeTheirMarks) {
  const int32 day = local::Today() + 1;
  ASSERT_NO_FATAL_FAILURE(ComeOnTheEveOf(day));
  auto red = RedPointManager::Instance();
  constexpr int32 kDrawing = 2101;
  CClientSendMessage::SendItemGetItem(kDrawing, 1);
  // The item has to make the forge's mark appear first; otherwise its return after midnight would
  // prove nothing.
  ASSERT_TRUE(Play([&] { return red->CheckNeedShowDailyRefreshRedPoint(FunctionType::LegForging); }));
  red->SetDailyRefreshRedPoint(FunctionType::LegForging);  // he has looked there
  auto& marks = red->ExchangeShopRedPoint();
  marks.RemoveOneTypePoint(ExchangeShopRedPointType::All);
  BringMidnight(day);
  // Watches through all 20 seconds, which is also the time that the marks below have to come back.
  EXPECT_FALSE(Play([] { return UINetWaitting::KeepsInputAway(); }, 20)) << "the player hasn't asked for anything";
  EXPECT_TRUE(marks.CheckNeedShow());
  EXPECT_TRUE(red->CheckNeedShowDailyRefreshRedPoint(FunctionType::LegForging));
  EXPECT_TRUE(GameUIRoots::Get<City>()->control->exchangeRedPoint->ActiveSelf());
}

TEST_F(NewDay, EndsTheSevenDaysOnTheirPage) {
  // The role was made today, so this is the first day after its seven.
  const int32 day = local::Today() + 7;
  ASSERT_NO_FATAL_FAILURE(ComeOnTheEveOf(day));
  const Page& party = kPages[0];
  party.open(*GameUIRoots::Get<City>());
  ASSERT_TRUE(Play([&] { return Get(party); }));
  BringMidnight(day);
  EXPECT_TRUE(Play([&] { return !Get(party); }));
  // A refused request could still throw him out after the page has closed.
  Wait(10);
  EXPECT_TRUE(WayHome::IsInCity()) << "nothing has been asked for, and nothing is refused";
}

TEST_F(NewDay, IsOnAllPages) {
  // Finds the nearest day from tomorrow on that fits. It starts from the moved clock, so each
  // round lies after the one before.
  auto next = [&](auto isWanted) {
    int32 day = local::Today() + 1;
    while (!isWanted(day)) day++;
    return day;
  };
  // Takes the day of the month from a date such as 2024-05-01, where it is the two characters from
  // index 8 on.
  auto beginsMonth = [](int32 day) { return local::DateHere(local::BeginOfDay(day)).substr(8, 2) == "01"; };
  auto beginsSeason = [](int32 day) { return (day + local::kThursday) % local::kSeason == 0; };
  // Three midnights: an ordinary one, one that begins a month, and one that begins a season.
  for (int32 kind = 0; kind < 3; kind++) {
    const int32 day = next([&](int32 day) {
      return kind == 0 ? !beginsMonth(day) && !beginsSeason(day) : kind == 1 ? beginsMonth(day) : beginsSeason(day);
    });
    SCOPED_TRACE(local::DateHere(local::BeginOfDay(day)));
    ASSERT_NO_FATAL_FAILURE(ComeOnTheEveOf(day));
    OpenAll();
    BringMidnight(day);
    // The pages now ask for and show the new day by themselves; nobody touches them.
    Wait(20);
    const auto open = See();
    // Back to the first second of the day, so that the fresh pages are read at nearly the same
    // hour as the open ones.
    SetClock(local::BeginOfDay(day));
    ASSERT_NO_FATAL_FAILURE(ComeAgain());
    OpenAll();
    auto fresh = See();
    // The city adds one entry to those of the pages, so the count still holds when one page is
    // missing.
    EXPECT_GE(fresh.size(), std::size(kPages));  // but for one that ends after a week
    // Goes by the pages that were still open. One that midnight closed is not compared.
    for (auto& [page, texts] : open) EXPECT_EQ(Difference(texts, fresh[page]), "") << page;
  }
}

}  // namespace
