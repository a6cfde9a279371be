// The hero plays by itself.
#include "battle/StateEventType.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "ui/fight/Parts.h"

using namespace fight;

// Flips the stage between 0, off, and 2, on: 2 - 0 gives 2, and 2 - 2 gives 0. Other stages are
// left alone. Switching on needs a hero; switching off doesn't, so the health locks are released
// even after it has gone.
void FightUICommonPanel::OnClickFightAuto() {
  auto hero = Hero();
  int32& stage = AppGlobal::iAutoFightStage;
  if ((stage != 0 && stage != 2) || (stage == 0 && !hero)) return;
  stage = 2 - stage;
  const bool isOn = stage == 2;
  EnableHPLock = UnitMonsterInfo::Hurt9999 = isOn;  // it can't lose
  if (!hero) return;                                // it has left the level already
  if (auto endurance = Role().ThisEnduranceSys()) endurance->EnableEnduranceLock = isOn;
  if (!isOn) {
    hero->SetIsRobot(false, {"SearchingRoad"});
    return hero->SendEvent(StateEventType::FSM_EVENT_JOYSTICKEND);
  }
  if (hero->CurrentMotionState == MotionState::WALKING) hero->ForceChangeMotionState(MotionState::IDLE);
  hero->SetIsRobot(false, {"SearchingRoadWithSkill"});  // whatever it has followed so far
  hero->SetIsRobot(true, {"SearchingRoad"});
  if (!hero->IsRobot) return;
  hero->playerAI->StartAI(false);
  hero->playerAI->SetIsFighting(hero->isFighting);
}

// Ends the automatic fight and begins it anew. It doesn't run on the panel, which may close meanwhile.
Routine FightUICommonPanel::RestartAutoFight(Handle<FightUICommonPanel> panel) {
  // This has to be on, since the call below is a toggle and would start the fight instead of
  // ending it.
  if (AppGlobal::iAutoFightStage != 2) co_return;
  panel->OnClickFightAuto();
  AWAIT(Seconds(1));
  // A press during that second may have switched it on again, and another toggle would then end
  // it.
  if (panel && AppGlobal::iAutoFightStage == 0) panel->OnClickFightAuto();
}

void FightUICommonPanel::AutoFightInit() {
  control->btnFightManual->SetActive(true);
  auto data = DataManager::Instance();
  auto store = Store();
  const int32 level = Ex::ParseInt(data->GetGlobalValue(GlobalType::AUTO_FIGHT_OPEN_LEVEL, ""));
  const int32 instance = Ex::ParseInt(data->GetGlobalValue(GlobalType::AUTO_FIGHT_OPEN_INSTANCE, ""));
  const auto type = data->GetCurrentInstType();
  // All three must hold: the level, one of these two instance types and the passed instance. The
  // stage then stays as it was, so a fight already at 2 keeps it; otherwise it drops to 0 and the
  // button's parent is hidden.
  if (store->RoleBaseInfo->level() >= level && (type == Proto::CS::IT_General || type == Proto::CS::IT_Hero) &&
      store->IsInstancePass(instance, 1))
    return;
  AppGlobal::iAutoFightStage = 0;
  control->btnFightAuto->Parent()->SetActive(false);
}
