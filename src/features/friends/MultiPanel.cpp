/*
 * Runs the channels of the multiplayer panel. SocialMultiPanel prepares its panels and opens the
 * first; each MultiPanel sets its button's caption and visibility, fills its message list and
 * hands a click on to OpenChannel.
 */
#include "features/friends/MultiPanel.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "engine/ui/Widgets.h"
#include "features/friends/chat/Channels.h"
#include "features/friends/chat/ConverseItem.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

void SocialMultiPanel::Init() {
  // All panels are prepared before one is opened. The list must not be empty, as the first is
  // taken unasked.
  for (auto& panel : multiPanelList) panel->Init(this);
  multiPanelList[0]->OnClickBtnChannel(nullptr);
}
void SocialMultiPanel::OnClose() {
  for (auto& panel : multiPanelList) panel->OnClose();
}

void MultiPanel::Fields(FieldList& f) {
  f("panelMsgType", panelMsgType)("btnChannel", btnChannel)("spSelect", spSelect)("lbChannelName", lbChannelName);
  f("goPanel", goPanel)("messageTemp", messageTemp);
  messages.Fields(f);
}

void MultiPanel::Init(Handle<SocialMultiPanel> screenControl) {
  mControl = screenControl;
  messages.Init();
  BindClick(btnChannel, On<&MultiPanel::OnClickBtnChannel>(this));
  InitMultiChannelOpen();
  const bool isRank = panelMsgType == MultiplayMsgType::InstanceRank;
  const std::string name = isRank ? GetUIText("GameRoomDesc1") : "";
  for (auto& label : btnChannel->GetAllBelow<Label>(true)) label->SetText(name);
}

// Its button shows from a level on, or once a level has been passed.
void MultiPanel::InitMultiChannelOpen() {
  const auto function = panelMsgType == MultiplayMsgType::InstanceRank ? FunctionType::NutralMode : FunctionType::None;
  auto row = DataManager::Instance()->GetFunctionOpen(function);
  // Without a row the button stays as it was laid out.
  if (!row) return;
  auto store = Store();
  // A level other than 0 decides alone; the passed instance counts only when it is 0.
  if (row->role_level() != 0) return Show(btnChannel, store->RoleBaseInfo->level() >= row->role_level());
  // The difficulty comes first: "2,105" asks for instance 105 at difficulty 2, and "2" alone
  // leaves the instance at 0.
  auto parts = Split(row->type_param(), ',');
  const int32 difficulty = Ex::ParseInt(parts[0]), instance = parts.size() > 1 ? Ex::ParseInt(parts[1]) : 0;
  Show(btnChannel, store->IsInstancePass(instance, difficulty));
}

void MultiPanel::InitMessageList(const std::vector<Shared<ChatMessage>>& lines) {
  messages.Clear();
  // Goes through the virtual method, so a derived panel handles old lines as it does new ones.
  for (auto& line : lines) UpdateNewMessage(line);
}

void MultiPanel::OnClickBtnChannel(Handle<SceneObject> go) { OpenChannel(*mControl, *this, static_cast<bool>(go)); }
void MultiPanel::SetSelect(bool isSelected) {
  Show(spSelect, isSelected);
  Show(goPanel, isSelected);
}
