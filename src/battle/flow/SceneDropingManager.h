#pragma once
#include <optional>
#include <string>
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/Singletons.h"
#include "engine/scene/Maths.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
class Drop;
class EntityMonsterNormal;
class EntitySceneObj;
class SoulCoreEffCtrl;
enum class MsgConst : int32;
enum class TTOBItemType : int32;
struct ResLoadParams;
namespace DataMgr {
struct DropItem;
}

// The drops of the level. The server decides what there is; here it is shared out among monsters and objects, and shown
// when they fall.
class SceneDropingManager final : public BehaviorSingleton<SceneDropingManager> {
 public:
  using Item = Proto::Com::InstanceDropItem;
  using Items = std::vector<Shared<Item>>;

  static inline int32 treasureInInstance = 0;  // chests and other treasures
  static inline int32 treasureOpenCount = 0;
  static void CountOpened();  // one more of them

  void Awake() override;
  void InitDropping();  // a level begins

  // ---- Who carries what (SceneDropingManager.cpp)
  void CreateMonsterDrop(Handle<EntityMonsterNormal> monster);
  void CreateSceneObjDrop(Handle<EntitySceneObj> object);
  void MonsterDieDrop(Handle<EntityMonsterNormal> monster);
  void RolecombatDrop(Handle<EntityMonsterNormal> monster, int32 monsterLevel);  // of a tomb: the server is asked
  void BrokenObjDrop(Handle<EntitySceneObj> object);
  // Beside a monster that still has something to drop.
  void MonsterHurtDrop(Handle<EntityMonsterNormal> monster, int32 itemId, int32 count);
  static constexpr int32 kMostPieces = 100;  // of equipment from one drop, whatever the server says
  struct Share {
    int32 remaining = 0;  // receivers still to come
    Items pieces;
  };
  static Items ComputeDrop(int32 receivers, const Proto::CS::InstanceDropList& list);  // into pieces
  static std::optional<Items> TakeShare(Share& from);                                  // absent: nothing is left

  // ---- For the end of the level; emptied when one starts
  Items allDropItemList, guildPlunderDropList, exDropItem, firstDrop;
  std::vector<Handle<Drop>> drop3D;
  void PrepareFirstDrop(const std::string& text);  // of the first pass
  static void RankFirstDrop(Items& items);         // the same in a ranked instance, which then counts as passed

  // ---- Groups of the tables (DropGroups.cpp)
  static std::vector<DataMgr::DropItem> DropItemByGroup(int32 groupId, int32 rank = 0);

  // ---- Bursts (DropBursts.cpp)
  int32 DropType = 4;
  int32 dropIdx = 0, dropTotalCount = 0;  // of the present run of bursts: made so far, announced
  float floorPosY = 0;
  bool dropFromBoss = false;  // the next one
  Vector3 bossDiePosition;
  void DropBoom(Items items, Vector3 position);
  void DropBoom(const google::protobuf::RepeatedPtrField<Item>& items, Vector3 position);
  void DropBoom(int32 groupId, Vector3 position);
  void DelayDropReward(Items items, Vector3 position, float delay, Action<> done);
  void TTOBDropBoom(TTOBItemType kind, Vector3 position, int32 count, bool isBoss);
  float GetFloorY() const;

  // ---- Sacrifice or savior (DeadOrAlive.cpp)
  Handle<SoulCoreEffCtrl> DOAEffCtrl;
  bool isDead = false;  // the last choice
  void DropDOAReward(int32 fightIndex, bool dead, int32 diceMulti, Items rewards);
  void finish();

 private:
  Share* ShareOf(int32 monsterType);
  static std::optional<std::vector<DataMgr::DropItem>> GetFristDropList(const std::string& text);
  void initDeadOrAlive(const Data::SceneCfg& row);
  void initCollectionDrop(const Data::SceneCfg& row);
  void InitBattleDrop(const Data::SceneCfg& row);
  void OnFinishBattleHandler(const Message<MsgConst>& message);
  void ShowSoulImage(int32 battleId, Vector3 place);
  void GenerateDrops(Items items, Vector3 position);
  Routine DelayGenerateDrop(Items items, Vector3 position);
  Routine GenerateDrop(Shared<Item> item, Vector3 position, Handle<SceneObject> asset);
  Routine RefreshDropIdx();
  Routine DelayDropBoom(Items items, Vector3 position, float delay, Action<> done);
  Routine DelayResetCamera();

  Share weak_, strong_, boss_, brokenObj_;
  Map<int32, Ptr<Data::DeadAlive>> deadOrAliveData_;  // by battle
  Map<int32, int32> battle_drop_;                     // drop group by battle
  Handle<RoutineRun> refreshDropIdx_;
};
