#pragma once
#include "core/Singletons.h"
#include "engine/scene/Routine.h"
#include "player/BoneCamera.h"
#include "player/LedHero.h"
#include "ui/Holds.h"

class ActionQuickHitQTEEventData;
class ActionSeriesHitQTEEventData;
class ActionSliderQTEEventData;
class QTEScreenPanel;

enum class QTEIndex : int32 { SlideLeft, SlideRight, SlideUp, SlideDown };

// Runs the quick-time events of the hero: with a weakened monster, and prompts that actions open.
class QTEManager final : public BehaviorSingleton<QTEManager> {
 public:
  // ---- With a monster
  bool IsOffered() const { return _isInQTEArea; }             // a foe who reels beside the hero
  bool IsReaching() const { return reach_ && _isInQTEArea; }  // for him, once what he is busy with is over
  // Opens or closes the area around it, by how near the hero is.
  void CheckQTEArea(Handle<EntityBase> monster, Vector3 deltaPos, float radius, int32 fov);
  void Offer();  // the one that reels beside him
  void StartQTE();
  void FinishQTE();
  void ActionEnd();  // the latest prompt decides now
  // Of a monster that frees itself, while the hero may have to do with another; nullptr: of that one.
  void EnterNextHPStage(int32 percent, Handle<EntityMonsterNormal> freed);
  void resumeQTEHP(int32 hppercent, float delay, Handle<EntityMonsterNormal> freed);
  void LeaveWeak();

  // ---- Swipes. The hero hears how they end.
  void EnterSliderArea(float slowSpeed, QTEIndex direc);
  void ExitSliderArea();

  // ---- Prompts of actions; they end as failed when the action is left.
  void EnterActionQuickHitQTE(const ActionQuickHitQTEEventData& data);
  void EnterActionSeriesHitQTE(const ActionSeriesHitQTEEventData& data);
  void EnterActionSlierQTE(const ActionSliderQTEEventData& data);
  void ExitActionQuickHit();
  void ExitActionSeriesHit();
  void ExitActionSlider();

  // ---- The camera of an attack
  void StartActionCamera(Handle<EntityBase> entity);
  void FinshActionCamera();

  void LateUpdate() override;
  void OnDestroy() override;  // with the level

 private:
  void enterQTEArea();
  void exitQTEArea();
  Routine _exitQTEArea();
  void _MsgStartQTE();
  Routine _PRE_startQTE(bool isRiding);
  BoneCamera::SetUp CameraSetUp() const;

  void OnHandlerSliderSuccess() { EndSlider(true); }
  void OnHandlerSliderFail() { EndSlider(false); }
  void EndSlider(bool isSuccess);
  void enterAtionQTE(float slowSpeed);
  void exitActionQTE(bool isSuccess);
  void OnHandlerATionQTESuccess() { exitActionQTE(true); }
  void OnHandlerActionQTEFail() { exitActionQTE(false); }
  bool FailActionQTE();
  static void TellHero(bool isSuccess);

  bool _isInQTEArea = false, _isInSliderArea = false, _isInActionQTE = false;
  float _qteFOV = 45;
  Handle<EntityMonsterNormal> _monster;  // of the last check
  Handle<RoutineRun> reach_;
  Held<LeadHero> joystick_;
  Held<HideFight> display_;
  BoneCamera camera_;
};
