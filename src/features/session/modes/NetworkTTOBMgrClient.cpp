/*
 * Brings a member of a two-player trial into it and copies what the relay shares into the trial's
 * store. After the spawn it reports to the host, gets its heroes through CraeteRoleModel, and
 * reports again from loadComplete as their models arrive. Once both members have their heroes, the
 * host's answer runs StartTTOBGame, whose open combat panel leads to the next report. The run and
 * the partner's buffs arrive later as changed relay values, which TakeRun and TakeBuffs turn into
 * store data.
 */
#include "features/session/modes/NetworkTTOBMgrClient.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MsgConst.h"
#include "core/common/Typed.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "features/rooms/OnceMore.h"
#include "features/session/MemberHeroes.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserClient.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "features/trial/WarriorTrialBuffVo.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "ui/GameUIRoots.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using Me = NetworkTTOBMgrClient;

namespace {

// The JSON form in which ShareBuffs and TakeBuffs pass buffs between members. It holds buff ids
// and levels alone; the receiver looks up the rows in his own tables.
struct SharedBuffs {
  Map<int32, int32> levels;  // by buff
  void Fields(FieldList& f) { f("levels", levels); }
};

}  // namespace

// A member listens to the buff value that the other one writes: the host to otherPlayerBuffHelp,
// the partner to otherPlayerBuffHost. The difficulty goes from the host's store into the relay
// value, and from there into the other store.
void Me::OnNetworkSpawn() {
  auto trial = TTOBManager::Instance();
  TTOBDiff.OnChanged.Add({this, [](const int32&, const int32& diff) { Store()->TTOBDiff = diff; }});
  enterWarriorRes.OnChanged.Add(On<&Me::TakeRun>(this));
  monsterEntryTagSeed.OnChanged.Add(
      {this, [](const int32&, const int32& seed) { BattleSceneManager::Instance()->TTOBMonsterEntryTagSeed = seed; }});
  (IsHost() ? otherPlayerBuffHelp : otherPlayerBuffHost).OnChanged.Add(On<&Me::TakeBuffs>(this));
  monsterCountSeed.OnChanged.Add(
      {this, [trial](const int32&, const int32& seed) { trial->OnPVPTTOBCurLevelFinish(seed); }});
  TTOBTimeCountDown.OnChanged.Add({this, [trial](const int32&, const int32& left) { trial->TimeCountDownEnd(left); }});
  Invoke(On<&Me::LoadMangerReady>(this), 0.1f);
  if (IsHost()) TTOBDiff.Set(Store()->TTOBDiff);
}

void Me::LoadMangerReady() { netServer->ClientLoadMangerServerRpc(); }

// ---- Heroes

// The own one has been here since the lobby.
void Me::CraeteRoleModel(bool isOwner, Handle<SceneObject> playerObj, Handle<NetworkUserData> userData) {
  // The partner's model reports its loading through loadComplete. The own hero is already there,
  // so loadComplete is called by hand for him at the end.
  auto hero = isOwner ? AppGlobal::m_MainPlayer : MemberHeroes::Make(false, playerObj, On<&Me::loadComplete>(this));
  playerMainDic[userData->UID] = hero;
  if (isOwner) {
    playerMain = hero;
    hero->m_NetworkRoleServer = playerObj->Get<NetworkRoleServer>();
    hero->MLEntityObj = playerObj;
    playerObj->SetParent(hero->m_EntityGo);
    playerObj->ResetLocalPose();
  } else {
    // loadComplete finds the partner in this list by his model; a model that isn't found here
    // isn't reported to the host.
    networkPlayerList.push_back(hero);
    if (IsHost()) clientUid = userData->UID;
    MemberHeroes::Fill(*hero, *userData);
  }
  playerObj->Get<NetworkRoleServer>()->SetEntityPlayer(hero);
  if (isOwner) loadComplete(hero->m_EntityGo, {});
}

void Me::loadComplete(Handle<SceneObject> go, Handle<Object>) {
  if (playerMain && playerMain->m_EntityGo == go) {
    MemberHeroes::StartLevel(playerMain);
  } else {
    auto hero = MemberHeroes::OfModel(networkPlayerList, go);
    if (!hero) return;
    ShowPartner(*hero);
  }
  // One report for a hero: with two members the host expects two from both, four together.
  Get<NetworkTTOBMgrServer>()->PlayerLoadFinishServerRpc();
}

void Me::ShowPartner(EntityPlayerMain& hero) {
  hero.roleInfo->camp = UnitCamp::FRIENDLY;
  hero.roleInfo->Kyv2NewCamp = Data::CampFRIENDLY;
  MemberHeroes::JoinFight(hero);
  MemberHeroes::ShowSide(hero, MemberHeroes::kFriend);
}

void Me::SendMessageToOther(int32 msgtype, const std::string& sendname, const std::string& content) {
  if (msgtype == 1)
    UISuspendTextMgr::PushCommonTipText(CommonUtil::Typed(sendname) + GetUIText("uiColon") + GetUIText(content));
}

// ---- The start

void Me::StartTTOBGame() {
  OnceMore::Instance()->Remember();
  SoundManager::PlayUISound(UISoundID::BtnLevelStart);
  GameUIRoots::ClearAllScreenOtherMainCityScreen();  // a ready partner may be writing, or read the rules
  // The panel may open after the room is gone, so the callback holds a handle to test and a copy
  // of IsHost() taken beforehand.
  GameUIRoots::Open<FightUICommonPanel>({.post = [self = Handle<Me>(this), isHost = IsHost()] {
    self ? self->OpenUIFightUICommonScreenCall() : NetworkUserClient::TellLostTrial(isHost);  // lost meanwhile
  }});
  TheTrialOfBraveScreen::enterMultipStart = false;
  if (NetDataMgr::otherPlayerMode) Destroy(std::exchange(NetDataMgr::otherPlayerMode, nullptr));
}

void Me::OpenUIFightUICommonScreenCall() {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartInterac_NormalUI, 0);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ShowSceneIntro, 0);
  Get<NetworkTTOBMgrServer>()->OpenUIFightUIHandServerRpc();
}

// Rebuilds the server's reply from the relayed run, so that the store can take it in as a reply. A
// run without doors is one that hasn't been drawn, and is ignored.
void Me::TakeRun(const EnterWarriorRes&, const EnterWarriorRes& run) {
  if (run.doors.empty()) return;
  auto reply = MakeShared<Proto::CS::EnterWarriorRes>();
  reply->set_level_id(run.ttobCureOrderID);
  reply->mutable_doors()->Assign(run.doors.begin(), run.doors.end());
  reply->mutable_bosscounts()->Assign(run.bossCounts.begin(), run.bossCounts.end());
  reply->set_store(run.Store);
  reply->set_uniqid(run.uniqid);
  Store()->HandleTheTrialOfBraveEnterResPVP(reply);
}

// ---- What each has bought

void Me::ShareBuffs(const Map<int32, ::Shared<WarriorTrialBuffVo>>& buffs) {
  // The whole set is sent, not the change, so the receiver can replace what he knew. A partner may
  // write otherPlayerBuffHelp because it is open to anybody.
  SharedBuffs shared;
  for (auto& [id, buff] : buffs) shared.levels[id] = buff->lv;
  (IsHost() ? otherPlayerBuffHost : otherPlayerBuffHelp).Set(ToJson(shared));
}

void Me::TakeBuffs(const std::string&, const std::string& buffs) {
  auto shared = FromJson<SharedBuffs>(buffs);
  // Leaving before the clear keeps the last readable set. After it, a buff that is missing from
  // the new set disappears, and an id without a row is skipped.
  if (!shared) return Console::Error("The partner's buffs can't be read");
  auto& known = Store()->TTOBOtherPlayerBuffInfos;
  known.clear();
  for (auto& [id, level] : shared->levels)
    if (auto row = DataManager::Instance()->GetTTOBBuffInfo(id))
      known[id] = MakeShared<WarriorTrialBuffVo>(WarriorTrialBuffVo{row, level});
}
