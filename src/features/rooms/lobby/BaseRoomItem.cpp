/*
 * Ties a list row to the room it shows, from its state text and button to the click that joins.
 * Init stores the room before InitData fills the row, because the state and button code read
 * roomProperty. A click is checked by WhyNot and then goes on to JoinListedRoom, at once or by way
 * of the password panel.
 */
#include "features/rooms/lobby/BaseRoomItem.h"

#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/rooms/ranked/InstanceRankLobbyPanel.h"
#include "features/session/MultiplayManager.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

static constexpr Color kGrey{0.6f, 0.6f, 0.6f, 1};

void BaseRoomItem::Fields(FieldList& f) {
  f("goLock", goLock)("lbRoomName", lbRoomName)("lbRoomerNum", lbRoomerNum)("btnJoinRoom", btnJoinRoom);
  f("lbRoomState", lbRoomState, Optional);
}

float BaseRoomItem::ItemHeight() const { return Get<BoxCollider>()->size.y; }
// Adding the window's position brings the row into the same units as the panel's fixed borders, so
// the result changes as the window scrolls.
float BaseRoomItem::ItemFloorBorder() const {
  return object->localPosition.y - ItemHeight() + scrollViewWindow->object->localPosition.y;
}
float BaseRoomItem::ItemCeilBorder() const {
  return object->localPosition.y + ItemHeight() + scrollViewWindow->object->localPosition.y;
}

void BaseRoomItem::Init(Shared<CustomRoomProperty> room) {
  roomProperty = room;
  InitData(*room);
}
// For a new row. The click is bound here and not in the shorter Init, which runs again whenever
// the row is given another room; the handler looks up roomProperty when it is clicked.
void BaseRoomItem::Init(Shared<CustomRoomProperty> room, Handle<Panel> scrollView) {
  scrollViewWindow = scrollView;
  Init(room);
  BindeClick();
}
void BaseRoomItem::BindeClick() { BindClick(btnJoinRoom, On<&BaseRoomItem::OnClickJoinRoom>(this)); }

void BaseRoomItem::OnClickJoinRoom() {
  if (auto* whyNot = WhyNot(*roomProperty)) return Refuse(whyNot);
  Click();
  if (roomProperty->RoomPasswordLock.empty()) return JoinListedRoom(roomProperty);
  Action<Handle<SceneObject>> join(this, [room = roomProperty] { JoinListedRoom(room); });  // the row may change
  GameUIRoots::Get<LobbyScreen>()->OpenPasswordPanel(roomProperty, join);
}

void JoinListedRoom(Shared<CustomRoomProperty> room) {
  const MultiplayerType mode{room->BattleMode};
  // Comes first, since a ranked room that waits for help needs a question before joining. Other
  // ranked rooms take the common way below.
  if (InstanrankRoomItem::WaitsForHelp(*room))
    return InstanrankRoomItem::AskAndJoin(GameUIRoots::Get<LobbyScreen>(), room);
  if (mode != MultiplayerType::BossRush) return MultiplayManager::Instance()->StartClientConnect(room, true);
  // Checked again at this point, now by CurRoomNum, while WhyNot has counted with AllRoomerNum. It
  // shows the reason itself.
  if (!MayComeIn(*room)) return;
  Store()->ttobLobbyIn = true;
  MultiplayManager::Instance()->StartClientConnect(room, false);
  GameNetPortal::Instance()->SetRoomNameAndPassword(room->RoomName, room->RoomPasswordLock, mode);
}

void BaseRoomItem::RefreshRoomState(int32 rstate) {
  // Rows without this optional label leave their button alone too, as ShowState is what sets both.
  if (!lbRoomState) return;
  const TeamRoomStatus status{rstate};
  if (MultiplayerType{roomProperty->BattleMode} == MultiplayerType::InstanceRank) {
    switch (status) {
      // Leaves the inner switch only, so a ranked room that is still gathering gets the common
      // text below.
      case TeamRoomStatus::Organizing: break;
      // A ranked fight stays open to helpers, unlike the fights of other modes, which the second
      // switch closes.
      case TeamRoomStatus::Fighting: return ShowState("7BBF71", "uiWaitingHelp", true);
      case TeamRoomStatus::Ending: return ShowState("7BBF71", "uiFighting", false);
      case TeamRoomStatus::Finish: return ShowState("7BBF71", "uiSettlementing", false);
    }
  }
  switch (status) {
    case TeamRoomStatus::Organizing: return ShowState("7AACC6", "uiReading", true);
    case TeamRoomStatus::Finish: return ShowState("7BBF71", "uiSettlementing", false);
    default: return ShowState("7BBF71", "uiFighting", false);
  }
}
void BaseRoomItem::ShowState(const char* color, const char* key, bool canJoin) {
  // Wraps the words in colour tags, as in "[7BBF71]words[-]". If the room can't be joined, the
  // same key becomes the button's caption.
  SetTxt(lbRoomState, std::string("[") + color + "]" + GetUIText(key) + "[-]");
  ShowJoin(canJoin ? nullptr : key);
}

// Where nobody can join, the button says why.
void BaseRoomItem::ShowJoin(const char* obstacle) {
  // Fullness counts only where nothing else stands in the way, so a closed state keeps its own
  // words on the button.
  if (!obstacle && roomProperty->IsFull()) obstacle = "uiRoomFull";
  const Color look = obstacle ? kGrey : Color::white;
  if (auto plate = btnJoinRoom->Get<Widget>()) plate->color = look;
  if (btnJoinRoom->object->ChildCount() == 0) return;
  if (auto caption = btnJoinRoom->object->Child(0)->Get<Label>()) {
    caption->color = look;
    caption->SetText(GetUIText(obstacle ? obstacle : "ui_Join"));
  }
}
