#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "lang/Handle.h"

// What objects look and sound like: textures, materials, meshes. Many refer to one, nobody owns it: it stays until it
// is destroyed by whoever made it.
class Asset : public Object {
 public:
  Asset();
  ~Asset() override;
  std::string name;

  // The first of a class with this name, among all that exist.
  template <class T>
  static Handle<T> Find(std::string_view name) {
    for (Asset* asset : All())
      if (asset->name == name)
        if (auto* found = dynamic_cast<T*>(asset)) return found;
    return nullptr;
  }

 private:
  static std::vector<Asset*>& All();
  size_t place_;
};
