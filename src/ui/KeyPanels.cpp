/*
 * Ties keys to the buttons of a panel for as long as it is enabled. Enabling such a panel pushes a
 * named layer onto the stacks of CustomInputManager, and disabling pops it under the same name.
 * The classes that show a key also listen to OnChange and draw its cap again whenever that fires.
 */
#include "ui/KeyPanels.h"

#include "core/ExUIEvent.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

// All three stacks get an entry, so PopKeys must follow with the same name. The entry for releases
// is empty: these layers act on presses alone.
void PushKeys(const std::string& name, const CustomInputManager::Actions& actions) {
  auto input = CustomInputManager::Instance();
  input->PushAction(name, actions);
  input->PushActionUp(name, {});
  input->PushCBtn(name);
}
void PopKeys(const std::string& name) {
  auto input = CustomInputManager::Instance();
  if (!input) return;  // the game ends
  input->PopCBtnStack(name);
  input->PopActionStack(name);
  input->PopActionUpStack(name);
}
void ShowKey(Handle<Sprite> sprite, InputEventId id) {
  if (!sprite) return;
  sprite->SetEnabled(true);
  sprite->spriteName = CustomInputManager::Instance()->KeyCap(id);
}

static constexpr const char* buttonKeys = "firstPanel_jiaohupanel";
static constexpr const char* npcKeys = "firstPanel_Npcpanel";
static constexpr const char* diceKeys = "firstPanel_Luckypanel";
static constexpr const char* dialogKeys = "firstPanel_PopDialogPanelFunc";

// Two events without a cap do not count as one key: both caps would be empty and thus equal, so
// that is ruled out first.
bool HaveOneKey(InputEventId one, InputEventId other) {
  const auto input = CustomInputManager::Instance();
  const std::string cap = input->KeyCap(one);
  return !cap.empty() && cap == input->KeyCap(other);
}

void KeyCapSprite::OnEnable() {
  CustomInputManager::Instance()->OnChange.Add(On<&KeyCapSprite::ShowCap>(this));
  // The cap may have changed while nobody listened, so it is drawn at once.
  ShowCap();
}
void KeyCapSprite::OnDisable() {
  if (auto input = CustomInputManager::Instance()) input->OnChange.Remove(On<&KeyCapSprite::ShowCap>(this));
}
void KeyCapSprite::ShowCap() {
  auto sprite = Get<Sprite>();
  // A padEvent of 0 means there is no separate one: with event 7 and padEvent 0, a gamepad shows
  // the cap of 7, too.
  const bool isForPad = padEvent && CustomInputManager::Instance()->IsGamePadInput();
  ShowKey(sprite, static_cast<InputEventId>(isForPad ? padEvent : event));
  // ShowKey has just enabled the sprite, so this must come after it to hide an empty cap.
  sprite->SetEnabled(!sprite->spriteName.empty());
}

void JiaohuPcPanel::OnEnable() {
  CustomInputManager::Instance()->OnChange.Add(On<&JiaohuPcPanel::SetTips>(this));
  PushKeys(buttonKeys, {{InputEventId::Submit, On<&JiaohuPcPanel::Press>(this)}});
  SetTips();
}
void JiaohuPcPanel::OnDisable() {
  CustomInputManager::Instance()->OnChange.Remove(On<&JiaohuPcPanel::SetTips>(this));
  PopKeys(buttonKeys);
}

void JiaohuPcPanel::Press() {
  if (auto events = object->Get<EventListener>()) events->onPress(object, true);
}
void JiaohuPcPanel::SetTips() { ShowKey(KeyBoard, InputEventId::Submit); }
void JiaohuPcPanel::Fields(FieldList& f) { f("KeyBoard", KeyBoard, Optional); }

void NpcDrawPcPanel::OnEnable() {
  CustomInputManager::Instance()->OnChange.Add(On<&NpcDrawPcPanel::SetTips>(this));
  const auto press = On<&NpcDrawPcPanel::Press>(this);
  PushKeys(npcKeys + object->name,  // a talk has two of them
           {{InputEventId::Submit, press}, {InputEventId::UISkip, press}, {InputEventId::Menu, press}});
  SetTips();
}
void NpcDrawPcPanel::OnDisable() {
  CustomInputManager::Instance()->OnChange.Remove(On<&NpcDrawPcPanel::SetTips>(this));
  // The object must keep its name while enabled, or this would not name the layer that was pushed.
  PopKeys(npcKeys + object->name);
}
void NpcDrawPcPanel::Press() {
  // In frame 120 the first event swaps 120 in for an older number and clicks; a second one in that
  // frame gets 120 back and does nothing.
  if (std::exchange(pressed_, Time::frameCount) != Time::frameCount) ExecuteClickEvents(object);
}
void NpcDrawPcPanel::SetTips() { ShowKey(KeyBoard1, InputEventId::Submit); }
void NpcDrawPcPanel::Fields(FieldList& f) { f("KeyBoard1", KeyBoard1, Optional); }

void LuckyDrawPcPanel::OnEnable() {
  CustomInputManager::Instance()->OnChange.Add(On<&LuckyDrawPcPanel::SetTips>(this));
  auto take = [this] { ExecuteClickEvents(BtnReward); };
  // Enter is another key for it, but means what is golden. So do all where nothing else can be pressed.
  auto submit = [this, take] {
    Input::GetKeyDown(Keys::Return) || !BtnRefresh->ActiveInHierarchy() ? take() : ExecuteClickEvents(BtnRefresh);
  };
  auto openMenu = [] {
    // The fight panel is looked up at the press, since it may not be open.
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->OpenExitUI();
  };
  PushKeys(diceKeys, {{InputEventId::ItemPick, Action<>(this, take)},
                      {InputEventId::Submit, Action<>(this, submit)},
                      {InputEventId::BattleMenu, Action<>(this, openMenu)}});
  SetTips();
}
void LuckyDrawPcPanel::OnDisable() {
  CustomInputManager::Instance()->OnChange.Remove(On<&LuckyDrawPcPanel::SetTips>(this));
  PopKeys(diceKeys);
}
void LuckyDrawPcPanel::SetTips() {
  ShowKey(KeyBoard1, InputEventId::Submit);
  ShowKey(KeyBoard2, InputEventId::ItemPick);
}
void LuckyDrawPcPanel::Fields(FieldList& f) {
  f("KeyBoard1", KeyBoard1, Optional)("KeyBoard2", KeyBoard2, Optional)("BtnReward", BtnReward);
  f("BtnRefresh", BtnRefresh);
}

// A layer without actions is enough to cover the keys of those below.
void PopDialogScreenFunc::OnEnable() { PushKeys(dialogKeys, {}); }
void PopDialogScreenFunc::OnDisable() { PopKeys(dialogKeys); }
