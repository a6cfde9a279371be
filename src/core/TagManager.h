/*
 * Builds compile-time constants in steps: a name, the layer number found for it, and the mask made
 * from that number. Each step feeds the next, so the lines for a new layer must stand in this
 * order. Numbers and masks are both int32, so the compiler does not notice one passed in place of
 * the other.
 */
#pragma once
#include "engine/scene/Layers.h"

// Layers by name, with their numbers and masks, and the tags called like them.
namespace TagManager {

inline constexpr const char* Default = "Default";
inline constexpr const char* IgnoreRaycast = "Ignore Raycast";
inline constexpr const char* Floor = "Floor";
inline constexpr const char* CameraDec = "CameraDec";
// Has no layer number or mask below, and neither do TouchIgnore and SceneObj.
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

inline constexpr int32 DefaultrLayer = Layers::Find(Default);
// Has a number but no mask below.
inline constexpr int32 IgnoreRaycastLayer = Layers::Find(IgnoreRaycast);
inline constexpr int32 FloorLayer = Layers::Find(Floor);
inline constexpr int32 CameraDecLayer = Layers::Find(CameraDec);
inline constexpr int32 WallLayer = Layers::Find(Wall);
inline constexpr int32 AirWallLayer = Layers::Find(AirWall);
inline constexpr int32 ClimbDecLayer = Layers::Find(ClimbDec);
// Looked up by a literal with a small m. The constant Monster is spelled with a capital, so using
// it here would search for a different name.
inline constexpr int32 MonsterLayer = Layers::Find("monster");
inline constexpr int32 heroLayer = Layers::Find(hero);
inline constexpr int32 NetHeroLayer = Layers::Find(NetHero);
inline constexpr int32 FightingAreaLayer = Layers::Find(FightingArea);
inline constexpr int32 RefreshPointLayer = Layers::Find(RefreshPoint);
inline constexpr int32 TombStoneLayer = Layers::Find(TombStone);
inline constexpr int32 TranslucentLayer = Layers::Find(Translucent);

inline constexpr int32 DefaultrLayerMask = Layers::Mask(DefaultrLayer);
inline constexpr int32 FloorLayerMask = Layers::Mask(FloorLayer);
inline constexpr int32 CameraDecLayerMask = Layers::Mask(CameraDecLayer);
inline constexpr int32 WallLayerMask = Layers::Mask(WallLayer);
inline constexpr int32 AirWallLayerMask = Layers::Mask(AirWallLayer);
inline constexpr int32 ClimbDecLayerMask = Layers::Mask(ClimbDecLayer);
inline constexpr int32 MonsterLayerMask = Layers::Mask(MonsterLayer);
inline constexpr int32 heroLayerMask = Layers::Mask(heroLayer);
inline constexpr int32 NetHeroLayerMask = Layers::Mask(NetHeroLayer);
inline constexpr int32 FightingAreaLayerMask = Layers::Mask(FightingAreaLayer);
inline constexpr int32 RefreshPointLayerMask = Layers::Mask(RefreshPointLayer);
inline constexpr int32 TombStoneLayerMask = Layers::Mask(TombStoneLayer);
inline constexpr int32 TranslucentLayerMask = Layers::Mask(TranslucentLayer);

// Join masks here, not layer numbers: masks 4 and 8 give 12, which covers both layers, while
// numbers joined this way would select something else.
inline constexpr int32 WallsMask = WallLayerMask | AirWallLayerMask;  // what stops whoever walks
// Built on WallsMask, so a layer added there counts as solid too.
inline constexpr int32 SolidMask = WallsMask | CameraDecLayerMask;    // and what is high besides

}  // namespace TagManager
