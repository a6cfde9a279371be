// How a monster dies and leaves: out of the fight, reported to the level, its model gone.
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/StateEventType.h"
#include "battle/action/AdditiveMove.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/VectorString.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_drop_item.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "engine/physics/CharacterController.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleServer.h"
#include "fx/AnimCtrl.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "net/send/Trials.h"

namespace {

constexpr int32 kTeachBoss = 10003010;  // of the tutorial; its model goes soon after it
constexpr int32 kGodInstance = 13003;   // of the offline god challenge, where bosses are counted
constexpr int32 kMonsterWon = 1;        // state of a tomb call

// The wait outlasts the call that started it, and OnLeaveWorld may destroy the model within that
// second, so the handle is tested again before use.
Routine DelayHideBoss(Handle<SceneObject> model) {
  AWAIT(Seconds(1));
  if (model) model->SetActive(false);
}

void TellLevel(XoqTriggerActionType action, const std::vector<std::string>& params) {
  XoqEventManager::SendToLevel("LevelEvents", action, params);
}

void AddTreasure(int32 count) {
  auto battle = BattleSceneManager::Instance();
  battle->SetTreasureNum(battle->TreasureNum() + count);
}

}  // namespace

// The common end of each way to die: Die, BeKilled and DirectHurt call it. It stills the model and
// frees whoever is grabbed, takes the monster out of the fight, then tells listeners, counters and
// the level. It doesn't test whether it has run before, so callers must check IsDie first, or the
// death would be counted and rewarded twice. The model itself stays until OnLeaveWorld.
void EntityMonsterNormal::logicDie() {
  if (m_EntityGo) {
    if (auto body = m_EntityGo->Get<CharacterController>()) body->SetEnabled(false);
    SetAbsoluteAnimSpeed(-1);
    CurAnimCtrl()->SetIsPause(false);  // the end of a pause no longer finds it
    OpenColliderArea("", false, true);
    LeaveGrabs();
    if (monsterInfo->IsBoss()) {
      // Stored for every boss, and before the server is asked, so the place is known by the time a
      // reply comes.
      SceneDropingManager::Instance()->bossDiePosition = EmissionLockPostion();
      if (IsTrialBoss()) AskForBossDrop();
    }
    SetWitchTimeSpeed(1);
  }
  BattleLogicManager::Instance()->RemoveEntity(this);
  BattleSceneManager::Instance()->ReleaseWaterRipper(this);
  if (GameAppStateManager::IsIn(GameAppState::WorldBoss)) WorldBossManager::Instance()->MonsterDie(this);
  // For a boss of the trial the reply handler in AskForBossDrop posts the death instead. Both
  // tests of IsTrialBoss in this method must agree, or the death would be posted twice or not at
  // all.
  if (!IsTrialBoss()) PostDeath();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_CampMonsterDie, 0, monsterInfo->Kyv2NewCamp);
  CountDeath();
  ReportDeath();
}

void EntityMonsterNormal::LeaveGrabs() {
  LetGo(this);
  // The forced move is ended only for a monster marked as held itself, while letting go of others
  // happens in any case.
  if (mGlobalStrValue.Or("FSM_EVENT_BEGRAB") == "BEGRAB") m_ActorCtrl->additiveMove->EndGrab();
}

// ---- Bosses of the trial count as dead once the server has said what they drop

bool EntityMonsterNormal::IsTrialBoss() const {
  // Asks for the current instance type at each call, so the answer holds only while that instance
  // is the current one.
  return monsterInfo->IsBoss() && DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active;
}

void EntityMonsterNormal::AskForBossDrop() {
  auto net = Store();
  // Runs when the reply arrives, after logicDie has already returned.
  auto take = [this](const CNetRecvMsg& msg) {
    // A return code other than 0 gives no reply to read, so nothing drops.
    if (auto reply = msg.nRetCode == 0 ? msg.GetMsgData<Proto::CS::BOSSDropRes>() : nullptr)
      SceneDropingManager::Instance()->DropBoom(reply->tombreward(), GetPos());
    // Stands outside the condition: a refused request still posts the death, and those waiting for
    // Msg_MonsterDie aren't left hanging.
    PostDeath();
  };
  CClientSendMessage::SendBOSSDropReq(net->ttobUniqid, net->TheTrialOfBraveOrderID(), net->TTOBDiff,
                                      monsterInfo->property_id, {this, take});
}

void EntityMonsterNormal::PostDeath() {
  Message<MsgConst> death;
  death.type = MsgConst::Msg_MonsterDie;
  // Listeners get the refresh group as data and the monster itself as sender.
  death.data = monsterInfo->refreshGroup;
  death.sender = this;
  MessageDispatcher<MsgConst>::SendMessage(std::move(death));
}

// ---- Who wants to know

void EntityMonsterNormal::CountDeath() {
  // Counts one kill whoever caused the death, as nothing here looks at the attacker.
  AchievementMangaer::UpdateProgressByType(ACHIEVEMENTKEY::KillMonster, 1, true);
  if (monsterInfo->Name() == "boss09") AchievementMangaer::CheckIsHaveFear();
  // The progress is the number of entities in the battle, not 1. logicDie calls RemoveEntity
  // before CountDeath, so the size read here is the one after that call; swapping them could
  // change the count.
  if (GameAppStateManager::IsIn(GameAppState::BattleCOGOffline) && Store()->InstEnterId() == kGodInstance &&
      monsterInfo->IsBoss())
    AchievementMangaer::UpdateProgressByType(
        ACHIEVEMENTKEY::DieEnemyNum, static_cast<int32>(BattleLogicManager::Instance()->battleEntities.size()), true);
  if (monsterInfo->property_id == kTeachBoss) {
    // Started on the scene manager rather than on the monster, with its own handle to the model.
    BattleSceneManager::Instance()->StartRoutine(DelayHideBoss(m_EntityGo));
    QevCollectClient::UpdateGuideStep(GuideStepCollect::Guide_EnterTeachBossStepTwo);
  }
  QevCollectClient::GuideStepFromMonsterDie(monsterInfo.get());
}

void EntityMonsterNormal::ReportDeath() {
  const std::string place = std::to_string(refreshid);
  // Only tomb monsters and invaders bring treasure. Kinds without a case of their own end silently
  // here, though CountDeath has counted them.
  switch (monsterCreateType) {
    case MonsterCreateType::Grave:
      // The treasure is added before the level hears of the death, so whoever handles that event
      // finds the new total.
      AddTreasure(treasureNum);
      ReportTomb();
      break;
    case MonsterCreateType::LuanRu:
      AddTreasure(treasureNum);
      TellLevel(XoqTriggerActionType::InvadesMonsterDie, {place});
      break;
    case MonsterCreateType::RingBell: TellLevel(XoqTriggerActionType::BellMonsterDie, {place}); break;
    case MonsterCreateType::ChaosNPCMonster: TellLevel(XoqTriggerActionType::LevelFinish, {}); break;
    default: break;
  }
}

void EntityMonsterNormal::ReportTomb() {
  auto net = Store();
  const int32 level = net->InstEnterId(), difficulty = net->LevelDif();
  QevCollectClient::CallingTomb(level, net->InstanceSpaceId, difficulty, kMonsterWon, treasureNum);
  SceneDropingManager::CountOpened();
  TellLevel(XoqTriggerActionType::TombMonsterDie, {std::to_string(refreshid)});
  UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  // Life goes out as a percentage. Multiplying before dividing keeps it in whole numbers: 350 of
  // 1000 gives 35, while dividing first would give 0. otherRoleInfoRes must be set for a tomb
  // monster, as its role id is read here.
  CClientSendMessage::InvatesSendMailReq(Proto::CS::InvatesType::IT_Grave, true, hero.Hp() * 100 / hero.HpMax(),
                                         otherRoleInfoRes->roleinfo().id(), level, difficulty);
}

// ---- Executed

bool EntityMonsterNormal::BeKilled(Handle<EntityBase> attacker) {
  // Returns whether the execution goes ahead. All refusals come before the monster is turned, hurt
  // or told anything, so after false the caller can treat it as untouched.
  const Data::MonsterProperty& row = *monsterInfo->monsterProperty;
  // Both the table row and the monster's present state must allow it.
  if (!row.can_killed() || !monsterInfo->CanKilled()) return false;
  // In a battle between members the hero's own player says so, and the host does it, without an attacker.
  auto member = AppGlobal::isInPvp ? attacker.As<EntityPlayerMain>() : nullptr;
  if (member && member->m_NetworkRoleServer && !member->m_NetworkRoleServer->IsOwner()) return false;
  if (row.bekilled_actions().empty()) {
    Console::Error("A monster has no death actions: " + m_EntityGo->name);
    return false;
  }
  const auto actions = Split(row.bekilled_actions(), ',');
  size_t choice = 0;
  if (auto hero = attacker.As<EntityPlayerMain>()) {  // one after the other
    // The index is used only while it fits this monster's list. With three actions a hero gets 0,
    // 1, 2; the stored 3 is then out of range, so choice stays 0 and the round begins again. The
    // index belongs to the hero, so it carries over to the next monster. Other attackers get the
    // first action.
    if (hero->LastKilledActionIdx >= 0 && hero->LastKilledActionIdx < static_cast<int32>(actions.size()))
      choice = static_cast<size_t>(hero->LastKilledActionIdx);
    hero->LastKilledActionIdx = static_cast<int32>(choice) + 1;
  }
  // An action has three parts separated by colons. The list was split at commas before, so the
  // third part can't contain one.
  const auto parts = Split(actions[choice], ':');  // its own action, the attacker's, where that one stands
  if (parts.size() < 3) {
    Console::Error("A death action needs 3 parameters: " + actions[choice]);
    return false;
  }

  int32 direc = 1;
  // The third part yields the offset between the two and, through direc, which way the monster
  // faces.
  const Vector3 offset = ParseVectorString(parts[2], &direc);
  if (attacker) {
    // The attacker turns first because the monster takes its facing from him: with direc 1 it
    // looks the same way as he does, with -1 it looks at him.
    attacker->SetLookAt(GetPos());
    m_EntityGo->SetForward(attacker->GetForward() * static_cast<float>(direc));
  }
  // Where another machine takes this monster's life, only the request is sent, and neither IsDie
  // nor the life is changed here. The attacker's part below is still played.
  if (m_NetworkMonsterServer && !IsLifeTakenHere()) {
    m_NetworkMonsterServer->ExecuteServerRpc();
  } else {
    if (auto body = m_EntityGo->Get<CharacterController>()) body->SetEnabled(false);
    // Set before the event and before the life is taken, so that hits arriving from here on are
    // turned away by the IsDie tests.
    monsterInfo->IsDie = true;
    ForceSendEvent(StateEventType::FSM_EVENT_BEKILLED, {Ex::ParseInt(parts[0])});
    monsterInfo->SetHp(0);  // the others see it, too
    logicDie();
  }
  if (!attacker) return true;
  attacker->SendEvent(StateEventType::FSM_EVENT_KILLED, {Ex::ParseInt(parts[1])});
  // He steps where he belongs, as far as others let him.
  constexpr float kPace = 10;  // m/s
  // The goal is the monster's position minus the offset turned into its facing, then expressed in
  // the attacker's own space. Both must have been turned already, or the point would come out
  // wrong. A result of (0, 0, 5) means straight ahead: angle 0, 5 m, 0.5 s at this pace.
  const Vector3 way = attacker->m_EntityGo->InverseTransformPoint(GetPos() - m_EntityGo->TransformDirection(offset));
  if (auto feet = attacker->m_EntityGo->Get<AdditiveMove>())
    feet->StartDistanceMove(std::atan2(way.x, way.z) * Maths::kDegrees, way.Length(), way.Length() / kPace, false, 0,
                            false);
  return true;
}

// ---- Gone

void EntityMonsterNormal::OnLeaveWorld() {
  if (!m_EntityGo || !m_EntityGo->ActiveInHierarchy())
    return Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "A monster to be destroyed has no model");
  // Place and facing are kept before the model is destroyed, as they can't be read from it
  // afterwards.
  diePos_ = m_EntityGo->Position();
  dieForward_ = m_EntityGo->Forward();
  ClearEffect();
  Destroy(m_EntityGo);
  if (m_NetworkMonsterServer) m_NetworkMonsterServer->Leave();
  // Cleared so that the tests of m_EntityGo in other methods see that there is no model any more.
  m_EntityGo = nullptr;
  Logger::Log(LoggerChannel::FIGHTING_CHANNEL, "A monster leaves the world: ", monsterInfo->monsterProperty->name());
}
