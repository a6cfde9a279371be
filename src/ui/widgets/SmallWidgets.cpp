/*
 * Independent components for screens and for text in the scene. Some hook into widget events when
 * they start, others check their condition every frame. They don't call one another, so each can
 * be changed alone.
 */
#include "ui/widgets/SmallWidgets.h"

#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "ui/UINetWaitting.h"

// --- UIToggledColor ---

void UIToggledColor::Awake() {
  if (auto toggle = Get<Toggle>()) toggle->onChange.Add(On<&UIToggledColor::OnToggle>(this));
}

void UIToggledColor::OnToggle() {
  // While disabled it ignores changes, and the colours stay until the next change after it is
  // enabled.
  if (!Enabled()) return;
  // Toggle::current is the toggle that is reporting its change, so this method makes sense only as
  // a handler of onChange.
  const Color color = Toggle::current->Value() ? Color32_activate : Color32_deactivate;
  for (auto& sprite : activateSp) sprite->color = color;
  for (auto& label : activateLab) label->color = color;
}

void UIToggledColor::Fields(FieldList& f) {
  f("activateSp", activateSp, Optional)("activateLab", activateLab, Optional);
  f("Color32_activate", Color32_activate, Optional)("Color32_deactivate", Color32_deactivate, Optional);
}

// --- ParticleClip4UIScrollView ---

void ParticleClip4UIScrollView::Awake() {
  auto renderer = Get<ParticleSystemRenderer>();
  if (!renderer) return;
  // The corners are read once, as scene positions, and go to the shader as low x, low y, high x,
  // high y.
  const Vector3 low = leftDown->Position(), high = rightTop->Position();
  renderer->PropertyBlock().SetVector("_ClipRect", {low.x, low.y, high.x, high.y});
}

// --- MyScrollView ---

void MyScrollView::Start() {
  uIScrollView = Get<ScrollView>();
  uIScrollView->onDragFinished.Add(On<&MyScrollView::OnDragFinished>(this));
}

void MyScrollView::OnDragFinished() {
  if (!GetState()) scrollBar->SetValue(0);
}

bool MyScrollView::GetState() const {
  constexpr float kTolerance = 0.001f;
  const Vector4 clip = Get<Panel>()->FinalClipRegion();
  // A clip region without a size stands for the whole display.
  const float halfWidth = (clip.z > 0 ? clip.z : static_cast<float>(Display::width)) / 2;
  const float halfHeight = (clip.w > 0 ? clip.w : static_cast<float>(Display::height)) / 2;
  const Bounds content = uIScrollView->GetBounds();
  // With centre 0 and half 200, content from -200 to 250 is beyond, and content from -200 to 200
  // is not. The tolerance keeps rounding from counting as overflow.
  auto isBeyond = [&](float low, float high, float centre, float half) {
    return low + kTolerance < centre - half || high - kTolerance > centre + half;
  };
  return (uIScrollView->CanMoveHorizontally() && isBeyond(content.Min().x, content.Max().x, clip.x, halfWidth)) ||
         (uIScrollView->CanMoveVertically() && isBeyond(content.Min().y, content.Max().y, clip.y, halfHeight));
}

// --- EmptyNote ---

void EmptyNote::OnEnable() {
  emptyTime_ = 0;
  words->SetActive(false);
}

void EmptyNote::Update() {
  constexpr float kPatience = 0.5f;
  // Hidden children don't count as rows, so a list that only keeps spare ones is empty. One frame
  // with a row, or with input held back, starts the wait again.
  const bool isEmpty = !UINetWaitting::KeepsInputAway() && list->ActiveInHierarchy() &&
                       std::ranges::none_of(list->Children(), &SceneObject::ActiveSelf);
  // Unscaled time lets the wait go on while the game is paused or slowed.
  emptyTime_ = isEmpty ? emptyTime_ + Time::unscaledDeltaTime : 0;
  words->SetActive(emptyTime_ > kPatience);
}

// --- Text3DController ---

void Text3DController::Start() {
  // Looked up only once: without a main camera at this moment the text never turns.
  if (auto camera = Camera::Main()) _mainCamera = camera->object;
}

void Text3DController::Update() {
  if (!_mainCamera) return;
  const Quaternion look = _mainCamera->Rotation();
  // Dropping x and z leaves only the turn about the upright axis; the rest must be brought back to
  // length 1 to be a rotation.
  object->SetRotation(Quaternion{0, look.y, 0, look.w}.Normalized());
}
