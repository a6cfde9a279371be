/*
 * Keeps the list of entities in the active scene and works on it: entities enter and leave, are
 * looked up, shown or hidden, given shadows and touched. The list holds handles that can become
 * empty, so walks test each one before using it. Ownership lies apart from the list, with an
 * EntityKeeper that destroys its entities along with the scene. Display switches are stored first
 * and then applied, since ShowEntity and ShadowType work out the result from the stored values.
 */
#include "app/GameWorld.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/action/emissions/XoqEmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/common/Renderers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/EventCamera.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/EffectManager.h"
#include "player/FreezeFrameContronal.h"
#include "ui/bars/PlayerProfile.h"

// Walks by index and reads the size anew at each step, because visit may change the list and
// iterators would not survive that. An entity appended meanwhile is visited too. One erased at or
// before the current place makes the walk miss its successor: in A, B, C, if A goes during its own
// visit, B moves to 0 and C is next.
template <class F>
void GameWorld::Each(F&& visit) const {
  for (size_t i = 0; i < m_EntityList.size(); i++)
    if (EntityBase* entity = m_EntityList[i].Get()) visit(*entity);
}

// The settings say what to hide and the switches what to show, hence the negations. Entities
// already in the list are not redrawn here.
void GameWorld::Init() {
  auto setting = AppGlobal::GameSetting();
  IsShowPlayerBody = !setting->GetSettingBool(GameSystemSetting::HidePlayer);
  PlayerProfile::SetGlobalShowSwitch(!setting->GetSettingBool(GameSystemSetting::HidePlayerInfo));
  IsShowEquipEffect = !setting->GetSettingBool(GameSystemSetting::HidePlayerEFX);
}

void GameWorld::AddEntity(Handle<EntityBase> entity) {
  m_EntityList.push_back(entity);
  entity->OnEnterWorld();
  // Only a newcomer to the city while something is hidden needs this; ShowEntity then decides
  // whether this one is affected.
  if (GameAppStateManager::IsIn(GameAppState::MainCity) && !(IsShowEntites && IsShowPlayerBody)) ShowEntity(*entity);
}

// Death and OnLeaveWorld happen while the entity is still listed. Its place is looked up only
// afterwards, as an iterator taken earlier would not survive a change of the list by those calls.
// An entity that is not listed still goes through both.
void GameWorld::RemoveEntity(Handle<EntityBase> entity) {
  if (!entity->GetUnitInfo()->IsDie) {
    if (auto monster = entity.As<EntityMonsterNormal>())
      monster->logicDie();
    else if (auto object = entity.As<EntitySceneObj>())
      object->DirectDie();
  }
  entity->OnLeaveWorld();
  auto found = std::find(m_EntityList.begin(), m_EntityList.end(), entity);
  if (found != m_EntityList.end()) m_EntityList.erase(found);
}

// Owns what Make creates. When its scene object is destroyed, each entity is taken out of the
// world and the fight before it is destroyed, so neither keeps a reference to it.
class EntityKeeper final : public Component {
 public:
  std::vector<Handle<Object>> entities;
  void OnDestroy() override {
    for (auto& kept : entities) {
      if (auto entity = kept.As<EntityBase>()) {  // it may have come after the world was cleared
        std::erase(AppGlobal::ActiveGameWrold->m_EntityList, entity);
        BattleLogicManager::Instance()->Forget(entity);
      }
      Destroy(kept);
    }
  }
};

// The keeper is made at the first need. Once it has gone with its scene the handle is empty, and
// the next entity gets a new keeper in the new scene.
void GameWorld::Keep(Object* entity) {
  if (!keeper_) keeper_ = SceneObject::Create("Entities")->Add<EntityKeeper>();
  keeper_->entities.push_back(entity);
}

void GameWorld::RemoveGuildEntity() {
  Console::Info("Members of the guild are cleared");
  // A copy is walked, since both OnLeaveWorld and the erasing may change the list. The latest
  // arrivals leave first, and unlike in RemoveEntity none of them dies.
  auto entities = m_EntityList;
  for (size_t i = entities.size(); i-- > 0;) {
    if (!entities[i] || !entities[i]->IsGuildMirror) continue;
    entities[i]->OnLeaveWorld();
    std::erase(m_EntityList, entities[i]);
  }
}

// Drops the references only: OnLeaveWorld is not called, and the entities themselves stay with
// their keeper until the scene ends.
void GameWorld::ClearCurrentWorld() {
  Console::Info("The current world is cleared");
  m_EntityList.clear();
  BattleLogicManager::Instance()->Clear();
  EffectManager::Instance()->Clear();
  XoqEmissionManager::Instance()->ResetLst();
  SoundManager::Instance()->ClearData();
  FreezeFrameContronal::Instance()->Clear();
}

Handle<EntityPlayerMain> GameWorld::GetEntityBaseByID(uint64 nFightID) const {
  for (auto& entity : m_EntityList) {
    if (!entity) continue;
    auto info = entity->GetUnitInfo();
    if (!info || info->FightObjId != nFightID) continue;
    // A match that is no hero does not end the search; a later entity with the same id may be one.
    if (auto hero = entity.As<EntityPlayerMain>()) return hero;
  }
  return nullptr;
}

Handle<EntityBase> GameWorld::GetNpcByID(int32 npcid) const {
  for (auto& entity : m_EntityList) {
    if (!entity) continue;
    auto info = entity->GetUnitInfo();
    if (info && info->unitType == UnitType::Npc && info->property_id == npcid) return entity;
  }
  return nullptr;
}

// Does not mark the monster as taken. Until isTaken is set, a second call with the same rid gives
// the same one.
Handle<EntityMonsterNormal> GameWorld::GetPreloadMonster(int32 rid) const {
  for (auto& entity : m_EntityList) {
    auto monster = entity.As<EntityMonsterNormal>();
    if (monster && monster->isPreload && !monster->isTaken && monster->GetUnitInfo()->property_id == rid)
      return monster;
  }
  return nullptr;
}

bool GameWorld::IsEntityInPos(Vector3 pos) const {
  for (auto& entity : m_EntityList) {
    if (!entity) continue;
    auto info = entity->GetUnitInfo();
    if (info && !info->IsDie && Vector3::Distance(entity->GetPos(), pos) <= 1) return true;
  }
  return false;
}

void GameWorld::DisplayAnotherPlayerBody(bool isDisplay) {
  IsShowPlayerBody = isDisplay;
  ShowEntites(AppGlobal::m_MainPlayer, {UnitType::Player});
}

void GameWorld::DisplayAnotherPlayerTopInfo(bool isDisplay) { PlayerProfile::SetGlobalShowSwitch(isDisplay); }

// The excepted entity is left as it is, neither shown nor hidden. Showing all again does not bring
// back other players while IsShowPlayerBody is false.
void GameWorld::ShowEntitiesInNpcMode(bool isShow, Handle<EntityBase> exceptEntity) {
  IsShowEntites = isShow;
  ShowEntites(exceptEntity, {UnitType::Player, UnitType::Monster, UnitType::Npc});
}

void GameWorld::ShowEntites(Handle<EntityBase> except, std::initializer_list<UnitType> types) const {
  Each([&](EntityBase& entity) {
    if (&entity == except.Get()) return;
    auto info = entity.GetUnitInfo();
    if (info && Has(types, info->unitType)) ShowEntity(entity);
  });
}

void GameWorld::ShowEntity(EntityBase& entity) const {
  if (!entity.m_EntityGo) return;
  auto* hero = dynamic_cast<EntityPlayerMain*>(&entity);
  // IsShowEntites outranks the rest: when false, everything is hidden. With it true and
  // IsShowPlayerBody false, monsters, NPCs and the player's own hero are drawn, other heroes are
  // not.
  CommonUtil::ShowMeshRender(entity.m_EntityGo, IsShowEntites && (IsShowPlayerBody || !hero || hero->IsSelfEntity()));
}

void GameWorld::UpdateShadows(SHADOWTYPE type) const {
  Each([&](EntityBase& entity) { entity.UpdateShadowVisible(type); });
}

void GameWorld::SetShadowTypePre(SHADOWTYPE type) {
  if (type == shadowTypePre_) return;
  shadowTypePre_ = type;
  // While shadows are off the type is only remembered. Choose PLANE then, and ShowShadow(true)
  // later applies PLANE.
  if (isShowShadow_) UpdateShadows(type);
}

void GameWorld::ShowShadow(bool show) {
  if (show == isShowShadow_) return;
  isShowShadow_ = show;
  UpdateShadows(ShadowType());
}

// Reaches every present entity, not just monsters, and leaves the world's own shadow type and
// switch untouched.
void GameWorld::ShowMonsterShadow(bool IsInWater) {
  Each([&](EntityBase& entity) {
    if (IsInWater) entity.UpdateShadowVisible(SHADOWTYPE::NONE);
    entity.IsInWater = IsInWater;
  });
}

void GameWorld::RecieveTouch(Vector2 pos) {
  auto camera = AppGlobal::MCamera();
  if (!camera || !GameAppStateManager::IsIn(GameAppState::MainCity)) return;
  const Vector3 point(pos.x, pos.y, 0);
  const int32 interface = Layers::Mask(Layers::kUI) | Layers::Mask(Layers::Find("UI3DObject"));
  // The interface is tested first, so a touch on it does not also reach an entity behind it.
  if (auto ui = EventCamera::Main();
      ui && Physics::Raycast(ui->ScreenPointToRay(point), Physics::kUnlimited, interface))
    return;
  auto hit = Physics::Raycast(camera->ScreenPointToRay(point));
  if (!hit) return;
  // Entities are matched by the very object that carries the collider; a hit on a different
  // object, even a child of the model, finds nobody.
  auto touched = hit->collider->object;
  auto entity = std::find_if(m_EntityList.begin(), m_EntityList.end(),
                             [&](auto& one) { return one && one->m_EntityGo == touched; });
  // The handle is copied first, so the call does not depend on a list element that it might move
  // or erase.
  if (entity != m_EntityList.end()) Handle<EntityBase>(*entity)->RecieveTouch(touched);
}
