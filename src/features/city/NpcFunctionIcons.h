#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "ui/UIControlBase.h"

class Grid;
class Label;
class UIFunctionIconControl;
class UnitNpcInfo;

class NpcFunctionIconsControl final : public UIControlBase {
 public:
  Handle<Label> lbl_name, lbl_title;
  Handle<Grid> gr_functions;
  Handle<UIFunctionIconControl> icon;  // to copy from
  Handle<Label> call;                  // the same
  void Fields(FieldList& f) override;
};

// Name, title and icon over an NPC's head. They show while the hero is near, and so does its button in the city's
// screen.
class NpcFunctionIcons final : public Component {
 public:
  void Init(UnitNpcInfo& npc, Action<> interact);
  Handle<UnitNpcInfo> GetNpcInfo() const { return npc_; }
  void RefreshTexts();                                 // in another language
  void Call(const std::string& words, float seconds);  // heard from afar
  void UpdateNpcFun();                                 // the button, anew
  void SwitchOff();

  void Start() override;
  void Update() override;
  void OnDisable() override;  // words end with who says them
  void OnDestroy() override;

 private:
  void AddEventIcon();
  bool IsNear() const;
  bool IsNext() const;
  void SetShown(bool show);
  void UnlockChapter();

  Handle<UnitNpcInfo> npc_;
  Action<> interact_;
  Handle<NpcFunctionIconsControl> control_;  // of the copy over this head
  Handle<SceneObject> call_;
};
