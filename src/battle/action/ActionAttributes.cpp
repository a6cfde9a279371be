/*
 * Turns attribute texts into values, with one Read for each type of field. Text that is no number
 * or truth value ends in Refuse, which does not return, so the field keeps its old value.
 */
#include "battle/action/ActionAttributes.h"

#include "core/Logger.h"
#include "level/XoqGameComplexUtil.h"

[[noreturn]] static void Refuse(const char* name, const std::string& text) {
  Give("attribute \"" + std::string(name) + "\" of an action: \"" + text + "\"");
}

template <class T>
static T Number(const char* name, const std::string& text) {
  const auto number = ParseNumber<T>(text);
  if (!number) Refuse(name, text);
  return *number;
}

void ActionAttributes::Read(const char* name, const std::string& text, int32& field) {
  field = Number<int32>(name, text);
}
void ActionAttributes::Read(const char* name, const std::string& text, float& field) {
  field = Number<float>(name, text);
}
void ActionAttributes::Read(const char* name, const std::string& text, bool& field) {
  // Case and outer spaces do not matter: " True " is accepted, "1" is refused.
  const std::string word = Lower(Trim(text));
  if (word != "true" && word != "false") Refuse(name, text);
  field = word == "true";
}
void ActionAttributes::Read(const char*, const std::string& text, Vector3& field) {
  field = XoqGameComplexUtil::Vector3FromString(text);
}

// Names come first, then plain numbers, which are not compared with the known values.
int32 ActionAttributes::NameOrNumber(const char* name, const std::string& text, const EnumNames& names) {
  const int32* value = names.Find(text);
  return value ? *value : Number<int32>(name, text);
}
