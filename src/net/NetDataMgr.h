/*
 * Declares the store that keeps what the server has said and answers questions about it for the
 * rest of the client. Replies come in through the Handle... methods, rest in public fields, and
 * are read there or through lookup methods. Some values are reached by a method because reading
 * one makes a holder, fills a cached number or chooses between the role's own map and that of a
 * trial room. Setters stand where a change has to reach more than one field. CacheClear() makes
 * the store ready for another role, and Store() is the way in.
 */
#pragma once

#include <array>
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "Forward.h"
#include "app/AppGlobal.h"
#include "lang/Lang.h"
#include "net/StoreRecords.h"
#include "net/records/RuneLink.h"

// The names are enough here, since these types stand behind Shared, Handle or a reference wherever
// the class uses them. Whoever looks inside such a record includes its own header, and a change to
// the record does not touch the files that merely include the store.
class EntityMonsterNormal;
class EntryControl;
class EntryMgr;
class EventInfoManager;
class FashionInfoManager;
class FriendNetInfo;
class GuildData;
class Label;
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
// An enum that is declared with its underlying type can be passed and returned by value before its
// values are known. Its definition must name int32 as well, or the two declarations contradict
// each other and do not compile.
enum class EndlessType : int32;
enum class UnitCamp : int32;
struct ChatMessage;
struct CustomRoomProperty;
struct EntryItem;
struct FAQInfomation;
struct FeedbackChatMessage;
struct GetPreAccountListRes;
struct InviteGuildMember;
struct KicksOfflineMsg;
struct LoadFashionInfo;
struct NotifyMsg;
struct RandomNameRes;
struct RecGuildMemberList;
struct RecMailList;
struct RecPickMailAttachment;
struct RecRankLst;
struct ResSkillLeafAllInfo;
struct ResSkillLinkInfo;
struct ResSkillUnload;
struct RoleBagItemVo;
struct ServerTimeRes;
struct SoulCoreInfo;
struct SoulCoreItemVo;
struct SoulCoreLinkInfo;
struct SoulcoreBagInfoRes;
struct TransactionPriceInfo;
struct WarriorTrialBuffVo;

// What the server has said about the account and the logged-in role. Replies are kept as they came; lists of records
// hold the same objects as the replies. Reached through Store().
//
// Members written as calls do something on reading or writing. The holders among them (QuestInfo() and the like) are
// made on first use.
class NetDataMgr {
 public:
  NetDataMgr();
  ~NetDataMgr();
  // Copying a Shared copies the pointer and not the record. A second store would therefore hold
  // the same reply objects as the first, and a change made through one would show in the other.
  NetDataMgr(const NetDataMgr&) = delete;
  NetDataMgr& operator=(const NetDataMgr&) = delete;

  // On the way back to login: drops what the next role must not find; role record and attributes stay until it comes.
  void CacheClear();
  // Clearing is not final: the next call of QuestGuideInfo() makes an empty holder. Whoever has
  // kept the old Shared goes on with the old object, which no longer gets what the store learns,
  // so ask for the holder again after a clear. The same holds for the four clears below.
  void ClearQuestGuideInfo() { QuestGuideInfo_ = nullptr; }
  void ClearFashionInfo() { FashionInfo_ = nullptr; }
  void ClearHeadIconInfo() { HeadIconInfo_ = nullptr; }
  void ClearOldOnesInfo() { OldOnesInfo_ = nullptr; }
  void ClearOldCacheRoleInfo() { OldCacheRoleInfo_ = nullptr; }
  // Empties the cores in the bag and on skills, YokeList, the bag lists 1 to 5 and the functional
  // list 1. It reaches the first two through their methods, so in a trial room the room's own maps
  // are emptied and the role's stay.
  void ClearSoulCoreBag();
  // Forgets equipment only: worn pieces, worn fashions, RoleBagEquips and the sorted lists 1 to 4.
  // RoleBagitems, RoleRuneItems and RoleBagFashions keep what they have, so a caller that wants
  // the whole bag gone has to empty those too.
  void ClearRoleBagItem();

  // ---- Kept over every reset of the store
  static constexpr int32 messageMaxCount = 50;  // of the world, guild and camp chat
  static Handle<SceneObject> otherPlayerMode;                        // model of the role that assists in a trial
  static Map<std::string, std::string> Csv_Md5Dic;                   // digest of each table, by its name
  static void SetCsv_Md5Dic(Map<std::string, std::string> digests);  // asks the server for tables that differ

  // ---- Account, server and login
  uint32 playerUin = 0;
  uint64 roleId = 0;  // 0 after the role's logout
  // Null until something is put in. The same goes for the other Shared fields, except for the
  // eight that the constructor makes, among them RoleBaseInfo and RoleAttackInfo. Test for null
  // before reading one that a reply has to bring.
  Shared<Proto::CS::EnterRes> enterRes;
  Shared<GetPreAccountListRes> PreAccountInfo;
  Shared<Proto::CS::GetRoleLoginListRes> roleLoginListRes;
  Shared<RandomNameRes> randomNameRes;
  Shared<ServerTimeRes> LastServerTime;
  Shared<NotifyMsg> SystemNotify;
  // The handlers take a Shared by value, so one can keep the reply at the price of a pointer. The
  // store and the sender of the message then share one object: a later change by either is seen by
  // both.
  void HandleSyncServertimeRes(Shared<ServerTimeRes> serverTime);
  std::string PVPServerIP;
  int32 PVPServerPort = 0;
  uint64 m_CurrentSpaceID = 0;  // world space that the role is in
  void HandleSystemNoticeTrap(Shared<Proto::CS::GmCmdSystemNoticeTrap> trap);
  void HandleSystemNotifyMsg(Shared<NotifyMsg> notice);
  void HandleSystemKicksOffline(Shared<KicksOfflineMsg> kick);

  // ---- Announcements and event pages
  std::vector<Shared<Proto::CS::AnnouncementInfo>> AnnountcementList;
  // There is room for eight replies, one bit each: when those with the bits 1 and 4 have arrived,
  // the value is 5. A ninth kind would need a wider type here and in LoadEventSet_Stable_Finish().
  uint8 _eventsStableChecked = 0;  // bits of the replies that have arrived
  uint8 _eventsRollChecked = 0;
  // There is one place for a callback, so two screens cannot wait here at the same time: what is
  // stored later takes the place of what was there.
  Action<> loadEventFinishCallBack;
  Shared<Proto::CS::OfficialAccountCommunityRes> OfficialAccounts;
  // A flat list of pairs: entry i has its item id at 2 * i and its count at 2 * i + 1. So 7, 3, 9,
  // 1 means three of item 7 and one of item 9. The length has to be even, and a loop over it goes
  // in steps of two.
  std::vector<int32> RewardOfficialList;  // item id, count, item id, count, ...
  std::vector<int32> RewardCommunityList;
  Shared<Proto::CS::SurveyQuestionRes> SurveyQuestion;
  std::vector<int32> RewardSurveyList;
  Shared<VersionActivityManager> VersionActivityInfoNew();
  void HandleAnnouncementGet(std::vector<Shared<Proto::CS::AnnouncementInfo>> announcements);
  bool EventCheckStableFinish() const;
  bool EventCheckRollFinish() const;
  void LoadEventSet_Stable_Finish(uint8 bits);
  void LoadEventSet_Roll_Finish(uint8 bits);
  void LoadEventSetAllFinishCallback(Action<> callback);
  void LoadEventPage_All();
  void LoadEventPage_Roll();
  void HandleOfficialAccountsGet(Shared<Proto::CS::OfficialAccountCommunityRes> reply);
  void HandleSurveyGet(Shared<Proto::CS::SurveyQuestionRes> reply);
  void HandleVersionAcitvityInfoRes(Shared<Proto::CS::VersionActivityRes> reply);
  void HandleVersionAcitvityInvadeActivityRes(Shared<Proto::CS::InvadeScoreRes> reply);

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
  // The leading :: is needed because the method has the name of the class. Inside NetDataMgr the
  // plain name means the method, so the type has to be fetched from the global scope. The same is
  // done for the other holders whose names coincide.
  Shared<::EventInfoManager> EventInfoManager();
  Shared<PushGiftManager> PushGift();
  int32 StoryVoiceAudio = 0;  // sound id of the story that is being read out
  void HandleSevenDaysState(Shared<Proto::CS::SevenDaysStateRes> reply);
  void CheckSevenDaysReward();
  Shared<Proto::CS::QuestInfo> GetSevenDayQuestInfo(int32 quest);
  void UpdateSevenDayQuestProgress(const std::vector<Shared<Proto::CS::QuestProgress>>& quests);
  void HandleSevenDayRewardGet(Shared<Proto::CS::SevenDayRewardGetRes> reply);
  void HandleSevenDayChestRewardGet(Shared<Proto::CS::SevenDayChestRewardGetRes> reply);
  void SevenDayGetShow(const std::vector<Shared<Proto::CS::ItemInfoTemp>>& items);
  // An item can be a key only once, so counts of the same item have to be added up before the
  // call: rewards of 2 and of 3 pieces of item 5 become the single entry 5 -> 5. Written one after
  // the other, the second count would replace the first.
  void GetRewardShow(const Map<int32, int32>& items);  // item id -> count, in the reward pop-up
  void HandleItemChoiceGift(const std::string& reward);
  // The type of the enum chooses between this method and the next. A plain number fits neither of
  // them, so an id from a table has to be cast to the right one of the two enums first; the same
  // number can mean a different activity in each.
  bool IsInActivityTime(Proto::Com::ActivityType type, Handle<Label> text);
  bool IsInActivityTime(Proto::Com::DailyActivityType type, Handle<Label> text);
  int32 GetActiveRatio(Proto::Com::ActivityType type);
  // Matches HandleRedeemCodeRes(), whose code and content have the types that the callback takes.
  // Register before the code is sent, because the answer carries nothing that would tell whom it
  // is for. There is one redeemCallBack, so a second registration replaces the first.
  void RegistRedeemCodeCallBack(Action<int32, std::string> callback);
  void HandleRedeemCodeRes(int32 code, const std::string& content);
  void HandleFAQuestionRes(std::vector<Shared<FAQInfomation>> questions);
  Shared<FAQInfomation> GetFAQuestion(int32 index);
  void SendFeedbackSuccess();
  void HandleGetFeedbackChatRes(std::vector<Shared<FeedbackChatMessage>> lines);
  Shared<Proto::Com::BusinessActivityInfo> FindActivity(int32 activityId);
  bool IsActivityInPending(int32 activityId);
  void UpdateActivityCompState(int32 activityId, bool complete);
  void UpdateActivityGetState(int32 activityId, bool reward);
  void HandleActivityGetRes(Shared<Proto::CS::GetBusinessActivityRes> reply);
  void HandleActivityOpenInfoGetRes(Shared<Proto::CS::ResActivityOpenInfoGet> reply);
  void HandleActivityPageWeightRes(Shared<Proto::CS::ResActivityPageWeight> reply);
  void HandleActivityCommitResOK(Shared<Proto::CS::BusinessActivityCommitRes> reply);
  void HandleActivityCommitResFail();
  Shared<Proto::Com::SevenDayInfo> GetSevenDayInfo(int32 dayIndex);
  void HandleOperationActivitySevenDayDailyRes(Shared<Proto::CS::OperationActivitySevenDayDailyRes> reply);
  void HandleOperationActivitySevenDayReceiveRewardRes(
      bool isSuccess, Shared<Proto::CS::OperationActivitySevenDayReceiveRewardRes> reply);
  void HandleOperationActivitySevenDayBuyRes(bool isSuccess);

  // ---- Role record, job and limits
  const Shared<Proto::Com::RoleInfo> RoleBaseInfo;  // one record for the store's whole life; replies are merged into it
  Shared<Proto::Com::VIPInfo> RoleVipInfo;
  // Const, whereas RoleJobId() is not, since that one may give the role a job. Code that merely
  // wants to look, perhaps before a job has been chosen, should ask here.
  int32 RoleJob() const;
  int32 RoleJobId();  // gives a role without a job the first one
  int32 DifficultyMode() const;
  CityFlagType RoleCityFlag() const;
  int32 JobSkillType() const;
  void SetJobSkillType(int32 skillType);
  int32 JobSkillTypeLast = 0;
  // OnlyJobId_ keeps the result, with 0 for not worked out yet. Whatever changes the job or the
  // skill type has to bring that 0 back; otherwise the id of the former job would go on being
  // returned.
  int32 OnlyJobId();         // job id of the present job and skill type
  // CacheClear() sets it to false again, so the mark of one role does not count for the next.
  bool fristSetJob = false;  // the skill type has been set since login
  bool DoingTestChangeJobSign() const { return DoingTestChangeJobSign_; }
  // The flag is private because a change of it also has to stop or resume the fight. Writing
  // DoingTestChangeJobSign_ directly would leave the fight as it was.
  void SetDoingTestChangeJobSign(bool doing);  // the fight pauses meanwhile
  void SetTestChangeJobSign(int32 parts);      // these parts of the change have arrived
  // Small texts that the server keeps for the role. The first also makes a missing one there.
  std::string GetSignStrValue(const std::string& key);
  // Const, and without the side effect of the method above: a missing text is not made on the
  // server. This is the one for checks that run often or that must not send anything.
  std::string GetSignStrValueWithOutClear(const std::string& key) const;
  bool isLimitState = false;   // equipment, skills and soul cores are a mode's preset
  bool isCogLimitTag = false;  // that preset is being put in place
  Shared<::OldCacheRoleInfo> OldCacheRoleInfo();
  Shared<::HeadIconInfo> HeadIconInfo();
  Shared<::OldOnesInfo> OldOnesInfo();
  void HandleRoleBaseInfo(Shared<Proto::CS::RoleBaseInfoRes> reply);
  void HandleRoleBaseChange(Shared<Proto::CS::RoleBaseInfoTrap> trap);
  void ShowTopLevelRule();
  void SetSignStrValue(const std::string& key, const std::string& value);  // here only
  static std::string RewardTag(int32 order, int32 progress);
  void HandGetAwardRes(Shared<Proto::CS::GetAwardRes> reply);
  int32 GetRecommendProgress(const Data::EquipRecommend& row);
  Shared<Proto::Com::LoginRoleInfo> GetRoleInfoByRoleId(uint64 id);
  Shared<Proto::Com::LoginRoleInfo> GetRoleInfoByRoleLv(int32 level);
  int32 MyCamp() const;  // 0 before one has been chosen
  bool IsUnlockJob(int32 job, int32 skillType);
  void ChangeJob(int32 skillType);
  void HandleChangeJob(bool success);
  void ChangeJobByTest(int32 skillType);  // in a fight
  void ChangeJobByTest();                 // the next one
  void HandleChangeJobSign(bool success);
  void ChangeJobSignError();
  int32 GetRoleEnergyCurrent();
  void BuyPowerRes(Shared<Proto::CS::RoleBuyPowerRes> reply);
  void PowerRecover();
  void HandleRolePowerChangeTrap(Shared<Proto::CS::RolePowerChangeTrap> trap);
  void PlatformSendGameEvent(const std::string& name, const std::string& extra);
  void HandleUseGiftCode(bool isSucc);
  void HandleRoleDoSystemSetupRes(bool isSucc, Shared<Proto::CS::RoleDoSystemSetupRes> reply);
  void CheckLevelUnlock(int32 level);
  void FuncUnlockPoptip(int32 level);
  // The static forms get the numbers or the role record from the caller and so serve for other
  // players as well. The form without arguments is not static because it needs the store's own
  // role.
  static std::string GetLevelShow(int32 level, int32 topLevel);
  std::string GetLevelShow();
  static std::string GetLevelShow(const Proto::Com::RoleInfo& role);
  static std::string GetLevelShow_2(int32 level, int32 topLevel, const std::string& colorAfter,
                                    const std::string& colorBefor, const std::string& topColor);
  static std::string GetLevelShow_2(const Proto::Com::RoleInfo& role, const std::string& colorAfter);
  // The level is packed / 10000 and the top level packed % 10000: 700012 stands for level 70 and
  // top level 12. A top level therefore has to stay below 10000, and int32 has room for levels up
  // to 214747 with any such top level.
  static std::string GetToplevelByRankLevel(int32 packed);  // level * 10000 + top level
  std::string GetLevelShowByEquip(int32 level, int32 topLevel);
  // With a result of 5, a piece that asks for level 60 can be worn from level 55 on. The number is
  // to be subtracted from the level of the piece, not added to that of the role, wherever the
  // level is shown.
  int32 EquipLessLevel();  // so many levels less are asked for
  int32 GetCreateEquipTopLevel();
  int32 SkillActiveCount(const Data::EquipRecommend& row);
  int32 EquipActiveCount(const Data::EquipRecommend& row);
  int32 WeaponActiveCount(const Data::EquipRecommend& row);

  // ---- Attributes, affixes and combat power
  Shared<Proto::Com::RoleAttrInfo> RoleAttackInfo;  // has all three layers from the start
  void UpdateRoleAttrs();                           // works them out anew
  // Returns a copy of the layer. Changing it does not change the role, and it does not follow
  // later changes; ask again after the attributes have been worked out anew. The same goes for the
  // method below.
  Proto::Com::RoleAttrLayer getRoleBaseAttrLayer();
  Proto::Com::RoleAttrLayer getRoleEquipAttrLayer();
  std::vector<Shared<Proto::Com::EntryAttr>> RoleEntryList;
  Map<int32, Map<int32, std::vector<Shared<EntryItem>>>> DependSoulcoreEntry;
  Map<int32, Shared<Proto::Com::RoleAttrInfo>> dicRoleJobAttackInfos;  // of other jobs
  Shared<Proto::Com::RoleSocialInfo> RoleSocialInfo;
  // Computed on each call and not remembered, so keep the result in a variable when it is needed
  // more than once. The number last reported is in fightForceSent: with 1200 there and 1250 here,
  // the server does not yet know of the last 50.
  int32 FightForce();  // combat power, computed anew
  // Writes into stored and merely reads received. The two have the same type and stand side by
  // side, so exchanging them would compile whenever both are variables, and would then overwrite
  // the reply instead of the role's layer.
  void ProcessRoleAttrlayer(Proto::Com::RoleAttrLayer& stored, const Proto::Com::RoleAttrLayer& received, bool change);
  int32 fightForceSent = 0;  // what the server was last told
  Shared<::EntryMgr> EntryMgr();
  Shared<EntryControl> TempEntryControl();
  void UpdateRoleAttrInLvUp();
  // Adds up the layers and returns the sum as a new object: 100 from the base, 30 from equipment
  // and 5 from the appended layer give 135. Since it is a sum, it must not be stored as one of the
  // layers, or the others would be counted twice.
  Proto::Com::RoleAttrLayer RoleAttrInfo() const;  // the sum of all layers
  Shared<Proto::Com::RoleAttrInfo> GetAttrInfoByJob(int32 jobId);
  bool CheckCampRewardRedPoint();
  void HandleRoleAttackInfo(Shared<Proto::CS::RoleAttrInfosRes> reply);
  void HandleRoleAttackChange(Shared<Proto::CS::RoleAttrInfoTrap> trap);
  void HandleRoleSocialInfoTrap(Shared<Proto::CS::RoleSocialInfoTrap> trap);
  void HandleCommonEventTrap(Shared<Proto::CS::RoleCommonEventTrap> trap);
  void HandleRoleGetAttrLayerByJobRes(Shared<Proto::CS::RoleGetAttrLayerByJobRes> reply);
  void HandleRoleSwitchCamp(int32 camp);
  void HandleRoleGetCampDayGiftRes(const Map<int32, int32>& gift, int64 time);
  void HandelGetSaviorSacrificeGiftRes(const Map<int32, int32>& gift);
  void HandleSwitchDifficultyRes(Shared<Proto::CS::SwitchDifficultyRes> reply);
  void HandleUnlockJobTrap(Shared<Proto::CS::UnlockJobTrap> trap);
  void HandleRoleSwitchCityRes(Shared<Proto::CS::RoleSwitchCityRes> reply);
  int32 FightLevel();  // combat power too
  // Judges the pieces that it is given, not those the role wears. So a set can be rated before it
  // is put on: copy the map of worn pieces, replace one and compare the two results.
  int32 GetEquipAndRuneFightLevel(const Map<uint64, Shared<RoleBagItemVo>>& pieces);
  int32 GetEquipFightVal(const Map<uint64, Shared<RoleBagItemVo>>& pieces);
  int32 GetSoulCoreFightLevel();
  int32 GetSoulCoreFightForce();
  int32 GetRuneFightVal(const Map<uint64, Shared<RoleBagItemVo>>& pieces);

  // ---- Main city, idle rewards and NPCs
  int32 tempLevel = 0;  // level whose new functions are being announced
  bool AreaIsActive(int32 area);
  Handle<UnitNpcInfo> curNpcInfo;        // whose screen is open
  Handle<UnitNpcInfo> curTiggerNpcInfo;  // whom the player last came near
  Shared<Proto::Com::AreaInfo> AreaInfo() const;
  bool AreaIsUnlock(int32 area);
  void HandleAreaInfoRes(Shared<Proto::CS::AreaRes> reply);
  void HandleGetAreaGift(Shared<Proto::CS::GetActiveAreaGiftRes> reply);
  void HandleGetAreaChest(Shared<Proto::CS::GetAreaChestRes> reply);
  void AreaActiveMainCity();
  void AreaInfoActive(int32 area);
  bool CheckAccumulateHookRewards(int32 hours);
  int64 GetChapterHookTime(int64 start);  // seconds
  void HandleTreeProgressInfoRes(Shared<Proto::CS::GetTreeProgressInfoRes> reply);
  void HandleUnlockTreeProgressRes(Shared<Proto::CS::UnlockTreeProgressRes> reply);
  bool AlreadyKnownNPC(int32 id);
  void MeetNPC(int32 id);

  // ---- Quests and tasks
  std::vector<int32> TaskCompleteIds;  // story, branch and activity quests
  std::vector<Shared<Proto::Com::PendingQuestInfo>> mLstTaskInDoing;
  std::vector<Shared<Proto::Com::PendingQuestInfo>> mLstDailyTaskInDoing;
  std::vector<int32> mLstCompleteDailyTaskIds;
  std::vector<Shared<Proto::Com::PendingQuestInfo>> mLstHuoyeInDoing;
  std::vector<int32> mLstCanAcceptTaskIds;
  // Returns a reference to a list of the store, not a copy. A loop over it must not accept, finish
  // or drop quests, because a vector that changes its length can move its entries and leaves the
  // loop with invalid iterators. GetInDoingTaskIds() returns a vector of its own.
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
  // CacheClear() empties its completeRings and doingRings, and leaves its other fields alone.
  GuideInfoVo CurrentGuide;
  void TriggerGuideEvent(GuideStartType type, const std::string& param);
  void TriggerGuideEnd(GuideEndType type, float delay);  // s
  void HandleQuestGetRes(Shared<Proto::CS::GetQuestRes> reply);
  void HandleTaskAccepted(Shared<Proto::CS::AcceptQuestTrap> trap);
  void HandleQuestAcceptChangeTrap(Shared<Proto::CS::QuestAcceptChangeTrap> trap);
  void HandleTaskCompleted(Shared<Proto::CS::CompleteQuestTrap> trap);
  void HandleTaskCommit(Shared<Proto::CS::CommitQuestRes> reply);
  void HandleTaskInfoChange(Shared<Proto::CS::QuestInfoTrap> trap);
  int32 GetStoryTaskStartLevel(int32 quest);
  Ptr<Data::Quest> GetMinUndoTaskId();
  int32 GetCompletedStoryTaskNum(int32 chapterIndex);
  // Gives the records and not their ids, in spite of the name. The vector belongs to the caller
  // and can be sorted or shortened freely, but the records in it are shared, so a change to one of
  // them is a change to that quest.
  std::vector<Shared<Proto::Com::PendingQuestInfo>> GetInDoingTaskIds(Proto::Com::TaskType type);
  bool IsTaskCompleted(int32 quest, Proto::Com::TaskType type);
  bool IsDoingTaskContFight(int32 chapter);
  void TriggerGuideEventInMainCity();
  void HandleGuideInfos(const std::vector<Shared<Proto::Com::GuideInfo>>& guides);
  void SetGuideInfoChange(int32 ring, bool finished, int32 guideId);
  // Has two results: the returned bool, and completedRing, which it can write through the
  // reference. Give the variable a value before the call, so that it can be told afterwards
  // whether a ring was reported.
  bool CheckNxtGuideStep(const Data::Guide& row, int32& completedRing);
  void ChangeGuideRing(int32 ring, int32 step, int32 guideId, bool finished);
  void ScheduleRing(Ptr<Data::Guide> row, Action<> callback);
  bool checkGuidePre(int32 ring, int32 level);
  bool checkGuidePre(const Data::Guide& row, int32 level);
  bool CheckGuideClose(const Data::Guide& row);
  bool CheckGuideFinish(int32 ring);
  void CheckInterruptGuides();
  void CheckCurrentStepIfInterrupt(Action<> first, Action<> second, Action<> third);
  bool PushNewGuideRing(int32 ring);
  void UpdateGuideInfo(const Map<int32, std::vector<Ptr<Data::Guide>>>& rings);
  std::vector<Shared<Proto::Com::FriendInfo>> FriendPowerList();
  void HandleDailyTaskTrap(Shared<Proto::CS::DailyTaskTrap> trap);
  void HandleDailyTaskRes(Shared<Proto::CS::DailyTaskRes> reply);
  void HandleUpdateDailyTaskRes(Shared<Proto::CS::UpdateDailyTaskRes> reply);
  void HandleReceiveDailyTaskRes(Shared<Proto::CS::ReceiveDailyTaskRes> reply);
  void HandleAddupTaskTrap(Shared<Proto::CS::AddupTaskTrap> trap);
  void HandleAddupTaskRes(Shared<Proto::CS::AddupTaskRes> reply);
  void HandleUpdateAddupTaskRes(Shared<Proto::CS::UpdateAddupTaskRes> reply);
  void HandleReceiveAddupTaskRes(Shared<Proto::CS::ReceiveAddupTaskRes> reply);

  // ---- Bag, equipment, fashions and runes; keys are unique item ids
  int32 GetRoleBagItemNumByDataId(int32 id);
  int32 GetRoleBagItemVoQtyByDataId(int32 id);  // currencies too
  // Affixes of the suits among these pieces, by affix.
  void GetEntryInSuit(const std::vector<Ptr<Data::Equip>>& pieces, Map<int32, Shared<Proto::Com::EntryAttr>>& entries);
  // The same of what the role wears. Suits of at least so many pieces may count as some more: what that adds.
  void GetEntryInSuit(Map<int32, Shared<Proto::Com::EntryAttr>>& entries);
  // With morePieces 1 and leastPieces 3, a suit of which three pieces are worn counts as four, and
  // added gets what the fourth brings. A suit of two pieces stays at two. entries and added have
  // the same type; the one for the extra comes second.
  void GetEntryInSuit(Map<int32, Shared<Proto::Com::EntryAttr>>& entries,
                      Map<int32, Shared<Proto::Com::EntryAttr>>& added, int32 morePieces, int32 leastPieces);
  // Takes the same kind of map as GetEntryInSuit() and GetEntryInFashion(), keyed by affix, so the
  // caller brings the map and can read the affixes of each source apart by giving each call a map
  // of its own.
  void GetEntryInEquip(Map<int32, Shared<Proto::Com::EntryAttr>>& entries);
  void GetEntryInFashion(Map<int32, Shared<Proto::Com::EntryAttr>>& entries);
  void TakeOfEquip(uint64 itemId);
  int32 checkSuitAttr(int32 suitId);  // worn pieces of a suit
  int32 MaxBagNum = 200;
  int32 CurrentBagNum = 200;
  int32 mMinBagNum = 20;
  // The key is the unique id of a stack, not the data id of its kind, so two stacks of one kind
  // are two entries. A question by data id has to look through the entries and may meet several.
  // Runes, equipment and fashions have maps of their own below.
  Map<uint64, Shared<RoleBagItemVo>> RoleBagitems;
  Map<uint64, Shared<RoleBagItemVo>> RoleRuneItems;
  Map<uint64, Shared<RoleBagItemVo>> RoleDrawItems;
  // A worn piece is found here and in EquipsOnBody(). Whoever goes through both meets it twice,
  // and a count of pieces that can be sold or taken apart has to leave the worn ones out.
  Map<uint64, Shared<RoleBagItemVo>> RoleBagEquips;  // worn pieces too
  Map<uint64, Shared<RoleBagItemVo>> RoleBagFashions;
  // Returns a reference to EquipsOnBody_ or EquipsOnBodyTrial_, depending on the room. Do not keep
  // it over entering or leaving the trial room: it would still lead to the other map. What is
  // written through it in the room does not reach the role's own equipment.
  Map<uint64, Shared<RoleBagItemVo>>& EquipsOnBody();  // in a trial room, the room's own
  Map<uint64, Shared<RoleBagItemVo>> FashionsOnBody;
  Map<uint64, Shared<RoleBagItemVo>> RoleBagEquipsTolevel;  // as the bag was on entering the level
  Map<Proto::Com::EquipWearPos, Shared<Proto::Com::EquipPosInfo>> mEquipPosInfo;
  // The key is the place on the body, so there is at most one pending change for each. When a
  // sword is put on and then exchanged for another before anything is sent, the second entry
  // replaces the first.
  Map<Proto::Com::EquipWearPos, Shared<Proto::Com::WearEquipInfo>> WearEquips;  // changes not sent yet
  Map<Proto::Com::EquipWearPos, Shared<Proto::Com::WearEquipInfo>> WearFathions;
  // Lists for display beside the maps, with the keys 1 to 8 from the constructor. They hold
  // pointers to the pieces, so a changed piece shows its new values at once, but it does not move:
  // when the change matters for the order, the list has to be sorted again.
  Map<int32, std::vector<Shared<RoleBagItemVo>>> lstBagEquipOrderAssistByType;
  // The constructor makes the lists for the values 0 to 4 of the enum. A value added to
  // RuneBagType needs that loop to be extended, or its list is missing until something is first
  // put in.
  Map<RuneBagType, std::vector<Shared<RoleBagItemVo>>> lstBagRuneOrderAssistByType;
  std::vector<int32> MultiResolveQuality;
  int32 targetId = 0;  // item that a guided sort brings to the front
  Map<uint64, int32> equipBattleScore;
  // A list and not a method, in spite of its name, so it is read without parentheses.
  std::vector<Shared<Proto::Com::EquipInfo>> GetNewEquipList;
  static constexpr const char* tagRefreshHandBook = "RefreshHandBook.GetItem";
  std::vector<uint64> BagRedPointIds;
  // Answers from a stored flag and does not look at the equipment. The flag is false at first, and
  // after the weapon has changed RefreshIsHammerOnBody() has to run before the answer can be
  // relied on. The sickle has the same pair.
  bool IsHammerOnBody() const;
  bool IsSickleOnBody() const;
  void RefreshIsHammerOnBody();
  void RefreshIsSickleOnBody();
  // Rune word and its level that runes form on a piece worn there; 0 and 0 for none.
  std::pair<int32, int32> GetActiveRuneWords(const RuneLink& runes, int32 wearPos);
  // A word that is active on two worn pieces has the entry word -> 2, one that is active nowhere
  // has none. The map belongs to the store and is counted anew when NeedRefreshRepeat says so,
  // hence the const reference: copy it to compare the state before and after a change.
  const Map<int32, int32>& RepeatRuneWordsOnBody();  // rune word -> worn pieces that have it active
  // True at first, so the first question counts. Whatever changes a worn piece or its runes has to
  // set it again, or the old numbers go on being used.
  bool NeedRefreshRepeat = true;
  int32 EquipWashCount = 0;
  int32 EquipWashResetLeftCount = 0;
  Shared<FashionInfoManager> FashionInfo();
  bool UseHunYuBuyTrick = false;  // the exchange screen's tick for paying with the premium currency
  bool IsBagFull() const;
  Shared<RoleBagItemVo> GetRoleBagItemVoById(uint64 id, BagShowType showType);
  Shared<RoleBagItemVo> GetRoleBagItemVoByDataId(int32 dataId);
  bool IsHaveItemOrEquip(int32 dataId);
  bool isAcquiredFashionByDataId(int32 dataId);
  bool IsHaveAttribute(Shared<Proto::Com::EquipInfo> piece, int32 attribute);
  bool IsHaveAttribute(const std::vector<Shared<RoleBagItemVo>>& pieces, int32 attribute);
  Map<int32, int32> GetRoleBagItemCount(int32 type);
  bool CheckCanChange(int32 targetId, int32 needNum);
  bool GetBagHasGhost(int32 ghostId);
  Shared<RoleBagItemVo> IsEquipOnBodyByDataid(int32 dataId);
  std::vector<Shared<RoleBagItemVo>> GetItemVoByDataId(int32 dataId);
  std::vector<Shared<RoleBagItemVo>> GetGhostMaterials();
  void HandleRoleBagItemGet(Shared<Proto::CS::GetItemRes> reply);
  void HandleRoleBagItemAdd(Shared<Proto::CS::AddItemTrap> trap);
  void HandleRoleBagItemDelete(Shared<Proto::CS::DelItemTrap> trap);
  void HandleEquipInfoChangeTrap(Shared<Proto::CS::EquipInfoTrap> trap);
  void HandleRoleBagExtendBagRes(Shared<Proto::CS::ExtendBagRes> reply);
  void HandleAddBagRedPointTrap(Shared<Proto::CS::AddBagRedPointTrap> trap);
  void RomveBagRedPoint(uint64 id);
  void HandlePlotDialogGetItemRes(Shared<Proto::CS::ItemGetPlotDialogRes> reply);
  // Returns a map of its own, unlike EquipsOnBody(): adding or removing an entry does not dress or
  // undress the role. The pieces in it are shared all the same, so a change to a piece is a change
  // to the real one.
  Map<uint64, Shared<RoleBagItemVo>> EquipsOnBodyByJob();
  Map<uint64, Shared<RoleBagItemVo>> FashionsOnBodyByJob();
  void UpdateRoleBagEquipsTolevel();
  // Takes the place as a number, whereas HaveEquipByWearPos() takes the enum. A protobuf enum
  // turns into a number by itself; the other way round needs a cast.
  Shared<RoleBagItemVo> GetRoleEquipByWearPos(int32 wearPos, bool fashion);
  // The type of the argument decides what is asked: uint64 is the unique id of one piece, int32
  // the data id of its kind. IsEquipWearInbody(5) therefore asks for a kind. Keep unique ids in
  // uint64 variables; cut down to int32, they would silently choose the other method.
  bool IsEquipWearInbody(uint64 itemId);
  bool IsEquipWearInbody(int32 itemDataId);
  bool HaveEquipByWearPos(Proto::Com::EquipWearPos wearPos);
  // Finds the piece for a cell of the bag's grid. gridNumPreRow must be the number of cells that a
  // row of that grid really has; with another number, the rows after the first would show the
  // wrong pieces. The row comes before the column.
  Shared<RoleBagItemVo> GetEquipInfoByPos(int32 row, int32 column, EquipBagShowType bagShowType, int32 gridNumPreRow);
  bool PutOnEquip(uint64 itemId);  // says whether it is a fashion
  void HandleCastingEvolutionRes(Shared<Proto::CS::CastingEvolutionRes> reply);
  // Differs from checkSuitAttr() by a capital letter and by the second parameter, through which
  // the caller's list is filled. A call without the list needs the other spelling.
  int32 CheckSuitAttr(int32 suitId, std::vector<int32>& missing);
  bool RuneWordsRepeat(int32 word);
  int32 GetActiveRuneWordsCount(int32 word);
  int32 GetStrengLvLimit();
  void HandleEquipPosInfosRes(Shared<Proto::CS::EquipPosInfosRes> reply);
  void HandleEquipPosInfoUpdated(Shared<Proto::Com::EquipPosInfo> place);
  void HandleEquipRefineRes(bool success);
  void HandleEquipStRes(Shared<Proto::CS::StrengEquipRes> reply);
  void HandleEquipWashAttrRes(Shared<Proto::CS::WashAttrEquipRes> reply);
  void HandleEquipConfirmWashRes(Shared<Proto::CS::ConfirmWashAttrRes> reply);
  // Returns its results through most and least, in this order, although the name ends in MaxMin.
  // Both are int32, so exchanging them compiles and turns the range round.
  static void GetAttValMaxMin(const RoleBagItemVo& item, int32& most, int32& least, const Proto::Com::EquipInfo& piece);
  // The sorted lists do not follow RoleBagEquips by themselves. A piece that comes into the map
  // has to be added here and one that leaves it taken out with LstBagEquipOrderAssistDelete();
  // otherwise the bag would show pieces that are gone or miss new ones.
  void LstBagEquipOrderAssistAdd(Shared<RoleBagItemVo> piece);
  void LstBagEquipOrderAssistDelete(uint64 id);
  void LstBagEquipOrderAssistSort();
  void LstBagEquipOrderAssistSortById(int32 dataId);
  bool LstBagEquipOrderAssistMultiResolvesRefresh();
  void EquipBagSortByAll();
  void EquipResolveSortByAll();
  // Returns a number for the order and not a bool. It cannot be handed to std::sort as it is,
  // since any result but 0 would count as true there, whichever of the two comes first; compare
  // the result with 0 in a lambda.
  static int32 SortEquipByLevel(const Shared<RoleBagItemVo>& a, const Shared<RoleBagItemVo>& b);
  static int32 SortEquipByQuality(const Shared<RoleBagItemVo>& a, const Shared<RoleBagItemVo>& b);
  // A reference to the store's own list: sorting or emptying it changes what the bag shows. Take a
  // copy for a list that is filtered for one screen only.
  std::vector<Shared<RoleBagItemVo>>& GetBagEquipOrdeByType(EquipBagShowType showType);
  int32 GetRoleEquipCountByBagType(EquipBagShowType bagShowType);
  void HandleRoleBagEquipGet(Shared<Proto::CS::GetEquipRes> reply);
  Shared<Proto::Com::EquipInfo> GetEquipInfoById(int32 dataId);
  void ClearNewEquipList();
  void HandleRoleBagRuneGet(Shared<Proto::CS::GetRuneRes> reply);
  void HandleRoleChangeRuneGet(Shared<Proto::CS::GetRuneRes> reply);
  void RuneTypeClassify(Shared<RoleBagItemVo> stack);
  void RuneTypeClassifyDelet(Shared<RoleBagItemVo> stack);
  void UpdateRuneTypeClassify(Shared<RoleBagItemVo> stack);
  // Returns the store's list by reference, as GetBagEquipOrdeByType() does for equipment, so
  // changes to it last.
  std::vector<Shared<RoleBagItemVo>>& GetRuneBagItemVoSByType(RuneBagType type);
  int32 RuneBagCount();
  std::vector<Shared<RoleBagItemVo>> GetRuneBagItemVoById(int32 kind);
  bool EquipHaveRuneByid(const Proto::Com::EquipInfo& piece, int32 kind);
  bool GetRuneWordFinishByRuneword(const Data::RuneWords& word, Shared<Proto::Com::EquipInfo> piece);
  Shared<RoleBagItemVo> GetRuneBagItemVoMaxLevelById(int32 kind, Shared<Proto::Com::EquipInfo> piece);
  bool GetRuneState(const RoleBagItemVo& piece);
  RuneUplevelState GetRuneUplevelState(int32 itemId, bool isEquipped);
  bool GetRuneUplevelState();
  bool GetBagHaveMoreLevel(int32 runeItemId);
  bool GetRuneWordsMore(const RuneLink& runes, Ptr<Data::RuneWords> word);
  bool GetRuneWordsState(int32 word, const RuneLink& runes, int32 wearPos);
  int32 GetRuneWordsLevel(int32 word, const RuneLink& runes);
  void HandleRuneReplaceRes();
  void HandlePosUnlockRes();
  void HandlePosRandomRes();
  void HandleCompoundRes(Shared<Proto::CS::RuneCompoundRes> reply);
  void HandleEquippedUpgradeRes(Shared<Proto::CS::EquippedUpgradeRes> reply);

  // ---- Soul cores; keys are core ids
  int32 MaxSoulCoreBagNum = 200;
  // The same choice between two maps as for EquipsOnBody(), and the same rule: do not keep the
  // reference over entering or leaving the trial room. The key is the id of one core, so two cores
  // of the same kind are two entries.
  Map<int32, Shared<SoulCoreItemVo>>& SoulCoreBagitems();       // in a trial room, the room's own
  Map<int32, Shared<SoulCoreLinkInfo>>& SoulCoresOnSkills();    // likewise
  Map<int32, Shared<SoulCoreItemVo>> SoulCoresOnSkillsTolevel;  // as they were on entering the level
  Map<int32, Shared<SoulCoreItemVo>> SoulCoreItemsTolevel;
  std::vector<Ptr<Data::Yoke>> YokeList;
  // A stored sum, so it does not follow SoulCoresOnSkills() by itself. After cores have been put
  // on or taken off, it has to be set anew before the cost is compared with its limit.
  int32 SoulCoresCost = 0;  // of those on skills
  void SetSoulCoresCost(bool updateLevel);
  // The constructor makes the keys 1 to 5, 7 to 11, 13 and 14. ClearSoulCoreBag() empties 1 to 5.
  // As with the equipment lists the entries are pointers, so a grown core shows its new values but
  // keeps its place until the list is sorted.
  Map<int32, std::vector<Shared<SoulCoreItemVo>>> lstSoulCoreBagOrderAssistByType;
  // Has the keys 1 and 7 from the start; ClearSoulCoreBag() empties the list under 1.
  Map<int32, std::vector<Shared<SoulCoreItemVo>>> lstSoulCoreFunctionalOrderAssistByType;
  Shared<SoulCoreItemVo> soulCoreSelect;
  std::vector<Shared<SoulCoreItemVo>> SoulCoreitemsQuickSelect;
  std::vector<int32> lstUpgradeChooseItems;
  // Both are null while no swap is pending. Read them as a pair: one place alone says nothing
  // about where its core is to go.
  Shared<SoulCoreLinkInfo> infoSelect;  // the two places of a pending swap
  Shared<SoulCoreLinkInfo> infoTarget;
  int32 starLow = 2;  // bounds of the breach shortcut
  int32 starUp = 16;
  int32 qualityLow = 2;
  int32 qualityUp = 5;
  int32 listCount = 5;
  Map<int32, int32> SameCardsNumber;  // layer -> cores in the bag
  void HandleSoulCoreBagRefresh(Shared<SoulcoreBagInfoRes> reply);
  int32 CurrentSoulCoreBagNum();
  bool IsSoulCoreBagFull();
  Shared<SoulCoreItemVo> GetSoulCoreBagItemVoById(int32 id);
  // Takes the data id of a kind, although the name says no more than id. The id of one core goes
  // to GetSoulCoreBagItemVoById(). Both are int32, so the compiler does not notice a mix-up.
  int32 GetSoulCoreNumById(int32 dataId);
  bool IsHaveSoulCore(int32 dataId);
  Shared<SoulCoreItemVo> GetSoulCoreInBagByLayer(int32 layer);
  bool IsSoulCoreWearInSkillById(int32 id);
  // Asks by the data id of the kind, while IsSoulCoreWearInSkillById() asks for one core. With two
  // cores of a kind and one of them on a skill, this one says yes for the kind, and the other says
  // no for the core in the bag.
  bool IsSoulCoresOnSkillsByDataid(int32 dataId);
  Shared<SoulCoreLinkInfo> GetSoulCoreWearInSkillByLayer(int32 dataId, int32 layer);
  // Three numbers of one type that have to come in the order link, position, slot. In another
  // order the call compiles and asks about another place.
  Shared<SoulCoreLinkInfo> GetSoulCoreSkilllinkItemVoByPos(int32 link, int32 position, int32 slot);
  std::vector<Shared<SoulCoreInfo>> EquipedSoulcore();
  bool IsSoulCorelectedById(int32 id);
  bool IsSoulCoreMatchableSoulSkill(int32 id, int32 leaf);
  bool IsSoulCoreCanFetter(int32 id);
  int32 SoulCoresCostMax();
  int32 GetSoulCoreCostMax(int32 level);
  int32 SoulNeedLess();
  bool IsSoulCoreCostFull();
  // Static and given table rows, not cores of the role, so the cost of a set can be asked before
  // any of it is put on a skill. The cost of what is on the skills now is in SoulCoresCost.
  static int32 GetSoulCoreCost(const std::vector<Ptr<Data::Soulcore>>& cores);
  void UpdateSoulCoresOnSkillsTolevel();
  void UpdateSoulCoreItemsTolevel();
  int32 GetSoulCoreCountByBagType(SoulCoreBagShowType type, SoulCoreSortType sort);
  // A reference to the store's list, so a change to it lasts. Adding a core to the bag while going
  // through the list can invalidate the loop.
  std::vector<Shared<SoulCoreItemVo>>& GetSoulCoreItems(SoulCoreBagShowType type);
  // As with GetEquipInfoByPos(), cellsPerRow must be the real width of the grid that is shown.
  Shared<SoulCoreItemVo> GetSoulCoreInfoByPos(int32 row, int32 column, SoulCoreBagShowType type, int32 cellsPerRow);
  void HandleRoleSoulCoreEquip();
  void HandleRoleSoulCoreUnequip();
  void HandleRoleSoulCoreExchange(const std::vector<SoulCoreLinkInfo>& places);
  void ChangeSoulCoreInfo(Shared<SoulCoreLinkInfo> select, Shared<SoulCoreLinkInfo> target);
  void ConfirmSoulCoresFetter(const SoulCoreItemVo& core);
  // The result goes into the caller's list. Hand in an empty one, so that it does not matter
  // whether the old entries are kept.
  void GetYokeList(std::vector<Ptr<Data::Yoke>>& yokes);  // those in effect, with the cost
  void CheckTakeOffSoulCore();
  void LstSoulCoreBagOrderAssistAdd(Shared<SoulCoreItemVo> core);
  void LstSoulCoreBagOrderAssistDelete(int32 id);
  void LstSoulCoreBagOrderAssistSort();
  void LstBagSoulCoreOrderAssistSortById(int32 dataId);
  void LstSoulCoreCultivateOrderAssistSort();
  void LstBagSoulCoreCultivateOrderAssistSortById(int32 dataId);
  void LstSoulCoreOrderAssistCultivateAdd(Shared<SoulCoreItemVo> core);
  void LstSoulCoreOrderAssistEquipRefresh();
  std::vector<int32> LstSoulCoreOrderAssistMultiResolvesRefresh();
  bool LstSoulCoreOrderAssistUpgradeRefresh(const std::vector<int32>& chosen);
  std::vector<Shared<SoulCoreItemVo>> UpgradeQuickSelectSoulCoreInfoGet(int32 count, const std::vector<int32>& chosen);
  bool LstSoulCoreOrderAssistFuseRefresh(const std::vector<int32>& chosen);
  bool LstSoulCoreOrderAssistBreachRefresh(const std::vector<int32>& chosen);
  bool LstSoulCoreOrderAssistSublimationRefresh(const std::vector<int32>& chosen);
  bool LstSoulCoreOrderAssistAdvancedRefresh();
  bool CheckLevelUpSoulCoreAssist(const SoulCoreItemVo& core);
  bool CheckBreachSoulCoreAssist(const SoulCoreItemVo& core);
  std::vector<Shared<BreachShortcutRowData>> BreachShortcutExecution();
  void HandleRoleSoulCoreGet(const std::vector<Shared<SoulCoreInfo>>& cores);
  void HandleRoleSoulCoreDelete(const std::vector<int32>& ids);
  void HandleRoleSoulCoreFenJie(const Map<int32, int32>& paybacks);
  void HandleRoleSoulCoreProtected(int32 id, bool protect);
  void HandleRoleSoulCoreUpgrade(Shared<SoulCoreInfo> core);
  void HandleRoleSoulCoreFuse(Shared<SoulCoreInfo> core);
  void HandleRoleSoulCoreBreach(Shared<SoulCoreInfo> core);
  void HandleRoleSoulCoreBreachList(const std::vector<Shared<SoulCoreInfo>>& cores,
                                    const std::vector<int32>& materials);
  void HandleRoleSoulCoreAdvanced(Shared<SoulCoreInfo> core);
  // There is no field for this in the class, so the answer is kept elsewhere and CacheClear() does
  // not set it back here. SetShowFuseWarning() is the way to change it.
  bool showFuseWarning() const;
  void SetShowFuseWarning(bool show);

  // ---- Instances, levels and drops
  int32 expansionVersion = 1;
  Ptr<Data::VersionSwitch> CurVersionData;  // no row: every version is open
  int32 InstLastNormalId = 0;               // the level of the story that was won last
  int32 InstLastJyId = 0;
  // First the type, then the chapter. An index with [] makes a missing entry: for an unknown
  // chapter it leaves a null record in the map, which then looks like a known chapter to a loop.
  // Look a key up with a search when it may be missing.
  Map<Proto::CS::InstanceType, Map<int32, Shared<Proto::CS::InstanceChapterInfo>>> DictInstInfos;  // type, chapter
  // CacheClear() sets it to false together with emptying DictInstInfos. Keep the two in step: true
  // beside an empty map would say that the instances had been received and that there were none.
  bool isGetInstanceInfo = false;
  std::vector<int32> InitGuideInfo;
  int32 mInitGuideStep = 0;
  // A pointer to a table row, null after CacheClear(). It is stored and not computed, so test it
  // before use.
  Ptr<Data::Instance> nextInstData;
  int32 ShowCurInstance = 0;
  bool NpcOpenLevel = false;
  int32 FashionCheckID = 0;
  // CacheClear() writes the same 101 on the way back to login. Another first chapter has to be
  // entered in both places.
  int32 LastchapterId = 101;  // the chapter that the map has shown last
  // The level that is chosen, entered or played, and its difficulty: that of its world in the story, the grade of a
  // level of the day, otherwise 1. In the city there is none, 0, until somebody chooses one.
  int32 InstEnterId() const { return InstEnterId_; }
  // Belongs to InstEnterId() and changes with it. For the world that is shown on the map ask
  // MapWorld(), which can be another one than that of the level being played.
  int32 LevelDif() const { return LevelDif_; }
  // Takes both numbers in one call, so that the id and the difficulty cannot be left over from two
  // different levels. Without a second argument the difficulty handed over is 1, as in
  // SetInstEnterId(0), with which CacheClear() returns to the state without a level.
  void SetInstEnterId(int32 id, int32 difficulty = 1);
  Ptr<Data::Instance> InstEnterData();
  // The world that the player looks at on the map, whatever he plays.
  int32 MapWorld();
  // The value 0 gives up the choice: MapWorld() then follows the story again, as it does after
  // CacheClear(). With 3 the map stays at world 3, also when the story goes on elsewhere, until
  // another value is set.
  void SetMapWorld(int32 world) { MapWorld_ = world; }
  int32 InstanceRankLevelId();
  void SetInstanceRankLevelId(int32 id) { InstanceRankLevelId_ = id; }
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
  // The chapter comes first, so chapter 101 at difficulty 2 is (101, 2). Entered the other way
  // round, the pair would not be found again, and the same hint would look as if it had not been
  // shown.
  std::vector<std::pair<int32, int32>> ChapterHookGuideIds;  // chapter, difficulty
  Map<Proto::CS::RandomEventType, std::vector<Shared<LevelEventInfo>>> LevelEventInfos;
  // Made empty by the constructor, as is GreedBorderInfo. Before the reply has come, its fields
  // give the defaults of the message, such as 0, and there is no need to test for null; on the
  // other hand null cannot be used to see that the reply is missing.
  Shared<Proto::CS::TOSAGetInfoRes> InstanceTOSAInfo;
  Shared<Proto::CS::LOLGetInfoRes> GreedBorderInfo;

  // A record belongs to an instance and a difficulty together. To have passed an instance at
  // difficulty 1 says nothing about difficulty 2, so both numbers have to come from the same
  // choice.
  Shared<Proto::Com::InstanceInfo> GetInstInfo(int32 instance, int32 difficulty);
  bool IsInstancePass(int32 instance, int32 difficulty);
  bool IsInstanceUnlock(const Data::Instance& row);
  Ptr<Data::Instance> GetNextInst();  // the first story instance that can be played and has not been passed
  int32 GetRoleWorldProgress();       // its difficulty
  LevelCheckInfo GetLevelCheckState() const;
  Shared<Proto::Com::InstanceChestInfo> GetChapteChestInfo(int32 chapter, int32 difficulty);
  bool IsPassedChapter(int32 chapter);
  std::vector<Shared<Proto::Com::InstanceInfo>> GetInstInfoByPreinstance(const std::string& preInstance);
  bool CheckNextInst(Ptr<Data::Instance> row);
  int32 GetRoleInstanceProgress();
  int32 GetLastUnLockChapterId();
  void HandleInstanceInitTrap(Shared<Proto::CS::InstanceInitTrap> trap);
  bool CheckCurVersionChapterOpen(int32 difficulty, int32 chapter);
  bool CheckCurVersionGuideNotOpen(int32 ring);
  void HandlerSpaceInstanceGetInstChapterRes(Shared<Proto::CS::InstanceGetByTypeRes> reply);
  void HandlerSpaceInstanceSingleInstChapterTrap(Shared<Proto::CS::InstanceGetByChapterTrap> trap);
  void HandlerSpaceInstanceOpenChestRes(Shared<Proto::CS::InstanceOpenChestRes> reply);
  void HandlerSpaceInstanceSweepRes(Shared<Proto::CS::InstanceSweepRes> reply);
  // The difficulty comes first here, in CheckCurVersionChapterOpen() and in
  // CheckHookRewardsTimeByChapter(), while GetChapterHookOpen(), IsChapterInEvent() and others
  // begin with the chapter. Both are int32, so an exchange compiles. IsChapterUnlock(2, 101) asks
  // about chapter 101 at difficulty 2.
  bool IsChapterUnlock(int32 difficulty, int32 chapter);
  bool IsInstanceLevelLimitUnlock(Ptr<Data::Instance> row);
  bool IsDoingOrDoneChapterQuest(Ptr<Data::Instance> row);
  bool IsFirstInstancePass(int32 instance, int32 difficulty);
  int32 GetInstanceRankPassProcess(int32 instance, int32 difficulty);
  bool IsInstanceRankPassRank(int32 instance, int32 difficulty, int32 rank);
  // The third argument chooses this method over the one that asks without a rank. All three are
  // int32, in the order instance, difficulty, rank.
  bool IsInstancePass(int32 instance, int32 difficulty, int32 rank);
  void SetInstancePass();
  bool CanEnterInstance(COG_MODE mode, int32 instance);
  int32 GetTotalPassStarsByChapterId(int32 chapter, int32 difficulty);
  bool IsChapterChestCanGet(int32 chapter);
  bool IsRoleInstanceProgress(Ptr<Data::Instance> row);
  int32 GetRoleChapterProgress();
  Shared<Proto::Com::InstanceInfo> CheckInstPre(const std::string& preInstance);
  // Adds the records of a difficulty, passed or not: difficulty -> chapter -> records.
  void GetPassInstanceByDiff(Map<int32, Map<int32, std::vector<Shared<Proto::Com::InstanceInfo>>>>& records,
                             int32 difficulty);
  void HandleLevelRandomEventInfoGetRes(Shared<Proto::CS::LevelRandomEventInfoGetRes> reply);
  bool IsInstanceInEvent(Proto::CS::RandomEventType type, int32 instance, int32 difficulty);
  bool IsInstanceInEvent(Proto::CS::RandomEventType type, Ptr<Data::Instance> row);
  bool IsChapterInEvent(Proto::CS::RandomEventType type, int32 chapter, int32 difficulty);
  Ptr<Data::Instance> GetLevelInEvent(Proto::CS::RandomEventType type, int32 chapter, int32 difficulty);
  std::vector<Ptr<Data::Instance>> GetInstanceInEventByChapter(Proto::CS::RandomEventType type, int32 chapter,
                                                               int32 difficulty);
  bool IsWorldInEvent(int32 difficulty);
  int32 GetLevelRandomEventPos(Proto::CS::RandomEventType type, Ptr<Data::Instance> row);
  bool IsRandomEventTipsShowed(Proto::CS::RandomEventType type, Ptr<Data::Instance> row, int32 position);
  std::string GetLevelRandomEventTipsByInstance(Proto::CS::RandomEventType type, Ptr<Data::Instance> row);
  std::string GetLevelRandomEventTipsByChapter(Proto::CS::RandomEventType type, int32 chapter, int32 difficulty);
  void ChapterRandomEventTipsShowed(int32 chapter, int32 difficulty);
  void HandlerSpaceInstanceEnterRes(Shared<Proto::CS::InstanceEnterRes> reply);
  void HandlerSpaceInstanceLeaveRes(Shared<Proto::CS::InstanceLeaveRes> reply);
  void HandlerSpaceInstanceLeaveFaild();
  void HandlerSpaceInstanceQuitRes();
  void HandlerTrialRoomEnterRes(int32 levelId, int32 soulCoreId);
  void UpdataAreaInfo(Shared<Proto::CS::InstanceLeaveRes> reply);  // absent: after a scene has loaded
  void UpdateInstanceAllComplete(Shared<Proto::CS::InstanceLeaveRes> reply);
  void HandleChapterHookRewardsInfoGetRes(Shared<Proto::CS::ChapterHookRewardsInfoGetRes> reply);
  void HandleChapterHookRewardsGetRes(Shared<Proto::CS::ChapterHookRewardsGetRes> reply);
  Map<int32, std::vector<int32>> GetAllHookChapter();
  bool GetChapterHookOpen(int32 chapter, int32 difficulty);
  int64 GetChapterHookStartTime(int32 chapter, int32 difficulty);
  // Difficulty first, unlike GetChapterHookStartTime() just above: (2, 101, 8) is chapter 101 at
  // difficulty 2 and eight hours.
  bool CheckHookRewardsTimeByChapter(int32 difficulty, int32 chapter, int32 hours);
  void UpdateHookRewards();
  std::vector<Shared<Proto::Com::PaybackItemInfo>> GetChapterHookRewards(int32 chapter, int32 difficulty);
  std::vector<Shared<Proto::Com::PaybackItemInfo>> GetAllHookRewards();
  void ChapterHookGuideEffShowed(int32 chapter, int32 difficulty);
  bool IsChapterHookGuideEffShowed(int32 chapter, int32 difficulty);
  void HandlerChapterActivityOpenTrap(Shared<Proto::CS::ChapterActivityOpenTrap> trap);
  void ChapterActivitEnd(int32 activityId);
  const ChapterActivityOpenInfo& GetChapterActivityOpenInfo(int32 activityId);
  std::vector<int32> GetOpenedChapterActivitysByChapterId(int32 chapter);
  void HandleAcitvityInfoRes(Shared<Proto::CS::AcitvityInfoGetRes> reply);
  int32 GetDailyLevelCanEnter(Proto::CS::InstanceType type);
  bool IsDailyLevelPass(Proto::CS::InstanceType type, int32 difficulty);
  Shared<Proto::CS::DailyLevelInfo> GetDailyLevelInfo(int32 levelId, int32 difficulty);

  // ---- Skills, skill tree and ghost gods
  int32 GetSkillLevel(int32 leafId, bool withExtra);  // 1 for a leaf that the role lacks
  // The actions that a skill plays with the role's weapon and imprint, separated by commas.
  std::string GetImprintActions(const Data::SkillUpgrade& skill, bool checkHammer);
  static int32 GetSkillLevel(int32 leafId, int32 job, const Map<int32, SkillLeafInfo>& leaves);  // of another role
  const Map<int32, EntryAdd>& SoulSkillCdLess();                                                 // by skill
  const Map<int32, EntryAdd>& SoulSkillSpLess();
  // A reference to the role's own links or to those of the trial room. In the innermost map the
  // position is the key and the leaf the value, so finding the position of a given leaf means
  // searching through the links.
  Map<int32, Map<int32, int32>>& SkillLinkDic();  // link -> position -> leaf; in a trial room, the room's own
  // From the constructor: position 1 has leaf 801, position 2 has 802, 3 has 601 and 4 has 602. A
  // new role thus has a usable link 0 before the server has sent any links.
  Map<int32, int32> skillDic0;                    // link 0, unless the server sends one
  // The times without the role's affixes. Use GetSkillLinkCD() for what the player really waits:
  // where 8000 is stored and affixes take off 500, it gives 7500, that is 7.5 s.
  Map<int32, float> SkillLinkCD;                  // ms
  void RefashSkillLinkCD();
  float GetSkillLinkCD(int32 link);         // ms, with what affixes take off
  void ApplySkillTree();                    // works out anew what the leaves of the role change
  // Returns a reference that leads to the room's own leaves in a trial room. CacheClear() empties
  // whichever map it leads to. An index with [] adds a missing leaf, so search for the key when
  // the question is whether the role has it.
  Map<int32, SkillLeafInfo>& SkillInfos();  // by leaf; in a trial room, the room's own
  int32 CurLeafSkillSelect = 0;
  // The braces give it the value 0; without them an enum field would start with an undefined
  // value.
  Proto::Com::ImprintType RoleImprintType{};
  // Four numbers, all 0 at first, with the indices 0 to 3. The [] of std::array does not check its
  // index, so a number from a table has to be tested before it is used here.
  std::array<int32, 4> ImprintEffectUpSpeedAdd{};
  std::array<int32, 4> ImprintEffectDownSpeedSub{};
  int32 ProCounterAttackCount = 0;
  bool MalespecialRollFemaleOpen = false;
  bool FemalespecialRollFemaleOpen = false;
  int32 SpecialRollHarmless = 100;  // per cent
  // A whole number, so divide by 100.0f and not by 100: 130 / 100 is 1 in int32 and the gain would
  // vanish, while 130 / 100.0f is 1.3. The start value 100 gives the factor 1.
  int32 SpecialRollSpeedUp = 100;   // per cent
  float PerSecondAdd = 1;           // energy gained a second
  float PerCostReduce = 0;
  ::WolfType WolfType{};
  int32 WolfTimeAdd = 0;
  bool OpenSickleImprint = false;
  std::vector<Shared<Proto::Com::GhoestGodBaseInfo>> ALLGhostGodList;
  // Each call builds a new vector with the ghosts of the present job. Keep it in a variable:
  // begin() of one call and end() of another belong to two different vectors. Adding or removing a
  // ghost has to be done in ALLGhostGodList.
  std::vector<Shared<Proto::Com::GhoestGodBaseInfo>> GhostGodList();  // of the role's job
  std::vector<Shared<Proto::Com::GhostGodChip>> GhostChipList;
  int32 GhostBuffLevel = 0;
  int32 GhostSumFightingForce = 0;
  int32 GhostLeftFightingForce = 0;
  std::vector<bool> ghostSkillUseList;
  void HandleGetSkillRes(Shared<ResSkillLeafAllInfo> reply);
  void HandleUpgradeSkillRes(const SkillLeafInfo& leaf);
  void ApplySkillTree(const std::vector<int32>& leaves);
  bool GetSkillisActive(int32 leaf);
  bool GetSkillisEquipByLeafid(int32 leaf);
  bool ContainsSkillLeafTree(int32 leaf);
  std::vector<SkillLeafInfo> GetUISkillInfos();
  int32 GetSkillIdBySkillPos(SkillChoosePos position);
  std::vector<Shared<Proto::Com::SkillInfo>> GetEquipSkillInfos();
  // Returns a copy of the entry. To change a leaf, write to SkillInfos(); a change to this result
  // is lost.
  SkillLeafInfo GetSkillInfoById(int32 leaf);
  void HandleGetSkillLinkRes(Shared<ResSkillLinkInfo> reply);
  void HandleGetSkillUnEquipRes(Shared<ResSkillUnload> reply);
  void SetSkillLinkCD(int32 link, float milliseconds);
  Map<int32, float> GetSkillLinkCdDic(const Proto::CS::OtherRoleInfoRes& role);
  // The opposite of GetLeafidBySkillPos(): from the leaf to its place. A place is a link and a
  // position together, so the position alone is not enough to find the leaf again.
  SkillPos GetSkillPosByLeafid(int32 leaf);
  int32 GetLeafidBySkillPos(int32 link, int32 position);
  bool GetExistLapping(int32 link, int32 layer);
  bool GetExistOtherAdvanceSkill(int32 skillType);
  int32 CheckSoulCoreYoke(const SoulCoreItemVo& core);
  static std::string skillLinkToSimpleFormat(const Map<int32, Map<int32, int32>>& links);
  static std::string SoulLinkToSimpleFormat(const Map<int32, Shared<SoulCoreLinkInfo>>& places);
  void HandleGhostGodAllTrap(Shared<Proto::CS::GhostGodAllTrap> trap);
  void HandleGhostGodChangedTrap(Shared<Proto::CS::GhostGodChangeTrap> trap);
  void HandleGhostGodDelTrap(Shared<Proto::CS::GhostGodDelTrap> trap);
  void HandleGhostChipRes(Shared<Proto::CS::GhostGodChipTrap> trap);
  Shared<Proto::Com::GhoestGodBaseInfo> GetWearGhostGodByPos(int32 wearPos);
  bool IsPlayerHasGhostGod(int32 ghostId);
  Shared<Proto::Com::GhostGodChip> GetGhostChipInfo(int32 id);
  Shared<Proto::Com::GhoestGodBaseInfo> GetNeighbourGhost(int32 direction, Shared<Proto::Com::GhoestGodBaseInfo> ghost);
  std::vector<Shared<Proto::Com::GhoestGodBaseInfo>> GetPosGhosts();
  // Not a mere question: each call sets all five to free. Call it when a fight begins; in the
  // middle of one it would give back skills that have been used. HasUnusedGhostSkill() looks
  // without that effect.
  const std::vector<bool>& GetGhostSkillUseList();  // all five, free again
  void UpdateGhostSkillUseList(int32 position, bool isUsed);
  bool HasUnusedGhostSkill();

  // ---- PVE arena
  Shared<Proto::CS::PVEGetArenaInfoRes> PVEArenaInfo;
  Shared<Proto::CS::PVEArenaMatchRes> PVEArenaMatchRes;
  Shared<Proto::CS::PVEArenaStartRes> PVEArenaStartRes;
  Shared<Proto::CS::PVEArenaGetResultRes> PVEArenaResult;
  void HandlePVEGetArenaInfoOK(Shared<Proto::CS::PVEGetArenaInfoRes> reply);
  void HandlePVEGetArenaInfoError(int32 code);
  void HandlePVEArenaMatchOK(Shared<Proto::CS::PVEArenaMatchRes> reply);
  void HandlePVEArenaMatchError(int32 code);
  void CleanPVEArenaMatchResult();
  void HandlePVEArenaStartOK(Shared<Proto::CS::PVEArenaStartRes> reply);
  void HandlePVEArenaStartError(int32 code);
  void HandlePVEArenaGetResultRes(Shared<Proto::CS::PVEArenaGetResultRes> reply);
  void HandleTOSAGetInfoRes(Shared<Proto::CS::TOSAGetInfoRes> reply);
  void HandleTOSAKnockOutRes(Shared<Proto::CS::TOSAKnockOutRes> reply);
  void HandleGainTimesOK(Shared<Proto::CS::RoleGainTimesRes> reply);
  void HandleGainTimesFailed(int32 buyType);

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
  void EndlessRes(Ptr<Data::Instance> row);
  void NextEndless(Ptr<Data::Instance> row);
  int32 GetBattleIdByWeight(const std::string& battle);
  bool IsPlayerECMysteryRoomOwner() const;
  Shared<Proto::Com::MysteryInfo> GetMysteryRoomByFloor(int32 floor);
  void HandECMysteryRoomEnterRes(Shared<Proto::CS::EnterMysteryRoomRes> reply);
  // The talent variant below takes the same type of reply, as do the other pairs here. The
  // compiler cannot notice when a reply is handed to the wrong one of the two, so the message id
  // that is listened to has to decide.
  void HandleEndlessSeasonInfoRes(Shared<Proto::CS::EndlessSeasonInfoRes> reply);
  void HandleEndlessTalentSeasonInfoRes(Shared<Proto::CS::EndlessSeasonInfoRes> reply);
  void HandleEndlessRankListRes(Shared<Proto::CS::EndlessRankListRes> reply);
  void HandleEndlessTalentRankListRes(Shared<Proto::CS::EndlessRankListRes> reply);
  void HandleEndlessUpDateRes(Shared<Proto::CS::EndlessUpDateRes> reply);
  void HandleEndlessTalentUpDateRes(Shared<Proto::CS::EndlessUpDateRes> reply);
  void HandleEndlessLevelFastRes(Shared<Proto::CS::EndlessLevelFastRes> reply);
  void HandleEndlessTalentLevelFastRes(Shared<Proto::CS::EndlessLevelFastRes> reply);
  void HandleRefreshInstanceRankPassTime(Shared<Proto::Com::GetInstanceRankkBestInfoRes> reply);
  void HandleRefreshInstanceRankList(Shared<Proto::Com::GetInstanceRankInfoRes> reply);
  void HandleRefreshInstanceRankPassInfo(Shared<Proto::Com::PassLevelRefreshTimeRes> reply);
  void HandleInstanceRankSeasonInfoRes(Shared<Proto::Com::InstanceRankSeasonInfoRes> reply);
  void HandleInstanceRankSynthRankListRes(Shared<Proto::Com::InstanceRankSynthRankListRes> reply);
  void HandleCombatRankListRes(Shared<Proto::CS::CombatRankListRes> reply);

  // ---- Trial of the brave
  int32 TTOBDiff = 1;
  int32 TTOBDiffPass = 1;
  // Both are parts of 1: with a maximum of 4000, health 0.25 means 1000 points. Store a new value
  // only after dividing it by the maximum. A new record starts with 0 in both, so whoever replaces
  // this one has to set them.
  Shared<Proto::CS::WarriorRoleAttrInfo> TTOBRoleinfo;  // health and energy as fractions, both full at first
  Shared<Proto::CS::WarriorImageInfo> TTOBImageInfo;
  Shared<Proto::CS::OtherRoleInfoRes> curImageInfo;
  int32 IsSwitch = 0;
  // Points at an empty row at first, so its fields can be read before a real row has been chosen.
  // The row is a static of the constructor that all stores share: neither write to it nor delete
  // it, and do not take a pointer that is not null for a choice that was made.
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
  // Gives the old number while SetTTOBStoreCoin() is still announcing the new one.
  int32 TTOBStoreCoin() const { return TTOBStoreCoin_; }
  // Because the announcement comes before the change, a listener has to use the number that it is
  // told. When 100 coins become 80, TTOBStoreCoin() still returns 100 during the announcement.
  // Writing the field directly would leave the displays at the old number.
  void SetTTOBStoreCoin(int32 coins);  // announces them first
  float ttobDiscount = 0;              // per cent
  int32 buffCountExtra = 0;
  // Read once and then kept in HelpScoreRatio_, where -1 says that this has not happened yet.
  float HelpScoreRatio();
  float TTOBPvpHurtPre = 1;
  int32 LayerBossDropCount = 0;
  bool ttobLobbyIn = false;
  bool ttobOtherPlayerLoadComplete = false;
  std::vector<Ptr<Data::WarriorTrialBossRandom>> ttobRandomBoss;
  int32 ttobRandomBossIndex = 0;
  std::string ttobUniqid;
  int32 TheTrialOfBraveOrderID() const { return TheTrialOfBraveOrderID_; }
  // Change the order only through this method, since the field alone would not tell the partner.
  // The two players would then be at different levels of the same trial.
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
  // Read once and kept in ReceivedRewardsMax_, so a later change of its source does not show in
  // this store.
  int32 ReceivedRewardsMax();
  Shared<Proto::CS::TTOBLastSeasonInfoRes> ttobLastSeasonInfoRes;
  Shared<Proto::CS::TTOBSeasonInfoRes> ttobSeasonInfoRes;
  bool ttobSeasonOpen = false;
  Shared<Proto::CS::TTOBRankListRes> ttobRankListRes;
  std::string roleIDE = "standby_select_4";  // idle animation of the assisting role's model
  void HandleTheTrialOfBraveInfoRes(Shared<Proto::CS::WarriorInfoRes> reply);
  void HandleTheTrialOfBraveEnterRes(Shared<Proto::CS::EnterWarriorRes> reply);
  void HandleTheTrialOfBraveEnterResPVP(Shared<Proto::CS::EnterWarriorRes> reply);
  void HandletheTrialOfBravePassLevelRes(Shared<Proto::CS::PassLevelRes> reply);
  void HandleTheTrialOfBraveNextLevelRes(Shared<Proto::CS::NextLevelRes> reply);
  void HandleTheTrialOfBraveLeaveRes(Shared<Proto::CS::LeaveRes> reply);
  void HandleTheTrialOfBraveQuit();
  void SyncBuff();
  int32 AddTTOBRankScoreTotal(bool isHelp);
  static UnitCamp PVPGetCamp(uint64 roleId, Proto::CS::SpaceType space);
  Handle<EntityMonsterNormal> GetTTOBImageEntity();
  void HandleTheTrialOfBraveStoreBuyRes(Shared<Proto::CS::StoreBuyRes> reply);
  void HandleTheTrialOfBraveStoreSellRes(Shared<Proto::CS::StoreSellRes> reply);
  void HandletheTrialOfBraveHpEnergyAddRes(Shared<Proto::CS::StoreHpEnergyAddRes> reply);
  void TTOBLocalStoreBuy(int32 buff, int32 cost, bool levelGet);
  void TTOBLocalStoreSell(int32 buff, int32 get);
  void TTOBLocalHpEnergyRevive(int32 cost);
  void HandleTTobLastSeasonInfoRes(Shared<Proto::CS::TTOBLastSeasonInfoRes> reply);
  void HandleTTobSeasonInfoRes(Shared<Proto::CS::TTOBSeasonInfoRes> reply);
  void HandleTTobRankListRes(Shared<Proto::CS::TTOBRankListRes> reply);
  static bool InThisAreaTTOB(const std::string& area, int32 rank);
  std::vector<Shared<Proto::CS::RewardItem>> GetRewardByrank(int32 rank);
  // Gives a number for the order, not a bool, like SortEquipByLevel(). For std::sort, compare it
  // with 0.
  static int32 SortItem(const Proto::Com::InstanceDropItem& a, const Proto::Com::InstanceDropItem& b);
  // The id is int32 here, while players' role ids are uint64 in this class. Pass only numbers that
  // fit, as a larger one would be cut down to another id.
  void CreateHelpPlayer(int32 roleId, int32 jobId, const std::string& name, int32 level, int32 topLevel,
                        Shared<LoadFashionInfo> fashion);

  // ---- God challenge
  Shared<Proto::CS::COGGetInfoRes> COGInfo;
  Shared<Proto::CS::COGEnterBattleTrap> COGBattleTrap;
  Shared<Proto::CS::COGRoomUpdateTrap> COGRoomInfo;
  Shared<Proto::CS::COGRewardTrap> COGResultReward;
  Shared<Proto::CS::SpaceTickTrap> COGSpaceTickTrap;
  uint64 COGCurrentRoomId = 0;
  int32 COGCurrentInstanceId = 0;
  // The braces make it the value 0 of the enum until a mode is chosen.
  COG_MODE COGMode{};
  std::vector<Shared<Proto::CS::OtherRoleInfoRes>> creatCOGFriendList;
  std::string COGServerMonsterName;
  // An empty reply from the start, unlike most replies around it, so the list of invited players
  // can be read before HandleCOGInvitedList() has run. It is simply empty then.
  Shared<Proto::CS::COGGetEverInvitedListRes> COGEverInvitedList;
  Shared<Proto::CS::COGOfflineEnterBattleTrap> COGOfflineBattleTrap;
  Shared<Proto::CS::COGOfflineRewardTrap> COGOfflineResultReward;
  Shared<RecRankLst> COGRankLst;
  int32 CC_COG_OfflineRewardTimes = 0;
  Shared<Proto::CS::CC_COG_TEAM_SEASONInfoRes> cC_COG_TEAM_SEASONInfo;
  Shared<Proto::CS::CC_COG_TEAMPlayerListRes> cC_COG_TEAMPlayerListRes;
  void HandleCOGGetInfoRes(Shared<Proto::CS::COGGetInfoRes> reply);
  void HandleCOGCreateRoomRes(bool isSucc, Shared<Proto::CS::COGCreateRoomRes> reply);
  void HandleCOGBeInviteed(Shared<Proto::CS::COGInviteTrap> trap);
  void HandleCOGJoinRes(bool isSucc);
  void HandleCOGQuickMatchRes(bool isSucc);
  void HandleCOGCancelQuickMatchRes(bool isSucc);
  void HandleCOGEnterBattleTrap(Shared<Proto::CS::COGEnterBattleTrap> trap);
  void HandleCOGEnterBattleFailed();
  void HandleCOGKickRes(bool isSucc);
  void HandleCOGBeKicked();
  void HandleCOGLeaveRes(bool isSucc);
  void HandleCOGRoomUpdate(Shared<Proto::CS::COGRoomUpdateTrap> trap);
  void HandleCOGFightingStart(Shared<Proto::CS::COGFightingStartTrap> trap);
  void HandleCOGBattleStartTrap(Shared<Proto::CS::COGStartBattleServerTrap> trap);
  void HandleCOGSpaceTickTrap(Shared<Proto::CS::SpaceTickTrap> trap);
  void HandleCOGRebornResult(bool isSucc);
  void HandleCOGReward(Shared<Proto::CS::COGRewardTrap> trap);
  void HandleCOGInvitedList(bool isSucc, Shared<Proto::CS::COGGetEverInvitedListRes> reply);
  void HandleCOGInvitedPlayerImage(bool isSucc, uint64 roleId);
  void HandleCOGOfflineEnterBattleTrap(Shared<Proto::CS::COGOfflineEnterBattleTrap> trap);
  void HandleCOGOfflineRebornResult();
  void HandleCOGOfflineReward(Shared<Proto::CS::COGOfflineRewardTrap> trap);
  void ResetCOGOfflineReward();
  void HandleCOGOfflineLeaveRes(bool isSucc);
  void HandleCOGOfflineCancelQuickMatchRes(bool isSucc);
  // Gets its reply as JSON text and not as a message, as does the method below. The types of the
  // fields are therefore checked when the text is read and not by the compiler.
  void HandleCOGOfflineRankListRes(const std::string& json);
  void HandleCOGOfflineRankRewardRes(const std::string& json);
  void HandleCogOffRewardTimesRes(Shared<Proto::CS::CC_COG_OfflineRewardTimesRes> reply);
  void HandleCogTeamSEASONRes(Shared<Proto::CS::CC_COG_TEAM_SEASONInfoRes> reply);
  void HandleCOGTEAMPlayerListRes(Shared<Proto::CS::CC_COG_TEAMPlayerListRes> reply);
  bool IsRolerInCOGRoom(uint64 roleId);
  bool COGIsPlayerInvited(uint64 roleId);
  bool IsSingleInfo();
  void COGQuickAgain();
  bool again();

  // ---- World boss
  Shared<Proto::CS::WorldBossActivityInfo> WorldBossInfo;
  // Unsigned, so compare before subtracting: a blow of 150 at 100 points left would give a huge
  // number and not -50. The same holds for WorldBossRepairLeftTime.
  uint64 WorldBossBossHP = 0;
  std::string WorldBossBossKIllerName;
  bool WorldBossNeedRepair = false;
  uint64 WorldBossRepairLeftTime = 0;
  int64 WorldBossLeftBeginTime = 0;
  int64 WorldBossSenoirWeaponLeftBullets = 0;
  std::vector<Shared<Proto::CS::WorldBossBatteryInfo>> WorldBossBatteryInfo;
  std::vector<Shared<Proto::CS::WorldBossPlayerInfo>> WorldBossPlayerInfo;
  Shared<Proto::CS::WorldBossRankInfo> WorldBossRankInfo;
  void WorldBossResetData();
  void HandleWorldBossGetInfoRes(bool isSucc, Shared<Proto::CS::WorldBossGetInfoRes> reply);
  void HandleWorldBossEnterRes(Shared<Proto::CS::WorldBossEnterRes> reply);
  void HandleWorldBossLeaveRes(Shared<Proto::CS::WorldBossLeaveRes> reply);
  void HandleWorldBossOpenedBroadcast(Shared<Proto::CS::WorldBossOpenBroadCastTrap> trap);
  void HandleWorldBossBeginBroadcast();
  void HandleWorldBossStateBroadcast(Shared<Proto::CS::WorldBossStateBroadCastTrap> trap);
  void HandleWorldBossClosedBroadcast(Shared<Proto::CS::WorldBossCloseBroadCastTrap> trap);
  void HandleWorldBossBatteryUpgrade(bool isSucc, Shared<Proto::CS::WorldBossBatteryUpgradeRes> reply, int32 code);
  void HandleWorldBossAttackBossRes(bool isSucc, Shared<Proto::CS::WorldBossAttackBossRes> reply);
  void HandleWorldBossBeAttackTrap();
  void HandleWorldBossBatteryRepairRes(bool isSucc, Shared<Proto::CS::WorldBossBatteryRepairRes> reply);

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
  // A second has 10,000,000 ticks, so two times that are 18,000,000,000 apart are 1800 s or half
  // an hour from each other. Seconds since 1970 have to be converted before they can be compared
  // with these fields; 0 means that no time is known.
  int64 TeamBattleStartTime = 0;  // ticks of 100 ns since year 1
  int64 TeamBattleEndTime = 0;
  int64 TeamBattleNextStartTime = 0;
  Shared<Proto::CS::TeamBattleSeasonInfoRes> teamBattleSeasonInfoRes;
  Shared<Proto::CS::TeamBattleRankListRes> teamBattleRankList;
  Shared<Proto::CS::TeamBattleLastSeasonInfoRes> TeamBattleLastSeasonInfo;
  ::TeamBattleInstType TeamBattleInstType = ::TeamBattleInstType::Plot;
  void HandleTeamBattleInstanceListRes(Shared<Proto::CS::TeamBattleInstanceListRes> reply);
  void HandleTeamBattleInstanceFinishRes(Shared<Proto::CS::TeamBattleInstanceFinishRes> reply);
  void HandleTeamBattleInstanceEnterRes(Shared<Proto::CS::TeamBattleInstanceEnterRes> reply);
  void HandleTeamBattleInstanceStartTimeRes(Shared<Proto::CS::TeamBattleInstanceStartTimeRes> reply);
  void HandleTeamBattleSeasonInfoRes(Shared<Proto::CS::TeamBattleSeasonInfoRes> reply);
  void HandleTeamBattleRankInfoRes(Shared<Proto::CS::TeamBattleRankListRes> reply);
  void HandleTeamBatteMatchAIRes(Shared<Proto::CS::TeamBattleMatchAIRes> reply);
  void HandleTeamBattleLastSeasonInfoRes(Shared<Proto::CS::TeamBattleLastSeasonInfoRes> reply);
  void ChangeTeamBattleInstanceInfo(Proto::CS::TeamBattleInstanceType type, int32 difficulty, int32 levelId);
  void setSelectMNest(int32 instance, int32 nest);
  void SetClientTeamBattleType(int32 instance, int32 nest);
  std::vector<Ptr<Data::MultiplayerNest>> GetMulitiplayNestListByType(Proto::CS::TeamBattleInstanceType type);
  void SetTeamBattleInstanceType(::TeamBattleInstType type);
  void TaskInfoTeamBattleBossDamage();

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
  void HandlePvpHistoryInfoRes(Shared<Proto::CS::PVPGetHistoryInfoRes> reply);
  void HandlePvpStartRes(Shared<Proto::CS::PVPStartRes> reply);
  void HandlePVPSeasonInfoRes(Shared<Proto::CS::PVPSeasonInfoRes> reply);
  void HandlePVPCurRankRes(Shared<Proto::CS::PVPGetRoleRankInfoRes> reply);
  void HandlePVPTotalRankReward(Shared<Proto::CS::PVPGetTotalRankRewardRes> reply);
  void HandlePvpFinishRes(Shared<Proto::CS::PVPFinishRes> reply);
  void HandleInstanceDefBossRes(Shared<Proto::CS::InstanceDefBossRes> reply);
  void HandleInstanceLuanRuRes(Shared<Proto::CS::InstanceLuanRuRes> reply);
  void HandleInvadeSeasonInfoRes(Shared<Proto::CS::InvadeSeasonInfoRes> reply);
  void HandleInvadeRankListRes(Shared<Proto::CS::InvadeRankListRes> reply);
  void HandleInvadeUpdateRes(Shared<Proto::CS::InvadeUpdateRes> reply);
  void HandleGetFameHallInfoRes(Shared<Proto::CS::GetFameHallInfoRes> reply);

  // ---- Friends and mail
  std::vector<Shared<Proto::Com::FriendInfo>> mFriendInfoList;  // friends and blocked players
  std::vector<Shared<Proto::Com::FriendInfo>> FriendRecommendList;
  std::vector<Shared<Proto::Com::FriendInfo>> FriendApplyInfoList;
  int32 FriendPowerReciveTime = 0;
  Shared<FriendNetInfo> FriendInfo();
  std::vector<Shared<Proto::CS::StrangerInfo>> StrangerInfoList;
  // Add new ones at the end to keep this order. An outdated invitation is then nearer to the front
  // than a newer one, and the last entry is the one that came last.
  std::vector<InviteMsgItem> InviteMessages;  // oldest first
  std::vector<Shared<Proto::Com::MailInfo>> LstMails;
  bool HaveMailNew = false;
  // Tells an empty mailbox from one that has not been asked for: LstMails has no entries in either
  // case.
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
  void HandleFriendGetListRes(Shared<Proto::CS::FriendGetListRes> reply);
  void HandleFriendGetRecommendListRes(Shared<Proto::CS::FriendGetRecommendListRes> reply);
  void HandleFriendApplyTrap(Shared<Proto::CS::FriendApplyTrap> trap);
  void HandleFriendReplyRes(Shared<Proto::CS::FriendReplyRes> reply);
  void HandleFriendInfosTrap(Shared<Proto::CS::FriendFriendInfosTrap> trap);
  void HandleFriendApplierInfosTrap(Shared<Proto::CS::FriendApplierInfosTrap> trap);
  void HandleFriendRemoveRes(Shared<Proto::CS::FriendRemoveRes> reply);
  void HandleFriendAddToBlackRes(Shared<Proto::CS::FriendAddToBlackRes> reply);
  void HandleFriendSendPowerRes(Shared<Proto::CS::FriendSendPowerRes> reply);
  void HandleFriendReceivePowerRes(Shared<Proto::CS::FriendReceivePowerRes> reply);
  void HandleGetStrangerList(Shared<Proto::CS::RoleGetStrangerListRes> reply);
  void DeleteFriendFromRecommendList(uint64 playerId);
  void CheckIfCanSendEnergy();
  std::vector<uint64> OnClickFriendOneKeySend();
  std::vector<uint64> OnClickFriendOneKeyGet();
  void DeleteInvite(const InviteMsgItem& item);
  void DeleteTimeoutInvite();

  // ---- Chat
  Map<uint64, std::vector<Shared<ChatMessage>>> friendMessageListDic;  // by partner
  // Limited to messageMaxCount, as are the lists of the guild and the camp: with 50 lines in it,
  // one has to go before the next is added. An index into it is therefore no lasting name for a
  // line; keep the Shared instead.
  std::vector<Shared<ChatMessage>> worldMessageList;
  std::vector<Shared<ChatMessage>> guildMessageList;
  std::vector<Shared<ChatMessage>> campMessageList;
  std::vector<Shared<ChatMessage>> multiSystemMessageList;
  int64 lastSendTime = 0;  // of the last line to the world channel
  bool isBanned = false;
  // The same unit as TeamBattleStartTime. Ten minutes are 600 * 10,000,000 = 6,000,000,000 ticks,
  // which is too much for int32, so compute such a span in int64 from the first factor on.
  int64 bannedTime = 0;  // ticks of 100 ns since year 1
  void AddMessageToList(Shared<ChatMessage> line);
  std::string GetFriendName(uint64 roleId);
  void ChatMessageCacheClear();
  void AddNewMultiplaySystemMessage(Shared<ChatMessage> line);
  void SetChatMessageContextByLanguage();
  void RecvChatMsg(Shared<Proto::CS::RecvMsgRes> reply);
  void RecvChatSysMsg(Shared<Proto::CS::SendSysMsgTrap> trap);

  // ---- Guild and other players
  Shared<GuildData> GuildNetInfo();
  Shared<Proto::CS::GuildSeasonInfoRes> guildSeasonInfoRes;
  Shared<Proto::CS::GuildRankListRes> guildRankListRes;
  // Holds the entries themselves and not pointers, unlike the lists around it. A copy taken from
  // here does not follow later changes, and a reference to an entry ends when the list is filled
  // anew.
  std::vector<GuildRank> resGuildInfos;
  Shared<Proto::CS::GuildGraceInfoRes> guildGraceInfo;
  // Belongs to CheckRoleInfo and CheckRoleEquipInfo, which come in separate replies. The three
  // change at different moments, so right after a new choice the two records may be absent or
  // still be those of another player.
  uint64 CheckRoleID = 0;  // the player being looked at
  Shared<Proto::CS::RoleGetOtherRoleInfoRes> CheckRoleInfo;
  Shared<Proto::CS::FetchDetailInfoRes> CheckRoleEquipInfo;
  Map<uint64, Shared<Proto::CS::OtherRoleInfoRes>> OtherRoleInfoResDic;
  std::vector<uint64> homeAllPlayer;
  void HandleGuildSeasonInfoRes(Shared<Proto::CS::GuildSeasonInfoRes> reply);
  void HandleGuildRankInfoRes(Shared<Proto::CS::GuildRankListRes> reply);
  void HandleGuildMemberListRes(Shared<RecGuildMemberList> reply);
  void HandleGuildGraceInfoRes(Shared<Proto::CS::GuildGraceInfoRes> reply);
  void HandleGuildGraceClaimRes(Shared<Proto::CS::GuildGraceClaimRes> reply);
  void HandleGetOtherRoleInfoRes(Shared<Proto::CS::OtherRoleInfoRes> reply);
  Shared<Proto::CS::OtherRoleInfoRes> GetOtherRoleInfo(uint64 uid);
  bool GetPlayerInfoFinish();
  // Static: builds its result from the arguments and does not enter it into OtherRoleInfoResDic by
  // way of a store object. The id is int32, as with CreateHelpPlayer().
  static Shared<Proto::CS::OtherRoleInfoRes> CreateRoleInfoRes(int32 roleId, int32 jobId, int32 level,
                                                               const std::string& name);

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
  // Fixed when the program is built, so what stands under its opposite never runs. IsTransaction
  // is the one that can change while the game runs, and both have to be considered when something
  // is bought.
  static constexpr bool IsNeedPay = true;
  bool IsTransaction = false;  // money goes through the platform's store; without one the game server sells at once
  void HandleDrawCardRes(Shared<Proto::CS::ResDrawCardRewards> reply);
  void HandleDrawCardInfoRes(Shared<Proto::CS::ResDrawCardPoolList> reply);
  void HandleDrawHistoryRes(Shared<Proto::CS::ResDrawHistory> reply);
  void HandleDrawCompoundRes(Shared<Proto::CS::CompoundRes> reply);
  void HandleLotteryHistoryTrap(Shared<Proto::CS::LotteryHistoryTrap> trap);
  void HandleLotteryHistoryRes(Shared<Proto::CS::ChestLotteryHistoryRes> reply);
  void HandleLotteryRes(Shared<Proto::CS::ChestLotteryRes> reply);
  bool IsAllLotteried();
  void HandleGetShopInfo(Shared<Proto::CS::GetShopInfoRes> reply);
  void HandleGetShopItemTrap(Shared<Proto::CS::GetShopItemChangeTrap> trap);
  void HandleJudgeMallRefresh();
  void RefreshTabInfo(Shared<Proto::CS::normalShopTabs> tab);
  Shared<Proto::CS::normalShopTabs> GetNormolExchangeTab(int32 id);
  std::vector<int32> GetNormalExhchangeShopCurrency(int32 id);
  void InitTransactionPriceList(std::vector<Shared<TransactionPriceInfo>> prices);
  Shared<TransactionPriceInfo> GetTransactionPriceInfoByProductId(int32 productId);
  PriceInfo GetPriceInfo(int32 id, float discount);

  // The role is in the room where a soul core can be tried with borrowed equipment and skills.
  bool isInTrialRoom() const;

 private:
  // Null until the method of the same name has been called, and for some again after a clear.
  // Methods of this class should ask through the method as well, because only that makes a missing
  // holder. Setting the field to null is the way to forget its contents.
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
  // Changes the record in place. The caller decides which one it is, and nothing is returned.
  void ProcessRoleBaseInfo(Proto::Com::RoleInfo& record, bool change);
  void RiseTo(int32 level, int32 topLevel);
  static void HandleInstanceSuccessFinish();
  // Shortens the caller's own list. Iterators and indices taken from it before the call are no
  // longer valid afterwards.
  static void removeInviteCountMoreLimit(std::vector<InviteGuildMember>& members);
  std::vector<Shared<Data::FunctionOpen>> toldFunctions_;  // as their tips show them, later
  void AddItem(const Shared<Proto::CS::AddItemTrap>& trap, Proto::Com::ItemInfo& info);
  void AddPiece(const Shared<Proto::Com::EquipInfo>& info);
  void AddRunes(const Shared<Proto::Com::RuneInfo>& info);
  void TakeRunes(const Shared<Proto::Com::RuneInfo>& info);
  // The stack is passed by value, which keeps it alive during the call. A reference into one of
  // the bag's maps or lists would become invalid as soon as the last rune is gone and the entry is
  // erased.
  void RemoveRunes(Shared<RoleBagItemVo> stack, int32 count);
  void AddTo(EquipBagShowType all, const Shared<RoleBagItemVo>& piece);
  void Regroup(EquipBagShowType all);
  // One method for equipment and fashions: WearEquips and WearFathions have the same type, and the
  // caller chooses between them by the first argument. A piece handed in with the wrong map would
  // be sent as the other kind of change.
  void Wear(Map<Proto::Com::EquipWearPos, Shared<Proto::Com::WearEquipInfo>>& changes, const RoleBagItemVo& piece,
            bool isOn);
  bool TakeSkillLinks(const ResSkillLinkInfo& reply);
  // Asks isWanted about the links of the skills, giving it the link first and then the leaf. Both
  // are int32, so a lambda with the two exchanged compiles and compares leaves with links.
  bool AnyLinkedLeaf(const std::function<bool(int32 link, int32 leaf)>& isWanted);
  void PlaceSoulCores(const std::vector<SoulCoreLinkInfo>& places);
  void TakeFromSkill(const SoulCoreLinkInfo& place);
  std::vector<Shared<SoulCoreItemVo>>& CoreList(SoulCoreBagShowType type);
  void AddCore(SoulCoreBagShowType all, const Shared<SoulCoreItemVo>& core);
  // The last two arguments have the same type: first the order of the cores, then that of the
  // materials.
  void SortCoreLists(SoulCoreBagShowType all, SoulCoreSortType type, SoulCoreSortType ofMaterials);
  bool OfferCores(const std::function<bool(const SoulCoreItemVo&)>& isWanted);
  bool IsFree(const SoulCoreItemVo& core);  // neither protected nor on a skill
  // Takes the list by a reference that is not const, so planning may change its order or take
  // cores out. Hand in a copy when the list is needed afterwards.
  std::vector<Shared<BreachShortcutRowData>> PlanBreaches(std::vector<Shared<SoulCoreItemVo>>& cores, bool isSmart);
  static Shared<SoulCoreItemVo> AfterBreach(const BreachShortcutRowData& step);
  Shared<SoulCoreItemVo> TakeGrownCore(Shared<SoulCoreInfo> info);
  bool TakeBreach(Shared<SoulCoreInfo> info);
  void ShowAfterLevels(const SoulCoreInfo& info);
  void ShowNextBreach(const SoulCoreInfo& info);
  bool CanSublimate(const SoulCoreInfo& info);
  // Works on the two records that it is given and not on fixed fields of the store. It can
  // therefore fill others than those of the present role, and the caller has to put the result
  // where it belongs.
  void WorkOutRoleAttrs(Proto::Com::RoleAttrInfo& info, Proto::Com::RoleEntryInfo& entries);
  void TellFightForce();
  void ProcessRoleAttrInfo(const Proto::Com::RoleAttrInfo& received, bool change);
  void ProcessRoleEntryInfo(const Proto::Com::RoleEntryInfo& received);
  void ApplySkillLeaf(int32 leafId);
  void ApplySkillLeafFunc(int32 function, const std::string& parameter, int32 leafLevel);
  // Called with the ids in braces, as in WearsWeaponFashion({1, 2}). The numbers live only as long
  // as the call, so the list must not be stored.
  bool WearsWeaponFashion(std::initializer_list<int32> equipIds);
  bool IsActiveRuneWord(int32 word, const RuneLink& runes, int32 wearPos);

  // Serves OnlyJobId(), which fills it. Read the method and not this field, because 0 is no job id
  // but the sign that the work is still to be done.
  int32 OnlyJobId_ = 0;          // 0: not worked out yet
  // Compare with -1 before looking at single parts. As a bit pattern -1 has all bits set, so -1 &
  // 4 is 4, and a change outside a fight would look like one whose parts have all arrived.
  int32 TestChangeJobSign_ = 0;  // parts of a change of job during a fight; -1: a change outside of one
  bool DoingTestChangeJobSign_ = false;
  bool IsHammerOnBody_ = false;
  bool IsSickleOnBody_ = false;
  // Valid only while NeedRefreshRepeat is false, so read it through RepeatRuneWordsOnBody().
  Map<int32, int32> RepeatRuneWordsOnBody_;
  // Five things exist twice, once for the role and once for the trial room: worn pieces, cores,
  // cores on skills, links and leaves. isInTrialRoom() tells which applies, and the methods
  // without the underscore choose. Naming a field directly skips that choice, which is right only
  // where one particular set is meant.
  Map<uint64, Shared<RoleBagItemVo>> EquipsOnBody_, EquipsOnBodyTrial_;
  Map<int32, Shared<SoulCoreItemVo>> SoulCoreBagitems_, SoulCoreBagitemsTrial_;
  Map<int32, Shared<SoulCoreLinkInfo>> SoulCoresOnSkills_, SoulCoresOnSkillsTrial_;
  Map<int32, Map<int32, int32>> SkillLinkDic_, SkillLinkDicTrial_;
  Map<int32, SkillLeafInfo> SkillInfos_, SkillInfosTrial_;
  int32 InstEnterId_ = 0;
  // The table row that belongs to InstEnterId_. Change the two together through SetInstEnterId();
  // with a new id alone, the row would still describe the former level.
  Ptr<Data::Instance> InstEnterData_;
  int32 InstanceRankLevelId_ = 0;
  int32 LevelDif_ = 1;
  int32 MapWorld_ = 0;             // 0: that where the story goes on
  // Since 0 means not read yet, a limit that really is 0 would be read again on each call. The two
  // below use -1, which leaves 0 free as a proper value.
  int32 EndLessMaxTimes_ = 0;      // 0: not read yet
  // The comparison with -1 is exact although this is a float, because whole numbers of this size
  // are stored without rounding.
  float HelpScoreRatio_ = -1;      // -1: not read yet
  int32 ReceivedRewardsMax_ = -1;  // -1: not read yet
  // Written by SetTTOBStoreCoin(), which also tells the displays.
  int32 TTOBStoreCoin_ = 0;
  int32 TheTrialOfBraveOrderID_ = 0;
};

// What the server has said. It is made on first use, so never keep it across frames.
inline Ptr<NetDataMgr> Store() { return AppGlobal::NetData(); }
