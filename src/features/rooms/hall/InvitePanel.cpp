/*
 * Looks for players by the text entered and lists them as rows cloned from a template. Request and
 * answer are apart: OnClickSerach sends the one, and a Friend_Search message brings the other to
 * OnFriendSearch. The panel listens from Show to Hide, so the two belong in pairs.
 */
#include "features/rooms/hall/InvitePanel.h"

#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "net/send/Social.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<UIMsg>;

void InvitePanel::Fields(FieldList& f) {
  f("uiMask", uiMask)("iptSerach", iptSerach)("btnSerach", btnSerach)("grid", grid)("itemTemplate", itemTemplate);
}

void InvitePanel::Show() {
  ::Show(object, true);
  ::Show(itemTemplate, false);
  // Clears the rows left from the last time the panel was open.
  TransformExtension::DestroyAllChild(grid->object);
  iptSerach->defaultText = GetUIText("请输入ID、名称...");
  iptSerach->SetValue("");
  iptSerach->UpdateLabel();
  BindClick(uiMask, On<&InvitePanel::Hide>(this));
  BindClick(btnSerach, On<&InvitePanel::OnClickSerach>(this));
  Bus::AddListener(UIMsg::Friend_Search, On<&InvitePanel::OnFriendSearch>(this));
  index = 0;
}
void InvitePanel::Hide() {
  ::Show(object, false);
  Bus::RemoveListener(UIMsg::Friend_Search, On<&InvitePanel::OnFriendSearch>(this));
}

void InvitePanel::OnClickSerach() {
  if (iptSerach->Value().empty()) return Refuse("PushTipInputIdOrName");
  // Restarts the count, so that the stripes of each new search begin alike.
  index = 0;
  Click();
  CClientSendMessage::SendFriendSearchReq(iptSerach->Value());
}
void InvitePanel::OnFriendSearch(const Message<UIMsg>& message) {
  TransformExtension::DestroyAllChild(grid->object);
  auto found = message.data.As<FriendCacheInfos>();
  // The old rows are gone by now, so an answer without a list leaves the grid empty.
  if (!found) return;
  for (auto& player : *found) AddChild(grid->object, itemTemplate)->InitInvitePlayerInfo(player, index++);
  grid->Reposition();
}
