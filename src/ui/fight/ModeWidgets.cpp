// Small widgets that some game modes put on the panel.
#include "account/PopDialogProBarScreen.h"
#include "account/ProxyUser.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/WaysOn.h"
#include "cs/cs_instance.pb.h"
#include "data/Language.h"
#include "data/data_multiplayer_nest.pb.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/challenges/DefBossManager.h"
#include "features/guild/GuildData.h"
#include "features/guild/InviteMemberControl.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/TeamInfoPanel.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerControl.h"
#include "net/send/Quests.h"
#include "net/send/Social.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/bars/EntryShowPanel.h"
#include "ui/fight/Parts.h"

using namespace fight;

// Shows and fills small widgets for trial rooms, team battles, guild bosses, ranked instances, the
// handbook and the download. The longest path is the call for help: CheckAutoHelp makes it at once
// or binds it to a button, OnClickHelp starts a room, OnMsg_ClickHelp goes on when the connection
// stands, and EndCallForHelp gives the room up if the story is won before anyone has joined.
// Inviting guild members swaps the panel's state out and back, with IsOpenUI telling whether that
// window is up.
void FightUICommonPanel::InitTrialRoom() { ::Show(control->trialRoomPanel, Store()->isInTrialRoom()); }

static void ShowButton(Handle<SceneObject> button, bool show, Action<Handle<SceneObject>> clicked) {
  button->SetActive(show);
  // An empty callback leaves an earlier binding in place. ShowBtnNpcFun passes none when it hides
  // its button, so a callback given along with false is dropped.
  if (clicked) BindClick(button, clicked);
}
void FightUICommonPanel::ShowBtnCollect(bool bShow, Action<Handle<SceneObject>> callBack) {
  ShowButton(control->btnCollect, bShow, callBack);
}
void FightUICommonPanel::ShowBtnNpcFun(bool state, Action<Handle<SceneObject>> npcFunCallback) {
  ShowButton(control->btnNpcFun, state, state ? npcFunCallback : nullptr);
}

void FightUICommonPanel::ShowTeamBattleEntryPanel() {
  auto store = Store();
  auto tags = control->teamInfoPanel->object->GetBelow<EntryShowPanel>(true);
  if (!tags) return;  // only some layouts have them
  tags->ShowTeamBattleEntryInfo(store->InstEnterId(), store->SelectMultiplayerNest->mode(), false);
  tags->object->SetActive(true);
}

// ---- Members of the guild against the boss that attacks it

void FightUICommonPanel::OpenInviteMemberUI() {
  SwitchState(eFightUIState::eNone);
  DefBossManager::Instance()->IsOpenUI = true;
  auto store = Store();
  // A copy of the list: taking the player himself out and sorting must not change the guild's own
  // order.
  auto members = store->GuildNetInfo()->GuildMemberInfoList;
  std::erase_if(members, [&](auto& member) { return member->roleId == store->roleId; });
  // Strongest first. Members with equal fightForce keep the order they had, so the list doesn't
  // jump between two openings.
  std::ranges::stable_sort(members, std::greater(), [](auto& member) { return member->fightForce; });
  control->inviteMember->ShowUI(members);
}

void FightUICommonPanel::HideInviteMemberUI() {
  SwitchState(eFightUIState::eNormalStateRoot);
  DefBossManager::Instance()->IsOpenUI = false;
  control->inviteMember->HideUI();
}

void FightUICommonPanel::OnMsg_DefBossBattleStart(Msg msg) {
  // Hiding the window clears IsOpenUI, so a second start message is ignored, as is one that comes
  // while no invitation is open.
  if (!DefBossManager::Instance()->IsOpenUI) return;
  HideInviteMemberUI();
  DefBossManager::Instance()->DefBossBattleStart(msg.data.Or(Shared<Proto::CS::InstanceDefBossRes>()));
}

void FightUICommonPanel::UpdateDefBossTimeDown(int32 time) { control->inviteMember->UpdateTimeDown(time); }

// ---- Ranked instances: a call for help opens a room to others

void FightUICommonPanel::CheckAutoHelp() {
  if (AppGlobal::isInPvp) return;
  auto store = Store();
  const int32 chance = ProxyUser::Instance()->ServerControl->SwitchControl.InstanceRankCall;  // percent
  // A wanted call skips the draw. With a chance of 0 it is never made by luck, since even a draw
  // of 0 isn't below 0.
  if (store->AutoCallHelp || chance > Random::Range(0, 100)) {
    control->helpBtn->SetActive(false);
    // Has to be cleared before the call: OnMsg_ClickHelp reads it later and then sends no chat
    // message for an automatic call.
    sendSosInfo = false;
    // Null marks the call as automatic. OnClickHelp then takes over the room settings in the
    // store, if there are some.
    OnClickHelp(nullptr);
    Tip("PushTipRankCallSomeone");
  } else {
    control->helpBtn->SetActive(true);
    BindClick(control->helpBtn, On<&FightUICommonPanel::OnClickHelp>(this));
  }
  // Both hold for one level only, and are cleared after OnClickHelp has read roomeProperty.
  store->AutoCallHelp = false;
  store->roomeProperty = nullptr;
}

void FightUICommonPanel::OnClickHelp(Handle<SceneObject> go) {
  if (!BattleSceneManager::Instance()->instanceRank) return;
  auto rooms = MultiplayManager::Instance();
  auto store = Store();
  control->helpBtn->SetActive(false);
  // A room that still has a name is only disconnected; this call makes no new one.
  if (rooms->RoomProperty && !rooms->RoomProperty->RoomName.empty())
    return GameNetPortal::Instance()->StopConnection(false);

  Console::Info("A room is made");
  // Listens before the connection is started, so that its end can't be missed.
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_OnConnectFinished_PVP,
                                           On<&FightUICommonPanel::OnMsg_ClickHelp>(this));
  CustomRoomProperty room;
  room.BattleMode = static_cast<int32>(MultiplayerType::InstanceRank);
  room.InstanceRankType = static_cast<int32>(InstanceRankType::isWaitJoin);
  // The old settings replace the whole record, including mode and type set above. What follows is
  // set afterwards so that it describes the present fight in both cases.
  if (auto old = store->roomeProperty; !go && old) room = *old;
  room.MaxRoomNum = 2;
  room.RoomStatus = static_cast<int32>(TeamRoomStatus::Fighting);
  room.LevelId = store->InstEnterId();
  room.Difficulty = store->LevelDif();
  room.Rank = store->LevelRank;
  room.MatchingMinLevel = room.MatchingMaxLevel = 0;
  rooms->InstanceRankStartHostConnect(room);
  if (go || !store->roomeProperty) Tip("PushTipRescueRequest");
  // EndCallForHelp takes isWaitJoin without isInPvp to mean that the player still waits alone.
  AppGlobal::isInPvp = false;
  isWaitJoin = true;
}

void FightUICommonPanel::OnMsg_ClickHelp() {
  // Taken off at once, or each later call for help would add another listener and run this several
  // times.
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_OnConnectFinished_PVP,
                                              On<&FightUICommonPanel::OnMsg_ClickHelp>(this));
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::RankAction, 1, 1, 0);
  AppGlobal::IsWaitHelp = true;
  UINetWaitting::RemoveByTag("instanceRank");
  if (sendSosInfo) InitInstanceRank();
}

// Whoever came now would have won by opening chests.
void FightUICommonPanel::EndCallForHelp() {
  if (!BattleSceneManager::Instance()->instanceRank || !IsStoryWon()) return;
  control->helpBtn->SetActive(false);
  // With fewer than two in ConnectPlayerDic nobody has joined the host yet. A helper who is
  // already there keeps his connection.
  auto portal = GameNetPortal::Instance();
  // Also while its room is still being made
  if (isWaitJoin && !AppGlobal::isInPvp && portal->ConnectPlayerDic.size() < 2) portal->StopConnection(false);
}

void FightUICommonPanel::InitInstanceRank() {
  auto room = MultiplayManager::Instance()->RoomProperty;
  // Needs the room's name, so OnMsg_ClickHelp calls it only when the connection is finished.
  CClientSendMessage::SendChatWorldMsgSendReq(room->RoomName + ";" + room->RoomPasswordLock + ";7", 1);
}

// ---- Material for the handbook

void FightUICommonPanel::OnMsg_HandbookCollectMaterial() {
  auto book = HandbookDataMgr::Instance();
  // What was found in this instance is added to what the bag already held: 3 in the bag and 2
  // found show as 5.
  UpdateHandbookMaterialCollectCount(book->HandbookBagCount() + book->InstMaterialCount, book->HandbookCostCount());
}

void FightUICommonPanel::UpdateHandbookMaterialCollectCount(int32 collectCnt, int32 maxCnt) {
  if (!control->object->ActiveInHierarchy()) return;  // what has lain there is picked up at the end
  control->lbInstanceHandbookCollectCount->SetText("[ffdeae]" + std::to_string(collectCnt) + "[-][c4a569]/" +
                                                   std::to_string(maxCnt) + "[-]");
  // With 3 of 12 the bar is a quarter full. A maximum of 0 gives an empty bar instead of a
  // division by zero.
  control->handbookProgress->fillAmount = maxCnt > 0 ? static_cast<float>(collectCnt) / static_cast<float>(maxCnt) : 0;
  if (collectCnt == maxCnt) control->goHandbookCollectEffect->SetActive(true);
  control->handbookCollectTweener->PlayForward();
  static Handle<RoutineRun> hiding;
  // Each find starts the 2 s anew: after finds at 0 s and 1.5 s the counter leaves at 3.5 s.
  // Without the stop the first routine would hide it at 2 s.
  if (hiding) control->StopRoutine(hiding);
  hiding = StartRoutine(DelayHideHandbookCollect());
}

Routine FightUICommonPanel::DelayHideHandbookCollect() {
  AWAIT(Seconds(2));
  // Switched off so that switching it on can start the effect again.
  control->goHandbookCollectEffect->SetActive(false);
  control->handbookCollectTweener->PlayReverse();
}

// ---- The rest of the game is still being downloaded

void FightUICommonPanel::onClickLBDownLoad() {
  Click();
  GameUIRoots::Open<PopDialogProBarScreen>(
      {.post = [] { GameUIRoots::Get<PopDialogProBarScreen>()->ShowGoReLoginBtn(false); }});
}

void FightUICommonPanel::LBDownloadUpdate() {
  if (!isUpdateLBDownload) return;
  curtime += Time::deltaTime;
  // Texts are built anew about every 1.2 s instead of in each frame. The excess is dropped: with
  // frames of 0.5 s the refresh comes at 1.5 s and counting restarts at 0.
  if (curtime < 1.2f) return;
  SetLBDownLoadData();
  curtime = 0;
}

void FightUICommonPanel::SetLBDownLoadData() {
  auto user = ProxyUser::Instance();
  const char* state = user->SmallPackageDownloadingFlag == 1   ? "下载中"
                      : user->SmallPackageDownloadingFlag == 2 ? "已暂停"
                                                               : "下载";
  control->lbDownLoadPercent->SetText(GetUIText(state) + std::to_string(user->GetSmallPackageDownloadPercentInt()) +
                                      "%");
  // Only the middle half of the fill is used: a share of 0 is drawn as 0.25, 0.5 as 0.5 and 1 as
  // 0.75.
  control->spDownLoadIcon->fillAmount = user->GetSmallPackageDownloadPercentFloat() * 0.5f + 0.25f;
}
