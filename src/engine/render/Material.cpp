/*
 * Looks up what a shader declares, and keeps keywords and values for single materials and for the
 * globals that stand beside them. Both kinds of keyword list are changed through Switch.
 */
#include "engine/render/Material.h"

#include <algorithm>

#include "engine/render/Texture.h"
#include "lang/Statics.h"

// The pointer leads into the shader's own list, so it holds only until that list changes.
const Shader::Property* Shader::FindProperty(std::string_view property) const {
  auto found = std::find_if(properties.begin(), properties.end(), [&](auto& entry) { return entry.name == property; });
  return found == properties.end() ? nullptr : &*found;
}

static void Switch(std::vector<std::string>& keywords, const std::string& keyword, bool on) {
  // Erasing first keeps a keyword from being listed twice when it is switched on again.
  std::erase(keywords, keyword);
  if (on) keywords.push_back(keyword);
}

void ShaderValues::Value::Fields(FieldList& f) {
  f("vector", vector, Optional)("texture", texture, Optional)("offset", offset, Optional)("scale", scale, Optional);
}

// --- globals ---

namespace {
struct Globals {
  ShaderValues values;
  std::vector<std::string> keywords;
};
Globals& Current() {
  // Built at first use, so it is ready even for callers that run during static initialization.
  static Globals globals;
  AtReset([] { globals = {}; });
  return globals;
}
}  // namespace

ShaderValues& ShaderGlobals::Values() { return Current().values; }
void ShaderGlobals::EnableKeyword(const std::string& keyword, bool on) { Switch(Current().keywords, keyword, on); }
bool ShaderGlobals::IsKeywordEnabled(const std::string& keyword) { return Has(Current().keywords, keyword); }

// --- materials ---

Handle<Material> Material::Copy() const {
  // The copy refers to the same shader but has its own keyword list, so switching keywords on it
  // leaves the original alone.
  auto* copy = new Material(shader);
  copy->name = name;
  copy->renderQueue = renderQueue;
  copy->tags = tags;
  copy->values_ = values_;
  copy->keywords_ = keywords_;
  return copy;
}

void Material::EnableKeyword(const std::string& keyword, bool on) { Switch(keywords_, keyword, on); }
bool Material::IsKeywordEnabled(const std::string& keyword) const { return Has(keywords_, keyword); }

ShaderValues::Value Material::Standard(const std::string& property) const {
  const Shader::Property* declared = shader ? shader->FindProperty(property) : nullptr;
  // An undeclared property or a missing shader gives a default Value, not an error.
  return declared ? Value{declared->value, {}, {}, {1, 1}} : Value{};
}
