/*
 * Fills one row of a chat and keeps its portrait up to date. The Init that takes a message stores
 * it, hands its values to the longer Init, then listens for head icon news and draws the portrait
 * through UpdateHead, which reads the stored message. The longer Init can also stand alone: it
 * lays out text, collider, camp and time without touching chatMessage.
 */
#include "features/friends/chat/ConverseItem.h"

#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/TransformExtension.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "data/GameWords.h"
#include "data/Language.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Widgets.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/friends/SocialScreen.h"
#include "features/friends/chat/MessageList.h"
#include "features/rooms/InviteConverseInfo.h"
#include "net/NetDataMgr.h"
#include "net/records/Chat.h"
#include "net/records/ServerTimeRes.h"
#include "ui/SmallWords.h"

void ConverseItem::Fields(FieldList& f) {
  f("HeadIcon", HeadIcon)("HeadframeIcon", HeadframeIcon)("LvFrameIcon", LvFrameIcon);
  f("PlayerName", PlayerName, Optional)("ChatContext", ChatContext);
  f("ChatContextCollider", ChatContextCollider, Optional)("lbSendTime", lbSendTime, Optional);
  f("lbLevel", lbLevel, Optional)("spCamp", spCamp, Optional)("spTitle", spTitle)("lbTitle", lbTitle);
  f("Clickable", Clickable, Optional)("ChatMaxWidth", ChatMaxWidth, Optional);
}

void ConverseItem::Init(Shared<ChatMessage> message) {
  using CommonUtil::Typed;
  chatMessage = message;
  const std::string name = Typed(message->fromName) + "(" + std::to_string(message->fromRoleId) + ")";
  const bool isInvitation = message->contextType == kInvitation;
  const int32 level = message->fromLevel;
  // An invitation's content goes on as it came, for SetConverseContext to take; other text passes
  // through GameWords first. A level below 1 leaves the level label empty.
  Init(message->fromRoleId, name, isInvitation ? message->content : GameWords(message->content, "Friend_FirstTalk"),
       level < 1 ? "" : NetDataMgr::GetLevelShow(level, message->fromTopLevel), message->fromCamp,
       message->ifShowSendTime, message->sendTime, message->contextType);
  // Comes after the longer Init, which sets the roleId that UpdateHead works with.
  MessageDispatcher<UIMsg>::AddListener(UIMsg::HeadIcon_UpdateNetPlayerInfo, On<&ConverseItem::OnHeadIconInfo>(this));
  UpdateHead(true);
}

void ConverseItem::UpdateHead(bool isSendReq) {
  // Only the portrait gets the flag: true for the first drawing, false when OnHeadIconInfo
  // redraws, so that news which has arrived does not ask for itself again.
  HeadIconInfo::SetNetPlayerHeadshot(roleId, HeadIcon, chatMessage->fromJob, chatMessage->fromSkillType, isSendReq);
  HeadIconInfo::SetNetPlayerHeadframeWithLv(roleId, HeadframeIcon, LvFrameIcon, false);
  HeadIconInfo::SetNetPlayerTitle(roleId, lbTitle, spTitle, false);
  if (!PlayerName) return;
  const float name = PlayerName->object->localPosition.x;  // the title stands behind it, away from the portrait
  // With the name at x = -100, 60 wide, and a title 40 wide, the way is 60 + 10 + 20 = 90 and the
  // title stands at -10. A name at 100 mirrors this and gives 10.
  const float way = PlayerName->PrintedSize().x + 10 + lbTitle->PrintedSize().x / 2;
  TransformExtension::SetLocalX(spTitle->object->Parent(), name < 0 ? name + way : name - way);
}

void ConverseItem::Init(uint64 role, const std::string& name, const std::string& context, const std::string& level,
                        int32 camp, bool showTime, const std::string& sendTime, int32 messageType) {
  roleId = role;
  SetTxt(lbLevel, level);
  SetTxt(PlayerName, name);
  // The text is set inside FitBubble, which has to measure it between two changes of the label.
  FitBubble(ChatContext, ChatMaxWidth, originalAlignment, [&] { SetMessgByType(context, messageType, sendTime); });
  // Must follow FitBubble, since it copies the rectangle that the finished text takes up.
  SetChatColliderSize();
  if (spCamp) PlayerInfoItem::LoadCampIcon(camp, spCamp, 1);
  if (lbSendTime && showTime) lbSendTime->SetText(TimeHere(sendTime));
  Show(lbSendTime, showTime);
  HeadIcon->object->GetOrAdd<BoxCollider>()->size = {static_cast<float>(HeadIcon->Width()),
                                                     static_cast<float>(HeadIcon->Height()), 0};
  if (Clickable) BindClick(HeadIcon, On<&ConverseItem::OnClickBtnSelect>(this));
}

void ConverseItem::SetMessgByType(const std::string& context, int32 messageType, const std::string& sendTime) {
  if (messageType == kInvitation) {
    // The member keeps the special content alive after this call; the next invitation in the row
    // replaces it.
    info = Shared<ConverseInfo>(MakeShared<InviteConverseInfo>(this, sendTime));
    return info->SetConverseContext(context);
  }
  ChatContext->SetText(context);
  // A collider that is off also makes SetChatColliderSize return at once.
  if (ChatContextCollider) ChatContextCollider->SetEnabled(false);
}

void ConverseItem::SetChatColliderSize() {
  if (!ChatContextCollider || !ChatContextCollider->Enabled()) return;
  const Rect text = ChatContext->LocalRect();
  ChatContextCollider->center = {text.Center().x, text.Center().y, 0};
  ChatContextCollider->size = {text.width, text.height, 0};
}

void ConverseItem::OnClickBtnSelect() {
  Click();
  SocialScreen::ShowProfile(roleId);
}
