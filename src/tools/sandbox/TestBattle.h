#pragma once
#include "engine/scene/Maths.h"
#include "tools/sandbox/TestScene.h"

// The older sandbox: a sturdy hero in a level that stands in the scene, and no battle of its own.
class TestBattle final : public TestScene {
 public:
  std::string sceneCfgName = "New XoqComplexLevelManager";
  bool IsDebug = false;
  int32 currentLevelID = 10101;
  int32 jobid = 1001;
  std::string monsterString = "2005,1000000", animName = "standby";

  void Awake() override { StartRoutine(InitData()); }
  void Update() override;
  void Fields(FieldList& f) override;
  Routine InitData();
  void CreateEnermy(int32 rid, int32 hp, bool isNetMonster);
  // How the joystick turns the camera: 1 up and down, 2 sideways, 0 not at all.
  static float GetMoveState(Vector2 joystick, int32& type);

 private:
  void OnPlayerLoaded();
  void TurnCamera();
  void DrawControls();
  bool hasLevel_ = false;
};

// Forces a monster into the states of its machine.
class TestChangeMonsterState final : public TestScene {
 public:
  std::string monsterId = "2004", stateName = "walk";
  void Start() override { StartRoutine(Run()); }
  void Update() override;
  void Fields(FieldList& f) override;
  void CreateEnermy(int32 rid, int32 hp);

 private:
  Routine Run();
  void ReadKeys();
};

// A hero and enemies whose actions are looked at one by one.
class TestBattleForAction final : public TestScene {
 public:
  std::string sceneCfgName = "New XoqComplexLevelManager";
  bool IsDebug = false;
  int32 currentLevelID = 10101;
  int32 jobid = 1001;
  std::string monsterString = "2005,1000000", animName = "standby";
  void Start() override { StartRoutine(Run()); }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  Routine Run();
  void OnPlayerLoaded();
  void DrawControls();
  bool hasLevel_ = false;
};
