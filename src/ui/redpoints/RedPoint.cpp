/*
 * Keeps marks in QevPlayerPrefs as a JSON object from key text to number; a key that isn't stored
 * yet reads as "{}", an empty map.
 */
#include "ui/redpoints/RedPoint.h"

#include "core/QevPlayerPrefs.h"
#include "net/Json.h"

Map<std::string, int32> red_point::Load(const std::string& prefsKey) {
  auto marks = FromJson<Map<std::string, int32>>(QevPlayerPrefs::Instance()->GetString(prefsKey, "{}"));
  return marks ? *marks : Map<std::string, int32>();
}

void red_point::Save(const std::string& prefsKey, const Map<std::string, int32>& marks) {
  QevPlayerPrefs::Instance()->SetString(prefsKey, ToJson(marks));
}
