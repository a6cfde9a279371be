/*
 * Plays the world map and the screens around it with clicks, keys, drags and wheel notches, and
 * checks both what is shown and what the store holds. The fixture puts a copy of the world prefab
 * into the scene and its own hero into the global state. Tests mostly pass some levels, open the
 * map, act, and let world time run until the expected state appears, since camera moves, openings
 * and answers take time. Some states come from the test server, others from a message handed
 * straight to the store, so a test can set up a situation without earning it.
 */
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundBaseManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/QevPlayerPrefs.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_instance.pb.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/ui/Hands.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "features/chapters/modes/InstanceEntranceScreenControl.h"
#include "features/chapters/modes/SwitchDifficultyScreen.h"
#include "features/chapters/modes/SwitchDifficultyScreenControl.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/chapters/story/StoryLevelScreen2Control.h"
#include "features/chapters/worldmap/ChapterLevelMap.h"
#include "features/chapters/worldmap/ChapterTabItem.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "features/chapters/worldmap/FightLevelTipsCon.h"
#include "features/chapters/worldmap/HookRewardsControl.h"
#include "features/chapters/worldmap/HookRewardsScreen.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/chapters/worldmap/WorldMapAudioManager.h"
#include "features/chapters/worldmap/WorldMapProperty.h"
#include "features/chapters/worldmap/WorldmapControl.h"
#include "features/guide/GuideMgr.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "features/rooms/ranked/InstanceRankItem.h"
#include "features/rooms/ranked/InstanceRankPassInfo.h"
#include "net/NetDataMgr.h"
#include "net/send/Chapters.h"
#include "net/send/Levels.h"
#include "tests/features/Growth.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/MainButton.h"
#include "ui/widgets/lists/RoteScrollView.h"

using namespace Proto::CS;

namespace {

// The world map as the city has it, and a hero who has passed some levels.
class LevelSelect : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    // A fatal assertion in the base returns only from the base's own SetUp, so it has to be asked
    // for here before going on.
    if (HasFatalFailure()) return;
    // The global is a plain pointer into this fixture, so it must not outlive it; TearDown resets
    // it before the hero goes.
    AppGlobal::m_MainPlayer = &hero_;
    ResourceManager::Instance()->LoadResource("arts/scenes/$worldmap/WorldMap.prefab",
                                              [](Shared<ResLoadParams>, Handle<Object> loaded) {
                                                auto world = loaded.As<SceneObject>()->Copy();
                                                world->name = "World";
                                                world->SetActive(true);
                                              });
    // The prefab arrives through a callback, so the map's instance may not exist right after the
    // request. Nothing below may touch it before this wait is over.
    ASSERT_TRUE(Play([] { return static_cast<bool>(WorldmapControl::Instance); }));
    GuideMgr::Instance->SkipAll();  // it would talk on the map
  }
  void TearDown() override {
    AppGlobal::m_MainPlayer = nullptr;
    Growth::TearDown();
  }

  // Sets the panel member that IsLevelOpen and most tests use, so it has to run before them. The
  // three seconds let the opening camera move finish; a test that wants the map in motion opens
  // the panel itself instead.
  void OpenMap() {
    GameUIRoots::Open<LevelSelectPanel>();
    ASSERT_TRUE(Play([&] { return static_cast<bool>(panel = GameUIRoots::Get<LevelSelectPanel>()); }));
    World::AdvanceFor(3);
  }
  // Looks a mark up by its object name, for example "Level1011", below the map that is current
  // now. Without a current map it returns null, so ask again after a change of chapter instead of
  // keeping the old handle.
  static Handle<SceneObject> Mark(int32 level) {
    auto map = WorldmapControl::Instance->cur_map;
    return map ? map->object->FindBelow("Level" + std::to_string(level)) : nullptr;
  }
  // Feeds the store an event message directly, without the server. The event is set for difficulty
  // 1, so it belongs to the first world even when the second is selected.
  static void BringChaos(int32 level) {
    auto events = MakeShared<LevelRandomEventInfoGetRes>();
    auto* chaos = events->add_event_list();
    chaos->set_key(RET_HighLevelChaos);
    auto* place = chaos->mutable_value()->add_levels();
    place->set_level_id(level);
    place->set_diff(1);
    Store()->HandleLevelRandomEventInfoGetRes(events);
  }
  bool IsLevelOpen() const { return panel->control->LevelUI->ActiveInHierarchy(); }

  Handle<LevelSelectPanel> panel;

 private:
  EntityPlayerMain hero_;
};

// With nothing passed, 1011 is open and 1012 is still locked, so a click on 1012 must leave the
// level window closed. After 1011 is passed, the same mark opens it.
TEST_F(LevelSelect, MarksOpenLevelsThatAreUnlocked) {
  OpenMap();
  ASSERT_TRUE(Click(Mark(1012)));
  World::AdvanceFor(1);
  EXPECT_FALSE(IsLevelOpen());
  ASSERT_TRUE(Click(Mark(1011)));
  World::AdvanceFor(1);
  ASSERT_TRUE(IsLevelOpen());
  EXPECT_EQ(panel->control->lbBossName->Text(), "Old Bramble");
  Hands::Press(Keys::Escape);
  EXPECT_TRUE(Play([&] { return !IsLevelOpen(); }));

  BringChaos(1011);
  // The round is played twice because opening the level once must not reveal the name or the
  // features for the next time.
  for (int32 i = 0; i < 2; i++) {  // nobody knows who waits there, the second time neither
    ASSERT_TRUE(Click(Mark(1011)));
    World::AdvanceFor(1);
    ASSERT_TRUE(IsLevelOpen());
    EXPECT_EQ(panel->control->lbBossName->Text(), "??????");
    EXPECT_EQ(panel->control->lbFeatures[0]->Text(), "??????");
    Hands::Press(Keys::Escape);
    EXPECT_TRUE(Play([&] { return !IsLevelOpen(); }));
  }
  // No world time runs between this call and the check, so the panel must be gone at once and not
  // after an animation.
  panel->BackMainScene(nullptr);
  EXPECT_FALSE(GameUIRoots::Get<LevelSelectPanel>());

  Pass(1011);
  // The entered level is set to something else first, so that 1012 further down can only come from
  // the start button.
  Store()->SetInstEnterId(5001, 2);  // a hoard
  OpenMap();
  EXPECT_TRUE(WorldmapControl::Instance->isChapterMap);  // as near as the first time
  ASSERT_TRUE(Click(Mark(1012)));
  World::AdvanceFor(1);
  ASSERT_TRUE(IsLevelOpen());
  ASSERT_TRUE(Click(panel->control->startBtn));
  EXPECT_TRUE(Play([] { return Store()->InstEnterId() == 1012; }));
}

// Checks that dragging moves the land by as much as the pointer. A point on the coast is projected
// to the screen before and after, and the difference is compared with the way the pointer went.
TEST_F(LevelSelect, TheWorldFollowsThePointer) {
  for (int32 level : {1011, 1012, 1013}) ASSERT_NO_FATAL_FAILURE(Pass(level));
  OpenMap();
  // With these three levels passed the map opens on the whole world and not on one chapter; the
  // drag is measured there.
  ASSERT_FALSE(WorldmapControl::Instance->isChapterMap);
  const Vector3 coast = WorldmapControl::Instance->chapterProp[0]->object->Position();
  auto place = [&] { return Vector2(WorldmapControl::Instance->animaCam->WorldToScreenPoint(coast)); };
  const Vector2 before = place();
  Vector2 pointer = Vector2(Display::SafeArea().Center());
  Input::SetMousePosition(pointer);
  Input::SetMouseButton(0, true);
  // Each step lets a frame pass before it moves the pointer, so the press is seen at the starting
  // point. Ten steps of (-10, 5) make (-100, 50), the shift expected below with 12 to spare.
  for (int32 i = 0; i < 10; i++) {
    World::Advance(0.02f);
    Input::SetMousePosition(pointer = pointer + Vector2(-10, 5));
  }
  // The last move of the loop has not been seen by a frame yet; it needs this one while the button
  // is still down.
  World::Advance(0.02f);
  Input::SetMouseButton(0, false);
  EXPECT_NEAR(place().x - before.x, -100, 12);
  EXPECT_NEAR(place().y - before.y, 50, 12);
}

// Nothing is passed here, and the panel is opened without OpenMap because its three seconds would
// let the camera come to rest. After 0.3 seconds it still moves, and Escape must close the panel
// all the same and leave no title on the stack.
TEST_F(LevelSelect, WhoSeesNoWorldYetLeavesWhileTheMapStillMoves) {
  GameUIRoots::Open<LevelSelectPanel>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<LevelSelectPanel>()); }));
  World::AdvanceFor(0.3f);
  ASSERT_TRUE(WorldmapControl::Instance->moveCamera);
  Hands::Press(Keys::Escape);
  EXPECT_TRUE(Play([] { return !GameUIRoots::Get<LevelSelectPanel>(); }));
  EXPECT_EQ(TittleBar::GetTitleStackCount(), 0);
}

TEST_F(LevelSelect, GoTurnsBackWhoIsOnHisWayToAnotherChapter) {
  for (int32 level : {1011, 1012, 1013, 1021}) ASSERT_NO_FATAL_FAILURE(Pass(level));
  OpenMap();
  auto map = WorldmapControl::Instance;
  // The map is sent to chapter 102, then the tab of 101 is pressed and given only 0.1 seconds, so
  // the move to 101 is still under way when the button is used.
  map->ClickToChapterMap(102, true);
  panel->GetChapterTabById(101)->OnClickChapterItem();
  World::AdvanceFor(0.1f);
  // The first call only brings him back to chapter 102 and opens no level. The second finds him
  // there already and opens it, so the expected value goes from false to true.
  for (bool isThere : {false, true}) {
    panel->GoTONowChapter();
    World::AdvanceFor(3);
    EXPECT_EQ(IsLevelOpen(), isThere);
  }
  EXPECT_EQ(map->cur_chapter->chapterID, 102);
  Hands::Press(Keys::Escape);
  EXPECT_TRUE(Play([&] { return !IsLevelOpen(); }));
}

TEST_F(LevelSelect, TheSecondWorldWarnsWeakHeroes) {
  for (int32 level : {1011, 1012, 1013}) ASSERT_NO_FATAL_FAILURE(Pass(level));
  OpenMap();
  auto store = Store();
  // Without equipment the hero is too weak for the second world, which is what brings up the
  // question before the fight further down.
  store->EquipsOnBody().clear();
  EXPECT_FALSE(WorldmapControl::Instance->isChapterMap);  // there is a world to see now
  auto& worlds = panel->control->btnWorldChanges;
  // A world's button counts only if it is also visible in the hierarchy; finding one for
  // difficulty 2 shows that the second world is on offer.
  auto second = std::ranges::find_if(
      worlds, [](auto& world) { return world->difficult == 2 && world->object->ActiveInHierarchy(); });
  ASSERT_NE(second, worlds.end());
  ASSERT_TRUE(Click(*second));
  ASSERT_TRUE(Play([&] { return store->MapWorld() == 2; }));
  World::AdvanceFor(5);
  // The effects are counted from zero, so world 2 has its sea at index 1.
  EXPECT_TRUE(WorldmapControl::Instance->WorldEff.at(1)->ActiveSelf());  // its sea
  EXPECT_TRUE(WorldmapControl::Instance->audioManager->audioWorld->audioLeft->IsPlaying());

  // Both calls are for difficulty 2, where nothing has been passed yet. Level 1012 stays shut
  // although it was won on difficulty 1, while 1011, the first one, opens.
  panel->EnterLevel(DataManager::Instance()->GetInstByIdByDiff(1012, 2));
  EXPECT_FALSE(IsLevelOpen());
  panel->EnterLevel(DataManager::Instance()->GetInstByIdByDiff(1011, 2));
  ASSERT_TRUE(IsLevelOpen());
  const std::string before = store->InstanceSpaceId;
  ASSERT_TRUE(Click(panel->control->startBtn));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<FightLevelTips>()); }));
  // Half a second passes with the question still open, so an entry that did not wait for the
  // answer would show as a changed space id.
  World::AdvanceFor(0.5f);
  EXPECT_EQ(store->InstanceSpaceId, before);
  ASSERT_TRUE(Click(GameUIRoots::Get<FightLevelTips>()->control->btnYes));
  EXPECT_TRUE(Play([&] { return store->InstanceSpaceId != before; }));
}

// One long walk through the level window: into the chapter and back, then over the wheel of floors
// by click, index, drag and mouse wheel, and at last into the fight. The steps build on each
// other, so each relies on the card the one before left in the centre.
TEST_F(LevelSelect, AWonLevelCanBeFoughtAgainOnAnyOfItsFloors) {
  for (int32 level : {1011, 1012, 1013}) ASSERT_NO_FATAL_FAILURE(Pass(level));
  auto world = WorldmapControl::Instance;
  // Done before the map opens, so that clicks and projections are tested with the world away from
  // the origin.
  world->object->SetPosition({500, 0, 0});  // as in the city, away from the screens
  OpenMap();
  auto coast = std::ranges::find_if(world->chapterProp, [](auto& chapter) { return chapter->chapterID == 101; });
  const Vector3 island = world->animaCam->WorldToScreenPoint((*coast)->object->Position());
  GameUIRoots::ShowDefDialog("A question lies above the land");
  // In the first round the dialog lies over the island and must swallow the click, so the map
  // stays on the world. Return then closes it, and the same click in the second round leads into
  // the chapter.
  for (bool isAsked : {true, false}) {
    World::AdvanceFor(0.5f);
    Hands::Click(Vector2{island.x, island.y});
    World::AdvanceFor(2);
    EXPECT_EQ(world->isChapterMap, !isAsked);
    if (isAsked) Hands::Press(Keys::Return);
  }
  Hands::Press(Keys::Escape);
  World::AdvanceFor(2);
  Hands::Click(Vector2{island.x, island.y});
  World::AdvanceFor(0.5f);
  // Half a second after the click the camera is still on its way. Escape must then turn it back to
  // the world and not close the panel, which is asserted below; a new click has to work
  // afterwards.
  Hands::Press(Keys::Escape);  // he turns round on the way
  World::AdvanceFor(2);
  ASSERT_TRUE(GameUIRoots::Get<LevelSelectPanel>());
  Hands::Click(Vector2{island.x, island.y});
  World::AdvanceFor(2);
  ASSERT_TRUE(Click(Mark(1012)));
  World::AdvanceFor(1);
  auto& control = *panel->control;
  auto wheel = control.selectPanel->CardsCScrollView;
  // Keeps the plate of the card at position 3, which is used twice: covered by the rules first,
  // then clicked once Escape has put them away.
  const auto below = wheel->scrollViewItems.at(3)->object->FindBelow("plate");
  EXPECT_NE(Hands::Obstacle(below), "");  // the rules
  Hands::Press(Keys::Escape);
  // Escape must close the rules alone; the wheel still stands on index 1 behind them.
  EXPECT_EQ(wheel->CenterItem()->DataIndex(), 1);
  Hands::Click(below);
  World::AdvanceFor(1);
  EXPECT_EQ(wheel->CenterItem()->DataIndex(), 0);  // the level itself, with its loot
  EXPECT_TRUE(wheel->CenterItem()->object->GetBelow<InstanceRankItem>());
  const auto& cards = wheel->scrollViewItems;
  // The wheel shows many floors with five cards in turn, so a card's place says nothing fixed
  // about its floor. This goes up and down again to see that the neighbours are filled correctly
  // both ways.
  for (int32 floor : {1, 2, 3, 2, 1, 0}) {
    auto card = std::ranges::find(cards, floor, [](auto& each) { return each->DataIndex(); });
    ASSERT_NE(card, cards.end());
    const auto place = static_cast<size_t>(card - cards.begin());
    // The wheel is steered by the card's own index and not by the floor it shows, which is why the
    // card is looked up first.
    wheel->SetVerticalTargetItemIndex((*card)->scrollViewItemIndex);
    World::AdvanceFor(1);
    // Higher floors sit at lower places, and the five places form a ring. With the card at place
    // 0, the floor one above is at (0 + 5 - 1) % 5 = 4 and the next at 3; adding 5 keeps the
    // unsigned sum from going below zero.
    for (int32 above : {1, 2}) EXPECT_EQ(cards[(place + 5 - above) % 5]->DataIndex(), floor + above);
  }
  control.selectPanel->SetScrollViewCenterData(0);
  // Only index 1 has a time of its own. The message makes the cards read it.
  Store()->InstacneRankPassInfo[1] = {.rankID = 1, .selfTime = 43000};
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::InstanceRankGetInfo, 0);
  World::AdvanceFor(0.1f);
  // Moving to 5 and back gives the cards other floors, and one that showed the hero's time before
  // must hide it when it stands for a floor without one.
  for (int32 center : {5, 0}) {  // another level opens, where he has come further
    control.selectPanel->SetScrollViewCenterData(center);
    for (auto& card : cards)
      if (card->DataIndex() != 1) EXPECT_FALSE(card->Get<InstanceRankPassInfo>()->SelfInfo->ActiveSelf());
  }
  // Ten steps of 9 move the pointer 90 down and then 90 up. Down brings index 1 to the centre, up
  // brings the level itself back.
  for (int32 up : {-9, 9}) {  // dragged away and back, by the rewards
    Input::SetMouseButton(0, true);
    for (int32 i = 0; i < 10; i++) {
      World::Advance(0.02f);
      Input::SetMousePosition({Input::MousePosition().x, Input::MousePosition().y + static_cast<float>(up)});
    }
    Input::SetMouseButton(0, false);
    World::AdvanceFor(1);
    EXPECT_EQ(wheel->CenterItem()->DataIndex(), up < 0 ? 1 : 0);
  }
  // The axis holds its value until it is set again, so it is put back to zero after one frame;
  // otherwise a single notch would go on turning the wheel.
  for (float notch : {0.1f, -0.1f}) {
    Input::SetAxis("Mouse ScrollWheel", notch);
    World::Advance(0.02f);
    Input::SetAxis("Mouse ScrollWheel", 0);
    World::AdvanceFor(1);
    EXPECT_EQ(wheel->CenterItem()->DataIndex(), notch > 0 ? 1 : 0);
  }
  ASSERT_TRUE(Click(control.btnChoseRank));
  World::AdvanceFor(1);
  auto store = Store();
  // The length is given because the body contains zero bytes, and a string made from the literal
  // alone would end at the first of them.
  server.Disturb(CT_Instance, CC_InstanceEnterRes, {.body = std::string("\1\0\0\0", 4)});
  // Chosen as if a higher floor had been picked. When the entry comes to nothing, the rank must
  // fall back to 0.
  store->LevelRank = 2;
  CClientSendMessage::SendInstanceEnter();
  EXPECT_TRUE(Play([&] { return store->LevelRank == 0; }));  // or the next level would be such a floor
  GameUIRoots::CloseCurrentDialog();
  const std::string before = store->InstanceSpaceId;
  ASSERT_TRUE(Click(control.startBtn));
  // The question may or may not come, so the condition answers it while it waits. The screen can
  // be there before its control is, hence the second check.
  EXPECT_TRUE(Play([&] {
    auto question = GameUIRoots::Get<FightLevelTips>();  // his gear may be too weak, by luck
    if (question && question->control) Click(question->control->btnYes);
    return store->InstanceSpaceId != before;
  }));
}

TEST_F(LevelSelect, ChaptersGatherRewards) {
  for (int32 level : {1011, 1012}) ASSERT_NO_FATAL_FAILURE(Pass(level));
  auto idle = MakeShared<ChapterHookRewardsInfoGetRes>();
  auto* chapter = idle->add_chapter_info();
  chapter->set_diff(1);
  // The chapter is taken from the level's own data, so the message fits the chapter of 1011
  // whatever its id is.
  chapter->set_chapter_id(DataManager::Instance()->GetInstByIdByDiff(1011, 1)->chapter_id());
  Store()->HandleChapterHookRewardsInfoGetRes(idle);
  EXPECT_FALSE(Store()->GetAllHookRewards().empty());  // whoever asks, the map isn't needed

  BringChaos(1011);
  // Starts from the second world, so that finding world 1 after the click proves that the button
  // changed it.
  Store()->SetMapWorld(2);
  GameUIRoots::Open<HookRewardsScreen>();  // in the city
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<HookRewardsScreen>()); }));
  ASSERT_TRUE(Click(GameUIRoots::Get<HookRewardsScreen>()->control->btnGetHookReward));
  EXPECT_EQ(Store()->MapWorld(), 1);  // the way leads to where the chaos is
  // An empty list ends the chaos. Otherwise the button would lead there again, while the steps
  // below expect it to pay out the rewards.
  Store()->HandleLevelRandomEventInfoGetRes(MakeShared<LevelRandomEventInfoGetRes>());

  OpenMap();
  auto strip = panel->control->btnChapterTabShow;
  // The second click starts hiding the strip and the third comes 0.1 seconds later, in the middle
  // of it. The hiding that was begun must not switch the grid off after it has been asked for
  // again.
  for (float wait : {1.0f, 0.1f, 1.0f}) {  // shown, hidden, and shown again before it is gone
    ASSERT_TRUE(Click(strip));
    World::AdvanceFor(wait);
  }
  EXPECT_TRUE(panel->control->chapterGrid->object->ActiveInHierarchy());
  const int32 gold = Store()->RoleBaseInfo->gold();
  ASSERT_TRUE(Click(WorldmapControl::Instance->cur_map->ChapterInstHook->object));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<HookRewardsScreen>()); }));
  // Compares the panels that the two buttons are drawn in; the screen has to lie above the map's
  // own button that opened it.
  const auto depth = [](SceneObject& object) { return object.GetAbove<Panel>()->depth; };
  EXPECT_GT(depth(*GameUIRoots::Get<HookRewardsScreen>()->control->btnClose->object),
            depth(*WorldmapControl::Instance->cur_map->ChapterInstHook->object));
  ASSERT_TRUE(Click(GameUIRoots::Get<HookRewardsScreen>()->control->btnGetHookReward));
  EXPECT_TRUE(Play([&] { return Store()->RoleBaseInfo->gold() >= gold + 60; }));

  const std::string owned = Owned();
  OwnedAfterLogin();
  // The request goes out directly, past the button, so it is the server that has to give nothing
  // so soon after the last time.
  CClientSendMessage::SendChapterHookRewardsGetReq();  // hardly a minute has gone
  Settle();
  EXPECT_EQ(Owned(), owned);
  GameUIRoots::Open<HookRewardsScreen>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<HookRewardsScreen>()); }));
  // With nothing to fetch, the button must not be shown as the main one.
  EXPECT_FALSE(IsMain(*GameUIRoots::Get<HookRewardsScreen>()->control->btnGetHookReward->object));
}

// Follows the stars of chapter 101 from the map to the chests, then to a sweep and on to chapter
// 102, and checks at the end that it all survives a new login.
TEST_F(LevelSelect, StarsOpenChestsAndSpareTheWay) {
  constexpr int32 kMap = 1151;
  Pass(1011);
  OpenMap();
  auto stars = WorldmapControl::Instance->cur_map->btnStars;
  EXPECT_TRUE(stars->Find("news")->ActiveInHierarchy());
  ASSERT_TRUE(Click(stars));
  Handle<StoryLevelScreen2> story;
  ASSERT_TRUE(Play([&] { return static_cast<bool>(story = GameUIRoots::Get<StoryLevelScreen2>()); }));
  World::AdvanceFor(3);  // the map unfolds
  auto& control = *story->control;
  ASSERT_TRUE(Click(control.chestReward->btnChest));
  auto gold = [] { return Store()->RoleBaseInfo->gold(); };
  int32 before = gold();
  ASSERT_TRUE(Click(control.chestReward->btnLowChest));
  EXPECT_TRUE(Play([&] { return gold() == before + 300; }));
  EXPECT_TRUE(Play([&] { return control.chestReward->spLowCanGet->object->ActiveSelf(); }));
  CClientSendMessage::SendInstanceOpenChestReq(101, 1);  // once only
  CClientSendMessage::SendInstanceOpenChestReq(101, 2);  // not enough stars
  // Both requests are given time to be answered before the gold is compared. It must still be 300
  // above the start: a second payment or the second chest would show here.
  Settle();
  EXPECT_EQ(gold(), before + 300);

  const int64 maps = Count(kMap);
  before = gold();
  // The activity is marked as open by hand, so the click below has something to act on without the
  // server.
  Store()->openedChapterActivitys[1] = {1, 101};
  story->onClickActivity(1);  // it makes way
  // The marks are copies beside their template and carry its name with the level id at the end.
  auto mark = story->control->lvMarkTemplete->object->Parent()->Find("lvMarkTemplete1011");
  ASSERT_TRUE(Click(mark->FindBelow("btnLvMask")));
  ASSERT_TRUE(Click(control.LevelInfo->btnSweep));
  // One sweep costs one map and brings gold. Both are awaited together, since they need not change
  // in the same frame.
  EXPECT_TRUE(Play([&] { return Count(kMap) == maps - 1 && gold() > before; }));
  EXPECT_TRUE(Play([&] { return control.LevelInfo->btnSweepAgain->object->ActiveInHierarchy(); }));
  ASSERT_TRUE(Click(control.LevelInfo->btnSweepTenAgain));  // for which he has too few
  // Checked straight after the click, before any time runs: no answer to a sweep may be awaited.
  EXPECT_FALSE(UINetWaitting::HasResponse(CT_Instance, CC_InstanceSweepRes));
  // The first click leaves the result for the level, the second closes the level, and only then
  // the mark loses its selection.
  ASSERT_TRUE(Click(control.LevelInfo->btnClose));  // to the level
  ASSERT_TRUE(Click(control.LevelInfo->btnClose));
  EXPECT_FALSE(mark->FindBelow("spSelect")->ActiveInHierarchy());
  ASSERT_TRUE(Click(mark->FindBelow("btnLvMask")));
  ASSERT_TRUE(Click(control.spRightArrow[0]));
  World::AdvanceFor(3);
  EXPECT_TRUE(control.lvMarkTemplete->object->Parent()->Find("lvMarkTemplete1021"));
  EXPECT_FALSE(control.LevelInfo->object->ActiveInHierarchy());  // it told of the chapter before
  ASSERT_TRUE(Click(control.chestReward->btnLowChest));          // shows what will be in it
  // The low chest of this chapter holds 600, twice that of the chapter before, so old contents
  // would be noticed.
  EXPECT_EQ(control.LevelInfo->gdPrize1->object->GetBelow<ItemShowCompent>()->mItemVo->itemNum, 600);
  ASSERT_TRUE(Click(TittleBar::instance->btnClose));
  EXPECT_TRUE(Play([&] { return stars->ActiveInHierarchy(); }));
  EXPECT_FALSE(stars->Find("news")->ActiveSelf());  // no chest waits any more

  const std::string owned = Owned();
  EXPECT_EQ(OwnedAfterLogin(), owned);
  auto store = Store();
  EXPECT_TRUE(store->IsInstancePass(1011, 1));
  EXPECT_TRUE(store->GetChapteChestInfo(101, 1)->low_chest_open());
}

TEST_F(LevelSelect, TheWorldGetsHarderForThoseWhoMay) {
  GameUIRoots::Open<SwitchDifficultyScreen>();
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<SwitchDifficultyScreen>()); }));
  auto control = GameUIRoots::Get<SwitchDifficultyScreen>()->control;
  auto store = Store();
  const int32 before = store->DifficultyMode();
  // The list counts from zero, so index 2 is the third difficulty. He may not have it yet, and the
  // mode must stay as it was; index 1 then gives mode 2.
  ASSERT_TRUE(Click(control->btnDifficultyList.at(2)->btnSelectDiff));
  ASSERT_TRUE(Click(control->btnSwitch));
  Settle();
  EXPECT_EQ(store->DifficultyMode(), before);
  ASSERT_TRUE(Click(control->btnDifficultyList.at(1)->btnSelectDiff));
  ASSERT_TRUE(Click(control->btnSwitch));
  EXPECT_TRUE(Play([&] { return store->DifficultyMode() == 2 && !GameUIRoots::Get<SwitchDifficultyScreen>(); }));
  // Called for the new login it brings, not for its result. The store is asked for anew afterwards
  // instead of using the handle from above.
  OwnedAfterLogin();
  EXPECT_EQ(Store()->DifficultyMode(), 2);
  // On difficulty 2 an ordinary level like 1011 has a battle level above zero, while 6002 must
  // have none.
  for (int32 level : {1011, 6002}) {  // duels are the same everywhere
    Store()->SetInstEnterId(level);
    EXPECT_EQ(Store()->GetInstBattleLevel(Store()->RoleJobId()) > 0, level == 1011);
  }
}

// All levels of the first three chapters are passed on difficulty 1, so the go button leads to the
// second world. The panel is switched off and on during the change, which must still come to its
// end.
TEST_F(LevelSelect, AChangeOfWorldsEndsThoughThePanelIsHiddenMeanwhile) {
  for (int32 chapter : {101, 102, 103})
    for (auto level : DataManager::Instance()->GetInstanceChapterByChapterIdByDiff(chapter, 1)) Pass(level->id());
  OpenMap();
  auto control = panel->control;
  ASSERT_TRUE(Click(control->btnGo));
  ASSERT_TRUE(panel->isChange);
  control->object->SetActive(false);
  World::AdvanceFor(0.1f);
  control->object->SetActive(true);
  EXPECT_TRUE(Play([] { return WorldmapControl::Instance->isChapterMap; })) << "it leads on to the next level";
  ASSERT_EQ(Store()->MapWorld(), 2);
  // Nine small drags of 25 add up to 225 in one direction, like a hand on the control. From world
  // 2 they must end at world 1.
  for (int32 i = 0; i < 9; i++) control->btnWorldChangeDrag->OnDrag({0, -25});
  EXPECT_EQ(Store()->MapWorld(), 1) << "by hand, though the third one is closed";
  EXPECT_FALSE(control->btnGo->object->ActiveSelf()) << "while the camera is still leaving the land";
}

TEST_F(LevelSelect, TheMapOpensWithTheChaptersOfItsWorld) {
  for (int32 chapter : {101, 102, 103})
    for (auto level : DataManager::Instance()->GetInstanceChapterByChapterIdByDiff(chapter, 1)) Pass(level->id());
  auto map = WorldmapControl::Instance;
  Store()->SetMapWorld(2);
  // Builds the chapters of world 2 and then sets the world back without building again, so the map
  // holds the wrong ones until opening it puts that right.
  map->UpdateChapter();  // another world was looked at last
  Store()->SetMapWorld(1);
  OpenMap();
  map->ClickToChapterMap(102, true);
  EXPECT_EQ(map->cur_chapter->chapterID, 102);
}

TEST_F(LevelSelect, WhoComesFromAVictoryHearsOfNewLands) {
  for (int32 level : {1011, 1012, 1013}) Pass(level);
  const std::string role = std::to_string(Store()->RoleBaseInfo->id());
  // The keys end with the role's id, so what is stored counts for this role alone.
  QevPlayerPrefs::Instance()->SetBool("ShowNewChapter" + role, true);
  QevPlayerPrefs::Instance()->SetString("ShowNewChapterId" + role, "1,102;");
  Store()->ShowCurInstance = 1013;
  GameAppStateManager::Instance()->backToWorld = 1;
  OpenMap();
  // Although 102 is stored as new, the map has to end up at chapter 101. The flag is cleared on
  // the way, so the news is told once.
  EXPECT_EQ(WorldmapControl::Instance->cur_chapter->chapterID, 101);
  EXPECT_FALSE(QevPlayerPrefs::Instance()->GetBool("ShowNewChapter" + role, false));
}

TEST_F(LevelSelect, TheBookLeadsIntoItsModes) {
  Pass(1011);
  GameUIRoots::Open<InstanceEntranceScreen>();
  Handle<InstanceEntranceScreen> book;
  ASSERT_TRUE(Play([&] { return static_cast<bool>(book = GameUIRoots::Get<InstanceEntranceScreen>()); }));
  World::AdvanceFor(1);
  auto modes = book->control->gridInstance->object;
  ASSERT_EQ(modes->ChildCount(), 8u);
  ASSERT_TRUE(Click(modes->Child(1)->FindBelow("btnInstance")));
  World::Advance(0.02f);
  EXPECT_EQ(book->control->lbTitle->Text(), "Stars and chests");
  // One frame of a negative notch must move the list's content upwards, which is a greater y.
  Input::SetAxis("Mouse ScrollWheel", -0.1f);  // a notch down
  World::Advance(0.02f);
  Input::SetAxis("Mouse ScrollWheel", 0);
  EXPECT_GT(book->control->instacePanel->object->localPosition.y, 0);
  ASSERT_TRUE(Click(book->control->btnStart));
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<StoryLevelScreen2>()); }));
}

}  // namespace
