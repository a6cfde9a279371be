/*
 * Feeds decoded replies and raw frames to the network handlers and reads back what the role's
 * store then answers. The first tests hand a reply to a handler of the store and query that same
 * store, so the order of the replies matters. The last test goes one layer lower: it sends command
 * words with their bytes through the frame handler and looks only at whether the wait for an
 * answer is over.
 */
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/Tables.h"
#include "data/data_instance.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Sprite.h"
#include "features/trial/WarriorTrialBuffVo.h"
#include "net/CHandleRecveMsg.h"
#include "net/CNetRecvMsg.h"
#include "net/Frame.h"
#include "net/NetDataMgr.h"
#include "ui/UINetWaitting.h"

using namespace Proto::CS;

namespace {

struct RoleReplies : TablesTest {
  RoleReplies() {
    Put<Data::RoleInit>("role_init", {"role_job: 1003 job_index: 1"});
    Put<Data::Instance>("instance",
                        {"id: 1011 diffcult: 1 job_sign: 1 chapter_id: 101 chapter_type: 1",
                         "id: 1012 diffcult: 1 job_sign: 1 chapter_id: 101 chapter_type: 1 pre_instance_id: '1011'",
                         "id: 1011 diffcult: 2 job_sign: 1 chapter_id: 101 chapter_type: 2"});
  }
  Shared<InstanceGetByTypeRes> Chapters(int32 passedLevel, int32 stars) {
    auto reply = MakeShared<InstanceGetByTypeRes>();
    reply->set_type(IT_General);
    auto& chapter = *reply->add_info();
    chapter.set_chapter_id(101);
    auto& level = *chapter.add_instance_list();
    level.set_instance_id(passedLevel);
    level.set_pass_star(static_cast<Proto::Com::InstanceStar>(stars));
    return reply;
  }
  const Ptr<NetDataMgr> store = Store();
};

TEST_F(RoleReplies, ChaptersKnowWhatHasBeenPassed) {
  store->HandlerSpaceInstanceGetInstChapterRes(Chapters(1011, 0));
  EXPECT_FALSE(store->IsInstancePass(1011, 1));
  // The same level comes again with three stars. Zero stars made it known but not passed, and the
  // newer reply takes the place of the older.
  store->HandlerSpaceInstanceGetInstChapterRes(Chapters(1011, 3));
  EXPECT_TRUE(store->IsInstancePass(1011, 1));
  EXPECT_EQ(store->GetTotalPassStarsByChapterId(101, 1), 3);

  // The push after a level counts only for the level that has been played.
  auto trap = MakeShared<InstanceGetByChapterTrap>();
  trap->mutable_info()->set_chapter_id(101);
  // Both levels carry one star, but only the entered one is taken over: 1011 keeps its 3 and 1012
  // adds 1, where taking both would give 1 + 1 = 2.
  for (int32 id : {1011, 1012}) {
    auto& level = *trap->mutable_info()->add_instance_list();
    level.set_instance_id(id);
    level.set_pass_star(Proto::Com::StarOne);
  }
  store->SetInstEnterId(1012);
  store->HandlerSpaceInstanceSingleInstChapterTrap(trap);
  EXPECT_EQ(store->GetTotalPassStarsByChapterId(101, 1), 3 + 1);
}

TEST_F(RoleReplies, EventsStandOnKnownLevelsOnly) {
  auto reply = MakeShared<LevelRandomEventInfoGetRes>();
  auto& entry = *reply->add_event_list();
  entry.set_key(RET_GoldChest);
  // Level 7 has no instance row, so its event is dropped and the list below holds one entry.
  for (int32 id : {1012, 7}) {
    auto& place = *entry.mutable_value()->add_levels();
    place.set_level_id(id);
    place.set_diff(1);
    place.set_pos_index(2);
  }
  store->HandleLevelRandomEventInfoGetRes(reply);
  ASSERT_EQ(store->LevelEventInfos[RET_GoldChest].size(), 1u);
  auto row = store->LevelEventInfos[RET_GoldChest][0]->instData;
  EXPECT_EQ(store->GetLevelRandomEventPos(RET_GoldChest, row), 2);
  EXPECT_TRUE(store->IsInstanceInEvent(RET_GoldChest, 1012, 1));
  EXPECT_FALSE(store->IsInstanceInEvent(RET_GoldChest, 1011, 1));
  EXPECT_FALSE(store->IsChapterInEvent(RET_LevelChaos, 101, 1));

  store->ChapterRandomEventTipsShowed(101, 1);
  // A repeated reply must leave the note that the tip was shown, or the player would see it again
  // after each visit.
  store->HandleLevelRandomEventInfoGetRes(reply);  // the city asks each time
  EXPECT_TRUE(store->IsRandomEventTipsShowed(RET_GoldChest, row, 2));
}

TEST_F(RoleReplies, RanksOfRewards) {
  // A lone number matches just itself, and a pair includes both ends. An upper end of -1 leaves
  // the area open, so 500 lies in 11,-1 and so does the rank -1, while rank 0 is outside even
  // where the pair starts at 0.
  const std::tuple<const char*, int32, bool> cases[] = {{"5", 5, true},      {"5", 6, false},      {"1,10", 10, true},
                                                        {"1,10", 11, false}, {"11,-1", 500, true}, {"11,-1", 3, false},
                                                        {"0,10", 0, false},  {"11,-1", -1, true}};
  for (auto& [area, rank, isIn] : cases) EXPECT_EQ(NetDataMgr::InThisAreaTTOB(area, rank), isIn) << area << " " << rank;
}

TEST_F(RoleReplies, APartnerInATrialBuysWithoutTheServer) {
  Put<Data::WarriorTrialBuff>("warrior_trial_buff", {"id: 3"});
  store->isLimitState = true;  // the hero's attributes stay
  store->SetTTOBStoreCoin(10);
  store->TTOBLocalStoreBuy(3, 11, false);  // too dear
  EXPECT_TRUE(store->TTOBBuffInfos.empty());
  store->TTOBLocalStoreBuy(3, 4, false);
  // The purse goes 10 - 4 - 4 = 2. A found buff is charged and raises the level like a bought one,
  // yet the purchase count stays at 1.
  store->TTOBLocalStoreBuy(3, 4, true);  // found, not bought
  EXPECT_EQ(store->TTOBStoreCoin(), 2);
  EXPECT_EQ(store->TTOBBuffInfos[3]->lv, 2);
  EXPECT_EQ(store->TTOBStoreBuyInfos[3], 1);
  // Selling removes the buff with both of its levels at once and pays the given 5.
  store->TTOBLocalStoreSell(3, 5);
  EXPECT_EQ(store->TTOBStoreCoin(), 7);
  EXPECT_TRUE(store->TTOBBuffInfos.empty());
}

// Whatever a server sends, the game goes on, and nobody waits for it any longer.
TEST_F(RoleReplies, NothingThatArrivesEndsTheGame) {
  auto overlay = SceneObject::Create("overlay")->Add<UINetWaitting>();
  overlay->goBoxCollider = SceneObject::Create("blocker");
  overlay->goMask = SceneObject::Create("mask");
  overlay->spriAnimation = SceneObject::Create("spinner")->Add<Sprite>();
  int32 handled = 0;
  for (int32 type = 1; type <= 110; type++)
    for (int32 code = 1; code <= 145; code++) {
      std::string waits;
      // A success without a body, a success whose field 1 announces 127 bytes but brings one, and
      // a failure code.
      for (auto [outcome, body] : {std::pair(0, ""), {0, "\x0a\x7f{"}, {7, ""}}) {
        UINetWaitting::WaitResponse(
            type, code, 0, [](int32) {}, false);
        CNetRecvMsg msg;
        msg.m_nMsgID = frame::CommandWord(type, code);
        msg.m_nCmdType = type;
        msg.m_nCmdCode = code;
        msg.nRetCode = outcome;
        msg.Msg_Bytes = msg.Msg_Body1 = body;
        Guard("a frame", [&] { CHandleRecveMsg::Handle(msg); });
        waits += UINetWaitting::HasResponse(type, code) ? "waits " : "";
      }
      const bool isHandled = waits.empty();
      handled += isHandled;
      // A command has to be handled for all three outcomes or for none; a mixture means that some
      // answer left the player waiting.
      EXPECT_TRUE(isHandled || waits == "waits waits waits ") << type << " " << code;
      UINetWaitting::RemoveAll();
    }
  // Keeps the loop from passing when nothing is handled at all.
  EXPECT_GT(handled, 500);
  EXPECT_TRUE(Store());
}

}  // namespace
