/*
 * Runs the room before a duel or a ranked instance, with the own player in the first seat and the
 * other in the second. IsRanked decides which title, inputs and start call apply. InitRoom fills
 * both seats from the portal's members, and AddRoomer and RemoveRoomer then change the second one
 * alone.
 */
#include "features/versus/PVPRoomPanel.h"

#include "app/AppGlobal.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/RoomerInfoItem.h"
#include "features/rooms/hall/RoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "net/NetDataMgr.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

void PVPRoomPanel::Fields(FieldList& f) {
  BaseRoomInfoPanel::Fields(f);
  f("player1", player1)("player2", player2)("player1Info", player1Info, Optional)("player2Info", player2Info, Optional);
  f("btnStartBattle", btnStartBattle)("vs", vs)("levelLabel", levelLabel)("diffLabel", diffLabel);
  f("rankLabel", rankLabel);
}

// Without a room property this is false, so the panel acts as the room of a plain duel.
bool PVPRoomPanel::IsRanked() const { return roomProperty && roomProperty->Type() == MultiplayerType::InstanceRank; }

std::string PVPRoomPanel::TittleContext() const { return GetUIText(IsRanked() ? "百层Rank" : "PVP房间"); }

void PVPRoomPanel::Show() {
  BaseRoomInfoPanel::Show();
  ::Show(btnStartBattle, AppGlobal::isServer());
  for (auto& input : {levelLabel, diffLabel, rankLabel}) ::Show(input, IsRanked());
  ::Show(vs, !IsRanked());
}

void PVPRoomPanel::BindUIListener() {
  BaseRoomInfoPanel::BindUIListener();
  BindClick(btnStartBattle, On<&PVPRoomPanel::OnClickStart>(this));
}

void PVPRoomPanel::InitRoom() {
  auto portal = GameNetPortal::Instance();
  auto& members = portal->ConnectPlayerDic;
  if (members.empty()) return Console::Error("Nobody is in the room of the duel");
  // The own client id picks the seat, so whoever looks sees himself first. The card that comes
  // back is stored and handed in again at the next update.
  for (auto& [client, member] : members) {
    const bool isOwn = client == portal->LocalClientId();
    (isOwn ? player1Info : player2Info) =
        UpdateRoomerInfo(isOwn ? player1 : player2, member, isOwn ? player1Info : player2Info);
  }
  // The loop reaches the second seat only if somebody else is there; alone, it has to be drawn
  // empty here.
  if (members.size() == 1) player2Info = UpdateRoomerInfo(player2, nullptr, player2Info);
}

void PVPRoomPanel::AddRoomer(const Message<UIMsg>& message) {
  // The message carries the client's id. Without one, or with one the portal doesn't list, the
  // seat stays as it was.
  auto client = message.data.As<uint64>();
  if (auto member = client ? GameNetPortal::Instance()->ConnectPlayerDic.Or(*client) : nullptr)
    player2Info = UpdateRoomerInfo(player2, member, player2Info);
}

void PVPRoomPanel::RemoveRoomer(const Message<UIMsg>&) { UpdateRoomerInfo(player2Info, nullptr); }

void PVPRoomPanel::OnClickStart() {
  if (!IsRanked()) {
    Click();
    return NetworkUserServer::Local()->StartPVPGameServerRpc();
  }
  // Only a ranked start checks this; the duel above has already returned. The three numbers come
  // from inputs which Show displays just for ranked rooms.
  if (!Store()->GetPlayerInfoFinish()) return Refuse("UITips_AnyPlayerNotReady");
  const auto number = [](Handle<InputField> input) { return Ex::ParseInt(input->Value()); };
  NetworkUserServer::Local()->SyncStartInstanceRankServerRpc(number(levelLabel), number(diffLabel), number(rankLabel));
}
