#pragma once
#include "Forward.h"
#include "battle/entity/EntityBase.h"
#include "battle/unit/UnitBaseInfo.h"

class AnimCtrl;
class EntityAIBase;

// Small facts about fighters that all of the battle's logic asks for.

inline Data::Camp CampOf(const EntityBase& entity) { return entity.GetUnitInfo()->Kyv2NewCamp; }

bool IsFightingMonster(Handle<EntityBase> entity);  // BattleLogicManager.cpp

inline float SqrDistance(const EntityBase& a, const EntityBase& b) { return (a.GetPos() - b.GetPos()).SqrLength(); }

inline int32 HpPercent(UnitBaseInfo& unit) {
  return unit.HpMax() ? static_cast<int32>(int64(unit.Hp()) * 100 / unit.HpMax()) : 0;
}

inline int32 HpShare(UnitBaseInfo& unit, int32 percent) {  // of the maximum
  return static_cast<int32>(int64{unit.HpMax()} * percent / 100);
}

// From the last to the first; what the call takes out of the list on the way is not missed.
template <class Kind, class F>
void EachBackwards(const std::vector<Handle<EntityBase>>& entities, F&& visit) {
  for (size_t i = entities.size(); i-- > 0;)
    if (auto entity = i < entities.size() ? entities[i].As<Kind>() : Handle<Kind>()) visit(entity);
}

// At most so many degrees about its own vertical.
inline void TurnTowards(SceneObject& model, Vector3 direction, float degrees) {
  if (Vector3::Angle(model.Forward(), direction) <= std::abs(degrees))
    model.SetForward(direction);
  else
    model.Rotate({0, Vector3::Cross(model.Forward(), direction).y < 0 ? -degrees : degrees, 0});
}

// In a room only the host takes life; the others hear what is left. Whoever dies in one window alone fights on, unseen.
bool IsLifeTakenHere();  // HitDamage.cpp

// They neither hurt nor aim at each other. One of a duel's fighters is of its boss's camp: it fights both all the same.
bool AreFriends(const UnitBaseInfo& one, const UnitBaseInfo& other);  // HitDamage.cpp

// From the host to whoever plays this hero elsewhere, and back; 0 for all others (AttackWindows.cpp).
float SecondsToPlayer(Handle<EntityBase> entity);
// That is the longest that it may take. By then his dodge, which came in time, could be over here.
constexpr float kUnsure = 0.15f;  // s
bool HasDodged(const EntityBase& defender, bool isEmission);
// From where a foe is to where this attacker's player has seen him.
Vector3 SeenAside(const Handle<EntityBase>& attacker, const EntityBase& defender);

int32 BattleOfLevel(int32 place);  // from 1; 0: the level hasn't so many (BattleStart.cpp)

// The hero hangs in its grip from now on; who has changed his form, leaps or climbs can't be held (EntityBase.cpp).
bool Hold(Handle<EntityBase> holder, EntityPlayerMain& hero);
void LetGo(Handle<EntityBase> holder);  // of whomever it holds

Handle<AnimCtrl> AnimationOf(const Handle<EntityBase>& entity);  // absent for things (FlyingHurtCtrl.cpp)

void FollowLeader(EntityAIBase& ally);  // nobody is left to fight (Allies.cpp)

// What a hit of this row does; in rooms heroes bring rows of their own (AttackWindows.cpp).
Ptr<Data::SkillHurt> HurtOf(const Handle<EntityBase>& attacker, int32 hurtID, int32 skillLevel);

// Its body gives way to a hit of this row (AttackWindows.cpp).
void Flinch(const EntityBase& attacker, Handle<EntityBase> defender, int32 hurtID);
