/*
 * Declares the cell for a trial's room and the lobby page that filters such rooms. The page has
 * one filter for difficulties and one for layers, and its single and double views both edit these,
 * so a choice made in one view also holds in the other.
 */
#pragma once
#include "features/rooms/lobby/BaseRoomItem.h"
#include "features/rooms/lobby/RoomFilter.h"
#include "features/rooms/lobby/SearchLobbyPanel.h"

class Sprite;
class Toggle;

// A trial's room in the lobby.
class BossRushRoomItem final : public BaseRoomItem {
 public:
  Handle<Label> lbDifficulty, lbRank, lbLimitLv;
  Handle<Sprite> DifficultyModeSp;
  void Fields(FieldList& f) override;

 protected:
  void InitData(const CustomRoomProperty& room) override;

 private:
  void ShowDifficulty(const CustomRoomProperty& room);
};

// The lobby's page of trials. Its rooms are chosen by difficulty and layer.
class BossRushLobbyPanel final : public SearchLobbyPanel {
 public:
  Handle<SceneObject> btnSelectDifficulty, btnSelectRank, btnFiltrate, btnConfigFiltrate;
  Handle<SceneObject> comprehensivePanel, uiMask;
  Handle<SceneObject> filtrateRoot, goSingleFiltrate, goMoreFiltrate;  // holds the others: one list, or both
  Handle<Grid> singleGrid, moreDifficultyGrid, moreRankGrid;
  Handle<RoomFiltrateItem> singleFiltrateItem, moreFiltrateItem;
  // Handlers and lookups go by index, so the order of the three has to stay.
  std::vector<Handle<Toggle>> filtrateToggle;  // both lists, difficulties, layers
  // The keys of difficultyMap are difficulty numbers, or positions in the list of bands once the
  // player has top levels.
  RoomFilter difficultyMap, rankMap;           // layers from 0
  void Fields(FieldList& f) override;

 protected:
  void UIBindLisenter() override;
  bool Accepts(const CustomRoomProperty& room) const override;
  void HideFilters() override;

 private:
  RoomFilter::Options Difficulties() const;
  RoomFilter::Options Ranks() const;
  bool AcceptsDifficulty(const CustomRoomProperty& room) const;
  void ShowSingle(RoomFilter& filter, const RoomFilter::Options& options);
  void OnClickOpenDifficultyFiltratePanel();
  void OnClickOpenRankFiltratePanel();
  void OnClickOpenMoreFiltratePanel();
  void OnClickOpenFiltratePanel();
  void OnClickConfigFiltrate();

  // One set of cells for each grid; the single one serves both filters.
  Cells<RoomFiltrateItem> singleCacheFiltrateList, moreDifficultyCacheFiltrateList, moreRankFiltrateList;
  // Set in UIBindLisenter; while they are 0, the loops over them offer nothing.
  int32 diffMax = 0, rankMax = 0;
};
