#pragma once
#include <string>

#include "battle/action/XoqActionUtil.h"
#include "core/Xml.h"
#include "engine/scene/Maths.h"
#include "lang/NamedEnum.h"

// Reads the attributes of an element of an action file into fields. What is wrong or missing gives up the whole file,
// unless the file may leave it out or it is read leniently.
class ActionAttributes {
 public:
  explicit ActionAttributes(XmlNode node) : node(node) {}
  const XmlNode node;

  template <class T>
  const ActionAttributes& Get(const char* name, T& field) const {
    Read(name, node.Attribute(name, ""), field);
    return *this;
  }
  template <class T>
  const ActionAttributes& OrEmpty(const char* name, T& field) const {  // the field keeps its value
    const std::string text = node.Attribute(name, "");
    if (!text.empty()) Read(name, text, field);
    return *this;
  }
  template <class T>
  const ActionAttributes& OrAbsent(const char* name, T& field) const {  // the field keeps its value
    if (node.Has(name)) Get(name, field);
    return *this;
  }
  template <class T>
  const ActionAttributes& Lenient(const char* name, T& field) const {  // 0 instead
    field = XoqActionUtil::Parse<T>(node.Attribute(name, ""));
    return *this;
  }
  template <class T>
  const ActionAttributes& LenientOrAbsent(const char* name, T& field) const {
    if (node.Has(name)) Lenient(name, field);
    return *this;
  }

 private:
  static void Read(const char* name, const std::string& text, std::string& field) { field = text; }
  static void Read(const char* name, const std::string& text, int32& field);
  static void Read(const char* name, const std::string& text, float& field);
  static void Read(const char* name, const std::string& text, bool& field);
  static void Read(const char* name, const std::string& text, Vector3& field);
  template <NamedEnum E>
  static void Read(const char* name, const std::string& text, E& field) {
    field = static_cast<E>(NameOrNumber(name, text, NamesOf(E())));
  }
  static int32 NameOrNumber(const char* name, const std::string& text, const EnumNames& names);
};
