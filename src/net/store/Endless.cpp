// The two towers of the endless cloister, ranked levels, and the roles of most combat power.
#include "net/send/Endless.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/common/Draws.h"
#include "cs/cs_combat_rank.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_endless_cloister.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance.pb.h"
#include "features/challenges/cloister/EndlessCloisterFightScreen.h"
#include "features/challenges/cloister/EndlessCloisterFloor.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

using namespace Proto::CS;

namespace {

// Writes the floor's scene and monster level into the instance row itself, so whoever reads that
// row later sees this floor. nLevelID must follow the same floor, hence both are set together.
void TakeFloor(Data::Instance& row, const Data::EndlessCloister& floor) {
  row.set_level_cfg_id(std::to_string(floor.scene_id()));
  row.set_monster_level(floor.monster_level());
  AppGlobal::nLevelID = floor.scene_id();
}

void GoIntoBattle() {
  GameAppStateManager::Instance()->ChangeGameStateDelay(GameAppState::BattlePVE, 0.01f);
  GameUIRoots::Close<FightUICommonPanel>();
}

// Says whether it is open, and tells everybody.
bool TakeSeason(const EndlessSeasonInfoRes& season, bool& isOpen) {
  const int64 now = ProxyUser::Instance()->ServerTime();
  // The start belongs to the season and the end doesn't: for 100 to 200, the times 100 and 199 are
  // open and 200 is closed.
  isOpen = season.start_time() <= now && now < season.end_time();
  if (!isOpen) Tip("uiTip_SeasonNoOpen");
  // Sent for a closed season too, and after isOpen is written. isOpen refers to the caller's
  // field, so listeners already find the new value there.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndlessSeason, 0);
  return isOpen;
}

void ShowSeason() {
  if (auto screen = GameUIRoots::Get<EndlessCloisterScreen>()) screen->RefreshSeasonInfo();
}

// The ranking must have arrived before a rank can rise in it; without one an error is logged and
// nothing changes.
void RiseInRanking(Shared<EndlessRankListRes> ranking, int32 rank) {
  if (!ranking) return Console::Error("A rank without a ranking");
  // A smaller number is better, and a stored rank below 1 means not ranked yet. From 8, a 5 is a
  // rise while 8 or 9 is ignored; from 0, even 40 is taken.
  if (rank >= ranking->user_rank() && ranking->user_rank() >= 1) return;
  SoundManager::PlayUISound(UISoundID::ShowTxt);
  // The pointer is a copy but the ranking is shared, so the store's list shows the new rank as
  // well.
  ranking->set_user_rank(rank);
  Tip("PushTipRankUpgrade", {std::to_string(rank)});
}

void ShowFastest(int32 instance) {
  if (auto screen = GameUIRoots::Get<EndlessCloisterScreen>()) screen->RefreshFast(instance);
}

}  // namespace

// ---- Entering a floor

void NetDataMgr::EndlessRes(Ptr<Data::Instance> row) {
  // Whether the cloister screen is open decides the path. Without it the player goes straight into
  // battle, for a restart or for the selected floor; with it the floor is worked out here and the
  // screen carries on.
  auto screen = GameUIRoots::Get<EndlessCloisterScreen>();
  if (!screen) {
    if (!EndlessReStart) return NextEndless(row);
    // The flag serves for one restart: it is cleared so that the next reply leads to NextEndless
    // again.
    EndlessReStart = false;
    AppGlobal::nLevelID = DataManager::Instance()->GetInstLevelId(row);
    return GoIntoBattle();
  }
  // The mystery room isn't a numbered floor, so its level comes from the instance row and the
  // steps for floors are skipped.
  if (row->id() == kMysteryRoom) {
    AppGlobal::nLevelID = DataManager::Instance()->GetInstLevelId(row);
    GameUIRoots::Close<EndlessCloisterScreen>();
    return screen->OnMsgECInstanceEnterRes();
  }
  // Aims at the floor after the one already reached: 12 gives 13.
  int32 number = GetHEndlessCloisterFloor(EndlessCloisterScreen::EndlessTypeCur) + 1;
  // Passed floors may be entered again, but not floors further up: with 13 next, a chosen 7 stays
  // 7 and a chosen 20 becomes 13.
  if (EcPassedFloorAvailable) number = std::min(number, EndlessCloisterFloor::curEnterFloorNo);
  auto floor = DataManager::Instance()->GetFloorInfo(number, EndlessCloisterScreen::EndlessTypeCur);
  if (!floor) Give("no floor " + std::to_string(number));
  auto hardMode = DataManager::Instance()->GetHardmodeExlevelByTopLevel(floor->hardmode());
  // No hard mode row means no limit. A role below the limit stops here, before the row and
  // nLevelID are changed.
  if (hardMode && RoleBaseInfo->top_level() < hardMode->exlevel_min()) return;
  TakeFloor(*row, *floor);
  screen->OnMsgECInstanceEnterRes();
}

void NetDataMgr::NextEndless(Ptr<Data::Instance> row) {
  // Takes the selected floor as it is, without the cap or the level limit of EndlessRes.
  const int32 number = EndlessCloisterFloor::curSelectedFloorNo;
  auto floor = DataManager::Instance()->GetFloorInfo(number, EndlessCloisterScreen::EndlessTypeCur);
  if (!floor) Give("no floor " + std::to_string(number));
  TakeFloor(*row, *floor);
  GoIntoBattle();
}

int32 NetDataMgr::GetBattleIdByWeight(const std::string& battle) { return CommonUtil::GetIdByWeight(battle); }

// ---- Mystery rooms

bool NetDataMgr::IsPlayerECMysteryRoomOwner() const { return MyECMysteryRoomFloor != 0; }
Shared<Proto::Com::MysteryInfo> NetDataMgr::GetMysteryRoomByFloor(int32 floor) { return mysteryDic.Or(floor); }
void NetDataMgr::HandECMysteryRoomEnterRes(Shared<EnterMysteryRoomRes> reply) {
  // Stored before the screen is told, so it can read the reply from the store.
  MysteryRoomRes = reply;
  if (auto screen = GameUIRoots::Get<EndlessCloisterScreen>()) screen->OnMsgECMysteryRoomEnterRes();
  // During a cloister fight the player goes on into the room at once. The instance id is set
  // before the request is sent.
  if (!GameUIRoots::Get<EndlessCloisterFightScreen>()) return;
  SetInstEnterId(kMysteryRoom);
  CClientSendMessage::SendEndlessCloisterEnterReq(kMysteryRoom, EndlessCloisterFloor::curSelectedFloorNo,
                                                  static_cast<int32>(EndlessCloisterScreen::EndlessTypeCur));
}

// ---- Seasons of the towers

void NetDataMgr::HandleEndlessSeasonInfoRes(Shared<EndlessSeasonInfoRes> reply) {
  // The season is kept even when closed, so that its times can still be read. Only an open one
  // asks for the ranking, takes over the day's count of passes and refreshes the screen.
  endlessSeasonInfo = reply;
  if (!TakeSeason(*reply, endlessSeasonOpen)) return;
  CClientSendMessage::SendEndlessRankListReq(reply->seasonid());
  RoleBaseInfo->set_endless_cloister_receive_reward_cnt(reply->everydaypasstimes());
  ShowSeason();
}
void NetDataMgr::HandleEndlessTalentSeasonInfoRes(Shared<EndlessSeasonInfoRes> reply) {
  endlessTalentSeasonInfo = reply;
  // Same course as for the other tower, with its own season, open flag, ranking and count.
  if (!TakeSeason(*reply, endlessTalentSeasonOpen)) return;
  CClientSendMessage::SendEndlessTalentRankListReq(reply->seasonid());
  RoleBaseInfo->set_endless_cloister_talent_receive_reward_cnt(reply->everydaypasstimes());
  ShowSeason();
}

void NetDataMgr::HandleEndlessRankListRes(Shared<EndlessRankListRes> reply) {
  endlessRankList = reply;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndlessRank, 0);
}
void NetDataMgr::HandleEndlessTalentRankListRes(Shared<EndlessRankListRes> reply) {
  endlessTalentRankList = reply;
  // Both rankings send the same message, so listeners can't tell from it which of them has
  // changed.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndlessRank, 0);
}

void NetDataMgr::HandleEndlessUpDateRes(Shared<EndlessUpDateRes> reply) {
  RiseInRanking(endlessRankList, reply->rank());
}
void NetDataMgr::HandleEndlessTalentUpDateRes(Shared<EndlessUpDateRes> reply) {
  RiseInRanking(endlessTalentRankList, reply->rank());
}

void NetDataMgr::HandleEndlessLevelFastRes(Shared<EndlessLevelFastRes> reply) {
  // One entry per instance; a newer reply replaces the older one. It is stored before the screen
  // is told to refresh that instance.
  EndlessLevelFastDic[reply->instanceid()] = reply;
  ShowFastest(reply->instanceid());
}
void NetDataMgr::HandleEndlessTalentLevelFastRes(Shared<EndlessLevelFastRes> reply) {
  EndlessTalentLevelFastDic[reply->instanceid()] = reply;
  ShowFastest(reply->instanceid());
}

// ---- Ranked levels

void NetDataMgr::HandleRefreshInstanceRankPassTime(Shared<Proto::Com::GetInstanceRankkBestInfoRes> reply) {
  for (auto& record : *reply->mutable_ranklist()) {
    auto& info = InstacneRankPassInfo[record.rankid()];
    info.rankID = record.rankid();
    // Points into the reply and shares its ownership, so the whole reply lives as long as an entry
    // refers to one of its records.
    info.fastInfo = {reply, &record};
  }
  // Own times come in a separate list and go into the same entries by rank id. Entries that the
  // reply doesn't mention keep what they had.
  for (auto& record : reply->selfranklist()) InstacneRankPassInfo[record.rankid()].selfTime = record.totaltime();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::InstanceRankGetInfo, 0);
}
void NetDataMgr::HandleRefreshInstanceRankPassInfo(Shared<Proto::Com::PassLevelRefreshTimeRes>) {
  // The reply's content isn't used; listeners are just told to look again.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::InstanceRankGetInfo, 0);
}
void NetDataMgr::HandleRefreshInstanceRankList(Shared<Proto::Com::GetInstanceRankInfoRes> reply) {
  // This handler and the ones below store the reply first and send the message second, so a
  // listener that reads the store finds the new data.
  instanceRankList = reply;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::InstanceRankGetRankList, 0);
}
void NetDataMgr::HandleInstanceRankSeasonInfoRes(Shared<Proto::Com::InstanceRankSeasonInfoRes> reply) {
  instanceRankSeasonInfoRes = reply;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::InstanceRankSeasonInfo, 0);
}
void NetDataMgr::HandleInstanceRankSynthRankListRes(Shared<Proto::Com::InstanceRankSynthRankListRes> reply) {
  instanceRankSynthRankListRes = reply;
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::InstanceRankSynthRankList, 0);
}
void NetDataMgr::HandleCombatRankListRes(Shared<CombatRankListRes> reply) {
  CombatRankList = reply;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_CombatRank, 0);
}
