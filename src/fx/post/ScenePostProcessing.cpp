/*
 * Publishes the colours and the circle as global shader values. SetCircle begins a change, Update
 * eases the radius and publishes again in each frame, and the control is told when the target is
 * reached. As the values are global, the component that wrote last decides what shaders see. The
 * _POSTPROCESSING keyword switches the whole on and off.
 */
#include "fx/post/ScenePostProcessing.h"

#include "content/ResourceManager.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"
#include "engine/scene/Time.h"
#include "fx/post/ScenePostProcessingControl.h"

void ScenePostProcessing::Look::Fields(FieldList& f) {
  f("saturation", saturation, Optional)("brightness", brightness, Optional)("contrast", contrast, Optional);
  f("filter", filter, Optional);
}
void ScenePostProcessing::Fields(FieldList& f) {
  f("outer", outer, Optional)("inner", inner, Optional)("BattlefiledProcrss", BattlefiledProcrss, Optional);
  f("BattlefiledWidth", BattlefiledWidth, Optional)("BattlefiledFadeWidth", BattlefiledFadeWidth, Optional);
  f("MeshWidth", MeshWidth, Optional)("MeshOffset", MeshOffset, Optional)("ColorEdge", ColorEdge, Optional);
}

void ScenePostProcessing::OnEnable() {
  OpenScenePostProcessing = true;
  if (!scan_) LoadScanTexture();
  SetShaderParameters();
  // Must follow SetShaderParameters, which has just sent height_, and that is 0 until a circle is
  // set.
  ShaderGlobals::Values().SetFloat("_BattlefiledHeight", kUnlimited);
}
void ScenePostProcessing::OnDisable() {
  OpenScenePostProcessing = false;
  ShaderGlobals::EnableKeyword("_POSTPROCESSING", false);
}

void ScenePostProcessing::LoadScanTexture() {
  ResourceManager::Instance()->LoadTexture("arts/effect/texture/$other/$texture/$eff_lib_out_ref/Mask_009_Tex_eff.png",
                                           ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> texture) {
                                             // Only stores the texture; shaders get it with the
                                             // next SetShaderParameters.
                                             scan_ = texture.As<Texture2D>();
                                           }));
}

void ScenePostProcessing::SetShaderParameters() {
  auto& shaders = ShaderGlobals::Values();
  shaders.SetVector("_HueSatBriCon", {0, outer.saturation, outer.brightness, outer.contrast});
  shaders.SetVector("_HueSatBriConInner", {0, inner.saturation, inner.brightness, inner.contrast});
  shaders.SetVector("_BattlefiledMidPos", {center_.x, center_.y, center_.z, 0});
  shaders.SetFloat("_BattleFiledRange", range_);
  shaders.SetFloat("_BattlefiledWidth", BattlefiledWidth);
  shaders.SetFloat("_BattlefiledFadeWidth", BattlefiledFadeWidth);
  shaders.SetFloat("_BattlefiledHeight", height_);
  shaders.SetFloat("_MeshWidth", MeshWidth);
  shaders.SetFloat("_MeshOffset", MeshOffset);
  shaders.SetColor("_ColorFilter", outer.filter);
  shaders.SetColor("_ColorFilterInner", inner.filter);
  shaders.SetColor("_ColorEdge", ColorEdge);
  shaders.SetTexture("_ScanTex", scan_);
  shaders.SetFloat("_BattlefiledProcrss", BattlefiledProcrss);
  // SetCircle merely sets the flag, so the keyword follows here, on the next Update.
  ShaderGlobals::EnableKeyword("_POSTPROCESSING", OpenScenePostProcessing);
}

// Centre and height go out at once, while the radius waits for the next Update. Without useYaxis
// the height is the unlimited one and circleHeight does not count.
void ScenePostProcessing::SetCircle(Vector3 center, float startRange, float targetRange, bool useYaxis) {
  center_ = center;
  range_ = startRange;
  targetRange_ = targetRange;
  height_ = useYaxis ? circleHeight : kUnlimited;
  ShaderGlobals::Values().SetVector("_BattlefiledMidPos", {center.x, center.y, center.z, 0});
  ShaderGlobals::Values().SetFloat("_BattlefiledHeight", height_);
  OpenScenePostProcessing = isChanging_ = true;
}

void ScenePostProcessing::Update() {
  if (!isChanging_) return;
  constexpr float kShrink = 8, kGrow = 1, kNear = 0.1f;
  // Easing comes ever closer without quite arriving, so a gap of 0.1 or less counts as the end and
  // the exact radius is set.
  if (std::abs(range_ - targetRange_) > kNear) {
    // Covers a share of what is left, so the change slows down near its end. With a frame of 0.02
    // s, shrinking from 10 to 0 first takes 16 percent and gives 8.4, while growing from 0 to 10
    // first gives 0.2.
    range_ = Maths::Lerp(range_, targetRange_, Time::deltaTime * (range_ > targetRange_ ? kShrink : kGrow));
  } else {
    range_ = targetRange_;
    // Cleared before the control is told, so that a new SetCircle from its handler would not be
    // cancelled here.
    isChanging_ = false;
    if (sppc) sppc->CircleChangeOverHandle();
  }
  // Also runs in the last frame, so the shaders receive the exact final radius.
  SetShaderParameters();
}
