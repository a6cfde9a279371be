#include "story/CameraDragResetPanel.h"

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/input/Input.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Sprite.h"
#include "player/input/CustomInputManager.h"
#include "story/CameraDragCtrl.h"

// What may change whether there is something to turn, or to turn back.
static constexpr MsgConst kChanges[] = {MsgConst::Msg_EnableCameraDrag, MsgConst::Msg_UnableCameraDrag,
                                        MsgConst::Msg_CameraDragStart, MsgConst::Msg_CameraDragNone};

void CameraDragResetPanel::Fields(FieldList& f) { f("btnCameraReset", btnCameraReset, Optional); }

void CameraDragResetPanel::Awake() {
  for (auto change : kChanges) MessageDispatcher<MsgConst>::AddListener(change, On<&CameraDragResetPanel::Fresh>(this));
  EventCamera::BeforePress().Add(On<&CameraDragResetPanel::LeaveRoom>(this));
  if (!btnCameraReset) return;
  btnCameraReset->color = Color::black;
  EventListener::Of(btnCameraReset->object)->onClick.Set(On<&CameraDragResetPanel::OnClickCameraReset>(this));
}

void CameraDragResetPanel::OnDestroy() {
  EventCamera::BeforePress().Remove(On<&CameraDragResetPanel::LeaveRoom>(this));
}

// The first finger after mouse or keys finds the stick.
void CameraDragResetPanel::LeaveRoom() {
  Update();
  if (auto widget = Get<Widget>()) widget->UpdateAnchors();
}

// A pointer turns it from anywhere; at the left, fingers lead the hero.
void CameraDragResetPanel::Update() {
  constexpr float kStick = 0.4f;  // of the display, as Joystick has it
  const bool isTouched = Input::TouchCount() > 0 || CustomInputManager::Instance()->IsTouchInput();
  const bool isPointed = !Input::cursorLocked && !isTouched;
  if (auto widget = Get<Widget>(); widget && widget->leftAnchor.target)
    widget->leftAnchor.relative = isPointed ? 0 : kStick;
}

bool CameraDragResetPanel::OnDrag(Vector2 delta) {
  CameraDragCtrl::Instance()->OnPanelDrag(delta);
  return true;
}
void CameraDragResetPanel::OnDragStart() { CameraDragCtrl::Instance()->OnPanelDragStart(); }
void CameraDragResetPanel::OnDragEnd() { CameraDragCtrl::Instance()->OnPanelDragEnd(); }

void CameraDragResetPanel::OnClickCameraReset() {
  if (canReset_) CameraDragCtrl::Instance()->OnClickReset();
}

void CameraDragResetPanel::Fresh() {
  auto drags = CameraDragCtrl::Instance();
  object->SetActive(drags->CanDrag());
  if (!drags->CanDrag() || !btnCameraReset) return;
  const auto state = drags->CanReset();
  if (state == DragCameraResetState::NoShow) return;  // it stays as it was
  canReset_ = state == DragCameraResetState::CanReset;
  btnCameraReset->color = canReset_ ? Color::white : Color::gray;
}
