#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Gets what a player does on the floor of a scene. Nothing listens yet: the kinds of scenes may.
class Input_Ctr : public Component {
 public:
  int32 MapId = 0;

  virtual void ClickFloor(Vector3 pos) {}
  virtual void DoubleClickFloor(Vector3 pos) {}
  virtual void PosSend() {}  // every 5 s, first after 8
  virtual void MovingCallBack() {}
  virtual void MovingEndCallBack() {}

  void Start() override { StartMsgThread(); }
  void StartMsgThread() {
    ExitMsgThread();
    InvokeRepeating(On<&Input_Ctr::PosSend>(this), 8, 5);
  }
  void ExitMsgThread() { CancelInvoke(On<&Input_Ctr::PosSend>(this)); }
};
