#pragma once
#include <algorithm>
#include <vector>

#include "core/ex/Collections.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Arrays to use again. They come as their last user left them.
template <class T>
class ArrayUtils {
 public:
  using Array = std::vector<T>;
  constexpr explicit ArrayUtils(size_t maxSize = 0) : maxSize_(maxSize) {}  // arrays kept at most; 0: all

  // Of this size, or the shortest that is at least as long.
  Array Apply(size_t size, bool fixedSize) {
    auto found = FirstAtLeast(size);
    if (found == pool_.end() || (fixedSize && found->size() != size))
      return Array(fixedSize ? size : MathUtils::UpPowerOf2(static_cast<uint32>(size)));
    Array array = std::move(*found);
    pool_.erase(found);
    return array;
  }

  void Return(Array array) {
    if (array.empty()) return;
    if (maxSize_ && pool_.size() >= maxSize_) {
      if (pool_.front().size() >= array.size()) return;
      pool_.erase(pool_.begin());
    }
    auto place = FirstAtLeast(array.size());
    pool_.insert(place, std::move(array));
  }

  // The same items with room for more behind them; gives the new size.
  size_t Enlarge(Array& array, size_t by, bool fixedSize) {
    Array larger = Apply(array.size() + by, fixedSize);
    std::copy(array.begin(), array.end(), larger.begin());
    std::swap(array, larger);
    Return(std::move(larger));
    return array.size();
  }

 private:
  auto FirstAtLeast(size_t size) {
    return std::find_if(pool_.begin(), pool_.end(), [&](const Array& array) { return array.size() >= size; });
  }

  size_t maxSize_;
  std::vector<Array> pool_;  // the shortest first
};

struct Color32 {
  uint8 r = 0, g = 0, b = 0, a = 0;
};

// The shared ones. Main thread only.
namespace ArrCache {
inline constinit ArrayUtils<Vector3> v3Pool;
inline constinit ArrayUtils<Vector2> v2Pool;
inline constinit ArrayUtils<Color32> c32Pool;
inline constinit ArrayUtils<Color> cPool;
inline constinit ArrayUtils<int32> iPool;
inline constinit ArrayUtils<uint8> bPool;
inline constinit ArrayUtils<uint32> uPool;
inline constinit ArrayUtils<float> fPool;
inline constinit ArrayUtils<Handle<Component>> componentPool;
}  // namespace ArrCache
