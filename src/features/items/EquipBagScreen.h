#pragma once
#include "net/records/RuneLink.h"
#include "ui/ScreenBase.h"
#include "lang/Lang.h"

// The screen on which equipment is put on.
class EquipBagScreen : public ScreenBase {
 public:

  static inline int32 sBagSortType = 1;  // 0: by level, otherwise by quality
  static inline int32 s_GridNumPreRow = 4;

  void UpdateBagRows(bool refresh) { NOT_SHOWN; }
  void ResolveItemGain(const google::protobuf::RepeatedPtrField<Proto::Com::PaybackItemInfo>& gains) { NOT_SHOWN; }
  void ShowWearEffect(int32 wearPos) { NOT_SHOWN; }  // half a second later, for 3 s
  uint64 ShownEquip() const { NOT_BUILT; }  // in the panel of its details; 0: none
  static void SendWearEquip() { NOT_BUILT; }  // tells the server of what has been put on
  void UpdateBag(int32 type) { NOT_SHOWN; }
  void CloseEquipInfoPanel(bool unSelect) { NOT_SHOWN; }
  void HideBagList() { NOT_SHOWN; }  // only what is worn stays
};
