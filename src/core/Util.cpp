/*
 * Turns numbers, times, sizes and lists into text and back, unpacks LZMA data and names the
 * running platform. The list readers come in two kinds: Lenient keeps a place for each part and
 * puts 0 where a number can't be read, while Strict drops empty parts and gives up on a bad one.
 * Both unpackers hand UnpackLzma a source, which ends the input with an empty view, and a sink
 * that takes the pieces in order. The functions share no state apart from the platform read from
 * Device.
 */
#include "core/Util.h"

#include <fstream>

#include "core/encoding/Lzma.h"
#include "engine/scene/Device.h"
#include "engine/web/WebRequest.h"

namespace Util {

std::string ToPercentage(float fraction) {
  return std::to_string(ToInt((fraction + 0.0001f) * 100)) + "%";  // 0.29f is a little below 0.29
}

// Without hours the minutes are not wrapped at 60. The callers ask for hours only beyond 3600, so
// 3600 gives "60:00" and 3605 gives "01:00:05".
static std::string Clock(int32 seconds, bool withHours) {
  const int32 minutes = seconds / 60;
  const std::string hours = withHours ? Padded(minutes / 60, 2) + ":" : "";
  return hours + Padded(withHours ? minutes % 60 : minutes, 2) + ":" + Padded(seconds % 60, 2);
}

std::string ToTimeMinutes(int32 seconds) { return Clock(seconds, seconds > 3600); }

// The whole seconds go through Clock and the remainder becomes hundredths: 65.25 gives 65 and
// 0.25, so "01:05:25".
std::string ToTimeMinutes(float seconds) {
  int32 whole = ToInt(seconds);
  float fraction = seconds - static_cast<float>(whole);
  return Clock(whole, seconds > 3600) + ":" + Padded(ToInt(RoundEven(fraction * 100.0)), 2);
}

// From 101 on the last two digits are cut off, so 10305 gives 103. 100 itself is refused, though
// the division would make it 1.
int32 GetOriginalID(int32 id) {
  if (id < 1 || id == 100) return -1;
  return id < 100 ? id : id / 100;
}

template <class T>
static std::optional<std::vector<T>> Lenient(std::string_view text, char separator) {
  if (text.empty()) return std::nullopt;
  std::vector<T> list;
  // A bad part still takes its place, so "7,x,9" becomes 7, 0, 9 and later numbers keep their
  // positions.
  for (auto& part : Split(text, separator)) list.push_back(ParseNumber<T>(part).value_or(0));
  return list;
}

template <class T>
static std::vector<T> Strict(std::string_view text, char separator) {
  std::vector<T> list;
  for (auto& part : Split(text, separator)) {
    // This must come before the parsing, or an empty part could end the whole read. Positions in
    // the list may therefore differ from those in the text.
    if (part.empty()) continue;
    auto number = ParseNumber<T>(part);
    if (!number) Give("\"" + part + "\" in \"" + std::string(text) + "\" is no number");
    list.push_back(*number);
  }
  return list;
}

std::optional<std::vector<int32>> GetIntArrayFromString(std::string_view text, char separator) {
  return Lenient<int32>(text, separator);
}
std::optional<std::vector<float>> GetFloatArrayFromString(std::string_view text, char separator) {
  return Lenient<float>(text, separator);
}
std::vector<int32> GetIntLstFromString(std::string_view text, char separator) { return Strict<int32>(text, separator); }
std::vector<float> GetFloatLstFromString(std::string_view text, char separator) {
  return Strict<float>(text, separator);
}
std::vector<std::string> GetStringArrayFromString(std::string_view text, char separator) {
  return Split(text, separator);
}

std::optional<std::string> DecompressFileLZMA(std::string_view bytes) {
  std::string unpacked;
  try {
    // The first call hands over all the bytes and leaves the view empty, so the next call reports
    // the end.
    UnpackLzma([&] { return std::exchange(bytes, {}); }, [&](std::string_view piece) { unpacked += piece; });
    return unpacked;
  } catch (const Abandon&) {
    Console::Error("Packed data can't be unpacked");
    return std::nullopt;
  }
}

bool DecompressFileLZMA(const std::string& inPath, const std::string& outPath) {
  std::ifstream in(inPath, std::ios::binary);
  // Checked before the output is opened, so that an unreadable input doesn't truncate an existing
  // output file. It also lies outside the try and is not turned into false.
  if (!in) Give("cannot read " + inPath);
  std::ofstream out(outPath, std::ios::binary);
  try {
    char room[1 << 14];
    UnpackLzma(
        [&]() -> std::string_view {
          in.read(room, sizeof room);
          // A short or empty read is no error here: gcount tells how much of the buffer is valid,
          // and 0 at the end of the file gives the empty view.
          return {room, static_cast<size_t>(in.gcount())};
        },
        [&](std::string_view piece) { out.write(piece.data(), static_cast<std::streamsize>(piece.size())); });
    // Writes are buffered, so a full disk may show only now. The destructor would flush too, but
    // nobody would hear of a failure.
    if (!out.flush()) Give("cannot write " + outPath);
    return true;
  } catch (const Abandon& failure) {
    Console::Error(std::string("Packed data can't be unpacked: ") + failure.what());
    return false;
  }
}

}  // namespace Util

namespace Utils {

static std::string FormatSize(int64 size, int32 decimals, double step, const std::array<const char*, 9>& units) {
  double value = static_cast<double>(size);
  size_t unit = 0;
  // 1536 with step 1024 is divided once, giving 1.5 and "K". Even the largest int64 stops at index
  // 6 with either step, within the nine units. A negative size is never divided and stays in
  // bytes.
  for (; value >= step; unit++) value /= step;
  return Decimals(RoundEven(value, decimals), decimals) + units[unit];
}

std::string FormatSizeBinary(int64 size, int32 decimals) {
  return FormatSize(size, decimals, 1024, {"B", "K", "M", "G", "T", "P", "EB", "ZB", "YB"});
}
std::string FormatSizeDecimal(int64 size, int32 decimals) {
  return FormatSize(size, decimals, 1000, {"B", "kB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"});
}

}  // namespace Utils

std::string Utility::GetPlatformName() {
  switch (Device::platform) {
    case Platform::Android: return "Android";
    case Platform::IPhone: return "iOS";
    case Platform::Windows: return "Windows";
    case Platform::OSX: return "OSX";
    case Platform::WebGL: return "WebGL";
    case Platform::Editor: return "";
  }
  // Reached only by a value that the switch doesn't list; it then counts as a platform without a
  // name.
  return "";
}
