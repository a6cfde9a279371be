/*
 * Runs the duel hall: the player's record, the window of rank rewards and the search for an
 * opponent. Data arrives by request and message: the handlers read the answers from the store once
 * a message says "ok". The search is a routine that first looks through the relay's rooms for a
 * while, then hosts a room and goes on looking. GetCurMatchingRoom, called with the room list,
 * sets searchRoomInfo, which Matching waits for before it connects. The visible quit button
 * doubles as the sign that a room may still be picked.
 */
#include "features/versus/PvpMainScreen.h"

#include <algorithm>

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/events/DayMsg.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Fashions.h"
#include "data/rows/Icons.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/items/ItemShowCompent.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "features/versus/PvpMainScreenControl.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Versus.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/tips/SystemHelperDialog.h"
#include "ui/widgets/FitScreen.h"
#include "xml_data/data_PVP_Rank.pb.h"

class CreateRoomInfoScreen;
class LobbyScreen;
class PvpRoomScreen;
class SocialScreen;

using enum UISoundID;

// A message without a text counts as failed.
static bool IsOk(const Message<UIMsg>& message) { return message.data.Or(std::string()) == "ok"; }
static int32 SeasonRank() {
  auto season = Store()->PvpSeasonInfoRes;
  // Before the season info has come the player is matched as rank 0.
  return season ? season->rank() : 0;
}

// The hall that has led here may have just explained itself.
static bool IsHelpOpen() {
  auto help = GameUIRoots::Instance->itemTipsRoot->GetBelow<SystemHelperDialog>(true);
  return help && help->rootGo->ActiveSelf();
}

void PVPRankRewardItem::Init(int32 rankID, int32 count, const AtlasSprite& picture) {
  // A rank missing from the table leaves the name empty; count and picture are shown all the same.
  auto row = DataManager::Instance()->GetPVPRankByRankId(rankID);
  SetTxt(rankLevelName, row ? GetUIText(row->name()) : "");
  SetTxt(itemCount, count);
  ItemShowCompent::SetItemIcon(itemBG, picture);
}

void PvpMainScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // The listeners are set before RefreshHistory and the season request below, so that no answer
  // can come before somebody hears it.
  Listen(DayMsg::NewDay, On<&PvpMainScreen::Update>(this));
  BindButtons();
  Listen(UIMsg::PVP_HandleHistoryInfo, On<&PvpMainScreen::OnHistoryInfo>(this));
  Listen(UIMsg::PVP_SeasonInfoRes, On<&PvpMainScreen::OnSeasonInfo>(this));
  Listen(UIMsg::PVP_ShowTotalReward, On<&PvpMainScreen::OnTotalReward>(this));
  auto& c = *control;
  auto store = Store();
  show3dRoleModel.emplace(c.goRoleParent, c.camera3D, c.texture3d, c.dragObject, 1024, 1024);
  show3dRoleModel->UpdateRoleModel(store->RoleJobId(), store->JobSkillType(),
                                   store->FashionInfo()->GetMyLoadFashionInfo(), nullptr, 180);
  RefreshHistory();
  CommonUtil::PictureSwitch(c.Rewardsprite, "Img_Arena_logo");
  // Opens by itself unless the player has opted out or the help dialog is in front.
  ShowRewardWindow(isShowPVPReward && !IsHelpOpen());
  BindClick(c.close, On<&PvpMainScreen::OnClickCloseReward>(this));
  QevCollectClient::OpenScreen(QevCollectOpenScreenType::UIPVP);
  CClientSendMessage::SendPVPSeasonInfoReq(AppGlobal::GetChannelId());
  if (c.BG && c.bgTexture) c.BG->sprite = c.bgTexture;
  CoverDisplay(c, c.BG);
}

void PvpMainScreen::BindButtons() {
  auto& c = *control;
  BindClick(c.BtnCreateRoom, On<&PvpMainScreen::OnClickCreateRoom>(this));
  BindClick(c.BtnMatching, On<&PvpMainScreen::OnClickMatching>(this));
  BindClick(c.BtnQuitMatching, On<&PvpMainScreen::OnClickQuitMatching>(this));
  BindClick(c.btnFindRoom, On<&PvpMainScreen::OnClickFindRoom>(this));
  BindClick(c.btnHistory, On<&PvpMainScreen::OnClickHistory>(this));
  BindClick(c.btnChat, On<&PvpMainScreen::OnClickChat>(this));
  BindClick(c.BtnClose, On<&PvpMainScreen::OnClickClose>(this));
  BindClick(c.FashionDetailsBtn, {this, [this] {
                                    ShowFashionSuit(1);
                                    Show(control->FashionDetailsPanel, true);
                                  }});
  BindClick(c.closeShowDetailsBtn, {this, [this] { Show(control->FashionDetailsPanel, false); }});
  BindClick(c.leftChangeFashionBtn, {this, [this] {
                                       // There are two suits, 1 and 2: left works only from 2 and
                                       // right only from 1, the same limits by which
                                       // ShowFashionSuit shows the arrows.
                                       if (fisionType > 1) ShowFashionSuit(fisionType - 1);
                                     }});
  BindClick(c.rightChangeFashionBtn, {this, [this] {
                                        if (fisionType <= 1) ShowFashionSuit(fisionType + 1);
                                      }});
}

void PvpMainScreen::OnClose() {
  ScreenBase::OnClose();
  // Both models were built on this screen's cameras and parents, so they go when it closes.
  show3dRoleModel.reset();
  FashionRoleModel.reset();
}

Handle<Camera> PvpMainScreen::camera3D() const { return control->camera3D; }

// ---- The record

void PvpMainScreen::Update() {
  // At a new day both are asked for anew; the answers arrive in OnHistoryInfo and OnSeasonInfo.
  CClientSendMessage::SendGetPVPHistoryInfoReq(Store()->roleId);
  CClientSendMessage::SendPVPSeasonInfoReq(AppGlobal::GetChannelId());
}

void PvpMainScreen::OnHistoryInfo(Msg message) {
  if (IsOk(message)) RefreshHistory();
}

void PvpMainScreen::OnSeasonInfo(Msg message) {
  if (!IsOk(message)) return;
  auto season = Store()->PvpSeasonInfoRes;
  auto row = DataManager::Instance()->GetPVPRank(season->rank(), season->level());
  SetTxt(control->lbRanknum, row ? GetUIText(row->name()) : "");
}

void PvpMainScreen::RefreshHistory() {
  auto history = Store()->PvpHistoryInfos;
  // Nothing to show yet: the request's answer leads through OnHistoryInfo back here, and the
  // second pass fills the labels.
  if (!history) return CClientSendMessage::SendGetPVPHistoryInfoReq(Store()->roleId);
  int32 battles = 0, wins = 0;
  const Proto::CS::PVPHistoryInfo* mostPlayed = nullptr;
  for (auto& job : history->history_infos()) {
    battles += job.battle_times();
    wins += job.success_times();
    // Only a greater number replaces the job, so the first of equals stays. Jobs with 4, 9 and 9
    // battles give 22 in total and the second as most played. With no jobs the pointer stays null
    // and the labels show none and 0.
    if (!mostPlayed || job.battle_times() > mostPlayed->battle_times()) mostPlayed = &job;
  }
  auto& c = *control;
  SetTxt(c.lbTotalTimes, battles);
  SetTxt(c.lbSuccessTimes, wins);
  SetTxt(c.lbGetLikeTimes, history->get_like_times());
  SetTxt(c.lbJobSign, mostPlayed ? DataManager::Instance()->GetJobName(history->role_job(), mostPlayed->job_sign())
                                 : GetUIText("UIPvpMainScreen_None"));
  SetTxt(c.lbJobTimes, mostPlayed ? mostPlayed->battle_times() : 0);
  // What is left, not what was used: a maximum of 5 with 2 taken shows 3.
  SetTxt(c.lbRewardTimes, history->max_reward_times() - history->reward_times());
  c.historyPanel->InitSeasonData(*history);
  // Asked for only once the history is there; OnTotalReward builds the reward list from the
  // answer.
  CClientSendMessage::SendPvpgetTotalRankRewardReq();
}

void PvpMainScreen::OnClickHistory() {
  SoundManager::PlayUISound(BtnNormalClick);
  auto season = Store()->PvpSeasonInfoRes;
  auto panel = control->historyPanel;
  panel->Init(*Store()->RoleBaseInfo);
  // Opens on the running season. If that isn't known the label of season 0 is used, and a label
  // without a record shows zeros.
  panel->UpdateHistoryInfo(PvpHistoryPanel::SeasonLabel(season ? season->seasonid() : 0));
  Show(panel, true);
}

// ---- Rewards of ranks

void PvpMainScreen::ShowRewardWindow(bool on) {
  Show(control->RewardWindows, on);
  Show(control->RewardEffect, on);
  Show(control->RewardMask, on);
}

void PvpMainScreen::OnClickCloseReward() {
  ShowRewardWindow(false);
  FashionRoleModel.reset();
  // Without the tick the window comes back the next time the screen loads.
  if (!control->DontShowWindow->Value()) return;
  // The flag is shared by all instances of the screen, so the opt-out outlasts this one. The
  // registered action puts it back to true at a reset.
  AtReset([] { isShowPVPReward = true; });
  isShowPVPReward = false;
}

void PvpMainScreen::OnTotalReward(Msg message) {
  // Emptied before the check: after a failed answer no suit keeps fashions from an earlier one.
  fashionList.clear();
  if (!IsOk(message)) return;
  auto& c = *control;
  TransformExtension::DestroyAllChild(c._rewardGrid->object);
  std::vector<const Proto::CS::PVPGetTotalRankRewardRes::RewardsEntry*> ranks;
  for (auto& rank : Store()->TotalRankRewards->rewards()) ranks.push_back(&rank);
  // Cells are added in this order, so the grid runs from the lowest rank id to the highest. The
  // pointers refer to entries in the store and are used only within this call.
  std::ranges::stable_sort(ranks, {}, [](auto* rank) { return rank->key(); });
  for (auto* rank : ranks)
    for (auto& reward : rank->value().rewards())
      AddReward(rank->key(), rank->value().fashionsuit(), reward.key(), reward.value());
  c._rewardGrid->Reposition();
}

// Adds a fashion to a rank's rewards, if the hero can wear it.
void PvpMainScreen::AddReward(int32 rankId, int32 suit, int32 itemId, int32 count) {
  auto tables = DataManager::Instance();
  // An item gets a cell only if it is in the table, is a fashion and fits the hero's job. Whatever
  // fails one of these is left out silently, so the grid can hold fewer cells than the server sent
  // rewards.
  auto item = tables->GetItemInfo(itemId);
  auto fashion = item ? tables->GetFashionDataByItem(item) : nullptr;
  if (!fashion || !IsAbleWear(*fashion, Store()->RoleJobId(), 0)) return;
  // Grouped by suit, because ShowFashionSuit dresses the model in all pieces of one suit at once.
  fashionList[suit].push_back(fashion);
  auto cell = AddChild(control->_rewardGrid->object, control->_rewarditem);
  cell->Init(rankId, count, IconRes(*item));
  BindClick(cell->itemBG,
            {this, [this, itemId] { details_.OpenDetails(this, ItemShowType::ItemShowType_Item, itemId, 0); }});
}

void PvpMainScreen::ShowFashionSuit(int32 suit) {
  fisionType = suit;
  auto& c = *control;
  // Suit 1 offers only the way right and suit 2 only the way left.
  Show(c.leftChangeFashionBtn, suit > 1);
  Show(c.rightChangeFashionBtn, suit <= 1);
  auto store = Store();
  // Made at the first showing and then reused when the suit changes; closing the reward window or
  // the screen drops it.
  if (!FashionRoleModel)
    FashionRoleModel.emplace(c._fashionRoleParent, c._fashionCamera3D, c._fashionTexture3d, c._fashionDragObject, 1024,
                             1024);
  FashionRoleModel->UpdateRoleModel(store->RoleJobId(), store->JobSkillType(),
                                    FashionInfoManager::GetFashionInfo(fashionList.Or(suit)), nullptr, 180);
}

// ---- The search for an opponent: for a while in the rooms that are there, then with a room of one's own

void PvpMainScreen::OnClickMatching() {
  // Must be visible first: SearchOn takes these tips as the sign that a search is running.
  Show(control->MatchingTips, true);
  CanSearchBtn();
  SoundManager::PlayUISound(BtnNormalClick);
  control->StartRoutine(MatchingText());
  control->StartRoutine(Matching());
}
bool PvpMainScreen::SearchOn() {
  // Takes up a search again that is still wanted. False means that the player isn't searching, and
  // then nothing is touched. MatchingText isn't started again, since the one from OnClickMatching
  // still counts.
  if (!control->MatchingTips->ActiveSelf()) return false;
  GameNetPortal::Instance()->StopConnection(false);
  CanSearchBtn();
  control->StartRoutine(Matching());
  return true;
}

void PvpMainScreen::OnClickQuitMatching() {
  // Ends the search and the running clock together; neither could otherwise be left alone, as
  // MatchingText has no end of its own and Matching may wait without limit.
  control->StopAllRoutines();
  Show(control->MatchingTips, false);
  AppGlobal::isPVPMatching = false;
  // An open room screen means that he hosts a room of his own, which has to be left properly.
  // Otherwise he was only looking or connecting, and stopping the connection is enough.
  if (GameUIRoots::Close<PvpRoomScreen>())
    MultiplayManager::Instance()->ActiveDisconnectExitRoom();
  else
    GameNetPortal::Instance()->StopConnection(false);
}

void PvpMainScreen::UnCanSearchBtn() {
  constexpr float kPatience = 15;  // s; it hasn't begun
  Show(control->BtnQuitMatching, false);
  // Drops an earlier timer, which would bring the button back too soon: hidden at 0 s and again at
  // 10 s, it returns at 25 s and not at 15 s.
  control->CancelInvoke();
  control->Invoke(On<&PvpMainScreen::CanSearchBtn>(this), kPatience);
}
void PvpMainScreen::CanSearchBtn() { Show(control->BtnQuitMatching, true); }
bool PvpMainScreen::MayStopSearch() {
  // False as well when the screen isn't open, so a late room list has no effect then.
  auto duels = GameUIRoots::Get<PvpMainScreen>();
  return duels && duels->control->BtnQuitMatching->ActiveInHierarchy();
}

Routine PvpMainScreen::Matching() {
  // A result of an earlier search would end the waiting below at once.
  searchRoomInfo = nullptr;
  // Spreads out the start, so that two who press at the same moment don't also begin to look at
  // the same moment.
  awitTime = Random::Range(0.0f, 3.0f);
  AWAIT(Seconds(awitTime));
  const int32 rank = SeasonRank();
  // How long to look before hosting: 1 to 5 s below kBeginner, otherwise 5 to 8 s for ranks under
  // 5 and 9 to 13 s for the rest. The higher the rank, the longer he looks for a room that suits
  // him.
  awitTime = rank < kBeginner ? Random::Range(1.0f, 5.0f)
             : rank < 5       ? Random::Range(5.0f, 8.0f)
                              : Random::Range(9.0f, 13.0f);
  const auto look =
      Action<const Map<std::string, RelayRoom>&>(this, [this](auto& rooms) { GetCurMatchingRoom(rooms); });
  GameNetPortal::Instance()->StartLobbyRelayTransport(std::to_string(Store()->roleId), look);
  // Counts down frame by frame instead of sleeping once, because GetCurMatchingRoom reads awitTime
  // as the seconds left and a find has to end the wait early.
  while (awitTime > 0 && !searchRoomInfo) {
    awitTime -= Time::deltaTime;
    AWAIT(EndOfFrame());
  }
  if (!searchRoomInfo) {
    // From here awitTime is 0 or less. There is no time limit any more: the wait below ends with a
    // room found or with the player quitting, which stops the routine.
    HostMatchingRoom();
    GameNetPortal::Instance()->NetManager()->Watch(look);  // another's may have opened in the same moment
    AWAIT(Until([this] { return searchRoomInfo != nullptr; }));
    // His own room has to be left before he can join the other's.
    GameUIRoots::Close<PvpRoomScreen>();
    MultiplayManager::Instance()->ActiveDisconnectExitRoom();
  }
  // Quitting is barred while the connection is made. It also makes MayStopSearch false, so that
  // further room lists can't swap searchRoomInfo.
  UnCanSearchBtn();
  MultiplayManager::Instance()->StartClientConnect(searchRoomInfo, true);
  searchRoomInfo->RoomStatus = static_cast<int32>(TeamRoomStatus::Fighting);  // as the host has it all the time
}

void PvpMainScreen::HostMatchingRoom() {
  auto rooms = MultiplayManager::Instance();
  rooms->SetPlayerMode(MultiplayerType::PVP);
  rooms->SetNeedCloseCurPanel(false);
  AppGlobal::isPVPMatching = true;
  // The status Fighting marks the room as one of a searcher: the lobby shows it as not joinable,
  // while GetCurMatchingRoom accepts no other. The name was settled by GetCurMatchingRoom during
  // the look around.
  rooms->PvpStartHostConnect({.RoomName = roomName_,
                              .MaxRoomNum = 2,
                              .RoomStatus = static_cast<int32>(TeamRoomStatus::Fighting),
                              .PvpMode = static_cast<int32>(PvpAttrType::PvpFairMode)});
  SoundManager::PlayUISound(PVPWaitTextChange);
}

bool PvpMainScreen::AllowSearch(int32 roomRank, int32 ownRank, float secondsLeft) {
  // Up to rank 5 he meets his own rank or lower, and beginners meet anyone up to kBeginner. Above
  // that the time counts: rank 7 takes rooms of ranks up to 7 while 5 s or more are left, then
  // only those of rank 7. A host has no seconds left, so for him the exact rank applies.
  if (ownRank <= 5) return roomRank <= std::max(ownRank, kBeginner);
  return secondsLeft >= 5 ? roomRank <= ownRank : roomRank == ownRank;
}

void PvpMainScreen::GetCurMatchingRoom(const Map<std::string, RelayRoom>& rooms) {
  // Room lists may still come in while he is joining; the hidden button then keeps the choice from
  // changing.
  if (!MayStopSearch()) return;
  const std::string usual = GetUIText("PvpDefltRoomName", {Store()->RoleBaseInfo->name()});
  const auto* same = rooms.Find(usual);
  // Room names are the keys of the map. If another host already uses the usual name, the role id
  // is appended: role 42 gets the usual name followed by " 42". Otherwise the name stays empty.
  roomName_ = same && same->host != Store()->roleId ? usual + " " + std::to_string(Store()->roleId) : "";
  // Of two who wait in rooms of their own the younger hero comes over.
  const bool isHost = GameNetPortal::Instance()->NetManager()->IsHost();
  for (auto& [name, room] : rooms) {
    // Only the host with the greater id moves: 120 may go to 100's room, while 100 skips 120's.
    // Without this both could leave their rooms for each other's and find them gone.
    if (isHost && room.host >= Store()->roleId) continue;
    const auto number = [&room](const char* key) { return room.properties.Or(key).number; };
    const auto rank = number("ranklevel");
    // A property that is missing equals none of the wanted values, so the room is passed over. The
    // rank is tested on its own because it is dereferenced below.
    if (number("battleMode") != static_cast<int32>(MultiplayerType::PVP) ||
        number("pvpMode") != static_cast<int32>(PvpAttrType::PvpFairMode) || !rank ||
        number("roomStatus") != static_cast<int32>(TeamRoomStatus::Fighting) ||  // which only who searches says
        !AllowSearch(*rank, SeasonRank(), awitTime))
      continue;
    auto found = CustomRoomProperty::Of(room);
    if (found->IsFull()) continue;
    found->RoomStatus =
        static_cast<int32>(TeamRoomStatus::Organizing);  // it said that it fights to keep all others out
    // The loop goes on after a find, so of several fitting rooms the last in the map's order is
    // taken.
    searchRoomInfo = found;
  }
}

Routine PvpMainScreen::MatchingText() {
  constexpr int32 kTexts = 7;
  // Has no end; stopping the control's routines ends it. Seconds below 10 get a leading zero, so 9
  // reads 0:09.
  for (int32 second = 0;; second++) {
    SetTxt(control->lbMatchingLoadingTime, (second < 10 ? "0:0" : "0:") + std::to_string(second));
    SoundManager::PlayUISound(PVPWaitTextChange);
    // The texts go round in sevens: second 0 shows 01, second 6 shows 07 and second 7 shows 01
    // again.
    SetTxt(control->lbMatchingLoading, GetUIText("UIPVPMatchingTxt_0" + std::to_string(second % kTexts + 1)));
    AWAIT(Seconds(1));
  }
}

// ---- Other ways

void PvpMainScreen::OnClickCreateRoom() {
  // Set apart from HostMatchingRoom, which sets it to true: this room is made by hand and not by
  // the search.
  AppGlobal::isPVPMatching = false;
  SoundManager::PlayUISound(BtnNormalClick);
  MultiplayManager::Instance()->SetPlayerMode(MultiplayerType::PVP);
  MultiplayManager::Instance()->Open<CreateRoomInfoScreen>();
}

void PvpMainScreen::OnClickFindRoom() {
  SoundManager::PlayUISound(BtnNormalClick);
  // Lets go of both 3D models before the lobby opens.
  OnClose();
  MultiplayManager::Instance()->Open<LobbyScreen>();
}

void PvpMainScreen::OnClickChat() {
  SoundManager::PlayUISound(BtnBack);
  GameUIRoots::Open<SocialScreen>();
}

void PvpMainScreen::OnClickClose() {
  GoBack();
  MultiplayManager::Instance()->PopUI(false);
}

SCREEN(PvpMainScreen);
