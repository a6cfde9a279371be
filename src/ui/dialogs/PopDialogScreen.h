#pragma once
#include <deque>
#include <vector>

#include "Forward.h"
#include "core/UIMsg.h"
#include "ui/GameUIRoots.h"
#include "ui/Screen.h"

class PopDialogScreenControl;
class PopFuncUnlockTip;

// A question or a notice that waits for its turn.
struct sPopDialog {
  std::string strTitle, strInfo;
  PopDlgStyle createStyle = PopDlgStyle::PS_YES;
  Action<> callBackYes, callBackNo;
  std::vector<std::string> args;  // captions of the buttons

  static std::deque<sPopDialog>& Queue();  // the first is on the screen
};

struct FlowText {
  std::string content;
  float duration = 0;  // s
};

// Always open, above all others: dialogs, tips, running texts and cards. Everybody goes through GameUIRoots.
class PopDialogScreen final : public Screen<PopDialogScreenControl> {
 public:
  void ShowDialogExImpl(const sPopDialog& dialog);
  bool IsAsking() const { return static_cast<bool>(asks_); }
  bool CheckExistsPosDiag();  // shows the next one of the queue, if there is any
  void CloseCurrentDialog() { OnNoClick(nullptr); }
  void SetDiaglogDepth(int32 depth, int32 sortingOrder);
  void RetrunDiaglogDepth() { SetDiaglogDepth(mDefaultDepth, mDefaultSortOrder); }
  void Reset();  // the queue stays
  void RefreshLanguage() { InitLanguage(); }

  void ShowTip(const std::string& text, Handle<SceneObject> widget, bool toLeft);
  void ShowTipEx(const std::string& text);
  void ShowFlowText(FlowText text);
  void ShowFuncUnlockTip(Ptr<Data::FunctionOpen> row, Action<> closeCallback);

  void OnLoadSuccess() override;
  void OnClose() override;
  void EnableJoystick(bool) override {}
  void InitLanguage() override;

 private:
  void SetCaptions(const std::vector<std::string>& captions);
  void UpdatePop();
  void Answer(Handle<SceneObject> button, const Action<>& callBack);
  void OnYesClick(Handle<SceneObject> button) { Answer(button, callBackYes_); }
  void OnNoClick(Handle<SceneObject> button);
  void OnForcedSingleYesClick();
  void OnClickFinish();
  Routine UpdateTip(std::string text, Handle<SceneObject> widget, bool toLeft);
  Routine UpdateTipEx(std::string text);
  Routine ShowFlowTextByInterval(float interval);
  void HandlePopTipClose(const Message<UIMsg>& message);

  sPopDialog shown_;
  Action<> callBackYes_, callBackNo_;
  Held<HoldJoystick> asks_, tells_;  // a dialog is shown; a card
  Vector3 mBtnYesLocalPos;
  int32 mDefaultDepth = 2300, mDefaultSortOrder = 32;

  Handle<SceneObject> goInstTipPanel;
  std::vector<Handle<PopFuncUnlockTip>> popTipStack;  // the last is seen
  std::deque<FlowText> flowTextList;                  // the first is running
  Handle<RoutineRun> flowTextCoro;
};
