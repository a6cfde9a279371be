/*
 * Gives tests a running fight: SetUp opens the Shore01 scene and steps the world until the combat
 * panel exists, and the helpers then reach the live panel, hero and scene. They look these up anew
 * on each call, so they follow a scene opened later.
 */
#pragma once
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "tests/StarterContent.h"
#include "tools/sandbox/TestBattleNew.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

// The starter's hero on its beach, with the combat panel open.
class Sandbox : public StarterContent {
 protected:
  void SetUp() override {
    StarterContent::SetUp();
    TestBattleNew::Open("Shore01");
    // At most 500 frames of 0.02 s, 10 s; without a panel the assertion ends SetUp and the test
    // body is skipped.
    for (int frames = 0; frames < 500 && !Panel(); frames++) World::Advance(0.02f);
    ASSERT_TRUE(Panel());
    World::AdvanceFor(0.2f);
    FightUICommonPanel::EnableHPLock = false;
  }

  static Handle<FightUICommonPanel> Panel() { return GameUIRoots::Get<FightUICommonPanel>(); }
  static FightUICommonControl& Widgets() { return *Panel()->control; }
  static UnitRoleInfo& Hero() { return *AppGlobal::m_MainPlayer->roleInfo; }
  static Handle<TestBattleNew> Scene() { return Scenes::FindComponent<TestBattleNew>(); }

  static void SendFoesAway();  // those that are there
};
