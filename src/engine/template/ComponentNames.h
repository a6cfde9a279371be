#pragma once
#include <string_view>

#include "engine/scene/Component.h"

// Classes of components that texts can name, with their namespace if they have one. The engine's own are known; each
// family of the game adds its table.
class ComponentNames {
 public:
  template <class... Classes>
  static void Add() {
    (Add(ComponentType::Of<Classes>()), ...);
  }
  static void Add(const ComponentType& type);
  template <class... Classes>
  static void AddWithFields() {  // and all that their fields refer to
    (AddWithFields(ComponentType::Of<Classes>()), ...);
  }
  static void AddWithFields(const ComponentType& type);
  static const ComponentType* Find(std::string_view name);
};
