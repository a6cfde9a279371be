#pragma once
#include <deque>
#include <optional>
#include <vector>

#include "Forward.h"
#include "core/UIMsg.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class PopDialogScreenControl;
class PopFuncUnlockTip;

// A question or a notice.
struct sPopDialog {
  std::string strTitle, strInfo;
  PopDlgStyle createStyle = PopDlgStyle::PS_YES;
  Action<> callBackYes, callBackNo;
  std::vector<std::string> args;  // captions of the buttons; a third one is for neither answer
  bool isPatient = false;         // comes again when another takes its place, or all screens close
  Action<> callBackNeither{};

  static void Ask(sPopDialog dialog);
  static std::deque<sPopDialog>& Queue();  // those that wait for their turn
};

struct FlowText {
  std::string content;
  float duration = 0;  // s
};

// Always open, above all others: dialogs, tips, running texts and cards. Everybody goes through GameUIRoots.
class PopDialogScreen final : public Screen<PopDialogScreenControl> {
 public:
  void ShowDialogExImpl(sPopDialog dialog);
  void ShowNext();  // the first of the queue, unless there is one
  bool IsAsking() const { return shown_.has_value(); }
  bool IsNew() const;  // nobody has read it yet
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
  void Answer(Action<> sPopDialog::*callBack);
  void OnYesClick();
  void OnNoClick(Handle<SceneObject> button);
  void OnNeitherClick();
  void OnForcedSingleYesClick();
  void PutBack();
  void Finish();
  Routine WaitForAsker();
  Routine UpdateTip(std::string text, Handle<SceneObject> widget, bool toLeft);
  Routine UpdateTipEx(std::string text);
  Routine ShowFlowTextByInterval(float interval);
  void ShowCards();
  void HandlePopTipClose(const Message<UIMsg>& message);

  std::optional<sPopDialog> shown_;
  double shownAt_ = 0;               // s of unscaled time
  Held<HoldJoystick> asks_, tells_;  // a dialog is shown; a card
  Handle<RoutineRun> asker_;
  Vector3 mBtnYesLocalPos, btnNoPlace_;
  int32 mDefaultDepth = 2300, mDefaultSortOrder = 32;

  Handle<SceneObject> goInstTipPanel;
  std::vector<Handle<PopFuncUnlockTip>> popTipStack;  // the last is seen
  std::deque<FlowText> flowTextList;                  // the first is running
  Handle<RoutineRun> flowTextCoro;
};
