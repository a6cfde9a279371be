/*
 * Turns table rows into the attributes a monster fights with. init finds the property row, fills
 * the attributes through InitMonsterProperty, or through the PVP variant in a PVP battle, and ends
 * with grab type, HP stages and role resource. InitMonsterProperty writes the row of the level to
 * the base layer of RoleNetInfo and then scales it there in place. The steps therefore build on
 * each other: current HP, MP and endurance are the input of the scaling, and FinishAttributes
 * takes what comes out as the maximum. The trial room and the world boss overwrite part of the
 * result afterwards.
 */
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/unit/RoleAttrLayer.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_exlevel_monstervalue.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance_diffpram.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_monster_feature.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_monster_value.pb.h"
#include "data/data_worldboss_property.pb.h"
#include "features/session/RelaySceneClient.h"
#include "net/NetDataMgr.h"

// Where a monster's attributes come from: the row of its level has the values, that of its feature a percentage, that
// of the instance's difficulty a factor.
namespace {

using Layer = Proto::Com::RoleAttrLayer;
using Data::InstanceDiffpram;
using Data::MonsterFeature;
using Data::MonsterValue;

// How one attribute is read and written in a layer, and where its three sources are. The first
// four are pointers to members; factor is a plain function, because its lambda can cast a
// difficulty column of whatever numeric type to float.
struct Attribute {
  int32 (Layer::*get)() const;
  void (Layer::*set)(int32);
  int32 (MonsterValue::*value)() const;
  int32 (MonsterFeature::*percent)() const;
  float (*factor)(const InstanceDiffpram&);
};
// The second argument has to name a column that the value, feature and difficulty rows all have.
// It often differs from the layer's field, so pairs must not be matched by name: the column crit
// feeds crit_damage, while the field crit comes from crit_percent.
#define ATTRIBUTE(field, column)                                                        \
  {                                                                                     \
    &Layer::field, &Layer::set_##field, &MonsterValue::column, &MonsterFeature::column, \
        [](const InstanceDiffpram& row) { return static_cast<float>(row.column()); }    \
  }
// Attack, HP and MP are left out because InitFromValues and ScaleAttributes treat them one by one.
// An entry added here is both loaded and scaled without further code.
constexpr Attribute kAttributes[] = {
    ATTRIBUTE(defense, defense),
    ATTRIBUTE(phy_bonus, phy_bonus),
    ATTRIBUTE(ice_bonus, ice_bonus),
    ATTRIBUTE(fire_bonus, fire_bonus),
    ATTRIBUTE(poison_bonus, poison_bonus),
    ATTRIBUTE(electric_bonus, electric_bonus),
    ATTRIBUTE(phy_reduction, phy_reduction),
    ATTRIBUTE(ice_reduction, ice_reduction),
    ATTRIBUTE(fire_reduction, fire_reduction),
    ATTRIBUTE(poison_reduction, poison_reduction),
    ATTRIBUTE(electric_reduction, electric_reduction),
    ATTRIBUTE(crit, crit_percent),
    ATTRIBUTE(crit_rating, critrating),
    ATTRIBUTE(crit_resis, crit_def_percent),
    ATTRIBUTE(crit_damage, crit),
    ATTRIBUTE(crit_damage_resis, crit_def),
    ATTRIBUTE(extra_damage, extra_damage),
    ATTRIBUTE(extra_damage_resis, extra_damage_def),
    ATTRIBUTE(defence_pen, defence_pen),
};
#undef ATTRIBUTE

constexpr int32 kValueOfRow = 1;  // value_dynamic: the hard mode leaves this monster's level alone

// Modes whose monsters have the level that the instance says, whatever the player's hard mode.
bool HasFixedLevel(Proto::CS::InstanceType type) {
  switch (type) {
    case Proto::CS::IT_LandOfLust:
    case Proto::CS::IT_TreasureOfSecrtArea:
    case Proto::CS::IT_EndlessCloister:
    case Proto::CS::IT_Active:
    case Proto::CS::IT_COG_Quick:
    case Proto::CS::IT_SoulOfSecrtArea:
    case Proto::CS::IT_MultiplayerNest:
    case Proto::CS::IT_OldOnes: return true;
    default: return false;
  }
}

// The whole-numbered product first, the rest in single precision.
int32 Scaled(int32 value, int32 percent, float factor = 1) {
  // With value 200, percent 150 and factor 1.5: 200 * 150 = 30000, / 100 = 300, * 1.5 = 450. The
  // product is formed in int32, so at 100 percent the value may be at most 21,474,836.
  return ToInt(static_cast<float>(value * percent) / 100 * factor);
}

// Finds the level row, replacing the instance's level by one that depends on the player when a
// hard mode is on. If the hard mode has no range, or the extra level no row, the given level
// stands. Null when the final level has no row.
Ptr<MonsterValue> GetCurMonsterValue(const Data::MonsterProperty& monster, int32 level, int32 hardMode,
                                     int32 topLevel) {
  auto data = DataManager::Instance();
  if (hardMode && monster.value_dynamic() != kValueOfRow && !HasFixedLevel(data->GetCurrentInstType()))
    if (auto range = data->GetHardmodeExlevelById(hardMode)) {
      // Keeps topLevel within the range: for 10 to 20, a topLevel of 25 gives 20 and one of 5
      // gives 10. The minimum is applied last, so it wins should a row have its bounds crossed.
      const int32 extra = std::max(range->exlevel_min(), std::min(topLevel, range->exlevel_max()));
      if (auto row = data->GetExlevelMonstervalueByLevel(extra)) level = row->monster_value();
    }
  return data->GetMonsterValue(level);
}

}  // namespace

void UnitMonsterInfo::init(int32 uid) {
  // The later steps read monsterProperty without checking it, so nothing more may run when there
  // is no row.
  if (!InitFromRow(uid)) return;
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP))
    InitPVPMonsterProperty();
  else
    InitMonsterProperty();
  FinishSetUp(UnitGrabType::BodyOne);  // whatever the row says
}

bool UnitMonsterInfo::InitFromRow(int32 uid) {
  UnitBaseInfo::init(uid);
  unitType = UnitType::Monster;
  monsterProperty = DataManager::Instance()->GetMonsterProperty(uid);
  if (!monsterProperty) Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There is no monster with the id ", uid);
  return static_cast<bool>(monsterProperty);
}

void UnitMonsterInfo::FinishSetUp(UnitGrabType grab) {
  grabType = ownGrabType_ = grab;
  CurHpStage = 1;
  // One stage for each comma-separated limit: "80,50,20" gives 3. Stages count from 1, hence the
  // start value above.
  MaxHpStage = static_cast<int32>(Split(monsterProperty->hp_stage_limit(), ',').size());
  InitRoleResource(monsterProperty->role_res_id());
}

void UnitMonsterInfo::InitMonsterProperty(int32 enduranceOwner, int32 hardMode, int32 topLevel) {
  auto data = DataManager::Instance();
  auto net = Store();
  int32 level = BattleLogicManager::Instance()->InstMonsterLevel;
  if (topLevel == kOfRole) topLevel = net->RoleBaseInfo->top_level();
  if (hardMode == kOfRole) hardMode = net->DifficultyMode();
  // A ranked instance brings its own level and hard mode, which replace the ones worked out above.
  // The top level is replaced just on a PVP client with a relay connection, which takes the one
  // its server names.
  if (auto ranked = BattleSceneManager::Instance()->instanceRank) {
    level = ranked->level_stage();
    hardMode = ranked->hardmod_id();
    if (AppGlobal::isInPvp && !AppGlobal::isServer() && RelaySceneClient::Instance)
      topLevel = RelaySceneClient::Instance->netServer->ServerTopLevel;
  }

  auto values = GetCurMonsterValue(*monsterProperty, level, hardMode, topLevel);
  if (!InitFromValues(values, topLevel)) return;
  // home is the row of the level before hard mode replaced it. If both are the same row there is
  // nothing to compare. Otherwise a home HP of 1000 means at least 1200 here, before feature and
  // difficulty are applied. This has to come before hp_ is computed from the layers below.
  if (auto home = data->GetMonsterValue(level); home && home != values) {
    constexpr int32 kHarder = 120;  // percent of what they have at home, wherever the worlds behind Hask give them less
    Layer& own = *RoleNetInfo().mutable_base_layer();
    own.set_hp(std::max(own.hp(), home->hp() * kHarder / 100));
    own.set_attack(std::max(own.attack(), home->atk() * kHarder / 100));
  }
  hp_ = ToInt(BattleLogicManager::Instance()->MonsterHpMultiplying * static_cast<float>(LayersHp()));
  // The owner -1 becomes the monster's own property id here; the second -1 is the job sign, which
  // a monster set up this way doesn't have.
  InitEndurance(enduranceOwner == -1 ? property_id : enduranceOwner, -1, static_cast<float>(values->sp_base()),
                values->sp_restore());

  // From here on a missing feature or difficulty row ends the set-up: the monster keeps the
  // unscaled values of its level, and the steps below, such as name and move speed, are not run.
  auto feature = Feature();
  if (!feature) return;
  auto difficulty = data->GetInstanceDiffparm(topLevel, net->InstEnterId(), net->LevelDif(), net->LevelRank);
  if (!difficulty) return;
  ScaleAttributes(*feature, difficulty.Get());
  InitElementResist(*feature, *values, difficulty.Get());
  SetBaseToughness(feature->toughnessmax_rate() * static_cast<float>(values->toughness_base()) *
                   difficulty->toughnessmax_rate());
  FinishAttributes();
  SetName(monsterProperty->name());
  SetTrialRoomMonsterProperty();
}

// Fills the base layer with the plain values of the row, not yet scaled. The layer must be written
// before LayersMp is asked, since that sums up the layers, the base one included.
bool UnitMonsterInfo::InitFromValues(Ptr<Data::MonsterValue> values, int32 topLevel) {
  if (!values) {
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There are no monster values for level ",
                  BattleLogicManager::Instance()->InstMonsterLevel);
    return false;
  }
  SetLevel(values->monster_lv());
  SetExLevel(topLevel);
  Layer& own = *RoleNetInfo().mutable_base_layer();
  own.set_attack(values->atk());
  own.set_hp(values->hp());
  own.set_mp(values->mp());
  for (auto& attribute : kAttributes) (own.*attribute.set)((*values.*attribute.value)());
  mp = mpMax = LayersMp();
  return true;
}

int32 UnitMonsterInfo::LayersHp() { return BaseSumLayer(RoleNetInfo()).hp(); }
int32 UnitMonsterInfo::LayersMp() { return BaseSumLayer(RoleNetInfo()).mp(); }

Ptr<Data::MonsterFeature> UnitMonsterInfo::Feature() {
  // A feature set beforehand wins over the property row's. The choice is stored, so later calls
  // use the same row.
  if (monsterFeture == 0) monsterFeture = monsterProperty->feature();
  auto row = DataManager::Instance()->GetMonsterFeature(monsterFeture);
  if (!row) Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There is no monster feature ", monsterFeture);
  return row;
}

// A boss takes just the maximum; owner, recovery and job sign matter to the common gauge alone.
// IsBoss must already give its final answer, as it decides which of the two gauges exists.
void UnitMonsterInfo::InitEndurance(int32 owner, int32 jobSign, float max, float recovery) {
  if (IsBoss())
    BossEndurance()->Init(max);
  else
    CommonEndurance()->Init(owner, true, max, recovery, jobSign);
}

// HP, MP and endurance are scaled from what the monster has now, which the battle's multiplier has already changed.
void UnitMonsterInfo::ScaleAttributes(const Data::MonsterFeature& feature, const Data::InstanceDiffpram* difficulty) {
  Layer& own = *RoleNetInfo().mutable_base_layer();
  auto factor = [&](float (InstanceDiffpram::*of)() const) { return difficulty ? (difficulty->*of)() : 1.0f; };

  // Attack starts from the layer, so it includes the raise over the home level but not the
  // battle's HP multiplier. Without a difficulty row each factor is 1.
  own.set_attack(Scaled(own.attack(), feature.atk(), factor(&InstanceDiffpram::atk)));
  // With 1000 HP in the row and a battle multiplier of 2 the monster has 2000 now; a feature of 50
  // percent and a difficulty of 1.5 make that 1500. Hp() must be read before the next step sets
  // the new maximum.
  own.set_hp(
      ToInt(factor(&InstanceDiffpram::hp) * (static_cast<float>(feature.hp()) / 100 * static_cast<float>(Hp()))));
  SetHpOfNewMaximum(LayersHp());
  own.set_mp(Scaled(mp, feature.mp(), factor(&InstanceDiffpram::mp)));
  mp = LayersMp();
  for (auto& attribute : kAttributes)
    (own.*attribute.set)(
        Scaled((own.*attribute.get)(), (feature.*attribute.percent)(), difficulty ? attribute.factor(*difficulty) : 1));

  // Gauge and recovery get the same factor, so recovery keeps its proportion to the gauge. The
  // check for a boss is needed because CommonEndurance is absent there.
  const float endurance = feature.spmax_rate() * factor(&InstanceDiffpram::spmax_rate);
  EnduranceLogic()->SetCurEndurance(EnduranceLogic()->CurEndurance() * endurance);
  if (!IsBoss()) CommonEndurance()->SetEnduranceRecovery(CommonEndurance()->EnduranceRecovery() * endurance);
}

void UnitMonsterInfo::SetBaseToughness(float toughness) {
  // The gauge gets the whole number, not the exact product, so that it agrees with basetoughness.
  // The maximum is set first, since the refill goes up to it.
  basetoughness = ToInt(toughness);
  ToughLogic()->SetToughnessMax(static_cast<float>(basetoughness));
  ToughLogic()->Recover2Max();
}

void UnitMonsterInfo::InitElementResist(const Data::MonsterFeature& feature, const Data::MonsterValue& values,
                                        const Data::InstanceDiffpram* difficulty) {
  // Unlike the other attributes, the feature gives a share here and not a percentage, so nothing
  // is divided by 100: 0.5 * 200 points * 1.5 = 150.
  auto max = [&](float share, int32 points, float (InstanceDiffpram::*factor)() const) {
    return share * static_cast<float>(points) * (difficulty ? (difficulty->*factor)() : 1);
  };
  InitElementGauges(
      max(feature.frost_resistance(), values.frost_resistance(), &InstanceDiffpram::frost_resistance),
      max(feature.burn_resistance(), values.burn_resistance(), &InstanceDiffpram::burn_resistance),
      max(feature.poison_resistance(), values.poison_resistance(), &InstanceDiffpram::poison_resistance),
      max(feature.electrified_resistance(), values.electrified_resistance(), &InstanceDiffpram::electrified_resistance),
      IsBoss() ? BELONGS_TYPE::BOSS : BELONGS_TYPE::MONSTER);
}

void UnitMonsterInfo::InitElementGauges(float ice, float fire, float poison, float electric, BELONGS_TYPE kind) {
  erEntity()->IceResist()->Init(ice, owner, kind);
  erEntity()->FireResist()->Init(fire, owner, kind);
  erEntity()->PoisonResist()->Init(poison, owner, kind);
  erEntity()->ElectricResist()->Init(electric, owner, kind);
}

// What it has now is what it can have.
void UnitMonsterInfo::FinishAttributes() {
  // The table has milliseconds: 3000 becomes 3 s. This and the speed come from the property row
  // and aren't scaled by difficulty.
  switchTargetDuration_ = static_cast<float>(monsterProperty->switch_target_duration()) / 1000;
  mpMax = mp;
  const float endurance = EnduranceLogic()->CurEndurance();
  EnduranceLogic()->SetMaxEndurance(endurance);
  if (IsBoss()) BossEndurance()->SetInitMaxEndurance(endurance);
  ToughLogic()->SetToughnessMax(ToughLogic()->Toughness());
  SetMoveSpeed(monsterProperty->speed_rate());
  InitPvpReduction();
}

void UnitMonsterInfo::InitPvpReduction() {
  PvpReduction = Ex::ParseFloat(DataManager::Instance()->GetGlobalValue(GlobalType::roleBattleReduceDamage, ""));
}

// In the trial room a monster is as strong as the hero allows.
void UnitMonsterInfo::SetTrialRoomMonsterProperty() {
  if (!Store()->isInTrialRoom()) return;
  UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  Layer& own = *RoleNetInfo().mutable_base_layer();
  // Replaces the scaled attack, HP and defense, so it has to run after the scaling. From a hero
  // with 1000 of each, a boss gets 500, 2000 and 1000, another monster 200, 250 and 500. The
  // divisions are of whole numbers and drop the remainder.
  own.set_attack(hero.Atk() / (IsBoss() ? 2 : 5));
  own.set_hp(IsBoss() ? hero.Hp() * 2 : hero.Hp() / 4);
  own.set_defense(hero.Defense() / (IsBoss() ? 1 : 2));
}

void UnitMonsterInfo::InitWolrdBossProperty() {
  const int32 level = BattleLogicManager::Instance()->InstMonsterLevel;
  auto row = DataManager::Instance()->GetWorldBossPropertyByLevel(level);
  if (!row) return Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There is no world boss property for level ", level);
  // HP and MP are replaced outright; attack, defense and the rest stay as the ordinary set-up left
  // them. When the level has no row, so do HP and MP.
  SetHp(row->hp());
  mp = mpMax = row->mp();
}
