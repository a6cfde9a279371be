#pragma once
#include "lang/Types.h"

// Where a soul core is shown. The ways to make one grow have numbers of their own.
enum class SoulCorepBagPanelType : int32 {
  None,
  SoulCoreBag,
  SoulCoreBagPress,
  SkillLinkSoulcore,
  SoulCoreMultiResolve,
  SoulCoreUpgrade,
  SoulCoreBreach,
  SoulCoreSublimation,
  SoulCoreAdvanced,
  SoulCoreFuse,
  SoulCoreEquip,
  SoulCorePreview
};
