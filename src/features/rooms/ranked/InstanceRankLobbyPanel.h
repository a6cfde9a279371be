#pragma once
#include "features/rooms/lobby/BaseRoomItem.h"
#include "features/rooms/lobby/RoomFilter.h"
#include "features/rooms/lobby/SearchLobbyPanel.h"

class Toggle;
enum class InstanceRankType : int32;

// A ranked instance's room in the lobby. Where they fight already, the player comes to help or to disturb.
class InstanrankRoomItem final : public BaseRoomItem {
 public:
  static bool WaitsForHelp(const CustomRoomProperty& room);
  static void AskHelpOrFight(Handle<Object> asker, Action<InstanceRankType> join);
  static void AskAndJoin(Handle<Object> asker, Shared<CustomRoomProperty> room);  // he holds no seat while he thinks

  Handle<Label> lbInstance, lbChapter, lbDifficulty, lbRank, lbLimitLv;
  Handle<SceneObject> btnHelp, btnPhotobomb;
  void Fields(FieldList& f) override;

 protected:
  void InitData(const CustomRoomProperty& room) override;
  void OnClickJoinRoom() override;
};

// The lobby's page of ranked instances.
class InstanceRankLobbyPanel final : public SearchLobbyPanel {
 public:
  static constexpr int32 kRanksInBand = 10;
  static int32 BandOf(int32 rank) { return (rank - 1) / kRanksInBand; }

  Handle<SceneObject> btnSelectInstance, btnSelectDifficulty, btnSelectRank, btnFiltrate, btnConfigFiltrate, uiMask;
  Handle<SceneObject> comprehensivePanel;                // the window of filters
  Handle<SceneObject> goSingleFiltrate, goMoreFiltrate;  // for one filter, or for all
  Handle<Grid> singleGrid, moreInstanceGrid, moreDifficultyGrid, moreRankGrid;
  Handle<RoomFiltrateItem> singleFiltrateItem, moreFiltrateItem;
  std::vector<Handle<Toggle>> filtrateToggle;  // all filters, then each alone
  void Fields(FieldList& f) override;

 protected:
  bool Accepts(const CustomRoomProperty& room) const override;
  void UIBindLisenter() override;
  void QuickJoinRoom() override;

 private:
  enum Page : size_t { All, Instance, Difficulty, Rank };
  void ShowPage(Page page);
  void OnClickOpenFiltratePanel();
  void OnClickConfigFiltrate();

  RoomFilter instanceMap, difficultyMap, rankMap;
  Cells<RoomFiltrateItem> singleCacheFiltrateList;
  Cells<RoomFiltrateItem> moreInstanceChapterFiltrateList, moreDifficultyCacheFiltrateList, moreRankFiltrateList;
};
