#pragma once
#include "level/XoqComplexBase.h"

class Collider;
struct Vector3;

// The trigger volumes of a level: its children. They send what is written for the moment when the hero comes, stays or
// goes, or when they are opened or closed.
class XoqComplexTrigger final : public XoqComplexBase {
 public:
  void RepositionTrigger(const std::string& triggerName, Vector3 position);

  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;
  void Start() override;

 private:
  void Open(const std::string& name);  // only the first that is called so
  void SetOpen(const std::vector<std::string>& names, bool isOpen);
  std::vector<Handle<Collider>> triggerObjs_;
};
