#pragma once
#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "core/Xml.h"
#include "engine/scene/Component.h"
#include "lang/Action.h"

class Animator;
class XoqLevelLogicInterface;
class XoqStoryMovie;

Handle<XoqLevelLogicInterface> Game();  // what the level does in the game; absent in previews

// Something that a story movie does at one of its times. The movie's file has it as an element whose attributes are its
// fields.
class MFE_Base : public Component {
 public:
  virtual void LoadFrameEvent(const XmlNode& element);

  virtual void ExcuteEvent() {}                // its time has come
  virtual void TSReset() { Stop(); }           // the movie goes back to before it
  virtual void Jump() { SetEnabled(true); }    // the movie is past it, whether it has happened or not
  virtual void Finish() { SetEnabled(true); }  // the movie ends; so
  virtual void Pause() { SetEnabled(false); }  // only if it has happened
  virtual void Resume() { SetEnabled(true); }
  void Update() override;

 protected:
  Handle<XoqStoryMovie> Movie() const;

  // From the next frame on, shows each share of the way, the last time 1. One change at a time.
  void Over(float seconds, std::function<void(float)> show);
  void After(float seconds, Action<> then);
  void Stop();  // both
  void StopWaiting() { then_ = nullptr; }

  // Once an action that was just begun has run through; never for one that goes on and on.
  Routine ReturnTo(Handle<Animator> animator, std::string state);

 private:
  std::function<void(float)> show_;
  Action<> then_;
  float way_ = 0, past_ = 0;  // of the change, s
  float delay_ = 0, waited_ = 0;
};

struct FrameEventClass {
  std::string_view classType;
  const ComponentType& (*type)();
};
std::span<const FrameEventClass> PoseEvents();
std::span<const FrameEventClass> CameraEvents();
std::span<const FrameEventClass> ItemEvents();
std::span<const FrameEventClass> FlowEvents();
const ComponentType* FindFrameEvent(std::string_view classType);  // as files call it, or nothing
