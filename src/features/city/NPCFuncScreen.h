#pragma once
#include "ui/ScreenBase.h"

// What an NPC of the city offers.
class NPCFuncScreen final : public ScreenBase {
 public:
  void ShowNpcTalkUI(bool show) { NOT_SHOWN; }  // hidden while he talks
};
