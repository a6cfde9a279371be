#pragma once
#include <string>
#include <vector>

#include "engine/render/Shader.h"

// A shader with values. It takes any value, but has only the properties that its shader declares: writers ask first.
class Material final : public Asset, public ShaderValues {
 public:
  Material() = default;
  explicit Material(Handle<Shader> shader) : shader(shader) {}

  Handle<Shader> shader;
  int32 renderQueue = -1;              // -1: as the shader says
  Map<std::string, std::string> tags;  // in place of the shader's

  Handle<Material> Copy() const;  // whoever asks for it destroys it
  bool HasProperty(std::string_view property) const { return shader && shader->FindProperty(property); }
  void EnableKeyword(const std::string& keyword, bool on = true);
  bool IsKeywordEnabled(const std::string& keyword) const;

  void Fields(FieldList& f) {
    f("name", name)("shader", shader, Optional)("renderQueue", renderQueue, Optional)("tags", tags, Optional);
    f("values", values_, Optional)("keywords", keywords_, Optional);
  }

 private:
  Value Standard(const std::string& property) const override;
  std::vector<std::string> keywords_;
};
