/*
 * Turns buttons and keys into monsters for practice. Both ways lead to OnClickCallMonster, which
 * clears the room, picks the counter of the kind and passes its value to CallMonster. That one
 * looks up the rows of the kind and creates the foe whose turn it is.
 */
#include "features/chapters/TrialRoomPanel.h"

#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_trial_room.pb.h"
#include "engine/input/Input.h"
#include "ui/SmallWords.h"

// Update adds 1 to 3 to this code, so the four keys are 282 to 285.
static constexpr int32 kF1 = 282;  // the others follow

void TrialRoomPanel::Start() {
  BindClick(btnCallMonster1, On<&TrialRoomPanel::OnClickCallMonster1>(this));
  BindClick(btnCallMonster2, On<&TrialRoomPanel::OnClickCallMonster2>(this));
  BindClick(btnCallMonster3, On<&TrialRoomPanel::OnClickCallMonster3>(this));
  BindClick(btnClear, On<&TrialRoomPanel::OnClickClear>(this));
}

void TrialRoomPanel::Update() {
  if (IsBattlePaused()) return;  // by a page above it
  if (Input::GetKeyDown(kF1)) OnClickCallMonster1(nullptr);
  if (Input::GetKeyDown(kF1 + 1)) OnClickCallMonster2(nullptr);
  if (Input::GetKeyDown(kF1 + 2)) OnClickCallMonster3(nullptr);
  if (Input::GetKeyDown(kF1 + 3)) OnClickClear(nullptr);
}

void TrialRoomPanel::OnClickCallMonster(TrialRoomMonsterType kind) {
  OnClickClear(nullptr);
  // A reference, so that the increment below reaches the member. Kinds other than the two tested
  // share index1.
  int32& count = kind == TrialRoomMonsterType::Orchin         ? index3
                 : kind == TrialRoomMonsterType::InfernalMobs ? index2
                                                              : index1;
  // The old value is passed on, so the first call of a kind uses row 0.
  CallMonster(kind, count++);
}

void TrialRoomPanel::CallMonster(TrialRoomMonsterType kind, int32 count) {
  Console::Error("The trial room calls monster " + std::to_string(count) + " of the kind " +
                 std::to_string(static_cast<int32>(kind)));
  const auto rows = DataManager::Instance()->GetTrialroomInfoByType(static_cast<int32>(kind));
  if (rows.empty()) return;
  // Goes round the rows: with three of them, count 4 gives row 1. A negative count becomes 0, as
  // the cast would make it huge.
  const auto place = static_cast<size_t>(std::max(count, 0)) % rows.size();
  BattleSceneManager::Instance()->CreateTrialRoomFoe(rows[place]->monsterid());
}

void TrialRoomPanel::OnClickClear(Handle<SceneObject>) { BattleLogicManager::Instance()->AllDie(); }

void TrialRoomPanel::Fields(FieldList& f) {
  f("btnCallMonster1", btnCallMonster1)("btnCallMonster2", btnCallMonster2)("btnCallMonster3", btnCallMonster3);
  f("btnClear", btnClear);
}
