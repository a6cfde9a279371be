/*
 * Sends script actions to the level controller and checks what it asks of the game or changes in
 * the scene. A LevelLog takes the place of the game's level logic and writes each request down as
 * text, which Send returns. Actions that act on objects directly, such as chests or parts of the
 * script, are checked at those objects.
 */
#include <gtest/gtest.h>

#include "app/GameAppStateManager.h"
#include "battle/flow/ChestInfo.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/data_collection.pb.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelController.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "tests/level/LevelLog.h"

namespace {

using A = XoqTriggerActionType;

struct LevelActions : testing::Test {
  // The log is made before this body runs, as members are initialised first, so the controller has
  // someone to ask from the first message on.
  LevelActions() { XoqComplexLevelConfig::Instance()->levelLogicInterface = log; }
  std::string Send(A action, const std::vector<std::string>& args) {
    // Emptied first, so that the text belongs to this action alone. If the controller abandons the
    // action, Guard catches it and what was said until then, often nothing, is returned.
    log->said.clear();
    Guard("message", [&] { controller->ProcessEvent(action, args); });
    return log->said;
  }
  const Handle<LevelLog> log = SceneObject::Create()->Add<LevelLog>();
  const Handle<XoqComplexLevelController> controller = SceneObject::Create()->Add<XoqComplexLevelController>();
};

TEST_F(LevelActions, AskTheGame) {
  struct {
    A action;
    std::vector<std::string> args;
    // Empty where the action must ask for nothing, be it for too few, too many or unreadable
    // arguments.
    const char* said;
  } cases[] = {
      {A::LevelStart, {}, "levelStart()"},
      {A::LevelFinish, {}, "levelFinish(0)"},
      {A::LevelFinish, {"5"}, "levelFinish(5)"},
      {A::LevelBattleStart, {}, "battleStart(10000)"},
      {A::LevelBattleStart, {"2"}, "battleStart(2)"},
      {A::LevelBattleStart, {"abc"}, ""},
      {A::LevelTransfer, {}, ""},
      {A::LevelTransfer, {"3"}, "TransferHero(3,0)"},
      {A::LevelTransfer, {"3", "x"}, ""},
      {A::LevelPlayBGM, {"march"}, "PlayBGM(march)"},
      {A::Hero_SetPosY, {"x"}, "HeroSetPosY(0)"},
      {A::Level_DisableGravity, {}, "EnableGravity(0)"},
      {A::Level_EnableMonsterPosCheck, {"1"}, "MonsterPosCheckEnable(1)"},
      {A::Level_SetIsAutoFightingArea, {"1", "7"}, "SetAutoFightingArea(1,7)"},
      {A::Level_SetIsAutoFightingArea, {"1", "7", "8"}, ""},
      {A::Level_SetAutoFighting, {"0"}, "SetAutoFightingArea(0,-1)"},
      {A::Level_SetSceneObjPos, {"door"}, ""},
      {A::Level_SetSceneObjPos, {"door", "4"}, "Level_SetSceneObjPos(door,4)"},
      {A::Level_DisplaySceneObj, {"a"}, "Level_DisplaySceneObj(a,1)"},
      {A::Level_HideSceneObj, {"a", "b"}, "Level_DisplaySceneObj(a,0)Level_DisplaySceneObj(b,0)"},
      {A::SI_Start_JH, {"chest"}, "ProcessSceneInteraction(SI_Start_JH,chest)"},
      {A::Play_Timeline, {"x"}, "PlayTimeline(,10,-1)"},
      {A::Play_Timeline, {"x", "2.5", "4"}, "PlayTimeline(x,2.5,4)"},
      {A::Level_SetGlobalString, {"a", "b"}, "SetGlobalString(a,b)"},
      {A::SI_Click_JHButton, {"a"}, ""},
  };
  // Missing arguments get defaults, such as 10000 for a battle start or -1 for an area. Unreadable
  // ones differ: LevelTransfer gives up, while Hero_SetPosY goes on with 0. Play_Timeline with a
  // single argument drops even that, and Level_HideSceneObj asks once for each name.
  for (auto& row : cases) EXPECT_EQ(Send(row.action, row.args), row.said) << NameOf(row.action);
}

TEST_F(LevelActions, ChestsAreShownToThePlayer) {
  // The chest is given the row's address, and a static row outlives it.
  static Data::Collection row;
  row.set_collectionid(41);
  row.set_hide_state(1);
  auto chest = SceneObject::Create()->Add<ChestInfo>();
  chest->InitChest(&row, nullptr);
  // The argument is an id and a state. This id belongs to another chest, so the hidden one stays
  // hidden.
  Send(A::Level_Switch_ChestHideState, {"40;0"});
  EXPECT_FALSE(chest->object->ActiveSelf());
  Send(A::Level_Switch_ChestHideState, {"41;0"});
  EXPECT_TRUE(chest->object->ActiveSelf());
}

TEST_F(LevelActions, DialoguesAreForTheHeroAndNotSeenTwice) {
  auto store = Store();
  store->RoleBaseInfo->set_role_job(1009);
  // With three ids the hero's job selects one, and 1009 gets the third. A single id, as below,
  // serves this job as well.
  EXPECT_EQ(Send(A::Level_Start_PlotDialog, {"101", "102", "103"}), "StartPlotDialog(103)");
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVE;
  store->SetInstEnterId(0);  // counts as passed
  // In a battle that was already passed, the dialogue is left out unless a 1 follows the id.
  // Level_Dup_PlotDialog shows it in any case here.
  EXPECT_EQ(Send(A::Level_Start_PlotDialog, {"5"}), "");
  EXPECT_EQ(Send(A::Level_Start_PlotDialog, {"5;0"}), "");
  EXPECT_EQ(Send(A::Level_Start_PlotDialog, {"5;1"}), "StartPlotDialog(5)");
  EXPECT_EQ(Send(A::Level_Dup_PlotDialog, {"5"}), "StartPlotDialog(5)");
  // The state is static and would otherwise carry over to later tests.
  GameAppStateManager::mCurrentGameAppState = GameAppState::None;
}

TEST_F(LevelActions, SwitchItemsOfTheScript) {
  auto first = SceneObject::Create("a", controller->object), second = SceneObject::Create("b", controller->object);
  // A name that no child has is passed over, and the other names still take effect.
  Send(A::LevelController_DisableObj, {"b", "none"});
  EXPECT_TRUE(first->ActiveSelf());
  EXPECT_FALSE(second->ActiveSelf());
  Send(A::LevelController_EnableObj, {"b"});
  EXPECT_TRUE(second->ActiveSelf());
}

}  // namespace
