#include "features/versus/PvpLobbyPanel.h"

#include <algorithm>

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/session/MultiplayManager.h"
#include "features/versus/PvpRoomScreen.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

static int32 OwnLevel() { return Store()->RoleBaseInfo->level(); }

// ---- Rooms

void PvpRoomItem::Fields(FieldList& f) {
  BaseRoomItem::Fields(f);
  f("lbInstance", lbInstance)("lbDifficulty", lbDifficulty)("lbLimitLv", lbLimitLv)("lbLimitFight", lbLimitFight);
}

void PvpRoomItem::InitData(const CustomRoomProperty& room) {
  Show(goLock, !room.RoomPasswordLock.empty());
  SetTxt(lbRoomName, CommonUtil::Typed(room.RoomName));
  SetTxt(lbRoomerNum, std::to_string(room.AllRoomerNum()) + "/" + std::to_string(room.MaxRoomNum));
  SetTxt(lbInstance, PvpRoomScreen::GetPvpModeName(static_cast<PvpAttrType>(room.PvpMode)));
  SetTxt(lbDifficulty, room.Difficulty);
  SetTxt(lbLimitLv, LevelLimitText(room.MatchingMinLevel, room.MatchingMaxLevel));
  SetTxt(lbLimitFight, FightForceLimitText(room.MatchingFightForce, room.MatchingFightForceMax));
  ShowJoin(room.RoomStatus == static_cast<int32>(TeamRoomStatus::Organizing) ? nullptr : "uiFighting");
}

void PvpRoomItem::OnClickJoinRoom(Handle<SceneObject> go) {
  auto& room = *roomProperty;
  if (room.IsFull()) return Refuse("PushTipNumberFull");
  if (!IsWithin(OwnLevel(), room.MatchingMinLevel, room.MatchingMaxLevel)) return Refuse("PushTipLevelWithout");
  if (!IsWithin(Store()->FightForce(), room.MatchingFightForce, room.MatchingFightForceMax))
    return Refuse("PushTipForceWithout");
  if (room.RoomStatus != static_cast<int32>(TeamRoomStatus::Organizing)) return Refuse("PushTipFighting");
  BaseRoomItem::OnClickJoinRoom(go);
}

// ---- Their page

void PvpLobbyPanel::Fields(FieldList& f) {
  SearchLobbyPanel::Fields(f);
  f("btnSelectInstance", btnSelectInstance)("btnConfigFiltrate", btnConfigFiltrate)("filtratePanel", filtratePanel);
  f("goSingleFiltrate", goSingleFiltrate)("singleGrid", singleGrid)("singleFiltrateItem", singleFiltrateItem);
}

void PvpLobbyPanel::UIBindLisenter() {
  SearchLobbyPanel::UIBindLisenter();
  BindClick(btnSelectInstance, On<&PvpLobbyPanel::OnClickOpenFiltrate>(this));
  BindClick(btnConfigFiltrate, On<&PvpLobbyPanel::OnClickConfigFiltrate>(this));
}

void PvpLobbyPanel::OnClickOpenFiltrate() {
  RoomFilter::Options modes;
  for (int32 mode = 0; mode < static_cast<int32>(PvpAttrType::Max); mode++)
    modes.emplace_back(mode, PvpRoomScreen::GetPvpModeName(static_cast<PvpAttrType>(mode)));
  Show(filtratePanel, true);
  pvpModeMap.ShowOptions(singleCacheFiltrateList, singleGrid, singleFiltrateItem, modes);
  Show(goSingleFiltrate, true);
}

void PvpLobbyPanel::OnClickConfigFiltrate() {
  GameUIRoots::Get<LobbyScreen>()->RefreshRoomList();
  HideFilters();
}
void PvpLobbyPanel::HideFilters() { Show(filtratePanel, false); }

bool PvpLobbyPanel::Accepts(const CustomRoomProperty& room) const { return pvpModeMap.Accepts(room.PvpMode); }

bool PvpLobbyPanel::CanQuickJoin(const CustomRoomProperty& room, int32 level, int32 fightForce) {
  return room.RoomPasswordLock.empty() && !room.IsFull() &&
         room.RoomStatus == static_cast<int32>(TeamRoomStatus::Organizing) &&
         IsWithin(level, room.MatchingMinLevel, room.MatchingMaxLevel) &&
         IsWithin(fightForce, room.MatchingFightForce, room.MatchingFightForceMax);
}

void PvpLobbyPanel::QuickJoinRoom() {
  const int32 level = OwnLevel(), fightForce = Store()->FightForce();
  auto found = std::ranges::find_if(roomInfoList, [&](auto& room) { return CanQuickJoin(*room, level, fightForce); });
  if (found == roomInfoList.end()) return Tip("uiNotContainsEnterRoomTips");
  MultiplayManager::Instance()->StartClientConnect(*found, true);
}
