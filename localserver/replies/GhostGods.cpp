#include "com/com_ghost_god.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_ghost_god.pb.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_ghost_quailty.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/rules/Goods.h"

namespace local {

static const ServerTable<Data::GhostGodBase> kGhosts("ghost_god_base");
static const ServerTable<Data::GhostQuailty> kQualities("ghost_quailty");

// The first ones of his job follow each hero, the very first with its skill. Clients can't change them.
void TellGhostGods(Session& session) {
  constexpr int32 kOwned = 3;
  Proto::CS::GhostGodAllTrap all;
  all.set_fight_buff_level(1);
  for (auto& row : kGhosts.Rows()) {
    if (row.job_id() != session.Role()->info->role_job() || all.infos_size() == kOwned) continue;
    auto& ghost = *all.add_infos();
    const int32 level = kOwned + 1 - all.infos_size();
    ghost.set_id(row.id());
    ghost.set_quailty(static_cast<Proto::Com::GhostGodQuality>(row.init_quailty()));
    ghost.set_level(static_cast<uint32>(level));
    if (all.infos_size() == 1) {
      ghost.set_pos(Proto::Com::GGQ_PosOne);
      ghost.set_skill_id(kQualities.Find(row.id())->role_skill_id());
    }
    ghost.set_fight_force(50 * level);
  }
  session.Send(Proto::CS::CT_GhostGod, Proto::CS::CC_GhostGodAllTrap, all);
}

std::vector<Replies> GhostGodReplies() { return {}; }

}  // namespace local
