/*
 * Hands the component classes of the test tools to ComponentNames, all in a single call inside
 * AddTestComponents. The classes are given as template arguments, so the list is fixed when the
 * program is built and the function needs no data of its own.
 */
#include "tools/sandbox/TestComponentNames.h"

#include "battle/action/editor/EditorParts.h"
#include "battle/action/editor/XoqActionEditor.h"
#include "engine/render/Renderer.h"
#include "engine/template/ComponentNames.h"
#include "player/auto/AutoPlayRules.h"
#include "story/MoviePlayControl.h"
#include "tools/ChangeAppearance.h"
#include "tools/GMBottonControl.h"
#include "tools/HeroMoveSimple.h"
#include "tools/KyvDrawCallTools.h"
#include "tools/MonsterEmbattleScreen.h"
#include "tools/MonsterTest.h"
#include "tools/SkillLinkTestPanel.h"
#include "tools/XoqActionUI.h"
#include "tools/sandbox/TestBattle.h"
#include "tools/sandbox/TestBattleNew.h"
#include "tools/sandbox/TestComponents.h"
#include "tools/sandbox/TestMonsterList.h"
#include "tools/sandbox/TestNetPVP.h"

void AddTestComponents() {
  // For this function to register a new component, its class has to be added here by hand and its
  // header above. Several share one header: FloorQualityControl and PrefabSpawner both come from
  // TestComponents.h.
  ComponentNames::Add<ChangeAppearance, TestBattleNew, TestBattle, TestBattleForAction, TestChangeMonsterState,
                      MonsterTest, TestMonsterList, TestNetPVP, MonsterEmbattleItemControl, SkillLinkTestItem,
                      SkillLinkTestPanel, HeroMoveSimple, FloorQualityControl, MaterialCtrlDebug, HotKeySkill,
                      TestScript, AudioEventTest, KyvDrawCallTools, PlayerAITest, QTETest, TestComplex,
                      TestMovieSubtitle, PivotHelper, NextStateCondition, GMBottonInfo, GMBottonControl, PrefabSpawner,
                      XoqGame::action::XoqActionState, XoqGame::action::XoqActionUI, XoqGame::action::XoqActionEffectUI,
                      XoqActionEditor, XoqEffect, XoqSound>();
}
