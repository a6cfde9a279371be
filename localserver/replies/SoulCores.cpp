/*
 * Keeps a role's soul cores: places them on skills, lets them grow by using up others, breaks them
 * down and gives them experience. Two lists in role.soulCores carry the state: bagInfos holds the
 * cores, linkInfos says by id which core sits where. A placed core has to be in the bag and have a
 * table row, which several functions rely on without asking; SettleSoulCores restores this, and
 * Materials refuses to use up a placed core. Growth runs from Materials, which checks the cores
 * offered, through Use, which applies their gain, to RemoveCores.
 */
#include "localserver/replies/SoulCores.h"

#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_shop.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "data/data_soulcore_progress_consum.pb.h"
#include "data/data_soulcore_starup.pb.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Quests.h"
#include "localserver/rules/Goods.h"

using namespace Proto::CS;
using namespace SoulCoreUtils;

namespace local {
using SoulCoreUtils::Material;

namespace {

const ServerTable<Data::Soulcore> kSoulCores("soulcore");
const ServerTable<Data::SoulcoreExp> kLevels("soulcore_exp");
const ServerTable<Data::SoulcoreStarup> kStars("soulcore_starup");
const ServerTable<Data::SoulcoreProgressConsum> kAdvances("soulcore_progress_consum");

// Lets the six skill fields be walked by number. The order has to match the list in GiveSkills,
// and slot.place is an index into it.
constexpr Shared<SoulCoreSkill> SoulCoreInfo::*kSkills[] = {&SoulCoreInfo::sk1, &SoulCoreInfo::sk2, &SoulCoreInfo::sk3,
                                                            &SoulCoreInfo::sk4, &SoulCoreInfo::sk5, &SoulCoreInfo::sk6};

SoulCoreInfo* FindCore(Role& role, int32 id) {  // one without a row waits until that comes back
  // A core that is returned has a row, so callers may dereference kSoulCores.Find for it. The
  // pointer leads into bagInfos and holds only until a core is added or removed.
  for (auto& core : role.soulCores.bagInfos)
    if (core.Id == id) return kSoulCores.Find(core.DataId) ? &core : nullptr;
  return nullptr;
}
// The row of a level that the client finds, too: it shows the price that stands there.
const Data::SoulcoreExp* LevelRow(const Data::Soulcore& row, int32 star, int32 level) {
  // A level such as 20 can have two rows, one for the star it ends and one for the star it begins.
  // At star 2, 20 / 10 equals the star and the row marked 2 is taken; at star 1 it is the first
  // row not marked 2.
  const int32 starOfLevel = level / 10;
  for (auto& one : kLevels.Rows())
    if (one.soulcore_level() == level && one.quality() == row.quality() &&
        (star == starOfLevel ? one.star_level() == star : one.star_level() != starOfLevel))
      return &one;
  return nullptr;
}
const Data::SoulcoreStarup* StarRow(int32 star) {
  auto& rows = kStars.Rows();
  auto found = std::ranges::find(rows, star, &Data::SoulcoreStarup::star_level);
  return found == rows.end() ? nullptr : &*found;
}

// ---- Places on skills

bool IsPlaced(const Role& role, int32 id) {
  return std::ranges::count(role.soulCores.linkInfos, id, &SoulCoreLinkInfo::id) > 0;
}
bool IsSamePlace(const SoulCoreLinkInfo& a, const SoulCoreLinkInfo& b) {
  return a.link_id == b.link_id && a.pos_id == b.pos_id;
}
// Takes a core off its skill. With the main one, the two beside it go as well.
void TakeOff(Role& role, const SoulCoreLinkInfo& place) {
  // The place handed in must not be an entry of linkInfos itself: erasing moves entries while this
  // test still reads it. Callers pass copies.
  std::erase_if(role.soulCores.linkInfos, [&](auto& other) {
    return IsSamePlace(other, place) && (other.index == place.index || place.index == 0);
  });
}
bool IsSound(Role& role, const SoulCoreLinkInfo& place) {
  auto* core = FindCore(role, place.id);
  // Index 0 is the main core of a skill, 1 and 2 are those beside it.
  return core && IsFighter(*kSoulCores.Find(core->DataId)) && place.link_id >= 0 && place.pos_id >= 1 &&
         place.index >= 0 && place.index <= 2;
}

int32 Place(Session& session, const SoulcoreEquipReq& request) {
  Role& role = *session.Role();
  auto& places = role.soulCores.linkInfos;
  const SoulCoreLinkInfo wanted = {request.id, request.link_id, request.pos_id, request.index};
  if (!IsSound(role, wanted)) return EC_InvalidParameter;
  const Data::Soulcore& row = *kSoulCores.Find(FindCore(role, request.id)->DataId);
  auto isThere = [&](auto& other) { return IsSamePlace(other, wanted) && other.index == wanted.index; };
  // The wanted core doesn't count as the main one, since it would leave that place: if core 5 is
  // the main one, asking for it at index 1 of the same skill is refused.
  auto isMain = [&](auto& other) { return IsSamePlace(other, wanted) && other.index == 0 && other.id != wanted.id; };
  if (wanted.index != 0 && std::ranges::none_of(places, isMain)) return EC_InvalidParameter;  // it would stand alone
  // Two placed cores may not show the same figure. The core about to be replaced is left out, and
  // so is the wanted one, which may only be moving.
  for (auto& other : places)
    if (other.id != wanted.id && !isThere(other) &&
        IsSameFigure(*kSoulCores.Find(FindCore(role, other.id)->DataId), row))
      return EC_InvalidParameter;
  // Must come before the search for the old place. If the core is put where it already is, its
  // entry is gone by then, and TakeOff doesn't clear the cores beside it. When another main core
  // is replaced, those beside it stay for the new one.
  std::erase_if(places, isThere);
  if (auto old = std::ranges::find(places, wanted.id, &SoulCoreLinkInfo::id); old != places.end())
    TakeOff(role, SoulCoreLinkInfo(*old));
  places.push_back(wanted);
  return 0;
}

int32 Remove(Session& session, const SoulcoreEquipReq& request) {
  Role& role = *session.Role();
  if (!IsPlaced(role, request.id)) return EC_InvalidParameter;
  TakeOff(role, {request.id, request.link_id, request.pos_id, request.index});
  return 0;
}

// Moves a core to another place. If another core is there, the two change places. The main one of a skill takes those
// beside it along to an empty one.
int32 Exchange(Session& session, const SoulcoreExchangeReq& request, SoulcoreExchangeRes& reply) {
  Role& role = *session.Role();
  auto& places = role.soulCores.linkInfos;
  SoulCoreLinkInfo there = request.infoB;
  // There is now the target place with the moving core in it, so IsSound checks both at once.
  there.id = request.infoA.id;
  auto from = std::ranges::find(places, request.infoA.id, &SoulCoreLinkInfo::id);
  if (from == places.end() || !IsSound(role, there)) return EC_InvalidParameter;
  // A copy, because the entry that from points to is changed or erased below.
  const SoulCoreLinkInfo here = *from;
  auto other =
      std::ranges::find_if(places, [&](auto& one) { return IsSamePlace(one, there) && one.index == there.index; });
  if (other != places.end()) {
    // Only the ids change hands. Cores beside a main one belong to the place, so they stay and get
    // the other main one.
    std::swap(from->id, other->id);
  } else if (here.index == 0 && there.index == 0) {
    // The index is kept, so the main core and those beside it arrive in the same order.
    for (auto& one : places)
      if (IsSamePlace(one, here)) one.link_id = there.link_id, one.pos_id = there.pos_id;
  } else {
    TakeOff(role, here);
    places.push_back(there);
  }
  reply.linkInfos = places;
  return 0;
}

// ---- Growth

// The cores that are to be used up for another, in the order given. Empty when any of them may not be used up.
std::vector<Material> Materials(Role& role, int32 target, const std::vector<int32>& ids) {
  std::vector<Material> materials;
  // Starts with the target, so a core can't be used up for itself; an id given twice fails in the
  // same way.
  std::set<int32> used = {target};
  for (int32 id : ids) {
    auto* core = FindCore(role, id);
    // One bad core refuses the whole list. Callers take an empty result as a refusal, which covers
    // a request without materials too.
    if (!core || core->protect || IsPlaced(role, id) || !used.insert(id).second) return {};
    const Data::Soulcore& row = *kSoulCores.Find(core->DataId);
    // Points into the bag, so the materials must be read before RemoveCores runs. The level row
    // may be null.
    materials.push_back({&row, core, LevelRow(row, core->StarLv, core->Lv)});
  }
  return materials;
}
void RemoveCores(Role& role, const std::vector<int32>& ids) {
  std::erase_if(role.soulCores.bagInfos, [&](auto& core) { return Has(ids, core.Id); });
}

// Each level that the core has gained goes to the skill that is furthest behind.
void RaiseSkills(SoulCoreInfo& core, const Data::Soulcore& row, int32 levels) {
  for (; levels > 0; levels--) {
    SoulCoreSkill* lowest = nullptr;
    for (auto& slot : SkillSlots(row, core)) {
      auto& skill = *(core.*kSkills[slot.place]);
      // Skills not open at this star and those at their limit are passed over. A tie goes to the
      // earlier slot: levels 3, 1, 1 with three to give become 3, 3, 2.
      if (slot.skillId >= 1 && core.StarLv >= slot.star && skill.lv < skill.lvMax && (!lowest || skill.lv < lowest->lv))
        lowest = &skill;
    }
    // With no room left anywhere, the remaining levels are lost.
    if (!lowest) return;
    lowest->lv++;
  }
}
void RaiseLimits(SoulCoreInfo& core, const Data::Soulcore& row, int32 times) {
  constexpr int32 kMost = 2;
  for (auto& slot : SkillSlots(row, core)) {
    auto& skill = *(core.*kSkills[slot.place]);
    // Fills one skill before going on to the next: with 3 to give and the first at 1, the first
    // takes one and the second takes two.
    for (; slot.skillId >= 1 && times > 0 && skill.bblv < kMost; times--) {
      skill.bblv++;
      skill.lvMax++;
    }
  }
}

void Rise(SoulCoreInfo& core, const Data::Soulcore& row, const Gain& gain, int32 star) {
  // The star is handed in rather than read from the core, because a core that is gaining one still
  // has the old star here. A level without a row is reported as 0.
  const Height height = HeightAfter(core, gain, star, [&](int32 level) {
    auto* one = LevelRow(row, star, level);
    return one ? one->upgrade_exp() : 0;
  });
  core.Lv = height.level;
  core.exp = height.experience;
  core.StarLv = star;
}

void Use(SoulCoreInfo& core, const Data::Soulcore& row, const std::vector<Material>& materials, int32 star) {
  // Worked out before the core changes, since it depends on the core as it is now.
  const Gain gain = GainOf(row, core, materials);
  Rise(core, row, gain, star);
  core.ProgLv = gain.progress;
  // A core that isn't cherished becomes the cherished one of its figure when such a core is used
  // up for it.
  for (auto& material : materials)
    if (material.row->is_cherish() && !row.is_cherish() && IsSameFigure(*material.row, row))
      core.DataId = material.row->id();
  // Limits go first, so that the levels given next find the new room.
  RaiseLimits(core, row, gain.limits);
  RaiseSkills(core, row, gain.skillLevels);
}

int32 Grow(Session& session, const SoulcoreUpgradeReq& request, SoulcoreInfoRes& reply) {
  Role& role = *session.Role();
  auto* core = FindCore(role, request.id);
  const auto materials = Materials(role, request.id, request.materials);
  if (!core || materials.empty()) return EC_InvalidParameter;
  const Data::Soulcore& row = *kSoulCores.Find(core->DataId);
  if (!IsFighter(row)) return EC_InvalidParameter;
  // Nothing has changed up to here, so a role that can't pay loses neither cores nor gold.
  if (!Pay(session, {{kGold, GainOf(row, *core, materials).gold}})) return EC_RoleGoldNoEnough;
  Use(*core, row, materials, core->StarLv);
  // Copied before the materials go: erasing them shifts the bag, and the pointer to the core may
  // then lead to another one.
  reply.info = MakeShared<SoulCoreInfo>(*core);
  RemoveCores(role, request.materials);
  return 0;
}

// Whether a core is what a star asks for at this place.
bool Fits(const Material& material, const Data::Soulcore& row, int32 kind, int32 star) {
  enum Kind : int32 { Any, SameQuality, SameFigure };
  const bool isOfQuality = material.row->quality() == row.quality();
  // Breach material is never asked for its star. It fits kind Any at once, and the other two
  // kinds, SameFigure included, by quality alone.
  if (material.row->type() == kBreachMaterial) return kind == Any || isOfQuality;
  return IsFighter(*material.row) && material.info->StarLv >= star && (kind != SameQuality || isOfQuality) &&
         (kind != SameFigure || IsSameFigure(*material.row, row));
}

int32 AddStar(Role& role, const SoulcoreUpgradeReq& request, SoulcoreInfoRes& reply) {
  auto* core = FindCore(role, request.id);
  const auto materials = Materials(role, request.id, request.materials);
  if (!core || materials.empty()) return EC_InvalidParameter;
  const Data::Soulcore& row = *kSoulCores.Find(core->DataId);
  const int32 star = core->StarLv + 1;
  auto* next = StarRow(star);
  // The new star needs a row for its first level as well: going from 2 to 3 looks for level 30 at
  // star 3.
  if (!next || !IsFighter(row) || !LevelRow(row, star, star * 10)) return EC_CantFindData;
  if (role.info->level() < next->unlock_level() || role.info->top_level() < next->unlock_top_level())
    return EC_RoleLevelNoEnough;
  const int32 groups[][3] = {{next->consunm1_type(), next->consum1_star(), next->consum1_count()},
                             {next->consunm2_type(), next->consum2_star(), next->consum2_count()},
                             {next->consunm3_type(), next->consum3_star(), next->consum3_count()}};
  size_t used = 0;
  // Materials are matched in the order sent, so the client has to list them group by group. A
  // group with no count takes none.
  for (auto& [kind, least, count] : groups) {
    if (count <= 0) continue;
    if (used >= materials.size() || !Fits(materials[used], row, kind, least)) return EC_InvalidParameter;
    used++;
  }
  // A core too many refuses the request, rather than being used up for nothing.
  if (used != materials.size()) return EC_InvalidParameter;
  for (auto skill : kSkills)  // first: a twin raises one that has room
    if (core->*skill) (core->*skill)->lvMax += next->skill_addlimit();
  Use(*core, row, materials, star);
  // Set anew with each star: at quality 3 it is true at star 7 and false again at 8.
  core->Raise = row.quality() >= 3 && (star == 7 || star == 11 || star == 15);  // the next one awakens it
  reply.info = MakeShared<SoulCoreInfo>(*core);
  RemoveCores(role, request.materials);
  return 0;
}
int32 Breach(Session& session, const SoulcoreUpgradeReq& request, SoulcoreInfoRes& reply) {
  return AddStar(*session.Role(), request, reply);
}
int32 BreachMany(Session& session, const SoulcoreUpgradeListReq& request, SoulcoreUpgradeListRes& reply) {
  for (auto& one : request.upgradelist) {
    SoulcoreInfoRes done;
    // One that fails is passed over and the rest go on. Cores used up by an earlier one are gone
    // from the bag, so a later one that names them fails.
    if (AddStar(*session.Role(), one, done) != 0) continue;
    reply.infolist.push_back(done.info);
    reply.materials.insert(reply.materials.end(), one.materials.begin(), one.materials.end());
  }
  // An error only if none succeeded; otherwise the reply lists just those that did, with the cores
  // they used up.
  return reply.infolist.empty() ? EC_InvalidParameter : 0;
}

int32 Advance(Session& session, const SoulcoreStepupReq& request, SoulcoreInfoRes& reply) {
  auto* core = FindCore(*session.Role(), request.id);
  if (!core) return EC_InvalidParameter;
  const Data::Soulcore& row = *kSoulCores.Find(core->DataId);
  auto& rows = kAdvances.Rows();
  // Rows go by the core's own id and the step it would reach: from 4, the row for 5.
  auto next = std::ranges::find_if(
      rows, [&](auto& one) { return one.id() == core->DataId && one.progress_level() == core->ProgLv + 1; });
  // The cap is 5 up to quality 2 and 10 above, whatever further rows the table has.
  if (next == rows.end() || core->ProgLv >= (row.quality() <= 2 ? 5 : 10)) return EC_CantFindData;
  std::vector<Goods> price;
  // The whole price goes into one payment, so it isn't taken in part item by item.
  for (auto& [item, count] : CostOf(*next)) price.push_back({item, count});
  if (!Pay(session, price)) return EC_ItemOverlapCountNoEnough;
  core->ProgLv++;
  reply.info = MakeShared<SoulCoreInfo>(*core);
  return 0;
}

// ---- Kept, or not

int32 Protect(Session& session, const SoulcoReqrotectReq& request) {
  auto* core = FindCore(*session.Role(), request.id);
  if (!core) return EC_InvalidParameter;
  // Materials reads this: a protected core can't be used up or broken down, but it can still grow
  // itself.
  core->protect = request.protect;
  return 0;
}

int32 Resolve(Session& session, const SoulcoreBreakdownReq& request, SoulcoreBreakdownRes& reply) {
  Role& role = *session.Role();
  // There is no core to grow here, so 0 stands in for the target.
  const auto materials = Materials(role, 0, request.ids);
  if (materials.empty()) return EC_InvalidParameter;
  for (auto& material : materials) {
    const Data::Soulcore& row = *material.row;
    // Summed by item: two cores that give 5 and 3 of the same one make a single entry of 8. The
    // reply shows the same sums that are granted below.
    if (row.soulcore_broke1() > 0) reply.paybacks[row.soulcore_broke1()] += row.broke1_count();
    if (row.soulcore_broke2() > 0) reply.paybacks[row.soulcore_broke2()] += row.broke2_count();
  }
  RemoveCores(role, request.ids);
  std::vector<Goods> gains;
  for (auto& [item, count] : reply.paybacks) gains.push_back({item, count});
  Grant(session, gains);
  return 0;
}

int32 Tell(Session& session, SoulcoreBagInfoRes& reply) {
  reply = session.Role()->soulCores;
  return 0;
}

}  // namespace

// Its skills, and how far they can rise by now: at least as far as its row says today.
static void GiveSkills(SoulCoreInfo& core, const Data::Soulcore& row) {
  int32 byStars = 0;
  // Adds up what the stars gained since the first one have brought: from origin star 1 to star 3,
  // the rows of 2 and 3 count.
  for (int32 star = row.origin_star() + 1; star <= core.StarLv; star++)
    if (auto* step = StarRow(star)) byStars += step->skill_addlimit();
  const std::pair<int32, int32> skills[] = {
      {row.skill1_id(), row.skill1_limit()}, {row.skill2_id(), row.skill2_limit()},
      {row.skill3_id(), row.skill3_limit()}, {row.skill4_id(), row.skill4_limit()},
      {row.skill5_id(), row.skill5_limit()}, {row.skill6_id(), row.skill6_limit()}};
  for (size_t i = 0; i < std::size(skills); i++) {
    auto& skill = core.*kSkills[i];
    // The first three skills exist even without an id and then stay at level 0; the others are
    // made only if the row names them.
    if (!skill && (i < 3 || skills[i].first > 0)) skill = MakeShared<SoulCoreSkill>();
    if (!skill) continue;
    skill->lv = skills[i].first > 0 ? std::max(skill->lv, 1) : 0;
    // Takes the larger value, so a row that was lowered takes nothing away, and a second run
    // changes nothing. A limit of 5 with 2 from stars and 1 in bblv gives 8.
    skill->lvMax = std::max(skill->lvMax, skills[i].second + byStars + skill->bblv);
  }
}

Shared<SoulCoreInfo> AddSoulCore(Role& role, const Data::Soulcore& row) {
  SoulCoreInfo core;
  core.Id = ++role.lastId;
  core.DataId = row.id();
  core.Lv = 1;
  core.StarLv = row.origin_star();
  // Needs the star set above, as it counts the stars gained since the first.
  GiveSkills(core, row);
  // May move the whole bag, so pointers from FindCore don't outlast it. The caller gets a core of
  // its own, not the one in the bag.
  role.soulCores.bagInfos.push_back(core);
  return MakeShared<SoulCoreInfo>(core);
}

void SettleSoulCores(Role& role) {
  // A core whose row is gone stays in the bag untouched.
  for (auto& core : role.soulCores.bagInfos)
    if (auto* row = kSoulCores.Find(core.DataId)) GiveSkills(core, *row);
  // After the bag is settled, places go whose core is missing or has no row. Place and
  // TrainSoulCores look cores up without asking for null and depend on this.
  std::erase_if(role.soulCores.linkInfos, [&](auto& place) { return !FindCore(role, place.id); });
}

void TrainSoulCores(Session& session, int32 experience) {
  Role& role = *session.Role();
  // With nothing to give or no core placed, no message is sent either.
  if (experience <= 0 || role.soulCores.linkInfos.empty()) return;
  for (auto& place : role.soulCores.linkInfos) {
    SoulCoreInfo& core = *FindCore(role, place.id);
    // Each placed core gets the full experience; it isn't shared out. The gain starts from the
    // core's present level, and the star stays as it is.
    Rise(core, *kSoulCores.Find(core.DataId), {.experience = experience, .level = core.Lv}, core.StarLv);
  }
  session.Send(CT_SoulcoreSystem, ResGetSoulcore, role.soulCores);
}

std::vector<Replies> SoulCoreReplies() {
  // Levelling and fusing are one and the same here, both done by Grow. Upgrade adds a star, and
  // Stepup raises ProgLv.
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_SoulcoreSystem, ReqGetSoulcore, Tell},
               {CT_SoulcoreSystem, ReqSoulcoreEquip, Place},
               {CT_SoulcoreSystem, ReqSoulcoreUnequip, Remove},
               {CT_SoulcoreSystem, ReqSoulcoreExchange, Exchange},
               {CT_SoulcoreSystem, ReqSoulcoreLvUp, Grow},
               {CT_SoulcoreSystem, ReqSoulcoreFuse, Grow},
               {CT_SoulcoreSystem, ReqSoulcoreUpgrade, Breach},
               {CT_SoulcoreSystem, ReqSoulcoreUpgradeList, BreachMany},
               {CT_SoulcoreSystem, ReqSoulcoreStepup, Advance},
               {CT_SoulcoreSystem, ReqSoulcoreProtect, Protect},
               {CT_SoulcoreSystem, ReqSoulcoreBreakdown, Resolve},
           }}};
}

}  // namespace local
