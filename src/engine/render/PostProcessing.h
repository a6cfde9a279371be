/*
 * Holds the settings of effects on a camera's picture. A volume points to a profile, the profile
 * owns the settings, and each effect in them is either absent or a group of values that carry
 * their own override flag. The layer stands apart from these and keeps the choice of antialiasing.
 */
#pragma once
#include <optional>

#include "engine/scene/Asset.h"
#include "engine/scene/Listed.h"

// What is done to the finished picture. Everything is only kept.
template <class T>
struct PostProcessValue {
  T value{};
  bool isOverridden = false;  // otherwise the picture's standard counts
  // Sets both together; a value assigned directly leaves the flag as it was, so the standard may
  // still count.
  void Override(T newValue) {
    value = newValue;
    isOverridden = true;
  }
};

struct PostProcessEffect {
  bool active = true;
  PostProcessValue<bool> enabled;
};
struct Bloom : PostProcessEffect {
  PostProcessValue<float> intensity, threshold, softKnee, clamp, diffusion, anamorphicRatio;
  PostProcessValue<bool> fastMode, sampleMode;
};
struct ColorGrading : PostProcessEffect {
  PostProcessValue<float> saturation;
};
struct DepthOfField : PostProcessEffect {
  PostProcessValue<float> focusDistance, aperture, focalLength;
  PostProcessValue<bool> postFilter;
};
struct Vignette : PostProcessEffect {
  PostProcessValue<float> intensity;
};
struct AmbientOcclusion : PostProcessEffect {};
struct Upscaling : PostProcessEffect {};

// An absent effect differs from one that is present with nothing overridden, so check the optional
// before reading its values.
struct PostProcessSettings {
  std::optional<Bloom> bloom;
  std::optional<ColorGrading> colorGrading;
  std::optional<DepthOfField> depthOfField;
  std::optional<Vignette> vignette;
  std::optional<AmbientOcclusion> ambientOcclusion;
  std::optional<Upscaling> upscaling;
};

class PostProcessProfile final : public Asset {
 public:
  PostProcessSettings settings;
};

class PostProcessVolume final : public Listed<PostProcessVolume> {
 public:
  // Volumes may point to the same profile; a change to its settings then shows in all of them.
  Handle<PostProcessProfile> profile;
  void Fields(FieldList& f) override { f("profile", profile, Optional); }
};

// On cameras whose picture is worked over.
class PostProcessLayer final : public Component {
 public:
  enum class Antialiasing { None, FastApproximate, SubpixelMorphological };
  Antialiasing antialiasing = Antialiasing::None;
  bool fastMode = false, keepAlpha = false;
  int32 quality = 2;  // 0 to 2, of the subpixel kind
  void Fields(FieldList& f) override {
    f("antialiasing", antialiasing, Optional)("fastMode", fastMode, Optional);
    f("keepAlpha", keepAlpha, Optional)("quality", quality, Optional);
  }
};
