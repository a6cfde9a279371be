#pragma once
#include "level/XoqComplexBase.h"

class XmlNode;

// The script of a level. Its children wait for messages and answer with others; and it does what the level's messages
// ask of the game.
class XoqComplexLevelController final : public XoqComplexBase {
 public:
  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;

 private:
  void LoadItem(const XmlNode& node);
};

// Waits for one kind of message and then switches its children on, which send what is written in them.
class XoqComplexLevelTriggerParse final : public Component, public XoqEventInterface {
 public:
  XoqTriggerActionType actionType{};
  std::vector<std::string> Params;  // what the message must be about, for some kinds
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;

 private:
  std::vector<Handle<SceneObject>> Groups() const;
  void ActivateAll();
  void OnBattleFinish(const std::string& battle);
  bool HasGlobalValues() const;
};
