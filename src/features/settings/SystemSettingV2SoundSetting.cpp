/*
 * Ties three volume bars to the stored game settings. Awake passes each bar its setting key and
 * the call that applies it. Begin loads the saved percentage and wires slider and handle, so that
 * a slider change updates the light, stores the value and applies it.
 */
#include "features/settings/SystemSettingV2SoundSetting.h"

#include "app/AppGlobal.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widgets.h"
#include "features/settings/GameSystemSetting.h"
#include "ui/widgets/DragObject.h"

void SystemSettingV2SoundSetting::Fields(FieldList& f) {
  f("BGMVolumeBar", BGM.slider)("BGMVolumeBarLight", BGM.light)("BGMBarHandle", BGM.handle);
  f("BGMBarLRDif", BGM.length, Optional)("SEVolumeBar", SE.slider)("SEVolumeBarLight", SE.light);
  f("SEBarHandle", SE.handle)("SEBarLRDif", SE.length, Optional)("AudioVolumeBar", Audio.slider);
  f("AudioVolumeBarLight", Audio.light)("AudioBarHandle", Audio.handle)("AudioBarLRDif", Audio.length, Optional);
}

void SystemSettingV2SoundSetting::Awake() {
  using Settings = GameSystemSetting;
  Begin(BGM, Settings::VolumeBGM, [] { AppGlobal::GameSetting()->ApplyVolumeBGMSeeting(); });
  Begin(SE, Settings::VolumeSFX, [] { AppGlobal::GameSetting()->ApplyVolumeSFXSeeting(); });
  Begin(Audio, Settings::VolumeAudio, [] { AppGlobal::GameSetting()->ApplyAudioVolumeSeeting(); });
}

void SystemSettingV2SoundSetting::Begin(Bar& bar, const char* key, void (*apply)()) {
  bar.slider->SetValue(static_cast<float>(AppGlobal::GameSetting()->GetSetting(key)) / 100);
  // The bars are members, so the captured reference lasts as long as the component. A slider at
  // 0.7 lights 0.7 * 0.97 + 0.015 = 0.694 and stores 70; adding 0.5 rounds to the nearest percent.
  auto change = [&bar, key, apply] {
    const float value = bar.slider->Value();
    bar.light->fillAmount = value * 0.97f + 0.015f;
    AppGlobal::GameSetting()->SetSetting(key, ToInt(value * 100 + 0.5f));
    apply();
  };
  // Run once by hand, as the listener is not attached yet.
  change();
  bar.slider->onChange.Add(Action<>(this, change));
  bar.handle->GetOrAdd<DragObject>()->DragPanel = Action<Vector2>(this, [&bar](Vector2 pixels) {
    const float units = pixels.x * UIRoot::PixelsToUnits(*bar.handle);
    // With length 300, a drag of 30 units adds 0.1. length must not be 0.
    bar.slider->SetValue(Maths::Clamp01(bar.slider->Value() + units / static_cast<float>(bar.length)));
  });
}
