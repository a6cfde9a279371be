#pragma once
#include <string>

#include "ui/UIControlBase.h"

class ExchangeShopScreenControl : public UIControlBase {
 public:
  static inline std::string firstOpenTabKeyWord;  // the tab with this word in its name comes first
};
