#pragma once
#include "Forward.h"
#include "core/Singletons.h"

class EntityBase;
class EntityMonsterNormal;
class SceneObject;
struct EntryItem;

// Runs the fights of a level, one after another.
class BattleSceneManager final : public BehaviorSingleton<BattleSceneManager> {
 public:
  uint64 monsterUId = 1000;              // FightObjId of the next monster
  Ptr<Data::InstanceRank> instanceRank;  // only in ranked instances
  bool IsInLevel = false;                // outside of levels nobody is hurt
  bool IsBattleFinish = true;
  bool PauseGame = false;
  bool IsHeroCameraEnable = false;  // actions may turn the camera
  // Of the monsters nearer to the hero than the first only so many may come close.
  float mfRadiusBtwPlayerAndMonster = 1, mnRadiusBtwPlayerAndMonsterCount = 1;
  int32 CurBattleIndex = 0;  // from 1
  // So many monsters may attack at once.
  int32 m_nCurAtKCountMax = 1, m_nCurRangeAtKCountMax = 1, m_nCurSpellAtKCountMax = 1;
  int32 m_nDefaultRoadPoint = 0;  // group of spawn points along which monsters walk

  int32 TreasureNum() const { return treasureNum_; }  // found in the level
  void SetTreasureNum(int32 count) { treasureNum_ = std::clamp(count, 0, 10); }

  // Summoned by an affix, which keeps them in its list: those of a row of foes, around a place.
  void EntryCreateFoe(int32 foeid, Handle<SceneObject> place, Data::Camp camp, Handle<EntityBase> summoner,
                      Shared<EntryItem> item, int32 monsterLevel, bool useRoleAttr) {
    NOT_BUILT;
  }
  // By an emission, at its place; never more than so many at once.
  void CreateFoeXoqEmission(int32 monsterId, int32 count, int32 maxCount, Handle<EntityBase> launcher,
                            Handle<SceneObject> place, Data::Camp camp) {
    NOT_BUILT;
  }
  void EntryCreatePlayerMonster(int32 count, const Proto::Com::RoleAttrInfo& attributes) { NOT_BUILT; }

  // Slow motion for so many seconds of real time, in which a hero goes on at full speed.
  void WitchTime(Handle<EntityBase> entity, float scale, float seconds);

  // The fight stands still while somebody reads or chooses.
  void OnLevelStart();
  void OnPauseBattle() { NOT_BUILT; }
  void OnResumeBattle() { NOT_BUILT; }
  void OnExitBattle() { NOT_BUILT; }
  void OnInstanceTryAgain() { NOT_BUILT; }
  void initTreasureNum(int32 count) { SetTreasureNum(count); }
  bool HaveBattleEntiy = false;  // there is somebody to fight

  void Update() override;

  Routine CheckFriendEntryPos();  // brings allies back to the hero
  void CheckNestPlayEmission(Handle<EntityMonsterNormal> monster) { NOT_BUILT; }
  void AddWaterRipper(Handle<EntityBase> entity) { NOT_SHOWN; }  // rings on water around its feet
  void ReleaseWaterRipper(Handle<EntityBase> entity) { NOT_SHOWN; }

 private:
  int32 treasureNum_ = 0;
};
