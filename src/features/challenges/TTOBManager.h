#pragma once
#include "core/Singletons.h"

class EntityBase;
enum class TTOBItemType : int32;

// A run through the trial of the brave.
class TTOBManager {
 public:
  static Ptr<TTOBManager> Instance() { return Singleton<TTOBManager>::Instance(); }
  static inline bool bRuning = false;
  bool toShow = false;                         // the shop and the doors come next
  Map<int32, Handle<EntityBase>> monsterDict;  // of the present layer

  void InitData() { NOT_BUILT; }
  void TTOBQuit() { NOT_BUILT; }
  int32 GetMonsterID() { NOT_BUILT; }       // the next boss
  void RestFight() { NOT_BUILT; }           // a layer is over
  void TTOBCurLevelFinish() { NOT_BUILT; }  // the server is told
  void ShowStoreAndDoors(bool isFinished) { NOT_BUILT; }
  void LevelFinishCamReset() { NOT_SHOWN; }
  void PickItem(TTOBItemType type) { NOT_BUILT; }
};
