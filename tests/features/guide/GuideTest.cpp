// The tutorial of the city: rings that events start, and steps that wait for the player.
#include "features/guide/GuideMgr.h"

#include <filesystem>
#include <fstream>

#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MsgConst.h"
#include "cs/cs_instance.pb.h"
#include "data/Language.h"
#include "data/data_guide.pb.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/ui/Widgets.h"
#include "features/friends/HeadIconSettingsScreen.h"
#include "features/guide/GuideTypes.h"
#include "features/settings/GameSettingPage.h"
#include "net/NetDataMgr.h"
#include "player/input/CustomInputManager.h"
#include "story/MoviePlayScreen.h"
#include "tests/data/Tables.h"
#include "tests/ui/GameUI.h"
#include "ui/TittleBar.h"

using enum GuideStartType;

namespace {

using Rings = std::vector<int32>;

// The tests run on a small guide table of their own, so the numbers they check can be read off the
// rows in SetUp. They set a ring going in two ways: Tell sends an event, as the game would, while
// writing CurrentGuide.CurrentRing passes over the start conditions and the list of waiting rings.
class GuideTest : public GameUI {
 protected:
  // Calls the SetUp of StarterContent and leaves OpenTop for later, because the table has to be
  // exchanged before the interface opens. The rows follow the checks closely: a new ring or a
  // changed parameter here can alter what an event starts in several tests.
  void SetUp() override {
    StarterContent::SetUp();
    auto usual = DataManager::DataAssetBundle;
    // Only the path that ends in guide_test.bytes gets the rows from here; other assets still go
    // to the earlier loader. That one is captured as a copy, since a call through DataAssetBundle
    // itself would come back to this lambda without end.
    DataManager::DataAssetBundle =
        [usual,
         rows = TableFile<Data::Guide>({
             // Press a button, wait, and be done; then comes ring 3.
             "guide_id: 201 ring: 2 step: 1 guide_type: 7 bForce: true guide_start_type: 25 guide_start_type_param: "
             "'1000' "
             "guide_finish_type: 1 controls: 'Door' arrow_posType: 1 arrow_posY: 30",
             "guide_id: 202 ring: 2 step: 2 guide_type: 27 controls: '1.5'",
             "guide_id: 301 ring: 3 step: 1 guide_type: 2 controls: '0' guide_start_type: 5 guide_start_type_param: "
             "'9,2' guide_text: 'guide_wear'",
             // What starts when.
             "guide_id: 1001 ring: 10 step: 1 guide_start_type: 2 guide_start_type_param: '10'",
             "guide_id: 1101 ring: 11 step: 1 guide_start_type: 24 guide_start_type_param: '1001'",
             "guide_id: 1201 ring: 12 step: 1 guide_start_type: 24 guide_start_type_param: '1001,2'",
             "guide_id: 1301 ring: 13 step: 1 guide_start_type: 31 guide_start_type_param: 'forge'",
             "guide_id: 1401 ring: 14 step: 1 guide_start_type: 29 guide_start_type_param: 'MailScreen,2'",
             "guide_id: 1501 ring: 15 step: 1 guide_start_type: 2 guide_start_type_param: 'ten'",
             "guide_id: 1601 ring: 16 step: 1 guide_start_type: 2 guide_start_type_param: '20' close_level: '7;1011,1'",
             // Preconditions.
             "guide_id: 2001 ring: 20 step: 1 guide_pre_type: 1 guide_pre_type_param: '5'",
             "guide_id: 2101 ring: 21 step: 1 guide_pre_type: 2 guide_pre_type_param: '2'",
             "guide_id: 2201 ring: 22 step: 1 guide_pre_type: 3 guide_pre_type_param: ';1011,1;'",
             "guide_id: 2301 ring: 23 step: 1 guide_pre_type: 3",
             "guide_id: 4001 ring: 40 step: 1 guide_type: 7 controls: 'lamp' guide_finish_type: 1",
             // A film, then something to read.
             "guide_id: 5001 ring: 50 step: 1 guide_type: 33 controls: 'Movie/g.mp4' guide_finish_type: 18",
             "guide_id: 5002 ring: 50 step: 2 guide_type: 2 controls: '0'",
             // The map shows one land, then another.
             "guide_id: 6001 ring: 60 step: 1 guide_type: 22 controls: 'north' guide_finish_type: 16",
             "guide_id: 6002 ring: 60 step: 2 guide_type: 22 controls: 'south' guide_finish_type: 16",
             "guide_id: 7002 ring: 70 step: 2 guide_type: 7 controls: 'Door' guide_finish_type: 1",
             // A button that another one brings.
             "guide_id: 8001 ring: 80 step: 1 guide_type: 7 controls: 'Door' guide_finish_type: 1 guide_start_type: 31 "
             "guide_start_type_param: 'room'",
             "guide_id: 8002 ring: 80 step: 2 guide_type: 7 controls: 'Chest' guide_finish_type: 1",
             // Items of a list.
             "guide_id: 3001 ring: 30 step: 1 guide_type: 1 control_type: 1 controls: 'items,2,below/btnGet' "
             "guide_finish_type: 1",
             "guide_id: 3002 ring: 30 step: 2 guide_type: 1 control_type: 2 controls: 'rows,7,btnGet' "
             "guide_finish_type: 1",
         })](const std::string& asset) { return asset.ends_with("/guide_test.bytes") ? rows : usual(asset); };
    // The table is found by the end of its path, which has the same number as the job set below.
    // Change one and the other must follow, or the player gets a guide without these rows.
    for (Table* table : Table::All())
      if (table->resRelativePath.ends_with("/guide_1003")) table->Replace("/data/excel/guide_test");
    OpenTop();
    guide = GuideMgr::Instance;
    store = Store();
    store->RoleBaseInfo->set_role_job(1003);
    // Level 1 is below the 5 that ring 20 asks for, which TheHighestRingRuns counts on until it
    // raises the level itself.
    store->RoleBaseInfo->set_level(1);
  }

  void Tell(GuideStartType type, const std::string& param) { store->TriggerGuideEvent(type, param); }
  // Rings that wait or run after an event.
  Rings After(GuideStartType type, const std::string& param) {
    // Waiting and running rings are cleared so that the result shows this one event alone.
    // completeRings stays as it is, so a ring finished earlier in the test still counts as
    // finished.
    store->CurrentGuide.doingRings.clear();
    store->CurrentGuide.CurrentRing = 0;
    Tell(type, param);
    return store->CurrentGuide.doingRings;
  }
  void Pass(int32 level) {
    auto& chapter = store->DictInstInfos[Proto::CS::IT_General][101];
    // The reference matters: a chapter made on the next line has to land in the store's map, not
    // in a local copy. A second call finds the chapter and adds its level to it.
    if (!chapter) chapter = MakeShared<Proto::CS::InstanceChapterInfo>();
    auto* info = chapter->add_instance_list();
    info->set_instance_id(level);
    info->set_pass_star(static_cast<Proto::Com::InstanceStar>(3));
  }
  // The sprite gives the button its look and the collider makes it something a touch can hit. Both
  // measure 100 by 50, and kCorner in StepsWaitForThePlayer is half of that.
  static Handle<SceneObject> MakeButton(const std::string& name, Handle<SceneObject> parent) {
    auto button = SceneObject::Create(name, parent);
    button->Add<Sprite>()->SetSize(100, 50);
    button->Add<BoxCollider>()->size = {100, 50, 0};
    return button;
  }

  Ptr<NetDataMgr> store;
  Handle<GuideMgr> guide;
};

// Ring 80 has two steps, Door and then Chest, and the chest shows only once the door has been
// clicked. The ring has to follow what is on the screen: back to step 1 when the chest goes, and
// on to step 2 when the chest is there without any click on the door.
TEST_F(GuideTest, FollowsWhoGoesBackOrOnByHimself) {
  auto door = MakeButton("Door", GameUIRoots::Instance->fixedLayout2);
  auto chest = MakeButton("Chest", GameUIRoots::Instance->fixedLayout2);
  chest->SetActive(false);
  BindClick(door, [&](auto) { chest->SetActive(true); });
  // The comma lets 0.6 s pass before the target is read, so each call moves the game on and gives
  // the guide time to look for its button again.
  auto target = [&] { return World::AdvanceFor(0.6f), guide->Target(); };
  Tell(GuideStartType_TaskClickGo, "room");
  EXPECT_EQ(target(), door);
  Hands::Press(Keys::Return);
  Hands::Press(Keys::Return);  // twice by habit: the chest isn't meant
  EXPECT_EQ(target(), chest);
  chest->SetActive(false);
  EXPECT_EQ(target(), door);
  // Now the door goes without a click while the chest appears by other means. The step must not
  // insist on a click that can't come any more.
  door->SetActive(false);
  chest->SetActive(true);
  EXPECT_EQ(target(), chest);
}

// Follows ring 2 from its event to its end and on into ring 3. Step 1 ends with a click on the
// door, step 2 with the passing of 1.5 s, and the text of ring 3 with a key. Between them the
// checks look at what the guide holds back and whether it gives it back.
TEST_F(GuideTest, StepsWaitForThePlayer) {
  int32 opened = 0;
  auto door = MakeButton("Door", GameUIRoots::Instance->fixedLayout2);
  door->localScale = Vector3::one * 0.7f;  // as pages are on some displays
  BindClick(door, [&](auto) { opened++; });
  // The count before the guide begins is the measure for later: it has to be lower while the step
  // holds the player and exactly this again after the click.
  const int32 joystick = GameUIRoots::GetJoystickControlCount();
  EXPECT_TRUE(GuideMgr::BNotInGuide());
  Tell(GuideStartType_Enter_MainCity, "1000");
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(GuideMgr::BNotInGuide());
  EXPECT_EQ(guide->GetCurrentGuideRing(), 2);
  EXPECT_TRUE(guide->spMask->object->ActiveInHierarchy());
  EXPECT_LT(GameUIRoots::GetJoystickControlCount(), joystick);
  auto shown = guide->mBtnCloneParent->object;
  EXPECT_EQ(shown->Position(), door->Position());
  // Half the size of a button, in its own coordinates. Comparing the centres alone wouldn't notice
  // a copy that has lost the scale: at 0.7 the corner lies 35 and 17.5 from the centre, not 50 and
  // 25.
  constexpr Vector3 kCorner{50, 25, 0};
  EXPECT_LT(Vector3::Distance(shown->TransformPoint(kCorner), door->TransformPoint(kCorner)), 0.001f);
  // The 30 is arrow_posY of row 201. It is added as it stands, although the button is scaled; with
  // the door's 0.7 it would be 21.
  EXPECT_FLOAT_EQ(guide->goLight->localPosition.y, shown->localPosition.y + 30);

  const Vector3 seen = EventCamera::Main()->WorldToScreenPoint(shown->Position());
  EXPECT_EQ(EventCamera::Pick({seen.x, seen.y}), shown);  // its frame lies over it and catches no touch
  Hands::Press(Keys::Return);                             // means the copy, which does what the door does
  EXPECT_EQ(opened, 1);
  EXPECT_FALSE(shown->ActiveInHierarchy());
  EXPECT_EQ(GameUIRoots::GetJoystickControlCount(), joystick);
  World::AdvanceFor(0.5f);
  EXPECT_EQ(store->CurrentGuide.currentStep, 2);
  EXPECT_TRUE(guide->spMask->object->ActiveInHierarchy());
  // The wait can't have begun before the click, so at most 0.5 + 0.8 = 1.3 s of its 1.5 s have
  // gone and the ring must still run. The next 0.7 s bring it to 2 s, enough even if the step
  // began late in the first half second.
  World::AdvanceFor(0.8f);
  EXPECT_EQ(guide->GetCurrentGuideRing(), 2);
  World::AdvanceFor(0.7f);  // 1.5 s are over, once
  EXPECT_EQ(store->CurrentGuide.completeRings, Rings{2});
  EXPECT_EQ(guide->GetCurrentGuideRing(), 3);
  World::AdvanceFor(0.5f);
  // The language changes while the text is already on the screen, so the label has to be filled
  // again and can't keep the words it was first given.
  SwitchWordsLanguage(LanguageType::zh_CN);
  EXPECT_EQ(guide->lbNpcText->Text(), GetUIText("guide_wear"));
  Hands::Press(Keys::Return);  // goes on where a click anywhere would
  EXPECT_TRUE(GuideMgr::BNotInGuide());
  EXPECT_FALSE(guide->spMask->object->ActiveInHierarchy());

  // Each finished ring leaves one report with the role. The size is asserted first because the
  // next line reads both entries by index.
  auto& reported = store->RoleBaseInfo->guide_info();
  ASSERT_EQ(reported.size(), 2);
  EXPECT_TRUE(reported[0].finish() && reported[1].finish());
  door->Get<EventListener>()->onClick(door);  // its own clicks mean nothing to the tutorial any more
  EXPECT_EQ(store->CurrentGuide.completeRings, (Rings{2, 3}));
}

// Who leaves the city in the middle of a step can fight, and finds the step again when he is back.
TEST_F(GuideTest, AStepWithoutItsButtonHoldsNobody) {
  auto door = MakeButton("Door", GameUIRoots::Instance->fixedLayout2);
  const int32 joystick = GameUIRoots::GetJoystickControlCount();
  Tell(GuideStartType_Enter_MainCity, "1000");
  World::AdvanceFor(0.5f);
  // The button goes without having been clicked, as when its page is closed. Mask, copy and the
  // hold on the joystick all have to go with it, or the player would be stuck before a step he
  // can't do.
  Destroy(door);
  World::AdvanceFor(0.5f);
  EXPECT_EQ(GameUIRoots::GetJoystickControlCount(), joystick);
  EXPECT_FALSE(guide->mBtnCloneParent->object->ActiveInHierarchy());
  EXPECT_FALSE(guide->spMask->object->ActiveInHierarchy());

  // This is another object with the same name. The step has to look its button up by name again,
  // since the one it knew is destroyed.
  MakeButton("Door", GameUIRoots::Instance->fixedLayout2);
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(guide->mBtnCloneParent->object->ActiveInHierarchy());
}

// Who leaves the page of a step has the city to himself until he opens it again.
TEST_F(GuideTest, AStepStaysOnItsPage) {
  store->CurrentGuide.CurrentRing = 70;
  // The table has a row for step 2 of ring 70 but none for step 1, so there is no earlier button
  // to go back to when the door disappears.
  store->CurrentGuide.currentStep = 2;
  auto door = MakeButton("Door", GameUIRoots::Instance->fixedLayout2);
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(GuideMgr::BNotInGuide());
  Destroy(door);
  World::Advance(0.02f);
  Tell(GuideReturnMainScreen, "SkillLinkScreen");
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(GuideMgr::BNotInGuide());
  // No event is sent this time: the ring is still the current one, and the return of its button is
  // enough to put the player back in the guide.
  MakeButton("Door", GameUIRoots::Instance->fixedLayout2);
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(GuideMgr::BNotInGuide());
}

TEST_F(GuideTest, HoldsBackTheKeyThatClosesScreens) {
  std::string closed;
  // The key is down for one short stretch of 0.02 s and up again before the longer one, so it
  // counts as a single press. The half second after it gives a screen time to close.
  auto pressBack = [] {
    Input::SetKey(Keys::Escape, true);
    World::Advance(0.02f);
    Input::SetKey(Keys::Escape, false);
    World::AdvanceFor(0.5f);
  };
  CustomInputManager::Instance();
  auto door = MakeButton("Door", GameUIRoots::Instance->fixedLayout2);
  Tell(GuideStartType_Enter_MainCity, "1000");
  World::AdvanceFor(0.5f);
  ASSERT_FALSE(GuideMgr::BNotInGuide());
  // The title bar comes first and the screen after it, so Escape should reach the screen before
  // the bag. The callback appends to a string, which would show a second call as well as a missing
  // one.
  TittleBar::ShowTittle(
      true, [&](auto) { closed += "bag "; }, "Bag");
  ASSERT_TRUE(Show<HeadIconSettingsScreen>());
  pressBack();
  EXPECT_TRUE(GameUIRoots::Get<HeadIconSettingsScreen>());

  Destroy(door);  // the step waits on another page
  World::AdvanceFor(0.5f);
  pressBack();
  EXPECT_FALSE(GameUIRoots::Get<HeadIconSettingsScreen>());
  // One press closes one thing. If the same press also reached the title bar, the bag would be
  // closed together with the screen over it.
  EXPECT_EQ(closed, "");
  pressBack();
  EXPECT_EQ(closed, "bag ");
}

TEST_F(GuideTest, EscLeavesAPageAsItsArrowDoes) {
  MakeButton("lamp", GameUIRoots::Instance->fixedLayout2);
  // Row 4001 has no bForce, unlike the door's step in the test above. Here Escape may leave the
  // page although the step is showing its button.
  store->CurrentGuide.CurrentRing = 40;
  bool isClosed = false;
  TittleBar::ShowTittle(
      true, [&](auto) { isClosed = true; }, "Bag");
  World::AdvanceFor(0.5f);
  // Makes sure that the step is really on the screen; without it the key would close the page even
  // if the guide held Escape back.
  ASSERT_TRUE(guide->mBtnCloneParent->object->ActiveInHierarchy());
  Hands::Press(Keys::Escape);
  EXPECT_TRUE(isClosed);
}

TEST_F(GuideTest, StepsAsideForAWindowOverItsButton) {
  MakeButton("lamp", GameUIRoots::Instance->fixedLayout2);
  store->CurrentGuide.CurrentRing = 40;
  World::AdvanceFor(0.5f);
  auto shown = guide->mBtnCloneParent->object;
  ASSERT_TRUE(shown->ActiveInHierarchy());
  GameUIRoots::ShowDialogEx("", "Leave?", PopDlgStyle::PS_YESNO, nullptr);
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(shown->ActiveInHierarchy());
  Hands::Press(Keys::Escape);
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(shown->ActiveInHierarchy());  // the key has closed the window, and the way goes on
}

// Each check sends one event and compares the rings it puts on the list. The completed rings
// change on the way, so the order of the checks matters: level 20 gives ring 16 alone only because
// ring 10 is finished by then.
TEST_F(GuideTest, EventsStartRings) {
  EXPECT_EQ(After(GuideStartType_Level, "9"), Rings{});
  EXPECT_EQ(After(GuideStartType_Level, "10"), Rings{10});  // the one with a bad number keeps nobody from starting
  // The level in the row is a minimum: 12 still starts the ring that asks for 10, while ring 16
  // waits for 20.
  EXPECT_EQ(After(GuideStartType_Level, "12"), Rings{10});
  // Row 1101 names just 1001 and row 1201 names 1001,2. A row without the second number answers to
  // 1 and not to 2, so each result starts one ring only.
  EXPECT_EQ(After(GuideStartType_Instance_Finish_Successed, "1001,1"), Rings{11});
  EXPECT_EQ(After(GuideStartType_Instance_Finish_Successed, "1001,2"), Rings{12});
  EXPECT_EQ(After(GuideReturnMainScreen, "MailScreen"), Rings{});
  // Ring 14 has the parameter MailScreen,2 and stayed away above because ring 2 wasn't finished.
  // Now it is, and the same event starts it; so does -1 in place of a screen's name.
  store->CurrentGuide.completeRings = {2, 10, 13};
  EXPECT_EQ(After(GuideReturnMainScreen, "MailScreen"), Rings{14});
  EXPECT_EQ(After(GuideReturnMainScreen, "-1"), Rings{14});
  EXPECT_EQ(After(GuideStartType_TaskClickGo, "forge"), Rings{13});  // can repeat
  EXPECT_EQ(After(GuideStartType_Level, "10"), Rings{});
  EXPECT_EQ(After(GuideStartType_Level, "20"), Rings{16});
  // The close_level of ring 16 names 1011. Once that level is passed the event no longer starts
  // the ring but enters it among the completed ones, so it won't be offered later.
  Pass(1011);
  EXPECT_EQ(After(GuideStartType_Level, "20"), Rings{});  // the player has found the way alone
  EXPECT_EQ(store->CurrentGuide.completeRings.back(), 16);
}

TEST_F(GuideTest, TheHighestRingRuns) {
  auto& rings = store->CurrentGuide;
  // Sets up the choice afresh each time: no ring runs, and the given ones wait in the given order.
  // Level, completed rings and passed levels stay, and the checks below build on them.
  auto choose = [&](Rings waiting) {
    rings.CurrentRing = 0;
    rings.doingRings = std::move(waiting);
    store->ScheduleRing(nullptr, nullptr);
    return rings.CurrentRing;
  };
  EXPECT_EQ(choose({13, 11}), 13);
  // The order of the list counts too. From 13, 11 the chosen 13 remains alone, while from 11, 13
  // the 11 before it is kept to run afterwards.
  EXPECT_EQ(rings.doingRings, Rings{13});
  EXPECT_EQ(choose({11, 13}), 13);
  EXPECT_EQ(rings.doingRings, (Rings{11, 13}));
  // Ring 20 asks for level 5, ring 21 for ring 2 to be finished and ring 22 for level 1011 to be
  // passed. Ring 23 has the same kind of condition as 22 but names no level, and it isn't chosen
  // even after the level has been passed.
  EXPECT_EQ(choose({11, 20, 21, 22, 23}), 11);  // the others lack something
  store->RoleBaseInfo->set_level(5);
  EXPECT_EQ(choose({11, 20, 21}), 20);
  rings.completeRings = {2};
  EXPECT_EQ(choose({20, 21, 22}), 21);
  Pass(1011);
  EXPECT_EQ(choose({21, 22, 23}), 22);
}

// Several events come at once when the hero enters the city.
TEST_F(GuideTest, ARingThatWasOvertakenUnseenIsNotOver) {
  Tell(GuideStartType_Enter_MainCity, "1000");
  // No time passes between the two events, so ring 2 is never shown. Ring 10 goes first as the
  // higher one, and ring 2 has to stay on the list without being entered as complete.
  Tell(GuideStartType_Level, "10");
  World::AdvanceFor(0.5f);
  EXPECT_EQ(guide->GetCurrentGuideRing(), 10);
  EXPECT_EQ(store->CurrentGuide.completeRings, Rings{});
  EXPECT_EQ(store->CurrentGuide.doingRings, (Rings{2, 10}));
}

TEST_F(GuideTest, ShowsAFilmOnce) {
  // A file stream doesn't create folders and would fail without a word. The stream on the next
  // line is a temporary that closes at the end of its statement, so the file is complete before
  // the step looks for it.
  std::filesystem::create_directories(Device::streamingPath + "/Movie");
  std::ofstream(Device::streamingPath + "/Movie/g.mp4") << "2000 1280 720\n";
  store->CurrentGuide.CurrentRing = 50;
  World::AdvanceFor(1);
  EXPECT_TRUE(GameUIRoots::Get<MoviePlayScreen>());
  World::AdvanceFor(2);
  EXPECT_FALSE(GameUIRoots::Get<MoviePlayScreen>());
  // The end of the film must carry the ring to its second step; staying at step 1 would open the
  // film again.
  EXPECT_EQ(store->CurrentGuide.currentStep, 2);
}

TEST_F(GuideTest, TheMapIsAskedForOneLandAfterAnother) {
  std::vector<std::string> asked;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_WorldMapZoom, [&](const Message<MsgConst>& message) {
    asked.push_back(*message.data.As<std::string>());
    // The answer comes from inside the message itself, while the step is still asking. An end that
    // arrives this early must count for the step that asked, and it must not swallow the question
    // of the next one.
    store->TriggerGuideEnd(GuideEndType::GuideEndType_EndWorldMap, 0);  // it is there already
  });
  store->CurrentGuide.CurrentRing = 60;
  World::AdvanceFor(3);
  EXPECT_EQ(asked, (std::vector<std::string>{"north", "south"}));
  EXPECT_TRUE(GuideMgr::BNotInGuide());
}

TEST_F(GuideTest, PointsAtItemsOfLists) {
  // Builds a list the way pages have them: a clipped panel that scrolls, 400 by 200, around a grid
  // with cells of 100. A vertical list therefore shows about two rows at a time.
  auto makeList = [](const char* name, Movement movement) {
    auto list = SceneObject::Create("list", GameUIRoots::Instance->fixedLayout2);
    auto panel = list->Add<Panel>();
    panel->isClipping = true;
    panel->clipRegion = {0, 0, 400, 200};
    list->Add<ScrollView>()->movement = movement;
    auto grid = SceneObject::Create(name, list)->Add<Grid>();
    grid->cellWidth = grid->cellHeight = 100;
    return grid;
  };
  auto items = makeList("items", Movement::Horizontal)->object;
  for (int32 i = 0; i < 4; i++) {
    auto item = SceneObject::Create(std::to_string(i), items);
    MakeButton("btnGet", SceneObject::Create("below", SceneObject::Create("between", item)));
    // Item 1 is hidden, so the ones that show are 0, 2 and 3. Row 3001 asks for number 2, counted
    // from zero among those, which is the item named 3. Its button lies one level deeper than the
    // path below/btnGet says, and has to be found all the same.
    item->SetActive(i != 1);
  }
  auto rows = makeList("rows", Movement::Vertical);
  rows->arrangement = Arrangement::Vertical;
  // Row 7 lies 700 below the first, far outside a panel 200 high. The guide has to scroll the list
  // before it can point there, which the check with IsInClip proves.
  for (int32 i = 0; i < 10; i++) MakeButton("btnGet", SceneObject::Create(std::to_string(i), rows->object));
  rows->Reposition();
  store->CurrentGuide.CurrentRing = 30;
  World::AdvanceFor(0.5f);
  ASSERT_TRUE(guide->Target());
  EXPECT_TRUE(guide->Target()->Path().ends_with("/items/3/between/below/btnGet"));
  Hands::Click(guide->mBtnCloneParent->object);

  World::AdvanceFor(0.5f);
  ASSERT_TRUE(guide->Target());
  EXPECT_TRUE(guide->Target()->Path().ends_with("/rows/7/btnGet"));
  EXPECT_TRUE(rows->object->GetAbove<Panel>()->IsInClip(guide->Target()->Position()));
  Hands::Click(guide->mBtnCloneParent->object);
  EXPECT_TRUE(GuideMgr::BNotInGuide());
}

TEST_F(GuideTest, CanBeSkippedAsAWhole) {
  store->CurrentGuide.CurrentRing = 21;  // the ring that offers it
  World::AdvanceFor(0.5f);
  // The mask is switched on by hand, since row 2101 names no button to show it for. A click on it
  // brings the question that the next line answers with yes.
  guide->spMask->object->SetActive(true);
  Hands::Click(guide->spMask->object);
  Hands::Click(guide->passRemainButtonYes->object);
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(GuideMgr::BNotInGuide());
  // The table has 19 different rings: 2, 3, 10 to 16, 20 to 23, 30, 40, 50, 60, 70 and 80. All
  // count as complete, even those whose conditions aren't met, so a new ring in SetUp changes this
  // number.
  EXPECT_EQ(store->CurrentGuide.completeRings.size(), 19u);
  Tell(GuideStartType_Enter_MainCity, "1000");
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(GuideMgr::BNotInGuide());
}

}  // namespace
