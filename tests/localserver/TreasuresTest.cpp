/*
 * Plays levels, towers and their side events as one player against a local server, and checks that
 * treasure is given once, whatever is asked again. Entering a level yields an id and the goods it
 * promises; chests, bosses, waves and graves are then reported under that id, and leaving with it
 * wins the level and pays out. Most requests go through the fixture's player, who also checks the
 * return code when one is named. Tests about days or events move the shared clock and must move it
 * back.
 */
#include <numeric>
#include <set>

#include "com/com_drop_item.pb.h"
#include "com/com_role.pb.h"
#include "com/com_task.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_task.pb.h"
#include "localserver/LocalServer.h"
#include "localserver/rules/Days.h"
#include "net/records/Mail.h"
#include "net/records/Quests.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// A plain level of the story that most tests can win at once, and the number by which a chest is
// opened and its dice are thrown.
constexpr int32 kLevel = 1012, kBossChest = 2;

// The server is declared before the player, whose constructor needs it, and is destroyed after
// him.
struct Treasures : testing::Test {
  // This hides the free function Enter of the test client, so tests that log in another connection
  // have to write ::Enter.
  Shared<InstanceEnterRes> Enter(int32 level) {
    InstanceEnterReq request;
    request.set_enter_instance_id(level);
    request.set_instance_difficult(1);
    return player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, request);
  }
  // Leaving with the id is all a victory takes here; no sign of success is sent.
  Shared<InstanceLeaveRes> Win(const InstanceEnterRes& level) {
    InstanceLeaveReq request;
    request.set_uniqid(level.uniqid());
    return player.Ask<InstanceLeaveRes>(CT_Instance, CC_InstanceLeaveReq, request);
  }
  LocalServer server;
  Player player{server, "anna", "Edda"};
};

// Sums the amounts, not the entries: 5 of one item and 20 of another count as 25. The start value
// makes the sum 64 bits wide, as accumulate takes its type from there.
int64 Count(const google::protobuf::RepeatedPtrField<Proto::Com::InstanceDropItem>& items) {
  return std::accumulate(items.begin(), items.end(), int64{0},
                         [](int64 sum, auto& one) { return sum + one.item_count(); });
}

TEST_F(Treasures, DiceMultiplyWhatIsInAChestUntilItIsWon) {
  auto level = Enter(1013);
  OpenCollectionReq open;
  open.set_collectionid(kBossChest);
  open.set_uniqid(level->uniqid());
  auto chest = player.Ask<OpenCollectionRes>(CT_Instance, CC_OpenCollectionReq, open);
  auto repeated = player.Ask<OpenCollectionRes>(CT_Instance, CC_OpenCollectionReq, open);  // the answer was lost
  EXPECT_EQ(repeated->SerializeAsString(), chest->SerializeAsString());
  int32 first = chest->dicefristmulti(), second = chest->dicesecondmulti();
  ASSERT_GT(first, 0);
  ASSERT_GT(second, 0);
  // The reward in the answer is already multiplied by the sum of both dice, so dividing gives the
  // plain content. With dice 2 and 3 and a count of 50, that is 10; if the second die then shows
  // 6, the chest must hold 10 * (2 + 6) = 80.
  const int64 once = Count(chest->basereward()) / (first + second);

  RandomDiceReq again;
  again.set_collectionid(kBossChest);
  again.set_uniqid(level->uniqid());
  // Dice are numbered from 1, and only the second is thrown again; the first keeps its value for
  // the sums below.
  again.set_indexdice(2);
  Shared<RandomDiceRes> thrown;
  // Ten throws are granted, and each replaces the one before, so only the last is compared.
  for (int32 treasures = 10; treasures > 0; treasures--)
    thrown = player.Ask<RandomDiceRes>(CT_Instance, CC_RandomDiceReq, again);
  player.Ask<RandomDiceRes>(CT_Instance, CC_RandomDiceReq, again, EC_INSTANCE_INFO_INVALID);  // he has no more
  second = thrown->dicemulti();
  EXPECT_EQ(Count(thrown->basereward()), once * (first + second));
  again.set_indexdice(3);
  player.Ask<RandomDiceRes>(CT_Instance, CC_RandomDiceReq, again, EC_INSTANCE_INFO_INVALID);

  // What is paid at the end is the sum of what the level promised on entering and the chest with
  // its latest dice, not with those it was opened with.
  auto won = Win(*level);
  EXPECT_EQ(Count(won->drop_list().drop_list()),
            Count(level->weak_monster_drop().drop_list()) + once * (first + second));
  again.set_indexdice(1);
  player.Ask<RandomDiceRes>(CT_Instance, CC_RandomDiceReq, again, EC_INSTANCE_INFO_INVALID);
}

TEST_F(Treasures, ABattleLeavesItsGoodsOnce) {
  auto level = Enter(1013);
  BattleDropReq request;
  request.set_uniqid(level->uniqid());
  // The first group leaves nothing in this level, the second leaves something once and then no
  // more. The first pair is spelled out because the type of the list is deduced from it.
  for (auto [group, isLeft] : {std::pair(9402, false), {9501, true}, {9501, false}}) {
    request.set_dropgroupid(group);
    EXPECT_EQ(player.Ask<BattleDropRes>(CT_Instance, CC_BattleDropReq, request)->rewards_size() > 0, isLeft) << group;
  }
  // The goods of the battle are paid with the victory, on top of those promised on entering.
  EXPECT_GT(Count(Win(*level)->drop_list().drop_list()), Count(level->weak_monster_drop().drop_list()));
}

// A player comes before any robot, if he is of about the same level, and reads of it.
TEST_F(Treasures, OtherPlayersAnswerAtGravesAndHearOfIt) {
  MakeRole(player.client, "Hedda", 1006);  // nobody meets himself
  Player other(server, "berta", "Falk");
  // The box is fetched anew with each call, so the counts below show what the server holds at that
  // moment.
  const auto mails = [&] {
    other.client.Send(CT_Mail, CC_MailGetReq, "{}");
    return other.client.Wait(CT_Mail, CC_MailGetRes).GetMsgDataJson<RecMailList>()->mail;
  };
  const size_t before = mails().size();
  InvatesSendMailReq tell;
  tell.set_type(IT_Grave);
  tell.set_roleid(other.Id());
  Enter(kLevel);
  // He is told of a grave before the server has brought the two together, which must not send him
  // anything.
  player.Ask<InvatesSendMailRes>(CT_Instance, CC_InvatesSendMailReq, tell);
  EXPECT_EQ(mails().size(), before) << "they haven't met";
  InstanceLuanRuReq request;
  // The new role falls within levels 1 to 3. Only one opponent is wanted, so a robot in his place
  // would show at once.
  request.set_minlevel(1);
  request.set_maxlevel(3);
  request.set_count(1);
  request.set_type(IT_Grave);
  auto found = player.Ask<InstanceLuanRuRes>(CT_Instance, CC_InstanceLuanRuReq, request);
  ASSERT_EQ(found->info_size(), 1);
  EXPECT_EQ(found->info(0).roleinfo().id(), other.Id());
  // Told twice, he still gets a single mail.
  for (int32 i = 0; i < 2; i++) player.Ask<InvatesSendMailRes>(CT_Instance, CC_InvatesSendMailReq, tell);
  EXPECT_EQ(mails().size(), before + 1);
  EXPECT_EQ(mails().back().Title, "mail_victor_title");
  EXPECT_EQ(mails().back().SEND_UID, player.id);  // so that he can be found
  // With the mail gone the box is back at its first size. Were the limit kept by looking for the
  // old mail, the next message would bring another.
  other.client.Send(CT_Mail, CC_MailDelReq, R"({"mail_id":")" + std::to_string(mails().back().Id) + "\"}");
  other.client.Wait(CT_Mail, CC_MailDelRes);
  player.Ask<InvatesSendMailRes>(CT_Instance, CC_InvatesSendMailReq, tell);
  EXPECT_EQ(mails().size(), before) << "once a day, though he has thrown it away";
}

// For who plays past midnight, too.
TEST_F(Treasures, LevelsOfTheDayCanBeWonThreeTimesADay) {
  constexpr int32 kOfTheDay = 15001;
  InstanceEnterReq request;
  request.set_enter_instance_id(kOfTheDay);
  request.set_instance_difficult(1);
  // Three victories and a refused fourth entry on the first day, then the same on the next, which
  // shows that the count starts again.
  for (int32 day = 0; day < 2; day++) {
    for (int32 i = 0; i < 3; i++) Win(*Enter(kOfTheDay));
    player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, request, EC_InstanceEnterCount);
    local::clockAhead += local::kDay;
  }
  local::clockAhead = 0;
}

// Who climbs a lower floor again goes on above the highest, and is ranked by that one's time.
TEST_F(Treasures, EachTowerPromisesItsOwnAndRemembersTheHighestFloor) {
  constexpr int32 kTowers = 8000, kForSkills = 9001, kForArmour = 2003;
  for (auto [tower, promised] : {std::pair(1, kForSkills), {2, kForArmour}}) {
    ptrdiff_t found = 0;
    // Floor 1 is climbed twice, the second time after floor 2, and floor 3 must still be open
    // afterwards.
    for (int32 floor : {1, 2, 1, 3}) {
      SCOPED_TRACE("tower " + std::to_string(tower) + ", floor " + std::to_string(floor));
      InstanceEnterReq request;
      request.set_enter_instance_id(kTowers);
      request.set_enter_level_id(floor);
      request.set_endlesstype(tower);
      auto level = player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, request);
      // Adds up over all four climbs, so the expected 1 means that the promised item comes on one
      // floor only and isn't offered again on the repeated one.
      found +=
          std::ranges::count(level->weak_monster_drop().drop_list(), promised, &Proto::Com::InstanceDropItem::data_id);
      Win(*level);
      EndlessUpDateReq time;
      time.set_steplevel(floor);
      // Higher floors get shorter times: 60000, 30000, 60000 again and 20000. The ranking must
      // show floor 3 with 20000, not a sum or the latest time of a lower floor.
      time.set_pass_time(60000 / floor);
      player.Ask<EndlessUpDateRes>(CT_EndlessCloister, tower == 1 ? CC_EndlessUpDateReq : CC_EndlessTalentUpDateReq,
                                   time);
    }
    EXPECT_EQ(found, 1) << tower;
    // Each tower has its own requests for times and for the ranking, though they share the message
    // types.
    auto ranking = player.Ask<EndlessRankListRes>(
        CT_EndlessCloister, tower == 1 ? CC_EndlessRankListReq : CC_EndlessTalentRankListReq, EndlessRankListReq());
    EXPECT_EQ(std::pair(ranking->cur_step(), ranking->total_time()), std::pair(3, 20000));
  }
}

// Treasures that are left at the end of a level of the story open something.
TEST_F(Treasures, WhatIsCarriedToTheEndIsWorthSomething) {
  InstanceLeaveReq request;
  request.set_uniqid(Enter(kLevel)->uniqid());
  // A hundred treasures are claimed and ten drops come of it. The same report sent again must
  // bring the same answer to the byte.
  request.set_treasurenum(100);
  auto won = player.Ask<InstanceLeaveRes>(CT_Instance, CC_InstanceLeaveReq, request);
  EXPECT_EQ(won->drop_list_treasure().drop_list_size(), 10);
  EXPECT_EQ(player.Ask<InstanceLeaveRes>(CT_Instance, CC_InstanceLeaveReq, request)->SerializeAsString(),
            won->SerializeAsString());
}

// Helpers are members of the same guild; the boss gives his treasure once.
TEST_F(Treasures, ABossGuardsHisTreasureOnce) {
  auto level = Enter(1021);
  InstanceDefBossReq call;
  // Nobody has these ids, which is no error: the list of helpers is just empty. In a level without
  // such a boss the same call is refused, as the last step shows.
  call.set_ids("9001,9002");
  EXPECT_EQ(player.Ask<InstanceDefBossRes>(CT_Instance, CC_InstanceDefBossReq, call)->otherarchive_size(), 0);
  DefBossFinishReq finish;
  finish.set_uniqid(level->uniqid());
  finish.set_level_building_id(1);
  auto reward = player.Ask<DefBossFinishRes>(CT_Instance, CC_DefBossFinishReq, finish);
  EXPECT_EQ(reward->dicenum_size(), 1);
  EXPECT_GT(reward->reward_size(), 0);
  // The second report is answered without an error, but with nothing in it.
  EXPECT_EQ(player.Ask<DefBossFinishRes>(CT_Instance, CC_DefBossFinishReq, finish)->reward_size(), 0);
  Enter(kLevel);
  player.Ask<InstanceDefBossRes>(CT_Instance, CC_InstanceDefBossReq, call, EC_INSTANCE_INFO_INVALID);
}

// Events come with the next day, to levels that are won, and last until they are won again.
TEST_F(Treasures, SomethingHappensInWonLevels) {
  const auto events = [&] {
    return player.Ask<LevelRandomEventInfoGetRes>(CT_Instance, CC_LevelRandomEventInfoGetReq,
                                                  LevelRandomEventInfoGetReq());
  };
  // Nothing happens before a victory, nor on the same day after it; only the clock brings the
  // event.
  EXPECT_EQ(events()->event_list_size(), 0);
  Win(*Enter(kLevel));
  EXPECT_EQ(events()->event_list_size(), 0);
  local::clockAhead += local::kDay;
  auto today = events();
  ASSERT_EQ(today->event_list_size(), 1);
  EXPECT_EQ(today->event_list(0).key(), RET_GoldChest);
  EXPECT_EQ(today->event_list(0).value().levels(0).level_id(), kLevel);
  // A climb with a rank is apart from the level itself: it has one collection drop rather than
  // two, and winning it must not use the event up.
  InstanceEnterReq floor;  // where nothing of it happens
  floor.set_enter_instance_id(kLevel);
  floor.set_enter_rank(1);
  auto climbed = player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, floor);
  EXPECT_EQ(climbed->collection_drop_size(), 1);
  Win(*climbed);
  auto level = Enter(kLevel);
  // One drop is the level's own and the other comes from the event. After this victory the next
  // entry has one again.
  EXPECT_EQ(level->collection_drop_size(), 2);
  Win(*level);
  EXPECT_EQ(events()->event_list_size(), 0);
  EXPECT_EQ(Enter(kLevel)->collection_drop_size(), 1);
  local::clockAhead -= local::kDay;
}

// Who breaks in there, before the grave or after it, is worth what he is worth elsewhere.
TEST_F(Treasures, AnAbyssPaysOnce) {
  constexpr int32 kWithGrave = 1022;
  // The level has to be won a day earlier for an event to come to it.
  Win(*Enter(kWithGrave));
  local::clockAhead += local::kDay;
  player.Ask<LevelRandomEventInfoGetRes>(CT_Instance, CC_LevelRandomEventInfoGetReq, LevelRandomEventInfoGetReq());
  InstanceLuanRuReq invader;
  invader.set_maxlevel(5);
  invader.set_count(1);
  invader.set_type(IT_Invates);
  TombFinishReq beaten;
  beaten.set_uniqid(Enter(kWithGrave)->uniqid());
  player.Ask<InstanceLuanRuRes>(CT_Instance, CC_InstanceLuanRuReq, invader);
  std::vector<int64> coins;
  // Both are beaten within the same entry, and the last item of each reward is compared: level 3
  // brings 5 coins and level 106 brings 15.
  for (int32 level : {3, 106}) {
    beaten.set_monsterlevel(level);
    coins.push_back(
        player.Ask<TombFinishRes>(CT_Instance, CC_TombFinishReq, beaten)->tombreward().rbegin()->item_count());
  }
  EXPECT_EQ(coins, (std::vector<int64>{5, 15}));
  local::clockAhead -= local::kDay;
}

// The last wave decides, though the game may end before it can say so. Whose line was cut goes on there.
TEST_F(Treasures, AWonLevelIsWon) {
  BattleFoeFinishReq wave;
  wave.set_uniqid(Enter(1013)->uniqid());
  wave.set_instance_id(1013);
  // Logs the role in again on the same connection and reads the furthest level from the message
  // that follows. The argument is put into the JSON behind the id, so it has to begin with a comma
  // if it isn't empty.
  const auto furthestLevel = [&](const char* how) {
    player.client.Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + player.id + '"' + how + '}');
    auto trap = player.client.Wait(CT_Instance, CC_InstanceInitTrap).GetMsgData<InstanceInitTrap>();
    return trap->last_general_instance();
  };
  // The check comes before each report: after wave 2 the level still isn't won, and only wave 3
  // can change that.
  for (int32 index : {2, 3}) {
    EXPECT_EQ(furthestLevel(""), 1011);
    wave.set_index(index);
    player.Ask<BattleFoeFinishRes>(CT_Instance, CC_BattleFoeFinishReq, wave);
  }
  // Coming back after a lost line leaves the level undecided, so this must be asked first. The
  // plain login after it settles the victory and shows 1013.
  EXPECT_EQ(furthestLevel(R"(,"isBack":true)"), 1011);
  EXPECT_EQ(furthestLevel(""), 1013);
  constexpr int32 kWinTwo = 1;
  auto today = player.Ask<DailyTaskRes>(CT_DailyTask, CC_DailyTaskReq, DailyTaskReq());
  // One victory is counted for the day, in spite of the repeated logins.
  EXPECT_EQ(today->daily_task().tasks(kWinTwo).task_data(), 1);

  InstanceEnterReq floor;
  floor.set_enter_instance_id(1013);
  floor.set_instance_difficult(1);
  floor.set_enter_rank(1);
  // The wave still has index 3 from the loop, so the last one of this climb is reported right
  // away, and the next login must count floor 1 as passed.
  wave.set_uniqid(player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, floor)->uniqid());
  player.Ask<BattleFoeFinishRes>(CT_Instance, CC_BattleFoeFinishReq, wave);
  player.client.Send(CT_Account, CC_RoleLoginReq, R"({"charid":")" + player.id + "\"}");
  auto won = player.client.Wait(CT_Instance, CC_InstanceGetByChapterTrap).GetMsgData<InstanceGetByChapterTrap>();
  EXPECT_EQ(won->info().instance_list(won->info().instance_list_size() - 1).max_passrank(), 1);
}

// Whoever helps on a floor knows neither its level by that nor the floors below.
TEST_F(Treasures, HelpersHaveTheirFirstVictoriesStillBeforeThem) {
  constexpr int32 kUnknown = 1023;
  InstanceEnterReq floor;
  floor.set_enter_instance_id(kUnknown);
  floor.set_instance_difficult(1);
  auto enter = [&](int32 rank) {
    floor.set_enter_rank(rank);
    return player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, floor);
  };
  auto hasFirstPrize = [](const InstanceEnterRes& level) {
    constexpr int32 kDiamonds = 1000;
    return std::ranges::count(level.weak_monster_drop().drop_list(), kDiamonds,
                              &Proto::Com::InstanceDropItem::data_id) > 0;
  };
  // Neither the first prize nor a first victory is to be had on a floor of a level he hasn't won
  // himself.
  EXPECT_FALSE(hasFirstPrize(*enter(1)));
  EXPECT_FALSE(Win(*enter(1))->is_first());
  player.client.Send(CT_QuestSystem, CC_QuestInfoListReq, "\"\"");
  auto quests = player.client.Wait(CT_QuestSystem, CC_QuestInfoListRes).GetMsgDataJson<ResQuestInfoList>();
  EXPECT_TRUE(quests->ChapterList.chapterData.empty());  // "Win 2-3"
  // The earlier win on the floor didn't take this away: the level's own first victory is still to
  // come.
  EXPECT_TRUE(Win(*Enter(kUnknown))->is_first());
  // The prize lies on the lowest floor he hasn't won since: first on floor 1, and after winning
  // that on floor 2.
  EXPECT_FALSE(hasFirstPrize(*enter(2)));
  EXPECT_TRUE(hasFirstPrize(*enter(1)));
  Win(*enter(1));
  EXPECT_FALSE(hasFirstPrize(*enter(1)));
  EXPECT_TRUE(hasFirstPrize(*enter(2)));
}

// It comes but once, so that all it is known for comes at once.
TEST_F(Treasures, ALevelThatOpensForAWhileBringsAllItShows) {
  constexpr int32 kShallows = 4101;
  Win(*Enter(kLevel));
  // Only the kinds of items matter here, and a set drops those that come more than once.
  std::set<int32> brought;
  const auto level = Enter(kShallows);
  for (auto& one : level->weak_monster_drop().drop_list()) brought.insert(one.data_id());
  EXPECT_TRUE(brought.contains(1001) && brought.contains(2001));
  InstanceEnterReq again;
  again.set_enter_instance_id(kShallows);
  again.set_instance_difficult(1);
  // Entering alone uses the level up: it was left neither won nor lost, and still can't be entered
  // again.
  player.Ask<InstanceEnterRes>(CT_Instance, CC_InstanceEnterReq, again, EC_INSTANCE_INFO_INVALID);
}

// Players can't make her: she waits among their heroes from then on, once.
TEST_F(Treasures, SableLandsWhenTheBriarKingHasFallen) {
  // A second connection on the same account picks the role, so the first one can go on playing.
  Client choosing(server.GetPorts().logic);
  ::Enter(server, choosing, "anna");
  const auto choose = [&](uint64 id) {
    return choosing.Ask(CT_Account, CC_RoleLoginReq, R"({"charid":")" + std::to_string(id) + "\"}");
  };
  Win(*Enter(1012));
  EXPECT_EQ(choose(player.Id() + 1).nRetCode, EC_USERNotFoundRole);
  Win(*Enter(1013));
  Win(*Enter(1013));
  // The new hero gets the id after the player's. Two victories must not make two of her, so the id
  // after hers has to be unknown.
  EXPECT_EQ(choose(player.Id() + 2).nRetCode, EC_USERNotFoundRole);
  const auto sable = choose(player.Id() + 1).GetMsgData<RoleBaseInfoRes>();
  ASSERT_TRUE(sable);
  EXPECT_EQ(sable->role_info().name(), "Sable");
  EXPECT_EQ(sable->role_info().role_job(), 1009);
}

}  // namespace
