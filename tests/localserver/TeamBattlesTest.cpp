/*
 * Plays team battles against a server started in the test, over a real client connection, and
 * checks what each fight pays, counts and refuses. A fight begins with a level and a nest, which
 * yields an id, and ends by reporting that id with a result and points. Answers come back as typed
 * messages, while the code of the latest one stays in the fixture. Some tests move the server's
 * shared clock forward, and have to put it back for those that follow.
 */
#include "com/com_drop_item.pb.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_fame_hall.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_shop.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "engine/scene/Device.h"
#include "localserver/LocalServer.h"
#include "localserver/rules/Days.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

class TeamBattleServer : public testing::Test {
 protected:
  // The role is made over a connection that closes when this function returns. The tests then play
  // over a second one, which enters with the id of the role that now exists.
  void SetUp() override {
    Client first(server.GetPorts().logic);
    Enter(server, first, "Edda");
    id = MakeRole(first, "Edda");
    client = std::make_unique<Client>(server.GetPorts().logic);
    Enter(server, *client, "Edda", id);
  }
  // An answer has the code of its request plus one, so this fits only requests that are numbered
  // that way. The return code goes to result and is overwritten by the next call, including those
  // made through Begin, End and List.
  template <class Reply, class Request>
  Shared<Reply> Ask(int32 code, const Request& request) {
    client->Send(CT_TeamBattle, code, request);
    auto reply = client->Wait(CT_TeamBattle, code + 1);
    result = reply.nRetCode;
    return reply.GetMsgData<Reply>();
  }
  // An empty string stands for a refusal, so that tests can compare it or hand it on to End
  // without checking for a missing answer.
  std::string Begin(int32 level, int32 nest) {
    TeamBattleInstanceEnterReq request;
    request.set_enter_instance_id(level);
    request.set_leave_nestdiff_id(nest);
    auto reply = Ask<TeamBattleInstanceEnterRes>(CC_TeamBattleInstanceEnterReq, request);
    return reply ? reply->uniqid() : "";
  }
  // What is gained.
  std::string End(const std::string& fight, bool isWon, int32 points) {
    TeamBattleInstanceFinishReq request;
    request.set_uniqid(fight);
    request.set_is_success(isWon);
    request.set_battle_source(points);
    auto reply = Ask<TeamBattleInstanceFinishRes>(CC_TeamBattleInstanceFinishReq, request);
    std::string gained;
    // Each drop becomes item, x, count and a space, in the order of the answer: 300 of item 1001
    // read "1001x300 ". Expected strings therefore depend on that order and need the space at the
    // end.
    if (reply)
      for (auto& drop : reply->drop_list())
        gained += std::to_string(drop.item_id()) + "x" + std::to_string(drop.item_count()) + " ";
    return gained;
  }
  Shared<TeamBattleInstanceListRes> List() {
    return Ask<TeamBattleInstanceListRes>(CC_TeamBattleInstanceListReq, TeamBattleInstanceListReq());
  }

  LocalServer server{Device::persistentPath + "/team-battles-test"};
  std::string id;
  std::unique_ptr<Client> client;
  int32 result = 0;
};

TEST_F(TeamBattleServer, RewardsAFightOnce) {
  const auto fight = Begin(17001, 1001);
  EXPECT_EQ(End("another", true, 100), "");
  EXPECT_NE(result, 0);
  // The refusal must leave the fight open, for it is ended properly and paid in the next step.
  InstanceLeaveReq leave;  // as if it were a level
  leave.set_uniqid(fight);
  EXPECT_EQ(client->Ask(CT_Instance, CC_InstanceLeaveReq, leave).nRetCode, EC_INSTANCE_INFO_INVALID);
  EXPECT_EQ(End(fight, true, 120), "1001x300 1000x10 1134x1 2001x2 ");
  EXPECT_EQ(End(fight, true, 120), "1001x300 1000x10 1134x1 2001x2 ");  // told again, not given again
  EXPECT_EQ(List()->score(), 120);
  EXPECT_EQ(List()->instance_receive_count(), 1);
  // A defeat brings nothing and doesn't use up one of the rewarded fights, so the count below is
  // still 1.
  EXPECT_EQ(End(Begin(17001, 1001), false, 0), "");
  EXPECT_EQ(List()->instance_receive_count(), 1);
  // A million points are claimed, but the score rises from 120 to 340, so this victory counts for
  // 220.
  End(Begin(17001, 1001), true, 1000000);
  EXPECT_EQ(List()->score(), 340);  // no victory there is worth more
}

TEST_F(TeamBattleServer, TheHallOfFameShowsWhatTheBestWear) {
  FashionBuyReq clothes;
  clothes.set_fashion_id(200042);
  client->Send(CT_Shop, CC_FashionBuyReq, clothes);
  EXPECT_EQ(client->Wait(CT_Shop, CC_FashionBuyRes).nRetCode, 0);
  while (List()->score() < 1500) End(Begin(17001, 1001), true, 1000);
  // The score has reached at least 1500 by now. With at most 220 points from a victory, the loop
  // needs seven of them.
  client->Send(CT_FameHall, CC_GetFameHallInfoReq, GetFameHallInfoReq());
  auto hall = client->Wait(CT_FameHall, CC_GetFameHallInfoRes).GetMsgData<GetFameHallInfoRes>();
  ASSERT_TRUE(hall && hall->role_info_list_size());
  EXPECT_EQ(hall->role_info_list(0).name(), "Edda");
  EXPECT_EQ(hall->role_info_list(0).fashion_info_size(), 1);

  // This has to be read before the clock moves, since the score of the new season starts from
  // zero.
  const int32 score = List()->score();
  // The season's length isn't assumed: the clock goes on day by day until the score reads 0, and
  // gives up after 100 days rather than looping forever.
  for (int32 days = 0; days < 100 && List()->score() > 0; days++) local::clockAhead += local::kDay;  // the next season
  auto last = Ask<TeamBattleLastSeasonInfoRes>(CC_TeamBattleLastSeasonInfoReq, TeamBattleLastSeasonInfoReq());
  // The clock is reset before the assertion, which would leave the test at once on failure and
  // pass the shifted time on to the next one.
  local::clockAhead = 0;
  ASSERT_TRUE(last && last->rank_info_size());
  EXPECT_EQ(last->rank_info(0).value().host_score(), score);
}

TEST_F(TeamBattleServer, RewardsMoreFightsAtWeekends) {
  for (const bool isWeekend : {true, false}) {
    // At least one day passes even if the kind of day already fits, so that the second round
    // starts with a fresh count of fights.
    do local::clockAhead += local::kDay;
    while (local::IsWeekend() != isWeekend);
    // Five fights at weekends and three on other days bring more than the bare "1001x75 "; the one
    // after them, the sixth or the fourth, brings just that.
    for (int32 left = isWeekend ? 5 : 3; left > 0; left--)
      EXPECT_NE(End(Begin(17001, 1001), true, 0), "1001x75 ") << left;
    EXPECT_EQ(End(Begin(17001, 1001), true, 0), "1001x75 ");
  }
  local::clockAhead = 0;
}

TEST_F(TeamBattleServer, KnowsItsNests) {
  EXPECT_EQ(Begin(17002, 1001), "");  // its boss is another
  EXPECT_EQ(Begin(17001, 1), "");
  // From noon the checks don't depend on when the test is run. In the afternoon the shift is
  // negative.
  const int64 noon = local::BeginOfDay(local::Today()) + local::kDay / 2;
  local::clockAhead = noon - local::UnixTime();
  auto list = List();
  ASSERT_EQ(list->instance_list_size(), 3);
  // The difficulty is made from the type of the nest: type 1 gives 1 * 1000 + 1 = 1001, the one
  // that goes with level 17001 above.
  auto begins = [&](auto& nest) { return !Begin(nest.boss_level_id(), nest.instance_type() * 1000 + 1).empty(); };
  for (auto& nest : list->instance_list()) EXPECT_EQ(nest.is_open(), begins(nest));
  local::clockAhead += local::kDay / 2 + 60;  // some have met before midnight
  // The list is still the one from noon. Nests that were open then must let a fight begin after
  // midnight too; for those that were closed either result will do.
  for (auto& nest : list->instance_list()) EXPECT_TRUE(begins(nest) || !nest.is_open());
  local::clockAhead = 0;
}

TEST_F(TeamBattleServer, SeatsTheStrongestWhereTheyAreWanted) {
  TeamBattleMatchAIReq request;
  request.set_type(IT_TeamBattle);
  request.set_count(2);
  // Equal bounds ask for one exact power, and the sum over both robots is compared, so neither has
  // to match it exactly.
  auto strength = [&](int32 power) {
    request.set_min_power(power);
    request.set_max_power(power);
    auto robots = Ask<TeamBattleMatchAIRes>(CC_TeamBattleMatchAiReq, request);
    EXPECT_EQ(robots->info_size(), 2);
    int32 sum = 0;
    for (auto& robot : robots->info()) {
      EXPECT_NE(std::to_string(robot.roleinfo().id()), id);
      sum += robot.roleinfo().combat_power();
    }
    return sum;
  };
  EXPECT_LT(strength(1), strength(1000000));
}

}  // namespace
