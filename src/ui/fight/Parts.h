#pragma once
// What every source of the combat panel uses.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/ui/Widgets.h"
#include "net/NetDataMgr.h"
#include "player/BSController.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

namespace fight {

inline Handle<EntityPlayerMain> Hero() { return AppGlobal::m_MainPlayer; }
inline UnitRoleInfo& Role() { return *Hero()->roleInfo; }
// The player is in this level, at its first difficulty.
inline bool IsEntered(int32 instance) { return Store()->InstEnterId() == instance && Store()->LevelDif() == 1; }

// Some heroes carry two more weapons: one of these is in hand, not the one that the hero wears.
inline bool HasSecondWeapon() { return Role().WeaponId != 0; }

// Whose chain of heavy blows comes now. The final skill ends first.
inline int32 ChainStance() {
  const auto stances = Role().ThisEnduranceSys();
  return Role().BInFinalStatus() ? stances->LastStatus : stances->CurStatus();
}

// The hero's guard is broken, or he staggers.
inline bool IsHelpless() {
  return Role().BreakLogic()->BInBrokenAnimStatus || Role().ThisEnduranceSys()->StatusId() == 1;
}

inline bool IsInRage() { return Hero()->BSController && Hero()->BSController->IsInBS(); }

// Whether a button's move can be asked for by its key.
bool IsThere(const FightUICommonPanel& panel, Handle<SceneObject> button);

bool IsSubmitForMove();  // a gamepad has one button for both

// The hero transforms or switches his weapon, and obeys no button until that is done.
inline bool IsChanging() {
  const std::string& state = Hero()->CurrentMotionState;
  return state == MotionState::BS || state == MotionState::SwitchWeapon;
}

// Frozen, on a mount, on a wall, in a leap, in another shape or amid his final skill.
inline bool IsTaken() {
  const std::string& state = Hero()->CurrentMotionState;
  return state == MotionState::RIDING || state == MotionState::CLIMB || state == MotionState::JUMP ||
         Hero()->isFrozen || IsInRage() || IsChanging() || Role().BInFinalStatus();
}

// How full the anger is that the rage form needs: 1 allows it. None counts while the hero is in another form already.
inline float RageShare() {
  constexpr float kFullAnger = 200;
  return Role().BInBSStatus() ? 0 : static_cast<float>(Role().Anger()) / kFullAnger;
}

// Calls then(object) once the template has been loaded, and never if there is none.
template <class F>
void LoadTemplate(const std::string& path, Handle<Object> owner, F&& then) {
  ResourceManager::Instance()->LoadResource(path,
                                            ResLoadDelegate(owner, [then](Shared<ResLoadParams>, Handle<Object> asset) {
                                              if (auto object = asset.As<SceneObject>()) then(object);
                                            }));
}

// Calls it after so many seconds of real time, which slow motion and pauses don't stretch.
inline void After(float seconds, std::string key, Action<> then) {
  TimerBehaviour::After(seconds, then, true, std::move(key));
}

}  // namespace fight
