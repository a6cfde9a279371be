#pragma once
#include "data/TableEnums.h"
#include "ui/ScreenBase.h"

// The floors of the endless cloister, of skills or of talents.
class EndlessCloisterScreen : public ScreenBase {
 public:
  static inline EndlessType EndlessTypeCur = EndlessType::skill;
  static inline int32 SelectFloor = 0;

  void OnMsgECInstanceEnterRes() { NOT_SHOWN; }  // closes it; the fight begins
  void OnMsgECMysteryRoomEnterRes() { NOT_SHOWN; }
  void RefreshSeasonInfo() { NOT_SHOWN; }
  void RefreshFast(int32 instance) { NOT_SHOWN; }
};
