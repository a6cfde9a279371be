/*
 * Runs a duel from the draw of the camps to the result, with the host deciding and the ClientRpc
 * methods carrying each decision out for every member. A remote method starts with a SentTo check;
 * when that is true the call has been passed on, and the body is skipped here. Death, a dead
 * mirror, leaving and a lost connection all meet in GameOver, which only the first of them gets
 * through. It starts the fade and sends the result at once, while the screens that follow wait for
 * the fade. The message names just the loser, so each member works out his own view of the result.
 */
#include "features/session/modes/NetworkSoloMgrServer.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/action/emissions/XoqEmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/ExProto.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/common/Typed.h"
#include "core/ex/Pairs.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/guild/chat/BroadcastManager.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/ServerGameNetPortal.h"
#include "features/session/MemberHeroes.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "features/versus/PVPFightScreen.h"
#include "features/versus/PvpResultScreen.h"
#include "fx/SceneQualityManager.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"
#include "net/relay/RelayManager.h"
#include "net/send/Versus.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "xml_data/data_pvp_rule.pb.h"

using namespace Proto::CS;

// The member's side on this same machine, which holds the heroes, the mirror and the clock. It can
// be absent, so Update tests it before use.
static Handle<NetworkSoloMgrClient> Client() { return RelaySceneClient::Instance.As<NetworkSoloMgrClient>(); }

// ---- Everybody comes

void NetworkSoloMgrServer::SpawnHeroes() {
  MemberHeroes::SpawnAll([](NetworkRoleData& hero, NetworkUserData&) {
    hero.Get<NetworkRoleClient>()->NetworkPosVariable.Set({160, 25, 140});  // until the level places it
  });
}

// Drawn once and sent along as an argument; if each member drew for himself, both could land in
// the same camp.
void NetworkSoloMgrServer::Begin() { StartBattleClientRpc(Random::Range(1, 3)); }

// The screens that this opens want to know the camps.
void NetworkSoloMgrServer::StartBattleClientRpc(int32 TeamCamp) {
  if (SentToAll<&NetworkSoloMgrServer::StartBattleClientRpc>(TeamCamp)) return;
  Client()->BattleStartTime = TimeUtil::GetDate();
  // The two camps add up to 3: when 1 is drawn the host defends, and the other gets 3 - 1 = 2 and
  // attacks.
  Client()->teamCamp = IsHost() ? TeamCamp : 3 - TeamCamp;
  NetManager()->SayFight();
  TittleBar::ClearTittleBar();
  GameAppStateManager::Instance()->OnSceneLoadOK();
  GameAppStateManager::Instance()->RemoveLoadingMask();
  SceneQualityManager::InitQualitySetting();
  SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::ToTimelineAndBoss);
}

// ---- The mirror

void NetworkSoloMgrServer::SwapMirrorServerRpc() {
  if (SentToHost<&NetworkSoloMgrServer::SwapMirrorServerRpc>()) return;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_MonsterDie, On<&NetworkSoloMgrServer::Msg_MirrorDead>(this));
  // The stored image has to be there by now: CreateMirrorModel makes nothing from null, and
  // MakeResult reads the opponent from the same record later.
  Client()->CreateMirrorModel(Store()->curImageInfo);
  // From now on MakeResult describes the opponent by the image, and WaitEndGame makes a new mirror
  // for the next round.
  isAttackMirror = true;
}

void NetworkSoloMgrServer::StopWaitingForMirror() {
  // Runs at the end of the duel and again on destruction, so the dispatcher keeps no listener of a
  // destroyed object even if the scene goes before there is a result.
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_MonsterDie,
                                              On<&NetworkSoloMgrServer::Msg_MirrorDead>(this));
}
void NetworkSoloMgrServer::OnDestroy() { StopWaitingForMirror(); }

void NetworkSoloMgrServer::Msg_MirrorDead(const Message<MsgConst>& message) {
  auto mirror = message.sender.As<EntityMonsterNormal>();
  // The message comes for other monsters too, hence the comparison. The loser is given by a role's
  // id here; as that isn't the local client's id, MakeResult counts a win.
  if (mirror && mirror == Client()->mirrorRole) GameOver(mirror->otherRoleInfoRes->roleinfo().id(), false);
}

// ---- Ends

void NetworkSoloMgrServer::DisConnect(uint64 clientId) {
  if (isOver_) return;
  // Has to be set before GameOver, because MakeResult reads it on the way. After the end it stays
  // untouched, so a late disconnect can't alter a result.
  isDisConnect = true;
  GameOver(clientId, false);
}

// A player says when his hero has died. Who doesn't has lost all the same.
void NetworkSoloMgrServer::Update() {
  constexpr float kPatience = 3;
  if (!IsHost() || isOver_ || !Client()) return;
  for (auto& hero : Client()->networkPlayerList) {
    const bool isDead = hero && hero->roleInfo->IsDie;
    // A single counter serves the whole list, which works because a duel has one opponent. It
    // falls back to 0 as soon as he lives again; at 0.02 s a frame, the limit is passed after
    // about 150 frames.
    deadFor_ = isDead ? deadFor_ + Time::deltaTime : 0;
    if (deadFor_ > kPatience) return PVPlayerDeadClientRpc(hero->m_NetworkRoleServer->OwnerClientId(), false, false);
  }
}

bool NetworkSoloMgrServer::OwnHeroFell() {
  // Only the host's Update lets deadFor_ grow, so for other members this is false and they report
  // their death each time.
  const bool isSecond = deadFor_ > 0;  // by fire that still burnt: the other has lost, and is about to say so
  if (!isSecond) PVPPlayerDeadServerRpc(false, false);
  return true;
}
bool NetworkSoloMgrServer::OwnPlayerLeaves() {
  // PVPResultClientRpc moves the room to Finish. Until then, leaving is reported as an end of the
  // duel, and true tells the caller that it has been dealt with.
  if (MultiplayManager::Instance()->CheckRoomIsInStatus(TeamRoomStatus::Finish)) return false;  // no result has come
  PVPPlayerDeadServerRpc(true, Client()->IsEarly());
  return true;
}
void NetworkSoloMgrServer::PVPPlayerDeadServerRpc(bool endGame, bool bGiveUp) {
  if (SentToHostByAnybody<&NetworkSoloMgrServer::PVPPlayerDeadServerRpc>(endGame, bGiveUp)) return;
  constexpr int32 kOnTheWay = 5;  // s
  // The host judges by his own clock and allows for the delay. Someone who leaves at 29 s is still
  // in time if his word arrives at 33, as 33 < 30 + 5; at 40 it is too late.
  const bool isOpen = Client()->SecondsFought() < NetworkSoloMgrClient::kEarly + kOnTheWay && !IsSendersHeroDead();
  if (bGiveUp && !isOpen) Refuse("to leave a duel uncounted that is lost or has begun long ago");
  // A refused wish still ends the duel, but as an ordinary loss. The loser is the sender, so
  // nobody can report another member's defeat.
  PVPlayerDeadClientRpc(Sender(), endGame, bGiveUp && isOpen);
}
void NetworkSoloMgrServer::PVPlayerDeadClientRpc(uint64 _clientId, bool endGame, bool bGiveUp) {
  if (SentToAll<&NetworkSoloMgrServer::PVPlayerDeadClientRpc>(_clientId, endGame, bGiveUp)) return;
  auto loser = GameNetPortal::Instance()->ConnectPlayerDic.Or(_clientId);
  // Must come before GameOver, which sets isOver_ and would silence the tip. The one who leaves
  // doesn't get it, and neither does anybody when the loser is no longer listed.
  if (endGame && !isOver_ && loser && _clientId != NetManager()->LocalClientId())
    Tip("uiPvpGivenUp", {CommonUtil::Typed(loser->UserName)});
  GameOver(_clientId, bGiveUp);
}

static Routine Fade() {
  AWAIT(RealSeconds(1));  // the last blow is seen
  // Held until the routine ends, so the buttons stay hidden during the wait for the result screen
  // as well.
  const Held<HideFightButtons> buttons(true);
  if (auto fight = GameUIRoots::Get<PVPFightScreen>()) {
    fight->TurnEnd();
    AWAIT(Seconds(PVPFightScreen::kFading));
    // GoHomeSoon and ShowResult wait for this through HasFaded, so neither cuts the fade short.
    fight->hasFaded = true;
  }
  AWAIT(Until([] { return static_cast<bool>(GameUIRoots::Get<PvpResultScreen>()); }));
  GameUIRoots::Close<PVPFightScreen>();  // dark until then, or until the fight is left
}

// Everybody sees it end, and the host says how: at once, for who leaves while the scene fades takes nothing along.
void NetworkSoloMgrServer::GameOver(uint64 loser, bool bGiveUp) {
  // Both heroes may fall almost together, or a death may be followed by a disconnect; the first
  // call decides, and later ones change nothing.
  if (std::exchange(isOver_, true)) return;
  StopWaitingForMirror();
  AppGlobal::SetGameTimeSpeed(1);
  BattleSceneManager::Instance()->GoTo(LevelStage::Result);
  BattleSceneManager::Instance()->StartRoutine(Fade());
  PVPResultClientRpc(loser, Client()->SecondsFought(), Store()->PvpUniqid, bGiveUp);
}

// What follows also comes when the other has closed the room by then.
static bool HasFaded() {
  auto fight = GameUIRoots::Get<PVPFightScreen>();
  // A missing fight screen counts as faded, otherwise the routines that wait for it would never go
  // on.
  return !fight || fight->hasFaded;
}
static Routine GoHomeSoon() {
  AWAIT(Until(&HasFaded));
  Tip("30S内异常退出战局，不记录胜负");
  BroadcastManager::Instance()->PushServerMessage(GetUIText("30S内异常退出战局，不记录胜负"), 2, 1);  // at home, too
  // Leaves a second to read the tip, which says that a duel left within 30 s isn't recorded.
  AWAIT(Seconds(1));
  PvpResultScreen::BackToCity(true);
}
static Routine ShowResult() {
  AWAIT(Until(&HasFaded));
  if (!GameAppStateManager::IsIn(GameAppState::BattlePVP)) co_return;  // he has left meanwhile
  SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::Reset);
  SoundManager::SceneBGMFadeOut(2);  // nothing else ends it
  // This also ends the wait in Fade, which closes the dark fight screen only once the result
  // covers it.
  PvpResultScreen::Show();
}

void NetworkSoloMgrServer::PVPResultClientRpc(uint64 _clientId, int32 _timeUse, const std::string& _uniqid,
                                              bool bGiveUp) {
  if (SentToAll<&NetworkSoloMgrServer::PVPResultClientRpc>(_clientId, _timeUse, _uniqid, bGiveUp)) return;
  // The id marks one duel, so a result that arrives twice is reported and counted once.
  if (pvpUniqid == _uniqid) return;
  pvpUniqid = _uniqid;
  MultiplayManager::Instance()->ChangeRoomStateToFinish();
  const auto battle = MakeResult(_clientId, _timeUse);
  // A duel given up early is not reported and leads home without a result screen. It still goes
  // into the summary below.
  if (bGiveUp)
    BattleSceneManager::Instance()->StartRoutine(GoHomeSoon());
  else
    ReportResult(*battle, _uniqid);
  CountResult(*battle);
}

// The result of a duel as this member sees it.
::Shared<PVPBattleInfo> NetworkSoloMgrServer::MakeResult(uint64 loser, int32 seconds) const {
  auto battle = MakeShared<PVPBattleInfo>();
  battle->set_time_use(seconds);
  // The message is the same for all, but the outcome isn't: if client 7 has lost, this is false
  // for client 7 and true for the other. After a disconnect, the one who is still here has won.
  battle->set_is_success(isDisConnect || loser != NetManager()->LocalClientId());
  PVPRoleInfo &self = *battle->mutable_role1_info(), &other = *battle->mutable_role2_info();
  // The assignment replaces the whole record, so rank, mirror and disconnect have to be filled in
  // after this loop.
  for (auto& [id, member] : GameNetPortal::Instance()->ConnectPlayerDic)
    if (member) (id == NetManager()->LocalClientId() ? self : other) = *ExProto::GetPVPRoleInfo(member);
  if (auto season = Store()->PvpSeasonInfoRes) {
    self.mutable_cur_rank()->set_rank(season->rank());
    self.mutable_cur_rank()->set_level(season->level());
  }
  if (isAttackMirror) {
    const auto& mirror = Store()->curImageInfo->roleinfo();
    other.set_uid(mirror.id());
    other.set_job(mirror.role_job());
    other.set_job_sign(mirror.skill_type());
    other.set_name(mirror.name());
    other.set_camp(mirror.camp());
    other.set_lv(mirror.level());
  }
  if (isDisConnect) {
    // Drops whatever the loop has copied for the one who is gone; only his id and the mark of a
    // real player are put back.
    other.Clear();
    other.set_is_real_role(true);
    other.set_uid(loser);
  }
  return battle;
}

// The skills into whose places soul cores are set; an empty record for each without one.
static QevCollectClient::Records SkillRecords(const OtherRoleInfoRes& role, bool isRealRole) {
  const auto links = GetSkillLinkInfo(role);
  const auto places = GetSoulcoreLinkInfoList(role);
  const auto cores = GetEquipedSoulCoreList(role);
  const auto tree = GetDicSkillTree(role);
  // Goes from a skill's place to the core in two steps: the place with this link, position and
  // index 0 gives an id, and the id gives the core. Null when either is missing.
  auto coreAt = [&](int32 link, int32 position) -> ::Shared<SoulCoreInfo> {
    for (auto& place : places)
      if (place->link_id == link && place->pos_id == position && place->index == 0)
        for (auto& core : cores)
          if (core->Id == place->id) return core;
    return nullptr;
  };
  const PVPCount& deeds = QuestNetInfo::pvPCount;
  QevCollectClient::Records records;
  for (int32 link : {1, 2}) {
    for (auto& [position, skill] : links->data.Or(link)) {
      // Added before the core is looked up, so a place without one keeps its empty record and the
      // order of the places is preserved.
      auto& record = records.emplace_back();
      auto core = coreAt(link, position);
      if (!core) continue;
      auto* leaf = tree.Find(skill);
      record = {{"SkillId", skill},
                {"SkillLv", leaf ? leaf->level : 1},
                {"SoulcoreId", core->DataId},
                {"SoulcoreLv", core->Lv},
                {"SoulcoreStarLv", core->StarLv},
                {"SoulcoreProgLv", core->ProgLv},
                {"LskillUse", deeds.LongattackCount},
                {"HskillUse", deeds.HattackCount},
                {"BrokeNum", deeds.HattackBreakCount},
                {"IsRealRole", isRealRole}};
    }
  }
  return records;
}

void NetworkSoloMgrServer::ReportResult(const PVPBattleInfo& battle, const std::string& uniqid) {
  auto season = Store()->PvpSeasonInfoRes;
  // The result screen hangs on the callback of this request, and ShowResult then still waits for
  // the fade. Without season data the season is sent as 0.
  CClientSendMessage::SendPVPFinishReq({.role1 = MakeShared<PVPRoleInfo>(battle.role1_info()),
                                        .role2 = MakeShared<PVPRoleInfo>(battle.role2_info()),
                                        .hasRole1Won = battle.is_success(),
                                        .time = battle.time_use(),
                                        .pvpMode = MultiplayManager::Instance()->RoomProperty->PvpMode,
                                        .success = battle.is_success(),
                                        .uniqid = uniqid,
                                        .season = season ? season->seasonid() : 0},
                                       [] { BattleSceneManager::Instance()->StartRoutine(ShowResult()); });
}

void NetworkSoloMgrServer::CountResult(const PVPBattleInfo& battle) const {
  // Stays empty when the local user or his role data is absent; the summary goes out all the same.
  QevCollectClient::Records skills;
  if (auto self = GameNetPortal::Instance()->LocalUser(); self && self->mOtherRoleInfoRes)
    skills = SkillRecords(*self->mOtherRoleInfoRes, !isAttackMirror);
  QevCollectClient::PvpGameEndSummary(MultiplayManager::Instance()->RoomProperty->PvpMode, battle.is_success(), 2,
                                      battle.time_use(), Client()->teamCamp, skills);
}

// ---- Affixes by rule

static bool IsPrizeOfBoss(int32 entry) {
  auto rule = DataManager::Instance()->GetPVPRuleByRule("3");
  // Looks only at the first number of each pair: with (501, 1) and (502, 1), entry 502 is a prize
  // and 1 is not. Without the rule nothing is.
  return rule && std::ranges::count(Ex::LeadingPairsOf(rule->effect_entry()), entry, &std::pair<int32, int32>::first);
}
void NetworkSoloMgrServer::PVPBuffClientRpc(uint64 uid, int32 _entryId) {
  if (SentToAll<&NetworkSoloMgrServer::PVPBuffClientRpc>(uid, _entryId)) return;
  // Looked up by role and not by client, so a mirror can receive an affix too.
  auto fighter = Client()->playerMainDic.Or(uid);
  if (!fighter) return Console::Error("An affix for a role that doesn't fight: " + std::to_string(uid));
  BattleLogicManager::Instance()->AddEntry(fighter, _entryId, false);
  if (IsPrizeOfBoss(_entryId)) Tip("UIPVPKillBoss", {CommonUtil::Typed(fighter->GetUnitInfo()->Name())});
}

// ---- Another round

void NetworkSoloMgrServer::PVPPlayerChangeStateClientRpc(uint64 clientId, const std::string& state) {
  if (SentToAll<&NetworkSoloMgrServer::PVPPlayerChangeStateClientRpc>(clientId, state)) return;
  auto hero = MemberHeroes::Of(clientId);
  if (!hero) return;
  // If this stayed set, the host's Update would take him for dead and end the duel after three
  // seconds.
  hero->roleInfo->IsDie = false;
  hero->ForceChangeMotionStateLocal(state);
  hero->ResetPos();
}

Routine NetworkSoloMgrServer::WaitEndGame() {
  AppGlobal::SetGameTimeSpeed(1);
  Held<PauseMonsters> monsters(true);
  GameUIRoots::Get<PVPFightScreen>()->TurnEnd();
  AWAIT(Seconds(PVPFightScreen::kFading));
  // Lets the monsters go before they are reset. Should the routine be stopped earlier, the holder
  // releases them itself.
  monsters = false;
  if (IsHost()) BattleLogicManager::Instance()->PVPmonsterReset();
  XoqEmissionManager::Instance()->ResetLst();
  BattleSceneManager::Instance()->ResetSceneData(
      DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID)->scene_info());
  // A copy, so that adding the own hero doesn't put him among the opponents that Update watches.
  auto heroes = Client()->networkPlayerList;
  heroes.push_back(Client()->playerMain);
  for (auto& hero : heroes) {
    hero->RespawnPvp(1);
    hero->ResetPos();
  }
  // The new mirror is held like the first one, until ReleaseMirror.
  if (isAttackMirror) SwapMirrorServerRpc();
  AWAIT(Seconds(5));
  GameUIRoots::Get<PVPFightScreen>()->ReadyGame();
}

void NetworkSoloMgrServer::Calls(RelayCalls& calls) {
  RelaySceneServer::Calls(calls);
  using Duel = NetworkSoloMgrServer;
  // Each remote method of this class is listed here next to those of the base; a new one has to be
  // added as well.
  calls.Add<&Duel::StartBattleClientRpc, &Duel::SwapMirrorServerRpc, &Duel::PVPPlayerDeadServerRpc,
            &Duel::PVPlayerDeadClientRpc, &Duel::PVPResultClientRpc, &Duel::PVPBuffClientRpc,
            &Duel::PVPPlayerChangeStateClientRpc>();
}
