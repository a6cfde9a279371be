#pragma once
#include "Forward.h"
#include "lang/Lang.h"

namespace SoulCoreUtils {

// Values of the three attributes of a soul core at a level; there may be no row for its star.
int32 GetSoulCoreAttrAdd_l(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level);
int32 GetSoulCoreAttrAdd_2(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level);
int32 GetSoulCoreAttrAdd_3(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level);

}  // namespace SoulCoreUtils
