/*
 * Carries a run of the trial from the lobby's camera moves through its layers to the result
 * screen. StartFight listens for monsters: each foe created is counted, each boss that dies is
 * taken off, and an empty count leads through BossesAreDead and a short rest to
 * TTOBCurLevelFinish, which reports the layer or leaves. A single player's manager takes these
 * steps itself, while in a shared trial the host takes the decisions through the network objects.
 * Order, difficulty and partner are kept in Store(), and bRuning tells late callbacks whether the
 * run still exists.
 */
#include "features/trial/TTOBManager.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/action/emissions/XoqEmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/TableEnums.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_warrior_trial_battlearea.pb.h"
#include "data/data_warrior_trial_random.pb.h"
#include "data/data_warrior_trial_score.pb.h"
#include "engine/render/Camera.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Tweening.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "features/quests/QuestNetInfo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "features/session/modes/NetworkTTOBMgrClient.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/trial/TheTrialOfBraveControl.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "features/trial/TheTrialOfBraveTree.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "features/trial/fight/TTOBFightUIControl.h"
#include "features/trial/fight/TTOBFightUIScreen.h"
#include "features/trial/fight/TTOBInstanceResultScreen.h"
#include "fx/EffectManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"
#include "net/send/Trials.h"
#include "player/MotionState.h"
#include "story/CameraDragCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using Bus = MessageDispatcher<MsgConst>;

class QTEScreenPanel;
class TTOBFightDeathScreen;

namespace {

constexpr int32 kInstance = 9001;
constexpr float kFlight = 1.3f, kWalk = 0.5f;  // s, of the lobby's camera
constexpr float kRest = 3;                     // s between the last boss and the end of the layer
constexpr const char* kTips = "Prefab/UI/$TheTrialOfBraveScreen/$TheTrialOfBraveTips/TheTrialOfBraveTips.prefab";

void TellCameras(XoqTriggerActionType action, const std::vector<std::string>& params = {}) {
  XoqEventManager::SendToLevel("AllCameraStartEvents", action, params);
}

void PlaceCamera(const char* place) {
  // The result is used unchecked, so the scene has to contain the named place.
  auto to = CommonUtil::Find(place);
  AppGlobal::MainCamera()->SetPosition(to->Position());
  AppGlobal::MainCamera()->SetRotation(to->Rotation());
}
void MoveCamera(const char* place, Action<> then) {
  auto to = CommonUtil::Find(place);
  Tweening::MoveLocal(AppGlobal::MainCamera(), to->localPosition, kWalk);
  // Both tweens last kWalk, so the end of the rotation stands for the end of the whole move.
  Tweening::RotateLocal(AppGlobal::MainCamera(), to->LocalEulerAngles(), kWalk)->OnComplete(std::move(then));
}

Handle<NetworkTTOBMgrServer> Host() { return RelaySceneClient::Room<NetworkTTOBMgrServer>(); }
Handle<NetworkTTOBMgrClient> Everybody() { return RelaySceneClient::Instance.As<NetworkTTOBMgrClient>(); }

}  // namespace

void TTOBManager::SetRuning(bool isRunning) {
  bRuning = isRunning;
  // Cleared at the beginning and at the end, so that no run inherits open doors or a won layer
  // from the one before.
  areDoorsOpen = isLayerWon = false;
  if (isRunning)
    TTOBInstanceResultScreen::isHostOut = false;
  else
    StopListening();
  Console::Info(isRunning ? "A run of the trial begins" : "The run of the trial ends");
}

// BossesAreDead sets this stage when the last layer has fallen, so it speaks of the whole trial;
// isLayerWon speaks of one layer.
bool TTOBManager::isWon() { return BattleSceneManager::Instance()->Stage() == LevelStage::Ending; }
bool TTOBManager::HasMoreLayers() {
  auto store = Store();
  // The last order depends on the difficulty. With a last order of 30, order 29 still has a layer
  // to come and order 30 has none.
  return store->TheTrialOfBraveOrderID() < DataManager::Instance()->GetTTOBLastOrder(store->TTOBDiff);
}

int32 TTOBManager::buffLimit() {
  // -1 means not read yet. The table is asked once and the number kept, with 5 as the fallback.
  if (buffLimit_ == -1)
    buffLimit_ = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::TTOBbuffLimit, "5"));
  return buffLimit_;
}

// ---- The lobby

std::pair<int32, int32> TTOBManager::Ticket() {
  // The value is an item id and a count with a semicolon between them: "1001;2" would mean two of
  // item 1001.
  const auto ticket = Split(DataManager::Instance()->GetGlobalValue(GlobalType::TTOBEnter, ""), ';');
  return {Ex::ParseInt(ticket.front()), Ex::ParseInt(ticket.back())};
}
bool TTOBManager::HasTicket() {
  const auto [item, count] = Ticket();
  return Store()->GetRoleBagItemVoQtyByDataId(item) >= count;
}

std::string TTOBManager::LevelOf(const Data::WarriorTrialScore& score) {  // behind Hask they count beyond the last one
  const int32 level = score.monster_level();
  return score.difficulty_id() > 1 ? NetDataMgr::GetLevelShow_2(AppGlobal::MaxLevel, level, "", "", "")
                                   : std::to_string(level);
}

int32 TTOBManager::World() {
  // In a room the host's mode counts for both players; without a host it is the player's own.
  auto host = GameNetPortal::Host();
  return host ? host->DifficultyMode : Store()->DifficultyMode();
}

void TTOBManager::TheTrialOfBraveEnter() {
  Console::Info("The trial begins");
  Store()->SetInstEnterId(kInstance);
  // Instance and level are noted before the change of state is requested, which follows 0.01 s
  // later. The scene is that of the first battle area.
  AppGlobal::nLevelID = DataManager::Instance()->GetWarriorTrialBattlearea(1)->scene_cfg_id();
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
}

void TTOBManager::InitData() {
  if (bRuning) {  // once more: straight to the doors
    // StartFight looks this panel up and gives up without it, so it is called only once the panel
    // has been opened.
    GameUIRoots::Open<FightUICommonPanel>({.post = [this] {
      Bus::SendMessage(MsgConst::Msg_StartInterac_NormalUI, 0);
      Bus::SendMessage(MsgConst::Msg_ShowSceneIntro, 0);
      StartFight();
    }});
    return;
  }
  theTrialOfBraveScreen = GameUIRoots::Open<TheTrialOfBraveScreen>().As<TheTrialOfBraveScreen>();
  TellCameras(XoqTriggerActionType::StopStart);
  auto camera = AppGlobal::MainCamera();
  camFov = camera->Get<FieldOfViewTween>();
  camTrans = camera->Get<TransformTween>();
  // Both tweens get the same length, because StartFightCamMove waits for the duration of one on
  // behalf of both.
  camFov->duration = camTrans->duration = kFlight;
  // The camera takes the tween's starting value now, so the view doesn't jump when the flight
  // begins.
  camera->Get<Camera>()->fieldOfView = camFov->from;
  PlaceCamera("RoomCameraPos/Start");
}

// The two moves mirror each other between the same places; what follows each waits until the
// camera has arrived.
void TTOBManager::RoomCamMove() { MoveCamera("RoomCameraPos/End", On<&TTOBManager::OnComplete>(this)); }
void TTOBManager::QuitRoomCamMove() { MoveCamera("RoomCameraPos/Start", On<&TTOBManager::OnCompleteQuit>(this)); }

// Who stands beside the hero: the image of the run in progress, the host, or nobody yet.
void TTOBManager::OnComplete() {
  // The camera has been under way for half a second, and the player may have left the room or
  // closed the screen in the meantime.
  if (!theTrialOfBraveScreen || !theTrialOfBraveScreen->IsInRoom()) return;
  auto store = Store();
  const auto& lobby = theTrialOfBraveScreen->control;
  // The stored image stands in only for a host or a player without a connection. A guest gets the
  // host beside him further down.
  if (store->curImageInfo && (AppGlobal::isServer() || !AppGlobal::connectNetSuccess)) {
    const auto& role = store->curImageInfo->roleinfo();
    store->CreateHelpPlayer(
        role.role_job(), role.skill_type(), role.name(), role.level(), role.top_level(),
        FashionInfoManager::GetLoadFashionInfo(*store->curImageInfo, role.role_job(), role.skill_type()));
    // Makes sure that the first slot exists without cutting a longer list: an empty one grows to
    // 1, one of 3 stays at 3.
    store->warriorFriends.resize(std::max<size_t>(store->warriorFriends.size(), 1));
    store->warriorFriends[0] = role.id();
    theTrialOfBraveScreen->isSuccessGetImageInfo = true;
  } else if (GameNetPortal::Instance()->ConnectPlayerDic.size() < 2) {  // a friend may have been quicker
    Show(lobby->addItemBtn, true);
    Show(lobby->invitationPlayerList, true);
  }
  // The rest concerns a guest only: he reports that he has loaded and is waiting, then puts the
  // host's figure beside his own.
  if (!AppGlobal::isJustCliect()) return;
  auto self = NetworkUserServer::Local();
  self->SetTTOBLoadCompleteServerRpc(true);
  self->SetOtherPlayerStateServerRpc(TTOBOtherPlayerState::wait);
  auto host = GameNetPortal::Host();
  store->CreateHelpPlayer(host->RoleId, host->JobId, host->UserName, host->UserLevel, host->UserTopLevel,
                          FashionInfoManager::GetLoadFashionInfo(*host->mOtherRoleInfoRes, host->RoleId, host->JobId));
}

void TTOBManager::OnCompleteQuit() {
  // The connection is closed even if the screen is already gone; only the steps after it need the
  // screen.
  GameNetPortal::Instance()->StopConnection(false);
  if (!theTrialOfBraveScreen) return;
  Show(theTrialOfBraveScreen->control->home, true);
  // A guest has had the host's run before him in place of his own.
  CClientSendMessage::SendTheTrialOfBraveInfoReq(
      On<&TheTrialOfBraveScreen::UpdateProgress>(theTrialOfBraveScreen.Get()));
}

static Routine FlyToHero(float seconds) {
  // Both holds are locals of the routine, so they last through the wait and are released when it
  // ends, after the follow camera has been told to resume.
  const Held<HoldControls> controls(true);
  const Held<HideFightButtons> buttons(true);
  AWAIT(Seconds(seconds));
  TellCameras(XoqTriggerActionType::ResumeStart, {"New XoqFixedFollowCamera"});
}

// The camera flies to the hero's back, where that of the fight takes over.
void TTOBManager::StartFightCamMove() {
  // A guest's flight ends 1.6 units further along the target's own x axis than that of a host or a
  // single player.
  if (AppGlobal::isJustCliect()) camTrans->to->TranslateLocal({1.6f, 0, 0});
  camFov->PlayForward();
  camTrans->PlayForward();
  // The wait equals the length of the flight, so the follow camera takes over just when the tweens
  // arrive.
  BattleSceneManager::Instance()->StartRoutine(FlyToHero(camFov->duration));
}

void TTOBManager::CreatImage(Shared<Proto::CS::OtherRoleInfoRes> role, int32 isSwitch, float hp) {
  auto hero = AppGlobal::m_MainPlayer->m_EntityGo;
  auto place = SceneObject::Create("image of a player");
  // Two units ahead and two to the left: for a hero at the origin with z ahead and x to the right,
  // that is (-2, 0, 2).
  place->SetPosition(hero->Position() + hero->Forward() * 2 - hero->Right() * 2);
  place->SetRotation(hero->Rotation());
  BattleSceneManager::Instance()->CreateM({.mPos = place,
                                           .camp = Data::CampFRIENDLY,
                                           .createType = MonsterCreateType::WarriorImage,
                                           .otherRoleInfoRes = role,
                                           .hpPercent = hp});
  // Kept so that ReviveImage can create the same image again with other health, and so that the
  // lobby can show it.
  Store()->curImageInfo = role;
  Store()->IsSwitch = isSwitch;
}

// ---- The fight begins

void TTOBManager::StartFight() {
  auto store = Store();
  fightUI = GameUIRoots::Get<FightUICommonPanel>();
  if (!fightUI) return;  // the player went home before the server let him in
  SetRuning(true);
  passtime = 0;
  SceneDropingManager::Instance()->allDropItemList.clear();
  // Taken off before they are added, so that another start within a run doesn't subscribe twice
  // and count every boss double.
  StopListening();
  Bus::AddListener(MsgConst::Msg_MonsterCreated, On<&TTOBManager::MonsterCreated>(this));
  Bus::AddListener(MsgConst::Msg_MonsterDie, On<&TTOBManager::MonsterDie>(this));
  fightUI->ShowAttackBtn(false);
  ms = GameUIRoots::Open<TTOBFightUIScreen>().As<TTOBFightUIScreen>();
  maxTime = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::TTOBLevelTime, ""));
  // A stored state replaces the health and energy the hero came with, so a run that is continued
  // goes on with what was left.
  if (store->TTOBRoleinfo) {
    UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
    hero.SetHP(store->TTOBRoleinfo->hp());
    hero.EnergyLogic()->SetEnergy(store->TTOBRoleinfo->energy());
  }
  auto placeParts = [this](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto tips = loaded.As<SceneObject>();
    if (!tips) return;
    // An earlier copy goes first, so that repeated starts leave just one set of tips in the
    // layout.
    if (doorPrefab) Destroy(doorPrefab);
    doorPrefab = tips->Copy(GameUIRoots::Instance->fixedLayout0);
    doorPrefab->localScale = Vector3::one;
    doorPrefab->SetActive(false);
    // Called from here and not at the end of StartFight, because the copy of the tips exists only
    // once the load has finished.
    InitStoreAndDoors();
  };
  ResourceManager::Instance()->LoadResource(kTips, {BattleSceneManager::Instance(), placeParts});
}

void TTOBManager::StopListening() {
  Bus::RemoveListener(MsgConst::Msg_MonsterCreated, On<&TTOBManager::MonsterCreated>(this));
  Bus::RemoveListener(MsgConst::Msg_MonsterDie, On<&TTOBManager::MonsterDie>(this));
}
void TTOBManager::StopRoutines() {
  // The routines belong to the screen's control, so this has to come before the screen is closed.
  if (ms && ms->control) ms->control->StopAllRoutines();
}

// ---- Its bosses

void TTOBManager::MonsterCreated(const Message<MsgConst>& message) {
  auto monster = message.data.As<EntityMonsterNormal>();
  // Friendly monsters are left out, among them the image from CreatImage, which would otherwise
  // keep the count from getting empty. The first foe of a kind starts at 0 and becomes 1, a second
  // one makes it 2.
  if (monster && monster->monsterInfo->Kyv2NewCamp != Data::CampFRIENDLY)
    monsterDict[monster->monsterInfo->property_id]++;
}

// Only bosses are counted down. Where other foes are in the list it never gets empty, and the level ends the layer.
void TTOBManager::MonsterDie(const Message<MsgConst>& message) {
  auto monster = message.sender.As<EntityMonsterNormal>();
  if (!monster || !monster->monsterInfo->IsBoss()) return;
  mn = monster;
  if (monster->m_EntityGo) lastMonsterPos = monster->EmissionLockPostion();  // it may be gone when this is asked for
  const int32 kind = monster->monsterInfo->property_id;
  // A kind is erased with its last boss, so an empty map means that nothing counted is left. With
  // two of a kind the first death leaves 1 and the second removes the entry; a kind that was never
  // counted is passed over.
  if (auto* left = monsterDict.Find(kind); left && --*left < 1) monsterDict.erase(kind);
  if (monsterDict.empty()) BossesAreDead();
}

void TTOBManager::BossesAreDead() {
  isLayerWon = true;
  // In a layer of the Recover type the drop is a matter of chance: with hp_perc at 30, a draw of
  // 12 drops it and a draw of 30 doesn't. It falls where the last boss stood.
  if (random && random->type() == static_cast<int32>(TTOBDoorType::Recover) && Random::Range(0, 100) < hp_perc)
    SceneDropingManager::Instance()->TTOBDropBoom(TTOBItemType::Hp, lastMonsterPos, 1, true);
  // The stage has to change before the next step runs, because TTOBCurBossDie asks isWon whether
  // the level still has to be told of the finished battle.
  if (!HasMoreLayers()) BattleSceneManager::Instance()->GoTo(LevelStage::Ending);
  const Action<> next = AppGlobal::isInPvp ? Action<>(On<&TTOBManager::TTOBCurBossDieNetWoek>(this))
                                           : Action<>(On<&TTOBManager::TTOBCurBossDie>(this));
  // Reads the count and clears it in one go, so that the next layer doesn't offer the same drops
  // again.
  const bool hasDrops = std::exchange(Store()->LayerBossDropCount, 0) > 0;
  auto panel = GameUIRoots::Get<PickDropItemPanel>();
  // The panel is given the next step to go on with. Without drops or without the panel that step
  // runs right here, or the trial would stop at this point.
  if (hasDrops && panel)
    panel->TTOBShowDropPick(next);
  else
    next();
}

// After the fall of a boss the trial goes on; with a partner the host decides for both.
void TTOBManager::TTOBCurBossDie() {
  if (auto display = GameUIRoots::Get<TTOBFightUIScreen>()) display->SetActive(true);
  if (!AppGlobal::isInPvp) {
    if (ms) ms->rests = true;
    RestFight();
    // After the last layer the level gets no such message; the timer below then leads to Leave.
    if (!isWon())
      XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelBattleFinish, {scene->battle_id()});
    return FinishLayerSoon();
  }
  // A guest only gets his screen back; the calls that move the shared trial on come from the host.
  if (!AppGlobal::isServer()) return;
  // The field may list several battles, of which the first is sent: "12,13" gives 12. After the
  // last layer there is no battle to finish, but the deaths are still reported.
  if (HasMoreLayers()) Host()->BattleFinishServerRpc(Ex::ParseInt(Split(scene->battle_id(), ',')[0]));
  Host()->MonsterAllDieServerRpc(lastMonsterPos.x, lastMonsterPos.y, lastMonsterPos.z);
}
void TTOBManager::TTOBCurBossDieNetWoek() { Host()->TTOBBossDropCountServerRpc(); }

void TTOBManager::RestFight() {
  // Relies on fightUI from StartFight, so it may be called only after a fight has begun.
  StopRoutines();
  fightUI->ShowGreedTipInfo(false);
  fightUI->ShowAttackBtn(false);
}

// ---- Its clock

void TTOBManager::ShowTime(int32 seconds) {
  // The second value is the share of time left for the bar: 90 of 300 seconds gives 0.3.
  fightUI->SetTipInfo(Ex::FormatSec(seconds), static_cast<float>(seconds) / static_cast<float>(maxTime));
}

Routine TTOBManager::TimeCountDown() {
  // With maxTime at 3 the display shows 3, 2, 1 and 0, and the run is lost a second after the 0.
  // While the monsters are paused the loop waits frame by frame, so a pause costs no time.
  for (int32 left = maxTime; left >= 0;) {
    passtime++;
    ShowTime(left);
    SurplusTime = --left;
    AWAIT(Seconds(1));
    while (AreMonstersPaused()) AWAIT(NextFrame());
  }
  Leave(false);
}
Routine TTOBManager::TimeCountDownPVP() {
  for (int32 left = maxTime; left >= 0;) {
    // Only the shared value is set here. Display, elapsed time and the end of the run are left to
    // TimeCountDownEnd, which works from the seconds it is given.
    Everybody()->TTOBTimeCountDown.Set(--left);
    AWAIT(Seconds(1));
  }
}
void TTOBManager::TimeCountDownEnd(int32 seconds) {
  // Derived from the time left and not counted up, so a skipped value does no harm: 240 of 300
  // seconds left means 60 have passed.
  passtime = maxTime - seconds;
  SurplusTime = seconds;
  ShowTime(seconds);
  if (seconds < 1) Leave(false);
}

// ---- The layer is over

void TTOBManager::FinishLayerSoon() {
  // The rest gives the player kRest seconds, in which he may also leave; that is why the callback
  // checks bRuning first.
  TimerBehaviour::After(kRest, {BattleSceneManager::Instance(), [this] { TTOBCurLevelFinish(); }});
}
void TTOBManager::TTOBCurLevelFinish() {
  Console::Info("A layer of the trial is over");
  if (!bRuning) return;  // the player has left since the last boss died
  auto store = Store();
  // A living hero is brought back to standing; a dead one keeps his state.
  if (!AppGlobal::m_MainPlayer->roleInfo->IsDie) AppGlobal::m_MainPlayer->ForceChangeMotionState(MotionState::IDLE);
  if (HasMoreLayers()) {
    // Raised before the report goes out, so levelId there names the layer to come: after layer 4
    // it is 5.
    store->SetTheTrialOfBraveOrderID(store->TheTrialOfBraveOrderID() + 1);
    Console::Info("Seconds for the layer: " + std::to_string(passtime));
    if (!AppGlobal::isInPvp) {
      const int32 score = store->AddTTOBRankScoreTotal(false);
      AddScore(score);
      // The elapsed time is reset as it is sent, so that the next layer counts from 0.
      CClientSendMessage::SendTheTrialOfBravePassLevelReq({.levelId = store->TheTrialOfBraveOrderID(),
                                                           .passTime = std::exchange(passtime, 0),
                                                           .rankScore = score,
                                                           .difficulty = store->TTOBDiff});
    } else if (AppGlobal::isServer()) {
      // The host sets a fresh seed from the clock, 12.5 s giving 12500, and returns before the
      // clean-up below; a guest sets nothing and goes on to it. The step through int64 keeps the
      // conversion from a float in range before the number is cut to 32 bits.
      return Everybody()->monsterCountSeed.Set(static_cast<int32>(static_cast<int64>(Time::time * 1000)));
    }
  } else {
    if (ms) ms->rests = false;
    if (!AppGlobal::isInPvp)
      AddScore(store->AddTTOBRankScoreTotal(false));  // in a shared trial it was added when the last boss fell
    Leave(true);
  }
  // What the finished layer has loaded and played is dropped, whether another layer follows or the
  // run has ended.
  EffectManager::Instance()->Clear();
  ResourceManager::Instance()->Clear();
  XoqEmissionManager::Instance()->ResetLst();
}

void TTOBManager::OnPVPTTOBCurLevelFinish(int32 seed) {
  Console::Info("A layer of the shared trial is over");
  auto store = Store();
  const bool isHost = AppGlobal::isServer();
  // The layer comes from the shared object and not from the player's own store, so host and guest
  // report the same one. Both also send the same seed; isHost tells the two reports apart.
  CClientSendMessage::SendTheTrialOfBravePassLevelReq({.levelId = Everybody()->TheTrialOfBraveOrderID,
                                                       .passTime = std::exchange(passtime, 0),
                                                       .isTogether = true,
                                                       .isHost = isHost,
                                                       .randomSeed = seed,
                                                       .rankScore = store->AddTTOBRankScoreTotal(!isHost),
                                                       .difficulty = store->TTOBDiff});
}

void TTOBManager::TTOBPassLevelRes() {
  Console::Info("The server has counted the layer");
  // The screen still holds the layer it was built for, so a different order in the store means
  // that the trial has moved on.
  const bool isNew = ms && ms->layer != Store()->TheTrialOfBraveOrderID();
  // toShow is used up only when the layer is new; an answer for the old layer leaves it set for
  // the next one.
  if (isNew && std::exchange(toShow, false)) {
    ShowStoreAndDoors(true);
    LevelFinishCamReset();
  } else if (areDoorsOpen) {
    ShowStoreAndDoors(true);  // the answer is late: the doors lead elsewhere than they say
  }
}

void TTOBManager::LevelFinishCamReset() {
  auto camera = AppGlobal::MainCamera();
  // The flight starts from wherever the camera is now and not from the lobby's old starting place,
  // so there is no jump.
  if (camTrans && camTrans->from) {
    camTrans->from->SetPosition(camera->Position());
    camTrans->from->SetRotation(camera->Rotation());
    camTrans->PlayForward();
  }
  if (ms) ms->rests = false;
  Console::Info("The camera follows the hero again");
}

void TTOBManager::AddScore(int32 score) {
  if (ms) ms->AddScore(score);
}

// ---- Services

void TTOBManager::TTOBRecover(TTOBItemType type, float amount) {
  auto hero = AppGlobal::m_MainPlayer;
  switch (type) {
    case TTOBItemType::Energy:
      hero->roleInfo->EnergyLogic()->AddEnergy(amount);
      return EffectManager::Instance()->PlayEffect(hero, "JieSuan_ShiQu_04_Jin_ChuXian_eff", Vector3::zero, 4);
    case TTOBItemType::Hp:
      // A guest's health is changed by the server through his network object, while a host or a
      // single player changes it directly. Energy is added locally for everyone.
      if (!AppGlobal::isJustCliect())
        hero->roleInfo->RecoverHP(amount, nullptr);
      else if (hero->m_NetworkRoleServer)
        hero->m_NetworkRoleServer->UpdateHpServerRpc(amount);
      return EffectManager::Instance()->PlayEffect(hero, "JieSuan_ShiQu_SP_Hong_ChuXian_eff", Vector3::zero, 4);
    default: return;
  }
}

void TTOBManager::ReviveImage(float hp) {
  auto store = Store();
  // The stored role is used again, so the new image differs from the fallen one only in its health
  // and place.
  if (store->curImageInfo) CreatImage(store->curImageInfo, store->IsSwitch, hp);
  if (!AppGlobal::isInPvp || !RelaySceneClient::Instance) return;
  const auto& others = RelaySceneClient::Instance->networkPlayerList;
  // In a shared trial the first in the list is revived as well, provided that his body exists in
  // the scene.
  if (!others.empty() && others[0]->m_EntityGo) others[0]->RespawnPvp(hp);
}

// ---- The end

void TTOBManager::Leave(bool isSuccess) { Leave(isSuccess, AppGlobal::isInPvp, AppGlobal::isServer()); }
void TTOBManager::Leave(bool isSuccess, bool isTogether, bool isHost) {
  // The clock and the last boss can both lead here. The request goes out only if the stage could
  // be changed to Decided; otherwise nothing is sent.
  if (!BattleSceneManager::Instance()->GoTo(LevelStage::Decided)) return;
  // True only for the partner who isn't the host; a single player and a host both get false.
  TTOBInstanceResultScreen::isOfGuest = isTogether && !isHost;
  auto store = Store();
  CClientSendMessage::SendTheTrialOfBraveLeaveReq(isSuccess, store->TheTrialOfBraveOrderID(), isTogether, isHost,
                                                  store->TTOBDiff, std::exchange(passtime, 0), store->TTOBPvpHurtPre);
}

void TTOBManager::TTOBLeaveLevel() {
  GameUIRoots::Close<TTOBFightDeathScreen>();  // or its countdown would end the next run
  ClosePages();
  if (!ms) return Logger::Error(LoggerChannel::UI_CHANNEL, "The trial's screen isn't open");
  // Routines stop while the screen is still there, since its control runs them; the screen itself
  // is closed a few lines further down.
  StopRoutines();
  Bus::SendMessage(MsgConst::Msg_EndBS, 0, AppGlobal::m_MainPlayer);
  StopListening();
  GameUIRoots::Close<FightUICommonPanel>();
  GameUIRoots::Close<TTOBFightUIScreen>();
  GameUIRoots::Open<TTOBInstanceResultScreen>();
  BattleSceneManager::Instance()->GoTo(LevelStage::Result);
  // With the run marked as ended, the next InitData opens the lobby and doesn't go straight into a
  // fight.
  SetRuning(false);
}

// Gives up the run without a result screen: the fight's screens are closed, the music stops and
// the stage becomes Left.
void TTOBManager::TTOBQuit() {
  StopRoutines();
  StopListening();
  GameUIRoots::Close<TTOBFightUIScreen>();
  GameUIRoots::Close<FightUICommonPanel>();
  GameUIRoots::Close<QTEScreenPanel>();
  SetRuning(false);
  SoundManager::StopAllBGM();
  BattleSceneManager::Instance()->GoTo(LevelStage::Left);
  // The speed is a global setting that would outlast the run, so it is put back to normal here.
  AppGlobal::SetGameTimeSpeed(1);
  // The connection stays up for another second, and whether the trial is shared is asked then, not
  // now.
  TimerBehaviour::After(1, [] {
    if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);
  });
  QuestNetInfo::SendTTOBPass();
}

void TTOBManager::TTOBQuitRes() {
  // The old run has to be closed first: TTOBQuit clears bRuning, and with it still set InitData
  // would skip the lobby.
  TTOBQuit();
  TheTrialOfBraveEnter();
}
