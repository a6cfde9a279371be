/*
 * Lets a camera draw into a texture no larger than the display, and switches depth textures on.
 * Apply turns a quality step into limits, fits the display's size to them and replaces the buffer;
 * DisableRt undoes this.
 */
#include "fx/scene/MainCameraFixResolution.h"

#include "app/AppGlobal.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"
#include "fx/post/DepthAndColorRT.h"
#include "ui/GameUIRoots.h"

void MainCameraFixResolution::Apply(Resolution resolution) {
  if (resolution == Resolution::None) return;
  int32 width = resolution == Resolution::HD ? 1280 : 1920, height = resolution == Resolution::HD ? 720 : 1080;
  // The limits are written for landscape, so a portrait display swaps them.
  if (Display::height > Display::width) std::swap(width, height);
  Apply(width, height);
}

void MainCameraFixResolution::Apply(int32 mostWidth, int32 mostHeight) {
  int32 width = Display::width, height = Display::height;
  auto scaled = [](int32 side, int32 part, int32 whole) {
    return ToInt(RoundEven(static_cast<double>(part) / static_cast<double>(whole) * static_cast<double>(side)));
  };
  if (mostWidth < width || mostHeight < height) {
    // The longer side is limited and the other follows the display's ratio: 2340 x 1080 with HD
    // becomes 1280 x 591, from 1080 / 2340 * 1280 = 590.77.
    if (width > height) {
      width = std::min(width, mostWidth);
      height = scaled(width, Display::height, Display::width);
    } else {
      height = std::min(height, mostHeight);
      width = scaled(height, Display::width, Display::height);
    }
  }
  if (frameBuffer_) DestroyNow(frameBuffer_);
  frameBuffer_ = new RenderTexture(width, height, 24);
  Get<Camera>()->targetTexture = frameBuffer_;
}

void MainCameraFixResolution::DisableRt() {
  // The camera must let go of the buffer before it is destroyed.
  if (auto camera = Get<Camera>(); camera && frameBuffer_) camera->targetTexture = nullptr;
  if (frameBuffer_) DestroyNow(frameBuffer_);
  GameUIRoots::RemoveSceneRenderTexture();
}

static void WantDepth(const Component& from, int32 mode) {
  if (auto camera = AppGlobal::MCamera(); camera && !from.Get<DepthAndColorRT>()) camera->depthTextureMode = mode;
}
// Asked for in every frame, so a mode set elsewhere in between doesn't last.
void MainCameraRecordDepth::LateUpdate() { WantDepth(*this, 2); }
void DepthCamera::Start() { WantDepth(*this, 1); }
