/*
 * Keeps what shaders are told, one Value per property name. Getters go through Read, which falls
 * back on Standard for a name that was never set and stores nothing; setters go through Write,
 * which makes the entry first. A subclass changes what unset properties read as by overriding
 * Standard, and Clear brings them all back to that.
 */
#pragma once
#include <string>

#include "engine/scene/Maths.h"
#include "lang/Handle.h"
#include "lang/Map.h"

class Texture;

// Values by property name, as shaders take them. Numbers, colours and vectors share one form.
class ShaderValues {
 public:
  struct Value {
    Vector4 vector;
    Handle<Texture> texture;
    Vector2 offset, scale{1, 1};  // of the texture
    void Fields(FieldList& f);
  };

  virtual ~ShaderValues() = default;

  float GetFloat(const std::string& property) const { return Read(property).vector.x; }
  // Cuts off the fraction: 2.7 reads as 2 and -2.7 as -2.
  int32 GetInt(const std::string& property) const { return static_cast<int32>(GetFloat(property)); }
  Vector4 GetVector(const std::string& property) const { return Read(property).vector; }
  Color GetColor(const std::string& property) const {
    Vector4 v = GetVector(property);
    return {v.x, v.y, v.z, v.w};
  }
  Handle<Texture> GetTexture(const std::string& property) const { return Read(property).texture; }

  // Replaces the whole vector, so y, z and w of an earlier colour become 0; the texture of the
  // property stays.
  void SetFloat(const std::string& property, float value) { Write(property).vector = {value, 0, 0, 0}; }
  void SetInt(const std::string& property, int32 value) { SetFloat(property, static_cast<float>(value)); }
  void SetVector(const std::string& property, Vector4 value) { Write(property).vector = value; }
  void SetColor(const std::string& property, Color c) { SetVector(property, {c.r, c.g, c.b, c.a}); }
  void SetTexture(const std::string& property, Handle<Texture> texture) { Write(property).texture = texture; }
  void SetTextureOffset(const std::string& property, Vector2 offset) { Write(property).offset = offset; }
  void SetTextureScale(const std::string& property, Vector2 scale) { Write(property).scale = scale; }

  void Clear() { values_.clear(); }
  bool IsEmpty() const { return values_.empty(); }

 protected:
  virtual Value Standard(const std::string&) const { return {}; }  // what an unset property reads as
  Map<std::string, Value> values_;

 private:
  Value Read(const std::string& property) const {
    const Value* value = values_.Find(property);
    return value ? *value : Standard(property);
  }
  // A new entry starts as a copy of Standard, so that setting only the offset, say, doesn't lose
  // the standard texture or scale.
  Value& Write(const std::string& property) {
    if (Value* value = values_.Find(property)) return *value;
    return values_[property] = Standard(property);
  }
};

// Values of one renderer that go before those of its materials.
using MaterialPropertyBlock = ShaderValues;
