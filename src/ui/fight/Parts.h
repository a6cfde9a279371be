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
inline bool IsEntered(int32 instance) {  // at its first difficulty
  return Store()->InstEnterId() == instance && Store()->LevelDif() == 1;
}

// One of the two that he draws besides his own.
inline bool HasSecondWeapon() { return Role().WeaponId != 0; }

inline constexpr int32 kLongAttack = 5030;  // the skill of the weapon's own button

// Broken, or about to stagger.
inline bool IsHelpless() {
  return Role().BreakLogic()->BInBrokenAnimStatus || Role().ThisEnduranceSys()->StatusId() == 1;
}

inline bool IsInRage() { return Hero()->BSController && Hero()->BSController->IsInBS(); }

// Another shape or weapon comes, and he hears nothing else.
inline bool IsChanging() {
  const std::string& state = Hero()->CurrentMotionState;
  return state == MotionState::BS || state == MotionState::SwitchWeapon;
}

// How far he is from his other form. Not in the stance that the energy gives him: one change at a time.
inline float RageShare() {
  constexpr float kFullAnger = 200;
  return Role().BInBSStatus() ? 0 : static_cast<float>(Role().Anger()) / kFullAnger;
}

// Once the template is there; not at all when there is none.
template <class F>
void LoadTemplate(const std::string& path, Handle<Object> owner, F&& then) {
  ResourceManager::Instance()->LoadResource(path,
                                            ResLoadDelegate(owner, [then](Shared<ResLoadParams>, Handle<Object> asset) {
                                              if (auto object = asset.As<SceneObject>()) then(object);
                                            }));
}

// Seconds of real time.
inline void After(float seconds, std::string key, Action<> then) {
  TimerBehaviour::After(seconds, then, true, std::move(key));
}

}  // namespace fight
