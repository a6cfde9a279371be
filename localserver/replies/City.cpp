#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_head_icon.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "cs/cs_shop.pb.h"
#include "cs/cs_skill.pb.h"
#include "cs/cs_soulcore.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "cs/cs_toptree.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "localserver/Reply.h"

using namespace Proto::CS;

namespace local {

namespace {

// An area is locked first, then unlocked, then active, and never goes back.
int32 ChangeArea(Session& session, const AreaReq& request, AreaRes& reply) {
  auto& areas = *session.Role()->info->mutable_maincityareainfo();
  bool active = request.code() == C_AreaActiveReq || std::ranges::count(areas.areaactive_infos(), request.id());
  for (auto* ids :
       {areas.mutable_areaunactive_infos(), areas.mutable_areaunlock_infos(), areas.mutable_areaactive_infos()})
    ids->erase(std::remove(ids->begin(), ids->end(), request.id()), ids->end());
  (active ? areas.mutable_areaactive_infos() : areas.mutable_areaunlock_infos())->Add(request.id());
  *reply.mutable_data() = areas;
  reply.set_code(request.code());
  reply.set_id(request.id());
  return 0;
}

}  // namespace

// What a client asks for after its role has logged in, and whenever it comes to the city.
std::vector<Replies> CityReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_System, CC_CancelQueueReq, R"({"result":0,"couldLogin":true,"csvMd5":{}})"},  // the tables are alike
               {CT_SkillSystem, ReqGetSkillInfo, R"({"result":0,"data":{"data":{},"job":0},"linkInfos":[]})"},
               {CT_SkillSystem, ReqSkillTreeAll, R"({"result":0,"data":{}})"},
               {CT_QuestSystem, CC_QuestInfoListReq,
                R"({"result":0,"DailyList":{"dailyActivity":0,"dailyChest":[],"dailyData":[]},)"
                R"("ChapterList":{"currentChapterId":1,"chapterData":[]},"CampList":[]})"},

               {CT_Invade, CC_InvadeSeasonInfoReq, kDone},
               {CT_WarriorTrail, CC_WarriorInfoReq, kDone},
               {CT_WarriorTrail, CC_TTOBLastSeasonInfoReq, kDone},
               {CT_TeamBattle, CC_TeamBattleInstanceStartTimeReq, kDone},
               {CT_TeamBattle, CC_TeamBattleSeasonInfoReq, kDone},
               {CT_InstanceRank, Proto::Com::CC_InstanceRankSeasonInfoReq, kDone},
               {CT_HeadIcon, CC_GetEquipHeadIconReq, kDone},
               {CT_Draw, CC_DrawCardInfoReq, kDone},
               {CT_TopTree, TT_GetTopTreeInfoReq, kDone},
               {CT_Item, CC_FashionInfoGetReq, kDone},
               {CT_SevenDays, CC_QuestSevenStateReq, kDone},

               {CT_Shop, CC_GetShopInfoReq, kDone},
               {CT_Activity, CC_SurveyQuestionReq, kDone},
               {CT_AreaUnlock, C_AreaUnlockReq, ChangeArea, C_AreaRes},
               {CT_AreaUnlock, C_AreaActiveReq, ChangeArea, C_AreaRes},
               {CT_AreaUnlock, C_WorldTreeProgressInfoReq, kDone},
           }}};
}

}  // namespace local
