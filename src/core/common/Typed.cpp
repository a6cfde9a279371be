#include "core/common/Typed.h"

#include "engine/ui/Label.h"

// Wide brackets look alike and mean nothing.
std::string CommonUtil::Typed(const std::string& text) {
  std::string plain = Replace(text, "{", "｛");
  return Label::StripMarkup(plain) == plain ? plain : Replace(plain, "[", "［");
}
