/*
 * Plays a shop by script: the public fields decide which products exist and whether purchases
 * succeed, and answers reach the listener through RunOnMain, not within the call. A purchase waits
 * in pending until the game confirms it.
 */
#include "engine/platform/Store.h"

#include <algorithm>

#include "engine/scene/World.h"

static bool Has(const std::vector<std::string>& list, const std::string& id) {
  return std::find(list.begin(), list.end(), id) != list.end();
}

void Store::Initialize(std::vector<std::string> ids, Listener newListener) {
  // Kept even when the shop is closed, because the failure is reported through it.
  listener_ = std::move(newListener);
  products_.clear();
  if (!isOpen) return RunOnMain([] { Get().listener_.onInitializeFailed("no store on this machine"); });
  for (auto& id : ids)
    if (!Has(unknown, id)) products_.push_back({id, !Has(unavailable, id)});
  RunOnMain([] { Get().listener_.onInitialized(); });
}

const Store::Product* Store::Find(const std::string& id) const {
  auto found =
      std::find_if(products_.begin(), products_.end(), [&](const Product& product) { return product.id == id; });
  return found == products_.end() ? nullptr : &*found;
}

void Store::Purchase(const std::string& id) {
  auto* product = Find(id);
  // A product that is unlisted or unavailable fails as such even when a refusal is set; for others
  // an empty refusal means success.
  auto failure = product && product->isAvailable ? refusal : PurchaseFailure::ProductUnavailable;
  if (failure) return RunOnMain([=] { Get().listener_.onPurchaseFailed(id, *failure); });
  pending.push_back(id);
  RunOnMain([=] { Get().listener_.onPurchase(id); });
}

void Store::Confirm(const std::string& id) {
  // Moves one entry per call, so a product bought twice needs two confirmations.
  auto found = std::find(pending.begin(), pending.end(), id);
  if (found == pending.end()) return;
  pending.erase(found);
  confirmed.push_back(id);
}
