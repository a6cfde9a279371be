/*
 * Runs the room where a team gathers before its battle. OnLoadSuccess() picks the layout, loads
 * the boss and draws the seats; after that, room messages redraw them from the connected players
 * and the robot list. The host gets buttons to start, to add robots and to change settings, the
 * others one to say they are ready. Chat lines are read from the host's record, and voice goes
 * through RelayVoiceNetwork. Leaving takes two steps, closing the screen and then disconnecting
 * from the room.
 */
#include "features/versus/team/TeamBattleRoomScreen.h"

#include "app/AppGlobal.h"
#include "audio/RelayVoiceNetwork.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "audio/VoiceSpeakers.h"
#include "core/common/Typed.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_multiplayer_boss.pb.h"
#include "data/data_multiplayer_nest.pb.h"
#include "data/data_quick_chat.pb.h"
#include "features/guild/GuildData.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/TeamInfoPanel.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserClient.h"
#include "features/session/NetworkUserData.h"
#include "features/versus/team/TeamBattleRobots.h"
#include "features/versus/team/TeamBattleRoomItem.h"
#include "features/versus/team/TeamBattleRoomScreenControl.h"
#include "features/versus/team/TeamBattleTexts.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Rooms.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/MainButton.h"

using Self = TeamBattleRoomScreen;

class CreateRoomInfoScreen;
class SocialScreen;

namespace {

constexpr int32 kOneRow = 5;  // seats

Ptr<MultiplayManager> Rooms() { return MultiplayManager::Instance(); }
Handle<GameNetPortal> Portal() { return GameNetPortal::Instance(); }
bool IsHost() { return Portal()->NetManager()->IsHost(); }

// Outside a match session, or before the local user exists, the text is dropped without a word to
// the player.
void Say(const std::string& text) {
  auto self = Portal()->LocalUser();
  if (AppGlobal::isInPvp && self) self->Get<NetworkUserClient>()->SendChatMessage(text);
}

}  // namespace

void TeamBattleRoomScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  ShowTittle();
  // Set before anything else, because Card(), LayOutBoss() and the seat loop all go by it. Up to 5
  // seats use the single list, more use the one with two rows.
  maxNum = Rooms()->RoomProperty->MaxRoomNum;
  Show(control->teamList, maxNum <= kOneRow);
  Show(control->tenTeamList, maxNum > kOneRow);
  // The first three are templates, which stay hidden while their copies are filled. The panel and
  // the mask open on a click.
  for (auto& hidden : {control->roomerInfoPrefab->object, control->chatMessageItem->object,
                       control->quickChatItem->object, control->quickChatPanel, control->btnCloseInviteMask})
    Show(hidden, false);
  // This has to come before ShowBossDraw() and InitInvietListPanel(), which read the boss and the
  // nest selected in the store.
  RefreshMultiplayerNestNetData();
  // The manager holds a single handler here, which OnClose() clears so that it doesn't call a
  // screen that is gone.
  Portal()->NetManager()->onProperties = On<&Self::RefreshRoomExtraProperty>(this);
  ShowBossDraw();

  control->playerInfoPanel->hostHeight = 385;
  control->playerInfoPanel->guestHeight = 320;
  control->playerInfoPanel->hidden = mPanelRoot;
  control->playerInfoPanel->onRemoveRobot = On<&Self::OnRemoveRobot>(this);
  control->playerInfoPanel->Init();
  InitInvietListPanel();
  // Draws those who are in the room already. The two listeners below repeat it for later comings
  // and goings.
  HandleUpdateRoomerInfo2UI();
  Listen(UIMsg::Room_AddRoomer, On<&Self::HandleUpdateRoomerInfo2UI>(this));
  Listen(UIMsg::Room_RemoveRoomer, On<&Self::HandleUpdateRoomerInfo2UI>(this));
  Listen(UIMsg::Room_IsReady, On<&Self::HandleUpdatePlayerReadyState>(this));
  SetReadlyButton();

  auto& room = *Rooms()->RoomProperty;
  control->entryPanel->ShowTeamBattleEntryInfoInRoom(room.LevelId, room.TeamBattleType);
  BindClick(control->btnChat, On<&Self::OnBtnChatClicked>(this));
  BindClick(control->btnSystemHelper, [](auto) { GameUIRoots::ShowHelperDialog("11"); });
  Show(control->btnSetting, IsHost());
  BindClick(control->btnSetting, On<&Self::OnBtnSettingClicked>(this));
  InitChat();
  InitVoice();
  LayOutBoss();
}

void TeamBattleRoomScreen::OnClose() {
  // A second call does nothing, so the title's handler is taken back only once.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  // Takes back the handler that ShowTittle() gave, so both have to name the same one.
  TittleBar::PopCloseNoClick(On<&Self::OnClickClose>(this));
  if (auto manager = Portal()->NetManager()) manager->onProperties = nullptr;
}

void TeamBattleRoomScreen::ShowTittle() {
  TittleBar::ShowTittle(true, On<&Self::OnClickClose>(this), NameOf(*Rooms()->RoomProperty));
}

// ---- The boss

void TeamBattleRoomScreen::RefreshMultiplayerNestNetData() {
  auto& room = *Rooms()->RoomProperty;
  const int32 nest = DataManager::Instance()->GetMultiplayerNestIdByModeDiff(room.TeamBattleType, room.Difficulty,
                                                                             room.DifficultyMode);
  // Without a nest for this type, difficulty and mode, the store keeps its earlier choice. The
  // instance type is set either way.
  if (nest > 0) Store()->setSelectMNest(room.LevelId, nest);
  Store()->SetTeamBattleInstanceType(TeamBattleTexts::KindOf(room.TeamBattleType));
}

void TeamBattleRoomScreen::ShowBossDraw() {
  auto& room = *Rooms()->RoomProperty;
  // Only the host writes the level into the shared record.
  if (auto host = GameNetPortal::Host(); host && IsHost()) host->SelectLevelId.Set(room.LevelId);
  if (auto boss = Store()->SelectMultiplayerBoss) {  // absent for a level that this game doesn't know
    if (auto picture = TeamBattleTexts::BossPicture(boss->level_id()); !picture.empty())
      CommonUtil::LoadSprite(picture, control->spBossDraw);
    control->lbBossTitle->SetText(GetUIText(boss->bosstitle()));
  }
  // The level comes from the room and not from the boss, so it is shown even when the boss is
  // unknown.
  control->lbBossLevel->SetText(
      GetUIText("uiShowLevel", {TeamBattleRoomItem::GetDifficultyStr(room.DifficultyMode, room.Difficulty)}));
}

// The boss goes aside while the invitations are open.
void TeamBattleRoomScreen::LayOutBoss() {
  const bool isWide = maxNum > kOneRow;
  // The start of the tween is the place with invitations open, the end is the place at rest. With
  // 5 seats the boss moves between 0 and 220, with 10 seats between -45 and 100.
  control->bossTweener->from = {isWide ? -45.0f : 0.0f, 0, 0};
  control->bossTweener->to = {isWide ? 100.0f : 220.0f, 0, 0};
  for (auto& tween : {control->bossTweener, control->rightMenuTweener}) {
    // Puts both at their resting place at once, without playing the way there.
    tween->SetProgress(1);
    tween->Sample(1);
  }
  control->entryPanel->object->SetParent(control->bossTweener->object, false);
  control->entryPanel->object->localPosition = {};
  if (!control->fitFullScreenWidget) return;  // he has a place and size of his own
  control->spBossDraw->SetAnchor(control->fitFullScreenWidget->object);
  // He follows the full-screen widget every frame only until SetAnchorsUpdate() switches that off
  // 0.2 seconds later.
  control->spBossDraw->anchorUpdate = AnchorUpdate::EveryFrame;
  control->spBossDraw->aspectMode = AspectMode::BasedOnHeight;
  StartRoutine(SetAnchorsUpdate());
}
Routine TeamBattleRoomScreen::SetAnchorsUpdate() {
  AWAIT(Seconds(0.2f));
  auto boss = control->spBossDraw;
  boss->anchorUpdate = AnchorUpdate::OnEnable;
  // While he is a child of the frame, an x of 0 means the frame's own origin. He then moves up to
  // be its sibling.
  boss->object->SetParent(control->BossInfoFrame);
  boss->object->localPosition.x = 0;
  boss->object->SetParent(control->BossInfoFrame->Parent());
}

// ---- Seats: members, robots, and those that are free

Handle<RoomerInfoItem> TeamBattleRoomScreen::Card(size_t seat) {
  // Cards are made on first use, one at a time, so seats must be asked for in order from 0. In a
  // room of 10, seats 0 to 4 go to the first grid and 5 to 9 to the second. Later calls return the
  // same card.
  if (seat == teamBattleRoomItems.size()) {
    auto grid = maxNum <= kOneRow ? control->grid : seat < kOneRow ? control->tenGrid_1 : control->tenGrid_2;
    teamBattleRoomItems.push_back(AddChild(grid->object, control->roomerInfoPrefab));
  }
  return teamBattleRoomItems[seat];
}
void TeamBattleRoomScreen::ShowEmptySeat(Handle<RoomerInfoItem> card) {
  card->Init(nullptr, On<&Self::OnClickOpenInvitePanel>(this), nullptr);
}

void TeamBattleRoomScreen::HandleUpdateRoomerInfo2UI() {
  auto& members = Portal()->ConnectPlayerDic;
  if (!Rooms()->RoomProperty) return;  // is being left
  // The member count is brought up to date before GiveWay() compares the room's numbers, and
  // robots leave before the seats are dealt out.
  Rooms()->RoomProperty->CurRoomNum = ToInt(members.size());
  if (IsHost()) TeamBattleRobots::GiveWay();
  const auto showInfo = On<&RoomMemberMenu::Open>(control->playerInfoPanel.Get());
  // The cards stay and are filled again from seat 0, but who sits where may change, so the map
  // from client to card is built anew.
  teamBattleRoomItemDic.clear();
  size_t seat = 0;
  for (auto& [client, member] : members) {
    auto card = teamBattleRoomItemDic[client] = Card(seat++);
    card->Init(member, nullptr, showInfo);
  }
  // Robots follow the members, and free seats come last. With 10 seats, 3 members and 4 robots,
  // the members get 0 to 2, the robots 3 to 6, and 7 to 9 are free.
  for (auto& robot : Rooms()->AIRoleInfoList) Card(seat++)->InitAI(robot, showInfo);
  while (seat < static_cast<size_t>(maxNum)) ShowEmptySeat(Card(seat++));
  for (size_t i = 0; i < teamBattleRoomItems.size(); i++)
    Show(teamBattleRoomItems[i], i < seat);  // the host may have had one robot too many
  for (auto& grid : {control->grid, control->tenGrid_1, control->tenGrid_2}) grid->Reposition();
  MarkMain(control->btnStartGame, Rooms()->IsAllPlayerReadly());
  control->invitePanel->RefreshFriends();
  // Invitations that are open close by themselves once the panel has no more use.
  if (control->btnCloseInviteMask->ActiveSelf() && !control->invitePanel->IsOfUse())
    control->invitePanel->CloseBefore(control->btnCloseInviteMask, On<&Self::OnClickCloseInvitePanel>(this));
}

void TeamBattleRoomScreen::SetReadlyButton() {
  Show(control->btnStartGame, IsHost());
  Show(control->btnQuickMatch, IsHost());
  Show(control->btnReadly, !IsHost());
  BindClick(control->btnStartGame, On<&Self::OnClickStartGame>(this));
  BindClick(control->btnQuickMatch, On<&Self::OnClickAddAI>(this));
  BindClick(control->btnReadly, On<&Self::OnClickReadly>(this));
  // The button starts from the player's present state, which may already be ready when the screen
  // opens.
  if (auto self = Portal()->LocalUser()) ShowReady(self->IsReady);
}
void TeamBattleRoomScreen::ShowReady(bool isReady) {
  control->lbReadly->SetText(GetUIText(isReady ? "uiTeamBattleGameBeReady" : "uiTeamBattleGameReady"));
  MarkMain(control->btnReadly, !isReady);  // Enter doesn't take it back
}
void TeamBattleRoomScreen::HandleUpdatePlayerReadyState(const Message<UIMsg>& message) {
  // A message without an id is read as client 0. An id without a card changes no card, but the
  // start button is still checked again.
  if (auto* card = teamBattleRoomItemDic.Find(message.data.Or(uint64(0)))) (*card)->UpdatePlayerReadyInfo();
  MarkMain(control->btnStartGame, Rooms()->IsAllPlayerReadly());
}

void TeamBattleRoomScreen::OnClickReadly() {
  if (IsDoubleClick()) return;  // it would take back what the first one says
  Click();
  auto self = Portal()->LocalUser();
  if (!self) return;
  self->IsReady.Set(!self->IsReady);
  ShowReady(self->IsReady);
}

void TeamBattleRoomScreen::OnClickStartGame() {
  const bool isThere = AppGlobal::isServer();
  // Every connected client must have its player here before the battle starts. With 5 clients and
  // 4 players, the host gets a tip, the screen closes and he leaves the room; the same happens,
  // with another tip, when he is no longer the server.
  if (isThere && Portal()->ConnectPlayerDic.size() == Portal()->NetManager()->ConnectedClients().size())
    return Rooms()->StartTeamBattleGame();
  Tip(isThere ? "uiTeammateNumNotMatchTips" : "uiTeamBattleRoomDisconnectTips");
  OnClose();
  Rooms()->ActiveDisconnectExitRoom();
}

void TeamBattleRoomScreen::OnClickAddAI() {
  if (Rooms()->RoomProperty->IsFull()) return Refuse("PushTipRoomIsFull");
  TeamBattleRobots::Ask();
}
void TeamBattleRoomScreen::OnRemoveRobot(Handle<RoomerInfoItem> card) {
  // Remove() sends no message, so the card is emptied by hand. The free seat stays in place until
  // the next redraw moves the later ones up.
  TeamBattleRobots::Remove(card->AIRoleInfo());
  ShowEmptySeat(card);
}

// ---- Invitations

void TeamBattleRoomScreen::InitInvietListPanel() {
  using namespace Proto::CS;
  std::vector<ChannelType> channels;
  // Without a selected nest the mode is 0, and the open channels aren't offered. The guild's
  // channel depends only on whether the player is in a guild.
  const int32 mode = Store()->SelectMultiplayerNest ? Store()->SelectMultiplayerNest->mode() : 0;
  if (mode == MoreInstance3Type || mode == MoreInstance5Type) channels = GameInviteControl::OpenChannels();
  if (Store()->GuildNetInfo()->BeInGuild()) channels.push_back(CT_GuildChannel);
  const bool isForGuild = Rooms()->RoomProperty->TeamBattleType == GuildInstanceType;
  control->invitePanel->Init({.isForGuild = isForGuild, .channels = channels, .tabSound = UISoundID::BtnNormalClick});
  BindClick(control->btnCloseInviteMask, On<&Self::OnClickCloseInvitePanel>(this));
  if (!isForGuild) return;
  // In a guild's room the channel tab is the one selected from the start.
  control->invitePanel->toggleChannel->SetValue(true);
  Show(control->invitePanel->toggleFriend, false);  // only its members can come
  control->invitePanel->ShowFriends(false);
  control->invitePanel->toggleChannel->object->localPosition = {0, 3, 0};
}

void TeamBattleRoomScreen::OnClickOpenInvitePanel() {
  if (control->btnCloseInviteMask->ActiveSelf()) return;  // is open
  Click();
  control->invitePanel->RefreshFriends();
  Show(control->btnCloseInviteMask, true);
  // Playing in reverse leads to the start values of LayOutBoss(), which make room for the panel.
  // OnClickCloseInvitePanel() plays forward to bring both back.
  control->rightMenuTweener->PlayReverse();
  control->bossTweener->PlayReverse();
}
void TeamBattleRoomScreen::OnClickCloseInvitePanel() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Show(control->btnCloseInviteMask, false);
  control->rightMenuTweener->PlayForward();
  control->bossTweener->PlayForward();
}

// ---- Talk

void TeamBattleRoomScreen::InitChat() {
  constexpr int32 kText = 2;
  Listen(UIMsg::Chat_RoomMsgTrap, On<&Self::HandleChatRoomMsgTrap>(this));
  BindClick(control->btnChatSend, On<&Self::OnClickChatMessageSend>(this));
  if (AppGlobal::WordsLanguage != LanguageType::en) control->iptChat->characterLimit = 30;  // its field shows no more
  // Whoever comes later still sees what was said before, as the host's record is replayed line by
  // line.
  if (auto host = GameNetPortal::Host())
    for (auto& message : host->ChatMessage.Entries()) UpdateNewMessage(message);

  for (auto& row :
       DataManager::Instance()->GetQuickChatListBuyModeType(static_cast<int32>(MultiBattleGameMode::TeamBattle), kText))
    AddChild(control->quickChatGrid->object, control->quickChatItem)
        ->Init(row->chat_text(), {this, [this](const std::string& phrase) {
                                    // The key becomes words before it is sent, so the others read
                                    // the phrase in the sender's language.
                                    Say(GetUIText(phrase));
                                    Show(control->quickChatPanel, false);
                                  }});
  control->quickChatGrid->Reposition();
  BindClick(control->btnQuickChat, {this, [this] { Show(control->quickChatPanel, true); }});
  BindClick(control->btnClosePhrases, {this, [this] { Show(control->quickChatPanel, false); }});
}

void TeamBattleRoomScreen::UpdateNewMessage(const NetworkChatMessage& message) {
  constexpr float kHalfRow = 30;
  auto& view = *control->scrollViewPanel;
  // This has to be measured before the new line changes the bounds. With the view at -150, content
  // down to -200 is more than 30 below it, so the reader is left where he is; at -170 the view
  // jumps to the newest line. The player's own message always does that.
  const bool readsOlder = view.GetBounds().Min().y < view.GetPanel()->View().y - kHalfRow;
  AddChild(control->chatGrid->object, control->chatMessageItem)->Init(message);
  control->chatGrid->Reposition();
  if (!readsOlder || message.UID == Store()->roleId) view.ResetPosition();  // to the newest
}
void TeamBattleRoomScreen::HandleChatRoomMsgTrap() {
  auto host = GameNetPortal::Host();
  // The handler gets no text with the signal, so it takes the last entry of the host's record.
  if (host && !host->ChatMessage.Entries().empty()) UpdateNewMessage(host->ChatMessage.Entries().back());
}

void TeamBattleRoomScreen::OnClickChatMessageSend() {
  const std::string text = control->iptChat->Value();
  if (text.empty()) return Refuse("PushTipCannotEmpty");
  // The answer comes later, while the field is emptied at once, so the callback keeps its own copy
  // of the text. Only words that pass the test are sent.
  CClientSendMessage::BadwordsTestReq(
      text, {this, [text](bool isFit) { isFit ? Say(text) : Refuse("PushTipRoomChatMessageWords"); }});
  control->iptChat->SetValue("");
}

void TeamBattleRoomScreen::InitVoice() {
  auto showMicrophone = [this](bool on) {
    Show(control->enableMicrophone, on);
    Show(control->disableMicrophone, !on);
  };
  auto showSound = [this](bool on) {
    Show(control->enableSound, on);
    Show(control->disableSound, !on);
  };
  showMicrophone(false);
  showSound(true);
  RelayVoiceNetwork::Instance()->SetIsMicrophoneOpen(false);
  // The handlers copy the small display functions, which would otherwise be gone when InitVoice()
  // returns.
  BindClick(control->btnMicrophone, {this, [=] {
                                       const bool on = !RelayVoiceNetwork::Instance()->IsMicrophoneOpen();
                                       showMicrophone(on);
                                       RelayVoiceNetwork::Instance()->OnSetMicrophoneEnabled(on);
                                     }});
  BindClick(control->btnTeamSound, {this, [=] {
                                      const bool on = !RelayVoiceNetwork::Instance()->IsTeamSoundOpen();
                                      showSound(on);
                                      RelayVoiceNetwork::Instance()->OnSetTeamSoundEnabled(on);
                                    }});
  BindClick(control->btnShieldMicrophone, {this, [this] {
                                             // The card is taken before the panel closes, so what
                                             // follows doesn't depend on the panel keeping its
                                             // selection. A card may have no speaker.
                                             auto card = control->playerInfoPanel->selectRoomerInfoItem;
                                             control->playerInfoPanel->Close();
                                             if (card && card->mSpeakerNet) card->mSpeakerNet->SetMutedState(false);
                                           }});
}

// ---- Buttons

void TeamBattleRoomScreen::OnBtnChatClicked() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  // The room stays open behind the social screen. Only its root is hidden, and it comes back when
  // that screen closes.
  GameUIRoots::Open<SocialScreen>({.post = Action<>(this, [this] { Show(mPanelRoot, false); }),
                                   .close = Action<>(this, [this] { Show(mPanelRoot, true); })});
}
void TeamBattleRoomScreen::OnBtnSettingClicked() {
  GameUIRoots::Open<CreateRoomInfoScreen>().As<CreateRoomInfoScreen>()->SetSetting(true);
}
void TeamBattleRoomScreen::OnClickClose() {
  GoBack();
  Rooms()->ActiveDisconnectExitRoom();
}
void TeamBattleRoomScreen::RefreshRoomExtraProperty(const Map<std::string, RelayProperty>& changed) {
  // Changes can still arrive while the room is being left, when there is nothing to apply them to.
  if (!Rooms()->RoomProperty) return;
  Rooms()->RoomProperty->ChangeRoomExtraProperty(changed);
  if (IsHost()) Tip("uiRoomInfoRefresh");
}

void TeamBattleChatMessageItem::Init(const NetworkChatMessage& message) {
  lbName->SetText(CommonUtil::Typed(message.name) + ":");
  lbMessage->SetText(CommonUtil::Typed(message.chatMessage));
  // The label has a height to go by only after its text is set. UpdateNewMessage() calls Init()
  // before it repositions the grid, so rows are spaced by this height.
  Get<Widget>()->SetHeight(lbMessage->Height());  // a bit lower, for the tails of letters
}

SCREEN(TeamBattleRoomScreen);
