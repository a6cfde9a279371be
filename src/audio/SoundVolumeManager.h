#pragma once
#include "audio/SoundBaseManager.h"

// The same as part of a scene: it begins and ends with the scene's other sounds and follows the player's volume.
class SoundVolumeManager final : public SoundBaseManager {
 public:
  bool playOnAwake = false;  // once the scene is there
  bool playOnEnable = false;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override { SoundStop(); }
  void OnDestroy() override;
  void Fields(FieldList& f) override;
};
