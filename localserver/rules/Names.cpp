#include "localserver/rules/Names.h"

#include "data/data_language.pb.h"
#include "lang/Text.h"
#include "localserver/Tables.h"

namespace local {

bool IsName(const std::string& text) {
  // Blanks, marks that turn the direction, and letters that nobody sees.
  static constexpr std::pair<char16_t, char16_t> kUnseen[] = {
      {0, 0x1F},        {0x7F, 0xA0},     {0xAD, 0xAD},     {0x34F, 0x34F},   {0x61C, 0x61C},
      {0x115F, 0x1160}, {0x17B4, 0x17B5}, {0x180B, 0x180F}, {0x2000, 0x200F}, {0x2028, 0x202F},
      {0x205F, 0x206F}, {0x2800, 0x2800}, {0x3000, 0x3000}, {0x3164, 0x3164}, {0xDB40, 0xDB43},
      {0xFE00, 0xFE0F}, {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}, {0xFFF0, 0xFFFF}};
  // Letters of the game's own people name them by their keys. Words without a line are names that it proposes itself.
  static const ServerTable<Data::Language> texts("language");
  const bool isKey =
      text.find('_') != text.npos && std::ranges::count(texts.Rows(), text, &Data::Language::stringid) > 0;
  const bool isUnseen = std::ranges::any_of(ToU16(text), [](char16_t unit) {
    return std::ranges::any_of(kUnseen, [=](auto& range) { return range.first <= unit && unit <= range.second; });
  });
  return !isUnseen && !text.empty() && text.front() != ' ' && text.back() != ' ' && text.find("  ") == text.npos &&
         !isKey && !SoundsOfficial(text);
}

bool SoundsOfficial(const std::string& text) {
  const std::string lower = Lower(text);
  return lower.find("admin") != lower.npos || lower.find("gamemaster") != lower.npos;
}

}  // namespace local
