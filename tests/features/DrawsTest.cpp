/*
 * Plays the card draws from the opening of the pools to the results, the history, the offer and
 * the chest, by clicking the same widgets a player would. The fixture cuts the way there into
 * steps: BuildStage puts up the city's scene, OpenPanel asks for the pools and keeps the panel
 * that appears, and SeeCards skips through the reveal after a draw. Play waits for a condition,
 * with a limit where one is given, while World::AdvanceFor lets a fixed time pass. The store and
 * the UI roots are global, so the tests look panels up there, and the pools must have arrived
 * before ThisWeek is asked for.
 */
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "engine/scene/Time.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widgets.h"
#include "features/activities/AdvertGiftInfoItem.h"
#include "features/activities/AdvertGiftScreen.h"
#include "features/activities/AdvertGiftScreenControl.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/draws/CardPoolItem.h"
#include "features/draws/DrawCardPanel.h"
#include "features/draws/DrawCardPanelControl.h"
#include "features/draws/DrawHistory.h"
#include "features/draws/DrawProbabilityPanel.h"
#include "features/draws/DrawResCard.h"
#include "features/draws/DrawResControl.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/draws/ExchangeDrawTicket.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/guide/RecommendScreen.h"
#include "features/soulcores/SkillLInkTips.h"
#include "net/NetDataMgr.h"
#include "net/send/Draws.h"
#include "net/send/Roles.h"
#include "tests/features/Growth.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/lists/CustomScrollView.h"

namespace {

// OpenPanel fills the panel handle, so a test that hasn't called it has to set the handle itself
// before using it.
class SoulCoreDraws : public Growth {
 protected:
  // The city's place for draws.
  static void BuildStage() {
    // The city stays inactive until its places for the draw scene are set, so that what starts
    // with it finds them filled.
    auto city = SceneObject::Create("TimeLine");
    city->SetActive(false);
    auto stage = city->Add<MainCityTimeLineCtrl>();
    stage->DrawCardTimeline = SceneObject::Create("DrawCardTimeline", city);
    stage->DrawTimeLineParent = SceneObject::Create("DrawTimeLineParent", stage->DrawCardTimeline);
    city->SetActive(true);
    stage->StartRoutine(stage->LoadDrawCard());
    // The scene is loaded by a routine, so it isn't there yet when StartRoutine returns; StoneFlow
    // is the sign that it is. An ASSERT in a helper leaves only that helper, and it can stand only
    // in a function that returns void.
    ASSERT_TRUE(Play([&] { return static_cast<bool>(stage->StoneFlow); }));
  }
  // The pool around a certain core.
  static Ptr<Proto::CS::DrawCardPoolInfo> ThisWeek() {
    // Walks the store's own list by reference, so the address returned is that of the entry itself
    // and not of a copy. The first pool with an upid other than zero wins.
    for (auto& pool : *Store()->DrawPool->mutable_cardpoollist())
      if (pool.upid()) return &pool;
    // The tests dereference the result at once, so they rely on the server offering at least one
    // such pool.
    return nullptr;
  }
  void OpenPanel() {
    // What the login brings has to be in the store first, and no answer to 63/14 may still be
    // awaited, so that the request below starts from a quiet state.
    ASSERT_TRUE(Play([] {
      return Store()->DrawPool && Store()->CurrentSoulCoreBagNum() > 0 && !UINetWaitting::HasResponse(63, 14);
    }));
    // Nothing here shows the panel directly. It comes up as a consequence of the request, which is
    // why its existence is awaited before the handle is taken.
    CClientSendMessage::SendDrawCardInfoReq();
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<DrawCardPanel>()); }));
    panel = GameUIRoots::Get<DrawCardPanel>();
    World::AdvanceFor(0.5f);
  }
  // Goes round the request and the payment: the rewards panel is shown by hand and given a reply
  // with a single reward, so the test decides which core is revealed.
  Handle<DrawRewardsPanel> DrawASpecialCore() {
    BuildStage();
    OpenPanel();
    auto reply = MakeShared<Proto::CS::ResDrawCardRewards>();
    reply->add_drawrewardslist()->set_id(150010);
    auto cards = GameUI::Show<DrawRewardsPanel>();
    cards->InitRes(reply);
    return cards;
  }
  // The reveal, with everything skipped that can be.
  void SeeCards() {
    // The rewards panel must exist before its control is dereferenced in the next statement.
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<DrawRewardsPanel>()); }));
    auto& c = *GameUIRoots::Get<DrawRewardsPanel>()->control;
    // The panel with the pools is hidden while the cards are shown, not closed, so its handle
    // stays usable afterwards.
    EXPECT_FALSE(panel->GetGameobject()->ActiveSelf());
    ASSERT_TRUE(Click(c.btnSkip));
    // The first skip leads only as far as the stone, which waits for the player. The second one,
    // after the stone is broken, leads on to the buttons under the results.
    ASSERT_TRUE(Play([&] { return c.btnInteraction->ActiveInHierarchy(); }));
    Hands::Press(Keys::Return);  // breaks the stone
    ASSERT_TRUE(Click(c.btnSkip));
    ASSERT_TRUE(Play([&] { return c.btnGroup->ActiveInHierarchy(); }, 20));
  }
  Handle<DrawCardPanel> panel;
};

// Return in the number field is enough to draw, without a click on a button: ten tickets less the
// two typed leave eight.
TEST_F(SoulCoreDraws, EnterDrawsAsManyAsWereWritten) {
  BuildStage();
  OpenPanel();
  panel->ChangeSelectPool(ThisWeek()->poolnmae());
  ASSERT_EQ(Count(HighTicket), 10);
  ASSERT_TRUE(Click(panel->control->inputDrawConst));
  Hands::Type("2");
  Hands::Press(Keys::Return);
  EXPECT_TRUE(Play([] { return Count(HighTicket) == 8; })) << Count(HighTicket);
}

// Follows one long visit: the first ten cards use up the ten tickets, the next ten are paid for
// through the exchange, and then history, probabilities and the way back are looked at. The counts
// build on each other, so the order of the steps matters.
TEST_F(SoulCoreDraws, TenCardsAndTenMoreThroughTheExchange) {
  BuildStage();
  // The title bar is put up before the panel, so that the end of the test can see it again after
  // the return.
  TittleBar::ShowTittle(
      true, [](Handle<SceneObject>) {}, "The page below");
  OpenPanel();
  panel->ChangeSelectPool(ThisWeek()->poolnmae());
  const int32 cores = Store()->CurrentSoulCoreBagNum();
  ASSERT_EQ(Count(HighTicket), 10);
  EXPECT_EQ(panel->control->lbHighTicket->Text(), "10");
  // The field corrects what is typed: the letter in "5x" is dropped, 999 is cut to 100 and 0 is
  // raised to 1. Only the first element spells out std::pair, since the type is deduced from it
  // and the bare braces are converted.
  for (auto [typed, count] : {std::pair("5x", "5"), {"999", "100"}, {"0", "1"}}) {
    panel->control->inputDrawConst->SetValue(typed);
    EXPECT_EQ(panel->control->inputDrawConst->Value(), count);
  }
  ASSERT_TRUE(Click(panel->control->btnTen));
  SeeCards();
  auto& cards = *GameUIRoots::Get<DrawRewardsPanel>()->control;
  EXPECT_EQ(cards.DrawGrid->object->GetAllBelow<DrawResCard>().size(), 10u);
  EXPECT_EQ(Store()->CurrentSoulCoreBagNum(), cores + 10);
  EXPECT_EQ(Count(HighTicket), 0);
  // Whatever the reveal and its skipping do to the clock, the game must run at its normal speed
  // afterwards.
  EXPECT_EQ(Time::timeScale, 1);

  // 1500 diamonds are needed; the premium currency covers 500 of them.
  ASSERT_TRUE(Click(cards.btnAgain));
  auto ticket = GameUIRoots::Instance->exchangeDrawTicket;
  ASSERT_TRUE(ticket->object->ActiveInHierarchy());
  // Ten tickets at 150 diamonds make 1500. The role pays its 1000 diamonds and covers the missing
  // 500 with 50 of the premium currency, ten diamonds for each. That leaves 0 and 10, as checked
  // below.
  EXPECT_EQ(ticket->labCostNum1->Text() + " " + ticket->labCostNum->Text(), "1000 50");
  ASSERT_TRUE(Click(ticket->btnYes));
  // The cores are counted before the cards are looked at, which shows that the second draw was
  // answered and not merely clicked.
  ASSERT_TRUE(Play([&] { return Store()->CurrentSoulCoreBagNum() == cores + 20; }));
  EXPECT_EQ(Count(LowCurrency), 0);
  EXPECT_EQ(Count(HighCurrency), 10);
  SeeCards();
  EXPECT_FALSE(cards.btnNextPage->ActiveSelf()) << "the first ten are shown again";
  Hands::Press(Keys::Return);  // pays for no more
  World::AdvanceFor(0.3f);
  // The results are closed by now, so the reference into their control must not be used from here
  // on.
  EXPECT_FALSE(GameUIRoots::Get<DrawRewardsPanel>());
  Hands::Press(Keys::Return);  // nor does who taps on
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(ticket->object->ActiveInHierarchy());

  auto& c = *panel->control;
  // Both draws of ten count towards the reward for thirty.
  EXPECT_TRUE(Play([&] { return c.labTotalProcess->Text() == "20/30"; })) << c.labTotalProcess->Text();
  ASSERT_TRUE(Click(c.btnHistory));
  ASSERT_TRUE(Play([&] { return c.drawHistory->object->ActiveSelf(); }));
  EXPECT_EQ(c.drawHistory->totalPage->Text(), "1/3");
  ASSERT_TRUE(Click(c.drawHistory->rightPage));
  EXPECT_EQ(c.drawHistory->totalPage->Text(), "2/3");
  ASSERT_TRUE(Click(c.drawHistory->btnClose));
  ASSERT_TRUE(Click(c.btnShowRewards));
  EXPECT_TRUE(c.probabilityPanel->goOriginal->ActiveInHierarchy());
  EXPECT_FALSE(c.probabilityPanel->goRare->ActiveInHierarchy());
  ASSERT_TRUE(Click(c.probabilityPanel->btnClose));
  ASSERT_TRUE(Click(c.btnReturn));
  World::AdvanceFor(0.2f);
  EXPECT_TRUE(GameUIRoots::Instance->fixedLayout1->ActiveSelf());
  EXPECT_TRUE(TittleBar::instance->tittleOBJ->ActiveSelf());
  // What the client has added up along the way must agree with what a new login brings.
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

// While the reveal is up, an invitation may be seen but not answered. The first click on it is
// neither carried out nor saved up: after the second the count is 1, not 2.
TEST_F(SoulCoreDraws, AFriendWaitsUntilTheCardsAreTaken) {
  auto cards = DrawASpecialCore();
  int accepted = 0;
  GameUIRoots::ShowResponsePopupTips("Falk invites you", [&](auto&) { accepted++; }, nullptr, nullptr, 30, {});
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<NoticeMessageScreen>()); }));
  World::AdvanceFor(1);
  auto accept = GameUIRoots::Get<NoticeMessageScreen>()->mPanelRoot->FindBelow("btnAccept");
  ASSERT_TRUE(Click(accept));
  EXPECT_EQ(accepted, 0);
  cards->OnClickBtnSure();
  ASSERT_TRUE(Click(accept));
  EXPECT_EQ(accepted, 1);
}

// Skips at each point where it is possible and then checks two things: the words stay fully
// visible, and the core isn't shown a second time.
TEST_F(SoulCoreDraws, ASingleSpecialCoreShowsItselfOnceHoweverItIsSkipped) {
  auto cards = DrawASpecialCore();
  ASSERT_TRUE(Click(cards->control->btnSkip));
  ASSERT_TRUE(Click(cards->control->btnInteraction));
  ASSERT_TRUE(Click(cards->control->btnSkip));
  auto figures = cards->control->spineParent;
  ASSERT_TRUE(Play([&] { return figures->ChildCount() > 0; }, 20));
  // The first figure is remembered here, because a second showing would put another in its place;
  // the last check asks whether this one still exists.
  Handle<SceneObject> figure = figures->Child(0);
  ASSERT_TRUE(Click(cards->control->btnSkipOne));
  auto words = cards->control->showPic->object->GetBelow<AlphaTween>(true)->Get<Widget>();
  // Looks every tenth of a second for three seconds, since a single look at the end would miss a
  // fade that had started again and finished in between.
  for (int i = 0; i < 30; i++) {
    World::AdvanceFor(0.1f);
    EXPECT_EQ(words->color.a, 1) << "what has been skipped to stays";
  }
  ASSERT_TRUE(Play([&] { return cards->control->btnGroup->ActiveInHierarchy(); }, 20));
  World::AdvanceFor(1);
  EXPECT_TRUE(figure);
}

// The offer has two halves: a purchase before the draw, which brings ten tickets and takes its
// button away, and a second appearance once the first ten cards have been confirmed.
TEST_F(SoulCoreDraws, TheFirstTenCardsBringAnOffer) {
  BuildStage();
  OpenPanel();
  const int64 tickets = Count(HighTicket);
  ASSERT_TRUE(Click(panel->control->btnGuideGift));
  Handle<AdvertGiftScreen> gift;
  ASSERT_TRUE(Play([&] { return static_cast<bool>(gift = GameUIRoots::Get<AdvertGiftScreen>()); }));
  ASSERT_TRUE(Click(gift->control->firstDrawGift->btnGuideBuyGx));
  // Tickets and closing are awaited together, so it doesn't matter which of the two happens first.
  ASSERT_TRUE(Play([&] { return Count(HighTicket) == tickets + 10 && !GameUIRoots::Get<AdvertGiftScreen>(); }));
  EXPECT_FALSE(panel->control->btnGuideGift->ActiveSelf());
  ASSERT_TRUE(Click(panel->control->btnTen));
  SeeCards();
  ASSERT_TRUE(Click(GameUIRoots::Get<DrawRewardsPanel>()->control->btnSure));
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<AdvertGiftScreen>()); }));
}

// The reward for many draws comes once for so many.
TEST_F(SoulCoreDraws, TheChestOpensOnceForThirty) {
  // With too few draws a click on the chest only explains it. The rest of the test makes the
  // client believe in thirty.
  OpenPanel();
  auto& c = *panel->control;
  ASSERT_TRUE(Click(c.btnGetTexture));
  EXPECT_TRUE(c.goTip->ActiveSelf());
  ASSERT_TRUE(Click(c.btnCloseTip));
  const int64 diamonds = Count(LowCurrency);
  panel->UpdateOneDrawState(Store()->DrawPool);  // the server knows better than the client
  // Only the client's copy says 30. The request therefore goes out, but the server has counted
  // fewer draws, and the diamonds must stay as they were.
  Store()->DrawPool->mutable_totalreward()->set_totaldrawcount(30);
  ASSERT_TRUE(Click(c.btnGetTexture));
  ASSERT_TRUE(Click(c.btnLottery));
  ASSERT_TRUE(Play([&] { return !c.goLottery->ActiveSelf(); }));
  EXPECT_EQ(Count(LowCurrency), diamonds);
  // A dialog left open would lie over the chest and catch the next click.
  GameUIRoots::CloseCurrentDialog();
  ASSERT_TRUE(Click(c.btnGetTexture));  // it can be tried again
  EXPECT_TRUE(c.goLottery->ActiveSelf());
}

TEST_F(SoulCoreDraws, TheRingBringsTheTappedPoolToTheFront) {
  ASSERT_TRUE(Play([] { return static_cast<bool>(Store()->DrawPool); }));
  // The wish has to be set before the panel opens, because the panel chooses its first pool then.
  const int32 wanted = DrawCardPanel::defaultUpId = ThisWeek()->upid();
  OpenPanel();
  // Place 0 is the leftmost card and place 2 the one in front. The list is copied before it is
  // sorted, so the widget's own order isn't touched, and it is sorted anew for each call because
  // the cards move.
  auto poolAt = [&](size_t place) {
    auto cards = panel->control->customScroll->scrollViewItems;
    std::ranges::sort(cards, {}, [](auto& card) { return card->object->Position().x; });
    return cards[place]->object->template Get<CardPoolItem>()->poolId;
  };
  EXPECT_EQ(Store()->SelectPool->upid(), wanted);
  // Seen from the middle these are steps of +1, +2, -2, three times +1, and -1, so the ring turns
  // both ways, by one card and by two, and repeatedly in the same direction.
  for (size_t place : {3u, 4u, 0u, 3u, 3u, 3u, 1u}) {
    // The pool has to be read before the click, as another card stands at that place afterwards.
    const int32 wanted = poolAt(place), middle = poolAt(2);
    EXPECT_EQ(Store()->SelectPool->cardpoolid(), middle);
    auto cards = panel->control->customScroll->scrollViewItems;
    std::ranges::sort(cards, {}, [](auto& card) { return card->object->Position().x; });
    Hands::Click(cards[place]->object->GetBelow<DragObject>());
    World::AdvanceFor(1);
    EXPECT_EQ(Store()->SelectPool->cardpoolid(), wanted);
    EXPECT_EQ(poolAt(2), wanted);
    EXPECT_EQ(panel->control->sprUpIcon->object->ActiveSelf(), Store()->SelectPool->upid() != 0);
  }
}

// What can't be had leaves nothing behind.
TEST_F(SoulCoreDraws, RefusalsAndSilenceEndTheWait) {
  OpenPanel();
  Proto::CS::ReqDrawCard request;
  // The server has to refuse this pool. What counts is that the wait for 63/12 ends although no
  // cards come.
  request.set_cardpoolid(77);
  request.set_drawcount(1);
  CClientSendMessage::SendDrawCardReq(request);
  ASSERT_TRUE(Play([] { return !UINetWaitting::HasResponse(63, 12); }));
  EXPECT_FALSE(GameUIRoots::Get<DrawRewardsPanel>());
  CClientSendMessage::SendGetTotalRewardReq();
  ASSERT_TRUE(Play([] { return !UINetWaitting::HasResponse(63, 16); }));

  panel->OnClose();
  World::AdvanceFor(0.2f);
  // An answer that arrives after the panel was closed, here even one without pools, must not open
  // it again.
  Store()->HandleDrawCardInfoRes(MakeShared<Proto::CS::ResDrawCardPoolList>());
  World::AdvanceFor(0.2f);
  EXPECT_FALSE(GameUIRoots::Get<DrawCardPanel>());
  EXPECT_TRUE(GameUIRoots::Instance->fixedLayout2->ActiveSelf());
}

// Unlike OpenPanel, this asks at once, without waiting for the pools or for earlier answers, and
// the panel has to come all the same.
TEST_F(SoulCoreDraws, OpenForWhoeverAsksAtMidnight) {
  CClientSendMessage::SendDrawCardInfoReq();
  CClientSendMessage::SendDrawCardMarkReq();
  EXPECT_TRUE(Play([] { return GameUIRoots::Get<DrawCardPanel>(); }));
}

TEST_F(SoulCoreDraws, ThePanelIsAsItWasAfterALookElsewhere) {
  OpenPanel();
  panel->ChangeSelectPool("DrawPool_Ember");
  panel->ChangeSelectPool(ThisWeek()->poolnmae());
  auto& c = *panel->control;
  // Only the first of the bond's two levels is put in effect, so its name must be drawn more
  // opaque than that of the second.
  Store()->YokeList = {DataManager::Instance()->GetSoulcoreYokeInfo(ThisWeek()->yoke_id()).at(0)};
  for (int i = 0; i < 2; i++) {  // the bond explains itself as often as one asks, and what of it is in effect
    ASSERT_TRUE(Click(c.btnYokePreview));
    auto tips = GameUIRoots::Instance->fixedLayout4->GetBelow<SkillLInkTips>();
    ASSERT_TRUE(tips);
    const auto levels = tips->fetterEffectTable->object->GetAllBelow<SoulCoreSkillItemControl>();
    ASSERT_EQ(levels.size(), 2u);
    EXPECT_GT(levels[0]->lbSkillName->color.a, levels[1]->lbSkillName->color.a);
    ASSERT_TRUE(Click(tips->btnCloseMask));
    World::AdvanceFor(0.1f);
  }
  Show(panel->GetGameobject(), false);
  // The text is emptied while the panel is hidden, so that any text found later must have been
  // written on showing it again.
  c.lbTime->SetText("");
  Show(panel->GetGameobject(), true);
  World::AdvanceFor(0.1f);
  EXPECT_NE(c.lbTime->Text(), "");
}

TEST_F(SoulCoreDraws, ATicketDroppedOnAButtonDraws) {
  OpenPanel();
  panel->ChangeSelectPool(ThisWeek()->poolnmae());
  auto& c = *panel->control;
  auto ticket = c.SprCost->object;
  // Noted before the drag, because the ticket has to jump back to exactly this place once it is
  // dropped.
  const Vector3 place = ticket->Position();
  Drag(ticket, c.btnTen);
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<DrawRewardsPanel>()); }));
  EXPECT_EQ(ticket->Position(), place);
  World::AdvanceFor(1);
  auto shine = GameUIRoots::Instance->fixedLayout5->GetBelow<AlphaTween>(true);
  ASSERT_TRUE(shine);
  EXPECT_EQ(shine->Get<Widget>()->color.a, 0);  // it ends while the draw is played
}

// What a dialog asks for: cost lines, and the request's items. What can't be covered is offered for money.
TEST_F(SoulCoreDraws, DiamondsAreCoveredByThePremiumCurrency) {
  // The prices come from the shop's table, which has to be loaded before the dialog can reckon.
  ASSERT_TRUE(Play([] { return !DataManager::Instance()->GetAllHunYuShop().empty(); }));
  struct Case {
    int32 diamonds, hunYu, tickets;
    bool canPay;
    const char* shown;
  };
  auto ticket = GameUIRoots::Instance->exchangeDrawTicket;
  auto& role = *Store()->RoleBaseInfo;
  // A ticket costs 150 diamonds, and one of the premium currency stands for ten of them. With 600
  // diamonds, 900 of 1500 are missing, hence "600 90"; without any, 150 of the other pay alone,
  // while 50 cover only 500 and the purchase panel appears. A text ending in a blank means that a
  // single cost line is shown.
  for (auto& c : {Case{2000, 0, 10, true, "1500 "},
                  {600, 100, 10, true, "600 90"},
                  {0, 200, 10, true, "150 "},
                  {0, 50, 10, false, ""},
                  {150, 0, 1, true, "150 "}}) {
    role.set_diamond(c.diamonds);
    role.set_hunyu(c.hunYu);
    ticket->InitQuickChange(HighTicket, c.tickets, [] {});
    EXPECT_EQ(ticket->CanChange(), c.canPay) << c.diamonds;
    EXPECT_EQ(ticket->BuyHunYuPanel->ActiveInHierarchy(), !c.canPay);
    if (!c.canPay) continue;
    EXPECT_TRUE(ticket->ExhchangeItem->ActiveInHierarchy());
    const bool hasTwo = ticket->labCostNum->object->ActiveInHierarchy();
    EXPECT_EQ(ticket->labCostNum1->Text() + " " + (hasTwo ? ticket->labCostNum->Text() : ""), c.shown);
  }
}

TEST_F(SoulCoreDraws, WhoGoesOnToAnotherPageComesBackToThePools) {
  OpenPanel();
  // Copied as a string, since the label goes away with the panel that is closed next.
  const std::string pool = panel->control->lbPoolName->Text();
  RecommendScreen::Leave(0);
  EXPECT_TRUE(Play([] { return !GameUIRoots::Get<DrawCardPanel>(); }, 3));
  panel = GameUI::Show<DrawCardPanel>();
  EXPECT_TRUE(Play([&] { return panel->control->lbPoolName->Text() == pool; }, 3));
}

}  // namespace
