#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

enum class XoqTriggerActionType : int32;

// What a level can list: it reads a file of its own as soon as it is made.
class XoqComplexXMLInterface {
 public:
  virtual ~XoqComplexXMLInterface() = default;
  virtual void LoadXML(const std::string& path) = 0;
};

// Gets what arrives on the channels of its object's receivers.
class XoqEventInterface {
 public:
  virtual ~XoqEventInterface() = default;
  virtual void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) = 0;
};

// A part of a level.
class XoqComplexBase : public Component, public XoqComplexXMLInterface, public XoqEventInterface {
 public:
  std::string xmlPath;
  void ProcessEvent(XoqTriggerActionType, const std::vector<std::string>&) override {}
  void LoadXML(const std::string&) override {}
};
