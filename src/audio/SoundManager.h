#pragma once
#include <string>

#include "lang/Abandon.h"
#include "lang/Handle.h"
#include "lang/Types.h"

class SceneObject;
enum class MonsterType : int32;
enum class UISoundID : int;
enum class SceneMusicSetEvent : int32 { EnterGateFade = 2, ToStopEvent, FightExit = 7 };
enum class eBGMType : int32 { eBGMType_Normal = 0 };

class SoundManager {
 public:
  static void PlayUISound(UISoundID sound) { NOT_SHOWN; }
  static void StopUISound(UISoundID sound) { NOT_SHOWN; }
  static void PlaySound(int sound) { NOT_SHOWN; }                     // a row of the sound table
  static void PlaySound(const std::string& soundName) { NOT_SHOWN; }  // by its name there
  static void PlaySoundWithParamValue(const std::string& soundName, const std::string& paramName, float paramValue) {
    NOT_SHOWN;
  }
  // With the value that the parameter has at present.
  static void PlaySoundWithParam(int sound, const std::string& paramName) { NOT_SHOWN; }
  static void PlaySoundWithParam(const std::string& soundName, const std::string& paramName) { NOT_SHOWN; }
  static void PlaySoundAt(Handle<SceneObject> place, const std::string& soundName) { NOT_SHOWN; }  // goes with it
  static void StopSound(const std::string& soundName, bool fadeOut) { NOT_SHOWN; }
  static void SetBGMParam(float lifeLeft, MonsterType monster, eBGMType slot) { NOT_SHOWN; }
  static void PlayPlotSound(int sound) { NOT_SHOWN; }  // the one voice of the story
  static void StopPlotSound() { NOT_SHOWN; }
  static void StopAllBGM() { NOT_SHOWN; }
  static void PauseAllBGM(bool pause) { NOT_SHOWN; }
  static void StopAllSound() { NOT_SHOWN; }
  static void SetSceneMusicRoleHealth(float share) { NOT_SHOWN; }
  static void ClearData() { NOT_SHOWN; }  // of the present scene
  static void SetSceneMusicEvent(SceneMusicSetEvent event) { NOT_SHOWN; }
  static void SetSceneMusicEventWithPitch(SceneMusicSetEvent event, float pitch) { NOT_SHOWN; }
};
