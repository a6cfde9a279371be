// Monsters come onto the field: in groups at the level's spawn points, or around somebody.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/SoulManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/common/Geometry.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_foe.pb.h"
#include "data/data_multiplayer_boss.pb.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Random.h"
#include "features/session/NetworkMonsterServer.h"
#include "fx/FourAttribute.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "tools/FightingIndicatorManager.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

constexpr float kCell = 1.5f;       // of the places around somebody
constexpr float kGraveTime = 1.5f;  // s until the camera turns to who has come out of it

bool IsTaken(Vector3 place) { return BattleLogicManager::Instance()->IsEntityInPos(place); }

void Tell(MsgConst event, Handle<EntityMonsterNormal> monster) {
  MessageDispatcher<MsgConst>::SendMessage(event, 0, monster);
}

// A random place without anybody on it, if some draws find one.
Handle<SceneObject> AnyOf(const std::vector<Handle<SceneObject>>& places) {
  auto draw = [&] { return places[static_cast<size_t>(Random::Range(0, static_cast<int32>(places.size())))]; };
  // The first draw is kept untested as the fallback, so the list must not be empty. As many draws
  // follow as there are places, and they may repeat: of three places, a free one can still be
  // missed.
  const auto otherwise = draw();
  for (size_t i = 0; i < places.size(); i++)
    if (auto place = draw(); !IsTaken(place->Position())) return place;
  return otherwise;
}

// Groups share their places, and somebody may stand there: then it comes beside it, within reach.
void PlaceAt(Handle<SceneObject> place, EntityMonsterNormal& monster) {
  // The wall check runs one unit above the ground, so that the floor itself does not block the
  // line.
  const Vector3 wanted = place->Position(), above = wanted + Vector3::up;
  if (!IsTaken(wanted)) return monster.setPosition(place);
  // Two rings of eight directions, 45 degrees apart: tries 0 to 7 lie 1.5 away, tries 8 to 15 lie
  // 3 away. Try 9 turns by 405 degrees, which is 45 again, on the outer ring.
  for (int32 i = 0; i < 16; i++) {
    const auto turn = Quaternion::Euler(0, 45 * static_cast<float>(i), 0);
    const Vector3 way = turn * place->Right() * (i < 8 ? kCell : 2 * kCell);
    // Open means that nothing solid lies between the two places and that there is floor within 2
    // below the raised point, so at most 1 below the height of the wanted place. This keeps
    // monsters out of walls and off ledges.
    const bool isOpen = !Physics::Linecast(above, above + way, TagManager::SolidMask) &&
                        Physics::Raycast({above + way, Vector3::down}, 2, TagManager::FloorLayerMask);
    if (isOpen && !IsTaken(wanted + way)) return monster.setPosition(wanted + way, place->Forward());
  }
  // All sixteen tries failed: it shares the wanted place rather than not appearing.
  monster.setPosition(place);
}

}  // namespace

// The entity stays unset, so CreateMonster uses the group's spawn points unless the caller adds
// one, as CreateFoe2 does for its type 2.
MonsterOrder MonsterOrder::First(const FoeData& group) {
  const Data::Foe& row = *group.foe;
  return {.monsterGroupID = row.id(),
          .delay = row.firstdelay(),
          .monsterID = group.roleid,
          .mount = row.sametimemount(),
          .refreshGroupID = row.firstrefreshgoupid(),
          .featureId = row.feature(),
          .bloodEnable = row.blood_enable(),
          .fourattribute = row.four_attribute()};
}

// Keeps the group, monster and feature of the first order and replaces the rest: one monster at a
// time, with the delay and spawn points that the row gives for followers.
MonsterOrder MonsterOrder::Next(const FoeData& group) {
  MonsterOrder order = First(group);
  order.delay = group.foe->nextdelay();
  order.mount = 1;
  order.refreshGroupID = group.foe->nextrefreshgroupid();
  order.bloodEnable = true;
  order.fourattribute = -1;
  return order;
}

// Whoever asks for a marker has to get rid of it. CreateAround does so by setting isMarker, which
// has the birth destroy it later.
Handle<SceneObject> BattleSceneManager::MarkPlace(Vector3 position, Quaternion rotation) {
  auto marker = SceneObject::Create("SpawnPlace");
  marker->SetPosition(position);
  marker->SetRotation(rotation);
  return marker;
}

// Groups taken by TakeGroup win over those listed under a battle, should both have the same id.
// Null if neither has it.
Shared<FoeData> BattleSceneManager::FindGroup(int32 id) const {
  if (auto* group = foeDic.Find(id)) return *group;
  for (auto& [battle, groups] : enemyList)
    if (auto* group = groups.Find(id)) return *group;
  return nullptr;
}

// The group must be known to FindGroup already, as the result is used without a check. The order
// comes by value because the routine outlives its caller.
Routine BattleSceneManager::CreateMonster(MonsterOrder order) {
  auto group = FindGroup(order.monsterGroupID);
  // Counted before the delay, so that monsters still on their way are included. It is the number
  // ordered: if only three of five find a place, it still rises by five.
  group->createNumber += order.mount;
  Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "groupID " + std::to_string(order.monsterGroupID) + "createNumber " +
                                                    std::to_string(group->createNumber) + " foeMaxMount " +
                                                    std::to_string(group->foe->maxmount()));
  AWAIT(Seconds(order.delay));
  MonsterBirth birth{.monsterGroupID = order.monsterGroupID,
                     .monsterID = order.monsterID,
                     .fetureId = order.featureId,
                     .bloodEnable = order.bloodEnable,
                     .fourattribute = order.fourattribute,
                     .entity = order.entity,
                     .refreshGroupID = order.refreshGroupID,
                     .camp = Data::CampENERMY};
  // With an entity the free room around it decides where they stand, and the refresh group is only
  // carried along in the birth.
  if (order.entity)
    CreateAround(order.entity->GetTransform(), order.mount, birth);
  else
    CreateAtGroup(order.mount, birth);
}

// Brings as many monsters as find room around a place.
void BattleSceneManager::CreateAround(Handle<SceneObject> place, int32 mount, MonsterBirth birth) {
  // Room limits the number without an error: five ordered with three free places bring three, and
  // the other two are dropped.
  const auto free = CommonUtil::GetEmptyPos(place, kCell);
  for (size_t i = 0; i < free.size() && static_cast<int32>(i) < mount; i++) {
    // A marker for each monster, since each birth destroys its own. The one birth can be reused in
    // the loop because _CreateMonster takes a copy.
    birth.mPos = MarkPlace(free[i], Quaternion());
    birth.isMarker = true;
    StartRoutine(_CreateMonster(birth));
  }
}

void BattleSceneManager::CreateAtGroup(int32 mount, MonsterBirth birth) {
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(birth.refreshGroupID);
  if (places.empty())
    return Logger::Error(LoggerChannel::FIGHTING_CHANNEL,
                         "The level has no spawn points " + std::to_string(birth.refreshGroupID));
  const int32 count = static_cast<int32>(places.size());
  // Too few places is reported but does not stop the rest: five monsters on three points become
  // three.
  if (count < mount)
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL,
                  "Spawn points " + std::to_string(birth.refreshGroupID) + " are too few for group " +
                      std::to_string(birth.monsterGroupID) + ": " + std::to_string(mount) +
                      " monsters, places: " + std::to_string(count));
  auto store = Store();
  // Decides in _CreateMonster which properties a preloaded monster gets, and in LoadMonsterSuccess
  // whether it gets an awake trigger.
  if (store->IsChaosInstance && store->IsChaosNPCBoss) birth.createType = MonsterCreateType::ChaosNPCMonster;
  for (int32 i = 0; i < std::min(mount, count); i++) {
    // A single monster gets a random place; several take the points in order, one each. The number
    // ordered is tested, so two monsters with only one point use that point directly.
    birth.mPos = mount == 1 ? AnyOf(places) : places[static_cast<size_t>(i)];
    // These places belong to the level and other groups use them again, so the birth must not
    // destroy them.
    birth.isMarker = false;
    StartRoutine(_CreateMonster(birth));
  }
}

// Three ways in: a preloaded monster is finished at once, a new one when its model arrives, and in
// PvP the server hands it to the net. The first two end in LoadMonsterSuccess. After
// isFirstMonsterCreate has been raised, one monster comes without the wait of a frame and lowers
// it for the others.
Routine BattleSceneManager::_CreateMonster(MonsterBirth birth) {
  if (!isFirstMonsterCreate) AWAIT(NextFrame());
  isFirstMonsterCreate = false;
  auto world = AppGlobal::ActiveGameWrold;
  if (auto monster = world->GetPreloadMonster(birth.monsterID)) {
    monster->monsterInfo->monsterFeture = birth.fetureId;
    if (birth.createType == MonsterCreateType::ChaosNPCMonster)
      monster->monsterInfo->SetChaosNpcMonsterProperty(birth.monsterID);
    else
      monster->monsterInfo->InitMonsterProperty();
    monster->monsterInfo->camp = UnitCamp::ENERMY;
    Tell(MsgConst::Msg_MonsterCreated, monster);
    // The model of a preloaded monster is there already, so both messages go out together, before
    // it is placed and registered.
    Tell(MsgConst::Msg_ModelLoadSuccess, monster);
    LoadMonsterSuccess(birth, monster);
  } else if (!AppGlobal::isInPvp) {
    auto monster = world->Make<EntityMonsterNormal>();
    monster->monsterInfo->camp = UnitCamp::ENERMY;
    monster->monsterInfo->monsterFeture = birth.fetureId;
    // Set before loading starts, so that the result cannot be missed. The birth is captured by
    // value because this routine has ended by the time the model comes. Without a model the
    // monster is never placed or registered.
    monster->mInitCB = {this, [this, birth, monster](Handle<SceneObject> model, Handle<Object>) {
                          if (model) LoadMonsterSuccess(birth, monster);
                        }};
    monster->CreateActualModel(birth.monsterID);
    Tell(MsgConst::Msg_MonsterCreated, monster);
  } else {
    if (birth.isMarker) Destroy(birth.mPos);  // the net has places of its own
    // Clients stop here, otherwise each of them would make a monster of its own.
    if (!AppGlobal::isServer()) co_return;
    // Neither place nor camp is handed over: LoadNetMonsterSuccess picks a place from the refresh
    // group again and reads the camp from the monster.
    NetworkMonsterServer::Make({.groupId = birth.monsterGroupID,
                                .monsterId = birth.monsterID,
                                .refreshGroup = birth.refreshGroupID,
                                .bloodEnable = birth.bloodEnable,
                                .fourattribute = birth.fourattribute,
                                .createType = static_cast<int32>(birth.createType),
                                .SacrificeSavior = birth.SacrificeSavior,
                                .feature = birth.fetureId});
  }
}

// ---- Ready to fight

void BattleSceneManager::Register(const MonsterBirth& birth, Handle<EntityMonsterNormal> monster) {
  // Local and net monsters both pass through here, after they have been placed. The unit's values
  // are filled in before AddEntity, so that the fight never lists a half-prepared monster.
  UnitMonsterInfo& unit = *monster->monsterInfo;
  unit.refreshGroup = birth.monsterGroupID;
  unit.BloodEnable = birth.bloodEnable;
  // One counter serves all monsters registered here, whatever their group, so two of the same kind
  // still differ.
  unit.FightObjId = monsterUId++;
  unit.fourattribute = birth.fourattribute;
  monster->Show();
  monster->monsterCreateType = birth.createType;
  monster->SacrificeSavior = birth.SacrificeSavior;
  monster->refreshid = birth.refreshGroupID;
  unit.Kyv2NewCamp = birth.camp;
  BattleLogicManager::Instance()->AddEntity(monster);
  // Summoned monsters of a friendly or neutral camp get no indicator and do not count as a reason
  // for the battle to go on.
  if (birth.camp == Data::CampENERMY) {
    FightingIndicatorManager::Instance()->AddEntityIndicator(monster);
    SetHaveBattleEntiy(true);  // he may come after the last wave, out of a grave
  }
  SetMonsterRankRandomEntry(monster, birth.monsterGroupID);
  if (monster->m_ActorCtrl) {
    if (auto look = monster->m_ActorCtrl->Get<FourAttribute>()) look->SetAttribute(birth.fourattribute);
    if (auto look = monster->m_ActorCtrl->Get<FourAttributeMonster>()) look->SetAttribute(birth.fourattribute);
  }
  GetMonsterTag(monster, birth.monsterGroupID);
  // After the random entry and the tag have been dealt with, as the bar is to show both. A monster
  // without a controller or a bar skips this.
  if (monster->m_ActorCtrl && monster->m_ActorCtrl->HPBar) monster->m_ActorCtrl->HPBar->SetEntryNameAndTag();
  PrepareDrops(monster);
}

void BattleSceneManager::PrepareDrops(Handle<EntityMonsterNormal> monster) {
  SoulManager::Instance()->CreateMonsterSoul(monster);
  SceneDropingManager::Instance()->CreateMonsterDrop(monster);
}

void BattleSceneManager::LoadMonsterSuccess(const MonsterBirth& birth, Handle<EntityMonsterNormal> monster) {
  // Placed first, so that its position is right when Register makes it known to the fight and the
  // indicators.
  PlaceAt(birth.mPos, *monster);
  Register(birth, monster);
  if (birth.createType == MonsterCreateType::ChaosNPCMonster) monster->AddAwakeEventTrigger();
  // Only after PlaceAt has read it. Places from the level or a grave arrive with isMarker unset
  // and stay.
  if (birth.isMarker) Destroy(birth.mPos);
  if (Store()->isInTrialRoom())
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ToSceneEditor, 0, "Msg_WakeUp_BOSS");
}

void BattleSceneManager::LoadNetMonsterSuccess(MonsterBirth birth, Handle<EntityMonsterNormal> monster) {
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(birth.refreshGroupID);
  // Takes the first free point rather than a random one. If all are taken the first point is used
  // and PlaceAt looks for room beside it; if the group has no points the monster stays where it
  // is.
  auto place = std::ranges::find_if(places, [](auto& point) { return !IsTaken(point->Position()); });
  if (!places.empty()) PlaceAt(place == places.end() ? places[0] : *place, *monster);
  // Must come before Register, which writes the birth's camp back into the monster and would
  // otherwise overwrite the one it has.
  birth.camp = monster->monsterInfo->Kyv2NewCamp;
  Register(birth, monster);
}

// ---- Groups outside of the start of a battle

Shared<FoeData> BattleSceneManager::TakeGroup(Ptr<Data::Foe> row) {
  auto group = FoeData::Of(row);
  group->isInit = true;
  // Replaces an earlier entry of the same id. Because FindGroup looks here first, a following
  // CreateMonster finds exactly this group.
  return foeDic[row->id()] = group;
}

// Type 2 brings the monsters around the entity; other types use the spawn points of the row and
// ignore the entity. An unknown foeid brings nobody.
void BattleSceneManager::CreateFoe2(int32 type, int32 foeid, Handle<EntityBase> entity) {
  isFirstMonsterCreate = true;
  auto row = DataManager::Instance()->GetFoeItem(foeid);
  if (!row) return;
  MonsterOrder order = MonsterOrder::First(*TakeGroup(row));
  if (type == 2) {
    order.fourattribute = -1;
    order.entity = entity;
  }
  StartRoutine(CreateMonster(order));
}

void BattleSceneManager::CreateTrialRoomFoe(int32 foeid) {
  if (auto row = DataManager::Instance()->GetFoeItem(foeid))
    StartRoutine(CreateMonster(MonsterOrder::First(*TakeGroup(row))));
}

void BattleSceneManager::CreatePVPMonsterByMonsteID(int32 monsterID, int32 refreshGroupID, float delay) {
  auto row = DataManager::Instance()->GetFoeByMonsterID(monsterID);
  if (!row) return;
  // The row was found by its monster, yet the role is set explicitly so that the group holds the
  // very monster asked for.
  TakeGroup(row)->roleid = monsterID;
  StartRoutine(CreateMonster({.monsterGroupID = row->id(),
                              .delay = delay,
                              .monsterID = monsterID,
                              .refreshGroupID = refreshGroupID,
                              .bloodEnable = false,
                              .fourattribute = 0}));
}

// Goes around CreateMonster, so there is no delay and the count is raised here instead. All get
// the same place: of three, PlaceAt puts those that find it taken beside it. False means that the
// id is unknown and nothing comes.
bool BattleSceneManager::CreateGraveFoe(int32 foeid, Handle<SceneObject> place, int32 monsterLevel,
                                        MonsterCreateType createType, int32 SacrificeSavior, int32 refreshGroupID) {
  // Stored before the row is looked up, so the level stays changed even when false is returned.
  BattleLogicManager::Instance()->InstMonsterLevel = monsterLevel;
  auto row = DataManager::Instance()->GetFoeItem(foeid);
  if (!row) return false;
  auto group = TakeGroup(row);
  group->createNumber += row->sametimemount();
  for (int32 i = 0; i < row->sametimemount(); i++)
    StartRoutine(_CreateMonster({.monsterGroupID = row->id(),
                                 .monsterID = group->roleid,
                                 .mPos = place,
                                 .fetureId = row->feature(),
                                 .bloodEnable = row->blood_enable(),
                                 .createType = createType,
                                 .SacrificeSavior = SacrificeSavior,
                                 .refreshGroupID = refreshGroupID,
                                 .camp = Data::CampENERMY}));
  return true;
}

// The camera is only turned if somebody really comes out; an unknown id leaves it alone.
void BattleSceneManager::AbyssGraveCreateFoe(int32 foeid, Handle<SceneObject> place, int32 Monster_Level,
                                             int32 SacrificeSavior, int32 refreshGroupID) {
  if (!CreateGraveFoe(foeid, place, Monster_Level, MonsterCreateType::AbyssGrave, SacrificeSavior, refreshGroupID))
    return;
  auto lockCamera = [] { XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_UseLockCamera); };
  Invoke(lockCamera, kGraveTime);
}

// No refresh group and no savior here, hence the zeros. The level messages and the start of the
// boss battle wait for the same 1.5 s, so the battle time does not run while he is still rising.
void BattleSceneManager::ChaosGraveCreateFoe(int32 foeId, Handle<SceneObject> place, int32 instanLevel) {
  if (!CreateGraveFoe(foeId, place, instanLevel, MonsterCreateType::ChaosMonster, 0, 0)) return;
  auto wake = [] {
    XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_UseLockCamera);
    XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelController_EnableObj,
                                 {"Push_check_RecieveBOSS"});
    XoqEventManager::SendToLevel("SceneInteraction", XoqTriggerActionType::SI_Click_JHButton);
    BattleLogicManager::Instance()->StartBossBattle();  // its time: he has slept until now
  };
  Invoke(wake, kGraveTime);
}

void BattleSceneManager::CreateFoeTgEmission(int32 foeid, int32 monsterNum, int32 maxCount, Handle<EntityBase> entity,
                                             Handle<SceneObject> emissionPos, Data::Camp camp) {
  isFirstMonsterCreate = true;
  auto row = DataManager::Instance()->GetFoeItem(foeid);
  if (!row) return;
  auto group = TakeGroup(row);
  // The limit is for monsters of this role in the fight: with a maximum of 5 and 3 present there
  // is room for 2, even if 4 are wanted.
  const int32 room = maxCount - BattleLogicManager::Instance()->GetBattleEntity(group->roleid);
  if (room <= 0) return;
  // The camp is meant as seen from the summoner, who must exist. ENERMY turns into the opposite
  // side, so an enemy summoner gets FRIENDLY monsters; NEUTRAL stays as it is, and other values
  // become the summoner's own camp.
  const Data::Camp own = CampOf(*entity);
  if (camp == Data::CampENERMY)
    camp = own == Data::CampFRIENDLY ? Data::CampENERMY : Data::CampFRIENDLY;
  else if (camp != Data::CampNEUTRAL)
    camp = own;
  // Starts the births directly, without a delay and without raising the group's createNumber.
  CreateAround(emissionPos, std::min(monsterNum, room),
               {.monsterGroupID = row->id(),
                .monsterID = group->roleid,
                .fetureId = row->feature(),
                .bloodEnable = false,
                .entity = entity,
                .camp = camp});
}

// ---- The boss of a nest

void BattleSceneManager::CheckNestPlayEmission(Handle<EntityMonsterNormal> monster) {
  // Once until the flag is lowered: it is raised before the boss is looked at, so a boss without
  // an emission is not asked again for each further monster.
  if (isNestEmission || DataManager::Instance()->GetCurrentInstType() != Proto::CS::IT_MultiplayerNest) return;
  isNestEmission = true;
  auto boss = Store()->SelectMultiplayerBoss;
  if (boss->nest_emission().empty()) return;
  StartRoutine(NestPlayEmission(boss->nest_emission_time(), boss->nest_emission(), monster));
}

// The name is a copy because the routine still needs it after the wait. By then the monster may be
// dead or without its object, so both are checked again.
Routine BattleSceneManager::NestPlayEmission(float time, std::string name, Handle<EntityBase> entity) {
  AWAIT(Seconds(time));
  if (entity && entity->m_EntityGo)
    EmissionManager::Instance()->PlayEmissionGroup(entity, Heroes::AimOf(*entity), name, "");
}

// Polls ten times a second until nobody stands there. The first test comes after 0.1 s, so even a
// free place costs that wait and one more frame.
Routine BattleSceneManager::CheckHasEntity(Vector3 place) {
  do { AWAIT(Seconds(0.1f)); } while (IsTaken(place));
  AWAIT(NextFrame());
}
