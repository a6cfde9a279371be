/*
 * Fades between three models of one hero, one for each weapon state, by driving a dissolve value
 * in their materials. Init collects the models and materials and must run before anything else.
 * StartBS and EndBS both go through Take, which makes the new model the player's current one, and
 * then let a routine move the percentage. The matching finish method jumps to the end of the fade
 * and hides the models that are no longer needed.
 */
#include "player/BSFemaleController.h"

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "data/data_role_resource.pb.h"
#include "engine/animation/Animator.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "player/ActorCtrl.h"

using enum WeaponState;

static const std::string kDissolve = "_DissolveProgress";

void BSFemaleController::Init(Handle<EntityPlayerMain> player) {
  player_ = player;
  Of(NORMAL).model = player->m_EntityGoTemp;
  Of(TwoGuns).model = player->m_BSGoFemale;
  Of(TwoBlade).model = player->m_BSGoTwoBlade;
  for (auto& form : forms_) {
    for (auto& renderer : form.model->GetAllBelow<Renderer>(true))
      for (auto& material : renderer->OwnMaterials())
        if (material && material->HasProperty(kDissolve)) form.materials.push_back(material);
    if (&form == &Of(TwoGuns))
      for (auto& material : form.materials) material->SetFloat("_Appears", 1);
    // The first form gets no particles, so its handle stays empty and SetProcess passes it over.
    if (&form != forms_) form.particles = form.model->GetBelow<ParticleSystem>(true);
  }
  // process_ starts at -1, so this first 0 counts as a change and really reaches the materials.
  SetProcess(0);
}

// Turns one percentage into a value for each model. With the blades in hand, 30 gives the normal
// model 0.3 and both weapon models 0.7. The guns run opposite to the blades: in hand at 100, the
// guns have 1 and the blades 0.
void BSFemaleController::SetProcess(int32 percent) {
  percent = std::clamp(percent, 0, 100);
  if (std::exchange(process_, percent) == percent) return;
  const float shown = static_cast<float>(percent) / 100;
  auto dissolve = [](const Form& form, float value) {
    for (auto& material : form.materials)
      if (material) material->SetFloat(kDissolve, value);  // its model may be gone
  };
  dissolve(Of(NORMAL), shown);
  dissolve(Of(TwoGuns), CurWeaponState == TwoBlade ? 1 - shown : shown);
  dissolve(Of(TwoBlade), CurWeaponState == TwoGuns ? shown : 1 - shown);
  // Particles show only when the change is complete, and only those of the weapon in hand.
  for (auto weapon : {TwoGuns, TwoBlade})
    if (auto particles = Of(weapon).particles) particles->object->SetActive(percent == 100 && CurWeaponState == weapon);
}

// The leaving model stays until the change is over.
void BSFemaleController::Take(WeaponState weapon, const char* leavingAction) {
  // Looked up before CurWeaponState changes further down; afterwards it would be the coming model.
  auto leaving = Of(CurWeaponState).model;
  auto coming = Of(weapon).model;
  coming->SetSiblingIndex(0);  // the first skeleton moves
  player_->m_EntityGoTemp = coming;
  coming->SetActive(true);
  auto body = player_->m_EntityGo->Get<Animator>();
  body->controller = nullptr;  // both have the same one: it forgets whose bones it moved
  body->Evaluate(0);
  player_->CopyCommpoent(coming, true);
  if (auto materials = player_->m_ActorCtrl->materialChangeCtrl) materials->Init();
  player_->roleInfo->CreateActionData(player_->roleInfo->roleResource->action_xml(), player_);
  leaving->SetActive(true);
  if (auto animator = leaving->Get<Animator>()) {
    animator->SetEnabled(true);
    animator->Play(leavingAction);
  }
  CurWeaponState = weapon;
  // A change still under way would go on pulling the percentage towards its own end.
  StopAllRoutines();
  player_->ResetShadowProjectorTarget(coming);
  BattleSceneManager::Instance()->AddWaterRipper(player_);
}

void BSFemaleController::StartBS(WeaponState weaponState) {
  hasStarted_ = true;
  if (weaponState != TwoGuns && weaponState != TwoBlade)
    return Console::Error("The transformation can't begin with the weapon " + NameOf(weaponState));
  Take(weaponState, weaponState == TwoGuns ? "swtichsword" : "swtichblade");
  SetProcess(0);
  // From 0 it takes 34 steps: 33 of them reach 99, and the last is clamped from 102 to 100.
  // Without the clamp the loop would miss its end and never stop.
  StartRoutine(ChangeMaterials(3, 100));
}

void BSFemaleController::StartBSFinish() {
  if (!hasStarted_) return;
  StopAllRoutines();
  SetProcess(100);
  Of(NORMAL).model->SetActive(false);
  // Of the two weapon models the one not in hand goes, which matters after a switch from one
  // weapon to the other.
  if (CurWeaponState != NORMAL) Of(CurWeaponState == TwoBlade ? TwoGuns : TwoBlade).model->SetActive(false);
}

void BSFemaleController::EndBS() {
  hasEnded_ = true;
  if (CurWeaponState == NORMAL)
    return Console::Error("The transformation can't end with the weapon " + NameOf(CurWeaponState));
  Take(NORMAL, "swtichgun");
  SetProcess(100);
  // The same steps downwards: from 100 to 1, then clamped from -2 to 0. The weapon models stay
  // visible until EndBSFinish.
  StartRoutine(ChangeMaterials(-3, 0));
}

void BSFemaleController::EndBSFinish() {
  if (!hasEnded_) return;
  StopAllRoutines();
  SetProcess(0);
  Of(TwoGuns).model->SetActive(false);
  Of(TwoBlade).model->SetActive(false);
}

Routine BSFemaleController::ChangeMaterials(int32 step, int32 end) {
  while (process_ != end) {
    SetProcess(process_ + step);
    // Real time, about a tenth of a second for each step.
    AWAIT(RealSeconds(0.1f));
  }
}

void BSFemaleController::OnDestroy() {
  // The materials are reset while the forms still hold them; then the handles are dropped.
  SetProcess(0);
  for (auto& form : forms_) form = {};
}
