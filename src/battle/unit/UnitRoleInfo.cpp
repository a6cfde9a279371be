/*
 * Keeps a hero's attributes from set-up through one fight after another. Set-up fills the layers
 * of RoleNetInfo from a table row or from the server, and the maxima and recoveries are sums over
 * these layers. mpMax, mpRecover_ and hpRecover_ are stored copies of such sums, which
 * ResetNetRoleData brings up to date after the layers change. init or InitTest has to run first,
 * since the resets, CanKilled and the grab type read the roleProperty_ found there. A reset goes
 * back to that row, restores the base layer and level, and lets the affixes be applied anew;
 * Update adds the timed recovery.
 */
#include "battle/unit/UnitRoleInfo.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/FightRules.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/ExProto.h"
#include "battle/unit/FightForce.h"
#include "battle/unit/ToughnessSystem.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_battle_rating.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_property.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/Time.h"
#include "features/session/NetPlayerManager.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"

using Proto::Com::RoleAttrLayer;

UnitRoleInfo::UnitRoleInfo() { erEntity_ = std::make_unique<ElementResistEntity>(); }
// Defined here, where data_skill_hurt.pb.h is included, because deleting the rows that
// netskillHurts_ owns needs their full type.
UnitRoleInfo::~UnitRoleInfo() = default;

// Empty when the owner isn't an EntityPlayerMain, so callers that may serve other owners test it
// first.
Handle<EntityPlayerMain> UnitRoleInfo::player() const { return owner.As<EntityPlayerMain>(); }

// --- set-up ---

void UnitRoleInfo::init(int32 jobid) {
  UnitBaseInfo::init(jobid);
  unitType = UnitType::Player;
  auto tables = DataManager::Instance();
  roleProperty_ = tables->GetRoleProperty(jobid, JobSign, 1);
  // Without a row the hero gets no attributes, resources or combos, and roleProperty_ stays null.
  if (!roleProperty_) {
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There is no hero property of job " + std::to_string(jobid));
    return;
  }
  InitRoleProperty();
  InitRoleResource(tables->GetJobChangeByIDJOB(jobid, JobSign)->role_resource(), JobSign);
  InitRole3ComboSkill(0);
}

void UnitRoleInfo::InitRoleProperty() {
  const Data::RoleProperty& row = *roleProperty_;
  // Overwrites the base layer with the table's values. Server data therefore has to come after
  // this, or be saved around it as ResetRoleProperty does.
  ExProto::InitRoleAttrLayer(*RoleNetInfo().mutable_base_layer(), row);
  SetHp(row.hp());
  mp = mpMax = row.mp();
  basetoughness = row.toughness_base() + row.toughness_growup();
  FillToughness(basetoughness);
  hpRecover_ = row.hp_recover();
  mpRecover_ = row.mp_recover();
  InitGrabType();
  SetLevel(row.level());
  ResetAttractiveLevel();
  block = row.block();
  steel = row.steel();
  // A percentage, which handleBeHurt divides by 100 and applies to the blows of players and their
  // images.
  PvpReduction = Ex::ParseFloat(DataManager::Instance()->GetGlobalValue(GlobalType::roleBattleReduceDamage, ""));
}

void UnitRoleInfo::InitNetRoleInfo(Ptr<const Proto::Com::RoleAttrInfo> netInfo) {
  if (!netInfo) return;
  auto& layers = RoleNetInfo();
  ExProto::InitRoleAttrLayer(*layers.mutable_base_layer(), netInfo->base_layer());
  ExProto::InitRoleAttrLayer(*layers.mutable_equip_layer(), netInfo->equip_layer());
  // The appended layer starts empty; the server's message fills only the base and equipment layers
  // here.
  ExProto::ClearRoleAttrLayer(*layers.mutable_equip_append_layer());
  // The sums are right only once the layers above are filled, so life, magic, resistances,
  // endurance and toughness all follow them.
  SetHp(Sum(&RoleAttrLayer::hp));
  mp = mpMax = Sum(&RoleAttrLayer::mp);
  InitElementResist();
  ThisEnduranceSys()->Init(property_id, false, static_cast<float>(SpMax()), static_cast<float>(SpRecovery()), JobSign);
  FillToughness(ToughnessMax());
  // Life and magic are already full, so only the maximum of magic and the recoveries are left to
  // fetch.
  ResetNetRoleData(false);
}

void UnitRoleInfo::FillToughness(int32 max) {
  ToughLogic()->SetToughnessMax(static_cast<float>(max));
  ToughLogic()->Recover2Max();
}

void UnitRoleInfo::InitBaseInfo(const std::string& name, int32 nLevel, int32 exLevel) {
  // Remembered so that ResetDataForPvp can put the name and levels back. It passes baseInfo_'s own
  // name in, which works because the new value is built before it is assigned.
  baseInfo_ = {name, nLevel, exLevel};
  SetName(name);
  SetLevel(nLevel);
  SetExLevel(exLevel);
}

void UnitRoleInfo::InitEntryInfo(const EntryList& entryList, const SoulcoreEntries& soulcoreEntry,
                                 const SkillLinks& skillLinkDic) {
  const bool isInCity = GameAppStateManager::IsIn(GameAppState::MainCity);
  // In the city equipment can change at any time, so a repeated call first refreshes the control
  // and then applies the affixes again. Elsewhere only a reset, which clears hasEntries_, opens
  // the way for a second call.
  if (hasEntries_) {
    if (!isInCity) return;  // once a fight
    EntryControl()->RefreshControl();
  }
  hasEntries_ = true;
  EntryControl()->SetEntity(owner);
  EntryControl()->InitEntryControl(entryList, soulcoreEntry, skillLinkDic);
  if (!isInCity || owner != AppGlobal::m_MainPlayer) return;
  // The screens of the city show the affixes at work.
  Store()->ProcessRoleAttrlayer(*Store()->RoleAttackInfo->mutable_equip_append_layer(),
                                RoleNetInfo().equip_append_layer(), true);
}

void UnitRoleInfo::InitElementResist() {
  auto init = [this](Ptr<ElementResist> gauge, int32 resistance) {
    gauge->Init(static_cast<float>(resistance), owner, BELONGS_TYPE::ROLE);
  };
  init(erEntity()->IceResist(), Sum(&RoleAttrLayer::frost_resistance));
  init(erEntity()->FireResist(), Sum(&RoleAttrLayer::burn_resistance));
  init(erEntity()->PoisonResist(), Sum(&RoleAttrLayer::poison_resistance));
  init(erEntity()->ElectricResist(), Sum(&RoleAttrLayer::electrified_resistance));
}

void UnitRoleInfo::InitGrabType() { grabType = static_cast<UnitGrabType>(roleProperty_->grab_type()); }
void UnitRoleInfo::ResetAttractiveLevel() { AttractiveLevel = roleProperty_->attractive_level(); }

void UnitRoleInfo::InitTest(int32 lev) {
  roleProperty_ = DataManager::Instance()->GetRoleProperty(property_id, JobSign, lev);
  InitRoleProperty();
  InitEntryInfo({}, {}, {});
  ThisEnduranceSys()->Init(property_id, false, static_cast<float>(SpMax()), static_cast<float>(SpRecovery()), -1);
  InitElementResist();
  InitTestSkills();
}

// --- between fights ---

void UnitRoleInfo::ResetData() {
  auto store = Store();
  ResetDataForPvp(store->RoleEntryList, store->DependSoulcoreEntry, store->SkillLinkDic());
}

void UnitRoleInfo::ResetDataForPvp(const EntryList& entryList, const SoulcoreEntries& soulcoreEntry,
                                   const SkillLinks& skillLinkDic) {
  UnitBaseInfo::ResetData();
  SetComboNumber(0);
  SetAnger(0);
  TotalBeHurt = TotalHurt = RealTotalHurt = 0;
  // Has to precede InitEntryInfo: it clears hasEntries_, without which the affixes would be
  // refused outside the city.
  ResetRoleProperty();
  InitElementResist();
  InitEntryInfo(entryList, soulcoreEntry, skillLinkDic);
  if (baseInfo_) InitBaseInfo(baseInfo_->name, baseInfo_->level, baseInfo_->exLevel);
}

// A smaller reset than ResetDataForPvp: anger, combo count and damage totals stay, and the affixes
// wait for the next InitEntryInfo.
void UnitRoleInfo::ResetDataTTOB() {
  UnitBaseInfo::ResetData();
  ResetRoleProperty();
}

// What the server says about the hero and its equipment stays; what the fight has added goes.
void UnitRoleInfo::ResetRoleProperty() {
  // A copy, not a reference, because InitRoleProperty writes the table's row over the base layer
  // and the level. Both are put back right after it.
  const RoleAttrLayer own = RoleNetInfo().base_layer();
  const int32 level = Level();
  InitRoleProperty();
  RoleNetInfo().mutable_base_layer()->CopyFrom(own);
  SetLevel(level);
  EntryControl()->RefreshControl();
  ClearRoleBuffState();
  hasEntries_ = false;
  FillToughness(ToughnessMax());
  ResetNetRoleData(false);
  // Comes last, since ResetNetRoleData has just set the mpMax that magic is filled to.
  HPMPMax();
}

void UnitRoleInfo::ResetNetRoleData(bool withHp) {
  // With true, life, magic and the element gauges start afresh too; with false the current values
  // stay, even where a maximum has changed.
  if (withHp) {
    SetHp(Sum(&RoleAttrLayer::hp));
    mp = Sum(&RoleAttrLayer::mp);
    InitElementResist();
  }
  mpMax = Sum(&RoleAttrLayer::mp);
  mpRecover_ = Sum(&RoleAttrLayer::mp_recovery);
  hpRecover_ = Sum(&RoleAttrLayer::hp_recovery);
}

// --- every frame ---

void UnitRoleInfo::Update() {
  if (IsDie || NetPlayerManager::IsSync) return;
  const float deltaTime = Time::deltaTime;
  UnitBaseInfo::Update();
  // Tick stands first so that its timer also runs where life isn't taken locally.
  if (hpRecoverer_.Tick(deltaTime) && IsLifeTakenHere()) {
    hpRecover_ = Sum(&RoleAttrLayer::hp_recovery);  // a trial's blessings come later
    const int32 max = HpMax();
    // Recovery stops at the maximum: 950 of 1000 with 80 to recover gives 1000, not 1030.
    SetHp(std::min(Hp() + CurrentHpRecover(), max));
  }
  if (mpRecoverer_.Tick(deltaTime)) mp = std::min(mp + CurrentMpRecover(), mpMax);
  if (entryUpdate_.Tick(deltaTime)) EntryControl()->EntryUpdate();
  if (entryDurationUpdate_.Tick(deltaTime)) EntryControl()->EntryDurationUpdate();
}

// --- attributes that only heroes have ---

int32 UnitRoleInfo::SpMax() const { return Sum(&RoleAttrLayer::sp); }
int32 UnitRoleInfo::SpRecovery() const { return Sum(&RoleAttrLayer::sp_recovery); }
int32 UnitRoleInfo::ToughnessMax() const { return Sum(&RoleAttrLayer::toughness); }
int32 UnitRoleInfo::MaxEnergy() const { return Sum(&RoleAttrLayer::energy); }

void UnitRoleInfo::HPMPMax() {
  HPMax();
  MPMax();
}
void UnitRoleInfo::HPMax() { SetHp(HpMax()); }
void UnitRoleInfo::MPMax() { mp = mpMax; }
// A fraction of 0.5 with a maximum of 1000 sets 500.
void UnitRoleInfo::SetHP(float hp) { SetHp(ToInt(static_cast<float>(HpMax()) * hp)); }

bool UnitRoleInfo::CanKilled() {
  // bekilled_hp is a percentage: 15 with a maximum of 2000 gives 300, so the hero can be executed
  // at 300 life or less, provided its row allows it at all.
  const float share = static_cast<float>(roleProperty_->bekilled_hp()) / 100;
  return roleProperty_->can_killed() && ToInt(share * static_cast<float>(HpMax())) >= Hp();
}

std::pair<int32, int32> UnitRoleInfo::GetBattleRatingInfo() {
  // Zero means not looked up yet. Once found, the ratios are kept, and a later change of
  // fightLevel counts only after SetBattleRating is called again.
  if (damageRatio_ == 0) SetBattleRating();
  return {damageRatio_, injuredRatio_};
}

void UnitRoleInfo::SetBattleRating() {
  const int32 levelValue = Store()->GetInstBattleLevel(property_id);
  auto row = DataManager::Instance()->GetBattleRantingInfo(ToInt(fightLevel), levelValue);
  if (!row) return;
  damageRatio_ = row->damage_ratio();
  injuredRatio_ = row->injured_ratio();
}

void UnitRoleInfo::CalcuteFightLevel(const std::vector<Shared<Proto::Com::EquipInfo>>& equipInfo,
                                     const std::vector<Shared<SoulCoreInfo>>& soulCoreInfos, const EntryList& entryList,
                                     const Proto::Com::RoleInfo& roleInfo) {
  auto tables = DataManager::Instance();
  // Starts from zero, so calling it again replaces the level instead of adding to it.
  fightLevel = 0;
  for (auto& piece : equipInfo) {
    auto row = tables->GetEquipInfo(piece->item_info().data_id(), property_id, 0);
    Ex::CalculateEquipFightLevel(piece.Get(), row, fightLevel, false);
  }
  for (auto& core : soulCoreInfos)
    fightLevel += static_cast<float>(Ex::GetSoulCoreFightLevel(core.Get(), tables->GetSoulcoreInfo(core->DataId)));
  for (auto& affix : entryList) fightLevel += static_cast<float>(Ex::GetEntryBattleLevel(*affix));
  fightLevel += Ex::CalculateRoleBaseFightValue(roleInfo);
}

void UnitRoleInfo::AddWeaponPath(const std::string& weaponPath) {
  if (!Has(weaponPaths, weaponPath)) weaponPaths.push_back(weaponPath);
}
