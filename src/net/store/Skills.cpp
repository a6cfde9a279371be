#include "app/AppGlobal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryMgr.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_skill.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/skills/SkillLeafDetail.h"
#include "net/NetDataMgr.h"

// ---- Levels of skill leaves

int32 NetDataMgr::GetSkillLevel(int32 leafId, bool withExtra) {
  auto row = DataManager::Instance()->GetSkillLeafById(leafId, RoleJobId(), -1);
  auto* leaf = SkillInfos().Find(leafId);
  if (!row || !leaf) return 1;
  if (row->layer() != 0) return leaf->graduate;
  if (!withExtra || !AppGlobal::m_MainPlayer) return leaf->level;
  return leaf->level + AppGlobal::m_MainPlayer->roleInfo->EntryControl()->GetExSkillLevel(leafId);
}

int32 NetDataMgr::GetSkillLevel(int32 leafId, int32 job, const Map<int32, SkillLeafInfo>& leaves) {
  auto row = DataManager::Instance()->GetSkillLeafById(leafId, job, -1);
  auto* leaf = leaves.Find(leafId);
  if (!row || !leaf) return 1;
  return row->layer() == 0 ? leaf->level : leaf->graduate;
}

// ---- What they change

namespace {

enum class LeafFunction {
  ChangeSkills = 1,
  ChangeHurts,
  OpenSkills,
  CounterAttacks = 5,
  WolfType,
  ImprintSpeedUp,
  ImprintSlowDown,
  WolfTime,
  HarmlessRoll,
  FastRoll,
  EnergyGain,
  DodgeCost,
  SickleImprint
};

}  // namespace

void NetDataMgr::ApplySkillTree() {
  auto tables = DataManager::Instance();
  tables->ClearUpdatedSkillUpgateData();
  tables->ClearUpdatedSkillHurtData();
  SpecialRollHarmless = 100;
  SpecialRollSpeedUp = 0;
  ProCounterAttackCount = WolfTimeAdd = 0;
  WolfType = ::WolfType::Wolf;
  OpenSickleImprint = false;
  PerSecondAdd = 1;
  PerCostReduce = 0;
  ImprintEffectUpSpeedAdd = ImprintEffectDownSpeedSub = {};
  for (auto& [id, leaf] : SkillInfos())
    if (leaf.skillLeaf_id != 0) ApplySkillLeaf(leaf.skillLeaf_id);
}

void NetDataMgr::ApplySkillLeaf(int32 leafId) {
  auto row = DataManager::Instance()->GetSkillLeafById(leafId, RoleJobId(), -1);
  if (!row) return Console::Error("There is no skill leaf " + std::to_string(leafId));
  const auto functions = Split(row->func_type(), '|'), parameters = Split(row->func_para(), '|');
  if (functions.size() != parameters.size())
    return Console::Error("Functions and parameters don't match for skill leaf " + std::to_string(leafId) +
                          ": " + row->func_type() + " and " + row->func_para());
  const int32 level = GetSkillLevel(leafId, true);
  for (size_t i = 0; i < functions.size(); i++) ApplySkillLeafFunc(Ex::ParseInt(functions[i]), parameters[i], level);
}

void NetDataMgr::ApplySkillLeafFunc(int32 function, const std::string& parameter, int32 leafLevel) {
  auto tables = DataManager::Instance();
  const int32 value = Ex::ParseInt(parameter);
  auto addEach = [&](std::array<int32, 4>& slots) {
    const auto values = Ex::SplitToListInt(parameter, ',');
    for (size_t i = 0; i < std::min(values.size(), slots.size()); i++) slots[i] += values[i];
  };
  switch (static_cast<LeafFunction>(function)) {
    case LeafFunction::ChangeSkills:
      for (int32 id : Ex::SplitToListInt(parameter, ',')) tables->UpdateSkillUpgateData(id, true, leafLevel);
      break;
    case LeafFunction::ChangeHurts:
      for (int32 id : Ex::SplitToListInt(parameter, ',')) tables->UpdateSkillHurtData(id, true, leafLevel);
      break;
    case LeafFunction::OpenSkills:
      for (int32 id : Ex::SplitToListInt(parameter, ',')) tables->UpdateSkillOpenData(id, true);
      break;
    case LeafFunction::CounterAttacks: ProCounterAttackCount += value; break;
    case LeafFunction::WolfType: WolfType = std::max(WolfType, ::WolfType(value)); break;
    case LeafFunction::ImprintSpeedUp: addEach(ImprintEffectUpSpeedAdd); break;
    case LeafFunction::ImprintSlowDown: addEach(ImprintEffectDownSpeedSub); break;
    case LeafFunction::WolfTime: WolfTimeAdd += value; break;
    case LeafFunction::HarmlessRoll:
      MalespecialRollFemaleOpen = true;
      SpecialRollHarmless = std::min(SpecialRollHarmless, value);
      break;
    case LeafFunction::FastRoll:
      FemalespecialRollFemaleOpen = true;
      SpecialRollSpeedUp = std::max(SpecialRollSpeedUp, value);
      break;
    case LeafFunction::EnergyGain: PerSecondAdd = std::max(1.0f, Ex::ParseFloat(parameter) / 100); break;
    case LeafFunction::DodgeCost: PerCostReduce = static_cast<float>(std::max(value, 0)); break;
    case LeafFunction::SickleImprint: OpenSickleImprint = true; break;
  }
}

std::string NetDataMgr::GetImprintActions(const Data::SkillUpgrade& skill, bool checkHammer) {
  if (RoleJob() == 1002) return skill.actions();
  Data::SkillUpgrade row = skill;
  if (checkHammer && IsHammerOnBody()) row = *DataManager::Instance()->GetSkillUpgradeOrigin_hammer(&row);
  auto imprint = RoleImprintType;
  if (IsSickleOnBody()) imprint = OpenSickleImprint ? Proto::Com::Fire : Proto::Com::ImprintNone;
  switch (imprint) {
    case Proto::Com::Ice: return row.actions_ice();
    case Proto::Com::Fire: return row.actions_fire();
    case Proto::Com::Poisoin: return row.actions_poison();
    case Proto::Com::Electric: return row.actions_eletric();
    default: return row.actions();
  }
}

const Map<int32, EntryAdd>& NetDataMgr::SoulSkillCdLess() { return EntryMgr()->soulSkillCdLess; }
const Map<int32, EntryAdd>& NetDataMgr::SoulSkillSpLess() { return EntryMgr()->soulSkillSpLess; }

// ---- Skill links

void NetDataMgr::RefashSkillLinkCD() {
  if (!AppGlobal::m_MainPlayer) return;
  auto affixes = AppGlobal::m_MainPlayer->roleInfo->EntryControl();
  const int32 base = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::SkilLinkBaseCD, "0"));
  for (auto& [link, leaves] : SkillLinkDic()) {
    if (link != 1 && link != 2) continue;
    auto level = [this](int32 leaf) { return GetSkillLevel(leaf, true); };
    const float sum = SumOfSkillCds(leaves, RoleJobId(), level, affixes->OneSkillCdLess);
    SkillLinkCD[link] = std::max(affixes->GetSkillCdMin(link), sum + static_cast<float>(base));
  }
}

float NetDataMgr::GetSkillLinkCD(int32 link) {
  const float stored = SkillLinkCD.Or(link);
  if (!AppGlobal::m_MainPlayer) return stored;
  auto affixes = AppGlobal::m_MainPlayer->roleInfo->EntryControl();
  const EntryAdd less = affixes->GetSkillCDLess(link);
  return std::max(affixes->GetSkillCdMin(link), stored * (1 - less.percentAdd) - static_cast<float>(less.fixAdd));
}

// ---- Not built yet

void NetDataMgr::HandleGetSkillRes(Shared<ResSkillLeafAllInfo> reply) { NOT_BUILT; }
void NetDataMgr::HandleUpgradeSkillRes(const SkillLeafInfo& leaf) { NOT_BUILT; }
void NetDataMgr::ApplySkillTree(const std::vector<int32>& leaves) { NOT_BUILT; }
int32 NetDataMgr::GetSkillLevel(const Data::SkillTree& row) { NOT_BUILT; }
bool NetDataMgr::GetSkillisActive(int32 leaf) { NOT_BUILT; }
bool NetDataMgr::GetSkillisEquipByLeafid(int32 leaf) { NOT_BUILT; }
bool NetDataMgr::ContainsSkillLeafTree(int32 leaf) { NOT_BUILT; }
std::vector<SkillLeafInfo> NetDataMgr::GetUISkillInfos() { NOT_BUILT; }
int32 NetDataMgr::GetSkillIdBySkillPos(SkillChoosePos position) { NOT_BUILT; }
std::vector<Shared<Proto::Com::SkillInfo>> NetDataMgr::GetEquipSkillInfos() { NOT_BUILT; }
SkillLeafInfo NetDataMgr::GetSkillInfoById(int32 leaf) { NOT_BUILT; }
void NetDataMgr::HandleGetSkillLinkRes(Shared<ResSkillLinkInfo> reply) { NOT_BUILT; }
void NetDataMgr::HandleGetSkillUnEquipRes(Shared<ResSkillUnload> reply) { NOT_BUILT; }
void NetDataMgr::SetSkillLinkCD(int32 link, float milliseconds) { NOT_BUILT; }
Map<int32, float> NetDataMgr::GetSkillLinkCdDic(const Proto::CS::OtherRoleInfoRes& role) { NOT_BUILT; }
SkillPos NetDataMgr::GetSkillPosByLeafid(int32 leaf) { NOT_BUILT; }
int32 NetDataMgr::GetLeafidBySkillPos(int32 link, int32 position) { NOT_BUILT; }
bool NetDataMgr::GetExistLapping(int32 link, int32 layer) { NOT_BUILT; }
bool NetDataMgr::GetExistOtherAdvanceSkill(int32 skillType) { NOT_BUILT; }
int32 NetDataMgr::CheckSoulCoreYoke(const SoulCoreItemVo& core) { NOT_BUILT; }
std::string NetDataMgr::skillLinkToSimpleFormat(const Map<int32, Map<int32, int32>>& links) { NOT_BUILT; }
std::string NetDataMgr::SoulLinkToSimpleFormat(const Map<int32, Shared<SoulCoreLinkInfo>>& places) { NOT_BUILT; }
