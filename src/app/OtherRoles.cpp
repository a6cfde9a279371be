/*
 * Puts together another player's attributes and affixes from the server's record of that role.
 * GetOtherRoleAttrInfo gathers affixes of equipment, fashions and talents in one table by id, lets
 * CoreAffixes add those of soul cores and yokes, then works constant attributes into the equip
 * layer and hands the rest to the caller. The cores come last because affixes already in the table
 * can raise their levels. The duel functions use bare attributes, weapon elements and evened-out
 * cores, and run CoreAffixes without a table.
 */
#include "app/OtherRoles.h"

#include "app/AppGlobal.h"
#include "battle/entries/EntryItem.h"
#include "battle/entries/EquipEntries.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/common/Parsing.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_progress_consum.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/data_yoke.pb.h"
#include "data/rows/Affixes.h"
#include "features/items/RoleBagItemVo.h"
#include "features/skills/talents/TopTreeDataMgr.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "net/records/OtherRoles.h"

namespace AppGlobal {

using Proto::Com::EntryAttr;
using Proto::Com::EquipInfo;
using Proto::Com::RoleAttrInfo;
using Entries = std::vector<Shared<EntryAttr>>;
using Cores = std::vector<Shared<SoulCoreInfo>>;
using Places = std::vector<Shared<SoulCoreLinkInfo>>;

namespace {

bool IsOf(ENTRY_TYPE type, const Data::Entry& row) { return row.entry_type() == static_cast<int32>(type); }
bool IsOf(ENTRY_FUCTION_TYPE type, const Data::FunctionEntry& row) {
  return row.function_type() == static_cast<int32>(type);
}
bool GoesWithALinkedSkill(const Data::Entry& row) {
  const auto trigger = static_cast<ENTRY_TRIGGER_TYPE>(row.trigger_event());
  return trigger == ENTRY_TRIGGER_TYPE::ETT_USE_DEPEND_SKILL || trigger == ENTRY_TRIGGER_TYPE::ETT_DEPEND_SKILL_NONE;
}

// ---- Soul cores

// Collects what the soul cores of one role bring.
struct CoreAffixes {
  // These are references, so the lists must outlive Collect(). Both callers build and run the
  // collector in one expression, which keeps even a temporary link list alive.
  const Cores& cores;
  const Places& places;
  EntryMap* entries;  // there may be no interest in these
  DependEntries& dependEntries;
  int32 raised = 0;         // all are so many levels higher
  int32 ofCherished = 100;  // percent of their attributes

  void Collect() {
    for (auto& core : cores)
      if (auto row = DataManager::Instance()->GetSoulcoreInfo(core->DataId)) AddCore(*core, row);
    AddYokes();
  }

 private:
  // The attributes reach the table whether or not the core is placed. Filing them by link needs a
  // place, and skills also need index 0 there.
  void AddCore(const SoulCoreInfo& core, Ptr<Data::Soulcore> row) {
    using namespace SoulCoreUtils;
    auto tables = DataManager::Instance();
    auto ratios = core.ProgLv > 0 ? tables->GetSoulcoreProgressConsum(core.DataId, core.ProgLv) : nullptr;
    auto star = tables->GetSoulcoreStarAdd(core.DataId, core.StarLv);
    const int32 level = core.Lv + raised;
    // Cherished cores scale the ratio once more, rounding down: a ratio of 50 with ofCherished at
    // 125 gives 50 * 125 / 100 = 62.
    auto share = [&](int32 percent) { return row->is_cherish() ? percent * ofCherished / 100 : percent; };
    // AddEntry also writes into the table, so this must happen before the search for a place can
    // return. An id without a row gives null, which AddDependEntry skips.
    const Shared<EntryAttr> attributes[] = {
        AddEntry(row->attribute1_type(), GetSoulCoreAttrAdd_l(row, star, level),
                 share(ratios ? ratios->attribute1_ratio() : 100)),
        AddEntry(row->attribute2_type(), GetSoulCoreAttrAdd_2(row, star, level),
                 share(ratios ? ratios->attribute2_ratio() : 100)),
        AddEntry(row->attribute3_type(), GetSoulCoreAttrAdd_3(row, star, level),
                 share(ratios ? ratios->attribute3_ratio() : 100)),
    };
    auto place = std::find_if(places.begin(), places.end(), [&](auto& link) { return link->id == core.Id; });
    if (place == places.end()) return;
    for (auto& entry : attributes) AddDependEntry(**place, entry);
    if ((*place)->index != 0) return;
    for (auto& slot : SkillSlots(*row, core))
      if (core.StarLv >= slot.star) AddSkill(**place, slot.skillId, slot.skill->lv);
  }

  // Two parallel lists, split at ';': entry_id names the affixes, skill_upgrade says what each
  // gains per level above the first. An upgrade of 3 at skill level 4 adds 3 * (4 - 1) = 9 to the
  // base value.
  void AddSkill(const SoulCoreLinkInfo& place, int32 skillId, int32 level) {
    auto row = DataManager::Instance()->GetSoulcoreSkillInfo(skillId, level);
    if (!row) return;
    const auto ids = Split(row->entry_id(), ';'), upgrades = Split(row->skill_upgrade(), ';');
    for (size_t i = 0; i < ids.size(); i++) {
      // Stays 0 if the upgrade list is shorter or its number can't be parsed; the affix then comes
      // with its base value alone.
      int32 added = 0;
      if (i < upgrades.size()) {
        if (auto upgrade = ParseNumber<int32>(upgrades[i]))
          added = *upgrade * (level - 1);
        else
          Console::Error("Soul core skill " + std::to_string(row->id()) +
                         " names an affix that doesn't exist: " + ids[i]);
      }
      if (auto id = ParseNumber<int32>(ids[i])) AddDependEntry(place, AddEntry(*id, added, 100));
    }
  }

  void AddYokes() {
    std::unordered_set<int32> seen;
    for (auto& core : cores) {
      auto row = DataManager::Instance()->GetSoulcoreInfo(core->DataId);
      // insert() fails for a yoke already handled, so one shared by several cores is counted once.
      if (!row || row->yoke_id() < 1 || !seen.insert(row->yoke_id()).second) continue;
      auto [isActive, yoke] = checkYokeActivedState(row->yoke_id(), cores);
      if (!isActive) continue;
      // Both are comma-separated affix ids. They are filed with the yoke id in place of a
      // position, and without the trigger test of AddDependEntry.
      for (auto* effects : {&yoke->effect(), &yoke->active_effect()}) {
        if (effects->empty()) continue;
        for (int32 id : CommonUtil::ParseToArray<int32>(*effects, ','))
          if (auto entry = AddEntry(id, 0, 100))
            dependEntries[kYokeLink][row->yoke_id()].push_back(MakeShared<EntryItem>(entry));
      }
    }
  }

  // Works in whole numbers: 60 percent of 15 added to a base of 10 is 60 * 25 / 100 = 15. Returns
  // null for an unknown id; without a table the entry is only returned, not collected.
  Shared<EntryAttr> AddEntry(int32 id, int32 added, int32 percent) {
    auto row = DataManager::Instance()->GetEntryById(id);
    if (!row) return nullptr;
    auto entry = MakeShared<EntryAttr>();
    entry->set_entry_id(id);
    entry->set_val(percent * (added + BaseValue(*row)) / 100);
    entry->set_quailty(row->entry_quality());
    if (entries) Ex::AddEntryToDic(*entry, *entries);
    return entry;
  }

  // Follows entry_pram to the attribute or function row for the value. Other kinds of affix and
  // missing rows count as 0, leaving only the added part.
  static int32 BaseValue(const Data::Entry& row) {
    auto tables = DataManager::Instance();
    if (IsOf(ENTRY_TYPE::ATTR_ENTRY, row)) {
      auto attribute = tables->GetAttributeEntryById(row.entry_pram(), 1);
      return attribute ? attribute->pram_max() : 0;
    }
    auto function = IsOf(ENTRY_TYPE::FUNC_ENTRY, row) ? tables->GetFunctionEntryById(row.entry_pram()) : nullptr;
    return function ? function->variable_pram() : 0;
  }

  void AddDependEntry(const SoulCoreLinkInfo& place, const Shared<EntryAttr>& entry) {
    if (!entry) return;
    auto item = MakeShared<EntryItem>(entry);
    if (GoesWithALinkedSkill(*item->EntryData)) dependEntries[place.link_id][place.pos_id].push_back(item);
  }
};

// ---- Equipment

std::array<const Proto::Com::EntryAttrInfo*, 4> EntryGroups(const EquipInfo& piece) {
  // The pointers lead into the piece and hold only while it lives. An unset group gives protobuf's
  // empty default, so none is null.
  auto& stats = piece.equip_spec_info();
  return {&stats.pre_entry_info(), &stats.post_entry_info(), &stats.spe_entry_info(), &stats.strength_entry_info()};
}

void GetEntryInEquip(const google::protobuf::RepeatedPtrField<EquipInfo>& pieces, int32 job, EntryMap& entries,
                     Proto::Com::RoleAttrLayer& equipLayer) {
  std::vector<Ptr<Data::Equip>> rows;
  Entries runes;
  RoleBagItemVo::RuneWordEntries runeWords;
  for (auto& piece : pieces) {
    for (auto* group : EntryGroups(piece))
      for (auto& entry : group->entry_stats()) Ex::AddEntryToDic(entry, entries);
    auto row = DataManager::Instance()->GetEquipInfo(piece.item_info().data_id(), job, piece.difficulty());
    auto& growth = piece.equip_grow_info();
    RoleBagItemVo::CreatEntryAttrInfoRuneBase(growth.runelink1(), growth.runelink2(), runes);
    // Without a table row the piece's affixes and runes still count, but it adds nothing to the
    // equip layer, the rune words or the suit.
    if (!row) continue;
    Ex::AddAttrLayer(piece, equipLayer, job, row);  // strengthened, as at home
    RoleBagItemVo::CreatEntryAttrInfoRuneWords(growth.runelink1(), growth.runelink2(), row->wear_pos(), runes,
                                               runeWords);
    rows.push_back(row);
  }
  NetData()->GetEntryInSuit(rows, entries);
  for (auto& rune : runes) {
    // Equal ids add up: the first rune goes in itself and later ones raise its value, so 5 and 7
    // end as one entry of 12.
    if (auto* present = entries.Find(rune->entry_id()))
      (*present)->set_val((*present)->val() + rune->val());
    else
      entries[rune->entry_id()] = rune;
  }
}

void GetEntryInFashion(const Proto::CS::OtherRoleInfoRes& role, EntryMap& entries) {
  auto style = DataManager::Instance()->GetJobChangeByIDJOB(role.roleinfo().role_job(), role.roleinfo().skill_type());
  if (!style) return;
  for (auto& fashion : role.fashion_infos())
    if (IsCurrentStateWear(fashion.value(), style->role_resource(), 0)) Ex::AddEntryOfFashion(fashion.value(), entries);
}

void AddAttribute(const EntryAttr& entry, const Data::Entry& row, RoleAttrInfo& info) {
  auto tables = DataManager::Instance();
  auto attribute = tables->GetAttributeEntryById(row.entry_pram(), 1);
  if (!attribute) return;
  const auto type = static_cast<int32>(tables->GetEquipWashTypeByEntyid(row.id()));
  auto& layer = *info.mutable_equip_layer();
  // Type 1 adds the value as it is. Type 2 takes a share of the base layer and of the equip layer
  // as filled so far, so the order of calls matters. Other types change nothing.
  if (attribute->pram_type() == 1) AddAttrByEquipWashType(layer, type, entry.val());
  if (attribute->pram_type() == 2) AddAttrPercentByEquipWashType(layer, info.base_layer(), layer, type, entry.val());
}

Ptr<Data::FunctionEntry> AlwaysOnFunction(const Data::Entry& row) {
  const bool isOne = IsAlwaysOn(row) && IsOf(ENTRY_TYPE::FUNC_ENTRY, row);
  return isOne ? DataManager::Instance()->GetFunctionEntryById(row.entry_pram()) : nullptr;
}

int32 LevelsForCores(const EntryMap& entries) {
  int32 sum = 0;
  for (auto& [id, entry] : entries) {
    auto row = DataManager::Instance()->GetEntryById(id);
    auto function = row ? AlwaysOnFunction(*row) : nullptr;
    if (function && IsOf(ENTRY_FUCTION_TYPE::EFTALLSoulLevelUp, *function)) sum += entry->val();
  }
  return sum;
}

// "type;attribute": once for every soul core of a type, or of any.
void AddForCores(const EntryAttr& entry, const Data::FunctionEntry& function, const Cores& cores, RoleAttrInfo& info) {
  const auto parts = Split(function.function_pram(), ';');
  if (parts.size() < 2) return;
  const int32 type = Ex::ParseInt(parts[0]), attribute = Ex::ParseInt(parts[1]);
  // Type 0 matches every core with a table row. For "0;7", three such cores and an affix value of
  // 20, attribute 7 gets 3 * 20 = 60.
  const auto count = std::ranges::count_if(cores, [&](auto& core) {
    auto row = DataManager::Instance()->GetSoulcoreInfo(core->DataId);
    return row && (type == 0 || row->type() == type);
  });
  auto& layer = *info.mutable_equip_layer();
  const int32 value = ToInt(count) * entry.val();
  if (function.variable_type() == 1)
    AddAttrByEquipWashType(layer, attribute, value);
  else
    AddAttrPercentByEquipWashType(layer, info.base_layer(), layer, attribute, value);
}

Shared<RoleAttrInfo> BareRole(int32 job, int32 skillType, int32 level, int32 topLevel) {
  auto info = MakeShared<RoleAttrInfo>();
  *info->mutable_base_layer() = RoleBaseLayer(job, skillType, level, topLevel);
  // The mutable_ calls create the layers, so they are present in the result even if nothing is
  // added.
  info->mutable_equip_layer();
  info->mutable_equip_append_layer();
  return info;
}

// Appends the affixes that do this; says whether there were any.
bool seekFuncEntryType(const Proto::Com::EntryAttrInfo& group, ENTRY_FUCTION_TYPE type, Entries& found) {
  const size_t before = found.size();
  for (auto& entry : group.entry_stats()) {
    auto row = DataManager::Instance()->GetEntryById(entry.entry_id());
    if (!row || !IsOf(ENTRY_TYPE::FUNC_ENTRY, *row)) continue;
    auto function = DataManager::Instance()->GetFunctionEntryById(row->entry_pram());
    if (function && IsOf(type, *function)) found.push_back(MakeShared<EntryAttr>(entry));
  }
  // Compares sizes instead of testing for emptiness, because the list may already hold affixes
  // from earlier calls.
  return found.size() > before;
}

}  // namespace

Shared<RoleAttrInfo> GetOtherRoleAttrInfo(const Proto::CS::OtherRoleInfoRes& role, Entries& entries,
                                          DependEntries& dependEntries, Entries* allEntries) {
  // These two start afresh on each call, while allEntries is only appended to.
  entries.clear();
  dependEntries.clear();
  auto& record = role.roleinfo();
  auto info = BareRole(record.role_job(), record.skill_type(), record.level(), record.top_level());
  for (auto& ghost : role.ghost_gods()) AddGhostGod(*info->mutable_base_layer(), ghost);
  EntryMap table;
  GetEntryInEquip(role.equip_infos(), record.role_job(), table, *info->mutable_equip_layer());
  GetEntryInFashion(role, table);
  TopTreeDataMgr::AddEntries(role.talents(), table);
  const Cores cores = GetEquipedSoulCoreList(role);
  // Braced initializers run left to right and before Collect(), so LevelsForCores sees the table
  // without the cores' own affixes. Two level affixes of 2 and 3 from elsewhere raise each core by
  // 5.
  CoreAffixes{cores,
              GetSoulcoreLinkInfoList(role),
              &table,
              dependEntries,
              LevelsForCores(table),
              Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::cherichSoulCoreAdd, ""), 100)}
      .Collect();

  // A per-mille attribute sees the fixed ones that came before it.
  for (auto& [id, entry] : table) {
    auto row = DataManager::Instance()->GetEntryById(id);
    if (!row) continue;
    if (allEntries) allEntries->push_back(entry);
    // Each affix goes one way: attributes are worked into info, those of linked skills are left to
    // dependEntries, and what remains is for the caller to apply.
    if (IsAlwaysOn(*row) && IsOf(ENTRY_TYPE::ATTR_ENTRY, *row))
      AddAttribute(*entry, *row, *info);
    else if (auto function = AlwaysOnFunction(*row); function && IsOf(ENTRY_FUCTION_TYPE::EFTSoulCoreAttr, *function))
      AddForCores(*entry, *function, cores, *info);
    else if (!GoesWithALinkedSkill(*row))
      entries.push_back(entry);
  }
  return info;
}

void GetEntryInSoulCore(const Cores& soulCores, const Places& links, DependEntries& dependEntries) {
  CoreAffixes{soulCores, links, nullptr, dependEntries}.Collect();
}

// Look at the flag before the tier, since an incomplete yoke can still return one. The tier is
// null if the tables have no members or tiers for the yoke, or if a present core is below every
// tier.
std::pair<bool, Ptr<Data::Yoke>> checkYokeActivedState(int32 yokeId, const Cores& cores) {
  auto tables = DataManager::Instance();
  const auto members = tables->GetSoulcoreIdListByYoke(yokeId);
  auto tiers = tables->GetSoulcoreYokeInfo(yokeId);
  if (members.empty() || tiers.empty()) return {false, nullptr};
  size_t present = 0;
  for (int32 member : members) {
    const int32 cherished = tables->GetSoulcoreInfo(member)->cherish_id();
    auto core = std::find_if(cores.begin(), cores.end(), [&](auto& one) {
      return one->DataId != 0 && (one->DataId == member || one->DataId == cherished);
    });
    if (core == cores.end()) continue;
    // Each present core strikes out the tiers above its stars, so the lowest one decides: with
    // tiers at 3, 6 and 9 and cores at 10 and 7 stars, 3 and 6 remain. back() is then the highest,
    // provided the table lists tiers in rising order.
    std::erase_if(tiers, [&](auto tier) { return tier->effect_star() > (*core)->StarLv; });
    if (tiers.empty()) return {false, nullptr};
    present++;
  }
  return {present >= members.size(), tiers.back()};
}

// ---- Duels

Shared<RoleAttrInfo> GetPVPRoleAttrInfo(int32 job, int32 skillType, int32 level, int32 exLevel,
                                        const std::vector<Shared<EquipInfo>>& pieces, Entries& entries) {
  entries.clear();
  auto info = BareRole(job, skillType, level, exLevel);
  // Stops at the first group with a weapon element and keeps all such affixes of that group, so
  // the order of the pieces decides which one counts.
  for (auto& piece : pieces)
    for (auto* group : EntryGroups(*piece))
      if (seekFuncEntryType(*group, ENTRY_FUCTION_TYPE::EETWeaponElement, entries)) return info;
  return info;
}

// Writes through shared pointers, so the caller's records keep these levels afterwards. At skill
// level 1 the upgrades add nothing, and slots or yoke tiers above 4 stars stay shut.
DependEntries GetPVPRoleSoulcoreEntry(const Places& placements, const Cores& cores) {
  for (auto& core : cores) {
    core->Lv = core->ProgLv = 1;
    core->StarLv = 4;
    // The list copies the pointers, not the skills, so the cores' own skills are changed.
    for (auto& skill : {core->sk1, core->sk2, core->sk3, core->sk4, core->sk5, core->sk6})
      if (skill) skill->lv = 1;
  }
  DependEntries dependEntries;
  GetEntryInSoulCore(cores, placements, dependEntries);
  return dependEntries;
}

Shared<RoleAttrInfo> GetFairRoleAttrInfo(const Proto::CS::OtherRoleInfoRes& role, Entries& entries,
                                         DependEntries& dependEntries) {
  std::vector<Shared<EquipInfo>> pieces;
  for (auto& piece : role.equip_infos()) pieces.push_back(MakeShared<EquipInfo>(piece));
  dependEntries = GetPVPRoleSoulcoreEntry(GetSoulcoreLinkInfoList(role), GetEquipedSoulCoreList(role));
  // The level is the same for everybody and the top level is 0; only the job and the skill type
  // come from the role.
  return GetPVPRoleAttrInfo(role.roleinfo().role_job(), GetSkillLinkInfo(role)->job, kFairLevel, 0, pieces, entries);
}

}  // namespace AppGlobal
