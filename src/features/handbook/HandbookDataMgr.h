#pragma once
#include "Forward.h"
#include "core/Singletons.h"

enum class CollectState : int32 { receive = 0, noCollect, finish };  // of a reward: there to be had, not yet, taken

// What the role has collected in the handbook.
class HandbookDataMgr {
 public:
  static Ptr<HandbookDataMgr> Instance() { return Singleton<HandbookDataMgr>::Instance(); }

  int32 InstanceHandbookMaterialCount = 0;  // found in the present level

  void HandleHandbookInfoRes(Shared<Proto::CS::HandbookInfoRes> reply) { NOT_BUILT; }
  void HandleHandbookRewardRes(Shared<Proto::CS::HandbookRewardRes> reply) { NOT_BUILT; }
  void HandleHandbookActiveRes(Shared<Proto::CS::HandbookActiveRes> reply) { NOT_BUILT; }
  void HandleHandbookChestRewardRes(Shared<Proto::CS::HandbookChestRewardRes> reply) { NOT_BUILT; }
  void SendHandbookInfoReq() { NOT_SHOWN; }  // the newest state
  bool IsActive() const { return isActive; }  // a chest waits to be opened
  // The material of the handbook: what the bag holds, and what one activation takes.
  int32 HandbookBagCount() const;
  int32 HandbookCostCount() const;
  int32 HandbookInstanceCount = 0;  // picked up in this level
  CollectState GetEquipCollectState(int32 row) { NOT_BUILT; }  // of the handbook's own tables
  CollectState GetSoulCollectState(int32 row) { NOT_BUILT; }
  CollectState GetRuneCollectState(int32 row) { NOT_BUILT; }

  bool ContainsActiveWorld(uint64 id) { NOT_BUILT; }  // that entry of the world tree is unlocked

 private:
  bool isActive = false;
};
