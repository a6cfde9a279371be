/*
 * Keeps a monster in step between the host and the other members of a room. The host fills synced
 * variables and then spawns a networked object; the order matters, as OnNetworkSpawn reads them to
 * build each machine's copy by its kind, and a load callback completes that copy. From then on the
 * host's LateUpdate writes the monster's state, which the others take over in FollowHost and in
 * the change listeners. Single events travel as calls: ServerRpc methods run on the host,
 * ClientRpc methods on everybody. Show gathers the members' wishes, so that the monster appears
 * for all together.
 */
#include "features/session/NetworkMonsterServer.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameRunnerPvp.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/mind/FSMXMLMotion.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/SoulManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MsgConst.h"
#include "cs/cs_login.pb.h"
#include "data/data_buffer.pb.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MemberHeroes.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/RobotHeroes.h"
#include "features/session/SummonedMonster.h"
#include "fx/AnimCtrl.h"
#include "net/relay/RelayManager.h"
#include "xml_data/data_XoqEmissionData.pb.h"

// ---- The host makes one

static Handle<NetworkMonsterServer> MakeObject() {
  return GameNetPortal::Instance()->NetManager()->Make("NetworkMonster")->Get<NetworkMonsterServer>();
}

void NetworkMonsterServer::Make(const NetworkMonsterId& monster) {
  auto made = MakeObject();
  made->SetEntityId(monster);
  made->Get<RelayObject>()->Spawn(RelayManager::kHost);
}

// Makes a monster for a member, within a limit. The living are counted among all networked objects
// of the same owner. A guest with 19 of them gets a twentieth, and with 20 is refused; the host
// has no limit.
void NetworkMonsterServer::Summon(const SummonedMonster& monster) {
  constexpr int32 kMost = 20;  // that live and fight for one guest
  int32 living = 0;
  for (auto& [id, object] : GameNetPortal::Instance()->NetManager()->Objects()) {
    // Entries may be empty or of another type, and a monster whose copy isn't built yet doesn't
    // count.
    auto other = object ? object->Get<NetworkMonsterServer>() : nullptr;
    if (other && other->OwnerClientId() == monster.cliendId && other->mEntityMonster)
      living += !other->mEntityMonster->monsterInfo->IsDie;
  }
  if (monster.cliendId != RelayManager::kHost && living >= kMost)
    return Console::Warning("Member " + std::to_string(monster.cliendId) + " has summoned enough monsters");
  auto made = MakeObject();
  made->SetEntryId(monster);
  // The object belongs to the member who summons, not to the host. The count above and the search
  // for the hero in BuildSummoned both go by this owner.
  made->Get<RelayObject>()->Spawn(monster.cliendId);
}

void NetworkMonsterServer::MakeRobot(::Shared<Proto::CS::OtherRoleInfoRes> roleInfo) {
  auto made = MakeObject();
  made->SetRoleAIEntryId(*roleInfo);
  made->Get<RelayObject>()->Spawn(RelayManager::kHost);
}

// Gives a networked object to a monster that already fights on the host. The monster is handed
// over before the spawn, since Build makes a copy only where none is set.
void NetworkMonsterServer::Share(Handle<EntityMonsterNormal> monster) {
  const UnitMonsterInfo& unit = *monster->monsterInfo;
  auto made = MakeObject();
  monster->m_NetworkMonsterServer = made;
  made->SetEntityPlayer(monster);
  const bool isSeen = monster->m_EntityGo && monster->m_EntityGo->ActiveInHierarchy();
  // The host sees it already, so its wish counts as given and only the other members are waited
  // for.
  if (isSeen)
    made->wantItShown_ = {RelayManager::kHost};
  else
    monster->isTaken = true;  // whoever joins would take spare ones for battles that are over: all to come are new
  made->SetEntityId({unit.refreshGroup, unit.property_id, 1, unit.BloodEnable, unit.fourattribute,
                     static_cast<int32>(monster->monsterCreateType), monster->SacrificeSavior, unit.monsterFeture});
  // A monster made from a player's role can't be rebuilt from its id alone. Camp and serialized
  // role go along, and BuildImage reads both.
  if (monster->otherRoleInfoRes) {
    made->kind_.Set(Kind::Image);
    made->camp_.Set(unit.Kyv2NewCamp);
    made->m_RoleInfoData.Set(monster->otherRoleInfoRes->SerializeAsString());
  }
  // Written before the spawn, so that the others find the real place at once and not the
  // variable's first value.
  made->NetworkPosVariable.Set(monster->GetPos());
  made->Get<RelayObject>()->Spawn(RelayManager::kHost);
  // One that isn't seen yet takes the usual way through Show. One in plain sight is shown to the
  // others right now, then put in its place.
  if (!isSeen) return;
  made->ShowClientElseClientRpc();
  made->SetPositionClientRpc();
}

void NetworkMonsterServer::SetEntityId(const NetworkMonsterId& monster) {
  m_Monsterid.Set(monster.monsterId);
  m_monsterFeture.Set(monster.feature);
  m_monsterGroupID.Set(monster.groupId);
  m_refreshGroupID.Set(monster.refreshGroup);
  m_bloodEnable.Set(monster.bloodEnable);
  m_fourattribute.Set(monster.fourattribute);
  m_createType.Set(monster.createType);
  m_SacrificeSavior.Set(monster.SacrificeSavior);
}

void NetworkMonsterServer::SetEntryId(const SummonedMonster& monster) {
  // An objectId of -1 stands for a hero as the summoner. Any other value is the network id of the
  // summoning monster, which BuildSummoned looks up.
  kind_.Set(monster.objectId == -1 ? Kind::OfHero : Kind::OfMonster);
  m_Monsterid.Set(monster.monsterID);
  m_monsterFeture.Set(monster.fetureId);
  m_monsterGroupID.Set(monster.monsterGroupID);
  m_bloodEnable.Set(monster.bloodEnable);
  m_pos.Set(monster.mPos);
  m_objectId.Set(monster.objectId);
  m_UID.Set(monster.UID);
  userRoleAttr.Set(monster.useRoleAttr);
}

void NetworkMonsterServer::SetRoleAIEntryId(const Proto::CS::OtherRoleInfoRes& roleInfo) {
  kind_.Set(Kind::Robot);
  m_bloodEnable.Set(true);
  // The whole role travels as serialized text, and RobotRole turns it back into a message on each
  // machine.
  m_RoleInfoData.Set(roleInfo.SerializeAsString());
}

// ---- Everybody makes a copy

void NetworkMonsterServer::Awake() {
  using Monster = NetworkMonsterServer;
  // The listeners can be added before there is a monster, because they do nothing on the host or
  // while the copy has no model. What they miss by that, Appear and FollowHost make up for.
  NetworkHp.OnChanged.Add(On<&Monster::RoleHpValueChanged>(this));
  NetworkMaxHp.OnChanged.Add(On<&Monster::RoleMaxHpValueChanged>(this));
  NetworkElements.OnChanged.Add(On<&Monster::ElementsChanged>(this));
  NetworkShield.OnChanged.Add(On<&Monster::ShieldChanged>(this));
}

void NetworkMonsterServer::OnNetworkSpawn() {
  // The member who leaves may be the last one whose wish was missing. If 0 and 1 have asked and 2
  // goes, the monster must appear now, as no further wish will come.
  if (IsHost()) NetManager()->OnClientDisconnected.Add(On<&NetworkMonsterServer::ShowOnceAllWant>(this));
  // A member who joins late may get the object before the level is loaded, so building waits for
  // the level.
  if (IsOfRunningBattle() && !GameRunnerPvp::levelLoadFinish)
    StartRoutine(BuildInLevel());
  else
    Build();
}

// The host's has fallen, and is gone before this one could be seen: nobody is left to fight.
void NetworkMonsterServer::OnNetworkDespawn() {
  if (!IsHost() && mEntityMonster && mEntityMonster->isPreload)
    BattleLogicManager::Instance()->RemoveEntity(mEntityMonster);
}

// This member has joined a ranked battle that was on already.
bool NetworkMonsterServer::IsOfRunningBattle() const {
  auto rooms = MultiplayManager::Instance();
  return !IsHost() && rooms->SelectMode == MultiplayerType::InstanceRank && rooms->RoomProperty &&
         rooms->RoomProperty->InstanceRankType != 0;
}

Routine NetworkMonsterServer::BuildInLevel() {
  while (!GameRunnerPvp::levelLoadFinish) AWAIT(NextFrame());
  Build();
}

void NetworkMonsterServer::Build() {
  // The host's shared monster is here already, and a second build would put another beside it.
  if (mEntityMonster) return;
  switch (kind_) {
    case Kind::OfBattle: return BuildMonster();
    case Kind::OfMonster:
    case Kind::OfHero: return BuildSummoned();
    case Kind::Robot: return BuildRobot();
    case Kind::Image: return BuildImage();
  }
}

void NetworkMonsterServer::BuildMonster() {
  // The copy is stored before its model is asked for, so other methods can meet a monster without
  // a model and have to check m_EntityGo.
  auto monster = mEntityMonster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  monster->m_NetworkMonsterServer = this;
  monster->Preload();
  monster->isTaken = m_monsterGroupID != 0 || IsOfRunningBattle();  // it isn't a spare one
  // Without a model the completing step is left out, and the copy stays unfinished.
  monster->mInitCB = {this, [this](Handle<SceneObject> model, Handle<Object>) {
                        if (model) OnMonsterLoaded();
                      }};
  monster->CreateActualModel(m_Monsterid);
}

// Builds the copy and ties it to its summoner without waiting for the model. Place, battle entry
// and the host's properties follow in OnSummonedLoaded.
void NetworkMonsterServer::BuildSummoned() {
  auto monster = mEntityMonster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  UnitMonsterInfo& unit = *monster->monsterInfo;
  monster->m_NetworkMonsterServer = this;
  unit.monsterFeture = m_monsterFeture;
  // Heroes summon friends and monsters summon enemies. The finer Kyv2NewCamp is copied from the
  // summoner in JoinSummoner.
  unit.camp = kind_ == Kind::OfHero ? UnitCamp::FRIENDLY : UnitCamp::ENERMY;
  monster->mInitCB = {this, [this](Handle<SceneObject> model, Handle<Object>) {
                        if (model) OnSummonedLoaded();
                      }};
  monster->CreateActualModel(m_Monsterid);

  if (kind_ == Kind::OfMonster) {
    auto object = NetManager()->Find(static_cast<uint64>(m_objectId.Value()));
    auto summoner = object ? object->Get<NetworkMonsterServer>() : nullptr;
    // If the summoner is gone or has no copy here, null is passed on and the monster keeps the
    // camp it was made with.
    return JoinSummoner(summoner ? summoner->EntityMonster() : nullptr);
  }
  auto hero = MemberHeroes::Of(OwnerClientId());
  if (!hero) return;
  monster->m_Launcher = hero;
  // The monster takes the hero's property layers and levels. OnSummonedLoaded then skips
  // InitProperty, which would put values by the host's progress in their place.
  if (userRoleAttr) {
    unit.InitPlayMonsterMonsterProperty(hero->roleInfo->RoleNetInfo());
    unit.InitMonsterFeture();
    unit.SetLevel(hero->roleInfo->Level());
    unit.SetExLevel(hero->roleInfo->ExLevel());
  }
  JoinSummoner(hero);
}

// It fights on the summoner's side, and goes with the affix.
void NetworkMonsterServer::JoinSummoner(Handle<EntityBase> summoner) {
  if (!summoner) return;
  mEntityMonster->monsterInfo->Kyv2NewCamp = summoner->GetUnitInfo()->Kyv2NewCamp;
  // The summoner's affix is found by the UID that came along, and keeps the monster in its own
  // list of those summoned.
  for (auto& [affix, summoned] : summoner->GetUnitInfo()->EntryControl()->summoneds)
    if (affix->UID == m_UID) summoned.push_back(mEntityMonster);
}

::Shared<Proto::CS::OtherRoleInfoRes> NetworkMonsterServer::RobotRole() const {
  // Gives null both for no text and for text that can't be parsed, so callers need one check. The
  // test for empty text is separate because protobuf can read nothing as a valid message full of
  // defaults.
  auto role = MakeShared<Proto::CS::OtherRoleInfoRes>();
  return !m_RoleInfoData.Value().empty() && role->ParseFromString(m_RoleInfoData) ? role : nullptr;
}
// Goes by the kind alone, so a robot may be in the list before its copy has been built.
std::vector<Handle<NetworkMonsterServer>> NetworkMonsterServer::Robots() {
  std::vector<Handle<NetworkMonsterServer>> robots;
  for (auto& [id, object] : GameNetPortal::Instance()->NetManager()->Objects()) {
    auto monster = object ? object->Get<NetworkMonsterServer>() : nullptr;
    if (monster && monster->kind_ == Kind::Robot) robots.push_back(monster);
  }
  return robots;
}

void NetworkMonsterServer::BuildRobot() {
  auto role = RobotRole();
  if (!role) return Console::Error("A robot comes without its role");
  auto loaded = [this](Handle<EntityMonsterNormal> robot) {
    robot->m_EntityGo->name = "RoleAI";
    // Set here and again after Make, so the link is there whether the model is loaded during that
    // call or later.
    robot->m_NetworkMonsterServer = this;
    robot->Show();
  };
  auto monster = mEntityMonster = RobotHeroes::Make(role, Data::CampFRIENDLY, "monster_player_pvp_06", false,
                                                    Action<Handle<EntityMonsterNormal>>(this, loaded));
  monster->m_NetworkMonsterServer = this;
  monster->monsterInfo->camp = UnitCamp::FRIENDLY;
  // The running mode keeps its own list of players led by the AI. Without a mode there is nothing
  // to enter the robot in.
  if (auto mode = RelaySceneClient::Instance) mode->networkPlayerAIList.push_back(monster);
}

// Of another player: an invader, or help.
void NetworkMonsterServer::BuildImage() {
  auto role = RobotRole();
  if (!role) return Console::Error("An image comes without its player");
  auto monster = mEntityMonster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  monster->m_NetworkMonsterServer = this;
  monster->monsterCreateType = static_cast<MonsterCreateType>(m_createType.Value());
  monster->SacrificeSavior = m_SacrificeSavior;
  monster->mInitCB = {this, [this](Handle<SceneObject> model, Handle<Object>) {
                        if (model) OnImageLoaded();
                      }};
  monster->CreaterUserPlayerAttr(m_Monsterid, role, static_cast<Data::Camp>(camp_.Value()));
}

// Makes the monster as strong as the host's progress does.
void NetworkMonsterServer::InitProperty() {
  auto host = GameNetPortal::Host();
  mEntityMonster->monsterInfo->InitMonsterProperty(-1, host->DifficultyMode, host->UserTopLevel);
}

void NetworkMonsterServer::OnMonsterLoaded() {
  // Group 0 marks a spare one, loaded ahead: it gets no properties and no news is sent of it.
  if (m_monsterGroupID == 0) return;
  UnitMonsterInfo& unit = *mEntityMonster->monsterInfo;
  unit.monsterFeture = m_monsterFeture;
  // In PVP the properties don't depend on the host's progress, so InitProperty is left out there.
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP))
    unit.InitPVPMonsterProperty();
  else
    InitProperty();
  unit.camp = UnitCamp::ENERMY;
  // Sent only once feature, properties and camp are set, as whoever listens gets the monster
  // itself and may read them.
  for (auto news : {MsgConst::Msg_MonsterCreated, MsgConst::Msg_ModelLoadSuccess})
    MessageDispatcher<MsgConst>::SendMessage(news, 0, mEntityMonster);
  BattleSceneManager::Instance()->LoadNetMonsterSuccess(Birth(), mEntityMonster);
}

// Puts together from the synced variables what the host asked for, so that each machine can report
// or order the same monster. The camp is fixed, since only monsters of the battle come this way
// and they are enemies.
MonsterBirth NetworkMonsterServer::Birth() const {
  return {.monsterGroupID = m_monsterGroupID,
          .monsterID = m_Monsterid,
          .fetureId = m_monsterFeture,
          .bloodEnable = m_bloodEnable,
          .fourattribute = m_fourattribute,
          .createType = static_cast<MonsterCreateType>(m_createType.Value()),
          .SacrificeSavior = m_SacrificeSavior,
          .refreshGroupID = m_refreshGroupID,
          .camp = Data::CampENERMY};
}

// Nobody would hear that their models are there, or that a friend has loaded them, and the battle would wait for them.
void NetworkMonsterServer::BringLoadingAgain() {
  for (auto& [id, object] : GameNetPortal::Instance()->NetManager()->Objects()) {
    auto monster = object ? object->Get<NetworkMonsterServer>() : nullptr;
    // Only battle monsters that haven't been shown yet matter here; the other kinds pass as null
    // and are skipped.
    const auto copy = monster && monster->kind_ == Kind::OfBattle ? monster->mEntityMonster : nullptr;
    if (!copy || !copy->isPreload) continue;
    // Two ways out. A copy without a model is ordered again from its group. One for which the host
    // has already asked is shown here at once, without the wishes that are still missing.
    if (!copy->m_EntityGo && monster->m_monsterGroupID != 0)
      BattleSceneManager::Instance()->CreateAtGroup(1, monster->Birth());
    else if (monster->wantItShown_.contains(RelayManager::kHost))
      copy->ShowLocal();
  }
}

void NetworkMonsterServer::OnSummonedLoaded() {
  if (m_monsterGroupID == 0) return;
  UnitMonsterInfo& unit = *mEntityMonster->monsterInfo;
  // Properties by the host's progress are also the way out when the hero's were wanted but the
  // hero wasn't found.
  if (!userRoleAttr || !mEntityMonster->m_Launcher) InitProperty();
  unit.refreshGroup = m_refreshGroupID;
  unit.BloodEnable = m_bloodEnable;
  // The place comes from the summoning itself and is set before the monster is shown. On the host,
  // LateUpdate then passes it on as the synced place.
  mEntityMonster->m_EntityGo->SetPosition(m_pos);
  mEntityMonster->Show();
  BattleLogicManager::Instance()->AddEntity(mEntityMonster);
  SoulManager::Instance()->CreateMonsterSoul(mEntityMonster);
  SceneDropingManager::Instance()->CreateMonsterDrop(mEntityMonster);
}

// An image doesn't gather wishes: it appears on each machine as soon as its own model is there. It
// takes the host's place before that, so that it isn't seen jumping.
void NetworkMonsterServer::OnImageLoaded() {
  TakePlace();
  BattleLogicManager::Instance()->AddEntity(mEntityMonster);
  SoulManager::Instance()->CreateMonsterSoul(mEntityMonster);
  SceneDropingManager::Instance()->CreateMonsterDrop(mEntityMonster);
  Appear();
}

// ---- The host's copy leads

static int32 ShieldBuffOf(const UnitMonsterInfo& unit) {
  // The first running buff that fits is taken. If none does, the result is 0, which ShieldChanged
  // reads as no buff to give.
  auto shield = std::ranges::find_if(unit.currentbuffs, [&](auto& running) {
    return running.value && running.value->hurt_type() == "33" && unit.CheckBuffIsmechanis(running.key);
  });
  return shield == unit.currentbuffs.end() ? 0 : shield->key;
}

// On the host this publishes the monster's state, and on the others it hands over to FollowHost.
// Nothing is written until the model is there, so a maximum HP of 0 tells the others that the host
// hasn't reported yet.
void NetworkMonsterServer::LateUpdate() {
  if (!IsHost()) return FollowHost();
  if (!mEntityMonster || !mEntityMonster->m_EntityGo) return;
  UnitMonsterInfo& unit = *mEntityMonster->monsterInfo;
  NetworkPosVariable.Set(mEntityMonster->m_EntityGo->Position());
  trail.Note(NetworkPosVariable);
  NetworkRotVariable.Set(mEntityMonster->m_EntityGo->LocalEulerAngles());
  NetworkHp.Set(unit.IsDie ? 0 : unit.Hp());  // some fall at once, whatever life they have
  NetworkMaxHp.Set(unit.HpMax());
  NetworkcurEndurance.Set(ToInt(unit.EnduranceLogic()->CurEndurance()));
  NetworkMaxEndurance.Set(ToInt(unit.EnduranceLogic()->MaxEndurance()));
  NetworkElements.Set(unit.erEntity()->Loads());
  // Must come before the shield is written, for two reasons: the comparison needs the old value,
  // and ShieldChanged needs the buff when it hears of the growth. From 0 to 500 the buff is looked
  // up; from 500 down to 300 the known one stays.
  if (unit.ShieldHp > NetworkShield) NetworkShieldBuff.Set(ShieldBuffOf(unit));
  NetworkShield.Set(unit.ShieldHp);
  aiXml_.Set(mEntityMonster->fsmMotion->aiXml);
  aim_.Set(FighterId(mEntityMonster->LockTarget()));
  if (kind_ == Kind::Robot) NetworkDamageNum.Set(unit.RealTotalHurt);
}

// The one check for whether the host's values apply here. It gives null on the host, before the
// model is loaded, and while isRidden is set, so that a ridden monster isn't pulled back to the
// host's place.
Handle<EntityMonsterNormal> NetworkMonsterServer::Follower() const {
  const bool follows = !IsHost() && mEntityMonster && mEntityMonster->m_EntityGo && !isRidden;
  return follows ? mEntityMonster : nullptr;
}

void NetworkMonsterServer::FollowHost() {
  auto monster = Follower();
  if (!monster) return;
  // Compared first, so that the AI isn't started afresh in every frame.
  if (monster->fsmMotion->aiXml != aiXml_.Value()) monster->UseAI(aiXml_);
  // If the fighter can't be found here, the last target stays.
  if (auto aim = FighterOf(*NetManager(), aim_)) monster->SetLockTarget(aim);
  // The listener turns a fall away as long as the copy is unseen, and an unchanged value isn't
  // announced again, so the fall is tried here in each frame. The check of the maximum keeps a
  // monster without a report, whose HP reads 0, from dying.
  if (NetworkMaxHp > 0 && NetworkHp < 1) RoleHpValueChanged(0, NetworkHp);
  if (NetworkMaxHp > 0) TakeEndurance(*monster->monsterInfo->EnduranceLogic());
  Vector3 place = monster->m_EntityGo->Position();
  // Moves place some way towards the host's, so the copy glides there where TakePlace would jump.
  pursuit_.StepTo(place, NetworkPosVariable);
  monster->m_EntityGo->SetPosition(place);
  Vector3 angles = NetworkRotVariable;
  // Only the turn about the upright axis is smoothed. The other two angles are taken from the host
  // as they are.
  float facing = monster->m_EntityGo->LocalEulerAngles().y;
  pursuit_.TurnTo(facing, angles.y);
  angles.y = facing;
  monster->m_EntityGo->SetLocalEulerAngles(angles);
}
void NetworkMonsterServer::TakePlace() {  // without the way there
  auto monster = Follower();
  if (!monster) return;
  monster->m_EntityGo->SetPosition(NetworkPosVariable);
  monster->m_EntityGo->SetLocalEulerAngles(NetworkRotVariable);
}

// The old value isn't used, which is why other methods call this with 0 to apply the present HP.
// Health is taken over first, and below 1 the monster dies here as well.
void NetworkMonsterServer::RoleHpValueChanged(const int32&, const int32& hp) {
  auto monster = Follower();
  if (!monster || (hp < 1 && monster->isPreload)) return;  // it falls once it is seen here
  UnitMonsterInfo& unit = *monster->monsterInfo;
  TakeHealth(unit, hp);
  if (hp >= 1 || unit.IsDie) return;
  // Set before the events go out. FollowHost calls this again in each frame while HP is 0, and the
  // check above then ends it, so the monster dies only once.
  unit.IsDie = true;
  monster->SendEvent(StateEventType::FSM_EVENT_DIE);
  monster->logicDie();
}
// The maximum may arrive after the HP, so the HP is applied again on top of it.
void NetworkMonsterServer::RoleMaxHpValueChanged(const int32&, const int32&) { RoleHpValueChanged(0, NetworkHp); }

// A maximum that has grown takes HP along when it is first read: that comes before the host's HP.
void NetworkMonsterServer::TakeHealth(UnitMonsterInfo& unit, int32 hp) {
  auto& layers = unit.RoleNetInfo();
  // The host's maximum already has everything in it. It goes whole into the base layer and the two
  // equipment layers are emptied, or the copy's own values there would be added: 1200 has to stay
  // 1200.
  layers.mutable_base_layer()->set_hp(NetworkMaxHp);
  layers.mutable_equip_layer()->set_hp(0);
  layers.mutable_equip_append_layer()->set_hp(0);
  unit.HpMax();
  unit.SetHp(hp);
}

// Blows that are seen here tire it as well, often after the host has said what is left.
void NetworkMonsterServer::TakeEndurance(IEnduranceSystem& gauge) {
  const int32 max = NetworkMaxEndurance, left = NetworkcurEndurance;
  // Compared as whole numbers, because that is how the host sends them; a mere fraction of
  // difference doesn't set the gauge anew. The maximum goes first, so that the current value meets
  // the right limit.
  if (ToInt(gauge.MaxEndurance()) != max) gauge.SetMaxEndurance(static_cast<float>(max));
  if (ToInt(gauge.CurEndurance()) != left) gauge.SetCurEndurance(static_cast<float>(left));
}
// Of who is ridden, too: the host alone lets them drain.
void NetworkMonsterServer::ElementsChanged(const int32&, const int32& loads) {
  if (IsHost() || !mEntityMonster || !mEntityMonster->m_EntityGo) return;
  mEntityMonster->monsterInfo->erEntity()->TakeLoads(loads);
}
// Who has joined since hasn't seen the movement that gives it.
void NetworkMonsterServer::ShieldChanged(const int32& before, const int32& left) {
  auto monster = Follower();
  if (!monster) return;
  UnitMonsterInfo& unit = *monster->monsterInfo;
  // A shield here is only ever cut down to the host's by this line. It grows through the buff
  // below, not by being set.
  if (unit.ShieldHp > left) unit.ShieldHp = left;
  // The buff is given only when the host's shield has grown, none is left here and the buff is
  // known. Appear passes 0 as the old value, so a shield of 500 from before the model was loaded
  // counts as growth.
  if (left <= before || unit.ShieldHp > 0 || NetworkShieldBuff == 0) return;
  unit.SetBuffIsmechanisValue(NetworkShieldBuff, 0);
  unit.SetBuffValueToNeed(NetworkShieldBuff, true);
}

// ---- It appears for all at once

void NetworkMonsterServer::Show() {
  ShowServerRpc();
  SetPositionServerRpc();
}

void NetworkMonsterServer::Leave() {
  if (kind_ != Kind::Robot) Destroy(object);  // what a robot has done counts until the battle's end
}

void NetworkMonsterServer::ShowServerRpc() {
  // Each Rpc method here opens with such a check. Where the call is made, it is sent on and the
  // method ends; where it is to be carried out, the check gives false and the rest runs.
  if (SentToHostByAnybody<&NetworkMonsterServer::ShowServerRpc>()) return;
  wantItShown_.insert(Sender());
  ShowOnceAllWant();
}

void NetworkMonsterServer::ShowOnceAllWant() {
  // One connected member who hasn't asked holds the monster back for all. A set keeps the wishes,
  // so asking twice counts once.
  for (auto& member : NetManager()->ConnectedClients())
    if (!wantItShown_.contains(member.id)) return;
  // Emptied before the call goes out. A later Show gathers wishes from the start, and a member
  // leaving afterwards doesn't set it off again.
  wantItShown_.clear();
  ShowClientRpc();
}

void NetworkMonsterServer::ShowClientRpc() {
  if (SentToAll<&NetworkMonsterServer::ShowClientRpc>()) return;
  Appear();
}
void NetworkMonsterServer::ShowClientElseClientRpc() {
  if (SentToAll<&NetworkMonsterServer::ShowClientElseClientRpc>()) return;
  // Share calls this when the host's monster is in plain sight, so the host's copy needs nothing.
  if (!IsHost()) Appear();
}

// The host's may have been hit while this one loaded.
void NetworkMonsterServer::Appear() {
  if (!mEntityMonster) return;
  // Showing comes before the HP, because a fall is turned away while isPreload is still set.
  mEntityMonster->ShowLocal();
  if (NetworkMaxHp > 0) RoleHpValueChanged(0, NetworkHp);
  ShieldChanged(0, NetworkShield);
}

void NetworkMonsterServer::SetPositionServerRpc() {
  if (SentToHostByAnybody<&NetworkMonsterServer::SetPositionServerRpc>()) return;
  SetPositionClientRpc();
}
// The call carries no place: each member reads the synced one on arrival. On the host nothing
// moves, as Follower gives null there.
void NetworkMonsterServer::SetPositionClientRpc() {
  if (SentToAll<&NetworkMonsterServer::SetPositionClientRpc>()) return;
  TakePlace();
}

// ---- What it does

void NetworkMonsterServer::PlayeAnim(const std::string& name) { PlayAnimClientRpc(name); }
// Unlike the state changes below, this runs on the host's copy as well, so whoever calls it
// needn't play the animation beforehand.
void NetworkMonsterServer::PlayAnimClientRpc(const std::string& name) {
  if (SentToAll<&NetworkMonsterServer::PlayAnimClientRpc>(name)) return;
  if (auto anim = mEntityMonster && mEntityMonster->m_ActorCtrl ? mEntityMonster->CurAnimCtrl() : nullptr)
    anim->Play(name, 0);
  else
    Console::Info("A monster isn't there yet, and doesn't play " + name);
}

void NetworkMonsterServer::ChangeState(const std::string& name) {
  // Only the owner's call goes out, and from anybody else it ends here without effect.
  if (IsOwner()) ChangeStateClientRpc(name);
}
void NetworkMonsterServer::ChangeStateClientRpc(const std::string& name) {
  if (SentToAll<&NetworkMonsterServer::ChangeStateClientRpc>(name)) return;
  // The host's copy leads and isn't changed by this call; only the others follow.
  if (!IsHost() && mEntityMonster) mEntityMonster->ChangeStatePvp(name);
}

void NetworkMonsterServer::UpdateStateEventClientRpc(StateEventType state, const std::string& args) {
  if (SentToAll<&NetworkMonsterServer::UpdateStateEventClientRpc>(state, args)) return;
  if (!IsHost() && mEntityMonster) mEntityMonster->SendEvent(state, {args});
}

// The number isn't shown here directly. It goes to the host and from there to all, the sender
// included, so showing it at once would show it twice.
void NetworkMonsterServer::NormalHurtView(bool _isCrit, int32 _hpHurt, int32 skillType) {
  NormalHurtViewServerRpc(_isCrit, _hpHurt, skillType);
}
void NetworkMonsterServer::NormalHurtViewServerRpc(bool _isCrit, int32 _hpHurt, int32 skillType) {
  if (SentToHost<&NetworkMonsterServer::NormalHurtViewServerRpc>(_isCrit, _hpHurt, skillType)) return;
  NormalHurtViewClientRpc(_isCrit, _hpHurt, skillType);
}
void NetworkMonsterServer::NormalHurtViewClientRpc(bool _isCrit, int32 _hpHurt, int32 skillType) {
  if (SentToAll<&NetworkMonsterServer::NormalHurtViewClientRpc>(_isCrit, _hpHurt, skillType)) return;
  if (mEntityMonster) mEntityMonster->NormalHurtView(_isCrit, _hpHurt, static_cast<HurtType>(skillType), false);
}

void NetworkMonsterServer::JXCreateEntryMonsterServerRpc(const SummonedMonster& monster) {
  if (SentToHost<&NetworkMonsterServer::JXCreateEntryMonsterServerRpc>(monster) || !mEntityMonster) return;
  SummonedMonster summoned = monster;
  // The id in the message is replaced by that of the member who really sent it, so the owner and
  // the limit in Summon go by the sender.
  summoned.cliendId = Sender();
  mEntityMonster->CreateEntryMonsterLocal(summoned);
}

void NetworkMonsterServer::ExecuteServerRpc() {
  if (SentToHostByAnybody<&NetworkMonsterServer::ExecuteServerRpc>()) return;
  // The host measures with its own copies: the sender's hero must be alive and nearer than this.
  // At 5.9 it works, at exactly 6 it doesn't.
  constexpr float kReach = 6;
  auto hero = MemberHeroes::Of(Sender());
  const bool isThere = mEntityMonster && hero && !hero->roleInfo->IsDie &&
                       Vector3::Distance(hero->GetPos(), mEntityMonster->GetPos()) < kReach;
  // Only the host's copy is killed here. Its LateUpdate then writes an HP of 0, and with that the
  // others let theirs fall.
  if (isThere && !mEntityMonster->monsterInfo->IsDie) mEntityMonster->BeKilled(nullptr);
}

void NetworkMonsterServer::Calls(RelayCalls& calls) {
  using Monster = NetworkMonsterServer;
  // Every Rpc method above is entered here, and a new one has to be added to the list as well.
  calls.Add<&Monster::ShowServerRpc, &Monster::ShowClientRpc, &Monster::ShowClientElseClientRpc,
            &Monster::SetPositionServerRpc, &Monster::SetPositionClientRpc, &Monster::PlayAnimClientRpc,
            &Monster::ChangeStateClientRpc, &Monster::UpdateStateEventClientRpc, &Monster::NormalHurtViewServerRpc,
            &Monster::NormalHurtViewClientRpc, &Monster::JXCreateEntryMonsterServerRpc, &Monster::ExecuteServerRpc>();
}
