/*
 * Rank lists, pass times and season data go straight to NetDataMgr. Rewards for help and
 * contamination are queued in exDropItem of SceneDropingManager, and the handler of the level's
 * leave reply copies that queue into the list of drops. A change of power is shown, stored and
 * then announced. When a body can't be read, the handler that needs it isn't called.
 */
#include "battle/flow/SceneDropingManager.h"
#include "com/com_drop_item.pb.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "features/items/GetItemScreen.h"
#include "net/MapOf.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

using namespace Proto::Com;
using Proto::CS::CT_InstanceRank;

namespace CHandleRecveMsg {
namespace {

// Items for the result of the level.
void Drop(const Map<int32, int32>& rewards) {
  for (auto& [item, count] : rewards) {
    // Makes one entry per pair, so {1001: 2} becomes a single drop with data id 1001 and count 2.
    // Entries are appended, not merged with those already queued.
    auto drop = MakeShared<InstanceDropItem>();
    drop->set_data_id(item);
    drop->set_item_count(count);
    SceneDropingManager::Instance()->exDropItem.push_back(drop);
  }
}
void HandleInstanceRankPassHelpRes(Shared<PassLevelHelpReward> reply) { Drop(MapOf(reply->rewards())); }
void HandleInstanceRankPassContaminateRes(Shared<PassLevelContaminateReward> reply) { Drop(MapOf(reply->rewards())); }

void HandlePowerChangeRes(Shared<PowereChangeItemRes> reply) {
  GetItemScreen::ShowGetItems({{reply->itemid(), reply->itemnum()}}, "uiAchObtainTips");
  // Replaces the stored power rather than adding to it, and comes before the event so that
  // listeners can read the new value.
  Store()->RoleBaseInfo->set_power(reply->power());
  Tell<MsgConst::Msg_ServerRoleInfoChange>();
}

}  // namespace

std::span<const Handler> InstanceRankHandlers() {
  // CC_LevelContaminateCostRes has no effect through its receiver: Told<Nothing> without events
  // neither reads the body nor tells anyone.
  static constexpr Handler handlers[] = {
      {CT_InstanceRank, CC_GetInstanceRankkBestInfoRes, Into<&NetDataMgr::HandleRefreshInstanceRankPassTime>},
      {CT_InstanceRank, CC_GetInstanceRankInfoRes, Into<&NetDataMgr::HandleRefreshInstanceRankList>},
      {CT_InstanceRank, CC_PassLevelRefreshTimeRes, Into<&NetDataMgr::HandleRefreshInstanceRankPassInfo>},
      {CT_InstanceRank, CC_PassLevelHelpRes, Into<HandleInstanceRankPassHelpRes>},
      {CT_InstanceRank, CC_PassLevelContaminateRes, Into<HandleInstanceRankPassContaminateRes>},
      {CT_InstanceRank, CC_LevelContaminateCostRes, Told<Nothing>, Silent},
      {CT_InstanceRank, CC_PowereChangeItemRes, Into<HandlePowerChangeRes>},
      {CT_InstanceRank, CC_InstanceRankSeasonInfoRes, Into<&NetDataMgr::HandleInstanceRankSeasonInfoRes>},
      {CT_InstanceRank, CC_InstanceRankSynthRankListRes, Into<&NetDataMgr::HandleInstanceRankSynthRankListRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
