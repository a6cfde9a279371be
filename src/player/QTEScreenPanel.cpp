/*
 * Starts and ends the tests of quickness and turns their outcome into messages. Those of fights
 * post it at once; those of stories come back to the panel, where a failure first picks a tip,
 * shows a banner and delays the message. The four-way swipe bypasses the panel's methods: its
 * enter message sets curQTEIndex, a drag or flick is judged against that direction, and the index
 * is cleared again before the result goes out. The fake prompt plays its animations and sends
 * nothing.
 */
#include "player/QTEScreenPanel.h"

#include "audio/SoundManager.h"
#include "battle/flow/Pauses.h"
#include "core/Logger.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_death_tips.pb.h"
#include "engine/scene/Device.h"
#include "engine/scene/Random.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "player/QTEManager.h"
#include "player/QTEScreenControl.h"
#include "player/input/CustomInputManager.h"
#include "ui/Pictures.h"

using Bus = MessageDispatcher<MsgConst>;

static Action<> Post(MsgConst message) {
  // Holds the message by value, since the callback runs long after the caller's arguments are
  // gone.
  return [message] { Bus::SendMessage(message, 0); };
}

void QTEScreenPanel::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // The slider control itself is bound to the messages, so control->sliderQTE must be set by the
  // time the screen has loaded.
  Listen(MsgConst::Msg_QTE_Slider_Enter, On<&SliderQTEControl::OnMsg_SliderEnter>(control->sliderQTE.Get()));
  Listen(MsgConst::Msg_QTE_Slider_Exit, On<&SliderQTEControl::OnMsg_SliderExit>(control->sliderQTE.Get()));
}

// ---- Fights

void QTEScreenPanel::EnterActionQuickHit(const ActionQuickHitQTEEventData& data) {
  control->aQuickHit->StartQTE({data.duration, data.hitPos, data.hitCount}, Post(MsgConst::Msg_Action_QTE_Success),
                               Post(MsgConst::Msg_Acion_QTE_Fail));
}
void QTEScreenPanel::EnterActionSeriesHit(const ActionSeriesHitQTEEventData& data) {
  control->aSeriesHit->StartQTE(data.points, Post(MsgConst::Msg_Action_QTE_Success),
                                Post(MsgConst::Msg_Acion_QTE_Fail));
}
void QTEScreenPanel::EnterActionSlier(const ActionSliderQTEEventData& data) {
  control->aSlider->StartQTE({data.duration, data.sliderRot, data.angleRange}, Post(MsgConst::Msg_Action_QTE_Success),
                             Post(MsgConst::Msg_Acion_QTE_Fail));
}
void QTEScreenPanel::ExitActionQuickHit() { control->aQuickHit->Exit(); }
void QTEScreenPanel::ExitActionSeriesHit() { control->aSeriesHit->Exit(); }
void QTEScreenPanel::ExitActionSlier() { control->aSlider->Exit(); }

void QTEScreenPanel::StartActionQuickHitFakeQTE(float duration, const std::string& posString) {
  control->aQuickHitFake->StartQTE(duration, posString);
}

void ActionQuickHitQTEControl::End(bool isPassed) {
  StoryQuickHitQTEControl::End(isPassed);
  SoundManager::PlayUISound(UISoundID::QteButtonBreak);
}

// ---- Stories

void QTEScreenPanel::EnterStoryQuickHit(const QuickHitData& data) {
  control->sQuickHit->StartQTE(data, On<&QTEScreenPanel::storyQTESuccess>(this),
                               On<&QTEScreenPanel::storyQTEFail>(this));
}
void QTEScreenPanel::EnterStorySeriesHit(const std::vector<SeriesHitPointData>& points) {
  control->sSeriesHit->StartQTE(points, On<&QTEScreenPanel::storyQTESuccess>(this),
                                On<&QTEScreenPanel::storyQTEFail>(this));
}
void QTEScreenPanel::EnterStorySlider(const SliderData& data) {
  control->sSlider->StartQTE(data, On<&QTEScreenPanel::storyQTESuccess>(this), On<&QTEScreenPanel::storyQTEFail>(this));
}

void QTEScreenPanel::ExitStory() {
  // The panel does not note which of the three it started, so it ends them all.
  control->sQuickHit->Exit();
  control->sSeriesHit->Exit();
  control->sSlider->Exit();
}

void QTEScreenPanel::storyQTESuccess() { Bus::SendMessage(MsgConst::Msg_Story_QTE_Success, 0); }

void QTEScreenPanel::storyQTEFail() {
  auto tips = DataManager::Instance()->GetDeathTipsByType(1);
  std::string picture;
  if (!tips.empty()) {
    // Relies on Range leaving out its upper end: three tips give index 0, 1 or 2. An empty list
    // has no valid index and is ruled out above.
    auto tip = tips[static_cast<size_t>(Random::Range(0, static_cast<int32>(tips.size())))];
    AchievementMangaer::CheckSpecialAchievement(ACHIEVEMENTKEY::DifferemtDenth, tip->id());
    AddupTaskManager::Instance()->Record(AddupTaskType::EVALUATE, tip->id());
    picture = tip->tips_text();
  }
  // With no tip or no text there is no picture to load, so the banner comes at once; otherwise it
  // is left to the callback of PictureSwitch.
  if (picture.empty())
    ShowFailure();
  else
    CommonUtil::PictureSwitch(control->sp2dDeathTip, picture, On<&QTEScreenPanel::ShowFailure>(this));
  // Both timers start now, whether or not the picture is there yet. Neither callback touches the
  // panel: one holds just the message, the other a handle to the banner, which is tested because
  // the banner may be gone by then.
  TimerBehaviour::After(control->storyQTEteFailTimeStart, Post(MsgConst::Msg_Story_QTE_Fail));
  TimerBehaviour::After(control->storyQTEteFailTimeEnd, [banner = control->storyQTEteFail] {
    if (banner) banner->SetActive(false);
  });
}
void QTEScreenPanel::ShowFailure() { control->storyQTEteFail->SetActive(true); }

// ---- A swipe in one of four directions

Handle<SceneObject> SliderQTEControl::Part(const char* path) const {
  auto direction = slider[*curQTEIndex]->object;
  return *path ? direction->Find(path) : direction;
}

void SliderQTEControl::OnMsg_SliderEnter(const Message<MsgConst>& message) {
  // The message must carry a QTEIndex. A negative one turns into a huge size_t, so the single
  // comparison below rejects it as well, before anything has changed.
  const auto index = static_cast<size_t>(*message.data.As<QTEIndex>());
  if (index >= slider.size()) return Logger::Error(LoggerChannel::UI_CHANNEL, "There is no slider ", index);
  object->Get<BoxCollider>()->SetEnabled(true);
  // Must precede the calls of Part, which look up the direction by it.
  curQTEIndex = index;
  for (auto* shown : {"", "BG", "Hand"}) Part(shown)->SetActive(true);
  // Judge and OnMsg_SliderExit leave these marks switched on when the direction is hidden, so they
  // have to be cleared for the next round.
  for (auto* hidden : {"BG/Bright", "BG/Dark", "Hand/Dark"}) Part(hidden)->SetActive(false);
  auto hand = Part("Hand")->Get<PositionTween>();
  hand->SetEnabled(true);
  hand->ResetToBeginning();
  hand->PlayForward();
}

void SliderQTEControl::OnDragStart() { startPos = EventCamera::CurrentTouch().position; }
void SliderQTEControl::OnDragEnd() {
  if (curQTEIndex) Judge(IsRight(EventCamera::CurrentTouch().position - startPos));
}

// A gamepad's stick swipes, too, however far it goes.
void SliderQTEControl::Update() {
  const Vector2 flick = CustomInputManager::Instance()->padFlick;
  // Scaling by the width turns the flick into pixels, which IsRight expects, and keeps its angle:
  // on a display 1920 wide, (1, 0) becomes 1920 pixels, far above the 192 needed.
  if (curQTEIndex && flick != Vector2() && !IsBattlePaused())
    Judge(IsRight(flick * static_cast<float>(Display::width)));
}

// Within 30 degrees of the right way, over a tenth of the display.
bool SliderQTEControl::IsRight(Vector2 way) const {
  static const float kSlope = std::tan(30 / Maths::kDegrees);
  const auto direction = static_cast<QTEIndex>(*curQTEIndex);
  const bool isLevel = direction == QTEIndex::SlideLeft || direction == QTEIndex::SlideRight;
  const float sign = direction == QTEIndex::SlideRight || direction == QTEIndex::SlideUp ? 1 : -1;
  // The sign makes the wanted direction positive, so a swipe the wrong way fails the first test
  // below. For a slide to the right on a display 1920 wide, (300, 100) passes: 300 is at least
  // 192, and 100 is below 300 * 0.577 = 173. (300, 200) is too steep.
  const float along = sign * (isLevel ? way.x : way.y), across = isLevel ? way.y : way.x;
  const auto size = static_cast<float>(isLevel ? Display::width : Display::height);
  return along >= 0.1f * size && std::abs(across) < along * kSlope;
}

void SliderQTEControl::Judge(bool isSuccess) {
  Part(isSuccess ? "BG/Bright" : "BG/Dark")->SetActive(true);
  Part("Hand")->SetActive(false);
  Logger::Log(LoggerChannel::UI_CHANNEL, isSuccess ? "The slider was stopped in time" : "The slider was missed");
  // Has to start before the reset below, because HideSoon finds its object through curQTEIndex.
  StartRoutine(HideSoon());
  // Cleared before the message goes out, so an exit sent in answer finds no open prompt and merely
  // turns the collider off.
  curQTEIndex.reset();
  Bus::SendMessage(isSuccess ? MsgConst::Msg_QTE_Slider_Success : MsgConst::Msg_QTE_Slider_Fail, -1);
}

Routine SliderQTEControl::HideSoon() {
  // Taken before the wait, as curQTEIndex is empty by the next frame. That one frame is how long
  // the mark of the result stays visible.
  auto shown = Part("");
  AWAIT(NextFrame());
  shown->SetActive(false);
}

void SliderQTEControl::OnMsg_SliderExit() {
  object->Get<BoxCollider>()->SetEnabled(false);
  // After a judgement there is nothing left to close. A prompt still open is shown as missed, but
  // no result is sent.
  if (!curQTEIndex) return;
  for (auto* shown : {"BG/Dark", "Hand/Dark"}) Part(shown)->SetActive(true);
  Part("Hand")->Get<PositionTween>()->SetEnabled(false);
  StartRoutine(HideSoon());
  curQTEIndex.reset();
}

// ---- Only for the eye

void AcionQuickHitFakeQTEControl::StartQTE(float duration, const std::string& posString) {
  // Text without exactly three parts, such as an empty one, leaves the place as it is.
  if (Split(posString, ',').size() == 3)
    Hit->object->localPosition = Ex::ParseVector3(posString, Hit->object->localPosition);
  object->SetActive(true);
  StartRoutine(Run(duration));
}

// Takes startAnimTime + duration + endAnimTime in all: 0.3, 2 and 0.2 make 2.5 s. It reads no
// input and reports no result.
Routine AcionQuickHitFakeQTEControl::Run(float duration) {
  Hit->Play("QTE QuickHit1", 0);
  AWAIT(RealSeconds(startAnimTime));
  Hit->Play("QTE QuickHit2", 0);
  AWAIT(RealSeconds(duration));
  SoundManager::PlayUISound(UISoundID::StoryQTEButtonBreak);
  Hit->Play("QTE QuickHit3", 0);
  AWAIT(RealSeconds(endAnimTime));
  object->SetActive(false);
}

SCREEN(QTEScreenPanel);
