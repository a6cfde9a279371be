/*
 * Holds the widgets of InstanceResultScreen, with one view for a win, one for a defeat and the
 * reward panel that follows either. The screen turns the views on and off. The view of a defeat
 * has behaviour of its own: each time it is enabled, it chooses its advice and its buttons anew.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/chapters/results/InstanceRewardPanel.h"
#include "ui/UIControlBase.h"

class InstanceSuccessResultControl final : public UIControlBase {
 public:
  Handle<SceneObject> GameFinish;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("GameFinish", GameFinish);
  }
};

class InstanceFailedResultControl final : public UIControlBase {
 public:
  Handle<Label> lbTip;
  Handle<Widget> uiBeStrong;  // advice, fades in
  Handle<SceneObject> titleTrans;
  // OnEnable takes the first as soon as one button is open to the hero, the second if there is
  // none.
  Vector3 titlePosNormal, titlePosNotBtn;  // without buttons below it
  Handle<Grid> btnGrid;
  Handle<SceneObject> btnSoulCore, btnSkill, btnEquip;

  void BindControls() override;
  void OnEnable() override;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbTip", lbTip)("uiBeStrong", uiBeStrong)("titleTrans", titleTrans)("titlePosNormal", titlePosNormal);
    f("titlePosNotBtn", titlePosNotBtn)("btnGrid", btnGrid)("btnSoulCore", btnSoulCore)("btnSkill", btnSkill);
    f("btnEquip", btnEquip);
  }

 private:
  void OnClickSoulCore();
  void OnClickSkill();
  void OnClickEquip();
  // Waits for delay, then raises the alpha evenly over time, both in seconds. With time 2 and
  // delay 1 the widget is half visible after two seconds and full after three.
  static Routine DisplayGradualy(Handle<Widget> ui, float time, float delay);
};

class InstanceResultScreenControl final : public UIControlBase {
 public:
  Handle<InstanceFailedResultControl> failedResultControl;
  Handle<InstanceSuccessResultControl> successResultControl;
  Handle<Label> curPowerText, curPower;
  Handle<InstanceRewardPanel> rewardPanel;
  Handle<SceneObject> goNetWaitingMask;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("failedResultControl", failedResultControl)("successResultControl", successResultControl);
    f("curPowerText", curPowerText)("curPower", curPower)("rewardPanel", rewardPanel);
    f("goNetWaitingMask", goNetWaitingMask);
  }
};
