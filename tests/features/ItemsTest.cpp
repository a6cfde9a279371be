/*
 * Plays through the bag, its windows for single pieces and the storage page, mostly by clicks,
 * partly by requests sent directly. BagTest begins with nothing worn and the bag open; StorageTest
 * adds nothing to Growth, and its tests show the screens they need. The store often changes at
 * once while the server's answer comes only as time runs, so the tests check the one directly and
 * wait for the other with Play or Settle. Where a change has to last, Owned() is compared with
 * what a new login brings.
 */
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/events/DayMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_role.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "features/forge/RoleBagWashInfo.h"
#include "features/forge/RoleBagWashInfoControl.h"
#include "features/forge/RuneBagInfo.h"
#include "features/forge/RuneInfoControl.h"
#include "features/items/GetItemControl.h"
#include "features/items/GetItemScreen.h"
#include "features/items/ItemInfoControl.h"
#include "features/items/ItemPathComponent.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/RoleLevelUpScreen.h"
#include "features/items/RoleLevelUpScreenControl.h"
#include "features/items/StorageScreen.h"
#include "features/items/StorageScreenControl.h"
#include "features/items/equips/EquipBagInfo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/items/equips/EquipBagScreenControl.h"
#include "features/items/equips/StrengthenScreen.h"
#include "features/items/equips/StrengthenScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "net/send/Equips.h"
#include "net/send/Items.h"
#include "net/send/Roles.h"
#include "net/store/Owned.h"
#include "story/PlotDialogControl.h"
#include "story/PlotDialogScreen.h"
#include "story/PlotManager.h"
#include "tests/features/Growth.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/widgets/MainButton.h"
#include "ui/widgets/Prices.h"

namespace {

// Takes off all six worn pieces before the bag is shown, so that each test finds them in the bag
// and the places of the body empty. The screen and its control are renewed whenever ExpectKept
// reopens the bag, so handles to details taken before that must be fetched again with Choose.
class BagTest : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    for (int32 place = 1; place <= 6; place++) {
      ASSERT_TRUE(Worn(place));  // nobody begins with bare hands
      // The store is asked by the piece's own id, not by its data id, since several pieces may
      // share a data id.
      Store()->TakeOfEquip(Worn(place)->eInfo->item_info().id());
    }
    // TakeOfEquip changes the client's store; one request then tells the server about all six
    // places together.
    EquipBagScreen::SendWearEquip();
    Open();
  }
  // Also used by ExpectKept, so it has to set both the screen and the control anew.
  void Open() {
    screen = GameUI::Show<EquipBagScreen>();
    ASSERT_TRUE(screen);
    control = screen->control.Get();
  }
  // What a step has done lasts; then it goes on.
  void ExpectKept() {
    // Read before the bag closes, so that anything the closing itself changed would show up as a
    // difference.
    const std::string now = Owned();
    GameUIRoots::Close<EquipBagScreen>();
    Settle();  // closing asks for something, too
    EXPECT_EQ(now, OwnedAfterLogin());
    Open();
  }

  // Asks the store anew on each call and gives null for an empty place. Being static, it can be
  // used in lambdas that capture nothing.
  static Shared<RoleBagItemVo> Worn(int32 place) { return Store()->GetRoleEquipByWearPos(place, false); }

  // Opens the details of a piece by a click on its cell.
  Handle<EquipInfoControl> Choose(int32 dataId) { return Open(EquipBagScreen::GetItemBtnByDataId(dataId)); }
  // Gives the details that a click on this button has opened, or null if the click fails or no
  // details appear. Where two stand side by side to be compared, the right one is found first,
  // then the middle one, then the left one.
  Handle<EquipInfoControl> Open(Handle<SceneObject> button) {
    if (!Click(button)) return nullptr;
    for (auto& place : {control->rightPoint, control->middlePoint, control->leftPoint})
      if (auto panel = place->GetBelow<EquipInfoControl>()) return panel;
    return nullptr;
  }

  Handle<EquipBagScreen> screen;
  // Belongs to the screen and is valid only as long as that screen is open.
  EquipBagScreenControl* control = nullptr;
};

TEST_F(BagTest, ADoubleClickLeavesOnlyTheAttributes) {
  // Counted before the attributes open: going back must return the stack to exactly this height,
  // and the second click must not take another title away.
  const int32 titles = TittleBar::GetTitleStackCount();
  ASSERT_TRUE(Click(control->btnToAttributes));
  World::AdvanceFor(1);
  ASSERT_TRUE(Click(control->btnToEquipbag));
  ASSERT_TRUE(Click(control->btnToEquipbag));
  EXPECT_EQ(TittleBar::GetTitleStackCount(), titles);
}

TEST_F(BagTest, ADoubleClickOnAnIconOpensItsDetailsOnce) {
  auto icon = ItemShowCompent::CopyItemShowCompent(2001, 1, screen->mPanelRoot);
  // Both calls come without any time between them, so the second can't rely on a window that is
  // already there.
  for (int32 i = 0; i < 2; i++) icon->OpenDetails(icon, ItemShowType::ItemShowType_Item, 2001, 0);
  World::AdvanceFor(0.5f);
  EXPECT_EQ(GameUIRoots::Instance->fixedLayout4->GetAllBelow<ItemInfoControl>().size(), 1u);
}

TEST_F(BagTest, WhoIsCalledAwayLeavesNoDetailsBehind) {
  auto icon = ItemShowCompent::CopyItemShowCompent(2001, 1, screen->mPanelRoot);
  icon->OpenDetails(icon, ItemShowType::ItemShowType_Item, 2001, 0);
  World::AdvanceFor(0.5f);
  auto details = GameUIRoots::Instance->fixedLayout4->GetBelow<ItemInfoControl>();
  ASSERT_TRUE(details);
  GameUIRoots::ClearAllScreenOtherMainCityScreen();
  // Either is right: the window is destroyed, which makes the handle false, or it is still there
  // but hidden.
  EXPECT_FALSE(details && details->object->ActiveInHierarchy());
}

TEST_F(BagTest, WhoLeavesAtOnceSeesNoDetailsAnyMore) {
  auto icon = ItemShowCompent::CopyItemShowCompent(2001, 1, screen->mPanelRoot);
  icon->OpenDetails(icon, ItemShowType::ItemShowType_Item, 2001, 0);
  // The icon goes in the same moment in which it was asked for its details, before any time has
  // passed. The window must then not appear later for an icon that no longer exists.
  DestroyNow(icon->object);
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(GameUIRoots::Instance->fixedLayout4->GetBelow<ItemInfoControl>());
}

TEST_F(BagTest, TheKeyForBackLeavesTheAttributesAndThenTheBag) {
  ASSERT_TRUE(Click(control->btnToAttributes));
  World::AdvanceFor(1);
  auto details = control->roleInfo->object->Find("attrDetails");
  ASSERT_TRUE(Click(control->roleInfo->object->FindBelow("btnAttrDetails(Clone)")));
  EXPECT_TRUE(details->ActiveInHierarchy());
  Hands::Press(Keys::Escape);
  EXPECT_FALSE(details->ActiveInHierarchy());
  // Counted only now, because the first press of the key closed just the list of details; the
  // second one leaves the attributes and takes one title with it.
  const int32 titles = TittleBar::GetTitleStackCount();
  Hands::Press(Keys::Escape);
  World::AdvanceFor(1);
  EXPECT_EQ(TittleBar::GetTitleStackCount(), titles - 1);
  // The second press must stop at the bag; only the third closes it.
  EXPECT_TRUE(GameUIRoots::Get<EquipBagScreen>());
  Hands::Press(Keys::Escape);
  World::AdvanceFor(0.2f);
  EXPECT_FALSE(GameUIRoots::Get<EquipBagScreen>());
}

TEST_F(BagTest, AnItemTellsWhereItComesFrom) {
  bool hasLeft = false;
  // Shows the tips for an item and returns the places it can be had from. An item whose tips have
  // no list of sources gives an empty vector, as 1001 does.
  auto show = [&](int32 item) {
    // The last argument is called when the player follows a source; hasLeft records that.
    GameUIRoots::ShowItemTips(nullptr, "", item, control->object, true, [&] { hasLeft = true; });
    World::AdvanceFor(0.2f);
    auto sources = GameUIRoots::Instance->object->GetBelow<ItemPathComponent>(true);
    return sources ? sources->object->GetAllBelow<ItemOnePathControl>() : std::vector<Handle<ItemOnePathControl>>();
  };
  EXPECT_EQ(show(1001).size(), 0);
  auto sources = show(1134);
  ASSERT_EQ(sources.size(), 2);
  EXPECT_EQ(sources[1]->lbOpenText->Text(), "Elite: 1-3 The Briar King (chapter 1)");
  // This source is open to the player, so the sign for a closed one is hidden and the button leads
  // there.
  EXPECT_FALSE(sources[1]->btnClosed->ActiveSelf());
  ASSERT_TRUE(Click(sources[1]->btnOpen));
  EXPECT_TRUE(hasLeft);
}

TEST_F(BagTest, TheDetailsOfARuneTellWhatItDoesAndHowManyThereAre) {
  constexpr int32 kRune = 60101;  // a new hero has six
  auto icon = ItemShowCompent::CopyItemShowCompent(kRune, 1, screen->mPanelRoot);
  icon->OpenDetails(icon, ItemShowType::ItemShowType_Item, kRune, 0);
  World::AdvanceFor(0.5f);
  auto details = GameUIRoots::Instance->fixedLayout4->GetAllBelow<ItemInfoControl>();
  ASSERT_EQ(details.size(), 1u);
  // The icon was made for a count of 1, so the 6 must come from what the player owns.
  EXPECT_EQ(details[0]->lbItemCount->Text(), "6");
  EXPECT_EQ(details[0]->lbItemName->Text(), icon->lbItemName->Text());  // "Rune of the Edge Lv.1"
  EXPECT_FALSE(details[0]->lbBaseDesc->Text().empty());
}

TEST_F(BagTest, TheDetailsOfASoulCoreNameItsQualityAsTheChancesDo) {
  constexpr int32 kStormRegent = 150010;
  auto icon = ItemShowCompent::CopyItemShowCompent(kStormRegent, 1, screen->mPanelRoot);
  icon->OpenDetails(icon, ItemShowType::ItemShowType_Item, kStormRegent, 0);
  World::AdvanceFor(0.5f);
  EXPECT_EQ(GameUIRoots::Instance->fixedLayout4->GetBelow<ItemInfoControl>()->lbItemQuality->Text(), "Primordial");
}

// Follows a few pieces through their whole life. The steps build on each other: the first blade is
// worn, then replaced by a better one, which is strengthened and washed, and the first, back in
// the bag, is broken down at the end. Most steps close with ExpectKept, which reopens the bag, so
// the details are chosen again each time.
TEST_F(BagTest, APieceIsWornStrengthenedWashedAndBrokenDown) {
  ASSERT_FALSE(Worn(1));
  auto details = Choose(10201001);
  ASSERT_TRUE(details);
  EXPECT_EQ(details->lbEquipName->Text(), "Harbour Blade");
  ASSERT_TRUE(Click(details->btnWear));
  // The client wears it at once; the server's answer is awaited only below, before the attack is
  // compared.
  EXPECT_EQ(Worn(1)->eData->id(), 10201001);
  EXPECT_FALSE(details->object->ActiveInHierarchy());
  Settle();
  EXPECT_EQ(control->lbAttack->Text(), std::to_string(Store()->RoleAttrInfo().attack()));  // with the new blade
  ExpectKept();

  details = Choose(10202001);
  ASSERT_TRUE(Click(details->tgProtect));
  Settle();
  EXPECT_FALSE(UINetWaitting::KeepsInputAway());  // nobody answers it
  EXPECT_TRUE(Store()->GetRoleBagItemVoByDataId(10202001)->eInfo->is_protected());
  ExpectKept();

  details = Choose(10301001);  // a better one: what it has more is marked
  ASSERT_TRUE(details);
  // The comparison appears because the first blade is still worn at the same place.
  EXPECT_TRUE(control->goCompare->ActiveInHierarchy());
  EXPECT_TRUE(details->lbFightAdd->object->ActiveInHierarchy());
  ASSERT_TRUE(Click(details->btnWear));
  EXPECT_EQ(Worn(1)->eData->id(), 10301001);
  ExpectKept();

  details = Choose(10301001);
  ASSERT_TRUE(Click(details->btnStrengthen));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<StrengthenScreen>()); }));
  // Adds 10000 of item 2001 and five times 10000 of 1001, so that the many clicks below don't end
  // for want of material.
  for (int32 goods : {2001, 1001, 1001, 1001, 1001, 1001}) CClientSendMessage::SendItemGetItem(goods, 10000);
  Settle();  // the page hears of them
  // Counted after the gifts have arrived, or they would mix with the price of the first level.
  const int64 iron = Count(2001), gold = Count(1001);
  auto strengthen = GameUIRoots::Get<StrengthenScreen>()->control->goST->object;
  ASSERT_TRUE(Click(strengthen->Find("btnStart")));
  // The level comes from the server, and the price of 2 and 200 is checked only once it has risen.
  ASSERT_TRUE(Play([] { return Worn(1)->eInfo->equip_grow_info().streng_level() == 1; }));
  EXPECT_EQ(Count(2001), iron - 2);
  EXPECT_EQ(Count(1001), gold - 200);
  EXPECT_TRUE(Play([&] { return strengthen->Find("stLevelLb")->ActiveInHierarchy(); }));
  auto price = strengthen->Find("CostObj");  // as long as there is a next level
  // Clicks until the price disappears, which marks the highest level. The bound of 200 ends the
  // loop if the server keeps refusing; the price is then still there and the next line fails.
  for (int32 tries = 0; tries < 200 && price->ActiveSelf(); tries++) ASSERT_TRUE(Click(strengthen->Find("btnStart")));
  EXPECT_FALSE(price->ActiveSelf()) << "the server refuses what the page offers";
  EXPECT_FALSE(IsMain(*strengthen->Find("btnStart"))) << "nothing is left to do here";
  GameUIRoots::Close<StrengthenScreen>();
  ExpectKept();

  // A copy with the same contents but another address. The page must replace it with the object in
  // the store, and comparing shared pointers tells the two apart.
  AppGlobal::roleBagItemVo = MakeShared<RoleBagItemVo>(*Worn(1));  // as the page of a role shows it
  GameUIRoots::Open<StrengthenScreen>();
  EXPECT_TRUE(Play([] { return AppGlobal::roleBagItemVo == Worn(1); })) << "only a copy would grow";
  // Emptied first, so that only the click below can set it.
  AppGlobal::roleBagItemVo = nullptr;
  ASSERT_TRUE(Click(GameUIRoots::Get<StrengthenScreen>()->control->wearPosItems[0]->object->Find("btnClick")));
  EXPECT_EQ(AppGlobal::roleBagItemVo, Worn(1)) << "a click on its place chooses it";
  GameUIRoots::Close<StrengthenScreen>();

  details = Choose(10301001);
  ASSERT_TRUE(Click(details->btnRefine));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<RoleBagWashInfo>()); }));
  auto& wash = *GameUIRoots::Get<RoleBagWashInfo>()->control;
  // Counted before the wash; keeping the result must cost nothing beyond the two stones of the
  // wash itself.
  const int64 stones = Count(2003);
  ASSERT_TRUE(Click(wash.washBtn));
  ASSERT_TRUE(Click(wash.OK));
  ASSERT_TRUE(Play([&] { return wash.saveEntryPanl->ActiveInHierarchy(); }));
  // Pressed twice, since the second press must not answer the question that the first one raised.
  for (int32 i = 0; i < 2; i++) Hands::Press(Keys::Escape);  // leaving would lose them, so it asks
  ASSERT_TRUE(GameUIRoots::Get<RoleBagWashInfo>());
  World::AdvanceFor(0.5f);  // to read them
  ASSERT_TRUE(Click(wash.OKWash));
  // The button to wash comes back once the new attributes are kept; only then is the price
  // compared.
  ASSERT_TRUE(Play([&] { return wash.washBtn->ActiveInHierarchy(); }));
  EXPECT_EQ(Count(2003), stones - 2);
  GameUIRoots::Close<RoleBagWashInfo>();
  ExpectKept();

  // Both are counted just before the breaking down, because the steps above have changed the iron.
  const size_t pieces = Store()->RoleBagEquips.size();
  const int64 before = Count(2001);
  // This blade lies in the bag again since the better one took its place.
  details = Choose(10201001);
  ASSERT_TRUE(Click(details->btnEquipResolve));
  ASSERT_TRUE(Play([&] { return control->goGain->ActiveInHierarchy(); }));
  EXPECT_EQ(Store()->RoleBagEquips.size(), pieces - 1);
  // Breaking it down returns four pieces of iron, and exactly one piece has left the bag.
  EXPECT_EQ(Count(2001), before + 4);
  ASSERT_TRUE(Click(control->btnGainSure));
  ExpectKept();
}

TEST_F(BagTest, ANewPieceLiesThereAtOnceAndOpensItsLastSocket) {
  constexpr int32 kBlade = 10401001;
  CClientSendMessage::SendItemGetItem(kBlade, 1);
  // The new piece isn't in the store yet, so one is added: with 7 pieces the label must come to
  // start with "[ffffff]8". Only the start is compared, because the label goes on after the
  // number.
  const std::string count = "[ffffff]" + std::to_string(Store()->RoleBagEquips.size() + 1);
  ASSERT_TRUE(Play([&] { return control->lbBagCount->Text().starts_with(count); }));

  ASSERT_TRUE(Click(Choose(kBlade)->btnRune));
  // The list of sockets is static and may be filled later than the screen appears, so both are
  // awaited.
  ASSERT_TRUE(Play([] { return GameUIRoots::Get<RuneBagInfo>() && !RuneBagInfo::itemBtnEquips.empty(); }));
  // Looks the last socket up again on each call, so a list that is refilled meanwhile does no
  // harm.
  auto isClosed = [] { return !RuneBagInfo::itemBtnEquips.back()->runePos->isunlock(); };
  ASSERT_TRUE(isClosed());
  // The first click asks for the price, the second agrees to it; the socket opens only with the
  // answer.
  Hands::Click(RuneBagInfo::itemBtnEquips.back());
  Hands::Click(control->btnUnlockRuneSure);  // the price lies above the runes
  EXPECT_TRUE(Play([&] { return !isClosed(); }));
}

TEST_F(BagTest, WhatTheServerRefusesIsTakenOffAgain) {
  ASSERT_TRUE(Click(Choose(10201001)->btnWear));
  // After this the server, too, knows the first blade as worn; that is the state the refusal must
  // lead back to.
  ExpectKept();
  auto stranger = MakeShared<RoleBagItemVo>(*Store()->GetRoleBagItemVoByDataId(10301001));
  // Copying the item alone would copy only the pointer to eInfo; without a copy of its own, the
  // new id would also change the real piece.
  stranger->eInfo = MakeShared<Proto::Com::EquipInfo>(*stranger->eInfo);
  // An id the server has given to nothing, so it must refuse to put it on.
  stranger->eInfo->mutable_item_info()->set_id(999);
  // The client has to know the piece, or PutOnEquip would find nothing under 999.
  Store()->LstBagEquipOrderAssistAdd(stranger);
  Store()->PutOnEquip(999);
  // The client trusts itself and wears it at once; the refusal comes later.
  EXPECT_EQ(Worn(1), stranger);
  EquipBagScreen::SendWearEquip();
  EXPECT_TRUE(Play([] { return Worn(1)->eData->id() == 10201001; }));
}

TEST_F(BagTest, PlainPiecesGoTogetherPreciousOnesByChoice) {
  // The chosen qualities are kept in the store, so they are emptied to let only the click below
  // count.
  Store()->MultiResolveQuality.clear();
  auto protectedOne = Store()->GetRoleBagItemVoByDataId(10202001);
  // Set only in the client's data, without a request, so sparing this piece is up to the client.
  protectedOne->eInfo->set_is_protected(true);
  ASSERT_TRUE(Click(control->btnMultiResolve));
  ASSERT_TRUE(Click(control->btnEquipMultiResolveQualitys[1]));
  const size_t pieces = Store()->RoleBagEquips.size();
  ASSERT_TRUE(Click(control->btnMultiResolveSure));
  ASSERT_TRUE(Play([&] { return control->goGain->ActiveInHierarchy(); }));
  // Seven pieces have the chosen quality; the protected one stays and six go.
  EXPECT_EQ(Store()->RoleBagEquips.size(), pieces - 6);  // of seven
  EXPECT_TRUE(Store()->GetRoleBagItemVoByDataId(10202001));
}

TEST_F(BagTest, APlaceOfTheBodyShowsWhatFitsIt) {
  // Counts only cells that hold a piece, because a list may also have empty ones.
  auto cells = [&](Handle<WrapList> list) {
    size_t count = 0;
    for (auto& cell : list->object->GetAllBelow<EquipBagItem>())
      if (cell->mBagItemVo) count++;
    return count;
  };
  EXPECT_EQ(cells(control->wrapContent), Store()->RoleBagEquips.size());
  ASSERT_TRUE(Click(control->roleEquips[0]->btnEquipItem));
  EXPECT_TRUE(control->goSiftArea->ActiveInHierarchy());
  // Five pieces fit the first place of the body.
  EXPECT_EQ(cells(control->siftWrapContent), 5u);
  // The choice for one place is closed before the pages of the bag are used again.
  ASSERT_TRUE(Click(control->btnSiftClose));
  ASSERT_TRUE(Click(control->tgPages[1]));
  EXPECT_EQ(cells(control->wrapContent), 7u);  // weapons and halos
}

TEST_F(BagTest, TheChosenPieceStaysMarkedWhereANewOneMovesIt) {
  Handle<EquipBagItem> last;
  // The loop runs to the end, so it keeps the last cell that holds a piece; a new piece before it
  // will push that piece on.
  for (auto& cell : control->wrapContent->object->GetAllBelow<EquipBagItem>())
    if (cell->mBagItemVo) last = cell;
  // Holds the piece itself, because the cell is about to show another one.
  const auto piece = last->mBagItemVo;
  ASSERT_TRUE(Click(last->mControl->btnEquipItem));
  CClientSendMessage::SendItemGetItem(10401001, 1);
  // The cell has been given another piece: this is the moment in which the mark could stay behind.
  ASSERT_TRUE(Play([&] { return last->mBagItemVo != piece; }));
  auto& marked = *EquipBagItem::s_SelectBagItem;
  // The mark has to follow the piece to its new cell, not stay with the cell that was clicked.
  EXPECT_EQ(marked.mBagItemVo, piece);
  EXPECT_TRUE(marked.mControl->spEquipSelect->ActiveSelf());
  EXPECT_FALSE(last->mControl->spEquipSelect->ActiveSelf());
}

TEST_F(BagTest, AChangeLeavesThePlayerWhereHeHasScrolledTo) {
  // Forty more make the list longer than the window, so there is something to scroll.
  for (int32 i = 0; i < 40; i++) CClientSendMessage::SendItemGetItem(10201001, 1);
  ASSERT_TRUE(Play([] { return Store()->RoleBagEquips.size() > 40; }));
  Settle();
  control->bagScrollView->Scroll(-1);
  auto place = [this] { return control->bagScrollView->object->localPosition.y; };
  const float before = place();
  // Taken from the end of the list, which is what the player sees after scrolling.
  auto details = Open(control->wrapContent->object->GetAllBelow<EquipBagItem>().back()->mControl->btnEquipItem);
  ASSERT_TRUE(details);
  // Two clicks protect the piece and release it again, so that it can be broken down afterwards;
  // neither may move the list.
  for (int32 i = 0; i < 2; i++) {
    ASSERT_TRUE(Click(details->tgProtect));
    EXPECT_EQ(place(), before);
  }
  ASSERT_TRUE(Click(details->btnEquipResolve));
  ASSERT_TRUE(Click(control->btnGainSure));
  // Holds even though the list has become shorter by one piece.
  EXPECT_EQ(place(), before);
}

TEST_F(BagTest, ANewLevelIsSeenInTheOpenBag) {
  // The message copies the present role and changes only the level, and it is handed to the store
  // directly, without a request. What the bag shows differently afterwards thus comes from the
  // level alone.
  auto trap = MakeShared<Proto::CS::RoleBaseInfoTrap>();
  *trap->mutable_role_info() = *Store()->RoleBaseInfo;
  trap->mutable_role_info()->set_level(50);
  const int32 hp = std::stoi(control->lbHp->Text());
  // The lock on the last place of the body; the result is false once it has been removed.
  auto isLocked = [this] { return control->roleEquips.back()->object->FindBelow("lockTemplate(Clone)"); };
  ASSERT_TRUE(isLocked());
  Store()->HandleRoleBaseChange(trap);
  Settle();
  EXPECT_GT(std::stoi(control->lbHp->Text()), hp);
  EXPECT_FALSE(isLocked());
}

TEST_F(BagTest, ARuneCountsInTheDetailsBelowItsPage) {
  auto details = Choose(10301001);
  // The same details stay open below the rune page, so they must renew their number without being
  // chosen again.
  const int32 before = std::stoi(details->lbEquipFight->Text());
  ASSERT_TRUE(Click(details->btnRune));
  Settle();
  ASSERT_TRUE(Click(RuneBagInfo::itemBtnEquips.at(0)));
  MessageDispatcher<DayMsg>::SendMessage(DayMsg::NewDay, 0);  // while he chooses
  // The new day must not close the list of runes from which he is choosing.
  EXPECT_TRUE(GameUIRoots::Get<RuneBagInfo>()->control->bagArea->ActiveSelf());
  ASSERT_TRUE(Click(GameUIRoots::Get<RuneBagInfo>()->control->btnEquip));
  Settle();
  EXPECT_GT(std::stoi(details->lbEquipFight->Text()), before);
  EXPECT_TRUE(EquipBagItem::s_SelectBagItem->mControl->spEquipSelect->ActiveSelf());  // still the same piece
}

TEST_F(BagTest, TheFightLevelOfAPieceIsTheSumOfItsParts) {
  auto details = Choose(10301001);
  ASSERT_TRUE(Click(details->btnBattleLevel));
  // The last value of the list is the sum, and it must equal the number shown above.
  EXPECT_EQ(details->lbEquipFight->Text(), details->battleLevelDesc->lbValues.back()->Text());
}

TEST_F(BagTest, TheNextPieceOpensWithoutThePlacesOfTheLast) {
  auto details = Choose(10301001);
  ASSERT_TRUE(Click(details->btnResharpen));
  EXPECT_TRUE(details->RunePosRandom->ActiveInHierarchy());
  // Item 2003 pays for rolling the links again; this is the client's own object, so its count can
  // be changed here directly.
  auto price = Store()->GetRoleBagItemVoByDataId(2003)->iInfo;
  const int32 owned = price->overlap_count();
  // First nothing, then the old number: the button is tested in both states and the count is
  // restored at the end.
  for (int32 count : {0, owned}) {
    price->set_overlap_count(count);
    // Changing the object alone tells nobody, so the pages are notified by hand.
    TellOwned();
    World::AdvanceFor(0.1f);
    EXPECT_EQ(IsMain(*details->btnRandomCost->object), count > 0);  // golden while it can be paid
  }
  RuneBagInfo::equipBagInfo->ChangeRuneLink(2);
  Store()->HandlePosRandomRes();  // the next click rolls the same link
  EXPECT_EQ(details->link2->spriteName, "Pic_ShengJi1");
  ASSERT_TRUE(Click(control->btnInfoClose));
  EXPECT_FALSE(Choose(10301001)->RunePosRandom->ActiveSelf());
  // The flag is static and outlives the panel; it must have been reset, or the next piece would
  // open in the same state.
  EXPECT_FALSE(EquipBagInfo::isRunePosRandomPanel);
}

// Has no state of its own and only gives these tests a common name.
class StorageTest : public Growth {};

// Neither the server nor the client changes anything.
TEST_F(StorageTest, RefusedRequestsCostNothing) {
  using namespace CClientSendMessage;
  auto piece = [](int32 dataId) { return Store()->GetRoleBagItemVoByDataId(dataId); };
  // Requests name a piece by this id, not by the data id that its kind shares.
  auto id = [&](int32 dataId) { return piece(dataId)->eInfo->item_info().id(); };
  const uint64 worn = id(10301001);
  // Worn first, so that one of the requests below can try to break it down.
  Store()->PutOnEquip(worn);
  EquipBagScreen::SendWearEquip();
  // Sends the wish past the client's store, which lets the server be asked for things the pages
  // don't offer.
  auto wear = [](uint64 which, int32 place) {
    auto wish = MakeShared<Proto::Com::WearEquipInfo>();
    wish->set_id(which);
    wish->set_wear_pos(Proto::Com::EquipWearPos(place));
    SendEquipWear({wish});
  };
  Settle();
  // Taken after the last wanted change has settled, so anything that differs at the end comes from
  // a refused request.
  const std::string owned = Owned();
  ExpectRefused({
      {"wears what isn't there", [&] { wear(77, 1); }},
      {"wears a blade as a helmet", [&] { wear(id(10201001), 3); }},
      {"breaks what it wears",
       [&] {
         // One piece that could go and one that is worn: the request is refused as a whole, and
         // the first piece must not be lost.
         SendEquipBrokeReq({id(10202001), worn});
       }},
      {"breaks what isn't there", [&] { SendEquipBrokeReq({77}); }},
      {"strengthens what isn't there", [&] { SendEquipStReq({}, 77); }},
      {"opens what it lacks", [&] { SendItemUseGeneralReq(3001, 99); }},
      {"opens less than nothing", [&] { SendItemUseGeneralReq(3001, -1); }},
      {"opens iron", [&] { SendItemUseGeneralReq(2001, 1); }},
      {"chooses what isn't in it", [&] { SendItemChoiceGiftReq(77, 1); }},
      {"makes too many", [&] { SendItemCompoundReq(2002, 1000000000); }},
      {"makes less than nothing", [&] { SendItemCompoundReq(2002, -2); }},
  });
  // A new login shows the server's side, which must match what the client had before the requests.
  EXPECT_EQ(OwnedAfterLogin(), owned);
}

TEST_F(StorageTest, WhatTheHeroHasNoRoomForStaysInTheBag) {
  using namespace CClientSendMessage;
  // kBlade is the choice handed to SendItemChoiceGiftReq, not an item sent to the bag like the
  // other three.
  constexpr int32 kTea = 3003, kChest = 3002, kBlade = 6, kParcel = 10289;
  for (int32 item : {kTea, kChest, kParcel}) SendItemGetItem(item, 2500);
  // The parcels were sent last, so once they are there the others can be counted, too.
  ASSERT_TRUE(Play([&] { return Count(kParcel) >= 2500; }));
  const int64 tea = Count(kTea);
  SendItemUseGeneralReq(kTea, 2500);
  // 600 - 120 = 480, and 480 / 30 = 16: of the 2500 asked for only 16 are used and the rest stays.
  EXPECT_TRUE(Play([&] { return Count(kTea) == tea - 16; }));  // 30 each, from 120 to 600
  Settle();
  // Now that he is full, even a single one is refused instead of being used up for nothing.
  ExpectRefused({
      {"drinks more", [&] { SendItemUseGeneralReq(kTea, 1); }},
      {"takes more blades than he can carry", [&] { SendItemChoiceGiftReq(kBlade, 2500); }},
      {"takes more soul cores than he can carry", [&] { SendItemUseGeneralReq(kParcel, 2500); }},
  });
}

TEST_F(StorageTest, OpensTenThousandAtOnceAndKeepsTheRest) {
  using namespace CClientSendMessage;
  constexpr int32 kPackage = 3001;
  const int32 before = Count(kPackage);
  // Two gifts make 12000, more than one request may open.
  for (int32 part : {9000, 3000}) SendItemGetItem(kPackage, part);
  ASSERT_TRUE(Play([&] { return Count(kPackage) == before + 12000; }));
  // Asks for everything: of before + 12000 only 10000 are opened, so before + 2000 remain.
  SendItemUseGeneralReq(kPackage, Count(kPackage));
  EXPECT_TRUE(Play([&] { return Count(kPackage) == before + 2000; }));
}

TEST_F(StorageTest, OpensWhereSomethingLies) {
  auto store = Store();
  // Empties the first page of the storage in the client. The inner loop runs over a copy of each
  // bag, because erasing from the map it walks through would break the loop.
  for (auto* bag : {&store->RoleBagitems, &store->RoleRuneItems, &store->RoleDrawItems})
    for (auto& [id, item] : Map(*bag))
      if (item->iData && item->iData->bag_sort() == 0) bag->erase(id);
  auto screen = GameUI::Show<StorageScreen>();
  // The details are shown, so the screen has opened on a page that still has items.
  EXPECT_TRUE(screen->control->itemInfo->object->ActiveSelf());

  // Set before the window is shown, so that it knows above which panel it has to lie.
  RoleLevelUpScreen::SetPrevPanel(screen->mPanelRoot);
  auto level = GameUI::Show<RoleLevelUpScreen>()->mPanelRoot->Get<Panel>();
  // Includes the panels that are hidden at the moment; any of them could appear later and cover
  // the new level.
  for (auto& panel : screen->mPanelRoot->GetAllBelow<Panel>(true)) EXPECT_GT(level->depth, panel->depth);
  auto rewards = GameUI::Show<GetItemScreen>()->mPanelRoot->Get<Panel>();
  EXPECT_GT(level->sortingOrder, rewards->sortingOrder) << "they come with it, and would hide it";
}

// Else what it has put over the whole display would never go.
TEST_F(StorageTest, ANewLevelIsSeenAtTheWellOfSoulsToo) {
  GameUIRoots::ShowUILayout(false);
  EXPECT_TRUE(GameUI::Show<RoleLevelUpScreen>()->mPanelRoot->ActiveInHierarchy());
  // Switched on again, or the tests after this one would find the layout hidden.
  GameUIRoots::ShowUILayout(true);
}

// Else a page would explain itself twice.
TEST_F(StorageTest, NeitherAChangeThatWasUnderWayNorALostLineTakesASignAway) {
  auto trap = MakeShared<Proto::CS::RoleBaseInfoTrap>();
  auto again = MakeShared<Proto::CS::RoleBaseInfoRes>();
  *trap->mutable_role_info() = *again->mutable_role_info() = *Store()->RoleBaseInfo;
  // Set only after both messages were copied, so neither knows the sign and each could wipe it
  // out.
  Store()->SetSignStrValue("explained", "1");
  Store()->HandleRoleBaseChange(trap);
  Store()->HandleRoleBaseInfo(again);
  EXPECT_EQ(Store()->GetSignStrValue("explained"), "1");
  Store()->RoleBaseInfo->Clear();  // the next start knows what has reached the server
  CClientSendMessage::SendRoleLoginReq(ChosenRole().charid);
  // The role was cleared above, so an id other than zero means that the login has brought it anew.
  ASSERT_TRUE(Play([] { return Store()->RoleBaseInfo->id() != 0; }));
  EXPECT_EQ(Store()->GetSignStrValue("explained"), "1");
}

TEST_F(StorageTest, LevelsThatComeTogetherAreShownTogether) {
  auto store = Store();
  // Remembered before any level rises; the window compares with this value however many levels
  // come together.
  const int32 health = store->RoleAttrInfo().hp();
  // Reads the level anew on each call, so two calls in a row raise it by two.
  auto rise = [&] {
    auto trap = MakeShared<Proto::CS::RoleBaseInfoTrap>();
    *trap->mutable_role_info() = *store->RoleBaseInfo;
    trap->mutable_role_info()->set_level(store->RoleBaseInfo->level() + 1);
    store->HandleRoleBaseChange(trap);
  };
  rise();
  rise();
  // The second rise must not overwrite the attributes kept by the first, or the window would show
  // only the last step.
  EXPECT_EQ(store->OldCacheRoleInfo()->BeforeAttrLayer->hp(), health);
  auto window = GameUI::Show<RoleLevelUpScreen>();
  window->ShowLevelUpInMainCity();
  World::AdvanceFor(2.5f);
  // Entered by hand before the level rises, so that the open window has one skill to show.
  store->OldCacheRoleInfo()->UnlockSkillTree.push_back(DataManager::Instance()->GetSkillTree().front());
  rise();  // while the others still stand there
  World::AdvanceFor(4);
  // The label carries markup that would spoil the comparison with the plain number.
  EXPECT_EQ(Label::StripMarkup(window->control->lbLevel->Text()), std::to_string(store->RoleBaseInfo->level()));
  EXPECT_EQ(window->control->gridSkill->object->ChildCount(), 1) << "what the last one brings";
  ASSERT_FALSE(window->IsClosed()) << "there is time to read it";
  GameUIRoots::ShowDefDialog("a word");
  // With a dialog above it, the same time that closes the window further down must not close it
  // here.
  World::AdvanceFor(8);
  EXPECT_FALSE(window->IsClosed()) << "nobody has read it below a dialog";
  GameUIRoots::Get<PopDialogScreen>()->CloseCurrentDialog();
  World::AdvanceFor(8);
  // The handle turns false once the window is gone.
  EXPECT_FALSE(window);

  // The next hero has attributes of his own.
  auto another = MakeShared<Proto::CS::RoleBaseInfoRes>();
  // Another id means another hero, so the attributes kept for the level window must be dropped.
  another->mutable_role_info()->set_id(store->RoleBaseInfo->id() + 1);
  another->mutable_role_info()->set_skill_type(1);
  store->HandleRoleBaseInfo(another);
  EXPECT_FALSE(store->OldCacheRoleInfo()->BeforeAttrLayer);
  EXPECT_EQ(store->JobSkillType(), 1) << "the city may show him before his skills have come";
}

TEST_F(StorageTest, PackagesOpenAndSplintersMakeOne) {
  auto screen = GameUI::Show<StorageScreen>();
  ASSERT_TRUE(screen);
  auto& control = *screen->control;
  // Clicks the cell that shows this item on the open page; if there is none, the failure names the
  // item.
  auto choose = [&](int32 item) {
    for (auto& cell : control.itemGrid->object->GetAllBelow<StorageItem>())
      if (cell->itemId == item) return Click(cell);
    return testing::AssertionFailure() << "no item " << item;
  };
  ASSERT_TRUE(Click(control.menuItemParnet->object->Child(1)->FindBelow("pageButton")));
  ASSERT_TRUE(choose(3001));
  EXPECT_EQ(control.itemInfo->lbItemName->Text(), "Supply chest");
  const int64 iron = Count(2001), chests = Count(3001);
  for (int32 press = 0; press < 2; press++) Hands::Press(Keys::Return);  // the second answers nothing unread
  ASSERT_TRUE(Click(control.usePanel->btnUse));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }));
  EXPECT_EQ(Count(2001), iron + 10);
  EXPECT_EQ(Count(3001), chests - 1);
  // The chest brings three kinds of things, and their cells may appear after the screen itself.
  EXPECT_TRUE(Play([] { return GameUIRoots::Get<GetItemScreen>()->control->itemGrid->object->ChildCount() == 3; }));
  GameUIRoots::Close<GetItemScreen>();

  // Of the other chest one thing can be had: whoever clicks on its picture chooses it.
  ASSERT_TRUE(choose(3002));
  ASSERT_TRUE(Click(control.goUseButton));
  World::AdvanceFor(0.2f);
  // Clicks each offered thing in turn and checks that this very click has chosen it.
  for (auto& thing : control.usePanel->itemGrid->object->GetAllBelow<Toggle>()) {
    Hands::Click(thing);
    EXPECT_TRUE(thing->Value());
  }
  // After a lost line the bag may hold another number: the window doesn't go on with the old one.
  auto chest = Store()->GetRoleBagItemVoByDataId(3002)->iInfo;
  // Raised only in the client's data, to look like a number that has changed while the window was
  // open.
  chest->set_overlap_count(chest->overlap_count() + 1);
  TellOwned();
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(control.usePanel->object->ActiveInHierarchy());
  // Put back, since the comparison at the end would otherwise differ from the server by one chest.
  chest->set_overlap_count(chest->overlap_count() - 1);

  ASSERT_TRUE(Click(control.menuItemParnet->object->Child(2)->FindBelow("pageButton")));
  ASSERT_TRUE(choose(3101));
  ASSERT_TRUE(Click(control.goUseButton));
  ASSERT_TRUE(Click(control.btnMax));
  // The splinters suffice for two; one more is left over, as the count at the end shows.
  EXPECT_EQ(control.lbCompoundCount->Text(), "2");
  ASSERT_TRUE(Click(control.btnAdd));
  EXPECT_EQ(control.lbCompoundCount->Text(), "2");  // there is no more
  const int64 sand = Count(2002);
  ASSERT_TRUE(Click(control.btnCompound));
  ASSERT_TRUE(Play([&] { return !control.goCompoundPanel->ActiveInHierarchy(); }));
  // Two have been made, and the single splinter left is too few for a third.
  EXPECT_EQ(Count(2002), sand + 2);
  EXPECT_EQ(Count(3101), 1);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

// Uses Growth directly, because the talk needs neither the bag nor the storage. It is played
// twice, and the ticket must be shown both times but given only the first.
TEST_F(Growth, WhatSomebodyGivesInATalkComesOnce) {
  constexpr int32 kTalk = 201004, kTicket = 1134;
  // Counted once before the loop, so before + 1 in the second round means that nothing was added
  // again.
  const int64 before = Count(kTicket);
  for (int i = 0; i < 2; i++) {
    PlotManager::TriggerPlot(kTalk);
    ASSERT_TRUE(Play([] { return GameUIRoots::Get<PlotDialogScreen>(); }));
    auto control = GameUIRoots::Get<PlotDialogScreen>()->control;
    // Waits until the picture has come to rest at its own place.
    EXPECT_TRUE(Play([&] { return control->PlotItem->object->localPosition == Vector3(); }));
    EXPECT_EQ(control->PlotItem->lbName->Text(), "Summoning ticket");
    EXPECT_EQ(Count(kTicket), before + 1);
    GameUIRoots::Close<PlotDialogScreen>();
    // Leaves some time between closing and the second start, so that the first talk is really
    // over.
    World::AdvanceFor(0.5f);
  }
}

}  // namespace
