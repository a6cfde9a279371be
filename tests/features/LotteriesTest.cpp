/*
 * Plays the lotteries, a wheel, a ring of dice, pedestals with chests and a board with a walking
 * piece, and compares what the pages show with what the player owns. Real draws go to the test
 * server, and ownership is checked again after a new login to see that both sides agree. Where a
 * certain prize is needed, a test changes the loaded lottery info or sends a draw message of its
 * own to the page. Much of it is about leaving or skipping at awkward moments, when a prize must
 * be told once and not be lost.
 */
#include <ctime>

#include "account/ProxyUser.h"
#include "com/com_item.pb.h"
#include "com/com_lottery.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_item.pb.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/events/EventScreen.h"
#include "features/activities/events/EventScreenControl.h"
#include "features/activities/lotteries/ChessLotteryScreen.h"
#include "features/activities/lotteries/ChessLotteryScreenControl.h"
#include "features/activities/lotteries/ChestInfoItem.h"
#include "features/activities/lotteries/ChestLotteryScreen.h"
#include "features/activities/lotteries/ChestLotteryScreenControl.h"
#include "features/activities/lotteries/DiceLotteryPanel.h"
#include "features/activities/lotteries/LotteryItem.h"
#include "features/activities/lotteries/TurntableLotteryPanel.h"
#include "features/chapters/DiceRotate.h"
#include "features/draws/DrawHistory.h"
#include "features/friends/RankRewardPanel.h"
#include "features/items/GetItemAnimeScreen.h"
#include "features/items/GetItemAnimeScreenControl.h"
#include "features/items/GetItemControl.h"
#include "features/items/GetItemScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/send/Lotteries.h"
#include "tests/features/Growth.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/CameraWindow.h"

namespace {

// A plain enum with a fixed type, so the ids compare with item ids and go into Count without a
// cast.
enum : int32 { SilverToken = 1141, RingToken = 1143, WishingStone = 4016 };

// Opens single lottery pages without the event screen around them. Tests about leaving the event
// screen open that one instead.
class Lotteries : public Growth {
 protected:
  // As the event screen does it.
  template <class Page>
  static Handle<Page> OpenPage(const std::string& name, void (*ask)()) {
    // The info is asked for first because the page reports itself enabled only when it has
    // arrived. EventInitialize builds on that info, so it comes after the wait.
    ask();
    Handle<Page> page;
    AttachAsset("Prefab/UI/$EventScreen/" + name + ".prefab", GameUIRoots::Instance->fixedLayout2,
                [&](Handle<SceneObject> loaded) { page = loaded->Get<Page>(); });
    // An ASSERT can't be used here, since it returns without a value and this function has one to
    // return. The wait also keeps the local handle alive that the loading callback writes to.
    EXPECT_TRUE(Play([&] { return page && page->isEventEnable(); }));
    page->EventInitialize();
    World::AdvanceFor(0.3f);
    return page;
  }
};

TEST_F(Lotteries, TheWheelTurnsToItsPrize) {
  auto page =
      OpenPage<TurntableLotteryPanel>("TurntableLotteryPage", CClientSendMessage::SendShopTurntableLotteryInfoReq);
  auto manager = TurntableLotteryPanel::InfoManager();
  const int64 tokens = Count(SilverToken);
  const int32 left = manager->GetRemainLotteryCount(1);
  const std::string before = Owned();
  // One draw costs one token. The skip button shows that the answer has come and the wheel is
  // turning; skipping must still lead to the prize screen.
  ASSERT_TRUE(Click(page->steps[0].btnDrawOne));
  ASSERT_TRUE(Play([&] { return page->goSkip->ActiveSelf(); }));
  ASSERT_TRUE(Click(page->btnSkip));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemAnimeScreen>()); }, 20));
  EXPECT_EQ(Count(SilverToken), tokens - 1);
  CClientSendMessage::SendTurntableDrawRecordReq(manager->ActivityId());
  ASSERT_TRUE(Play([&] { return page->goDrawHistory->object->ActiveSelf(); }));
  EXPECT_EQ(page->goDrawHistory->object->GetBelow<DrawHistoryItem>()->cardPoolName->Text(),
            GetUIText("UIEventScreen_TurntableStepOne"));
  // If the great prize came first, nothing remains on this step, and left - 1 would be the wrong
  // number to expect.
  if (!manager->GetRemainLotteryCount(1)) return;  // the great prize at once
  EXPECT_EQ(manager->GetRemainLotteryCount(1), left - 1);
  EXPECT_NE(Owned(), before);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
  // Asks the server again, so that the remaining count is known to be its own and not just
  // reckoned down on the page. The info may be missing for a while, hence the null check.
  CClientSendMessage::SendShopTurntableLotteryInfoReq();
  EXPECT_TRUE(Play([&] { return manager->info && manager->GetRemainLotteryCount(1) == left - 1; }));
}

TEST_F(Lotteries, OnlyTheSecondWheelHasARanking) {
  auto page =
      OpenPage<TurntableLotteryPanel>("TurntableLotteryPage", CClientSendMessage::SendShopTurntableLotteryInfoReq);
  EXPECT_FALSE(page->btnRankReward->ActiveSelf());
  // Emptying the first step's prizes in the loaded info moves the page on to the second wheel once
  // the message tells it to look again. No draws are needed for that.
  for (auto& prize : *TurntableLotteryPanel::InfoManager()->info->mutable_stepone()->mutable_lotteryitemlist())
    prize.set_count(0);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Shop_TurntableLotteryInfo, 0);
  auto& places = *page->rankRewardPanel;
  // The ranking button was hidden on the first wheel, so being able to click it now is part of the
  // check.
  ASSERT_TRUE(Click(page->btnRankReward));
  EXPECT_GT(places.gridRewardList->object->ChildCount(), 0u);
  ASSERT_TRUE(Click(places.btnClose));
  EXPECT_FALSE(places.object->ActiveSelf());
}

// Ten at once are fewer when fewer are left, and cost no more than that.
TEST_F(Lotteries, TheLastPrizesCostATokenEach) {
  auto page =
      OpenPage<TurntableLotteryPanel>("TurntableLotteryPage", CClientSendMessage::SendShopTurntableLotteryInfoReq);
  auto& prizes = *TurntableLotteryPanel::InfoManager()->info->mutable_stepone()->mutable_lotteryitemlist();
  for (auto& prize : prizes) prize.set_count(0);
  // Two prizes are left and, just below, two tokens are owned. A draw of ten then means min(10, 2)
  // = 2 draws for 2 tokens and must start, though ten tokens would be too many to ask.
  prizes[0].set_count(2);
  for (auto& [id, item] : Store()->RoleBagitems)
    if (item->iData->id() == SilverToken) item->iInfo->set_overlap_count(2);
  // Makes sure that the tokens lie in the bag as one stack of two; with another number the draw
  // would prove nothing.
  ASSERT_EQ(Count(SilverToken), 2);
  ASSERT_TRUE(Click(page->steps[0].btnDrawTen));
  EXPECT_TRUE(Play([&] { return page->goSkip->ActiveSelf(); }));
}

// A package among the prizes: it opens to its end, though the player doesn't wait for the wheel.
TEST_F(Lotteries, APackageOpensThoughTheDrawIsSkipped) {
  constexpr int32 kPackage = 10289, kCore = 140010;
  auto page =
      OpenPage<TurntableLotteryPanel>("TurntableLotteryPage", CClientSendMessage::SendShopTurntableLotteryInfoReq);
  auto& prize = *TurntableLotteryPanel::InfoManager()->info->mutable_stepone()->mutable_lotteryitemlist(1);
  // Turns the second prize into a package, and the draw below names this prize's id, so the wheel
  // stops at it.
  prize.mutable_reward(0)->set_key(kPackage);
  auto draw = MakeShared<Proto::CS::ResShopTurntableLotteryDraw>();
  draw->add_idlist(prize.id());
  draw->add_reward()->set_item_id(kPackage);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Shop_TurntableLotteryDraw, 0, draw);
  ASSERT_TRUE(Play([&] { return page->goPackage->ActiveSelf(); }, 30));
  // The skip comes after the package has appeared but before its contents are known. The message
  // that follows must still close it.
  page->OnClickBtnSkilp();
  auto opened = MakeShared<Proto::CS::ItemUseGeneralRes>();
  opened->add_reward()->set_data_id(kCore);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Item_Get, 0, opened);
  World::AdvanceFor(3);
  EXPECT_FALSE(page->goPackage->ActiveSelf());
  // The page shares the draw message and puts the contents in the package's place, so the test can
  // read the change in its own object.
  EXPECT_EQ(draw->reward(0).item_id(), kCore);
}

TEST_F(Lotteries, FiguresStandOutOfEachOthersSight) {
  auto page =
      OpenPage<TurntableLotteryPanel>("TurntableLotteryPage", CClientSendMessage::SendShopTurntableLotteryInfoReq);
  // Searches switched-off objects as well, because the card that covers the page is not showing
  // yet.
  const auto windows = page->object->GetAllBelow<CameraWindow>(true);  // on the page, and on the card that covers it
  ASSERT_EQ(windows.size(), 2U);
  for (auto& window : windows)
    for (auto part = window->object; part != page->object; part = part->Parent()) part->SetActive(true);
  World::AdvanceFor(0.1f);
  // If the two rooms are farther apart than the camera's far plane, the first camera can't draw
  // the other's figure.
  EXPECT_GT(Vector3::Distance(windows[0]->room->Position(), windows[1]->room->Position()),
            windows[0]->camera->farClipPlane);
}

// Who leaves the wheel meanwhile is told what was in the package, and what was left beside the great prize.
TEST_F(Lotteries, WhoLeavesTheWheelHearsOfAllHisPrizes) {
  constexpr int32 kPackage = 10289, kCore = 140010;
  auto screen = GameUI::Show<EventScreen>();
  // Events can be selected only when the menu on the left has been filled.
  ASSERT_TRUE(Play([&] { return screen->control->leftMenu->actualPageCount > 0; }));
  screen->SelectEvent(ActivityEventSID::TurntableLottery);
  auto page = screen->GetEventPageViaSID(ActivityEventSID::TurntableLottery)->object->Get<TurntableLotteryPanel>();
  auto& prize = *TurntableLotteryPanel::InfoManager()->info->mutable_stepone()->mutable_lotteryitemlist(1);
  prize.mutable_reward(0)->set_key(kPackage);
  auto draw = MakeShared<Proto::CS::ResShopTurntableLotteryDraw>();
  draw->add_idlist(prize.id());
  draw->add_reward()->set_item_id(kPackage);
  draw->add_left_reward()->set_key(WishingStone);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Shop_TurntableLotteryDraw, 0, draw);
  ASSERT_TRUE(Play([&] { return page->goPackage->ActiveSelf(); }, 30));
  auto opened = MakeShared<Proto::CS::ItemUseGeneralRes>();
  opened->add_reward()->set_data_id(kCore);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Item_Get, 0, opened);
  // Closed while the wheel is still showing the package, so the page can no longer tell the prizes
  // itself.
  screen->OnClose();
  std::vector<int32> told;
  Play(
      [&] {
        // The condition runs again and again while waiting, so the list starts empty each time.
        // Icons without an item are passed over; they are spare cells.
        told.clear();
        if (auto prizes = GameUIRoots::Get<GetItemAnimeScreen>())
          for (auto& icon : prizes->control->gridReward->object->GetAllBelow<ItemShowCompent>())
            if (icon->mItemVo) told.push_back(icon->mItemVo->itemId);
        return told.size() == 2;
      },
      20);
  // The order counts: the contents come first, in place of the package, then what was left over
  // from the draw.
  EXPECT_EQ(told, std::vector<int32>({kCore, WishingStone}));
}

TEST_F(Lotteries, WhoLeavesAsHeSkipsTheSpinHearsOfHisPrizeOnce) {
  auto screen = GameUI::Show<EventScreen>();
  ASSERT_TRUE(Play([&] { return screen->control->leftMenu->actualPageCount > 0; }));
  screen->SelectEvent(ActivityEventSID::TurntableLottery);
  auto page = screen->GetEventPageViaSID(ActivityEventSID::TurntableLottery)->object->Get<TurntableLotteryPanel>();
  auto draw = MakeShared<Proto::CS::ResShopTurntableLotteryDraw>();
  draw->add_reward()->set_item_id(WishingStone);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Shop_TurntableLotteryDraw, 0, draw);
  // One frame lets the spin begin. Skip and close then follow with no time between them, so both
  // ways of telling the prize are set off together, and just one icon may result.
  World::Advance(0.02f);
  page->OnClickBtnSkilp();
  screen->OnClose();
  World::AdvanceFor(4);
  auto prizes = GameUIRoots::Get<GetItemAnimeScreen>();
  ASSERT_TRUE(prizes);
  EXPECT_EQ(prizes->control->gridReward->object->GetAllBelow<ItemShowCompent>().size(), 1u);
}

TEST_F(Lotteries, TheRingGivesMoreForManyTurnsOnce) {
  auto page = OpenPage<DiceLotteryPanel>("DiceLotteryPage", CClientSendMessage::SendShopDiceLotteryInfoReq);
  auto& chest = page->progressItemList[0];
  // The chest must still be closed at the start of both turns, so it takes two to open it. The
  // first turn is watched, the second is skipped.
  for (int32 turn = 1; turn <= 2; turn++) {
    EXPECT_FALSE(chest->btnGetReward->object->ActiveSelf());
    page->tgSkip->SetValue(turn == 2);
    ASSERT_TRUE(Click(page->btnLottery));
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }, 20));
    // The player starts with five tokens, so 4 are left after the first turn and 3 after the
    // second.
    EXPECT_EQ(Count(RingToken), 5 - turn);
    World::AdvanceFor(2);
    GameUIRoots::Get<GetItemScreen>()->OnClose();
    World::AdvanceFor(0.3f);
  }
  auto placeOf = [](auto& one) { return one->object->localPosition.x; };
  // A chest stands on the bar where its goal lies. If the last one is at 500 and the bar is filled
  // to 0.2, the first belongs at 100.
  EXPECT_FLOAT_EQ(placeOf(chest), placeOf(page->progressItemList.back()) * page->progressBar->Value());
  const int64 gold = Count(1001);
  Proto::CS::TurntableStepInfo& info = *DiceLotteryPanel::diceLotteryInfo->mutable_dicelotteryinfo();
  // The same claim is sent twice, but the sum is reckoned from the gold before the loop, so it
  // stays at 10000 more and not 20000.
  for (int32 times = 1; times <= 2; times++) {
    CClientSendMessage::SendShopDLProgressRewardGetReq(info.activityid(), 1);
    EXPECT_TRUE(Play([&] { return Count(1001) == gold + 10000; }));
  }
  EXPECT_TRUE(Play([&] { return chest->btnFinish->object->ActiveSelf(); }));
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

TEST_F(Lotteries, ARingThatWasLeftTellsItsPrize) {
  auto page = OpenPage<DiceLotteryPanel>("DiceLotteryPage", CClientSendMessage::SendShopDiceLotteryInfoReq);
  const int64 tokens = Count(RingToken);
  ASSERT_TRUE(Click(page->btnLottery));
  ASSERT_TRUE(Play([&] { return Count(RingToken) < tokens; }));
  World::AdvanceFor(0.1f);
  // The page is hidden while the ring is turning. For eight seconds nothing may appear, and the
  // prize must be told as soon as the page is back.
  page->object->SetActive(false);
  World::AdvanceFor(8);
  EXPECT_FALSE(GameUIRoots::Get<GetItemScreen>());
  page->object->SetActive(true);
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }));
  // Keeps the info object of now, so that a fresh one from the server can be told from it by
  // identity after the prize is closed.
  const auto known = DiceLotteryPanel::diceLotteryInfo;
  World::AdvanceFor(2);
  ASSERT_TRUE(Click(GameUIRoots::Get<GetItemScreen>()->control->btnClose));
  EXPECT_TRUE(Play([&] { return DiceLotteryPanel::diceLotteryInfo != known; }));  // a new day may have begun
}

TEST_F(Lotteries, OnePedestalKeepsItsPrize) {
  GameUIRoots::Open<ChestLotteryScreen>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<ChestLotteryScreen>()); }));
  auto& c = *GameUIRoots::Get<ChestLotteryScreen>()->control;
  World::AdvanceFor(2);
  const std::string before = Owned();
  // The player owns two stones, so 1 and then 0 are left. The result is put away by a click on the
  // mask the first time and by Escape the second.
  for (int32 left = 1; left >= 0; left--) {
    ASSERT_TRUE(Click(c.btnLotteryJLJ));
    ASSERT_TRUE(Play([&] { return c.btnLotteryResult->ActiveSelf(); }, 20));
    EXPECT_EQ(Count(WishingStone), left);
    ASSERT_TRUE(left > 0 ? Click(c.btnMask) : ScreenKeys::Press(Keys::Escape));  // neither leaves the page
    ASSERT_TRUE(Play([&] { return c.btnLotteryJLJ->ActiveSelf(); }));
  }
  // Each draw marks the place it has won, and two draws must mark two different places.
  EXPECT_EQ(std::ranges::count_if(c.modelRootLst, [](auto& place) { return place->iconOwnMark->ActiveSelf(); }), 2);
  // No stone is left, so the button shows a hint and starts no draw.
  ASSERT_TRUE(Click(c.btnLotteryJLJ));
  EXPECT_TRUE(c.toastTip1->ActiveInHierarchy());

  // A refusal ends the turning.
  CClientSendMessage::SendChestLotteryReq(2);
  World::AdvanceFor(0.5f);
  // Input must be free again and the draw button back after the refusal; otherwise the page would
  // be stuck in its turning state.
  EXPECT_FALSE(UINetWaitting::KeepsInputAway());
  EXPECT_TRUE(c.btnLotteryJLJ->ActiveSelf());
  EXPECT_NE(Owned(), before);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
  // The two prizes already won have to be known again after the login that the line above caused.
  EXPECT_TRUE(Play([] { return Store()->FilterLst.size() == 2u; }));
}

TEST_F(Lotteries, WhoHasLeftThePedestalsGetsHisPrize) {
  const int64 stones = Count(WishingStone);
  const std::string before = Owned();
  // The request is sent with no pedestal page open, so the prize has to be told by the general
  // prize screen.
  CClientSendMessage::SendChestLotteryReq(2);
  EXPECT_TRUE(Play([&] { return Count(WishingStone) == stones - 1; }));
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); })) << "he doesn't hear of it";
  Settle();
  EXPECT_NE(Owned(), before);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

TEST_F(Lotteries, ThePieceWalksToItsReward) {
  // The message writes itself field by field through this function, so a local type with one field
  // is enough for the login.
  struct Login {
    std::string account = "anna";
    void Fields(FieldList& f) { f("account", account); }
  };
  auto gateway = CClientSendMessage::GatewayProcessLayer();
  // This lottery needs a connection of its own to the gateway. Sending must wait until it stands,
  // and the login comes before the info request.
  gateway->ConnectToServer("127.0.0.1", server.GetPorts().gateway);
  ASSERT_TRUE(Play([&] { return gateway->IsConnected(); }));
  gateway->SendNetMessage(Proto::CS::CT_Account, Proto::CS::CC_LoginAccountReq, Login());
  auto manager = ChessLotteryScreen::InfoManager();
  CClientSendMessage::SendChessLotteryInfoReq();
  ASSERT_TRUE(Play([&] { return manager->IsInActive(); }));
  GameUIRoots::Open<ChessLotteryScreen>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<ChessLotteryScreen>()); }));
  auto& c = *GameUIRoots::Get<ChessLotteryScreen>()->control;
  ASSERT_TRUE(Click(c.btnThrowDice));
  ASSERT_TRUE(Play([&] { return !c.block->ActiveSelf(); }, 30));
  const auto pool = manager->GetChessLotteryItemList(false);
  // Without true the list holds the current throw, with true the saved rewards, as the steps below
  // show. One throw gives one entry, whose id is also the cell where the piece must stand.
  ASSERT_EQ(pool.size(), 1u);
  EXPECT_EQ(c.templatePlayer->GetCurrentChessCell()->GetChessCellId(), pool[0].id);
  // Ids begin at 1 and the faces at 0, so id 3 belongs to face 2.
  const auto& thrown = c.diceRotate->numsTF.at(static_cast<size_t>(pool[0].id) - 1);
  // The direction from the middle of the dice to the thrown face must point along negative z. A
  // value below -0.95 allows a tilt of about 18 degrees, too little for a neighbouring face.
  EXPECT_LT((thrown->Position() - c.diceRotate->object->Position()).Normalized().z, -0.95f) << "another number shows";
  // Empties the saved list first, so that the single entry after the save button can only come
  // from this throw.
  CClientSendMessage::SendChessLotteryClearReq();
  ASSERT_TRUE(Play([&] { return manager->GetChessLotteryItemList(true).empty(); }));
  GameUIRoots::CloseCurrentDialog();
  ASSERT_TRUE(Click(c.btnSaveReward));
  ASSERT_TRUE(Play([&] { return manager->GetChessLotteryItemList(true).size() == 1; }));
  ASSERT_TRUE(Click(c.btnClose));
  ASSERT_TRUE(Click(c.btnConfirm));
  // Asks again because the manager learns from the answer that the lottery is finished.
  CClientSendMessage::SendChessLotteryInfoReq();
  ASSERT_TRUE(Play([&] { return manager->IsFinish(); }));
  const int64 owned = Count(pool[0].itemId);
  OwnedAfterLogin();
  // The reward is looked for after a new login. The second login below must change nothing, or it
  // would have been paid twice.
  EXPECT_GE(Count(pool[0].itemId), owned + pool[0].itemCount);
  const std::string once = Owned();
  EXPECT_EQ(OwnedAfterLogin(), once);
}

}  // namespace
