// Modes beside the chapters, as a player finds them in the city: the tower, levels of the day and camps.
#include <google/protobuf/text_format.h>

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entity/player/EntityPlayerShip.h"
#include "battle/unit/UnitBaseInfo.h"
#include "com/com_role.pb.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "cs/cs_world_boss.pb.h"
#include "data/data_player_ship.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_ship_weapon.pb.h"
#include "data/data_system_guide.pb.h"
#include "data/data_worldboss_activity.pb.h"
#include "data/data_worldboss_property.pb.h"
#include "engine/render/Camera.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/challenges/camps/CampConfrontationScreen.h"
#include "features/challenges/camps/CampConfrontationScreenControl.h"
#include "features/challenges/camps/CampScreen.h"
#include "features/challenges/camps/CampScreenControl.h"
#include "features/challenges/camps/CampSelectScreen.h"
#include "features/challenges/camps/CampSelectScreenControl.h"
#include "features/challenges/camps/CampTipsScreen.h"
#include "features/challenges/cloister/EndlessCloisterControl.h"
#include "features/challenges/cloister/EndlessCloisterFightScreen.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/challenges/gods/COGMainScreen.h"
#include "features/challenges/worldboss/WorldBossFighttingScreen.h"
#include "features/challenges/worldboss/WorldBossFighttingScreenControl.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "features/challenges/worldboss/WorldBossPanels.h"
#include "features/challenges/worldboss/WorldBossScreen.h"
#include "features/chapters/DailyLevelControl.h"
#include "features/chapters/DailyLevelScreen.h"
#include "features/chapters/modes/InstanceEntranceItem.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "features/chapters/modes/InstanceEntranceScreenControl.h"
#include "features/friends/HeadIconInfo.h"
#include "features/guild/LabourUnionManager.h"
#include "features/items/GetItemScreen.h"
#include "features/items/RoleLevelUpScreen.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Endless.h"
#include "net/send/GodChallenge.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"
#include "net/send/Trials.h"
#include "net/send/Versus.h"
#include "tests/account/Road.h"
#include "tests/data/Tables.h"
#include "tests/features/Growth.h"
#include "tests/features/Sweep.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::CS;

namespace {

// Tests on this fixture play through the interface: they click widgets and wait until a condition
// holds. The helpers use ASSERT, which only leaves the helper itself, so callers wrap each call in
// ASSERT_NO_FATAL_FAILURE to stop the test as well.
class ModesRoad : public Road {
 protected:
  static void PassTheFirstLevel() {
    ASSERT_NO_FATAL_FAILURE(EnterLevel("Level1011"));
    ASSERT_NO_FATAL_FAILURE(WinAndReturn());
  }
  // Looks the screen up anew at each call, so a waiting lambda can ask again and again without
  // keeping an old handle. The result is null while the screen isn't open, and also while it is
  // open but has no control.
  template <class Screen>
  static auto Of() {
    auto screen = GameUIRoots::Get<Screen>();
    return screen ? screen->control : nullptr;
  }
  // Through the book of modes.
  template <class Screen>
  static void OpenMode(int32 mode) {
    // The book may still stand open beneath a mode that was closed before; then its button in the
    // city isn't needed.
    if (!GameUIRoots::Get<InstanceEntranceScreen>()) {
      ASSERT_TRUE(Play([] { return EventCamera::Click(Named("btnWanFaRight")()); }));
    }
    ASSERT_TRUE(Play([] { return static_cast<bool>(Of<InstanceEntranceScreen>()); }));
    auto book = GameUIRoots::Get<InstanceEntranceScreen>();
    // Items can be without data, so that is checked before the id is compared. If no item carries
    // the mode, nothing is selected here, and the next check catches it before the start button
    // leads into some other mode.
    for (auto& item : book->control->gridInstance->object->GetAllBelow<InstanceEntranceItem>())
      if (item->data && item->data->system_id() == mode) book->SelectInstance(item);
    ASSERT_EQ(book->Selected()->data->system_id(), mode);
    ASSERT_TRUE(Click([] { return Of<InstanceEntranceScreen>()->btnStart; }));
    ASSERT_TRUE(Play([] { return static_cast<bool>(Of<Screen>()); }));
  }
  // Kills all, and leaves the result by one of its buttons.
  static void Win(Handle<Button> InstanceRewardPanel::*next) {
    // Asked again at each poll, since the result screen only appears once the fight is over. The
    // button comes in as a pointer to member because no panel exists yet when the caller names it.
    auto panel = [] {
      auto result = Of<InstanceResultScreen>();
      return result ? result->rewardPanel : nullptr;
    };
    ASSERT_TRUE(Play(
        [] {
          // When floors follow each other, the result of the last one can still be up. Without
          // this condition its panel would be taken for the result of the new fight.
          return HasEntered() && !GameUIRoots::Get<InstanceResultScreen>() &&
                 BattleLogicManager::Instance()->EnimyExist();
        },
        60));
    World::AdvanceFor(0.5f);  // the fight takes its time
    // The killing is repeated at each poll until the result shows, so enemies that appear later
    // fall too.
    ASSERT_TRUE(Play(
        [&] {
          auto logic = BattleLogicManager::Instance();
          // The loop runs over a copy, because a kill that changes enimyEntities would invalidate
          // the iterators. Enemies without a game object are left for a later poll.
          for (auto& enemy : std::vector(logic->enimyEntities))
            if (enemy->m_EntityGo) logic->KillMonster(enemy->GetUnitInfo()->property_id);
          return static_cast<bool>(panel());
        },
        60));
    ASSERT_TRUE(Click([&]() -> Handle<Button> { return panel() ? (*panel()).*next : nullptr; }));
  }
};

// Three floors are won: the first leads on to the second, the entry after the second is refused,
// and the third is begun again from the city. Then come the guild's hall and a level of the day,
// all in one session, so each part starts from what the one before has left.
TEST_F(ModesRoad, LeadsUpTheTowerAndThroughALevelOfTheDay) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  ASSERT_NO_FATAL_FAILURE(PassTheFirstLevel());

  ASSERT_NO_FATAL_FAILURE(OpenMode<EndlessCloisterScreen>(8));
  // Taken before the first entry, so the later check counts the runs used and doesn't depend on
  // the daily limit.
  const int64 most = EndlessCloisterScreen::RunsLeft();
  ASSERT_TRUE(Click([] { return Of<EndlessCloisterScreen>()->btn_StartFighting; }));
  server.Disturb(CT_Instance, CC_InstanceEnterRes, {.delay = 0.5});
  ASSERT_NO_FATAL_FAILURE(Win(&InstanceRewardPanel::btnNextLevel));
  // Right after the button is pressed the old result must still cover the field. Only then does
  // the test wait for the selected floor to move from 1 to 2.
  EXPECT_TRUE(GameUIRoots::Get<InstanceResultScreen>()) << "the bare level shows";
  ASSERT_TRUE(Play([] { return EndlessCloisterFloor::curSelectedFloorNo == 2; }));

  // He isn't let in once more, and comes home.
  auto fights = [] {
    return !GameUIRoots::Get<InstanceResultScreen>() && BattleLogicManager::Instance()->EnimyExist();
  };
  // The second floor must be running before the refusal is set up, or the refusal could hit the
  // entry to this floor instead of the next one.
  ASSERT_TRUE(Play(fights, 60));
  // The length is given because a string made from the bare literal would end at the first zero
  // byte and hold one byte instead of four.
  server.Disturb(CT_Instance, CC_InstanceEnterRes, {.body = std::string("\1\0\0\0", 4)});
  ASSERT_NO_FATAL_FAILURE(Win(&InstanceRewardPanel::btnReStart));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity) && Of<MainCityScreen>(); }, 60));
  GameUIRoots::CloseCurrentDialog();
  ASSERT_NO_FATAL_FAILURE(OpenMode<EndlessCloisterScreen>(8));
  ASSERT_TRUE(Click([] { return Of<EndlessCloisterScreen>()->btn_StartFighting; }));
  // Takes the bag size and sets it to 0 in one step. This comes after the start button, so it is
  // the way to the next floor that meets full bags; the old size is put back below.
  const int32 places = std::exchange(Store()->CurrentBagNum, 0);
  ASSERT_NO_FATAL_FAILURE(Win(&InstanceRewardPanel::btnDailyLevel));
  EXPECT_TRUE(IsMain(*Of<InstanceResultScreen>()->rewardPanel->btnDailyLevel->object))
      << "full bags: no floor lets him in";
  Store()->CurrentBagNum = places;
  // This button leads back to the tower's screen, not just to the city, so both are waited for.
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity) && Of<EndlessCloisterScreen>(); }, 60));
  // Floors 1, 2 and 3 were won, which makes 3 the highest and costs three runs. The refused entry
  // and the one barred by full bags cost nothing.
  EXPECT_EQ(Store()->GetHEndlessCloisterFloor(EndlessType::skill), 3);
  EXPECT_EQ(EndlessCloisterScreen::RunsLeft(), most - 3);
  // The result of the wait is dropped on purpose: if the name never comes, the check below fails
  // and prints the text that stood there instead.
  Play([] { return Of<EndlessCloisterScreen>()->fastInfoName->Text() == "Edda"; });
  EXPECT_EQ(Of<EndlessCloisterScreen>()->fastInfoName->Text(), "Edda");  // nobody was faster
  EXPECT_EQ(Of<EndlessCloisterScreen>()->fastInfoIcon->spriteName, "Head_1003");
  ASSERT_TRUE(Click([] { return Of<EndlessCloisterScreen>()->btn_Close; }));

  // The guild's hall is none of its floors.
  AppGlobal::nLevelID = AppGlobal::GuildCampId;
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::GuildCamp);
  // The hall shares MainCityScreen with the city, so the union manager tells them apart: it must
  // be there now and gone again after the way back.
  ASSERT_TRUE(Play([] { return LabourUnionManager::Find() && Of<MainCityScreen>(); }, 60));
  // The message is a copy of the stored role that differs only in its level, one higher. It goes
  // straight into the store without the server, and the level-up screen must show in the hall too.
  auto risen = MakeShared<RoleBaseInfoTrap>();  // he has claimed a quest there
  *risen->mutable_role_info() = *Store()->RoleBaseInfo;
  risen->mutable_role_info()->set_level(Store()->RoleBaseInfo->level() + 1);
  Store()->HandleRoleBaseChange(risen);
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<RoleLevelUpScreen>()); }));
  GameAppStateManager::Instance()->ChangeGameState(GameAppState::MainCity);
  ASSERT_TRUE(Play([] { return !LabourUnionManager::Find() && Of<MainCityScreen>(); }, 60));

  ASSERT_NO_FATAL_FAILURE(OpenMode<DailyLevelScreen>(5));
  // Closing the mode must uncover the book beneath it. The next OpenMode finds the book open and
  // goes on from there.
  TittleBar::InvokebtnClose();
  ASSERT_TRUE(Play([] { return !Of<DailyLevelScreen>(); }));
  EXPECT_FALSE(Of<InstanceEntranceScreen>()->goLeftPage_1->object->ActiveSelf()) << "a page still turns";
  ASSERT_NO_FATAL_FAILURE(OpenMode<DailyLevelScreen>(5));
  EXPECT_EQ(Of<DailyLevelScreen>()->levelGrid->object->ChildCount(), 3u);  // from easy to hard
  EXPECT_EQ(Store()->LevelDif(), 1);
  // The power is set to exactly the number shown as required, so this tests the boundary: equal
  // must be enough to start.
  Store()->RoleBaseInfo->set_power(
      ParseNumber<int32>(Of<DailyLevelScreen>()->lbPowerTL->Text()).value());  // just enough
  ASSERT_TRUE(Click([] { return Of<DailyLevelScreen>()->btnStart; }));
  ASSERT_NO_FATAL_FAILURE(Win(&InstanceRewardPanel::btnMainCity));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
  // One win uses up one entry, counted from the day's limit.
  EXPECT_EQ(Store()->GetDailyLevelCanEnter(IT_TreasureOfSecrtArea), Store()->DailyLevelEnterLimit - 1);
}

TEST_F(ModesRoad, LeadsIntoACamp) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  ASSERT_TRUE(Play([] { return EventCamera::Click(Named("btnCampScreen")()); }));  // in the menu
  // The items count from 0 and the camps from 1, so item 1 is camp 2, as the check after the
  // switch expects. The screen may not be up at the first poll, hence the null.
  ASSERT_TRUE(
      Click([] { return Of<CampScreen>() ? Of<CampScreen>()->campSwitchControl->campItems[1]->btnSelect : nullptr; }));
  ASSERT_TRUE(Click([] { return Of<CampScreen>()->campSwitchControl->btnSwitch; }));
  ASSERT_TRUE(Play([] { return Store()->MyCamp() == 2; }));
  // Clicks at each poll, since a click that comes too early does nothing. The wait ends when the
  // stored role carries a gift time, not when the button was hit.
  auto takeGift = [] {  // once the camp has introduced itself
    if (auto screen = Of<CampScreen>()) EventCamera::Click(screen->campInfoControl->btnGetGift);
    return Store()->RoleBaseInfo->last_camp_gift_time() > 0;
  };
  EXPECT_TRUE(Play(takeGift));
}

// A level darkens around the hero until he has chosen; he walks to the circle of his camp, and the others sink.
TEST_F(ModesRoad, LeadsToThreeCampsInTheDark) {
  constexpr int32 kCourt = 1001;  // whom a fisherman brings there
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<MainCityScreen>()); }));
  // Calls the function by its id, in place of walking to the one who offers it.
  GameUIRoots::Get<MainCityScreen>()->InvokeFuncBtn(kCourt, nullptr);
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::BattlePVE) && Of<CampSelectScreen>(); }, 60));
  ASSERT_TRUE(Click([] { return Of<CampSelectScreen>()->campItems[2]->btnSelect; }));
  // Choosing a circle alone must not close the way here. It closes once the choice is confirmed
  // and camp 3 is joined, which the last check waits for.
  EXPECT_FALSE(DataManager::Instance()->IsNpcFuncClose(kCourt));
  ASSERT_TRUE(Click([] { return Of<CampSelectScreen>()->btnSelect; }));
  // The hero has to walk to the circle first, so the wait is longer than usual.
  EXPECT_TRUE(Play([] { return Store()->MyCamp() == 3 && GameUIRoots::Get<CampTipsScreen>(); }, 30));
  EXPECT_TRUE(Play([] { return DataManager::Instance()->IsNpcFuncClose(kCourt); }, 30));
}

// These tests show screens directly and send requests or hand over answers themselves, so no way
// through the city is needed. What they check is how the store, the screens and the server's
// answers fit together.
class Modes : public Growth {
 protected:
  // The result of the wait is dropped because a refusal is a proper outcome: then the camp stays
  // as it was once the 2 seconds are over. Callers that care look at MyCamp afterwards.
  static void Join(int32 camp, bool pays) {
    CClientSendMessage::SendRoleSwitchCampReq(camp, pays);
    Play([camp] { return Store()->MyCamp() == camp; }, 2);
  }

  // Sweeps a page in two ways. Answers in whenOpened are those the page asks for by itself, so
  // showing it is the question. Those in later have their own senders and are asked while the page
  // already stands.
  template <class Page>
  void SweepPage(const std::vector<std::pair<int32, int32>>& whenOpened, const std::vector<Question>& later) {
    auto show = [] { GameUI::Show<Page>(); };
    auto nothing = [] {};
    // The page may be gone or may never have opened, so closing must bear its absence.
    auto close = [] {
      if (auto screen = GameUIRoots::Get<Page>()) screen->OnClose();
    };
    // Nothing is prepared here: were the page shown beforehand, its own request would be out
    // before the sweep could deal with the answer.
    for (auto [type, reply] : whenOpened) Sweep(server, nothing, close, {{type, reply, show}});
    Sweep(server, show, close, later);
  }
};

TEST_F(Modes, FloorsOfTheTowerOpenOneAfterAnother) {
  auto screen = GameUI::Show<EndlessCloisterScreen>();
  ASSERT_TRUE(screen);
  ASSERT_TRUE(Play([&] { return screen->control->grid_Floor->object->ChildCount() == 7; }));
  EXPECT_EQ(EndlessCloisterFloor::curSelectedFloorNo, 1);
  // For a new role only floor 1 may be open; each of the other six must say that it is closed.
  for (auto& floor : screen->control->grid_Floor->object->GetAllBelow<EndlessCloisterFloor>())
    EXPECT_EQ(floor->IsOpen(), floor->FloorNo() == 1);
  // Selects a closed floor, so the click on the start button has to be turned down by the client.
  EndlessCloisterFloor::Select(2);
  ASSERT_TRUE(Click(screen->control->btn_StartFighting));
  CClientSendMessage::SendEndlessCloisterEnterReq(8000, 2, 1);  // the server knows better, too
  // Gives the answer time to arrive; otherwise the next check would hold just because nothing had
  // happened yet. It covers both tries, the button and the direct request.
  Settle();
  EXPECT_EQ(Store()->InstEnterId(), 0);
}

// Answers come empty, refused, or after the player has gone.
TEST_F(Modes, NobodyIsLeftWaiting) {
  using namespace CClientSendMessage;
  // A camp is joined before the sweeps, so the switch to camp 2 further down is a change from one
  // camp to another.
  Join(1, false);
  const std::string channel = AppGlobal::GetChannelId();
  SweepPage<TheTrialOfBraveScreen>(
      {{CT_WarriorTrail, CC_TTOBSeasonInfoRes}},
      {{CT_Instance, CC_InstanceLuanRuRes, [] { SendInstanceLuanRuReq(1, 9, false, 3, IT_TTOBImage, false, 0, 0); }},
       {CT_WarriorTrail, CC_TTOBLastSeasonInfoRes, [=] { SendTTOBLastSeasonInfoReq(channel); }},
       {CT_WarriorTrail, CC_TTOBRankListRes, [] { SendTheTrialOfBraveRankInfoReq(1, 1); }},
       {CT_WarriorTrail, CC_WarriorInfoRes, [] { SendTheTrialOfBraveInfoReq(); }}});
  SweepPage<EndlessCloisterScreen>(
      {{CT_EndlessCloister, CC_EndlessSeasonInfoRes}},
      {{CT_EndlessCloister, CC_EndlessTalentSeasonInfoRes, [=] { SendEndlessTalentSeasonInfoReq(channel); }},
       {CT_EndlessCloister, CC_EndlessLevelFastRes, [] { SendEndlessLevelFastReq(1, 1); }},
       {CT_EndlessCloister, CC_EndlessTalentLevelFastRes, [] { SendEndlessTalentLevelFastReq(1, 1); }}});
  // The first list is empty, so only questions asked on the standing page are swept.
  SweepPage<CampScreen>({}, {{CT_Invade, CC_InvadeSeasonInfoRes, [=] { SendInvadeSeasonInfoReq(channel); }},
                             {CT_Invade, CC_InvadeRankListRes, [] { SendInvadeRankListReq(1, 0, 2); }},
                             {CT_Role, CC_RoleGetCampDayGiftRes, SendRoleGetCampDayGiftReq},
                             {CT_Role, CC_RoleSwitchCampRes, [] { SendRoleSwitchCampReq(2, true); }}});
  SweepPage<COGMainScreen>(
      {{CT_COG, CC_COG_GetInfoRes},
       {CT_COG_Offline, CC_COG_TEAM_SEASONRes},
       {CT_COG_Offline, CC_COG_OfflineReceiveRewardTimesRes}},
      {{CT_COG_Offline, CC_COG_TEAM_PlayerListRes, [=] { SendCOGTEAMPlayerListReq(channel); }},
       {CT_COG_Offline, CC_COG_TEAM_HELPREWARD_Res, [] { SendCOGTEAMHELPREWARDReq({1}); }},
       {CT_COG_OfflineJson, CC_COG_OfflineRankSeasonRes, [] { SendCOGOffRankSeasonReq(3, nullptr, nullptr); }},
       {CT_COG_OfflineJson, CC_COG_OfflineRankRewardRes, [] { SendCOGOffRankRewardReq(3, 1); }}});
  SweepPage<DailyLevelScreen>({}, {{CT_Instance, CC_InstanceEnterRes, [] { SendInstanceEnter(); }}});
}

// The first camp is joined without paying. The paid switch to camp 2 leaves 10 of item 1138, and a
// further one to camp 3 is refused, so the role stays in camp 2.
TEST_F(Modes, AnotherCampHasItsPrice) {
  Join(1, false);
  Join(2, true);
  EXPECT_EQ(Store()->MyCamp(), 2);
  EXPECT_EQ(Count(1138), 10);
  Join(3, true);
  EXPECT_EQ(Store()->MyCamp(), 2);
}

TEST_F(Modes, CampsGatherPointsAgainstEachOther) {
  Join(1, false);
  auto info = MakeShared<ResCampConfrontInfo>();
  // Camp 3 has no points given and so counts 0. The own camp has one item to help with, the others
  // have two to attack with, which the grid shows below. The role's own 40 points lie under the
  // first reward at 100, and the second, at 2000, is shown as 2k.
  ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(
      "is_open: true active_clout: 5 self_camp_source: 40 campInfo { camp_id: 1 camp_source: 900 } "
      "campInfo { camp_id: 2 camp_source: 700 } campInfo { camp_id: 3 } rewards { source: 100 } rewards { source: 2000 "
      "} "
      "help_items { key: 1 value { id: 1 cost_item_id: 1001 cost_item_num: 10 } } "
      "attack_items { key: 2 value { id: 2 cost_item_id: 1001 cost_item_num: 10 } } "
      "attack_items { key: 3 value { id: 3 cost_item_id: 1000 cost_item_num: 1 } }",
      &*info));
  // The role wears this head before anything is done, since the line in the log must show it.
  NetHeadshot worn;
  worn.set_id(12001);
  Store()->HeadIconInfo()->SetEquipHeadshotInfo(worn);
  auto activity = Store()->VersionActivityInfoNew();
  activity->HandleCampConfrontInfo(info);
  auto& control = *GameUI::Show<CampConfrontationScreen>()->control;
  auto means = [&] { return control.attackGrid->GetChildList().size(); };
  EXPECT_EQ(control.lbRewardProgressVals[1]->Text(), "2k");
  EXPECT_EQ(means(), 1u);  // for the own camp
  // Item 1 is camp 2, a foreign one, so the grid changes from the single help to the two attacks.
  ASSERT_TRUE(Click(control.campItems[1]->btnSelect));
  EXPECT_EQ(means(), 2u);
  ASSERT_TRUE(Click(control.attackGrid->GetChildList()[0]->Get<CampAttackItem>()->btnAttack));

  // The answer is handed over directly. It carries the points of this deed, 30, which fly up as
  // -30 at the attacked camp, and the role's new total: 40 and 30 make 70.
  auto done = MakeShared<ResCampConfrontAttackCamp>();
  done->set_camp_source(30);
  done->set_self_camp_source(70);
  activity->HandleAttackCampInfo(done);
  EXPECT_EQ(control.lbSource->Text(), "70");
  EXPECT_EQ(control.campItems[1]->FlyTipsStartPos->GetBelow<Label>()->Text(), "-30");
  ASSERT_EQ(control.campConfrontLogGrid->GetChildList().size(), 1u);
  EXPECT_EQ(control.campConfrontLogGrid->GetChildList()[0]->Get<CampConfrontLogItem>()->headIcon->spriteName,
            "head_king");
  EXPECT_FALSE(control.btnGetReward->ActiveSelf());  // not enough for the first reward
  // Exactly the 100 of the first reward must be enough to bring up its button.
  done->set_self_camp_source(100);
  activity->HandleAttackCampInfo(done);
  EXPECT_TRUE(control.btnGetReward->ActiveSelf());
}

// It is on once the first chapter is over. What the own camp gets brings the role nearer to a reward.
TEST_F(Modes, ACampLeadsIntoItsConfrontation) {
  constexpr int32 kLastLevel = 1013, kDearest = 2;
  // The hero is a local object that the global pointer refers to, so the pointer is cleared at the
  // end, before the object goes.
  EntityPlayerMain hero;
  AppGlobal::m_MainPlayer = &hero;
  ASSERT_TRUE(EnterLevel(kLastLevel));
  CClientSendMessage::SendInstanceLeave(kLastLevel);
  ASSERT_TRUE(Play([] { return Store()->IsInstancePass(kLastLevel, 1); }));

  Join(1, false);
  auto camp = GameUI::Show<CampScreen>();
  // A reference to the stored handle, not a copy: it is still usable when the server's answer
  // fills or replaces the handle, and may be null until then.
  auto& known = Store()->VersionActivityInfoNew()->ConfrontInfo;
  ASSERT_TRUE(Play([&] { return known && known->campinfo_size(); }));
  // Changes only the client's knowledge. The screen must then show 2400 and not 1, which proves
  // that it asks the server again when opened.
  known->mutable_campinfo(0)->set_camp_source(1);  // others have helped it since
  ASSERT_TRUE(Click(camp->control->btnCampConfront));
  auto screen = [] { return GameUIRoots::Get<CampConfrontationScreen>(); };
  ASSERT_TRUE(Play([&] { return screen() && screen()->control; }));
  auto& control = *screen()->control;
  EXPECT_EQ(control.campItems[0]->lbSource->Text(), "2400");
  EXPECT_FALSE(control.btnGetReward->ActiveSelf());
  // This help raises the camp from 2400 points to 2550 and brings the role far enough for its
  // first reward.
  ASSERT_TRUE(Click(control.attackGrid->GetChildList().at(kDearest)->Get<CampAttackItem>()->btnAttack));
  // Counted after the help and before the reward, so the difference below is the reward alone.
  const int64 gold = Count(1001);
  ASSERT_TRUE(Click(control.btnGetReward));
  // Of the camp's 2550 points, which the server tells behind its answer to the help.
  EXPECT_TRUE(Play([&] { return control.lbAddRate->Text() == "25%"; })) << control.lbAddRate->Text();
  EXPECT_TRUE(Play([&] { return Count(1001) == gold + 3750; }));
  // A reward can be taken once; its button must go again.
  EXPECT_TRUE(Play([&] { return !control.btnGetReward->ActiveSelf(); }));
  // The window with the reward is closed before the grid is clicked again.
  GameUIRoots::Close<GetItemScreen>();
  // Each deed keeps its line, though the server adds up those of a kind.
  for (int32 times = 0; times < 2; times++) {
    ASSERT_TRUE(Click(control.attackGrid->GetChildList()[0]->Get<CampAttackItem>()->btnAttack));
    // Lets the answer to one deed come in before the next is done.
    World::AdvanceFor(0.5f);
  }
  // One line for the help before the reward and two for the deeds in the loop. These used the
  // first item of the grid, whose id 1 must stand in the last log entry.
  EXPECT_EQ(control.campConfrontLogGrid->GetChildList().size(), 3u);
  EXPECT_EQ(known->logs().rbegin()->message().item_id(), 1) << "the latest last";
  ASSERT_TRUE(Click(control.btnClose));
  EXPECT_TRUE(Play([&] { return !screen(); }));
  // Screens are closed and the world goes on for a moment while the hero is still registered; only
  // then is the pointer cleared.
  camp->OnClose();
  World::Advance(0.1f);
  AppGlobal::m_MainPlayer = nullptr;
}

// Builds a message from protobuf text, so a test can speak for the server in one line. It uses
// EXPECT because a fatal assertion can't stand in a function that returns a value; a misspelt
// field fails and prints its text.
template <class Message>
Shared<Message> Said(const char* text) {
  auto message = MakeShared<Message>();
  EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &*message)) << text;
  return message;
}

// All fight one boss, each from a ship. Nobody asks the server for it yet: here it speaks first.
TEST_F(Modes, TheWorldBossIsAsTheServerSays) {
  // Small tables made for this test, with just the rows it needs, keyed by the name of the table.
  const Map<std::string, std::string> files = {
      {"player_ship", TableFile<Data::PlayerShip>({"id: 101 level: 1 resource_id: 1003"})},
      {"ship_weapon",
       TableFile<Data::ShipWeapon>({"id: 101001 level: 1 resource_id: 1003", "id: 101002 level: 1 resource_id: 1003",
                                    "id: 101003 level: 1 resource_id: 1003"})},
      {"worldboss_property", TableFile<Data::WorldbossProperty>({"monster_level: 10 hp: 1000"})},
      {"worldboss_activity",
       TableFile<Data::WorldbossActivity>({"id: 1 duration: 30 boss_id: 2012 bossatk_id: 2011 boss_name: 'Kraken'"})}};
  // Answers for the tables above and passes every other asset to the loader that was set before,
  // which is captured before it is replaced. The slash in front keeps a longer name with the same
  // ending from matching.
  DataManager::DataAssetBundle = [&files, usual = DataManager::DataAssetBundle](const std::string& asset) {
    for (auto& [table, file] : files)
      if (asset.ends_with("/" + table + ".bytes")) return std::optional(file);
    return usual(asset);
  };
  // The resource named in the ship's rows gets a prefab name, and an object of that name is made,
  // before the boss's world is entered.
  DataManager::Instance()->GetRoleResource(1003, 0)->set_prefab("ship");
  SceneObject::Create("ship");
  Store()->HandleWorldBossGetInfoRes(
      false, Said<WorldBossGetInfoRes>("world_boss_activity_info { id: 1 boss_level: 10 is_open: true }"));
  // The battle has not begun yet, so the fire button must stay hidden until the broadcast below.
  // The gold battery's level 3 is what the label shows as Lv.3.
  Store()->HandleWorldBossEnterRes(Said<WorldBossEnterRes>(
      "left_begin_time: 60 world_boss_battery_infos { type: UT_GOLD level: 3 } senior_weapon_left_times: 5"));
  WorldBossManager::Instance()->EnterWorldEnd();
  auto& c = *GameUI::Show<WorldBossFighttingScreen>()->control;
  EXPECT_EQ(c.lbGoldLv->Text(), "Lv.3");
  EXPECT_FALSE(c.btnFire->ActiveInHierarchy());
  Store()->HandleWorldBossBeginBroadcast();
  EXPECT_TRUE(c.btnFire->ActiveInHierarchy());

  // Hild has no damage given, which counts as 0. The role's own rank of 7 comes in a field of its
  // own, so it can lie outside the listed places.
  Store()->HandleWorldBossStateBroadcast(Said<WorldBossStateBroadCastTrap>(
      "boss_hp: 500 world_boss_rank_info { n_th { name: 'Falk' damage: 400 } n_th { name: 'Hild' } "
      "self_rank { name: 'Edda' rank: 7 } }"));
  // The ranks are read after a short step of the world, not right after the broadcast.
  World::AdvanceFor(0.1f);
  auto top = c.goRank->Get<WorldBossFighttingTopDPSControl>();
  EXPECT_EQ(top->top5Info[0]->lbPoint->Text(), "400");
  EXPECT_EQ(top->myInfo->lbRank->Text(), "7");

  auto ship = WorldBossManager::Instance()->PlayerShip->GetUnitInfo();
  // The trap tells no amount here; after 2.1 seconds the ship's health must be 0 and the repair
  // notice must show.
  Store()->HandleWorldBossBeAttackTrap();
  World::AdvanceFor(2.1f);
  EXPECT_EQ(ship->Hp(), 0);
  EXPECT_TRUE(c.goRepairTips->ActiveInHierarchy());
  // After 31 more seconds the ship has its full health again and the notice is gone, without
  // another message.
  World::AdvanceFor(31);
  EXPECT_EQ(ship->Hp(), ship->HpMax());
  EXPECT_FALSE(c.goRepairTips->ActiveInHierarchy());

  Store()->HandleWorldBossClosedBroadcast(Said<WorldBossCloseBroadCastTrap>("killer_name: 'Hild'"));
  World::AdvanceFor(0.1f);
  EXPECT_EQ(c.goInstanceResult->Get<WorldBossFighttingInstanceResultControl>()->lbKillerName->Text(), "Hild");
}

TEST(WorldBossScreenTest, SaysUntilWhenItIsOpen) {
  EXPECT_EQ(WorldBossScreen::GetOpenTime("20:30:00", 45), "20:30:00 - 21:15:00");
  // The end may fall past midnight: 23:30 and 45 minutes would be 24:15 and must be written as
  // 00:15.
  EXPECT_EQ(WorldBossScreen::GetOpenTime("23:30:00", 45), "23:30:00 - 00:15:00");
}

}  // namespace
