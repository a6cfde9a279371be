/*
 * Gives monsters that stand for players their attributes, skill links and affixes. The sources
 * differ: an image uses another player's OtherRoleInfoRes, a mirror the hero's own attack info, a
 * duel opponent the sums and maxima over the players, and a chaos fighter an NPC row. Images and
 * mirrors meet in InitPlayMonsterMonsterProperty, which folds the attribute layers into one base
 * layer and fills the gauges from the rest. HP is set after the layers, because the maximum is
 * worked out from them. There, monsterProperty must already point to a row, since speed and target
 * switching come from it.
 */
#include "app/AppGlobal.h"
#include "app/OtherRoles.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/RoleAttrLayer.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_monster_feature.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_monster_value.pb.h"
#include "data/data_npc_battle.pb.h"
#include "data/data_role_property.pb.h"
#include "data/data_soulcore.pb.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "features/skills/talents/SkillLeaves.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"
#include "xml_data/data_XoqEmissionData.pb.h"

// Monsters that stand for players: images, mirrors, duel opponents, summoned ones, and fighters of the chaos levels.

namespace {

constexpr int32 kMirrorFeature = 3;

// Milliseconds until a skill link can be used again: all its skills together, but never less than affixes allow.
Map<int32, float> SkillLinkCds(EntryControl& affixes, const UnitMonsterInfo::SkillLinks& links, int32 job, int32 style,
                               const std::function<int32(int32)>& leafLevel) {
  Map<int32, float> cds;
  // leafLevel comes from the caller, as an image looks its levels up in a skill tree and a chaos
  // fighter has one level for them all. Skills adding up to 5000 under a minimum of 6000 give
  // 6000.
  for (auto& [link, leaves] : links)
    cds[link] =
        std::max(affixes.GetSkillCdMin(link), SumOfSkillCds(leaves, job, style, leafLevel, affixes.OneSkillCdLess));
  return cds;
}

// A row for one who is in no monster table.
std::unique_ptr<Data::MonsterProperty> MirrorRow(const Data::RoleProperty& role, int32 resource, std::string name) {
  // Id, speed and hit rate come from the role's row, and fields not set here keep their defaults.
  // The 20000 is in milliseconds and ends up as 20 seconds in switchTargetDuration_.
  auto row = std::make_unique<Data::MonsterProperty>();
  row->set_id(role.id());
  row->set_speed_rate(role.speed());
  row->set_hit_rate(role.hit_probability());
  row->set_role_res_id(resource);
  row->set_name(std::move(name));
  row->set_type(2);
  row->set_body_type(1);
  row->set_switch_target_duration(20000);
  row->set_switch_target_addition(2000);
  row->set_height(3);
  return row;
}

}  // namespace

void UnitMonsterInfo::initPlayerAttr(int32 uid, Shared<Proto::CS::OtherRoleInfoRes> role) {
  // A null role means an ordinary monster. IsPlayersBlow reads this flag later on to tell images
  // from other monsters.
  monster()->isRoleMonster = static_cast<bool>(role);
  if (role) monster()->otherRoleInfoRes = role;
  if (!InitFromRow(uid)) return;
  if (role)
    InitImage(role);
  else
    InitMonsterProperty();
  FinishSetUp(static_cast<UnitGrabType>(monsterProperty->grab_type()));
  // Goes last because it overwrites the base layer that InitImage has filled.
  if (monster()->isFixedAI) InitFixedAI();
}

void UnitMonsterInfo::InitImage(Shared<Proto::CS::OtherRoleInfoRes> role) {
  // Stored first, because InitPlayMonsterMonsterProperty takes the job and the skill link sign
  // from it.
  OtherRoleInfo = role;
  InitPvpReduction();
  EntryList entries;
  SoulcoreEntries soulcoreEntries;
  auto attributes = AppGlobal::GetOtherRoleAttrInfo(*role, entries, soulcoreEntries);
  const auto& info = role->roleinfo();
  SetName(info.name());
  SetLevel(info.level());
  SetExLevel(info.top_level());
  InitPlayMonsterMonsterProperty(*attributes);

  auto links = GetSkillLinkInfo(*role);
  // The affixes have to be in EntryControl before SkillLinkCds asks it for the minimum and the
  // reductions.
  InitPlayerEntry(entries, soulcoreEntries, links->data);
  const auto tree = GetDicSkillTree(*role);
  auto leafLevel = [&](int32 leaf) { return NetDataMgr::GetSkillLevel(leaf, info.role_job(), tree); };
  SkillLinkLogic()->Init(info.role_job(), links->data, links->job, owner,
                         SkillLinkCds(*EntryControl(), links->data, info.role_job(), links->job, leafLevel));
}

// An invader fights as the hero does, or a good deal weaker.
void UnitMonsterInfo::InitFixedAI() {
  UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  const bool isAlly = Kyv2NewCamp == Data::Camp::CampFRIENDLY;
  // An ally gets the hero's full values. With 10000 HP, 1000 defence and 500 attack, an enemy gets
  // 5000, 500 and 100.
  auto share = [isAlly](int32 value, float part) { return isAlly ? value : ToInt(static_cast<float>(value) * part); };
  auto& layers = RoleNetInfo();
  for (Layer* layer :
       {layers.mutable_base_layer(), layers.mutable_equip_layer(), layers.mutable_equip_append_layer()}) {
    // The whole strength goes into the base layer and the equipment layers are zeroed, so that
    // together they give just the share worked out above.
    const bool isOwn = layer == layers.mutable_base_layer();
    layer->set_defense(isOwn ? share(hero.Defense(), 0.5f) : 0);
    layer->set_hp(isOwn ? share(hero.HpMax(), 0.5f) : 0);
    layer->set_attack(isOwn ? share(hero.Atk(), 0.2f) : 0);
  }
  NormalAtkPercent = atkWeakPercent = 0;
}

void UnitMonsterInfo::InitPlayMonsterMonsterProperty(const Proto::Com::RoleAttrInfo& attributes) {
  // Works on a copy, as the argument is const and the appended equipment must stay out of the sum.
  Proto::Com::RoleAttrInfo owned = attributes;
  owned.mutable_equip_append_layer()->Clear();
  const Layer sum = BaseSumLayer(owned);
  Layer& own = *RoleNetInfo().mutable_base_layer();
  own = sum;
  own.clear_speed();  // of the monster's row; what follows is in the gauges
  own.clear_hp_recovery();
  own.clear_mp_recovery();
  own.clear_item_drop_probability();
  own.clear_gold_drop_probability();
  own.clear_hit_probability();
  own.clear_sp();
  own.clear_sp_recovery();
  own.clear_toughness();
  own.clear_energy();
  own.clear_fight_force();
  const Layer &base = owned.base_layer(), &worn = owned.equip_layer();  // the sum has none of these
  own.set_frost_abnormal(base.frost_abnormal() + worn.frost_abnormal());
  own.set_burn_abnormal(base.burn_abnormal() + worn.burn_abnormal());
  own.set_poison_abnormal(base.poison_abnormal() + worn.poison_abnormal());
  own.set_electrified_abnormal(base.electrified_abnormal() + worn.electrified_abnormal());

  // LayersHp reads the layer just written, so this can't move up.
  SetHpOfNewMaximum(LayersHp());
  mp = mpMax = LayersMp();
  // A mirror has no OtherRoleInfo; property_id then stands in for the job and -1 for the sign. The
  // gauges read from sum, which still holds the fields cleared in own.
  const int32 job = OtherRoleInfo ? OtherRoleInfo->roleinfo().role_job() : property_id;
  const int32 jobSign = OtherRoleInfo ? GetSkillLinkInfo(*OtherRoleInfo)->job : -1;
  InitEndurance(job, jobSign, static_cast<float>(sum.sp()), static_cast<float>(sum.sp_recovery()));
  SetBaseToughness(static_cast<float>(sum.toughness()));
  InitElementGauges(static_cast<float>(sum.frost_resistance()), static_cast<float>(sum.burn_resistance()),
                    static_cast<float>(sum.poison_resistance()), static_cast<float>(sum.electrified_resistance()),
                    BELONGS_TYPE::ROLE);
  switchTargetDuration_ = static_cast<float>(monsterProperty->switch_target_duration()) / 1000;
  SetMoveSpeed(monsterProperty->speed_rate());
}

void UnitMonsterInfo::InitPlayerEntry(const EntryList& entries, const SoulcoreEntries& soulcoreEntries,
                                      const SkillLinks& skillLinks) {
  EntryControl()->SetEntity(owner);
  EntryControl()->InitEntryControl(entries, soulcoreEntries, skillLinks);
}

void UnitMonsterInfo::InitMonsterFeture() {
  auto feature = Feature();
  if (!feature) return;
  // A copy taken before ScaleAttributes, so the gauges multiply the resistances as they were and
  // not values already scaled.
  const Layer own = RoleNetInfo().base_layer();
  ScaleAttributes(*feature, nullptr);
  InitElementGauges(feature->frost_resistance() * static_cast<float>(own.frost_resistance()),
                    feature->burn_resistance() * static_cast<float>(own.burn_resistance()),
                    feature->poison_resistance() * static_cast<float>(own.poison_resistance()),
                    feature->electrified_resistance() * static_cast<float>(own.electrified_resistance()),
                    IsBoss() ? BELONGS_TYPE::BOSS : BELONGS_TYPE::MONSTER);
  SetBaseToughness(feature->toughnessmax_rate() * static_cast<float>(basetoughness));
  FinishAttributes();
}

void UnitMonsterInfo::InitPVPMonsterProperty() {
  monster()->monsterCreateType = MonsterCreateType::PVPMonster;
  int32 hp = 0, defence = 0, attack = 1;  // of all players together, of the best
  if (auto duel = RelaySceneClient::Instance.As<NetworkSoloMgrClient>()) {
    // A copy, so that adding the main player leaves the duel's own list alone.
    auto players = duel->networkPlayerList;
    players.push_back(duel->playerMain);
    for (auto& player : players) {
      UnitRoleInfo& hero = *player->roleInfo;
      // HP adds up while defence and attack take the best: players with 10000 and 8000 HP and with
      // 300 and 500 defence give 18000 and 500.
      hp += hero.HpMax();
      defence = std::max(defence, hero.Defense());
      attack = std::max(attack, hero.Atk());
    }
  }

  auto ranked = BattleSceneManager::Instance()->instanceRank;
  auto values = DataManager::Instance()->GetMonsterValue(ranked ? ranked->level_stage()
                                                                : BattleLogicManager::Instance()->InstMonsterLevel);
  if (!InitFromValues(values, ExLevel())) return;
  hp_ = ToInt(BattleLogicManager::Instance()->MonsterHpMultiplying * static_cast<float>(hp));
  InitEndurance(property_id, -1, static_cast<float>(values->sp_base()), values->sp_restore());
  auto feature = Feature();
  if (!feature) return;
  ScaleAttributes(*feature, nullptr);
  InitElementResist(*feature, *values, nullptr);
  SetBaseToughness(feature->toughnessmax_rate() * static_cast<float>(values->toughness_base()));
  FinishAttributes();
  SetName(monsterProperty->name());

  // These go in after the feature has scaled the layer, so they stay as worked out: 18000 HP gives
  // 36000, and the best attack is halved, rounding down.
  Layer& own = *RoleNetInfo().mutable_base_layer();
  own.set_hp(2 * hp);
  own.set_defense(defence);
  own.set_attack(attack / 2);
  SetHpOfNewMaximum(2 * hp);
}

// ---- Mirrors: the look of one player, the strength of the hero

void UnitMonsterInfo::InitOtherRoleId(const Proto::Com::RoleInfo& role) {
  // The row is chosen by the shown player's job, skill type and level, but it gives only the look,
  // speed, hit rate and id; the strength is filled in by InitMirror.
  auto row = DataManager::Instance()->GetRoleProperty(role.role_job(), role.skill_type(), role.level());
  InitMirror(role.role_job(), row, row ? row->role_res_id() : 0, role.name() + GetUIText("镜像"));
}

void UnitMonsterInfo::InitRoleId(int32 jobId, int32 JobSkillType, int32 monsterId) {
  // Two rows are joined: the role row at level 1 and the look of the given monster. Without that
  // monster the look is 0.
  auto data = DataManager::Instance();
  auto monsterRow = data->GetMonsterProperty(monsterId);
  InitMirror(jobId, data->GetRoleProperty(jobId, JobSkillType, 1), monsterRow ? monsterRow->role_res_id() : 0,
             Store()->RoleBaseInfo->name() + GetUIText("copy"));
}

void UnitMonsterInfo::InitMirror(int32 job, Ptr<Data::RoleProperty> role, int32 resource, std::string name) {
  UnitBaseInfo::init(job);
  unitType = UnitType::Monster;
  if (!role) {
    Console::Error("There is no hero property of job " + std::to_string(job));
    Give("no mirror without a role");
  }
  // mirrorRow_ owns the row and monsterProperty only points at it, so the one must not be replaced
  // while the other is in use.
  mirrorRow_ = MirrorRow(*role, resource, std::move(name));
  monsterProperty = mirrorRow_.get();
  monsterFeture = kMirrorFeature;
  InitPlayMonsterMonsterProperty(*Store()->RoleAttackInfo);
  // Both are set, as EndSkill and ResetSkill put grabType back to ownGrabType_.
  grabType = ownGrabType_ = static_cast<UnitGrabType>(monsterProperty->grab_type());
  CurHpStage = 1;
  InitRoleResource(monsterProperty->role_res_id());
}

// ---- Fighters of the chaos levels, with skill links and soul cores from their own table

namespace {

UnitMonsterInfo::SkillLinks NpcSkillLinks(const Data::NpcBattle& npc) {
  UnitMonsterInfo::SkillLinks links;
  for (auto& [link, text] :
       {std::pair(1, &npc.lightchain_skill()), {2, &npc.heavychain_skill()}, {0, &npc.base_skill()}}) {
    // Positions start at 1 within each link: "5001;5002" in the light chain gives link 1 the
    // leaves 5001 at 1 and 5002 at 2.
    int32 position = 0;
    for (auto& leaf : Split(*text, ';')) links[link][++position] = Ex::ParseInt(leaf);
  }
  return links;
}

Shared<SoulCoreInfo> NpcSoulCore(int32 id, int32 dataId, int32 star) {
  auto row = DataManager::Instance()->GetSoulcoreInfo(dataId);
  if (!row) return nullptr;
  // A skill needs its stars: with 3 stars, one that needs 4 stays null.
  auto skill = [star](int32 needed, int32 limit) {
    return star < needed ? nullptr : MakeShared<SoulCoreSkill>(SoulCoreSkill{1, limit, 1});
  };
  auto core = MakeShared<SoulCoreInfo>();
  core->Id = id;
  core->DataId = dataId;
  core->StarLv = star;
  core->Lv = core->ProgLv = 1;
  core->sk1 = skill(row->skill1_star(), row->skill1_limit());
  core->sk2 = skill(row->skill2_star(), row->skill2_limit());
  core->sk3 = skill(row->skill3_star(), row->skill3_limit());
  return core;
}

}  // namespace

void UnitMonsterInfo::SetChaosNpcMonsterProperty(int32 monsterId) {
  auto npc = DataManager::Instance()->GetNpcBattleByMonsterId(monsterId);
  if (!npc) return Console::Error("There is no chaos NPC for monster " + std::to_string(monsterId));
  IsNpcMonster = true;
  const std::string name = GetUIText(npc->name());
  SetName(name);
  if (!InitFromRow(monsterId)) return;

  InitMonsterProperty(npc->role_id());
  SetName(name);  // its own, not that of the monster whose row it shares
  SkillLinkDic = NpcSkillLinks(*npc);
  auto leafLevel = [&](int32) { return npc->skill_level(); };
  SkillLinkLogic()->Init(npc->role_id(), SkillLinkDic, npc->job_id(), owner,
                         SkillLinkCds(*EntryControl(), SkillLinkDic, npc->role_id(), npc->job_id(), leafLevel));
  // The lists have to be filled before GetEntryInSoulCore reads the affixes out of them.
  InitNpcSoulCores(*npc);
  SoulcoreEntries soulcoreEntries;
  AppGlobal::GetEntryInSoulCore(SoulCoreList, EquipSoulCore, soulcoreEntries);
  // The only affixes handed over are those of the soul cores, hence the empty first list.
  InitPlayerEntry({}, soulcoreEntries, SkillLinkDic);
  FinishSetUp(static_cast<UnitGrabType>(monsterProperty->grab_type()));
}

void UnitMonsterInfo::InitNpcSoulCores(const Data::NpcBattle& npc) {
  // Emptied first so that a second set-up doesn't add the cores twice.
  SoulCoreList.clear();
  EquipSoulCore.clear();
  // Runs on through all three links, since the id ties a SoulCoreLinkInfo to its core.
  int32 id = 100;
  for (auto& [link, text] :
       {std::pair(1, &npc.lightchain_soulcore()), {2, &npc.heavychain_soulcore()}, {0, &npc.base_soulcore()}}) {
    int32 position = 0;
    for (auto& dataId : Split(*text, ';')) {
      // Counted before the row is known, so a missing core leaves a gap: if the second of three in
      // the light chain isn't found, the others keep positions 1 and 3, with ids 100 and 101.
      position++;
      auto core = NpcSoulCore(id, Ex::ParseInt(dataId), npc.soulcore_star());
      if (!core) continue;
      SoulCoreList.push_back(core);
      EquipSoulCore.push_back(MakeShared<SoulCoreLinkInfo>(SoulCoreLinkInfo{id, link, position}));
      id++;
    }
  }
}
