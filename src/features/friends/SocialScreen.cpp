/*
 * Drives the social screen: initialises its panels once loaded, shows one page at a time and
 * places the parts on wide displays. A caller leaves the wanted page in openType, loading ends by
 * choosing that page, and the page buttons go through SwitchTo, which remembers the current button
 * and page. Places have to be set before the panels initialise, and FitScreen sets them again.
 * Closing shuts the child panels and brings back a waiting profile or, in PvP, the last UI.
 */
#include "features/friends/SocialScreen.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/forge/RoleInfoScreenControl.h"
#include "features/friends/SocialScreenControl.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/session/MultiplayManager.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/FitScreen.h"

using enum UISoundID;

void SocialScreen::OpenSocialScreenByType(int32 type) {
  // Set before Open, since OnLoadSuccess reads it to pick the first page.
  openType = type;
  GameUIRoots::Open<SocialScreen>();
}

void SocialScreen::ShowProfile(uint64 roleId) {
  if (auto old = GameUIRoots::Get<RoleInfoScreen>()) old->OnClickBtnClose(nullptr);  // hidden behind a chat
  auto social = GameUIRoots::Get<SocialScreen>();
  // Looks the screen up when it is called and captures nothing, as the screen may be gone by then.
  auto close = [] {
    if (auto open = GameUIRoots::Get<SocialScreen>()) open->OnClickBtnClose(nullptr);
  };
  RoleInfoScreen::ShowOtherRoleInfo(roleId, social ? social->mPanelRoot : nullptr, close, false);
}

void SocialScreen::ChatWithFriend(uint64 roleId) {
  // Shows the page first, which also unfolds the list if that has not happened yet, so the row is
  // selected in an open list.
  OnClickBtnFriend(nullptr);
  control->friendPanel->SelectFriend(roleId);
}

// Null outside PvP; the room panel then stays uninitialised and its button hidden.
static Shared<CustomRoomProperty> Room() {
  return AppGlobal::isInPvp ? MultiplayManager::Instance()->RoomProperty : nullptr;
}

void SocialScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  QevCollectClient::OpenScreen(QevCollectOpenScreenType::UIChat);
  SetComponentForPCVersion();  // the lists remember where they stand
  Guard("chats", [&] { control->chatScreen->Init(); });
  Guard("friends", [&] { control->friendPanel->Init(); });
  Guard("rounds with others", [&] { control->multiPanel->Init(); });
  auto room = Room();
  if (room) control->roomPanel->Init(nullptr);
  BindClick(control->btnClose, On<&SocialScreen::OnClickBtnClose>(this));
  BindClick(control->btnChat, On<&SocialScreen::OnClickBtnChat>(this));
  BindClick(control->btnFriend, On<&SocialScreen::OnClickBtnFriend>(this));
  BindClick(control->btnMultiplay, On<&SocialScreen::OnClickBtnMultiplay>(this));
  BindClick(control->btnRoom, On<&SocialScreen::OnClickBtnRoom>(this));
  Show(control->btnRoom, room && static_cast<MultiplayerType>(room->BattleMode) != MultiplayerType::PVP);
  // Comes after the Init calls because the friends page unfolds the list of friendPanel at once.
  openType ? OnClickBtnFriend(nullptr) : OnClickBtnChat(nullptr);
  title_.emplace();
}

// ---- Pages

static void SetBtnShow(Handle<SceneObject> button, bool isSelected) {
  // Before the first switch no button is current, so curBtn is still empty.
  if (!button) return;
  Show(button->Find("goSelect"), isSelected);
  Show(button->Find("goUnSelect"), !isSelected);
}

void SocialScreen::SwitchTo(Handle<SceneObject> go, Handle<SceneObject> button, Handle<SceneObject> page) {
  if (go) SoundManager::PlayUISound(SidebarNormalClick);
  // Off before on, for the button here and the page below: choosing the page already shown hides
  // and shows the same object and leaves it visible.
  SetBtnShow(curBtn, false);
  SetBtnShow(curBtn = button, true);
  if (auto effect = control->goPageSelecteff) {
    Show(effect, true);
    effect->SetParent(button, false);
    effect->localPosition = {};
  }
  Show(curPanel, false);
  Show(curPanel = page, true);
}

void SocialScreen::OnClickBtnChat(Handle<SceneObject> go) { SwitchTo(go, control->btnChat, control->goChatPanel); }
void SocialScreen::OnClickBtnFriend(Handle<SceneObject> go) {
  SwitchTo(go, control->btnFriend, control->friendPageObject);
  OpenFriendListOnce();
}
void SocialScreen::OnClickBtnMultiplay(Handle<SceneObject> go) {
  SwitchTo(go, control->btnMultiplay, control->goMultiplayPanel);
  OpenFriendListOnce();
}
void SocialScreen::OnClickBtnRoom(Handle<SceneObject> go) { SwitchTo(go, control->btnRoom, control->goRoomPanel); }
void SocialScreen::OpenFriendListOnce() {
  // OnClickBtnFriendList toggles, so a second call would fold the list again. The friends and
  // multiplayer pages share the flag: whichever opens first unfolds it.
  if (std::exchange(isFirst, false)) control->friendPanel->OnClickBtnFriendList(nullptr);
}

// ---- The way out

void SocialScreen::OnClickBtnClose(Handle<SceneObject>) {
  GoBack();
  if (auto profile = GameUIRoots::Get<RoleInfoScreen>()) profile->ShowAgain();
  openType = 0;
}

void SocialScreen::OnClose() {
  if (IsClosed()) return;
  ScreenBase::OnClose();
  title_.reset();
  // Closed before loading ended: there are no panels yet to shut.
  if (!control) return;
  control->chatScreen->OnClose();
  control->multiPanel->OnClose();
  // Runs even if no room had the panel initialised, so its OnClose must cope with that.
  control->roomPanel->OnClose();
  if (!GameUIRoots::Get<RoleInfoScreen>() && AppGlobal::isInPvp) MultiplayManager::Instance()->OpenLastUI();
}

// ---- Wide displays

namespace {

// Each edge is a fraction of the target's size plus an offset: left {0.5, -130} with right {0.5,
// 130} is 260 wide around the middle.
struct Place {
  Edge left, right, bottom, top;
};

// A panel takes the area once: its scroll view moves it from there.
void Put(Handle<SceneObject> object, Handle<SceneObject> target, const Place& place) {
  if (!object || !target) return;
  auto widget = object->GetOrAdd<Widget>();
  Tie(widget, target, place.left, place.right, place.bottom, place.top);
  auto panel = object->Get<Panel>();
  if (!panel) return;
  panel->clipRegion = {0, 0, static_cast<float>(widget->Width()), static_cast<float>(widget->Height())};
  // Without targets the panel no longer follows the display, hence the renewed placing in
  // FitScreen.
  for (auto* anchor : {&widget->leftAnchor, &widget->rightAnchor, &widget->bottomAnchor, &widget->topAnchor})
    anchor->target = nullptr;
}

}  // namespace

// Targets go before what hangs on them: chatBg is tied to the screen before its title, fields and
// lists are tied to chatBg. On a screen 1600 wide chatBg runs from 427 to 1600, so it is 1173
// wide.
void SocialScreen::SetComponentForPCVersion() {
  if (!control->fitFullScreenWidget) return;
  auto& c = *control;
  const Handle<SceneObject> screen = c.fitFullScreenWidget->object;
  Put(c.leftBg, screen, {{0, 0}, {0, 200}, {0, 0}, {1, 0}});
  Put(c.btnClose, screen, {{0, 51}, {0, 135}, {1, -50}, {1, -10}});
  Put(c.middleSpBg, screen, {{0, 177}, {0, 448}, {0, 0}, {1, 0}});
  Put(c.chatBg, screen, {{0, 427}, {1, 0}, {0, 0}, {1, 0}});
  Put(c.spMask, c.chatBg, {{0, 0}, {1, 0}, {0, 0}, {1, 0}});
  for (auto& title : c.lbChannelName) Put(title, c.chatBg, {{0.5f, -130}, {0.5f, 130}, {1, -55}, {1, 0}});
  for (size_t i = 0; i < c.scInput.size(); i++) {
    Put(c.scInput[i], c.chatBg, {{0.5f, -429}, {0.5f, 222}, {0, 32}, {0, 82}});
    // The rectangle of the first field grown by 5 on each side: 651 by 50 becomes 661 by 60.
    if (i < c.scInput2.size()) Put(c.scInput2[i], c.scInput[i], {{0, -5}, {1, 5}, {0, -5}, {1, 5}});
  }
  for (auto& button : c.btnPic) Put(button, c.chatBg, {{0.5f, 256}, {0.5f, 292}, {0, 39}, {0, 75}});
  for (auto& button : c.btnSend) Put(button, c.chatBg, {{0.5f, 295}, {0.5f, 471}, {0, 19}, {0, 91}});
  for (auto& list : c.scMessageList) Put(list, c.chatBg, {{0, 16}, {1, 9}, {0, 104}, {1, -60}});

  Put(c.chatBgFriend, screen, {{0, 427}, {1, -177}, {0, 0}, {1, 0}});
  Put(c.lbChannelNameFriend, c.chatBgFriend, {{0.5f, -130}, {0.5f, 130}, {1, -55}, {1, 0}});
  Put(c.scInputFriend, c.chatBgFriend, {{0.5f, -347}, {0.5f, 161}, {0, 32}, {0, 82}});
  Put(c.scInput2Friend, c.scInputFriend, {{0, -5}, {1, 5}, {0, -5}, {1, 5}});
  Put(c.btnPicFriend, c.chatBgFriend, {{0.5f, 180}, {0.5f, 216}, {0, 39}, {0, 75}});
  Put(c.btnSendFriend, c.chatBgFriend, {{0.5f, 219}, {0.5f, 395}, {0, 19}, {0, 91}});
  Put(c.scMessageListFriend, c.chatBgFriend, {{0, 24}, {1, 26}, {0, 104}, {1, -56}});

  Put(c.chatBgMulti, screen, {{0, 427}, {1, 0}, {0, 0}, {1, 0}});
  Put(c.lbChannelNameMulti, c.chatBgMulti, {{0.5f, -180}, {0.5f, 180}, {1, -55}, {1, 0}});
  Put(c.scMessageListMulti, c.chatBgMulti, {{0, 16}, {1, 9}, {0, 50}, {1, -60}});
}

void SocialScreen::FitScreen() {
  ScreenBase::FitScreen();
  if (!curPanel) return;  // it is still loading
  SetComponentForPCVersion();
  // The placing gave the channel lists their full height back, so room for the announcement is cut
  // again before the lists refit.
  control->chatScreen->InitSystemMessage();
  for (auto& chat : control->object->GetAllBelow<ChatPanel>(true)) chat->messages.FitPanel();
  for (auto& round : control->object->GetAllBelow<MultiPanel>(true)) round->messages.FitPanel();
}

SCREEN(SocialScreen);
