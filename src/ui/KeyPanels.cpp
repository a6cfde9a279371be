#include "ui/KeyPanels.h"

#include "core/ExUIEvent.h"
#include "engine/ui/Widgets.h"
#include "player/input/CustomInputManager.h"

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
constexpr const char* npcKeys = "firstPanel_Npcpanel";
constexpr const char* dialogKeys = "firstPanel_PopDialogPanelFunc";

void ShowSubmitKey(Handle<Sprite> sprite) {
  if (!sprite) return;
  sprite->SetEnabled(true);
  sprite->spriteName = CustomInputManager::Instance()->KeyCap(InputEventId::Submit);
}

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
void JiaohuPcPanel::SetTips() { ShowSubmitKey(KeyBoard); }
void JiaohuPcPanel::Fields(FieldList& f) { f("KeyBoard", KeyBoard, Optional); }

void NpcDrawPcPanel::OnEnable() {
  CustomInputManager::Instance()->OnChange.Add(On<&NpcDrawPcPanel::SetTips>(this));
  Push(npcKeys, {{InputEventId::Submit, Action<>(this, [this] { ExecuteClickEvents(object); })}});
  SetTips();
}
void NpcDrawPcPanel::OnDisable() {
  CustomInputManager::Instance()->OnChange.Remove(On<&NpcDrawPcPanel::SetTips>(this));
  Pop(npcKeys);
}
void NpcDrawPcPanel::SetTips() { ShowSubmitKey(KeyBoard1); }
void NpcDrawPcPanel::Fields(FieldList& f) { f("KeyBoard1", KeyBoard1, Optional); }

void PopDialogScreenFunc::OnEnable() { Push(dialogKeys, {}); }
void PopDialogScreenFunc::OnDisable() { Pop(dialogKeys); }
