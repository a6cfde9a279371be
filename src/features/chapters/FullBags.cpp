/*
 * Stops a click that would begin a fight, either for want of room or for want of energy; true
 * means that the player has already been told.
 */
#include "features/chapters/FullBags.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"

class PowerBuyScreen;

// A later match overwrites an earlier one, so a full ordinary bag hides both soul core reasons.
static const char* WhyFull(bool soulCores) {
  auto store = Store();
  const char* why = nullptr;
  if (soulCores && store->IsSoulCoreCostFull()) why = "UITips_SoulcoreCostFull";
  if (soulCores && store->IsSoulCoreBagFull()) why = "UITips_SoulcoreFull";
  if (store->IsBagFull()) why = "EcItemBagFull";
  return why;
}

bool HasFullBags(bool soulCores) { return WhyFull(soulCores) != nullptr; }

bool RefuseFullBags(bool soulCores) {
  const char* why = WhyFull(soulCores);
  if (why) Refuse(why);
  return why != nullptr;
}

bool RefuseWithoutEnergy(int32 cost) {
  if (Store()->GetRoleEnergyCurrent() >= cost) return false;
  SoundManager::PlayUISound(UISoundID::NoClick);
  GameUIRoots::Open<PowerBuyScreen>();
  return true;
}
