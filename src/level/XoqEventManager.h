#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "level/XoqComplexBase.h"

// The event bus of a level: channels by name. A message reaches whoever listens to its channel now.
class XoqEventManager final : public Component, public XoqComplexXMLInterface {
 public:
  using XoqEventHandler = Action<XoqTriggerActionType, const std::vector<std::string>&>;

  static Handle<XoqEventManager> Instance();  // of the present level; absent while there is none
  // For those outside of the level: nothing happens without one.
  static void SendToLevel(const std::string& channel, XoqTriggerActionType action,
                          const std::vector<std::string>& params = {});

  void RegisterEvent(const std::string& channel, XoqEventHandler handler);  // twice: it is called twice
  void RemoveEvent(const std::string& channel, const XoqEventHandler& handler);
  void SendEvent(const std::string& channel, XoqTriggerActionType action, const std::vector<std::string>& params);
  void Clear() { channels_.clear(); }

  std::vector<std::string> eventList;  // the channels that its file tells of, for editors
  void LoadXML(const std::string& path) override;
  void Awake() override { instance_ = this; }
  void OnEnable() override { instance_ = this; }

 private:
  static inline Handle<XoqEventManager> instance_;  // the latest
  std::unordered_map<std::string, Event<XoqTriggerActionType, const std::vector<std::string>&>> channels_;
};
