#pragma once
#include <string>
#include <string_view>

#include "lang/Map.h"

// Bundles are stored under digests of their names. A file can say which is which.
class ABNameHash {
 public:
  static inline bool EnableABName2Hash = true;
  static std::string StoredName(std::string_view name);

  void Load(const std::string& file);  // two serialised lists of texts: stored names, then names
  std::string Convert2Hash(const std::string& name) const { return names_.Or(name, name); }
  std::string Revert2ABName(const std::string& hash) const;  // empty for an unknown one

 private:
  Map<std::string, std::string> names_;
};
