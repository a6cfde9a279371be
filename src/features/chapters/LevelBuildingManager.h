#pragma once
#include <memory>

#include "Forward.h"
#include "core/Singletons.h"
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

class LevelBuildingItem;

// Buildings of a level that the hero can use. Levels place them, and say when he comes and goes.
class LevelBuildingManager final : public BehaviorSingleton<LevelBuildingManager> {
 public:
  bool IsInInteractionState = false;                                // the hero stands at one
  int32 BuildingID = 0;                                             // the last one
  Map<int32, std::shared_ptr<LevelBuildingItem>> levelBuildingDic;  // by building, like the next two
  Map<int32, Handle<SceneObject>> levelBuildingGoDic, levelBuildingTriggerGoDic;

  void Init();        // for the level being loaded
  void DestroyAll();  // before it places others
  void CreateLevelBuilding(int32 buildingId, Handle<SceneObject> place);
  void CreateBuildingPrefab(Handle<SceneObject> posInfo, const std::string& prefabRes,
                            Action<Handle<SceneObject>> created);          // any template, in the pose of that object
  static void AddDropToList(int32 itemId, int32 itemCount, bool isEquip);  // to what the level has dropped
  void CreateLotteryItem(Vector3 place);                                   // the first that isn't there yet
  void InitTriggerEvent(int32 buildingId, Vector3 place, Quaternion rotation);
  void EnterBulidingEditState(int32 buildingId);
  void ExitBulidingEditState();
  void RemoveBuildingPrefab(int32 buildingId, float delay);  // s

  void Awake() override;

 private:
  void Register(const Data::LevelBuilding& row, Handle<SceneObject> building);
  void OnHideAll();
  Routine RemoveLater(int32 buildingId, float delay);
  Routine RemoveAllLater();
  void Remove(int32 buildingId);
};

// What one of them does. This kind is picked up.
class LevelBuildingItem : public std::enable_shared_from_this<LevelBuildingItem> {
 public:
  LevelBuildingItem(int32 id, Vector3 position) : buildingId(id), itemPos(position) {}
  virtual ~LevelBuildingItem() = default;
  virtual void EnterBulidingEditState();
  virtual void ExitBulidingEditState();
  virtual void AddExtraTriggerEvent(Handle<SceneObject> trigger) {}

  const int32 buildingId;
  const Vector3 itemPos;

 protected:
  virtual void OnBtnClick();
};

// Where members of the guild are called together against the boss that attacks it.
class LevelBuildingDefBoss final : public LevelBuildingItem {
 public:
  enum class State { InviteGuileMember, CreateDefBoss, GetReward };
  State state = State::InviteGuileMember;

  LevelBuildingDefBoss(int32 id, Vector3 position);
  void EnterBulidingEditState() override;
  void ExitBulidingEditState() override;
  void AddExtraTriggerEvent(Handle<SceneObject> trigger) override;
  void OpenLoterryPanel(Vector3 place);  // asks for the reward, which falls there
  void RemoveLevelBuilding();

 private:
  void OnBtnClick() override;
};
