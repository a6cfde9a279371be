/*
 * Lets the player narrow the lobby's team battle rooms by instance and difficulty. The lists are
 * built from Instances() and Difficulties(), and a click on a chip puts its value into instanceMap
 * or difficultyMap or takes it out. Accepts() checks a room against both sets, with GetDiffArea()
 * turning the room's difficulty into the index the chips use. LobbyInit() has to run before lists
 * and checks, as it loads the types and decides which difficulty table counts.
 */
#include "features/versus/team/TeamBattleLobbyPanel.h"

#include <algorithm>

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/rooms/lobby/RoomFiltrateItem.h"
#include "features/versus/team/TeamBattleRoomItem.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

namespace {

// While hard modes are locked, each normal difficulty is a choice. After that the first stands for all normal ones, and
// the others for a range of hard ones each.
constexpr int32 kNormal[] = {20, 30, 40, 50, 60};
// Index 0 is the normal range, the rest are hard ones. The two kinds overlap, so 30 fits both
// index 0 and index 1, and the mode must be known first. These indexes are the values kept in
// difficultyMap, so chips and GetDiffArea() depend on the same order.
constexpr struct {
  int32 min, max;
} kRanges[] = {{20, 60}, {10, 50}, {60, 110}, {120, 170}, {180, 230}, {240, 300}};

std::string Level(const std::string& number) { return GetUIText("uiShowLevel2", {number}); }

}  // namespace

void TeamBattleLobbyPanel::Fields(FieldList& f) {
  SearchLobbyPanel::Fields(f);
  f("btnSelectInstance", btnSelectInstance)("btnSelectDifficulty", btnSelectDifficulty)("btnFiltrate", btnFiltrate);
  f("btnConfigFiltrate", btnConfigFiltrate)("comprehensivePanel", comprehensivePanel)("uiMask", uiMask);
  f("filtrateRoot", filtrateRoot)("goSingleFiltrate", goSingleFiltrate)("goMoreFiltrate", goMoreFiltrate);
  f("singleGrid", singleGrid)("moreInstanceGrid", moreInstanceGrid)("moreDifficultyGrid", moreDifficultyGrid);
  f("singleScrollView", singleScrollView)("instanceScollView", instanceScollView);
  f("difficultyScollView", difficultyScollView)("singleFiltrateItem", singleFiltrateItem);
  f("moreFiltrateItem", moreFiltrateItem)("filtrateToggle", filtrateToggle, 3);
}

void TeamBattleLobbyPanel::UIBindLisenter() {
  SearchLobbyPanel::UIBindLisenter();
  auto bind = [this](auto widget, std::function<void()> then) {
    BindClick(widget, {this, [=] {
                         Click();
                         then();
                       }});
  };
  bind(btnSelectInstance, [this] { ShowSingle(true); });
  bind(btnSelectDifficulty, [this] { ShowSingle(false); });
  bind(filtrateToggle.at(0), [this] { ShowMore(); });
  bind(filtrateToggle.at(1), [this] { ShowSingle(true); });
  bind(filtrateToggle.at(2), [this] { ShowSingle(false); });
  bind(btnConfigFiltrate, [this] { CloseFiltrate(); });
  // These two go without the helper, as their handlers differ: opening calls Click(), closing
  // plays BtnBack instead.
  BindClick(btnFiltrate, On<&TeamBattleLobbyPanel::OnClickOpenFiltratePanel>(this));
  BindClick(uiMask, On<&TeamBattleLobbyPanel::OnClickCloseFiltratePanel>(this));
}
void TeamBattleLobbyPanel::LobbyInit() {
  isUnlockHardDiff = DataManager::Instance()->IsFunctionOpen(FunctionType::ChangeHardMode);
  allTypeList = DataManager::Instance()->GetAllTeamBattleType();
}

// ---- Which rooms are listed

int32 TeamBattleLobbyPanel::GetDiffArea(int32 hardMode, int32 diff) const {
  const bool isHard = hardMode >= 2;
  // While locked, a difficulty must match exactly: 40 gives 2, 45 gives -1, and so does a room in
  // hard mode.
  if (!isUnlockHardDiff) {
    auto* found = std::ranges::find(kNormal, diff);
    return isHard || found == std::end(kNormal) ? -1 : static_cast<int32>(found - kNormal);
  }
  // The search covers only the ranges of the room's own kind, but the index is counted from the
  // start of kRanges to match the chips. Normal 30 gives 0, hard 70 gives 2, and hard 55 lies
  // between two ranges and gives -1.
  auto* first = kRanges + (isHard ? 1 : 0);
  auto* last = isHard ? std::end(kRanges) : first + 1;
  auto* found = std::find_if(first, last, [&](auto& range) { return diff >= range.min && diff <= range.max; });
  return found == last ? -1 : static_cast<int32>(found - kRanges);
}

// An empty set lets every room through. Once a difficulty is selected, a room with -1 is left out,
// since chip values start at 0.
bool TeamBattleLobbyPanel::Accepts(const CustomRoomProperty& room) const {
  return (instanceMap.empty() || instanceMap.contains(room.TeamBattleType)) &&
         (difficultyMap.empty() || difficultyMap.contains(GetDiffArea(room.DifficultyMode, room.Difficulty)));
}

// ---- What to choose by

std::vector<TeamBattleLobbyPanel::Chip> TeamBattleLobbyPanel::Instances() const {
  std::vector<Chip> chips;
  for (int32 type : allTypeList) chips.push_back({GetUIText("uiTeamBattleInstanceName" + std::to_string(type)), type});
  return chips;
}
std::vector<TeamBattleLobbyPanel::Chip> TeamBattleLobbyPanel::Difficulties() const {
  std::vector<Chip> chips;
  if (!isUnlockHardDiff) {
    for (int32 diff : kNormal) chips.push_back({Level(std::to_string(diff)), static_cast<int32>(chips.size())});
    return chips;
  }
  for (auto& [min, max] : kRanges) {
    // Only the first range is normal, with ends of 20 and 60. The next one passes mode 2, so its
    // lower end reads 60[91b9ff](10)[-].
    const int32 hardMode = chips.empty() ? 1 : 2;
    auto edge = [&](int32 diff) { return Level(TeamBattleRoomItem::GetDifficultyStr(hardMode, diff)); };
    chips.push_back({edge(min) + "~" + edge(max), static_cast<int32>(chips.size())});
  }
  return chips;
}

void TeamBattleLobbyPanel::Fill(Chips& chips, Handle<Grid> grid, Handle<RoomFiltrateItem> copyFrom,
                                Handle<ScrollView> view, bool isInstances) {
  auto* selected = isInstances ? &instanceMap : &difficultyMap;
  // The chips write straight into the selected set, so choices outlive a refill, and the single
  // and double layouts start from the same ones.
  Action<int32> select(this, [=](int32 value) { selected->insert(value); });
  Action<int32> unselect(this, [=](int32 value) { selected->erase(value); });
  chips.Fill(grid, copyFrom, isInstances ? Instances() : Difficulties(), [&](auto& item, const Chip& chip) {
    item->Init(chip.text, select, unselect, chip.value, selected->contains(chip.value));
    item->SetDragScrollView(view);
  });
}

void TeamBattleLobbyPanel::ShowSingle(bool isInstances) {
  Show(goMoreFiltrate, false);
  Show(filtrateRoot, true);
  // One cache serves both kinds here, so switching between instances and difficulties fills the
  // same cells anew.
  Fill(singleCacheFiltrateList, singleGrid, singleFiltrateItem, singleScrollView, isInstances);
  Show(goSingleFiltrate, true);
}
void TeamBattleLobbyPanel::ShowMore() {
  Show(goSingleFiltrate, false);
  Show(filtrateRoot, true);
  Fill(moreInstanceCacheFiltrateList, moreInstanceGrid, moreFiltrateItem, instanceScollView, true);
  Fill(moreDifficultyCacheFiltrateList, moreDifficultyGrid, moreFiltrateItem, difficultyScollView, false);
  Show(goMoreFiltrate, true);
}

void TeamBattleLobbyPanel::OnClickOpenFiltratePanel() {
  // The same button opens and closes. The toggles decide which layout comes back, and both lists
  // are the fallback when neither single one is on.
  if (comprehensivePanel->ActiveSelf()) return OnClickCloseFiltratePanel();
  Click();
  Show(comprehensivePanel, true);
  if (filtrateToggle.at(1)->Value()) return ShowSingle(true);
  if (filtrateToggle.at(2)->Value()) return ShowSingle(false);
  ShowMore();  // lit from the next frame on
}
void TeamBattleLobbyPanel::OnClickCloseFiltratePanel() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  CloseFiltrate();
}
void TeamBattleLobbyPanel::CloseFiltrate() {
  // A click on a chip changes only the sets, so the list is refreshed here. HideFilters() alone
  // asks for no refresh.
  GameUIRoots::Get<LobbyScreen>()->RefreshRoomList();
  HideFilters();
}
void TeamBattleLobbyPanel::HideFilters() {
  Show(filtrateRoot, false);
  Show(comprehensivePanel, false);
}
