/*
 * Keeps a picture of clouds that is built from its own last state. Each Update copies clouds_ to
 * before_, repaints the whole through fadeInMat, which reads that copy, and then stamps the brush
 * where the hero stands. Start makes both pictures in the size of defaultIm, which therefore must
 * be set, and gives clouds_ to the object's own material.
 */
#include "fx/scene/CloudFadeRoundPlayer.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "engine/render/Graphics.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"

void CloudFadeRoundPlayer::Fields(FieldList& f) {
  f("drawIm", drawIm, Optional)("defaultIm", defaultIm)("fadeInMat", fadeInMat, Optional);
}

void CloudFadeRoundPlayer::Start() {
  clouds_ = new RenderTexture(defaultIm->width, defaultIm->height);
  before_ = new RenderTexture(defaultIm->width, defaultIm->height, 32);
  if (auto renderer = Get<Renderer>(); renderer && renderer->OwnMaterial())
    renderer->OwnMaterial()->SetTexture("_MainTex", clouds_);
  // Fills the new picture, so that the first Update has clouds to copy.
  DrawClouds(nullptr);
}
void CloudFadeRoundPlayer::OnDestroy() {
  if (clouds_) DestroyNow(clouds_);
  if (before_) DestroyNow(before_);
}

void CloudFadeRoundPlayer::DrawClouds(Handle<Material> material) {
  const float width = static_cast<float>(clouds_->width), height = static_cast<float>(clouds_->height);
  Graphics::DrawTexture(clouds_, {0, 0, width, height}, defaultIm, material);
}

void CloudFadeRoundPlayer::Update() {
  auto hero = AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->m_EntityGo : nullptr;
  if (!hero || !clouds_) return;
  constexpr float kHalfSide = 9.6f;  // of the plane, without its scale
  // Copied first, because a picture cannot dependably be read while it is being drawn to.
  Graphics::Blit(clouds_, before_);
  if (fadeInMat) fadeInMat->SetTexture("_SourceTex", before_);
  DrawClouds(fadeInMat);
  const Vector3 way = hero->Position() - object->Position(), half = object->localScale * kHalfSide;
  // At scale 1 a hero 4.8 along x from the middle gives u = 0.5 - 4.8 / 19.2 = 0.25, which is
  // pixel 128 of 512.
  const float u = 0.5f - way.x / (half.x * 2), v = 0.5f - way.z / (half.z * 2);
  brushX = ToInt(u * static_cast<float>(clouds_->width));
  // Rows count from the top but v from the bottom, so v = 0.25 of 512 rows gives 384.
  brushY = ToInt(static_cast<float>(clouds_->height) - v * static_cast<float>(clouds_->height));
  if (!drawIm) return;
  Graphics::DrawTexture(
      clouds_,
      {static_cast<float>(brushX - drawIm->width / 2), static_cast<float>(brushY - drawIm->height / 2),
       static_cast<float>(drawIm->width), static_cast<float>(drawIm->height)},
      drawIm);
}
