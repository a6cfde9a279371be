#pragma once

#include <initializer_list>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/Lang.h"

class EntityBase;
class EntityKeeper;
class EntityMonsterNormal;
class EntityPlayerMain;
enum class UnitType : int32;

enum class SHADOWTYPE : int32 { NONE = 0, SHADOWMAP, PROJECTOR, PLANE };

// The entities of the active scene, and what of them is drawn. It refers to them without owning them.
class GameWorld {
 public:
  std::vector<Handle<EntityBase>> m_EntityList;  // in the order they came

  // A new entity of any kind. It goes with the scene in which it is made: the dead are still asked where they fell, and
  // models outlive the clearing of the world.
  template <class Entity, class... Args>
  Handle<Entity> Make(Args&&... args) {
    auto* entity = new Entity(std::forward<Args>(args)...);
    Keep(entity);
    return entity;
  }
  void Keep(Object* entity);

  void Init();  // takes over the display settings
  void AddEntity(Handle<EntityBase> entity);
  void RemoveEntity(Handle<EntityBase> entity);  // a living monster or scene object dies first
  void RemoveGuildEntity();
  void ClearCurrentWorld();

  // The first that fits, or none.
  Handle<EntityPlayerMain> GetEntityBaseByID(uint64 nFightID) const;  // heroes only
  bool IsExistsEntityID(uint64 nFightID) const { return static_cast<bool>(GetEntityBaseByID(nFightID)); }
  Handle<EntityBase> GetNpcByID(int32 npcid) const;
  Handle<EntityMonsterNormal> GetPreloadMonster(int32 rid) const;
  bool IsEntityInPos(Vector3 pos) const;  // a living one, at most 1 away

  bool IsShowEntites = true;
  bool IsShowPlayerBody = true;  // of other players
  bool IsShowEquipEffect = true;
  void DisplayAnotherPlayerBody(bool isDisplay);
  void DisplayAnotherPlayerTopInfo(bool isDisplay);
  void DisplayPlayerEquipEffect(bool isDisplay) { IsShowEquipEffect = isDisplay; }
  void ShowEntitiesInNpcMode(bool isShow, Handle<EntityBase> exceptEntity);

  SHADOWTYPE ShadowType() const { return isShowShadow_ ? shadowTypePre_ : SHADOWTYPE::NONE; }
  SHADOWTYPE ShadowTypePre() const { return shadowTypePre_; }  // used while shadows are shown
  void SetShadowTypePre(SHADOWTYPE type);
  void ShowShadow(bool show);
  void ShowMonsterShadow(bool IsInWater);  // leaving the water brings shadows back at their next refresh

  void RecieveTouch(Vector2 pos);  // a touch of the city's scene, in pixels

 private:
  template <class F>
  void Each(F&& visit) const;  // present ones; the list may change meanwhile
  void ShowEntites(Handle<EntityBase> except, std::initializer_list<UnitType> types) const;
  void ShowEntity(EntityBase& entity) const;
  void UpdateShadows(SHADOWTYPE type) const;

  Handle<EntityKeeper> keeper_;
  bool isShowShadow_ = true;
  SHADOWTYPE shadowTypePre_ = SHADOWTYPE::SHADOWMAP;
};
