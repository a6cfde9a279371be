/*
 * Holds the handlers of a level by channel name and calls them at once, within the send. Receivers
 * add and remove themselves through the instance, while senders need to know only a name. Nothing
 * is kept for later: a message to a channel without handlers ends in a warning and is lost.
 */
#include "level/XoqEventManager.h"

#include "core/Logger.h"
#include "core/Xml.h"
#include "data/DataFiles.h"
#include "engine/scene/Scenes.h"
#include "level/XoqTriggerActionType.h"

namespace {

constexpr auto kChannel = LoggerChannel::EDITOR_CHANNEL;

void WarnOfNobody(const std::string& channel) { Logger::Warn(kChannel, "Nobody listens to the event " + channel); }

}  // namespace

Handle<XoqEventManager> XoqEventManager::Instance() {
  // The scene is searched only while the handle is empty, since Awake and OnEnable set it too.
  if (!instance_)
    if (auto object = Scenes::Find("New XoqEventManager")) instance_ = object->Get<XoqEventManager>();
  return instance_;
}

void XoqEventManager::SendToLevel(const std::string& channel, XoqTriggerActionType action,
                                  const std::vector<std::string>& params) {
  if (auto bus = Instance()) bus->SendEvent(channel, action, params);
}

void XoqEventManager::RegisterEvent(const std::string& channel, XoqEventHandler handler) {
  if (channel.empty()) return Logger::Error(kChannel, "An event has no name");
  channels_[channel].Add(std::move(handler));
}

void XoqEventManager::RemoveEvent(const std::string& channel, const XoqEventHandler& handler) {
  auto found = channels_.find(channel);
  if (found == channels_.end()) return WarnOfNobody(channel);
  found->second.Remove(handler);
  // An emptied channel goes away, so a name that is found has a handler and SendEvent can warn by
  // the lookup alone.
  if (found->second.IsEmpty()) channels_.erase(found);
}

void XoqEventManager::SendEvent(const std::string& channel, XoqTriggerActionType action,
                                const std::vector<std::string>& params) {
  auto found = channels_.find(channel);
  if (found == channels_.end()) return WarnOfNobody(channel);
  auto listeners = found->second;  // one of them may remove the channel
  listeners(action, params);
}

void XoqEventManager::LoadXML(const std::string& path) {
  XmlDocument document;
  CommonUtil::LoadXml(document, path);
  auto root = document.Root("EventLists");
  if (!root) return Console::Error("A level's kind of loading is unknown");
  // Cleared only after the root is checked, so a file of another kind leaves the old list.
  eventList.clear();
  for (auto& item : root.Children()) eventList.push_back(item.Child("name").Text());
}
