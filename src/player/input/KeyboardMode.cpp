/*
 * Lets keys and a gamepad's stick stand in for the touch controls. KeyBoardHandle feeds the axes
 * to the joystick's handlers each time it runs, then UseKeys picks who gets the other keys: the BS
 * actions, the rage key, the combat panel's widgets or the skill lists, in that order.
 */
#include <algorithm>

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/input/Input.h"
#include "engine/ui/EventListener.h"
#include "lang/Console.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/FemaleSkillUseCtrl.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "ui/fight/FightUICommonPanel.h"

void InputManager::KeyBoardHandle() {
  // The first key wins when both are held: a with d gives -1. Diagonals stay unscaled, so a with w
  // gives (-1, 1).
  auto axis = [this](int32 less, int32 more) { return GetKey(less) ? -1.0f : GetKey(more) ? 1.0f : 0.0f; };
  move.joystickAxis = {axis('a', 'd'), axis('s', 'w')};
  if (move.joystickAxis == Vector2())  // whoever takes up a gamepad knows of no mode
    move.joystickAxis = {Input::GetAxis("GamePad_Axis_X"), Input::GetAxis("GamePad_Axis_Y")};
  if (move.joystickAxis == Vector2())
    HandleOn_JoystickMoveEnd(move);
  else
    HandleOn_JoystickMove(move);
  if (Store()->InstEnterId() > 1000) UseKeys();
}

// The first key of a list that goes down.
bool InputManager::RunFirst(const Map<int32, Action<>>& actions) const {
  // At most one action runs for each call; if two keys go down in one frame, the map's order
  // decides.
  for (auto& [key, action] : actions) {
    if (!GetKeyDown(key)) continue;
    action();
    return true;
  }
  return false;
}

void InputManager::UseKeys() {
  constexpr int32 kRageJob = 1001;
  auto hero = AppGlobal::m_MainPlayer;
  auto ctrl = hero ? hero->m_ActorCtrl : nullptr;
  if (hero && hero->BSController && hero->BSController->IsInBS()) {
    RunFirst(ctrl->KeyActionMap());
    return;
  }
  const int32 job = Store()->RoleJobId();
  // Both outcomes return, so p never reaches the skill lists below in the same frame.
  if (hero && job == kRageJob && GetKeyDown('p')) {
    if (hero->roleInfo->Anger() == 100) return MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartBS, 0, hero);
    Console::Error("Too little rage: 50 are added");
    hero->roleInfo->SetAnger(hero->roleInfo->Anger() + 50);
    return;
  }
  if (!ctrl) return;
  if (Store()->RoleJob() > 1000) return PressWidgets();
  // This list and the one chosen below run independently, so each may act in the same frame.
  RunFirst(ctrl->skillUseCtrl->KeyActionMap());
  if (job == kRageJob)
    RunFirst(Store()->IsSickleOnBody() ? ctrl->femaleSkillUseCtrl->KeyActionMap_Sickle()
                                       : ctrl->skillUseCtrl->KeySkillActionMap());
  else if (job == 1002)
    RunFirst(ctrl->femaleSkillUseCtrl->KeyActionMap());
}

// What the player's own bindings do with a key they do alone: his roll would begin with a parry.
static bool IsBound(int32 key) {
  const auto input = CustomInputManager::Instance();
  return std::ranges::any_of(input->CustomInputs, [&](auto& item) {
    return (item->CKey == key || item->CKey2 == key) && input->Hears(static_cast<InputEventId>(item->Id));
  });
}

// Those of the combat panel, as a finger would.
void InputManager::PressWidgets() const {
  // Walks a copy, so a click that changes QuickKeyBoard can't upset the loop. Unlike RunFirst it
  // goes on after a hit, so several keys may press their widgets at once.
  for (auto& [key, widget] : Map(FightUICommonPanel::QuickKeyBoard)) {
    auto listener = widget ? widget->Get<EventListener>() : nullptr;
    if (!listener || IsBound(key)) continue;
    if (GetKeyDown(key)) {
      // The click comes with the key going down; letting go only ends the press.
      listener->onPress(widget, true);
      listener->onClick(widget);
    } else if (GetKeyUp(key)) {
      listener->onPress(widget, false);
    }
  }
}
