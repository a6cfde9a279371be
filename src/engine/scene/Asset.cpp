#include "engine/scene/Asset.h"

#include "lang/Statics.h"

std::vector<Asset*>& Asset::All() {
  static std::vector<Asset*> all;
  return all;
}

Asset::Asset() : place_(All().size()) {
  All().push_back(this);
  AtReset([] {
    for (Asset* asset : std::vector(All()))
      if (Handle<Asset>(asset)) delete asset;  // those already destroyed wait for the end of the frame
  });
}

Asset::~Asset() {
  All().back()->place_ = place_;
  std::swap(All()[place_], All().back());
  All().pop_back();
}
