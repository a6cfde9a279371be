/*
 * Fetches texts of the language table, words durations and checks names. The texts all come
 * through GetUIText, which hands key and arguments to DataManager. CheckNameRule joins the width
 * from GetCharLength with the search in FindForbidden, and both give their refusals as finished
 * sentences.
 */
#include "data/Language.h"

#include "app/AppGlobal.h"
#include "data/DataManager.h"

namespace CommonUtil {

std::string GetUIText(const std::string& key, const std::vector<std::string>& args) {
  return DataManager::GetLanguageText(key, args);
}

std::string GetPushText(const std::string& key, const std::vector<std::string>& args) { return GetUIText(key, args); }

std::string GetUITextWithoutLineBreak(const std::string& key, const std::vector<std::string>& args) {
  return Replace(GetUIText(key, args), "\n", "");
}

std::string GetStringBySecond(int32 seconds) {
  struct Form {
    int32 from, unit, smaller;  // seconds
    const char* pattern;
  };
  // Largest unit first, since the first form that fits is taken. 3700 seconds skip the day and
  // give 3700 / 3600 = 1 hour and 3700 % 3600 / 60 = 1 minute.
  static constexpr Form kForms[] = {
      {86400, 86400, 3600, "timeUtil_day_hour"},
      {3600, 3600, 60, "timeUtil_hour_min"},
      {60, 60, 1, "timeUtil_min_second"},
  };
  for (const Form& form : kForms) {
    if (seconds < form.from) continue;
    int32 rest = seconds % form.unit / form.smaller;
    std::string pattern = form.pattern;
    // A smaller part of 0 to 9 takes the row with "_one" at its end.
    return GetUIText(rest < 10 ? pattern + "_one" : pattern,
                     {std::to_string(seconds / form.unit), std::to_string(rest)});
  }
  return GetUIText("timeUtil_second", {std::to_string(seconds)});
}

// Characters are compared byte by byte and one byte is shown, so the list must be plain ASCII. A
// line break is refused even if the list lacks it.
std::string FindForbidden(const std::string& name, const char* characters) {
  const size_t at = name.find_first_of(characters);
  if (at != std::string::npos)
    return GetUIText("uiRegisterSubDesc_8") + (name[at] == ' ' ? GetUIText("uiNameBlank") : name.substr(at, 1));
  return name.find('\n') == std::string::npos ? "" : GetUIText("uiRegisterSubDesc_8");
}

bool CheckNameRule(const std::string& name, std::string& error) {
  auto refuse = [&](const char* key) {
    error = GetUIText(key);
    return false;
  };
  if (name.empty()) return refuse("uiRegisterSubDesc_5");
  if (GetCharLength(name) > 16) return refuse("uiRegisterSubDesc_6");
  if (Units(name) < 2) return refuse("uiRegisterSubDesc_7");
  // The empty answer for a good name also clears an error left from an earlier check.
  error = FindForbidden(name, "\"'[{]}|:,\\");
  return error.empty();
}

int32 GetCharLength(const std::string& text) {
  float width = 0;
  // "AB" and one Chinese character make 1.5 + 1.5 + 2 = 5. A character made of two surrogates
  // counts 4.
  for (char16_t unit : ToU16(text)) width += unit >= 0x800 ? 2 : unit >= 'A' && unit <= 'Z' ? 1.5f : 1;
  Console::Info("\"" + text + "\" is " + ToText(width) + " wide");
  return ToInt(width);
}

int32 NickNameLengthMultiCountry() {
  bool isChinese = AppGlobal::WordsLanguage == LanguageType::zh_CN || AppGlobal::WordsLanguage == LanguageType::zh_TW;
  return isChinese ? 8 : 16;
}

std::string Utf_To_Ansi(const std::string& text) {
  std::string ascii;
  for (char c : text)
    if ((c & 0xC0) != 0x80) ascii += c & 0x80 ? '?' : c;  // bytes that continue a character say nothing
  return ascii;
}

std::string Ansi_To_Utf(const std::string& text) {
  std::string ascii = text;
  for (char& c : ascii)
    if (c & 0x80) c = '?';
  return ascii;
}

}  // namespace CommonUtil
