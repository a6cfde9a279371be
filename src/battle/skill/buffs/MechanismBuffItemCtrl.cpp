/*
 * Runs a monster buff that lasts until its shield is used up or the countering element takes hold,
 * and mirrors it on the monster's health bar. StartBuffer fetches the table row that the later
 * steps read and adds the attached buffs. UpdateBuff moves the gauge and tests for the break.
 * FinishBuffer takes the attached buffs off and may set a timer that brings on the next buff.
 */
#include "battle/skill/buffs/MechanismBuffItemCtrl.h"

#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Pauses.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/ElementResist.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_monster_mechanism_buff.pb.h"
#include "engine/scene/SceneObject.h"
#include "ui/bars/MechanismBuffView.h"
#include "ui/bars/MonsterHpBarUI.h"

// Other buffs that come and go with it: "id,value;id,value".
void MechanismBuffItemCtrl::ForAttached(void (*step)(UnitBaseInfo& unit, int32 buff, int32 value)) {
  for (auto& entry : Split(monsterMechanismBuff->buff_attach(), ';')) {
    const auto parts = Split(entry, ',');
    // An entry without both fields is skipped: "7,2;9" calls step once, with 7 and 2.
    if (parts.size() >= 2) step(*_entity->GetUnitInfo(), Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]));
  }
}

void MechanismBuffItemCtrl::StartBuffer(Ptr<Data::Buffer> buf) {
  BuffItemCtrl::StartBuffer(buf);
  // The base class may leave no current buffer; then no row is fetched and nothing is attached.
  if (!currentBuffer) return;
  monsterMechanismBuff = DataManager::Instance()->GetMechanismBufferByID(buf->id());
  isShield = buf->hurt_type() == "33";
  auto monster = _entity.As<EntityMonsterNormal>();
  // The view is made once and kept, so a later start only calls Begin on it.
  if (!uiEffect && monster && monster->m_ActorCtrl->HPBar) {
    uiEffect = monster->m_ActorCtrl->HPBar->AddMechanismBuffViewBar(monster, this, buf->magic_type());
    // The gauge of a shield shows shield points instead of seconds, so the duration is no maximum
    // for it.
    if (!isShield) SetMaxValue(static_cast<float>(buf->duration() / 1000));
  }
  if (uiEffect) uiEffect->Begin();
  ForAttached([](UnitBaseInfo& unit, int32 buff, int32 value) { unit.AddBuffValue(buff, value, false); });
}

void MechanismBuffItemCtrl::SetMaxValue(float value) {
  if (uiEffect) uiEffect->SetMaxValue(value);
}

// A shield is used up; anything else yields to the other element.
bool MechanismBuffItemCtrl::IsBroken() const {
  auto unit = _entity->GetUnitInfo();
  if (isShield) return unit->ShieldHp <= 0;
  const auto counter = static_cast<ELEMENT_RESIST_TYPE>(monsterMechanismBuff->counter_bufftype());
  return unit->IsInElementResistStatus(counter, ELEMENT_RESIST_STATUS::EXCEPT);
}

void MechanismBuffItemCtrl::UpdateBuff() {
  BuffItemCtrl::UpdateBuff();
  if (!currentBuffer || AreStatesPaused()) return;  // it may not even have begun
  if (uiEffect)
    uiEffect->SetCurValue(isShield ? static_cast<float>(_entity->GetUnitInfo()->ShieldHp) : _currentDuration);
  if (!IsBroken()) return;
  // The attached buffs are taken off before the event goes out.
  FinishBuffer();
  _currentDuration = 0;
  if (_entity.As<EnitiyMonsterBase>()) _entity->SendEvent(StateEventType::FSM_EVENT_MECHANSMBUFF_BREAK, {1});
}

void MechanismBuffItemCtrl::FinishBuffer() {
  if (!currentBuffer) return;
  BuffItemCtrl::FinishBuffer();
  effCount++;
  // The division drops part seconds: 2500 gives 2.
  const int32 id = monsterMechanismBuff->monster_buffid(), seconds = monsterMechanismBuff->monster_buff_cd() / 1000;
  // With a count of 2, the first end leaves 1 and sets the timer, the second leaves 0 and does
  // not. A count of 0 gives -1 at the first end and moves away from 0, so the buff keeps
  // returning.
  const int32 left = monsterMechanismBuff->buff_effectcount() - effCount;
  if (left != 0 && (!isShield || IsLifeTakenHere()))  // guests hear of the next one
    TimerBehaviour::After(static_cast<float>(seconds),
                          Action<>(this,
                                   [this, id] {
                                     // The monster may have died or gone during the wait, so both
                                     // are looked up afresh.
                                     auto unit = _entity ? _entity->GetUnitInfo() : nullptr;
                                     if (!unit || unit->IsDie) return;
                                     unit->SetBuffIsmechanisValue(id, 0);
                                     unit->SetBuffValueToNeed(id, true);
                                   }),
                          true, std::to_string(id) + "_InCD");
  if (uiEffect) uiEffect->Recover(static_cast<float>(seconds), left);
  // Takes off the same values that StartBuffer added, read from the same row.
  ForAttached([](UnitBaseInfo& unit, int32 buff, int32 value) { unit.ReduceBuffValue(buff, value); });
}
