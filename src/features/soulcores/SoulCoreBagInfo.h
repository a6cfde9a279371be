/*
 * Declares the view of a soul core's details, the control that holds its widgets, and the kinds of
 * panel it can be shown for.
 */
#pragma once
#include "features/items/DetailControl.h"

struct SoulCoreItemVo;

// The numbers follow from the order, from 0 for None to 11 for SoulCorePreview, so a new kind in
// the middle shifts those after it.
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

class SoulCoreInfoControl final : public DetailControl {
 public:
  Handle<Grid> soulCoreHandleBtnGrid;  // what can be done with the core
  void Fields(FieldList& f) override {
    // The fields of the base are listed too, or its widgets would stay unbound.
    DetailControl::Fields(f);
    f("soulCoreHandleBtnGrid", soulCoreHandleBtnGrid, Optional);
  }
};

// Everything about a soul core.
class SoulCoreBagInfo final : public Component {
 public:
  Handle<SoulCoreInfoControl> mControl;
  Action<> close;
  void UpdateSoulCoreInfo(Shared<SoulCoreItemVo> itemVo, SoulCorepBagPanelType infoPanelType) { NOT_SHOWN; }
  void ResetStarOrder() { NOT_SHOWN; }
  void ShowSoulCoreStory() { NOT_SHOWN; }
};
