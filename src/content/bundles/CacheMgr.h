#pragma once
#include <functional>
#include <string>

#include "lang/Map.h"

// Actions that run some time later unless they are cancelled before.
class CacheMgr {
 public:
  using Run = std::function<void(const std::string& key, bool data)>;

  bool BInPause = false;

  // A key that waits already keeps its time and its action; only `data` may turn true.
  void Keep(const std::string& key, float lifeTime, bool data, Run callback);
  void Cancel(const std::string& key) { pool_.erase(key); }
  bool IsExecuting(const std::string& key) const { return pool_.contains(key); }
  void Update(float deltaTime);

 private:
  struct Cache {
    float lifeTime = 0, lifeTimer = 0;  // s
    bool data = false;
    Run callback;
  };
  Map<std::string, Cache> pool_;
};
