#pragma once
#include "core/Singletons.h"
#include "features/activities/ActivityEventSID.h"
#include "ui/RedPoint.h"

// The marks of each store.
enum class HandbookRedPoint : uint8 { NewCollectEquip = 1, NewCollectSuit = 2, All = 3 };
enum class ExchangeShopRedPointType : uint8 { New = 1, All = 1 };
enum class EquipRedPoint : uint8 {
  GetNewEquip = 1,
  EquipToMaster = 2,
  EquipPosEmpty = 4,
  EquipStrengthen = 8,
  All = 15
};
enum class SkillRedPointType : uint8 {
  UnlockSkillSlot = 1,
  UnlockSkill = 2,
  SkillCanUp = 4,
  SkillCanEquip = 8,
  All = 15
};
enum class SoulCoreRedPointPos : uint8 {
  Item = 1,
  Story = 2,
  EquipSoulCoreCanAdvanced = 4,
  EquipSoulCoreCanUpgrade = 8,
  EquipSoulCoreCanLvUp = 16,
  All = 31
};
enum class CastingRedPoint : uint8 { GetNewDrawing = 1, All = 1 };
enum class MailRedPointType : uint8 { UnReadMail = 1, NotGetMail = 2, All = 3, StarMark = 4 };
enum class EventRedPoint : uint8 { Page = 1, All = 1 };
enum class NewDayRedPoint : uint8 {
  A01 = 1,
  B02 = 2,
  C03 = 4,
  D04 = 8,
  E05 = 16,
  F06 = 32,
  G07 = 64,
  H07 = 128,
  All = 255
};
enum class OtherRedPoint : uint8 {
  A01 = 1,
  B02 = 2,
  C03 = 4,
  D04 = 8,
  E05 = 16,
  F06 = 32,
  G07 = 64,
  H07 = 128,
  All = 255
};
enum class DailyRefrashRedPoint : uint8 { New = 1, All = 1 };
enum class ItemRedPoint : uint8 { NewItem = 1, NewHeadshot = 2, NewHeadframe = 4, NewTitle = 8, All = 15 };

// The screen that UIMsg::RedPoint_Refresh names.
enum class RedPointType : int32 {
  ALL,
  PAYSHOPSCREEN,
  EVENTSCREEN,
  FASHIONSCREEN,
  ACTIVITYCALENDAR,
  QUESTSCREEN,
  PASSPORTSCREEN,
  ChargeReward
};

// Decides where there is something to do, and keeps in mind what the player has seen:
//
//   RedPointManager::Instance()->MailRedPointState().CheckPointOneTrue(id, MailRedPointType::All)
//
// The stores belong to the role that is there when they are used.
class RedPointManager {
 public:
  static Ptr<RedPointManager> Instance() { return Singleton<RedPointManager>::Instance(); }
  RedPointManager();

  RedPoint<std::string>& HandBookRedPointState();
  RedPoint<int32>& ExchangeShopRedPoint();   // function ids of its tabs
  RedPoint<int32>& EquipRedPointState();     // unique ids (their low half), and wear positions below 0
  RedPoint<int32>& SkillRedPointState();     // leaves of the tree; slots: slot + 1000 * chain type
  RedPoint<int32>& SoulCoreRedPointState();  // core ids
  RedPoint<int32>& CastingRedPointState();   // items
  RedPoint<uint64>& MailRedPointState();
  RedPoint<ActivityEventSID>& EventRedPointState();
  RedPoint<int32>& NewDayState();  // empty on a new day
  RedPoint<int32>& OtherRedPointState();
  RedPoint<int32>& DailyRefreshState();  // functions
  RedPoint<int32>& ItemRedPointState();  // head shots, frames and titles
  void ResetRedPointManager();           // another role
  void ClearRedundancyData();            // marks of pieces that are gone
  void ClearMailData();

  // --- Checks
  void CheckMailListRedPoint();
  void CheckEquipSoulCoreCanAdvanced() { NOT_SHOWN; }
  void CheckEquipSoulCoreCanUpgrade() { NOT_SHOWN; }
  void CheckEquipSoulCoreCanLvUp() { NOT_SHOWN; }

 private:
  struct Stores;
  Stores& Current();  // of the present role
  void Save(bool withCleaning);
  void OnPause(bool toBackground);
  void OnQuit() { Save(true); }
  std::shared_ptr<Stores> stores_;
};
