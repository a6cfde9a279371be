#include "features/rooms/lobby/BaseRoomItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/common/Language.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "features/session/MultiplayManager.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

static constexpr Color kGrey{0.5f, 0.5f, 0.5f, 1};

void BaseRoomItem::Fields(FieldList& f) {
  f("goLock", goLock)("lbRoomName", lbRoomName)("lbRoomerNum", lbRoomerNum)("btnJoinRoom", btnJoinRoom);
  f("lbRoomState", lbRoomState, Optional);
}

float BaseRoomItem::ItemHeight() const { return Get<BoxCollider>()->size.y; }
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
void BaseRoomItem::Init(Shared<CustomRoomProperty> room, Handle<Panel> scrollView) {
  scrollViewWindow = scrollView;
  Init(room);
  BindeClick();
}
void BaseRoomItem::BindeClick() { BindClick(btnJoinRoom, On<&BaseRoomItem::OnClickJoinRoom>(this)); }

void BaseRoomItem::OnClickJoinRoom(Handle<SceneObject> go) {
  if (roomProperty->IsFull()) return Tip("PushTipNumberFull");
  if (roomProperty->RoomPasswordLock.empty()) return ClientJoinRoom(go);
  GameUIRoots::Get<LobbyScreen>()->OpenPasswordPanel(roomProperty, On<&BaseRoomItem::ClientJoinRoom>(this));
}
void BaseRoomItem::ClientJoinRoom(Handle<SceneObject>) {
  MultiplayManager::Instance()->StartClientConnect(roomProperty, true);
}

void BaseRoomItem::RefreshRoomState(int32 rstate) {
  if (!lbRoomState) return;
  switch (TeamRoomStatus{rstate}) {
    case TeamRoomStatus::Organizing: return ShowState("7AACC6", "uiReading", true);
    case TeamRoomStatus::Fighting: return ShowState("7BBF71", "uiFighting", false);
    default: return;
  }
}
void BaseRoomItem::ShowState(const char* color, const char* key, bool canJoin) {
  SetTxt(lbRoomState, std::string("[") + color + "]" + CommonUtil::GetUIText(key) + "[-]");
  const Color look = canJoin ? Color::white : kGrey;
  if (auto plate = btnJoinRoom->Get<Widget>()) plate->color = look;
  if (btnJoinRoom->object->ChildCount() == 0) return;
  if (auto caption = btnJoinRoom->object->Child(0)->Get<Label>()) caption->color = look;
}
