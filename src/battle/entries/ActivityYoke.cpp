/*
 * Counts uses against the row's limit, where 0 means unlimited, and works out the cooldown from
 * server time.
 */
#include "battle/entries/ActivityYoke.h"

#include "app/AppGlobal.h"
#include "data/data_yoke.pb.h"

bool ActivityYoke::CheckUseLimit() const { return data->use_time() == 0 || useCount < data->use_time(); }

void ActivityYoke::UpdateUseTime() {
  useTime = AppGlobal::CurServerTimeTick();
  useCount++;
}

float ActivityYoke::GetCD() {
  if (useTime == 0) return 0;
  // Dividing by 10000 turns ticks into ms.
  const double left = data->cd() - (AppGlobal::CurServerTimeTick() - useTime) / 10000;
  if (left > 0) return static_cast<float>(left);
  useTime = 0;
  return 0;
}
