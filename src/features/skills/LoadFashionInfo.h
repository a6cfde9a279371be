#pragma once
#include "Forward.h"
#include "lang/Lang.h"

// The fashions that one character wears.
struct LoadFashionInfo {
  Map<int32, Ptr<Data::FashionInfo>> commonFashionDic;  // by fashion type
  Map<int32, Ptr<Data::FashionInfo>> weaponFashionDic;  // by weapon status
};
