#include "features/guide/RecommendScreen.h"

#include "app/AppGlobal.h"
#include "net/NetDataMgr.h"

int32 RecommendScreen::CheckConsumeEnough(const Map<int32, int32>& consumeDic) {
  for (auto& [item, count] : consumeDic)
    if (AppGlobal::NetData()->GetRoleBagItemVoQtyByDataId(item) < count) return item;
  return 0;
}
