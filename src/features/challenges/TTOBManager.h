#pragma once
#include "core/Singletons.h"

class EntityBase;
enum class TTOBItemType : int32 { None, Coin, Buff, Hp, Energy, Revive, Refresh };

// Runs a trial of the brave: its layers, their bosses, the store and doors between them.
class TTOBManager final : public BehaviorSingleton<TTOBManager> {
 public:
  static inline bool bRuning = false;
  bool toShow = false;                         // the shop and the doors come next
  Map<int32, Handle<EntityBase>> monsterDict;  // of the present layer
  int32 monsterIndex = 0;
  float SurplusTime = 0;                            // s left for the layer
  TTOBItemType TTOBtoRecover = TTOBItemType::None;  // the service asked for last

  void InitData() { NOT_BUILT; }
  void TTOBQuit() { NOT_BUILT; }
  void TheTrialOfBraveEnter() { NOT_BUILT; }  // into the scene
  void StartFight() { NOT_BUILT; }
  void BuffDrop() { NOT_BUILT; }
  void TTOBPassLevelRes() { NOT_BUILT; }  // the store and the doors
  void TTOBNextLevelRes() { NOT_BUILT; }
  void TTOBLeaveLevel() { NOT_BUILT; }
  void TTOBQuitRes() { NOT_BUILT; }
  void TTOBRecover(TTOBItemType type, float amount) { NOT_BUILT; }  // up to 1: a share
  void ReviveImage(float share) { NOT_BUILT; }
  int32 GetMonsterID() { NOT_BUILT; }       // the next boss
  void RestFight() { NOT_BUILT; }           // a layer is over
  void TTOBCurLevelFinish() { NOT_BUILT; }  // the server is told
  void ShowStoreAndDoors(bool isFinished) { NOT_BUILT; }
  void LevelFinishCamReset() { NOT_SHOWN; }
  void PickItem(TTOBItemType type) { NOT_BUILT; }
};
