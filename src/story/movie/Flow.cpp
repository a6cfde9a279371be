// Sounds and effects, dialogues, tests of the player, and the course of the movie itself.
#include "app/AppGlobal.h"
#include "battle/action/XoqActionUtil.h"
#include "battle/flow/BattleLogicManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "engine/scene/SceneObject.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "player/QTEScreenPanel.h"
#include "story/PlotManager.h"
#include "story/StoryQTE.h"
#include "story/XoqStoryMovie.h"
#include "story/movie/MFE_Base.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"

namespace {

// ---- What is seen and heard

class MFE_PlayEffect final : public MFE_Base {
 public:
  std::string effectName, parentPath;
  Vector3 localPos, localElu;
  float existTime = 0;

  // The resource may arrive after this event is gone, so the callback holds a handle and tests it
  // before Play.
  void ExcuteEvent() override {
    constexpr int32 kEffect = 1;
    if (auto game = Game())
      game->LoadResource(kEffect, effectName, [self = Handle(this)](Handle<Object> loaded) {
        if (auto model = loaded.As<SceneObject>(); model && self) self->Play(model);
      });
  }
  void TSReset() override {
    // Jump and Finish are not overridden, so they leave the effect in the scene; only existTime or
    // going back removes it.
    if (effect_) Destroy(effect_);
  }
  void Fields(FieldList& f) override {
    f("effectName", effectName)("parentPath", parentPath)("localPos", localPos)("localElu", localElu);
    f("existTime", existTime);
  }

 private:
  void Play(Handle<SceneObject> model) {
    // Works on a copy placed under parentPath and sets the pose afterwards, because the pose is
    // relative to that parent.
    effect_ = model->Copy(XoqGameComplexUtil::Find(parentPath));
    effect_->localPosition = localPos;
    effect_->SetLocalEulerAngles(localElu);
    XoqActionUtil::playParticles(effect_);
    if (existTime > 0) Destroy(effect_, existTime);
  }
  Handle<SceneObject> effect_;
};

class MFE_PlaySound final : public MFE_Base {
 public:
  std::string soundName;
  void ExcuteEvent() override {
    if (auto game = Game()) game->PlaySound(soundName);
  }
  void Fields(FieldList& f) override { f("soundName", soundName); }
};
class MFE_PlayBGM final : public MFE_Base {
 public:
  std::string bgmName;
  void ExcuteEvent() override {
    if (auto game = Game()) game->PlayBGM(bgmName);
  }
  void Fields(FieldList& f) override { f("bgmName", bgmName); }
};

// ---- The course of the movie

class MFE_FinishMovie final : public MFE_Base {
 public:
  void ExcuteEvent() override { Movie()->EndStoryMovie(); }
  // A movie that is jumped over still has to end here; the base call alone would only enable the
  // component.
  void Jump() override {
    MFE_Base::Jump();
    ExcuteEvent();
  }
};

class DelayedEvent : public MFE_Base {
 public:
  float delay = 0;
  // Without a delay Act runs within this call. Otherwise Update counts the time, and a Jump,
  // Finish or TSReset before it is up drops the action, so a skipped dialogue or message doesn't
  // happen.
  void ExcuteEvent() override { delay > 0 ? After(delay, On<&DelayedEvent::Act>(this)) : Act(); }
  void Jump() override {
    MFE_Base::Jump();
    Stop();
  }
  void Finish() override { Jump(); }
  void Fields(FieldList& f) override { f("delay", delay); }

 protected:
  virtual void Act() = 0;
};

// The movie waits for the end of the dialogue.
class MFE_PlayPlotDialog final : public DelayedEvent {
 public:
  int32 plotDialogId = 0;
  void Fields(FieldList& f) override {
    DelayedEvent::Fields(f);
    f("plotDialogId", plotDialogId);
  }

 private:
  void Act() override {
    // Builds the callback for one event. It holds the movie, not this object, and tests it when it
    // runs, since the dialogue may end after the movie has gone.
    auto tell = [movie = Movie()](XoqMovieEventType event) {
      return [movie, event] {
        if (movie) movie->ExcuteEvent(event, "");
      };
    };
    // Both callbacks have the same type, so the compiler wouldn't notice a swap: the resuming one
    // goes first.
    PlotManager::TriggerPlot(plotDialogId, tell(XoqMovieEventType::ResumeMovie), tell(XoqMovieEventType::PauseMovie));
  }
};

NAMED_ENUM(XoqMovieEventTriggerType, Null, CheckObjectExist, CheckMonsterExist);

class MFE_SendEvent final : public DelayedEvent {
 public:
  XoqMovieEventTriggerType triggerType = XoqMovieEventTriggerType::Null;  // what must be there
  std::string triggerAssistStr;                                           // its path, or its row
  XoqMovieEventType storyEvent = XoqMovieEventType::Null;
  std::string assistStr;
  void Fields(FieldList& f) override {
    DelayedEvent::Fields(f);
    f("triggerType", triggerType)("triggerAssistStr", triggerAssistStr)("storyEvent", storyEvent);
    f("assistStr", assistStr);
  }

 private:
  // Asked when Act runs, so after the delay and not when the event's time comes. An object that is
  // there but not active counts as missing, and Null asks for nothing.
  bool IsThere() const {
    switch (triggerType) {
      case XoqMovieEventTriggerType::CheckObjectExist: {
        auto object = XoqGameComplexUtil::Find(triggerAssistStr);
        return object && object->ActiveSelf();
      }
      case XoqMovieEventTriggerType::CheckMonsterExist:
        return BattleLogicManager::Instance()->CheckEntityByID(Ex::ParseInt(triggerAssistStr));
      default: return true;
    }
  }
  void Act() override {
    if (IsThere()) Movie()->ExcuteEvent(storyEvent, assistStr);
  }
};

// ---- Tests of the player

// The world slows down or stands until it is over. Who fails sees a movie again from its beginning.
class AddStoryQTE : public MFE_Base {
 public:
  float timeScale = 0;
  std::string movieNameOnFail;

  // Starts the test and returns; the result comes later as a message. From here until End the
  // listeners, the pointer and the time scale belong together, and isListening_ tells that the
  // test is running.
  void ExcuteEvent() override {
    auto screen = GameUIRoots::Get<QTEScreenPanel>();
    if (!screen) return;  // nobody could pass
    Listen(true);
    pointer_ = true;
    AppGlobal::SetTimerScale(timeScale);
    Enter(*screen);
  }
  void TSReset() override { Break(); }
  void Jump() override { Break(); }
  void Finish() override { Break(); }
  void OnDestroy() override { Break(); }
  void Fields(FieldList& f) override { f("timeScale", timeScale)("movieName", movieNameOnFail); }

 protected:
  virtual void Enter(QTEScreenPanel& screen) = 0;

 private:
  using Bus = MessageDispatcher<MsgConst>;
  void Listen(bool on) {
    // The exchange stores the new state and gives back the old one, so asking for the same state
    // twice adds or removes no listener twice.
    if (std::exchange(isListening_, on) == on) return;
    // The handlers are made anew on each call, so removal needs two handlers of the same method
    // and object to compare equal.
    const Bus::MessageHandler passed = On<&AddStoryQTE::OnSuccess>(this), failed = On<&AddStoryQTE::OnFail>(this);
    if (on) {
      Bus::AddListener(MsgConst::Msg_Story_QTE_Success, passed);
      Bus::AddListener(MsgConst::Msg_Story_QTE_Fail, failed);
    } else {
      Bus::RemoveListener(MsgConst::Msg_Story_QTE_Success, passed);
      Bus::RemoveListener(MsgConst::Msg_Story_QTE_Fail, failed);
    }
  }
  void End() {
    Listen(false);
    pointer_ = false;
    AppGlobal::ResetTimerScale();
  }
  void Break() {
    // Without a running test there is nothing to undo, and the time scale and the panel could
    // belong to another event.
    if (!isListening_) return;
    End();
    // Only a test that is broken off calls ExitStory; after a success or a failure End is enough
    // here.
    if (auto screen = GameUIRoots::Get<QTEScreenPanel>()) screen->ExitStory();
  }
  // The message isn't looked at, so each test that is listening takes the result as its own.
  void OnSuccess(const Message<MsgConst>&) { End(); }
  void OnFail(const Message<MsgConst>&) {
    // Must come before the restart, which may reset this event: Break then finds isListening_
    // false and does nothing.
    End();
    XoqEventManager::SendToLevel(ConstComplexEvent::LevelEvents, XoqTriggerActionType::Level_ReStart_StoryMovie,
                                 {movieNameOnFail});
  }
  bool isListening_ = false;
  Held<HoldJoystick> pointer_;  // films hide it, and here one clicks and swipes
};

class MFE_AddStoryQTE_QuickHit final : public AddStoryQTE {
 public:
  QuickHitData data;
  void Fields(FieldList& f) override {
    AddStoryQTE::Fields(f);
    // The attribute names are those of the movie files and differ from the members of data, so
    // either can't be renamed to match without care for the other.
    f("duration", data.Duration)("pos", data.HitPos)("count", data.HitCount);
  }

 private:
  void Enter(QTEScreenPanel& screen) override { screen.EnterStoryQuickHit(data); }
};

class MFE_AddStoryQTE_SeriesHit final : public AddStoryQTE {
 public:
  std::vector<SeriesHitPointData> points;
  void LoadFrameEvent(const XmlNode& element) override {
    // The base reads the attributes; then each child adds a point in file order, whatever its
    // element is called. Loading a second time would append the points again.
    AddStoryQTE::LoadFrameEvent(element);
    for (auto& point : element.Children())
      points.push_back({Ex::ParseFloat(point.Attribute("duration", "")),
                        XoqGameComplexUtil::Vector3FromString(point.Attribute("pos", ""))});
  }

 private:
  void Enter(QTEScreenPanel& screen) override { screen.EnterStorySeriesHit(points); }
};

class MFE_AddStoryQTE_Slider final : public AddStoryQTE {
 public:
  SliderData data;
  void Fields(FieldList& f) override {
    AddStoryQTE::Fields(f);
    f("duration", data.Duration)("rot", data.SliderRot)("range", data.AngleRange);
  }

 private:
  void Enter(QTEScreenPanel& screen) override { screen.EnterStorySlider(data); }
};

// A new event class needs a row here, or FindFrameEvent returns nullptr for its string.
constexpr FrameEventClass kRows[] = {
    {"XoqGame.complex.MFE_PlayEffect", ComponentType::Of<MFE_PlayEffect>},
    {"XoqGame.complex.MFE_PlaySound", ComponentType::Of<MFE_PlaySound>},
    {"XoqGame.complex.MFE_PlayBGM", ComponentType::Of<MFE_PlayBGM>},
    {"XoqGame.complex.MFE_FinishMovie", ComponentType::Of<MFE_FinishMovie>},
    {"XoqGame.complex.MFE_PlayPlotDialog", ComponentType::Of<MFE_PlayPlotDialog>},
    {"XoqGame.complex.MFE_SendEvent", ComponentType::Of<MFE_SendEvent>},
    {"XoqGame.complex.MFE_AddStoryQTE_QuickHit", ComponentType::Of<MFE_AddStoryQTE_QuickHit>},
    {"XoqGame.complex.MFE_AddStoryQTE_SeriesHit", ComponentType::Of<MFE_AddStoryQTE_SeriesHit>},
    {"XoqGame.complex.MFE_AddStoryQTE_Slider", ComponentType::Of<MFE_AddStoryQTE_Slider>},
};

}  // namespace

std::span<const FrameEventClass> FlowEvents() { return kRows; }
