/*
 * Declares the duel variants of the lobby's room entry and search page, which plug into their base
 * classes through InitData, Accepts, HideFilters and UIBindLisenter.
 */
#pragma once
#include "features/rooms/lobby/BaseRoomItem.h"
#include "features/rooms/lobby/RoomFilter.h"
#include "features/rooms/lobby/SearchLobbyPanel.h"

// A duel's room in the lobby.
class PvpRoomItem final : public BaseRoomItem {
 public:
  Handle<Label> lbInstance;  // which attributes count
  Handle<Label> lbDifficulty, lbLimitLv, lbLimitFight;
  void Fields(FieldList& f) override;

 protected:
  void InitData(const CustomRoomProperty& room) override;
};

// The lobby's page of duels.
class PvpLobbyPanel final : public SearchLobbyPanel {
 public:
  Handle<SceneObject> btnSelectInstance, btnConfigFiltrate, filtratePanel, goSingleFiltrate;
  Handle<Grid> singleGrid;
  Handle<RoomFiltrateItem> singleFiltrateItem;
  void Fields(FieldList& f) override;

 protected:
  bool Accepts(const CustomRoomProperty& room) const override;
  void HideFilters() override;
  void UIBindLisenter() override;

 private:
  void OnClickOpenFiltrate();
  void OnClickConfigFiltrate();
  // Held by the page and not by the filter's widgets, since Accepts needs it while the filter
  // panel is hidden.
  RoomFilter pvpModeMap;  // by PvpAttrType
  // Handed to ShowOptions at each opening of the filter, together with the grid and the item to
  // fill it with.
  Cells<RoomFiltrateItem> singleCacheFiltrateList;
};
