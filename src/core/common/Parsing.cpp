/*
 * Reads numbers, truth values, enumeration names and positions from text. The Read functions pass
 * what they can't read to a report and return 0 or false, so one bad cell doesn't stop the loading
 * of a table. The list readers use Read with LogError, which writes to the log.
 */
#include "core/common/Parsing.h"

#include "core/Logger.h"
#include "core/ex/Parse.h"

namespace CommonUtil {

void LogError(const char* what, std::string_view text) {
  Logger::Error(LoggerChannel::NORMAL_CHANNEL, what + std::string(text));
}

// An unknown name gives 0, which a caller can't tell from a name whose value is 0.
int32 ParseName(const EnumNames& names, std::string_view text, Report report) {
  if (const int32* value = names.Find(text)) return *value;
  report("Not a known name: ", text);
  return 0;
}

template <class T>
static T ReadNumber(std::string_view text, const char* error, Report report) {
  if (auto value = ParseNumber<T>(text)) return *value;
  report(error, text);
  return 0;
}

template <>
int32 Read(std::string_view text, Report report) {
  return ReadNumber<int32>(text, "Not a whole number: ", report);
}

template <>
float Read(std::string_view text, Report report) {
  return ReadNumber<float>(text, "Not a number: ", report);
}

template <>
uint64 Read(std::string_view text, Report report) {
  return ReadNumber<uint64>(text, "Not a positive whole number: ", report);
}

template <>
bool Read(std::string_view text, Report report) {
  // Case and surrounding blanks don't matter: " TRUE" is true. Any other word is reported and
  // counts as false.
  const std::string word = Lower(Trim(text));
  if (word != "true" && word != "false") report("Neither true nor false: ", text);
  return word == "true";
}

template <>
Vector3 Parse(std::string_view text) {
  auto parts = Split(text, ',');
  // Too few parts give zero without a report; parts after the third are ignored.
  if (parts.size() < 3) return Vector3::zero;
  return {Parse<float>(parts[0]), Parse<float>(parts[1]), Parse<float>(parts[2])};
}

template <class T>
static std::vector<T> ParseList(std::string_view text, char separator) {
  // An empty text gives a list with a single 0, not an empty list.
  if (text.empty()) return {0};
  std::vector<T> values;
  for (auto& part : Split(text, separator)) values.push_back(Read<T>(part, LogError));
  return values;
}

template <>
std::vector<int32> ParseToArray(std::string_view text, char separator) {
  return ParseList<int32>(text, separator);
}
template <>
std::vector<float> ParseToArray(std::string_view text, char separator) {
  return ParseList<float>(text, separator);
}

Vector3 GetPosBySplit(std::string_view text, std::string_view separators) {
  std::string even(text);
  // Every separator becomes the first one, so that a single Split is enough: with ",;" the text
  // "1,2;3" turns into "1,2,3". At least one separator is required, since at(0) throws without
  // any.
  for (char& c : even)
    if (separators.find(c) != std::string_view::npos) c = separators[0];
  auto parts = Split(even, separators.at(0));
  if (parts.size() != 3) {
    Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "Not a position: " + std::string(text));
    return Vector3::zero;
  }
  return {Ex::ParseFloat(parts[0]), Ex::ParseFloat(parts[1]), Ex::ParseFloat(parts[2])};
}

}  // namespace CommonUtil
