#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

class EntityAIBase;
class EntityBase;
class EntityMonsterNormal;
class EntityPlayerMain;

// Everybody who takes part in the present fight, and the hits that fly between them.
class BattleLogicManager {
 public:
  static Ptr<BattleLogicManager> Instance() { return Singleton<BattleLogicManager>::Instance(); }

  int32 InstMonsterLevel = 10;     // monster level of the instance
  float MonsterHpMultiplying = 1;  // of this battle's monsters

  std::vector<Handle<EntityBase>> battleEntities;  // in the order they came; each is also in one of the next three
  std::vector<Handle<EntityBase>> friendlyEntities;
  std::vector<Handle<EntityBase>> enimyEntities;
  std::vector<Handle<EntityBase>> netualEntities;

  void PauseFighting() { NOT_BUILT; }
  void ResumeFighting() { NOT_BUILT; }
  void Clear();  // forgets everybody

  void AddEntity(Handle<EntityBase> entity) { NOT_BUILT; }
  void RemoveEntity(Handle<EntityBase> entity);

  // Whom an attack has still to try; an entry goes when it has been hit.
  std::vector<Handle<EntityBase>> GetEnermy(Handle<EntityBase> attacker) const;  // everybody else who lives
  void ClearHurtList(Handle<EntityBase> attacker);

  // The hero is one more friend, if included.
  int32 GetNumber_EntityByCamp(Data::Camp camp, bool includePlayer) const;
  void CleanEPR(int32 camp, int32 type);  // loads of an element, or of all with 0; camp 0: everybody's

  // Targets of monsters, by threat; the first also starts the threat table anew.
  void SelectPlayer(Handle<EntityAIBase> monster) { NOT_BUILT; }
  void SetTarget(Handle<EntityAIBase> monster) { NOT_BUILT; }
  // Of another camp: 1 lowest health, 2 lowest share of it, 3 the farthest.
  Handle<EntityBase> ChooseTarget(Handle<EntityBase> entity, int32 chooseType) { NOT_BUILT; }

  void CheckMonsterAIEvent(Handle<EntityMonsterNormal> monster, int32 battleIndex) { NOT_BUILT; }

  // A node below another by its path, or by its name; the other itself when there is none.
  static Handle<SceneObject> GetTarget(Handle<SceneObject> root, const std::string& path);

  // The template of a model or effect, from those that the battle keeps. It comes later, or not at all.
  void LoadResourceFromBattlePreload(const std::string& path, Action<Handle<SceneObject>> loaded) { NOT_BUILT; }

 private:
  const std::vector<Handle<EntityBase>>& OfCamp(int32 camp) const;  // 0: everybody

  using Candidates = Map<Handle<EntityBase>, std::vector<Handle<EntityBase>>>;  // by attacker
  Candidates currentHurtList_, currentSphereHurtList_, currentLineHurtList_;

  std::vector<Handle<EntityBase>> lockTargetList_;
  bool haveTarget_ = false;  // the player has locked on to one of them
  void CheckLock(Handle<EntityBase> leaving);
};
