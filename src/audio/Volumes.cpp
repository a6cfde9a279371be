// The volumes that the player has set, and the silence that films and calls ask for.
#include "audio/SoundManager.h"
#include "audio/SoundVolumeManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/audio/AudioEmitter.h"

static bool Change(int32& setting, float percent) { return std::exchange(setting, ToInt(percent)) != setting; }

void SoundManager::SetAudioVolumeSetting(float percent) {
  if (Change(Instance()->audioVolumeSetting, percent)) AudioOutput::Get().volume = AudioVolumeSetting();
}
void SoundManager::SetBGMVolumeSetting(float percent) {
  if (!Change(Instance()->bgmVolumeSetting, percent)) return;
  ResetBgmSettingVolume();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BGMVolumeSettingChange, 0);
}
// The player's own setting covers the interface too, unlike SetVolumeZero and ResetSettingVolume.
// Sounds are adjusted before the message goes out, so listeners find them at the new volume.
void SoundManager::SetSoundVolumeSetting(float percent) {
  if (!Change(Instance()->soundVolumeSetting, percent)) return;
  SetSoundVolumes(SoundVolumeSetting(), true);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_SoundVolumeSettingChange, 0);
}

// Touches only music that exists now and leaves the setting as it is, which is how
// ResetBgmSettingVolume can bring it back.
void SoundManager::SetBGMVolumes(float volume) {
  for (auto& music : Instance()->m_BGMInstance)
    if (music) music->volume = volume;
}

// Emitters receive the value as a rate, while plain events have their volume overwritten.
void SoundManager::SetSoundVolumes(float volume, bool withUI) {
  auto manager = Instance();
  for (auto& emitter : manager->soundEvents)
    if (emitter) emitter->SetVolumeRate(volume);
  auto set = [&](auto& sounds) {
    for (auto& [id, events] : sounds)
      for (auto& event : events)
        if (event) event->volume = volume;
  };
  set(manager->soundMap);
  if (withUI) set(manager->uiSoundMap);
  if (manager->m_PlotInstance) manager->m_PlotInstance->volume = volume;
}

// Silences music, scene sounds and the plot sound but leaves interface sounds audible. The
// settings are not changed, and ResetSettingVolume later reads them to restore the same groups.
void SoundManager::SetVolumeZero() {
  SetBGMVolumes(0);
  SetSoundVolumes(0, false);
}
void SoundManager::ResetSettingVolume() {
  SetBGMVolumes(BGMVolumeSetting());
  SetSoundVolumes(SoundVolumeSetting(), false);
}
void SoundManager::SetBgmVolumeZero() { SetBGMVolumes(0); }
void SoundManager::ResetBgmSettingVolume() { SetBGMVolumes(BGMVolumeSetting()); }
