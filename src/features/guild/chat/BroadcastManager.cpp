/*
 * Runs two strips of moving text, one for the server's announcements and one for the game's own.
 * Server texts wait in three queues by priority; a look every 0.2 s starts PlayServerMessage,
 * which plays until the queues are empty. The game's own are drawn by chance every 120 s, and only
 * while the city is the topmost screen. Each strip's isPlaying keeps a second run from starting on
 * it, and End frees it.
 */
#include "features/guild/chat/BroadcastManager.h"

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TransformExtension.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_activity_notice.pb.h"
#include "engine/scene/Random.h"
#include "features/city/MainCityScreen.h"
#include "features/guild/chat/BroadcastControl.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

static constexpr float kSpeed = 60;  // units a second

// ---- The text

float MovingLabel::SetText(const std::string& text) {
  auto label = object->GetBelow<Label>(true);
  label->SetText(text);
  return label->PrintedSize().x;
}
void MovingLabel::StartTween(float startX, float endX, float duration, int32 playTimes) {
  StartRoutine(PlayTween(startX, endX, duration, playTimes));
}
Routine MovingLabel::PlayTween(float startX, float endX, float duration, int32 playTimes) {
  auto label = object->GetBelow<Label>(true)->object;
  for (; playTimes > 0; playTimes--) {
    // The height is read anew for each pass and kept, so only x moves.
    const float y = label->localPosition.y;
    label->GetOrAdd<PositionTween>()->PlayFrom({startX, y, 0}, {endX, y, 0}, duration);
    AWAIT(RealSeconds(duration));  // as tweens go, also while a fight stands
  }
}

// ---- A strip

float BroadcastManager::Lane::Play(const std::string& text, int32 times) {
  // Half the text and half the strip together put the text just outside either edge. A text of 400
  // on a strip of 800 goes from 600 to -600, which takes 1200 / 60 = 20 s.
  const float way = (label->SetText(text) + static_cast<float>(strip->Width())) / 2, duration = 2 * way / kSpeed;
  label->StartTween(way, -way, duration, times);
  // This is the time of a single pass; whoever plays several has to multiply it.
  return duration;
}
void BroadcastManager::Lane::End() {
  isPlaying = false;
  Show(section, false);
}

// ---- The bar

void BroadcastManager::Start() {
  BindUIComponents();
  InvokeRepeating(On<&BroadcastManager::ListeningServerMessage>(this), 0.01f, 0.2f);
  InvokeRepeating(On<&BroadcastManager::LocalMessageHandle>(this), 120, 120);
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_LanguageWordsSwitch,
                                           On<&BroadcastManager::FollowLanguage>(this));
}
void BroadcastManager::BindUIComponents() {
  broadcastGo = GameUIRoots::Instance ? GameUIRoots::Instance->broadcaseInfo : nullptr;
  if (!broadcastGo) return;
  Show(broadcastGo, true);
  auto control = broadcastGo->Get<BroadcastControl>();
  server_ = {control->serverPanel, control->spServer, control->spServer->object->GetOrAdd<MovingLabel>()};
  local_ = {control->localPanel, control->spLocal, control->spLocal->object->GetOrAdd<MovingLabel>()};
}
void BroadcastManager::ShowBroadcast(bool show) {
  // Tries to bind again if the UI root was not there at the start. The reset also empties the
  // queues.
  if (!broadcastGo) ResetBroadcast();
  Show(broadcastGo, show);
}
void BroadcastManager::ResetBroadcast() {
  // Stops the runs first, so that none goes on with widgets that are about to be replaced. The
  // game's own list is emptied too and stays so until LoadAllLocalMessage.
  StopAllRoutines();
  ClearAllMovingMessages();
  BindUIComponents();
}
void BroadcastManager::ClearAllMovingMessages() {
  for (auto& queue : serverMessageList) queue.clear();
  localMessageList.clear();
}

// ---- Of the server

void BroadcastManager::PushServerMessage(const std::string& text, int32 priority, int32 count) {
  if (priority < 0 || priority > 2) return Console::Error("An announcement has no priority: " + text);
  serverMessageList[priority].push_back({text, priority, count});
}
void BroadcastManager::TakeBack(const std::string& text) {
  for (auto& queue : serverMessageList) std::erase_if(queue, [&](auto& message) { return message.Message == text; });
  if (!server_.isPlaying || running_ != text) return;
  // The stopped routine no longer reaches its own End, so the strip is freed here. Other waiting
  // texts start with the next look.
  StopRoutine(run_);
  server_.End();
}
std::deque<MovingMessageServer>* BroadcastManager::FirstQueue() {
  // 2 is the most urgent. The choice is made anew before each text, but a running one is not
  // interrupted.
  for (int32 priority : {2, 1, 0})
    if (!serverMessageList[priority].empty()) return &serverMessageList[priority];
  return nullptr;
}

// Whatever opens above the city begins where the game's own news would run.
static bool HasRoom() {
  auto city = GameUIRoots::Get<MainCityScreen>();
  return city && GameUIRoots::CheckIfTopmostScreen() == city;
}
static bool HasRoomForOwnNews() {  // the city's notices lie there, too
  return HasRoom() && !GameUIRoots::Get<MainCityScreen>()->CurrentPushPop;
}

// In the city it runs below all buttons, over a page right below the head: further down it would cover the title of a
// window.
void BroadcastManager::PlaceServerMessage() {
  server_.section->localPosition = {0, HasRoom() ? -85.0f : -56.0f};
  // Without a city, or with the city on top, the fixed height above stands. Otherwise the strip is
  // aligned to a point of the title bar.
  if (!GameUIRoots::Get<MainCityScreen>() || HasRoom()) return;
  TransformExtension::SetY(server_.section, TittleBar::instance->goBg->TransformPoint({0, -43}).y);
}

void BroadcastManager::ListeningServerMessage() {
  if (server_.IsReady() && FirstQueue()) {
    Show(server_.section, true);
    server_.isPlaying = true;
    run_ = StartRoutine(PlayServerMessage());
  }
  for (auto* lane : {&local_, &server_})
    if (!lane->isPlaying) Show(lane->section, false);
  // Only hides the strip: the run goes on to its End, and the strip does not reappear for the rest
  // of it.
  if (!HasRoomForOwnNews()) Show(local_.section, false);
  if (server_.isPlaying) PlaceServerMessage();
}

Routine BroadcastManager::PlayServerMessage() {
  while (auto* queue = FirstQueue()) {
    // Tested before the text is taken out, so a strip hidden from outside leaves the text in its
    // queue.
    if (!server_.section || !server_.section->ActiveSelf()) break;
    // A copy, because pop_front destroys the element while its text is still needed.
    const MovingMessageServer message = queue->front();
    queue->pop_front();
    running_ = message.Message;
    const float duration = server_.Play(message.Message, message.PlayTimes);
    AWAIT(RealSeconds(duration * static_cast<float>(message.PlayTimes)));
  }
  server_.End();
}

// ---- The game's own

void BroadcastManager::LoadAllLocalMessage() {
  localMessageList.clear();
  for (auto& row : DataManager::Instance()->GetLocalMessageList())
    localMessageList.push_back({row->content_text_id(), row->notice_id(), row->display_per()});
}

void BroadcastManager::LocalMessageHandle() {
  if (!HasRoomForOwnNews()) return;
  if (!local_.IsReady() || localMessageList.empty()) return;
  Show(local_.section, true);
  local_.isPlaying = true;
  StartRoutine(PlayLocalMessage());
}
const MovingMessageLocal& BroadcastManager::DrawLocalMessage() const {
  // Each rate is taken off the number until nothing is left. With rates of 0.5, 0.3 and 0.2, a
  // draw of 0.6 leaves 0.1 after the first and picks the second. If the rates add up to less than
  // 1, the last one gets the remainder. The list must not be empty, which LocalMessageHandle
  // ensures.
  float rest = Random::Range(0.0f, 1.0f);
  for (auto& message : localMessageList)
    if ((rest -= message.AppearRate) <= 0) return message;
  return localMessageList.back();
}
Routine BroadcastManager::PlayLocalMessage() {
  runningKey_ = DrawLocalMessage().Key;
  const float duration = local_.Play(GetUIText(runningKey_), 1);
  AWAIT(RealSeconds(duration));
  local_.End();
}
void BroadcastManager::FollowLanguage() {
  // The key is kept for this, so the words can be fetched in the new language. The tween runs on
  // with the way and time it began with.
  if (local_.isPlaying) local_.label->SetText(GetUIText(runningKey_));
}
