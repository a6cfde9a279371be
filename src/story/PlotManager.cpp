/*
 * Runs one dialogue at a time through static state: the current row, two flags for where it plays,
 * and callbacks for its start and end. A row is looked up by id and goes to the box or the screen
 * by its type. Finish runs the end callback; the quieter ways out don't.
 */
#include "story/PlotManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/data_PlotDialog.pb.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "story/PlotDialogScreen.h"
#include "story/SensibilityEventManager.h"
#include "ui/GameUIRoots.h"
#include "ui/dialogs/CommonDialog.h"

static bool IsSimple(PlotType type) { return type == PlotType::PlotCommon || type == PlotType::PlotPrefab; }

static void ClearBox() {
  if (auto roots = GameUIRoots::Instance; roots && roots->CommonDialog) roots->CommonDialog->ClearPlot();
}

void PlotManager::TriggerPlot(int32 id, Action<> ended, Action<> started) {
  if (id == 0 || !GameUIRoots::Instance) return ended();
  if (IsPlotting || IsSimplePlotting)
    return Logger::Warn(LoggerChannel::NORMAL_CHANNEL, "There's already a plotDialog going on:", curPlot_->id());
  AtReset([] {
    IsPlotting = IsSimplePlotting = false;
    curPlot_ = nullptr;
    ended_ = started_ = nullptr;
  });
  ended_ = std::move(ended);
  started_ = std::move(started);
  TriggerNextPlot(id);
}

void PlotManager::TriggerNextPlot(int32 id) {
  curPlot_ = DataManager::Instance()->GetPlotDialogById(id);
  if (!curPlot_) {
    Logger::Warn(LoggerChannel::NORMAL_CHANNEL, "GetPlotDialogFeiled id:", id);
    return Finish();  // somebody waits for its end
  }
  if (IsSimple(static_cast<PlotType>(curPlot_->dialog_type()))) {
    IsSimplePlotting = true;
    if (GameUIRoots::Instance) GameUIRoots::Instance->CommonDialog->TriggerDialog(curPlot_);
  } else {
    // Taken out before the call, so it runs once, at the first row for the screen; rows in the box
    // leave it waiting.
    std::exchange(started_, nullptr)();
    IsPlotting = true;
    if (auto screen = GameUIRoots::Get<PlotDialogScreen>())
      screen->TriggerPlot(curPlot_);
    else
      GameUIRoots::Open<PlotDialogScreen>();
  }
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_PlotBaseDialogStart, 0);
}

void PlotManager::EndPlot(PlotType type) {
  if (!IsPlotting && !IsSimplePlotting) return;
  // Quiet only when the dialogue is in the box alone: with IsPlotting set, even a PlotCommon row
  // goes through Finish.
  if (IsPlotting || !IsSimple(type)) return Finish();
  IsSimplePlotting = false;
  ClearBox();
}

// However it ends, and whatever rows it had: once, and everything is as before.
void PlotManager::Finish() {
  // Both flags drop before the callback runs, because it may call TriggerPlot, which refuses while
  // either is set.
  if (std::exchange(IsSimplePlotting, false)) ClearBox();
  IsPlotting = false;
  started_ = nullptr;
  const auto screen = GameUIRoots::Get<PlotDialogScreen>();
  // ended_ is emptied before it is called, so a callback that begins another dialogue keeps the
  // one it stores.
  Guard("end of a dialogue", [] { std::exchange(ended_, nullptr)(); });
  if (IsPlotting) return;  // the next one has begun, on the same screen
  // A dialogue that the callback began in the box still needs curPlot_, though the screen closes.
  if (!IsSimplePlotting) curPlot_ = nullptr;
  if (screen) GameUIRoots::Close<PlotDialogScreen>();
}

void PlotManager::ClearPlot() {
  if (std::exchange(IsPlotting, false)) AppGlobal::ResetTimerScale();
  GameUIRoots::Close<PlotDialogScreen>();
  curPlot_ = nullptr;
  ClearCommonPlot();
}

void PlotManager::ClearCommonPlot() {
  ClearBox();
  IsSimplePlotting = false;
}

// One task is followed by a talk that leads to the hidden level.
void PlotManager::CheckTaskCompletedDialog(int32 taskId) {
  if (taskId != 100164) return;
  int32 plot = 1600004;
  // Job 1001 gets 1600006 if the check for 10011 succeeds, else 1600002; other jobs keep 1600004.
  if (Store()->RoleJob() == 1001)
    plot = SensibilityEventManager::Instance()->CheckSensibilityCds(10011) ? 1600006 : 1600002;
  TriggerPlot(plot, nullptr, [] { AppGlobal::m_MainPlayer->ForceChangeMotionState(MotionState::IDLE, {false}); });
}
