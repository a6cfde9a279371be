/*
 * Brings the fighters of a duel into the level for one member and tells the host when they are all
 * there. Heroes are made one at a time, and each model reports back through loadComplete. The
 * level and the last model can be ready in either order, so both paths end in SendReadyToServer,
 * which lets only the later one through. A mirror can stand in for the opponent; it stays paused
 * until ReleaseMirror.
 */
#include "features/session/modes/NetworkSoloMgrClient.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TimeUtil.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/DataManager.h"
#include "engine/physics/Collider.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MemberHeroes.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/RobotHeroes.h"
#include "fx/AnimCtrl.h"
#include "level/XoqComplexRefresh.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "xml_data/data_XoqEmissionData.pb.h"

void NetworkSoloMgrClient::OnNetworkSpawn() { Invoke(On<&NetworkSoloMgrClient::LoadMangerReady>(this), 1); }

void NetworkSoloMgrClient::LoadMangerReady() { netServer->ClientLoadMangerServerRpc(); }

void NetworkSoloMgrClient::CraeteRoleModel(bool isOwner, Handle<SceneObject> playerObj,
                                           Handle<NetworkUserData> userData) {
  // The hero is filed in playerMain or networkPlayerList because loadComplete gets only the model
  // and finds its hero there again.
  auto hero = MemberHeroes::Make(isOwner, playerObj, On<&NetworkSoloMgrClient::loadComplete>(this));
  if (isOwner)
    playerMain = hero;
  else
    networkPlayerList.push_back(hero);
  // The key is the role's id, not the client's. A mirror is filed the same way, so affixes reach
  // either kind of fighter.
  playerMainDic[userData->UID] = hero;
  MemberHeroes::Fill(*hero, *userData, static_cast<PvpAttrType>(MultiplayManager::Instance()->RoomProperty->PvpMode));
  playerObj->Get<NetworkRoleServer>()->SetEntityPlayer(hero);
}

void NetworkSoloMgrClient::loadComplete(Handle<SceneObject> go, Handle<Object>) {
  localNetworkPlayerCount++;
  if (playerMain && playerMain->m_EntityGo == go) {
    MemberHeroes::StartLevel(playerMain);
  } else if (auto hero = MemberHeroes::OfModel(networkPlayerList, go)) {
    ShowOpponent(*hero);
  }
  SendReadyToServer();
}

void NetworkSoloMgrClient::ShowOpponent(EntityPlayerMain& hero) {
  hero.roleInfo->camp = UnitCamp::ENERMY;
  hero.roleInfo->Kyv2NewCamp = Data::CampENERMY;
  MemberHeroes::JoinFight(hero);
  BattleSceneManager::Instance()->SetHaveBattleEntiy(true);  // somebody to lock the view on
  MemberHeroes::ShowSide(hero, MemberHeroes::kEnemy);
  // The capsule is 2.2 high around a centre at 1.1, so it reaches from the hero's feet at 0 up to
  // 2.2.
  auto body = SceneObject::Create("body", hero.m_EntityGo)->Add<CapsuleCollider>();
  body->center = {0, 1.1f, 0};
  body->radius = 0.8f;
  body->height = 2.2f;
}

int32 NetworkSoloMgrClient::SecondsFought() const {
  // The cast drops fractions: 29.9 s count as 29, so IsEarly holds until 30 full seconds are over.
  return static_cast<int32>((TimeUtil::GetDate() - BattleStartTime) / DateTime::kTicksPerSecond);
}

// ---- Ready to fight: the level is there, and so are all heroes

void NetworkSoloMgrClient::ClientReady() {
  clientReadyFlag = true;
  SendReadyToServer();
}

void NetworkSoloMgrClient::SendReadyToServer() {
  // With two members connected, the first model gives 1 < 2 and nothing is sent; the second passes
  // if the level is there.
  if (!clientReadyFlag || localNetworkPlayerCount < GameNetPortal::Instance()->ConnectPlayerDic.size()) return;
  // Cleared before sending, so a further model can't report this member twice.
  clientReadyFlag = false;
  netServer->ClientLoadAllReadyServerRpc();
}

// ---- The mirror

void NetworkSoloMgrClient::CreateMirrorModel(::Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfoRes) {
  if (!otherRoleInfoRes) return;
  // Set before the mirror is made, since PlaceMirror reads it to decide whether the new model
  // starts paused.
  isMirrorHeld_ = true;
  auto loaded = [this](Handle<EntityMonsterNormal> mirror) { PlaceMirror(*mirror); };
  mirrorRole = RobotHeroes::Make(otherRoleInfoRes, Data::CampENERMY, GetPlayerRank(), true,
                                 Action<Handle<EntityMonsterNormal>>(this, loaded));
  const auto& role = otherRoleInfoRes->roleinfo();
  if (MultiplayManager::Instance()->RoomProperty->PvpMode == static_cast<int32>(PvpAttrType::PvpRealAttrMode)) {
    mirrorRole->monsterInfo->SetLevel(role.level());  // only equal duels make all alike
    mirrorRole->monsterInfo->SetExLevel(role.top_level());
  }
  if (!playerMainDic.Add(role.id(), mirrorRole))
    Console::Error("Role " + std::to_string(role.id()) + " fights already");
}

void NetworkSoloMgrClient::ReleaseMirror() {
  // If the model isn't there yet, the cleared flag alone is enough: PlaceMirror then leaves it
  // running.
  isMirrorHeld_ = false;
  if (mirrorRole && mirrorRole->CurAnimCtrl()) mirrorRole->CurAnimCtrl()->SetIsPause(false);
}

// The mind of a robot that is as good as the player's rank.
std::string NetworkSoloMgrClient::GetPlayerRank() const {
  auto season = Store()->PvpSeasonInfoRes;
  return season ? DataManager::Instance()->GetAIXMl(season->rank(), season->level()) : "monster_player_pvp_01";
}

void NetworkSoloMgrClient::PlaceMirror(EntityMonsterNormal& mirror) {
  BattleSceneManager::Instance()->SetHaveBattleEntiy(true);
  mirror.CurAnimCtrl()->SetIsPause(isMirrorHeld_);
  const auto places =
      XoqComplexRefresh::instance ? XoqComplexRefresh::instance->GetGroupPos(2) : XoqComplexRefresh::Points();
  if (!places.empty()) return mirror.setPosition(places[0]);
  // Without a place from the level, the mirror gets x = 10 and the hero's own y and z: for a hero
  // at (3, 0, 7) that is (10, 0, 7), facing him.
  const Vector3 hero = AppGlobal::m_MainPlayer->GetPos();
  mirror.m_EntityGo->SetPosition({10, hero.y, hero.z});
  mirror.m_EntityGo->LookAt(hero);
}
