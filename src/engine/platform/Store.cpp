#include "engine/platform/Store.h"

#include <algorithm>

#include "engine/scene/World.h"

namespace {

std::vector<Store::Product> products;
Store::Listener listener;

bool Has(const std::vector<std::string>& list, const std::string& id) {
  return std::find(list.begin(), list.end(), id) != list.end();
}

}  // namespace

void Store::Initialize(std::vector<std::string> ids, Listener newListener) {
  listener = std::move(newListener);
  products.clear();
  if (!isOpen) return RunOnMain([] { listener.onInitializeFailed("no store on this machine"); });
  for (auto& id : ids)
    if (!Has(unknown, id)) products.push_back({id, !Has(unavailable, id)});
  RunOnMain([] { listener.onInitialized(); });
}

const Store::Product* Store::Find(const std::string& id) {
  auto found = std::find_if(products.begin(), products.end(), [&](const Product& product) { return product.id == id; });
  return found == products.end() ? nullptr : &*found;
}

void Store::Purchase(const std::string& id) {
  auto* product = Find(id);
  auto failure = product && product->isAvailable ? refusal : PurchaseFailure::ProductUnavailable;
  if (failure) return RunOnMain([=] { listener.onPurchaseFailed(id, *failure); });
  pending.push_back(id);
  RunOnMain([=] { listener.onPurchase(id); });
}

void Store::Confirm(const std::string& id) {
  auto found = std::find(pending.begin(), pending.end(), id);
  if (found == pending.end()) return;
  pending.erase(found);
  confirmed.push_back(id);
}
