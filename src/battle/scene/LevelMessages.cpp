// A level's variables, and what it and the rest of the game tell each other.
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/scene/SceneEventHandler.h"
#include "battle/scene/SceneInteractionManager.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "cs/cs_event.pb.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/trial/TTOBManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/send/Quests.h"

using enum XoqTriggerActionType;

namespace {
// The text goes along as the single parameter of the action.
void TellLevel(XoqTriggerActionType action, const std::string& text) {
  XoqEventManager::SendToLevel("LevelEvents", action, {text});
}
}  // namespace

// Shares its store with SetGlobalInt, but the level is not told of the change.
void SceneEventHandler::SetGlobalString(const Words& value) {
  if (value.size() >= 2) AppGlobal::m_MainPlayer->mGlobalStrValue[value[0]] = value[1];
}

// A key, "=", "+" or "-", and a number.
void SceneEventHandler::SetGlobalInt(const Words& value) {
  if (value.size() < 3) return;
  auto& values = AppGlobal::m_MainPlayer->mGlobalStrValue;
  // A new key has to start as a number, so that "+" and "-" have something to count from: "+" 5 on
  // a new key gives "5".
  values.Add(value[0], "0");
  std::string& now = values[value[0]];
  // Numbers are kept as text, and "=" stores the text unparsed. From "7", "-" with "10" gives
  // "-3". Another operator changes nothing, yet the level is still told.
  if (value[1] == "=") now = value[2];
  if (value[1] == "+") now = std::to_string(Ex::ParseInt(now) + Ex::ParseInt(value[2]));
  if (value[1] == "-") now = std::to_string(Ex::ParseInt(now) - Ex::ParseInt(value[2]));
  TellLevel(CheckGlobleValue, std::string(now));
}

// "word" is for the game. "word,all" is for the level, and on a floor for that in each window, at once.
void SceneEventHandler::SendMessageDispatcher(const Words& args) {
  if (args.size() > 1 && args[1] == kForAll) {
    auto floor = RelaySceneClient::Room<NetworkInstanceRankServer>();
    // On a floor the word goes through the server, so it is not noted or told here. While
    // IsWaitHelp is set it stays local.
    if (floor && !AppGlobal::IsWaitHelp) return floor->LevelMessageServerRpc(args[0]);
    // Noted before the level hears it, so that whatever the word sets off already finds it in the
    // list.
    toldAll.push_back(args[0]);
    return TellLevel(Level_Message_Recieve, args[0]);
  }
  if (!args.empty()) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_FromSceneEditor, 0, args[0]);
}

// The way back from the game to the level. It uses the same action as a word for all, so the
// level's triggers need not know the sender. A message without text is dropped.
void SceneEventHandler::RecieveToSceneEditorEvt(const Message<MsgConst>& message) {
  if (auto text = message.data.As<std::string>()) TellLevel(Level_Message_Recieve, *text);
}

// The units get every word; "start_fight" also tells the rest of the game, after them.
void SceneEventHandler::Level_Send_AI(int32 refreshID, int32 recieveType, const std::string& param) {
  BattleLogicManager::Instance()->SendStateEvent(param, refreshID, recieveType);
  if (param == "start_fight") MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartBattle, 0);
}

// Counts kills for quests that ask for any kind of monster.
void SceneEventHandler::SendKillMonsterSum(int32 sum) {
  Proto::CS::EventInfo kills;
  kills.set_type(Proto::CS::ET_KillMonster);
  kills.set_param(2001);
  // The whole sum goes into one event, not one event for each kill.
  kills.set_val(sum);
  CClientSendMessage::SendQuestEvtNty({kills});
}

// Each action that reads arguments checks their number first, and with too few it does nothing.
void SceneEventHandler::ProcessSceneInteraction(XoqTriggerActionType actionType, const Words& args) {
  auto interaction = SceneInteractionManager::Instance();
  const size_t count = args.size();
  switch (actionType) {
    case SI_Enter_JHArea: return interaction->EnterJHArea(args);
    case SI_Exit_JHArea: return interaction->ExitJHArea(args);
    case SI_Start_JH: return interaction->StartJH();
    case SI_Finish_JH: return interaction->FinishJH();
    case SI_Start_SearchingRoad:
      // The road leads to the first place of the group; an empty group starts no search.
      if (count >= 1)
        if (const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(Ex::ParseInt(args[0]));
            !places.empty())
          interaction->StartSearchingRoad(places[0]);
      return;
    case SI_Start_PlayAnim:
      if (count >= 1) interaction->PlayAnim(args[0]);
      return;
    case SI_Start_PlaySceneAnim:
      if (count >= 2) interaction->PlaySceneAnim(args[0], args[1]);
      return;
    case SI_Bind_Obj:
      if (count >= 1) interaction->BindObj(args[0]);
      return;
    case SI_Un_Bind_Obj: return interaction->UnBindObj();
    default: return;
  }
}

// ---- Between the layers of a trial

void SceneEventHandler::TTOB_ShowStoreDoors(const Words& args) {
  // No argument means -1, so the error below can only arise when args[0] exists.
  const auto number = args.empty() ? -1 : ParseNumber<int32>(args[0]);
  if (!number) return Console::Error("no number for the doors of a trial: " + args[0]);
  const int32 num = *number;
  // In pvp the server alone passes the order on; the other players do nothing here.
  if (!AppGlobal::isInPvp)
    OnTTOB_ShowStoreDoors(num);
  else if (AppGlobal::isServer())
    RelaySceneClient::Room<NetworkTTOBMgrServer>()->TTOB_ShowStoreDoorsServerRpc(num);
}

void SceneEventHandler::OnTTOB_ShowStoreDoors(int32 num) {
  auto trial = TTOBManager::Instance();
  // 1 shows the doors with false. 0 and below, so also the default of -1, go on to the check for
  // monsters.
  if (num > 1) return;
  if (num == 1) return trial->ShowStoreAndDoors(false);
  // A pvp player who is not the server takes the second way even if monsters are listed. With
  // monsters, toShow is set first so that both calls after it find it set.
  if ((!AppGlobal::isInPvp || AppGlobal::isServer()) && !trial->monsterDict.empty()) {
    trial->toShow = true;
    trial->RestFight();
    trial->TTOBCurLevelFinish();
  } else {
    trial->ShowStoreAndDoors(true);
    trial->LevelFinishCamReset();
  }
}
