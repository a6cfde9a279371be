/*
 * Shows the rooms of ranked instances, narrows them by chapter, difficulty and band of floors, and
 * lets the player into one. Where a fight is on, he first chooses between helping and disturbing,
 * and the choice goes with the room into the connection. ShowPage fills the three filters and
 * Accepts reads them, so the ids of the options must be the values Accepts asks about. Closing the
 * window of filters refreshes the list.
 */
#include "features/rooms/ranked/InstanceRankLobbyPanel.h"

#include <algorithm>

#include "account/QevCollectClient.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_area_shade.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/session/MultiplayManager.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

namespace {

bool IsModeOpen() {  // otherwise the player hears what is missing
  std::string missing;
  if (DataManager::Instance()->IsFunctionOpen(FunctionType::NutralMode, missing)) return true;
  UISuspendTextMgr::PushCommonTipText(missing);
  return false;
}

// The choice travels inside the room, so it must be written before the connection starts. The room
// is shared: whoever else holds it sees the new type, too.
void Join(Shared<CustomRoomProperty> room, InstanceRankType type) {
  room->InstanceRankType = static_cast<int32>(type);
  MultiplayManager::Instance()->StartClientConnect(room, true);
}

}  // namespace

// ---- Rooms

void InstanrankRoomItem::Fields(FieldList& f) {
  BaseRoomItem::Fields(f);
  f("lbInstance", lbInstance)("lbChapter", lbChapter, Optional)("lbDifficulty", lbDifficulty)("lbRank", lbRank);
  f("lbLimitLv", lbLimitLv)("btnHelp", btnHelp, Optional)("btnPhotobomb", btnPhotobomb, Optional);
}

void InstanrankRoomItem::InitData(const CustomRoomProperty& room) {
  auto instance = DataManager::Instance()->GetInstByIdByDiff(room.LevelId, room.Difficulty);
  Show(goLock, !room.RoomPasswordLock.empty());
  SetTxt(lbRoomName, NameOf(room));
  // Without a row for this level and difficulty the text is emptied, or a reused row would keep
  // the name of another room's instance.
  SetTxt(lbInstance, instance ? GetUIText(instance->lv_name()) : "");
  SetTxt(lbDifficulty, GetUIText("LevelWorldPrefix" + std::to_string(room.Difficulty)));
  SetTxt(lbRank, room.Rank);
  SetTxt(lbRoomerNum, std::to_string(room.AllRoomerNum()) + "/" + std::to_string(room.MaxRoomNum));
  SetTxt(lbLimitLv, LevelLimitText(room.MatchingMinLevel, room.MatchingMaxLevel));
  Show(btnJoinRoom, true);
  RefreshRoomState(room.RoomStatus);
}

// Two actions stand against three button texts: the last one, cancel, gets none, so join isn't
// called for it.
void InstanrankRoomItem::AskHelpOrFight(Handle<Object> asker, Action<InstanceRankType> join) {
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "UIPopTips_HelpOrFight", PopDlgStyle::PS_YESNO,
                                        Action<>(asker, [join] { join(InstanceRankType::Help); }),
                                        Action<>(asker, [join] { join(InstanceRankType::isPhotobomb); }),
                                        {GetUIText("UIBtnHelp"), GetUIText("UIBtnLuanru"), GetUIText("commonCancel")});
}

bool InstanrankRoomItem::WaitsForHelp(const CustomRoomProperty& room) {
  return MultiplayerType{room.BattleMode} == MultiplayerType::InstanceRank &&
         TeamRoomStatus{room.RoomStatus} == TeamRoomStatus::Fighting;
}
void InstanrankRoomItem::AskAndJoin(Handle<Object> asker, Shared<CustomRoomProperty> room) {
  AskHelpOrFight(asker, [room](InstanceRankType type) { Join(room, type); });
}

// Rooms without a fight, and those WhyNot finds a reason against, take the usual way of the base
// class. The question is put to the player just where either answer could let him in.
void InstanrankRoomItem::OnClickJoinRoom() {
  if (!IsModeOpen()) return;
  if (!WaitsForHelp(*roomProperty) || WhyNot(*roomProperty)) return BaseRoomItem::OnClickJoinRoom();
  QevCollectClient::OpenScreen(QevCollectOpenScreenType::UIRank);
  AskHelpOrFight(this, [this, asked = roomProperty](InstanceRankType type) {
    // By then the row may know more, or show another room.
    auto room = roomProperty->RoomName == asked->RoomName ? roomProperty : asked;
    // The dialog may have stood open for a while and the room may have filled up or changed, so
    // the first check no longer counts. MayComeIn tells the player the reason itself.
    if (!MayComeIn(*room)) return;
    if (room->RoomPasswordLock.empty()) return Join(room, type);
    // The lambda keeps the room and the chosen type by value, as this function has long returned
    // when the password panel calls it.
    GameUIRoots::Get<LobbyScreen>()->OpenPasswordPanel(room, [=](Handle<SceneObject>) { Join(room, type); });
  });
}

// ---- Their page

void InstanceRankLobbyPanel::Fields(FieldList& f) {
  SearchLobbyPanel::Fields(f);
  f("btnSelectInstance", btnSelectInstance);
  f("btnSelectDifficulty", btnSelectDifficulty)("btnSelectRank", btnSelectRank)("btnFiltrate", btnFiltrate);
  f("btnConfigFiltrate", btnConfigFiltrate)("uiMask", uiMask);
  f("comprehensivePanel", comprehensivePanel)("goSingleFiltrate", goSingleFiltrate);
  f("goMoreFiltrate", goMoreFiltrate)("singleGrid", singleGrid)("moreInstanceGrid", moreInstanceGrid);
  f("moreDifficultyGrid", moreDifficultyGrid)("moreRankGrid", moreRankGrid)("singleFiltrateItem", singleFiltrateItem);
  f("moreFiltrateItem", moreFiltrateItem)("filtrateToggle", filtrateToggle, 4);
}

void InstanceRankLobbyPanel::UIBindLisenter() {
  SearchLobbyPanel::UIBindLisenter();
  const auto opens = [&](Page page) { return Action<Handle<SceneObject>>(this, [this, page] { ShowPage(page); }); };
  // The toggles are indexed by Page, so their order in the scene data must be that of the enum,
  // with the one for all filters first.
  for (Page page : {All, Instance, Difficulty, Rank}) BindClick(filtrateToggle[page], opens(page));
  BindClick(btnSelectInstance, opens(Instance));
  BindClick(btnSelectDifficulty, opens(Difficulty));
  BindClick(btnSelectRank, opens(Rank));
  BindClick(btnFiltrate, On<&InstanceRankLobbyPanel::OnClickOpenFiltratePanel>(this));
  // A click beside the window applies the filters just as the confirm button does; there is no way
  // here to close it and drop the choice.
  BindClick(uiMask, On<&InstanceRankLobbyPanel::OnClickConfigFiltrate>(this));
  BindClick(btnConfigFiltrate, On<&InstanceRankLobbyPanel::OnClickConfigFiltrate>(this));
}

// The same button closes an open window and applies its filters. Otherwise the window opens on the
// single page whose toggle is still on, or on the page of all filters when none is.
void InstanceRankLobbyPanel::OnClickOpenFiltratePanel() {
  if (comprehensivePanel->ActiveSelf()) return OnClickConfigFiltrate();
  for (Page page : {Instance, Difficulty, Rank})
    if (filtrateToggle[page]->Value()) return ShowPage(page);
  ShowPage(All);  // lit from the next frame on
}

// Rebuilds the options from the tables at each call. The ids are chapter, difficulty and band, in
// step with Accepts; an option with another kind of id would match the wrong rooms or none.
void InstanceRankLobbyPanel::ShowPage(Page page) {
  RoomFilter::Options instances, difficulties, ranks;
  for (auto row : DataManager::Instance()->GetChapterMapDataList())
    instances.emplace_back(row->chapter_id(), GetUIText("WoldRegionName" + std::to_string(row->chapter_id())));
  for (int32 difficulty : {1, 2, 3})
    difficulties.emplace_back(difficulty, GetUIText("LevelWorldPrefix" + std::to_string(difficulty)));
  // The highest floor in the table sets the number of bands. With 25 floors, bands 0, 1 and 2 are
  // made, labelled 1 to 10, 11 to 20 and 21 to 30, so the last label may reach past the highest
  // floor. An empty table gives no band.
  int32 floors = 0;
  for (auto row : DataManager::Instance()->_instanceRankList()) floors = std::max(floors, row->rank_id());
  for (int32 band = 0; band * kRanksInBand < floors; band++)
    ranks.emplace_back(band, GetUIText("UIInstanceRank_LayerNum", {std::to_string(band * kRanksInBand + 1),
                                                                   std::to_string((band + 1) * kRanksInBand)}));

  Show(comprehensivePanel, true);
  filtrateToggle[page]->SetValue(true);
  Show(goSingleFiltrate, page != All);
  Show(goMoreFiltrate, page == All);
  if (page == All) {
    // All three filters are seen together here, so each needs its own list of cells. The single
    // pages share one list, as they are shown one at a time. Both layouts work on the same
    // RoomFilter objects.
    instanceMap.ShowOptions(moreInstanceChapterFiltrateList, moreInstanceGrid, moreFiltrateItem, instances);
    difficultyMap.ShowOptions(moreDifficultyCacheFiltrateList, moreDifficultyGrid, moreFiltrateItem, difficulties);
    return rankMap.ShowOptions(moreRankFiltrateList, moreRankGrid, moreFiltrateItem, ranks);
  }
  auto& filter = page == Instance ? instanceMap : page == Difficulty ? difficultyMap : rankMap;
  filter.ShowOptions(singleCacheFiltrateList, singleGrid, singleFiltrateItem,
                     page == Instance     ? instances
                     : page == Difficulty ? difficulties
                                          : ranks);
}

void InstanceRankLobbyPanel::OnClickConfigFiltrate() {
  GameUIRoots::Get<LobbyScreen>()->RefreshRoomList();
  Show(comprehensivePanel, false);
}

// A room must pass all three filters. Its floor is turned into a band first: 10 gives (10 - 1) /
// 10 = 0 and 11 gives 1, which fits the labels made in ShowPage.
bool InstanceRankLobbyPanel::Accepts(const CustomRoomProperty& room) const {
  return instanceMap.Accepts(room.Chapter) && difficultyMap.Accepts(room.Difficulty) &&
         rankMap.Accepts(BandOf(room.Rank));
}

// ---- Quick enter

void InstanceRankLobbyPanel::QuickJoinRoom() {
  if (IsModeOpen()) BaseLobbyPanel::QuickJoinRoom();
}
