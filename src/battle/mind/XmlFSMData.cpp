/*
 * Reads a monster's mind from its XML file into a list of states with their links, grouped
 * conditions and events, and keeps it by name. GetFsmStateMap looks among the known ones first and
 * otherwise has ReadState build each state. A required list that is missing goes to Give, while a
 * short name is only logged.
 */
#include "battle/mind/XmlFSMData.h"

#include "core/Logger.h"
#include "core/Xml.h"
#include "core/ex/Parse.h"
#include "data/DataFiles.h"

namespace {

std::string StateName(const XmlNode& node, const char* attribute, const char* complaint, const std::string& file) {
  std::string name = Lower(node.Attribute(attribute));
  // A name under 5 bytes is still returned: "run" is logged and used, "state1" passes quietly.
  if (name.size() < 5) Logger::Error(LoggerChannel::LOADING_CHANNEL, complaint, name, " ", file);
  return name;
}

// A list that must be there.
std::vector<XmlNode> ListOf(const XmlNode& node, const char* name) {
  const XmlNode list = node.Child(name);
  if (!list) Give("no " + std::string(name));
  return list.Children();
}

// Conditions of group 0, of group 1 and so on, up to the first number that has none.
std::vector<std::vector<ConditionNode>> ReadConditions(const XmlNode& link) {
  const auto nodes = ListOf(link, "ConditionList");
  std::vector<std::vector<ConditionNode>> groups;
  // Conditions numbered 0, 0, 1 and 3 make two groups, and the one in 3 is left out. A condition
  // without a number belongs to group 0.
  for (int32 number = 0;; number++) {
    std::vector<ConditionNode> group;
    for (auto& node : nodes)
      if (Ex::ParseInt(node.Attribute("ConditionGroup", "0")) == number)
        group.push_back({node.Attribute("type"), Split(node.Attribute("val", ""), ',')});
    if (group.empty()) return groups;
    groups.push_back(std::move(group));
  }
}

FsmState ReadState(const XmlNode& node, const std::string& file) {
  FsmState state;
  state.Name = StateName(node, "name", "A state has a bad name: ", file);
  state.isStart = Lower(node.Attribute("isStart", "")) == "true";
  state.ActionName = Lower(node.Attribute("default_action", ""));
  // A state without an action of its own plays the one called like itself.
  if (state.ActionName.empty()) state.ActionName = state.Name;
  state.StateGroupName = Lower(node.Attribute("state_group", ""));
  // Events may be missing altogether, but the list of links below must be there, even if it is
  // empty.
  if (const XmlNode events = node.Child("EventList"))
    for (auto& event : events.Children())
      state.Events.push_back({event.Attribute("type"), Split(event.Attribute("val", ""), ',')});
  for (auto& link : ListOf(node, "LinkOutList"))
    state.Dests.push_back({StateName(link, "to", "ssto error ", file), ReadConditions(link)});
  return state;
}

}  // namespace

std::shared_ptr<const FsmStateMap> XmlFSMData::GetFsmStateMap(const std::string& name) {
  if (name.empty()) return nullptr;
  if (auto* known = maps_.Find(name)) return *known;
  auto map = std::make_shared<FsmStateMap>();
  const bool isRead = Guard("monster mind", [&] {
    XmlDocument document;
    CommonUtil::LoadXml(document, "/data/xml/XmlFsm/" + name + ".xml");
    for (auto& node : ListOf(document.Root("StateMachine"), "StateNodeList")) map->push_back(ReadState(node, name));
  });
  // The map is stored only after the whole file was read, so a half-filled one is never handed
  // out, and a failed name is tried again at the next call.
  if (!isRead) return nullptr;
  maps_[name] = map;
  return map;
}
