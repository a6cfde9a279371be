#include "features/quests/AllCompleteTip.h"

#include "app/loading/LoadingPanel.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "engine/ui/Widgets.h"
#include "features/quests/QuestScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

class COGMainScreen;

void AllCompleteTip::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnClose", btnClose)("btnQuest", btnQuest)("btnQuickCOG", btnQuickCOG)("lbPlayerName", lbPlayerName);
  f("lbRoleId", lbRoleId);
}

void AllCompleteTip::Start() {
  constexpr float kReading = 5;  // s
  auto store = Store();
  shown = this;
  BindClick(btnClose, On<&AllCompleteTip::Close>(this));
  BindClick(btnQuest, On<&AllCompleteTip::OnClickQuest>(this));
  BindClick(btnQuickCOG, On<&AllCompleteTip::OnClickQuickCOG>(this));
  SetTxt(lbPlayerName, store->RoleBaseInfo->name());
  SetTxt(lbRoleId, std::to_string(store->roleId));
  StartRoutine(TakeJoystick());
  const bool waits = std::exchange(isWait, false);
  Show(btnClose, !waits);
  if (!waits) return;
  Invoke(Action<>(this, [this] { Show(btnClose, true); }), kReading);
  CClientSendMessage::SaveRoleSignStrValue("IsShowAllComplete", "true");
}

Routine AllCompleteTip::TakeJoystick() {
  do AWAIT(Seconds(1));
  while (GameUIRoots::Get<LoadingPanel>());
  joystick_ = true;
}

void AllCompleteTip::Close() {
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
