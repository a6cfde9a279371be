// A room for the trial: who comes along, whether he is ready, and the start.
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_camp_info.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_warrior_trial_score.pb.h"
#include "engine/scene/Random.h"
#include "features/friends/FriendNetInfo.h"
#include "features/guild/GuildData.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/ServerGameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveControl.h"
#include "features/trial/TheTrialOfBraveScreen.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "net/records/Chat.h"
#include "net/relay/RelayManager.h"
#include "net/send/Social.h"
#include "net/send/Trials.h"
#include "ui/CreatPlayerExtraData.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/widgets/MainButton.h"

using Lobby = TheTrialOfBraveScreen;

namespace {

// The host and one partner. Members and Partner rest on the same number, as they look for a second
// client and no further.
constexpr int32 kSeats = 2;
constexpr const char* InvitationImageTag = "bossRush.InvitationImage";

// The default is an empty text in white, which SetOtherPlayerState uses to blank the label for
// anyone who isn't the host in his room.
struct StateLook {
  std::string text;
  Color color = Color::white;
};
// Bright enough to be read on grass.
StateLook LookOf(TTOBOtherPlayerState state) {
  // Takes channels from 0 to 255 and turns them into the 0 to 1 that Color holds: 102 becomes 0.4.
  // The casts keep the division from being a whole-number one, which would give 0 for anything
  // below 255.
  auto color = [](int r, int g, int b) {
    return Color{static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255, 1};
  };
  switch (state) {
    case TTOBOtherPlayerState::loadingScene: return {GetUIText("uiTTOBS_lbLoadingScreen"), color(255, 102, 79)};
    case TTOBOtherPlayerState::wait: return {GetUIText("uiTTOBS_lbNoReady"), color(134, 189, 218)};
    case TTOBOtherPlayerState::finish: return {GetUIText("uiTTOBS_lbOKReady"), color(111, 206, 127)};
    case TTOBOtherPlayerState::start: return {GetUIText("uiTrialStarted"), color(111, 206, 127)};
  }
  // A number outside the four states ends here, with an empty text instead of a wrong one.
  return {};
}

// Without a relay there are no clients to count, so the answer is 0 and callers needn't ask for
// the relay themselves.
size_t Members() {
  auto relay = GameNetPortal::Instance()->NetManager();
  return relay ? relay->ConnectedClients().size() : 0;
}
// Entry 0 is passed over and entry 1 taken as the partner. The count is tested first, which also
// covers a missing relay. The 0 for "nobody connected" is what ClickRemoveRoomer tests before it
// ends a connection.
uint64 Partner() { return Members() < 2 ? 0 : GameNetPortal::Instance()->NetManager()->ConnectedClients()[1].id; }

TTOBOtherPlayerState& PartnerState() { return TTOBManager::Instance()->otherPlayerState; }

// Drops both the choice and its figure. With warriorFriends empty, EnterGameClick no longer waits
// for a record and InitImageInfo creates nobody. The exchange clears the shared handle before the
// figure is destroyed, so nothing finds the old one there.
void ForgetPartner() {
  Store()->warriorFriends.clear();
  if (NetDataMgr::otherPlayerMode) Destroy(std::exchange(NetDataMgr::otherPlayerMode, nullptr));
}

// A question about the room goes with the partner's figure: he may leave it, or the trial begin meanwhile.
Handle<Object> AsLongAsTheyWait(uint64 member) {
  // The figure is preferred. While there is none yet, the object listed for the member's id stands
  // in for it.
  if (NetDataMgr::otherPlayerMode) return NetDataMgr::otherPlayerMode;
  return GameNetPortal::Instance()->ConnectPlayerDic.Or(member);
}

}  // namespace

// ---- Into a room

bool Lobby::IsInRoom() const { return control->friendCloseBtn->object->ActiveSelf(); }

// The message brings the room's name, its password, the difficulty and the rank, in this order,
// with empty texts and 1 as fallbacks. With an image already set for the run no connection is
// begun, yet the camera moves and the room is shown all the same.
void Lobby::HandleInRoom(Msg message) {
  auto args = message.data.As<Args>();
  if (!Store()->curImageInfo) {  // an image needs no room
    auto unlock = DataManager::Instance()->GetFunctionOpen(FunctionType::TTOB);
    CustomRoomProperty room;
    room.RoomName = args->at(0).Or(std::string());
    room.RoomPasswordLock = args->at(1).Or(std::string());
    room.MaxRoomNum = kSeats;
    room.Difficulty = args->at(2).Or(1);
    room.Rank = args->at(3).Or(1);
    // Players below the level that opens the trial aren't to be matched. Without a row for it the
    // limit is 0.
    room.MatchingMinLevel = unlock ? unlock->role_level() : 0;
    MultiplayManager::Instance()->TTOBStartHostConnect(room);
  }
  TTOBManager::Instance()->RoomCamMove();
  Show(control->home, false);
  ShowFriendCheck();
}

// Opens on the first tab that has something to offer: friends, then images, then the channels.
// With no friends and three images, it is the tab of the images.
void Lobby::ShowFriendCheck() {
  auto store = Store();
  // The close button is more than decoration: IsInRoom reads whether it is active, so showing it
  // is what makes this a room for RemoveRoomer and SetOtherPlayerState.
  for (Handle<Component> part : std::initializer_list<Handle<Component>>{control->tipName, control->friendCloseBtn})
    Show(part, true);
  Show(control->friendCheck, true);
  MarkMain(control->friendOKBtn, NeedsNobody());
  // The answer comes later, so the tab below is chosen from the friends already in the store.
  CClientSendMessage::SendFriendListGetReq();
  auto* images = store->invatesDic.Find(Proto::CS::IT_TTOBImage);
  if (!store->FriendInfo()->FriendDic.empty())
    ShowFriendItemToggle();
  else if (images && !images->empty())
    ShowLatelyItemToggle();
  else
    ShowChannelItemToggle();
  ShowDifficulty(store->DifficultyMode());
  // A mere client is left out, as the name there is the host's, which ClientInroomAtTTOB sets.
  if (!AppGlobal::isJustCliect()) control->tipName->SetText(store->RoleBaseInfo->name());
}

// The caller says whose world counts: the host passes his own difficulty, a client that of his
// host. The trial's level comes from the store in both cases. If the table has no row for the
// pair, the labels keep their former text.
void Lobby::ShowDifficulty(int32 worldDifficulty) {
  auto tables = DataManager::Instance();
  auto row = tables->GetWarriorTrialScore(Store()->TTOBDiff, worldDifficulty);
  if (!row) return Console::Error("The trial has no difficulty " + std::to_string(Store()->TTOBDiff));
  control->tipDiff->SetText(GetUIText("uiTheTrialOfBraveScreen_lbDiffNum", {TTOBManager::LevelOf(*row)}));
  const std::string icon = tables->GetHardModeIconName(worldDifficulty, false).second;
  control->tipWorlddiffSp->spriteName = icon;
  // The spaces after the bracket leave room for the icon. Without an icon's name the text follows
  // the bracket directly.
  control->tipWorlddiff->SetText(tables->GetHardModeTextColor(worldDifficulty) + (icon.empty() ? "【" : "【      ") +
                                 GetUIText(TextKey(static_cast<Proto::Com::RoleDifficultyMode>(worldDifficulty))) +
                                 "】");
}

// The client's counterpart to HandleInRoom: no room is made and no invitations are shown, only the
// host's name and difficulty. The host's data must have arrived before the call, since it is read
// at once.
void Lobby::ClientInroomAtTTOB() {
  if (!AppGlobal::isJustCliect()) return;
  const NetworkUserData& host = *GameNetPortal::Host();
  TTOBManager::Instance()->RoomCamMove();
  Show(control->home, false);
  Show(control->friendCloseBtn, true);
  control->tipName->SetText(CommonUtil::Typed(host.UserName));
  Show(control->tipName, true);
  ShowDifficulty(host.DifficultyMode);
}

// ---- Who could come along

void Lobby::ChooseTab(InvitationType tab) {
  auto& list = *control->invitationPlayerList;
  // FillFriends and FillImages look at this before they touch the grid, so that an answer for a
  // tab that was left doesn't fill the one now open.
  invitationType = tab;
  list.toggleFriend->SetValue(tab == InvitationType::Friend);
  list.toggleChannel->SetValue(tab == InvitationType::Channel);
  list.toggleLately->SetValue(tab == InvitationType::Lately);
  // Friends and images share one grid and are never shown together. The channels have a grid of
  // their own with fixed rows, so the clearing below is not for them.
  Show(list.friendGrid, tab != InvitationType::Channel);
  Show(list.channelGrid, tab == InvitationType::Channel);
  if (tab == InvitationType::Channel) return;
  Store()->warriorFriends.clear();
  // The rows must be gone at once. FillImages adds nothing while the grid has children, and
  // FillFriends would take up old rows that were still waiting to be destroyed.
  TransformExtension::DestroyImmediateAllChild(list.friendGrid->object);
  Show(list.friendItem, false);
}

void Lobby::ShowFriendItemToggle() {
  SoundManager::PlayUISound(UISoundID::BossRushChangeList);
  ChooseTab(InvitationType::Friend);
  FillFriends();
}
// Brings the rows in line with the friends instead of building them anew. Up to 50 friends are
// taken from the store and those online put first. Rows that still fit are kept, others are added,
// and what is left over is destroyed. It does nothing while another tab is open.
void Lobby::FillFriends() {
  constexpr size_t kMost = 50;
  if (invitationType != InvitationType::Friend) return;
  std::vector<Shared<FriendCacheInfo>> friends;
  for (auto& [id, info] : Store()->FriendInfo()->FriendDic)
    if (friends.size() < kMost) friends.push_back(info);
  Sort(friends, [](auto& a, auto& b) { return a->isOnline && !b->isOnline; });
  auto& list = *control->invitationPlayerList;
  auto rows = Rows();
  // A row fits if both the id and the online state agree, so a friend who has just come online
  // gets a new one. Moving each row to the end in turn yields the sorted order: with rows A, B, C
  // and friends C, A, first C goes last, then A, and B remains for the loop below.
  for (auto& info : friends) {
    auto known = std::ranges::find_if(
        rows, [&](auto& row) { return row->roleid == info->roleId && row->isOnline == info->isOnline; });
    auto row = known != rows.end() ? *known : AddChild(list.friendGrid->object, list.friendItem);
    // What stays in rows is what no friend claimed. The handle was copied out before, because
    // erasing makes the iterator useless. For a new row there is nothing to erase.
    std::erase(rows, row);
    row->Init(*info);
    row->object->SetAsLastSibling();
  }
  for (auto& row : rows) DestroyNow(row->object);
  list.friendGrid->Reposition();
}
std::vector<Handle<TheTrialOfBraveFriendItem>> Lobby::Rows() const {
  return control->invitationPlayerList->friendGrid->object->GetAllBelow<TheTrialOfBraveFriendItem>(true);
}
// Goes by the name, not the id, so each row that bears this name is made ready.
void Lobby::LetAskAgain(const std::string& name) {
  for (auto& row : Rows())
    if (row->rolename == name) row->Ready();
}

void Lobby::ShowLatelyItemToggle() {
  SoundManager::PlayUISound(UISoundID::BossRushChangeList);
  // The tab already open is left alone and keeps its rows. Only the sound is heard again.
  if (invitationType == InvitationType::Lately) return;
  ChooseTab(InvitationType::Lately);
  auto* images = Store()->invatesDic.Find(Proto::CS::IT_TTOBImage);
  // A list that is there but empty leads to the tip and the request. One with images in it goes
  // straight to the grid.
  if (images && images->empty()) {
    Tip("PushTipTTOBInvateListNotEnough");
    return AskForImages();
  }
  FillImages();
}
void Lobby::FillImages() {
  auto& list = *control->invitationPlayerList;
  // Can be called again without doubling the rows, since a grid that has children is left as it
  // is.
  if (invitationType != InvitationType::Lately || list.friendGrid->object->ChildCount() > 0) return;
  for (auto& image : Store()->invatesDic.Or(Proto::CS::IT_TTOBImage))
    AddChild(list.friendGrid->object, list.friendItem)->InitRobot(image);
  list.friendGrid->Reposition();
}

void Lobby::ShowChannelItemToggle() {
  SoundManager::PlayUISound(UISoundID::BossRushChangeList);
  if (invitationType == InvitationType::Channel) return;
  ChooseTab(InvitationType::Channel);
  auto store = Store();
  auto grid = control->invitationPlayerList->channelGrid;
  // The rows are found by their place in the grid: 0 is the camp, 1 the guild, 2 the world.
  // Changing the order of the children in the layout would mix up the channels.
  auto channel = [&](size_t i, bool isThere) {
    Show(grid->object->Child(i), isThere);
    return grid->object->Child(i)->Get<TTOBchannelItem>();
  };
  // Makes a click action out of a sending function. The clicked row is ignored, as the function
  // alone decides where the invitation goes.
  auto through = [this](void (*send)(const std::string&, int32)) {
    return Action<Handle<SceneObject>>(this, [this, send] { Invite(send); });
  };
  auto camp = DataManager::Instance()->GetCampInfoByCamp(store->RoleBaseInfo->camp());
  // The row is fetched in the first half of the condition so that it is hidden even when there is
  // no camp. Only the filling depends on the camp; the guild below works alike.
  if (auto row = channel(0, static_cast<bool>(camp)); camp)
    row->InitCamp(GetUIText(camp->camp_name()) + GetUIText("uiTTOBS_lbCamp"),
                  through(CClientSendMessage::SendChatCampMsgSendReq));
  const bool isInGuild = store->GuildNetInfo()->BeInGuild();
  if (auto row = channel(1, isInGuild); isInGuild)
    row->InitGuild(CommonUtil::Typed(store->GuildNetInfo()->guildName) + GetUIText("uiTTOBS_lbTeam"),
                   through(CClientSendMessage::SendChatGuildMsgSendReq));
  channel(2, true)->InitWorld(GetUIText("uiTTOBS_lbWorldChannel"),
                              through(CClientSendMessage::SendChatWorldMsgSendReq));
  grid->Reposition();
}

// The invitation is a chat text of three parts with semicolons between them: a room "R1" with the
// password "7" gives "R1;7;" and then the number of BossRush. Name and password come from the room
// as it is now, so it must exist before anyone is invited.
void Lobby::Invite(void (*send)(const std::string& text, int32 kind)) {
  auto room = MultiplayManager::Instance()->RoomProperty;
  Tip("uiTTOBS_TipSendTeamQeq");
  send(room->RoomName + ";" + room->RoomPasswordLock + ";" +
           std::to_string(static_cast<int32>(MultiplayerType::BossRush)),
       kInvitation);
}

// ---- He who comes along

void Lobby::HandleOtherRoleInfo(Msg message) {
  // Answers may come late. If friend 5 was chosen and then friend 8, the record of 5 no longer
  // matches and is dropped. The list is tested for being empty before its first entry is read.
  auto record = message.data.As<Shared<Proto::CS::OtherRoleInfoRes>>();
  const auto& chosen = Store()->warriorFriends;
  if (!record || !*record || chosen.empty() || (*record)->roleinfo().id() != chosen[0])
    return Console::Error("The chosen friend can't be a partner");
  refreshOtherTeam(**record);
}

void Lobby::refreshOtherTeam(const Proto::CS::OtherRoleInfoRes& record) {
  // EnterGameClick refuses to start with a chosen friend until this is set.
  isSuccessGetImageInfo = true;
  const auto& role = record.roleinfo();
  Store()->CreateHelpPlayer(role.role_job(), role.skill_type(), role.name(), role.level(), role.top_level(),
                            FashionInfoManager::GetLoadFashionInfo(record, role.role_job(), role.skill_type()));
}

// Serves a connected partner and an image alike: the seat is taken, so the button to add somebody
// and the list of invitations go. Only a mere client gets the button to say he is ready, put back
// to its first state. Last, the sign of waiting is taken away by its tag.
void Lobby::OtherPlayerLoadFinish(Msg message) {
  auto who = message.data.As<CreatPlayerExtraData>();
  Show(control->addItemBtn, false);
  control->otherPlayerName->SetText(
      "Lv." + NetDataMgr::GetLevelShow_2(who->rolelevel, who->roleTopLevel, "[B7B2AD]", "[FFFFFF]", "[91b9ff]") + " " +
      CommonUtil::Typed(who->rolename));
  Show(control->prepareBtn, AppGlobal::isJustCliect());
  MarkMain(control->prepareBtn, true);
  if (!AppGlobal::isInPvp) MarkMain(control->friendOKBtn, true);  // a likeness is always ready
  control->lb_prepare->SetText(GetUIText("uiTTOBS_ReadyBtn"));
  if (AppGlobal::isJustCliect()) Show(control->tipName, true);
  Show(control->invitationPlayerList, false);
  UINetWaitting::RemoveByTag(InvitationImageTag);
}

// The button shows what was asked for. The state follows with the host's word, which may still be that of the last
// room.
void Lobby::PrepareOnClick() {
  if (IsDoubleClick()) return;  // it would take back what the first one says
  // A bright button means he hasn't said yes, so this holds what he was before the click. The
  // first click finds it bright, sends finish and dims it with the text for taking it back. The
  // second finds it dim, sends wait and brightens it.
  const bool isReady = !IsMain(*control->prepareBtn->object);
  NetworkUserServer::Local()->SetOtherPlayerStateServerRpc(isReady ? TTOBOtherPlayerState::wait
                                                                   : TTOBOtherPlayerState::finish);
  MarkMain(control->prepareBtn, isReady);
  control->lb_prepare->SetText(GetUIText(isReady ? "uiTTOBS_ReadyBtn" : "uiTTOBS_CancelReadyBtn"));
}

// The state is stored on whichever side this runs, because FriendClose reads it on the client too.
// The label, its colour and the button to remove him are for the host in his room; others get them
// blanked.
void Lobby::SetOtherPlayerState(TTOBOtherPlayerState state) {
  Console::Info("The partner's state becomes " + std::to_string(static_cast<int32>(state)));
  PartnerState() = state;
  const bool isHost = AppGlobal::isServer() && IsInRoom();
  Show(control->deletePlayer, isHost);
  const StateLook look = isHost ? LookOf(state) : StateLook();
  control->otherPlayerState->SetText(look.text);
  if (!isHost) return;
  control->otherPlayerState->color = look.color;
  // Only finish brightens the start. After start it is dim again, as it is while he loads or
  // waits.
  MarkMain(control->friendOKBtn, state == TTOBOtherPlayerState::finish);
}

void Lobby::OnClickRemoveRoomer() {
  if (PartnerState() == TTOBOtherPlayerState::loadingScene) return Refuse("uiTTOBS_TipNoDiscard");
  // The id is kept from the moment of asking, so that a yes can be held against whoever is there
  // by then.
  const uint64 partner = Partner();
  GameUIRoots::ShowDialogExWithLanguage(
      "uiPopDialogTips", "uiTTOBS_TipDisTeam", PopDlgStyle::PS_YESNO,
      {AsLongAsTheyWait(partner), [self = Handle(this), partner] { self->ClickRemoveRoomer(partner); }});
}
// Asked about client 3, a yes does nothing once client 4 has the place. For an image both ids are
// 0: they agree, there is no connection to end, and only the seat is cleared.
void Lobby::ClickRemoveRoomer(uint64 partner) {
  Click();
  if (partner != Partner()) return;  // he has left, and somebody else may be there
  if (partner) {
    auto portal = GameNetPortal::Instance();
    NetworkUserServer::Local()->RemoveRoomerServerRpc(partner);
    portal->StartRoutine(portal->m_ServerPortal->WaitToDisconnect(partner));
  }
  RemoveRoomer();
}

// Undoes what OtherPlayerLoadFinish and SetOtherPlayerState put on the seat. It leaves the
// invitations alone, because RemoveRoomer wants them back and OutRoom wants them hidden.
void Lobby::EmptySeat() {
  control->otherPlayerName->SetText("");
  control->otherPlayerState->SetText("");
  Show(control->prepareBtn, false);
  control->lb_prepare->SetText(GetUIText("uiTTOBS_ReadyBtn"));
  Show(control->deletePlayer, false);
  ForgetPartner();
}
void Lobby::RemoveRoomer() {
  EmptySeat();
  // Outside a room the seat is cleared and nothing more, or the list of invitations would appear
  // over the home view.
  if (!IsInRoom()) return;
  MarkMain(control->friendOKBtn, NeedsNobody());
  Show(control->invitationPlayerList, true);
  Show(control->addItemBtn, true);
  for (auto& row : Rows()) row->Ready();
}

// ---- Off they go

void Lobby::EnterGameClick() {
  // The refusals come in order: a mere client can't start, a host without company can't begin a
  // new run, and a new run needs a ticket. A run in progress skips the last two. After that a host
  // starts through the server, while a player on his own opens the combat panel.
  if (AppGlobal::isInPvp) {
    if (AppGlobal::isJustCliect()) return Refuse("uiTTOBS_TipWaitTeamCheck");
    if (Members() < 2) {
      if (!IsRunning()) return Refuse("uiTTOBS_TipTTOBNumDis");
      GameNetPortal::Instance()->StopConnection(false);  // a run that waits goes on without company, too
    }
  }
  if (!IsRunning() && !TTOBManager::HasTicket())  // the server's no would come too late
    return Refuse("uiCompoundLackMaterial", {DataManager::Instance()->GetItemName(TTOBManager::Ticket().first)});
  if (AppGlobal::isServer()) {
    if (enterMultipStart || !Store()->GetPlayerInfoFinish()) return Refuse("uiTTOBS_TipWaitTeamLoadFinish");
    if (PartnerState() != TTOBOtherPlayerState::finish) return Refuse("uiTTOBS_lbTeamNoReady");
    // Set before the call, so a second click is refused while the first is under way. OutRoom
    // clears it.
    enterMultipStart = true;
    SetOtherPlayerState(TTOBOtherPlayerState::start);
    return NetworkUserServer::Local()->StartTTOBGameServerRpc();
  }
  // Without the friend's record InitImageInfo would have nothing to make his figure from.
  if (!Store()->warriorFriends.empty() && !isSuccessGetImageInfo) return Refuse("PushTipTTOBWaitingWarrior");
  GameUIRoots::Open<FightUICommonPanel>({.post = Action<>(On<&Lobby::OpenUIFightUICommonScreenCall>(this))});
}

// Runs once the combat panel is open. The request to enter goes out before InitImageInfo, which
// may send the partner's image after it. The lobby's figure is removed by itself here, so the
// choice in warriorFriends stays. Closing comes last.
void Lobby::OpenUIFightUICommonScreenCall() {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartInterac_NormalUI, 0);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ShowSceneIntro, 0);
  CClientSendMessage::SendTheTrialOfBraveEnterReq(Store()->TTOBDiff, 0);
  TTOBManager::Instance()->StartFightCamMove();
  InitImageInfo();
  if (NetDataMgr::otherPlayerMode) Destroy(std::exchange(NetDataMgr::otherPlayerMode, nullptr));
  OnClose();
}

// The one of the run in progress, or the chosen one, whom the server keeps for it.
void Lobby::InitImageInfo() {
  auto store = Store();
  // A run in progress brings the life its partner had left; without one it is 1. With 0.4 he comes
  // back at 0.4, with 0 he isn't created.
  const float hp = store->TTOBImageInfo ? store->TTOBImageInfo->roleinfo().hp() : 1;
  if (store->curImageInfo) {  // who has fallen before the break waits to be revived
    if (hp > 0) TTOBManager::CreatImage(store->curImageInfo, store->TTOBImageInfo->isswitch(), hp);
    return;
  }
  if (store->warriorFriends.empty()) return;
  auto record = store->GetOtherRoleInfo(store->warriorFriends[0]);
  // Drawn once and used twice, so that the figure and the image sent to the server agree.
  const int32 isSwitch = Random::Range(0, 2);
  TTOBManager::CreatImage(record, isSwitch, hp);
  CClientSendMessage::SendTTOBUploadImageInfoReq(*record, isSwitch);
}

// ---- Out of the room

void Lobby::FriendClose() {
  // Read once, so that the check and the choice of action below go by the same answer. With a
  // connection, a yes asks the server; without one, OutRoom runs directly. A client who has said
  // he is ready must take it back first.
  const bool isConnected = AppGlobal::connectNetSuccess;
  if (isConnected && AppGlobal::isJustCliect() && PartnerState() == TTOBOtherPlayerState::finish)
    return Refuse("uiTTOBS_TipNoReady");
  auto leave = [self = Handle(this)] { self->OutRoomPVPBack(); };
  GameUIRoots::ShowDialogExWithLanguage(
      "uiPopDialogTips", "uiTTOBS_TipQuitRoom", PopDlgStyle::PS_YESNO,
      isConnected ? Action<>(AsLongAsTheyWait(GameNetPortal::Instance()->LocalClientId()), leave)
                  : Action<>(On<&Lobby::OutRoom>(this)));
}
// Only the request to the server. The view isn't touched here.
void Lobby::OutRoomPVPBack() { NetworkUserServer::Local()->TTOBOutRoomServerRpc(); }

void Lobby::OutRoom() {
  enterMultipStart = false;  // he may have waited for a partner who was still on the way
  // RemoveRoomer would not do: the close button is still active at this point, so it would bring
  // the invitations back.
  EmptySeat();
  for (Handle<Component> part : std::initializer_list<Handle<Component>>{
           control->tipName, control->friendCloseBtn, control->invitationPlayerList, control->addItemBtn})
    Show(part, false);
  Show(control->friendCheck, false);
  TTOBManager::Instance()->QuitRoomCamMove();
}
