/*
 * Tries what lies over the screens: the title bar, the passing tips, the list of items got and the
 * white fade. The title bar works as a stack, where each ShowTittle covers the entry before it and
 * a close brings that one back, so these tests open several entries and look at what returns. The
 * tests of tips depend on exact times: they push texts, advance the world and read which labels
 * stand there, so a change of a tip's duration shifts what they expect.
 */
#include "app/loading/LoadingPanel.h"
#include "cs/cs_equip.pb.h"
#include "data/Formatting.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "features/friends/MailScreen.h"
#include "features/items/GetItemControl.h"
#include "features/items/GetItemScreen.h"
#include "features/items/equips/EquipEntryControl.h"
#include "tests/ui/GameUI.h"
#include "ui/BlankWhitePanel.h"
#include "ui/Holds.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/UI_SuspendTip.h"

namespace {

using TittleBarTest = GameUI;

TEST_F(TittleBarTest, KeepsWhatLiesBelow) {
  using enum TittleConType;
  auto& bar = *TittleBar::instance;
  std::string closed;
  // Gives a letter for each kind of currency whose group, the parent of its label, is switched on,
  // in the order of this list: a bar with gems and hunYu reads "gh".
  auto groups = [&] {
    std::string shown;
    for (auto& [label, name] : {std::pair(bar.lbItemNumJewels, 'g'),
                                {bar.lbItemNumGold, 'c'},
                                {bar.lbItemNumPower, 'p'},
                                {bar.lbItemNumSkill, 's'},
                                {bar.lbItemNumTalent, 't'},
                                {bar.lbItemNumHunYu, 'h'}})
      if (label->object->Parent()->ActiveSelf()) shown += name;
    return shown;
  };
  EXPECT_FALSE(bar.tittleOBJ->ActiveSelf());
  TittleBar::ShowTittleNew(true, [&](auto) { closed += "bag "; }, "Bag", 900, 5, false, {gem, hunYu});
  TittleBar::ShowTittle(
      true, [&](auto) { closed += "wash "; }, "Wash", true);
  // An entry that names no currencies gets g, c and s. Its title stands directly before the
  // letters, hence "Washgcs".
  EXPECT_EQ(bar.LbBagTitle->Text() + groups(), "Washgcs");
  World::Advance(0.02f);
  Hands::Click(bar.btnClose);
  Hands::Press(Keys::MouseLeft);  // a double click
  // The click closed Wash; the press right after it must not close Bag as well.
  EXPECT_EQ(bar.LbBagTitle->Text() + groups(), "Baggh");
  // The depth belongs to the entry, and comes back along with it.
  EXPECT_EQ(bar.iPanel->depth, 900);
  Hands::Click(bar.btnClose);
  EXPECT_FALSE(bar.tittleOBJ->ActiveSelf());
  EXPECT_EQ(closed, "wash bag ");
}

TEST_F(TittleBarTest, OnlyWhoHasABackgroundOfHisOwnGoesWithoutIt) {
  auto& background = *TittleBar::instance->goBg;
  for (bool hidesIt : {false, true}) {
    TittleBar::ShowTittle(
        true, [](auto) {}, "");
    if (hidesIt) TittleBar::HideBackground();
    EXPECT_EQ(background.ActiveSelf(), !hidesIt);
  }
  // The second entry, which hid the background, goes; the first never asked for that, so the
  // background must return.
  TittleBar::InvokebtnClose();
  EXPECT_TRUE(background.ActiveSelf());
}

// The map's title comes when its camera has arrived: somebody may have opened a page by then.
TEST_F(TittleBarTest, AScreenTakesAwayItsOwnTitleAlone) {
  std::string closed;
  // It has a name because it is passed twice: to ShowTittle, and to PopCloseNoClick, which finds
  // the entry by it.
  const TittleBar::Callback page = [&](auto) { closed += "page "; };
  TittleBar::ShowTittle(true, page, "Page");
  TittleBar::ShowTittle(
      true, [&](auto) { closed += "map "; }, "Map");
  // Page lies below Map here and is taken out from the middle, without its callback being run. The
  // close that follows meets Map, and then the stack is empty.
  TittleBar::PopCloseNoClick(page);
  TittleBar::InvokebtnClose();
  EXPECT_EQ(closed, "map ");
  EXPECT_EQ(TittleBar::GetTitleStackCount(), 0);
  TittleBar::ShowTittle(true, page, "Page");
  TittleBar::PopCloseNoClick(page);
  EXPECT_FALSE(TittleBar::instance->tittleOBJ->ActiveSelf());
}

// A chat covers the profile in which it has begun, and closes it for another one.
TEST_F(TittleBarTest, StaysCoveredUntilTheLastPageAboveItHasGone) {
  auto& bar = *TittleBar::instance->tittleOBJ;
  TittleBar::ShowTittle(
      true, [](auto) {}, "Room");
  std::optional<CoverTitle> profile, chat;
  // Optionals let the test end the covers in the order in which they began. The bar has to count
  // them: after the profile's end the chat still hides it.
  profile.emplace(), chat.emplace();
  profile.reset();
  EXPECT_FALSE(bar.ActiveSelf());
  chat.reset();
  EXPECT_TRUE(bar.ActiveSelf());
}

TEST_F(TittleBarTest, GoesWithTheScreensWhenTheCityIsNeeded) {
  Show<MailScreen>();
  EXPECT_EQ(TittleBar::GetTitleStackCount(), 1);
  GameUIRoots::ClearAllScreenOtherMainCityScreen();
  EXPECT_EQ(TittleBar::GetTitleStackCount(), 0);
  EXPECT_FALSE(TittleBar::instance->tittleOBJ->ActiveSelf());
}

TEST_F(TittleBarTest, HelpCoversIt) {
  TittleBar::ShowTittle(
      true, [](auto) {}, "Bag");
  World::Advance(0.02f);
  auto closeButton = TittleBar::instance->btnClose;
  const Vector3 place = EventCamera::Main()->WorldToScreenPoint(closeButton->Position());
  EXPECT_EQ(EventCamera::Pick({place.x, place.y}), closeButton);
  GameUIRoots::ShowHelperDialog("");
  World::AdvanceFor(0.2f);
  // An empty text opens nothing, so a finger still reaches the button.
  EXPECT_EQ(EventCamera::Pick({place.x, place.y}), closeButton);  // nothing to tell
  GameUIRoots::ShowHelperDialog("Bag|What you own");
  World::AdvanceFor(0.2f);
  auto under = EventCamera::Pick({place.x, place.y});
  ASSERT_TRUE(under);
  EXPECT_EQ(under->name, "closeMask");
}

using TipsTest = GameUI;

TEST_F(TipsTest, RiseTogetherAndDontRepeat) {
  auto manager = GameUIRoots::Instance->object->GetBelow<UISuspendTextMgr>(true);
  // Reads the tips in the grid that carry a label of their own, each followed by a space.
  auto seen = [&] {
    std::string texts;
    for (SceneObject* tip : manager->tipsGrid->object->Children())
      if (auto label = tip->Get<Label>()) texts += label->Text() + " ";
    return texts;
  };
  for (bool isPaused : {false, true}) {  // the menu of a fight has tips, too
    const Held<StopTime> menu(isPaused);
    for (const char* text : {"A", "A", "B"}) UISuspendTextMgr::PushCommonTipText(text);
    World::AdvanceFor(0.6f);
    EXPECT_EQ(seen(), "A B ");
    // The repeat is dropped and doesn't prolong the first A: pushed at 0.6 seconds, it has gone
    // with the others by 3.1.
    UISuspendTextMgr::PushCommonTipText("A");  // can still be read
    World::AdvanceFor(1);
    EXPECT_EQ(seen(), "A B ");
    World::AdvanceFor(1.5f);
    EXPECT_EQ(seen(), "");
    UISuspendTextMgr::PushCommonTipText("A");
    World::AdvanceFor(0.4f);
    EXPECT_EQ(seen(), "A ");
    World::AdvanceFor(2);
  }
  const std::string sentence = "It stands beside the gold in the treasury, once that is free";
  UISuspendTextMgr::PushCommonTipText(sentence);
  // The sentence is still there after 2.5 seconds. Pushed again at that moment, it stands for
  // another 2.5, and has gone 2 seconds later.
  for (int i = 0; i < 2; i++) {  // who asks again before it has gone reads it again
    World::AdvanceFor(2.5f);
    EXPECT_EQ(seen(), sentence + " ");
    if (i == 0) UISuspendTextMgr::PushCommonTipText(sentence);
  }
  World::AdvanceFor(2);
  EXPECT_EQ(seen(), "");
  // Over 8 seconds of pushing there may be one copy at most; the 1 is for the space that seen
  // adds.
  for (int i = 0; i < 80; i++) {  // who clicks on and on
    UISuspendTextMgr::PushCommonTipText(sentence);
    World::AdvanceFor(0.1f);
    ASSERT_LE(seen().size(), sentence.size() + 1);
  }
  World::AdvanceFor(5);

  UISuspendTextMgr::PushCommonTipText("A");
  World::AdvanceFor(0.4f);
  auto loading = Show<LoadingPanel>();  // he is led away, and reads it where he arrives
  World::AdvanceFor(3);
  EXPECT_EQ(seen(), "");
  loading->FadeOut();
  // When the loading panel has faded isn't fixed, so this looks at each step of 0.02 for up to 5
  // seconds, and stops at the first text.
  for (float left = 5; left > 0 && seen().empty(); left -= 0.02f) World::Advance(0.02f);
  EXPECT_EQ(seen(), "A ");
  // True pushes the first text and false the second, and the other one must leave at once. The
  // first B thus replaces the A that came back after loading.
  for (bool isA : {false, true, false}) {  // each excludes the other
    UISuspendTextMgr::PushEither(isA, "A", "B");
    World::AdvanceFor(0.5f);
    EXPECT_EQ(seen(), isA ? "A " : "B ");
  }
  World::AdvanceFor(1);
  EXPECT_EQ(seen(), "B ");
}

TEST_F(TipsTest, AnAttributeThatKeepsChangingKeepsToOneLine) {
  auto manager = GameUIRoots::Instance->object->GetBelow<UISuspendTextMgr>(true);
  auto change = [&](float from, float to) {
    // Changes of the same attribute add up in one line: 100 to 140 gives 40, 140 to 180 makes it
    // 80, and back to 100 leaves 0, which removes the line.
    UISuspendTextMgr::PushAttrTipText(from, to, Proto::CS::EWT_Hp, SuspendTextColor::SuspendTextColor_Green);
    World::AdvanceFor(0.6f);
    std::string texts;
    for (auto& line : manager->tipsGrid->object->GetAllBelow<EquipEntryControl>())
      texts += line->lbCompareAdd->Text() + " ";
    return texts;
  };
  EXPECT_EQ(change(100, 140), "40 ");
  EXPECT_EQ(change(140, 180), "80 ");
  EXPECT_EQ(change(180, 100), "");  // all as it was
}

// Two places, and nothing that is open notices.
TEST_F(TipsTest, TwoStandAndTheNextWaits) {
  auto seen = [] {
    std::string texts;
    for (auto& tip : GameUIRoots::Instance->object->GetAllBelow<UI_SuspendTipControl>()) texts += tip->lbValue->Text();
    return texts;
  };
  const int32 joysticks = GameUIRoots::GetJoystickControlCount();
  for (const char* text : {"A", "B", "C"}) UI_SuspendTip::PushText(text);
  World::AdvanceFor(0.2f);
  EXPECT_EQ(seen(), "AB");
  UI_SuspendTip::PushText("B");  // can still be read
  World::AdvanceFor(2.2f);
  // A and B have both gone and C has moved up. Had the second B been queued, it would stand here
  // too, or after C.
  EXPECT_EQ(seen(), "C");
  EXPECT_FALSE(GameUIRoots::Get<UI_SuspendTip>());
  // The tips neither count as an open screen nor take the joystick.
  EXPECT_EQ(GameUIRoots::GetJoystickControlCount(), joysticks);
  World::AdvanceFor(2.2f);
  EXPECT_EQ(seen(), "");
}

using GetItemTest = GameUI;

TEST_F(GetItemTest, ListsWhatWasGot) {
  GetItemScreen::ShowGetItems({{1001, 5}, {1000, 1}}, "Well done");
  World::AdvanceFor(0.2f);
  auto screen = GameUIRoots::Get<GetItemScreen>();
  ASSERT_TRUE(screen);
  auto& control = *screen->control;
  EXPECT_EQ(control.lbGetItemTitle->Text(), "Well done");
  ASSERT_EQ(control.itemGrid->GetChildList().size(), 2u);
  // The tiles keep the order of the list, so the first one shows the 5 pieces of 1001.
  EXPECT_EQ(control.itemGrid->GetChildList()[0]->Get<ItemShowCompent>()->lbItemNum->Text(), "x5");
  bool isClosed = false;
  screen->SetOnCloseCallback([&] { isClosed = true; });
  Hands::Click(control.btnClose);
  World::Advance(0.02f);
  EXPECT_TRUE(isClosed);
  EXPECT_FALSE(screen);
}

using FadeTest = GameUI;

TEST_F(FadeTest, TheLatestCounts) {
  auto white = GameUIRoots::Instance->object->FindBelow("blackWhitePanel")->Find("goSprites");
  BlankWhitePanel::FadeInThenFadeOut();
  World::AdvanceFor(0.7f);
  // This comes while the first fade is under way. Its fading out must be given up, or the white
  // would have gone 2 seconds later.
  BlankWhitePanel::FadeIn();
  World::AdvanceFor(2);
  EXPECT_TRUE(white->ActiveInHierarchy());
  EXPECT_FLOAT_EQ(white->Get<Sprite>()->color.a, 1);
  {
    // While time is held the white turns fully transparent, so that a menu can be seen; it returns
    // once the hold ends with this block.
    const Held<StopTime> menu(true);
    World::AdvanceFor(0.1f);
    EXPECT_EQ(white->Get<Sprite>()->color.a, 0);
  }
  World::AdvanceFor(0.1f);
  EXPECT_FLOAT_EQ(white->Get<Sprite>()->color.a, 1);
  BlankWhitePanel::FadeOut();
  World::AdvanceFor(2);
  EXPECT_FALSE(white->ActiveInHierarchy());
}

}  // namespace
