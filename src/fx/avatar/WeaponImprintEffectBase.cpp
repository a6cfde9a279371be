/*
 * Keeps a weapon's glow as a whole percentage that climbs with combo messages and sinks over time
 * once the combo ends. Awake collects the material, particle systems and trails it acts on, and
 * Start adjusts the speeds from stored bonuses. OnCombo then raises the glow or starts the fading
 * that Update carries out. Changes of the glow go through SetScale, which passes them on to what
 * Awake collected.
 */
#include "fx/avatar/WeaponImprintEffectBase.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_skill.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "net/NetDataMgr.h"

using Messages = MessageDispatcher<MsgConst>;

void WeaponImprintEffectCtrl::Fields(FieldList& f) {
  f("Type", Type)("MaterialCurve", MaterialCurve, Optional)("ParticleCurve", ParticleCurve, Optional);
  f("TrailThreshold", TrailThreshold, Optional)("ImprintEffectUpSpeed", ImprintEffectUpSpeed, Optional);
  f("ImprintEffectDownSpeed", ImprintEffectDownSpeed, Optional)("UnImprintParticals", UnImprintParticals, Optional);
}

void WeaponImprintEffectCtrl::Awake() {
  auto follows = [this](Handle<SceneObject> part) {
    return std::ranges::none_of(UnImprintParticals, [&](auto& other) { return other && part->IsChildOf(other); });
  };
  Handle<Renderer> renderer = Get<MeshRenderer>();
  if (!renderer) renderer = object->GetBelow<SkinnedMeshRenderer>();
  const std::string shader = Type == Proto::Com::Ice    ? "Kyv/Standard/Weapon Ice"
                             : Type == Proto::Com::Fire ? "Kyv/Standard/Weapon Fire"
                                                        : "";
  // The first material with the matching shader is taken. If there is none, material_ stays null
  // and SetScale leaves that step out.
  if (renderer)
    for (auto& material : renderer->OwnMaterials())
      if (!material_ && material && material->shader && material->shader->name == shader) material_ = material;
  // The original sizes are kept because SetScale multiplies them anew each time; scaling the
  // current sizes would compound.
  for (auto& system : object->GetAllBelow<ParticleSystem>())
    if (follows(system->object))
      particles_.push_back({system, system->main.startSize.constantMin, system->main.startSize.constantMax});
  for (auto& trail : object->GetAllBelow<TrailRenderer>())
    if (follows(trail->object)) trails_.push_back(trail->object);
  for (auto& trail : trails_) trail->SetActive(false);
}

void WeaponImprintEffectCtrl::OnEnable() {
  Messages::AddListener(MsgConst::Msg_ComboNumber, On<&WeaponImprintEffectCtrl::OnCombo>(this));
}

void WeaponImprintEffectCtrl::Start() {
  auto store = Store();
  // A Type of 0 wraps round to the largest size_t, so the size check below turns it away as well.
  const size_t element = static_cast<size_t>(Type) - 1;
  if (element < store->ImprintEffectUpSpeedAdd.size()) {
    ImprintEffectUpSpeed += store->ImprintEffectUpSpeedAdd[element];
    ImprintEffectDownSpeed -= store->ImprintEffectDownSpeedSub[element];
  }
  // As scale_ begins at -1, this isn't dropped as unchanged and really puts the glow into its zero
  // state.
  SetScale(0);
}

void WeaponImprintEffectCtrl::OnCombo(const Message<MsgConst>& message) {
  auto combo = message.data.As<std::pair<uint64, int32>>();
  if (!combo || combo->first != fightObjId) return;
  // A count below 1 means the combo is over. Any other count is a hit, which stops a running fade
  // and adds to the glow.
  isFading_ = combo->second < 1;
  if (isFading_)
    fading_ = static_cast<float>(scale_);
  else
    SetScale(scale_ + ImprintEffectUpSpeed);
}

void WeaponImprintEffectCtrl::Update() {
  if (!isFading_ || scale_ <= 0) return;
  // The fraction lives in fading_ because a frame's loss is often below one per cent: at 20 a
  // second and 0.02 s a frame, 100 goes to 99.6, then 99.2. Subtracting from the whole number
  // would distort the speed.
  fading_ -= Time::deltaTime * static_cast<float>(ImprintEffectDownSpeed);
  SetScale(ToInt(fading_));
  isFading_ = scale_ > 0;
}

void WeaponImprintEffectCtrl::SetScale(int32 percent) {
  percent = Maths::Clamp(percent, 0, 100);
  // Further hits at full glow end here: 90 + 20 is clamped to 100, and the next hit changes
  // nothing.
  if (percent == scale_) return;
  scale_ = percent;
  const float share = static_cast<float>(percent) / 100;
  if (material_) material_->SetFloat("_MaskValue", MaterialCurve.Evaluate(share));
  const float size = ParticleCurve.Evaluate(share);
  for (auto& [system, least, most] : particles_) {
    if (!system) continue;
    system->main.startSize.constantMin = least * size;
    system->main.startSize.constantMax = most * size;
    // A system that already plays is left alone, so a growing glow doesn't restart it.
    if (percent == 0)
      system->Stop();
    else if (!system->IsPlaying())
      system->Play();
  }
  // The comparison is strict: with a threshold of 50, trails are off at 50 and on at 51.
  for (auto& trail : trails_)
    if (trail) trail->SetActive(static_cast<float>(percent) > TrailThreshold);
}

// Hits that land while the component is disabled are therefore not counted.
void WeaponImprintEffectCtrl::OnDisable() {
  Messages::RemoveListener(MsgConst::Msg_ComboNumber, On<&WeaponImprintEffectCtrl::OnCombo>(this));
}

// Gives ImprintNone when the hero, its model or a glow below it is absent.
Proto::Com::ImprintType WeaponImprintEffectCtrl::OfOwnHero() {
  auto hero = AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->m_EntityGo : nullptr;
  auto glow = hero ? hero->GetBelow<WeaponImprintEffectCtrl>() : nullptr;
  return glow ? glow->Type : Proto::Com::ImprintNone;
}
