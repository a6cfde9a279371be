/*
 * Shows a menu beside a member's card and carries out what is chosen there. Open notes both the
 * card and the role sitting at it, because the card stays while its occupant may change; Update
 * compares the two and closes the menu once they differ. The entries hide the menu and then act on
 * the noted role or card. Removal parts in two: robots go to a callback, players are disconnected
 * through the relay.
 */
#include "features/rooms/RoomMemberMenu.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "cs/cs_role.pb.h"
#include "data/Language.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Grid.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widgets.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/FriendNetInfo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/RoomerInfoItem.h"
#include "features/session/NetworkUserData.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Social.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void RoomMemberMenu::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("spPlayerInfoBG", spPlayerInfoBG)("entries", entries)("uiMask", uiMask)("lbPlayerName", lbPlayerName);
  f("lbCheckPlayerInfo", lbCheckPlayerInfo)("lbAddFriend", lbAddFriend)("lbRemoveRoomer", lbRemoveRoomer);
}

void RoomMemberMenu::Init() {
  BindClick(uiMask, On<&RoomMemberMenu::OnClickClose>(this));
  BindClick(lbCheckPlayerInfo, On<&RoomMemberMenu::OnClickCheckPlayerInfo>(this));
  BindClick(lbAddFriend, On<&RoomMemberMenu::OnClickAddFriend>(this));
  BindClick(lbRemoveRoomer, On<&RoomMemberMenu::OnClickRemoveRoomer>(this));
  Show(object, false);
}

// 0 means that nobody sits there, whether the card is missing or merely empty. Open and Update
// rely on it.
static uint64 RoleOf(Handle<RoomerInfoItem> card) {
  if (!card) return 0;
  if (card->IsAI()) return static_cast<uint64>(card->AIRoleInfo()->roleinfo().id());
  return card->UserData() ? card->UserData()->UID : 0;
}
// Checks nothing itself: call it only after RoleOf has given something other than 0, which proves
// that there is a robot or a user.
static std::string NameOf(Handle<RoomerInfoItem> card) {
  return CommonUtil::Typed(card->IsAI() ? card->AIRoleInfo()->roleinfo().name() : card->UserData()->UserName);
}

void RoomMemberMenu::Open(Handle<SceneObject> infoArea) {
  selectRoomerInfoItem = infoArea->GetAbove<RoomerInfoItem>();
  const uint64 role = role_ = RoleOf(selectRoomerInfoItem);
  if (role == 0 || role == Store()->roleId) return;
  Click();
  selectRoomerInfoItem->ShowSelectState(true);
  Show(object, true);
  spPlayerInfoBG->object->SetPosition(infoArea->Position());
  lbPlayerName->SetText(NameOf(selectRoomerInfoItem));

  const bool isFriend = Store()->FriendInfo()->IsInFriendDic(role);
  const Color look = isFriend ? Color{85 / 255.0f, 85 / 255.0f, 85 / 255.0f, 1} : Color::white;
  lbAddFriend->SetText(GetUIText(isFriend ? "uiBeFriend" : "uiAddFriend"));
  lbAddFriend->color = look;
  if (lbAddFriend->object->ChildCount() > 0)
    if (auto icon = lbAddFriend->object->Child(0)->Get<Sprite>()) icon->color = look;
  // Without its collider the entry takes no click, so a friend can't be asked again. It is set
  // both ways because the same menu serves the next card.
  if (auto collider = lbAddFriend->Get<BoxCollider>()) collider->SetEnabled(!isFriend);

  const bool isHost = GameNetPortal::Instance()->NetManager()->IsHost();
  Show(lbRemoveRoomer, isHost);
  spPlayerInfoBG->SetHeight(isHost ? hostHeight : guestHeight);
  // On a display 720 high, a menu of 340 gets 340 - 360 = -20 as its lowest top edge, which puts
  // its bottom at -360, the display's edge. A card at -300 would give -300 + 170 = -130, and is
  // raised to -20.
  const float height = static_cast<float>(spPlayerInfoBG->Height()), lowest = height - UIRoot::DisplaySize().y / 2;
  // A reference into the sprite's position: SetPosition and SetHeight must have run before, and
  // assigning to it moves the menu.
  float& top = spPlayerInfoBG->object->localPosition.y;
  top = std::max(top + height / 2, lowest);  // its middle is there, as far as the display reaches
  entries->object->localPosition.y = -height / 2;
  entries->Reposition();
}

void RoomMemberMenu::Update() {
  if (RoleOf(selectRoomerInfoItem) != role_) Close();
}
void RoomMemberMenu::Close() {
  // The card may have vanished while the menu was open.
  if (selectRoomerInfoItem) selectRoomerInfoItem->ShowSelectState(false);
  Show(object, false);
}
void RoomMemberMenu::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Close();
}

void RoomMemberMenu::OnClickCheckPlayerInfo() {
  Click();
  // Closing only hides the menu; role_ keeps its value for the profile.
  Close();
  RoleInfoScreen::ShowOtherRoleInfo(role_, hidden, nullptr, false);
}

void RoomMemberMenu::OnClickAddFriend() {
  Close();
  auto friends = Store()->FriendInfo();
  // A full list refuses too: with 50 friends of 50 no request goes out.
  if (static_cast<int32>(friends->FriendDic.size()) >= friends->FriendMaxCount()) {
    SoundManager::PlayUISound(UISoundID::NoClick);
    return GameUIRoots::ShowDialogExWithLanguage("uiFriendLimitTitle", "uiFriendLimitWithClearTips",
                                                 PopDlgStyle::PS_YES, nullptr);
  }
  Click();
  Tip("uiSendFriendRequest", {lbPlayerName->Text()});
  CClientSendMessage::SendFriendApplyAllReq({role_});
}

void RoomMemberMenu::OnClickRemoveRoomer() {
  auto card = selectRoomerInfoItem;
  // Somebody else may have sat down since the last Update, and he would be sent away instead.
  // Equality with a role other than 0 also proves that the card exists.
  if (RoleOf(card) != role_) return Close();
  Click();
  Close();
  if (card->IsAI())
    onRemoveRobot(card);
  else if (card->UserData())
    Remove(card->UserData());
}

// The relay takes his objects away with him.
static void Disconnect(uint64 client) { GameNetPortal::Instance()->NetManager()->DisconnectClient(client); }
void RoomMemberMenu::Remove(Handle<NetworkUserData> member) {
  constexpr float kUntilHeKnows = 0.5f;  // s
  // The reason is set first and the connection cut only after the delay, or he would be gone
  // before learning why.
  member->DisconnectType.Set(Leaving::SentAway);
  // The client's id is read now and copied, so the delayed call needn't reach for the member.
  member->Invoke([client = member->OwnerClientId()] { Disconnect(client); }, kUntilHeKnows);
}
