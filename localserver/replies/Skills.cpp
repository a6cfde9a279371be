/*
 * Answers the client's requests about a role's skills: which skill sits in which place of a chain,
 * how high a skill is raised, and which style of the job is on. Requests come in through the table
 * that SkillReplies returns; the handlers check them against the server tables, change the role in
 * place and fill the reply. The other functions reach the chains through SkillLinksOf, which fills
 * them when they are empty. Raising and resetting share one price function, CostOf, so both follow
 * the same tables. SettleSkills brings a role in line with tables that have changed.
 */
#include "localserver/replies/Skills.h"

#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_skill.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_skill_chain.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_tree_hurt.pb.h"
#include "data/data_skill_tree_upgrade.pb.h"
#include "localserver/Reply.h"
#include "localserver/Roles.h"
#include "localserver/Tables.h"
#include "localserver/rules/Goods.h"
#include "net/records/Skills.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::JobChange> kStyles("job_change");
const ServerTable<Data::SkillChain> kPlaces("skill_chain");
const ServerTable<Data::SkillTree> kLeaves("skill_tree");
const ServerTable<Data::SkillTreeHurt> kHurtStages("skill_tree_hurt");
const ServerTable<Data::SkillTreeUpgrade> kSkillStages("skill_tree_upgrade");

// A row counts only for the role's own job and for the style that is on; a job sign of 3 fits
// whatever style that is. So a skill of another style can't be raised, reset or newly put in until
// the style changes.
const Data::SkillTree* FindLeaf(const Role& role, int32 leaf) {
  constexpr int32 kEveryStyle = 3;
  for (auto& row : kLeaves.Rows())
    if (row.leaf_id() == leaf && row.job() == role.info->role_job() &&
        (row.job_sign() == kEveryStyle || row.job_sign() == role.info->skill_type()))
      return &row;
  return nullptr;
}

// ---- Links

bool IsOpen(const Role& role, int32 link, int32 place) {
  return std::ranges::any_of(kPlaces.Rows(), [&](auto& row) {
    return row.skillchain_type() == link && row.id() == place && row.unlock_level() <= role.info->level();
  });
}
// A place of a chain; null when there is none, or the player may not change it: only the weapons' chains are his.
int32* PlaceIn(Role& role, int32 link, int32 place) {
  auto* places = link == 1 || link == 2 ? SkillLinksOf(role).data.Find(link) : nullptr;
  // The level is asked here, on each change, because SkillLinksOf fills places that the role's
  // level hasn't opened yet.
  return places && IsOpen(role, link, place) ? places->Find(place) : nullptr;
}

// Tells all chains, though one has changed: the client forgets what it isn't told.
void Fill(Role& role, ResSkillLinkInfo& reply) {
  reply.data = SkillLinksOf(role);
  reply.data.job = role.info->skill_type();
  reply.linkInfos = role.soulCores.linkInfos;
}
int32 TellLinks(Session& session, ResSkillLinkInfo& reply) {
  Fill(*session.Role(), reply);
  return 0;
}

int32 TakeOut(Session& session, const ReqSkillUnload& request, ResSkillLinkInfo& reply) {
  Role& role = *session.Role();
  int32* place = PlaceIn(role, request.link_id, request.pos_id);
  // The client has to name the skill that is there, so a request based on an old state is refused,
  // and an empty place can't be emptied again. Soul cores linked to the place stay.
  if (!place || *place == 0 || *place != request.skillLeaf_id) return EC_InvalidParameter;
  *place = 0;
  return TellLinks(session, reply);
}

// Puts a skill into a place of a chain. If it was in another one, the two change places, and their soul cores go with
// them.
int32 PutIn(Session& session, const ::ReqSkillExchange& request, ResSkillLinkInfo& reply) {
  Role& role = *session.Role();
  int32* place = PlaceIn(role, request.link_id, request.pos1_id);
  if (!place || *place != request.skillLeaf1_id) return EC_InvalidParameter;
  if (request.pos2_id > 0) {
    int32* other = PlaceIn(role, request.link_id, request.pos2_id);
    // The chain of the skills isn't checked, as both already sit in this one. Either may be 0, so
    // this is also how a skill moves to an empty place.
    if (!other || other == place || *other != request.skillLeaf2_id) return EC_InvalidParameter;
    std::swap(*place, *other);
    for (auto& core : role.soulCores.linkInfos) {
      if (core.link_id != request.link_id) continue;
      // The else keeps a core from being moved twice: with places 1 and 3, a core at 1 goes to 3
      // and isn't sent back by the second test.
      if (core.pos_id == request.pos1_id)
        core.pos_id = request.pos2_id;
      else if (core.pos_id == request.pos2_id)
        core.pos_id = request.pos1_id;
    }
  } else {
    auto* leaf = FindLeaf(role, request.skillLeaf2_id);
    // A skill stands in one place at most, over all chains. This also refuses the one that is here
    // already.
    if (!leaf || leaf->skill_equip() != request.link_id || IsPlaced(role, leaf->leaf_id())) return EC_InvalidParameter;
    if (role.info->level() < leaf->unlock_level()) return EC_RoleLevelNoEnough;
    *place = leaf->leaf_id();
  }
  return TellLinks(session, reply);
}

// ---- The tree

SkillLeafInfo& LearnedLeaf(Role& role, const Data::SkillTree& row) {
  auto& leaf = role.skillLeaves[row.leaf_id()];
  // The lookup above makes an empty entry for a skill not met before, known by its zero id. It
  // starts at 1 in the counter that LevelOf picks for its layer, and at 0 in the other.
  if (!leaf.skillLeaf_id) leaf = {row.leaf_id(), row.layer() == 0, row.layer() != 0};
  return leaf;
}
int32& LevelOf(SkillLeafInfo& leaf, const Data::SkillTree& row) {
  return row.layer() == 0 ? leaf.level : leaf.graduate;
}

struct Step {
  int32 item = 0, count = 0, everyLevel = 0, everyLevelLimitUp = 0;
};
template <class Row>
std::optional<Step> StepIn(const ServerTable<Row>& table, int32 id, int32 level) {
  // Both ends of a stage belong to it.
  for (auto& row : table.Rows())
    if (row.id() == id && row.skill_stagemin() <= level && level <= row.skill_stagemax())
      return Step{row.unlock_item(), row.unlock_count(), row.every_level(), row.every_levellimitup()};
  return std::nullopt;
}
std::optional<Step> StepOf(const Data::SkillTree& row, int32 level) {
  // Only the first of the comma-separated values counts: "12,3" gives id 12. The type then decides
  // in which table that id is looked up.
  const int32 id = Ex::ParseInt(Split(row.func_para(), ',')[0]);
  if (row.func_type() == "1") return StepIn(kSkillStages, id, level);
  if (row.func_type() == "2") return StepIn(kHurtStages, id, level);
  return std::nullopt;
}

// What it costs to raise a skill by so many levels.
std::vector<Goods> CostOf(const Data::SkillTree& row, int32 level, int32 levels) {
  Map<int32, int32> sum;
  // A step is priced at the level it starts from: 2 levels up from 3 take the prices at 3 and 4. A
  // level that is in no stage adds nothing.
  for (int32 i = 0; i < levels; i++)
    if (auto stage = StepOf(row, level + i)) sum[stage->item] += stage->count;
  std::vector<Goods> goods;
  for (auto& [item, count] : sum) goods.push_back({item, count});
  return goods;
}

int32 Raise(Session& session, const ReqSkillUp& request, ResSkillLvup& reply) {
  Role& role = *session.Role();
  auto* row = FindLeaf(role, request.skillLeaf_id);
  if (!row || request.addlevel < 1) return EC_InvalidParameter;
  SkillLeafInfo& leaf = LearnedLeaf(role, *row);
  int32& level = LevelOf(leaf, *row);
  // Subtracting keeps a huge addlevel from overflowing, as adding it to the level could. The sum
  // below is formed only once this has passed.
  if (request.addlevel > row->level_limit() - level) return EC_InvalidParameter;
  const int32 target = level + request.addlevel, aboveUnlock = role.info->level() - row->unlock_level();
  const auto stage = StepOf(*row, target);
  if (!stage) return EC_CantFindData;
  // The cap grows with the role: at role level 25, unlock level 10, everyLevel 5 and
  // everyLevelLimitUp 2, 15 / 5 makes 3 steps, so 6 levels above unlock_levellimit. An everyLevel
  // of 0 means no growth and must not be divided by.
  const int32 steps = stage->everyLevel ? aboveUnlock / stage->everyLevel : 0;
  if (aboveUnlock < 0 || target > row->unlock_levellimit() + steps * stage->everyLevelLimitUp)
    return EC_SkillLevelBiggerThanRoleLevel;
  // Paying is the last check, so a refused request costs nothing.
  if (!Pay(session, CostOf(*row, level, request.addlevel))) return EC_ItemOverlapCountNoEnough;
  level = target;
  reply.data = leaf;
  return 0;
}

int32 Reset(Session& session, const ::ReqSkillReset& request, ResSkillLvup& reply) {
  Role& role = *session.Role();
  auto* row = FindLeaf(role, request.skillLeaf_id);
  if (!row) return EC_InvalidParameter;
  SkillLeafInfo& leaf = LearnedLeaf(role, *row);
  int32& level = LevelOf(leaf, *row);
  if (level <= 1) return EC_InvalidParameter;
  // The exchange sets the level to 1 and hands back the old one: from 5, CostOf covers levels 1 to
  // 4, the same steps that lead up to 5.
  Grant(session, CostOf(*row, 1, std::exchange(level, 1) - 1));
  reply.data = leaf;
  return 0;
}

int32 TellLeaves(Session& session, ResSkillLeafAllInfo& reply) {
  reply.data = session.Role()->skillLeaves;
  return 0;
}

// ---- Styles of the job. With the new one the client wants its links, and in a fight its cores as well

int32 ChangeStyle(Session& session, const ::ReqChangeJobSign& request) {
  Role& role = *session.Role();
  // In this table the id is the job, and job() is the style.
  const bool isKnown = std::ranges::any_of(
      kStyles.Rows(), [&](auto& row) { return row.id() == role.info->role_job() && row.job() == request.job_sign; });
  if (!isKnown || request.job != role.info->role_job()) return EC_InvalidParameter;
  // Has to come before Fill, which copies the style into the message.
  role.info->set_skill_type(request.job_sign);
  ResSkillLinkInfo links;
  Fill(role, links);
  session.Send(CT_SkillSystem, ResGetSkillInfo, links);
  return 0;
}
int32 ChangeStyleInFight(Session& session, const ::ReqChangeJobSign& request) {
  if (const int32 error = ChangeStyle(session, request)) return error;
  session.Send(CT_SoulcoreSystem, ResGetSoulcore, session.Role()->soulCores);
  return 0;
}

}  // namespace

SkillLinkInfo_& SkillLinksOf(Role& role) {
  // Only chains that are wholly empty are filled here; a place added to the table later is left to
  // SettleSkills.
  if (role.skillLinks.data.empty())
    for (auto& place : kPlaces.Rows())
      role.skillLinks.data[place.skillchain_type()][place.id()] = place.default_skill();
  return role.skillLinks;
}

bool IsPlaced(Role& role, int32 leaf) {
  for (auto& [link, places] : SkillLinksOf(role).data)
    for (auto& [place, there] : places)
      if (there == leaf) return true;
  return false;
}

// Places that are new get their first skill, and so do those whose skill is gone. What that has cost comes back.
void SettleSkills(Role& role) {
  auto isKnown = [&](int32 leaf) {
    // 0 is a place left empty and counts as known, so it stays empty. Only the job is compared, so
    // skills of the other styles survive.
    return !leaf || std::ranges::any_of(kLeaves.Rows(), [&](auto& row) {
      return row.leaf_id() == leaf && row.job() == role.info->role_job();
    });
  };
  for (auto& place : kPlaces.Rows()) {
    auto& links = SkillLinksOf(role).data[place.skillchain_type()];
    if (auto* there = links.Find(place.id()); there && isKnown(*there)) continue;
    // Cleared first, so that the lost skill doesn't stay behind when the first skill already
    // stands in another place and can't be given twice.
    links[place.id()] = 0;
    if (!IsPlaced(role, place.default_skill())) links[place.id()] = place.default_skill();
  }
  // Walks a copy, because entries are erased from the real map on the way.
  for (auto& [id, leaf] : Map(role.skillLeaves)) {
    if (isKnown(id)) continue;
    // Without its row the layer is unknown, so the larger counter is taken as the one in use. At
    // 4, three levels are paid back, as the first one was free.
    Promise(role, CostOf(kLeaves.Rows().front(), 1, std::max(leaf.level, leaf.graduate) - 1));  // all cost the same
    role.skillLeaves.erase(id);
  }
}

std::vector<Replies> SkillReplies() {
  // Both ways of raising end in Raise, since the layer of the skill picks the counter. Proto::CS
  // is spelled out where a global struct has the same name, or the name would be ambiguous.
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_SkillSystem, ReqGetSkillInfo, TellLinks},
               {CT_SkillSystem, ReqSkillUnequip, TakeOut},
               {CT_SkillSystem, Proto::CS::ReqSkillExchange, PutIn},
               {CT_SkillSystem, ReqSkillTreeAll, TellLeaves},
               {CT_SkillSystem, ReqSkillLvUp, Raise},
               {CT_SkillSystem, ReqSkillLApping, Raise},
               {CT_SkillSystem, Proto::CS::ReqSkillReset, Reset},
               {CT_SkillSystem, Proto::CS::ReqChangeJobSign, ChangeStyleInFight},
               {CT_SkillSystem, ReqSkillChainBuidChange, ChangeStyle},
           }}};
}

}  // namespace local
