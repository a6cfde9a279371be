#pragma once
#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "ui/Holds.h"

class Animation;
class Animator;
enum class MsgConst : int32;

void LeadToCamp(bool leads);  // the hero, whatever the player does

// A camp's building in the level where a role chooses, with the circle in which the hero joins it.
class CampSelectPoint final : public Component {
 public:
  using Created = Action<Handle<CampSelectPoint>>;
  static void CreateCampSelectPoint(Ptr<Data::CampInfo> row, Created created);  // where the level wants it
  static void CreateCampSelectPoint(int32 camp, Vector3 position, Quaternion rotation, Handle<SceneObject> circlePlace,
                                    Created created);

  int32 Camp() const { return camp_; }
  Handle<SceneObject> goCampBuilding, goCampCircle;
  Held<LeadToCamp> leads;
  void StartCampSelecting();
  void CampPointFadeOut(float time);  // it sinks into the ground

  Handle<Animation> animCampCircle;
  Handle<Animator> animCampHand;  // moves once it has been chosen
  Handle<SceneObject> goCampEff;
  float height = 1;  // m
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void InitCampPoint(int32 camp);
  void SetCircleSelecting();
  void setCircleIdle(bool force);
  void OnBreak(const Message<MsgConst>& message);
  void OnFinish(const Message<MsgConst>& message);

  int32 camp_ = 0;
  float selectingTime = 3;  // s
  bool isSelecting = false;
  bool startFadeOut = false;
  float curFadeTime = 0, needFadeTime = 2;
  float moveSpeed = 0;  // m/s
};
