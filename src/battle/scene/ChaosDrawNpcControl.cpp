/*
 * Answers two buttons beside an NPC. ShowUI keeps the monster's id, and what the fight button does
 * later works from it: it looks up the NPC's row, tells a plot and then starts the boss battle.
 * The profile button just sends a message. ShowUI therefore has to run before a click can find the
 * right row.
 */
#include "battle/scene/ChaosDrawNpcControl.h"

#include "app/AppGlobal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_battle.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_npc_battle.pb.h"
#include "engine/scene/Random.h"
#include "engine/ui/EventListener.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "story/PlotManager.h"

using Bus = MessageDispatcher<MsgConst>;

void ChaosDrawNpcControl::Awake() {
  // With either button unset, neither gets its listener.
  if (!btnFight || !btnCheckRoleInfo) return;
  EventListener::Of(btnFight)->onClick.Add(On<&ChaosDrawNpcControl::OnClickFight>(this));
  EventListener::Of(btnCheckRoleInfo)->onClick.Add([](Handle<SceneObject>) {
    PlotManager::ClearCommonPlot();  // it would lie over the profile
    Bus::SendMessage(MsgConst::Msg_CheckMonsterInfoEvent, 0);
  });
}

void ChaosDrawNpcControl::ShowUI(int32 _id) {
  monsterId_ = _id;
  object->SetActive(true);
}

void ChaosDrawNpcControl::OnClickFight() {
  // The level hears of the exit even when the monster has no row and the fight goes no further.
  XoqEventManager::SendToLevel("SceneInteraction", XoqTriggerActionType::SI_Exit_JHArea, {"monsterTrigger"});
  auto npc = DataManager::Instance()->GetNpcBattleByMonsterId(monsterId_);
  if (!npc) return;
  TellPlot(*npc);
  WakeNpc();
}

// One of its chain at each meeting, and any other once that is told.
void ChaosDrawNpcControl::TellPlot(const Data::NpcBattle& npc) const {
  const int32 index = Store()->NPCPilotIndex;
  const auto chain = Split(npc.plotdialog_chain(), ';');
  PlotManager::ClearCommonPlot();  // the hero's own line from the start may still stand there
  // With a chain of "11;12", index 1 tells plot 12 and reports index 1 to the server. Index 2 lies
  // past the end, and an empty entry counts as missing too, so both fall through to a random line.
  if (index >= 0 && static_cast<size_t>(index) < chain.size() && !chain[static_cast<size_t>(index)].empty()) {
    PlotManager::TriggerPlot(Ex::ParseInt(chain[static_cast<size_t>(index)]));
    CClientSendMessage::SendHeighChaosTriggerPilotReq(monsterId_, index);
    return;
  }
  const auto others = Split(npc.random_plotdialog(), ';');
  PlotManager::TriggerPlot(
      Ex::ParseInt(others[static_cast<size_t>(Random::Range(0, static_cast<int32>(others.size())))]));
}

void ChaosDrawNpcControl::WakeNpc() const {
  auto data = DataManager::Instance();
  auto battle = data->GetBattleInfo(Store()->ChaosBattleId, BattleSceneManager::Instance()->CurrentSceneLevel());
  // A missing battle or foe row leaves out this call, but the boss battle starts all the same.
  if (auto foe = battle ? data->GetFoeItem(Ex::ParseInt(battle->monstergroupid())) : nullptr)
    XoqComplexLevelConfig::Instance()->levelLogicInterface->Level_Send_AI(foe->firstrefreshgoupid(), 0, "stear");
  AppGlobal::bossBattleLevel = AppGlobal::nLevelID;
  BattleLogicManager::Instance()->StartBossBattle();
  Bus::SendMessage(MsgConst::Msg_TriggerAwakeMonsterEvent, 0);
}
