/*
 * Fills the free seats of a team battle's room with robots and takes them out again. Ask() sends
 * the request, Add() seats the robots it is given, and Remove() and GiveWay() free seats. The list
 * in MultiplayManager, the room's robot count and the host's record have to change together.
 */
#include "features/versus/team/TeamBattleRobots.h"

#include <algorithm>

#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/RoleLevel.h"
#include "data/TableEnums.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "net/NetDataMgr.h"
#include "net/send/TeamBattle.h"

static int32 Global(GlobalType type) { return Ex::ParseInt(DataManager::Instance()->GetGlobalValue(type, "")); }

void TeamBattleRobots::Ask() {
  auto store = Store();
  auto& room = *MultiplayManager::Instance()->RoomProperty;
  const int32 below = Global(GlobalType::TeamBattleMinLevelLimit), above = Global(GlobalType::TeamBattleMaxLevelLimit);
  // The level bounds reach 5 beyond the configured limits. With both limits at 10, level 30 asks
  // for 25 to 45, and level 48 for 43 to 50, as 50 is the cap outside peak.
  const auto own = RoleLevel::Own();
  const int32 highest = own.isPeak ? 300 : 50, power = store->FightForce();
  CClientSendMessage::SendTeamBattleMatchAIReq(
      Proto::CS::IT_TeamBattle, std::clamp(own.level - below + 5, 1, highest - 5),
      std::min(own.level + above + 5, highest), room.MaxRoomNum - room.CurRoomNum, own.isPeak,
      std::max(power - below, 100), power + below + 200);
}

// The others take them from the host's record.
void TeamBattleRobots::Add(std::vector<Shared<Proto::CS::OtherRoleInfoRes>> robots) {
  auto rooms = MultiplayManager::Instance();
  auto room = rooms->RoomProperty;
  const int32 seats = room ? room->MaxRoomNum - room->AllRoomerNum() : 0;  // others may have come meanwhile
  if (seats <= 0) return;
  // Seated ones are dropped before the list is cut. With 3 free seats and 5 names, 2 of them
  // seated, all 3 new ones fit; cutting first could lose some.
  std::erase_if(robots, [&](auto& robot) {  // the same ones are named again
    return std::ranges::count(rooms->AIRoleInfoList, robot->roleinfo().id(),
                              [](auto& seated) { return seated->roleinfo().id(); }) > 0;
  });
  if (robots.size() > static_cast<size_t>(seats)) robots.resize(static_cast<size_t>(seats));
  rooms->SetAISetting();
  rooms->SetAIRoleInfos(robots);
  rooms->SetRoomAIPlayerNum(ToInt(rooms->AIRoleInfoList.size()));
  if (auto host = GameNetPortal::Host())
    for (auto& robot : robots) host->AIRoleInfoList.Add(robot->SerializeAsString());
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Room_AddRoomer, 0.5f);
}

void TeamBattleRobots::Remove(Shared<Proto::CS::OtherRoleInfoRes> robot) {
  auto rooms = MultiplayManager::Instance();
  rooms->RemoveAIRoleInfos(robot);
  rooms->SetRoomAIPlayerNum(ToInt(rooms->AIRoleInfoList.size()));
  auto host = GameNetPortal::Host();
  if (!host) return;
  // The record holds serialized copies, so it is rebuilt from the robots that are left.
  host->AIRoleInfoList.Clear();
  for (auto& left : rooms->AIRoleInfoList) host->AIRoleInfoList.Add(left->SerializeAsString());
}

void TeamBattleRobots::GiveWay() {
  auto rooms = MultiplayManager::Instance();
  // Robots go from the back until the count fits or none is left. Remove() holds its own Shared,
  // so the robot outlives its place in the list.
  while (!rooms->AIRoleInfoList.empty() && rooms->RoomProperty->AllRoomerNum() > rooms->RoomProperty->MaxRoomNum)
    Remove(rooms->AIRoleInfoList.back());
}
