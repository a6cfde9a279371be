#pragma once
#include "Forward.h"
#include "lang/Lang.h"

// The skill of a yoke in a fight: how often it may still be used, and when.
struct ActivityYoke {
  explicit ActivityYoke(Ptr<Data::Yoke> row) : data(row) {}

  Ptr<Data::Yoke> data;
  int32 useCount = 0;
  double useTime = 0;  // ticks of 100 ns; 0: it is ready

  bool CheckUseLimit() const;
  void UpdateUseTime();
  float GetCD();  // ms until it is ready
};
