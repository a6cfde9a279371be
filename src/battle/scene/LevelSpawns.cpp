// Levels put things and people into the scene, move them, and show or hide them.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/action/AutoMoveCtrl.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/flow/SpawnAreas.h"
#include "battle/scene/SceneEventHandler.h"
#include "battle/scene/SceneEventTrigger.h"
#include "battle/unit/UnitSceneObjInfo.h"
#include "content/ResourceManager.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_level_building.pb.h"
#include "engine/scene/Random.h"
#include "features/chapters/LevelBuildingManager.h"
#include "features/city/NpcCtrl.h"
#include "features/city/PlayerDistanceCheck.h"
#include "features/guild/GuildAltar.h"
#include "features/guild/GuildData.h"
#include "fx/EffectManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqSceneObjData.h"
#include "level/traps/XoqTrapItemData.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// The group comes as text. The handle is empty when no point is found, so each caller tests it
// before use.
Handle<SceneObject> FirstPoint(const std::string& group) { return FirstSpawnPoint(Ex::ParseInt(group)); }

// Copies place and facing but not the scale. Both handles must be set, since nothing is tested
// here.
void PutAt(Handle<SceneObject> object, Handle<SceneObject> place) {
  object->SetPosition(place->Position());
  object->SetForward(place->Forward());
}

}  // namespace

void SceneEventHandler::Level_Create_Foe(const Words& args) {
  for (auto& key : args) BattleSceneManager::Instance()->CreateFoe(key);
}

// Needs an id and a group; further words are ignored. Nothing is made without a spawn point, or
// while CheckNpcOpen refuses the id.
void SceneEventHandler::Level_CreateNPC(const Words& value) {
  if (value.size() < 2) return;
  const int32 id = Ex::ParseInt(value[0]);
  auto place = FirstPoint(value[1]);
  if (!place || !DataManager::Instance()->CheckNpcOpen(id)) return;
  // Both ends count: 2100 and 2102 are altars, 2103 is an ordinary NPC. Altars also need the guild
  // function to be open, and otherwise nothing appears.
  const bool isAltar = id >= 2100 && id <= 2102;  // of a guild
  if (!isAltar) return NpcCtrl::CreatNPC(id, place);
  if (DataManager::Instance()->IsFunctionOpen(FunctionType::GuildSystem)) GuildAltarEntity::Create(id, place);
}

// Each an id, or an id and a chance in percent: "11,50".
void SceneEventHandler::Level_CreateBuilding(const Words& value) {
  // An empty list leaves before DestroyAll, so the buildings that stand are kept.
  if (value.empty() || BattleSceneManager::Instance()->IsOver()) return;
  auto manager = LevelBuildingManager::Instance();
  // Clearing first makes a repeated call replace the buildings instead of adding to them.
  manager->DestroyAll();
  for (auto& entry : value) {
    const auto parts = Split(entry, ',');
    // The roll runs from 0 to 99. For "11,50" the rolls 0 to 49 build and 50 to 99 skip, so 0
    // never builds and 100 always does. An entry without a chance isn't rolled at all.
    if (parts.size() > 1 && Random::Range(0, 100) >= Ex::ParseInt(parts[1])) continue;
    auto row = DataManager::Instance()->GetLevelBuildingById(Ex::ParseInt(parts[0]));
    if (!row) continue;
    const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(row->tombid());
    if (places.empty()) return;
    // The upper bound is excluded, so three places give 0, 1 or 2, and the index stays inside the
    // list.
    const int32 place = Random::Range(0, static_cast<int32>(places.size()));
    manager->CreateLevelBuilding(row->id(), places[static_cast<size_t>(place)]);
  }
}
// Does nothing in the main city, as does its counterpart below.
void SceneEventHandler::EnterBuildingEditableState(int32 BuildingId) {
  if (!GameAppStateManager::IsIn(GameAppState::MainCity))
    LevelBuildingManager::Instance()->EnterBulidingEditState(BuildingId);
}
void SceneEventHandler::ExitBuildingEditableState(int32) {
  if (!GameAppStateManager::IsIn(GameAppState::MainCity)) LevelBuildingManager::Instance()->ExitBulidingEditState();
}

// A group, an asset, a chapter, and the level that must be passed before.
void SceneEventHandler::Level_CreatePortal(const Words& value) {
  if (value.size() < 3) return;
  // With three words this stays 0, which means that no level has to be passed.
  const int32 before = value.size() == 4 ? Ex::ParseInt(value[3]) : 0;
  if (before != 0 && !Store()->IsInstancePass(before, 1)) return;
  auto place = FirstPoint(value[0]);
  if (!place) return;
  const int32 chapter = Ex::ParseInt(value[2]);
  // The rest waits until the asset has loaded. The place is therefore tested a second time, as it
  // may have gone from the scene by then.
  ResourceManager::Instance()->LoadResource(value[1], [=](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto asset = loaded.As<SceneObject>();
    if (!asset || !place) return;
    // All portals hang below one object, which the first of them creates if the scene has none.
    auto parent = CommonUtil::Find("Portal");
    if (!parent) parent = SceneObject::Create("Portal");
    auto portal = asset->Copy(parent);
    portal->name = asset->name;
    PutAt(portal, place);
    portal->Add<PlayerDistanceCheck>()->EnterChapter = chapter;
    // Entered only once the portal stands, so a failed load leaves no destination for the chapter.
    AppGlobal::PortalDummyDestPos.Add(chapter, place);
  });
}

void SceneEventHandler::Level_CreateGuildPlunder(const Words& args) {
  // A missing argument and a group without points end alike, with an empty handle.
  auto place = args.empty() ? Handle<SceneObject>() : FirstPoint(args[0]);
  if (!place) return;
  const auto members = Store()->GuildNetInfo()->PlunderMemberDic;
  // Every member starts at the same point; only the key of each entry is used.
  for (auto& [role, member] : members) BattleSceneManager::Instance()->CreateGuildPlunder(role, place);
}

// The words are a group, two texts for the trigger, and a size that may be left out. Without a
// size it is one on each axis. The third word is passed last, behind the size.
void SceneEventHandler::Level_CreateSceneEventTrigger(const Words& args) {
  auto place = args.size() < 3 ? Handle<SceneObject>() : FirstPoint(args[0]);
  if (place)
    SceneEventTrigger::CreateSceneEventTrigger(
        args[1], place, args.size() == 4 ? Ex::ParseVector3(args[3], Vector3::one) : Vector3::one, args[2]);
}

void SceneEventHandler::createSceneObjs(const std::vector<XoqSceneObjData>& datas) {
  // Each object has a guarded step of its own, so the return inside leaves only this object and
  // the loop goes on to the next.
  for (auto& data : datas)
    Guard("an object of a level", [&] {
      auto entity = AppGlobal::ActiveGameWrold->Make<EntitySceneObj>();
      entity->CreateWithData(data);
      // Both camps are set before AddEntity, so the fight never receives the object without them.
      entity->sceneObjInfo->camp = UnitCamp::ENERMY;
      entity->sceneObjInfo->Kyv2NewCamp = Data::CampNEUTRAL;
      // An entity that got no scene object joins neither the fight nor the drops.
      if (!entity->m_EntityGo) return;
      BattleLogicManager::Instance()->AddEntity(entity);
      SceneDropingManager::Instance()->CreateSceneObjDrop(entity);
    });
}

// The callback has two contracts. For an object of the scene it runs at once and may get an empty
// handle; for an effect it runs after loading, with a copy, and not at all if loading fails.
void SceneEventHandler::createTrapObj(const XoqTrapRes& data, Action<Handle<SceneObject>> callback) {
  if (!data.isEffect) return callback(CommonUtil::Find(data.resName));
  EffectManager::Instance()->LoadEffect(data.resName, [callback](Handle<SceneObject> asset) {
    if (!asset) return;
    auto trap = asset->Copy();
    // The copy is handed over hidden, so whoever gets it decides when it shows.
    trap->SetActive(false);
    callback(trap);
  });
}

void SceneEventHandler::TrapHurt(const XoqTrapItemData& data, std::vector<Handle<EntityBase>>& alreadyHurts) {
  BattleLogicManager::Instance()->TrapHurt(data, alreadyHurts);
}

Handle<SceneObject> SceneEventHandler::Level_DisplaySceneObj(const std::string& path, bool isDisplay) {
  auto object = CommonUtil::Find(path);
  // The second try finds the root by name and walks down from there: "A/B/C" becomes root "A" and
  // "B/C" below it. A slash in front is left out, as the root's name would be empty.
  const size_t slash = path.find('/');
  if (!object && slash != std::string::npos && slash > 0)
    if (auto root = CommonUtil::Find(path.substr(0, slash))) object = root->Find(path.substr(slash + 1));
  if (object) object->SetActive(isDisplay);
  // Returned when hiding too: an empty handle tells DisplayTimeline to try another name.
  return object;
}

void SceneEventHandler::Level_SetSceneObjPos(const std::string& name, int32 refreshGroupID) {
  auto place = FirstSpawnPoint(refreshGroupID);
  auto object = CommonUtil::Find(name);
  if (place && object) PutAt(object, place);
}

// A path, a group, seconds, and the speed at the start.
void SceneEventHandler::MoveTarget(const Words& value) {
  if (value.size() < 3) return;
  auto target = CommonUtil::Find(value[0]);
  auto place = FirstPoint(value[1]);
  if (!target || !place) return;
  // The mover wants distance and direction apart: a way of (3, 0, 4) gives 5 and (0.6, 0, 0.8).
  // GetOrAdd reuses a mover from an earlier call, so two never pull at one object.
  const Vector3 way = place->Position() - target->Position();
  target->GetOrAdd<AutoMoveCtrl>()->StartMove(way.Length(), way.Normalized(), Ex::ParseFloat(value[2]),
                                              value.size() > 3 ? Ex::ParseFloat(value[3]) : 0);
}

void SceneEventHandler::Level_PlayWarning(const Words& args) {
  if (BattleSceneManager::Instance()->IsOver()) return;  // poison has felled him on his way to the boss
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (panel && !args.empty()) panel->PlayWarning(args[0], args.size() > 1 ? Ex::ParseInt(args[1]) : 0);
}
