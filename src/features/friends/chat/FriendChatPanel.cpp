/*
 * Runs the chat with one chosen player, and shows advice while nobody is chosen.
 * UpdateSelectPlayer serves both a new choice and the arrival of lines that were awaited, and
 * tells them apart by partner and wasAwaited_. HandleMessage adds single lines later. Both finish
 * with RefreshFriendChatPanel, which judges by the lines now in the list, and then with Read,
 * which confirms what the player has before him. Drafts are kept by role, so changing partners
 * loses no text.
 */
#include "features/friends/chat/FriendChatPanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "net/NetDataMgr.h"
#include "net/records/Chat.h"
#include "net/send/Social.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using enum UISoundID;

static Shared<FriendNetInfo> Friends() { return Store()->FriendInfo(); }

void FriendChatPanel::Fields(FieldList& f) {
  ChatPanel::Fields(f);
  f("lbFightForce", lbFightForce)("gridButton", gridButton)("btnBlackList", btnBlackList)("btnDelete", btnDelete);
  f("btnReback", btnReback)("lbBlackListTip", lbBlackListTip)("lbNoFriendTip", lbNoFriendTip);
}

void FriendChatPanel::Init(Handle<ChatSystemScreen> host) {
  ChatPanel::Init(host);
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Chat_MsgTrap, On<&FriendChatPanel::HandleMessage>(this));
  BindClick(btnBlackList, On<&FriendChatPanel::OnClickBtnBlackList>(this));
  BindClick(btnDelete, On<&FriendChatPanel::OnClickBtnDelete>(this));
  BindClick(btnReback, On<&FriendChatPanel::OnClickBtnReback>(this));
  RefreshFriendChatPanel();
}

static std::string Power(const FriendCacheInfo& info) {
  return GetUIText("DiffMode_BattleLevel", {"[FFEB04]" + std::to_string(info.fightForce) + "[-]"});
}
// What the page tells the player while nobody is chosen.
static std::string Advice() {
  constexpr size_t kNamed = 3;
  auto& applicants = Friends()->FriendApplyList;
  std::string names;
  // With five applicants, three are named, the words for the others follow because 5 > 3, and the
  // plural text is chosen. With one, his name goes into the singular text.
  for (size_t i = 0; i < std::min(kNamed, applicants.size()); i++)
    names += (i ? GetUIText("、") : "") + CommonUtil::Typed(applicants[i]->name);
  if (applicants.size() > kNamed) names += GetUIText("UISocialScreen_AndOthers");
  if (!names.empty())
    return GetUIText(applicants.size() > 1 ? "UISocialScreen_FriendsWait" : "UISocialScreen_FriendWaits", {names});
  // Without applicants it depends on whether there are any friends at all.
  return GetUIText(Friends()->FriendDic.empty() ? "UISocialScreen_NoFriendYet" : "UISocialScreen_WhereFriendsMeet");
}
void FriendChatPanel::RefreshFriendChatPanel() {
  // Without a partner the label keeps its old text; TurnTo hides it.
  if (partner) lbFightForce->SetText(Power(*partner));
  lbNoFriendTip->SetText(partner ? GetUIText("UISocialScreen_Silence") : Advice());
  // The tip needs an empty list, no blacklist tip and no lines under way; otherwise it would speak
  // of silence before the answer is there. So the list and lbBlackListTip have to be set before
  // this runs.
  Show(lbNoFriendTip, messages.Count() == 0 && !lbBlackListTip->ActiveSelf() && !IsAwaited());
}

// What has been said so far is still on its way.
bool FriendChatPanel::IsAwaited() const { return partner && !Store()->friendMessageListDic.contains(partner->roleId); }

// ---- Who it is

void FriendChatPanel::ShowButtons(bool isFriend, bool isBlocked) {
  Show(btnBlackList, isFriend);
  Show(btnDelete, isFriend);
  Show(btnReback, isBlocked);
  // Lays the buttons out again, now that some may have come or gone.
  gridButton->Reposition();
}

void FriendChatPanel::ShowInput(bool canChat) {
  Show(inputField, canChat);
  Show(btnSend, canChat);
  Show(btnPic, canChat);
}

// What he has begun to write stays with whom it is for.
void FriendChatPanel::TurnTo(Shared<FriendCacheInfo> player) {
  // The draft is saved before partner changes, or it would be filed under the wrong role. Turning
  // to the same player again saves his text and puts it straight back.
  if (partner) drafts_[partner->roleId] = inputField->Value();
  partner = player;
  inputField->SetValue(partner ? drafts_.Or(partner->roleId) : "");
  Show(lbFightForce, static_cast<bool>(partner));  // and the column that it heads
}

void FriendChatPanel::UpdateSelectPlayer(Shared<FriendCacheInfo> player, PlayerInfoType type) {
  using enum PlayerInfoType;
  // Say A is chosen before his lines are here: wasAwaited_ becomes true. When they arrive and A is
  // passed again, IsAwaited is false and this is an answer, so draft, buttons and input field stay
  // untouched. A third call with A finds wasAwaited_ false and counts as a new choice.
  const bool isAnswer = partner == player && wasAwaited_ && !IsAwaited();  // he may be writing elsewhere by now
  if (!isAnswer) TurnTo(player);
  // Asked after TurnTo, so that it is about the new partner.
  wasAwaited_ = IsAwaited();
  const bool isBlocked = type == BlackListInfo, canChat = type == FriendInfo || type == RecentChatInfo;
  if (!isAnswer && (isBlocked || canChat)) {
    ShowButtons(type == FriendInfo, isBlocked);
    ShowInput(false);  // so that the field is chosen anew
    ShowInput(canChat);
    Show(lbBlackListTip, isBlocked);
  }
  lbChannelName->SetText(CommonUtil::Typed(player->name));
  // Only friends and recent chats show stored lines. For other types, or while no lines are
  // stored, the list is simply emptied.
  auto* lines = canChat ? Store()->friendMessageListDic.Find(player->roleId) : nullptr;
  InitMessageList(lines ? *lines : std::vector<Shared<ChatMessage>>());
  RefreshFriendChatPanel();
  Read();
}

void FriendChatPanel::ResetFriendChatPanel() {
  // This still saves the draft, so it comes back if the same role is chosen again. The refresh at
  // the end then finds no partner and shows the advice.
  TurnTo(nullptr);
  ShowButtons(false, false);
  ShowInput(false);
  lbChannelName->SetText("");
  Show(lbBlackListTip, false);
  InitMessageList({});
  RefreshFriendChatPanel();
}

// ---- Lines

void FriendChatPanel::HandleMessage(const Message<UIMsg>& message) {
  auto& line = *message.data.As<Shared<ChatMessage>>();
  if (!partner || line->msgType != panelChannel) return;
  // A line belongs here if the partner wrote it or if it is addressed to him, so the player's own
  // lines pass as well.
  if (line->fromRoleId != partner->roleId && line->toRoleId != partner->roleId) return;
  UpdateNewMessage(line);
  RefreshFriendChatPanel();
  Read();
}

// What stands before the player is no news.
void FriendChatPanel::Read() {
  auto info = partner ? Friends()->FriendDic.Or(partner->roleId) : nullptr;
  // Nothing is confirmed while the panel is hidden or the lines are still awaited. OnEnable and
  // UpdateSelectPlayer call again later, and the count waits until then.
  if (!info || info->unreadMsgCount == 0 || IsAwaited() || !object->ActiveInHierarchy()) return;
  // With the count at zero, further calls return early, so one batch of unread lines is confirmed
  // once.
  info->unreadMsgCount = 0;
  CClientSendMessage::SendChatOfflintMsgConfirm(info->roleId);
}

void FriendChatPanel::OnClickBtnSend(Handle<SceneObject>) {
  if (!partner) return Refuse("UISocialScreen_NoFriendSelect");
  // A recent chat offers the input field even if its partner is no friend, so friendship is tested
  // here. TakeInput comes last, once nothing can refuse the line any more.
  if (!Friends()->IsInFriendDic(partner->roleId)) return Refuse("UISocialScreen_NotMyFriend");
  if (!CheckInvalidation()) return;
  CClientSendMessage::SendChatFriendSendMsgReq(partner->roleId, TakeInput(), Store()->RoleBaseInfo->name(),
                                               partner->name);
}

// ---- What can be done about him

static void Ask(const char* title, const char* text, uint64 role, const std::string& name, void (*send)(uint64)) {
  // Role and send function are copied, because the answer may come after Ask has returned and
  // another partner has been chosen. It still concerns the player named in the question.
  auto yes = [send, role] {
    SoundManager::PlayUISound(BtnNormalClick);
    send(role);
  };
  SoundManager::PlayUISound(BtnNormalClick);
  GameUIRoots::ShowDialogEx(GetUIText(title), GetUIText(text, {CommonUtil::Typed(name)}), PopDlgStyle::PS_YESNO, yes);
}

void FriendChatPanel::AskToBlock(uint64 role, const std::string& name) {
  // The limit is tested before the question. With a maximum of 50, say, 49 blocked players still
  // allow it; at 50 a notice with a single button appears instead.
  if (static_cast<int32>(Friends()->FriendBlackList.size()) < Friends()->BlackListMaxCount())
    return Ask("UIPopTips_AddBlacklistTitle", "UIPopTips_SureAddBlacklist", role, name,
               &CClientSendMessage::SendFriendBlackListAddReq);
  SoundManager::PlayUISound(NoClick);
  GameUIRoots::ShowDialogExWithLanguage("UIPopTips_BlacklistLimitTitle", "UIPopTips_BlacklistReachedLimit",
                                        PopDlgStyle::PS_YES, nullptr);
}
void FriendChatPanel::AskToRemove(uint64 role, const std::string& name) {
  Ask("UIPopTips_DeleteFriendTitle", "UIPopTips_SureDeleteFriend", role, name,
      &CClientSendMessage::SendFriendDeleteReq);
}
// This and the next two need a partner. ResetFriendChatPanel hides their buttons when it lets him
// go.
void FriendChatPanel::OnClickBtnBlackList() { AskToBlock(partner->roleId, partner->name); }
void FriendChatPanel::OnClickBtnDelete() { AskToRemove(partner->roleId, partner->name); }
void FriendChatPanel::OnClickBtnReback() {
  SoundManager::PlayUISound(BtnNormalClick);
  // Taking someone off the blacklist is sent at once, without a question.
  CClientSendMessage::SendFriendBlackListRemove(partner->roleId);
}
