/*
 * Applies server replies about city areas, the world tree and met NPCs to the store, then tells
 * the screens through UI messages, tips or CityAreas. Area data lives inside the role message and
 * is reached through AreaInfo, so changes made through it change the role itself. Opening an area
 * is a round trip: AreaInfoActive sends the request, and HandleAreaInfoRes opens the area when the
 * answer carries the same code.
 */
#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "com/com_area.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_instance.pb.h"
#include "features/city/CityAreas.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"
#include "ui/SmallWords.h"

using UIBus = MessageDispatcher<UIMsg>;

// ---- Areas of the city

Shared<Proto::Com::AreaInfo> NetDataMgr::AreaInfo() const {
  // Null until the role message is there. After that the pointer shares ownership with the role
  // message and points at its area part.
  if (!RoleBaseInfo) return nullptr;
  return {RoleBaseInfo, RoleBaseInfo->mutable_maincityareainfo()};
}
bool NetDataMgr::AreaIsUnlock(int32 area) {
  auto info = AreaInfo();
  return info && Has(info->areaunlock_infos(), area);
}
void NetDataMgr::HandleAreaInfoRes(Shared<Proto::CS::AreaRes> reply) {
  *RoleBaseInfo->mutable_maincityareainfo() = reply->data();
  // Other area replies just refresh the data; so does an answer that comes when the player is no
  // longer in the main city.
  if (reply->code() == Proto::CS::C_AreaActiveReq && AppGlobal::mGameRunner &&
      GameAppStateManager::IsIn(GameAppState::MainCity))
    CityAreas::Open(reply->id());
}

template <class Reply>
static Map<int32, int32> Gifts(const Reply& reply) {
  Map<int32, int32> items;
  // A key that occurs twice keeps its last value: 5→1 followed by 5→3 gives 3, not 4.
  for (auto& gift : reply.gift_info()) items[gift.key()] = gift.value();
  return items;
}
void NetDataMgr::HandleGetAreaGift(Shared<Proto::CS::GetActiveAreaGiftRes> reply) {
  auto info = AreaInfo();
  // Checked first so that a repeated reply doesn't list the area twice.
  if (!Has(info->area_gift_infos(), reply->id())) info->add_area_gift_infos(reply->id());
  GetRewardShow(Gifts(*reply));
  UIBus::SendMessage(UIMsg::Area_HandleGetAreaGift, 0);
}
void NetDataMgr::HandleGetAreaChest(Shared<Proto::CS::GetAreaChestRes> reply) {
  AreaInfo()->set_is_chest_get(reply->is_chest_get());
  CityAreas::ShowGold();
  CityAreas::ShowIdleChest();
  GetRewardShow(Gifts(*reply));
  UIBus::SendMessage(UIMsg::Area_HandleGetAreaChest, 0);
}

void NetDataMgr::AreaActiveMainCity() {
  // Takes the first unlocked area; with none unlocked nothing is sent.
  if (auto info = AreaInfo(); info->areaunlock_infos_size()) AreaInfoActive(info->areaunlock_infos(0));
}
void NetDataMgr::AreaInfoActive(int32 area) { CClientSendMessage::SendAreaChangeReq(Proto::CS::C_AreaActiveReq, area); }

// ---- The world tree

void NetDataMgr::HandleTreeProgressInfoRes(Shared<Proto::CS::GetTreeProgressInfoRes> reply) {
  // The progress known so far stays when the reply is null.
  if (!reply) return Console::Error("The progress of the world tree is unknown");
  TreeProgressInfo = reply;
}
void NetDataMgr::HandleUnlockTreeProgressRes(Shared<Proto::CS::UnlockTreeProgressRes> reply) {
  // A null reply counts as a failure, as does a state other than 1.
  const bool isUnlocked = reply && reply->state() == 1;
  if (isUnlocked) UIBus::SendMessage(UIMsg::WorldTreeUnlock, -1, reply);
  Tip(isUnlocked ? "uiWorldTreeUnlockSuccess" : "uiWorldTreeUnlockFail");
}

// ---- People whom the hero has met

bool NetDataMgr::AlreadyKnownNPC(int32 id) { return Has(RoleBaseInfo->known_npcs(), id); }
void NetDataMgr::MeetNPC(int32 id) {
  if (AlreadyKnownNPC(id)) return;
  // Noted here before the server hears of it, so a second meeting sends nothing.
  RoleBaseInfo->add_known_npcs(id);
  CClientSendMessage::SendRoleMeetNPC(id);
}
