#include "ui/Refuse.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

void Refuse(const std::string& key, const std::vector<std::string>& args) {
  SoundManager::PlayUISound(UISoundID::NoClick);
  Tip(key, args);
}

bool RefuseFullBags(bool soulCores) {
  auto store = Store();
  const char* why = store->IsBagFull()            ? "EcItemBagFull"
                    : !soulCores                  ? nullptr
                    : store->IsSoulCoreBagFull()  ? "UITips_SoulcoreFull"
                    : store->IsSoulCoreCostFull() ? "UITips_SoulcoreCostFull"
                                                  : nullptr;
  if (why) Refuse(why);
  return why != nullptr;
}
