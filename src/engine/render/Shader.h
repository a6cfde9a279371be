#pragma once
#include <string>
#include <vector>

#include "engine/render/ShaderValues.h"
#include "engine/scene/Asset.h"

// How something is drawn. Here it is a name and what it can be told.
class Shader final : public Asset {
 public:
  struct Property {
    std::string name;
    Vector4 value;  // unless a material sets it
    void Fields(FieldList& f) { f("name", name)("value", value, Optional); }
  };
  std::vector<Property> properties;
  bool isSupported = true;
  int32 maximumDetail = -1;  // largest level of detail; -1: as the quality settings say

  static Handle<Shader> Find(std::string_view name) { return Asset::Find<Shader>(name); }
  const Property* FindProperty(std::string_view property) const;

  void Fields(FieldList& f) {
    f("name", name)("properties", properties, Optional)("isSupported", isSupported, Optional);
  }
};

// What all shaders see.
class ShaderGlobals {
 public:
  static ShaderValues& Values();
  static void EnableKeyword(const std::string& keyword, bool on = true);
  static bool IsKeywordEnabled(const std::string& keyword);
};
