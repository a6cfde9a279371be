#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "lang/Numbers.h"

class WebRequest;

namespace Util {

std::string ToPercentage(float fraction);  // "25%", the rest cut off
std::string ToTimeMinutes(int32 seconds);  // "01:05", beyond an hour "01:00:05"
std::string ToTimeMinutes(float seconds);  // the same with hundredths
int32 GetOriginalID(int32 id);             // 57 of 57, 103 of 10305; -1 when there is none

// Absent for an empty text. A part that is no number counts as 0.
std::optional<std::vector<int32>> GetIntArrayFromString(std::string_view text, char separator);
std::optional<std::vector<float>> GetFloatArrayFromString(std::string_view text, char separator);
// Empty parts are skipped; with one that is no number the list is given up.
std::vector<int32> GetIntLstFromString(std::string_view text, char separator);
std::vector<float> GetFloatLstFromString(std::string_view text, char separator);
std::vector<std::string> GetStringArrayFromString(std::string_view text, char separator);

// Every item is followed by the separator, the last one too.
template <class T>
std::string GetListToStr(const std::vector<T>& list, char separator) {
  std::string text;
  for (const T& item : list) {
    if constexpr (std::is_convertible_v<T, std::string_view>)
      text += item;
    else if constexpr (std::is_same_v<T, float>)
      text += ToText(item);
    else
      text += std::to_string(item);
    text += separator;
  }
  return text;
}

// Absent, or false, when the data is damaged; the file then holds what came before the damage.
std::optional<std::string> DecompressFileLZMA(std::string_view bytes);
bool DecompressFileLZMA(const std::string& inPath, const std::string& outPath);

}  // namespace Util

// Sizes in bytes with the largest unit that fits: "1.5K", "1.5kB".
namespace Utils {
std::string FormatSizeBinary(int64 size, int32 decimals);
std::string FormatSizeDecimal(int64 size, int32 decimals);
}  // namespace Utils

namespace Utility {
std::string GetPlatformName();  // folder of the platform's asset bundles; empty for a platform without
}
