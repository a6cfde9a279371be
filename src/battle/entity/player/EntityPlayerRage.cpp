// The other shapes of a hero: its rage forms, models that only show skills, borrowed controllers and materials.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_buffer.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_imprint_upgrade.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "features/forge/RoleJobManager.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/BSFemaleController.h"
#include "player/MotionState.h"
#include "player/moves/RootMotioinHandler.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

constexpr int32 kGreyFang = 5503, kSmugglersBelt = 5504;

// Some heroes can transform by birth, others because of the weapon that they carry.
bool CanTransform(const EntityPlayerMain& hero, int32 job, int32 weapon) {
  // False in the city even for a hero who could transform elsewhere. The callers take false as a
  // reason to have no form, so a check made there also leads to the removal of an old one.
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) return false;
  // Both the flag and the pointer are tested, since the weapon can't be looked up without the
  // fashion info.
  const bool holds = hero.isLoadFashion && hero.fashionInfo && hero.fashionInfo->Holds(weapon);
  return hero.roleInfo->property_id == job || holds;
}

}  // namespace

// ---- Rage forms wait below the root until their controllers show them

void EntityPlayerMain::LoadForm(const std::string& path, Handle<SceneObject> EntityPlayerMain::*place,
                                Action<> loaded) {
  // Loads a form, copies it below the root, dresses it and only then stores it in the given member
  // and calls loaded. Until that moment the member doesn't show the new form, so code that tests
  // it never gets a half-dressed one.
  ResourceManager::Instance()->LoadResource(
      path, ResLoadDelegate(this, [=, this, figure = m_EntityGoTemp](Shared<ResLoadParams>, Handle<Object> asset) {
        auto model = asset.As<SceneObject>();
        if (!model || figure != m_EntityGoTemp) return;  // his next style has others
        auto form = model->Copy(m_EntityGo);
        form->SetActive(false);
        DressForm(form, Action<>(this, [=, this] {
                    // Dressing can take another load, so the figure is compared a second time; by
                    // now there is a copy, and it has to go.
                    if (figure != m_EntityGoTemp) return Destroy(form);
                    this->*place = form;
                    loaded();
                  }));
      }));
}

// What the figure of a form has in its hands goes over to the same one in other clothes.
static void ChangeFigure(Handle<SceneObject> figure, Handle<SceneObject> other) {
  // The form is moved as a whole, so the new figure's own animator and character controller are
  // switched off.
  other->Get<Animator>()->SetEnabled(false);
  other->Get<CharacterController>()->SetEnabled(false);
  // Scaled to nothing instead of being removed, which leaves the bone in the hierarchy.
  if (auto usual = CommonUtil::FindTransform(other, "weapon_hand_right", true)) usual->localScale = {};
  for (auto* side : {"left", "right"}) {
    auto held = CommonUtil::FindTransform(figure, side, true);
    // The new parent is the bone with the same name as the old one, and passing false keeps the
    // local pose, so the thing sits in the hand as before.
    if (held) held->SetParent(CommonUtil::FindTransform(other, held->Parent()->name, true), false);
  }
  // The new figure takes over the name before the old one goes. The hands must be emptied first as
  // well, because destroying the old figure destroys whatever still hangs below it.
  other->name = figure->name;
  DestroyNow(figure);
}

// A hero keeps on what he wears. The wolf wears nothing.
void EntityPlayerMain::DressForm(Handle<SceneObject> form, Action<> dressed) {
  // Calls dressed once the clothes are on, or at once when the form has no outfit or the hero no
  // fashion. Without a path for the clothes, or when they can't be loaded, the fashion goes on the
  // figure that the form already has.
  auto outfit = form->GetBelow<FashionControl>(true);
  if (!outfit || !isLoadFashion || !fashionInfo) return dressed();
  // The fashion info is captured here, so a load that ends later still uses the one with which the
  // dressing began.
  auto putOn = [fashion = fashionInfo, dressed](Handle<FashionControl> on) {
    on->InitFashionList(fashion->commonFashionDic, true);
    on->WhenDressed([on, dressed] {
      on->ReActive();
      dressed();
    });
  };
  const std::string clothes = fashionInfo->GetRolePrefabPath(roleInfo->property_id, roleInfo->JobSign, "");
  if (clothes.empty()) return putOn(outfit);
  ResourceManager::Instance()->LoadResource(clothes,
                                            ResLoadDelegate(form, [=](Shared<ResLoadParams>, Handle<Object> asset) {
                                              auto model = asset.As<SceneObject>();
                                              if (!model) return putOn(outfit);
                                              auto figure = model->Copy(form);
                                              // ChangeFigure destroys the object that carries
                                              // outfit, so from here on the FashionControl of the
                                              // new figure has to be used.
                                              ChangeFigure(outfit->object, figure);
                                              putOn(figure->Get<FashionControl>());
                                            }));
}

// The panel belongs to the player at this device, so for another hero nothing is refreshed.
static void ShowButtons(const EntityPlayerMain& hero) {
  auto panel = hero.IsSelfEntity() ? GameUIRoots::Get<FightUICommonPanel>() : nullptr;
  if (!panel) return;
  panel->LoadRole3killIcon(0);
  panel->RefreshSkilllinkInfo();
  panel->ResetSkillLinkCD();
}

// Brings the form in line with what the hero may do now, and can be called again after a change of
// style or weapon. It loads when he can transform and has no form, destroys when he can't and has
// one, and otherwise leaves things alone.
void EntityPlayerMain::CreateBSModel() {
  const bool can = CanTransform(*this, 1001, kGreyFang);
  if (can && !m_BSGO)
    LoadForm(roleInfo->BSPrefab(), &EntityPlayerMain::m_BSGO, On<&EntityPlayerMain::AddBSController>(this));
  if (can || !m_BSGO) return;
  DestroyNow(m_BSGO);  // his other style has another weapon
  DestroyNow(BSController);
}

void EntityPlayerMain::AddBSController() {
  BSController = m_EntityGo->Add<::BSController>();
  BSController->player = this;
  ShowButtons(*this);
}

void EntityPlayerMain::CreatBsModelTest(const std::string& bsPrefabPath, Action<> loaded) {
  // The old form is kept until the new one is in place, and LoadForm overwrites the member, hence
  // the copy of the handle.
  auto old = m_BSGO;
  LoadForm(bsPrefabPath, &EntityPlayerMain::m_BSGO, [this, old, loaded] {
    if (old) Destroy(old);
    AddBSController();
    loaded();
  });
}

void EntityPlayerMain::CreatFemaleBSModel() {
  // The controller works with both models, so it goes before them.
  if (BSFController) DestroyNow(BSFController);  // of his other style
  for (auto& old : {m_BSGoFemale, m_BSGoTwoBlade})
    if (old) DestroyNow(old);
  if (bInitOK) ShowButtons(*this);  // he may have carried something else before
  if (!CanTransform(*this, 1002, kSmugglersBelt)) return;
  // Two paths in a fixed order: the first is for m_BSGoFemale, the second for m_BSGoTwoBlade.
  auto models = Split(roleInfo->roleResource->bs_prefab(), ',');
  if (models.size() < 2) return;  // a weapon that another's game claims needn't fit his style
  auto loaded = On<&EntityPlayerMain::AddBSFController>(this);
  LoadForm(models.at(0), &EntityPlayerMain::m_BSGoFemale, loaded);
  LoadForm(models.at(1), &EntityPlayerMain::m_BSGoTwoBlade, loaded);
}

// Whichever of the two models comes second.
void EntityPlayerMain::AddBSFController() {
  // The model that arrives first finds the other one missing and stops here, so the controller
  // isn't set up with half of what it needs.
  if (!m_BSGoFemale || !m_BSGoTwoBlade) return;
  BSFController = m_EntityGo->Add<BSFemaleController>();
  BSFController->Init(this);
  ShowButtons(*this);
}

// ---- A model that performs skills

void EntityPlayerMain::CreatePerformanceModel(int32 jobid, ResLoadDelegate loaded) {
  // The data must be filled before the load, because EnterPerformance reads the action file and
  // the job sign from roleInfo.
  roleInfo->init(jobid);
  roleInfo->owner = this;
  isSkillPerformance = true;
  const std::string path = DataManager::Instance()->GetGlobalValue(RoleJobManager::GetGlobalType(jobid), "");
  ResourceManager::Instance()->LoadResource(
      path, ResLoadDelegate(this, [this, jobid, loaded](Shared<ResLoadParams>, Handle<Object> asset) {
        if (auto model = asset.As<SceneObject>()) EnterPerformance(model->Copy(), jobid);
        // The caller hears of it only when there is a model to show; after a failed load loaded
        // isn't called.
        if (m_EntityGo) loaded(nullptr, m_EntityGo);
      }));
}

void EntityPlayerMain::EnterPerformance(Handle<SceneObject> model, int32 jobid) {
  // There is no separate root here: the one model serves as entity and as figure.
  m_EntityGo = m_EntityGoTemp = model;
  SetControllerOf("skill_performance", jobid);
  roleInfo->CreateActionData(roleInfo->roleResource->action_xml(), this);
  m_ActorCtrl = model->Add<ActorCtrl>();
  m_ActorCtrl->SetEntity(this);
  m_ActorCtrl->InitSkillPerformanceCtrl();
  m_ActorCtrl->mRootMotionCtrl = model->Add<RootMotioinHandler>();
  ForceChangeMotionState(MotionState::IDLE, {false});
}

// Plays the actions of a skill, given as a list separated by commas, as one scene interaction. A
// skill without a row at that level is logged and the present motion goes on.
void EntityPlayerMain::PlayPerformanceBysid(int32 skillid, int32 level) {
  auto skill = DataManager::Instance()->GetSkillUpgrade(skillid, level);
  if (!skill) {
    Logger::Error(LoggerChannel::NORMAL_CHANNEL,
                  "There is no upgrade of skill " + std::to_string(skillid) + " " + std::to_string(level));
    return;
  }
  Args actions;
  for (auto& action : Split(skill->actions(), ',')) actions.push_back(action);
  ForceChangeMotionState(MotionState::SCENE_INTERACTION, actions);
  ApplyRootMotion(false);
}

// Shows a skill as the imprint changes it. The imprint names its skill, and the skill's slots say
// whether this imprint turns it into another; if they don't, the skill itself is played.
void EntityPlayerMain::PlayPerformanceByimpid(int32 impid, int32 level) {
  auto tables = DataManager::Instance();
  auto imprint = tables->GetImprintUpgrade(impid, level);
  if (!imprint) {
    Logger::Error(LoggerChannel::NORMAL_CHANNEL,
                  "There is no imprint " + std::to_string(impid) + " " + std::to_string(level));
    return;
  }
  int32 skillId = imprint->skill_id();
  if (auto skill = tables->GetSkillUpgrade(skillId, -1)) {
    // "imprint$skill;..." by position: what the skill becomes with that imprint
    auto slots = Split(skill->slots(), ';');
    // Positions count from 1. A position of 0 wraps round to a huge index, which the size check
    // below rejects like one past the end.
    auto position = static_cast<size_t>(imprint->pos() - 1);
    auto change = position < slots.size() ? Split(slots[position], '$') : std::vector<std::string>();
    // With slots "11$100;12$205", an imprint of id 12 at position 2 reads "12$205" and plays skill
    // 205. At position 1 it would meet id 11 and keep its own skill.
    if (change.size() >= 2 && Ex::ParseInt(change[0]) == imprint->id()) skillId = Ex::ParseInt(change[1]);
  }
  PlayPerformanceBysid(skillId, -1);
}

// ---- Borrowed looks

void EntityPlayerMain::SetControllerOf(const std::string& groupName, int32 jobid) {
  // The controller is handed over in a callback, so the animator is captured now and tested again
  // when the controller comes.
  AppGlobal::GetAnimatorController(
      jobid, groupName,
      [animator = m_EntityGo->Get<Animator>()](Handle<AnimatorController> controller) {
        if (animator) animator->controller = controller;
      },
      roleInfo->JobSign);
}

void EntityPlayerMain::ChangeAnimatorController(const std::string& groupName) {
  // One controller is remembered, not a stack: a second change before ReverseAnimtorController
  // replaces the remembered one.
  beforeChangeAnimatorController_ = m_EntityGo->Get<Animator>()->controller;
  SetControllerOf(groupName, roleInfo->property_id);
}

void EntityPlayerMain::ReverseAnimtorController() {
  // Taking the remembered controller out makes a second call, or one without a change before it,
  // do nothing.
  if (auto before = std::exchange(beforeChangeAnimatorController_, nullptr))
    m_EntityGo->Get<Animator>()->controller = before;
}

void EntityPlayerMain::ChangeMaterial(const Data::Buffer& buf) {
  if (buf.material_id() != 0) m_ActorCtrl->materialChangeCtrl->ChangeMaterial(buf.material_id(), -1);
}
