#include "net/NetDataMgr.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entries/EntryMgr.h"
#include "com/com_role.pb.h"
#include "com/com_social.pb.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "data/data_warrior_trial.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/data_warrior_trial_shop.pb.h"

std::deque<Action<>> NetDataMgr::EndlessSeasonInfoCall;
std::deque<Action<>> NetDataMgr::EndlessTalentSeasonInfoCall;
Handle<SceneObject> NetDataMgr::otherPlayerMode;
Map<std::string, std::string> NetDataMgr::Csv_Md5Dic;

NetDataMgr::NetDataMgr()
    : RoleBaseInfo(MakeShared<Proto::Com::RoleInfo>()),
      RoleAttackInfo(MakeShared<Proto::Com::RoleAttrInfo>()),
      RoleSocialInfo(MakeShared<Proto::Com::RoleSocialInfo>()),
      InstanceTOSAInfo(MakeShared<Proto::CS::TOSAGetInfoRes>()),
      GreedBorderInfo(MakeShared<Proto::CS::LOLGetInfoRes>()),
      skillDic0{{1, 801}, {2, 802}, {3, 601}, {4, 602}},
      TTOBRoleinfo(MakeShared<Proto::CS::WarriorRoleAttrInfo>()),
      TTOBLeaveRes(MakeShared<Proto::CS::LeaveRes>()),
      COGEverInvitedList(MakeShared<Proto::CS::COGGetEverInvitedListRes>()) {
  static Data::WarriorTrialShop noShop;
  static Data::WarriorTrialBuff noBuff;
  TTOBShop = &noShop;
  TTOBBuffDrop = &noBuff;
  RoleAttackInfo->mutable_base_layer();
  RoleAttackInfo->mutable_equip_layer();
  RoleAttackInfo->mutable_equip_append_layer();
  TTOBRoleinfo->set_hp(1);
  TTOBRoleinfo->set_energy(1);

  for (int32 type = 1; type <= 8; type++) lstBagEquipOrderAssistByType[type];
  for (int32 type = 0; type <= 4; type++) lstBagRuneOrderAssistByType[RuneBagType(type)];
  for (int32 type : {1, 2, 3, 4, 5, 7, 8, 9, 10, 11, 13, 14}) lstSoulCoreBagOrderAssistByType[type];
  for (int32 type : {1, 7}) lstSoulCoreFunctionalOrderAssistByType[type];
}

NetDataMgr::~NetDataMgr() = default;

// ---- Clearing

void NetDataMgr::CacheClear() {
  GuildNetInfo_ = nullptr;
  QuestInfo_ = nullptr;
  FriendInfo_ = nullptr;
  CurrentGuide.completeRings.clear();
  CurrentGuide.doingRings.clear();
  worldMessageList.clear();
  guildMessageList.clear();
  friendMessageListDic.clear();
  campMessageList.clear();
  ClearSoulCoreBag();
  ClearRoleBagItem();
  SkillInfos().clear();
  fristSetJob = false;
  LevelDif_ = 0;
  AppGlobal::lastScrificeRate = 0;
  AppGlobal::lastSaviorRate = 0;
  DictInstInfos.clear();
  isGetInstanceInfo = false;
  nextInstData = nullptr;
  // To be cleared as well: handbook and skill tree, and the endless cloister's screen goes back to its first kind.
  NOT_SHOWN;
}

void NetDataMgr::ClearSoulCoreBag() {
  SoulCoreBagitems().clear();
  SoulCoresOnSkills().clear();
  YokeList.clear();
  for (int32 type = 1; type <= 5; type++) lstSoulCoreBagOrderAssistByType[type].clear();
  lstSoulCoreFunctionalOrderAssistByType[1].clear();
}

void NetDataMgr::ClearRoleBagItem() {
  Console::Error("清除装备缓存");
  EquipsOnBody().clear();
  FashionsOnBody.clear();
  RoleBagEquips.clear();
  for (int32 type = 1; type <= 4; type++) lstBagEquipOrderAssistByType[type].clear();
}

// ---- Role

int32 NetDataMgr::RoleJob() const { return RoleBaseInfo->role_job(); }

int32 NetDataMgr::RoleJobId() {
  if (RoleBaseInfo->role_job() == 0) RoleBaseInfo->set_role_job(1003);
  return RoleBaseInfo->role_job();
}

int32 NetDataMgr::DifficultyMode() const { return RoleBaseInfo->difficulty_mode(); }
CityFlagType NetDataMgr::RoleCityFlag() const { return CityFlagType(RoleBaseInfo->city_flag()); }
int32 NetDataMgr::JobSkillType() const { return RoleBaseInfo->skill_type(); }
void NetDataMgr::SetJobSkillType(int32 skillType) { NOT_BUILT; }

int32 NetDataMgr::OnlyJobId() {
  if (!OnlyJobId_) NOT_BUILT;
  return OnlyJobId_;
}

void NetDataMgr::SetDoingTestChangeJobSign(bool doing) { NOT_BUILT; }
void NetDataMgr::SetTestChangeJobSign(int32 parts) { NOT_BUILT; }
int32 NetDataMgr::FightForce() { NOT_BUILT; }
void NetDataMgr::ProcessRoleAttrlayer(Proto::Com::RoleAttrLayer& stored, const Proto::Com::RoleAttrLayer& received,
                                      bool change) {
  NOT_BUILT;
}
int32 NetDataMgr::GetRoleBagItemNumByDataId(int32 id) { NOT_BUILT; }
int32 NetDataMgr::GetRoleBagItemVoQtyByDataId(int32 id) { NOT_BUILT; }
void NetDataMgr::GetEntryInSuit(const std::vector<Ptr<Data::Equip>>& pieces,
                                Map<int32, Shared<Proto::Com::EntryAttr>>& entries) {
  NOT_BUILT;
}
int32 NetDataMgr::GetHEndlessCloisterFloor(EndlessType type) { NOT_BUILT; }
bool NetDataMgr::AreaIsActive(int32 area) { NOT_BUILT; }
std::pair<int32, int32> NetDataMgr::GetActiveRuneWords(
    const google::protobuf::RepeatedPtrField<Proto::Com::RunePosInfo>& runes, int32 wearPos) {
  NOT_BUILT;
}

// ---- Trial room

bool NetDataMgr::isInTrialRoom() const {
  if (GameAppStateManager::GetCurrentWorldState() != GameAppState::BattlePVE || !InstEnterId_) return false;
  NOT_BUILT;
}

Map<uint64, Shared<RoleBagItemVo>>& NetDataMgr::EquipsOnBody() {
  return isInTrialRoom() ? EquipsOnBodyTrial_ : EquipsOnBody_;
}
Map<int32, Shared<SoulCoreItemVo>>& NetDataMgr::SoulCoreBagitems() {
  return isInTrialRoom() ? SoulCoreBagitemsTrial_ : SoulCoreBagitems_;
}
Map<int32, Shared<SoulCoreLinkInfo>>& NetDataMgr::SoulCoresOnSkills() {
  return isInTrialRoom() ? SoulCoresOnSkillsTrial_ : SoulCoresOnSkills_;
}
Map<int32, Map<int32, int32>>& NetDataMgr::SkillLinkDic() {
  return isInTrialRoom() ? SkillLinkDicTrial_ : SkillLinkDic_;
}
Map<int32, SkillLeafInfo>& NetDataMgr::SkillInfos() { return isInTrialRoom() ? SkillInfosTrial_ : SkillInfos_; }

// ---- Worn weapon

bool NetDataMgr::IsHammerOnBody() const {
  return IsHammerOnBody_ || (AppGlobal::IsTestScene && AppGlobal::nWeaponID == 1 && RoleJob() == 1001);
}
bool NetDataMgr::IsSickleOnBody() const {
  return IsSickleOnBody_ || (AppGlobal::IsTestScene && AppGlobal::nWeaponID == 2 && RoleJob() == 1001);
}

const Map<int32, int32>& NetDataMgr::RepeatRuneWordsOnBody() {
  if (NeedRefreshRepeat) NOT_BUILT;
  return RepeatRuneWordsOnBody_;
}

// ---- Instances

void NetDataMgr::SetInstEnterId(int32 id) {
  InstEnterId_ = id;
  InstEnterData_ = nullptr;  // looked up when asked for
}

Ptr<Data::Instance> NetDataMgr::InstEnterData() {
  if (!InstEnterData_ && InstEnterId_) NOT_BUILT;
  return InstEnterData_;
}

int32 NetDataMgr::InstanceRankLevelId() {
  if (!InstanceRankLevelId_) InstanceRankLevelId_ = 1011;
  return InstanceRankLevelId_;
}

int32 NetDataMgr::LevelDif() {
  if (!LevelDif_) NOT_BUILT;
  return LevelDif_;
}

int32 NetDataMgr::GetInstBattleLevel(int32 job) {
  auto tables = DataManager::Instance();
  const int32 level = InstEnterId(), difficulty = LevelDif();
  if (LevelRank != 0) return tables->GetInstBattleLevelByIdByDiff(level, difficulty, LevelRank);
  auto row = tables->GetInstByIdByJobByDiff(level, job, difficulty);
  if (!row) {
    Console::Error("error tInstanceInfo: " + std::to_string(level) + "   " + std::to_string(job) + "    " +
                   std::to_string(difficulty));
    return 0;
  }
  const int32 chapterType = row->chapter_type();
  if (chapterType == 8) NOT_BUILT;  // by the floor of the endless cloister
  if (chapterType == 9) {
    auto trial = tables->GetTTOBWarriorDataById(TheTrialOfBraveOrderID(), TTOBDiff, DifficultyMode());
    return trial ? trial->battle_level() : 0;
  }
  if (chapterType <= 3 && DifficultyMode() != 0)
    return tables->GetHardmodeExlevelById(DifficultyMode())->battle_level();
  return tables->GetInstBattleLevelByIdByDiff(level, difficulty, 0);
}

// ---- Skills

std::string NetDataMgr::GetImprintActions(const Data::SkillUpgrade& skill, bool checkHammer) {
  if (RoleJob() == 1002) return skill.actions();
  if (checkHammer && IsHammerOnBody())
    if (auto withHammer = DataManager::Instance()->GetSkillUpgradeOrigin_hammer(&skill))
      return GetImprintActions(*withHammer, false);
  auto imprint = RoleImprintType;
  if (IsSickleOnBody()) imprint = openSickleImprint ? Proto::Com::Fire : Proto::Com::ImprintNone;
  switch (imprint) {
    case Proto::Com::Ice: return skill.actions_ice();
    case Proto::Com::Fire: return skill.actions_fire();
    case Proto::Com::Poisoin: return skill.actions_poison();
    case Proto::Com::Electric: return skill.actions_eletric();
    default: return skill.actions();
  }
}

// ---- Modes

int32 NetDataMgr::EndLessMaxTimes() {
  if (!EndLessMaxTimes_) NOT_BUILT;
  return EndLessMaxTimes_;
}

float NetDataMgr::HelpScoreRatio() {
  if (HelpScoreRatio_ == -1) NOT_BUILT;
  return HelpScoreRatio_;
}

int32 NetDataMgr::ReceivedRewardsMax() {
  if (ReceivedRewardsMax_ == -1) NOT_BUILT;
  return ReceivedRewardsMax_;
}

void NetDataMgr::SetTTOBStoreCoin(int32 coins) { NOT_BUILT; }

void NetDataMgr::SetTheTrialOfBraveOrderID(int32 order) {
  if (AppGlobal::isServer()) NOT_BUILT;
  TheTrialOfBraveOrderID_ = order;
}

// ---- Tables

void NetDataMgr::SetCsv_Md5Dic(Map<std::string, std::string> digests) { NOT_BUILT; }

// ---- Holders, made on first use by whoever builds their class

Shared<VersionActivityManager> NetDataMgr::VersionActivityInfoNew() { NOT_BUILT; }
Shared<EventInfoManager> NetDataMgr::EventInfoManager() { NOT_BUILT; }
Shared<PushGiftManager> NetDataMgr::PushGift() { NOT_BUILT; }
Shared<OldCacheRoleInfo> NetDataMgr::OldCacheRoleInfo() { NOT_BUILT; }
Shared<HeadIconInfo> NetDataMgr::HeadIconInfo() { NOT_BUILT; }
Shared<OldOnesInfo> NetDataMgr::OldOnesInfo() { NOT_BUILT; }
Shared<EntryMgr> NetDataMgr::EntryMgr() {
  if (!EntryMgr_) EntryMgr_ = MakeShared<::EntryMgr>();
  return EntryMgr_;
}
Shared<EntryControl> NetDataMgr::TempEntryControl() { NOT_BUILT; }
Shared<QuestNetInfo> NetDataMgr::QuestInfo() { NOT_BUILT; }
Shared<QuestGuideInfo> NetDataMgr::QuestGuideInfo() { NOT_BUILT; }
Shared<PassportInfoManager> NetDataMgr::PassportInfo() { NOT_BUILT; }
Shared<FashionInfoManager> NetDataMgr::FashionInfo() { NOT_BUILT; }
Shared<FriendNetInfo> NetDataMgr::FriendInfo() { NOT_BUILT; }
Shared<GuildData> NetDataMgr::GuildNetInfo() { NOT_BUILT; }
Shared<ShopInfoManager> NetDataMgr::ShopInfoNew() { NOT_BUILT; }
