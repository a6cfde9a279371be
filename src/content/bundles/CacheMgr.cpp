/*
 * Counts frame time for each waiting key and runs its action when lifeTime is reached.
 */
#include "content/bundles/CacheMgr.h"

void CacheMgr::Keep(const std::string& key, float lifeTime, bool data, Run callback) {
  if (Cache* waiting = pool_.Find(key))
    waiting->data |= data;
  else
    pool_[key] = {lifeTime, 0, data, std::move(callback)};
}

void CacheMgr::Update(float deltaTime) {
  if (BInPause || pool_.empty()) return;
  // Gathered first, since an action may change the pool through Keep or Cancel.
  std::vector<std::string> due;
  for (auto& [key, cache] : pool_)
    if ((cache.lifeTimer += deltaTime) >= cache.lifeTime) due.push_back(key);
  for (auto& key : due) {
    Cache* waiting = pool_.Find(key);
    if (!waiting) continue;  // cancelled by one of the others
    // Taken out before the call, so the action can Keep its own key again.
    Cache cache = std::move(*waiting);
    pool_.erase(key);
    if (cache.callback) cache.callback(key, cache.data);
  }
}
