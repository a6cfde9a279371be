// The god challenge: rooms of a team, and runs against records.
#include <algorithm>

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/Presets.h"
#include "com/com_drop_item.pb.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/RecordParts.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_space.pb.h"
#include "engine/scene/Time.h"
#include "features/challenges/gods/COGMainScreen.h"
#include "features/challenges/gods/ChallengeGodFightingScreen.h"
#include "features/challenges/gods/ChallengeGodMainScreen.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineFightingScreen.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineMainScreen.h"
#include "features/challenges/gods/offline/ChallengeGodOfflineResultScreen.h"
#include "features/challenges/gods/quick/COGQuickDetailScreen.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/send/GodChallenge.h"
#include "net/send/Items.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/bars/MonsterHpBarManager.h"

using namespace Proto::CS;

namespace {

// Calls a screen's method. Returns whether the screen is open.
template <class Screen, class... Args>
bool TellScreen(void (Screen::*what)(Args...), std::type_identity_t<Args>... args) {
  // The arguments are typed by the screen's method and not deduced from the call, so a call must
  // name a method that isn't ambiguous. Nothing happens when the screen is closed, and the result
  // lets callers such as HandleCOGJoinRes open it instead.
  auto screen = GameUIRoots::Get<Screen>();
  if (screen) (screen.Get()->*what)(args...);
  return static_cast<bool>(screen);
}

using Hub = COGMainScreen;
using Room = ChallengeGodMainScreen;
using Fight = ChallengeGodFightingScreen;

// Whoever looks for comrades: the hub or the team's own screen.
template <class... Args>
bool TellSearch(void (Hub::*hub)(Args...), void (Room::*room)(Args...), std::type_identity_t<Args>... args) {
  // Both results are computed before they are joined. Written as one expression with ||, an open
  // hub would keep the room from hearing the news.
  const bool isHub = TellScreen(hub, args...), isRoom = TellScreen(room, args...);
  return isHub || isRoom;
}

}  // namespace

// ---- Rooms

static void AddInvite(NetDataMgr& store, InviteMsgItem invitation) {
  // When four invitations are waiting, a fifth pushes out the oldest one, at the front of the
  // list.
  constexpr size_t kMost = 4;
  auto& all = store.InviteMessages;
  if (all.size() >= kMost) all.erase(all.begin());
  // The caller leaves the time unset; it is stamped here with the engine's clock on arrival.
  invitation.time = static_cast<float>(Time::time);
  all.push_back(std::move(invitation));
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ReceiveInvite, 0);
}

// The reply is stored first because NotifyGetInfo takes no arguments: a screen that wants the data
// has to read it from COGInfo. The same order holds for the other handlers here that store a trap
// and then call a method without arguments.
void NetDataMgr::HandleCOGGetInfoRes(Shared<COGGetInfoRes> reply) {
  COGInfo = reply;
  TellSearch(&Hub::NotifyGetInfo, &Room::NotifyGetInfo);
  TellScreen(&ChallengeGodOfflineMainScreen::NotifyGetInfo);
}
// The reply is read only on success, so a failed attempt keeps the previous room id. The room's
// screen hears of either outcome.
void NetDataMgr::HandleCOGCreateRoomRes(bool isSucc, Shared<COGCreateRoomRes> reply) {
  if (isSucc) COGCurrentRoomId = reply->room_id();
  TellScreen(&Room::NotifyCreatTeam, isSucc);
}
void NetDataMgr::HandleCOGBeInviteed(Shared<COGInviteTrap> trap) {
  AddInvite(*this, {InviteMsgType::ChallengeGod, trap->room_id(), trap->invite_name(), trap->instance_id()});
}
// An open room screen handles both outcomes itself. Without one, a failure ends as a tip, and a
// success opens the screen.
void NetDataMgr::HandleCOGJoinRes(bool isSucc) {
  if (TellScreen(&Room::NotifyJoinResult, isSucc)) return;
  if (!isSucc) return Tip("ECCOGAddToTeamFail");
  // The first TellScreen found nobody, so the result is delivered again through post, once there
  // is a screen to take it.
  GameUIRoots::Open<Room>({.post = [] { TellScreen(&Room::NotifyJoinResult, true); }});
}
void NetDataMgr::HandleCOGKickRes(bool isSucc) { TellScreen(&Room::NotifyKickResult, isSucc); }
void NetDataMgr::HandleCOGBeKicked() { TellScreen(&Room::NotifyBeKicked); }
void NetDataMgr::HandleCOGLeaveRes(bool isSucc) { TellScreen(&Hub::NotifyLeaveResult, isSucc); }
// The room's screen and the fight both follow the members, so both are told, after the new list
// has replaced the old one that IsRolerInCOGRoom searches.
void NetDataMgr::HandleCOGRoomUpdate(Shared<COGRoomUpdateTrap> trap) {
  COGRoomInfo = trap;
  TellScreen(&Room::NotifyRoomUpdate);
  TellScreen(&Fight::NotifyRoomUpdate);
}

// A failed request keeps the earlier list, and COGIsPlayerInvited goes on answering from that.
void NetDataMgr::HandleCOGInvitedList(bool isSucc, Shared<COGGetEverInvitedListRes> reply) {
  if (isSucc) COGEverInvitedList = reply;
  TellScreen(&Room::NotifyGetEverInvitedList, isSucc);
}
void NetDataMgr::HandleCOGInvitedPlayerImage(bool isSucc, uint64) {
  TellScreen(&Room::NotifyInvitePlayerImageResult, isSucc);
}
// False as long as no room update has arrived, since there is no member list to search yet.
bool NetDataMgr::IsRolerInCOGRoom(uint64 roleId) {
  return COGRoomInfo &&
         std::ranges::any_of(COGRoomInfo->members(), [&](auto& member) { return member.role_id() == roleId; });
}
bool NetDataMgr::COGIsPlayerInvited(uint64 roleId) {
  return COGEverInvitedList && Has(COGEverInvitedList->role_ids(), roleId);
}

// ---- Matching, and the fight together

void NetDataMgr::HandleCOGQuickMatchRes(bool isSucc) {
  // A match result must not get lost: if neither the hub nor the room is open, the hub is opened
  // and told the same result.
  if (!TellSearch(&Hub::NotifyQuickMatchResult, &Room::NotifyQuickMatchResult, isSucc))
    GameUIRoots::Open<Hub>({.post = [isSucc] { TellScreen(&Hub::NotifyQuickMatchResult, isSucc); }});
}
void NetDataMgr::HandleCOGCancelQuickMatchRes(bool) {
  TellSearch(&Hub::OnReceivedTeamMatchCanceled, &Room::OnReceivedTeamMatchCanceled);
}
void NetDataMgr::HandleCOGEnterBattleTrap(Shared<COGEnterBattleTrap> trap) {
  COGBattleTrap = trap;
  TellSearch(&Hub::NotifyEnterBattleTrap, &Room::NotifyEnterBattleTrap);
}
void NetDataMgr::HandleCOGEnterBattleFailed() {
  TellSearch(&Hub::NotifyEnterBattleFailed, &Room::NotifyEnterBattleFailed);
}
// The address has to be in place before the hub is told, because the notification doesn't carry
// it.
void NetDataMgr::HandleCOGBattleStartTrap(Shared<COGStartBattleServerTrap> trap) {
  PVPServerIP = trap->battle_server_ip();
  PVPServerPort = trap->battle_server_port();
  TellScreen(&Hub::NotifyTrapCOGBattleStart);
}
// The entry is counted when the fight starts, not when a match is found, so a match that falls
// through before that adds nothing.
void NetDataMgr::HandleCOGFightingStart(Shared<COGFightingStartTrap>) {
  AccountSystem::Instance()->CountCogEntry();
  TellScreen(&Fight::NotifyFightStart);
}
void NetDataMgr::HandleCOGSpaceTickTrap(Shared<SpaceTickTrap> trap) {
  COGSpaceTickTrap = trap;
  // The bar manager is touched only while the fight's screen is open; the trap itself is stored in
  // any case.
  if (GameUIRoots::Get<Fight>()) MonsterHpBarManager::Instance()->UpdateLeftTime(trap->elapsed());
  TellScreen(&Fight::NotifyRoleReviveInfo);
}
void NetDataMgr::HandleCOGRebornResult(bool isSucc) { TellScreen(&Fight::RebornResult, isSucc); }

// The role says itself what it takes.
void NetDataMgr::HandleCOGReward(Shared<COGRewardTrap> trap) {
  COGResultReward = trap;
  // The results cover the whole team, so the player's own entry is looked up by role id. Each drop
  // is reported in a message of its own, and the break keeps a second entry with the same id from
  // being reported too.
  for (auto& result : trap->cog_results()) {
    if (result.role_id() != RoleBaseInfo->id()) continue;
    for (auto& item : result.drop_list()) CClientSendMessage::SendItemGetItem(item.item_id(), item.item_count());
    break;
  }
  TellScreen(&Fight::NotifyBattleResult);
}

// ---- Against records

void NetDataMgr::HandleCOGOfflineEnterBattleTrap(Shared<COGOfflineEnterBattleTrap> trap) {
  COGOfflineBattleTrap = trap;
  if (const auto season = ProxyUser::Instance()->RankSeason; season && AppGlobal::COGQuickRankInfo)
    AppGlobal::COGQuickRankInfo->BackSeasonInfo(*season);  // it may have begun since the equipment was lent
  // Counted before the screens are asked, so the early return below can't skip it.
  QevCollectClient::UpdateCOGEnterCount(trap->instance_id());
  // Unlike TellSearch, this chain stops at the first open screen: one trap is taken up by one
  // screen, with the quick detail screen asked first, then the hub, then the offline main screen.
  if (TellScreen(&COGQuickDetailScreen::NotifyEnterBattleTrap) || TellScreen(&Hub::NotifyEnterBattleTrap) ||
      TellScreen(&ChallengeGodOfflineMainScreen::NotifyEnterBattleTrap))
    return;
  // With none of them open, the trap matters only to a multiplayer run that was matched from
  // within an offline fight. Otherwise it just stays stored.
  if (COGMode != COG_MODE::multiplayer || !GameAppStateManager::IsIn(GameAppState::BattleCOGOffline)) return;
  GameUIRoots::ResetPopDiaglog();  // it asks whether to search again
  // The state asked for is the one the game is already in; this starts the next fight without
  // passing through another screen.
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattleCOGOffline, 0.01f);
}
void NetDataMgr::HandleCOGOfflineRebornResult() { TellScreen(&ChallengeGodOfflineFightingScreen::RebornResult); }
void NetDataMgr::HandleCOGOfflineReward(Shared<COGOfflineRewardTrap> trap) {
  COGOfflineResultReward = trap;
  // A win raises the local count at once, until HandleCogOffRewardTimesRes replaces it with the
  // server's number. The reset follows a loss as well as a win.
  if (COGMode == COG_MODE::QUICK) {
    if (trap->is_win()) CC_COG_OfflineRewardTimes++;
    AppGlobal::COGQuickReset();
  }
  TellScreen(&ChallengeGodOfflineFightingScreen::NotifyBattleResult);
  // The time is divided by 1000 for the statistics: a pass_time of 95000 is reported as 95.
  QevCollectClient::UpdateCOGFinishCount(trap->instance_id(), trap->is_win(), trap->pass_time() / 1000);
}
void NetDataMgr::ResetCOGOfflineReward() { COGOfflineResultReward = nullptr; }
void NetDataMgr::HandleCOGOfflineLeaveRes(bool isSucc) {
  // Dropped before the screens are told, so that neither finds the result of the fight just left.
  COGOfflineResultReward = nullptr;
  TellScreen(&Hub::NotifyLeaveResult, isSucc);
  TellScreen(&ChallengeGodOfflineResultScreen::NotifyLeaveResult, isSucc);
  AppGlobal::COGQuickReset();
}
void NetDataMgr::HandleCOGOfflineCancelQuickMatchRes(bool) {
  TellScreen(&Hub::OnReceivedTeamMatchCanceled);
  TellScreen(&ChallengeGodOfflineMainScreen::OnReceivedTeamMatchCanceled);
}

// Unreadable text leaves the earlier ranking in place and tells nobody. Otherwise the season's
// record and the ranking kept by ProxyUser are brought up to date before the hub and the message's
// listeners draw from them.
void NetDataMgr::HandleCOGOfflineRankListRes(const std::string& json) {
  auto ranking = FromJson<RecRankLst>(json);
  if (!ranking) return;
  COGRankLst = ranking;
  if (auto season = ProxyUser::Instance()->RankSeason) season->UpdateRecord(*ranking);
  ProxyUser::Instance()->KeepRankLst(ranking);
  TellScreen(&Hub::RefreshQuickRanking);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_RefreshUICOGRank, 0);
}
void NetDataMgr::HandleCOGOfflineRankRewardRes(const std::string& json) {
  // Here unreadable text does replace the old value, and the message still goes out, so listeners
  // must be ready for an empty RankReward.
  ProxyUser::Instance()->RankReward = FromJson<RecRankReward>(json);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_COGRankReward, 0);
}

// ---- Another quick run

// Without one the player goes home, and gets his own equipment back.
static void GoHome() {
  AppGlobal::COGQuickReset();
  GameAppStateManager::GoToCity();
}

// The season is asked for first, since it may have changed during the last run. From there each
// path ends either in a new fight through again() or in GoHome.
void NetDataMgr::COGQuickAgain() {
  auto take = [this](const std::string& json) {
    AppGlobal::ResetTimerScale();
    auto season = FromJson<RecRankSeason>(json);
    if (season) {
      ProxyUser::Instance()->RankSeason = season;  // maybe a new one
      CClientSendMessage::SendCOGOffRankRewardReq(ExRankId::RankType(*season), ExRankId::RankIndex(*season));
      // The level just played must still belong to the season. If it does but again() refuses,
      // again() has already shown its tip, and the player goes home without a second one.
      if (!Has(season->ActiveLvIdArr, COGCurrentInstanceId))
        Tip("uiCOGQuickSeasonNew");
      else if (again())
        return;
    } else {
      Tip("uiCOGQuickModeNotOpen");
    }
    GoHome();
  };
  CClientSendMessage::SendCOGOffRankSeasonReq(AppGlobal::RankTypeQuickCOG, take, [] {
    AppGlobal::ResetTimerScale();
    Tip("uiCOGQuickModeNotOpen");
    GoHome();
  });
}

bool NetDataMgr::again() {
  // Zero means a normal run. A negative value, say -1, shows the tip about no reward and carries
  // on; a positive one shows that the mode is closed and stops here.
  const int32 hindrance = AppGlobal::CanCOGMode(COG_MODE::QUICK);
  if (hindrance != 0) Tip(hindrance < 0 ? "uiCOGQuickNoRewardTip" : "uiCOGQuickModeNotOpen");
  if (hindrance > 0) return false;
  // An existing backup is left alone; the preparation runs only when none is held.
  if (!AppGlobal::cogQuickBak) AppGlobal::COGQuickPreInit();
  CClientSendMessage::SendCOGOfflineQuickMatch(COGCurrentInstanceId);  // another fight, with a result of its own
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattleCOGOffline, 0.01f);
  return true;
}

// ---- Seasons of teams

void NetDataMgr::HandleCogOffRewardTimesRes(Shared<CC_COG_OfflineRewardTimesRes> reply) {
  CC_COG_OfflineRewardTimes = reply->times();
}
void NetDataMgr::HandleCogTeamSEASONRes(Shared<CC_COG_TEAM_SEASONInfoRes> reply) {
  cC_COG_TEAM_SEASONInfo = reply;
  TellScreen(&Hub::RefreshSingle);
}
void NetDataMgr::HandleCOGTEAMPlayerListRes(Shared<CC_COG_TEAMPlayerListRes> reply) {
  // The list is stored even when it is too short. Four entries give a tip and leave the hub as it
  // is, five refresh it.
  constexpr int32 kFewest = 5;
  cC_COG_TEAMPlayerListRes = reply;
  if (reply->info_size() < kFewest) return Tip("PushTipGetHelperList");
  TellScreen(&Hub::RefreshCheckMultiplayer);
}
// The start belongs to the season, the end doesn't: with 100 and 200, time 100 counts and 200 no
// longer does. Without season data the answer is no.
bool NetDataMgr::IsSingleInfo() {
  const int64 now = ProxyUser::Instance()->ServerTime();
  return cC_COG_TEAM_SEASONInfo && cC_COG_TEAM_SEASONInfo->start_time() <= now &&
         now < cC_COG_TEAM_SEASONInfo->end_time();
}
