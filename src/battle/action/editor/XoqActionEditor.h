#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

// An action file of a model as a tree in the editing scene: its points, its areas, and the events of each action.
class XoqActionEditor final : public Component {
 public:
  static constexpr const char* VERSION = "1.0.1";  // others are not read
  float beHittedRadius = 1;

  void LoadXML(const std::string& path);
  void SaveXML(const std::string& path);

 private:
  std::string xmlPath;
};

// One action of it, with a file of its own.
class XoqActionItem final : public Component {
 public:
  void LoadXML(const std::string& path);
  void SaveXML(const std::string& path);

 private:
  std::string xmlPath;
};
