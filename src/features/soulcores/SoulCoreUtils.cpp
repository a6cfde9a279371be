#include "features/soulcores/SoulCoreUtils.h"

#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_starup_add.pb.h"

namespace SoulCoreUtils {

int32 GetSoulCoreAttrAdd_l(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level) {
  if (!soulCore) return 0;
  return soulCore->attribute1_add() * (level - 1) + (star ? star->attribute1_add() : 0);
}
int32 GetSoulCoreAttrAdd_2(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level) {
  if (!soulCore) return 0;
  return soulCore->attribute2_add() * (level - 1) + (star ? star->attribute2_add() : 0);
}
int32 GetSoulCoreAttrAdd_3(Ptr<Data::Soulcore> soulCore, Ptr<Data::SoulcoreStarupAdd> star, int32 level) {
  if (!soulCore) return 0;
  return soulCore->attribute3_add() * (level - 1) + (star ? star->attribute3_add() : 0);
}

}  // namespace SoulCoreUtils
