#pragma once
#include "engine/scene/Maths.h"
#include "tools/sandbox/TestScene.h"

namespace Data {
class Instance;
class SceneCfg;
}  // namespace Data

struct TestBattleData {
  std::string sceneCfgName = "info";  // of an object that carries the level, if the scene has one
  bool IsDebug = false;               // with the windows for testers
  int32 InstanceId = 1011, diff = 1, rank = 1;
  int32 jobid = 1003, weapon = 0, Rolelevel = 1;
  bool needCheck = false;
  void Fields(FieldList& f);
};

struct MonsterWindowInfo {
  explicit MonsterWindowInfo(int32 winID = 1) : windowRect{std::min(250.0f * winID, 750.0f), 0, 200, 150} {}
  std::string monsterString = "2005,1000000";
  std::string monsterActionName = "standby", animName = "standby";
  Rect windowRect;
};

// Turns the scene of any level into a fight of its own, with the hero and the monsters that testers ask for.
class TestBattleNew final : public TestScene {
 public:
  // In place of what is there; with the windows. Without a level it is the first that has this scene.
  static void Open(const std::string& scene, int32 level = 0);

  TestBattleData testData;
  int32 wantedLevel = 0;
  bool showEffUI = false;
  void Start() override { StartRoutine(Run()); }
  void Update() override;
  bool hasWindows = true;  // for testers
  void Fields(FieldList& f) override;

  Ptr<Data::SceneCfg> scfg;                                   // the level that is played here, if it is known
  Map<int32, Handle<EntityMonsterNormal>> selectMonsterList;  // the latest of each window
  Map<int32, MonsterWindowInfo> monsterWindowsInfo;
  Rect eventWinRect{0, 0, 200, 320}, infoWinRect{0, 0, 400, 320};
  bool showEventWin = false, showInfoWin = false;
  std::string buffstring = "1001,100";
  bool enableHPLock = true, enableMPLock = false, enableNuqiLock = false, enableInfiniteEnergy = false;
  const std::string& curStateName() const { return curStateName_; }

  void CreateEnermy(int32 rid, int32 hp, bool isNetMonster, bool isPreload, int32 monsterID);
  void AddMonsterSet();
  Routine changeBsModel(std::string path);
  void Revive();
  void RespawnPlayer();
  void CreateActionEffUI() {}
  Routine LoadFile(std::string url, Action<const std::string&> loaded);  // hands on its bytes; a failure is only logged

 private:
  Routine Run();
  void MatchScene();
  void TakeInstance(const Data::Instance& instance);
  void EnterInstance();
  void CreatePlayerMain();
  void OnPlayerLoaded();
  void LoadLevelInfo();
  void LoadMonoster();
  void triggerEvent();

  void DrawWindows();
  void handleInfoWindow();
  void handleEventWindow(int32 windowID);
  void handleEventMonster(int32 windowID);
  void DrawHero();
  void SetCurStateName(const std::string& name);
  std::string curStateName_;
};
