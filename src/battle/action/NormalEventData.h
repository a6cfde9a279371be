#pragma once
#include "Forward.h"
#include "battle/action/ActionEventDataBase.h"
#include "battle/action/EventNames.h"
#include "battle/action/FSMMessage.h"

class Collider;
struct BuffAreaItemData;

// Opens the player's input, step after step.
class ActionNormalEventData final : public ActionEventData<ActionNormalEventData> {
 public:
  EventNameType eventName{};
  std::string param;

 protected:
  void OnActive() override;
};

// A zone that pushes others away.
struct ReleEntityData {
  std::string ransformName;  // of a node of the model if it begins with "hero", otherwise of the scene
  Vector3 delPos;
  bool followParent = false;
  Data::Camp camp{};
  float duration = 0;  // s
  float releDis = 0;   // so far, in releTime seconds
  float releTime = 0;
  float releArea = 0;  // radius
};

// Does something once, and may undo it when the action is left.
class ActionNormalOneEventData final : public ActionEventData<ActionNormalOneEventData> {
 public:
  EventNameType eventName{};
  std::string param;
  std::vector<std::string> animNameList;
  Shared<const BuffAreaItemData> buffData;
  Shared<const ReleEntityData> releEntityData;  // only for RelelEntity

 protected:
  void OnStart() override;
  void OnReset() override;
};

// An event of an action that holds for a part of it, from one moment to another.
class ActionNormalAreaEventData final : public ActionEventData<ActionNormalAreaEventData> {
 public:
  AreaEventNameType eventName{};
  std::string param;
  bool canforceStop = false;  // moves: may end early, at this distance
  float stopDis = 0;
  std::vector<std::pair<Handle<Collider>, Handle<Collider>>> ignored;  // IGNORE_COLLIDE: who goes through whom now
  bool isAdded = false;  // AddBuffOrEntry: there is something to take back

 protected:
  void OnStart() override;
  void OnActive() override;
  void OnEnd() override;
  void OnReset() override;
};

// A message to the state machines of those around.
class ActionFSMEventData final : public ActionEventData<ActionFSMEventData> {
 public:
  std::string parentTransFormName;  // a path in the model: the centre
  Vector3 deltaPos;
  float radius = 0;
  std::string param;
  FSMMessageType messageType{};
  FSMMessageTarget messageTarget{};
  FSMExcuteType excuteType{};

 protected:
  void OnStart() override;
};
