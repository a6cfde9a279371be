#pragma once
#include "core/Singletons.h"

enum class MailRedPointType : uint8 { UnReadMail = 1, NotGetMail = 2, All = 3, StarMark = 4 };

struct RedPointState {
  Map<uint64, uint8> data;
  bool Has(uint64 id, MailRedPointType bits) const { return data.Or(id) & static_cast<uint8>(bits); }
  void Set(uint64 id, MailRedPointType bits, bool on) {
    uint8 mask = static_cast<uint8>(bits), &value = data[id];
    value = on ? value | mask : value & ~mask;
  }
  void RemoveData(uint64 id) { data.erase(id); }
};

// The marks that say where there is something to do.
class RedPointManager {
 public:
  static Ptr<RedPointManager> Instance() { return Singleton<RedPointManager>::Instance(); }

  RedPointState MailRedPointState;
  void CheckMailListRedPoint() { NOT_SHOWN; }
  void CheckEquipSoulCoreCanAdvanced() { NOT_SHOWN; }
  void CheckEquipSoulCoreCanUpgrade() { NOT_SHOWN; }
  void CheckEquipSoulCoreCanLvUp() { NOT_SHOWN; }
};
