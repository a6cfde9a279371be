/*
 * Answers what a client asks about a hero's talents: to see them, raise one, forget them or choose
 * a tree. The state is role.talents, a message that is itself the answer to the first request, so
 * what the other handlers change there shows up in the next look. Raising and forgetting both
 * count with CostOf, so a refund follows the same table rows as a payment. A tree has to be open
 * by the hero's top level before it can be chosen or a talent of it raised.
 */
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_toptree.pb.h"
#include "data/data_top_available.pb.h"
#include "data/data_top_available_tree.pb.h"
#include "data/data_top_available_upgrade.pb.h"
#include "localserver/Reply.h"
#include "localserver/Roles.h"
#include "localserver/Tables.h"
#include "localserver/rules/Goods.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::TopAvailable> kTalents("top_available");
const ServerTable<Data::TopAvailableTree> kTrees("top_available_tree");
const ServerTable<Data::TopAvailableUpgrade> kUpgrades("top_available_upgrade");

// Appends an entry at level 0 when the talent has none, so even a look at a level adds to the
// list.
TopTreeInfo& LevelOf(Role& role, int32 talent) {
  for (auto& entry : *role.talents->mutable_infos())
    if (entry.key() == talent) return *entry.mutable_value();
  auto& entry = *role.talents->add_infos();
  entry.set_key(talent);
  return *entry.mutable_value();
}
bool IsOpen(const Role& role, int32 tree) {
  auto* row = kTrees.Find(tree);
  return row && role.info->top_level() >= row->unlock_level();
}

// What it costs to raise a talent by so many levels.
std::vector<Goods> CostOf(const Data::TopAvailable& talent, int32 level, int32 levels) {
  // Counts the rows above the present level up to the target: from level 2 by 3 levels, those of
  // 3, 4 and 5. Sums by item, so that an item which several levels ask for is one entry to pay.
  Map<int32, int32> sum;
  for (auto& row : kUpgrades.Rows())
    if (row.id() == talent.top_available_upgrade_id() && row.level() > level && row.level() <= level + levels)
      for (auto& [item, count] : ReadGoods(row.upgrade_item())) sum[item] += count;
  std::vector<Goods> goods;
  for (auto& [item, count] : sum) goods.push_back({item, count});
  return goods;
}

int32 TellTopTree(Session& session, GetTopTreeInfoRes& reply) {
  reply = *session.Role()->talents;
  return 0;
}

int32 Learn(Session& session, const UpgradeTopTreeReq& request, UpgradeTopTreeRes& reply) {
  Role& role = *session.Role();
  auto* talent = kTalents.Find(request.treeid());
  if (!talent || request.addlevel() < 1 || !IsOpen(role, talent->top_available_tree_id())) return EC_InvalidParameter;
  if (!talent->unlock_top_available().empty())
    for (int32 needed : Ex::SplitToListInt(talent->unlock_top_available(), ','))
      if (LevelOf(role, needed).level() < kTalents.Find(needed)->level_max()) return EC_InvalidParameter;
  auto& now = LevelOf(role, talent->id());
  // Compares with what is left instead of adding, so a huge request can't overflow: at 7 of 10
  // levels, 3 more pass and 4 don't.
  if (request.addlevel() > talent->level_max() - now.level()) return EC_InvalidParameter;
  // Paying is the last check; a refusal leaves the level as it was.
  if (!Pay(session, CostOf(*talent, now.level(), request.addlevel()))) return EC_ItemOverlapCountNoEnough;
  now.set_level(now.level() + request.addlevel());
  reply.set_treeid(talent->id());
  reply.set_currentlevel(now.level());
  return 0;
}

// Forgets all talents, and gives back what they have cost.
int32 Reset(Session& session, ResetTopTreeRes& reply) {
  Role& role = *session.Role();
  std::vector<Goods> spent;
  for (auto& entry : role.talents->infos()) {  // one that is gone is worth as much as the first
    auto* row = kTalents.Find(entry.key());
    for (auto& goods : CostOf(row ? *row : kTalents.Rows().front(), 0, entry.value().level())) spent.push_back(goods);
  }
  reply.set_success(!spent.empty());
  if (spent.empty()) return 0;  // which tree is chosen stays
  // The refund had to be counted before, from the levels that vanish here. The chosen tree goes
  // with them.
  role.talents->Clear();
  Grant(session, spent);
  return 0;
}

int32 Choose(Session& session, const SetCheckTopTreeReq& request, SetCheckTopTreeRes& reply) {
  Role& role = *session.Role();
  if (!IsOpen(role, request.id())) return EC_InvalidParameter;
  role.talents->set_checktreeid(request.id());
  reply.set_success(true);
  reply.set_id(request.id());
  return 0;
}

}  // namespace

std::vector<Replies> TopTreeReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_TopTree, TT_GetTopTreeInfoReq, TellTopTree},
               {CT_TopTree, TT_UpgradeTopTreeReq, Learn},
               {CT_TopTree, TT_ResetTopTreeReq, Reset},
               {CT_TopTree, TT_SetCheckTopTreeReq, Choose},
           }}};
}

}  // namespace local
