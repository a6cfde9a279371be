#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/Lang.h"

class AIGraph;
class AILinkNode;

// A monster's state machine as a drawing: a node for each state, and one for each way from a state to another.
class AINode : public Object {
 public:
  std::string name;
  Vector2 position;

 protected:
  friend class AIGraph;
  AIGraph* graph_ = nullptr;
};

struct AIStateEvent {
  std::string Describ, Type, Value;
};
struct AILinkCondition {
  std::string Describ, Type, Value, Group;
  float fDisplayPer = 0.1f;
};

class AIStateNode final : public AINode {
 public:
  std::string ActionName, GroupName;
  std::vector<AIStateEvent> Events;
  std::vector<Handle<AILinkNode>> LinkInNodes, LinkOutNodes;

  const std::string& StateName() const { return stateName_; }
  void SetStateName(const std::string& name);  // its links are called after it
  bool IsStart() const { return isStart_; }
  void SetIsStart(bool isStart);                       // there is one at most
  void SetStart(bool isStart) { isStart_ = isStart; }  // whatever the others are

  Vector3 XYZ() const { return {position.x * 10, position.y * -10, 0}; }
  void SetXYZ(Vector3 place);
  Vector3 SXYZ() const { return sxyz_ == Vector3::zero ? Vector3{25, 12, 1} : sxyz_; }
  void SetSXYZ(Vector3 size) { sxyz_ = size; }

  std::string LegalityCheck() const;  // empty: nothing is wrong
  void RePosLinkInNodes();            // one below the other, before it

 private:
  std::string stateName_ = "给我起名字啊";
  bool isStart_ = false;
  Vector3 sxyz_;
};

class AILinkNode final : public AINode {
 public:
  std::vector<AILinkCondition> Conditions;
  Handle<AIStateNode> StateInNode, StateOutNode;

  const std::string& linkName() const { return linkName_; }
  const std::string& Key() const { return key_; }
  void SetStateIn(const std::string& state);  // where it comes from; nothing for an unknown one
  void SetLinkOut(const std::string& state);  // where it leads
  void UpdateStateNodes();                    // takes their names
  std::string LegalityCheck() const;

 private:
  std::string linkName_ = "Who I am", key_ = "link";
};

class AIGraph {
 public:
  std::string xmlFilePath, xmlFileName, RoleID;  // of the machine that it shows

  Handle<AIStateNode> AddState();
  Handle<AILinkNode> AddLink();
  template <class Node>
  std::vector<Handle<Node>> GetNodes() const {
    std::vector<Handle<Node>> nodes;
    for (auto& node : nodes_)
      if (auto* wanted = dynamic_cast<Node*>(node.get())) nodes.push_back(wanted);
    return nodes;
  }
  Handle<AIStateNode> GetStateNode(const std::string& name) const;
  void SetStateIsStartFalse(const AIStateNode& but);
  void RePosLinkNodes();
  void RemoveAllNode() { nodes_.clear(); }
  // What is wrong, and with which node; empty: nothing.
  std::string NodesLegalityCheck(Handle<AINode>& errorNode) const;

 private:
  std::vector<std::unique_ptr<AINode>> nodes_;
};
