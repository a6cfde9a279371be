#pragma once
#include "engine/scene/Routine.h"
#include "ui/ScreenBase.h"

class ElementResistView;
class EnduranceView;
class SceneObject;

// The combat panel: joystick, skills, gauges.
class FightUICommonPanel : public ScreenBase {
 public:
  static inline bool EnableHPLock = false;  // health that would fall below 0 is full again
  static inline bool EnableAIStop = false;  // new monsters stand still

  // What a click on the camera button does next.
  enum class CameraSetTodo : int32 { None, LockToFree, FreeToLock, LockToReset, ChangeLock };
  CameraSetTodo cameraSetTodo{};
  void OnClickCameraSet(Handle<SceneObject> button) { NOT_SHOWN; }
  void EnableCameraButton(bool isEnabled) { NOT_SHOWN; }

  int32 ThisGroupId = 0;  // of weapons in hand

  Handle<EnduranceView> RoleEnduranceView;       // the hero's
  Handle<EnduranceView> RoleEnduranceOtherView;  // the opponent's

  Routine CheckBossMove() {  // watches it during its fight
    NOT_SHOWN;
    co_return;
  }
  void HandleSkillLinkCD(int32 group, float cd, float percent) { NOT_SHOWN; }
  float GetMaxBSCD() const { return 5; }               // s until the next transformation
  void SetNormal2BSCDTimer(float less) { NOT_BUILT; }  // s
  void ShowAfterFinalSkill() { NOT_SHOWN; }            // the widgets that it had hidden, in duels too
  void ShowGreen() { NOT_SHOWN; }                      // there is no endurance left
  bool ChangeNextLinkSkill() { NOT_BUILT; }  // the next skill of the chain becomes the hero's, if it may be used
  void SwitchLinkSkill(int32 group, int32 nextSkill, int32 nextPos) { NOT_SHOWN; }
  void ChangeBreakIcon(int32 skillId) { NOT_SHOWN; }
  void SetSkillCombo(int32 hitsLeft) { NOT_SHOWN; }                                   // of a double hit
  void SetSikllComboCD(float share) { NOT_SHOWN; }                                    // of its window that has passed
  void ChangeViewListValue(Handle<ElementResistView> view, bool show) { NOT_SHOWN; }  // of the hero
  void StateChange() { NOT_SHOWN; }              // to the gauges of the rage form and back
  void SwitchNormal(int32 state) { NOT_SHOWN; }  // out of every other mode
  void LoadRole3killIcon(bool isKill) { NOT_SHOWN; }
  void RefreshSkilllinkInfo() { NOT_SHOWN; }
  void showSickleNextBtn() { NOT_SHOWN; }
  void UpdateTreasureCount() { NOT_SHOWN; }
};
