#pragma once
#include "level/XoqComplexBase.h"
#include "level/traps/XoqTrapItemData.h"

class EntityBase;

// A trap: comes and goes by the clock, and hurts who is in it while it is there.
class XoqTrapItem final : public Component {
 public:
  XoqTrapItemData data;
  void StartTrap();
  void EndTrap() { isStart_ = false; }  // it stays as it is
  void Start() override;
  void Update() override;

 private:
  struct TrapPiece {
    Handle<SceneObject> go;
    const XoqTrapRes* res;  // in the data, which stays
    bool isShown = false;
  };
  void LoadPieces();
  void AddPiece(const XoqTrapRes& res, Handle<SceneObject> go);
  void Show(bool isShown);
  void Hurt();
  void NextHurt(float seconds);  // everybody can be hurt again

  std::vector<TrapPiece> trapObjects_;
  bool isLoaded_ = false, isStart_ = false;
  Handle<SceneObject> followObj_;
  std::vector<Handle<EntityBase>> alreadyHurts_;
  int32 currentLeftTimes_ = 0;
  float currentPastTime_ = 0, hurtCountdown_ = 0, hurtDuration_ = 0;
};

// The traps of a level.
class XoqTrapManager final : public XoqComplexBase {
 public:
  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;
};
