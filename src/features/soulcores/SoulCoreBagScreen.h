#pragma once
#include "lang/Lang.h"
#include "ui/ScreenBase.h"

struct SoulCoreItemVo;

class SoulCoreBagScreen : public ScreenBase {
 public:
  static void ShowSoulInfoByHandbook(Shared<SoulCoreItemVo> core, bool needPlayVoice) { NOT_BUILT; }
};
