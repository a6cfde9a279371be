/*
 * Lets a role choose its portrait, frame and title, and ranks the roles of the house by combat
 * power, by invasion coins and by points in the nests. The choices are kept in the role's heads,
 * which the rows for combat power and the fame hall copy, so a change shows there at the next
 * request. Rankings aren't stored: they are put together from all roles each time. EndSouls closes
 * the season of coins with the same ranking that players see, and has to mail the prizes before it
 * empties the coins.
 */
#include "localserver/replies/HeadIcons.h"

#include <algorithm>

#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_combat_rank.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_fame_hall.pb.h"
#include "cs/cs_head_icon.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_login.pb.h"
#include "data/data_item.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Roles.h"
#include "localserver/replies/TeamBattle.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Rankings.h"
#include "localserver/rules/Seasons.h"

using namespace Proto::CS;

// What players show of themselves, and who is best at what.
namespace local {

namespace {

constexpr int32 kForEver = -1;

// A template because portraits, frames and titles share it although they may come in different
// messages. What is told here has no end: the time is -1 for each.
template <class Record>
void Tell(int32 id, Record& record) {
  record.set_id(id);
  record.set_active_time(kForEver);
}

// An id of 0 means that nothing is worn, and that part of the reply stays unset.
int32 Worn(Session& session, GetEquipHeadIconRes& reply) {
  auto& heads = *session.Role()->heads;
  if (heads.headshot_id()) Tell(heads.headshot_id(), *reply.mutable_equip_head_host());
  if (heads.headframes_id()) Tell(heads.headframes_id(), *reply.mutable_equip_head_frames());
  if (heads.title_id()) Tell(heads.title_id(), *reply.mutable_equip_title());
  return 0;
}

const ServerTable<Data::Item> kItems("item");

// A portrait, a frame or a title that has to be won is an item of the same number in the bag. Those without an item are
// free for all.
bool MayWear(Session& session, int32 id) { return !kItems.Find(id) || CountOf(*session.Role(), id) > 0; }

int32 Open(Session& session, OpenHeadIconInfoPanelRes& reply) {
  // Adds an id once and passes over 0. What is worn goes in first, so a free portrait without an
  // item is listed too while it is worn, and one that is both worn and in the bag doesn't appear
  // twice.
  auto own = [](int32 id, auto* list) {
    if (id == 0 || std::ranges::any_of(*list, [=](auto& entry) { return entry.key() == id; })) return;
    auto& entry = *list->Add();
    entry.set_key(id);
    Tell(id, *entry.mutable_value());
  };
  auto& heads = *session.Role()->heads;
  own(heads.headshot_id(), reply.mutable_head_host_list());
  own(heads.headframes_id(), reply.mutable_head_frames_list());
  own(heads.title_id(), reply.mutable_title_list());
  for (auto& item : session.Role()->bag->item_infos()) {
    auto* row = kItems.Find(item.data_id());
    // Other goods in the bag are passed over, and so are items without a row. The effect of the
    // item then decides which of the three lists it joins.
    if (!row || row->type() != Proto::Com::IT_HeadIcon) continue;
    if (row->effect_type() == IET_ItemToHeadshot) own(row->id(), reply.mutable_head_host_list());
    if (row->effect_type() == IET_ItemToHeadframe) own(row->id(), reply.mutable_head_frames_list());
    if (row->effect_type() == IET_ItemToTitle) own(row->id(), reply.mutable_title_list());
  }
  reply.set_cur_time(UnixTime());
  return 0;
}

// The check comes before the change, so a refused request leaves the old portrait in place.
// WearFrame and WearTitle follow the same pattern with their own fields.
int32 WearHeadshot(Session& session, const ChangeHeadshotReq& request, ChangeHeadshotRes& reply) {
  if (!MayWear(session, request.new_headshot_id())) return EC_InvalidParameter;
  session.Role()->heads->set_headshot_id(request.new_headshot_id());
  Tell(request.new_headshot_id(), *reply.mutable_get_new_headshot());
  return 0;
}
int32 WearFrame(Session& session, const ChangeHeadframesReq& request, ChangeHeadframesRes& reply) {
  if (!MayWear(session, request.new_head_frame_id())) return EC_InvalidParameter;
  session.Role()->heads->set_headframes_id(request.new_head_frame_id());
  Tell(request.new_head_frame_id(), *reply.mutable_get_new_headframes());
  return 0;
}
int32 WearTitle(Session& session, const ChangeTitleReq& request, ChangeTitleRes& reply) {
  if (!MayWear(session, request.new_title_id())) return EC_InvalidParameter;
  session.Role()->heads->set_title_id(request.new_title_id());
  Tell(request.new_title_id(), *reply.mutable_get_new_title());
  return 0;
}
// Clearing sets the id back to 0, which Worn and Open read as no title. The item stays in the bag,
// so the title can be put on again.
int32 TakeTitleOff(Session& session) {
  session.Role()->heads->clear_title_id();
  return 0;
}

// ---- Rankings

// All roles, those first for whom the value is greatest.
template <class Value>
std::vector<Role*> Best(House& house, Value value) {
  std::vector<Role*> all;
  for (uint64 id : house.roles.All()) all.push_back(house.roles.Find(id));
  // The sort is stable: roles of equal value keep the order of house.roles.All(). The value is
  // asked anew for each comparison, so it must not change while sorting.
  std::ranges::stable_sort(all, [&](Role* a, Role* b) { return value(*a) > value(*b); });
  return all;
}

int32 CombatPower(Session& session, CombatRankListRes& reply) {
  for (Role* role : Best(session.house, [](Role& role) { return role.info->combat_power(); })) {
    auto& info = *role->info;
    auto& row = *reply.add_ranklist();
    // The row has already been added, so the size is its place, counted from 1. Roles of equal
    // power get places one after the other, not a shared one.
    row.set_rank(reply.ranklist_size());
    row.set_rolename(info.name());
    row.set_rolecamp(info.camp());
    row.set_rolecombat(info.combat_power());
    row.set_rolelevel(PackedLevel(info));
    // The fields don't hold what their names suggest: roleid takes the job, jobid the type of
    // skill, and id the number of the role itself.
    row.set_roleid(info.role_job());
    row.set_jobid(info.skill_type());
    row.set_id(info.id());
    *row.mutable_headiconinfo() = *role->heads;
    if (role == session.Role()) reply.set_user_rank(row.rank());
  }
  return 0;
}

// ---- The season of invasions: by the coins that souls have brought, of both kinds or of one

struct Deeds {
  InvadeRankType type;
  const char* name;
};
constexpr Deeds kDeeds[] = {
    {score, "uiRank_typeScore"}, {sacrifice, "uiRank_typeSacrifice"}, {help, "uiRank_typeHelp"}};

// Any type other than sacrifice and help gives the sum of both. The binding is a copy, so the
// coins pretended for a robot never get into its role: at level 20 it shows 300 sacrificed, 200
// saved and 500 in all.
int32 CoinsOf(const Role& role, int32 type) {
  auto [sacrificed, saved] = role.coins;
  if (IsRobot(role.info->id())) sacrificed = 15 * role.info->level(), saved = 10 * role.info->level();  // pretended
  return type == sacrifice ? sacrificed : type == help ? saved : sacrificed + saved;
}

// Roles without coins of the asked kind are left out, so they neither show up in the list nor get
// a prize by it.
std::vector<Role*> InvasionRanking(House& house, int32 type) {
  auto all = Best(house, [=](Role& role) { return CoinsOf(role, type); });
  std::erase_if(all, [=](auto* role) { return CoinsOf(*role, type) == 0; });
  return all;
}

// Prizes go by places in the ranking of all camps.
int32 InvasionSeason(Session&, InvadeSeasonInfoRes& reply) {
  TellSeason(reply);
  for (auto& deeds : kDeeds) {
    auto& bands = *reply.add_reward_list();
    // The keys lie four apart: the type score has 1, a type one above it 5, and one two above it
    // 9. Each gets the same list of prizes.
    bands.set_key(4 * (deeds.type - score) + 1);
    ListPrizes(*bands.mutable_value()->mutable_rewards());
  }
  return 0;
}

int32 Invasions(Session& session, const InvadeRankListReq& request, InvadeRankListRes& reply) {
  for (Role* role : InvasionRanking(session.house, request.ranktype())) {
    // Passing over other camps before a row is added makes the places count within the camp: the
    // third of all who is the first of his camp gets 1. A campid of 0 lists everyone.
    if (request.campid() && role->info->camp() != request.campid()) continue;
    auto& row = *reply.add_ranklist();
    Describe(*role, reply.ranklist_size(), row);
    row.set_value(CoinsOf(*role, request.ranktype()));
    if (role == session.Role()) reply.set_user_rank(row.rank());
  }
  // Told even when the role isn't in the list, because it has no coins or belongs to another camp;
  // user_rank stays unset then.
  reply.set_cur_num(CoinsOf(*session.Role(), request.ranktype()));
  return 0;
}

// ---- The best of the nests' season

int32 FameHall(Session& session, GetFameHallInfoRes& reply) {
  constexpr int32 kBest = 3;
  for (auto& [points, role] : NestRanking(session.house)) {
    // Stops after three rows; with fewer roles in the ranking the hall is simply shorter.
    if (reply.role_info_list_size() == kBest) break;
    auto& info = *role->info;
    auto& row = *reply.add_role_info_list();
    row.set_id(info.id());
    row.set_name(info.name());
    row.set_level(info.level());
    row.set_top_level(info.top_level());
    row.set_role_id(info.role_job());
    row.set_job_id(info.skill_type());
    row.set_role_camp(info.camp());
    row.set_score(points);
    const auto profile = ProfileOf(session.house, *role);
    for (auto& clothes : profile.fashion_infos()) {
      auto& entry = *row.add_fashion_info();
      entry.set_key(clothes.key());
      *entry.mutable_value() = clothes.value();
    }
    *row.mutable_head_icon_info() = *role->heads;
    row.set_is_thumbs_up(Has(session.Role()->applauded, info.id()));
    // The applause isn't kept with the one who receives it but counted from the lists of all
    // roles. Applaud lets no id into a list twice, so each role counts once at most.
    row.set_thumbs_up_num(static_cast<int32>(std::ranges::count_if(session.house.roles.All(), [&](uint64 other) {
      return Has(session.house.roles.Find(other)->applauded, info.id());
    })));
  }
  return 0;
}

// Each role can be applauded once by the same player, and the gold comes once for each. Both
// refusals come before anything is noted or granted. The reply repeats the constant that was
// granted, so the two agree.
int32 Applaud(Session& session, const ThumbsUpReq& request, ThumbsUpRes& reply) {
  constexpr int32 kReward = 100;
  auto& applauded = session.Role()->applauded;
  if (!session.house.roles.Find(request.uid())) return EC_CantFindData;
  if (Has(applauded, request.uid())) return EC_RoleAlreadyReceivedReward;
  applauded.push_back(request.uid());
  Grant(session, {{kGold, kReward}});
  reply.set_uid(request.uid());
  auto& item = *reply.add_reward();
  item.set_key(kGold);
  item.set_value(kReward);
  return 0;
}

}  // namespace

// All three rankings are mailed before the new season begins, since InvasionRanking reads the
// coins that BeginSeason's callback empties. The other way round, only robots would still have any
// to be ranked by.
void EndSouls(House& house) {
  for (auto& [type, name] : kDeeds)
    MailPrizes(
        InvasionRanking(house, type), name, [](auto& role) { return HasEnded(role.coinSeason); }, RankPrize);
  BeginSeason(
      house, [](Role& role) { return &role.coinSeason; },
      [](Role& role, int32) {
        // Takes the coins and leaves zeros in one step, then reports whether there had been any.
        const auto [sacrificed, saved] = std::exchange(role.coins, {});
        return sacrificed + saved > 0;
      });
}

std::vector<Replies> HeadIconReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_HeadIcon, CC_GetEquipHeadIconReq, Worn},
               {CT_HeadIcon, CC_OpenHeadIconInfoPanelReq, Open},
               {CT_HeadIcon, CC_ChangeHeadshotReq, WearHeadshot},
               {CT_HeadIcon, CC_ChangeHeadframesReq, WearFrame},
               {CT_HeadIcon, CC_ChangeTitleReq, WearTitle},
               {CT_HeadIcon, CC_RemoveTitleReq, TakeTitleOff},
               {CT_CombatRank, cc_CombatRankReq, CombatPower},
               {CT_Invade, CC_InvadeSeasonInfoReq, InvasionSeason},
               {CT_Invade, CC_InvadeRankListReq, Invasions},
               {CT_Invade, CC_InvadeUpdateReq, kDone},  // it has counted them itself
               {CT_FameHall, CC_GetFameHallInfoReq, FameHall},
               {CT_FameHall, CC_ThumbsUpReq, Applaud},
           }}};
}

}  // namespace local
