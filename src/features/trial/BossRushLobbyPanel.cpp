/*
 * Shows the trial's rooms in the lobby and lets the player filter them by difficulty and layer.
 * The options are built from the tables each time a filter opens, the choices live in two filters
 * shared by the single and the double view, and Accepts tests a room against both. UIBindLisenter
 * has to run first, because it works out how many difficulties and layers there are. The keys of
 * the options and the tests in Accepts belong together: a change to one needs the same change to
 * the other.
 */
#include "features/trial/BossRushLobbyPanel.h"

#include <algorithm>

#include "com/com_role.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_warrior_trial.pb.h"
#include "data/data_warrior_trial_score.pb.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

// ---- Rooms

void BossRushRoomItem::Fields(FieldList& f) {
  BaseRoomItem::Fields(f);
  f("lbDifficulty", lbDifficulty)("lbRank", lbRank)("lbLimitLv", lbLimitLv)("DifficultyModeSp", DifficultyModeSp);
}

void BossRushRoomItem::InitData(const CustomRoomProperty& room) {
  Show(goLock, !room.RoomPasswordLock.empty());
  lbRoomName->SetText(NameOf(room));
  lbLimitLv->SetText(LevelLimitText(room.MatchingMinLevel, 0));
  ShowDifficulty(room);
  lbRank->SetText(GetUIText("uiShowLayer", {std::to_string(room.Rank)}));
  lbRoomerNum->SetText(std::to_string(room.AllRoomerNum()) + "/" + std::to_string(room.MaxRoomNum));
  RefreshRoomState(room.RoomStatus);
}

void BossRushRoomItem::ShowDifficulty(const CustomRoomProperty& room) {
  auto tables = DataManager::Instance();
  auto row = tables->GetWarriorTrialScore(room.Difficulty, room.DifficultyMode);
  // A missing row counts as not hard, so the icon is hidden before the method returns with an
  // empty text.
  const bool isHard = row && row->difficulty_id() > 1;
  Show(DifficultyModeSp, isHard);
  if (isHard) DifficultyModeSp->spriteName = tables->GetHardModeIconName(room.DifficultyMode, false).second;
  if (!row) return lbDifficulty->SetText("");  // its host knows difficulties that this client doesn't
  lbDifficulty->SetText(GetUIText("uiShowLevel2", {TTOBManager::LevelOf(*row)}));
}

// ---- Their page

void BossRushLobbyPanel::Fields(FieldList& f) {
  SearchLobbyPanel::Fields(f);
  f("btnSelectDifficulty", btnSelectDifficulty)("btnSelectRank", btnSelectRank)("btnFiltrate", btnFiltrate);
  f("btnConfigFiltrate", btnConfigFiltrate);
  f("comprehensivePanel", comprehensivePanel)("uiMask", uiMask)("filtrateRoot", filtrateRoot);
  f("goSingleFiltrate", goSingleFiltrate)("goMoreFiltrate", goMoreFiltrate)("singleGrid", singleGrid);
  f("moreDifficultyGrid", moreDifficultyGrid)("moreRankGrid", moreRankGrid)("singleFiltrateItem", singleFiltrateItem);
  f("moreFiltrateItem", moreFiltrateItem)("filtrateToggle", filtrateToggle, 3);
}

void BossRushLobbyPanel::UIBindLisenter() {
  SearchLobbyPanel::UIBindLisenter();
  auto tables = DataManager::Instance();
  const int32 mode = Store()->DifficultyMode();
  diffMax = tables->GetTTOBWarriorMaxDiff(mode);
  // The highest id among the rows of the highest difficulty serves as the number of layers: ids up
  // to 30 give 30, and Ranks then offers the keys 0 to 29.
  for (auto& row : tables->GetTTOBWarriorDatasByDiff(diffMax, mode)) rankMax = std::max(rankMax, row->id());

  using Me = BossRushLobbyPanel;
  BindClick(btnSelectDifficulty, On<&Me::OnClickOpenDifficultyFiltratePanel>(this));
  BindClick(btnSelectRank, On<&Me::OnClickOpenRankFiltratePanel>(this));
  BindClick(filtrateToggle[0], On<&Me::OnClickOpenMoreFiltratePanel>(this));
  BindClick(filtrateToggle[1], On<&Me::OnClickOpenDifficultyFiltratePanel>(this));
  BindClick(filtrateToggle[2], On<&Me::OnClickOpenRankFiltratePanel>(this));
  BindClick(btnFiltrate, On<&Me::OnClickOpenFiltratePanel>(this));
  // The mask and the confirm button share a handler, so closing the filters by the mask also
  // refreshes the list.
  BindClick(uiMask, On<&Me::OnClickConfigFiltrate>(this));
  BindClick(btnConfigFiltrate, On<&Me::OnClickConfigFiltrate>(this));
}

// ---- What can be chosen

static bool HasTopLevels() { return Store()->RoleBaseInfo->top_level() > 0; }

// By levels, or for those beyond the last one by difficulties of the world.
RoomFilter::Options BossRushLobbyPanel::Difficulties() const {
  RoomFilter::Options options;
  if (!HasTopLevels()) {
    // A difficulty without a row is skipped, yet the others keep their own number as key. If 2 is
    // missing, the keys are 1, 3 and so on, which still match room.Difficulty.
    for (int32 i = 1; i <= diffMax; i++)
      if (auto row = DataManager::Instance()->GetWarriorTrialScore(i, Store()->DifficultyMode()))
        options.emplace_back(i, GetUIText("uiShowLevel", {std::to_string(row->monster_level())}));
    return options;
  }
  // Here the key is the position in the list, 0 for the first entry. AcceptsDifficulty uses it as
  // an index into the same list, so no entry may be skipped or reordered.
  for (auto [low, high, mode] : DataManager::Instance()->GetWarriorTrialScore())  // the same levels in each world
    options.emplace_back(static_cast<int32>(options.size()), DataManager::Instance()->GetHardModeNameWithColor(mode));
  return options;
}
RoomFilter::Options BossRushLobbyPanel::Ranks() const {
  RoomFilter::Options options;
  // Keys count from 0 and labels from 1: key 4 reads as layer 5.
  for (int32 i = 0; i < rankMax; i++) options.emplace_back(i, GetUIText("uiShowLayer", {std::to_string(i + 1)}));
  return options;
}

void BossRushLobbyPanel::ShowSingle(RoomFilter& filter, const RoomFilter::Options& options) {
  Show(goMoreFiltrate, false);
  Show(filtrateRoot, true);
  // Difficulties and layers take turns in this one grid and its cells; the filter passed in
  // decides which choice is being edited.
  filter.ShowOptions(singleCacheFiltrateList, singleGrid, singleFiltrateItem, options);
  Show(goSingleFiltrate, true);
}
void BossRushLobbyPanel::OnClickOpenDifficultyFiltratePanel() { ShowSingle(difficultyMap, Difficulties()); }
void BossRushLobbyPanel::OnClickOpenRankFiltratePanel() { ShowSingle(rankMap, Ranks()); }
void BossRushLobbyPanel::OnClickOpenMoreFiltratePanel() {
  Show(goSingleFiltrate, false);
  Show(filtrateRoot, true);
  difficultyMap.ShowOptions(moreDifficultyCacheFiltrateList, moreDifficultyGrid, moreFiltrateItem, Difficulties());
  rankMap.ShowOptions(moreRankFiltrateList, moreRankGrid, moreFiltrateItem, Ranks());
  Show(goMoreFiltrate, true);
}

void BossRushLobbyPanel::OnClickOpenFiltratePanel() {
  // A second click on the button closes the filters in the same way as the confirm button.
  if (comprehensivePanel->ActiveSelf()) return OnClickConfigFiltrate();
  Show(comprehensivePanel, true);
  // The toggles keep their state while the panel is hidden, so it reopens on the list that was lit
  // last.
  if (filtrateToggle[1]->Value()) return OnClickOpenDifficultyFiltratePanel();
  if (filtrateToggle[2]->Value()) return OnClickOpenRankFiltratePanel();
  OnClickOpenMoreFiltratePanel();  // lit from the next frame on
}
void BossRushLobbyPanel::OnClickConfigFiltrate() {
  GameUIRoots::Get<LobbyScreen>()->RefreshRoomList();
  HideFilters();
}
void BossRushLobbyPanel::HideFilters() {
  Show(filtrateRoot, false);
  Show(comprehensivePanel, false);
}

// ---- The list

bool BossRushLobbyPanel::Accepts(const CustomRoomProperty& room) const {
  // Rooms count layers from 1 and the filter from 0: a room with Rank 3 is tested as 2, the key of
  // the option labelled 3.
  return AcceptsDifficulty(room) && rankMap.Accepts(room.Rank - 1);
}
bool BossRushLobbyPanel::AcceptsDifficulty(const CustomRoomProperty& room) const {
  // The same question as in Difficulties decides how to read the keys: as difficulty numbers here,
  // as positions in the list of bands below.
  if (!HasTopLevels()) return difficultyMap.Accepts(room.Difficulty);
  const auto bands = DataManager::Instance()->GetWarriorTrialScore();
  // With nothing chosen every difficulty passes. Otherwise one match is enough: with 0 and 2
  // chosen, a room passes if its mode is that of the first or the third band.
  return difficultyMap.chosen.empty() || std::ranges::any_of(difficultyMap.chosen, [&](int32 band) {
           return std::get<2>(bands[static_cast<size_t>(band)]) == room.DifficultyMode;
         });
}
