/*
 * Turns the skill leaves and skill links sent by the server into what fights and screens use.
 * Replies about leaves are merged into SkillInfos, after which ApplySkillTree resets the bonuses
 * and applies the leaves again. Replies about links pass through TakeSkillLinks, which fills
 * SkillLinkDic and may change the style; then come the attributes and after them the cool-downs,
 * since these read the entries the hero has been given. Questions about other roles are answered
 * from their own data, without touching that of the hero.
 */
#include "net/records/Skills.h"
#include "app/AppGlobal.h"
#include "app/OtherRoles.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryMgr.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "com/com_skill.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_yoke.pb.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/talents/SkillLeaves.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/redpoints/RedPointManager.h"

// ---- Levels of skill leaves

int32 NetDataMgr::GetSkillLevel(int32 leafId, bool withExtra) {
  auto row = DataManager::Instance()->GetSkillLeafById(leafId, RoleJobId(), -1);
  auto* leaf = SkillInfos().Find(leafId);
  // A leaf without a row or without an entry counts as level 1, not 0, so callers can look up its
  // data with a valid level.
  if (!row || !leaf) return 1;
  // Layer 0 grows by level, the other layers by graduate. Entries raise only layer 0 and need a
  // hero to work on: level 3 with 2 extra gives 5, and without a hero it stays 3.
  if (row->layer() != 0) return leaf->graduate;
  if (!withExtra || !AppGlobal::m_MainPlayer) return leaf->level;
  return leaf->level + AppGlobal::m_MainPlayer->roleInfo->EntryControl()->GetExSkillLevel(leafId);
}

int32 NetDataMgr::GetSkillLevel(int32 leafId, int32 job, const Map<int32, SkillLeafInfo>& leaves) {
  // For leaves of somebody else: job and leaves come from the caller, and no extra levels are
  // added, since those of the own hero have no place here.
  auto row = DataManager::Instance()->GetSkillLeafById(leafId, job, -1);
  auto* leaf = leaves.Find(leafId);
  if (!row || !leaf) return 1;
  return row->layer() == 0 ? leaf->level : leaf->graduate;
}

// ---- What they change

namespace {

// The numbers are those in the func_type column: 4 isn't used, and counting goes on from 5 up to
// 14 for SickleImprint. A name put in between would shift the ones after it. A number without a
// name here has no effect.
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
  std::vector<int32> leaves;
  for (auto& [id, leaf] : SkillInfos())
    if (leaf.skillLeaf_id != 0) leaves.push_back(leaf.skillLeaf_id);
  ApplySkillTree(leaves);
}

void NetDataMgr::ApplySkillTree(const std::vector<int32>& leaves) {
  auto tables = DataManager::Instance();
  // What leaves give is added up or compared with the present value, so each run has to start from
  // the base; otherwise applying the same leaves twice would count their sums twice.
  tables->ClearUpdatedSkillUpgateData();
  tables->ClearUpdatedSkillHurtData();
  // The start values suit the way they are combined: 100 is lowered by the smallest parameter, and
  // the 0 of the next line is raised by the greatest.
  SpecialRollHarmless = 100;
  SpecialRollSpeedUp = 0;
  ProCounterAttackCount = WolfTimeAdd = 0;
  WolfType = ::WolfType::Wolf;
  OpenSickleImprint = false;
  PerSecondAdd = 1;
  PerCostReduce = 0;
  ImprintEffectUpSpeedAdd = ImprintEffectDownSpeedSub = {};
  for (int32 leaf : leaves) ApplySkillLeaf(leaf);
}

void NetDataMgr::ApplySkillLeaf(int32 leafId) {
  auto row = DataManager::Instance()->GetSkillLeafById(leafId, RoleJobId(), -1);
  if (!row) return Console::Error("There is no skill leaf " + std::to_string(leafId));
  // The two columns are lists of the same length, read in pairs: "5|9" with "1|2000" applies
  // function 5 with 1 and function 9 with 2000. If the lengths differ, nothing of the leaf is
  // applied.
  const auto functions = Split(row->func_type(), '|'), parameters = Split(row->func_para(), '|');
  if (functions.size() != parameters.size())
    return Console::Error("Functions and parameters don't match for skill leaf " + std::to_string(leafId) + ": " +
                          row->func_type() + " and " + row->func_para());
  // Extra levels from entries count here, so the tree has to be applied again for a change of them
  // to reach the skills.
  const int32 level = GetSkillLevel(leafId, true);
  for (size_t i = 0; i < functions.size(); i++) ApplySkillLeafFunc(Ex::ParseInt(functions[i]), parameters[i], level);
}

void NetDataMgr::ApplySkillLeafFunc(int32 function, const std::string& parameter, int32 leafLevel) {
  auto tables = DataManager::Instance();
  const int32 value = Ex::ParseInt(parameter);
  auto addEach = [&](std::array<int32, 4>& slots) {
    // One number for each slot, in order: "5,10" adds 5 to the first and 10 to the second and
    // leaves the other two alone. Numbers beyond the fourth are ignored.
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
    // The greatest type wins, whatever the order in which the leaves come.
    case LeafFunction::WolfType: WolfType = std::max(WolfType, ::WolfType(value)); break;
    case LeafFunction::ImprintSpeedUp: addEach(ImprintEffectUpSpeedAdd); break;
    case LeafFunction::ImprintSlowDown: addEach(ImprintEffectDownSpeedSub); break;
    case LeafFunction::WolfTime: WolfTimeAdd += value; break;
    case LeafFunction::HarmlessRoll:
      MalespecialRollFemaleOpen = true;
      // The smallest value wins: after leaves with 80 and 60 it is 60.
      SpecialRollHarmless = std::min(SpecialRollHarmless, value);
      break;
    case LeafFunction::FastRoll:
      FemalespecialRollFemaleOpen = true;
      SpecialRollSpeedUp = std::max(SpecialRollSpeedUp, value);
      break;
    // A percentage, never below the normal rate: 120 gives 1.2 and 80 gives 1. Assigned and not
    // added, so of several such leaves the last one applied counts; the same goes for the cost
    // below.
    case LeafFunction::EnergyGain: PerSecondAdd = std::max(1.0f, Ex::ParseFloat(parameter) / 100); break;
    case LeafFunction::DodgeCost: PerCostReduce = static_cast<float>(std::max(value, 0)); break;
    case LeafFunction::SickleImprint: OpenSickleImprint = true; break;
  }
}

std::string NetDataMgr::GetImprintActions(const Data::SkillUpgrade& skill, bool checkHammer) {
  if (RoleJob() == 1002) return skill.actions();
  // Works on a copy, because the row for a hammer may take its place and the caller's row must
  // stay as it is.
  Data::SkillUpgrade row = skill;
  if (checkHammer && IsHammerOnBody()) row = *DataManager::Instance()->GetSkillUpgradeOrigin_hammer(&row);
  auto imprint = RoleImprintType;
  // With a sickle the role's own imprint doesn't count: it is fire once a leaf has opened it, and
  // otherwise none, which leads to the plain actions.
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
  // The lessening of cool-downs is kept by the hero's entries, so without him there is nothing to
  // work with and the stored values stay.
  if (!AppGlobal::m_MainPlayer) return;
  auto affixes = AppGlobal::m_MainPlayer->roleInfo->EntryControl();
  const int32 base = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::SkilLinkBaseCD, "0"));
  for (auto& [link, leaves] : SkillLinkDic()) {
    // Only these two links have a cool-down; SkillLinkDic also holds link 0.
    if (link != 1 && link != 2) continue;
    auto level = [this](int32 leaf) { return GetSkillLevel(leaf, true); };
    const float sum = SumOfSkillCds(leaves, RoleJobId(), JobSkillType(), level, affixes->OneSkillCdLess);
    // The base is added to the sum of the skills, and the minimum is applied last: 8000 and a base
    // of 2000 give 10000, but a minimum of 12000 lifts that to 12000.
    SetSkillLinkCD(link, std::max(affixes->GetSkillCdMin(link), sum + static_cast<float>(base)));
    AppGlobal::m_MainPlayer->roleInfo->SkillLinkLogic()->UpdateSkillLinkCd(link, SkillLinkCD[link]);
  }
}

float NetDataMgr::GetSkillLinkCD(int32 link) {
  const float stored = SkillLinkCD.Or(link);
  if (!AppGlobal::m_MainPlayer) return stored;
  auto affixes = AppGlobal::m_MainPlayer->roleInfo->EntryControl();
  const EntryAdd less = affixes->GetSkillCDLess(link);
  // The lessening for the whole link is applied on reading, so the stored value stays whole and
  // isn't lessened twice. From 10000, a percentAdd of 0.2 and a fixAdd of 500 leave 7500, though
  // never less than the minimum.
  return std::max(affixes->GetSkillCdMin(link), stored * (1 - less.percentAdd) - static_cast<float>(less.fixAdd));
}

void NetDataMgr::SetSkillLinkCD(int32 link, float milliseconds) { SkillLinkCD[link] = milliseconds; }

Map<int32, float> NetDataMgr::GetSkillLinkCdDic(const Proto::CS::OtherRoleInfoRes& role) {
  const auto links = GetSkillLinkInfo(role);
  if (!links) return {};
  const auto leaves = GetDicSkillTree(role);
  const int32 job = role.roleinfo().role_job();
  // A role whose tree didn't come along is reckoned with level 1 for its leaves.
  auto level = [&](int32 leaf) { return leaves.empty() ? 1 : GetSkillLevel(leaf, job, leaves); };

  // Affixes need somebody to work on.
  EntityPlayerMain player;
  // This player lives only until the function returns, and its role info and the entries point to
  // it. That is why nothing but plain numbers leaves the function.
  player.roleInfo->owner = &player;
  player.roleInfo->init(job);
  std::vector<Shared<Proto::Com::EntryAttr>> entries;
  AppGlobal::DependEntries soulcoreEntries;
  AppGlobal::GetOtherRoleAttrInfo(role, entries, soulcoreEntries);
  auto affixes = TempEntryControl();
  affixes->SetEntity(&player);
  affixes->InitEntryControl(entries, soulcoreEntries, links->data);
  // The minimum is applied as in RefashSkillLinkCD, but each link in the data gets a value and the
  // global base isn't part of it.
  Map<int32, float> cds;
  for (auto& [link, places] : links->data)
    cds[link] = std::max(affixes->GetSkillCdMin(link),
                         SumOfSkillCds(places, job, role.roleinfo().skill_type(), level, affixes->OneSkillCdLess));
  return cds;
}

void NetDataMgr::HandleGetSkillLinkRes(Shared<ResSkillLinkInfo> reply) {
  // Read before TakeSkillLinks, which may set another style; the comparison below tells whether it
  // did.
  const int32 style = JobSkillType();
  if (!TakeSkillLinks(*reply)) return;
  if (reply->linkInfos) {
    SetSoulCoresCost(true);
    GetYokeList(YokeList);
  }
  // Each style has attributes of its own, and its page tells them: no tips over it. He may have logged out meanwhile.
  if (style != JobSkillType() && RoleBaseInfo->level() > 0) {
    // Worked out again with the new style. The false passed on below is what keeps the tips away.
    Proto::Com::RoleAttrInfo attributes;
    Proto::Com::RoleEntryInfo affixes;
    WorkOutRoleAttrs(attributes, affixes);
    ProcessRoleAttrInfo(attributes, false);
    ProcessRoleEntryInfo(affixes);
    TellFightForce();
  } else if (GameUIRoots::Get<SkillLinkScreen>()) {
    UpdateRoleAttrs();  // cores work on the skill that they stand on
  }
  // After the attributes, because that step gives the hero the entries from which the cool-downs
  // are lessened.
  RefashSkillLinkCD();
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) {
    screen->UpdateSkillLinkPanel();
    if (GameUIRoots::Get<FightUICommonPanel>()) AppGlobal::m_MainPlayer->roleInfo->UpdateSkillLink();
  }
  // Reports the skill links as one of the three parts a test change waits for. Outside such a test
  // it does nothing.
  SetTestChangeJobSign(1);
}

void NetDataMgr::HandleGetSkillUnEquipRes(Shared<ResSkillUnload> reply) {
  if (!TakeSkillLinks(*reply)) return;
  // A reply may come without soul cores; then their places, bag order and yokes stay as they are.
  if (reply->linkInfos) {
    LstSoulCoreBagOrderAssistSort();
    GetYokeList(YokeList);
    SetSoulCoresCost(true);
  }
  UpdateRoleAttrs();  // cores leave a place without a skill
  RefashSkillLinkCD();
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) {
    screen->OnClickCloseSkillDetail();
    screen->UpdateSkillLinkPanel();
  }
  if (GameUIRoots::Get<FightUICommonPanel>()) AppGlobal::m_MainPlayer->roleInfo->UpdateSkillLink();
}

bool NetDataMgr::TakeSkillLinks(const ResSkillLinkInfo& reply) {
  // With lent equipment or in a trial room the whole reply is refused. Both callers stop at false,
  // so neither links nor style are changed by halves.
  if (isLimitState || isInTrialRoom()) {
    Console::Error("Equipment forbids a change of skills");
    return false;
  }
  auto& links = SkillLinkDic();
  // The links are stored before the style, since a change of style can refresh the skill link
  // screen within the next call, and it must find the new ones.
  links = reply.data.data;
  SetJobSkillType(reply.data.job);
  if (links.size() <= 1)
    for (int32 link : {1, 2}) links.Add(link, {{1, 0}, {2, 0}, {3, 0}, {4, 0}});
  // Link 0 comes from skillDic0 and not from the skills chosen. Added after the size check, so
  // that it doesn't count there.
  links.Add(0, skillDic0);
  if (reply.linkInfos) PlaceSoulCores(*reply.linkInfos);
  RedPointManager::Instance()->CheckSkillRedPoints();
  RedPointManager::Instance()->CheckSkillCanEquipRedPoint();
  return true;
}

// ---- Questions about skill links

SkillPos NetDataMgr::GetSkillPosByLeafid(int32 leaf) {
  // If a leaf stands in several places, the last one found is returned; if in none, a default
  // position. Leaf 0 finds an empty place.
  SkillPos last;
  for (auto& [link, places] : SkillLinkDic())
    for (auto& [place, there] : places)
      if (there == leaf) last = {link, place};
  return last;
}
int32 NetDataMgr::GetLeafidBySkillPos(int32 link, int32 position) {
  auto* places = SkillLinkDic().Find(link);
  // An unknown link or place gives 0, the same as an empty place.
  return places ? places->Or(position) : 0;
}
bool NetDataMgr::GetSkillisEquipByLeafid(int32 leaf) {
  // Empty places are skipped by AnyLinkedLeaf, so asking for leaf 0 gives false.
  return AnyLinkedLeaf([leaf](int32, int32 there) { return there == leaf; });
}

bool NetDataMgr::AnyLinkedLeaf(const std::function<bool(int32 link, int32 leaf)>& isWanted) {
  // Stops at the first leaf that the caller wants; the questions below differ only in their
  // condition.
  for (auto& [link, places] : SkillLinkDic())
    for (auto& [place, leaf] : places)
      if (leaf != 0 && isWanted(link, leaf)) return true;
  return false;
}
bool NetDataMgr::GetExistLapping(int32 link, int32 layer) {
  return AnyLinkedLeaf([=, this](int32 ofLink, int32 leaf) {
    // The link is checked first, so leaves of other links aren't looked up at all.
    auto row = ofLink == link ? DataManager::Instance()->GetSkillLeafById(leaf, RoleJobId(), -1) : nullptr;
    return row && row->layer() == layer;
  });
}
bool NetDataMgr::GetExistOtherAdvanceSkill(int32 skillType) {
  return AnyLinkedLeaf([=, this](int32, int32 leaf) {
    auto row = DataManager::Instance()->GetSkillLeafById(leaf, RoleJobId(), -1);
    // Type 0 belongs to no style and never disturbs. Asked for 2, a linked leaf of type 1 gives
    // true, while those of type 0 or 2 don't.
    return row && row->skill_type() != 0 && row->skill_type() != skillType;
  });
}

int32 NetDataMgr::CheckSoulCoreYoke(const SoulCoreItemVo& core) {
  if (isLimitState || SoulCoresOnSkills().empty() || core.sData->yoke_id() < 1) return 0;
  // The first fitting yoke decides, so the order of YokeList matters: with stars 3 and 1 in that
  // order, a core of star 4 gives 3 and one of star 2 gives 1. Without a match the result is 0.
  for (auto& yoke : YokeList)
    if (yoke->id() == core.sData->yoke_id() && yoke->effect_star() <= core.sInfo->StarLv) return yoke->effect_star();
  return 0;
}

// ---- Texts for reports

std::string NetDataMgr::skillLinkToSimpleFormat(const Map<int32, Map<int32, int32>>& links) {
  std::string text;
  // Leaf ids only, without links or places: 501 followed by an empty place gives "501,0". The
  // empty ones must stay in, or the position of the others would be lost.
  for (auto& [link, places] : links)
    for (auto& [place, leaf] : places) text += (text.empty() ? "" : ",") + std::to_string(leaf);
  return text;
}
std::string NetDataMgr::SoulLinkToSimpleFormat(const Map<int32, Shared<SoulCoreLinkInfo>>& places) {
  std::string text;
  // Each core gives its data id and star, as in "301,2;405,1". A place whose core isn't in the bag
  // is left out.
  for (auto& [id, place] : places)
    if (auto core = Store()->GetSoulCoreBagItemVoById(id))
      text +=
          (text.empty() ? "" : ";") + std::to_string(core->sInfo->DataId) + "," + std::to_string(core->sInfo->StarLv);
  return text;
}

// ---- The skill tree, as the server sends it

// Leaves that it doesn't know yet are at level 1.
void NetDataMgr::HandleGetSkillRes(Shared<ResSkillLeafAllInfo> reply) {
  if (isLimitState || isInTrialRoom()) return;  // the role fights with lent ones
  auto& leaves = SkillInfos();
  // Leaves of the job get their start values first: level 1 in layer 0, graduate 1 in the others.
  // The id 0 marks them as not sent, and the reply then overwrites those it contains.
  for (auto& row : DataManager::Instance()->GetSkillTree())
    if (row->job() == RoleJobId())
      leaves.Add(row->leaf_id(), {.skillLeaf_id = 0, .level = row->layer() == 0, .graduate = row->layer() != 0});
  std::vector<int32> changed;  // those of a lost answer are on display
  for (auto& [id, leaf] : reply->data)
    if (auto* known = leaves.Find(id)) {
      // The old state is kept for the comparison, so only leaves whose level or graduate has moved
      // are drawn again.
      const SkillLeafInfo was = std::exchange(*known, leaf);
      if (was.level != leaf.level || was.graduate != leaf.graduate) changed.push_back(id);
    }
  // Must come before the screen is refreshed, as it rebuilds the skill data from the new levels.
  ApplySkillTree();
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>())
    for (int32 leaf : changed) screen->RefreshSkillLeaf(leaf);
}

void NetDataMgr::HandleUpgradeSkillRes(const SkillLeafInfo& leaf) {
  auto* known = SkillInfos().Find(leaf.skillLeaf_id);
  if (!known) return;
  *known = leaf;
  // The whole tree is applied again for a single leaf, since sums and greatest values can't be
  // corrected for one leaf alone.
  ApplySkillTree();
  RedPointManager::Instance()->CheckSkillRedPoints();
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) screen->RefreshSkillLeaf(leaf.skillLeaf_id);
  if (TittleBar::instance) TittleBar::instance->RefreshCount();
}

bool NetDataMgr::GetSkillisActive(int32 leaf) {
  auto row = DataManager::Instance()->GetSkillLeafById(leaf, RoleJobId(), -1);
  if (!row) Console::Error("There is no skill leaf " + std::to_string(leaf));
  // Reaching the unlock level is enough. A leaf without a row is reported and counts as not
  // active.
  return row && RoleBaseInfo->level() >= row->unlock_level();
}

// ---- Skills to choose from

std::vector<SkillLeafInfo> NetDataMgr::GetUISkillInfos() {
  std::vector<SkillLeafInfo> found;
  for (auto& [id, leaf] : SkillInfos()) {
    auto skill = DataManager::Instance()->GetSkillUpgrade(id, leaf.level);
    // Only types 1 to 3 are offered; a leaf without a row for its level is left out.
    if (skill && skill->skill_type() >= 1 && skill->skill_type() <= 3) found.push_back(leaf);
  }
  return found;
}

int32 NetDataMgr::GetSkillIdBySkillPos(SkillChoosePos position) {
  for (auto& [id, leaf] : SkillInfos()) {
    auto skill = DataManager::Instance()->GetSkillUpgrade(id, leaf.level);
    // The number of the position is compared with the skill type, and the first leaf of that type
    // in the map is taken; 0 means none.
    if (skill && skill->skill_type() == static_cast<int32>(position)) return id;
  }
  return 0;
}

std::vector<Shared<Proto::Com::SkillInfo>> NetDataMgr::GetEquipSkillInfos() {
  std::vector<Shared<Proto::Com::SkillInfo>> skills;
  for (auto& [id, leaf] : SkillInfos()) {
    skills.push_back(MakeShared<Proto::Com::SkillInfo>());
    skills.back()->set_data_id(id);
    // A leaf grows by one of the two numbers, so the one that isn't zero is its level: level 0
    // with graduate 2 is sent as 2.
    skills.back()->set_level(leaf.level != 0 ? leaf.level : leaf.graduate);
  }
  return skills;
}

// An unknown leaf gives a default entry and isn't added to the map.
SkillLeafInfo NetDataMgr::GetSkillInfoById(int32 leaf) { return SkillInfos().Or(leaf); }
