/*
 * Connects the buttons of a test panel to the running fight: a click swaps the hero's job and
 * model or one of three looks of the world, and then closes the selection. ShowSelectPanel is the
 * one place that opens and closes it, and the holds on battle and time change with it. A second,
 * smaller screen shows one of two end messages, chosen by a static flag when it loads.
 */
#include "tools/sandbox/TestScencePanel.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "fx/AboutVFXGhostTrail.h"
#include "fx/post/ScenePostProcessingControl.h"
#include "lang/Console.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

void TestScenceCon::Fields(FieldList& f) {
  f("VaLa_Normal", VaLa_Normal)("VaLa_Ass", VaLa_Ass)("VaLa_Sabel", VaLa_Sabel);
  f("YiSiTe_Normal", YiSiTe_Normal)("YiSiTe_1", YiSiTe_1)("YiSiTe_2", YiSiTe_2);
  f("Chaos_Normal", Chaos_Normal)("Chaos_1", Chaos_1)("Chaos_2", Chaos_2);
  f("Level_diff1", Level_diff1)("Level_diff2", Level_diff2)("Level_diff3", Level_diff3);
  f("ShowSelectPanel", ShowSelectPanel)("HideSelectPanel", HideSelectPanel)("SelectPaenle", SelectPaenle);
}

// The object is moved far away, not switched off, so that this method keeps running and can bring
// it back. It writes only when EnableUI and the present place disagree.
void TestScenceCon::Update() {
  constexpr Vector3 kOutOfSight{10000, 10000, 10000};
  const bool isHere = object->localPosition == Vector3::zero;
  if (FightUICommonControl::EnableUI != isHere) object->localPosition = isHere ? kOutOfSight : Vector3::zero;
}

void TestScencePanel::OnLoadSuccess() {
  Screen::OnLoadSuccess();
  auto job = [this](Handle<SceneObject> button, int32 id, int32 sign) {
    // id and sign are copied into the handler, for they are gone by the time of the click.
    BindClick(button, {this, [this, id, sign] { ChangeJob(id, sign); }});
  };
  job(control->VaLa_Normal, 1003, 0);
  job(control->VaLa_Ass, 1003, 1);
  job(control->VaLa_Sabel, 1003, 2);
  job(control->YiSiTe_Normal, 1006, 0);
  job(control->YiSiTe_1, 1006, 1);
  job(control->YiSiTe_2, 1006, 2);
  job(control->Chaos_Normal, 1009, 0);
  job(control->Chaos_1, 1009, 1);
  job(control->Chaos_2, 1009, 2);
  const Handle<SceneObject> worlds[] = {control->Level_diff1, control->Level_diff2, control->Level_diff3};
  for (int32 i = 0; i < 3; i++) BindClick(worlds[i], {this, [this, i] { ChangeWorld(i + 1); }});
  BindClick(control->ShowSelectPanel, {this, [this] { ShowSelectPanel(true); }});
  BindClick(control->HideSelectPanel, {this, [this] { ShowSelectPanel(false); }});
}

void TestScencePanel::ShowSelectPanel(bool show) {
  // Asking for the state that is already there changes nothing, so the holds move only together
  // with the panel.
  if (control->SelectPaenle->ActiveSelf() == show) return;
  control->SelectPaenle->SetActive(show);
  battle_ = time_ = show;
}

// Needs a main player with its controller. The combat panel may be absent; if it is there, its
// icons and links are refreshed after the swap, for the new job.
void TestScencePanel::ChangeJob(int32 jobId, int32 jobSign) {
  auto hero = AppGlobal::m_MainPlayer;
  hero->roleInfo->JobSign = jobSign;
  hero->SwitchActualModelByTest(jobId, jobSign);
  if (auto trail = hero->m_ActorCtrl->AboutVFXGhostTrailCtrl) trail->ResetList();
  Store()->roleId = static_cast<uint64>(jobId);
  if (auto fight = GameUIRoots::Get<FightUICommonPanel>()) {
    fight->SwitchNormal(0);
    fight->LoadRole3killIcon(0);
    fight->RefreshSkilllinkInfo();
  }
  ShowSelectPanel(false);
}

void TestScencePanel::GetWorldChangeScr() {
  if (auto world = Scenes::FindRoot("ScenePostProcessing")) sppc = world->Get<ScenePostProcessingControl>();
}

void TestScencePanel::ChangeWorld(int32 diff) {
  // Looked up at the first use and then kept. If it isn't found, the selection stays open and the
  // pause with it.
  if (!sppc) GetWorldChangeScr();
  if (!sppc) return Console::Error("The level has no looks of three worlds");
  sppc->SetWorld(diff);
  ShowSelectPanel(false);
}

void TestOverScreenControl::Fields(FieldList& f) { f("goTestOver", goTestOver)("goNONet", goNONet); }

void TestOverScreen::OnLoadSuccess() {
  AtReset([] { IsTimeOver = false; });
  Screen::OnLoadSuccess();
  // The flag is read once, here: set it before the screen loads, or call show afterwards.
  show(IsTimeOver);
}

void TestOverScreen::show(bool isOver) {
  Show(control->goTestOver, isOver);
  Show(control->goNONet, !isOver);
}

SCREEN(TestScencePanel);
SCREEN(TestOverScreen);
