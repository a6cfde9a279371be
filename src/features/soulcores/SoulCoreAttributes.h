#pragma once
#include <string>

#include "Forward.h"
#include "lang/Pointers.h"

struct SoulCoreItemVo;

// The three attributes of a soul core. An affix makes of each number what it means.
namespace SoulCoreAttributes {

int32 TypeOf(const Data::Soulcore& row, int32 attribute);  // from 1; the id of an affix
// At a level, advance level and star. 0 when the affix gives no attribute or function.
float ValueOf(const Data::Soulcore& row, int32 attribute, int32 level, int32 progress, int32 star);

struct Text {
  std::string title, value;  // functions have their value in the title
};
Text TextOf(const Data::Soulcore& row, int32 attribute, float value, const std::string& color);

}  // namespace SoulCoreAttributes
