#include "features/settings/KeySettingPage.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/input/Input.h"
#include "engine/input/KeyCaps.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Widgets.h"
#include "features/settings/KeyBoardBtn.h"
#include "player/input/CustomInputManager.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

namespace {

constexpr Color handleBGWhite{1, 1, 1, 0.066f}, handleBGNearestWhite{1, 1, 1, 0.5f},
    handleBGGray{0.5f, 0.5f, 0.5f, 0.066f};

constexpr int32 kFullScreen = 292;  // F11 is the window's own, no binding names it

// The mouse is drawn beside the gamepad, but its buttons are keys.
bool IsOfGamepad(int32 keyCode) { return keyCode >= Keys::Gamepad; }
int32& KeyOf(CustomInputItem& item, int32 keyCode) { return IsOfGamepad(keyCode) ? item.CKeyGamePad : item.CKey; }

}  // namespace

// ---- A key

void SystemSettingV2BtnItem::Fields(FieldList& f) {
  f("IbFunction", IbFunction)("spCanSelectIcon", spCanSelectIcon)("keyCode", keyCode)("isHandle", isHandle, Optional);
}

void SystemSettingV2BtnItem::Awake() {
  if (auto printed = keyCaps.find(keyCode); printed != keyCaps.end())
    object->GetBelow<Label>()->SetText(printed->second);
  BindClick(this, On<&SystemSettingV2BtnItem::OnClickBtn>(this));
  BindPress(this, On<&SystemSettingV2BtnItem::OnPressBtn>(this));
}

void SystemSettingV2BtnItem::ClearInfo() {
  act = InputEventId::None;
  customInputItem = nullptr;
  canSelect = true;
}

void SystemSettingV2BtnItem::SetKey(Shared<CustomInputItem> newCustomInputItem) {
  customInputItem = newCustomInputItem;
  act = newCustomInputItem ? static_cast<InputEventId>(newCustomInputItem->Id) : InputEventId::None;
  std::string text = newCustomInputItem ? GetUIText(newCustomInputItem->Key) : "";
  if (isHandle) text = GetUIText("uiColon") + (newCustomInputItem ? text : GetUIText("暂未设置"));
  IbFunction->SetText(text);
}

void SystemSettingV2BtnItem::SetNearestBtn(bool isNearest) {
  if (isHandle)
    spCanSelectIcon->color = isNearest ? handleBGNearestWhite : handleBGWhite;
  else
    spCanSelectIcon->spriteName = isNearest ? "pic_JianPan_TuQi_XuanZhong" : "pic_JianPan_TuQi";
}

void SystemSettingV2BtnItem::OnClickBtn() {
  if (customInputItem && !canSelect) Tip("固定按键,无法更换");
}
void SystemSettingV2BtnItem::OnPressBtn(Handle<SceneObject>, bool bPress) {
  if (!bPress)
    ssvbs->LetGo();
  else if (customInputItem && canSelect)
    ssvbs->Hold(this);
}

// ---- The page

void SystemSettingV2ButtonSetting::Fields(FieldList& f) {
  f("btnReset", btnReset)("btnMaincityToggle", btnMaincityToggle)("btnFightingToggle", btnFightingToggle);
  f("keyBtnArray", keyBtnArray)("handleArray", handleArray)("btnPressCopy", btnPressCopy);
  f("handlePressCopy", handlePressCopy)("btnPressKeycodeLb", btnPressKeycodeLb)("btnPressFuncLb", btnPressFuncLb);
  f("handlePressFuncLb", handlePressFuncLb)("handlePressSp", handlePressSp);
}

std::vector<Handle<SystemSettingV2BtnItem>> SystemSettingV2ButtonSetting::Slots() const {
  std::vector<Handle<SystemSettingV2BtnItem>> slots;
  for (auto* picture : {&keyBtnArray, &handleArray})
    std::ranges::copy_if(*picture, std::back_inserter(slots), [](auto& slot) { return static_cast<bool>(slot); });
  return slots;
}

void SystemSettingV2ButtonSetting::Awake() {
  BindClick(btnReset, On<&SystemSettingV2ButtonSetting::ResetAllBtn>(this));
  auto tab = [this](Handle<SceneObject> button, TriggerState state) {
    BindClick(button, {this, [this, state] { ShowState(state); }});
  };
  tab(btnMaincityToggle, TriggerState::InCity);
  tab(btnFightingToggle, TriggerState::InBattle);
  for (auto& slot : Slots()) slot->ssvbs = this;
  auto input = CustomInputManager::Instance();
  input->InitSelf();
  customInputItems = CustomInputManager::GetCustomInputList();
  toggleSelect = TriggerState::InCity;
}
// In the language of now.
void SystemSettingV2ButtonSetting::OnEnable() { ShowState(toggleSelect); }

void SystemSettingV2ButtonSetting::ResetAllBtn() {
  auto input = CustomInputManager::Instance();
  input->RestoreSettingsInputs();
  input->InitSelf();
  customInputItems = CustomInputManager::GetCustomInputList();
  ShowState(toggleSelect);
  Tip("uiKeysAreUsual");
}

void SystemSettingV2ButtonSetting::SaveBtn() { CustomInputManager::Instance()->SaveCustomInputList(customInputItems); }

// Of two functions on one key the later one shows, but none that is fixed hides one that can be moved. The choice over
// a beaten boss has its keys to itself while it shows: they are free for others.
Shared<CustomInputItem> SystemSettingV2ButtonSetting::ShownOn(int32 keyCode, TriggerState state) const {
  static constexpr int32 kOfChoice[] = {static_cast<int32>(InputEventId::UISacr),
                                        static_cast<int32>(InputEventId::UISavi)};
  const auto itemOf = [this](InputEventId id) {
    return *std::ranges::find(customInputItems, static_cast<int32>(id), &CustomInputItem::Id);
  };
  // A gamepad's A and B belong to the city's pages: they confirm and lead back, whatever else is on them.
  if (state == TriggerState::InCity && (keyCode == Keys::Gamepad || keyCode == Keys::Gamepad + 1))
    return itemOf(keyCode == Keys::Gamepad ? InputEventId::Submit : InputEventId::Menu);
  Shared<CustomInputItem> shown;
  for (auto& item : customInputItems) {
    if (keyCode == 0 || KeyOf(*item, keyCode) != keyCode || !item->IsFor(state) || Has(kOfChoice, item->Id)) continue;
    if (state == TriggerState::InCity && item->Id == static_cast<int32>(InputEventId::ItemPick)) continue;
    const bool isMouse = item->Id == static_cast<int32>(InputEventId::ShowMouse);
    if (isMouse && IsOfGamepad(keyCode) && state == TriggerState::InBattle) continue;  // another button shows it there
    if (item->Modifiable || !shown || !shown->Modifiable) shown = item;
  }
  // Enter confirms, too: beside people and the book nothing else on it would come.
  if (!shown && state == TriggerState::InCity && keyCode == Keys::Return) return itemOf(InputEventId::Submit);
  return shown;
}

void SystemSettingV2ButtonSetting::ShowState(TriggerState triggerState) {
  toggleSelect = triggerState;
  SaveBtn();
  for (auto& slot : Slots()) {
    const auto item = ShownOn(slot->keyCode, triggerState);
    const bool isMouse = slot->isHandle && !IsOfGamepad(slot->keyCode);
    slot->canSelect =
        !item || (item->Modifiable && !(isMouse && triggerState == TriggerState::InCity));  // there it clicks
    slot->SetKey(item);
    if (slot->keyCode == kFullScreen && !slot->customInputItem) {
      slot->canSelect = false;
      slot->IbFunction->SetText(GetUIText("uiKeyFullScreen"));
    }
    if (slot->isHandle)
      slot->spCanSelectIcon->color = slot->canSelect ? handleBGWhite : handleBGGray;
    else
      Show(slot->spCanSelectIcon, slot->canSelect);
  }
}

// ---- Dragging

Handle<SceneObject> SystemSettingV2ButtonSetting::Copy() const {
  return curPress->isHandle ? handlePressCopy : btnPressCopy;
}

void SystemSettingV2ButtonSetting::Hold(Handle<SystemSettingV2BtnItem> slot) {
  curPress = slot;
  Show(Copy(), true);
  if (slot->isHandle) {
    auto icon = slot->object->Find("icon");
    if (auto sprite = icon ? icon->Get<Sprite>() : nullptr) handlePressSp->spriteName = sprite->spriteName;
    handlePressFuncLb->SetText(slot->IbFunction->Text());
  } else {
    btnPressKeycodeLb->SetText(slot->object->GetBelow<Label>()->Text());
    btnPressFuncLb->SetText(slot->IbFunction->Text());
  }
}

void SystemSettingV2ButtonSetting::LetGo() {
  if (!curPress) return;
  Follow();
  FindNearest();
  if (nearestBtn) {
    if (nearestBtn != curPress) Exchange(curPress->keyCode, nearestBtn->keyCode);
    nearestBtn->SetNearestBtn(false);
  }
  Show(Copy(), false);
  curPress = nearestBtn = nullptr;
}

// Some functions count in the city and in fights: what lies on the two keys there changes places with them, so that
// none is lost.
void SystemSettingV2ButtonSetting::Exchange(int32 key, int32 other) {
  const TriggerState elsewhere = toggleSelect == TriggerState::InCity ? TriggerState::InBattle : TriggerState::InCity;
  std::vector onKey = {ShownOn(key, toggleSelect)}, onOther = {ShownOn(other, toggleSelect)};
  const auto first = ShownOn(key, elsewhere), second = ShownOn(other, elsewhere);
  if (first == onKey[0] || (second && second == onOther[0])) {
    if ((first && !first->Modifiable) || (second && !second->Modifiable)) return Refuse("固定按键,无法更换");
    onKey.push_back(first);
    onOther.push_back(second);
  }
  // Heal always stays on the gamepad's button for picking up: who came there instead would heal with each blow.
  const int32 heal = CustomInputManager::Instance()->GetCustomInputByEventId(InputEventId::SkillXP)->CKeyGamePad;
  const auto isOfFight = [](auto& item) {
    return item && item->IsFor(TriggerState::InBattle) && item->Id != static_cast<int32>(InputEventId::ItemPick);
  };
  if ((key == heal || other == heal) && std::ranges::any_of(key == heal ? onOther : onKey, isOfFight))
    return Refuse("固定按键,无法更换");
  for (auto& item : onKey)
    if (item) KeyOf(*item, key) = other;
  for (auto& item : onOther)
    if (item) KeyOf(*item, key) = key;
  ShowState(toggleSelect);
}

void SystemSettingV2ButtonSetting::Follow() {
  auto uiCamera = EventCamera::Current();
  const Vector2 pointer = Input::MousePosition();
  if (uiCamera) Copy()->SetPosition(uiCamera->ScreenToWorldPoint({pointer.x, pointer.y, 0}));
}

void SystemSettingV2ButtonSetting::Update() {
  constexpr float findNearestBtnCD = 0.3f;
  if (!curPress) return;
  Follow();
  if (curFindNearestBtnCD < 0) {
    curFindNearestBtnCD = findNearestBtnCD;
    FindNearest();
  } else {
    curFindNearestBtnCD -= Time::deltaTime;
  }
}

void SystemSettingV2ButtonSetting::FindNearest() {
  // Beside all keys it has been given up. Some are wider than others: how far it is to their edge counts.
  constexpr float kReach = 30;
  const Vector3 from = Copy()->Position();
  float least = kReach * object->TransformVector(Vector3::right).Length();
  Handle<SystemSettingV2BtnItem> found;
  for (auto& slot : Slots()) {
    if (slot->keyCode == 0) continue;  // the first place stands for no key
    const Bounds area = slot->Get<Collider>()->WorldBounds();
    const Vector2 beyond{std::abs(from.x - area.center.x) - area.extents.x,
                         std::abs(from.y - area.center.y) - area.extents.y};
    const float distance = Vector2{std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f)}.Length();
    if (distance < least) {
      least = distance;
      found = slot;
    }
  }
  // On a fixed key, or one of the other device, it changes nothing, not even its neighbour. In the city the mouse
  // clicks.
  if (found) {
    const bool isOther = IsOfGamepad(found->keyCode) != IsOfGamepad(curPress->keyCode);
    const bool isMouse = found->isHandle && !IsOfGamepad(found->keyCode);
    if (!found->canSelect || isOther || (isMouse && toggleSelect == TriggerState::InCity)) found = nullptr;
  }
  if (nearestBtn) nearestBtn->SetNearestBtn(false);
  nearestBtn = found;
  if (found) found->SetNearestBtn(true);
}
