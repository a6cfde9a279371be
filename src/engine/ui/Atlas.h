#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

// Pictures by name, on the root of a template of its own.
class Atlas final : public Component {
 public:
  struct Entry {
    std::string name;
    int32 width = 100, height = 100;
    void Fields(FieldList& f);
  };
  std::vector<Entry> entries;

  Ptr<const Entry> Find(std::string_view name) const;
  std::string RandomStartingWith(std::string_view prefix) const;  // "" when there is none
  void Fields(FieldList& f) override;
};
