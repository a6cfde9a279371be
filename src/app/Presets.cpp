/*
 * Puts lent skills, soul cores and equipment in place of the player's own for the trial room and
 * the quick god challenge, and tells whether the challenge modes may be entered. COGQuickPreInit
 * saves the role in one Backup before it overwrites the live store, and COGQuickReset puts it
 * back; growth reported meanwhile waits there too. Links, skills and cores must be in place before
 * attributes and yokes are recomputed. OwnRole and OwnFightForce give the real values while lent
 * ones are live.
 */
#include "app/Presets.h"

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/ExProto.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "core/ex/RecordParts.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/data_entry_drop_weight.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_god_Skill_default.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_skill_tree_change.pb.h"
#include "data/rows/Affixes.h"
#include "data/rows/Presets.h"
#include "db/db_game.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/records/SoulCores.h"
#include "net/store/Owned.h"

// ---- Openings

static bool IsWithin(AppGlobal::OpenPeriod period) {
  const int32 now = AppGlobal::CurServerTime();
  // The start counts as open and the end as closed.
  return now >= period.from && now < period.until;
}

std::string AppGlobal::CogOpenInfo(OpenPeriod period) {
  // Seconds become hours and minutes: 37800 / 3600 = 10 and 37800 % 3600 / 60 = 30 print as
  // "10:30".
  char text[32];
  std::snprintf(text, sizeof text, "%02d:%02d-%02d:%02d", period.from / 3600, period.from % 3600 / 60,
                period.until / 3600, period.until % 3600 / 60);
  return text;
}

int32 AppGlobal::CanCOG() {
  return AccountSystem::Instance()->accountData().cog_use_times() >= MaxFreeEnterTimes ? -1 : 0;
}

int32 AppGlobal::CanCOGOffline() {
  // Used-up entries win over closed hours: -1 means none are left, 1 closed, 0 free to enter.
  if (CanCOG() != 0) return -1;
  return IsWithin(cogOpenPeriod) ? 0 : 1;
}

// Same codes as CanCOGOffline, but a closed mode is reported first, so 1 hides -1. The quick mode
// is open only during a running season of its own rank type.
int32 AppGlobal::CanCOGMode(COG_MODE mode) {
  switch (mode) {
    case COG_MODE::NET:
      if (!IsWithin(cogOpenPeriod4NetCOG)) return 1;
      return AccountSystem::Instance()->GetUsedTimes(RankTypeNetCOG, 0) >= MaxFreeTimes4NetCOG ? -1 : 0;
    case COG_MODE::QUICK: {
      auto season = ProxyUser::Instance()->RankSeason;
      if (!season || ExRankId::RankType(*season) != RankTypeQuickCOG) return 1;
      const int64 now = ProxyUser::Instance()->ServerTime();
      if (now < season->RankStart || now >= season->RankEnd) return 1;
      return NetData()->CC_COG_OfflineRewardTimes >= season->MaxFreeTimes ? -1 : 0;
    }
    case COG_MODE::multiplayer: return IsWithin(cogOpenPeriod4SingleCOG) ? 0 : 1;
  }
  return 0;
}

// ---- What both presets do

namespace {

// Lent cores are keyed by id in the same bag as owned ones. Ids from here on must stay free of
// owned cores, because storing overwrites and the reset erases by id.
constexpr int32 kFirstLentCore = 10000;

using SoulCoreSkillSlot = Shared<SoulCoreSkill> SoulCoreInfo::*;
constexpr SoulCoreSkillSlot kSkillSlots[] = {&SoulCoreInfo::sk1, &SoulCoreInfo::sk2, &SoulCoreInfo::sk3,
                                             &SoulCoreInfo::sk4, &SoulCoreInfo::sk5, &SoulCoreInfo::sk6};

void LendSoulCore(int32 id, int32 link, int32 position, Ptr<Data::Soulcore> row, int32 dataId, int32 level, int32 star,
                  SoulCoreSkill skill) {
  auto core = MakeShared<SoulCoreItemVo>();
  core->sData = row;
  core->sInfo = MakeShared<SoulCoreInfo>();
  core->sInfo->Id = id;
  core->sInfo->DataId = dataId;
  core->sInfo->Lv = level;
  core->sInfo->StarLv = star;
  // Each slot gets its own copy, so a change to one skill doesn't spread to the others.
  for (auto slot : kSkillSlots) (*core->sInfo).*slot = MakeShared<SoulCoreSkill>(skill);
  auto store = Store();
  store->SoulCoreBagitems()[id] = core;
  store->SoulCoresOnSkills()[id] = MakeShared<SoulCoreLinkInfo>(SoulCoreLinkInfo{id, link, position, 0});
}

// Chains of the preset, whole or only their first skill.
void LendSkills(const Data::GodSkillDefault& preset, bool firstOnly) {
  // Links are cleared here but skill records are not; a caller that wants only lent levels empties
  // SkillInfos first, as COGQuickPreInit does.
  auto store = Store();
  store->SkillLinkDic().clear();
  for (auto& [link, chain] : SkillLinkDic(preset)) {
    auto& skills = store->SkillLinkDic()[link];
    for (auto& [position, leaf] : chain) {
      skills[position] = leaf;
      // A leaf below 1 keeps its position in the chain but gets no skill record.
      if (leaf >= 1) store->SkillInfos()[leaf] = {leaf, preset.skill_level(), 0};
      if (firstOnly) break;
    }
  }
  if (!store->SkillLinkDic().Find(0)) store->SkillLinkDic()[0] = store->skillDic0;
  for (auto& [position, leaf] : store->skillDic0)  // he parries with them, too
    store->SkillInfos().Add(leaf, {leaf, 1, 0});
}

void SkillsHaveChanged() {
  if (auto hero = AppGlobal::m_MainPlayer) hero->roleInfo->UpdateSkillLink();
  Store()->ApplySkillTree();
}

// The role as it was before the quick god challenge.
struct Backup {
  Proto::Com::RoleInfo role;
  Proto::Com::RoleAttrInfo attributes;
  Map<uint64, Shared<RoleBagItemVo>> equipment;
  Map<int32, Map<int32, int32>> links;
  Map<int32, SkillLeafInfo> skills;
  Map<int32, Shared<SoulCoreLinkInfo>> placements;
  std::vector<int32> lentCores;
  std::optional<Proto::Com::RoleInfo> grown;  // as the server has told it meanwhile
};
Backup& Kept() { return Global<Backup>(); }

}  // namespace

// ---- Trial room

void AppGlobal::TrialRoomPreInit() {
  auto store = NetData();
  auto data = DataManager::Instance();
  if (!store->isInTrialRoom()) return;
  const int32 core = store->mSoulCoreTrialId;
  // The defaults hold if the tried core has no fusion skill for this job: it goes to link 1, and
  // -1 means no skill to add.
  int32 link = 1, skill = -1;
  if (auto fusion = data->GetSkillHunByJob(core, store->OnlyJobId()))
    if (auto change =
            data->GetSkillTreeChangeByOnlyId(fusion->switch_only_id(), store->RoleJobId(), store->JobSkillType())) {
      skill = fusion->leaf_id();
      link = change->skill_equip();
    }
  LendSkills(*data->GetGodSkillDefaultByJob(store->RoleJobId(), store->JobSkillType()), true);
  // Has to follow LendSkills, which clears the links, and precede SkillsHaveChanged, which passes
  // them on.
  if (skill != -1) {
    store->SkillInfos()[skill] = {skill, 5, 0};
    store->SkillLinkDic()[link][1] = skill;
  }
  SkillsHaveChanged();
  if (core >= 1) {
    store->SoulCoresOnSkills().clear();
    store->SoulCoreBagitems().clear();
    LendSoulCore(kFirstLentCore, link, 1, data->GetSoulcoreInfo(core), core, 150, 15, {.lv = 1, .lvMax = 1, .bblv = 1});
  }
  store->UpdateRoleAttrs();
  store->GetYokeList(store->YokeList);
}

void AppGlobal::TrialRoomReset() {
  auto store = NetData();
  // Everything is worked out from what the store holds now, so its links and cores must be settled
  // before this call.
  store->ApplySkillTree();
  store->UpdateRoleAttrs();
  store->GetYokeList(store->YokeList);
}

// ---- Quick god challenge

void AppGlobal::COGQuickPreInit() {
  auto store = NetData();
  auto data = DataManager::Instance();
  auto& kept = Kept();
  auto instance = data->GetInstById(store->COGCurrentInstanceId, -1);
  // A reference to the live record: the presets are looked up by its job and the backup is taken
  // before the setters below change it.
  auto& role = *store->RoleBaseInfo;
  auto equipment = data->GetGodEquipDefault(Ex::ParseInt(instance->equiplimit()), role.role_job());
  auto preset = data->GetGodSkillDefault(Ex::ParseInt(instance->skilllimit()), role.role_job());
  auto pieces = TEquipArr(
      *equipment, [&](int32 id, int32 job, int32 difficulty) { return data->GetEquipInfo(id, job, difficulty); });

  store->isCogLimitTag = true;
  combatNumBak = store->FightForce();
  COGQuickRankInfo = MakeShared<RecRankSeason>();
  COGQuickRankInfo->BackSeasonInfo(*ProxyUser::Instance()->RankSeason);
  cogQuickBak = true;

  kept.equipment = store->EquipsOnBody();
  store->EquipsOnBody().clear();
  for (auto& row : pieces) {
    if (!row || row->type() != 1) continue;
    auto piece = MakeShared<RoleBagItemVo>();
    piece->eData = row;
    piece->eInfo = CreatEquipInfo(*row);
    // The size is read before the insertion, so the keys run 0, 1, 2 with no gaps for skipped
    // rows.
    store->EquipsOnBody()[store->EquipsOnBody().size()] = piece;
  }

  ExProto::InitRoleInfo(kept.role, role);
  ExProto::InitRoleAttrInfo(kept.attributes, *store->RoleAttackInfo);
  role.set_level(instance->gradelimit());
  role.set_top_level(0);
  role.set_role_job(preset->role_id());
  role.set_skill_type(preset->job_id());
  role.set_show_equip(true);

  kept.links = store->SkillLinkDic();
  kept.skills = std::exchange(store->SkillInfos(), {});  // what the preset doesn't lend is at level 1 for everybody
  kept.placements.clear();
  for (auto& [id, placement] : store->SoulCoresOnSkills())
    kept.placements[id] = MakeShared<SoulCoreLinkInfo>(*placement);
  LendSkills(*preset, false);
  SkillsHaveChanged();

  // Only the placements are cleared. The bag keeps the role's own cores, which is why the lent
  // ones are noted for removal.
  store->SoulCoresOnSkills().clear();
  kept.lentCores.clear();
  int32 id = kFirstLentCore;
  for (auto& [dataId, limit] : ScLimit(*preset, [&](int32 core) { return data->GetSoulcoreInfo(core); })) {
    if (!limit->soulcore) continue;
    // Ids begin at 10001 and rise only for cores with a table row. The level is ten per star, so 6
    // stars give level 60.
    LendSoulCore(++id, limit->link_id, limit->pos_id, limit->soulcore, dataId, 10 * limit->soulcore_star,
                 limit->soulcore_star,
                 {.lv = limit->soulcore_skill_level,
                  .lvMax = limit->soulcore_skill_levelMax,
                  .bblv = limit->soulcore_skill_bblv});
    kept.lentCores.push_back(id);
  }
  store->UpdateRoleAttrs();
  store->RefashSkillLinkCD();
  store->GetYokeList(store->YokeList);
  store->isLimitState = true;  // from now on the store leaves attributes as they are
}

// A newer report replaces the one before; COGQuickReset applies what is left.
void AppGlobal::KeepGrowth(const Proto::Com::RoleInfo& told) { Kept().grown = told; }

// Lays the reported levels and experience over the live record and passes it to the usual handler.
// It must run after the restore, or lent values would go along as the role's own.
static void Grow(const Proto::Com::RoleInfo& told) {
  auto news = MakeShared<Proto::CS::RoleBaseInfoTrap>();
  auto& role = *news->mutable_role_info();
  role = *Store()->RoleBaseInfo;
  role.clear_daily_level_info();
  role.set_level(told.level());
  role.set_exp(told.exp());
  role.set_top_level(told.top_level());
  role.set_top_exp(told.top_exp());
  Store()->HandleRoleBaseChange(news);
}

void AppGlobal::COGQuickReset() {
  // Reading the flag also clears it, so a second call, or one without COGQuickPreInit, changes
  // nothing.
  if (!std::exchange(cogQuickBak, false)) return;
  auto store = NetData();
  auto& kept = Kept();
  store->isCogLimitTag = false;
  ExProto::InitRoleAttrInfo(*store->RoleAttackInfo, kept.attributes);
  ExProto::InitRoleInfo(*store->RoleBaseInfo, kept.role);
  store->EquipsOnBody() = kept.equipment;
  store->SkillLinkDic() = kept.links;
  store->SkillInfos() = kept.skills;
  SkillsHaveChanged();
  store->SoulCoresOnSkills() = kept.placements;
  for (int32 id : kept.lentCores) store->SoulCoreBagitems().erase(id);
  // Must be lifted before UpdateRoleAttrs, which would otherwise leave the attributes alone.
  store->isLimitState = false;
  store->GetYokeList(store->YokeList);
  store->UpdateRoleAttrs();
  TellOwned();  // all that came meanwhile was compared with lent things
  store->RefashSkillLinkCD();
  // Comes last, when the live record is the role's own again. The exchange empties the report, so
  // it can't carry over into the next challenge.
  if (auto told = std::exchange(kept.grown, {})) Grow(*told);
}

// The reference leads into the backup or the live store, so fetch it anew once a challenge starts
// or ends.
const Proto::Com::RoleInfo& AppGlobal::OwnRole() { return cogQuickBak ? Kept().role : *NetData()->RoleBaseInfo; }
int32 AppGlobal::OwnFightForce() { return cogQuickBak ? combatNumBak : NetData()->FightForce(); }

Shared<Proto::Com::EquipInfo> AppGlobal::CreatEquipInfo(const Data::Equip& row) {
  auto data = DataManager::Instance();
  auto piece = MakeShared<Proto::Com::EquipInfo>();
  piece->mutable_item_info()->set_data_id(row.id());
  piece->mutable_equip_grow_info();
  auto& spec = *piece->mutable_equip_spec_info();
  *spec.add_base_stats() = *data->GenerateEquipAttr(Ex::ParseInt(row.attribute1_type()), row.attribute1_score(), 0);
  // Takes the first ids of the pool rather than drawing among them. With 3 ids a count of 2 takes
  // the first two, while a count of 4 leaves the group empty instead of partly filled.
  auto fill = [&](auto* group, int32 pool, int32 count) {
    auto weights = data->GetEntryDropWeightById(pool);
    if (!weights) return;
    auto ids = Entrys(*weights);
    if (static_cast<int32>(ids.size()) < count) return;
    for (int32 i = 0; i < count; i++)
      *group->add_entry_stats() = *data->GenerateEntryAttrInfo(ids[static_cast<size_t>(i)]);
  };
  fill(spec.mutable_pre_entry_info(), row.pre_entry_id(), row.pre_entry_max());
  fill(spec.mutable_post_entry_info(), row.post_entry_id(), row.post_entry_max());
  fill(spec.mutable_spe_entry_info(), row.spe_entry_id(), row.spe_entry_max());
  return piece;
}
