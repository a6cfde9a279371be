/*
 * Keeps the running waits in a map by tag and covers the screen while at least one of them has
 * showAnim set. Changes to the map are followed by Refresh, which acts only when that answer
 * turns. A wait with a time also has a routine that removes it and calls back; waits for replies
 * share the map under a tag built from their command.
 */
#include "ui/UINetWaitting.h"

#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "net/Answers.h"
#include "net/NetProcessLayer.h"

namespace {

constexpr float kShortestResponseWait = 15;  // s
constexpr float kShowDelay = 0.2f;

std::string ResponseTag(int32 cmdType, int32 cmdCode) {
  return "rsp:" + std::to_string(cmdType) + ":" + std::to_string(cmdCode);
}

}  // namespace

void UINetWaitting::Awake() {
  instance_ = this;
  Hide();
}

void UINetWaitting::Fields(FieldList& f) {
  f("goBoxCollider", goBoxCollider)("goMask", goMask)("spriAnimation", spriAnimation)("loadingTip", loadingTip);
}

void UINetWaitting::WaitForSeconds(const std::string& tag, float seconds, Action<int32> callback, bool showAnim) {
  if (!instance_) return;
  if (GetTagExist(tag)) {
    Logger::Log(LoggerChannel::UI_CHANNEL, "A wait of this name is still running: " + tag);
    RemoveByTag(tag);
  }
  instance_->waittingActions[tag] = {seconds, std::move(callback), nullptr, showAnim};
  instance_->Refresh();
  // Zero or less starts no routine, so the wait lasts until it is removed or replaced.
  if (seconds > 0)
    instance_->waittingActions[tag].coroutine = instance_->StartRoutine(instance_->EndAfter(seconds, tag));
}

// The tag is taken by value, because the routine runs on after the caller's string may be gone.
Routine UINetWaitting::EndAfter(float seconds, std::string tag) {
  AWAIT(RealSeconds(seconds));
  Logger::Log(LoggerChannel::UI_CHANNEL, "The wait ends after seconds: ", seconds);
  // Copied out, as erasing destroys the node. The callback comes last, so it may start a new wait
  // with the same tag without losing it here.
  auto callback = waittingActions.at(tag).callback;
  waittingActions.erase(tag);
  Refresh();
  callback(0);
}

void UINetWaitting::RemoveByTag(const std::string& tag) {
  if (!instance_) return;
  auto* wait = instance_->waittingActions.Find(tag);
  if (!wait) {
    Logger::Log(LoggerChannel::UI_CHANNEL, "There is no wait named " + tag);
    return;
  }
  // Stopped before the entry goes, or EndAfter would later look for a tag that is no longer there.
  instance_->StopRoutine(wait->coroutine);
  instance_->waittingActions.erase(tag);
  instance_->Refresh();
}

void UINetWaitting::RemoveAll() {
  Answers::EndWaits();  // the next hero needn't wait for what this one has asked
  if (!instance_) return;
  for (auto& [tag, wait] : instance_->waittingActions) instance_->StopRoutine(wait.coroutine);
  instance_->waittingActions.clear();
  instance_->Refresh();
}

bool UINetWaitting::GetTagExist(const std::string& tag) {
  return instance_ && instance_->waittingActions.contains(tag);
}

void UINetWaitting::WaitResponse(int32 cmdType, int32 cmdCode, float seconds, Action<int32> timeoutHdlr,
                                 bool showAnim) {
  auto timeOut = [timeoutHdlr](int32 rc) {
    Guard("time-out of a reply", [&] { timeoutHdlr(rc); });
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ConnectMiss, 0, eNetLayerType_GameLogic);
  };
  // 5 s become 15 and 20 s stay 20, so a time of 0 doesn't mean an endless wait here.
  WaitForSeconds(ResponseTag(cmdType, cmdCode), std::max(seconds, kShortestResponseWait), timeOut, showAnim);
}

void UINetWaitting::RemoveWaitResponse(int32 cmdType, int32 cmdCode) { RemoveByTag(ResponseTag(cmdType, cmdCode)); }

bool UINetWaitting::HasResponse(int32 cmdType, int32 cmdCode) { return GetTagExist(ResponseTag(cmdType, cmdCode)); }

// Input is blocked at once; what can be seen comes only when it takes longer.
void UINetWaitting::Refresh() {
  // Waits without showAnim alone neither block input nor show anything.
  bool show = std::ranges::any_of(waittingActions, [](auto& entry) { return entry.value.showAnim; });
  if (show == isShowing) return;
  isShowing = show;
  if (!show) return Hide();
  goBoxCollider->SetActive(true);
  delayShowWaitting = StartRoutine(ShowSoon());
}

void UINetWaitting::Hide() {
  // Stops a pending ShowSoon first, so a wait that ends within 0.2 s never shows the mask, and
  // none appears after the hiding.
  StopRoutine(delayShowWaitting);
  goBoxCollider->SetActive(false);
  spriAnimation->object->SetActive(false);
  goMask->SetActive(false);
}

Routine UINetWaitting::ShowSoon() {
  AWAIT(RealSeconds(kShowDelay));
  spriAnimation->object->SetActive(true);
  goMask->SetActive(true);
}
