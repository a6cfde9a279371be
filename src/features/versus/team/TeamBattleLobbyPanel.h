#pragma once
#include <string>
#include <unordered_set>

#include "features/rooms/lobby/SearchLobbyPanel.h"
#include "ui/widgets/Cells.h"

class Button;
class RoomFiltrateItem;
class ScrollView;
class Toggle;

// The lobby's page of team battles. Its rooms are chosen by the kind of their instance and by difficulty.
class TeamBattleLobbyPanel final : public SearchLobbyPanel {
 public:
  Handle<Button> btnSelectInstance, btnSelectDifficulty, btnFiltrate, btnConfigFiltrate;
  Handle<SceneObject> comprehensivePanel, uiMask;
  Handle<SceneObject> filtrateRoot, goSingleFiltrate, goMoreFiltrate;  // holds the others: one list, or both
  Handle<Grid> singleGrid, moreInstanceGrid, moreDifficultyGrid;
  Handle<ScrollView> singleScrollView, instanceScollView, difficultyScollView;
  Handle<RoomFiltrateItem> singleFiltrateItem, moreFiltrateItem;
  std::vector<Handle<Toggle>> filtrateToggle;  // both lists, instances, difficulties
  void Fields(FieldList& f) override;

 protected:
  void UIBindLisenter() override;
  void LobbyInit() override;
  bool Accepts(const CustomRoomProperty& room) const override;
  void HideFilters() override;

 private:
  struct Chip {
    std::string text;
    int32 value;
  };
  std::vector<Chip> Instances() const;
  std::vector<Chip> Difficulties() const;
  int32 GetDiffArea(int32 hardMode, int32 diff) const;  // which difficulty on offer a room has; -1: none
  using Chips = Cells<RoomFiltrateItem>;
  void Fill(Chips& chips, Handle<Grid> grid, Handle<RoomFiltrateItem> copyFrom, Handle<ScrollView> view,
            bool isInstances);
  void ShowSingle(bool isInstances);
  void ShowMore();
  void OnClickOpenFiltratePanel();
  void OnClickCloseFiltratePanel();
  void CloseFiltrate();

  Chips singleCacheFiltrateList, moreInstanceCacheFiltrateList, moreDifficultyCacheFiltrateList;
  std::unordered_set<int32> instanceMap, difficultyMap;  // selected
  std::vector<int32> allTypeList;
  bool isUnlockHardDiff = false;
};
