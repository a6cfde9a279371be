/*
 * Takes a level's treasure boss from the building that offers it to the reward that he leaves.
 * Init stores the time and the building and looks up the boss; after that the countdown either
 * runs out and removes the building, or BossComes stops it because the fight begins. The finish
 * clears away the images of other players and opens the treasure a second later. These steps share
 * building_, the key under which the building is found, which returns to 0 when the building is
 * done with. The countdown can start once after Init; ResetData must run before it can start
 * again.
 */
#include "features/challenges/DefBossManager.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_def_boss.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/physics/CharacterController.h"
#include "features/chapters/LevelBuildingManager.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/RelaySceneServer.h"
#include "fx/EffectPathConst.h"
#include "lang/Text.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using Bus = MessageDispatcher<MsgConst>;

static void TellLevel(XoqTriggerActionType action) {
  XoqEventManager::SendToLevel(ConstComplexEvent::LevelEvents, action);
}
static Handle<FightUICommonPanel> FightPanel() { return GameUIRoots::Get<FightUICommonPanel>(); }

// ---- The building, until its time is over

void DefBossManager::Init(int32 time, int32 building) {
  TimeDown = time;
  building_ = building;
  BattleStart = false;
  DefBossData = DataManager::Instance()->GetDefBossInfoByLevelId(Store()->InstEnterId());
  // FindBoss reads DefBossData, so this has to come after the line above.
  DefBossProperty = FindBoss();
  InviteMemberList.clear();
  // Only a fresh state moves on. A second Init during the countdown changes TimeDown, which the
  // running routine reads at each turn, but can't start a second routine.
  if (state == DefBossState::None) state = DefBossState::Init;
}

// Looked up and cast at each use rather than kept. It is null when the building is gone or is of
// another kind, so callers test it.
std::shared_ptr<LevelBuildingDefBoss> DefBossManager::Building() const {
  return std::dynamic_pointer_cast<LevelBuildingDefBoss>(
      LevelBuildingManager::Instance()->levelBuildingDic.Or(building_));
}

// The boss's battle_id is a place, counted from 1, in the scene's comma-separated list of battles:
// with "301,302,303" and place 2, battle 302 is taken. The first foe of that battle is the boss.
// Null if the data, the place or the foes are lacking.
Ptr<Data::MonsterProperty> DefBossManager::FindBoss() const {
  auto data = DataManager::Instance();
  auto scene = DefBossData ? data->GetLevelCfg(AppGlobal::nLevelID) : nullptr;
  if (!scene) return nullptr;
  const auto battles = Split(scene->battle_id(), ',');
  const int32 place = DefBossData->battle_id() - 1;
  if (place < 0 || place >= static_cast<int32>(battles.size())) return nullptr;
  const auto foes = data->GetBattleFoeInfoList(Ex::ParseInt(battles[static_cast<size_t>(place)]),
                                               BattleSceneManager::Instance()->CurrentSceneLevel());
  return foes.empty() ? nullptr : data->GetMonsterProperty(foes[0]->roleid());
}

void DefBossManager::StartTimeDownContinue() {
  if (state != DefBossState::Init) return;
  state = DefBossState::Start;
  Tip("PushTipDefBossShow");
  timeDownCoroutine = StartRoutine(CountDown());
}
void DefBossManager::StopTimeDownContine() {
  // The handle is emptied before the routine is stopped, so a second call finds nothing to stop.
  if (timeDownCoroutine) StopRoutine(std::exchange(timeDownCoroutine, nullptr));
}

// Counts first and waits afterwards: from 3 the panel shows 2, 1 and 0, and timeEnd runs after
// three seconds. With 0 or less it runs at once. The panel is told only while the player is
// choosing members.
Routine DefBossManager::CountDown() {
  while (TimeDown > 0) {
    TimeDown--;
    if (auto panel = FightPanel(); panel && IsOpenUI) panel->UpdateDefBossTimeDown(TimeDown);
    AWAIT(Seconds(1));
  }
  timeEnd();
}

void DefBossManager::timeEnd() {
  // This runs inside the routine itself, so its handle is dropped first; a later stop then doesn't
  // reach for a routine that has ended.
  timeDownCoroutine = nullptr;
  Tip("PushTipDefBossShow");
  if (auto building = Building()) building->RemoveLevelBuilding();
  if (auto panel = FightPanel()) panel->HideInviteMemberUI();
  // Last, because Building() needs the key above.
  building_ = 0;
}

void DefBossManager::ResetData() {
  state = DefBossState::None;
  BattleStart = IsOpenUI = false;
  DefBossData = nullptr;
  DefBossProperty = nullptr;
  StopTimeDownContine();
  InviteMemberList.clear();
  // The listener normally removes itself when a model loads; this covers a reset that comes
  // before.
  Bus::RemoveListener(MsgConst::Msg_ModelLoadSuccess, On<&DefBossManager::HandleDefBossCreated>(this));
}

// ---- The fight

void DefBossManager::ReqDefBossBattle(bool one) {
  if (UINetWaitting::HasResponse(Proto::CS::CT_Instance, Proto::CS::CC_InstanceDefBossRes)) return;
  std::vector<std::string> ids;
  // Roles 12 and 34 are sent as "12,34"; alone, the list stays empty and names nobody.
  if (!one)
    for (uint64 member : InviteMemberList) ids.push_back(std::to_string(member));
  CClientSendMessage::SendInstanceDefBossReq(Join(ids, ","));
}

// The part that both ways into the fight share. Callers run it before anything else of the battle,
// so that the listener is there when the boss's model has loaded. Stopping the countdown keeps
// timeEnd from removing the building, which is still needed for the treasure.
void DefBossManager::BossComes() {
  BattleStart = true;
  StopTimeDownContine();
  Bus::AddListener(MsgConst::Msg_ModelLoadSuccess, On<&DefBossManager::HandleDefBossCreated>(this));
  Tip("PushTipDefBossShow");
  if (auto building = Building()) building->state = LevelBuildingDefBoss::State::GetReward;
}

// Everybody fights him, and has a treasure of his own.
void DefBossManager::JoinBattle(int32 battle) {
  // BattleStart makes a repeated call harmless to a fight that is already on; a battle that isn't
  // this level's treasure boss is ignored as well.
  if (BattleStart || !DefBossData || DefBossData->battle_id() != battle) return;
  BossComes();
  if (auto building = Building()) building->ExitBulidingEditState();
  TellLevel(XoqTriggerActionType::LevelDefBossBattleStart);
}

void DefBossManager::DefBossBattleStart(Shared<Proto::CS::InstanceDefBossRes> others) {
  if (!DefBossData) return Console::Error("No treasure boss belongs to this level");
  BossComes();
  const int32 battle = DefBossData->battle_id();
  auto room = RelaySceneClient::Room();
  // The battle is started directly only if there is no room, or if the room's BattleComes returns
  // false.
  if (!room || !room->BattleComes(battle)) BattleSceneManager::Instance()->StartBattle(battle);
  TellLevel(XoqTriggerActionType::LevelDefBossBattleStart);
  CreateOthers(others);
  if (auto panel = FightPanel())
    panel->HideInviteMemberUI();
  else
    GameUIRoots::Open<FightUICommonPanel>({.post = [] { FightPanel()->HideInviteMemberUI(); }});
  TellAnalytics(0, 0);
}

// Puts the other players on a point each; those who find none stay away.
void DefBossManager::CreateOthers(const Shared<Proto::CS::InstanceDefBossRes>& others) {
  // Emptied even when there is no answer, so that images from an earlier fight aren't counted by
  // TellAnalytics.
  OtherPlayerList.clear();
  if (!others) return;
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(DefBossData->position_id());
  // With 3 points and 4 players only the first 3 come. A player without role info is passed over
  // and his point stays empty, since both lists share one index.
  const auto count = std::min(places.size(), static_cast<size_t>(others->otherarchive_size()));
  for (size_t i = 0; i < count; i++) {
    auto* player = others->mutable_otherarchive(static_cast<int32>(i));
    if (!player->has_roleinfo()) continue;
    // The role info is handed on as a pointer into the answer that shares ownership of the whole,
    // so the answer lives as long as somebody uses that part.
    BattleSceneManager::Instance()->CreateM({.mPos = places[i],
                                             .camp = Data::CampFRIENDLY,
                                             .createType = MonsterCreateType::DefBoss,
                                             .otherRoleInfoRes = Shared<Proto::CS::OtherRoleInfoRes>(others, player)});
  }
}

void DefBossManager::HandleDefBossCreated(const Message<MsgConst>& message) {
  // Once is enough: the listener goes before the message is looked at.
  Bus::RemoveListener(MsgConst::Msg_ModelLoadSuccess, On<&DefBossManager::HandleDefBossCreated>(this));
  auto boss = message.data.As<EntityMonsterNormal>();
  if (!boss) return;
  AttachAsset(EffectPathConst::EffDefBossShow, boss->m_EntityGo, [boss](Handle<SceneObject> effect) {
    constexpr float kMost = 3;
    // The effect may arrive after the boss has gone, so he is tested again here. Without a body to
    // measure, the effect is hidden.
    auto body = boss ? boss->m_EntityGo->Get<CharacterController>() : nullptr;
    Show(effect, static_cast<bool>(body));
    if (!body) return;
    // The width is the body's diameter, at most 3: a radius of 0.8 gives 1.6, a radius of 2 gives
    // 3 instead of 4. Half the height has the same limit.
    const float width = std::min(2 * body->radius, kMost);
    effect->localScale = {width, width, std::min(body->height / 2, kMost)};
  });
}

void DefBossManager::DefBossBattleFinish(Vector3 place) {
  BattleStart = false;
  TellLevel(XoqTriggerActionType::LevelDefBossBattleFinish);
  for (auto& player : OtherPlayerList) {
    if (!player) continue;
    // The exchange lets logicDie run only for those who weren't dead yet; the object is destroyed
    // in either case.
    if (!std::exchange(player->monsterInfo->IsDie, true)) player->logicDie();
    if (player->m_EntityGo) Destroy(player->m_EntityGo);
  }
  GetRewardItem(place);
  TellAnalytics(1, 0);
}

// ---- Its treasure

void DefBossManager::GetRewardItem(Vector3 place) {
  TellLevel(XoqTriggerActionType::SI_Click_DefBossButton);
  auto battle = BattleSceneManager::Instance();
  const int32 treasure = DataManager::Instance()->GetTreasureUpDownNum(TreasureUpDownType::defBoss);
  // The count rises at once, while the panel with the treasure waits for the timer below.
  battle->SetTreasureNum(battle->TreasureNum() + treasure);
  if (auto panel = FightPanel()) panel->SwitchState(eFightUIState::eNone);
  // Runs after this method has returned, so it copies the place and looks up building and panel
  // anew. The building must be asked to open the treasure before it is removed, and building_ is
  // cleared last because both lookups use it.
  auto open = [this, place] {
    if (auto building = Building()) {
      Show(LevelBuildingManager::Instance()->levelBuildingGoDic.Or(building_), false);
      building->OpenLoterryPanel(place);
      building->RemoveLevelBuilding();
    }
    if (auto panel = FightPanel()) panel->SwitchState(eFightUIState::eNormalStateRoot);
    building_ = 0;
  };
  TimerBehaviour::After(1, {this, open});
  TellAnalytics(2, treasure);
  SceneDropingManager::CountOpened();
}

// The callers give 0 for the start, 1 for the finish and 2 for the treasure; only the last comes
// with a number of treasures.
void DefBossManager::TellAnalytics(int32 what, int32 treasure) const {
  auto store = Store();
  QevCollectClient::QevcTreasureBoss(store->InstEnterId(), store->InstanceSpaceId, store->LevelDif(),
                                     OtherPlayerList.empty() ? 0 : 1, what, treasure);
}
