/*
 * Binds the start button, fades out the patch panel where "UI Root" is found, and then at once
 * runs the button's own handler, which sends the message for the login and closes the screen.
 */
#include "ui/StartScreen.h"

#include "app/patch/PatchPanel.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class StartPanelScreenControl final : public UIControlBase {
 public:
  Handle<Button> btnStart;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnStart", btnStart);
  }
};

void StartScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnStart, On<&StartScreen::OnClickStart>(this));
  if (auto root = Scenes::Find("UI Root")) root->GetOrAdd<PatchPanel>()->FadeOut();
  OnClickStart();
}

void StartScreen::OnClickStart() {
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_GoToLogin, 0);
  OnClose();
}

SCREEN(StartScreen);
