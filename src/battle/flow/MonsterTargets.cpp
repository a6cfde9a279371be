// Whom monsters go for, and which of them keep their distance.
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/SpawnAreas.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// The model is gone before the entity is.
Vector3 ModelPos(const EntityBase& entity) { return entity.m_EntityGo->Position(); }

bool IsPlayer(Handle<EntityBase> entity) { return static_cast<bool>(entity.As<EntityPlayerBase>()); }

}  // namespace

// Builds the table of threats from scratch and picks a first target. The nearest hero beats any
// monster and ends the search, so entities behind him in battleEntities get no entry. Without him
// the nearest entity of another camp is taken. Allies in a fight never pick a player; with no foe
// left they follow their leader.
void BattleLogicManager::SelectPlayer(Handle<EntityAIBase> monster) {
  if (!monster) return Console::Error("There is no monster to look for a target");
  if (monster->IsMirror()) return;
  const auto camp = CampOf(*monster);
  const bool isAllyInFight = camp == Data::Camp::CampFRIENDLY && monster->IsFight();
  monster->attractionPlayers.clear();
  const Handle<EntityBase> hero = Heroes::Nearest(*monster);
  Handle<EntityBase> target;
  // Also the limit of the search: an entity at this distance or beyond is entered in the table but
  // not chosen.
  float best = 1'000'000;
  for (auto& entity : battleEntities) {
    const bool isPlayer = IsPlayer(entity);
    if (!isPlayer && (CampOf(*entity) == camp || CampOf(*entity) == Data::Camp::CampNONE)) continue;
    // ModelPos reads the model without a check, so entities that have lost theirs must be skipped
    // before any distance is measured. The monster itself needs its model, too.
    if (!entity->m_EntityGo) continue;
    ThreatValue& threat = monster->attractionPlayers[entity];
    threat.isPlayer = isPlayer;
    if (isPlayer) {
      if (isAllyInFight || entity != hero) continue;
      threat.IsTarget = true;
      target = entity;
      break;
    }
    const float distance = Vector3::Distance(ModelPos(*monster), ModelPos(*entity));
    if (distance >= best) continue;
    best = distance;
    threat.IsTarget = true;
    target = entity;
  }
  if (isAllyInFight && !target) return FollowLeader(*monster);  // a battle may end later than its last foe
  monster->SetCurrentAttractionPlayer(target);
}

// The greatest threat; among equals a player, then the nearest.
void BattleLogicManager::SetTarget(Handle<EntityAIBase> monster) {
  // Unlike SelectPlayer, this keeps the threat gathered so far. Suppose a monster with threat 0
  // stands at a squared distance of 100. Another with 0 at 64 replaces it, a player with 0
  // replaces both even at 400, and a threat of 3 beats them all. A negative threat is never
  // chosen.
  const UnitBaseInfo& unit = *monster->GetUnitInfo();
  // Fallen heroes are passed over while another still stands. Once all have fallen they count
  // again, so the monster can keep a target.
  const bool isOver = Heroes::HaveAllFallen();
  Handle<EntityBase> target;
  float most = 0;
  auto distanceTo = [&](const EntityBase& entity) { return (ModelPos(*monster) - ModelPos(entity)).SqrLength(); };
  for (auto& entity : battleEntities) {
    const bool isFriend = AreFriends(*entity->GetUnitInfo(), unit);
    if (isFriend || !entity->m_EntityGo || (!isOver && Heroes::IsFallen(entity))) continue;
    // Only a new entry needs isPlayer; one that is already there keeps its values.
    if (monster->attractionPlayers.Add(entity, {})) monster->attractionPlayers.at(entity).isPlayer = IsPlayer(entity);
    ThreatValue& threat = monster->attractionPlayers.at(entity);
    threat.IsTarget = false;
    if (threat.Threat() > most) {
      most = threat.Threat();
      threat.IsTarget = true;
      target = entity;
    } else if (threat.Threat() == most) {
      const bool isPlayer = IsPlayer(entity);
      if (!target || (isPlayer && !IsPlayer(target))) {
        target = entity;
      } else if (isPlayer == IsPlayer(target) && distanceTo(*entity) < distanceTo(*target)) {
        threat.IsTarget = true;
        target = entity;
      }
    }
  }
  monster->SetCurrentAttractionPlayer(target);
}

// Type 1 forgets this player alone, type 2 everybody, and any other value changes nothing. The
// monster's current target isn't touched.
void BattleLogicManager::ClearSelectPlayer(Handle<EntityPlayerBase> player, int32 type) {
  EachBackwards<EntityAIBase>(battleEntities, [&](auto monster) {
    if (type == 1) monster->attractionPlayers.erase(player);
    if (type == 2) monster->attractionPlayers.clear();
  });
}

// A hero who takes no part in this battle is nobody's nearest.
Handle<EntityPlayerBase> BattleLogicManager::GetNearestPlayer(Handle<EntityBase> monster) const {
  // Only the nearest hero of all is tested. If he isn't in the battle the result is null, not the
  // next nearest.
  const auto nearest = Heroes::Nearest(*monster);
  return Has(battleEntities, Handle<EntityBase>(nearest)) ? nearest : nullptr;
}

// ---- Waking allies

void BattleLogicManager::WakeAlly(Handle<EntityBase> ally) {
  // An ally who isn't fighting may have a player as his target, as SelectPlayer gives him the
  // nearest hero. SetTarget then replaces him by a foe; a target that is no player is kept.
  ally->SendEvent(StateEventType::FSM_EVENT_ATTACK);
  auto monster = ally.As<EnitiyMonsterBase>();
  if (monster && IsPlayer(monster->CurrentAttractionPlayer())) SetTarget(monster);
}

// Wakes the ally if a fighting monster of another camp is within r, the border included: for r =
// 10 the squared distance may be up to 100. The square is worked out in int32, so r must not
// exceed 46340.
bool BattleLogicManager::SendFriendAttackEvent(Handle<EntityBase> entity, int32 r) {
  const bool isNear = std::any_of(battleEntities.begin(), battleEntities.end(), [&](auto& other) {
    return CampOf(*other) != Data::Camp::CampFRIENDLY && IsFightingMonster(other) &&
           SqrDistance(*entity, *other) <= static_cast<float>(r * r);
  });
  if (isNear) WakeAlly(entity);
  return isNear;
}

// A monster whose property row can't be found matches no type.
bool BattleLogicManager::CheckBattleEnemy(int32 type) const {
  return std::any_of(enimyEntities.begin(), enimyEntities.end(), [&](auto& entity) {
    if (!entity->m_EntityGo || !IsFightingMonster(entity) || entity->GetUnitInfo()->IsDie) return false;
    auto row = DataManager::Instance()->GetMonsterProperty(entity->GetUnitInfo()->property_id);
    return row && row->monster_type() == type;
  });
}

void BattleLogicManager::CheckBattelEnemy(int32 refreshID) {
  if (refreshID == 101 && Store()->LevelDif() == 1 && Store()->InstEnterId() == 1012)
    QevCollectClient::UpdateGuideStep(GuideStepCollect::Guide_FirstAmbush);
  const SpawnAreas areas(refreshID);
  if (areas.IsEmpty()) return;
  if (std::none_of(enimyEntities.begin(), enimyEntities.end(),
                   [](auto& entity) { return entity->m_EntityGo && IsFightingMonster(entity); }))
    return;

  for (auto& entity : friendlyEntities) {
    auto monster = entity.As<EntityMonsterNormal>();
    if (!monster || !monster->m_EntityGo || !areas.Hold(monster->m_EntityGo->Position())) continue;
    // The state is asked when the timer fires, not now, as the ally may have changed it by then.
    auto wake = [this, monster] {
      if (monster->GetFightState() == 1) WakeAlly(monster);
    };
    TimerBehaviour::Instance()->StartTimer(0.2f, 0.1f, 1, Action<>(monster, wake), nullptr, true, "TimerBehavior");
  }
  // Reached only if the areas exist and at least one enemy is fighting. In a shared fight with
  // IsUseAI the routine isn't started.
  if (!AppGlobal::isInPvp || !MultiplayManager::Instance()->IsUseAI)
    BattleSceneManager::Instance()->StartRoutine(BattleSceneManager::Instance()->CheckFriendEntryPos());
}

// ---- Crowds

// Each hero has a crowd of his own.
void BattleLogicManager::UpdateFarFromPlayerMonsterList() {
  // Lists the monsters that are too many around their hero. With a permitted count of 3 and
  // monsters at 1, 2, 4, 6 and 9, those at 6 and 9 are listed. Monsters outside the radius aren't,
  // however many there are. Without a main player or entities the previous list stays.
  if (!AppGlobal::m_MainPlayer || battleEntities.empty()) return;
  const auto scene = BattleSceneManager::Instance();
  farFromPlayerList_.clear();
  Heroes::EachStanding([&](auto& hero) {
    near_.clear();
    EachBackwards<EnitiyMonsterBase>(battleEntities, [&](auto monster) {
      const float distance = Vector3::Distance(monster->GetPos(), hero->GetPos());
      if (distance < scene->mfRadiusBtwPlayerAndMonster && Heroes::Nearest(*monster) == hero)
        near_.emplace_back(distance, monster->monsterInfo->FightObjId);
    });
    // At equal distances the lower FightObjId comes first, so the choice doesn't depend on the
    // order of battleEntities.
    std::sort(near_.begin(), near_.end());
    for (size_t i = 0; i < near_.size(); i++)
      if (static_cast<float>(i + 1) > scene->mnRadiusBtwPlayerAndMonsterCount)
        farFromPlayerList_.push_back(near_[i].second);
  });
}

// The answer is as old as the last update of the list, and uid must be a FightObjId.
bool BattleLogicManager::InFarFromPlayerScope(uint64 uid) const { return Has(farFromPlayerList_, uid); }
