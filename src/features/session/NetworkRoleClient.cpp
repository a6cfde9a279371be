#include "features/session/NetworkRoleClient.h"

#include <algorithm>
#include <numeric>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MessageDispatcher.h"
#include "core/TagManager.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_SPState_info.pb.h"
#include "data/data_role_SPstate.pb.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/ClientGameNetPortal.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/RelaySceneClient.h"
#include "net/relay/RelayManager.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/BoneCamera.h"
#include "player/MotionState.h"
#include "player/moves/MoveControl.h"
#include "player/moves/RidingManager.h"
#include "ui/SmallWords.h"
#include "ui/bars/HudTextManager.h"

static bool IsInNest() { return DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_MultiplayerNest; }

Handle<EntityPlayerMain> NetworkRoleClient::Hero() const { return roleServer->EntityPlayer(); }

void NetworkRoleClient::Awake() {
  RoleData = Get<NetworkRoleData>();
  roleServer = Get<NetworkRoleServer>();
  using Client = NetworkRoleClient;
  RoleData->RoleHpVariable.OnChanged.Add(On<&Client::RoleHpValueChanged>(this));
  RoleData->RoleElementsVariable.OnChanged.Add(On<&Client::RoleElementsChanged>(this));
  RoleData->RoleEnduranceVariable.OnChanged.Add(On<&Client::RoleEnduranceValueChanged>(this));
  RoleData->RoleStanceVariable.OnChanged.Add(On<&Client::RoleStanceValueChanged>(this));
  RoleData->RoleWeakStateVariable.OnChanged.Add(On<&Client::RoleWeakStateValueChanged>(this));
  NetworkCurStatus.OnChanged.Add(On<&Client::CurStatusValueChanged>(this));
  NetworkUseLockCamera.OnChanged.Add(On<&Client::UseLockCameraValueChanged>(this));
  NetworkMoveCtrlIsNowDirect.OnChanged.Add(On<&Client::MoveIsClickedValueChanged>(this));
  NetworkMoveCtrlIsMoveType.OnChanged.Add(On<&Client::MoveIsMoveTypeValueChanged>(this));
  NetworkDamageNum.OnChanged.Add(On<&Client::DamageNumChanged>(this));
  NetworkPosVariable.OnChanged.Add(On<&Client::PosValueChanged>(this));
}

void NetworkRoleClient::OnNetworkSpawn() {
  object->SetPosition(NetworkPosVariable);
  place_ = NetworkPosVariable;
  StartRTT = IsOwner() && !IsHost();
  LoadPVPRoleData();
}

void NetworkRoleClient::LoadPVPRoleData() {
  auto member = GameNetPortal::Instance()->ConnectPlayerDic.Or(OwnerClientId());
  if (!member) return Console::Error("A hero comes whose player isn't in the room");
  member->NetworkRole = Get<RelayObject>();
  RelaySceneClient::Instance->CraeteRoleModel(IsOwner(), object, member);
  QuestNetInfo::pvPCount = {};
}

// ---- What this client says

// Whose machine sleeps, or whose cable is out, keeps his seat for the service. The others would wait for him before
// each new foe; and while the host's sleeps, all foes stand still.
void NetworkRoleClient::NoticeSilence() {
  constexpr double kMoment = 1;                 // s; if this machine has slept, it was no more than that
  const double kPatience = IsHost() ? 60 : 90;  // s; who leaves his host has lost the fight
  const double now = Time::RealtimeSinceStartup();
  silence_ += std::min(now - std::exchange(lookedAt_, now), kMoment);
  if (silence_ < kPatience) return;
  silence_ = 0;
  if (IsHost()) return NetManager()->DisconnectClient(OwnerClientId());
  auto portal = GameNetPortal::Instance()->m_ClientPortal;
  portal->Invoke(On<&ClientGameNetPortal::LeaveSilentHost>(portal.Get()), 0);  // this hero goes with the room
}

// As the host has it. One of both games sees him change his shape first, and with it his maximum: until the other does,
// his share counts.
int32 NetworkRoleClient::LifeHere(UnitRoleInfo& role) const {
  const int32 life = RoleData->RoleHpVariable, there = RoleData->RoleHpMaxVariable, here = role.HpMax();
  if (IsHost() || life < 1 || there < 1 || there == here) return life;
  return std::max(ToInt(static_cast<double>(life) * here / there), 1);
}

void NetworkRoleClient::Update() {
  if (IsHost() != IsOwner()) NoticeSilence();
  Ping();
  auto hero = Hero();
  if (!hero || !hero->RoleEnduranceView) return;
  if (IsHost()) {
    NetworkDamageNum.Set(hero->roleInfo->DamageNum);
  } else {  // not what this game has counted, taken or healed itself: all read the same
    hero->roleInfo->DamageNum = NetworkDamageNum;
    if (RoleData->RoleHpVariable > 0) hero->roleInfo->SetHp(LifeHere(*hero->roleInfo));
  }
  if (!IsOwner()) {
    SeeForm(*hero);
    return SeeRide(*hero);
  }
  NetworkCurStatus.Set(hero->RoleEnduranceView->EnduranceLogic->StatusId());
  NetworkUseLockCamera.Set(hero->UseLockCamera);
  const MoveControl& move = *hero->m_ActorCtrl->_moveCtrl;
  NetworkMoveCtrlIsNowDirect.Set(move.nowDirect);
  NetworkMoveCtrlIsMoveType.Set(static_cast<int32>(move.moveType));
}

// Tells or takes over where the hero is, after all that moves him in this frame.
void NetworkRoleClient::LateUpdate() {
  auto hero = Hero();
  if (!hero || !hero->m_EntityGo) return;
  if (!IsOwner()) return FollowPlayer(*hero);
  NetworkPosVariable.Set(hero->m_EntityGo->Position());
  NetworkRotVariable.Set(hero->m_EntityGo->EulerAngles().y);
}

static bool HasFloor(Vector3 place) {
  constexpr float kDeep = 50;
  return Physics::Raycast({place + Vector3::up, -Vector3::up}, kDeep, TagManager::FloorLayerMask).has_value();
}

// He says where he is. Nobody leaves the floor that he stands on.
void NetworkRoleClient::PosValueChanged(const Vector3& before, const Vector3& place) {
  if (IsHost() && !HasFloor(place) && HasFloor(place_)) return;
  place_ = place;
  constexpr float kSaddle = 1;  // m beside who stands on the ground; nobody rides so far in a frame
  auto hero = IsOwner() ? nullptr : Hero();
  if (!hero || hero->CurrentMotionState != MotionState::RIDING || Vector3::Distance(before, place) < kSaddle) return;
  hero->m_EntityGo->SetPosition(place);  // his movement has carried him up or down
  pursuit_ = {};
}

// Heroes are set elsewhere when they come, return to life or go through a door, not all the time.
void NetworkRoleClient::FollowPlayer(EntityPlayerMain& hero) {
  constexpr float kFastest = 30, kFar = 4;  // m/s, of rolls and charges; m
  constexpr double kBetween = 5;            // s
  const Vector3 from = hero.m_EntityGo->Position();
  Vector3 place = from;
  pursuit_.StepTo(place, place_);
  const Vector3 way = place - from;
  const float most = kFastest * Time::deltaTime;
  if (way.Length() > kFar && Time::unscaledTime > setAt_ + kBetween)
    setAt_ = Time::unscaledTime;
  else if (way.Length() > most)
    place = from + way * (most / way.Length());
  hero.m_EntityGo->SetPosition(place);
  Vector3 angles = hero.m_EntityGo->EulerAngles();
  pursuit_.TurnTo(angles.y, NetworkRotVariable);
  hero.m_EntityGo->SetRotation(Quaternion::Euler(angles.x, angles.y, angles.z));
}

// Events tell what becomes of him. What he is already when he is first seen here, no event tells again.
void NetworkRoleClient::SeeForm(EntityPlayerMain& hero) {
  const int32 weapon = RoleData->RoleWeaponVariable;
  const bool isLoaded = (!RoleData->IsInRage || hero.BSController) && (weapon == 0 || hero.BSFController);
  if (!isLoaded) return;
  if (std::exchange(hasSeenForm_, true)) return SeeWeapon(hero);
  const int32 job = hero.roleInfo->property_id, style = hero.roleInfo->JobSign, stance = RoleData->RoleStanceVariable;
  auto tables = DataManager::Instance();
  auto info = tables->GetRoleSPStateInfo(job, stance, style);
  if (auto change = tables->GetRoleSPstate(job, 0, stance, style); change && info)
    hero.SwitchWeaponRole3ActualModelLocal(job, info->weaponroot(), change->nextweaponid(), 0, stance, true);
  if (weapon != 0) hero.ForceChangeMotionStateLocal(MotionState::SwitchWeapon, {weapon});
  if (RoleData->IsInRage) hero.BSController->NetStartBS();
  if (weapon != 0 || RoleData->IsInRage) hero.ForceChangeMotionStateLocal(MotionState::IDLE);
  if (hero.roleInfo->IsDie) hero.SendEventLocal(StateEventType::FSM_EVENT_DIE);  // he lies there as that
  auto mount = tables->GetMonsterProperty(RoleData->RoleMountVariable);
  if (mount && tables->GetRoleRidingAction(job, mount->role_res_id())) SeeMount(hero);
}

// A change that he began while this window was still loading his weapons has passed it by.
void NetworkRoleClient::SeeWeapon(EntityPlayerMain& hero) {
  constexpr double kChange = 1;  // s, longer than one takes
  const int32 weapon = RoleData->RoleWeaponVariable;
  if (!hero.BSFController || weapon == hero.roleInfo->WeaponId || hero.CurrentMotionState != MotionState::IDLE)
    sameSince_ = Time::time;
  if (Time::time < sameSince_ + kChange) return;
  hero.ForceChangeMotionStateLocal(MotionState::SwitchWeapon, {weapon});
  hero.ForceChangeMotionStateLocal(MotionState::IDLE);
}

// It fights for nobody any more, so this window has one of its own.
void NetworkRoleClient::SeeMount(EntityPlayerMain& hero) {
  auto mount = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  mount->mInitCB = {this, [this, mount, rider = Handle(&hero)](Handle<SceneObject> model, Handle<Object>) {
                      if (!rider || RoleData->RoleMountVariable == 0) return model->SetActive(false);  // not any more
                      EnableBody(*mount, false);  // nobody runs against it
                      model->SetPosition(rider->GetPos());
                      mount->StartRiding(rider);
                      rider->SendEventLocal(StateEventType::FSM_EVENT_RIDING_FIGHTING);
                    }};
  mount->CreateActualModel(RoleData->RoleMountVariable);
}

// He got up while this window was still loading his mount. The host has allowed each ride, and believes no other.
void NetworkRoleClient::SeeRide(EntityPlayerMain& hero) {
  if (IsHost()) return;
  auto object = NetManager()->Find(RoleData->SharedMountVariable);
  auto mount = object ? object->Get<NetworkMonsterServer>() : nullptr;
  auto monster = mount && !mount->isRidden ? mount->EntityMonster() : nullptr;
  if (!monster || !monster->m_EntityGo || monster->isPreload) return;
  RidingManager::Instance()->WatchRiding(monster, &hero);
  hero.SendEventLocal(StateEventType::FSM_EVENT_RIDING_FIGHTING);
}

// ---- What it hears

void NetworkRoleClient::RoleHpValueChanged(const int32& before, const int32& hp) {
  auto hero = Hero();
  if (!hero) return;
  const bool isDuel = GameAppStateManager::IsIn(GameAppState::BattlePVP);
  hero->roleInfo->SetHp(LifeHere(*hero->roleInfo));
  if (hp < 1) {
    Console::Info("The hero of member " + std::to_string(OwnerClientId()) + " has died");
    hero->roleInfo->IsDie = true;
    hero->SendEventLocal(StateEventType::FSM_EVENT_DIE);
    if (!isDuel && !IsOwner()) Tip("uiFriendHasFallen", {CommonUtil::Typed(hero->roleInfo->Name())});
  }
  if (isDuel && before > hp && hero->m_EntityGo)
    HudTextManager::Instance()->AddBeiDongHud(hero->m_EntityGo, before - hp);
  if (IsInNest()) MessageDispatcher<UIMsg>::SendMessage(UIMsg::TeamBattle_RoleHpChange, 0, OwnerClientId());
}

void NetworkRoleClient::RoleElementsChanged(const int32&, const int32& loads) {
  if (auto hero = IsHost() ? nullptr : Hero()) hero->roleInfo->erEntity()->TakeLoads(loads);
}

void NetworkRoleClient::RoleEnduranceValueChanged(const float&, const float& endurance) {
  auto hero = Hero();
  if (!hero || !hero->roleInfo->ThisEnduranceSys()->isFollower) return;
  hero->roleInfo->ThisEnduranceSys()->Follow(endurance);
  if (hero->RoleEnduranceView) hero->RoleEnduranceView->UpdateEndurance();
}

void NetworkRoleClient::RoleStanceValueChanged(const int32&, const int32& stance) {
  auto hero = Hero();
  if (!hero || IsOwner()) return;
  hero->roleInfo->ThisEnduranceSys()->SetCurStatus(stance);
  if (hero->CurrentMotionState == MotionState::IDLE) hero->PlayIdle();
}

void NetworkRoleClient::RoleWeakStateValueChanged(const bool&, const bool& weak) {
  if (auto hero = Hero()) hero->roleInfo->SetWeakState(weak);
}

void NetworkRoleClient::CurStatusValueChanged(const int32&, const int32& status) {
  auto hero = Hero();
  if (!hero || IsOwner() || !hero->RoleEnduranceView) return;
  if (auto endurance = hero->RoleEnduranceView->EnduranceLogic) endurance->SetStatusId(status);
}

void NetworkRoleClient::UseLockCameraValueChanged(const bool&, const bool& use) {
  if (auto hero = Hero(); hero && !IsOwner()) hero->UseLockCamera = use;
}

void NetworkRoleClient::TakeMove() {
  auto hero = Hero();
  if (!hero || IsOwner() || !hero->m_ActorCtrl) return;
  MoveControl& move = *hero->m_ActorCtrl->_moveCtrl;
  move.nowDirect = NetworkMoveCtrlIsNowDirect;
  move.moveType = static_cast<MoveControl::MoveType>(NetworkMoveCtrlIsMoveType.Value());
}

void NetworkRoleClient::DamageNumChanged(const int32&, const int32&) {
  if (Hero() && IsInNest())
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::TeamBattle_RoleDamageNumChange, 0, OwnerClientId());
}

// ---- How far away the host is

void NetworkRoleClient::Ping() {
  const double now = Time::RealtimeSinceStartup();
  if (!StartRTT || now - m_LastPingTime <= m_PingIntervalSeconds) return;
  const double silence = m_PingHistoryStartTimes.empty() ? 0 : now - m_PingHistoryStartTimes.begin()->value;
  PingServerRPC(m_CurrentRTTPingId);
  m_PingHistoryStartTimes[m_CurrentRTTPingId++] = now;
  m_LastPingTime = now;
  const float delay = std::max(LastRTT, static_cast<float>(silence));  // the host's machine may be asleep
  GameNetPortal::Instance()->PingText = std::to_string(ToInt(delay * 1000 * 0.5f)) + " ms ";
}

void NetworkRoleClient::PingServerRPC(int32 pingId) {
  if (SentToHost<&NetworkRoleClient::PingServerRPC>(pingId)) return;
  silence_ = 0;
  PongClientRPC(pingId);
}

void NetworkRoleClient::PongClientRPC(int32 pingId) {
  if (SentToAll<&NetworkRoleClient::PongClientRPC>(pingId)) return;
  silence_ = 0;
  auto* sent = m_PingHistoryStartTimes.Find(pingId);
  if (!sent) return;
  m_MovingWindow.push_back(static_cast<float>(Time::RealtimeSinceStartup() - *sent));
  while (m_PingHistoryStartTimes.erase(pingId)) pingId--;  // those before it have been lost
  UpdateRTTSlidingWindowAverage();
}

void NetworkRoleClient::UpdateRTTSlidingWindowAverage() {
  while (m_MovingWindow.size() > m_MaxWindowSize) m_MovingWindow.pop_front();
  LastRTT = std::accumulate(m_MovingWindow.begin(), m_MovingWindow.end(), 0.0f) / m_MaxWindowSize;
  delay_.Set(std::ranges::max(m_MovingWindow));
}

static constexpr float kFrames = 0.05f;  // s, in which both games see what has come

float NetworkRoleClient::SecondsThereAndBack() const {
  constexpr float kMost = 0.5f;  // s
  return !IsOwner() && delay_ > 0 ? std::min<float>(delay_ + kFrames, kMost) : 0;
}

void NetworkRoleClient::AwaitEscape() {
  if (!IsHost()) escapesBy_ = Time::time + LastRTT + kFrames;
}
float NetworkRoleClient::SecondsToEscape() const { return static_cast<float>(escapesBy_ - Time::time); }

void NetworkRoleClient::Calls(RelayCalls& calls) {
  calls.Add<&NetworkRoleClient::PingServerRPC, &NetworkRoleClient::PongClientRPC>();
}
