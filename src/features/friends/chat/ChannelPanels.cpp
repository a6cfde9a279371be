/*
 * Gives the world, guild and camp chats their names, their stored lines and their rules for
 * opening and sending. Each Init runs the shared one first and then fills the list from the store;
 * each send asks CheckInvalidation before TakeInput, which empties the field. The world adds a
 * wait and a price, while guild and camp turn away players who belong to none.
 */
#include "features/friends/chat/ChannelPanels.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "core/common/Parsing.h"
#include "core/common/Typed.h"
#include "core/ex/Parse.h"
#include "cs/cs_chat.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_camp_info.pb.h"
#include "engine/ui/Widgets.h"
#include "features/friends/SocialScreen.h"
#include "features/friends/chat/ChatSystemScreen.h"
#include "features/guild/GuildData.h"
#include "net/NetDataMgr.h"
#include "net/send/Social.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"

class GuildScreen;
using enum UISoundID;

// ---- The world

void WorldChatPanel::Init(Handle<ChatSystemScreen> host) {
  ChatPanel::Init(host);
  lbChannelName->SetText(GetUIText("UISocialScreen_ChannelWorld"));
  InitMessageList(Store()->worldMessageList);
}

void WorldChatPanel::OnClickBtnSend(Handle<SceneObject>) {
  if (!CheckInvalidation()) return;
  auto data = DataManager::Instance();
  auto store = Store();
  // The settings are read on the first send only. A price without a second number leaves count_ at
  // 0, and the bag is not checked.
  if (coolDown < 0) {
    coolDown = Ex::ParseInt(data->GetGlobalValue(GlobalType::WorldChatCoolDown, "10"));
    auto price = CommonUtil::ParseToArray<int32>(data->GetGlobalValue(GlobalType::WorldChatConsume, "1001,0"), ',');
    if (price.size() > 1) price_ = price[0], count_ = price[1];
  }
  // In seconds. With a wait of 10 and a last line at 100, left is 6 at 104 and the line is
  // refused; if the clock stands at 50, left is 60, more than a full wait, and the line passes.
  const int64 now = TimeUtil::GetDateTime() / 1000, left = store->lastSendTime + coolDown - now;
  if (left > 0 && left <= coolDown) return Refuse("PushTipSendAgain", {std::to_string(left)});
  if (count_ > 0 && store->GetRoleBagItemNumByDataId(price_) < count_) return Refuse("UIPopTips_NotEnoughTitle");
  // Noted before the request goes out, and in the store, so the wait does not hang on this panel.
  store->lastSendTime = now;
  CClientSendMessage::SendChatWorldMsgSendReq(TakeInput(), 0);
}

// ---- The guild

void GuildChatPanel::Init(Handle<ChatSystemScreen> host) {
  ChatPanel::Init(host);
  ShowName();
  InitMessageList(Store()->guildMessageList);
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Guild_Exit, On<&GuildChatPanel::Leave>(this));
}

// What its members say is no longer for him.
void GuildChatPanel::Leave() {
  InitMessageList({});
  if (mControl->currentPanel.Get() != this) return;
  // Makes the world current without a sound; only then can RestoreToggles light the right button.
  mControl->GetChatPanelByChannelType(Proto::CS::CT_WorldChannel)->OnClickBtnChannel(nullptr);
  RestoreToggles();
}

void GuildChatPanel::ShowName() { lbChannelName->SetText(CommonUtil::Typed(Store()->GuildNetInfo()->guildName)); }

void GuildChatPanel::OnClickBtnChannel(Handle<SceneObject> go) {
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::GuildSystem)) {
    Refuse("PushTipOpenGuildSystem");
    return RestoreToggles();
  }
  ShowName();  // he may have been taken in since
  if (Store()->GuildNetInfo()->BeInGuild()) return ChatPanel::OnClickBtnChannel(go);
  SoundManager::PlayUISound(NoClick);
  // Holds no pointer to the panel, since it closes the screen the panel belongs to.
  auto join = [] {
    SoundManager::PlayUISound(BtnNormalClick);
    ComeBackTo<SocialScreen>();
    if (auto social = GameUIRoots::Get<SocialScreen>()) social->OnClickBtnClose(nullptr);
    GameUIRoots::Open<GuildScreen>();
  };
  auto stay = [this] {
    SoundManager::PlayUISound(BtnBack);
    RestoreToggles();
  };
  GameUIRoots::ShowDialogExWithLanguage("UIPopTips_JoinGuildTitle", "UIPopTips_NeedJoinGuild", PopDlgStyle::PS_YESNO,
                                        join, Action<>(this, stay));
}

void GuildChatPanel::OnClickBtnSend(Handle<SceneObject>) {
  if (CheckInvalidation()) CClientSendMessage::SendChatGuildMsgSendReq(TakeInput(), 0);
}

// ---- The camp

void CampChatPanel::Init(Handle<ChatSystemScreen> host) {
  ChatPanel::Init(host);
  ShowName();
  InitMessageList(Store()->campMessageList);
}
void CampChatPanel::ShowName() {
  auto camp = DataManager::Instance()->GetCampInfoByCamp(Store()->MyCamp());
  lbChannelName->SetText(GetUIText(camp ? camp->camp_name() : "CampNameNone"));
}
void CampChatPanel::OnClickBtnChannel(Handle<SceneObject> go) {
  ShowName();
  // Camp 0 counts as none, and the channel that was open stays so.
  if (Store()->MyCamp() != 0) return ChatPanel::OnClickBtnChannel(go);
  Refuse("EcChatNoCamp");
}
void CampChatPanel::OnClickBtnSend(Handle<SceneObject>) {
  if (CheckInvalidation()) CClientSendMessage::SendChatCampMsgSendReq(TakeInput(), 0);
}
