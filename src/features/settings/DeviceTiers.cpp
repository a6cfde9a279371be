// How good a look the device can afford, by the name of its graphics.
#include <charconv>

#include "app/AppGlobal.h"
#include "engine/scene/Device.h"
#include "features/settings/GameSystemSetting.h"
#include "lang/Text.h"

namespace {

// From this number on; the highest first.
struct Tier {
  int32 from, tier;
};

// Takes the first entry that the number reaches, so a list must run downwards; a number below its
// last entry gives 0. Tiers need not fall along with the numbers: 660 gives 3 for Adreno, while
// 701 gives 2.
int32 Find(std::initializer_list<Tier> tiers, int32 number) {
  for (auto [from, tier] : tiers)
    if (number >= from) return tier;
  return 0;
}

// from_chars leaves the 0 in place when no number stands at the front, so a model that can't be
// read falls to the lowest tier.
int32 LeadingNumber(std::string_view text) {
  int32 number = 0;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

// "adreno (tm) 640"
int32 GetSettingLevel_Adreno(const std::string& name) {
  return Find({{730, 3}, {701, 2}, {660, 3}, {650, 2}, {619, 1}, {601, 0}, {540, 1}},
              LeadingNumber(Split(name, ' ').back()));
}

// "mali-g76 mc4"
int32 GetSettingLevel_Mali(const std::string& name) {
  // "mali-g76 mc4" is cut to "g76 mc4" and then to "g76"; its digits give 76, which is tier 2.
  const std::string model = Split(Split(name, '-').back(), ' ').front();
  if (!model.starts_with('g')) return 0;
  std::string digits;
  std::ranges::copy_if(model, std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
  return Find({{101, 2}, {78, 3}, {76, 2}, {72, 1}, {70, 0}, {66, 1}, {60, 0}, {52, 1}}, LeadingNumber(digits));
}

// "samsung xclipse 920"
int32 GetSettingLevel_Xclipse(const std::string& name) {
  constexpr std::string_view kName = "xclipse";
  // The caller has already found the word in the name, so find can't fail here. A rest that is no
  // number counts as tier 1.
  auto number = ParseNumber<int32>(Trim(name.substr(name.find(kName) + kName.size())));
  return number && *number >= 920 ? 3 : 1;
}

}  // namespace

int32 GameSystemSetting::RecommendedLevel(const std::string& graphics) {
  const std::string name = Lower(graphics);
  auto is = [&](const char* kind) { return name.find(kind) != std::string::npos; };
  const int32 tier = is("adreno")                    ? GetSettingLevel_Adreno(name)
                     : is("mali")                    ? GetSettingLevel_Mali(name)
                     : is("power")                   ? 1
                     : is("apple")                   ? 2
                     : is("xclipse")                 ? GetSettingLevel_Xclipse(name)
                     : is("geforce") || is("radeon") ? 2
                                                     : 1;
  // Tiers count from 0 and levels from 1. "Adreno (TM) 640" reaches the entry for 619, tier 1, and
  // so gets level 2.
  return tier + 1;
}

int32 GameSystemSetting::GetSettingLevel_Memory() { return Find({{7001, 2}, {5001, 1}}, Device::memory); }

int32 GameSystemSetting::GetGraphRecommandLevel() {
  const int32 level = RecommendedLevel(Device::graphicsName);
  Console::Info("Graphics by " + Device::graphicsName + ": level " + std::to_string(level) + " of 4 is advised");
  return level;
}

void GameSystemSetting::SetQualitySettingDefault() {
  auto settings = AppGlobal::GameSetting();
  // The exchange clears the flag as it is read, so later calls leave the player's own choices
  // alone.
  if (std::exchange(settings->defaultResetting_, false))
    settings->applyQualitySettingByRecommandLevel(GetGraphRecommandLevel());
}
