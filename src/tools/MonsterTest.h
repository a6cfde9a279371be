#pragma once
#include "core/MessageDispatcher.h"
#include "engine/scene/Maths.h"
#include "tools/sandbox/TestScene.h"

enum class MsgConst : int32;

// Monsters against monsters: the enemies stand there, their opponents are put on the floor by hand, and "start" sets
// them on each other. A hero can play one of them.
class MonsterTest final : public TestScene {
 public:
  static inline Handle<MonsterTest> Instance;

  std::string sceneCfgName = "New XoqComplexLevelManager";
  bool IsDebug = false;
  int32 currentLevelID = 10101, InstanceId = 1016;
  int32 jobid = 1001, level = 1;
  int32 MonsterID = 0;  // whom the hero turns into; 0: no hero
  std::vector<int32> enemy, parter;
  int32 enemyGroup = 0;

  std::vector<Handle<EntityMonsterNormal>> ParterEntitys;  // all that "start" sets going
  int32 menmey = 5, mparter = 5;                           // still alive
  void AddParter(Handle<EntityMonsterNormal> entity) { ParterEntitys.push_back(entity); }
  void RemoveParter(Handle<EntityMonsterNormal> entity);
  void CreateEnermy(int32 rid, Vector3 pos, int32 hp, bool isNetMonster, bool isPreload);
  void OnMonsterDieHandler(const Message<MsgConst>& message);

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  Routine Run();
  void CreatePlayer();
  void OnPlayerLoaded();
  Routine Transform(std::string model);
  void StartFight();
  bool hasLevel_ = false;
};
