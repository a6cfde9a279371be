/*
 * Carries one buff on a fighter from start to end, and shows it. StartBuffer sets the row, the
 * clock and the look; UpdateBuff executes the row at once and then at its interval, and
 * FinishBuffer undoes it when the time is over. The rest hangs on currentBuffer: Undo, the
 * effects' callbacks and TakeOffLook read it, so the moment at which it changes matters.
 */
#include "battle/skill/buffs/BuffItemCtrl.h"

#include <cmath>

#include "battle/action/emissions/XoqEmission.h"
#include "battle/action/emissions/XoqEmissionGroup.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/Pauses.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/Logger.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_materialCfg.pb.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Time.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "player/ActorCtrl.h"

namespace {

// Role monsters count as having no body here, so PlaceForBuff treats them like heroes.
Handle<EntityMonsterNormal> MonsterWithBody(Handle<EntityBase> entity) {
  auto monster = entity.As<EntityMonsterNormal>();
  return monster && !monster->isRoleMonster ? monster : nullptr;
}

// Particles that fit a monster's size.
float ParticleScale(const EntityBase& monster) {
  float height = 2;
  for (auto& part : monster.m_EntityGo->GetAllBelow<Renderer>())
    height = std::max(height, 2 * part->WorldBounds().extents.y);
  // The base height of 2 keeps the scale at 1 or more: a height of 4 gives 2, 16 gives 4, and 8 is
  // the cap.
  return std::min(8.0f, std::log2(height));
}
void ScaleParticles(SceneObject& effect, float scale) {
  for (auto* part : effect.Children())
    if (part->Get<ParticleSystem>()) part->localScale = Vector3::one * scale;
}

}  // namespace

void BuffItemCtrl::Init(Handle<EntityBase> entity, Handle<BuffController> controller) {
  _entity = entity;
  bufController = controller;
}

void BuffItemCtrl::StartBuffer(Ptr<Data::Buffer> buf) {
  if (!buf) return FinishBuffer();
  // The old row must be undone while currentBuffer still holds it, as Undo reads its kinds from
  // there.
  if (currentBuffer) {
    FinishEffects();
    Undo();
  }
  const auto before = std::exchange(currentBuffer, buf);
  RefreshBufferTime();
  PlayEffects();
  if (auto monster = _entity.As<EnitiyMonsterBase>())
    monster->ChangeMaterial(*buf);
  else if (auto hero = _entity.As<EntityPlayerMain>())
    hero->ChangeMaterial(*buf);
  // Comes after the change of currentBuffer, so that a new level with the same material keeps its
  // look.
  if (before) TakeOffLook(*before);
  Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "-----StartBuffer----- id is ", buf->id(), " level = ", buf->level());
}

void BuffItemCtrl::UpdateBuff() {
  if (!currentBuffer || !bufController || !_entity || !bufController->IsBuffSystemRunning) return;
  if (_entity->GetUnitInfo()->IsDie || AreStatesPaused()) return;
  const auto& buff = *currentBuffer;
  if (_excuteTimes == 0) Execute();
  // Execute may have ended the buff itself. A row with a negative duration executes once and
  // leaves before the clock.
  if (!currentBuffer || buff.duration() < 0) return;  // without end

  _currentDuration += Time::deltaTime;
  // In ms: 5000 with a share of 0.2 and 500 on top gives 6500, so the buff lasts 6.5 s.
  const float limit = (1 + exTime.percentAdd) * static_cast<float>(buff.duration()) + static_cast<float>(exTime.fixAdd);
  if (_currentDuration > limit / 1000) {
    FinishBuffer();
    _currentDuration = 0;
  } else if (_excuteTimes < buff.count() &&
             _currentDuration >= static_cast<float>(buff.interval()) / 1000 * static_cast<float>(_excuteTimes)) {
    // Due at the interval times the executions so far: with 1000 ms and a count of 3 at 0, 1 and 2
    // s, unless the end comes first.
    Execute();
  }
}

void BuffItemCtrl::FinishBuffer() {
  if (!currentBuffer) return;
  FinishEffects();
  Undo();
  // Emptied before ResetBuff and TakeOffLook: a call that leads back here returns at once, and
  // this item no longer counts as a wearer of the material.
  const auto ended = std::exchange(currentBuffer, nullptr);
  _entity->GetUnitInfo()->ResetBuff(ended->id());
  TakeOffLook(*ended);
}

// Another buff may give the same.
void BuffItemCtrl::TakeOffLook(const Data::Buffer& ended) const {
  for (auto& [id, other] : bufController->Items())
    if (other && other->currentBuffer && other->currentBuffer->material_id() == ended.material_id()) return;
  if (auto monster = _entity.As<EnitiyMonsterBase>())
    monster->ResetMaterial(ended);
  else if (auto hero = _entity.As<EntityPlayerMain>())
    hero->m_ActorCtrl->materialChangeCtrl->ResetMaterial(ended.material_id());
}

void BuffItemCtrl::RefreshBufferTime() {
  _currentDuration = 0;
  _excuteTimes = 0;
}

void BuffItemCtrl::ClearBuffEmission() {
  // Both lists are taken out before anything is destroyed, so whatever reacts to that finds them
  // empty and not in the middle of a loop.
  for (auto& group : std::exchange(_buffemission, {})) {
    if (!group) continue;
    for (auto& emission : std::exchange(group->emissionList, {}))
      if (emission) Destroy(emission->object);
  }
}

// ---- What is seen of it

void BuffItemCtrl::PlayEffects() {
  if (currentBuffer->magic_type() != 0) return;  // the gauges of elements show those
  const auto effects = Split(currentBuffer->effect_id(), ','), points = Split(currentBuffer->parent_vp(), ',');
  Handle<SceneObject> place;
  Vector3 offset;
  for (size_t i = 0; i < effects.size(); i++) {
    const int32 effect = Ex::ParseInt(effects[i]);
    if (effect < 1) continue;
    // With effects "7,8" and points "head" the second one goes by "emissionlock1".
    const std::string point = i < points.size() && !points[i].empty() ? points[i] : "emissionlock1";
    if (!place) place = PlaceForBuff(_entity, point, offset);
    EffectManager::Instance()->PlayEffectTransform(
        place, effect, offset, -1, true,
        Action<Handle<EffectPrefabCtrl>>(this, [this, point, buff = currentBuffer](Handle<EffectPrefabCtrl> played) {
          // The effect may arrive after the buff has ended or changed; FinishEffects has then
          // already been through and would miss it.
          if (currentBuffer == buff)
            OnEffect(played, point);
          else
            played->finishEffect();
        }));
  }
}

// Writes offset just for a monster with a place of its own; otherwise the caller's value stands. A
// point that the figure lacks is asked of the owner's virtual points.
Handle<SceneObject> PlaceForBuff(Handle<EntityBase> owner, const std::string& point, Vector3& offset) {
  if (auto monster = MonsterWithBody(owner); monster && monster->buffEffectPos) {
    offset = monster->delPos;
    return monster->buffEffectPos;
  }
  auto node = CommonUtil::FindTransform(owner->m_EntityGo, point, true);
  return node ? node : owner->GetVirtualPoint(point);
}

void BuffItemCtrl::OnEffect(Handle<EffectPrefabCtrl> effect, const std::string& point) {
  auto monster = _entity.As<EntityMonsterNormal>();
  effect->object->localScale = Vector3::one * (monster ? monster->effsize : 1);
  if (monster) ScaleParticles(*effect->object, ParticleScale(*monster));
  effect->slotVP = point;
  _effectCtrl.push_back(effect);
  PlayMaterialCue();
}

// Can read currentBuffer unchecked, as OnEffect runs while its buff is still the current one.
void BuffItemCtrl::PlayMaterialCue() const {
  auto row = DataManager::Instance()->GetMaterial(currentBuffer->material_id());
  auto materials = bufController->Get<MaterialChangeCtrl>();
  if (!row || !materials) return;
  if (row->path().find("BuffSkyThunder") != std::string::npos)
    materials->FlashLighting();
  else if (row->path().find("BuffIce") != std::string::npos)
    materials->IceProgress();
}

void BuffItemCtrl::FinishEffects() {
  for (auto& effect : std::exchange(_effectCtrl, {}))
    if (effect) effect->finishEffect();
}

void BuffItemCtrl::FollowModel() {
  for (auto& effect : _effectCtrl)
    if (effect) effect->object->SetParent(_entity->GetVirtualPoint(effect->slotVP), false);
}

// What a monster was last hit at.
void BuffItemCtrl::FollowBody() {
  auto monster = MonsterWithBody(_entity);
  if (!currentBuffer || !monster || !monster->buffEffectPos) return;
  const float scale = ParticleScale(*monster);
  for (auto& effect : _effectCtrl) {
    if (!effect) continue;
    effect->object->SetParent(monster->buffEffectPos);
    // Relative to the new parent, so it comes after SetParent.
    effect->object->localPosition = monster->delPos;
    effect->object->localScale = Vector3::one * scale;
    ScaleParticles(*effect->object, scale);
  }
}
