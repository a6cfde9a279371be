#pragma once
#include "features/items/EquipBagInfo.h"
#include "net/StoreRecords.h"
#include "ui/ScreenBase.h"

enum class RuneBagInfoType : int32 { None, equipRune };

// The runes in the bag, and those on a piece of equipment beside it.
class RuneBagInfo : public ScreenBase {
 public:
  static inline Handle<EquipBagInfo> equipBagInfo;  // the piece's panel
  static inline RuneBagInfoType runeBagInfoType{};
  static inline RuneBagType runeBagType{};
  void UpdataRuneInfoUIPanel(Handle<SceneObject> selected) { NOT_SHOWN; }
  void RuneLinkAreaRefesh() { NOT_SHOWN; }
  void UpdataRuneBagRows(RuneBagType type) { NOT_SHOWN; }
  void ShowRuneComEffect(int32 rune, bool setBar) { NOT_SHOWN; }
};
