/*
 * Gives the channel names one spelling that the compiler can check: a mistyped constant fails to
 * build, while a mistyped string would merely be another name. The constants are plain character
 * pointers, so == on them compares addresses; compare them as strings.
 */
#pragma once

// The channels of a level's event bus that the game itself uses. Levels may have others.
namespace ConstComplexEvent {

// Each string repeats its constant's name letter for letter, "Excute" included. Whatever spells a
// channel out as text has to match that, so changing a value here means changing it there too.
inline constexpr const char* BeginExcuteHeroAnim = "BeginExcuteHeroAnim";
inline constexpr const char* EndExcuteHeroAnim = "EndExcuteHeroAnim";
inline constexpr const char* SendCurExcuteCamera = "SendCurExcuteCamera";
inline constexpr const char* AllTriggersEvents = "AllTriggersEvents";
inline constexpr const char* AllAirwallEvents = "AllAirwallEvents";
inline constexpr const char* AllCameraStartEvents = "AllCameraStartEvents";
inline constexpr const char* AllRealCameraEvents = "AllRealCameraEvents";
inline constexpr const char* ComplexShakeEvents = "ComplexShakeEvents";
inline constexpr const char* LevelEvents = "LevelEvents";
inline constexpr const char* HeroEvents = "HeroEvents";
inline constexpr const char* SceneObjEvents = "SceneObjEvents";
inline constexpr const char* LevelControllerEvents = "LevelControllerEvents";
inline constexpr const char* TrapEvents = "TrapEvents";
inline constexpr const char* FreeCameraEvents = "FreeCameraEvents";
inline constexpr const char* SceneInteraction = "SceneInteraction";
inline constexpr const char* LevelGuide = "LevelGuide";
inline constexpr const char* SceneAttributeEvents = "SceneAttributeEvents";

}  // namespace ConstComplexEvent
