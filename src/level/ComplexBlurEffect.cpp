/*
 * Reads named blur settings from XML and plays one at a time on a camera's RadialBlurPostProcess.
 * PlayBlur raises animating_, which turns away further requests until Update finds the blur over.
 */
#include "level/ComplexBlurEffect.h"

#include "core/ex/Parse.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "fx/post/RadialBlurPostProcess.h"
#include "level/XoqGameComplexUtil.h"

using namespace XoqGameComplexUtil;

void ComplexBlurEffect::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "BlurEffect");
  // Leaves before the clearing, so a file without a usable root keeps the earlier settings.
  if (!root) return;
  blurItems_.clear();
  for (auto& node : root.Children()) {
    auto number = [&](const char* name) { return Ex::ParseFloat(TextIn(node, name)); };
    blurItems_.push_back({TextIn(node, "name"), number("strength"), number("dist"), number("radius"), number("time")});
  }
}

void ComplexBlurEffect::PlayBlur(const std::string& name, Handle<Camera> cam) {
  if (animating_) return;
  for (auto& blur : blurItems_) {
    // The first entry of that name is played; an unknown name does nothing.
    if (blur.name != name) continue;
    rb_ = cam->object->GetOrAdd<RadialBlurPostProcess>();
    rb_->SampleStrength = blur.blurStrength;
    rb_->SampleDist = blur.blurDist;
    rb_->SampleRadius = blur.blurRadius;
    rb_->DurationTime = blur.blurTime;
    rb_->ResetData();
    rb_->SetEnabled(true);
    animating_ = true;
    return;
  }
}

// A destroyed component reads as absent, so losing it in mid-blur also frees the effect for the
// next request.
void ComplexBlurEffect::Update() { animating_ = rb_ && rb_->IsDoBlur(); }
