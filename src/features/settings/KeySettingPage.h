#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"
#include "lang/Pointers.h"

class Label;
class Sprite;
class SystemSettingV2ButtonSetting;
enum class InputEventId : int32;
enum class TriggerState : int32;
struct CustomInputItem;

// A key of the picture, and what it does.
class SystemSettingV2BtnItem final : public Component {
 public:
  Handle<SystemSettingV2ButtonSetting> ssvbs;  // its page
  Handle<Label> IbFunction;
  Handle<Sprite> spCanSelectIcon;
  int32 keyCode = 0;      // as the engine numbers keys
  bool isHandle = false;  // it belongs to the gamepad
  bool canSelect = true;
  InputEventId act;
  Shared<CustomInputItem> customInputItem;  // absent: it does nothing

  SystemSettingV2BtnItem() { ClearInfo(); }
  void ClearInfo();
  void SetKey(Shared<CustomInputItem> newCustomInputItem);
  void SetNearestBtn(bool isNearest);  // a dragged key would go there

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void OnClickBtn();
  void OnPressBtn(Handle<SceneObject> go, bool bPress);
};

// Pictures of a keyboard and of a gamepad with a mouse. What a key does is dragged onto another one: the two change
// places.
class SystemSettingV2ButtonSetting final : public Component {
 public:
  Handle<SceneObject> btnReset, btnMaincityToggle, btnFightingToggle;
  std::vector<Handle<SystemSettingV2BtnItem>> keyBtnArray;  // by the values of KeyBoardBtn
  std::vector<Handle<SystemSettingV2BtnItem>> handleArray;  // the same from KeyBoardBtn::A on
  Handle<SceneObject> btnPressCopy, handlePressCopy;        // follow the pointer
  Handle<Label> btnPressKeycodeLb, btnPressFuncLb, handlePressFuncLb;
  Handle<Sprite> handlePressSp;

  void Hold(Handle<SystemSettingV2BtnItem> slot);
  void LetGo();

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  std::vector<Handle<SystemSettingV2BtnItem>> Slots() const;  // of both pictures
  Shared<CustomInputItem> ShownOn(int32 keyCode, TriggerState state) const;
  void ShowState(TriggerState triggerState);
  void ResetAllBtn();
  void SaveBtn();
  void Exchange(int32 key, int32 other);
  void Follow();  // the pointer
  void FindNearest();
  Handle<SceneObject> Copy() const;

  TriggerState toggleSelect;
  std::vector<Shared<CustomInputItem>> customInputItems;
  Handle<SystemSettingV2BtnItem> curPress, nearestBtn;
  float curFindNearestBtnCD = 0;  // s
};
