/*
 * Watches a running fight for states that contradict each other and names one that has lasted too
 * long. Five checks look at the battle list, the hero and the bars on the screen, and report each
 * contradiction as a text through Complain. BrokenTruth runs them and remembers between calls
 * since when each text has been reported, because short contradictions are normal while things
 * change. It must be called again and again: a single call can only start the clocks.
 */
#include "tools/Truths.h"

#include <algorithm>
#include <map>

#include "app/AppGlobal.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/EnergyView.h"
#include "battle/unit/UnitRoleInfo.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Others.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/controls/Slider.h"
#include "player/MotionState.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

using Complain = std::function<void(const std::string&)>;

// Gives the unit only if there is a model, it isn't a scene object and its maximum health is above
// 0. Health divides by that maximum, so units must pass through here first.
static Handle<UnitBaseInfo> UnitOf(const Handle<EntityBase>& one) {
  auto unit = one && one->m_EntityGo && !one.As<EntitySceneObj>() ? one->GetUnitInfo() : nullptr;
  return unit && unit->HpMax() > 0 ? unit : nullptr;
}
static float Health(UnitBaseInfo& unit) {  // the last blow may have taken more than there was
  return static_cast<float>(std::max(unit.Hp(), 0)) / static_cast<float>(unit.HpMax());
}
// A bar at 0.52 for a real 0.50 passes, one at 0.54 doesn't.
static bool Differ(float shown, float real) { return std::abs(shown - real) > 0.03f; }  // bars are a frame behind

static void NobodyStandsWithoutHealth(const Complain& complain) {
  // A unit may be at 0 for a moment before IsDie is set; the delay in BrokenTruth absorbs that.
  for (auto& one : BattleLogicManager::Instance()->battleEntities)
    if (auto unit = UnitOf(one); unit && unit->Hp() < 1 && !unit->IsDie)
      complain(one->m_EntityGo->name + " stands without health");
}

static void NobodyFightsWhoHasGone(const Complain& complain) {
  auto& fighters = BattleLogicManager::Instance()->battleEntities;
  // Looks for empty handles in the list, and only while the fight panel is there.
  if (GameUIRoots::Get<FightUICommonPanel>() && Has(fighters, nullptr)) complain("somebody fights who has gone");
}

// Each blow would hurt him twice.
static void NobodyFightsTwice(const Complain& complain) {
  auto& fighters = BattleLogicManager::Instance()->battleEntities;
  // Both places of a double entry complain, but with the same text, so BrokenTruth keeps one
  // record. Empty handles are left to the check above.
  for (auto& one : fighters)
    if (one && one->m_EntityGo && std::ranges::count(fighters, one) > 1)
      complain(one->m_EntityGo->name + " stands in the fight twice");
}

static void TheHeroHasOneShapeAndCanWalk(const Complain& complain) {
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero || !hero->m_EntityGo || !hero->roleInfo || hero->roleInfo->IsDie) return;
  auto &own = hero->m_EntityGoTemp, &other = hero->m_BSGO;
  // Both handles may hold the same object, which is one shape and no contradiction.
  if (own && other && !(own == other) && own->ActiveSelf() && other->ActiveSelf()) complain("the hero has two shapes");
  // The body has to be enabled only when the player could walk: the joystick is on, no QTE runs,
  // time passes and the hero idles or walks. In other motions a disabled body is accepted.
  const bool isAsked = InputManager::JoyStickEnable && !CustomInputManager::Instance()->isQTE && Time::timeScale > 0;
  const bool rests = hero->CurrentMotionState == MotionState::IDLE || hero->CurrentMotionState == MotionState::WALKING;
  auto body = hero->m_EntityGo->Get<CharacterController>();
  if (isAsked && rests && body && !body->Enabled()) complain("the hero can't walk");
}

static void FightsLookAsTheyAre(const Complain& complain) {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  auto hero = AppGlobal::m_MainPlayer;
  if (!panel || !panel->control || !hero || !UnitOf(hero)) return;
  auto& shown = *panel->control;
  if (!shown.tAllStateRoot[0]->ActiveInHierarchy()) return;  // during the final skill
  UnitRoleInfo& role = *hero->roleInfo;
  if (Differ(shown.spHpStrands[0]->fillAmount, Health(role))) complain("the hero's bar doesn't show his health");
  auto& endurance = *role.ThisEnduranceSys();
  // Clamped to 0 to 1, the range that the slider is compared in.
  const float breath = Maths::Clamp01(endurance.CurEndurance() / endurance.MaxEndurance());
  if (Differ(shown.roleEnduranceView->full.OuterSlider->Value(), breath))
    complain("the hero's bar doesn't show his breath");
  auto& energy = *shown.roleEnergyView;
  // The panel has two layouts. If the first health strand is the simple bar, the energy is shown
  // by the small sprite, otherwise by the normal one.
  const bool isSimple = shown.spHpStrands[0] == shown.simpleHpBar[0];
  if (Differ((isSimple ? energy.smail_barSprite : energy.normal_barSprite)->fillAmount,
             role.EnergyLogic()->GetEnergyPer()))
    complain("the hero's bar doesn't show his energy");
  const int32 combo = role.ComboNumber();
  // The title must be visible exactly when the combo isn't 0. The number is compared only then, so
  // an old text under a hidden title doesn't matter.
  if (shown.hitTitle->ActiveSelf() != (combo != 0) || (combo && shown.hitValue->Text() != std::to_string(combo)))
    complain("the counter of hits is wrong");
  if (!MonsterHpBarManager::Exists()) return;
  for (auto& bar : MonsterHpBarManager::Instance()->MonsterHpBarList())
    for (auto& one : BattleLogicManager::Instance()->battleEntities)
      if (auto unit = UnitOf(one); unit && bar && bar->Monster() == one->m_EntityGo &&
                                   bar->slider->object->ActiveInHierarchy() &&
                                   Differ(bar->slider->Value(), Health(*unit)))
        complain("the bar of " + one->m_EntityGo->name + " doesn't show its health");
}

std::string BrokenTruth() {
  // s: much changes in several steps. Games out of step run fast, in long frames on a busy machine, and bars are
  // behind.
  const double moment = Others::AreInStep() ? 0.3 : 3;
  constexpr int32 kSteps = 4;  // frames: a busy machine shows few in that time
  struct Begin {
    double time = Time::unscaledTime;
    int32 frame = Time::frameCount;
  };
  // Keyed by the text, so each contradiction has its own clock. Two monsters of the same name
  // share one.
  static std::map<std::string, Begin> since;
  std::map<std::string, Begin> now;
  for (auto ask : {&NobodyStandsWithoutHealth, &NobodyFightsWhoHasGone, &NobodyFightsTwice,
                   &TheHeroHasOneShapeAndCanWalk, &FightsLookAsTheyAre})
    ask([&](const std::string& what) { now[what] = since.try_emplace(what).first->second; });
  // Drops what wasn't reported in this call. If a contradiction goes away even once, its clock
  // starts anew.
  since = std::move(now);
  for (auto& [what, begin] : since)
    if (Time::unscaledTime - begin.time > moment && Time::frameCount - begin.frame > kSteps) return what;
  return "";
}
