#pragma once
#include <algorithm>
#include <string>

#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/MarkedWhenChosen.h"
#include "lang/Numbers.h"

// For a field into which the player writes how many: takes out all but the digits, and what is beyond the most.
inline void KeepCount(InputField& field, int32 most) {
  std::string text = field.Value();
  std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
  if (!text.empty()) text = std::to_string(std::min(ParseNumber<int32>(text).value_or(most), most));
  field.SetValue(text);
  field.object->GetOrAdd<MarkedWhenChosen>();
}
