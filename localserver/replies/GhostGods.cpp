/*
 * Works out which ghosts a hero has, and lets him choose and feed them. The role stores only the
 * chosen id and the levels of fed ghosts; which ones he owns follows each time from his job, the
 * order of the table and the chapters he has finished. ListGhostGods is the one place that decides
 * this, and Owns, the handlers and the messages all go through it. After a change the client gets
 * the whole list again.
 */
#include "localserver/replies/GhostGods.h"

#include "com/com_ghost_god.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_ghost_god.pb.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_ghost_god_grade_exp.pb.h"
#include "data/data_ghost_quailty.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Levels.h"
#include "localserver/rules/Goods.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::GhostGodBase> kGhosts("ghost_god_base");
const ServerTable<Data::GhostQuailty> kQualities("ghost_quailty");
const ServerTable<Data::GhostGodGradeExp> kMeals("ghost_god_grade_exp");

constexpr int32 kLastOfChapters[] = {kBriarKingLevel, kKeeperLevel};  // each brings one more

// One finished chapter makes 4 ghosts, both make 5.
int32 CountOfGhosts(const Role& role) {
  constexpr int32 kFirst = 3;
  return kFirst + static_cast<int32>(
                      std::ranges::count_if(kLastOfChapters, [&](int32 level) { return HasPassed(role, level, 1); }));
}

void TellChange(Session& session) {
  GhostGodChangeTrap change;
  change.set_fight_buff_level(1);
  ListGhostGods(*session.Role(), *change.mutable_infos());
  session.Send(CT_GhostGod, CC_GhostGodChangeTrap, change);
}

// Asks the list itself, so a ghost of another job or of an unfinished chapter doesn't count, nor
// does an id that isn't in the table.
bool Owns(const Role& role, int32 id) {
  GhostGodList all;
  ListGhostGods(role, all);
  return std::ranges::find(all, id, &Proto::Com::GhoestGodBaseInfo::id) != all.end();
}

int32 Choose(Session& session, const GhostGodChangePosReq& request) {
  if (!Owns(*session.Role(), request.id())) return EC_GhostNotExistThisGhost;
  session.Role()->ghosts.chosen = request.id();
  TellChange(session);
  return 0;
}

int32 Feed(Session& session, const GhostGodLevelUpReq& request) {
  Role& role = *session.Role();
  if (!Owns(role, request.id())) return EC_GhostNotExistThisGhost;
  // A ghost that was never fed has no entry and is at level 1.
  const int32 level = role.ghosts.levels.Or(request.id(), 1);
  auto meal = std::ranges::find(kMeals.Rows(), level, &Data::GhostGodGradeExp::level);
  // Each row holds the price of the step up from its level, so a missing row ends the growth just
  // as the highest level does. The row in kQualities is used unchecked: each ghost in kGhosts
  // needs one with the same id.
  if (level >= kQualities.Find(request.id())->max_level() || meal == kMeals.Rows().end()) return EC_GhostIsMaxLevel;
  // Comes last of the checks because it takes the sugar; a refusal above costs nothing.
  if (!Pay(session, {{kSpiritSugar, meal->exp()}})) return EC_GhostLevelMaterialIsNotEnough;
  role.ghosts.levels[request.id()] = level + 1;
  TellChange(session);
  return 0;
}

}  // namespace

// Those that the hero has, of his job's. One of them comes along into fights.
void ListGhostGods(const Role& role, GhostGodList& infos) {
  // The list must come in empty, since its size serves both as the count of ghosts so far and to
  // tell the first one.
  const int32 count = CountOfGhosts(role);
  for (auto& row : kGhosts.Rows()) {
    if (row.job_id() != role.info->role_job() || infos.size() == count) continue;
    auto& ghost = *infos.Add();
    const int32 level = role.ghosts.levels.Or(row.id(), 1);
    ghost.set_id(row.id());
    ghost.set_quailty(static_cast<Proto::Com::GhostGodQuality>(row.init_quailty()));
    ghost.set_level(static_cast<uint32>(level));
    ghost.set_fight_force(50 * level);
    // Only one ghost gets a position and a skill: the chosen one or, while chosen is 0, the first.
    // The size is already 1 for the first, as it was added above.
    if (row.id() != role.ghosts.chosen && (role.ghosts.chosen || infos.size() > 1)) continue;
    ghost.set_pos(Proto::Com::GGQ_PosOne);
    ghost.set_skill_id(kQualities.Find(row.id())->role_skill_id());
  }
}

void TellGhostGods(Session& session) {
  GhostGodAllTrap all;
  all.set_fight_buff_level(1);
  ListGhostGods(*session.Role(), *all.mutable_infos());
  session.Send(CT_GhostGod, CC_GhostGodAllTrap, all);
}

// The new ghost is in the list only if the win is already recorded, because CountOfGhosts looks at
// the levels passed.
void BringGhostGod(Session& session, const Run& won) {
  constexpr Goods kSweets[] = {{kSpiritSugar, 20}};
  if (won.difficulty != 1 || !Has(kLastOfChapters, won.level)) return;
  TellChange(session);
  Mail(*session.Role(), "npc_107", "mail_spirit", kSweets);
}

std::vector<Replies> GhostGodReplies() {
  return {{Door::Logic,
           Stage::Role,
           {{CT_GhostGod, CC_GhostGodChangePosReq, Choose}, {CT_GhostGod, CC_GhostGodLevelUpReq, Feed}}}};
}

}  // namespace local
