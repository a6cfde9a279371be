#pragma once

#include <array>
#include <deque>
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"
#include "net/StoreRecords.h"
#include "net/records/RuneLink.h"

class EntryControl;
class EntryMgr;
class EventInfoManager;
class FashionInfoManager;
class FriendNetInfo;
class GuildData;
class HeadIconInfo;
class OldCacheRoleInfo;
class OldOnesInfo;
class PassportInfoManager;
class PushGiftManager;
class QuestGuideInfo;
class QuestNetInfo;
class RoutineRun;
class SceneObject;
class ShopInfoManager;
class UnitNpcInfo;
class VersionActivityManager;
enum class EndlessType : int32;
struct ChatMessage;
struct CustomRoomProperty;
struct EntryItem;
struct FAQInfomation;
struct FeedbackChatMessage;
struct GetPreAccountListRes;
struct NotifyMsg;
struct RandomNameRes;
struct RecMailList;
struct RecPickMailAttachment;
struct RecRankLst;
struct RoleBagItemVo;
struct ServerTimeRes;
struct SoulCoreItemVo;
struct SoulCoreLinkInfo;
struct TransactionPriceInfo;
struct WarriorTrialBuffVo;

// What the server has said about the account and the logged-in role. Replies are kept as they came; lists of records
// hold the same objects as the replies. Reached through AppGlobal::NetData(), never kept across frames.
//
// Members written as calls do something on reading or writing. The holders among them (QuestInfo() and the like) are
// made on first use.
class NetDataMgr {
 public:
  NetDataMgr();
  ~NetDataMgr();
  NetDataMgr(const NetDataMgr&) = delete;
  NetDataMgr& operator=(const NetDataMgr&) = delete;

  // On the way back to login: drops what the next role must not find; role record and attributes stay until it comes.
  void CacheClear();
  void ClearQuestGuideInfo() { QuestGuideInfo_ = nullptr; }
  void ClearFashionInfo() { FashionInfo_ = nullptr; }
  void ClearHeadIconInfo() { HeadIconInfo_ = nullptr; }
  void ClearOldOnesInfo() { OldOnesInfo_ = nullptr; }
  void ClearOldCacheRoleInfo() { OldCacheRoleInfo_ = nullptr; }
  void ClearSoulCoreBag();
  void ClearRoleBagItem();

  // ---- Kept over every reset of the store
  static constexpr int32 messageMaxCount = 50;  // of the world, guild and camp chat
  static std::deque<Action<>> EndlessSeasonInfoCall;
  static std::deque<Action<>> EndlessTalentSeasonInfoCall;
  static Handle<SceneObject> otherPlayerMode;                        // model of the role that assists in a trial
  static Map<std::string, std::string> Csv_Md5Dic;                   // digest of each table, by its name
  static void SetCsv_Md5Dic(Map<std::string, std::string> digests);  // asks the server for tables that differ

  // ---- Account, server and login
  uint32 playerUin = 0;
  uint64 roleId = 0;  // 0 after the role's logout
  Shared<Proto::CS::EnterRes> enterRes;
  Shared<GetPreAccountListRes> PreAccountInfo;
  Shared<Proto::CS::GetRoleLoginListRes> roleLoginListRes;
  Shared<RandomNameRes> randomNameRes;
  Shared<ServerTimeRes> LastServerTime;
  Shared<NotifyMsg> SystemNotify;
  void HandleSyncServertimeRes(Shared<ServerTimeRes> serverTime);
  void HandBadwordsTestRes(Shared<Proto::CS::BadwordsTestRes> res);
  std::string PVPServerIP;
  int32 PVPServerPort = 0;
  uint64 m_CurrentSpaceID = 0;  // world space that the role is in

  // ---- Announcements and event pages
  std::vector<Shared<Proto::CS::AnnouncementInfo>> AnnountcementList;
  uint8 _eventsStableChecked = 0;  // bits of the replies that have arrived
  uint8 _eventsRollChecked = 0;
  Action<> loadEventFinishCallBack;
  Shared<Proto::CS::OfficialAccountCommunityRes> OfficialAccounts;
  std::vector<int32> RewardOfficialList;  // item id, count, item id, count, ...
  std::vector<int32> RewardCommunityList;
  Shared<Proto::CS::SurveyQuestionRes> SurveyQuestion;
  std::vector<int32> RewardSurveyList;
  Shared<VersionActivityManager> VersionActivityInfoNew();

  // ---- Activities and customer service
  Shared<Proto::CS::SevenDaysStateRes> SevenDaysState;
  bool haveSevenDaysRewardWaitRecive = false;
  Shared<Proto::CS::OperationActivitySevenDayDailyRes> ActivitySevenDay;
  Shared<Proto::CS::ResActivityCalendarInfo> activityCalendarInfo;
  std::vector<Shared<Proto::Com::BusinessActivityInfo>> ActivityList;
  Map<int32, bool> activityOpenInfoDic;
  Map<int32, int32> activityPageWeightDic;
  Shared<Proto::CS::GetPopEventWindowInfoRes> popEventInfo;
  bool showGetItemReward = true;  // pop up what an exchange gave
  bool AdventureFlag = false;
  Action<int32, std::string> redeemCallBack;
  std::vector<Shared<FAQInfomation>> FAQuestions;
  std::vector<Shared<FeedbackChatMessage>> feedbackChatList;
  Shared<::EventInfoManager> EventInfoManager();
  Shared<PushGiftManager> PushGift();
  int32 StoryVoiceAudio = 0;  // sound id of the story that is being read out

  // ---- Role record, job and limits
  const Shared<Proto::Com::RoleInfo> RoleBaseInfo;  // one record for the store's whole life; replies are merged into it
  Shared<Proto::Com::VIPInfo> RoleVipInfo;
  int32 RoleJob() const;
  int32 RoleJobId();  // gives a role without a job the first one
  int32 DifficultyMode() const;
  CityFlagType RoleCityFlag() const;
  int32 JobSkillType() const;
  void SetJobSkillType(int32 skillType);
  int32 JobSkillTypeLast = 0;
  int32 OnlyJobId();         // job id of the present job and skill type
  bool fristSetJob = false;  // the skill type has been set since login
  bool DoingTestChangeJobSign() const { return DoingTestChangeJobSign_; }
  void SetDoingTestChangeJobSign(bool doing);  // the fight pauses meanwhile
  void SetTestChangeJobSign(int32 parts);      // these parts of the change have arrived
  // Small texts that the server keeps for the role. The first also makes a missing one there.
  std::string GetSignStrValue(const std::string& key);
  std::string GetSignStrValueWithOutClear(const std::string& key) const;
  int32 GetRoleEnergyCurrent();
  void PlatformSendGameEvent(const std::string& name, const std::string& text) { NOT_SHOWN; }
  bool isLimitState = false;   // equipment, skills and soul cores are a mode's preset
  bool isCogLimitTag = false;  // that preset is being put in place
  Shared<::OldCacheRoleInfo> OldCacheRoleInfo();
  Shared<::HeadIconInfo> HeadIconInfo();
  Shared<::OldOnesInfo> OldOnesInfo();

  // ---- Attributes, affixes and combat power
  Shared<Proto::Com::RoleAttrInfo> RoleAttackInfo;  // has all three layers from the start
  void UpdateRoleAttrs();                           // works them out anew
  Proto::Com::RoleAttrLayer getRoleBaseAttrLayer();
  Proto::Com::RoleAttrLayer getRoleEquipAttrLayer();
  std::vector<Shared<Proto::Com::EntryAttr>> RoleEntryList;
  Map<int32, Map<int32, std::vector<Shared<EntryItem>>>> DependSoulcoreEntry;
  Map<int32, Shared<Proto::Com::RoleAttrInfo>> dicRoleJobAttackInfos;  // of other jobs
  Shared<Proto::Com::RoleSocialInfo> RoleSocialInfo;
  int32 FightForce();  // combat power, computed anew
  void ProcessRoleAttrlayer(Proto::Com::RoleAttrLayer& stored, const Proto::Com::RoleAttrLayer& received, bool change);
  int32 fightForceSent = 0;  // what the server was last told
  Shared<::EntryMgr> EntryMgr();
  Shared<EntryControl> TempEntryControl();

  // ---- Main city, idle rewards and NPCs
  int32 tempLevel = 0;  // level whose new functions are being announced
  bool AreaIsActive(int32 area);
  bool isAreaTimeLinePlaying = false;
  int32 TimeLinePlayingAreaID = 0;
  bool isPreAreaTimeLinePlaying = false;  // an area's cutscene or unlock tip is still to come
  std::string PassPath = "city/library/exhibition_stand";
  std::string FashionPath = "city/library/fulllength_mirror";
  std::string HookPath = "city/library/gold_chest_effect";
  Handle<RoutineRun> hookTimeRoutine;
  int32 hookMaxTime = 0;  // seconds of idle time towards the first hour
  Handle<SceneObject> wealthArea;
  int32 gold = -1;                       // amount that the coin heap was built for
  int32 indexCoin = 0;                   // its size, 0 to 5
  Handle<UnitNpcInfo> curNpcInfo;        // whose screen is open
  Handle<UnitNpcInfo> curTiggerNpcInfo;  // whom the player last came near

  // ---- Quests and tasks
  std::vector<int32> TaskCompleteIds;  // story, branch and activity quests
  std::vector<Shared<Proto::Com::PendingQuestInfo>> mLstTaskInDoing;
  std::vector<Shared<Proto::Com::PendingQuestInfo>> mLstDailyTaskInDoing;
  std::vector<int32> mLstCompleteDailyTaskIds;
  std::vector<Shared<Proto::Com::PendingQuestInfo>> mLstHuoyeInDoing;
  std::vector<int32> mLstCanAcceptTaskIds;
  const std::vector<Shared<Proto::Com::PendingQuestInfo>>& TasksInDoing(Proto::Com::TaskType type) const;
  Shared<Proto::Com::PendingQuestInfo> GetTaskPendingById(int32 id, Proto::Com::TaskType type) const;
  bool IsTaskCanAccept(int32 taskId) const;
  bool IsTaskCanCompleted(int32 taskId, Proto::Com::TaskType type) const;  // all its conditions are met
  Ptr<Data::Quest> CurCompleteInstanceTask;
  bool IsDoingNpcTask = false;
  std::string DoingNpcTaskName;
  Shared<Proto::CS::GetTreeProgressInfoRes> TreeProgressInfo;
  Map<int32, Shared<Proto::Com::TaskInfo>> DailyTaskStatusMap;
  Map<int32, Shared<Proto::Com::TaskInfo>> AddupTaskStatusMap;
  Shared<QuestNetInfo> QuestInfo();
  Shared<::QuestGuideInfo> QuestGuideInfo();
  Shared<PassportInfoManager> PassportInfo();
  GuideInfoVo CurrentGuide;
  void TriggerGuideEvent(GuideStartType type, const std::string& param);
  void TriggerGuideEnd(GuideEndType type, int32 param) { NOT_SHOWN; }

  // ---- Bag, equipment, fashions and runes; keys are unique item ids
  int32 GetRoleBagItemNumByDataId(int32 id);
  int32 GetRoleBagItemVoQtyByDataId(int32 id);  // currencies too
  // Affixes of the suits among these pieces, by affix.
  void GetEntryInSuit(const std::vector<Ptr<Data::Equip>>& pieces, Map<int32, Shared<Proto::Com::EntryAttr>>& entries);
  // The same of what the role wears. Suits of at least so many pieces may count as some more: what that adds.
  void GetEntryInSuit(Map<int32, Shared<Proto::Com::EntryAttr>>& entries);
  void GetEntryInSuit(Map<int32, Shared<Proto::Com::EntryAttr>>& entries,
                      Map<int32, Shared<Proto::Com::EntryAttr>>& added, int32 morePieces, int32 leastPieces);
  void GetEntryInEquip(Map<int32, Shared<Proto::Com::EntryAttr>>& entries);
  void GetEntryInFashion(Map<int32, Shared<Proto::Com::EntryAttr>>& entries);
  void TakeOfEquip(uint64 itemId);
  int32 checkSuitAttr(int32 suitId);  // worn pieces of a suit
  int32 MaxBagNum = 200;
  int32 CurrentBagNum = 200;
  int32 mMinBagNum = 20;
  Map<uint64, Shared<RoleBagItemVo>> RoleBagitems;
  Map<uint64, Shared<RoleBagItemVo>> RoleRuneItems;
  Map<uint64, Shared<RoleBagItemVo>> RoleDrawItems;
  Map<uint64, Shared<RoleBagItemVo>> RoleBagEquips;  // worn pieces too
  Map<uint64, Shared<RoleBagItemVo>> RoleBagFashions;
  Map<uint64, Shared<RoleBagItemVo>>& EquipsOnBody();  // in a trial room, the room's own
  Map<uint64, Shared<RoleBagItemVo>> FashionsOnBody;
  Map<uint64, Shared<RoleBagItemVo>> RoleBagEquipsTolevel;  // as the bag was on entering the level
  Map<Proto::Com::EquipWearPos, Shared<Proto::Com::EquipPosInfo>> mEquipPosInfo;
  Map<Proto::Com::EquipWearPos, Shared<Proto::Com::WearEquipInfo>> WearEquips;  // changes not sent yet
  Map<Proto::Com::EquipWearPos, Shared<Proto::Com::WearEquipInfo>> WearFathions;
  Map<int32, std::vector<Shared<RoleBagItemVo>>> lstBagEquipOrderAssistByType;
  Map<RuneBagType, std::vector<Shared<RoleBagItemVo>>> lstBagRuneOrderAssistByType;
  std::vector<int32> MultiResolveQuality;
  int32 targetId = 0;  // item that a guided sort brings to the front
  Map<uint64, int32> equipBattleScore;
  std::vector<Shared<Proto::Com::EquipInfo>> GetNewEquipList;
  static constexpr const char* tagRefreshHandBook = "RefreshHandBook.GetItem";
  std::vector<uint64> BagRedPointIds;
  bool IsHammerOnBody() const;
  bool IsSickleOnBody() const;
  void RefreshIsHammerOnBody();
  void RefreshIsSickleOnBody();
  // Rune word and its level that runes form on a piece worn there; 0 and 0 for none.
  std::pair<int32, int32> GetActiveRuneWords(const RuneLink& runes, int32 wearPos);
  const Map<int32, int32>& RepeatRuneWordsOnBody();  // rune word -> worn pieces that have it active
  bool NeedRefreshRepeat = true;
  int32 EquipWashCount = 0;
  int32 EquipWashResetLeftCount = 0;
  Shared<FashionInfoManager> FashionInfo();
  bool UseHunYuBuyTrick = false;  // the exchange screen's tick for paying with the premium currency

  // ---- Soul cores; keys are core ids
  int32 MaxSoulCoreBagNum = 200;
  Map<int32, Shared<SoulCoreItemVo>>& SoulCoreBagitems();       // in a trial room, the room's own
  Map<int32, Shared<SoulCoreLinkInfo>>& SoulCoresOnSkills();    // likewise
  Map<int32, Shared<SoulCoreItemVo>> SoulCoresOnSkillsTolevel;  // as they were on entering the level
  Map<int32, Shared<SoulCoreItemVo>> SoulCoreItemsTolevel;
  std::vector<Ptr<Data::Yoke>> YokeList;
  int32 SoulCoresCost = 0;  // of those on skills
  void SetSoulCoresCost(bool updateLevel);
  Map<int32, std::vector<Shared<SoulCoreItemVo>>> lstSoulCoreBagOrderAssistByType;
  Map<int32, std::vector<Shared<SoulCoreItemVo>>> lstSoulCoreFunctionalOrderAssistByType;
  Shared<SoulCoreItemVo> soulCoreSelect;
  std::vector<Shared<SoulCoreItemVo>> SoulCoreitemsQuickSelect;
  std::vector<int32> lstUpgradeChooseItems;
  Shared<SoulCoreLinkInfo> infoSelect;  // the two places of a pending swap
  Shared<SoulCoreLinkInfo> infoTarget;
  int32 starLow = 2;  // bounds of the breach shortcut
  int32 starUp = 16;
  int32 qualityLow = 2;
  int32 qualityUp = 5;
  int32 listCount = 5;
  Map<int32, int32> SameCardsNumber;  // layer -> cores in the bag

  // ---- Instances, levels and drops
  int32 expansionVersion = 1;
  Ptr<Data::VersionSwitch> CurVersionData;  // no row: every version is open
  int32 InstLastNormalId = 0;
  int32 InstLastJyId = 0;
  Map<Proto::CS::InstanceType, Map<int32, Shared<Proto::CS::InstanceChapterInfo>>> DictInstInfos;  // type, chapter
  bool isGetInstanceInfo = false;
  std::vector<int32> InitGuideInfo;
  int32 mInitGuideStep = 0;
  Ptr<Data::Instance> nextInstData;
  int32 ShowCurInstance = 0;
  bool NpcOpenLevel = false;
  int32 FashionCheckID = 0;
  int32 LastchapterId = 101;
  int32 InstEnterId() const { return InstEnterId_; }
  void SetInstEnterId(int32 id);
  Ptr<Data::Instance> InstEnterData();
  void SetInstEnterData(Ptr<Data::Instance> row) { InstEnterData_ = row; }
  int32 InstanceRankLevelId();
  void SetInstanceRankLevelId(int32 id) { InstanceRankLevelId_ = id; }
  int32 LevelDif();  // unless chosen, that of the next instance to play
  void SetLevelDif(int32 difficulty) { LevelDif_ = difficulty; }
  int32 LevelRank = 0;                  // 0 outside ranked play
  int32 GetInstBattleLevel(int32 job);  // how strong a role should be for the level; 0: nothing is known
  bool IsCollectLimit = false;
  bool IsChaosInstance = false;
  bool IsChaosNPCBoss = false;
  bool IsHeiChaosGuide = false;
  int32 ChaosBattleId = 0;
  int32 NPCPilotIndex = -1;
  bool AutoCallHelp = false;
  Shared<CustomRoomProperty> roomeProperty;
  bool IsInInstance = false;
  bool EnterInstFlag = false;
  int32 InstTaskId = 0;
  Shared<Proto::CS::InstanceDropList> WeakMonsterDrop;
  Shared<Proto::CS::InstanceDropList> StrongMonsterDrop;
  Shared<Proto::CS::InstanceDropList> BossDrop;
  Shared<Proto::CS::InstanceDropList> LevelDrop;
  Shared<Proto::CS::InstanceDropList> BrokenObjDrop;
  std::vector<Shared<Proto::CS::InstanceDOA_Drop>> InstanceDoaDropList;
  std::vector<Shared<Proto::CS::InstanceCollectionDrop>> InstanceCollectionDropList;
  std::string InstanceSpaceId;
  int32 mSoulCoreTrialId = 0;
  bool EnterNewPlayerGuide = false;
  bool EndlessReStart = false;
  int32 InstLeaveId = 0;
  int32 PlayTotalFailedTimes = 0;
  std::vector<Shared<Proto::Com::InstanceDropItem>> InstanceCardDropItems;
  Map<int32, ChapterActivityOpenInfo> openedChapterActivitys;
  std::vector<Shared<Proto::CS::DailyLevelInfo>> dailyLevelInfos;
  Map<Proto::CS::InstanceType, int32> DailyLevelCanEnter;  // entries left today
  int32 DailyLevelEnterLimit = 3;
  int32 DailyLevelDif = 1;
  Map<Proto::CS::InstanceType, int32> DailyLevelDifPass;
  std::vector<Shared<Proto::CS::ChapterHookRewardsInfo>> ChapterHookInfos;
  bool IsRequestOpenHookRewardsScreen = false;
  std::vector<std::pair<int32, int32>> ChapterHookGuideIds;  // chapter, difficulty
  Map<Proto::CS::RandomEventType, std::vector<Shared<LevelEventInfo>>> LevelEventInfos;
  Shared<Proto::CS::TOSAGetInfoRes> InstanceTOSAInfo;
  Shared<Proto::CS::LOLGetInfoRes> GreedBorderInfo;

  Shared<Proto::Com::InstanceInfo> GetInstInfo(int32 instance, int32 difficulty);
  bool IsInstancePass(int32 instance, int32 difficulty);
  bool IsInstanceUnlock(const Data::Instance& row);
  Ptr<Data::Instance> GetNextInst();  // the first story instance that can be played and has not been passed
  int32 GetRoleWorldProgress();       // its difficulty
  LevelCheckInfo GetLevelCheckState() const;
  bool IsInstanceInEvent(Proto::CS::RandomEventType type, int32 instance, int32 difficulty) const;
  void HandlerSpaceInstanceEnterRes(Shared<Proto::CS::InstanceEnterRes> reply);
  void HandlerSpaceInstanceLeaveRes(Shared<Proto::CS::InstanceLeaveRes> reply);
  void HandlerSpaceInstanceLeaveFaild();
  void HandlerSpaceInstanceQuitRes();
  void HandlerSpaceInstanceTryAgain();
  void HandleInstanceLuanRuRes(Shared<Proto::CS::InstanceLuanRuRes> reply);
  void UpdataAreaInfo(Shared<Proto::CS::InstanceLeaveRes> reply);  // what the pass opens; absent: what always is open

  // ---- Skills, skill tree and ghost gods
  int32 GetSkillLevel(int32 leafId, bool withExtra);  // 1 for a leaf that the role lacks
  // The actions that a skill plays with the role's weapon and imprint, separated by commas.
  std::string GetImprintActions(const Data::SkillUpgrade& skill, bool checkHammer);
  static int32 GetSkillLevel(int32 leafId, int32 job, const Map<int32, SkillLeafInfo>& leaves);  // of another role
  const Map<int32, EntryAdd>& SoulSkillCdLess();                                                 // by skill
  const Map<int32, EntryAdd>& SoulSkillSpLess();
  Map<int32, Map<int32, int32>>& SkillLinkDic();  // link -> position -> leaf; in a trial room, the room's own
  Map<int32, int32> skillDic0;                    // link 0, unless the server sends one
  Map<int32, float> SkillLinkCD;                  // ms
  void RefashSkillLinkCD();
  float GetSkillLinkCD(int32 link);         // ms, with what affixes take off
  void ApplySkillTree();                    // works out anew what the leaves of the role change
  Map<int32, SkillLeafInfo>& SkillInfos();  // by leaf; in a trial room, the room's own
  int32 CurLeafSkillSelect = 0;
  Proto::Com::ImprintType RoleImprintType{};
  std::array<int32, 4> ImprintEffectUpSpeedAdd{};
  std::array<int32, 4> ImprintEffectDownSpeedSub{};
  int32 ProCounterAttackCount = 0;
  bool MalespecialRollFemaleOpen = false;
  bool FemalespecialRollFemaleOpen = false;
  int32 SpecialRollHarmless = 100;  // per cent
  int32 SpecialRollSpeedUp = 100;   // per cent
  float PerSecondAdd = 1;           // energy gained a second
  float PerCostReduce = 0;
  ::WolfType WolfType{};
  int32 WolfTimeAdd = 0;
  bool OpenSickleImprint = false;
  std::vector<Shared<Proto::Com::GhoestGodBaseInfo>> ALLGhostGodList;
  std::vector<Shared<Proto::Com::GhostGodChip>> GhostChipList;
  int32 GhostBuffLevel = 0;
  int32 GhostSumFightingForce = 0;
  int32 GhostLeftFightingForce = 0;
  std::vector<bool> ghostSkillUseList;

  // ---- PVE arena
  Shared<Proto::CS::PVEGetArenaInfoRes> PVEArenaInfo;
  Shared<Proto::CS::PVEArenaMatchRes> PVEArenaMatchRes;
  Shared<Proto::CS::PVEArenaStartRes> PVEArenaStartRes;
  Shared<Proto::CS::PVEArenaGetResultRes> PVEArenaResult;

  // ---- Endless cloister, mystery rooms, ranked instances
  int32 EndLessMaxTimes();                           // rewards a day
  int32 GetHEndlessCloisterFloor(EndlessType type);  // that the role has reached
  bool EcPassedFloorAvailable = true;
  Map<int32, Shared<Proto::Com::MysteryInfo>> mysteryDic;  // by floor
  int32 MyECMysteryRoomFloor = 0;
  int32 MysteryRoomFloor = 0;
  Shared<Proto::CS::EnterMysteryRoomRes> MysteryRoomRes;
  bool NeedUpdateMysteryInfo = true;
  Shared<Proto::CS::EndlessSweepCountTrap> ECSweepCountTrap;
  Shared<Proto::CS::EndlessSeasonInfoRes> endlessSeasonInfo;
  Shared<Proto::CS::EndlessSeasonInfoRes> endlessTalentSeasonInfo;
  bool endlessSeasonOpen = false;
  bool endlessTalentSeasonOpen = false;
  Shared<Proto::CS::EndlessRankListRes> endlessRankList;
  Shared<Proto::CS::EndlessRankListRes> endlessTalentRankList;
  Map<int32, Shared<Proto::CS::EndlessLevelFastRes>> EndlessLevelFastDic;  // by instance
  Map<int32, Shared<Proto::CS::EndlessLevelFastRes>> EndlessTalentLevelFastDic;
  Map<int32, everRankPassInfo> InstacneRankPassInfo;  // by rank id
  Shared<Proto::Com::GetInstanceRankInfoRes> instanceRankList;
  Shared<Proto::Com::InstanceRankSeasonInfoRes> instanceRankSeasonInfoRes;
  Shared<Proto::Com::InstanceRankSynthRankListRes> instanceRankSynthRankListRes;
  Shared<Proto::CS::CombatRankListRes> CombatRankList;

  // ---- Trial of the brave
  int32 TTOBDiff = 1;
  int32 TTOBDiffPass = 1;
  Shared<Proto::CS::WarriorRoleAttrInfo> TTOBRoleinfo;  // health and energy as fractions, both full at first
  Shared<Proto::CS::WarriorImageInfo> TTOBImageInfo;
  Shared<Proto::CS::OtherRoleInfoRes> curImageInfo;
  int32 IsSwitch = 0;
  Ptr<Data::WarriorTrialShop> TTOBShop;      // an empty row at first
  Ptr<Data::WarriorTrialBuff> TTOBBuffDrop;  // likewise
  Shared<Proto::CS::LeaveRes> TTOBLeaveRes;
  Map<int32, Shared<WarriorTrialBuffVo>> TTOBStoreInfos;  // by buff id
  Map<int32, Shared<WarriorTrialBuffVo>> TTOBBuffInfos;
  Map<int32, Shared<WarriorTrialBuffVo>> TTOBOtherPlayerBuffInfos;
  Map<int32, int32> TTOBStoreBuyInfos;  // buff id -> purchases
  int32 TTOBHpBuyCount = 0;
  int32 TTOBEnergyBuyCount = 0;
  int32 TTOBReviveBuyCount = 0;
  int32 TTOBRefreshBuyCount = 0;
  int32 TTOBStoreCoin() const { return TTOBStoreCoin_; }
  void SetTTOBStoreCoin(int32 coins);  // announces them first
  float ttobDiscount = 0;              // per cent
  int32 buffCountExtra = 0;
  float HelpScoreRatio();
  float TTOBPvpHurtPre = 1;
  int32 LayerBossDropCount = 0;
  bool ttobLobbyIn = false;
  bool ttobOtherPlayerLoadComplete = false;
  std::vector<Ptr<Data::WarriorTrialBossRandom>> ttobRandomBoss;
  int32 ttobRandomBossIndex = 0;
  std::string ttobUniqid;
  int32 TheTrialOfBraveOrderID() const { return TheTrialOfBraveOrderID_; }
  void SetTheTrialOfBraveOrderID(int32 order);  // a host tells its partner
  int32 NextLevelConfID = 0;
  int32 NextLevelBossCount = 0;
  std::vector<int32> TheTrialOfBraveNextOrderDoors;
  std::vector<int32> TheTrialOfBraveNextOrderBossCounts;
  Shared<Proto::CS::WarriorReWardRes> TheTrialOfBraveAward;
  std::vector<int32> lstMonster;
  std::vector<uint64> warriorFriends;
  int32 TTOBScoreRank = 0;
  int32 receivedRewardsCnt = 0;
  int32 ReceivedRewardsMax();
  Shared<Proto::CS::TTOBLastSeasonInfoRes> ttobLastSeasonInfoRes;
  Shared<Proto::CS::TTOBSeasonInfoRes> ttobSeasonInfoRes;
  bool ttobSeasonOpen = false;
  Shared<Proto::CS::TTOBRankListRes> ttobRankListRes;
  std::string roleIDE = "standby_select_4";  // idle animation of the assisting role's model

  // ---- God challenge
  Shared<Proto::CS::COGGetInfoRes> COGInfo;
  Shared<Proto::CS::COGEnterBattleTrap> COGBattleTrap;
  Shared<Proto::CS::COGRoomUpdateTrap> COGRoomInfo;
  Shared<Proto::CS::COGRewardTrap> COGResultReward;
  Shared<Proto::CS::SpaceTickTrap> COGSpaceTickTrap;
  uint64 COGCurrentRoomId = 0;
  int32 COGCurrentInstanceId = 0;
  COG_MODE COGMode{};
  std::vector<Shared<Proto::CS::OtherRoleInfoRes>> creatCOGFriendList;
  std::string COGServerMonsterName;
  Shared<Proto::CS::COGGetEverInvitedListRes> COGEverInvitedList;
  Shared<Proto::CS::COGOfflineEnterBattleTrap> COGOfflineBattleTrap;
  Shared<Proto::CS::COGOfflineRewardTrap> COGOfflineResultReward;
  Shared<RecRankLst> COGRankLst;
  std::deque<Action<std::string>> COGOllineRankSeasonResSuccessAction;
  std::deque<Action<>> COGOllineRankSeasonResFailAction;
  std::deque<Action<std::string>> COGOllineUpdateRecordSuccessAction;
  std::deque<Action<>> COGOllineUpdateRecordFailAction;
  int32 CC_COG_OfflineRewardTimes = 0;
  Shared<Proto::CS::CC_COG_TEAM_SEASONInfoRes> cC_COG_TEAM_SEASONInfo;
  Shared<Proto::CS::CC_COG_TEAMPlayerListRes> cC_COG_TEAMPlayerListRes;

  // ---- World boss
  Shared<Proto::CS::WorldBossActivityInfo> WorldBossInfo;
  uint64 WorldBossBossHP = 0;
  std::string WorldBossBossKIllerName;
  bool WorldBossNeedRepair = false;
  uint64 WorldBossRepairLeftTime = 0;
  int64 WorldBossLeftBeginTime = 0;
  int64 WorldBossSenoirWeaponLeftBullets = 0;
  std::vector<Shared<Proto::CS::WorldBossBatteryInfo>> WorldBossBatteryInfo;
  std::vector<Shared<Proto::CS::WorldBossPlayerInfo>> WorldBossPlayerInfo;
  Shared<Proto::CS::WorldBossRankInfo> WorldBossRankInfo;

  // ---- Team battle
  std::vector<Shared<Proto::CS::TeamBattleInstanceInfo>> TeamBattleInstList;
  std::vector<Shared<Proto::CS::TeamBattleInstanceInfo>> TeamBattleLevelList;
  Shared<Proto::CS::TeamBattleInstanceInfo> SelectTeamBattleInstInfo;
  int32 selectTeamBattleIndex = 0;
  int32 TeamBattleScore = 0;
  int32 TeamBattleIntstanceRewardCount = 0;
  int32 TeamBattleLevelRewardCount = 0;
  Shared<Proto::CS::TeamBattleInstanceFinishRes> TeamBattleInstanceFinishResMsg;
  Ptr<Data::MultiplayerNest> SelectMultiplayerNest;
  Ptr<Data::MultiplayerBoss> SelectMultiplayerBoss;
  int64 TeamBattleStartTime = 0;  // ticks of 100 ns since year 1
  int64 TeamBattleEndTime = 0;
  int64 TeamBattleNextStartTime = 0;
  Shared<Proto::CS::TeamBattleSeasonInfoRes> teamBattleSeasonInfoRes;
  Shared<Proto::CS::TeamBattleRankListRes> teamBattleRankList;
  Shared<Proto::CS::TeamBattleLastSeasonInfoRes> TeamBattleLastSeasonInfo;
  ::TeamBattleInstType TeamBattleInstType = ::TeamBattleInstType::Plot;

  // ---- Player fights, invasions, hall of fame
  Shared<Proto::CS::PVPGetHistoryInfoRes> PvpHistoryInfos;
  Shared<Proto::CS::PVPSeasonInfoRes> PvpSeasonInfoRes;
  Shared<Proto::CS::PVPRank> RoleCurRankInfo;
  Shared<Proto::CS::PVPGetTotalRankRewardRes> TotalRankRewards;
  Shared<Proto::CS::PVPFinishRes> PvpFinishRes;
  std::string PvpUniqid;
  Shared<Proto::CS::InvadeSeasonInfoRes> invadeSeasonInfoRes;
  Shared<Proto::CS::InvadeRankListRes> invadeRankListRes;
  Shared<Proto::CS::GetFameHallInfoRes> getFameHallInfoRes;
  Map<Proto::CS::InvatesType, std::vector<Shared<Proto::CS::OtherRoleInfoRes>>> invatesDic;

  // ---- Friends and mail
  std::vector<Shared<Proto::Com::FriendInfo>> mFriendInfoList;  // friends and blocked players
  std::vector<Shared<Proto::Com::FriendInfo>> FriendRecommendList;
  std::vector<Shared<Proto::Com::FriendInfo>> FriendApplyInfoList;
  int32 FriendPowerReciveTime = 0;
  Shared<FriendNetInfo> FriendInfo();
  std::vector<Shared<Proto::CS::StrangerInfo>> StrangerInfoList;
  std::vector<InviteMsgItem> InviteMessages;  // oldest first
  std::vector<Shared<Proto::Com::MailInfo>> LstMails;
  bool HaveMailNew = false;
  bool HaveMailGetReq = false;  // the mails have been loaded
  void HandlerMailList(Shared<RecMailList> reply);
  void HandleSupplementMail(Shared<Proto::CS::SupplementTransactionInfoRes> reply);
  void HandleSupplementRewardRes(Shared<Proto::CS::SupplementTransactionRes> reply);
  void HandlerAllRewardsRes(Shared<RecPickMailAttachment> reply);
  void HandleMailMarkReadRes(Shared<Proto::CS::MailMarkReadRes> reply);
  void HandlerDelRes(Shared<Proto::CS::MailHandleRes> reply);
  void HandlerDelAllSystemsRes();
  void HandlerMailSendTrap(Shared<Proto::CS::MailSendTrap> trap);
  void HandlerNewMailTrap();
  Shared<Proto::Com::MailInfo> GetMailInfoByMailId(uint64 id);
  std::vector<Shared<Proto::Com::MailInfo>> GetMailInfoByMailType(Proto::Com::MailType type);
  void DelByMailId(uint64 id);
  bool HaveNotReadMail(Proto::Com::MailType type);
  static std::vector<uint64> MailIdsOf(const std::string& text);  // "12;34"

  // ---- Chat
  Map<uint64, std::vector<Shared<ChatMessage>>> friendMessageListDic;  // by partner
  std::vector<Shared<ChatMessage>> worldMessageList;
  std::vector<Shared<ChatMessage>> guildMessageList;
  std::vector<Shared<ChatMessage>> campMessageList;
  std::vector<Shared<ChatMessage>> multiSystemMessageList;
  bool isDirty = false;    // multiSystemMessageList is not saved yet
  int64 lastSendTime = 0;  // of the last line to the world channel
  bool isBanned = false;
  int64 bannedTime = 0;  // ticks of 100 ns since year 1

  // ---- Guild and other players
  Shared<GuildData> GuildNetInfo();
  Shared<Proto::CS::GuildSeasonInfoRes> guildSeasonInfoRes;
  Shared<Proto::CS::GuildRankListRes> guildRankListRes;
  std::vector<GuildRank> resGuildInfos;
  Shared<Proto::CS::GuildGraceInfoRes> guildGraceInfo;
  uint64 CheckRoleID = 0;  // the player being looked at
  Shared<Proto::CS::RoleGetOtherRoleInfoRes> CheckRoleInfo;
  Shared<Proto::CS::FetchDetailInfoRes> CheckRoleEquipInfo;
  Map<uint64, Shared<Proto::CS::OtherRoleInfoRes>> OtherRoleInfoResDic;
  std::vector<uint64> homeAllPlayer;

  // ---- Draws, shops and payments
  Shared<Proto::CS::ResDrawCardPoolList> DrawPool;
  Shared<Proto::CS::DrawCardPoolInfo> SelectPool;
  Shared<Proto::CS::ResDrawHistory> drawHistory;
  bool IsDrawCallInit = false;
  Shared<Proto::Com::ShopRoleInfo> ShopInfo;
  std::vector<Shared<Proto::Com::ShopItem>> ShopItemList;
  Shared<ShopInfoManager> ShopInfoNew();
  Shared<Proto::CS::ResShopInfo> Kyv2ShopInfo;
  Shared<Proto::CS::ExchangeShopRes> Kyv2ExchangeShopInfo;
  Proto::CS::ShopType CurrentShopType{};
  Shared<Proto::CS::HunYuShopInfo> hunyuSopInfo;
  Shared<Proto::CS::ResSaleInfo> saleInfo;
  std::vector<Shared<TransactionPriceInfo>> transactionPriceList;
  std::vector<Shared<Proto::Com::LotteryRecord>> FilterLst;
  static constexpr bool IsNeedPay = true;
  static constexpr bool IsTransaction = true;

  // The role is in the room where a soul core can be tried with borrowed equipment and skills.
  bool isInTrialRoom() const;

 private:
  Shared<::VersionActivityManager> VersionActivityInfoNew_;
  Shared<::EventInfoManager> EventInfoManager_;
  Shared<PushGiftManager> PushGift_;
  Shared<::OldCacheRoleInfo> OldCacheRoleInfo_;
  Shared<::HeadIconInfo> HeadIconInfo_;
  Shared<::OldOnesInfo> OldOnesInfo_;
  Shared<::EntryMgr> EntryMgr_;
  Shared<EntryControl> TempEntryControl_;
  Shared<QuestNetInfo> QuestInfo_;
  Shared<::QuestGuideInfo> QuestGuideInfo_;
  Shared<PassportInfoManager> PassportInfo_;
  Shared<FashionInfoManager> FashionInfo_;
  Shared<FriendNetInfo> FriendInfo_;
  Shared<GuildData> GuildNetInfo_;
  Shared<ShopInfoManager> ShopInfoNew_;

  void CallJobChange(int32 skillType);
  void GoIntoLevel();
  void ComputeRoleAttrInfo();
  void ProcessRoleAttrInfo(const Proto::Com::RoleAttrInfo& received, bool change);
  void ProcessRoleEntryInfo(const Proto::Com::RoleEntryInfo& received);
  int32 EquipFightLevel();
  int32 SoulCoreFightLevel();
  void ApplySkillLeaf(int32 leafId);
  void ApplySkillLeafFunc(int32 function, const std::string& parameter, int32 leafLevel);
  bool WearsWeaponFashion(std::initializer_list<int32> equipIds);
  bool IsActiveRuneWord(int32 word, const RuneLink& runes, int32 wearPos);

  int32 OnlyJobId_ = 0;          // 0: not worked out yet
  int32 TestChangeJobSign_ = 0;  // parts of a change of job during a fight; -1: a change outside of one
  bool DoingTestChangeJobSign_ = false;
  bool IsHammerOnBody_ = false;
  bool IsSickleOnBody_ = false;
  Map<int32, int32> RepeatRuneWordsOnBody_;
  Map<uint64, Shared<RoleBagItemVo>> EquipsOnBody_, EquipsOnBodyTrial_;
  Map<int32, Shared<SoulCoreItemVo>> SoulCoreBagitems_, SoulCoreBagitemsTrial_;
  Map<int32, Shared<SoulCoreLinkInfo>> SoulCoresOnSkills_, SoulCoresOnSkillsTrial_;
  Map<int32, Map<int32, int32>> SkillLinkDic_, SkillLinkDicTrial_;
  Map<int32, SkillLeafInfo> SkillInfos_, SkillInfosTrial_;
  int32 InstEnterId_ = 0;
  Ptr<Data::Instance> InstEnterData_;
  int32 InstanceRankLevelId_ = 0;
  int32 LevelDif_ = 0;
  int32 EndLessMaxTimes_ = 0;      // 0: not read yet
  float HelpScoreRatio_ = -1;      // -1: not read yet
  int32 ReceivedRewardsMax_ = -1;  // -1: not read yet
  int32 TTOBStoreCoin_ = 0;
  int32 TheTrialOfBraveOrderID_ = 0;
};
