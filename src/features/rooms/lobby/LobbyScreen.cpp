/*
 * Runs the lobby: it listens for the rooms the relay tells of, picks those of the chosen page and
 * hands them to that page's panel. A new listing goes through UpdateRoomInfoList and keeps the
 * scroll position, while a page change or a new search begins at the top. These ways share
 * TakeRooms, which rebuilds showRoomList from roomInfoDic and selectType. The panel then filters
 * further, and TellIfEmpty has to follow it, since it compares the two lists.
 */
#include "features/rooms/lobby/LobbyScreen.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/UIMsg.h"
#include "data/TableEnums.h"
#include "engine/render/ParticleSystem.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/lobby/BaseLobbyPanel.h"
#include "features/rooms/lobby/LobbyControl.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "ui/ExFunctionOpen.h"
#include "ui/SmallWords.h"
#include "ui/widgets/FitScreen.h"

// Page 0 takes four mode bits, 1 + 2 + 4 + 8 = 15. The other pages take one each: page 1 gives 1,
// page 3 gives 1 << 2 = 4. The order of btnPageList therefore has to match the values of
// MultiplayerType.
static int32 MaskOf(size_t page) { return page == 0 ? 15 : 1 << (page - 1); }

void LobbyScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  title_.emplace();
  GameNetPortal::Instance()->StopConnection(true);
  auto& c = *control;
  // The panels start hidden, and ShowCurLobbyPanel brings up the one that is needed.
  for (auto& page : {c.allModeLobby, c.teamBattleLobby, c.instanceLobby, c.bossRushLobby, c.pvpLobby})
    Show(page->GetBelow<BaseLobbyPanel>(true), false);
  Show(c.iptPasswordPanel, false);
  BindClick(c.btnClose, On<&LobbyScreen::OnClickClose>(this));
  BindClick(c.btnConfig, On<&LobbyScreen::OnClickConfig>(this));
  BindClick(c.btnCancel, On<&LobbyScreen::OnClickCancel>(this));
  Listen(UIMsg::Room_ChangePanel, On<&LobbyScreen::OnClickCancel>(this));  // its password has let him in
  for (size_t i = 0; i < c.btnPageList.size(); i++) {
    BindClick(c.btnPageList[i], {this, [this, i] { SelectPage(static_cast<int32>(i), true); }});
    // The all-modes page is left out of the check: its mask of 15 is no single mode, and
    // CheckModeLock would call it locked.
    Show(c.btnPageLockList[i], i > 0 && !CheckModeLock(MaskOf(i)));
  }
  AttachAsset("arts/effect/$2d_prefeb/$Commonprologue/label_checked_eff.prefab", c.object,
              {this, [this](Handle<SceneObject> effect) {
                 for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true)) renderer->sortingOrder = 1;
                 goSelectEffect = effect;
                 // The effect may arrive after a page has been chosen, so it is placed here as
                 // well as in SelectPage.
                 PlaceSelectEffect();
               }});
  // currentPage starts at -1, so page 0 counts as a change and is really shown. The flag only
  // keeps the click sound away.
  SelectPage(0, false);
  control->InvokeRepeating(On<&LobbyScreen::WatchLobby>(this), 0.1f, 5);
  AnchorLayout();
}

void LobbyScreen::AnchorLayout() {
  if (!control->fitFullScreenWidget) return;
  auto fit = control->fitFullScreenWidget->object;
  auto tie = [&](Handle<SceneObject> part, Edge left, Edge right, Edge bottom, Edge top) {
    if (part) Tie(part->GetOrAdd<Widget>(), fit, left, right, bottom, top);
  };
  // The menu ends 300 units from the left while the right background begins at 292, so the two
  // overlap by 8 and leave no gap.
  tie(control->leftMenuBg, {0, 0}, {0, 300}, {0, 0}, {1, 0});
  tie(control->uiMask, {0, 0}, {1, 0}, {0, 0}, {1, 0});
  // The mask is stretched, and its collider has to grow with it to cover the same area.
  if (control->uiMask) control->uiMask->Get<Widget>()->resizeCollider = true;
  for (auto& back : control->rightBg) tie(back, {0, 292}, {1, 0}, {0, 0}, {1, 0});
  for (auto& title : control->roomTitle) tie(title, {0, 0}, {1, 0}, {1, -110}, {1, 0});
}

void LobbyScreen::OnClose() {
  // A listing that comes in after this is stored but no longer put into a panel.
  isFirstLoad = false;
  ScreenBase::OnClose();
  title_.reset();
}
void LobbyScreen::OnClickClose() {
  GoBack();
  MultiplayManager::Instance()->PopUI(true);
  GameNetPortal::Instance()->StopConnection(true);
}

// ---- Rooms

bool LobbyScreen::CheckModeLock(int32 mode) {
  if (mode == 0) return true;
  FunctionType function{};
  switch (MultiplayerType{mode}) {
    case MultiplayerType::PVP: function = FunctionType::PVP; break;
    case MultiplayerType::TeamBattle: function = FunctionType::Teambattle; break;
    case MultiplayerType::BossRush: function = FunctionType::TTOB; break;
    case MultiplayerType::InstanceRank: function = FunctionType::NutralMode; break;
    default: return false;
  }
  // True means unlocked, in spite of the method's name.
  return ExFunctionOpen::IsUnlocked(function);
}

// Begins anew after a lost line or an invitation that has led nowhere.
void LobbyScreen::WatchLobby() {
  auto portal = GameNetPortal::Instance();
  // The timer calls this again and again. While a connection runs or a fight is on there is
  // nothing to start.
  if (AppGlobal::isInPvp || portal->NetManager()->IsRunning()) return;
  // Set before the start, because UpdateRoomInfoList passes on listings only while this is true.
  isFirstLoad = true;
  portal->StartLobbyRelayTransport(GameNetPortal::OwnId(), On<&LobbyScreen::UpdateRoomInfoList>(this));
}
void LobbyScreen::UpdateRoomInfoList(const Map<std::string, RelayRoom>& roomList) {
  roomInfoDic = roomList;
  // From here on an empty list means that there are no rooms, and not that no answer has come yet.
  hasHeard_ = true;
  if (!isFirstLoad || !curLobbyPanel) return;
  TakeRooms(true);
  curLobbyPanel->UpdateRoomList(showRoomList);
  TellIfEmpty();
}

void LobbyScreen::TakeRooms(bool checksLocks) {
  showRoomList.clear();
  for (auto& [name, listing] : roomInfoDic) {
    auto room = CustomRoomProperty::Of(listing);
    // Keeps the room's mode bit if the page wants it: 8 & 15 is 8 on the first page, but 8 & 1 is
    // 0 on the duel page, which drops the room.
    const int32 mode = room->BattleMode & selectType;
    if (mode != 0 && (!checksLocks || CheckModeLock(mode))) showRoomList.push_back(room);
  }
}
void LobbyScreen::UpdateRoomList() {
  TakeRooms(true);
  ShowCurLobbyPanel(selectType);
}
void LobbyScreen::RefreshRoomList() {
  TakeRooms(false);
  if (!curLobbyPanel) return;
  curLobbyPanel->InitRoomList(showRoomList);
  TellIfEmpty();
}
// Needs curLobbyPanel, and its list must be filtered already. If three rooms fit the page and a
// search matches none of them, noneFound shows; if none fits the page, noRooms does, once the
// lobby has answered.
void LobbyScreen::TellIfEmpty() {
  const bool isEmpty = curLobbyPanel->roomInfoList.empty();
  Show(control->noRooms, hasHeard_ && isEmpty && showRoomList.empty());
  Show(control->noneFound, isEmpty && !showRoomList.empty());
}

// ---- Pages

void LobbyScreen::SelectPage(int32 page, bool isClicked) {
  auto mark = [this](int32 which, bool on) {
    auto button = control->btnPageList[static_cast<size_t>(which)];
    Show(button->Find("goSelect"), on);
    Show(button->Find("goUnSelect"), !on);
  };
  if (isClicked) SoundManager::PlayUISound(UISoundID::SidebarNormalClick);
  // The first call passes this with currentPage at -1, which is also why the old mark is taken off
  // only from 0 upwards.
  if (page == currentPage) return;
  if (currentPage >= 0) mark(currentPage, false);
  currentPage = page;
  mark(page, true);
  PlaceSelectEffect();
  // Has to be set before UpdateRoomList, which picks both the rooms and the panel by it.
  selectType = MaskOf(static_cast<size_t>(page));
  UpdateRoomList();
}

// Does nothing until the effect has loaded. Position and scale are set again after the change of
// parent, so that it sits on the new button in its own size.
void LobbyScreen::PlaceSelectEffect() {
  if (!goSelectEffect) return;
  goSelectEffect->SetParent(control->btnPageList[static_cast<size_t>(currentPage)], false);
  goSelectEffect->localPosition = Vector3::zero;
  goSelectEffect->localScale = Vector3::one;
}

void LobbyScreen::ShowCurLobbyPanel(int32 type) {
  auto& c = *control;
  auto panelOf = [&]() -> Handle<SceneObject> {
    switch (MultiplayerType{type}) {
      case MultiplayerType::PVP: return c.pvpLobby;
      case MultiplayerType::TeamBattle: return c.teamBattleLobby;
      case MultiplayerType::BossRush: return c.bossRushLobby;
      case MultiplayerType::InstanceRank: return c.instanceLobby;
      // The mask 15 of the first page ends up here.
      default: return c.allModeLobby;
    }
  };
  // Hidden before the pointer moves on, or the old page would stay visible under the new one.
  if (curLobbyPanel) curLobbyPanel->HidePanel();
  curLobbyPanel = panelOf()->GetBelow<BaseLobbyPanel>(true);
  if (!curLobbyPanel) return;
  curLobbyPanel->ShowPanel(showRoomList);
  TellIfEmpty();
}

// ---- Passwords

void LobbyScreen::OpenPasswordPanel(Shared<CustomRoomProperty> roomProperty,
                                    Action<Handle<SceneObject>> clickJoinRoomCallback) {
  selectRoomProperty = roomProperty;
  onClickConfigDelegate = std::move(clickJoinRoomCallback);
  Show(control->iptPasswordPanel, true);
  control->lbPasswordRoomName->SetText(NameOf(*roomProperty));
  // Clears what was typed for an earlier room.
  control->iptPassward->SetValue("");
}
void LobbyScreen::OnClickCancel() { Show(control->iptPasswordPanel, false); }
void LobbyScreen::OnClickConfig(Handle<SceneObject> go) {
  // Listings keep coming in while the panel is open, so the room is looked up by name in the
  // latest one.
  if (!selectRoomProperty || !roomInfoDic.contains(selectRoomProperty->RoomName)) {  // closed while he typed
    Tip("PushTipRoomNonExistent");
    return OnClickCancel();
  }
  GameNetPortal::Instance()->TryPassword(selectRoomProperty, control->iptPassward,
                                         {this, [=, this] { onClickConfigDelegate(go); }});
}

SCREEN(LobbyScreen);
