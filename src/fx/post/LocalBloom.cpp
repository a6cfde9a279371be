/*
 * Hands the threshold, the glow and one of two masks to the shader, and slides the mask across the
 * picture. Move changes maskOffset frame by frame as a routine, and SetValues passes on whatever
 * it holds at that moment.
 */
#include "fx/post/LocalBloom.h"

#include "engine/scene/Time.h"

void LocalBloom::Fields(FieldList& f) {
  f("mask", mask, Optional)("maskForSkillInfoPanel", maskForSkillInfoPanel, Optional);
  f("maskOffset", maskOffset, Optional)("maskScale", maskScale, Optional)("colorThreshold", colorThreshold, Optional);
  f("bloomColor", bloomColor, Optional)("bloomFactor", bloomFactor, Optional);
}

void LocalBloom::SetValues(Material& material, const RenderTexture&) {
  material.SetColor("_colorThreshold", colorThreshold);
  material.SetVector("_offsets", {1, 1, 0, 0});  // of the blur, in pixels
  material.SetColor("_bloomColor", bloomColor);
  material.SetFloat("_bloomFactor", bloomFactor);
  material.SetTexture("_BloomMaskTex", isNormal_ ? mask : maskForSkillInfoPanel);
  material.SetTextureOffset("_BloomMaskTex", maskOffset);
  material.SetTextureScale("_BloomMaskTex", maskScale);
}

void LocalBloom::OnPostProcessingMove(Vector2 target, float seconds) {
  // Two routines at once would both pull at maskOffset, so the earlier one ends first.
  if (move_) StopRoutine(move_);
  if (seconds == 0)
    maskOffset = target;
  else
    move_ = StartRoutine(Move(target, seconds));
}

Routine LocalBloom::Move(Vector2 target, float seconds) {
  const Vector2 way = target - maskOffset;
  const float speed = std::max(std::abs(way.x), std::abs(way.y)) / seconds;
  while (true) {
    const Vector2 left = target - maskOffset;
    const float step = Time::deltaTime * speed;
    // Stops when both axes are within 0.01 or the next step would reach or pass the target. This
    // prevents overshooting, and the line after the loop then sets the exact place.
    if ((std::abs(left.x) <= 0.01f && std::abs(left.y) <= 0.01f) || left.Length() <= step) break;
    maskOffset += left.Normalized() * step;
    AWAIT(NextFrame());
  }
  maskOffset = target;
}
