/*
 * Shows the load of four element gauges as particles on a fighter's model. Update polls the gauges
 * and calls Follow on a change, which sets the target and has the effect loaded when it is first
 * needed. CreateEffect then fills the element's spread, and from then on Update moves the shown
 * share towards the target, scales the emission by it and lets Show pass size and place to the
 * materials. The index in elements_ ties gauge, effect name and spread together, and shown_ holds
 * the element that has the model.
 */
#include "fx/FourAttributeHitted.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/ElementResist.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/common/SceneSearch.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Solid.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"

void FourAttributeHitted::Start() {
  auto monster = Get<ActorMonsterCtrl>();
  // Without an ActorMonsterCtrl there must be an ActorCtrl, as it is used without a test.
  owner_ = monster ? Handle<EntityBase>(monster->m_OwnerEnity) : Get<ActorCtrl>()->m_OwnerEnity;
  auto& gauges = *owner_->GetUnitInfo()->erEntity();
  // The order must match kNames in Load: poison goes with "Bio" and electricity with "Thor".
  const Ptr<ElementResist> all[] = {gauges.IceResist(), gauges.FireResist(), gauges.PoisonResist(),
                                    gauges.ElectricResist()};
  for (size_t i = 0; i < elements_.size(); i++) elements_[i].gauge = all[i];
}

void FourAttributeHitted::Update() {
  if (!owner_) return;
  for (auto& element : elements_) {
    // Clearing isLoaded lets Follow request the effect again at a later change of the gauge.
    if (!element.spread.empty() && !element.spread.front().particles) {  // it went with the model of the other style
      element.spread.clear();
      element.isLoaded = false;
    }
    if (element.gauge->CurER() != element.seen) Follow(element);
    if (element.spread.empty()) continue;
    // At 0.6 a second, going from nothing to full takes about 1.7 s. Below 0.02 the emission is 0;
    // above it, a rate of 40 at a share of 0.5 becomes 20.
    element.percent = Maths::MoveTowards(element.percent, element.target, 0.6f * Time::deltaTime);
    const bool isSeen = element.percent >= 0.02f;
    for (auto& [particles, rate] : element.spread)
      if (particles) particles->emission.rateOverTime = isSeen ? rate * element.percent : 0;
    if (isSeen) Show(element);
  }
}

void FourAttributeHitted::Follow(Element& element) {
  // The value is noted even if another element is shown, so that change is not followed later. If
  // Ice stands at 30 of 100, its target is 0.3 and Fire is passed over until Ice is seen at 0,
  // which clears shown_. A maximum of 0 gives a target of 0 instead of a division by it.
  element.seen = element.gauge->CurER();
  if (shown_ && shown_ != &element) return;
  element.target = element.gauge->MaxER() > 0 ? element.seen / element.gauge->MaxER() : 0;
  shown_ = element.seen > 0 ? &element : nullptr;
  if (shown_ && !std::exchange(element.isLoaded, true)) Load(element);
}

void FourAttributeHitted::Load(Element& element) {
  constexpr const char* kNames[] = {"Ice", "Fire", "Bio", "Thor"};
  const auto place = static_cast<size_t>(&element - elements_.data());
  // The fighter may be gone when the effect arrives, so owner_ is tested again.
  auto loaded = [this, place](Shared<ResLoadParams>, Handle<Object> asset) {
    if (auto pattern = asset.As<SceneObject>(); pattern && owner_) CreateEffect(elements_[place], *pattern);
  };
  ResourceManager::Instance()->LoadResource(
      std::string("arts/effect/3d_prefeb/$buff/$buffHitted/Ineffective_Buff_") + kNames[place] + "_eff_Hitted.prefab",
      ResLoadDelegate(this, loaded));
}

// Not on what hides a face, nor on parts of effects.
static bool MayBurn(const std::string& name) {
  for (const char* part : {"face", "blinder", "veil", "BODYEFF", "_REDUCED"})
    if (name.find(part) != std::string::npos) return false;
  return true;
}

void FourAttributeHitted::CreateEffect(Element& element, const SceneObject& pattern) {
  constexpr int32 kSkin = 14;  // shape
  constexpr float kStandardHeight = 4;
  auto& model = *owner_->m_EntityGo;
  // The height is the largest found among solids above the model's origin and the full heights of
  // the meshes. It is kept for all elements and only grows.
  for (auto& solid : model.GetAllBelow<Solid>())
    entitySize_ = std::max(entitySize_, solid->object->Position().y - model.Position().y);
  for (auto& renderer : model.GetAllBelow<MeshRenderer>())
    if (MayBurn(renderer->object->name)) entitySize_ = std::max(entitySize_, renderer->WorldBounds().extents.y * 2);
  for (auto& renderer : model.GetAllBelow<SkinnedMeshRenderer>()) {
    if (!MayBurn(renderer->object->name)) continue;
    entitySize_ = std::max(entitySize_, renderer->WorldBounds().extents.y * 2);
    // Each skinned mesh gets its own copy of the effect, and only particles that are emitted from
    // a skin are bound to it and kept in spread.
    for (auto& particles : pattern.Copy(renderer->object)->GetAllBelow<ParticleSystem>()) {
      auto& shape = particles->shape;
      if (!shape.enabled || shape.shapeType != kSkin) continue;
      shape.skinnedMeshRenderer = renderer;
      shape.useMeshColors = false;
      element.spread.push_back({particles, particles->emission.rateOverTime.constantMax});
    }
  }
  // Sizes are set after the loop over the meshes, when the height is final: a height of 6 makes
  // particles 6 / 4 = 1.5 times as large.
  for (auto& [particles, rate] : element.spread) {
    auto& size = particles->main.startSize;
    size.mode = 3;  // between two constants
    size.constantMin *= entitySize_ / kStandardHeight;
    size.constantMax *= entitySize_ / kStandardHeight;
  }
}

void FourAttributeHitted::Show(const Element& element) const {
  auto hero = owner_.As<EntityPlayerMain>();
  auto model = hero ? hero->m_EntityGoTemp : owner_->m_EntityGo;
  if (!model) return;
  // The place is looked up on every call because the fighter moves. "Bip001" comes first, then
  // "suoding", then the model itself; a normal monster's buffEffectPos overrides them all.
  auto middle = CommonUtil::FindTransform(model, "Bip001", true);
  if (!middle) middle = CommonUtil::FindTransform(model, "suoding", true);
  Vector3 place = (middle ? middle : model)->Position();
  if (auto monster = owner_.As<EntityMonsterNormal>(); monster && monster->buffEffectPos)
    place = monster->buffEffectPos->TransformPoint(monster->delPos);
  for (auto& [particles, rate] : element.spread) {
    auto material = particles ? particles->Get<ParticleSystemRenderer>()->OwnMaterial() : nullptr;
    if (!material) continue;
    // At a share of 0.5 and a height of 6 the material gets 3.
    material->SetFloat("entitySize", element.percent * entitySize_);
    material->SetVector("param", {place.x, place.y, place.z, 0});
  }
}
