/*
 * Keeps the role's talent levels and the chosen tree, and answers what they allow, cost and give.
 * Server replies come in through the Handle functions, which store the new state before they
 * refresh the attributes and tell the views. Whether a talent may rise, what it costs and which
 * affixes count is worked out from levels_ and the tables at each call, so no derived values have
 * to be kept in step.
 */
#include "features/skills/talents/TopTreeDataMgr.h"

#include "battle/entries/EquipEntries.h"
#include "com/com_item.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_toptree.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_top_available.pb.h"
#include "data/data_top_available_tree.pb.h"
#include "data/data_top_available_upgrade.pb.h"
#include "data/rows/Affixes.h"
#include "features/skills/talents/TopTreePanel.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

static Ptr<DataManager> Tables() { return DataManager::Instance(); }

// "item,points"
static int32 PointsOf(Ptr<Data::TopAvailableUpgrade> row) {
  // A missing row or a column without a second part costs 0; "7,3" costs 3.
  if (!row) return 0;
  const auto parts = Split(row->upgrade_item(), ',');
  return parts.size() < 2 ? 0 : Ex::ParseInt(parts[1]);
}

void TopTreeDataMgr::Clear() { *this = {}; }

// ---- Levels and points

int32 TopTreeDataMgr::GetTopTalentLevel(int32 id) const { return levels_.Or(id); }
bool TopTreeDataMgr::IsTopTalentMaxLevel(int32 id) const {
  return GetTopTalentLevel(id) >= Tables()->GetTopAvailableByid(id)->level_max();
}
// Looks at the direct needs only, each of which must be at its full level. An empty column means
// open from the start.
bool TopTreeDataMgr::GetTopTalentActive(int32 id) const {
  const std::string& needed = Tables()->GetTopAvailableByid(id)->unlock_top_available();
  return needed.empty() || std::ranges::all_of(Ex::SplitToListInt(needed, ','),
                                               [this](int32 other) { return IsTopTalentMaxLevel(other); });
}

bool TopTreeDataMgr::CanRise(const Data::TopAvailable& talent) const {
  const int32 level = GetTopTalentLevel(talent.id());
  // The level is compared before the cost, so a full talent never gets as far as
  // GetUpgreadCostCount and its error for a missing row.
  return GetTopTalentActive(talent.id()) && level < talent.level_max() &&
         GetUpgreadCostCount(talent.top_available_upgrade_id(), level) <=
             Store()->GetRoleBagItemVoQtyByDataId(kTalentPoint);
}
int32 TopTreeDataMgr::GetTopTreeAllLevel(int32 treeId) const {
  int32 sum = 0;
  for (auto& talent : Tables()->GetTopAvailableByTreeid(treeId)) sum += GetTopTalentLevel(talent->id());
  return sum;
}

int32 TopTreeDataMgr::GetTalentNumDepleteByID(const Data::TopAvailable& talent) const {
  int32 sum = 0;
  // Adds the price of each level reached: at level 3 with prices of 1, 2 and 2 that is 5. A gap in
  // the rows ends the sum.
  for (int32 level = 1; level <= GetTopTalentLevel(talent.id()); level++) {
    auto row = Tables()->GetTopAvailableUpgrade(talent.top_available_upgrade_id(), level);
    if (!row) break;
    sum += PointsOf(row);
  }
  return sum;
}
int32 TopTreeDataMgr::GetTalentNumDepleteByTreeID(int32 treeId) const {
  int32 sum = 0;
  for (auto& talent : Tables()->GetTopAvailableByTreeid(treeId)) sum += GetTalentNumDepleteByID(*talent);
  return sum;
}
int32 TopTreeDataMgr::GetUpgreadCostCount(int32 upgradeId, int32 level) const {
  // level is the present one, so from level 0 the row of level 1 is priced.
  auto row = Tables()->GetTopAvailableUpgrade(upgradeId, level + 1);
  if (!row) Console::Error("There is no row for the next level of talent upgrade " + std::to_string(upgradeId));
  return PointsOf(row);
}

void TopTreeDataMgr::GetTopTreeEntry(EntryMap* topTreeEntry, EntryMap* entries) const {
  for (auto& [id, level] : levels_) {
    auto talent = Tables()->GetTopAvailableByid(id);
    // Passive talents count from any tree, active ones only from the chosen tree.
    if (!talent || (talent->is_activation() != 0 && talent->top_available_tree_id() != checkTopTree_)) continue;
    auto row = Tables()->GetTopAvailableUpgrade(talent->top_available_upgrade_id(), level);
    if (!row) continue;
    for (int32 entryId : EntryIDs(*row)) {
      auto entry = Tables()->GenerateEntryAttrInfo(entryId);
      for (auto* map : {topTreeEntry, entries})
        if (entry && map) Ex::AddEntryToDicComBine(*entry, *map);
    }
  }
}

Proto::CS::GetTopTreeInfoRes TopTreeDataMgr::Record() const {
  Proto::CS::GetTopTreeInfoRes talents;
  talents.set_checktreeid(checkTopTree_);
  for (auto& [id, level] : levels_) {
    auto& entry = *talents.add_infos();
    entry.set_key(id);
    entry.mutable_value()->set_level(level);
  }
  return talents;
}

void TopTreeDataMgr::Take(const Proto::CS::GetTopTreeInfoRes& talents) {
  // The message replaces the levels as a whole; a talent missing from it would otherwise keep its
  // old one.
  levels_.clear();
  for (auto& entry : talents.infos()) levels_[entry.key()] = entry.value().level();
  checkTopTree_ = talents.checktreeid();
}

// A manager of its own lets the same rules run over another set of talents without touching the
// levels held here.
void TopTreeDataMgr::AddEntries(const Proto::CS::GetTopTreeInfoRes& talents, EntryMap& entries) {
  TopTreeDataMgr other;
  other.Take(talents);
  other.GetTopTreeEntry(nullptr, &entries);
}

// ---- What the server says

void TopTreeDataMgr::RefreshEntry() { Store()->UpdateRoleAttrs(); }

void TopTreeDataMgr::HandleGetTopTreeInfoRes(Shared<Proto::CS::GetTopTreeInfoRes> reply) {
  Take(*reply);
  RefreshEntry();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::UpgradeTopTree, 0);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::CheckTopTreeChange, 0, "0");
}

void TopTreeDataMgr::HandleUpgradeTopTreeRes(Shared<Proto::CS::UpgradeTopTreeRes> reply) {
  // treeid() serves as the talent's id here, being the key of levels_, and the new level replaces
  // the old one instead of being added.
  levels_[reply->treeid()] = reply->currentlevel();
  RedPointManager::Instance()->CheckTalentTree();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::UpgradeTopTree, 0);
  RefreshEntry();
}

void TopTreeDataMgr::HandleResetTopTreeRes(Shared<Proto::CS::ResetTopTreeRes> reply) {
  // A refusal leaves the levels and the chosen tree as they were.
  if (!reply->success()) return Tip("TopTreeNothingSpent");
  checkTopTree_ = 0;
  levels_.clear();
  RedPointManager::Instance()->CheckTalentTree();
  RefreshEntry();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RefreshTopTreeHome, 0);
  Tip("重置成功");
}

void TopTreeDataMgr::HandleCheckTopTree(int32 treeId) {
  checkTopTree_ = treeId;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::CheckTopTreeChange, 0, "1");
  // The chosen tree decides which active talents count, so the attributes have to be worked out
  // again.
  RefreshEntry();
}
