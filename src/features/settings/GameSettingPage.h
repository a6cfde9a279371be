#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

class Grid;
class Label;
class SetLabelLanguage;
class Sprite;
class SystemSettingV2GameSetting;
class Widget;
enum class LanguageType : int32;

void SwitchWordsLanguage(LanguageType words);  // at once, and all open screens hear of it

// One setting as a row of buttons. A button's place is its value.
class SystemSettingV2GraphicChoiceItem final : public Component {
 public:
  Handle<SystemSettingV2GameSetting> ssvgs;  // the page whose levels it belongs to, if any
  Handle<SetLabelLanguage> lbItemName;
  std::vector<Handle<SetLabelLanguage>> lbLevel;
  std::vector<Handle<SceneObject>> btns, btnSelectSprites;
  Action<> OnValueChange;

  void Init(const std::string& itemName, const std::vector<std::string>& levelSet, int32 defaultSelect);
  void SetSelect(int32 level);  // there is no such button: nothing happens
  int32 GetCurSelect() const { return curSelect; }

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void ClickBtn(int32 level);
  void ShowSelect(int32 level);
  int32 curSelect = 0;
};

// The same with an arrow to each side.
class SystemSettingV2GraphicItem final : public Component {
 public:
  Handle<SystemSettingV2GameSetting> ssvgs;
  Handle<SetLabelLanguage> lbItemName, lbLevel;
  Handle<Sprite> leftBtn, rightBtn, BG;
  Action<> OnValueChange;

  void Init(const std::string& itemName, const std::vector<std::string>& levels, int32 defaultSelect);
  void SetSelect(int32 level);
  int32 GetCurSelect() const { return curSelect; }
  void OnSelectValueChange();

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  void Step(int32 by);
  void SetArrowColor();
  std::vector<std::string> levelSet;
  bool selected = true;
  int32 curSelect = 0;
};

// Graphics and language: four levels with all that goes with them, and a row for each setting; and how the player gets
// on with others. What he changes counts at once.
class SystemSettingV2GameSetting final : public Component {
 public:
  Handle<Grid> itemGrid;
  Handle<SystemSettingV2GraphicChoiceItem> twoChoicePF, threeChoicePF, fourChoicePF;
  Handle<SceneObject> GeneratlSetting, customerTick, soundSettingForPhone;
  Handle<Widget> splitLine;
  std::vector<Handle<SceneObject>> recommandSelectList;  // the four levels
  Handle<SceneObject> recommandTip, recommandSelectBox;
  Handle<Sprite> spRecommandTip;
  Handle<SceneObject> customerTickSelected, customerTickNotSelected;

  void UseCustomerTick(bool use);  // marks "custom": the settings are those of none of the four levels
  void MarkCustom();               // marks it, and remembers that on this device

  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  Handle<SystemSettingV2GraphicChoiceItem> AddRow(const std::string& title, const std::vector<std::string>& labels);
  Handle<SystemSettingV2GraphicChoiceItem> AddSwitch(const std::string& title, bool isOn, Action<bool> set);
  void AddOthers();
  void onClickRecommand(Handle<SceneObject> go);
  void SetGraphLevel(int32 level, bool onlyUI);
  void SetGraphSelectedBox(int32 level);
  void SetGraphRecommandTip(int32 level);
  void RefreshGraphSetting();
  void ShowWarningText();
  void SetLanguage();

  std::vector<Handle<SystemSettingV2GraphicChoiceItem>> rows;
  Handle<SystemSettingV2GraphicChoiceItem> languageTypeScript, fullScreen_;
  bool wasFullScreen_ = false;
  int32 recommandLevel = 1;  // 1 to 4
  int32 recommandLastSelect = -1;
  bool showWarningOnce = false;
};
