/*
 * Turns the name of a layer into its number by going through the table from 0 to 31. The case of
 * letters counts, and the first match wins: "Water" gives 4, "water" gives -1.
 */
#include "engine/scene/Layers.h"

// The project's layers, by number.
static constexpr std::string_view kNames[32] = {"Default",        "TransparentFX",
                                                "Ignore Raycast", "",
                                                "Water",          "UI",
                                                "UI3DObject",     "Floor",
                                                "CameraDec",      "Wall",
                                                "AirWall",        "ClimbDec",
                                                "monster",        "hero",
                                                "NetHero",        "FightingArea",
                                                "RefreshPoint",   "TombStone",
                                                "Translucent",    "shadow_active_object",
                                                "Distortion"};

int32 Layers::Find(std::string_view name) {
  // An empty name is refused before comparing, since the table has entries without a name, which
  // it would otherwise match.
  for (int32 layer = 0; layer < 32; layer++)
    if (!name.empty() && kNames[layer] == name) return layer;
  return -1;
}
