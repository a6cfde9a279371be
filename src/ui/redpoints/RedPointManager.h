#pragma once
#include "Forward.h"
#include "core/Singletons.h"
#include "features/activities/events/ActivityEventSID.h"
#include "ui/redpoints/RedPoint.h"

enum class EquipBagShowType : int32;
enum class FunctionType : int32;
struct RoleBagItemVo;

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

// What a check has found. Tells the screens that show it when it changes.
class RedFlag {
 public:
  RedFlag() = default;  // of the main city's buttons
  explicit RedFlag(RedPointType screen) : screen_(screen) {}
  RedFlag(const RedFlag&) = delete;
  RedFlag& operator=(const RedFlag&) = delete;
  RedFlag& operator=(bool on);
  operator bool() const { return on_; }

 private:
  std::optional<RedPointType> screen_;
  bool on_ = false;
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
  void Save(bool withCleaning);
  void ClearRedundancyData();  // marks of pieces that are gone
  void ClearMailData();        // those of letters that aren't there any more

  // While the main city is open, its checks run.
  void SetEnableMainCityRedPoint(bool on);
  void SetEnableLotteryRedPoint(bool on);
  void SetEnableFashionRedPoint(bool on);
  void SetEnableGhostRedPoint(bool on);
  void SetEnablePlateRedPoint(bool on);
  void SetEnbaleBagRedPoint(bool on);
  void SetEnableSkillRedPoint(bool on) { enableSkillRedPoint_ = on; }
  RedFlag NeedShowLotteryPoint, NeedShowTaskPoint, NeedShowFashionPoint, NeedShowGhostPoint, NeedShowPlatePoint,
      NeedShowBagPoint, NeedShowSkillPoint;

  // --- Skills and growth
  void CheckSkillRedPoints();  // leaves that can rise
  void CheckSkillCanEquipRedPoint();
  bool TalentTree_1 = false, TalentTree_2 = false, TalentTree_3 = false, TalentTree_4 = false;
  bool TalentTree() const { return TalentTree_1 || TalentTree_2 || TalentTree_3 || TalentTree_4; }
  void CheckTalentTree();
  bool RcConfig_1RedPoint = false, RcConfig_2RedPoint = false, RcConfig_3RedPoint = false;  // recommended builds
  bool RcRedPoint() const { return RcConfig_1RedPoint || RcConfig_2RedPoint || RcConfig_3RedPoint; }
  void CheckRcConfig_RedPoint();
  void CheckEquipSoulCoreCanAdvanced();
  void CheckEquipSoulCoreCanUpgrade();
  void CheckEquipSoulCoreCanLvUp();
  bool EnableBagSoulCoreResolveRedPoint();  // too many cores
  bool CheckSoulCoreDrawPoolCost(int32 id);
  bool CheckAllSoulCoreDrawPoolCost();
  void CheckGhostRedPoints();
  bool CheckGhostCanLevelUp(const Proto::Com::GhoestGodBaseInfo* ghost);
  bool CheckGhostCanActive(int32 ghostId);
  void CheckFashionSalesRedPoints();
  bool CheckFashionByFashionType(Ptr<Data::FashionType> type);  // no type: all of them
  bool EnableFashionScreenRedPoint() { return CheckFashionByFashionType(nullptr); }
  bool HandbookRewardEquipRedPoint = false, HandbookRewardRuneRedPoint = false, HandbookRewardSoulRedPoint = false;
  bool CheckHandbookEquipReward();
  bool CheckHandbookRuneReward();
  bool CheckHandbookSoulReward();
  bool EnableHandbookScreenRedPoint();

  // --- Shops, payments, lotteries, once a day
  void RefreshShopPoint();  // a new day in the exchange shop
  void CheckFunctionDailyRedPoint(FunctionType type);
  bool CheckNeedShowDailyRefreshRedPoint(FunctionType type);
  void SetDailyRefreshRedPoint(FunctionType type);  // the player has seen it today
  void CheckLotteryRedPoints();
  bool IsOpenNormalFundPanel() const { return isOpenNormalFundPanel_; }
  void SetIsOpenNormalFundPanel(bool open);
  bool IsOpenHighFundPanel() const { return isOpenHighFundPanel_; }
  void SetIsOpenHighFundPanel(bool open);
  void CheckFundReward(bool isHigh);
  void CheckMonthCardInfo();
  void CheckDailyShopReward();
  bool CheckSaleInfo();
  RedFlag HaveNormalFundReward{RedPointType::PAYSHOPSCREEN}, HaveHighFundRewrd{RedPointType::PAYSHOPSCREEN},
      HaveMonthCardReward{RedPointType::PAYSHOPSCREEN}, HaveDailyShopReward{RedPointType::PAYSHOPSCREEN};
  bool EnablePayShopScreenRedPoint();
  bool IsNewTurntableLotteryToken();  // kept on this device
  void SetIsNewTurntableLotteryToken(bool isNew);
  bool CheckTurntableLottery() { return IsNewTurntableLotteryToken(); }
  void CheckChargeReward();
  RedFlag HaveChargeReward{RedPointType::ChargeReward};

  // --- Equipment, gems, runes, new items. Keys of pieces: see EquipRedPointState.
  void CheckEmptyEquipPos();
  void CheckEquipEquipStrengthen();
  void CheckOneEquipStrengthen(const RoleBagItemVo* piece);
  bool EquipRedPointCheck(int32 key, EquipRedPoint marks);
  void EquipDisplayPoint(int32 key, EquipRedPoint marks);
  void EquipHidePoint(int32 key, EquipRedPoint marks);
  void EquipRemoveOneTypePoint(EquipRedPoint marks);
  bool EquipCheckNeedShow();
  bool CheckEquipRedPointByType(EquipBagShowType page, EquipRedPoint marks);
  bool EnableBagEquipResolveRedPoint();  // too many pieces
  void CheckBagRedPoints();
  bool CheckBagRedPoint(uint64 id);
  void RemoveBagRedPoint(uint64 id);
  void CheckGemRedPoints();
  bool CheckGemRedPoint(int32 position);
  bool RuneCanUpgrade = false;
  void CheckRuneCanUpgrade();
  void AddNewItemRedPoint(const RoleBagItemVo* item);
  void AddNewItemRedPoint(Ptr<Data::Item> item);
  bool EnableHeadIconRedPoint();
  bool EnableHeadshotRedPoint();
  bool EnableHeadframesRedPoint();
  bool EnableTitleRedPoint();
  void ItemAddToRedPoint(Ptr<Data::Item> item);
  void ItemRemoveToRedPoint(Ptr<Data::Item> item);

  // --- Events, passport, quests, mail, friends
  void CheckNewPlayerLogin();
  void CheckLoginTimeLimit();
  bool CheckSevenDayTask(int32 day);
  void CheckAccountBind();
  RedFlag HaveLoginNewPlayerReward{RedPointType::EVENTSCREEN}, HaveLoginTimeLimitReward{RedPointType::EVENTSCREEN},
      HaveAccountBind{RedPointType::EVENTSCREEN};
  bool EnableEventScreenRedPoint();
  void CheckPassportLevelReward();
  void CheckPassportDailyQuestReward();
  void CheckPassportSeasonQuestReward();
  RedFlag HavePassportLevelReward{RedPointType::PASSPORTSCREEN},
      HavePassportDailyQuestReward{RedPointType::PASSPORTSCREEN},
      HavePassportSeasonQuestReward{RedPointType::PASSPORTSCREEN};
  bool EnablePassportScreenRedPoint() const;
  RedFlag HaveActivityCalendarReward{RedPointType::ACTIVITYCALENDAR};
  void CheckDailyQuestReward();
  void CheckDailyChestReward();
  void CheckChapterQuestReward();
  bool HaveDailyQuestReward();  // and the function is open
  bool HaveDailyChestReward();
  bool HaveChapterQuestReward();
  bool EnableQuestScreenRedPoint();
  void CheckTaskRedPoints() {}  // the account service has no task lists
  void CheckMailListRedPoint();
  bool EnableChatFriendRedPoint();

 private:
  struct Stores;
  Stores& Current();  // of the present role
  void OnPause(bool toBackground);
  void OnQuit() { Save(true); }
  static void UpdateMainCity();  // its buttons may have changed
  std::shared_ptr<Stores> stores_;

  void SetPassport(RedFlag& flag, bool on);
  template <class Rows, class State>
  bool CheckHandbookReward(bool& flag, const Rows& rows, State state);

  struct GemPlace {
    int32 pos = 0;
    Map<int32, int32> levels;  // of the gems that fit, by item
  };
  const std::vector<GemPlace>& GemPlaces();
  std::vector<GemPlace> gemPlaces_;  // made on first use

  bool enableLotteryRedPoint_ = false, enableFashionRedPoint_ = false, enableGhostRedPoint_ = false,
       enablePlateRedPoint_ = false, enableBagRedPoint_ = false, enableSkillRedPoint_ = true;
  bool isOpenNormalFundPanel_ = false, isOpenHighFundPanel_ = false;
  RedFlag haveDailyQuestReward_{RedPointType::QUESTSCREEN}, haveDailyChestReward_{RedPointType::QUESTSCREEN},
      haveChapterQuestReward_{RedPointType::QUESTSCREEN};
};
