/*
 * Shows a web page with a loading bar and asks for a survey's reward after a wait. The address and
 * the screen may arrive in either order: whichever comes second leads to ShowPage. The loading bar
 * and the wait run as routines on TimerBehaviour and not on the screen, so the one has to check
 * that its control still exists and the other is stopped in OnClose.
 */
#include "account/WebViewScreen.h"

#include "core/MessageDispatcher.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "engine/platform/WebView.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "net/send/Activities.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UIControlBase.h"

class WebViewScreenControl final : public UIControlBase {
 public:
  Handle<WebView> webView;
  Handle<SceneObject> btnBack, leftAnchor;
  Handle<Sprite> spLoadBar;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("webView", webView)("btnBack", btnBack)("spLoadBar", spLoadBar)("leftAnchor", leftAnchor);
  }
};

void WebViewScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  control->webView->Init({});
  BindClick(control->btnBack, On<&WebViewScreen::onClickBack>(this));
  ShowPage();
}

void WebViewScreen::LoadWebViewWithURL(const std::string& url) {
  // The address is kept even while there is no control; OnLoadSuccess shows it then.
  curURL_ = url;
  if (control) ShowPage();
}

void WebViewScreen::ShowPage() {
  // The screen was loaded before it was given an address; LoadWebViewWithURL comes back here.
  if (curURL_.empty()) return;
  auto page = control->webView;
  page->LoadUrl(curURL_);
  WebView::OpenOutside(curURL_);  // where it can be read: nothing draws it in here
  auto camera = GameUIRoots::Instance->mainCamera->Get<Camera>();
  // The page's left margin is the anchor's position turned from world into screen units, with the
  // fraction cut off.
  page->margins = {.left = static_cast<int32>(camera->WorldToScreenPoint(control->leftAnchor->Position()).x)};
  page->isVisible = true;
  TimerBehaviour::Instance()->StartRoutine(ShowProgress(control));
}

Routine WebViewScreen::ShowProgress(Handle<WebViewScreenControl> control) {
  Show(control->spLoadBar, true);
  // The control is tested anew after each frame, since the screen may have gone meanwhile.
  while (control && control->webView->Progress() < 100) {
    control->spLoadBar->fillAmount = static_cast<float>(control->webView->Progress()) / 100;
    AWAIT(NextFrame());
  }
  if (control) Show(control->spLoadBar, false);
}

void WebViewScreen::SendRewardReq(int32 surveyId) {
  auto host = TimerBehaviour::Instance();
  // A second call within the wait replaces the first and starts the 15 seconds again, so only one
  // request goes out.
  host->StopRoutine(surveyRewardCoro_);
  surveyRewardCoro_ = host->StartRoutine(AskForReward(surveyId));
}

Routine WebViewScreen::AskForReward(int32 surveyId) {
  AWAIT(Seconds(15));
  CClientSendMessage::SendActivitySurveyQuestionaireRewardReq(surveyId);
}

void WebViewScreen::onClickBack() {
  Click();
  OnClose();
}

void WebViewScreen::OnClose() {
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Event_SurveyUpdate, 0);
  if (control) control->webView->isVisible = false;
  // Closing the screen before the 15 seconds are over means that the reward isn't asked for.
  TimerBehaviour::Instance()->StopRoutine(surveyRewardCoro_);
  ScreenBase::OnClose();
}

SCREEN(WebViewScreen);
