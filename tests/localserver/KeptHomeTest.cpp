// Heroes whom older versions have saved go on: tests/home/README.md.
#include <filesystem>

#include "com/com_instance.pb.h"
#include "com/com_item.pb.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "core/time/DateTime.h"
#include "cs/cs_achievement.pb.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "cs/cs_quest.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "cs/cs_shop.pb.h"
#include "cs/cs_toptree.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_quest.pb.h"
#include "engine/scene/Device.h"
#include "localserver/Tables.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "net/Json.h"
#include "net/records/Quests.h"
#include "quenra/base/dispatch/msg.pb.h"
#include "tests/localserver/Client.h"

namespace fs = std::filesystem;
using namespace Proto::CS;

namespace {

// Runs a server on a fresh copy of a saved home, with the clock set to one fixed evening. Clock
// and folder are ready before the server starts, so that nothing is loaded under today's date.
class KeptHome : public testing::Test {
 protected:
  KeptHome() {
    // Ticks divided by ticks per second give the seconds from 1970 to that evening in the server's
    // zone. Less kZone this is UTC, and less the present time it is how far the clock must run
    // ahead. So the days in the saved files mean the same whenever the test runs.
    const auto evening = (DateTime(2026, 12, 29, 20) - DateTime(1970, 1, 1)) / DateTime::kTicksPerSecond;
    local::clockAhead = evening - local::kZone - std::time(nullptr);
    fs::remove_all(folder);
    fs::create_directories(folder);
    // Two steps up from the test binary, past its name and its directory, lies the tree with
    // tests/home: /work/build/tests leads to /work/tests/home/server. The server works on the
    // copy, so the saved files stay as they are.
    fs::copy(fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "tests/home/server", folder,
             fs::copy_options::recursive);
    server = std::make_unique<LocalServer>(folder);
  }
  // The offset is global and would otherwise shift the clock of whatever test runs next in this
  // process.
  ~KeptHome() override { local::clockAhead = 0; }

  const std::string folder = Device::persistentPath + "/kept-home";
  std::unique_ptr<LocalServer> server;
};

TEST_F(KeptHome, WhatAHeroIsInTheMiddleOfGoesOn) {
  Client client(server->GetPorts().logic);
  Enter(*server, client, "anna", "10001");
  auto ask = [&](int32 type, int32 code, const std::string& body) {
    std::string bytes;
    frame::IsJson(type) ? frame::WriteText(bytes, type, code, body) : frame::Write(bytes, {type, code, body});
    client.Write(bytes);
    // The answers asked for here carry the request's code plus one, which lets one helper serve
    // them.
    return client.Wait(type, code + 1);
  };
  // The first argument just names the answer's type, so that Reply can be deduced; its value isn't
  // used.
  auto tell = [&]<class Reply>(Shared<Reply>, int32 type, int32 code) {
    return ask(type, code, "").GetMsgData<Reply>();
  };

  const auto trial = tell(Shared<WarriorInfoRes>(), CT_WarriorTrail, CC_WarriorInfoReq);
  EXPECT_EQ(trial->cur_level(), 2);
  EXPECT_EQ(trial->roleinfo().hp(), 0.6f);
  const auto pools = tell(Shared<ResDrawCardPoolList>(), CT_Draw, CC_DrawCardInfoReq);
  EXPECT_EQ(pools->cardpoollist(1).drawtime(), 3);
  EXPECT_EQ(tell(Shared<ResShopTurntableLotteryInfo>(), CT_Shop, CC_ShopTurntableLotteryInfoReq)->stepone().drawtimes(),
            2);
  EXPECT_EQ(tell(Shared<ResAdvertGiftInfoList>(), CT_Shop, CC_ShopAdvertGiftInfoListReq)->giftinfolist_size(), 1);
  EXPECT_EQ(tell(Shared<GetTopTreeInfoRes>(), CT_TopTree, TT_GetTopTreeInfoReq)->infos(0).value().level(), 3);

  CommitQuestReq task;
  task.set_data_id(100101);
  Kyv2_RecvMonthCardRewardReq card;
  card.set_id(1);
  ReqActivityLoginTimeLimitReward festival;
  festival.set_activity_id(7);
  festival.add_day_id_list(1);
  PassLevelReq layer;
  layer.set_cur_level_id(3);
  // The door has to be one that the trial offers, so it comes from the answer above.
  layer.set_door(trial->doors(0));
  InstanceLeaveReq level;
  level.set_uniqid("2");
  const struct {
    const char* what;
    int32 type, code;
    std::string request;
    // Whether the first claim succeeds; the second must fail either way.
    bool isOpen = true;
  } all[] = {
      {"a quest", CT_QuestSystem, CC_QuestChapterRewardGetReq, ToJson(ReqQuestReward{1004})},
      {"one that is claimed", CT_QuestSystem, CC_QuestChapterRewardGetReq, ToJson(ReqQuestReward{1001}), false},
      {"a task", CT_Quest, CC_QuestCommitReq, task.SerializeAsString()},
      {"the season's levels", CT_PassportActivity, CC_PassportAllRewardsGetReq, "", false},
      {"its tasks", CT_PassportActivity, CC_PassportAllTaskRewardsGetReq, ""},
      {"a day of a card", CT_Shop, CC_RecvMonthCardRewardReq, card.SerializeAsString()},
      {"a day of the festival", CT_Activity, CC_ActivityLoginTimeLimitRewardReq, festival.SerializeAsString(), false},
      {"a letter's gift", CT_Mail, CC_MailGetAttachmentReq, R"({"mail_id":"59"})"},
  };
  // Claims each reward twice. Quest 1004 is open, so it returns 0 and then an error; 1001 has been
  // claimed in the saved home and is refused both times.
  for (auto& [what, type, code, request, isOpen] : all) {
    EXPECT_EQ(ask(type, code, request).nRetCode == 0, isOpen) << what;
    EXPECT_NE(ask(type, code, request).nRetCode, 0) << what << ", again";
  }
  EXPECT_EQ(ask(CT_WarriorTrail, CC_PassLevelReq, layer.SerializeAsString()).nRetCode, 0);
  const auto won = ask(CT_Instance, CC_InstanceLeaveReq, level.SerializeAsString()).GetMsgData<InstanceLeaveRes>();
  // Tests the pointer first, so that an answer without this message fails the test instead of
  // ending the process.
  EXPECT_TRUE(won && won->is_first());
}

// Some of his rows are gone, others have changed, and he knows nothing of new ones.
TEST_F(KeptHome, OtherContentTakesNothingFromAHero) {
  {
    Client client(server->GetPorts().logic);
    Enter(*server, client, "falk", "10003");
    client.Send(CT_QuestSystem, CC_QuestInfoListReq, "{}");
    client.Wait(CT_QuestSystem, CC_QuestInfoListRes);
  }
  // Ends the server first; from here on the hero is read from the folder by a Disk and Roles of
  // the test's own.
  server = nullptr;
  local::Disk disk(folder);
  local::Roles roles(disk);
  auto& role = *roles.Find(10003);

  EXPECT_EQ(role.quests.ChapterList.currentChapterId, 4);  // he was through with the third chapter, then the last one
  EXPECT_FALSE(role.quests.currentChapterRewardReceive);

  const local::ServerTable<Data::Quest> tasks("quest");
  // By task id: how far it has come and whether it is done. The lookup with at throws for an id
  // that isn't listed, so a task that nobody expects can't go unnoticed.
  const std::map<int32, std::pair<int32, bool>> done = {
      {100104, {0, false}}, {200204, {2, false}}, {200102, {1, true}}, {299999, {0, false}}};
  ASSERT_EQ(role.tasks->pending_quest_infos_size(), static_cast<int32>(done.size()));
  for (auto& task : role.tasks->pending_quest_infos()) {
    auto& [count, isCompleted] = done.at(task.data_id());
    EXPECT_EQ(task.conds(0).run_val(), count) << task.data_id();
    EXPECT_EQ(task.is_completed(), isCompleted) << task.data_id();
    // A task whose row is gone keeps its count but has no parameter to compare.
    if (auto* row = tasks.Find(task.data_id())) EXPECT_EQ(task.conds(0).param(), row->complete_cond_param0());
  }
  for (auto& record : role.achievements->achievement_infos()) {
    if (record.id() == 103) EXPECT_EQ(record.progress(), 70);  // new: it begins where the others are
    if (record.id() == 303) EXPECT_TRUE(record.is_got());      // for a level that he has long had
  }

  auto& piece = *role.worn->mutable_equip_infos(0);
  // The level also picks the list: 0 puts the affix into post_entry_info, 5 into
  // strength_entry_info, so that SettlePieces meets an unknown id in both.
  for (int32 level : {0, 5}) {
    auto& stats = *piece.mutable_equip_spec_info();
    auto& affix = *(level ? stats.mutable_strength_entry_info() : stats.mutable_post_entry_info())->add_entry_stats();
    affix.set_entry_id(99999);  // no row has it any more
    affix.set_strength_level(level);
  }
  local::SettlePieces(role);
  const local::ServerTable<Data::Entry> affixes("entry");
  for (auto* list : {&piece.equip_spec_info().post_entry_info(), &piece.equip_spec_info().strength_entry_info()}) {
    // Still one affix in each list: the unknown one must be replaced by one that has a row and a
    // value above zero, not just dropped.
    ASSERT_EQ(list->entry_stats_size(), 1);
    EXPECT_TRUE(affixes.Find(list->entry_stats(0).entry_id()) && list->entry_stats(0).val() > 0);
  }

  auto& links = role.skillLinks.data;
  EXPECT_EQ(links[1][2], 812);  // instead of a skill that is gone
  EXPECT_TRUE(links[0].contains(4) && links[1].contains(4) && links[2].contains(4));
  EXPECT_EQ(local::CountOf(role, 9001), 4);                               // which that has cost
  EXPECT_FALSE(role.worn->equip_infos(0).equip_spec_info().is_master());  // perfect pieces can be better now
  ASSERT_EQ(role.soulCores.bagInfos.size(), 2u);                          // one without a row waits until it comes back
  EXPECT_EQ(role.soulCores.bagInfos[0].sk1->lvMax, 3);
  EXPECT_EQ(role.soulCores.bagInfos[0].sk3->lvMax, 2);
  EXPECT_EQ(role.soulCores.linkInfos.size(), 1u);

  EXPECT_EQ(role.passport->challenge_quest(0).value().season_quest(0).task_id(), 7120);
  // That makes 60 of item 1000 and 2000 of item 1001 for a day: 4 x 60 = 240 and 4 x 2000 = 8000.
  EXPECT_EQ(role.mails.back().Attachment, "1000:240;1001:8000");  // four days of a card that isn't sold any more
  // An empty id means that no run is open; what it had brought him is in his bag instead.
  EXPECT_TRUE(role.trial.run.id.empty());
  EXPECT_EQ(local::CountOf(role, 2001), 4);  // its loot
  EXPECT_EQ(role.lotteries.turns[0].prize, 2003);
  EXPECT_EQ(role.lotteries.ring.size(), 2u);  // also the turn whose prize is gone counts
  EXPECT_GT(role.info->level(), 20);          // levels have become cheaper
  EXPECT_EQ(role.coins[1], 7);                // of the present season, which his file doesn't name
}

}  // namespace
