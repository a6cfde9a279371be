/*
 * Runs a flash as a routine that moves brightness, saturation and twist frame by frame, while
 * SetValues hands their present state to the shader for each drawn picture.
 */
#include "fx/post/ScreenFlashWhite.h"

#include "engine/render/Texture.h"
#include "engine/scene/Time.h"

void ScreenFlashWhite::Fields(FieldList& f) { f("DisplaceTex", DisplaceTex, Optional); }

void ScreenFlashWhite::SetValues(Material& material, const RenderTexture&) {
  material.SetTexture("_DisplaceTex", DisplaceTex);
  material.SetFloat("_Brightness", brightness);
  material.SetFloat("_Saturation", saturation);
  material.SetFloat("_Contrast", 1);
  material.SetFloat("_Magnitude", twist);
  material.SetColor("_Color", Color::black);
}

void ScreenFlashWhite::FlashWhite(Color flash) {
  color = flash * 0.05f;
  // A running flash is stopped first, or two routines would write the same values in turn.
  if (flash_) StopRoutine(flash_);
  flash_ = StartRoutine(Flash());
}

void ScreenFlashWhite::Set(float share) {
  brightness = saturation = Maths::Lerp(1, 1.05f, share);
  twist = Maths::Lerp(0, 0.01f, share);
}

Routine ScreenFlashWhite::Flash() {
  // The rise takes 1 / 0.8 = 1.25 s, the fall below 1 s.
  for (float share = 0; share < 1; share += Time::deltaTime * 0.8f) {
    Set(share);
    AWAIT(NextFrame());
  }
  for (float share = 1; share > 0; share -= Time::deltaTime) {
    Set(share);
    AWAIT(NextFrame());
  }
  // The loop ends without having set zero, so the plain picture is restored here.
  Set(0);
}
