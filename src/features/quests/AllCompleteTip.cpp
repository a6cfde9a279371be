/*
 * Shows the congratulation and leads on to the quests or the COG screen. Start fills in the texts
 * and decides whether the buttons are offered at once, while LetRead, started on enabling, offers
 * them after a delay. The input layer pushed in Start is popped in OnDestroy.
 */
#include "features/quests/AllCompleteTip.h"

#include "app/loading/LoadingPanel.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "engine/ui/Widgets.h"
#include "features/quests/QuestScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

class COGMainScreen;

// Push and pop must use the same key, or the layer would stay.
static constexpr const char* kLayer = "AllCompleteTip";

void AllCompleteTip::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnClose", btnClose)("btnQuest", btnQuest)("btnQuickCOG", btnQuickCOG)("lbPlayerName", lbPlayerName);
  f("lbRoleId", lbRoleId);
}

void AllCompleteTip::Start() {
  auto store = Store();
  shown = this;
  BindClick(btnClose, On<&AllCompleteTip::Close>(this));
  BindClick(btnQuest, On<&AllCompleteTip::OnClickQuest>(this));
  BindClick(btnQuickCOG, On<&AllCompleteTip::OnClickQuickCOG>(this));
  SetTxt(lbPlayerName, store->RoleBaseInfo->name());
  SetTxt(lbRoleId, std::to_string(store->roleId));
  CustomInputManager::Instance()->PushAction(kLayer, {});  // so the city's own do nothing
  // Reading the flag also resets it, so it holds for one opening only. Just that opening is saved
  // as shown.
  const bool waits = std::exchange(isWait, false);
  Offer(!waits);
  if (waits) CClientSendMessage::SaveRoleSignStrValue("IsShowAllComplete", "true");
}

void AllCompleteTip::OnDestroy() {
  if (CustomInputManager::Exists()) CustomInputManager::Instance()->PopActionStack(kLayer);
}

void AllCompleteTip::Offer(bool isRead) {
  Show(btnClose, isRead);
  MarkMain(btnQuickCOG, isRead);
}

// When it comes by itself, the last words may hide it at first: a key that was meant for those doesn't answer it.
Routine AllCompleteTip::LetRead() {
  // Checks once a second until the loading panel is gone, so the joystick is held after 1 second
  // at the earliest and the buttons come after 5.
  do AWAIT(Seconds(1));
  while (GameUIRoots::Get<LoadingPanel>());
  joystick_ = true;
  AWAIT(Seconds(4));
  Offer(true);
}

void AllCompleteTip::Close() {
  // Lets go of the joystick before the next screen opens.
  joystick_ = false;
  object->SetActive(false);
  Destroy(object);
}
void AllCompleteTip::OnClickQuest() {
  Close();
  GameUIRoots::Open<QuestScreen>();
}
void AllCompleteTip::OnClickQuickCOG() {
  Close();
  GameUIRoots::Open<COGMainScreen>();
}
