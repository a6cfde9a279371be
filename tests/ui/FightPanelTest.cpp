/*
 * Runs fights in a sandbox level and checks what is drawn over them: the fight panel with its
 * bars, buttons and menu, then the plates, health bars, numbers and marks above the fighters. The
 * tests change state through managers, messages and simulated input, let time pass, and read the
 * widgets back. Some ask the rules behind the buttons directly, such as where a level leads
 * afterwards or which time counts. Several close and reopen the panel, so it is looked up anew
 * through Panel() and Widgets(). Much of the state lives in singletons, which is why borrowed
 * data, the display height or the game state are put back where later steps depend on them.
 */
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/flow/WaysOn.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/ElementResistView.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_drop_item.pb.h"
#include "com/com_instance.pb.h"
#include "com/com_social.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/Language.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_item.pb.h"
#include "engine/files/Preferences.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "features/challenges/DefBossManager.h"
#include "features/chapters/LevelBuildingManager.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "features/guild/GuildData.h"
#include "features/guild/InviteMemberControl.h"
#include "features/items/RoleBagItemVo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/settings/GameSystemSetting.h"
#include "features/trial/fight/TTOBTempBreakScreen.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqLevelLogicInterface.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/input/CustomInputManager.h"
#include "tests/tools/Sandbox.h"
#include "ui/bars/HUDText.h"
#include "ui/bars/HudTextManager.h"
#include "ui/bars/MainPlayerVisualEffect.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/MonsterHpBarScreen.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/bars/PlayerProfile.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"

// Of the address sanitizer, with which tests are built; tools/try does without.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*, size_t),
                                                                       void (*onFree)(const volatile void*));
extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();
// A weak function that nobody defines has a null address, which is what the condition tests.
// GTEST_SKIP returns from the function around it, so the macro belongs directly in the test's
// body, ahead of any call to these functions.
#define COUNT_MEMORY() \
  if (!__sanitizer_get_current_allocated_bytes) GTEST_SKIP() << "memory is only counted in build/tests"

namespace {

using FightPanel = Sandbox;

TEST_F(FightPanel, ShowsTheHero) {
  Hero().SetHp(Hero().HpMax() / 2);
  // Half a second is enough for the main bar to arrive at one half, while the red one is still on
  // its way down.
  World::AdvanceFor(0.5f);
  EXPECT_NEAR(Widgets().spHpStrands[0]->fillAmount, 0.5f, 0.01f);
  EXPECT_GT(Widgets().spHpStrandsRed->fillAmount, 0.5f);  // it follows behind
  EXPECT_NE(Widgets().lbName->Text(), "");
  EXPECT_EQ(AppGlobal::m_MainPlayer->RoleEnduranceView, Panel()->RoleEnduranceView);
  Panel()->OnMpNotEnough();  // flashes where low health is shown
  // The warning of low health uses the same widget as the flash before. It must be visible after
  // 0.6 s, even if that flash has run out by then.
  Hero().SetHp(Hero().HpMax() / 4);
  World::AdvanceFor(0.6f);
  EXPECT_TRUE(Widgets().tHpFlashing->object->ActiveInHierarchy());
}

TEST_F(FightPanel, OutOfBreathIsToldAnewEachTime) {
  Panel()->ShowGreen();
  // The second call comes at 1.3 s. At 2.3 s the sign must still be up, at 3.0 s it must be gone,
  // so its time runs from the latest call. A timer left over from the first call must not end it
  // early.
  World::AdvanceFor(1.3f);
  Panel()->ShowGreen();
  World::AdvanceFor(1);
  EXPECT_TRUE(Widgets().unEnoughEnd->ActiveSelf());
  World::AdvanceFor(0.7f);
  EXPECT_FALSE(Widgets().unEnoughEnd->ActiveSelf());
}

TEST_F(FightPanel, TheLineOfHitsLastsAsLongAsTheirCount) {
  // The line shrinks along x as the time for the next hit runs out, so its scale stands for the
  // time left.
  auto length = [&] { return Widgets().hitline->object->localScale.x; };
  Hero().SetComboNumber(5);
  World::AdvanceFor(1);
  const float left = length();
  EXPECT_LT(left, 1);
  // Holds the pause until the end of the test. Time goes on for two seconds, yet the length must
  // be exactly the same, which is why the floats are compared without tolerance.
  const Held<PauseAlone> menu(true);
  World::AdvanceFor(2);
  EXPECT_EQ(length(), left);
}

TEST_F(FightPanel, AFilmHasTheDisplayToItself) {
  auto& bars = *GameUIRoots::Get<MonsterHpBarScreen>();
  auto arrows = GameUIRoots::Instance->fixedLayout0->Find("IndicatorRoot");
  World::AdvanceFor(1);  // foes have come
  // Arrows point to foes out of view. Without moving the foes away there might be no arrow that
  // the film could hide.
  for (auto& foe : BattleLogicManager::Instance()->enimyEntities) foe->SetPosition({0, 0, -40}, Vector3::forward);
  World::AdvanceFor(0.1f);
  // Reads four things at once so that the states before, during and after the film can be compared
  // as a whole. The last one is off throughout: the end of a film has to restore what was visible,
  // not switch everything on.
  auto isShown = [&] {
    return std::array{Widgets().lbName->object->ActiveInHierarchy(), Widgets().tAllStateRoot[0]->ActiveInHierarchy(),
                      std::ranges::any_of(arrows->Children(), &SceneObject::ActiveSelf),
                      bars.control->BossHpBarNormal->object->ActiveSelf()};  // which is only there to be copied
  };
  const auto before = isShown();
  // An assertion that stops the test, since a film that hides nothing visible would prove nothing.
  ASSERT_EQ(before, (std::array{true, true, true, false}));
  auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface;
  level->StartMovie(true);
  World::AdvanceFor(0.1f);
  EXPECT_EQ(isShown(), (std::array{false, false, false, false}));
  level->FinishMovie();
  World::AdvanceFor(0.1f);
  EXPECT_EQ(isShown(), before);
}

// The button for picking up depends on distance and boss together. Near loot is offered with or
// without a boss; at a distance of 15 it is withheld during the boss fight and offered again after
// it. Hiding the fight hides the button in any case.
TEST_F(FightPanel, WhatLiesFarAwayWaitsForTheBoss) {
  auto hero = AppGlobal::m_MainPlayer;
  const Vector3 place = hero->GetPos();
  SceneDropingManager::Items items(1, MakeShared<SceneDropingManager::Item>());
  items[0]->set_data_id(2001);
  items[0]->set_item_count(1);
  SceneDropingManager::Instance()->DropBoom(items, place);
  World::AdvanceFor(2);
  // Lets a few frames pass before reading, because the panel reacts to the changed state in its
  // update.
  auto isShown = [] {
    World::AdvanceFor(0.1f);
    return GameUIRoots::Get<PickDropItemPanel>()->control->btnPickAllItem->ActiveInHierarchy();
  };
  // A reference to the manager's own flag, so the assignments below change the fight itself.
  auto& isInBossFight = BattleLogicManager::Instance()->isInBossFight;
  EXPECT_TRUE(isShown());
  isInBossFight = true;
  EXPECT_TRUE(isShown());
  hero->m_EntityGo->SetPosition(place + Vector3::forward * 15);
  EXPECT_FALSE(isShown());
  isInBossFight = false;
  EXPECT_TRUE(isShown());
  const Held<HideFight> shot(true);  // of the way on
  EXPECT_FALSE(isShown());
}

TEST_F(FightPanel, APotionIsDrunkOnceAtATime) {
  auto store = Store();
  // Lives on the stack while the store's bag points to it. The bag entry must therefore be erased
  // before the test returns.
  Data::Item row;
  row.set_id(10033);
  auto potions = store->RoleBagitems[1] = MakeShared<RoleBagItemVo>();
  potions->iData = &row;
  potions->iInfo = MakeShared<Proto::Com::ItemInfo>();
  potions->iInfo->set_overlap_count(2);
  store->RoleBaseInfo->set_hpmax_open(true);
  Panel()->checkShowHpMaxBtn(true);
  auto isReady = [&] { return Widgets().HPMaxFullEff->ActiveSelf(); };
  // The panel learns of changes in the bag by message; changing the count alone wouldn't be
  // announced to it.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BagAddItem, 0);
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(isReady());
  EXPECT_TRUE(EventCamera::Click(Widgets().btnHPMax->object));  // with a finger
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(isReady());  // the server hasn't answered
  // Drinking, the lower count and the message together play what follows a successful request. One
  // potion is left, but the button must still wait: not ready after 3 s, ready after 7 s.
  AppGlobal::m_MainPlayer->m_ActorCtrl->skillUseCtrl->HPMax();
  potions->iInfo->set_overlap_count(1);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BagDelItem, 0);
  EXPECT_EQ(Widgets().HPMaxCount->Text(), "1");
  World::AdvanceFor(3);
  EXPECT_FALSE(isReady());
  World::AdvanceFor(4);
  EXPECT_TRUE(isReady());
  store->RoleBagitems.erase(1);
}

TEST_F(FightPanel, TheButtonShowsTheFormThatIsLeft) {
  // The panel is switched off shortly after the change of form in one round and long after it in
  // the other, so a change just begun and one long settled are both covered.
  for (const float before : {0.1f, 5.0f}) {
    Hero().EnergyLogic()->AddEnergy(1000);
    Panel()->StateChange();
    World::AdvanceFor(before);
    EXPECT_TRUE(Hero().BInBSStatus());
    Widgets().object->SetActive(false);
    // Reaches the panel while its object is inactive. What the button shows must be right once the
    // object is active again, although the call came in between.
    Panel()->SwitchNormal(0);  // as films do
    Widgets().object->SetActive(true);
    World::AdvanceFor(5);
    EXPECT_TRUE(Widgets().SwitchBSRoot->ActiveSelf()) << before;
  }
}

TEST_F(FightPanel, AWeakHeroIsWarned) {
  // Closes and reopens the panel, so that it starts with the level and difficulty just stored. The
  // rank is reset to 0 for both cases, which leaves the level and its difficulty as the difference
  // between them.
  auto fight = [](int32 level, int32 difficulty) {
    Store()->SetInstEnterId(level, difficulty);
    Store()->LevelRank = 0;
    GameUIRoots::Close<FightUICommonPanel>();
    World::AdvanceFor(0.1f);
    GameUIRoots::Open<FightUICommonPanel>();
    World::AdvanceFor(0.2f);
  };
  fight(1011, 1);
  EXPECT_FALSE(Widgets().battleLevelTipIcon->object->ActiveInHierarchy());
  fight(1013, 2);
  EXPECT_TRUE(Widgets().lbBattleLevelTip->object->ActiveInHierarchy());
  EventCamera::Click(Widgets().battleLevelTipIcon->object);  // with a finger
  World::AdvanceFor(0.2f);
  EXPECT_TRUE(GameUIRoots::Get<FightLevelTips>());
  EXPECT_TRUE(IsBattlePaused());
  AppGlobal::isInPvp = true;
  auto& members = GameNetPortal::Instance()->ConnectPlayerDic;
  // The tips are still open, but they may hold the battle just for a player who is alone. With two
  // members it runs on, with one it stands still. The entries can be null, because their number is
  // what matters here.
  for (uint64 count : {2, 1}) {  // the other leaves
    members.clear();
    for (uint64 id = 0; id < count; id++) members[id] = nullptr;
    World::AdvanceFor(0.1f);
    EXPECT_EQ(IsBattlePaused(), count == 1);
  }
  AppGlobal::isInPvp = false;
  // In a duel the battle runs on even for the one who is left. The old state is kept and put back,
  // so that Escape below is tested outside a duel.
  const auto state = std::exchange(GameAppStateManager::mCurrentGameAppState, GameAppState::BattlePVP);
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(IsBattlePaused());  // or nobody would get home from a duel whose other has gone
  GameAppStateManager::mCurrentGameAppState = state;
  World::AdvanceFor(0.1f);
  Hands::Press(Keys::Escape);
  World::AdvanceFor(0.2f);
  EXPECT_FALSE(IsBattlePaused());
}

TEST_F(FightPanel, GraphicsOfHisOwnGiveWayToThoseHeChooses) {
  // Level 2 is in force already, but his own settings keep the medium button from looking chosen.
  // The click then has to select the very level that is set, and must still switch the button on.
  AppGlobal::GameSetting()->applyQualitySettingByRecommandLevel(2);
  Preferences::SetInt("setting.customerSelfDefine", 1);
  Hands::Press(Keys::Escape);
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(Widgets().btn_MediumQuality->Value());
  Hands::Click(Widgets().btn_MediumQuality->object);
  EXPECT_TRUE(Widgets().btn_MediumQuality->Value());
  EXPECT_EQ(GameSystemSetting::GraphicLevel(), 2);
}

TEST_F(FightPanel, ATrialCanBeEndedOrLeftForLater) {
  Store()->SetInstEnterId(9001);
  // The panel is opened anew to take up the level stored above.
  GameUIRoots::Close<FightUICommonPanel>();
  World::AdvanceFor(0.1f);
  GameUIRoots::Open<FightUICommonPanel>();
  World::AdvanceFor(0.2f);
  EXPECT_TRUE(Widgets().btnBackWorld->ActiveSelf());
  // This button carries the text for giving up, while btnBackWorld leads to the screen for a
  // break. Starting again isn't offered here.
  EXPECT_EQ(Widgets().BackMainCity->GetBelow<Label>(true)->Text(), GetUIText("uiTTOBGiveUp"));
  Hands::Press(Keys::Escape);
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(Widgets().btnAgain->ActiveSelf());
  Hands::Click(Widgets().btnBackWorld);
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(GameUIRoots::Get<TTOBTempBreakScreen>());
  EXPECT_FALSE(Widgets().goExitPanel->ActiveSelf());
  EXPECT_EQ(Time::timeScale, 0);  // or the layer's time would run out
}

TEST_F(FightPanel, AsksNoLongerThanItsAnswerCounts) {
  auto isAsked = [] { return GameUIRoots::Get<PopDialogScreen>()->control->goPopFunc->ActiveInHierarchy(); };
  Hands::Press(Keys::Escape);
  World::AdvanceFor(0.1f);
  Hands::Click(Widgets().btnAgain);
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(isAsked());
  // Changes the level under the open question. For 9001 WaysOn offers no new start, so the
  // question about it has to disappear without an answer.
  Store()->SetInstEnterId(9001);  // as when a friend comes: it can't begin anew any more
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(isAsked());
}

TEST_F(FightPanel, LeadsBackToWhereTheFightBegan) {
  // For each level: whether it can be played again, which page of the map opens and which level is
  // shown there. Zeros mean that no place on the map is offered.
  const struct {
    int32 level;
    bool again;
    int32 page, shown;
  } kCases[] = {{17001, false, 0, 0},  // a friend has brought him along: it opens with 1011
                {1011, true, 101, 1011}, {4000, true, 4, 4000}, {17001, false, 17, 17001},
                {9001, false, 0, 0},     {1003, false, 0, 0},   // no land of the map has the court of the camps
                {4101, false, 0, 0},     {5102, false, 0, 0}};  // these are open once
  // The order of the cases counts. 17001 comes first without any progress and leads nowhere; the
  // round for 1011 then records that level as won, and from there on 17001 leads to page 17.
  for (auto& [level, again, page, shown] : kCases) {
    Store()->SetInstEnterId(level);
    const auto ways = WaysOn::Now();
    EXPECT_EQ(std::tuple(ways.again, ways.page, ways.shown), std::tuple(again, page, shown)) << level;
    if (level != 1011) continue;
    // Built like the server's answer and passed through the store's own handler, so the progress
    // is taken in the way it would be in play.
    auto story = MakeShared<Proto::CS::InstanceGetByTypeRes>();
    story->set_type(Proto::CS::IT_General);
    story->add_info()->set_chapter_id(101);
    auto& won = *story->mutable_info(0)->add_instance_list();
    won.set_instance_id(level);
    won.set_pass_star(Proto::Com::StarThree);
    Store()->HandlerSpaceInstanceGetInstChapterRes(story);
  }
}

// Behind the last battle of its story a treasure is guarded.
TEST_F(FightPanel, ALevelIsWonWithItsStory) {
  Store()->SetInstEnterId(1021);
  AppGlobal::nLevelID = 10111;
  auto battle = BattleSceneManager::Instance();
  // Battle 4 is the last of the story here. The level isn't won with battle 3 finished or battle 4
  // still going on; it is won once battle 4 is finished, and stays so while battle 5 is undecided.
  for (auto [index, isOver, isWon] :
       {std::tuple(3, true, false), {4, false, false}, {4, true, true}, {5, false, true}}) {
    battle->CurBattleIndex = index;
    battle->IsBattleFinish = isOver;
    EXPECT_EQ(WaysOn::Now().isWon, isWon) << index << isOver;
  }
  EXPECT_TRUE(WaysOn::Now().again);
  // An empty record is enough: the level counts as a floor because instanceRank isn't null,
  // whatever the record says.
  Data::InstanceRank floor;
  battle->instanceRank = &floor;
  EXPECT_FALSE(WaysOn::Now().again);  // the result of a floor doesn't offer it
}

// Other levels have a button of their own for that.
TEST_F(FightPanel, ALostFloorGoesOnAtItsBoss) {
  auto battle = BattleSceneManager::Instance();
  Store()->SetInstEnterId(1011);
  Data::InstanceRank floor;
  battle->GoTo(LevelStage::Result);
  // The floor comes first, so the pointer is null again after the loop and doesn't refer to the
  // local record any more.
  for (bool isFloor : {true, false}) {
    battle->instanceRank = isFloor ? &floor : nullptr;
    // Notes that the boss of this level was reached. Trying again keeps the note on a floor, so
    // the next attempt begins at the boss, and clears it elsewhere.
    AppGlobal::bossBattleLevel = AppGlobal::nLevelID;
    battle->OnInstanceTryAgain();
    EXPECT_EQ(AppGlobal::isEnterBossBattle(false), isFloor);
  }
}

TEST_F(FightPanel, TheSearchForTreasureDoesntCountOnAFloor) {
  Data::InstanceRank floor;
  auto fight = BattleLogicManager::Instance();
  for (bool isFloor : {false, true}) {
    // Starts the count of playtime afresh; otherwise the second round would add to the seven
    // seconds of the first.
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartLevel, 0);
    fight->StartBossBattle();
    World::AdvanceFor(2);
    // Has to be set before the boss fight ends, because that is when a floor stops its clock. Two
    // seconds with the boss and five after him make 2 on a floor and 2 + 5 = 7 elsewhere.
    BattleSceneManager::Instance()->instanceRank = isFloor ? &floor : nullptr;
    fight->BossFightEnd();
    World::AdvanceFor(5);
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndLevel, 0);
    EXPECT_NEAR(GameUIRoots::Instance->playtime, isFloor ? 2 : 7, 0.2f);
  }
}

// Counts an object, its components and everything below it: one with two components and a bare
// child gives 1 + 2 + 1 = 4. Components are included because one left behind on a surviving object
// wouldn't change the number of objects.
size_t Count(const SceneObject& object) {
  size_t count = 1 + object.Components().size();
  for (auto child : object.Children()) count += Count(*child);
  return count;
}
// Goes through the roots of the scenes, so objects that have left the panel's branch are found as
// well.
size_t CountAll() {
  size_t count = 0;
  for (size_t i = 0; i < Scenes::Count(); i++)
    for (auto root : Scenes::At(i).roots) count += Count(*root);
  return count;
}

TEST_F(FightPanel, ButtonsAreLargeWhileFingersPressThem) {
  // Measures the collider, the area that takes the press, and not the picture on it.
  auto height = [] { return Hands::AreaOf(*Widgets().FemaleAttackBtn[0]->object->Get<Collider>()).height; };
  const float small = height();
  Input::SetTouch(1, {300, 400});
  // The frame between start and end lets the touch be noticed. The buttons stay large after the
  // finger is gone, until a key shows that he plays with the keyboard.
  World::Advance(0.02f);
  Input::EndTouch(1);
  World::AdvanceFor(0.1f);
  EXPECT_GT(height(), small * 1.5f);
  Hands::Press('w');
  EXPECT_NEAR(height(), small, 0.1f);
}

// Objects are counted; listeners and assets show as memory.
TEST_F(FightPanel, LeavesNothingBehind) {
  COUNT_MEMORY();
  // The first rounds may fill pools and caches, so the reference is taken at the end of round 20.
  // The 79 rounds after it may add less than 16 * 80 = 1280 bytes together; 24 bytes left in each
  // would make 1896 and fail.
  constexpr int kRounds = 100, kWarm = 20;
  size_t objects = 0, bytes = 0;
  for (int round = 0; round < kRounds; round++) {
    // A blow, the blood on the screen, a change of the health bar and the menu are set going
    // shortly before the panel closes, so that it is also torn down in the middle of its effects.
    Hands::Press(Keys::MouseLeft, 0.04f);
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_Blood_Screen, 0, 6);
    Panel()->ChangeHpBarState();
    Hands::Press(Keys::Escape);
    World::AdvanceFor(0.04f);
    if (Widgets().goExitPanel->ActiveSelf()) Panel()->onToPause(nullptr);
    GameUIRoots::Close<FightUICommonPanel>();
    World::AdvanceFor(0.1f);
    // The panel must really be gone, not just hidden, or reopening it would test nothing.
    EXPECT_FALSE(Panel());
    GameUIRoots::Open<FightUICommonPanel>();
    World::AdvanceFor(0.2f);
    ASSERT_TRUE(Panel());
    // Foes are objects too, and their number would disturb the comparison with the reference.
    SendFoesAway();  // the level begins anew with each panel
    if (round != kWarm) continue;
    objects = CountAll();
    bytes = __sanitizer_get_current_allocated_bytes();
  }
  EXPECT_EQ(CountAll(), objects);
  EXPECT_LT(__sanitizer_get_current_allocated_bytes(), bytes + 16 * (kRounds - kWarm));
}

TEST_F(FightPanel, CallsTheGuildAgainstABoss) {
  auto guild = Store()->GuildNetInfo();
  guild->guildId = 1;
  auto& members = guild->GuildMemberInfoList;
  members.clear();
  // Entered out of order to show that the list is sorted by strength. The id equals the strength,
  // so the ids chosen later tell who was meant.
  for (int32 force : {10, 30, 20}) {
    members.push_back(MakeShared<NewGuildMemberInfo>());
    members.back()->roleId = static_cast<uint64>(force);
    members.back()->fightForce = force;
  }
  Panel()->OpenInviteMemberUI();
  auto input = CustomInputManager::Instance();
  EXPECT_TRUE(input->CheckTopStackExist("firstPanel_InviteMemberpanel"));
  EXPECT_FALSE(input->isHideMouse);  // the player has to click
  int alone = 0;
  BindClick(Widgets().inviteMember->BtnDefBossBattleOne, {Panel(), [&] { alone++; }});
  // The number stands for the calls expected after this press: the first, right after opening, is
  // ignored, the second, 0.6 s later, counts.
  for (int presses : {0, 1}) {  // the key that has opened it may still be pressed twice
    Hands::Press('f');
    EXPECT_EQ(alone, presses);
    World::Advance(0.6f);
  }
  Hands::Click(Widgets().inviteMember->BtnDefBossBattle);
  auto items = Widgets().inviteMember->grid->object->GetAllBelow<InviteMemberItem>();
  ASSERT_EQ(items.size(), 3u);
  // Sorted, the items are 30, 20 and 10. The clicks choose 30, choose 10, drop 30 again and choose
  // 20, which leaves 10 and 20 in the order of choosing. The dice count is one more than the
  // number invited.
  for (size_t i : {0, 2, 0, 1}) Hands::Click(items[i]->btn);
  EXPECT_EQ(DefBossManager::Instance()->InviteMemberList, (std::vector<uint64>{10, 20}));  // the strongest comes first
  EXPECT_EQ(Widgets().inviteMember->DiceCount(), 3);
  Panel()->HideInviteMemberUI();
  EXPECT_FALSE(input->CheckTopStackExist("firstPanel_InviteMemberpanel"));
  DefBossManager::Instance()->BattleStart = true;
  LevelBuildingManager::Instance()->Init();  // the hero is in another level now
  EXPECT_FALSE(DefBossManager::Instance()->BattleStart);
}

TEST_F(FightPanel, TheWheelGivesEachMultiplierItsShare) {
  auto draw = SceneObject::Create()->Add<LuckyDrawControl>();
  // Builds the wheel by hand. The items and their Selected objects must be in place before
  // ShowUI2, which hands out the shares and sets the marks.
  for (int i = 0; i < 3; i++) {
    auto item = SceneObject::Create("", draw->object)->Add<LuckyRewardItem>();
    item->Selected = SceneObject::Create("", item->object);
    draw->rewardItem.push_back(item);
  }
  // Each part is a multiplier and its weight. The weights add up to adjoining ranges: 0 to 9 for
  // the first, 10 to 39 for the second, 40 to 46 for the third. The checks lie on these borders,
  // and 47 is beyond the last.
  draw->ShowUI2({}, Vector3::zero, "1$10;2$30;5$7");
  auto& items = draw->rewardItem;
  EXPECT_TRUE(items[0]->Selected->ActiveSelf() && !items[1]->Selected->ActiveSelf());
  EXPECT_TRUE(items[0]->IsInWinningProbability(9) && items[1]->IsInWinningProbability(10));
  EXPECT_TRUE(items[2]->IsInWinningProbability(46) && !items[2]->IsInWinningProbability(47));
  EXPECT_EQ(items[2]->Ratio, 5);
}

// ---- Above the fighters

std::string textsOf(Handle<SceneObject> top) {
  // A space follows each text, so that neighbouring numbers don't run into one.
  std::string all;
  for (auto& texts : top->GetAllBelow<HUDText>())
    for (auto& label : texts->object->GetAllBelow<Label>()) all += label->Text() + " ";
  return all;
}

class AboveFighters : public Sandbox {
 protected:
  // Gives the new foe 0.3 s to come into the scene before it is taken from curMonster. Its health
  // bar, which some tests look up right away, needs that time too.
  Handle<EntityMonsterNormal> MakeMonster(int32 hp = 1000) {
    Scene()->CreateEnermy(2005, hp, false, false, 1);
    World::AdvanceFor(0.3f);
    return Scene()->curMonster;
  }
};

TEST_F(AboveFighters, APlayersPlateTellsWhoHeIs) {
  auto& hero = *AppGlobal::m_MainPlayer->m_MainPlayerVisualEffect;
  ASSERT_TRUE(hero.playerHpBar);
  auto plate = hero.playerHpBar->object;
  EXPECT_FALSE(plate->ActiveSelf());
  // Name, guild and health are set after the plate is switched on, so they have to reach a plate
  // that is already there.
  hero.ShowPlayerProfile(true);
  hero.SetProfileStyle(PlayerProfileStyleType::MainPlayerInFighting);
  hero.SetGuildInfo("Gulls", Proto::Com::GUILD_MEMBER);
  Hero().SetName("Edda");
  Hero().SetHp(Hero().HpMax() / 2);
  World::AdvanceFor(1.2f);
  std::string shown;
  for (auto& label : plate->GetAllBelow<Label>()) shown += label->Text() + "|";
  // One string for the labels in the order they are found: level, name, then guild with rank. A
  // label too many or out of place shows at once.
  EXPECT_EQ(shown, "1|Edda|<Gulls-Member>|");
  ASSERT_EQ(plate->GetAllBelow<Slider>().size(), 1u);
  EXPECT_NEAR(plate->GetBelow<Slider>()->Value(), 0.5f, 0.01f);
}

TEST_F(AboveFighters, NumbersRiseAndAreUsedAgain) {
  auto monster = MakeMonster();
  monster->m_EntityGo->SetPosition({0, 0, 4});
  auto texts = HudTextManager::Instance();
  // Others fight as well, and give numbers of their own.
  auto shows = [top = GameUIRoots::Instance->object](const std::string& numbers) {
    return (" " + textsOf(top)).find(" " + numbers + " ") != std::string::npos;
  };
  texts->AddPuGongHud(monster->m_EntityGo, 777123, 3);
  texts->AddPuGongHud(monster->m_EntityGo, 77745, 1);
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(shows("777123 77745"));
  World::AdvanceFor(5);
  EXPECT_FALSE(shows("777123") || shows("77745"));
  // Comes after the first two have vanished, so a text that is used again must show the new number
  // in full and nothing of the old one.
  texts->AddPuGongHud(monster->m_EntityGo, 7776, 1);
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(shows("7776"));
}

TEST_F(AboveFighters, NumbersOfTheUnseenAreNotShown) {
  auto monster = MakeMonster();
  monster->m_ActorCtrl->SetAIEnable(false);
  // Five units behind the camera. A point there can still be projected to a place on the screen,
  // so the number has to be held back by its depth. The foe's mind is switched off to keep it
  // there.
  monster->m_EntityGo->SetPosition(AppGlobal::MCamera()->object->TransformPoint({0, 0, -5}));
  auto top = GameUIRoots::Instance->object;
  for (int32 number : {777123, 777456}) {
    HudTextManager::Instance()->AddPuGongHud(monster->m_EntityGo, number, 1);
    World::AdvanceFor(0.1f);
    EXPECT_EQ(textsOf(top).find(std::to_string(number)), std::string::npos);
  }
}

TEST_F(AboveFighters, ABarFollowsItsMonster) {
  auto monster = MakeMonster();
  auto& bars = MonsterHpBarManager::Instance()->MonsterHpBarList();
  // Finds the bar by the foe it belongs to. The result is dereferenced unchecked, so the bar must
  // have been created by now.
  auto bar = *std::ranges::find(bars, monster->m_EntityGo, &MonsterHpBarUI::Monster);
  bar->content->SetActive(false);  // whoever weakens out of sight has his sign once he is seen
  bar->SetSign(HPBarSignType::Weak, true);
  EXPECT_TRUE(bar->weakSign->ActiveSelf());
  monster->monsterInfo->SetHp(monster->monsterInfo->HpMax() / 4);
  World::AdvanceFor(0.1f);
  // The bar itself drops at once; the second one behind it shows the loss for a while and has
  // caught up a second later.
  EXPECT_NEAR(bar->slider->Value(), 0.25f, 0.01f);
  EXPECT_GT(bar->slNormalHpChange->Value(), 0.5f);
  World::AdvanceFor(1);
  EXPECT_NEAR(bar->slNormalHpChange->Value(), 0.25f, 0.01f);
  monster->monsterInfo->SetHp(1);
  World::AdvanceFor(0.1f);
  // One point out of 1000 would be 0.001 of the bar and look like nothing, so the bar keeps a
  // visible rest as long as the foe lives.
  EXPECT_GT(bar->slider->Value(), 0.01f);  // it still lives
  monster->monsterInfo->SetHp(0);
  World::AdvanceFor(0.1f);
  // The handle turns false because the bar is destroyed with the foe's death, not just hidden.
  EXPECT_FALSE(bar);
}

TEST_F(AboveFighters, BarsThatMeetGlideApart) {
  std::vector<Handle<EntityMonsterNormal>> foes{MakeMonster(), MakeMonster()};
  for (auto& foe : foes) {
    foe->m_ActorCtrl->SetAIEnable(false);
    foe->m_EntityGo->SetPosition({foe == foes[0] ? -2.0f : 1.0f, 0, 4});
    foe->monsterInfo->SetHp(foe->monsterInfo->HpMax() / 2);
  }
  World::AdvanceFor(1);
  // Refers to the bar's own position, so later reads give its present height; the copy below keeps
  // the height from before the meeting. The bar has to exist as long as this is used.
  const float& height = MonsterHpBarManager::Instance()->MonsterHpBarList().back()->object->localPosition.y;
  const float alone = height;
  foes[0]->m_EntityGo->SetPosition({1, 0, 4.2f});
  World::Advance(0.02f);
  // Right after the meeting the bar may have moved by 12 at most, half a second later it must be
  // more than 15 higher. Together the two limits rule out a jump as well as standing still.
  EXPECT_NEAR(height, alone, 12);
  World::AdvanceFor(0.5f);
  EXPECT_GT(height, alone + 15);
}

TEST_F(AboveFighters, ABossKeepsHisBarAtTheUpperEdge) {
  auto boss = MakeMonster();
  auto& bars = MonsterHpBarManager::Instance()->MonsterHpBarList();
  const size_t others = bars.size();
  MonsterHpBarManager::Instance()->AddBossHpBar(boss);
  // Waits at most 50 frames, one second, and stops in the frame in which the bar appears. A longer
  // wait would miss the moment when its content is still hidden.
  for (int i = 0; i < 50 && bars.size() == others; i++) World::Advance(0.02f);
  ASSERT_GT(bars.size(), others);
  auto bar = bars.back();
  EXPECT_FALSE(bar->content->ActiveSelf());  // before it has its place
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(bar->content->ActiveSelf());
  boss->monsterInfo->SetName("Geography");  // a player may call himself like a text of ours
  // With this record the boss stands for another player, and his name must be shown as it is, not
  // looked up among the game's texts.
  boss->monsterInfo->OtherRoleInfo = MakeShared<Proto::CS::OtherRoleInfoRes>();
  bar->Init(boss->m_EntityGo, boss->GetUnitInfo(), true, nullptr, nullptr);
  EXPECT_EQ(bar->spNameBoss->Text(), "Geography");
  World::AdvanceFor(0.1f);
  // Relative to the root, y runs from 1 at the upper edge to -1 at the lower. For a height of 720,
  // a y of 0.9 gives (1 - 0.9) / 2 * 720 = 36 pixels.
  auto fromEdge = [](const SceneObject& thing) {  // pixels
    const float y = thing.Position().y - GameUIRoots::Instance->object->Position().y;
    return (1 - y) / 2 * static_cast<float>(Display::height);
  };
  Panel()->ShowGreedTipInfo(true);  // the clock beside it
  auto& clock = *Widgets().goGreedTipInfo;
  World::AdvanceFor(0.1f);
  const float before = fromEdge(*bar->object), clockBefore = fromEdge(clock);
  // Makes the display 4:3. The distance in pixels must stay nearly the same, so bar and clock have
  // to hang on the edge, not on a share of the height. The old height is put back below.
  const int32 height = std::exchange(Display::height, Display::width * 3 / 4);
  World::AdvanceFor(0.1f);
  EXPECT_NEAR(fromEdge(*bar->object), before, 2);
  EXPECT_NEAR(fromEdge(clock), clockBefore, 4);
  Display::height = height;

  using enum ELEMENT_RESIST_TYPE;
  const auto loads = bar->object->GetAllBelow<ElementResistView>(true);
  // Each further element lights one more icon, from 1 after ice to 4 after electric, so a new load
  // doesn't replace an earlier one.
  for (ptrdiff_t shown = 0; auto element : {ICE, FIRE, POISON, ELECTRIC}) {  // below it, each for itself
    boss->monsterInfo->erEntity()->ERRecord(element, 10);
    EXPECT_EQ(std::ranges::count_if(loads, [](auto& load) { return load->Icon->object->ActiveSelf(); }), ++shown);
  }
}

TEST_F(AboveFighters, AHeroWhoComesBackHasHisBarAgain) {
  AppGlobal::m_MainPlayer->ShowHpBar();
  World::AdvanceFor(0.1f);
  auto bar = MonsterHpBarManager::Instance()->MonsterHpBarList().back();
  const int32 hp = Hero().Hp();
  Hero().SetHp(0);
  World::Advance(0.02f);
  // Unlike a foe's bar, the hero's is kept at zero health and just hidden, because he can be
  // revived. The next frame with health shows the same bar again.
  ASSERT_TRUE(bar);
  EXPECT_FALSE(bar->content->ActiveSelf());
  Hero().SetHp(hp / 2);
  World::Advance(0.02f);
  EXPECT_TRUE(bar && bar->content->ActiveSelf());
}

TEST_F(AboveFighters, TheLockedOneIsMarked) {
  auto monster = MakeMonster();
  monster->m_ActorCtrl->SetAIEnable(false);
  monster->m_EntityGo->SetPosition({0, 0, 4});
  auto mark = Widgets().LockPoint;
  World::AdvanceFor(0.1f);
  // At rest the mark is parked far above the middle. Its position is checked besides its being
  // active: 1000 or higher while nothing is locked, less than 500 from the middle afterwards.
  EXPECT_GE(mark->localPosition.y, 1000);
  Hands::Press(Keys::MouseLeft + 2);
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(mark->ActiveInHierarchy());
  EXPECT_LT(mark->localPosition.Length(), 500);
}

// Global, because the sanitizer takes plain function pointers and a lambda that captures can't
// become one.
bool isCounting = false;
size_t allocations = 0;

TEST_F(AboveFighters, AQuietFrameAllocatesNothing) {
  World::AdvanceFor(1.5f);
  COUNT_MEMORY();
  SendFoesAway();
  std::vector<Handle<SceneObject>> targets;
  for (int i = 0; i < 20; i++) {
    auto monster = MakeMonster();
    monster->m_ActorCtrl->SetAIEnable(false);
    // Rows of five from x = -2 to 2, each foe 0.2 further back than the one before, so the last
    // stands at z = 7.8.
    monster->m_EntityGo->SetPosition({static_cast<float>(i % 5) - 2, 0, 4 + static_cast<float>(i) / 5});
    targets.push_back(monster->m_EntityGo);
  }
  World::AdvanceFor(2);  // blows that had begun
  // Thirty numbers for twenty foes: the first ten get a second one, so some texts share a target.
  // The time after it lets the texts be set up before anything is counted.
  for (int i = 0; i < 30; i++) HudTextManager::Instance()->AddPuGongHud(targets[static_cast<size_t>(i) % 20], i, 1);
  World::AdvanceFor(0.1f);
  // The hooks stay installed after this test, but while isCounting is false they add 0. They must
  // not allocate themselves, or they would call themselves again.
  __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { allocations += isCounting; },
                                            [](const volatile void*) {});
  auto& bars = MonsterHpBarManager::Instance()->MonsterHpBarList();
  // Just one frame is counted. The list is fetched before and the expectations come after it,
  // since they may allocate on their own.
  isCounting = true;
  World::Advance(0.02f);
  isCounting = false;
  // Makes sure that the frame had bars to move; a count of zero in an empty scene would mean
  // little.
  EXPECT_GE(bars.size(), 20u);
  EXPECT_EQ(allocations, 0u);
}

}  // namespace
