/*
 * Loads a soul core's model, puts it on its card and keeps the glow and sounds in step with it.
 * ShowFigure records what is wanted and starts a load unless one is running; when a model arrives
 * it is checked against the latest wish, so quick changes end with the right figure. The glow sits
 * on the main camera, outside this object, and therefore has to be switched off when the stage is
 * disabled.
 */
#include "features/soulcores/growth/SoulCoreStage.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "core/ex/SceneChores.h"
#include "engine/physics/CharacterController.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Layers.h"
#include "features/soulcores/SoulCoreAnimationControl.h"
#include "features/soulcores/SoulCoreFadeInOut.h"
#include "fx/post/HideLocalBloom.h"
#include "fx/post/LocalBloom.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void SoulCoreStage::Fields(FieldList& f) {
  f("SoulCore3D", SoulCore3D)("SoulCore3DParent", SoulCore3DParent)("btnSoulCore3DTurn", btnSoulCore3DTurn);
  f("btnSoulCore3DTurnIcon", btnSoulCore3DTurnIcon)("cherishEffParent", cherishEffParent);
  f("camera3D", camera3D, Optional)("texture3d", texture3d, Optional);
}

// The first figure may be there before the first frame.
void SoulCoreStage::Awake() {
  SoulCore3D->onTurned = {this, [this](bool isFront) { Show(btnSoulCore3DTurnIcon, isFront); }};
}
void SoulCoreStage::Start() { MakeTexture(); }
void SoulCoreStage::MakeTexture() {
  // Made once, with the widget's size. The callback must have set render_ by the time
  // SetRenderTexture returns, because the next statement uses it. OnDestroy releases it.
  if (render_ || !camera3D || !texture3d) return;
  Ex::SetRenderTexture(
      camera3D, [this](Handle<RenderTexture> texture) { render_ = texture; }, texture3d->Width(), texture3d->Height());
  texture3d->mainTexture = render_;
}
// Panels that cover it switch the glow off.
void SoulCoreStage::Update() {
  if (auto bloom = Bloom()) bloom->SetEnabled(soulCore3D && !HideLocalBloom::IsAny());
}
void SoulCoreStage::OnDisable() {
  StopCardSound();
  if (auto bloom = Bloom()) bloom->SetEnabled(false);
}
void SoulCoreStage::OnDestroy() {
  if (render_) Ex::ReleaseRenderTexture(render_);
}

void SoulCoreStage::Turn() { SoulCore3D->OnClick(); }

// ---- The figure

void SoulCoreStage::ShowFigure(int32 dataId, int32 coreId) {
  // While a load is running, this just changes the wish: if B is asked for while A loads, A's
  // arrival is discarded and starts the load of B. A figure that is already standing is kept if
  // both ids match.
  Show(btnSoulCore3DTurn, true);
  wanted_ = {dataId, coreId};
  if (!isInCreate_ && !(soulCore3D && shown_ == wanted_)) Load();
}

void SoulCoreStage::Load() {
  TransformExtension::DestroyAllChild(SoulCore3DParent);
  soulCore3D = nullptr;
  isInCreate_ = true;
  // The stop also covers the loop sound, so it has to come before the loop is started again.
  StopCardSound();
  SoundManager::PlayUISound(UISoundID::SoulCoreGlowLoop);
  std::string id = std::to_string(wanted_.dataId);
  // An id that ends in 1 uses the model of the one ending in 0, so 1021 loads 1020. Other endings
  // are left as they are.
  if (id.ends_with('1')) id.back() = '0';  // a cherished core looks like the plain one
  auto loaded = [this, wanted = wanted_](Shared<ResLoadParams>, Handle<Object> model) {
    OnModelLoad(model.As<SceneObject>(), wanted);
  };
  ResourceManager::Instance()->LoadResource("arts/effect/$soulcore/$soulcore_" + id + "/soulcore_" + id + ".prefab",
                                            ResLoadDelegate(this, loaded));
}

void SoulCoreStage::OnModelLoad(Handle<SceneObject> copyFrom, Wanted loaded) {
  // Reset before the checks, as Load may set it again. A row id of 0 means that Clear ran during
  // the load, and the model is then not copied at all.
  isInCreate_ = false;
  if (!wanted_.dataId) return;  // cleared since
  if (loaded != wanted_) return Load();
  // A failed load leaves the stage as after Clear, with the turn button hidden.
  if (!copyFrom) return Clear();
  auto model = soulCore3D = copyFrom->Copy(SoulCore3DParent);
  shown_ = loaded;
  for (auto& mover : model->GetAllBelow<CharacterController>(true)) mover->SetEnabled(false);
  TransformExtension::ChangeLayer(model, Layers::Find("UI3DObject"), true);
  model->SetActive(true);
  SoulCore3D->soul = model;
  // Takes the name of the loaded source, as the copy is renamed to the core's id further down.
  SoulCore3D->ChangeBoss(copyFrom->name);
  SoulCore3D->ChangeOtherSoul();
  model->name = std::to_string(loaded.coreId);
  if (auto fade = model->Get<SoulCoreFadeInOut>()) fade->particle = SoulCore3D->distorionSoul;
}

// Does not cancel a running load; emptying the wish makes OnModelLoad ignore the result.
void SoulCoreStage::Clear() {
  wanted_ = shown_ = {};
  StopCardSound();
  Show(btnSoulCore3DTurn, false);
  TransformExtension::DestroyAllChild(SoulCore3DParent);
  soulCore3D = nullptr;
  SoulCore3D->ResetStoneToBegin();
}

void SoulCoreStage::ShowCherishEff(bool isCherish) {
  Show(cherishEffParent, isCherish);
  // The effect is attached once; after that its parent is just shown or hidden.
  if (!isCherish || cherishEffParent->ChildCount() > 0) return;
  AttachAsset("arts/effect/$2d_prefeb/$UI_DrawCard/$Ui_DrawCardEff/DrawCard_Resback_ZhiZhen_02_eff.prefab",
              cherishEffParent, [](Handle<SceneObject> effect) {
                for (auto& renderer : effect->GetAllBelow<Renderer>(true)) renderer->sortingOrder = 3;
              });
}

void SoulCoreStage::StopCardSound() {
  // The timer goes first, so that it cannot start a sound again after the stop.
  TimerBehaviour::Instance()->RemoveTimer("SoulCoreGlowSound");
  for (auto sound : {UISoundID::SoulCoreGlowBack, UISoundID::SoulCoreGlowFront, UISoundID::SoulCoreGlowLoop})
    SoundManager::StopUISound(sound);
}

// ---- The glow

Handle<LocalBloom> SoulCoreStage::Bloom() {
  // Looked up at each call, and null is returned while there is no main camera.
  auto top = GameUIRoots::Instance;
  return top && top->mainCamera ? top->mainCamera->Get<LocalBloom>() : nullptr;
}
void SoulCoreStage::MoveBloom(Vector2 target, float seconds) {
  auto bloom = Bloom();
  // An instant move is passed on even while the glow is off, so it is in place when it comes on. A
  // timed one needs an active glow and is otherwise dropped.
  if (bloom && (seconds <= 0 || bloom->IsActiveAndEnabled())) bloom->OnPostProcessingMove(target, seconds);
}
