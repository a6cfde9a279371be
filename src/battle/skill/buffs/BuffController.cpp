/*
 * Brings a fighter's running buffs in line with the list in its unit info, frame by frame. Update
 * starts or raises an item for a listed buff and ends one that is listed without a row; the items
 * then time themselves. An item is kept under its buff's id after it has ended and is used again.
 * SetEntity must come first, as until then Update does nothing.
 */
#include "battle/skill/buffs/BuffController.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Pauses.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/buffs/MechanismBuffItemCtrl.h"
#include "battle/unit/UnitBaseInfo.h"
#include "data/data_buffer.pb.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

void BuffController::Update() {
  if (!entity_) return;
  auto unit = entity_->GetUnitInfo();
  if (auto loads = unit->erEntity(); loads && IsLifeTakenHere() && !AreStatesPaused()) loads->Damping(Time::deltaTime);
  // Repeats in each frame while the system is off; FinishBuffer returns at once for an item that
  // waits.
  if (!IsBuffSystemRunning) return FinishAllBuffers();
  if (unit->IsDie) return Die();
  // By index and with a copied entry, as FinishBuffById leads to ResetBuff on the very unit whose
  // list this is.
  for (size_t i = 0; i < unit->currentbuffs.size(); i++) {
    const auto [id, buff] = unit->currentbuffs.At(i);
    if (buff)
      Run(id, buff);
    else
      FinishBuffById(id);
  }
}

// A higher level takes the place of a lower one; anything else leaves it alone.
void BuffController::Run(int32 buffId, Ptr<Data::Buffer> buff) {
  Handle<BuffItemCtrl>& item = buffCtrls_[buffId];
  if (!item) {
    auto model = entity_->m_EntityGo;
    item = entity_->GetUnitInfo()->CheckBuffIsmechanis(buffId) ? model->Add<MechanismBuffItemCtrl>()
                                                               : model->Add<BuffItemCtrl>();
    item->Init(entity_, this);
  }
  if (!item->IsStartingBuffer() || item->currentBuffer->level() < buff->level()) item->StartBuffer(buff);
}

// A negative duration doesn't run out in UpdateBuff, but can be ended by its number:
// FinishBuff(-2) ends rows of -2 and leaves those of -1.
void BuffController::FinishBuff(int32 endType) {
  for (auto& [id, item] : buffCtrls_)
    if (item && item->IsStartingBuffer() && item->currentBuffer->duration() == endType) item->FinishBuffer();
}
void BuffController::FinishBuffById(int32 buffId) {
  if (auto item = buffCtrls_.Or(buffId)) item->FinishBuffer();
}
void BuffController::FinishAllBuffers() {
  for (auto& [id, item] : buffCtrls_)
    if (item) item->FinishBuffer();
}

void BuffController::FollowModel() {
  for (auto& [id, item] : buffCtrls_)
    if (item) item->FollowModel();
}

// Some die in another way than usual with a harmful one.
void BuffController::Die() {
  // Has to precede FinishAllBuffers, which empties currentBuffer. With several harmful ones the
  // last in the map is kept.
  for (auto& [id, item] : buffCtrls_)
    if (item && item->IsStartingBuffer() && item->currentBuffer->buff_type() == 0)
      entity_->GetUnitInfo()->dieDebuff = item->currentBuffer;
  FinishAllBuffers();
}

void BuffController::ChangeExTime(int32 buffId, const EntryAdd& longer, bool isAdded) {
  auto item = buffCtrls_.Or(buffId);
  if (!item) {
    StartRoutine(SetBuffExTime(buffId, longer, isAdded));
    return;
  }
  // With 500 ms there already, 200 more makes 700 when added and 200 when set.
  if (!isAdded) item->exTime = {};
  item->exTime += longer;
}

// Waits for the buff, which only begins in the next frame, and changes how long it lasts.
Routine BuffController::SetBuffExTime(int32 buffId, EntryAdd longer, bool isAdded) {
  // Tries once more and then drops the change. The values are copied, as the caller's may be gone
  // by then.
  AWAIT(Seconds(0.1f));
  if (buffCtrls_.Or(buffId)) ChangeExTime(buffId, longer, isAdded);
}

void BuffController::RefleshBuffTime(int32 buffId) {
  auto item = buffCtrls_.Or(buffId);
  if (!item) return entity_->GetUnitInfo()->SetBuffValueToNeed(buffId, false);
  item->RefreshBufferTime();
  // The old emissions go because the reset count makes a running buff execute again at its next
  // update.
  item->ClearBuffEmission();
  item->FollowBody();
}
