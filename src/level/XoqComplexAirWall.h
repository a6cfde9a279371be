#pragma once
#include "level/XoqComplexBase.h"

class XmlNode;

// What the hero can't see and can't pass, and areas of fights. Its children open and close by name.
class XoqComplexAirWall final : public XoqComplexBase {
 public:
  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;
  void Start() override;

 private:
  void LoadWall(const XmlNode& node);
};
