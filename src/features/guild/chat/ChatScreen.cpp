/*
 * Runs the chat window: it binds the buttons, passes the chosen channel to the ChatView, shows who
 * the private chat is with, and moves the panel in and out. Channel buttons lead to
 * OnMessageChannelSelectChanged, which finds the channel by the name of the clicked object. The
 * private partner is kept by ChatManager, so UpdateRoleSearchInfo reads it anew each time and can
 * be called from there when a search has been answered. Closing goes through a routine, so that
 * the tweens can finish before OnClose.
 */
#include "features/guild/chat/ChatScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/QevPlayerPrefs.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/city/MainCityScreen.h"
#include "features/guild/chat/ChatManager.h"
#include "features/guild/chat/ChatScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "net/send/Roles.h"
#include "net/send/SoulCores.h"
#include "net/send/Unsent.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using enum UISoundID;
using Clicked = Action<Handle<SceneObject>>;

void ChatScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // Toggles are in the order of ChannelType; the first, for All, gets no click handler.
  for (size_t i = 1; i < control->btnToggle.size(); i++)
    BindClick(control->btnToggle[i], On<&ChatScreen::OnMessageChannelSelectChanged>(this));
  BindClick(control->btnClose, On<&ChatScreen::OnCloseBtnClick>(this));
  BindClick(control->btnRoleSearch, On<&ChatScreen::OnRoleSearchBtnClick>(this));
  BindTestButtons();
}

// ---- Channels

void ChatScreen::OnMessageChannelSelectChanged(Handle<SceneObject> toggle) {
  struct Channel {
    const char *toggle, *title;
  };
  // Must keep the order of ChannelType, because the place found is cast to a channel: "BtnUnion"
  // stands at 2, which is Union. Object names in the prefab have to match these strings, or the
  // click is ignored.
  static constexpr Channel channels[] = {{"BtnTotal", "综合频道"}, {"BtnWorld", "世界频道"},
                                         {"BtnUnion", "公会频道"}, {"BtnPrivate", "私聊频道"},
                                         {"BtnTeam", "组队频道"},  {"BtnTeamSys", "组队频道"}};
  auto found = std::ranges::find(channels, toggle->name, &Channel::toggle);
  if (found == std::end(channels)) return;
  const auto channel = static_cast<ChannelType>(found - channels);
  control->chatView->UpdateChannel(channel);
  control->lbTitle->SetText(GetUIText(found->title));
  ::Show(control->objRoleSearch, channel == ChannelType::Private);
  if (channel == ChannelType::Private) UpdateRoleSearchInfo();
}

void ChatScreen::UpdateRoleSearchInfo() {
  auto chat = ChatManager::Instance();
  control->lbPrivateTip->SetText(chat->lPrivateRoleID
                                     ? GetUIText("UIChatChatWith", {CommonUtil::Typed(chat->sPrivateRoleName)})
                                     : GetUIText("UIChatNoPrivateChatTarget"));
}
void ChatScreen::ChangeChannelToPrivate() {
  constexpr size_t kPrivate = static_cast<size_t>(ChannelType::Private);
  // Setting a toggle isn't a click, so the handler bound to clicks is called by hand below to
  // change the view and the title.
  for (size_t i = 1; i < control->btnToggle.size(); i++) control->btnToggle[i]->SetValue(i == kPrivate);
  OnMessageChannelSelectChanged(control->btnToggle[kPrivate]->object);
}
void ChatScreen::OnRoleSearchBtnClick() {
  const std::string name = control->NameInput->Value();
  if (name.empty()) return Tip("UIChatPleaseInputTargetName");
  // Stored before the request, so the name is there for UpdateRoleSearchInfo when the answer
  // arrives by way of ChatManager.
  ChatManager::Instance()->sPrivateRoleName = name;
  control->NameInput->SetValue("");
  CClientSendMessage::SendRoleSearchReq(name);
}

// ---- In and out

void ChatScreen::Show() {
  mPanelRoot->SetActive(true);
  auto move = mPanelRoot->Get<PositionTween>();
  // Closing plays the tweens backwards, so the move is put back to its start before it runs
  // forwards.
  move->ResetToBeginning();
  move->PlayForward();
}
void ChatScreen::OnCloseBtnClick() {
  // Waits for the slowest tween: with durations of 0.2 and 0.5 s the screen closes after 0.5 s,
  // and with none the wait is 0 s.
  float longest = 0;
  for (auto& tween : mPanelRoot->GetAll<Tween>()) {
    tween->PlayReverse();
    longest = std::max(longest, tween->duration);
  }
  StartRoutine(CloseChat(longest));
}
Routine ChatScreen::CloseChat(float seconds) {
  AWAIT(Seconds(seconds));
  OnClose();
}

// ---- For testers

void ChatScreen::BindTestButtons() {
  control->gmBtns->Init();
  for (const char* name : {"重置任务", "完成任务"}) control->gmBtns->AddBtn(GetUIText(name), nullptr);
  BindClick(control->powerRecover, Clicked([](auto) { CClientSendMessage::SendPowerRecoverReq(); }));
  BindClick(control->btnSoulCoreGet, Clicked([](auto) {
              SoundManager::PlayUISound(BtnNormalClick);
              CClientSendMessage::SendSoulcoreGachaReq();
              Tip("PushTipSoulObtained");
            }));
  BindClick(control->btnSoulCoreAdvanced, Clicked([](auto) {
              SoundManager::PlayUISound(BtnNormalClick);
              for (int32 id : DataManager::Instance()->GetSoulcoreProgressAllMaterial())
                if (id > 0) CClientSendMessage::SendItemGetItemWithTip(id, 10000);  // a step may need only two
              Tip("PushTipMaterialObtained");
            }));
  BindClick(control->activeArea, Clicked([](auto) {
              for (int32 area = 1; area <= 7; area++) Store()->AreaInfoActive(area);
            }));
  // Ties a toggle to a stored setting. The stored value is set before the listener is added, so
  // restoring it neither plays the sound nor writes the setting again.
  auto keep = [](Handle<Toggle> toggle, const char* key) {
    auto prefs = QevPlayerPrefs::Instance();
    toggle->SetValue(prefs->GetBool(key, false));
    // Captures by value, since the handler outlives this call; the key may stay a bare pointer
    // because the callers pass string literals.
    toggle->onChange.Add([=] {
      SoundManager::PlayUISound(BtnNormalClick);
      QevPlayerPrefs::Instance()->SetBool(key, toggle->Value());
      if (auto city = GameUIRoots::Get<MainCityScreen>()) city->InitIcon();
    });
  };
  keep(control->btnFunctionOpen, "FunctionAllOpen");
  keep(control->btnLevelAllOpen, "LevelAllOpen");
}

SCREEN(ChatScreen);
