/*
 * Checks the trial that one or two players climb together, and the end of a season with its
 * prizes. The first test writes roles with old seasons straight to disk, lets a server turn the
 * season, and reads the result back from the same folder. The others play runs in which a host
 * enters with a guest's id, both report layers and bosses, and each leaves with a score or reward
 * of his own. Reports are sent twice in many places, because an answer may get lost and must not
 * count again.
 */
#include "com/com_instance_rank.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "engine/scene/Device.h"
#include "localserver/LocalServer.h"
#include "localserver/Roles.h"
#include "localserver/rules/Seasons.h"
#include "net/records/Mail.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// The first request of a new season ends them all. Places are known before anybody's score goes, and each prize comes
// once.
TEST(LocalServerTrials, SeasonsEndWithPrizes) {
  constexpr int32 kLongAgo = 1;
  const std::string folder = Device::persistentPath + "/seasons-test";
  std::vector<uint64> ids;
  {
    // These live in a block of their own, so that the server is the only one to use the folder
    // after it. The same holds for the server, before the folder is read again.
    local::Disk disk(folder);
    local::Roles roles(disk);
    for (int32 score : {200000, 100000}) {
      local::Role& role = roles.Create("anna", "Edda" + std::to_string(score), 1003);
      role.floors.season = role.teamBattles.season = kLongAgo;
      role.climbSeason = role.coinSeason = kLongAgo;
      // The trial is set to the season just before this one, since the clients ask for the last
      // season's ranking by name below.
      role.trial.season = local::SeasonId() - 1;
      role.trial.best = score;
      role.climbs[0][score] = 60000;
      role.teamBattles.score = role.coins[0] = static_cast<int32>(role.floors.scores[1] = score);
      role.gods.season = kLongAgo;
      // The numbers turn round here: a score of 200000 gives 5 and 100000 gives 10. The first role
      // still gets the first prize, so the smaller one ranks higher.
      role.gods.best[13005] = 1000000 / score;
      ids.push_back(role.info->id());
      roles.Save(ids.back());
    }
    disk.WriteAll();
  }
  {
    LocalServer server(folder);
    for (uint64 id : ids) {
      Client client(server.GetPorts().logic);
      Enter(server, client, "anna", std::to_string(id));
      // Any request that touches a season will do. The second player sends his after the first has
      // already ended them all, and must neither change the places nor bring more prizes.
      client.Send(CT_TeamBattle, CC_TeamBattleInstanceListReq, TeamBattleInstanceListReq());
      client.Wait(CT_TeamBattle, CC_TeamBattleInstanceListRes);
      client.Send(CT_WarriorTrail, CC_TTOBLastSeasonInfoReq, TTOBLastSeasonInfoReq());
      auto last = client.Wait(CT_WarriorTrail, CC_TTOBLastSeasonInfoRes).GetMsgData<TTOBLastSeasonInfoRes>();
      for (int32 k : {0, 1})  // both see both
        EXPECT_EQ(last->ranklist(k).uid(), std::to_string(ids[static_cast<size_t>(k)]));
    }
  }
  local::Disk disk(folder);
  local::Roles roles(disk);
  auto prizesOf = [&](uint64 id) {
    std::vector<std::string> prizes;
    // Attachments are kept in the order of the mails, so the comparison below also fails on a
    // prize that is missing, doubled or out of order.
    for (auto& mail : roles.Find(id)->mails)
      if (mail.Title == "mail_season_title") prizes.push_back(mail.Attachment);
    return prizes;
  };
  // Of the cloister, the floors, the gods, the nests, all invasions, sacrifices and the trial.
  const std::string first = "1001:50000;300003:1", second = "1001:30000;400004:1";
  EXPECT_EQ(prizesOf(ids[0]), (std::vector<std::string>{first, first, "1000:100;1134:3;10157:1", first, first, first,
                                                        "1000:300;1001:30000;300003:1"}));
  EXPECT_EQ(prizesOf(ids[1]), (std::vector<std::string>{second, second, "1000:60;1134:2;10158:1", second, second,
                                                        second, "1000:200;1001:20000;400004:1"}));
  // His place is kept with the role for later, after the scores are gone.
  EXPECT_EQ(roles.Find(ids[1])->trial.past.place, 2);
}

TEST(LocalServerTrials, TwoSeeTheSameRun) {
  LocalServer server;
  Client host(server.GetPorts().logic), guest(server.GetPorts().logic);
  std::string ids[2];
  // Each logs in, makes a role and enters again with it; the id is stored while it is handed over,
  // as the entries below need both.
  for (auto [client, name, id] : {std::tuple(&host, "anna", &ids[0]), {&guest, "ben", &ids[1]}}) {
    Enter(server, *client, name);
    Enter(server, *client, name, *id = MakeRole(*client, name));
  }
  Player stranger(server, "mal", "Mal");  // says that both fight with him
  EnterWarriorReq entry;
  entry.set_diff(1);
  // The stranger names both, one after the other. The entry then still holds the last id, the
  // guest's, and the host uses it for the real run below.
  for (auto& id : ids) {
    entry.set_clientuid(std::stoull(id));
    stranger.Ask<EnterWarriorRes>(CT_WarriorTrail, CC_EnterWarriorReq, entry);
  }
  host.Send(CT_WarriorTrail, CC_EnterWarriorReq, entry);
  BOSSDropReq beaten;
  beaten.set_uniqid(host.Wait(CT_WarriorTrail, CC_EnterWarriorRes).GetMsgData<EnterWarriorRes>()->uniqid());
  // Both report the same boss under the same run, and each gets his own share.
  for (auto* client : {&host, &guest}) {
    client->Send(CT_WarriorTrail, CC_BOSSDropReq, beaten);
    EXPECT_GT(client->Wait(CT_WarriorTrail, CC_BOSSDropRes).GetMsgData<BOSSDropRes>()->tombreward_size(), 0);
  }
  // The request is copied, so the caller's message stays without these marks. Who is the host is
  // told by the address of the client, and each report claims 20 seconds.
  auto ask = [&](Client& client, int32 code, auto request) {
    request.set_is_pvp(true);
    request.set_is_host(&client == &host);
    request.set_diff(1);
    request.set_door(1);
    request.set_pass_time(20);
    client.Send(CT_WarriorTrail, code, request);
    return client.Wait(CT_WarriorTrail, code + 1);
  };
  for (int32 layer : {2, 3}) {
    PassLevelReq passed;
    passed.set_cur_level_id(layer);
    passed.set_random_seed(layer * 1000);
    passed.set_rankscore(100);
    std::string doors[2];
    // The guest's doors are collected from two answers. If the host sees "12", the guest must have
    // "1212", which shows that the doors are the same for both and don't change when asked for
    // again.
    for (auto* client : {&host, &guest, &guest}) {  // his answer gets lost
      auto answer = ask(*client, CC_PassLevelReq, passed).GetMsgData<PassLevelRes>();
      for (int32 door : answer->door()) doors[client == &guest] += std::to_string(door);
    }
    EXPECT_EQ(doors[0] + doors[0], doors[1]);
  }
  LeaveReq won;
  won.set_is_success(true);
  won.set_level_id(3);
  auto its = ask(host, CC_LeaveReq, won).GetMsgData<LeaveRes>(),
       his = ask(guest, CC_LeaveReq, won).GetMsgData<LeaveRes>();
  // That makes 760. The guest's repeated reports don't raise it, and the time is 60 for both: two
  // layers and the end at 20 seconds each.
  EXPECT_EQ(its->scorerank(), 100 + 100 + 200 + 160 + 200);  // layers, the last with 160 s left, and the whole run
  EXPECT_EQ(his->scorerank(), its->scorerank());
  EXPECT_EQ(its->pass_time(), 60);
  EXPECT_EQ(his->pass_time(), 60);

  host.Send(CT_WarriorTrail, CC_EnterWarriorReq, entry);
  host.Wait(CT_WarriorTrail, CC_EnterWarriorRes);
  PassLevelReq passed;
  passed.set_cur_level_id(2);
  passed.set_rankscore(100);
  ask(guest, CC_PassLevelReq, passed);  // that run breaks off, and in the next one he falls at once
  LeaveReq lost;
  lost.set_level_id(1);
  // The 100 points of the run that broke off must not turn up in the new one.
  EXPECT_EQ(ask(guest, CC_LeaveReq, lost).GetMsgData<LeaveRes>()->scorerank(), 0);
}

// A host takes a guest along, who says that they have won.
class LocalServerGuest : public testing::Test {
 public:
  // The members are ready before this body runs, so the guest's id can be used. The report is the
  // same in all tests; what it is worth depends on the runs the host has begun.
  LocalServerGuest() {
    report.set_is_success(true);
    report.set_is_pvp(true);
    report.set_diff(1);
    entry.set_diff(1);
    entry.set_clientuid(guest.Id());
  }

  LocalServer server;
  Player guest{server, "anna", "Edda"}, host{server, "berta", "Falk"};
  LeaveReq report;
  EnterWarriorReq entry;
};

// His report may get lost, and come again; and somebody may say that he was there.
TEST_F(LocalServerGuest, IsRewardedOnceForEachHost) {
  auto rewards = [&] {
    guest.Ask<LeaveRes>(CT_WarriorTrail, CC_LeaveReq, report);
    return guest.Ask<WarriorInfoRes>(CT_WarriorTrail, CC_WarriorInfoReq, WarriorInfoReq())->receivedrewardscnt();
  };
  // No host has taken him along yet, so his word alone earns nothing.
  EXPECT_EQ(rewards(), 0);
  // Three runs are rewarded; the fourth leaves the count at 3. Each is reported twice, and the
  // second report must not raise it.
  for (int32 runs : {1, 2, 3, 3}) {  // full ones
    host.Ask<EnterWarriorRes>(CT_WarriorTrail, CC_EnterWarriorReq, entry);
    for (int32 again = 0; again < 2; again++) EXPECT_EQ(rewards(), runs);
  }
}

TEST_F(LocalServerGuest, IsPaidForTheWorldOfHisHost) {
  int32 before = 0;
  for (auto world : {Proto::Com::RDM_Normal, Proto::Com::RDM_Inferno_1}) {
    SwitchDifficultyReq there;
    there.set_difficulty_id(world);
    // Only the host changes his world. The guest stays where he is, so a higher payment can come
    // only from the host.
    host.Ask<SwitchDifficultyRes>(CT_Role, CC_RoleSwitchDifficultyReq, there);
    host.Ask<EnterWarriorRes>(CT_WarriorTrail, CC_EnterWarriorReq, entry);
    const auto result = guest.Ask<LeaveRes>(CT_WarriorTrail, CC_LeaveReq, report);
    const int32 first = result->warrior_reward_res().ever_reward_list(0).item_count();
    // The exchange hands back the earlier amount and stores the new one: the first must be above
    // 0, the second above the first.
    EXPECT_GT(first, std::exchange(before, first));
  }
}

// Without a word to the server: his line to the host is lost. Then he begins a run of his own.
TEST(LocalServerTrials, WhoDropsOutKeepsWhatHisBossesLeft) {
  LocalServer server;
  Player guest(server, "anna", "Edda"), host(server, "berta", "Falk");
  EnterWarriorReq entry;
  entry.set_diff(1);
  entry.set_clientuid(guest.Id());
  BOSSDropReq beaten;
  beaten.set_uniqid(host.Ask<EnterWarriorRes>(CT_WarriorTrail, CC_EnterWarriorReq, entry)->uniqid());
  EXPECT_GT(guest.Ask<BOSSDropRes>(CT_WarriorTrail, CC_BOSSDropReq, beaten)->tombreward_size(), 0);
  // Without a companion the entry begins a run of his own, which ends the one he was in. What was
  // left there comes by mail.
  entry.clear_clientuid();
  guest.Ask<EnterWarriorRes>(CT_WarriorTrail, CC_EnterWarriorReq, entry);
  guest.client.Send(CT_Mail, CC_MailGetReq, "{}");
  const auto mails = guest.client.Wait(CT_Mail, CC_MailGetRes).GetMsgDataJson<RecMailList>()->mail;
  EXPECT_EQ(mails.back().Title, "mail_left_title");
  // The old run's id no longer yields anything, or he would have the goods twice.
  EXPECT_EQ(guest.Ask<BOSSDropRes>(CT_WarriorTrail, CC_BOSSDropReq, beaten)->tombreward_size(), 0) << "once more";
}

TEST(LocalServerTrials, WhatIsBoughtIsThereAfterABreak) {
  LocalServer server;
  Player player(server, "anna", "Edda");
  EnterWarriorReq entry;
  entry.set_diff(1);
  player.Ask<EnterWarriorRes>(CT_WarriorTrail, CC_EnterWarriorReq, entry);
  UploadImageInfoReq partner;
  // The partner's likeness carries the player's own id, so a change meant for the hero could
  // easily end up in it. Its hp is watched for that reason.
  partner.mutable_imageinfo()->mutable_roleinfo()->set_id(player.Id());
  player.Ask<UploadImageInfoRes>(CT_WarriorTrail, CC_UploadImageInfoReq, partner);
  PassLevelReq passed;
  passed.set_cur_level_id(2);
  passed.set_door(1);
  passed.set_hp(0.4f);
  passed.set_energy(0.2f);
  player.Ask<PassLevelRes>(CT_WarriorTrail, CC_PassLevelReq, passed);
  auto state = [&] {  // of the hero, and of his partner's likeness
    auto run = player.Ask<WarriorInfoRes>(CT_WarriorTrail, CC_WarriorInfoReq, WarriorInfoReq());
    return std::tuple(run->roleinfo().hp(), run->roleinfo().energy(), run->imageinfo().roleinfo().hp());
  };
  // The floats are compared exactly, since they should come back as they were sent. No hp was set
  // for the partner, which reads as 0.
  EXPECT_EQ(state(), std::tuple(0.4f, 0.2f, 0.0f));
  StoreHpEnergyAddReq healing;
  // Only hp is sent. Energy must stay at 0.2 although it reads as 0 in this request, and the
  // partner must stay as he was.
  healing.set_type(1);
  healing.mutable_roleinfo()->set_hp(0.7f);
  player.Ask<StoreHpEnergyAddRes>(CT_WarriorTrail, CC_StoreHpEnergyAddReq, healing);
  EXPECT_EQ(state(), std::tuple(0.7f, 0.2f, 0.0f));
  passed.set_cur_level_id(3);
  passed.set_hp(0);  // a friend has won it for him
  player.Ask<PassLevelRes>(CT_WarriorTrail, CC_PassLevelReq, passed);
  // A layer passed with hp 0 is accepted, but the hero must have some life for the next one.
  EXPECT_GT(std::get<0>(state()), 0) << "he goes on without life";
}

}  // namespace
