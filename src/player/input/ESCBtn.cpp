/*
 * Lets the Menu key press a button while that button's screen is shown. Enabling either component
 * puts one layer, under one push key, on the manager's press, release and focus stacks; disabling
 * it takes the layer off. A stored key or flag records whether the layer is there, so a pop
 * without a push does nothing.
 */
#include "player/input/ESCBtn.h"

#include "engine/input/Input.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Sprite.h"
#include "player/input/CustomInputManager.h"

static void Push(const std::string& pushKey, Action<> back) {
  auto input = CustomInputManager::Instance();
  input->PushAction(pushKey, {{InputEventId::Menu, std::move(back)}});
  // The empty set covers the layer beneath, so RunActions notes no release handler from there
  // while this one is on top.
  input->PushActionUp(pushKey, {});
  input->PushCBtn(pushKey);
}
static void Pop(const std::string& pushKey) {
  if (!CustomInputManager::Exists()) return;  // the game ends
  auto input = CustomInputManager::Instance();
  input->PopCBtnStack(pushKey);
  input->PopActionStack(pushKey);
  input->PopActionUpStack(pushKey);
}

// ---- ESCBtn

void ESCBtn::OnEnable() {
  if (KeyBoard) KeyBoard->SetEnabled(false);
  PushAction();
}

void ESCBtn::PushAction() {
  if (!pushKey_.empty() || !object->ActiveInHierarchy()) return;
  static int64 pushes = 0;  // several screens have a button of this name
  // The number keeps layers apart: a button named "_back" that makes the third push gets
  // "btn_esc_back#3", and Pop removes just that one.
  pushKey_ = "btn_esc" + object->name + '#' + std::to_string(++pushes);
  CustomInputManager::Instance()->OnChange.Add(On<&ESCBtn::SetTips>(this));
  Push(pushKey_, On<&ESCBtn::Press>(this));
  SetTips();
}

void ESCBtn::PopActionBtn() {
  if (pushKey_.empty()) return;
  if (auto input = CustomInputManager::Instance()) input->OnChange.Remove(On<&ESCBtn::SetTips>(this));
  Pop(std::exchange(pushKey_, ""));
}

// While the mouse is free, the key has closed what lies on top before (ScreenKeys).
void ESCBtn::Press() {
  if (Input::cursorLocked && !CustomInputManager::Instance()->isInEscLock) EventListener::Of(object)->onClick(object);
}

void ESCBtn::SetTips() {
  if (!KeyBoard) return;
  KeyBoard->spriteName = CustomInputManager::Instance()->KeyCap(InputEventId::Menu);
  KeyBoard->SetEnabled(!KeyBoard->spriteName.empty());
}

void ESCBtn::Fields(FieldList& f) { f("KeyBoard", KeyBoard, Optional); }

// ---- ExitPcPanel

static constexpr const char* kExitPanel = "firstPanel_Exitpanel";

// The press that has opened the menu is over by then.
Routine ExitPcPanel::PushAction() {
  AWAIT(RealSeconds(0.3f));
  isInPush = true;
  Push(kExitPanel, On<&ExitPcPanel::Resume>(this));
}

void ExitPcPanel::PopActionBtn() {
  // If the menu is hidden within the 0.3 seconds, stopping the routine prevents a late push, and
  // the flag, still false, skips Pop.
  StopRoutine(pushing_);
  if (std::exchange(isInPush, false)) Pop(kExitPanel);
}

void ExitPcPanel::Resume() { EventListener::Of(btn_resume)->onClick(btn_resume); }

void ExitPcPanel::Fields(FieldList& f) { f("btn_resume", btn_resume); }
