#pragma once
#include <memory>
#include <string>
#include <vector>

#include "battle/mind/FsmConditions.h"
#include "battle/mind/FsmStateEvents.h"

// ---- The mind of a kind of monster, as its file has it. Names of states and actions are in lower case.

struct ConditionNode {
  std::string Name;
  std::vector<std::string> Params;
};
struct LinkState {
  std::string mStateName;                                      // where it leads
  std::vector<std::vector<ConditionNode>> mAllConditionsList;  // groups; how they combine is up to FsmConditions
};
struct EventNode {
  std::string Name;
  std::vector<std::string> Params;  // first when: 1 on entering, 3 on leaving, 2 every so many seconds, which follow
};
struct FsmState {
  bool isStart = false;
  std::string Name;
  std::string ActionName;  // what it plays
  std::string StateGroupName;
  std::vector<LinkState> Dests;  // the first that may be taken is
  std::vector<EventNode> Events;
};
using FsmStateMap = std::vector<FsmState>;

// The minds of all monsters, by the name of their file. Each is read once.
class XmlFSMData {
 public:
  void Load() {}
  std::shared_ptr<const FsmStateMap> GetFsmStateMap(const std::string& name);  // absent when it can't be read

  FsmConditions mFsmConditions;
  FsmStateEvents mFsmEvents;

 private:
  Map<std::string, std::shared_ptr<const FsmStateMap>> maps_;
};
