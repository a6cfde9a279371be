#pragma once
#include <string>

#include "ui/Screen.h"

class WebViewScreenControl;

// A web page. The reward for answering a survey there is asked for after a while.
class WebViewScreen final : public Screen<WebViewScreenControl> {
 public:
  void LoadWebViewWithURL(const std::string& url);  // once the screen is there
  void SendRewardReq(int32 surveyId);

  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  void ShowPage();
  void onClickBack();
  static Routine ShowProgress(Handle<WebViewScreenControl> control);
  static Routine AskForReward(int32 surveyId);

  std::string curURL_;
  Handle<RoutineRun> surveyRewardCoro_;
};
