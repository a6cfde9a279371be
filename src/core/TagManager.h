#pragma once
#include <string_view>

#include "lang/Types.h"

// Layers by name, with their numbers and masks, and the tags called like them.
namespace TagManager {

inline constexpr std::string_view kLayers[32] = {"Default",
                                                 "TransparentFX",
                                                 "Ignore Raycast",
                                                 "",
                                                 "Water",
                                                 "UI",
                                                 "",
                                                 "",
                                                 "Floor",
                                                 "CameraDec",
                                                 "Wall",
                                                 "AirWall",
                                                 "ClimbDec",
                                                 "monster",
                                                 "hero",
                                                 "NetHero",
                                                 "FightingArea",
                                                 "SceneObj",
                                                 "TouchIgnore",
                                                 "RefreshPoint",
                                                 "TombStone",
                                                 "Translucent",
                                                 "UI3DObject",
                                                 "shadow_active_object",
                                                 "Distortion",
                                                 "",
                                                 "",
                                                 "",
                                                 "",
                                                 "",
                                                 "",
                                                 "WorldMap"};

constexpr int32 NameToLayer(std::string_view name) {  // -1 when there is none
  for (int32 layer = 0; layer < 32; layer++)
    if (!name.empty() && kLayers[layer] == name) return layer;
  return -1;
}
constexpr int32 Mask(int32 layer) { return 1 << (layer & 31); }

inline constexpr const char* Default = "Default";
inline constexpr const char* IgnoreRaycast = "Ignore Raycast";
inline constexpr const char* Floor = "Floor";
inline constexpr const char* CameraDec = "CameraDec";
inline constexpr const char* CameraTPDec = "CameraTPDec";
inline constexpr const char* Wall = "Wall";
inline constexpr const char* AirWall = "AirWall";
inline constexpr const char* ClimbDec = "ClimbDec";
inline constexpr const char* Monster = "Monster";
inline constexpr const char* hero = "hero";
inline constexpr const char* NetHero = "NetHero";
inline constexpr const char* TouchIgnore = "TouchIgnore";
inline constexpr const char* FightingArea = "FightingArea";
inline constexpr const char* SceneObj = "SceneObj";
inline constexpr const char* RefreshPoint = "RefreshPoint";
inline constexpr const char* TombStone = "TombStone";
inline constexpr const char* Translucent = "Translucent";

inline constexpr int32 DefaultrLayer = NameToLayer(Default);
inline constexpr int32 IgnoreRaycastLayer = NameToLayer(IgnoreRaycast);
inline constexpr int32 FloorLayer = NameToLayer(Floor);
inline constexpr int32 CameraDecLayer = NameToLayer(CameraDec);
inline constexpr int32 WallLayer = NameToLayer(Wall);
inline constexpr int32 AirWallLayer = NameToLayer(AirWall);
inline constexpr int32 ClimbDecLayer = NameToLayer(ClimbDec);
inline constexpr int32 MonsterLayer = NameToLayer("monster");
inline constexpr int32 heroLayer = NameToLayer(hero);
inline constexpr int32 NetHeroLayer = NameToLayer(NetHero);
inline constexpr int32 FightingAreaLayer = NameToLayer(FightingArea);
inline constexpr int32 RefreshPointLayer = NameToLayer(RefreshPoint);
inline constexpr int32 TombStoneLayer = NameToLayer(TombStone);
inline constexpr int32 TranslucentLayer = NameToLayer(Translucent);

inline constexpr int32 DefaultrLayerMask = Mask(DefaultrLayer);
inline constexpr int32 FloorLayerMask = Mask(FloorLayer);
inline constexpr int32 CameraDecLayerMask = Mask(CameraDecLayer);
inline constexpr int32 WallLayerMask = Mask(WallLayer);
inline constexpr int32 AirWallLayerMask = Mask(AirWallLayer);
inline constexpr int32 ClimbDecLayerMask = Mask(ClimbDecLayer);
inline constexpr int32 MonsterLayerMask = Mask(MonsterLayer);
inline constexpr int32 heroLayerMask = Mask(heroLayer);
inline constexpr int32 NetHeroLayerMask = Mask(NetHeroLayer);
inline constexpr int32 FightingAreaLayerMask = Mask(FightingAreaLayer);
inline constexpr int32 RefreshPointLayerMask = Mask(RefreshPointLayer);
inline constexpr int32 TombStoneLayerMask = Mask(TombStoneLayer);
inline constexpr int32 TranslucentLayerMask = Mask(TranslucentLayer);

static_assert(NameToLayer("none") == -1 && Mask(-1) == Mask(31));

}  // namespace TagManager
