/*
 * Parses number lists and remembers them by separator as well as by text, since "1,2;3" splits
 * differently at each.
 */
#include "data/rows/Texts.h"

#include "core/Util.h"

const std::vector<int32>& Numbers(const std::string& text, char separator) {
  static std::unordered_map<char, Memo<std::vector<int32>>> memos;
  return memos[separator](text, [separator](const std::string& text) {
    return Util::GetIntArrayFromString(text, separator).value_or(std::vector<int32>{0});
  });
}
