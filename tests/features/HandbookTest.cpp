/*
 * Clicks through the handbook screen and checks what it shows against what the player owns
 * afterwards. The fixture asks for the handbook data and waits for it before the screen is shown,
 * so each test starts on a filled home page. Answers to requests arrive while Play lets time run,
 * which is why counts are read before a click and compared after a wait. The tests that spend or
 * earn something also compare Owned() with OwnedAfterLogin(), so that a change seen here alone
 * would be noticed.
 */
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "cs/cs_handbook.pb.h"
#include "data/TableEnums.h"
#include "data/data_handbook_world.pb.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/handbook/HandbookMusicPanel.h"
#include "features/handbook/HandbookScreen.h"
#include "features/handbook/HandbookScreenControl.h"
#include "features/items/GetItemControl.h"
#include "features/items/GetItemScreen.h"
#include "net/send/Handbook.h"
#include "tests/features/Growth.h"
#include "ui/UINetWaitting.h"

using namespace Proto::CS;

namespace {

constexpr int32 kPages = 1310, kGold = 1001;

Ptr<HandbookDataMgr> Book() { return HandbookDataMgr::Instance(); }

class HandbookTest : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    Book()->SendHandbookInfoReq();
    EXPECT_FALSE(UINetWaitting::KeepsInputAway());  // each new thing asks for it, whatever the player does
    // The screen is shown only after this wait, since the tests use its home items at once.
    ASSERT_TRUE(Play([] { return Book()->IsHandbookInited(); }));
    screen = GameUI::Show<HandbookScreen>();
    ASSERT_TRUE(screen);
  }
  Handle<HandbookScreen> screen;
};

TEST_F(HandbookTest, AnEntryIsPaidForOnceAndBringsAChest) {
  auto& control = *screen->control;
  // Both counts are taken before the first click, because that click already costs five pages.
  const int64 pages = Count(kPages), gold = Count(kGold);
  ASSERT_TRUE(Click(control.btnActiveHandbook));
  ASSERT_TRUE(Play([] { return Book()->IsActive(); }));
  EXPECT_EQ(Count(kPages), pages - 5);

  // The first page that was blank opens by itself, and nothing else before it.
  ASSERT_TRUE(Click(control.homeHandbookItems[2]));
  ASSERT_TRUE(Play([&] { return control.treePanel->object->ActiveInHierarchy(); }));
  // The same home item opens the rune page in the next test, where no entry has been paid for;
  // here the new entry goes first.
  EXPECT_FALSE(control.runePanel->object->ActiveInHierarchy());
  EXPECT_TRUE(Book()->ContainsActiveWorld(2));
  // The list counts from zero, so at(1) is the second entry, the one with id 2.
  EXPECT_EQ(Book()->GetHandbookWorldList(HandbookWorldTreeType::Geography).at(1)->id(), 2);
  ASSERT_TRUE(Click(control.treePanel->object->FindBelow("closeBtn")));

  ASSERT_TRUE(Click(control.btnActiveHandbook));  // now it opens the chest
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }));
  EXPECT_FALSE(Book()->IsActive());
  EXPECT_EQ(Count(kGold), gold + 500);
  // Still five fewer and not ten: the second click on the same button has cost nothing.
  EXPECT_EQ(Count(kPages), pages - 5);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

TEST_F(HandbookTest, AWholeCollectionBringsItsRewardOnce) {
  auto& control = *screen->control;
  ASSERT_TRUE(Click(control.homeHandbookItems[2]));
  ASSERT_TRUE(Play([&] { return control.runePanel->object->ActiveInHierarchy(); }));
  ASSERT_TRUE(Click(control.runePanel->object->FindBelow("collectTaskBtn")));
  // Item 1000 is what the rewards pay; it is counted before the first of them is received.
  const int64 diamonds = Count(1000);
  // The collection that can be received stands at the top of the grid, as child 0.
  auto row = control.taskRewardPanel->object->FindBelow("collectGrid")->Child(0)->Get<HandbookCollectItem>();
  EXPECT_EQ(row->ID, 1);
  EXPECT_EQ(row->state, CollectState::receive);
  ASSERT_TRUE(Click(row->object->FindBelow("receiveObj")));
  ASSERT_TRUE(Play([&] { return row->state == CollectState::finish; }));
  // The row's state and the count need not change in the same moment, so the count gets a wait of
  // its own.
  EXPECT_TRUE(Play([&] { return Count(1000) == diamonds + 30; }));
  // A finished row moves from the first place to the last, behind those still open.
  EXPECT_EQ(row->object->SiblingIndex(), row->object->Parent()->ChildCount() - 1);
  EXPECT_EQ(Book()->ContainsRewardCount(rune), 1);
  auto choices = control.taskRewardPanel->object->FindBelow("select");
  ASSERT_TRUE(Click(choices->FindBelow("equipPosSelectBtn")));
  ASSERT_TRUE(Click(choices->FindBelow("equipPosBtnGrid")->Child(1)));  // what is still to be had
  // ActiveSelf asks the row itself, so a hidden panel above it couldn't pass for the filter's
  // work.
  EXPECT_FALSE(row->object->ActiveSelf());

  CClientSendMessage::SendHandbookRewardReq(soul, 1);   // a bond
  CClientSendMessage::SendHandbookRewardReq(equip, 2);  // not yet
  // 30 from the row above and 50 from the bond make 80; the refused request for equip adds
  // nothing.
  ASSERT_TRUE(Play([&] { return Count(1000) == diamonds + 80 && Book()->ContainsRewardCount(soul) == 1; }));
  EXPECT_EQ(Book()->ContainsRewardCount(equip), 0);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

// What can be collected, each page with its filter.
TEST_F(HandbookTest, PagesShowAllThatCanBeCollected) {
  auto& control = *screen->control;
  ASSERT_TRUE(Click(control.homeHandbookItems[0]));
  ASSERT_TRUE(Play([&] { return control.equipPanel->object->ActiveInHierarchy(); }));
  auto grid = control.equipPanel->object->FindBelow("equipGrid");
  auto icons = [&] {
    int32 shown = 0;
    // Each icon adds 1 only if it and all its parents are active, so icons that exist but are
    // hidden don't count.
    for (auto& icon : grid->GetAllBelow<ItemShowCompent>(true)) shown += icon->object->ActiveInHierarchy();
    return shown;
  };
  EXPECT_EQ(icons(), 26);
  auto choices = control.equipPanel->object->FindBelow("equipPosSelect");
  ASSERT_TRUE(Click(choices->FindBelow("equipPosSelectBtn")));
  ASSERT_TRUE(Click(choices->FindBelow("equipPosBtnGrid")->Child(1)));
  EXPECT_TRUE(Play([&] { return icons() == 3; }));  // weapons
}

TEST_F(HandbookTest, WithoutASetOfTheChosenTypeNoneIsDescribed) {
  auto& control = *screen->control;
  ASSERT_TRUE(Click(control.homeHandbookItems[1]));
  ASSERT_TRUE(Play([&] { return control.soulPanel->object->ActiveInHierarchy(); }));
  auto page = control.soulPanel->object;
  ASSERT_TRUE(Click(page->FindBelow("suitBtn")));
  // Opens the list of types and picks one by its place in it; the second click is tried only if
  // the first has worked.
  auto choose = [&](size_t type) {
    auto choices = page->FindBelow("suitSelect");
    return Click(choices->FindBelow("equipPosSelectBtn")) && Click(choices->FindBelow("equipPosBtnGrid")->Child(type));
  };
  auto details = page->FindBelow("hSEquipSuitInfo");
  ASSERT_TRUE(choose(5));  // materials form no bond
  EXPECT_FALSE(details->ActiveInHierarchy());
  // The label is remembered to see below that going to the other page and back keeps the chosen
  // type.
  const std::string chosen = page->FindBelow("selectLb")->Get<Label>()->Text();
  EXPECT_FALSE(chosen.empty());
  ASSERT_TRUE(Click(page->FindBelow("equipBtn")));
  ASSERT_TRUE(Click(page->FindBelow("suitBtn")));
  EXPECT_EQ(page->FindBelow("selectLb")->Get<Label>()->Text(), chosen);
  ASSERT_TRUE(choose(0));
  EXPECT_TRUE(details->ActiveInHierarchy());
  EXPECT_TRUE(details->FindBelow("star_yellow(Clone)"));  // how many each level of the bond needs
}

TEST_F(HandbookTest, QuestionsAreFoundInSmallAndCapitalLetters) {
  const size_t found = Book()->GetSearchResult("Roll").size();
  // Without this, two empty results would pass the comparison below.
  EXPECT_GT(found, 0u);
  EXPECT_EQ(Book()->GetSearchResult("roll").size(), found);
}

TEST_F(HandbookTest, TheOnlyPieceOfMusicBeginsAnew) {
  ASSERT_TRUE(Click(screen->control->homeHandbookItems[5]));
  auto time = screen->control->musicPanel->object->FindBelow("bgmTime")->Get<Label>();  // passed/all
  // Skips five characters and the slash: "00:12/02:30" leaves "02:30".
  const std::string all = time->Text().substr(6);
  // Goes on step by step until the passed time equals the whole; the bound ends the loop if that
  // doesn't happen.
  for (int32 s = 0; s < 200 && !time->Text().starts_with(all); s++) World::AdvanceFor(1);
  World::AdvanceFor(4);
  // Shortly after the end the clock must read less than ten seconds again.
  EXPECT_TRUE(time->Text().starts_with("00:0")) << time->Text();
}

TEST_F(HandbookTest, WhoIsCalledAwayFromTheMusicHearsTheCityAgain) {
  // The assignment inside the call also makes the city the current level, so that there is city
  // music to come back to.
  SoundManager::PlaySceneAuido(AppGlobal::nLevelID = AppGlobal::MainCityId());
  const int32 city = SoundManager::GetPlayingBGMDataID();
  ASSERT_GT(city, 0);
  ASSERT_TRUE(Click(screen->control->homeHandbookItems[5]));
  EXPECT_NE(SoundManager::GetPlayingBGMDataID(), city);
  // The screen is cleared away from outside, not left by its own button, and the music must change
  // back all the same.
  GameUIRoots::ClearAllScreenOtherMainCityScreen();
  EXPECT_EQ(SoundManager::GetPlayingBGMDataID(), city);
}

}  // namespace
