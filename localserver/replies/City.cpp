/*
 * Serves what a role does in the city: opening areas, collecting one-time and daily gifts,
 * choosing a camp and seeing the banners. The state lies in the role's info, where each handler
 * tests it and marks a gift as taken before Give grants it and lists it in the reply. KnowAreas
 * fills in areas that the role has no state for yet, and RiseInCamp turns camp experience into
 * levels, also when SwitchCamp changes the camp.
 */
#include "localserver/replies/City.h"

#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_head_icon.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_shop.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "data/TableEnums.h"
#include "data/data_area_unlock.pb.h"
#include "data/data_camp_level.pb.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Levels.h"
#include "localserver/rules/Banners.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::AreaUnlock> kAreas("area_unlock");
const ServerTable<Data::CampLevel> kCampLevels("camp_level");

// Each opens with the victory in a level: "level,difficulty".
bool IsOpen(const Role& role, const Data::AreaUnlock& area) {
  // Here the pair has the level first and the difficulty second, so the id is the level and the
  // count the difficulty. An area without a level is open from the start.
  const auto level = ReadGoods(area.open_level());
  return isForTesters || level.empty() || HasPassed(role, level[0].id, level[0].count);
}

// An area is locked first, then unlocked, then active, and never goes back.
int32 ChangeArea(Session& session, const AreaReq& request, AreaRes& reply) {
  auto* area = kAreas.Find(request.id());
  if (!area || !IsOpen(*session.Role(), *area)) return EC_InvalidParameter;
  auto& areas = *session.Role()->info->mutable_maincityareainfo();
  // An area that is active already stays so, even if the client asks only to unlock it. This must
  // be read before the lists are changed below.
  bool active = request.code() == C_AreaActiveReq || std::ranges::count(areas.areaactive_infos(), request.id());
  // Taken out of all three lists and then added to one, so an area stands in one list and only
  // once, however often the request comes.
  for (auto* ids :
       {areas.mutable_areaunactive_infos(), areas.mutable_areaunlock_infos(), areas.mutable_areaactive_infos()})
    ids->erase(std::remove(ids->begin(), ids->end(), request.id()), ids->end());
  (active ? areas.mutable_areaactive_infos() : areas.mutable_areaunlock_infos())->Add(request.id());
  *reply.mutable_data() = areas;
  // The same handler serves unlocking and activating, and the code tells the client which of them
  // is answered.
  reply.set_code(request.code());
  reply.set_id(request.id());
  return 0;
}

// A template, because the replies are different message types that have only add_gift_info in
// common. The list shows what Grant returned.
template <class Reply>
void Give(Session& session, const std::vector<Goods>& goods, Reply& reply) {
  for (auto& [id, count] : Grant(session, goods)) {
    auto& gift = *reply.add_gift_info();
    gift.set_key(id);
    gift.set_value(count);
  }
}

int32 TakeAreaGift(Session& session, const GetActiveAreaGiftReq& request, GetActiveAreaGiftRes& reply) {
  auto& areas = *session.Role()->info->mutable_maincityareainfo();
  auto* row = kAreas.Find(request.id());
  // Being unlocked is not enough: the gift belongs to active areas. Which gifts are taken is kept
  // in a list of its own, so a change of the area's state doesn't touch it.
  if (!row || !Has(areas.areaactive_infos(), request.id())) return EC_InvalidParameter;
  if (Has(areas.area_gift_infos(), request.id())) return EC_RoleAlreadyReceivedReward;
  areas.add_area_gift_infos(request.id());
  reply.set_id(request.id());
  Give(session, ReadGoods(row->item_id()), reply);
  return 0;
}

// The chest stands in the area of wealth, and can be opened once.
int32 TakeAreaChest(Session& session, GetAreaChestRes& reply) {
  constexpr int32 kWealthArea = 3;
  auto& areas = *session.Role()->info->mutable_maincityareainfo();
  // The chest has one flag for the role, not one for each area, as only this area holds it.
  if (!Has(areas.areaactive_infos(), kWealthArea)) return EC_InvalidParameter;
  if (areas.is_chest_get()) return EC_RoleAlreadyReceivedReward;
  areas.set_is_chest_get(1);
  reply.set_is_chest_get(1);
  Give(session, {{kGold, 20000}, {kDiamonds, 100}}, reply);
  return 0;
}

// A gift for having decided the fate of enough souls.
int32 TakeSoulGift(Session& session, RoleGetSaviorSacrificeGiftRes& reply) {
  auto& info = *session.Role()->info;
  // Both kinds of decision count together: if 10 are needed, 4 of one and 6 of the other will do.
  // Too few is reported before the gift's flag is looked at.
  if (info.scrifice_times() + info.savior_times() < Ex::ParseInt(GlobalValue(GlobalType::SacrificeRedemptionGiftTimes)))
    return EC_InvalidOperation;
  if (info.get_savior_sacrifice_present()) return EC_RoleAlreadyReceivedReward;
  info.set_get_savior_sacrifice_present(true);
  Give(session, {{kDiamonds, 200}, {kGold, 10000}}, reply);
  return 0;
}

// ---- Camps: the first is free, and so is one's own again

const Data::CampLevel* CampLevelOf(const Proto::Com::RoleInfo& role, int32 above = 0) {
  // Finds the row for the role's camp and its level plus above. It gives null if the table has no
  // such row, which is how RiseInCamp notices the last level.
  for (auto& row : kCampLevels.Rows())
    if (row.campid() == role.camp() && row.grouplevel() == role.camp_level() + above) return &row;
  return nullptr;
}

int32 SwitchCamp(Session& session, const RoleSwitchCampReq& request, RoleSwitchCampRes& reply) {
  constexpr int32 kCamps = 3;
  Role& role = *session.Role();
  if (request.camp_id() < 1 || request.camp_id() > kCamps) return EC_InvalidParameter;
  // Skipped by a role without a camp and by one that names its own again. Any other change needs
  // the client's consent to pay and a role that is in no guild, and both are tested before
  // anything is paid.
  if (role.info->camp() && role.info->camp() != request.camp_id()) {
    if (!request.need_pay() || session.house.guilds.Of(session.roleId)) return EC_InvalidOperation;
    if (!Pay(session, ReadGoods(GlobalValue(GlobalType::SwitchCampCost)))) return EC_ItemOverlapCountNoEnough;
  }
  const int32 before = role.info->camp();
  role.info->set_camp(request.camp_id());
  // The new camp must be set already, since the levels are looked up by camp. Experience of 0 adds
  // nothing, but lets what is stored count under the new camp's rows.
  RiseInCamp(*role.info, 0);  // by what he has done before
  // The old camp is put back only while TellRole runs, so that it reports the new level and
  // experience without the change of camp. The new one has to be set again afterwards.
  role.info->set_camp(before);
  TellRole(session);  // the reply tells of the camp itself
  role.info->set_camp(request.camp_id());
  reply.set_camp_id(request.camp_id());
  return 0;
}

int32 TakeCampGift(Session& session, RoleGetCampDayGiftRes& reply) {
  auto& info = *session.Role()->info;
  const auto now = static_cast<int32>(UnixTime());
  // Goes by the calendar day and not by 24 hours, so a gift taken late one day can be followed by
  // another early the next.
  if (DayOf(info.last_camp_gift_time()) == Today()) return EC_RoleAlreadyReceivedReward;
  auto* row = CampLevelOf(info);
  // Looked up before the time is set, so a role without a matching row doesn't lose the day's
  // gift.
  if (!row) return EC_InvalidParameter;
  info.set_last_camp_gift_time(now);
  reply.set_get_gift_time(now);
  Give(session, ReadGoods(row->reward_show(), ';', '$'), reply);
  return 0;
}

// A role sees no banners before it has passed the first chapter: it has enough to look at.
int32 ShowBanners(Session& session, ResActivityScrollList& reply) {
  // An empty list with code 0, so for the client this is no error.
  if (!HasPassed(*session.Role(), kBriarKingLevel, 1)) return 0;
  for (auto& [english, chinese, guide] : kBanners) {
    const std::string path(session.isChinese ? chinese : english);
    auto& banner = *reply.add_scroll_list();
    banner.set_id(guide);
    // The pictures come from this machine's own web port, with a path that depends on the
    // session's language. The guide number serves both as the banner's id and as its parameter.
    banner.set_pic_path("http://127.0.0.1:" + std::to_string(session.house.webPort) + path);
    banner.set_guide_param(std::to_string(guide));
  }
  return 0;
}

}  // namespace

void RiseInCamp(Proto::Com::RoleInfo& role, int32 experience) {
  role.set_camp_exp(role.camp_exp() + experience);
  // Null for a role whose camp and level have no row. Its experience is then only added up,
  // without a cap, and counts once SwitchCamp calls this again.
  auto* level = CampLevelOf(role);
  // Rises as many levels as the experience pays for. If levels 1 and 2 need 100 and 150, then 290
  // at level 1 leaves 190 at level 2 and 40 at level 3. The row is looked up anew after each step,
  // and the loop ends where no next level exists.
  for (; level && role.camp_exp() >= level->groupexp() && CampLevelOf(role, 1); level = CampLevelOf(role)) {
    role.set_camp_exp(role.camp_exp() - level->groupexp());
    role.set_camp_level(role.camp_level() + 1);
  }
  // Matters at the last level, where nothing more is taken off: the experience stops at the full
  // bar.
  if (level) role.set_camp_exp(std::min(role.camp_exp(), level->groupexp()));
}

void KnowAreas(Role& role) {
  auto& areas = *role.info->mutable_maincityareainfo();
  // Adds only areas that are in none of the three lists, so it can be called again at any time
  // without setting back an area or listing it twice.
  for (auto& row : kAreas.Rows())
    if (!Has(areas.areaactive_infos(), row.id()) && !Has(areas.areaunlock_infos(), row.id()) &&
        !Has(areas.areaunactive_infos(), row.id()))
      areas.add_areaunactive_infos(row.id());
}

// What a client asks for after its role has logged in, and whenever it comes to the city.
std::vector<Replies> CityReplies() {
  // Both area requests go to ChangeArea and are answered with C_AreaRes, which is why that reply
  // is named here. The handlers use session.Role() without testing it and rely on Stage::Role.
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Activity, CC_SurveyQuestionReq, kDone},
               {CT_AreaUnlock, C_AreaUnlockReq, ChangeArea, C_AreaRes},
               {CT_AreaUnlock, C_AreaActiveReq, ChangeArea, C_AreaRes},
               {CT_AreaUnlock, C_GetActiveAreaGiftReq, TakeAreaGift},
               {CT_AreaUnlock, C_GetAreaChestReq, TakeAreaChest},
               {CT_Role, CC_RoleSwitchCampReq, SwitchCamp},
               {CT_Role, CC_RoleGetCampDayGiftReq, TakeCampGift},
               {CT_Role, CC_RoleGetSaviorSacrificeGiftReq, TakeSoulGift},

               {CT_Activity, CC_ActivityScrollListReq, ShowBanners},
               {CT_Activity, CC_ActivityPageWeightReq, kDone},
           }}};
}

}  // namespace local
