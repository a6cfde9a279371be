/*
 * Fills the team battle's form of the room settings and sends the result, either as a new room or
 * as a change to the one the player hosts. Refresh settles the nest in the store first, since the
 * pickers and the force limit are filled from there. Centring another difficulty writes to the
 * store again and renews the limit. Refresh locks and fills the rows by isModify, so it has to run
 * after that flag is set.
 */
#include "features/rooms/create/CreateRoomInfoTeamBattle.h"

#include "core/Logger.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_multiplayer_boss.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "engine/physics/Collider.h"
#include "features/guild/GuildData.h"
#include "features/rooms/create/CreateRoomInfoControl.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/session/MultiplayManager.h"
#include "features/versus/team/TeamBattleTexts.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

static constexpr float kLayoutTime = 0.3f;  // s

// What the battle needs. Who hasn't got it himself doesn't shut out his friends.
static int32 PowerToAsk() {
  // With 5000 needed, a host of 6000 asks for 5000, while one of 4999 asks for 0.
  const int32 needed = Store()->SelectMultiplayerNest->player_ce();
  return Store()->FightForce() < needed ? 0 : needed;
}

// An invitation may have led into another nest's room since.
static void ChooseAgain() {
  auto store = Store();
  const auto& chosen = *store->SelectTeamBattleInstInfo;
  const auto type = chosen.instance_type();
  // Set even if the nest fits and the function returns below, because FillInstances chooses its
  // list by the kind.
  store->SetTeamBattleInstanceType(TeamBattleTexts::KindOf(type));
  if (store->SelectMultiplayerNest && store->SelectMultiplayerNest->mode() == type) return;
  // at(0) takes the first difficulty on offer, so the list must not be empty.
  const auto difficulties = DataManager::Instance()->GetMultiplayNestDiffList(type, store->DifficultyMode());
  store->ChangeTeamBattleInstanceInfo(type, difficulties.at(0), chosen.boss_level_id());
}

void CreateRoomInfoTeamBattle::Refresh() {
  Logger::Log(LoggerChannel::UI_CHANNEL, "The room of a team battle is set up");
  auto& c = *Control();
  for (auto& row : {c.monsterLevel, c.getScoreSpeed, c.maxLayer}) Show(row, false);
  // A hosted room keeps its nest; only a new one may need another.
  if (!isModify) ChooseAgain();
  FillDifficulties();
  FillInstances();

  // Has to exist before LoadSetting or OndiffCenter runs, as both write to it.
  fightLimitItem = AddRule("uiFightForceLimit", 0);
  fightLimitItem->ShowMaxLimitRule(false);
  c.tableLimit->Reposition();
  // ChangeRoomSetting sends no name, so the field is locked, and its collider with it.
  if (isModify) {
    c.roomName->SetEnabled(false);
    if (auto touch = c.roomName->Get<BoxCollider>()) touch->SetEnabled(false);
  } else if (Store()->SelectMultiplayerNest) {
    // Only a proposal: if there is a room setting, LoadSetting puts that one's force over it at
    // the end.
    fightLimitItem->Set(PowerToAsk(), 0);
  }

  for (auto& picker : {c.diffSV, c.layerSV}) picker->GetPanel()->clipRegion.z = 295;
  c.SelectBoxGridSv->cellWidth = 145;
  c.SelectBoxGridSv->Reposition();
  PlaceGrids();
  LoadSetting();
}

// An existing setting gives its force limit to a new room too, but its name and password only to a
// change. Without one, the values from Refresh stay.
void CreateRoomInfoTeamBattle::LoadSetting() {
  auto room = MultiplayManager::Instance()->GetRoomSetting();
  if (!room) return;
  fightLimitItem->Set(room->MatchingFightForce, 0);
  if (!isModify) return;
  Control()->roomName->SetValue(room->RoomName);
  Control()->password->SetValue(room->RoomPasswordLock);
}

// ---- Pickers

static std::string GetDiffStr(int32 diff) {
  // Difficulty 3 reads "3" below mode 2, and from there on "60(3)" with the bracketed part
  // coloured.
  const std::string number = std::to_string(diff);
  return Store()->DifficultyMode() < 2 ? number : "60[91b9ff](" + number + ")[-]";
}

void CreateRoomInfoTeamBattle::FillDifficulties() {
  auto& c = *Control();
  auto store = Store();
  const auto type = store->SelectTeamBattleInstInfo->instance_type();
  // The difficulty of a hosted room or a guild instance is shown but can't be chosen.
  const bool isFree = !isModify && type != Proto::CS::GuildInstanceType;
  SetChoice(c.diffSVDrag, isFree);
  Offers offers;
  size_t selected = 0;
  for (int32 difficulty : DataManager::Instance()->GetMultiplayNestDiffList(type, store->DifficultyMode())) {
    // Before the append, offers.size() is the index of the coming entry: with 10, 20, 30 on offer
    // and 20 chosen, selected becomes 1. Without a match the first one is centred.
    if (store->SelectMultiplayerNest && store->SelectMultiplayerNest->difficulty() == difficulty)
      selected = offers.size();
    offers.emplace_back(difficulty, GetUIText("uiShowLevel", {GetDiffStr(difficulty)}));
  }
  // The callback looks the item up when it runs, because Fill makes the items only afterwards. It
  // holds selected by value, since the local is gone by then.
  CenterAfterLayout(
      c.diffCenter, kLayoutTime,
      [this, selected] { return diffItems.empty() ? Handle<CreateRoomDiffItem>() : diffItems[selected]; }, !isFree);
  Fill(diffItems, c.diffGrid, c.diffItem, offers);
}

// The chosen one, which can't be changed here.
void CreateRoomInfoTeamBattle::FillInstances() {
  auto& c = *Control();
  auto store = Store();
  constexpr int32 kFirstOfStory = 500;
  const bool isActivity = store->TeamBattleInstType == TeamBattleInstType::Activity;
  const size_t count = (isActivity ? store->TeamBattleInstList : store->TeamBattleLevelList).size();
  const int32 before = isActivity ? 0 : kFirstOfStory;
  const std::string key = isActivity ? "uiTeamBattleInstanceName" : "uiTeamBattlePoltIntsnace";
  SetChoice(c.layerSVDrag, false);
  Offers offers;
  size_t selected = 0;
  for (size_t i = 0; i < count; i++) {
    const int32 n = static_cast<int32>(i) + 1;
    // Story types count from 501: type 503 is met at n = 3, so selected is 2. Activity types count
    // from 1.
    if (n + before == store->SelectTeamBattleInstInfo->instance_type()) selected = i;
    offers.emplace_back(n, GetUIText(key + std::to_string(n)));
  }
  CenterAfterLayout(
      c.layerCenter, kLayoutTime,
      [this, selected] { return instanceItems.empty() ? Handle<CreateRoomDiffItem>() : instanceItems[selected]; },
      true);
  Fill(instanceItems, c.layerGrid, c.layerItem, offers);
}

void CreateRoomInfoTeamBattle::OndiffCenter(Handle<SceneObject> obj) {
  auto store = Store();
  const int32 difficulty = obj->Get<CreateRoomDiffItem>()->num;
  // Centring the difficulty that already holds must change nothing, or PowerToAsk would overwrite
  // the limit that LoadSetting gave a new room.
  if (store->SelectMultiplayerNest && store->SelectMultiplayerNest->difficulty() == difficulty) return;
  auto chosen = store->SelectTeamBattleInstInfo;
  store->ChangeTeamBattleInstanceInfo(chosen->instance_type(), difficulty, chosen->boss_level_id());
  // Has to follow the change, because PowerToAsk reads the nest that the store holds now. A limit
  // entered for the former difficulty is replaced.
  if (!isModify) fightLimitItem->Set(PowerToAsk(), 0);
}

// ---- The room

void CreateRoomInfoTeamBattle::StartBtnClick(Handle<SceneObject> obj) {
  // A change skips the base's handling of the button, so Click() is called here.
  if (!isModify) return CreateRoomInfo::StartBtnClick(obj);
  Click();
  OnClickCreateRoom(obj);
}
void CreateRoomInfoTeamBattle::OnClickCreateRoom(Handle<SceneObject> obj) {
  isModify ? ChangeRoomSetting() : CreateRoomInfo::OnClickCreateRoom(obj);
}

// Needs a nest and a boss chosen in the store. Of the force limits only the lower one is set.
void CreateRoomInfoTeamBattle::StartGame() {
  auto store = Store();
  CustomRoomProperty room;
  room.RoomName = RoomName();
  room.RoomPasswordLock = Password();
  room.MatchingFightForce = fightLimitItem->Min();
  room.MaxRoomNum = store->SelectMultiplayerNest->player_num();
  room.TeamBattleType = store->SelectTeamBattleInstInfo->instance_type();
  room.Difficulty = store->SelectMultiplayerNest->difficulty();
  room.LevelId = store->SelectMultiplayerBoss->level_id();
  room.GuildId = store->GuildNetInfo()->guildId;
  MultiplayManager::Instance()->TeamBattleStartHostConnect(room);
}

void CreateRoomInfoTeamBattle::ChangeRoomSetting() {
  const std::string password = Password();
  // An unfit password leaves the screen open for another try. The password and the limit are both
  // read before OnClose, as their fields belong to the screen that closes.
  if (!IsFitForInvitations(*Control()->password)) return;
  const int32 limit = fightLimitItem->Min();
  screen->OnClose();
  MultiplayManager::Instance()->TeamBattleChangeHostConnect(password, limit);
}
void CreateRoomInfoTeamBattle::CloseBtn(Handle<SceneObject> obj) {
  CreateRoomInfo::CloseBtn(obj);
  // Only giving up a new room pops the UI; after a change the player is still in his room.
  if (!isModify) MultiplayManager::Instance()->PopUI(true);
}
