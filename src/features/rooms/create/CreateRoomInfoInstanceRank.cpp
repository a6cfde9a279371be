/*
 * Lets the player choose a level, a difficulty and a rank, and hosts a ranked room with them. The
 * three choices hang together: the difficulty decides which levels are offered, and level and
 * difficulty decide how many ranks. So whenever one changes, the lists that depend on it are
 * filled again, in that order. The pickers are crossed against their names: the diff picker holds
 * levels, the layer picker difficulties, and the third one ranks.
 */
#include "features/rooms/create/CreateRoomInfoInstanceRank.h"

#include "core/Logger.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_area_shade.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_onhook_level.pb.h"
#include "engine/physics/Collider.h"
#include "features/rooms/create/CreateRoomInfoControl.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

static constexpr float kLayoutTime = 0.1f;  // s

void CreateRoomInfoInstanceRank::Refresh() {
  Logger::Log(LoggerChannel::UI_CHANNEL, "The room of a ranked instance is set up");
  auto& c = *Control();
  for (auto& row : {c.monsterLevel, c.getScoreSpeed, c.maxLayer}) Show(row, false);
  Show(c.password->object->Parent(), false);
  // PlacePickers gives the pickers their own positions, so the grids that hold them are switched
  // off.
  c.SelectBoxGridSv->SetEnabled(false);
  c.SelectGridSv->SetEnabled(false);

  auto store = Store();
  level = store->InstanceRankLevelId();
  rank = store->LevelRank;
  diff = store->MapWorld();
  // A target counts only if both halves are set. The fields are static and outlive this object, so
  // they are put back to 0 as they are read; otherwise the next room would begin with them too.
  if (targetDifficult != 0 && targetInstance != 0) {
    diff = std::exchange(targetDifficult, 0);
    level = std::exchange(targetInstance, 0);
  }

  // These lambdas read diff, level and rank when they run, so they see what the Fill methods below
  // have made of them.
  CenterAfterLayout(c.layerCenter, kLayoutTime, [this]() -> Handle<CreateRoomDiffItem> {
    if (diff > static_cast<int32>(diffItems.size())) diff = 1;
    auto item = diffItems[static_cast<size_t>(diff - 1)];
    // A difficulty without levels keeps its item, only hidden; it can't be centred, so the choice
    // goes back to 1.
    if (item->object->ActiveSelf()) return item;
    diff = 1;
    return nullptr;
  });
  CenterAfterLayout(c.diffCenter, kLayoutTime, [this]() -> Handle<CreateRoomDiffItem> {
    if (levelIdList.empty()) return nullptr;
    auto found = std::ranges::find(levelIdList, level);
    // FillInstances adds to levelIdList and to the offers in the same loop, so a place in one is
    // the place in the other. A level that isn't in the list, such as -1, gives the first item.
    return instanceItems[found == levelIdList.end() ? 0 : static_cast<size_t>(found - levelIdList.begin())];
  });
  CenterAfterLayout(c.layerCenter2, kLayoutTime, [this] { return RankItems[static_cast<size_t>(rank - 1)]; });
  PlacePickers();
  // The order matters: this settles diff, FillInstances reads diff and may set level to -1, and
  // FillRanks reads both.
  FillDifficulties();
  FillInstances();
  FillRanks();
  Show(c.layer2SV, true);
  Show(c.layerSVDrag2, true);
  PlaceGrids();
}

void CreateRoomInfoInstanceRank::PlacePickers() {
  auto& c = *Control();
  // The numbers are x of the picker, x of its drag area, then their widths; only the third pair
  // differs in x, 150 against 163.
  PlacePicker(c.diffSV, c.diffSVDrag, -108, -108, 196, 198);
  PlacePicker(c.layerSV, c.layerSVDrag, 52, 52, 135, 156);
  PlacePicker(c.layer2SV, c.layerSVDrag2, 150, 163, 107, 109);
  c.worldDiff->object->localPosition.x = -110;
  c.svBg->SetWidth(1150);
}

// ---- What is offered

// Won levels whose floors can be climbed in that world.
static Rows<Data::Instance> LevelsWithFloors(int32 difficulty) {
  // The row of rank 1 serves as the test for floors. That row and the win must both belong to the
  // same difficulty.
  auto data = DataManager::Instance();
  Rows<Data::Instance> levels;
  for (auto& chapter : data->GetChapterMapDataList())
    for (auto& row : data->GetInstanceChapterByChapterIdDiff(chapter->chapter_id(), difficulty))
      if (data->GetInstRankByIdByDiffByRank(row->id(), difficulty, 1) && Store()->IsInstancePass(row->id(), difficulty))
        levels.push_back(row);
  return levels;
}

// Offers those of the three difficulties that the role has reached.
void CreateRoomInfoInstanceRank::FillDifficulties() {
  auto store = Store();
  constexpr int32 kHero = 2;
  const bool hasReachedHero =
      std::ranges::any_of(DataManager::Instance()->GetChapterHookDatasByDiff(kHero),
                          [&](auto& row) { return store->IsChapterUnlock(kHero, row->chapter()); });
  // One unlocked chapter in kHero opens the second and the third difficulty together, so there are
  // 3 offers or 1.
  const int32 most = hasReachedHero ? 3 : 1;
  Offers offers;
  for (int32 k = 1; k <= most; k++) offers.emplace_back(k, GetUIText("LevelWorldPrefix" + std::to_string(k)));
  SetChoice(Control()->layerSVDrag, true);
  Fill(diffItems, Control()->layerGrid, Control()->diffItem, offers);

  int32 shown = 0;
  for (auto& item : diffItems) {
    // Items are hidden, not taken out, so that difficulty k stays at index k - 1.
    const bool hasLevels = !LevelsWithFloors(item->num).empty();
    Show(item, hasLevels);
    if (hasLevels) shown++;
  }
  if (diff < 1 || diff > shown) diff = 1;
}

void CreateRoomInfoInstanceRank::FillInstances() {
  levelIdList.clear();
  Offers offers;
  for (auto& row : LevelsWithFloors(diff)) {
    levelIdList.push_back(row->id());
    offers.emplace_back(row->id(), GetUIText(row->lv_name()));
  }
  // A level that the new difficulty doesn't offer is dropped. It stays -1 until OndiffCenter
  // reports an item, and OnClickCreateRoom refuses it until then.
  if (!Has(levelIdList, level)) level = -1;
  Fill(instanceItems, Control()->diffGrid, Control()->diffItem, offers);
}

void CreateRoomInfoInstanceRank::FillRanks() {
  // One rank above the highest passed is offered: 4 passed gives 5. If 20 is the last with a row
  // and has been passed, 21 isn't found and most goes back to 20. At least one rank is left, so
  // the index rank - 1 has an item to point at.
  int32 most = std::clamp(Store()->GetInstanceRankPassProcess(level, diff) + 1, 1, 100);
  const bool isThere = static_cast<bool>(DataManager::Instance()->GetInstRankByIdByDiffByRank(level, diff, most));
  if (!isThere && most > 1) most--;  // the last one has been passed
  Offers offers;
  for (int32 k = 1; k <= most; k++) offers.emplace_back(k, GetUIText("uiEC_Level", {std::to_string(k)}));
  if (rank < 1 || rank > most) rank = 1;
  Fill(RankItems, Control()->layerGrid2, Control()->diffItem, offers);
}

// ---- What is chosen

void CreateRoomInfoInstanceRank::OndiffCenter(Handle<SceneObject> obj) {
  const int32 num = obj->Get<CreateRoomDiffItem>()->num;
  // The same level centred again changes nothing, so the ranks aren't built anew.
  if (num == level) return;
  level = num;
  FillRanks();
}
void CreateRoomInfoInstanceRank::OnLayerCenter(Handle<SceneObject> obj) {
  const int32 num = obj->Get<CreateRoomDiffItem>()->num;
  if (num == diff) return;
  diff = num;
  // Levels before ranks, since FillInstances may drop the level that FillRanks goes by.
  FillInstances();
  FillRanks();
}
void CreateRoomInfoInstanceRank::OnLayer2Center(Handle<SceneObject> obj) { rank = obj->Get<CreateRoomDiffItem>()->num; }

// ---- The room

void CreateRoomInfoInstanceRank::OnClickCreateRoom(Handle<SceneObject> obj) {
  if (level < 0) return Refuse("uiNoRankedLevel");
  CreateRoomInfo::OnClickCreateRoom(obj);
}
void CreateRoomInfoInstanceRank::StartGame() {
  CustomRoomProperty room;
  room.RoomName = RoomName();
  room.RoomPasswordLock = Password();
  room.MaxRoomNum = 2;
  // Written out and not taken from mode, because the screen also falls back on this class for
  // modes that it doesn't list.
  room.BattleMode = static_cast<int32>(MultiplayerType::InstanceRank);
  room.LevelId = level;
  room.Difficulty = diff;
  room.Rank = rank;
  MultiplayManager::Instance()->InstanceRankStartHostConnect(room);
}
void CreateRoomInfoInstanceRank::CloseBtn(Handle<SceneObject> obj) {
  CreateRoomInfo::CloseBtn(obj);
  MultiplayManager::Instance()->PopUI(true);
}
