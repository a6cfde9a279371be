/*
 * Seats the connected players of a duel room and, while the host is alone, can put a mirror
 * opposite him. RefreshMembers is the hub: it rebuilds the cards when somebody comes or goes,
 * drops the mirror and calls Match, which in a quick match either looks for a mirror or starts the
 * duel. A mirror comes in steps: AskForMirrors sends the request, OnMirrorsFound asks for the
 * first role found, and SeatMirror seats it. mirrorRoleInfo and match_ link these paths. Host and
 * guest share the code, but starting, settings and invitations are bound for the host only.
 */
#include "features/versus/PvpRoomScreen.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/common/Typed.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/Language.h"
#include "data/RoleLevel.h"
#include "engine/scene/Random.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "features/versus/PvpMainScreen.h"
#include "features/versus/PvpRoomScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"
#include "net/send/Versus.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/FitScreen.h"
#include "ui/widgets/MainButton.h"

class SocialScreen;

using Proto::CS::IT_TTOBImage;
using enum UISoundID;

static Shared<CustomRoomProperty> Room() { return MultiplayManager::Instance()->RoomProperty; }
// Needs a room: the pointer isn't tested here.
static PvpAttrType Mode() { return static_cast<PvpAttrType>(Room()->PvpMode); }

Handle<PvpMainScreen> PvpRoomScreen::Main() { return GameUIRoots::Get<PvpMainScreen>(); }

std::string PvpRoomScreen::GetPvpModeName(PvpAttrType mode) {
  switch (mode) {
    case PvpAttrType::PvpRealAttrMode: return GetUIText("PvpRealAttrMode");
    case PvpAttrType::PvpFairMode: return GetUIText("PvpFairMode");
    // Any other value gets this name too, so a mode added to the enum needs a case of its own.
    default: return GetUIText("PvpFairAttrMode");
  }
}

void PvpRoomScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  auto portal = GameNetPortal::Instance();
  // Hidden until ShowHero finds that no main screen lends its picture of the hero.
  Show(c.RoleModelPrefab, false);
  BindClick(c.btnClose, On<&PvpRoomScreen::OnClickClose>(this));
  BindClick(c.btnChat, On<&PvpRoomScreen::OnClickChat>(this));
  BindClick(c.btnSetting, On<&PvpRoomScreen::OnClickSetting>(this));
  // Called directly as well as by message, since members who are already connected need their
  // cards at once.
  RefreshMembers();
  Listen(UIMsg::Room_AddRoomer, On<&PvpRoomScreen::RefreshMembers>(this));
  Listen(UIMsg::Room_RemoveRoomer, On<&PvpRoomScreen::RefreshMembers>(this));
  InitReadyButton();
  Listen(UIMsg::Room_IsReady, On<&PvpRoomScreen::OnReady>(this));
  Listen(UIMsg::Room_CloseScreen, On<&PvpRoomScreen::OnCloseScreen>(this));
  portal->NetManager()->onProperties = On<&PvpRoomScreen::OnProperties>(this);
  Listen(UIMsg::PVPLuanRuReq, On<&PvpRoomScreen::OnMirrorsFound>(this));
  Listen(UIMsg::PVPOtherRole_Info, On<&PvpRoomScreen::OnMirror>(this));
  // The last duel has changed it. Nobody waits for that: a search can be given up meanwhile.
  CClientSendMessage::SendPVPSeasonInfoReq(AppGlobal::GetChannelId(), false);

  c.lbRoomName->SetText(NameOf(*Room()));
  SetTxt(c.lbModeTitle, "");
  ShowMode();
  ShowHero();
  InitInvitations();
  c.playerInfoPanel->Init();
  if (c.BG && c.bgTexture) c.BG->sprite = c.bgTexture;
  CoverDisplay(c, c.BG);
}

// The host gets the start button. A guest gets a line with the creator's name in its place, and
// the click stays unbound for him.
void PvpRoomScreen::InitReadyButton() {
  const bool isHost = AppGlobal::isServer();
  Show(control->btnReadly, isHost);
  Show(control->lbHostStarts, !isHost);
  control->lbHostStarts->SetText(GetUIText("uiPvpHostStarts", {CommonUtil::Typed(Room()->CreatorName)}));
  if (!isHost) return;
  BindClick(control->btnReadly, On<&PvpRoomScreen::OnClickStart>(this));
  control->lbReadly->SetText(GetUIText("UIPvpRoom_BattleStart"));
}

void PvpRoomScreen::ShowHero() {
  auto& c = *control;
  // With the main screen below, its camera's target texture is reused and no second model is
  // built. In a quick match the whole panel is also made transparent, so the room works unseen.
  if (auto main = Main()) {
    c.texture3d->mainTexture = main->camera3D()->targetTexture;
    if (AppGlobal::isPVPMatching) SetAlpha(mPanelRoot, 0);
    return;
  }
  auto store = Store();
  show3dRoleModel.emplace(c.goRoleParent, c.camera3D, c.texture3d, c.dragObject, 1024, 1024);
  show3dRoleModel->UpdateRoleModel(store->RoleJobId(), store->JobSkillType(),
                                   store->FashionInfo()->GetMyLoadFashionInfo(), nullptr, 180);
  Show(c.RoleModelPrefab, true);
}

void PvpRoomScreen::OnClose() {
  // Closing can be asked for more than once; the later calls must not clear state again.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  AppGlobal::isPVPMatching = false;
  TittleBar::ClearTittleBar();
  // This callback is bound to the net manager directly and points at this screen, so it is taken
  // back here. The manager may already be gone by then.
  if (auto manager = GameNetPortal::Instance()->NetManager()) manager->onProperties = nullptr;
  show3dRoleModel.reset();
}

void PvpRoomScreen::OnCloseScreen() {
  GameUIRoots::Close<PvpMainScreen>();
  OnClose();
}

// ---- Members

void PvpRoomScreen::RefreshMembers() {
  auto& c = *control;
  auto portal = GameNetPortal::Instance();
  auto& members = portal->ConnectPlayerDic;
  teamBattleRoomItemDic.clear();
  // A change of members makes the mirror void: its seat is either taken by a real player or
  // emptied below.
  mirrorRoleInfo = nullptr;
  size_t seat = 0;
  for (auto& [client, member] : members) {
    // Members beyond the number of seats get no card and no entry in the dictionary.
    if (seat == c.teamBattleRoomItems.size()) break;
    auto card = c.teamBattleRoomItems[seat++];
    card->Init(member, nullptr, {this, [this](Handle<SceneObject> info) { control->playerInfoPanel->Open(info); }});
    card->UpDatePvpRankScoreInfo(Mode());
    teamBattleRoomItemDic[client] = card;
  }
  // Seats left over are set up without a member, and a click on them opens the invitations.
  for (; seat < c.teamBattleRoomItems.size(); seat++)
    c.teamBattleRoomItems[seat]->Init(nullptr, On<&PvpRoomScreen::OnClickInvite>(this), nullptr);
  MarkMain(*c.btnReadly, members.size() > 1);
  c.goInvitePanel->RefreshFriends();
  if (members.size() > 1) HideInvitations();
  if (auto own = portal->LocalUser()) {
    // The own player counts as ready just by being here. His card is updated by hand, since it was
    // drawn before the flag was set.
    own->IsReady.Set(true);
    if (auto card = teamBattleRoomItemDic.Or(portal->LocalClientId())) card->UpdatePlayerReadyInfo();
  }
  // Comes last, because it may start a routine that relies on the seats and on mirrorRoleInfo as
  // they were just reset.
  Match();
}

void PvpRoomScreen::OnReady(Msg message) {
  auto client = message.data.As<uint64>();
  // A message without a client id, or from a client without a card, is ignored.
  if (auto card = client ? teamBattleRoomItemDic.Or(*client) : nullptr) card->UpdatePlayerReadyInfo();
}

// Shows the room anew when the host has changed it.
void PvpRoomScreen::OnProperties(RelayProperties changed) {
  auto room = Room();
  if (!room) return;
  // The change is taken in first, so that the status test and the mode shown below read the room
  // as it is now.
  room->ChangeRoomExtraProperty(changed);
  // Once the fight is on, players need neither a tip nor a new look at the room.
  if (room->RoomStatus == static_cast<int32>(TeamRoomStatus::Fighting)) return;
  if (AppGlobal::isServer()) {
    Tip("UIPvpRoom_RoomModifySuccess");
  } else {
    Tip("UIPvpRoom_PleaseReadlyAgain");
    if (auto own = GameNetPortal::Instance()->LocalUser()) {
      own->IsReady.Set(true);
      control->lbReadly->SetText(GetUIText("UIPvpRoom_BtnReadly"));
    }
  }
  ShowMode();
  for (auto& [client, card] : teamBattleRoomItemDic) card->UpDatePvpRankScoreInfo(Mode());
}
void PvpRoomScreen::ShowMode() {
  control->lbMode->SetText(GetUIText("UIPvpRoomScreen_lbModeTitle") + GetPvpModeName(Mode()));
}

// ---- A quick match

// The host begins by himself once somebody else is there. Whenever he's alone, he goes on searching.
void PvpRoomScreen::Match() {
  if (!AppGlobal::isPVPMatching) return;
  // Only one step of the quick match may run. Without this, a search begun while alone could still
  // ask for a mirror after a player has come.
  control->StopRoutine(match_);
  const bool isAlone = GameNetPortal::Instance()->ConnectPlayerDic.size() < 2;
  if (auto main = Main()) isAlone ? main->CanSearchBtn() : main->UnCanSearchBtn();
  // Takes back the one that SeatMirror reports for a mirror, so that the room counts as having a
  // free place again.
  if (isAlone) MultiplayManager::Instance()->SetRoomAIPlayerNum(0);
  match_ = StartRoutine(isAlone ? Matching() : StartLater());
}

// A player who comes in time is preferred; the best players wait longest.
Routine PvpRoomScreen::Matching() {
  auto season = Store()->PvpSeasonInfoRes;
  const int32 rank = season ? season->rank() : 0;
  // Rank 4 waits 4 to 6 seconds, rank 5 waits 8 to 10. Without season data the rank is 0, which
  // gives the short wait.
  AWAIT(Seconds(rank < 5 ? Random::Range(4.0f, 6.0f) : Random::Range(8.0f, 10.0f)));
  AWAIT(Until([] { return !NoticeMessageScreen::IsShow; }));  // he may rather go where he is invited
  // From here on the search can't be given up; OnMirrorsFound allows it again if nobody was found.
  if (auto main = Main()) main->UnCanSearchBtn();
  AskForMirrors(true);
}

Routine PvpRoomScreen::StartLater() {
  // Waits before the first test too, so the duel begins two seconds after the seat is filled at
  // the earliest, then tries again every two seconds until all are ready.
  do AWAIT(Seconds(2));
  while (!MultiplayManager::Instance()->IsAllPlayerReadly());
  OnClickStart();
}

// ---- Mirrors

MirrorLevels MirrorLevels::Of(int32 level, int32 cap) {
  // Levels go in bands of ten, cut off at the cap: level 47 gives 40 to 49, but with a cap of 45
  // it gives 40 to 45.
  const int32 band = level / 10 * 10;
  return {band, std::min(band + 9, cap)};
}

void PvpRoomScreen::AskForMirrors(bool isMatching) {
  constexpr int32 kCount = 3;
  const auto own = RoleLevel::Own();
  auto levels = MirrorLevels::Of(own.level, own.last);
  // A quick match widens a band that lies wholly above MaxLevel downwards. With MaxLevel 60, level
  // 73 has a band from 70, which then begins at 51; the upper end stays.
  if (isMatching && levels.min > AppGlobal::MaxLevel) levels.min = AppGlobal::MaxLevel - 9;
  CClientSendMessage::SendInstanceLuanRuReq(levels.min, levels.max, own.isPeak, kCount, IT_TTOBImage, false, 0, 0);
}

void PvpRoomScreen::OnMirrorsFound() {
  auto found = Store()->invatesDic.Or(IT_TTOBImage);
  // With mirrors at hand OnToggleMirrors fills the list and doesn't ask again, so the two methods
  // can't call each other in a circle.
  if (!found.empty() && control->toggleLately->Value()) OnToggleMirrors();  // their list has waited for them
  if (!found.empty())
    return CClientSendMessage::SendGetOtherRoleInfoReq(found[0]->roleinfo().id(), false,
                                                       On<&PvpRoomScreen::SeatMirror>(this));
  Console::Error("No mirror was found for a duel");
  if (auto main = Main()) main->CanSearchBtn();
}

void PvpRoomScreen::OnMirror(Msg message) {
  auto role = message.data.Or(Shared<Proto::CS::OtherRoleInfoRes>());
  if (!role) return;
  SeatMirror(role);
  // SeatMirror may have turned the role down. Only if it is the one now seated do the invitations
  // make way.
  if (mirrorRoleInfo == role) HideInvitations();
}
void PvpRoomScreen::SeatMirror(const Shared<Proto::CS::OtherRoleInfoRes>& role) {
  // The answer can come late. By then the screen may be closed or a real player may have taken the
  // seat, and he must not be replaced.
  if (IsClosed() || GameNetPortal::Instance()->ConnectPlayerDic.size() > 1) return;
  mirrorRoleInfo = role;
  auto card = control->teamBattleRoomItems[1];
  card->ShowMirrirInfo(role, AppGlobal::isPVPMatching);
  MarkMain(*control->btnReadly, true);
  // The mirror isn't in ConnectPlayerDic, so the room's count is raised by hand.
  Room()->CurRoomNum = 2;
  if (!AppGlobal::isPVPMatching) {  // he may still want somebody else
    BindClick(card->goShowPlayerInfo, On<&PvpRoomScreen::OnClickInvite>(this));
    return;
  }
  MultiplayManager::Instance()->SetRoomAIPlayerNum(1);  // others who search pass this room by
  // match_ held Matching until now, which ends with its request; keeping the new run here lets
  // Match stop it if a player still comes.
  match_ = StartRoutine(StartLater());
}

// Also called by StartLater without a click. The mirror is stored as the opponent only if the game
// accepts the start; otherwise the sound of refusal is played.
void PvpRoomScreen::OnClickStart() {
  const bool isAsked = MultiplayManager::Instance()->StartPvpGame(mirrorRoleInfo ? 1 : 0);
  if (isAsked && mirrorRoleInfo) Store()->curImageInfo = mirrorRoleInfo;
  SoundManager::PlayUISound(isAsked ? BtnNormalClick : NoClick);
}

// ---- Invitations

void PvpRoomScreen::InitInvitations() {
  auto& c = *control;
  const bool isHost = AppGlobal::isServer();
  Show(c.btnSetting, isHost);
  Show(c.goInvitePanel, isHost);
  // Guests stop here: the panel is hidden for them and none of its parts is set up.
  if (!isHost) return;
  c.goInvitePanel->Init(
      {.withMirrors = true, .channels = GameInviteControl::AllChannels(), .tabSound = BtnNormalClick});
  Show(c.gridRecommend, false);
  const auto out = Action<Handle<SceneObject>>(this, [this] { MoveInvitations(false); });
  BindClick(c.btnCloseInviteMask, out);
  BindClick(c.clickBox, out);
  c.toggleLately->onChange.Add(On<&PvpRoomScreen::OnToggleMirrors>(this));
}

void PvpRoomScreen::MoveInvitations(bool in) {
  control->goInvitePanel->object->Get<PositionTween>()->Play(in);
  // The mask is there just while the panel is in, and a click on it sends the panel back.
  Show(control->btnCloseInviteMask, in);
}

// They lie over whoever has come.
void PvpRoomScreen::HideInvitations() {
  control->goInvitePanel->CloseBefore(control->btnCloseInviteMask, {this, [this] { MoveInvitations(false); }});
}

void PvpRoomScreen::OnClickInvite() {
  SoundManager::PlayUISound(BtnNormalClick);
  MoveInvitations(true);
}

void PvpRoomScreen::OnToggleMirrors() {
  auto& c = *control;
  const bool isOn = c.toggleLately->Value();
  Show(c.gridRecommend, isOn);
  if (!isOn) return;
  Show(c.goInvitePanel->gridFriend, false);
  Show(c.goInvitePanel->gridChannel, false);
  auto found = Store()->invatesDic.Or(IT_TTOBImage);
  // Nothing to show yet: the request is sent, and OnMirrorsFound calls this method again when the
  // answer is in.
  if (found.empty()) return AskForMirrors(false);
  // The old rows go first, or each toggle would add the same mirrors once more.
  TransformExtension::DestroyAllChild(c.gridRecommend->object);
  for (auto& role : found) AddChild(c.gridRecommend->object, c.ItemRecommend)->InitRobot(role);
  c.gridRecommend->Reposition();
  if (auto view = c.gridRecommend->object->GetAbove<ScrollView>()) view->ResetPosition();
}

// ---- Other buttons

void PvpRoomScreen::OnClickSetting() {
  MultiplayManager::Instance()->SetPlayerMode(MultiplayerType::PVP);
  // The screen for creating a room serves for changing one too; SetSetting is called on it once it
  // can be found among the open screens.
  GameUIRoots::Open<CreateRoomInfoScreen>({.post = [] { GameUIRoots::Get<CreateRoomInfoScreen>()->SetSetting(true); }});
}

void PvpRoomScreen::OnClickChat() {
  SoundManager::PlayUISound(BtnBack);
  GameUIRoots::Open<SocialScreen>();
}

void PvpRoomScreen::OnClickClose() {
  GoBack();
  MultiplayManager::Instance()->ActiveDisconnectExitRoom();
}

SCREEN(PvpRoomScreen);
