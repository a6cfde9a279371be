/*
 * Holds an editable graph of states and the links between them, and checks whether it is complete.
 * The graph owns all nodes; states and links refer to each other by handles, and Connect keeps
 * both sides in step. A link's label and key come from the names of its states, so SetStateName
 * refreshes the links on both sides. NodesLegalityCheck returns the first complaint, or an empty
 * string.
 */
#include "battle/mind/editor/AIGraph.h"

#include <algorithm>

#include "lang/Console.h"
#include "lang/Text.h"

// ---- States

void AIStateNode::SetStateName(const std::string& newName) {
  if (stateName_ == newName) return;
  stateName_ = newName;
  name = "State " + newName;
  for (auto* links : {&LinkInNodes, &LinkOutNodes})
    for (auto& link : *links) link->UpdateStateNodes();
}

void AIStateNode::SetIsStart(bool isStart) {
  if (isStart_ == isStart) return;
  isStart_ = isStart;
  // Only switching it on clears the others. Switching it off may leave the graph without a start,
  // which NodesLegalityCheck reports.
  if (isStart) graph_->SetStateIsStartFalse(*this);
}

// A tenth of the size with y turned over: (200, 300) becomes (20, -30). The depth is dropped.
void AIStateNode::SetXYZ(Vector3 place) { position = {place.x / 10, place.y / -10}; }

void AIStateNode::RePosLinkInNodes() {
  // Each link moves the top of the column up by 50, half the distance between two, so the column
  // stays centred. For a state at y 0, one link sits at -15 and two sit at -65 and 35.
  float y = position.y + 35 - 50 * static_cast<float>(LinkInNodes.size());
  for (auto& link : LinkInNodes) {
    link->position = {position.x - 150, y};
    y += 100;
  }
}

std::string AIStateNode::LegalityCheck() const {
  const std::string state = "State [" + stateName_ + "]";
  if (Units(stateName_) < 5) return state + "长度不足5位,请在名称前加上state";
  if (LinkInNodes.empty() && LinkOutNodes.empty()) return state + " 没有LinkInNodes和LinkOutNodes";
  for (size_t i = 0; i < Events.size(); i++) {
    const std::string event = state + " [Event " + std::to_string(i) + "] 没有填写";
    if (Events[i].Type.empty()) return event + "type";
    if (Events[i].Value.empty()) return event + "value";
  }
  return "";
}

// ---- Ways between them

static void Connect(Handle<AIStateNode>& end, Handle<AIStateNode> state,
                    std::vector<Handle<AILinkNode>> AIStateNode::*links, AILinkNode& link) {
  // An unknown name leaves the link as it was.
  if (!state) return;
  // Must happen before the end is replaced, or the old state would go on listing the link.
  // Connecting to the same state again moves the link to the end of its list and doesn't double
  // it.
  if (end) std::erase((*end).*links, Handle<AILinkNode>(&link));
  end = state;
  ((*state).*links).push_back(&link);
  link.UpdateStateNodes();
}
void AILinkNode::SetStateIn(const std::string& state) {
  // The state that a link comes in from lists it among its outgoing links; SetLinkOut is the
  // mirror of this.
  Connect(StateInNode, graph_->GetStateNode(state), &AIStateNode::LinkOutNodes, *this);
}
void AILinkNode::SetLinkOut(const std::string& state) {
  Connect(StateOutNode, graph_->GetStateNode(state), &AIStateNode::LinkInNodes, *this);
}

// A new link warns about its other end when the first one is connected.
void AILinkNode::UpdateStateNodes() {
  if (!StateInNode) Console::Warning("InNode isn't connected");
  if (!StateOutNode) Console::Warning("OutNode isn't connected");
  const std::string from = StateInNode ? StateInNode->StateName() : "",
                    to = StateOutNode ? StateOutNode->StateName() : "";
  // Between "idle" and "run" the label is "idle --> run" and the key "idle_To_run". A missing end
  // shows a question in the label but leaves its side of the key empty.
  linkName_ = (StateInNode ? from : "我从哪来？") + " --> " + (StateOutNode ? to : "我到哪里去？");
  name = "Link " + linkName_;
  key_ = from + "_To_" + to;
}

std::string AILinkNode::LegalityCheck() const {
  const std::string link = "Link [" + linkName_ + "] ";
  if (!StateInNode) return link + "没有StateInNode";
  if (!StateOutNode) return link + "没有StateOutNode";
  if (Conditions.empty()) return link + "没有Conditions";
  for (size_t i = 0; i < Conditions.size(); i++) {
    const auto& condition = Conditions[i];
    const std::string message = link + "[Conditions " + std::to_string(i) + "] 没有填写";
    if (condition.Type.empty()) return message + "type";
    // eCon_IsGround may go without a value, and without a value it needs no group either.
    if (condition.Value.empty() && condition.Type != "eCon_IsGround") return message + "value";
    if (!condition.Value.empty() && condition.Group.empty()) return message + "group";
  }
  return "";
}

// ---- All of them

Handle<AIStateNode> AIGraph::AddState() {
  auto node = std::make_unique<AIStateNode>();
  // Needed before the node is used: SetIsStart, SetStateIn and SetLinkOut all go through the
  // graph.
  node->graph_ = this;
  nodes_.push_back(std::move(node));
  return static_cast<AIStateNode*>(nodes_.back().get());
}
Handle<AILinkNode> AIGraph::AddLink() {
  auto node = std::make_unique<AILinkNode>();
  node->graph_ = this;
  nodes_.push_back(std::move(node));
  return static_cast<AILinkNode*>(nodes_.back().get());
}

// Of several states with the same name the first added is found.
Handle<AIStateNode> AIGraph::GetStateNode(const std::string& name) const {
  const auto states = GetNodes<AIStateNode>();
  const auto found = std::ranges::find(states, name, &AIStateNode::StateName);
  return found == states.end() ? nullptr : *found;
}

void AIGraph::SetStateIsStartFalse(const AIStateNode& but) {
  for (auto& state : GetNodes<AIStateNode>())
    if (state.Get() != &but) state->SetStart(false);
}

void AIGraph::RePosLinkNodes() {
  for (auto& state : GetNodes<AIStateNode>()) state->RePosLinkInNodes();
}

std::string AIGraph::NodesLegalityCheck(Handle<AINode>& errorNode) const {
  // Stays null for complaints about the graph as a whole, such as doubled names or the number of
  // starts; only a faulty link or state is handed back.
  errorNode = nullptr;
  for (auto& link : GetNodes<AILinkNode>())
    if (auto message = link->LegalityCheck(); !message.empty()) return errorNode = link, message;

  std::vector<std::string> names;
  // Collects each repetition, so a name used three times appears in it twice.
  std::string twice;
  int starts = 0;
  const auto states = GetNodes<AIStateNode>();
  for (auto& state : states) {
    if (!Has(names, state->StateName()))
      names.push_back(state->StateName());
    else
      twice += "---- " + state->StateName() + " ";
    starts += state->IsStart();
  }
  if (!twice.empty()) return "存在重复的状态:" + twice;
  if (starts > 1) return std::to_string(starts) + "个state是isStart，请检查";
  if (starts == 0) return "没有设置state是isStart，请检查";

  for (auto& state : states)
    if (auto message = state->LegalityCheck(); !message.empty()) return errorNode = state, message;
  return "";
}
