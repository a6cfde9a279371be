#include "ui/GameUIRoots.h"

#include "core/TextOf.h"
#include "lang/Console.h"
#include "player/InputManager.h"

void GameUIRoots::EnableJoystick(bool enable) {
  joystickControlCount_ += enable ? 1 : -1;
  InputManager::SetJoyStickEnable(joystickControlCount_ >= 0);
  Console::Error("EnableJoystick:" + TextOf(enable) + "\t" + std::to_string(joystickControlCount_));
}
