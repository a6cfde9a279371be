/*
 * Changes the light, sky and materials of a scene. RenderSettingEnvironmentData takes a copy of
 * the current light and writes it back over whatever scene is current then. ChangeSkyBox moves a
 * rate from its start up to 3 and derives light colours, sky values and shader keywords from it.
 * ChangeShaderSet collects matching materials in Start, waits, fades one value of them and then
 * switches itself off.
 */
#include "fx/scene/Environment.h"

#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

// Goes value by value, so that everything else in the target, such as its fog, stays as it is.
static void CopyLight(const RenderSettings& from, RenderSettings& to) {
  to.ambientEquatorColor = from.ambientEquatorColor;
  to.ambientGroundColor = from.ambientGroundColor;
  to.ambientIntensity = from.ambientIntensity;
  to.ambientLight = from.ambientLight;
  to.ambientMode = from.ambientMode;
  to.ambientProbe = from.ambientProbe;
  to.ambientSkyColor = from.ambientSkyColor;
  to.haloStrength = from.haloStrength;
  to.skybox = from.skybox;
  to.subtractiveShadowColor = from.subtractiveShadowColor;
  to.sun = from.sun;
}
void RenderSettingEnvironmentData::LoadFromCurrentScene() {
  CopyLight(RenderSettings::Current(), look_);
  isKnown_ = true;
}
// Needs LoadFromCurrentScene to have run, which IsKnown tells; before that, look_ holds nothing
// taken from a scene.
void RenderSettingEnvironmentData::ApplyDataToScene() const { CopyLight(look_, RenderSettings::Current()); }

// --- sky ---

void ChangeSkyBox::Fields(FieldList& f) {
  f("lights", lights, Optional)("colors", colors, Optional)("minWidth", minWidth, Optional);
  f("addWidth", addWidth, Optional)("widthSpeed", widthSpeed, Optional)("minThresh", minThresh, Optional);
  f("addThresh", addThresh, Optional)("threshSpeed", threshSpeed, Optional)("isSplitVersion", isSplitVersion, Optional);
  f("minThresh2", minThresh2, Optional)("addThresh2", addThresh2, Optional)("threshSpeed2", threshSpeed2, Optional);
  f("rate", rate, Optional)("playSpeed", playSpeed, Optional);
}

void ChangeSkyBox::Start() {
  lastRate_ = rate;
  sky_ = RenderSettings::Current().skybox;
  for (auto& light : lights) oriColors_.push_back(light->color);
  // Without exactly one colour for each light, the lights blend between equal ends and so keep
  // their own. This also keeps the index in DoChange within both lists.
  if (colors.size() != lights.size()) colors = oriColors_;
  if (!sky_) return;
  sky_->EnableKeyword("_Fade");
  sky_->SetFloat("_ChangeThreshold", minThresh);
  if (isSplitVersion)
    sky_->SetFloat("_ChangeThreshold2", minThresh2);
  else
    sky_->SetFloat("_ChangeWidth", minWidth);
}

void ChangeSkyBox::SetKeywords(bool fade, bool coverage, bool mask) {
  if (!sky_) return;
  sky_->EnableKeyword("_Fade", fade);
  sky_->EnableKeyword("_COVERAGEFADE_ON", coverage);
  sky_->EnableKeyword("IS_MASK_FADE", mask);
}

void ChangeSkyBox::Update() {
  constexpr float kNear = 0.0001f, kEnd = 3;
  if (rate < kEnd) rate += Time::deltaTime * playSpeed;
  // Nothing is done until the rate has moved away from the last one applied, be it by playSpeed or
  // from outside.
  if (std::abs(lastRate_ - rate) <= kNear) return;
  // Three stages: up to 0.0001 only the fade keyword is on, from 2.9999 only the mask, and between
  // them the coverage. Values change in the middle stage alone.
  if (rate <= kNear) return SetKeywords(true, false, false);
  if (rate >= kEnd - kNear) return SetKeywords(false, false, true);
  SetKeywords(false, true, false);
  DoChange();
  lastRate_ = rate;
}

void ChangeSkyBox::DoChange() {
  // Lights have their second colour from rate 1 on, while the sky may go on changing up to 3.
  for (size_t i = 0; i < lights.size(); i++)
    if (lights[i]) lights[i]->color = Color::Lerp(oriColors_[i], colors[i], std::min(rate, 1.0f));
  if (!sky_) return;
  // With least 0.2, more 0.5 and speed 0.5, rate 1 gives 0.2 + 0.5 * 0.5 = 0.45, and the full 0.7
  // is reached at rate 2.
  auto at = [this](float least, float more, float speed) { return least + more * Maths::Clamp01(rate * speed); };
  sky_->SetFloat("_ChangeThreshold", at(minThresh, addThresh, threshSpeed));
  if (isSplitVersion)
    sky_->SetFloat("_ChangeThreshold2", at(minThresh2, addThresh2, threshSpeed2));
  else
    sky_->SetFloat("_ChangeWidth", at(minWidth, addWidth, widthSpeed));
}

// --- materials ---

void ChangeShaderSet::Fields(FieldList& f) {
  f("changeGOs", changeGOs)("changeShader", changeShader)("changeParam", changeParam)("startTime", startTime, Optional);
  f("changeSpeed", changeSpeed, Optional)("isAppear", isAppear, Optional);
}

void ChangeShaderSet::Start() {
  left_ = startTime;
  for (auto& thing : changeGOs) {
    auto renderer = thing ? thing->Get<Renderer>() : nullptr;
    if (!renderer) continue;
    for (auto& material : renderer->OwnMaterials())
      if (material && material->shader && material->shader->name.find(changeShader) != std::string::npos)
        materials_.push_back(material);
  }
}

void ChangeShaderSet::Update() {
  left_ -= Time::deltaTime;
  if (left_ >= 0) return;
  // Below zero left_ tells how long the fade has run: with startTime 2 and changeSpeed 1, after
  // 2.5 s it is -0.5, and half is done.
  const float done = -left_ * changeSpeed;
  for (auto& material : materials_)
    if (material) material->SetFloat(changeParam, Maths::Clamp01(isAppear ? 1 - done : done));
  // By now the clamped end value has been written, so stopping leaves the materials at their final
  // look.
  if (done > 1) SetEnabled(false);
}
