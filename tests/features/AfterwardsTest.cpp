// What is looked at, entered or won in one mode isn't taken for the story's by the next page.
#include <ranges>

#include "battle/entity/player/EntityPlayerMain.h"
#include "cs/cs_team_battle.pb.h"
#include "data/KnownIds.h"
#include "data/data_instance.pb.h"
#include "features/chapters/DailyLevelControl.h"
#include "features/chapters/DailyLevelScreen.h"
#include "features/chapters/results/GameOverScreen.h"
#include "features/chapters/results/GameOverScreenControl.h"
#include "features/chapters/story/StoryLevelLevelMark.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/chapters/story/StoryLevelScreen2Control.h"
#include "features/chapters/worldmap/LevelProperty.h"
#include "features/friends/FriendNetInfo.h"
#include "features/rooms/create/CreateRoomInfoControl.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/session/MultiplayManager.h"
#include "features/versus/team/InstanceBattleInfoPanel.h"
#include "features/versus/team/InstanceBattlePlayerInfoItem.h"
#include "features/versus/team/TeamBattleInstanceResultControl.h"
#include "features/versus/team/TeamBattleInstanceResultScreen.h"
#include "net/records/Friends.h"
#include "net/send/Levels.h"
#include "tests/account/Road.h"
#include "tests/features/Growth.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/tips/SystemHelperDialog.h"

namespace {

// Each leaves its trace in another way: kHoard is only looked at, kCourt is won, and kNest is
// reported as finished by a built message.
constexpr int32 kHoard = 5001, kCourt = 1003, kNest = 17001;

// Both helpers open a page, read what it shows and close it again, so a test can call them before
// and after a visit to another mode and compare the results.
class Afterwards : public Growth {
 protected:
  // "Stars and chests": its chapter, and how many levels it has.
  static std::pair<std::string, size_t> Stars() {
    auto page = GameUI::Show<StoryLevelScreen2>();
    World::AdvanceFor(3);
    auto marks = page->control->lvMarkTemplete->object->Parent()->GetAllBelow<StoryLevelLevelMarkPanel>();
    // The pair holds its own copy of the name, so it outlives the page that is closed next.
    std::pair seen(page->control->lbChapterName->Text(), marks.size());
    page->OnClose();
    World::AdvanceFor(0.5f);
    return seen;
  }
  static size_t LevelsForRooms() {
    // The mode is set on each call, so a different count can't come from the mode left by whoever
    // was here before.
    MultiplayManager::Instance()->SetPlayerMode(MultiplayerType::InstanceRank);
    auto page = GameUI::Show<CreateRoomInfoScreen>();
    World::AdvanceFor(1);
    const size_t levels = page->control->diffGrid->GetChildList().size();
    page->OnClose();
    World::AdvanceFor(0.5f);
    return levels;
  }
};

// Takes the story page and the room page as they are after three levels, then goes through the
// other modes one at a time and expects the same pages after each.
TEST_F(Afterwards, TheStoryIsWhereItWas) {
  // An ASSERT inside Pass leaves only Pass, so the wrapper is needed to stop this test as well.
  for (int32 level : {1011, 1012, 1013}) ASSERT_NO_FATAL_FAILURE(Pass(level));  // the second world is open
  auto store = Store();
  const auto stars = Stars();
  EXPECT_EQ(stars, std::pair(std::string("The Thorn Coast"), size_t{3}));
  const size_t forRooms = LevelsForRooms();
  EXPECT_EQ(forRooms, 3u);

  // The store is what the pages share: the level being shown, the world and the difficulty are the
  // values that could leak into the story's page.
  store->ShowCurInstance = kHoard;
  store->SetMapWorld(1);
  auto hoards = GameUI::Show<DailyLevelScreen>();
  const auto grades = hoards->control->levelGrid->object->GetAllBelow<LevelProperty>();
  // The list begins with the hardest, so it is walked backwards. The store's difficulty follows
  // each click and is left at the hardest when the page closes.
  for (auto& level : std::views::reverse(grades)) {  // up to the hardest
    level->ClickLevel(nullptr);
    EXPECT_EQ(store->LevelDif(), level->InstData->diffcult());
  }
  hoards->OnClose();
  World::AdvanceFor(0.5f);
  EXPECT_EQ(store->MapWorld(), 1);
  EXPECT_EQ(Stars(), stars);
  EXPECT_EQ(LevelsForRooms(), forRooms);

  ASSERT_NO_FATAL_FAILURE(Pass(kCourt));
  EXPECT_EQ(Stars(), stars);

  EntityPlayerMain hero;
  AppGlobal::m_MainPlayer = &hero;
  // No fight takes place. The answer that ends one goes straight to its handler, and the result
  // page is closed before the story is looked at again.
  auto nest = MakeShared<Proto::CS::TeamBattleInstanceFinishRes>();
  nest->set_leave_instance_id(kNest);
  store->HandleTeamBattleInstanceFinishRes(nest);
  GameUIRoots::Close<TeamBattleInstanceResultScreen>();
  EXPECT_EQ(Stars(), stars);
  AppGlobal::m_MainPlayer = nullptr;
}

// Who fought along stays to be asked once there is room again.
TEST_F(Afterwards, WhoHasAllTheFriendsHeCanAsksNobody) {
  auto results = GameUI::Show<TeamBattleInstanceResultScreen>();
  auto list = results->control->battleInfoPanel;
  list->ShowPanel();
  // The row is made by hand for role 10002, so no team battle has to be fought for it.
  auto row = AddChild(list->grid->object, list->playerInfoItemPrefab);
  row->Init(10002, "Falk", "10", 5, 5);
  World::AdvanceFor(0.5f);

  auto friends = Store()->FriendInfo();
  // Fills the list exactly to its limit. The ids start at 20000, so none of them is the 10002 of
  // the row.
  for (int32 i = 0; i < friends->FriendMaxCount(); i++)
    friends->FriendDic[static_cast<uint64>(20000 + i)] = MakeShared<FriendCacheInfo>();
  ASSERT_TRUE(Click(row->btnAddFriend));
  // With a full list the click brings a dialog, and the row must not claim that he has been asked.
  EXPECT_FALSE(row->addFriendTips->object->ActiveSelf());
  ASSERT_TRUE(Click(GameUIRoots::Get<PopDialogScreen>()->control->btnSignleYes));
  // Makes room again, so the same button now has to send the request.
  friends->FriendDic.clear();
  ASSERT_TRUE(Click(row->btnAddFriend));
  EXPECT_TRUE(row->addFriendTips->object->ActiveSelf());
  // The entry goes in before the message is sent, so a row that looks him up on hearing it finds
  // him.
  friends->FriendDic[10002] = MakeShared<FriendCacheInfo>();  // he has asked, too
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Friend_List_Add, 0);
  EXPECT_FALSE(row->addFriendTips->object->ActiveSelf());
  results->OnClose();
}

// He may have closed the game on the results.
TEST_F(Afterwards, TheEndWaitsForItsHero) {
  ASSERT_NO_FATAL_FAILURE(Pass(kSluicemasterLevel));
  // The first round is the login at which the end is still owed, the second the one after it was
  // seen. The rounds can't be swapped.
  for (bool isNew : {true, false}) {
    OwnedAfterLogin();
    Settle();
    // The assignment yields backToWorld itself, so goesOnTo is a reference and shows what the
    // check below makes of it: 0 when the end is shown, still 1 when it isn't.
    auto& goesOnTo = GameAppStateManager::Instance()->backToWorld = 1;  // the map, as he has chosen
    GameOverScreen::CheckShowGameOverScreen();
    EXPECT_EQ(GameOverScreen::ShowGameOverScreen, isNew);
    EXPECT_EQ(goesOnTo, isNew ? 0 : 1);
    if (!isNew) continue;
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GameOverScreen>()); }));
    // Closing the screen is part of the case: the next round expects the end to count as seen.
    ASSERT_TRUE(Click(GameUIRoots::Get<GameOverScreen>()->control->BtnClose));
  }
}

// The whole game, as what decides the next fight is kept in many places.
class NextFight : public Road {
 protected:
  static bool ReadsHelp() {
    auto help = GameUIRoots::Instance->itemTipsRoot->GetBelow<SystemHelperDialog>();
    // The dialog may still exist while hidden, so being found isn't enough; it has to be visible
    // too.
    return help && help->rootGo->ActiveInHierarchy();
  }
};

// Carries an open help page into a fight, loses the fight and returns. The page must not survive
// the way in, nor the hero's death and the drop flag the way out.
TEST_F(NextFight, BeginsAnew) {
  ASSERT_NO_FATAL_FAILURE(BeginUntaught());
  WayHome home;
  GameUIRoots::ShowHelperDialog("2");  // somebody else may begin while he reads
  ASSERT_TRUE(Play(ReadsHelp));
  // The request takes no level, so it has to be in the store before it is sent.
  Store()->SetInstEnterId(1011);
  CClientSendMessage::SendInstanceEnter();
  // Both are awaited, as the panel and the state of the game needn't change at the same moment.
  ASSERT_TRUE(Play([] { return GameUIRoots::Get<FightUICommonPanel>() && IsIn(GameAppState::BattlePVE); }, 60));
  EXPECT_FALSE(ReadsHelp());
  EXPECT_TRUE(Store()->WeakMonsterDrop);

  AppGlobal::m_MainPlayer->DirectDie();
  ASSERT_TRUE(Play([] { return AppGlobal::isPlayerDead; }, 60));
  ASSERT_TRUE(Play([&] { return home.IsThere(); }, 60)) << home.steps << home.Change();
  EXPECT_FALSE(AppGlobal::isPlayerDead);  // or he would look on in the next nest as soon as a friend falls
  EXPECT_FALSE(Store()->WeakMonsterDrop);
}

}  // namespace
