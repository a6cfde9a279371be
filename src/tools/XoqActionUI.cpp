/*
 * Two preview panels for a model's animations share one base, which finds the model by name,
 * gathers the panel's controls by path and writes the time labels. In XoqActionUI the slider
 * drives the pose: while isDebug is set, each Update plays the chosen action at the slider's
 * share, and a run started by playAnimation falls back to that hold at its end. In
 * XoqActionEffectUI it is the other way round, as Update reads the animator and moves the slider
 * after it. Both Start methods must call the base first, because they bind to parts that it looks
 * up. The time scale is global, so both panels act on the same one.
 */
#include "tools/XoqActionUI.h"

#include "app/AppGlobal.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"
#include "lang/Console.h"
#include "lang/Numbers.h"
#include "ui/SmallWords.h"

namespace XoqGame::action {

// ---- Both

template <class T>
Handle<T> ActionPreview::Part(const char* path) const {
  // The path is relative to this panel's object and must exist, since the result of Find is used
  // at once.
  return object->Find(path)->Get<T>();
}

void ActionPreview::Start() {
  hero = Scenes::FindRoot(heroName);
  _animator = hero->Get<Animator>();
  playBtn = object->Find("play");
  debugBtn = object->Find("debug");
  actionTimeSlider = Part<Slider>("slider/Slider");
  timeScaleSlider = Part<Slider>("time");
  timeScaleText = Part<Label>("time/ts");
  actionCurrentTime = Part<Label>("slider/currentFrame");
  actionTotalTime = Part<Label>("slider/totalFrame");
  marker1 = {Part<Slider>("slider/slider1"), Part<Label>("slider/slider1/Handle Slide Area/Handle/des")};
  marker2 = {Part<Slider>("slider/slider2"), Part<Label>("slider/slider2/Handle Slide Area/Handle/des")};
  ::Show(marker1.slider, false);
  ::Show(marker2.slider, false);
  // Written by hand once, because the listener added next hears only later changes.
  timeScaleText->SetText(ToText(timeScaleSlider->Value()));
  timeScaleSlider->onChange.Add(On<&ActionPreview::TimeScaleChange>(this));
  BindClick(debugBtn, On<&ActionPreview::DebugAnimation>(this));
}

float ActionPreview::ActionTimeSliderValue() const { return actionTimeSlider->Value(); }

// The scale that takes effect is read back from the slider, so the slider has the last word on the
// value.
void ActionPreview::SetTimeScale(float value) {
  timeScaleSlider->SetValue(value);
  TimeScaleChange();
}

void ActionPreview::TimeScaleChange() {
  Time::timeScale = timeScaleSlider->Value();
  timeScaleText->SetText(ToText(Time::timeScale));
}

void ActionPreview::Marker::Show(bool isDisplay, float percent, const std::string& des) const {
  text->SetText(des);
  ::Show(slider, isDisplay);
  slider->SetValue(percent);
}

// With the slider at 0.25 and a length of 2, the current time shows 0.25 and 0.5. Just one of the
// two buttons is visible: play while the pose is held, debug while it isn't.
void ActionPreview::ShowTime(float length) const {
  const float share = actionTimeSlider->Value();
  actionTotalTime->SetText(ToText(length));
  actionCurrentTime->SetText(ToText(share) + " / " + ToText(share * length));
  ::Show(debugBtn, !isDebug);
  ::Show(playBtn, isDebug);
}

// ---- Any action

void XoqActionUI::Fields(FieldList& f) {
  ActionPreview::Fields(f);
  f("UIButton", UIButton)("maxDis", maxDis, Optional)("minDis", minDis, Optional);
}

void XoqActionUI::Start() {
  Instance = this;
  ActionPreview::Start();
  BindClick(playBtn, On<&XoqActionUI::playAnimation>(this));
  actionTimeSlider->onChange.Add(On<&XoqActionUI::timeValueChange>(this));  // without a listener it is a mere gauge
  // A model that brings its own list keeps it; otherwise the clip names stand in as names of
  // states to play.
  if (!hero->Get<XoqActionState>()) {
    auto states = hero->Add<XoqActionState>();
    for (auto& clip : _animator->controller->clips) states->stateNames.push_back(clip.name);
  }
  FillList();
}

void XoqActionUI::FillList() {
  constexpr int32 kRowHeight = 40;
  const auto& names = hero->Get<XoqActionState>()->stateNames;
  const auto count = static_cast<int32>(names.size());
  // The hold is on from the constructor, so Update needs a name to play before any row is clicked.
  if (!names.empty()) currentActionState = names[0];
  auto content = object->Find("actions/content");
  if (auto back = content->Get<Widget>()) back->SetHeight(kRowHeight * (count + 1));
  for (int32 i = 0; i < count; i++) {
    const std::string& name = names[static_cast<size_t>(i)];
    auto row = AddChild(content, UIButton);
    row->name = name;
    // Rows go down from above the middle: five of them stand at 80, 40, 0, -40 and -80, four at
    // 80, 40, 0 and -40.
    row->localPosition = {0, static_cast<float>((count / 2 - i) * kRowHeight), 0};
    row->GetBelow<Label>(true)->SetText(name);
    // The name is copied into the handler, as the reference points into the list of names. A click
    // only changes the choice; an action that is running goes on to its end first.
    BindClick(row, {this, [this, name] {
                      Console::Info(name);
                      currentActionState = name;
                    }});
  }
}

void XoqActionUI::Update() {
  const AnimatorStateInfo now = _animator->Current();
  ShowTime(now.length);
  // Held, the pose is set anew each frame, which is why moving the slider needs no listener. After
  // a full run the hold returns, and the pose goes to wherever the slider stands, since playing
  // doesn't move it.
  if (isDebug)
    _animator->Play(currentActionState, actionTimeSlider->Value());
  else if (now.normalizedTime >= 1)
    isDebug = true;
  Part<Label>("currentAction/content")->SetText(currentActionState);
  // The aim is renewed each frame, so CameraMove, which goes along the camera's forward direction,
  // heads for the model's first child.
  if (hero->ChildCount() > 0) AppGlobal::MainCamera()->LookAt(hero->Child(0)->Position());
}

// Only sets what to show; the next Update plays it, held at normalTime, a share of the length.
void XoqActionUI::PlayAction(const std::string& actionName, float normalTime) {
  isDebug = true;
  currentActionState = actionName;
  actionTimeSlider->SetValue(normalTime);
}

void XoqActionUI::DisplayPoint1(bool isDisplay, float percent, const std::string& des) const {
  marker1.Show(isDisplay, percent, des);
}
void XoqActionUI::DisplayPoint2(bool isDisplay, float percent, const std::string& des) const {
  marker2.Show(isDisplay, percent, des);
}

// Starts at 0 wherever the slider is. The hold must end here, or Update would put the slider's
// pose back. The scale is read again in case something else has changed the global one.
void XoqActionUI::playAnimation() {
  isDebug = false;
  Time::timeScale = timeScaleSlider->Value();
  _animator->Play(currentActionState, 0);
}

void XoqActionUI::RestPos() {
  hero->SetPosition(Vector3::zero);
  hero->SetRotation({});
  AppGlobal::MainCamera()->SetPosition({0, 1, -10});
}

// Turning about the hero keeps the distance, so the limits of CameraMove needn't be checked.
void XoqActionUI::CameraRotate(float _speed) {
  AppGlobal::MainCamera()->RotateAround(hero->Position(), hero->Up(), _speed);
}

// Steps first, then measures and takes the step back if it went too far. With minDis 1, a step of
// 0.5 straight at the hero from 2 is kept, but from 1.2 it would end at 0.7 and is undone.
void XoqActionUI::CameraMove(float _speed) {
  auto camera = AppGlobal::MainCamera();
  const Vector3 before = camera->Position();
  camera->Translate(camera->Forward() * _speed);
  const float distance = (camera->Position() - hero->Position()).Length();
  // Each limit binds in one direction only, so a camera that is already out of range can still
  // come back.
  if ((_speed <= 0 || distance >= minDis) && (_speed >= 0 || distance <= maxDis)) return;
  Console::Error("The camera goes no further");
  camera->SetPosition(before);
}

// ---- What plays now

void XoqActionEffectUI::Fields(FieldList& f) {
  ActionPreview::Fields(f);
  f("curAction", curAction);
}

void XoqActionEffectUI::Start() {
  Instance = this;
  ActionPreview::Start();
  BindClick(playBtn, On<&XoqActionEffectUI::NotDeBug>(this));
}

void XoqActionEffectUI::Update() {
  curASI = _animator->Current();
  std::string name;
  // The state can only be asked whether it has a given name, so the clips are tried in turn. The
  // first match counts; without one the label is emptied.
  for (auto& clip : _animator->controller->clips)
    if (name.empty() && curASI.IsName(clip.name)) name = clip.name;
  curAction->SetText(name);
  if (curASI.length > 0) actionTimeSlider->SetValue(curASI.normalizedTime / curASI.length);
  ShowTime(curASI.length);
}

// Nothing is played here. The slider keeps this value only until an Update finds a state with a
// length.
void XoqActionEffectUI::PlayAction(const std::string& actionName, float normalTime) {
  currentActionState = actionName;
  actionTimeSlider->SetValue(normalTime);
}

// The position is divided by the length seen in the last Update: 0.5 in an action of length 2
// lands at 0.25. At length 0 it is passed on as it is, which avoids a division by zero.
void XoqActionEffectUI::DisplayPoint1(bool isDisplay, float percent, const std::string& des) const {
  marker1.Show(isDisplay, curASI.length > 0 ? percent / curASI.length : percent, des);
}
void XoqActionEffectUI::DisplayPoint2(bool isDisplay, float percent, const std::string& des) const {
  marker2.Show(isDisplay, curASI.length > 0 ? percent / curASI.length : percent, des);
}

// Answers from the state kept by the last Update, not from the animator itself.
bool XoqActionEffectUI::CheckIsCurASI(const std::string& _actionName) const {
  Logger::Warn(LoggerChannel::EDITOR_CHANNEL, "Is this played?", _actionName);
  return curASI.IsName(_actionName);
}

void XoqActionEffectUI::ChangeTimeScale() { Time::timeScale = timeScaleSlider->Value(); }

}  // namespace XoqGame::action
