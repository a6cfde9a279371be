/*
 * Sets up the room of a trial and leads the player from the button into it. Refresh fills the
 * difficulty picker before the layer picker, because the layers are reckoned from the
 * difficulties. For a new run, centring a difficulty writes it to the store, and the later steps
 * read it there and not from the picker. The click compares strengths, then tests the lock, and
 * ends in StartGame, which closes the screen and sends the room's data on as a message.
 */
#include "features/rooms/create/CreateRoomInfoBossRush.h"

#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_warrior_trial.pb.h"
#include "data/data_warrior_trial_score.pb.h"
#include "engine/physics/Collider.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "features/rooms/create/CreateRoomInfoControl.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

namespace {

constexpr float kLayoutTime = 0.1f;  // s

// A run is new only while it has neither an order nor next doors; with either of them its
// difficulty stays fixed.
bool IsNewCase() {
  auto store = Store();
  return store->TheTrialOfBraveOrderID() == 0 && store->TheTrialOfBraveNextOrderDoors.empty();
}
Ptr<Data::WarriorTrialScore> ScoreOf(int32 difficulty) {
  return DataManager::Instance()->GetWarriorTrialScore(difficulty, Store()->DifficultyMode());
}
bool IsLocked(Ptr<Data::WarriorTrialScore> score) {
  auto& role = *Store()->RoleBaseInfo;
  return DataManager::Instance()->IsTTOBCreatRoom(score, role.level(), role.top_level());
}
// Goes by the difficulty in the store, so OndiffCenter has to write TTOBDiff before it asks.
// Without a row the result is 0.
int32 BattleLevel() {
  auto store = Store();
  auto first = DataManager::Instance()->GetTTOBWarriorDataById(1, store->TTOBDiff, store->DifficultyMode());
  return first ? first->battle_level() : 0;
}

}  // namespace

void CreateRoomInfoBossRush::Refresh() {
  Logger::Log(LoggerChannel::UI_CHANNEL, "The room of a trial is set up");
  auto& c = *Control();
  for (auto& row : {c.monsterLevel, c.getScoreSpeed, c.recommendCombat, c.maxLayer}) Show(row, true);
  FillDifficulties();
  FillLayers();
  PlaceGrids();
}

void CreateRoomInfoBossRush::FillDifficulties() {
  auto& c = *Control();
  auto store = Store();
  SetChoice(c.diffSVDrag, IsNewCase());
  Offers offers;
  const int32 count = DataManager::Instance()->GetTTOBWarriorMaxDiff(store->DifficultyMode());
  for (int32 i = 1; i <= count; i++) {
    auto score = ScoreOf(i);
    offers.emplace_back(
        i, (IsLocked(score) ? kWarningTag : "[FFFFFF]") + GetUIText("uiShowLevel", {TTOBManager::LevelOf(*score)}));
  }
  const bool isFixed = !IsNewCase();
  // Difficulties count from 1, items from 0: with 5 difficulties a stored 3 gives index 2, and a
  // stored 9 is cut to 5 and gives 4. The inner max keeps clamp's upper bound from falling below 1
  // when count is 0.
  const size_t chosen = isFixed ? static_cast<size_t>(std::clamp(store->TTOBDiff, 1, std::max(count, 1)) - 1) : 0;
  // The lambda looks into diffItems when it runs, not here, so it can be handed over before Fill
  // has made the items.
  CenterAfterLayout(
      c.diffCenter, kLayoutTime,
      [this, chosen] { return diffItems.empty() ? Handle<CreateRoomDiffItem>() : diffItems[chosen]; }, isFixed);
  Fill(diffItems, c.diffGrid, c.diffItem, offers);
}

void CreateRoomInfoBossRush::FillLayers() {
  auto& c = *Control();
  auto data = DataManager::Instance();
  SetChoice(c.layerSVDrag, false);
  Offers offers;
  // The number of difficulty items doubles as the highest difficulty, since they are numbered from
  // 1 without gaps. This is why FillDifficulties has to run first.
  const int32 last = data->GetTTOBLastOrder(static_cast<int32>(diffItems.size()));
  for (int32 i = 1; i <= last; i++) offers.emplace_back(i, GetUIText("uiShowLayerNum", {std::to_string(i)}));
  // A run without an order has 0 here and shows layer 1; order 12 of 30 gives index 11 below.
  const int32 order = std::clamp(Store()->TheTrialOfBraveOrderID(), 1, std::max(last, 1));
  CenterAfterLayout(
      c.layerCenter, kLayoutTime,
      [this, order] {
        return layerItems.empty() ? Handle<CreateRoomDiffItem>() : layerItems[static_cast<size_t>(order - 1)];
      },
      true);
  Fill(layerItems, c.layerGrid, c.layerItem, offers);
}

void CreateRoomInfoBossRush::OndiffCenter(Handle<SceneObject> obj) {
  auto& c = *Control();
  auto store = Store();
  const int32 num = obj->Get<CreateRoomDiffItem>()->num;
  // A run that has begun keeps its difficulty, whatever item is centred. The score, the lock and
  // the battle level below all follow the stored value.
  if (IsNewCase()) store->TTOBDiff = num;
  auto score = ScoreOf(store->TTOBDiff);
  if (!score) return Logger::Error(LoggerChannel::UI_CHANNEL, "No trial has the difficulty ", store->TTOBDiff);
  MarkMain(*c.StartGameBtn, !IsLocked(score));  // it would only refuse
  c.lb_monsterLevel->SetText(std::to_string(score->score_base()));
  c.lb_getScoreSpeed->SetText("+" + std::to_string(score->score_time_ratio()) + "%");
  c.lb_maxLayer->SetText(std::to_string(DataManager::Instance()->GetTTOBLastOrder(num)));
  const int32 battleLevel = BattleLevel();
  c.recommendCombatLb->SetText((store->FightForce() < battleLevel ? kWarningTag : "[BFBAB4]") +
                               std::to_string(battleLevel));
}

// ---- Into the trial

void CreateRoomInfoBossRush::OnClickCreateRoom(Handle<SceneObject>) {
  FightLevelTips::EnterOrAsk(DataManager::Instance()->GetHardModeNameWithColor(Store()->DifficultyMode()),
                             Store()->FightForce(), BattleLevel(), On<&CreateRoomInfoBossRush::EnterBossRush>(this));
}

void CreateRoomInfoBossRush::EnterBossRush() {
  auto score = ScoreOf(Store()->TTOBDiff);
  // OndiffCenter only marks the button, so the lock is tested again here. The words depend on
  // whether the first difficulty or a higher one is locked.
  if (score && IsLocked(score))
    return Refuse(score->difficulty_id() > 1 ? "uiTTOB_TipLockedHere" : "uiTTOB_TipSelectDifLock",
                  {TTOBManager::LevelOf(*score)});
  if (Store()->curImageInfo) return StartGame();  // he fights beside a likeness, without a room
  // Names the base's version outright: a plain call would come back to the override above and
  // compare the strengths again.
  CreateRoomInfo::OnClickCreateRoom(nullptr);
}
// With curImageInfo set the answer is false at once, and the base's check isn't run.
bool CreateRoomInfoBossRush::CheckCreateLegitimacy() {
  return !Store()->curImageInfo && CreateRoomInfo::CheckCreateLegitimacy();
}

void CreateRoomInfoBossRush::StartGame() {
  auto store = Store();
  // Gathered before OnClose, so that nothing is asked of the screen once it is closed. An order of
  // 0 goes out as 1.
  const Args room{RoomName(), Password(), store->TTOBDiff, std::max(store->TheTrialOfBraveOrderID(), 1)};
  screen->OnClose();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOB_RoomIn, 0, room);
}
