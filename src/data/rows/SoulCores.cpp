/*
 * Works out which figure a soul core shows and where and how large it stands.
 */
#include "data/rows/SoulCores.h"

#include "data/data_SoulCoreSpine.pb.h"
#include "data/data_soulcore.pb.h"
#include "lang/Text.h"

namespace {
Vector3 Read(const std::string& text, Vector3 otherwise) {
  auto parts = Split(text, ',');
  // One missing or unreadable part discards the whole vector: "2,2" as a scale gives 1, 1, 1, not
  // a half-filled one.
  if (parts.size() != 3) return otherwise;
  auto x = ParseNumber<float>(parts[0]), y = ParseNumber<float>(parts[1]), z = ParseNumber<float>(parts[2]);
  return x && y && z ? Vector3(*x, *y, *z) : otherwise;
}
}  // namespace

std::string GetSpinePrefabRes(const Data::Soulcore& row) {
  // An odd id borrows the even one below it: 2001 and 2000 both use figure 2000.
  std::string figure = std::to_string(row.id() % 2 == 1 ? row.id() - 1 : row.id());  // two kinds share each
  return "arts/effect/$soulcore/$soulcore_" + figure + "/soulcore_" + figure + ".prefab";
}
Vector3 GetPos(const Data::SoulCoreSpine& row) { return Read(row.position(), {0, 0, 0}); }
Vector3 GetScale(const Data::SoulCoreSpine& row) { return Read(row.scale(), {1, 1, 1}); }
