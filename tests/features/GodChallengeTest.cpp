/*
 * Plays the offline god battles through the client's own screens, then checks a few exchanges that
 * need no fight. The GodRoad helpers open the main screen, find a level by its id, wait for the
 * god and end the battle by killing what has come; the tests read the outcome from the result
 * screen and from Store(). What takes time is awaited with Play, which polls a condition up to a
 * limit, so the finders look everything up anew and give null until it is there. A disturbance of
 * the server has to be set before the click whose answer it is meant for.
 */
#include "account/ProxyUser.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_role.pb.h"
#include "data/Language.h"
#include "features/challenges/gods/COGInstanceList.h"
#include "features/challenges/gods/COGMainScreen.h"
#include "features/challenges/gods/COGScreenControl.h"
#include "features/challenges/gods/ChallengeGodFightingScreen.h"
#include "features/challenges/gods/ChallengeGodInstanceItemControl.h"
#include "features/challenges/gods/ChallengeGodResultControl.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineAdScreen.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineMgr.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineResultScreen.h"
#include "features/challenges/gods/quick/COGQuickDetailScreen.h"
#include "features/challenges/gods/quick/COGQuickDetailScreenControl.h"
#include "features/items/RoleLevelUpScreen.h"
#include "features/ranks/RankDetailPanel.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "features/ranks/RankRows.h"
#include "features/versus/PVPServManager.h"
#include "localserver/rules/Days.h"
#include "net/CHandleRecveMsg.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/GodChallenge.h"
#include "net/send/Login.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "tests/account/Road.h"
#include "tests/features/Growth.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::CS;

// ---- The battles, as a player gets into them and out again

class GodRoad : public Road {
 protected:
  // Null without the screen as well as without its control, so a poll may call it at any time.
  // Code that dereferences it directly relies on an earlier wait.
  static Handle<COGScreenControl> Hub() {
    auto hub = GameUIRoots::Get<COGMainScreen>();
    return hub ? hub->control : nullptr;
  }
  // Also serves as the sign that a battle has ended: it is null until the result screen has its
  // control, and again once a new try has closed it.
  static Handle<ChallengeGodResultControl> Result() {
    auto result = GameUIRoots::Get<ChallengeGodOfflineResultScreen>();
    return result ? result->control : nullptr;
  }
  // Gives back a finder, not a button: each call walks from the screen through the list to the
  // level again, and any missing step yields null. The member pointer lets one finder serve both
  // singleInstLst and quickInstLst.
  static auto Level(Handle<COGInstanceList> COGMainScreen::*list, int32 id) {
    return [=]() -> Handle<SceneObject> {
      auto hub = GameUIRoots::Get<COGMainScreen>();
      auto levels = hub ? hub.Get()->*list : nullptr;
      auto level = levels ? levels->Find(id) : nullptr;
      return level ? level->btnClick : nullptr;
    };
  }
  static void EnterCity() {
    ASSERT_NO_FATAL_FAILURE(BeginInCity());
    GameUIRoots::Open<COGMainScreen>();
  }
  // Being in the battle state is not enough, since the god's data may come later. Both waits must
  // succeed before a test touches the fight.
  static void MeetTheGod() {
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::BattleCOGOffline); }, 60));
    ASSERT_TRUE(Play([] { return static_cast<bool>(ChallengeGodOfflineMgr::BossInfo); }, 60));
  }
  // Needs a battle that MeetTheGod has seen begin, and no result screen left from an earlier one,
  // which would end the wait at once.
  static void SlayTheGod() {
    Play([] { return false; }, 0.2);  // the clock counts milliseconds
    // The condition does the killing itself, at each poll, so enemies that appear later fall too.
    auto isOver = [] {
      auto logic = BattleLogicManager::Instance();
      // Loops over a copy, because a kill may change the list it is taken from. Enemies without
      // m_EntityGo are left for a later poll.
      for (auto& enemy : std::vector(logic->enimyEntities))
        if (enemy->m_EntityGo) logic->KillMonster(enemy->GetUnitInfo()->property_id);
      // Waits for the button and not just for the screen, so that the caller can click on the
      // result right away.
      return Result() && CanClick(Result()->rewardPanel->btnDailyLevel);
    };
    ASSERT_TRUE(Play(isOver, 60));
  }
};

// One evening with two helpers: a choice corrected, a battle lost to the clock, a restart that
// gets no answer, and at last a victory in which one helper falls.
TEST_F(GodRoad, TwoHelpersComeAlong) {
  ASSERT_NO_FATAL_FAILURE(EnterCity());
  Untaught();
  auto store = Store();
  ASSERT_TRUE(Click([] { return Hub() ? Hub()->singleMode : nullptr; }));
  ASSERT_TRUE(Click(Level(&COGMainScreen::singleInstLst, 12001)));
  // The picks are 0, 1 and 3 with room for two. After 0 the button isn't yet the main one, after 1
  // it is, and 3 pushes out 0 while the button stays as it was.
  for (size_t i : {0, 1, 3}) {
    ASSERT_TRUE(Click([i] { return Hub()->gridFridendList.at(i)->IToggle; }));
    EXPECT_EQ(IsMain(*Hub()->checkMultipOKBtn->object), i > 0);  // he needs two
  }
  const auto& offers = Hub()->gridFridendList;  // the third took the place of the first
  // The order matters: offer 3 stands where offer 0 stood, before offer 1, and isn't added at the
  // end.
  EXPECT_EQ(store->creatCOGFriendList, (std::vector{offers[3]->role, offers[1]->role}));
  EXPECT_FALSE(offers[0]->IToggle->Value());
  server.Disturb(CT_COG_Offline, CC_COG_OfflineEnterBattleTrap, {.cut = 0});  // the search goes on behind a new line
  ASSERT_TRUE(Click([] { return Hub()->checkMultipOKBtn; }));
  ASSERT_NO_FATAL_FAILURE(MeetTheGod());
  EXPECT_TRUE(Play([] { return BattleLogicManager::Instance()->friendlyEntities.size() == 3; }));  // with the hero

  // Time runs out. The next try ends better.
  const int32 gold = store->RoleBaseInfo->gold();
  // Leaves the god a tenth of a second, so the battle is lost without anybody having to fight.
  ChallengeGodOfflineMgr::cogOfflineBossTime = 0.1f;
  // Meant for the restart below, since the trap of the running battle has already come. With no
  // copy of it delivered, the new search ends in a dialog.
  server.Disturb(CT_COG_Offline, CC_COG_OfflineEnterBattleTrap, {.copies = 0});
  ASSERT_TRUE(Play([] { return Result() && CanClick(Result()->rewardPanel->btnReStart); }, 20));
  EXPECT_TRUE(Result()->failedResultControl->lbTip->Text().starts_with(GetUIText("uiFightResultTime")));
  ASSERT_TRUE(Click([] { return Result()->rewardPanel->btnReStart; }));
  // Neither the defeat nor the wish to try again pays or costs gold. This is the value the victory
  // is measured against later.
  EXPECT_EQ(store->RoleBaseInfo->gold(), gold);
  ASSERT_TRUE(Play([] { return GameUIRoots::Get<PopDialogScreen>()->IsAsking(); }, 20));  // no god has come
  // Answers the dialog from the keyboard. The disturbance was spent on the search before, so this
  // one finds its god.
  Hands::Press(Keys::Return);
  ASSERT_NO_FATAL_FAILURE(MeetTheGod());
  EXPECT_FALSE(Result());
  // Asks the battle for its helpers each time, because they arrive only after it has begun.
  auto helpers = [] { return BattleLogicManager::Instance()->helpers; };
  ASSERT_TRUE(Play([&] { return helpers().size() == 2 && helpers()[0]->m_EntityGo; }));
  const auto fallen = helpers()[0].As<EntityMonsterNormal>();
  // A number chosen to be recognised: the first row of the damage list must begin with "300 (" at
  // the end, although this helper didn't live to see it.
  fallen->monsterInfo->RealTotalHurt = 300;
  fallen->monsterInfo->IsDie = true;
  fallen->SendEvent(StateEventType::FSM_EVENT_DIE);
  fallen->logicDie();
  // The body has to be gone before the god falls, so that the result must count the damage of a
  // helper who is no longer on the field.
  ASSERT_TRUE(Play([&] { return !fallen->m_EntityGo; }, 20));
  ASSERT_NO_FATAL_FAILURE(SlayTheGod());
  EXPECT_GT(store->RoleBaseInfo->gold(), gold);
  EXPECT_TRUE(Result()->hurtDetailItems.at(0)->hurtPre->Text().starts_with("300 ("));
  ASSERT_TRUE(Click([] { return Result()->HurtDetailClosebtn; }));
  ASSERT_TRUE(Click([] { return Result()->rewardPanel->btnDailyLevel; }));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity) && Hub(); }, 60));
  // He comes back to the list of single battles from which he set out, not to the front of the
  // screen.
  EXPECT_TRUE(Hub()->singleModeScreenCtrl->object->ActiveSelf());
}

// In the quick battles everybody fights with a lent role. This follows what is swapped in and what
// stays his own, and checks that his own role returns, both after a search given up and after a
// victory.
TEST_F(GodRoad, TheClockCountsAndTheRoleIsLent) {
  ASSERT_NO_FATAL_FAILURE(EnterCity());
  Untaught();
  auto store = Store();
  const int32 level = store->RoleBaseInfo->level(), gold = store->RoleBaseInfo->gold();
  const auto pieces = store->EquipsOnBody().size();
  constexpr int32 kLightStrokes = 801;
  // Written straight into the client's store. Level 20 is far from the lent level 1, so the checks
  // below can tell whose skill they see.
  store->SkillInfos()[kLightStrokes] = {kLightStrokes, 20, 0};
  ASSERT_TRUE(Click(Level(&COGMainScreen::quickInstLst, 13005)));
  auto details = [] { return GameUIRoots::Get<COGQuickDetailScreen>(); };
  ASSERT_TRUE(Play([&] { return details() && details()->control; }));
  EXPECT_TRUE(Play([&] { return store->isLimitState; }));
  // Read only after isLimitState has turned true; before that it would still be his own level.
  const int32 lentLevel = store->RoleBaseInfo->level();
  EXPECT_GT(lentLevel, level);
  EXPECT_EQ(store->GetSkillLevel(kLightStrokes, false), 1);  // it is the same hero for everybody
  EXPECT_EQ(details()->control->selfRankItem->lbRank->Text(), "None");
  ASSERT_TRUE(Click([&] { return details()->control->rankListBtn; }));
  auto ranking = [] { return GameUIRoots::Get<RankDetailPanelScreen>(); };
  ASSERT_TRUE(Play([&] { return ranking() && !ranking()->control->MyRank->myselfLevel->Text().empty(); }));
  EXPECT_EQ(ranking()->control->MyRank->myselfLevel->Text(), NetDataMgr::GetLevelShow(level, 0));  // his own
  ASSERT_TRUE(Click([&] { return ranking()->control->closeBtn; }));
  const int32 diamonds = store->RoleBaseInfo->diamond();
  CClientSendMessage::SendBuyPowerReq(1, 0);  // his purse is still his own
  EXPECT_TRUE(Play([&] { return store->RoleBaseInfo->diamond() < diamonds; }));
  // Seven more than now, so that the news can be told from the old value once his own role is
  // back.
  const int32 learnt = store->RoleBaseInfo->exp() + 7;
  auto news = MakeShared<RoleBaseInfoTrap>();  // yesterday's quests, at midnight
  *news->mutable_role_info() = *store->RoleBaseInfo;
  news->mutable_role_info()->set_level(level);
  news->mutable_role_info()->set_exp(learnt);
  // News of his own role arrives while the lent one is worn. The level shown must stay the lent
  // one, and the news must not be lost: after he leaves, level and experience are those of this
  // message.
  store->HandleRoleBaseChange(news);
  EXPECT_EQ(store->RoleBaseInfo->level(), lentLevel);
  // He looks at what he is lent while the god is called, and thinks better of it.
  ASSERT_TRUE(Click([&] { return details()->control->challengeBtn; }));
  ASSERT_TRUE(Play([&] { return details()->IsMatching(); }));
  ASSERT_TRUE(Click([&] { return details()->control->EquipBtn; }));
  // One close for the view of the equipment and one for the details behind it. Leaving the details
  // gives him his own role back.
  for (int32 i = 0; i < 2; i++) ASSERT_TRUE(Click([] { return TittleBar::instance->btnClose; }));
  // Success here is that the wait runs out: the search had begun, and its god must not pull him
  // into a battle he has left.
  EXPECT_FALSE(Play([] { return IsIn(GameAppState::BattleCOGOffline); }, 3));
  EXPECT_EQ(store->RoleBaseInfo->level(), level);
  EXPECT_EQ(store->RoleBaseInfo->exp(), learnt);
  ASSERT_TRUE(Click(Level(&COGMainScreen::quickInstLst, 13005)));
  ASSERT_TRUE(Play([&] { return details() && details()->control; }));
  // The search gets no trap this time, so the screen has to recover by itself.
  server.Disturb(CT_COG_Offline, CC_COG_OfflineEnterBattleTrap, {.copies = 0});
  ASSERT_TRUE(Click([&] { return details()->control->challengeBtn; }));
  ASSERT_TRUE(Play([&] { return details()->IsMatching(); }));
  // A second click during the search must neither break it nor leave the escape key locked.
  ASSERT_TRUE(Click([&] { return details()->control->challengeBtn; }));  // he is impatient
  EXPECT_FALSE(CustomInputManager::Instance()->isInEscLock);
  // First the close button must go dead, then come alive again. Without this first wait the next
  // line could be true before the search has even locked it.
  ASSERT_TRUE(Play([] { return !CanClick(TittleBar::instance->btnClose); }));
  ASSERT_TRUE(Play([] { return CanClick(TittleBar::instance->btnClose); }, 15));  // no god has come
  ASSERT_TRUE(Click([&] { return details()->control->challengeBtn; }));
  ASSERT_NO_FATAL_FAILURE(MeetTheGod());
  auto panel = [] { return GameUIRoots::Get<FightUICommonPanel>(); };
  ASSERT_TRUE(Play([&] { return panel() && panel()->control; }));
  panel()->OpenExitUI();  // it began badly: he tries again
  ASSERT_TRUE(Click([&] { return panel()->control->btnAgain; }));
  ASSERT_TRUE(Click([] { return GameUIRoots::Get<PopDialogScreen>()->control->btnYes; }));
  // The old panel has to vanish before the new one is awaited, or the next line would be content
  // with the old one.
  ASSERT_TRUE(Play([&] { return !panel(); }, 5));
  ASSERT_TRUE(Play([&] { return static_cast<bool>(panel()); }, 60));
  ASSERT_NO_FATAL_FAILURE(MeetTheGod());
  ASSERT_NO_FATAL_FAILURE(SlayTheGod());

  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<RoleLevelUpScreen>()); }));  // the hero's own level
  // The level gained belongs to his own role, which is still below the lent one. Equipment and
  // skill must be back as well.
  EXPECT_LT(store->RoleBaseInfo->level(), lentLevel);
  EXPECT_EQ(store->EquipsOnBody().size(), pieces);
  EXPECT_EQ(store->GetSkillLevel(kLightStrokes, false), 20);
  EXPECT_GT(store->RoleBaseInfo->gold(), gold);
  EXPECT_TRUE(Result()->rankRoot->ActiveInHierarchy());
  EXPECT_EQ(Result()->lbNewRank->Text(), "1");  // nobody is faster than a god who falls at once
  // Taken after the first reward, so that the comparison below sees only what the second victory
  // pays.
  const int32 once = store->RoleBaseInfo->gold();
  // Moves the server on by seven days, 604800 seconds. The client learns of it only through the
  // request that follows, and the short wait lets the answer arrive.
  local::clockAhead += 7 * 86400;  // the next try counts for the next season
  CClientSendMessage::SendSyncServerTimeReq();
  Play([] { return false; }, 1);
  ASSERT_TRUE(Click([] { return Result()->rewardPanel->btnReStart; }));
  // SlayTheGod takes a result screen for the end of the battle, so the one from the last victory
  // must be gone first.
  ASSERT_TRUE(Play([] { return !Result(); }));
  ASSERT_NO_FATAL_FAILURE(MeetTheGod());
  ASSERT_NO_FATAL_FAILURE(SlayTheGod());
  EXPECT_GT(store->RoleBaseInfo->gold(), once);
  local::clockAhead -= 7 * 86400;
  EXPECT_TRUE(Result()->rankRoot->ActiveInHierarchy());
  ASSERT_TRUE(Click([] { return Result()->rewardPanel->btnDailyLevel; }));
  ASSERT_TRUE(Play([&] { return IsIn(GameAppState::MainCity) && details() && details()->control; }, 60));
  // The same row said "None" before the first battle.
  EXPECT_EQ(details()->control->selfRankItem->icon->spriteName, "Pic_Rank_1");
}

// A search given up for one level must not decide where the next one leads: he leaves 12001 and
// reaches 12002 through its advert.
TEST_F(GodRoad, AnAdvertLeadsToItsGod) {
  ASSERT_NO_FATAL_FAILURE(EnterCity());
  Untaught();
  ASSERT_TRUE(Click([] { return Hub() ? Hub()->singleMode : nullptr; }));
  // Picks two helpers, the number that makes the button ready, and starts the search. Used for
  // both levels, so its assertions are checked by the caller.
  auto setOut = [] {
    for (size_t i : {0, 1}) ASSERT_TRUE(Click([i] { return Hub()->gridFridendList.at(i)->IToggle; }));
    ASSERT_TRUE(Click([] { return Hub()->checkMultipOKBtn; }));
  };
  ASSERT_TRUE(Click(Level(&COGMainScreen::singleInstLst, 12001)));
  ASSERT_NO_FATAL_FAILURE(setOut());
  ASSERT_TRUE(Click([] { return TittleBar::instance->btnClose; }));  // he thinks better of it
  // The search was already under way when he closed the screen, so the full wait has to pass
  // without a battle.
  EXPECT_FALSE(Play([] { return IsIn(GameAppState::BattleCOGOffline); }, 3));
  GameUIRoots::Open<COGMainScreen>();
  ASSERT_TRUE(Click([] { return Hub() ? Hub()->singleMode : nullptr; }));
  ASSERT_TRUE(Click([] {
    auto hub = GameUIRoots::Get<COGMainScreen>();
    auto level = hub->singleInstLst ? hub->singleInstLst->Find(12002) : nullptr;
    // The tip button and not the level itself: this is the one that opens the advert.
    return level ? level->btnTip : nullptr;
  }));
  ASSERT_TRUE(Click([] {
    auto advert = GameUIRoots::Get<ChallengeGodOfflineAdScreen>();
    return advert && advert->control ? advert->control->btnChallengeAd[1] : nullptr;
  }));
  ASSERT_NO_FATAL_FAILURE(setOut());
  ASSERT_NO_FATAL_FAILURE(MeetTheGod());
  // The abandoned search had set out for 12001.
  EXPECT_EQ(Store()->InstEnterId(), 12002);
}

// The battle server is gone, or the battle is over: either way a dialog leads out.
TEST_F(GodRoad, ATeamFindsItsWayBack) {
  ASSERT_NO_FATAL_FAILURE(EnterCity());
  Untaught();
  auto store = Store();
  // Port 1 of the own machine, where no battle server answers, so the connection fails and the
  // first dialog comes.
  store->PVPServerIP = "127.0.0.1";
  store->PVPServerPort = 1;
  // The fight reads its instance from this trap, so it has to be in the store before the state
  // changes.
  store->COGBattleTrap = MakeShared<COGEnterBattleTrap>();
  store->COGBattleTrap->set_instance_id(12001);
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::BattleCOG);
  auto dialog = [] { return GameUIRoots::Get<PopDialogScreen>()->control; };
  auto leave = [=] { return dialog()->btnSignleYes; };
  auto isThere = [] {
    auto fight = GameUIRoots::Get<ChallengeGodFightingScreen>();
    return fight && fight->control;
  };
  ASSERT_TRUE(Play([=] { return isThere() && CanClick(leave()); }, 60));

  // The result is handed to the store as if the server had sent it, while the first dialog is
  // still open.
  auto result = MakeShared<COGRewardTrap>();
  auto& own = *result->add_cog_results();
  own.set_role_name("Edda");
  own.set_attack_damage(9000);
  store->HandleCOGReward(result);
  ASSERT_TRUE(Click(leave));
  // The second dialog must begin with the row of the result, name and damage; finding it anywhere
  // else in the text doesn't count.
  ASSERT_TRUE(Play([=] { return CanClick(leave()) && dialog()->lbText->Text().find("Edda  9000") == 0; }));
  ASSERT_TRUE(Click(leave));
  EXPECT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
}

// ---- What needs no battle

class GodChallenge : public Growth {};

// The same battle is reported twice, as a client would after a lost answer. Both reports are
// answered, but only the first one pays.
TEST_F(GodChallenge, AReportBringsItsRewardOnce) {
  auto store = Store();
  CClientSendMessage::SendCOGOfflineQuickMatch(12002);
  ASSERT_TRUE(Play([&] { return static_cast<bool>(store->COGOfflineBattleTrap); }));
  const int64 gold = Count(1001);
  int32 answers = 0;
  auto report = [&] {
    // Cleared first, or the reward of the last report would pass for the answer to this one.
    store->COGOfflineResultReward = nullptr;
    // The time differs between the reports: 47 at first, and 48 once one answer has come. A
    // repeated report is thus known by its battle and not by equal contents.
    CClientSendMessage::SendCOGOfflineFinishBattleReq(12002, 47 + answers, true, 9000);
    if (Play([&] { return static_cast<bool>(store->COGOfflineResultReward); })) answers++;
    return Count(1001);
  };
  const int64 after = report();
  EXPECT_GT(after, gold);
  EXPECT_EQ(report(), after);  // as if the answer had been lost, whatever the second one says
  EXPECT_EQ(answers, 2);
  // This is the second answer, since each report clears the one before. It still lists the drops,
  // so a player who missed the first one sees what he got.
  EXPECT_FALSE(store->COGOfflineResultReward->cog_results(0).drop_list().empty());
}

// Each answer goes to the one who has waited longest, whether it is good or bad.
TEST_F(GodChallenge, SeasonsAreToldToWhoHasAsked) {
  std::string heard;
  for (const char* name : {"first", "second", "third"})
    CClientSendMessage::SendCOGOffRankSeasonReq(
        3, [&heard, name](const std::string&) { heard += std::string(name) + " "; },
        [&heard, name] { heard += std::string(name) + "! "; });
  // Builds an answer by hand. It names no asker, so only the order of the requests can tell whose
  // it is.
  auto answer = [](int32 code) {
    CNetRecvMsg msg;
    msg.m_nCmdType = CT_COG_OfflineJson;
    msg.m_nCmdCode = CC_COG_OfflineRankSeasonRes;
    // The type fills the upper half and the code the lower 16 bits: type 3 with code 5 would give
    // 196613.
    msg.m_nMsgID = msg.m_nCmdType << 16 | msg.m_nCmdCode;
    msg.nRetCode = code;
    CHandleRecveMsg::Handle(msg);
  };
  // A good answer, a bad one and a good one. The bad one must use up the second asker's place, or
  // the third answer would reach the wrong caller.
  for (int32 code : {0, 1, 0}) answer(code);
  EXPECT_EQ(heard, "first second! third ");
}

TEST_F(GodChallenge, WithoutABattleServerTheCallerHearsSo) {
  // Starts at a value that is neither success nor the expected -1, so only the callback can make
  // the wait succeed.
  int32 result = 1;
  PVPServManager::Instance()->Begin("127.0.0.1", 1, [&](int32 rc) { result = rc; });
  EXPECT_TRUE(Play([&] { return result == -1; }));
}
