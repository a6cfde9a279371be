/*
 * Takes the player from the create button to a new room and builds the pickers and limit fields of
 * the form. The name passes a test for bad words, then a local one for forbidden characters, and
 * is then compared with the rooms in the lobby before StartGame is called. The steps are joined by
 * callbacks, and isLobbyAsked_ tells whether an answer of the lobby is still wanted. Pickers are
 * filled by Fill, while CenterAfterLayout hangs their centring on the grid's layout. Limits are
 * clones of one template, whose texts CreateRoomRuleItem turns into numbers and back.
 */
#include "features/rooms/create/CreateRoomInfo.h"

#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/physics/Collider.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/create/CreateRoomInfoControl.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/skills/fashion/FashionScreen.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Rooms.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/widgets/CountField.h"

// Starting and ending the wait must use the same tag, or the wait would outlast the answer.
static constexpr const char* kWait = "RelayCreateRoom";

Handle<CreateRoomInfoControl> CreateRoomInfo::Control() const { return screen->control; }
std::string CreateRoomInfo::RoomName() const { return Control()->roomName->Value(); }
std::string CreateRoomInfo::Password() const { return Control()->password->Value(); }

// ---- From the button to the room

void CreateRoomInfo::CloseBtn(Handle<SceneObject>) { screen->GoBack(); }

void CreateRoomInfo::StartBtnClick(Handle<SceneObject> obj) {
  if (GameUIRoots::Get<FashionScreen>()) TittleBar::InvokebtnClose();
  Click();
  // An empty name needs no word test: OnRooms compares the default name made from the player's own
  // instead.
  if (RoomName().empty()) return OnClickCreateRoom(obj);
  CClientSendMessage::BadwordsTestReq(RoomName(), {this, [this](bool isFit) {
                                                     if (isFit) return OnClickCreateRoom(nullptr);
                                                     Tip("PushTipRoomNameHaveLimitWords");
                                                     ScreenKeys::WriteIn(Control()->roomName->object);
                                                   }});
}

bool CreateRoomInfo::CheckCreateLegitimacy() {
  // The password is looked at only when the name has passed, so one tip appears at a time.
  return IsFitForInvitations(*Control()->roomName) && IsFitForInvitations(*Control()->password);
}
bool CreateRoomInfo::IsFitForInvitations(const InputField& field) {
  const char* characters = "\" '[{]}|:,;\\";  // some separate the parts of invitations
  // The text found is both verdict and message: empty means the field is fine, otherwise it is
  // shown as the tip.
  const std::string whyNot = CommonUtil::FindForbidden(field.Value(), characters);
  if (whyNot.empty()) return true;
  UISuspendTextMgr::PushCommonTipText(whyNot);
  ScreenKeys::WriteIn(field.object);
  return false;
}

void CreateRoomInfo::OnClickCreateRoom(Handle<SceneObject>) {
  if (!CheckCreateLegitimacy()) return;
  // Set before the lobby is asked, so that an answer is accepted however soon it comes.
  isLobbyAsked_ = true;
  UINetWaitting::WaitForSeconds(kWait, 15, On<&CreateRoomInfo::OnNoRooms>(this), true);
  GameNetPortal::Instance()->StartLobbyRelayTransport(AppGlobal::AccName, On<&CreateRoomInfo::OnRooms>(this));
}
void CreateRoomInfo::OnRooms(const Map<std::string, RelayRoom>& rooms) {
  // Taking the flag back lets only the first list count. Later changes, or a list that comes after
  // OnNoRooms, would otherwise start a game again or unasked.
  if (!std::exchange(isLobbyAsked_, false)) return;  // the lobby tells every change
  UINetWaitting::RemoveByTag(kWait);
  const std::string own = GetUIText("PvpDefltRoomName", {Store()->RoleBaseInfo->name()});  // by itself
  auto* same = rooms.Find(RoomName().empty() ? own : RoomName());
  if (!same || same->host == Store()->roleId) return StartGame();  // his own is left over from a lost line
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "UIPopTips_CreateRoomError", PopDlgStyle::PS_YES, nullptr);
  // The name belongs to another host's room, so the lobby connection is given up; the next try
  // opens it anew through OnClickCreateRoom.
  GameNetPortal::Instance()->StopConnection(true);
  ScreenKeys::WriteIn(Control()->roomName->object);
}
void CreateRoomInfo::OnNoRooms() {
  isLobbyAsked_ = false;
  GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiOvertimeText", PopDlgStyle::PS_YES, nullptr);
}

// ---- Pickers

void CreateRoomInfo::Fill(Items& items, Handle<Grid> grid, Handle<CreateRoomDiffItem> prefab, const Offers& offers) {
  // Items are made once and then used again, so the list never shrinks. With 5 items and 3 offers
  // the first three are rewritten and the last two hidden; with 6 offers one more is cloned.
  Show(prefab, false);
  for (size_t i = 0; i < offers.size(); i++) {
    if (i == items.size()) {
      auto item = AddChild(grid->object, prefab);
      Show(item->lockObj, false);
      // This answers a click only while the item's collider is on, which CenterAfterLayout
      // arranges for a fixed choice.
      BindClick(item, {item, [] { Refuse("uiRoomNoChoice"); }});
      items.push_back(item);
    }
    Show(items[i], true);
    items[i]->num = offers[i].first;
    items[i]->txt->SetText(offers[i].second);
  }
  for (size_t i = offers.size(); i < items.size(); i++) Show(items[i], false);
  grid->SetEnabled(true);
}

void CreateRoomInfo::CenterAfterLayout(Handle<CenterOnChild> picker, float seconds,
                                       std::function<Handle<CreateRoomDiffItem>()> chosen, bool isFixed) {
  auto center = [=] {
    // The choice is asked for when the timer fires, not when the handler is added, so it is the
    // one valid by then.
    auto item = chosen();
    if (!item) return;
    Show(item->lockObj, isFixed);
    item->Get<BoxCollider>()->SetEnabled(isFixed);  // a click on the lock says why
    picker->CenterOn(item->object);
  };
  // Items have their places only after the layout, so centring waits for it and for the given
  // seconds more. Each call adds another handler; once for a picker is enough.
  picker->Get<Grid>()->onReposition.Add(Action<>(this, [=, this] {
    TimerBehaviour::After(seconds, Action<>(this, center), true, "picker " + picker->object->name);
  }));
}

// Switches the collider of the drag area only; the lock on the chosen item is handled by
// CenterAfterLayout.
void CreateRoomInfo::SetChoice(Handle<Widget> dragArea, bool isFree) {
  dragArea->Get<BoxCollider>()->SetEnabled(isFree);
}

// The content stands in the middle, the window around it.
void CreateRoomInfo::PlacePicker(Handle<ScrollView> picker, Handle<Widget> dragArea, float x, float dragX, float width,
                                 int32 dragWidth) {
  constexpr float kBelow = 117, kBehind = 250;
  picker->object->localPosition = {x, -kBelow, kBehind};
  auto panel = picker->GetPanel();
  panel->clipRegion.z = width;
  // Raises the window by as much as the picker was lowered: -117 + 117 = 0, the height at which
  // the drag area lies too.
  panel->clipOffset = {0, kBelow};
  dragArea->object->localPosition = {dragX, 0, kBehind};
  dragArea->SetWidth(dragWidth);
}

// In the middle; beside the badge of the difficulty mode a little further to the right.
void CreateRoomInfo::PlaceGrids() {
  constexpr float kTop = 116, kFront = -250.625f;
  const bool hasModes = DataManager::Instance()->IsFunctionOpen(FunctionType::ChangeHardMode);
  Control()->SelectGridSv->object->localPosition = {hasModes ? 75 : 67.5f, kTop, kFront};
  Control()->SelectBoxGridSv->object->localPosition = {hasModes ? 56 : 65.5f, kTop, kFront};
}

// ---- Limits

Handle<CreateRoomRuleItem> CreateRoomInfo::AddRule(const char* title, size_t place) {
  auto prefab = Control()->goLimitTemp;
  auto rule = AddChild(Control()->tableLimit->object, prefab);
  rule->object->localPosition = prefab->object->localPosition;
  // The place among the siblings sets the order of the rules in the table, whatever the order of
  // the calls.
  rule->object->SetSiblingIndex(place);
  rule->lbRuleTitle->SetText(GetUIText(title));
  for (auto& input : {rule->inputMin, rule->inputMax})
    input->onChange.Add(Action<>(rule, [=] { KeepCount(*input, std::numeric_limits<int32>::max()); }));
  Show(prefab, false);
  return rule;
}

int32 CreateRoomRuleItem::Min() const { return Ex::ParseInt(inputMin->Value()); }
int32 CreateRoomRuleItem::Max() const { return Ex::ParseInt(inputMax->Value()); }
// A 0 is written as an empty field: Set(0, 50) leaves the minimum blank and shows 50 as the
// maximum.
void CreateRoomRuleItem::Set(int32 min, int32 max) {
  inputMin->SetValue(min == 0 ? "" : std::to_string(min));
  inputMax->SetValue(max == 0 ? "" : std::to_string(max));
}
// Hides the field together with its background and the sign between the two. The text isn't
// cleared, so Max still reads it while it is hidden.
void CreateRoomRuleItem::ShowMaxLimitRule(bool isShow) {
  Show(inputMax, isShow);
  Show(object->Find("bgMax"), isShow);
  Show(object->Find("lb~"), isShow);
}
