// Help that affixes summon: monsters of a row of foes, and copies of the hero.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MsgConst.h"
#include "core/common/Geometry.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_foe.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_warrior_trial.pb.h"
#include "engine/scene/Random.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/SummonedMonster.h"
#include "features/trial/TTOBManager.h"
#include "net/NetDataMgr.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using namespace Proto::CS;

namespace {

// Spacing handed to GetEmptyPos, the same for summoned foes and for copies of the hero.
constexpr float kCell = 1.5f;

// An IT_Active level takes the level from the trial's row, which is also left in trial for the
// caller, and a nest from the one selected; neither looks at wanted. Elsewhere, or when the trial
// has no row, any wanted level but 0 stands, and 0 asks for the instance's own: wanted 30 gives
// 30, wanted 0 in an instance of monster level 45 gives 45.
int32 LevelOfSummons(int32 wanted, Ptr<Data::WarriorTrial>& trial) {
  auto tables = DataManager::Instance();
  auto store = Store();
  const auto kind = tables->GetCurrentInstType();
  if (kind == IT_Active) {
    trial = tables->GetTTOBWarriorDataById(store->TheTrialOfBraveOrderID(), store->TTOBDiff, TTOBManager::World());
    if (trial) return trial->level();
  }
  if (kind == IT_MultiplayerNest) return store->SelectMultiplayerNest->monster_level();
  // If the instance isn't found, wanted comes back unchanged, which is 0 in that case.
  auto instance = wanted == 0 ? tables->GetInstById(store->InstEnterId(), -1) : nullptr;
  return instance ? instance->monster_level() : wanted;
}

// Until its model is there, a marker says where it is to stand.
void DropWithModel(EntityMonsterNormal& monster, Handle<SceneObject> marker) {
  // The marker is captured by value, because the callback runs when this function and its
  // parameters are gone.
  monster.mInitCB = [marker](auto, auto) {
    if (marker) Destroy(marker);
  };
}

}  // namespace

// Free places around the summoner serve until it moves.
void BattleSceneManager::FindEmptyPlaces(Handle<SceneObject> place) {
  auto free = CommonUtil::GetEmptyPos(place, kCell);
  // An empty result counts as not moved, so a search that finds nothing doesn't throw away places
  // still in hand. Otherwise the first place stands for the whole list.
  const bool hasMoved = !free.empty() && !emptyPos_.empty() && free[0] != emptyPos_[0];
  // Leaving here keeps emptyPosLeft_ too, so a second summon from the same spot goes on with what
  // is left: of 8 places with 3 used, 5 remain.
  if (!emptyPos_.empty() && !hasMoved) return;
  emptyPos_ = std::move(free);
  emptyPosLeft_ = emptyPos_.size();
}

void BattleSceneManager::EntryCreateFoe(int32 foeid, Handle<SceneObject> place, Data::Camp camp,
                                        Handle<EntityBase> summoner, Shared<EntryItem> item, int32 monsterLevel,
                                        bool useRoleAttr) {
  item->UID = uidIncrease_++;
  // The affix must be registered before a routine starts, since _CreateMonsterByEntry takes a
  // missing entry to mean that the affix has ended.
  summoner->GetUnitInfo()->EntryControl()->summoneds[item] = {};
  BattleLogicManager::Instance()->InstMonsterLevel = LevelOfSummons(monsterLevel, ttob);
  auto row = DataManager::Instance()->GetFoeItem(foeid);
  if (!row) return;
  auto group = TakeGroup(row);
  // Counted in advance for the whole row; a routine that gives up takes its one back.
  group->createNumber += row->sametimemount();
  FindEmptyPlaces(place);
  // Matters once the free places run out: a row of 3 then scatters up to 6 to either side and 2 to
  // 3 ahead.
  const float width = 2 * static_cast<float>(row->sametimemount());
  for (int32 i = 0; i < row->sametimemount(); i++) {
    // Places are taken from the back, so emptyPosLeft_ is both the number left and the index just
    // behind the next one.
    const Vector3 spot = emptyPosLeft_ > 0 ? emptyPos_[--emptyPosLeft_]
                                           : place->Position() + place->Right() * Random::Range(-width, width) +
                                                 place->Forward() * Random::Range(2.0f, 3.0f);
    if (AppGlobal::isInPvp)
      SummonThroughNet(*group, spot, summoner, *item, useRoleAttr);
    else
      StartRoutine(_CreateMonsterByEntry(group, MarkPlace(spot, place->Rotation()), camp, summoner, item, useRoleAttr));
  }
}

// Only the client that owns the summoner summons, for everybody.
void BattleSceneManager::SummonThroughNet(const FoeData& group, Vector3 spot, Handle<EntityBase> summoner,
                                          const EntryItem& item, bool useRoleAttr) {
  SummonedMonster summoned{.monsterGroupID = group.foe->id(),
                           .monsterID = group.roleid,
                           .mPos = spot,
                           .fetureId = group.foe->feature(),
                           .bloodEnable = group.foe->blood_enable(),
                           .UID = item.UID,
                           .useRoleAttr = useRoleAttr};
  if (summoner == AppGlobal::m_MainPlayer) return AppGlobal::m_MainPlayer->CreateEntryMonster(summoned);
  auto monster = summoner.As<EntityMonsterNormal>();
  // Another player's hero fails the cast and ends here, as does a monster that is owned elsewhere.
  if (!monster || !monster->m_NetworkMonsterServer || !monster->m_NetworkMonsterServer->IsOwner()) return;
  summoned.objectId = static_cast<int32>(monster->m_NetworkMonsterServer->NetworkObjectId());
  monster->CreateEntryMonster(summoned);
}

// Waits for its place, checks that the affix still lasts, takes a preloaded monster or makes one,
// lets it join and ties it to its summoner. The arguments come by value because the routine
// outlives the call that started it.
Routine BattleSceneManager::_CreateMonsterByEntry(Shared<FoeData> group, Handle<SceneObject> marker, Data::Camp camp,
                                                  Handle<EntityBase> summoner, Shared<EntryItem> item,
                                                  bool useRoleAttr) {
  // The flag is shared with _CreatePlayerMonster: whichever routine comes first goes on at once,
  // and the later ones wait.
  if (!isFirstMonsterCreate) AWAIT(CheckHasEntity(marker->Position()));
  isFirstMonsterCreate = false;
  // Looked up after the wait, during which the summoner or the affix may have gone. No further
  // wait follows that would call for another check.
  auto affixes = summoner ? summoner->GetUnitInfo()->EntryControl() : nullptr;
  if (!affixes || !affixes->summoneds.contains(item)) {  // the affix has ended meanwhile
    group->createNumber--;
    Destroy(marker);
    co_return;
  }
  auto monster = AppGlobal::ActiveGameWrold->GetPreloadMonster(group->roleid);
  const bool isReady = static_cast<bool>(monster);
  if (!isReady) monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  monster->monsterInfo->monsterFeture = group->foe->feature();
  monster->monsterInfo->camp = UnitCamp::ENERMY;
  if (isReady) {
    monster->monsterInfo->InitMonsterProperty();
  } else {
    // Set before the model is asked for, so that the callback is in place whenever the model is
    // done.
    DropWithModel(*monster, marker);
    monster->CreateActualModel(group->roleid);
  }
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_MonsterCreated, 0, monster);
  UnitMonsterInfo& unit = *monster->monsterInfo;
  unit.refreshGroup = group->foe->id();
  if (camp != Data::CampNONE) unit.Kyv2NewCamp = camp;  // before it joins: allies aren't aimed at
  JoinAt(marker, group->foe->blood_enable(), monster);
  // Not earlier, because JoinAt still reads the position from the marker.
  if (isReady) Destroy(marker);

  affixes->summoneds[item].push_back(monster);
  // Null when a monster is the summoner, since the cast lets heroes through only.
  monster->m_Launcher = summoner.As<EntityPlayerMain>();
  // Here the summoner's attributes and levels take the place of the monster's own. The summoner
  // can't be null, as affixes came from it.
  if (useRoleAttr) {
    const UnitBaseInfo& from = *summoner->GetUnitInfo();
    unit.InitPlayMonsterMonsterProperty(from.RoleNetInfo());
    unit.InitMonsterFeture();
    unit.SetLevel(from.Level());
    unit.SetExLevel(from.ExLevel());
  }
  if (camp == Data::CampFRIENDLY) monster->SetCurrentAttractionPlayer(summoner);
}

// Lets a monster join the fight without waiting for its model.
void BattleSceneManager::JoinAt(Handle<SceneObject> marker, bool bloodEnable, Handle<EntityMonsterNormal> monster) {
  // Position, BloodEnable and FightObjId are set before AddEntity, so whoever meets the monster in
  // the battle finds them filled in.
  monster->setPosition(marker);
  monster->monsterInfo->BloodEnable = bloodEnable;
  monster->monsterInfo->FightObjId = monsterUId++;
  monster->Show();
  BattleLogicManager::Instance()->AddEntity(monster);
  PrepareDrops(monster);
}

// ---- Copies of the hero

void BattleSceneManager::EntryCreatePlayerMonster(int32 count, const Proto::Com::RoleAttrInfo& attributes) {
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero || !hero->m_EntityGo || GameAppStateManager::IsIn(GameAppState::MainCity)) return;
  auto free = CommonUtil::GetEmptyPos(hero->m_EntityGo, kCell);
  // One copy shared by the routines, which may run on when the caller's reference is no longer
  // valid.
  auto layers = MakeShared<Proto::Com::RoleAttrInfo>(attributes);
  for (int32 i = 0; i < count; i++) {
    // The random place is the fallback: with count 4 and 3 free places, three markers are moved
    // and the fourth stays where it was drawn.
    Handle<SceneObject> marker = GetRandomTransformAroundPlayer();
    if (!free.empty()) {
      marker->SetPosition(free.back());
      free.pop_back();
    }
    StartRoutine(_CreatePlayerMonster(marker, layers));
  }
}

Routine BattleSceneManager::_CreatePlayerMonster(Handle<SceneObject> marker,
                                                 Shared<Proto::Com::RoleAttrInfo> attributes) {
  if (!isFirstMonsterCreate) AWAIT(NextFrame());
  isFirstMonsterCreate = false;
  auto store = Store();
  auto monster = AppGlobal::ActiveGameWrold->GetPreloadMonster(store->RoleJobId());
  const bool isReady = static_cast<bool>(monster);
  if (isReady) {
    monster->monsterInfo->InitPlayMonsterMonsterProperty(*attributes);
    monster->monsterInfo->camp = UnitCamp::FRIENDLY;
  } else {
    monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
    DropWithModel(*monster, marker);
    monster->CreaterPlayerModel(store->RoleJobId(), store->JobSkillType(), Data::CampFRIENDLY);
  }
  monster->monsterInfo->Kyv2NewCamp = Data::CampFRIENDLY;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_MonsterCreated, 0, monster);
  // The levels come from the hero himself, whichever way the monster was made.
  monster->monsterInfo->SetLevel(AppGlobal::m_MainPlayer->roleInfo->Level());
  monster->monsterInfo->SetExLevel(AppGlobal::m_MainPlayer->roleInfo->ExLevel());
  JoinAt(marker, true, monster);
  if (isReady) Destroy(marker);
}
