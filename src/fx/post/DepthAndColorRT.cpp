/*
 * Cameras that carry this component share one set of textures, made when first asked for and freed
 * with the last user or by ResetRT. OnEnable enters a user in the shared list, and it stays there
 * until OnDestroy, even while disabled. Init hangs two command buffers on the camera: one copies
 * the depths after the opaque things, the other brings the colours to the screen at the end.
 * Update then publishes the depth copy to the shaders and gives the colours to the fog.
 */
#include "fx/post/DepthAndColorRT.h"

#include "app/AppGlobal.h"
#include "engine/render/Camera.h"
#include "engine/render/SceneEffects.h"
#include "engine/render/Shader.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "features/settings/GameSystemSetting.h"
#include "lang/Statics.h"

namespace {
struct Targets {
  Handle<RenderTexture> color, depth, readable;
  std::vector<Handle<DepthAndColorRT>> users;
};
Targets& All() { return Global<Targets>(); }

// Takes the handle by reference, so the new texture stays in the shared set and later calls return
// it. Depth bits and format count only when it is made.
Handle<RenderTexture> Make(Handle<RenderTexture>& texture, const char* name, int32 depthBits,
                           RenderTexture::Format format) {
  if (texture) return texture;
  texture = new RenderTexture(DepthAndColorRT::Width(), DepthAndColorRT::Height(), depthBits, format);
  texture->name = name;
  return texture;
}

// Make builds new textures afterwards only because these handles then test as empty.
void Free() {
  auto& all = All();
  for (auto* texture : {&all.color, &all.depth, &all.readable})
    if (*texture) DestroyNow(*texture);
}
}  // namespace

bool DepthAndColorRT::IsInUse() { return !All().users.empty(); }
int32 DepthAndColorRT::Height() { return AppGlobal::GameSetting()->GetSetting(GameSystemSetting::Resolution); }
int32 DepthAndColorRT::Width() {
  // Dividing as floats keeps the fraction: a display of 1920 by 1080 with a setting of 720 gives a
  // width of 1280.
  return ToInt(static_cast<float>(Display::width) / static_cast<float>(Display::height) * static_cast<float>(Height()));
}
Handle<RenderTexture> DepthAndColorRT::colorRT() {
  return Make(All().color, "MainColorBuffer", 0, RenderTexture::Float11);
}
Handle<RenderTexture> DepthAndColorRT::depthRT() {
  return Make(All().depth, "MainDepthBuffer", 24, RenderTexture::Depth);
}
Handle<RenderTexture> DepthAndColorRT::depthTex() {
  return Make(All().readable, "SceneDepthTex", 0, RenderTexture::Half);
}

void DepthAndColorRT::ResetRT() {
  // The old textures must go first, or Init would be handed the ones of the former size.
  Free();
  for (auto& user : All().users) user->Init();
}

void DepthAndColorRT::OnEnable() {
  auto& users = All().users;
  // A disabled user is still in the list, so enabling it again must not add it twice.
  if (!Has(users, Handle<DepthAndColorRT>(this))) users.push_back(this);
  ShaderGlobals::EnableKeyword("_USEDEPTH_ON");
  Init();
}

void DepthAndColorRT::Init() {
  camera_ = Get<Camera>();
  if (!camera_) return;  // may still come
  // Takes off the earlier pair of buffers, as Init runs again after each OnEnable and ResetRT and
  // the copies would otherwise pile up.
  Detach();
  copyDepth_ = MakeShared<CommandBuffer>();
  copyDepth_->name = "CommandBuffer_DepthBuffer " + object->name;
  copyDepth_->commands = {"copy " + depthRT()->name + " to " + depthTex()->name};
  toScreen_ = MakeShared<CommandBuffer>();
  toScreen_->name = "Blit to BackBuffer " + object->name;
  toScreen_->commands = {"copy " + colorRT()->name + " to the screen"};
  camera_->AddCommandBuffer(CommandBuffer::AfterForwardOpaque, copyDepth_);
  camera_->AddCommandBuffer(CommandBuffer::AfterEverything, toScreen_);
}

void DepthAndColorRT::Detach() {
  // One check stands for both buffers, since Init makes them together and this method drops them
  // together.
  if (!camera_ || !copyDepth_) return;
  camera_->RemoveCommandBuffer(CommandBuffer::AfterForwardOpaque, copyDepth_);
  camera_->RemoveCommandBuffer(CommandBuffer::AfterEverything, toScreen_);
  copyDepth_ = toScreen_ = nullptr;
}

void DepthAndColorRT::Update() {
  static const std::string kDepth = "_SelfCameraDepthTexture";
  // Tries again in each frame until a camera is there.
  if (!camera_) return Init();
  ShaderGlobals::Values().SetTexture(kDepth, depthTex());
  VolumetricFog::colorTarget = colorRT();
}

void DepthAndColorRT::OnDisable() {
  auto& users = All().users;
  // Leaves itself out, because the keyword has to stay on just as long as some other user is
  // enabled.
  const bool isUsed = std::ranges::any_of(users, [this](auto& user) { return user.Get() != this && user->Enabled(); });
  if (!isUsed) ShaderGlobals::EnableKeyword("_USEDEPTH_ON", false);
  Detach();
}

void DepthAndColorRT::OnDestroy() {
  std::erase(All().users, Handle<DepthAndColorRT>(this));
  if (All().users.empty()) Free();
}
