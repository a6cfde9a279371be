// The look of a hero: its avatar, part by part, and what stands around it.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/TagManager.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_space.pb.h"
#include "data/DataManager.h"
#include "data/data_role_SPState_info.pb.h"
#include "data/data_role_resource.pb.h"
#include "engine/animation/Animator.h"
#include "engine/animation/FootGrounder.h"
#include "engine/physics/CharacterController.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "engine/render/SceneEffects.h"
#include "features/session/NetworkRoleServer.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/skills/fashion/FashionTryOnInfo.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/AnimCtrl.h"
#include "fx/avatar/AvatarManager.h"
#include "fx/avatar/HeldWeapons.h"
#include "fx/avatar/WeaponImprintEffectBase.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/BSFemaleController.h"
#include "player/MotionState.h"
#include "player/moves/RootMotioinHandler.h"
#include "ui/CreatPlayerExtraData.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/MainPlayerVisualEffect.h"
#include "ui/fight/FightUICommonPanel.h"

using Proto::Com::EquipWearPos;

// One avatar on its way: the parts come one after another.
struct EntityPlayerMain::AvatarLoad {
  int32 job = 0;
  int32 jobSign = 0;
  bool isFirst = false;
  bool isInScene = true;
  bool isOwn = true;  // the hero's: not one that it only dresses for others, while it stands in a scene itself
  Shared<LoadFashionInfo> fashion;
  // Runs once the avatar is shown or handed over, or when a later scene load replaces this one
  // first. It is called without a check, even when no callback was given.
  ResLoadDelegate loaded;
  Boxed extra;                 // the caller's
  // The clothes' path before fashion replaces it. DressClothes names the model after it.
  std::string defaultClothes;  // without fashion
  Map<EquipWearPos, std::string> paths;
  Handle<SceneObject> model;  // the clothes; the other parts hang on their bones
  Handle<SceneObject> last;   // shows until this one is ready
  // False while a scene load is still pending. SwitchActualModel and LoadAvatar go by it to tell a
  // finished figure from one still being made.
  bool isSeen = false;
};

namespace {

// The order matters: the clothes carry the bones on which the rest hang, so AttachPart drops any
// part that comes before them.
constexpr EquipWearPos kParts[] = {Proto::Com::EWP_Clothes, Proto::Com::EWP_Weapon, Proto::Com::EWP_Head,
                                   Proto::Com::EWP_Necklace,  // wings
                                   Proto::Com::EWP_Foot};
constexpr const char* kCharacter = "arts/Prefab_Preload/$character/";

void PutUnder(Handle<SceneObject> object, Handle<SceneObject> parent) {
  object->SetParent(parent, false);
  object->ResetLocalPose();
}

// What another shape adds isn't his own.
void LeaveForms(EntityPlayerMain& hero) {
  if (hero.BSController) hero.BSController->NetEndBS();
  if (hero.BSFController && hero.BSFController->CurWeaponState != WeaponState::NORMAL) hero.BSFController->EndBS();
  hero.roleInfo->WeaponId = 0;
}

// What one element has loaded him with. It has had its effect, and goes on where it was.
struct Loaded {
  // Must stay the first member: the two below are read from it as the struct is initialised, so
  // making a Loaded already takes the snapshot.
  Ptr<ElementResist> gauge;
  ELEMENT_RESIST_STATUS status = gauge->ERStatus;
  float points = gauge->CurER();
  void GiveBack() const {
    gauge->ERStatus = status;
    gauge->SetERValue(points);
  }
};

void PlayUnlessCurrent(Animator& animator, const std::string& action) {
  if (!animator.Current().IsName(action)) animator.Play(action, 0);
}

}  // namespace

// "arts/$clothes/l001.prefab" -> "l001"
std::string EntityPlayerMain::ModelName(const std::string& path) {
  // Without a slash, rfind gives npos and adding 1 wraps to 0, so the whole string counts. A dot
  // before the last slash belongs to a folder: "a.b/c" has from 4 and to 1, and gives "c".
  const size_t from = path.rfind('/') + 1, to = path.rfind('.');
  return path.substr(from, to == std::string::npos || to < from ? std::string::npos : to - from);
}

// ---- Making and changing

void EntityPlayerMain::CreateActualModel(int32 roleId, int32 jobSign, Shared<LoadFashionInfo> fashion) {
  // Set before InitRole, because InitActions in there looks at the fashion to choose his stance.
  fashionInfo = fashion;
  InitRole(roleId, jobSign);
  // As a first load this ends in EnterScene, which makes the root; later changes end in
  // ReenterScene and keep it.
  LoadAvatar(true);
}

void EntityPlayerMain::CreateRemotePlayerModel(Shared<Proto::CS::SpaceRoleInfo> sri, int32 roleId, int32 jobSign) {
  MySpaceRoleInfo = sri;
  InitRole(roleId, jobSign);
  LoadAvatar(true);
}

void EntityPlayerMain::InitRole(int32 roleId, int32 jobSign) {
  InitActions();
  roleInfo->JobSign = jobSign;
  roleInfo->init(roleId);
  roleInfo->owner = this;
}

// Changes role and fashion on the same root. What he has gone through in a fight is saved first,
// since InitRole and the store's figures replace it, and is given back at the end.
void EntityPlayerMain::SwitchActualModel(int32 roleId, int32 jobSign, Shared<LoadFashionInfo> fashion) {
  if (!m_EntityGo) {
    fashionInfo = fashion;
    // The pending load has taken the old fashion already, so it is started over. It is still a
    // first load, as the root has yet to be made.
    if (sceneLoad_ && !sceneLoad_->isSeen) LoadAvatar(true);  // he is about to come in
    return;
  }
  LeaveForms(*this);
  // A copy, not a reference, so it outlasts InitNetRoleInfo below.
  const auto affixes = roleInfo->RoleNetInfo().equip_append_layer();
  // Health is carried over as a share because the new role may have another maximum: 300 of 1200
  // gives 0.25. The casts prevent integer division, and the maximum of at least 1 prevents
  // division by zero. Endurance is carried over as a plain amount.
  const float health = static_cast<float>(roleInfo->Hp()) / static_cast<float>(std::max(roleInfo->HpMax(), 1));
  const float breath = roleInfo->EnduranceLogic()->CurEndurance();
  auto& elements = *roleInfo->erEntity();
  // Taken before InitRole, while the gauges still hold the old values.
  const Loaded loads[] = {
      {elements.IceResist()}, {elements.FireResist()}, {elements.PoisonResist()}, {elements.ElectricResist()}};
  fashionInfo = fashion;
  InitRole(roleId, jobSign);
  ClearWeaponRecord();
  // The flag falls when the new avatar is shown, or earlier if another scene load replaces this
  // one, since LoadAvatar then runs this callback too.
  LoadAvatar(false, [] { Store()->SetDoingTestChangeJobSign(false); });
  auto store = Store();
  roleInfo->InitNetRoleInfo(store->RoleAttackInfo.Get());
  roleInfo->SetLevel(store->RoleBaseInfo->level());
  roleInfo->SetExLevel(store->RoleBaseInfo->top_level());
  // In the city nothing is carried over: he keeps what the store has just given him.
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) return;
  // In a fight affixes begin only once, and neither wounds heal nor does he get his breath back.
  *roleInfo->RoleNetInfo().mutable_equip_append_layer() = affixes;
  // Only now, after the role and the store's figures have been set, so that they don't overwrite
  // what is given back.
  for (auto& load : loads) load.GiveBack();
  roleInfo->EnduranceLogic()->SetCurEndurance(breath);
  roleInfo->SetHP(health);
}

// Like SwitchActualModel, but the figures come from the role's own net info instead of the store,
// the fashion stays as it is, and no state of the fight is restored.
void EntityPlayerMain::SwitchActualModelByTest(int32 roleId, int32 jobSign) {
  if (!m_EntityGo) return;
  LeaveForms(*this);
  roleInfo->weaponPaths.clear();
  InitRole(roleId, jobSign);
  ClearWeaponRecord();
  LoadAvatar(false, [] { Store()->SetDoingTestChangeJobSign(false); });
  roleInfo->InitNetRoleInfo(&roleInfo->RoleNetInfo());
}

// Loads the avatar again for the same role, for instance after a change of equipment. It calls
// InitActions directly, because InitRole would initialise the role as well.
void EntityPlayerMain::UpdateActualModel() {
  if (!m_EntityGo) return;
  InitActions();
  LoadAvatar(false);
}

void EntityPlayerMain::RemoveLastAvatar() {
  // Empty when a first avatar comes in, as nothing stood there before.
  if (!sceneLoad_->last) return;
  BattleSceneManager::Instance()->ReleaseWaterRipper(this);  // they outlive its feet
  DestroyNow(sceneLoad_->last);
  Logger::Log(LoggerChannel::FIGHTING_CHANNEL, "The last avatar is gone, it has been updated");
}

// Makes an avatar that is handed to the caller instead of entering the scene. It never becomes
// sceneLoad_, so neither a change of the hero nor another such request cancels it.
void EntityPlayerMain::GetAvatarObject(ResLoadDelegate loaded, int32 jobid, int32 jobSkillType, Boxed extra,
                                       Shared<LoadFashionInfo> fashion) {
  auto load = MakeShared<AvatarLoad>();
  load->job = jobid;
  load->jobSign = jobSkillType;
  load->isInScene = false;
  // Once the hero has a root, this figure must not replace his own paths, model or wing animator.
  load->isOwn = !m_EntityGo;
  load->fashion = isLoadFashion ? fashion : nullptr;
  load->loaded = loaded;
  load->extra = extra;
  if (load->isOwn) {
    InitActions();
    fashionInfo = fashion;
  }
  LoadAvatar(load);
}

// ---- The avatar, part by part

void EntityPlayerMain::LoadAvatar(bool isFirst, Action<> loaded) {
  auto load = MakeShared<AvatarLoad>();
  load->job = roleInfo->property_id;
  load->jobSign = roleInfo->JobSign;
  load->isFirst = isFirst;
  if (isLoadFashion) load->fashion = fashionInfo;
  if (loaded) load->loaded = [loaded](Shared<ResLoadParams>, Handle<Object>) { loaded(); };
  LoadAvatar(load);
}

// Settles the paths of all parts, makes a scene load the current one, and starts the chain:
// LoadPart for each part, then FinishAvatar.
void EntityPlayerMain::LoadAvatar(Shared<AvatarLoad> load) {
  auto avatars = AvatarManager::Instance();
  // The extra data for creating a player selects the login avatars, which need no hero with
  // equipment.
  if (load->extra.As<CreatPlayerExtraData>()) {
    load->paths = avatars->GetLoginAvatarDatas(load->job, load->jobSign);
  } else {
    load->paths = avatars->GetAvatarDatas(this, load->job, load->isInScene, load->jobSign);
    load->defaultClothes = load->paths.Or(Proto::Com::EWP_Clothes);
  }
  if (load->fashion) {
    // A reference into the map: the path of the fashion replaces that of the clothes in place, and
    // an entry is made if there was none.
    auto& clothes = load->paths[Proto::Com::EWP_Clothes];
    clothes = load->fashion->GetRolePrefabPath(load->job, load->jobSign, clothes);
  }
  if (load->isOwn) avatarInfos_ = load->paths;
  if (load->isInScene) {
    // The replaced load will never be shown, so its caller is told now instead of waiting for
    // good.
    if (sceneLoad_ && !sceneLoad_->isSeen) sceneLoad_->loaded(MakeShared<ResLoadParams>(), nullptr);  // nor will it be
    // If the previous load was not finished, its last is the older figure, which stays, and
    // m_EntityGoTemp is only half made. If it was finished, its last has been destroyed and must
    // test as null here; then m_EntityGoTemp is the figure on show and becomes the last one.
    const auto last = sceneLoad_ ? sceneLoad_->last : nullptr;
    if (last && m_EntityGoTemp) DestroyNow(m_EntityGoTemp);  // half made
    load->last = last ? last : std::exchange(m_EntityGoTemp, nullptr);
    // From here on, callbacks of the former scene load see that they are out of date and stop.
    sceneLoad_ = load;
    weaponChange_++;
  }
  LoadPart(load, 0);
}

// Loads one part and, from its callback, the next, so the parts arrive strictly in the order of
// kParts. A part that fails to load is left out and the chain goes on.
void EntityPlayerMain::LoadPart(Shared<AvatarLoad> load, size_t part) {
  if (part == std::size(kParts)) return FinishAvatar(load);
  const EquipWearPos pos = kParts[part];
  const std::string path = load->paths.Or(pos);
  // A path of fewer than five characters counts as no part at all.
  if (path.size() < 5) return LoadPart(load, part + 1);
  ResourceManager::Instance()->LoadResource(
      path, ResLoadDelegate(this, [this, load, pos, part](Shared<ResLoadParams>, Handle<Object> asset) {
        if (load->isInScene && load != sceneLoad_) return;  // the hero has changed again meanwhile
        if (auto model = asset.As<SceneObject>()) AttachPart(*load, pos, model);
        LoadPart(load, part + 1);
      }));
}

void EntityPlayerMain::AttachPart(AvatarLoad& load, EquipWearPos pos, Handle<SceneObject> asset) {
  const bool isClothes = pos == Proto::Com::EWP_Clothes;
  if (!isClothes && !load.model) return;
  // The loaded asset itself stays untouched; each avatar gets its own copy.
  auto object = asset->Copy();
  if (!load.isInScene)
    for (auto& renderer : object->GetAllBelow<Renderer>(true)) renderer->lightProbeUsage = 0;
  if (isClothes) {
    load.model = object;
    // Set for the hero's own figure in or out of a scene, while m_EntityGoTemp is only the one
    // meant for the scene. The shadow projector follows this one.
    if (load.isOwn) m_EntityGoDyncTemp = object;
    if (load.isInScene) m_EntityGoTemp = object;
    object->SetPosition({0, -100, 0});  // out of sight until it goes to its place
    return DressClothes(object, load);
  }

  object->name = asset->name;
  // The bone depends on part, job and job sign, so the same kind of part can hang elsewhere on
  // another hero.
  auto bone = DataManager::Instance()->GetDefaultSlot(pos, load.job, load.jobSign);
  PutUnder(object, CommonUtil::FindTransform(load.model, bone, true));
  if (pos == Proto::Com::EWP_Weapon) {
    if (auto own = object->Parent()->Find("defaultWeapon")) own->SetActive(false);  // the model's
    if (auto fashion = load.model->Get<FashionControl>()) fashion->defaultWeapon = object;
    if (auto imprint = object->Get<WeaponImprintEffectBase>()) imprint->Init(roleInfo->FightObjId);
  } else if (pos == Proto::Com::EWP_Necklace) {
    object->SetLocalEulerAngles({-90, 90, 0});
    // The fields below steer the hero himself; wings on a figure made for others must not touch
    // them.
    if (!load.isOwn) return;
    partAnimator_ = object->Get<Animator>();
    // In a fight the wings do the same whether he stands or walks. In the city walking switches
    // them to "action02" and he flies instead of walking. This overrides what InitActions chose,
    // so InitActions has to run before the parts arrive.
    partIdleAction_ = partWalkAction_ = "action01";
    if (!GameAppStateManager::IsIn(GameAppState::MainCity)) return;
    partWalkAction_ = "action02";
    playerWalkAction_ = HoldsSickle() ? "fly_longsickle" : "fly";
  }
}

void EntityPlayerMain::DressClothes(Handle<SceneObject> clothes, const AvatarLoad& load) {
  if (!load.fashion || !load.fashion->clothFashion) return;
  // Named after the default clothes even when a fashion prefab was loaded:
  // "arts/$clothes/l001.prefab" gives "l001(Clone)".
  clothes->name = ModelName(load.defaultClothes) + "(Clone)";
  auto control = clothes->Get<FashionControl>();
  if (!control) return;
  control->clothFashion = MakeShared<FashionTryOnInfo>();
  control->clothFashion->fashionData = load.fashion->clothFashion;
  control->clothFashion->SetFashion(clothes, load.jobSign);
}

// Seen once he is dressed and his weapons are there; in a scene the last one shows until then.
void EntityPlayerMain::FinishAvatar(Shared<AvatarLoad> load) {
  // Null if the clothes failed to load, fashion is switched off or the model has no
  // FashionControl. Then nothing is waited for after the weapons.
  auto fashion = load->model && isLoadFashion ? load->model->Get<FashionControl>() : nullptr;
  if (fashion && load->fashion) fashion->InitFashionList(load->fashion->commonFashionDic, load->isInScene);

  auto comeIn = [this, load] {
    // Nothing is shown if a newer load has taken over, if there are no clothes, or if the root
    // that a later change relies on is gone.
    if (load != sceneLoad_ || !load->model || (!load->isFirst && !m_EntityGo)) return;
    // Set before anything else, so that a change started from within the calls below takes this
    // avatar as shown and doesn't report it as replaced.
    load->isSeen = true;
    RemoveLastAvatar();
    if (load->isFirst)
      EnterScene();
    else
      ReenterScene();
    // Kept for ResetModelScale, which undoes SetModelScaleOne.
    normalScale_ = m_EntityGoTemp->localScale;
    load->loaded(MakeShared<ResLoadParams>(), nullptr);
    if (!AppGlobal::isInPvp) InitAffixes();
  };
  // Outside a scene there is no root to play for the figure, so its own Animator gets the
  // controller. The caller gets job, job sign and extra back with it, and a null model if the
  // clothes failed.
  auto give = [load] {
    AppGlobal::GetAnimatorController(
        load->job,
        [load](Handle<AnimatorController> controller) {
          if (auto animator = load->model ? load->model->Get<Animator>() : nullptr) animator->controller = controller;
          auto result = MakeShared<ResLoadParams>();
          result->userdata0 = load->job;
          result->userdata1 = load->jobSign;
          result->userdata5 = load->extra;
          load->loaded(result, load->model);
        },
        false, load->jobSign);
  };
  const Action<> show = load->isInScene ? Action<>(this, comeIn) : Action<>(give);
  // The weapons come first, then the fashion has to be on, and only then is the avatar shown.
  // ReActive follows last, on a figure that is already in place.
  FetchWeapons(load->job, load->jobSign, 1, load->fashion, [show, fashion] {
    if (!fashion) return show();
    fashion->WhenDressed([show, fashion] {
      show();
      fashion->ReActive();
    });
  });
}

void EntityPlayerMain::InitAffixes() {
  auto store = Store();
  roleInfo->InitEntryInfo(store->RoleEntryList, store->DependSoulcoreEntry, store->SkillLinkDic());
  // Comes before InitSkillLink, which is handed the refreshed SkillLinkCD.
  store->RefashSkillLinkCD();
  roleInfo->InitSkillLink(store->SkillLinkDic(), store->SkillLinkCD);
  if (auto panel = IsSelfEntity() ? GameUIRoots::Get<FightUICommonPanel>() : nullptr) panel->RefreshSkilllinkInfo();
}

// ---- In the scene

void EntityPlayerMain::EnterScene() {
  if (!m_EntityGo) CreateRoot();
  BindAvatar();
  // An arena hero gets only a name; tag and layer stay as the root has them.
  if (bIsPVEArenaPlayer) {
    m_EntityGo->name = "pve_arena_hero";
  } else {
    m_EntityGo->name = bIsNetPlayer ? "net_hero" : "hero";
    m_EntityGo->tag = bIsNetPlayer ? TagManager::NetHero : TagManager::hero;
    m_EntityGo->layer = bIsNetPlayer ? TagManager::NetHeroLayer : TagManager::heroLayer;
  }
  roleInfo->CreateActionData(roleInfo->roleResource->action_xml(), this);
  CreateActorCtrl();

  AppGlobal::ActiveGameWrold->AddEntity(this);
  if (IsSelfEntity()) XoqComplexLevelConfig::Instance()->SetHero(m_EntityGo);
  CreateBSModel();
  CreatFemaleBSModel();
  Role3WeaponModelPreLoad();
  ResetPos();
  ForceChangeMotionState(MotionState::IDLE, {false});
  // Set before the callback, so whoever is called finds the hero ready.
  bInitOK = true;
  mInitCB(m_EntityGo, m_EntityGoTemp);

  BattleSceneManager::Instance()->AddWaterRipper(this);
  LoadShadows();
  LoadFollowLight();
}

// Root, ActorCtrl and shadows stay. Only what was tied to the old figure is renewed: the water
// ripples released in RemoveLastAvatar, the effects, the animators and materials, and the
// projector's target.
void EntityPlayerMain::ReenterScene() {
  BindAvatar();
  BattleSceneManager::Instance()->AddWaterRipper(this);
  CreateBSModel();
  CreatFemaleBSModel();
  Role3WeaponModelPreLoad();
  m_MainPlayerVisualEffect->Reset(this);
  m_ActorCtrl->m_AnimCtrl->InitAccessoryAnimators();
  m_ActorCtrl->m_AnimCtrl->UpdateAnimEffectCtrls();
  m_ActorCtrl->materialChangeCtrl->Init();
  // The new role may bring another action file.
  roleInfo->CreateActionData(roleInfo->roleResource->action_xml(), this);
  m_EntityGo->Get<Animator>()->Play(m_ActorCtrl->m_AnimCtrl->NowAnimName());  // the new figure goes on with it
  m_ActorCtrl->StartRoutine(BackToIdle());
  ResetShadowProjector();
}

// Lets the hero stand once the animator has taken in the new avatar.
Routine EntityPlayerMain::BackToIdle() {
  AWAIT(EndOfFrame());
  // Brings the animator up to date without letting time pass.
  m_EntityGo->Get<Animator>()->Evaluate(0);
  // Read after the wait, as he may have died in that frame. If he is in the DEAD state already,
  // only the animation is played again and the state isn't entered twice.
  if (CurrentMotionState == MotionState::DEAD)  // meanwhile
    m_ActorCtrl->m_AnimCtrl->Play("die");
  else if (roleInfo->IsDie)  // amid something that he would have ended first
    ForceChangeMotionState(MotionState::DEAD);
  else  // who rests at his tree rests on
    ForceChangeMotionState(CurrentMotionState == MotionState::SLEEP ? MotionState::SLEEP : MotionState::IDLE, {false});
}

void EntityPlayerMain::CreateRoot() {
  // With a network object, that object itself becomes the root, so it moves together with the
  // hero; otherwise a plain one is made.
  if (MLEntityObj) {  // the city's hero has none, even if a room is opened while he loads
    m_EntityGo = MLEntityObj;
    m_NetworkRoleServer = MLEntityObj->Get<NetworkRoleServer>();
  } else {
    m_EntityGo = SceneObject::Create("Hero");
  }
  auto resources = ResourceManager::Instance();
  auto trigger = resources->Load("defaultDummy/TriggerPoint").As<SceneObject>()->Copy(m_EntityGo);
  trigger->name = "TriggerPoint";
}

void EntityPlayerMain::BindAvatar() {
  // Also fetches the figure from the spot far below where AttachPart put it: its local pose is
  // reset under the root.
  PutUnder(m_EntityGoTemp, m_EntityGo);
  CopyCommpoent(m_EntityGoTemp, true);
}

// The root moves and plays in place of the avatar.
void EntityPlayerMain::CopyCommpoent(Handle<SceneObject> avatar, bool useGlobalAC) {
  // GetOrAdd, because the root outlives its avatars and must not collect a second body or animator
  // with each change. The avatar needs to have both components itself, as they are read unchecked.
  auto body = m_EntityGo->GetOrAdd<CharacterController>();
  auto animator = m_EntityGo->GetOrAdd<Animator>();
  auto avatarBody = avatar->Get<CharacterController>();
  auto avatarAnimator = avatar->Get<Animator>();
  // Both are switched off on the avatar, or two bodies and two animators would work on the same
  // figure.
  avatarBody->SetEnabled(false);
  avatarAnimator->SetEnabled(false);
  body->SetEnabled(true);
  body->center = avatarBody->center;
  body->height = avatarBody->height;
  animator->avatar = avatarAnimator->avatar;
  // Serves until the shared controller arrives, if one is asked for below.
  animator->controller = avatarAnimator->controller;
  if (!useGlobalAC) return;
  AppGlobal::GetAnimatorController(
      roleInfo->property_id,
      [animator](Handle<AnimatorController> controller) {
        // The root may have gone by the time the controller is there.
        if (animator) animator->controller = controller;
      },
      true, roleInfo->JobSign);
}

void EntityPlayerMain::CreateActorCtrl() {
  // Added outright, so this may run only once for a root; ReenterScene doesn't call it.
  m_ActorCtrl = m_EntityGo->Add<ActorCtrl>();
  m_ActorCtrl->SetEntity(this);
  auto rootMotion = m_EntityGo->Add<RootMotioinHandler>();
  rootMotion->SetEnabled(false);
  m_ActorCtrl->mRootMotionCtrl = rootMotion;
  m_MainPlayerVisualEffect = m_EntityGo->GetOrAdd<MainPlayerVisualEffect>();
  m_MainPlayerVisualEffect->Reset(this);
  m_ActorCtrl->InitCtrl();
  m_ActorCtrl->m_AnimCtrl->mecanimStateReset.Add(On<&RootMotioinHandler::StateReset>(rootMotion.Get()));
  m_ActorCtrl->m_AnimCtrl->rootmotionInTransition.Add(On<&RootMotioinHandler::SetInTransDuring>(rootMotion.Get()));
}

// ---- Shadows, light and feet. Each is made once and serves every later avatar.

void EntityPlayerMain::LoadShadows() {
  // Null tells the handler to go on with the shadow that exists already.
  if (PlaneShadowGO) return OnPlaneShadow(nullptr);
  BattleLogicManager::Instance()->LoadResourceFromBattlePreload(kCharacter + std::string("shadow/Shadow.prefab"),
                                                                On<&EntityPlayerMain::OnPlaneShadow>(this));
}

// Null means either that or a failed load. In both cases the projector shadow follows, so the two
// are always asked for in this order.
void EntityPlayerMain::OnPlaneShadow(Handle<SceneObject> asset) {
  if (asset) PlaneShadowGO = asset->Copy();
  if (PlaneShadowGO && !m_EntityGo->FindBelow("heroShadow")) {
    PlaneShadowGO->name = "heroShadow";
    PlaneShadowGO->SetParent(m_EntityGo);
    PlaneShadowGO->localPosition = {0, 0.1f, 0};
    // Turned by 90 degrees to lie flat, just above the root's origin.
    PlaneShadowGO->SetLocalEulerAngles({90, 0, 0});
  }
  if (ProjectorShadowGO) return OnProjectorShadow(nullptr);
  BattleLogicManager::Instance()->LoadResourceFromBattlePreload(
      kCharacter + std::string("shadow/ShadowProjector.prefab"), On<&EntityPlayerMain::OnProjectorShadow>(this));
}

void EntityPlayerMain::OnProjectorShadow(Handle<SceneObject> asset) {
  if (!m_EntityGo) return;
  if (asset) ProjectorShadowGO = asset->Copy();
  ResetShadowProjector();
}

void EntityPlayerMain::ResetShadowProjector() {
  if (!ProjectorShadowGO) return;
  auto projector = ProjectorShadowGO->Get<ShadowProjector>();
  auto pelvis = m_EntityGoDyncTemp->FindBelow("Bip001 Pelvis");
  projector->target = m_EntityGoDyncTemp;
  // A skeleton without that bone is followed by its model's origin instead.
  projector->followed = pelvis ? pelvis : m_EntityGoDyncTemp;
  projector->isDirty = true;
  UpdateShadowVisible(AppGlobal::ActiveGameWrold->ShadowTypePre());
}

// Changes only the target; what the projector follows stays. The projector must have been made
// already.
void EntityPlayerMain::ResetShadowProjectorTarget(Handle<SceneObject> target) {
  ProjectorShadowGO->Get<ShadowProjector>()->target = target;
}

void EntityPlayerMain::LoadFollowLight() {
  if (followLight_) return;
  ResourceManager::Instance()->LoadResourceFromPreload(
      kCharacter + std::string("light/HeroFollowPointlight.prefab"),
      ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> asset) {
        auto light = asset.As<SceneObject>();
        if (!light || !m_EntityGo) return;
        followLight_ = light->Copy(m_EntityGo)->Get<Light>();
        // The switch may have been set while the light was loading, so the remembered value is
        // applied now.
        SetIsFollowLightEnable(isFollowLightEnable_);
      }));
}

void EntityPlayerMain::SetIsFollowLightEnable(bool enable) {
  isFollowLightEnable_ = enable;
  if (followLight_) followLight_->object->SetActive(enable);
}

// Works only on a light that is there; unlike the switch, the value isn't remembered.
void EntityPlayerMain::SetFollowLightIntensity(float intensity) {
  if (followLight_) followLight_->intensity = intensity;
}

void EntityPlayerMain::CreateIK() {
  if (objGrounderIK) return OnGrounder(nullptr);
  BattleLogicManager::Instance()->LoadResourceFromBattlePreload(kCharacter + std::string("IK/Grounder LegIK.prefab"),
                                                                On<&EntityPlayerMain::OnGrounder>(this));
}

void EntityPlayerMain::OnGrounder(Handle<SceneObject> asset) {
  if (asset) objGrounderIK = asset->Copy();
  if (!objGrounderIK || m_EntityGo->FindBelow("GrounderIK")) return;
  objGrounderIK->name = "GrounderIK";
  PutUnder(objGrounderIK, m_EntityGoTemp);

  // The root's animator knows the bones, since CopyCommpoent gave it the figure's avatar and
  // switched off the figure's own.
  auto animator = m_EntityGo->Get<Animator>();
  auto grounder = objGrounderIK->Get<FootGrounder>();
  grounder->pelvis = animator->Bone(HumanBone::Hips);
  grounder->characterRoot = m_EntityGoTemp;
  constexpr HumanBone kLegs[2][4] = {
      {HumanBone::LeftUpperLeg, HumanBone::LeftLowerLeg, HumanBone::LeftFoot, HumanBone::LeftToes},
      {HumanBone::RightUpperLeg, HumanBone::RightLowerLeg, HumanBone::RightFoot, HumanBone::RightToes}};
  // Leg 0 is the left and leg 1 the right. Further legs of the prefab stay as they are, and with a
  // single one only the left is set.
  for (size_t i = 0; i < grounder->legs.size() && i < 2; i++) {
    auto& leg = grounder->legs[i];
    leg.pelvis = grounder->pelvis;
    leg.thigh = animator->Bone(kLegs[i][0]);
    leg.calf = animator->Bone(kLegs[i][1]);
    leg.foot = animator->Bone(kLegs[i][2]);
    leg.toe = animator->Bone(kLegs[i][3]);
  }
}

// ---- Standing and walking

void EntityPlayerMain::InitActions() {
  // Refreshed before HoldsHammer and HoldsSickle are asked below.
  if (IsSelfEntity()) {
    Store()->RefreshIsHammerOnBody();
    Store()->RefreshIsSickleOnBody();
  }
  const bool isLight = fashionInfo && fashionInfo->Holds(kDroversGauntlet);  // nobody shoulders it
  const bool hasHammer = HoldsHammer(), hasSickle = HoldsSickle() && !isLight;
  // In the city only a sickle changes how he stands; elsewhere a hammer goes before a sickle. So
  // with a hammer he has "Longstandby" in the city and "standby_hammer" in a fight, but
  // "walk_hammer" in both, unless wings replace it.
  if (GameAppStateManager::IsIn(GameAppState::MainCity))
    playerIdleAction_ = hasSickle ? "Longstandby_longsickle" : "Longstandby";
  else
    playerIdleAction_ = hasHammer ? "standby_hammer" : hasSickle ? "standby_longsickle" : "standby";
  playerWalkAction_ = hasHammer ? "walk_hammer" : hasSickle ? "walk_longsickle" : "walk";
  partIdleAction_ = partWalkAction_ = "";
  // The old wings go with the old avatar. Until AttachPart brings new ones, PlayWalk and
  // ResetPartAnim leave the wings alone.
  partAnimator_ = nullptr;
}

// The stance of the present endurance may have an action of its own.
std::string EntityPlayerMain::StanceAction(const std::string& (Data::RoleSPStateInfo::*action)() const,
                                           const std::string& otherwise) const {
  if (!RoleEnduranceView) return otherwise;
  // Looked up by role, present endurance status and job sign. If there is no entry, or its action
  // is empty, the usual one is played.
  auto stance = DataManager::Instance()->GetRoleSPStateInfo(
      roleInfo->property_id, RoleEnduranceView->EnduranceLogic->CurStatus(), roleInfo->JobSign);
  return stance && !((*stance).*action)().empty() ? ((*stance).*action)() : otherwise;
}

void EntityPlayerMain::PlayIdle() {
  auto anim = m_ActorCtrl->m_AnimCtrl;
  // A paused animation stays paused; PlayWalk makes no such check.
  if (!anim->IsPause()) anim->Play(StanceAction(&Data::RoleSPStateInfo::idleanim, playerIdleAction_));
  // Only the city has different wing actions for standing and walking, so only there do they have
  // to be set back.
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) ResetPartAnim();
}

void EntityPlayerMain::PlayWalk() {
  // An action of the stance goes before playerWalkAction_, even before flying.
  m_ActorCtrl->m_AnimCtrl->Play(StanceAction(&Data::RoleSPStateInfo::walkanim, playerWalkAction_));
  if (partAnimator_ && !partWalkAction_.empty()) PlayUnlessCurrent(*partAnimator_, partWalkAction_);
}

void EntityPlayerMain::ResetPartAnim() {
  if (partAnimator_ && !partIdleAction_.empty()) PlayUnlessCurrent(*partAnimator_, partIdleAction_);
}

// While another style's model loads there is none. It comes with its own scale.
void EntityPlayerMain::SetModelScaleOne() {
  if (m_EntityGoTemp) m_EntityGoTemp->localScale = Vector3::one;
}
void EntityPlayerMain::ResetModelScale() {
  if (m_EntityGoTemp) m_EntityGoTemp->localScale = normalScale_;
}
