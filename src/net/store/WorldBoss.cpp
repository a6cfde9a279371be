// The fight of all players against one boss.
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_world_boss.pb.h"
#include "features/challenges/worldboss/WorldBossFighttingScreen.h"
#include "features/challenges/worldboss/WorldBossScreen.h"
#include "net/NetDataMgr.h"
#include "net/store/Parts.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

// Keeps the state of the fight against the world boss and passes its events to the screens. The
// enter reply brings batteries and players, broadcasts renew the boss's health and the ranking,
// and upgrades change a stored battery. Handlers store their data before they tell a screen, so it
// can read the new values from NetDataMgr.
class NPCFuncScreen;

namespace {

// Calls the given method of the fight's screen, or does nothing if that isn't open. Args is
// deduced from both the method and the values, so their types have to match exactly.
template <class... Args>
void TellFight(void (WorldBossFighttingScreen::*what)(Args...), Args... args) {
  if (auto screen = GameUIRoots::Get<WorldBossFighttingScreen>()) (screen.Get()->*what)(args...);
}

}  // namespace

// Drops ranking, batteries and players; the boss's health and WorldBossInfo stay.
void NetDataMgr::WorldBossResetData() {
  WorldBossRankInfo = nullptr;
  WorldBossBatteryInfo.clear();
  WorldBossPlayerInfo.clear();
}

void NetDataMgr::HandleWorldBossGetInfoRes(bool isSucc, Shared<WorldBossGetInfoRes> reply) {
  // Stored even if the request failed, as long as a reply came; the screens change on success
  // alone.
  if (reply) WorldBossInfo = {reply, reply->mutable_world_boss_activity_info()};
  if (!isSucc) return;
  GameUIRoots::Close<NPCFuncScreen>();
  GameUIRoots::Open<WorldBossScreen>();
}

void NetDataMgr::HandleWorldBossEnterRes(Shared<WorldBossEnterRes> reply) {
  WorldBossNeedRepair = reply->need_repair();
  WorldBossRepairLeftTime = static_cast<uint64>(reply->repair_remain_time());
  WorldBossLeftBeginTime = static_cast<int64>(reply->left_begin_time());
  WorldBossSenoirWeaponLeftBullets = static_cast<int64>(reply->senior_weapon_left_times());
  // Points into the reply; a later upgrade edits these entries in place.
  WorldBossBatteryInfo = PartsOf(reply, reply->mutable_world_boss_battery_infos());
  WorldBossPlayerInfo = PartsOf(reply, reply->mutable_world_boss_player_infos());
  if (auto screen = GameUIRoots::Get<WorldBossScreen>()) screen->OnEnter();
}
void NetDataMgr::HandleWorldBossLeaveRes(Shared<WorldBossLeaveRes>) { TellFight(&WorldBossFighttingScreen::OnLeave); }

void NetDataMgr::HandleWorldBossOpenedBroadcast(Shared<WorldBossOpenBroadCastTrap>) {}
void NetDataMgr::HandleWorldBossBeginBroadcast() { TellFight(&WorldBossFighttingScreen::OnWorldBossBegin); }
void NetDataMgr::HandleWorldBossStateBroadcast(Shared<WorldBossStateBroadCastTrap> trap) {
  WorldBossBossHP = static_cast<uint64>(trap->boss_hp());
  WorldBossRankInfo = {trap, trap->mutable_world_boss_rank_info()};
  TellFight(&WorldBossFighttingScreen::OnBossStateChange);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_WorldBossRankInfoUpdated, 0);
}
void NetDataMgr::HandleWorldBossClosedBroadcast(Shared<WorldBossCloseBroadCastTrap> trap) {
  WorldBossRankInfo = {trap, trap->mutable_world_boss_rank_info()};
  WorldBossBossHP = static_cast<uint64>(trap->boss_hp());
  WorldBossBossKIllerName = trap->killer_name();
  TellFight(&WorldBossFighttingScreen::OnInstanceResult);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_WorldBossRankInfoUpdated, 0);
}

void NetDataMgr::HandleWorldBossBatteryUpgrade(bool isSucc, Shared<WorldBossBatteryUpgradeRes> reply, int32 code) {
  // On failure only the code is passed on, and the reply isn't read.
  if (!isSucc) return TellFight(&WorldBossFighttingScreen::OnBatteryUpgradeFailed, code);
  if (!reply->has_world_boss_battery_info()) return;
  auto& upgraded = reply->world_boss_battery_info();
  for (auto& battery : WorldBossBatteryInfo) {
    if (battery->type() != upgraded.type()) continue;
    // Just level and added damage are taken over; the battery's other values stay as the enter
    // reply gave them.
    battery->set_level(upgraded.level());
    battery->set_add_damage(upgraded.add_damage());
    break;
  }
  TellFight(&WorldBossFighttingScreen::OnBatteryUpgradeSucc);
}
void NetDataMgr::HandleWorldBossBatteryRepairRes(bool isSucc, Shared<WorldBossBatteryRepairRes>) {
  // Success and failure take the same way, and the screen tells them apart by the flag.
  TellFight(&WorldBossFighttingScreen::OnRepairBatteryRes, isSucc);
}

void NetDataMgr::HandleWorldBossAttackBossRes(bool, Shared<WorldBossAttackBossRes>) {
  TellFight(&WorldBossFighttingScreen::OnAttackBossRes);
}
void NetDataMgr::HandleWorldBossBeAttackTrap() { TellFight(&WorldBossFighttingScreen::OnAttackedByBoss); }
