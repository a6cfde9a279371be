// What the screen manager does with the display, the joystick and the scene's camera.
#include "app/AppGlobal.h"
#include "core/TextOf.h"
#include "core/TransformExtension.h"
#include "core/common/SceneSearch.h"
#include "engine/render/Camera.h"
#include "engine/render/PostProcessing.h"
#include "engine/scene/Device.h"
#include "engine/ui/Widgets.h"
#include "lang/Statics.h"
#include "player/LedHero.h"
#include "player/input/InputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/widgets/FitScreen.h"

namespace {

// How often the joystick was enabled more than disabled. Below 0 it is away.
struct JoystickCount {
  // leads counts the holds made by LeadHero; each of these is counted in value as well.
  int32 value = 0, leads = 0;
};
int32& Count() { return Global<JoystickCount>().value; }

constexpr float kDesignAspect = 1.775f;  // of the mask
constexpr float kWideFrom = 1.77f;

float Aspect() { return static_cast<float>(Display::width) / static_cast<float>(std::max(Display::height, 1)); }

}  // namespace

// --- layers ---

Handle<SceneObject> GameUIRoots::LayerRoot(UIScreenDepth depth) {
  switch (depth) {
    case UIScreenDepth::LAYOUT_1: return Instance->fixedLayout1;
    case UIScreenDepth::LAYOUT_2: return Instance->fixedLayout2;
    case UIScreenDepth::LAYOUT_3: return Instance->fixedLayout3;
    case UIScreenDepth::LAYOUT_4: return Instance->fixedLayout4;
    case UIScreenDepth::LAYOUT_5: return Instance->fixedLayout5;
    case UIScreenDepth::LAYOUT_NPCTALK: return Instance->fixedLayoutNpcTalk;
    case UIScreenDepth::LAYOUT_10: return Instance->fixedLayoutPopDialog;
  }
  // Layers without a case, such as fixedLayout0, end here, and GetFixedLayoutDepth then answers 0.
  return nullptr;
}

int32 GameUIRoots::GetFixedLayoutDepth(UIScreenDepth layout) {
  auto root = LayerRoot(layout);
  return root ? root->Get<Panel>()->depth : 0;
}

void GameUIRoots::AddPanelsDepth(Handle<SceneObject> Panel, int32 addDepth) {
  // The parameter Panel hides the class of that name, hence the leading colons.
  for (auto& panel : Panel->GetAllBelow<::Panel>(true)) {
    panel->depth += addDepth;
    // A panel never sorts below the one above it in the tree: an order of 5 under one of 10
    // becomes 10, while 12 stays 12.
    if (auto above = panel->PanelAbove()) panel->sortingOrder = std::max(panel->sortingOrder, above->sortingOrder);
  }
}

void GameUIRoots::ShowUILayout(int32 from, int32 until, bool show) {
  auto& top = *Instance;
  Handle<SceneObject> layers[] = {top.fixedLayout0, top.fixedLayout1, top.fixedLayout2,
                                  top.fixedLayout3, top.fixedLayout4, top.fixedLayout5};
  // Both ends are included and clipped to 0 to 5: from -1 until 2 switches layers 0, 1 and 2. If
  // from is greater than until, nothing changes. The layers for NPC talk and pop dialogs aren't
  // among these.
  for (int32 i = std::max(from, 0); i <= std::min(until, 5); i++) layers[i]->SetActive(show);
}

// --- joystick and camera ---

static void ApplyJoystick() { InputManager::SetJoyStickEnable(Count() >= 0); }

// Giving back one of several holds doesn't stop the hero once more: he may be led.
void GameUIRoots::EnableJoystick(bool enable) {
  Count() += enable ? 1 : -1;
  // Two disables take the count from 0 to -2. The first enable makes it -1 and applies nothing;
  // the second makes it 0 and turns the joystick on. Each disable is applied, even when the
  // joystick is off already.
  if (!enable || Count() >= 0) ApplyJoystick();
  Console::Info("Joystick " + std::string(enable ? "on" : "off") + ", count " + std::to_string(Count()));
}

void HoldJoystick(bool hold) { GameUIRoots::EnableJoystick(!hold); }

static int32& Leads() { return Global<JoystickCount>().leads; }
void LeadHero(bool leads) {
  Leads() += leads ? 1 : -1;
  HoldJoystick(leads);
}
// True only while every hold comes from LeadHero: one lead gives leads 1 and count -1, so true; a
// further HoldJoystick(true) makes the count -2, so false.
bool IsHeroLed() { return Leads() > 0 && Leads() == -Count(); }

int32 GameUIRoots::GetJoystickControlCount() { return Count(); }

void GameUIRoots::SetScreenUseMCamera(bool use) {
  if (!Instance) return;
  // Counted, as several screens may ask at once; each true needs its false, or the main camera
  // stays off.
  Instance->screenUseMCameraCount += use ? 1 : -1;
  Instance->ApplyMainCamera();
}

void GameUIRoots::SetPlotDialogUseMCamera(bool use) {
  if (!Instance) return;
  Instance->plotDialogUseMCamera = use;
  Instance->ApplyMainCamera();
}

void GameUIRoots::ApplyMainCamera() const {
  auto camera = AppGlobal::MCamera();
  if (!camera) return;
  // The camera runs while the plot dialog allows it and the count of screens is exactly 0. The
  // post-processing volume follows the camera's state.
  camera->SetEnabled(plotDialogUseMCamera && screenUseMCameraCount == 0);
  if (auto volume = CommonUtil::Find("Post-process Volume"))
    volume->Get<PostProcessVolume>()->SetEnabled(camera->Enabled());
}

void GameUIRoots::UsePostProcessingBloom(bool use) {
  Instance->mainCamera->Get<PostProcessLayer>()->SetEnabled(use);
  if (auto camera = AppGlobal::MCamera()) camera->allowHighDynamicRange = use;
}

// --- the size of the display ---

void GameUIRoots::DoSetScreenSize() {
  auto& top = *Instance;
  const float width = static_cast<float>(Display::width), height = static_cast<float>(Display::height);
  auto root = top.object->Get<UIRoot>();
  if (!root) return;
  // Exactly one of the two is set. 1920x1080 is 1.778 and fits the height; 1024x768 is 1.333 and
  // fits the width.
  root->fitWidth = Aspect() < kWideFrom;
  root->fitHeight = !root->fitWidth;
  root->Fit();
  // The bars lie just beyond the upper and lower edge.
  float barY = 380;
  if (root->fitWidth) {
    // Half the height in units where the width is 1422, and 60 beyond it: 1024x768 gives 1066.5 /
    // 2 + 60 = 593.25. The 380 for the other case is 640 / 2 + 60.
    barY = height * 1422 / width * 0.5f + 60;
    Console::Info("Screen width " + ToText(width) + ", " + ToText(width / 1140));
  } else {
    Console::Info("Screen height " + ToText(height) + ", " + ToText(height / 640));
  }
  if (top.UIMaskTopNew) top.UIMaskTopNew->object->localPosition = {0, barY, 0};
  if (top.UIMaskBottomNew) top.UIMaskBottomNew->object->localPosition = {0, -barY, 0};
  // Has to come after the fit was chosen, since it reads fitWidth from the root.
  top.FitSceneTexture();
}

void GameUIRoots::FitSceneTexture() const {
  if (!sceneTexture) return;
  // The texture fills the display in the root's units: 1422 x 1066 for 1024x768, 1137 x 640 for
  // 1920x1080, as the divisions drop the rest.
  if (object->Get<UIRoot>()->fitWidth)
    sceneTexture->SetSize(1422, Display::height * 1422 / std::max(Display::width, 1));
  else
    sceneTexture->SetSize(Display::width * 640 / std::max(Display::height, 1), 640);
}

void GameUIRoots::SetSceneRenderTexture(Handle<RenderTexture> rt) {
  Instance->FitSceneTexture();
  Instance->sceneTexture->mainTexture = rt;
  Instance->sceneCamera->clearFlags = Camera::ClearFlags::Color;
  Instance->sceneCamera->backgroundColor = {0, 0, 0, 0.01f};
}

void GameUIRoots::RemoveSceneRenderTexture() {
  if (Instance && Instance->sceneTexture) Instance->sceneTexture->mainTexture = nullptr;
}

// The mask is drawn for a wide display; a narrower one shows it larger.
void GameUIRoots::ScreenSizeChanged() {
  StretchGrounds(*object, 1);
  // For a display of 4:3 the scale is 1.775 / 1.333, about 1.33. From 1.775 on the scale isn't
  // touched.
  if (Aspect() < kDesignAspect) spMask->object->localScale = Vector3::one * (kDesignAspect / Aspect());
}

void GameUIRoots::ClearNpcTalkCameraMsg() {
  if (Instance && Instance->SuspendTipsRoot) TransformExtension::DestroyAllChild(Instance->SuspendTipsRoot);
}
