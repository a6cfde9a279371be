/*
 * Shows duel rooms in the lobby and lets the player filter them by attribute mode. PvpRoomItem
 * turns a room's properties into texts and marks whether it can be joined. PvpLobbyPanel builds
 * the filter's options from the modes, keeps the choice in pvpModeMap and answers through Accepts
 * whether a room passes.
 */
#include "features/versus/PvpLobbyPanel.h"

#include "core/ExUIEvent.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/versus/PvpRoomScreen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

// ---- Rooms

void PvpRoomItem::Fields(FieldList& f) {
  BaseRoomItem::Fields(f);
  f("lbInstance", lbInstance)("lbDifficulty", lbDifficulty)("lbLimitLv", lbLimitLv)("lbLimitFight", lbLimitFight);
}

void PvpRoomItem::InitData(const CustomRoomProperty& room) {
  // A room counts as locked as soon as it has a password.
  Show(goLock, !room.RoomPasswordLock.empty());
  SetTxt(lbRoomName, NameOf(room));
  SetTxt(lbRoomerNum, std::to_string(room.AllRoomerNum()) + "/" + std::to_string(room.MaxRoomNum));
  SetTxt(lbInstance, PvpRoomScreen::GetPvpModeName(static_cast<PvpAttrType>(room.PvpMode)));
  SetTxt(lbDifficulty, room.Difficulty);
  SetTxt(lbLimitLv, LevelLimitText(room.MatchingMinLevel, room.MatchingMaxLevel));
  SetTxt(lbLimitFight, FightForceLimitText(room.MatchingFightForce, room.MatchingFightForceMax));
  // Null for a room that is still gathering players; in any other state the text key for fighting
  // is passed instead.
  ShowJoin(room.RoomStatus == static_cast<int32>(TeamRoomStatus::Organizing) ? nullptr : "uiFighting");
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
  // Runs from 0 up to but not including Max, so a new mode placed before Max gets its option by
  // itself. The number serves as the option's key.
  for (int32 mode = 0; mode < static_cast<int32>(PvpAttrType::Max); mode++)
    modes.emplace_back(mode, PvpRoomScreen::GetPvpModeName(static_cast<PvpAttrType>(mode)));
  Show(filtratePanel, true);
  pvpModeMap.ShowOptions(singleCacheFiltrateList, singleGrid, singleFiltrateItem, modes);
  Show(goSingleFiltrate, true);
}

void PvpLobbyPanel::OnClickConfigFiltrate() {
  // The list is refreshed when the choice is confirmed; opening the filter alone doesn't touch it.
  GameUIRoots::Get<LobbyScreen>()->RefreshRoomList();
  HideFilters();
}
void PvpLobbyPanel::HideFilters() { Show(filtratePanel, false); }

// Compares the same number that OnClickOpenFiltrate used as the key of the option.
bool PvpLobbyPanel::Accepts(const CustomRoomProperty& room) const { return pvpModeMap.Accepts(room.PvpMode); }
