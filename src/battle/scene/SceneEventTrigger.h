#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "engine/scene/Routine.h"

enum class GameAppState : int32;

// A place in the city at which the hero can do something, or by which he leaves. Its object's name says what: one of
// the names in the source, or the id of an NPC's function.
class SceneEventTrigger final : public Component {
 public:
  static inline bool enterTreeArea = false;  // the hero stands at one

  // Out of a template; "null": only the place.
  static void CreateSceneEventTrigger(const std::string& path, Handle<SceneObject> anchor, Vector3 size,
                                      const std::string& name);
  static void onInteractEvent();                  // chooses a level
  static Handle<SceneEventTrigger> DoorOfHall();  // of the guild: only in the city
  void GoToHall();
  Routine OnClickPlayTimeLine();  // the same, after the book has opened

  void Start() override;
  void OnTriggerEnter(Handle<Collider> other) override;
  void OnTriggerStay(Handle<Collider> other) override;
  void OnTriggerExit(Handle<Collider> other) override;
  void OnDestroy() override { enterTreeArea = false; }  // he has left the scene from here

 private:
  void Offer(bool show);
  bool CanOffer() const;
  void OpenGoldBox();
  void OpenModes();
  void OpenBook();
  void OpenDrama();
  Routine OnClickPlayDrama();
  void OnClickPassFun();
  void OnClickFashionFun();
  void OnClickHookRewardFunc();
  void OnClickBtnNpcFun();
  void LeaveFor(int32 level, GameAppState state);
};
