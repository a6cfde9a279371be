#include "ui/KeyPanels.h"

#include "engine/ui/Widgets.h"
#include "player/CustomInputManager.h"

namespace {

void Push(const std::string& name, const Map<InputEventId, Action<>>& actions) {
  auto input = CustomInputManager::Instance();
  input->PushAction(name, actions);
  input->PushActionUp(name, {});
  input->PushCBtn(name);
}
void Pop(const std::string& name) {
  auto input = CustomInputManager::Instance();
  input->PopCBtnStack(name);
  input->PopActionStack(name);
  input->PopActionUpStack(name);
}

constexpr const char* buttonKeys = "firstPanel_jiaohupanel";
constexpr const char* dialogKeys = "firstPanel_PopDialogPanelFunc";

}  // namespace

void JiaohuPcPanel::OnEnable() {
  CustomInputManager::Instance()->OnChange.Add(On<&JiaohuPcPanel::SetTips>(this));
  Push(buttonKeys, {{InputEventId::Submit, On<&JiaohuPcPanel::Press>(this)}});
  SetTips();
}
void JiaohuPcPanel::OnDisable() {
  CustomInputManager::Instance()->OnChange.Remove(On<&JiaohuPcPanel::SetTips>(this));
  Pop(buttonKeys);
}

void JiaohuPcPanel::Press() {
  if (auto events = object->Get<EventListener>()) events->onPress(object, true);
}
void JiaohuPcPanel::SetTips() {
  if (!KeyBoard) return;
  KeyBoard->spriteName = CustomInputManager::Instance()->KeyCap(InputEventId::Submit);
  KeyBoard->SetEnabled(!KeyBoard->spriteName.empty());
}
void JiaohuPcPanel::Fields(FieldList& f) { f("KeyBoard", KeyBoard, Optional); }

void PopDialogScreenFunc::OnEnable() { Push(dialogKeys, {}); }
void PopDialogScreenFunc::OnDisable() { Pop(dialogKeys); }
