#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// Stands in the scene of the intro film, and decides where a role that has logged in goes: a new one into the first
// level, everybody else into the city. Before that it repairs what the role has kept of its tutorial and city areas.
class CGPlay final : public Component {
 public:
  static inline Handle<CGPlay> Instance;

  void LoadMainScene();  // the decision; taken once
  void CheckGuide();
  void CheckArea();
  bool isLevelUnusual() const;
  void OnMsg_InstanceEnterRes();

  // For developers
  void debugMode();
  void debugGetItem(int32 id, int32 count);
  void autoAddGhost(int32 _id, int32 _pos);
  void openAllStoyLevel();

  void Start() override;

 private:
  Routine StartMainCoroutine();
  bool flag_ = false;
};
