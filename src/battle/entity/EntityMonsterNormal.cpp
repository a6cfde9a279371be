/*
 * Builds a monster, or a fighter made from the data of a player or NPC, and takes it from loading
 * to display. The creating methods fill monsterInfo, then request a model; OnModelLoad receives it
 * and attaches control, states, action data, shadow and colours. Until then position queries fall
 * back on a remembered place. A copied model that is loaded ahead stays inactive while isPreload
 * is set; Show reveals it, in PvP through the network object. The last methods find the body part
 * nearest to an effect and scale the effect by it.
 */
#include "battle/entity/EntityMonsterNormal.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/action/RoleActionData.h"
#include "battle/entity/VectorString.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/mind/FSMXMLMotion.h"
#include "battle/mind/SwitchStateCtrl.h"
#include "battle/skill/HitReaction.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/common/Renderers.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_npc_battle.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_rolecombatinfo.pb.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/SummonedMonster.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/AnimCtrl.h"
#include "fx/FourAttribute.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"

namespace {

constexpr const char* kWater = "Water";  // the object that holds a scene's water

float SizeOf(const Collider& body) {
  if (auto* capsule = dynamic_cast<const CapsuleCollider*>(&body)) return capsule->radius;
  if (auto* sphere = dynamic_cast<const SphereCollider*>(&body)) return sphere->radius;
  if (auto* box = dynamic_cast<const BoxCollider*>(&body)) return box->size.y;
  return 1;
}

}  // namespace

EntityMonsterNormal::EntityMonsterNormal() = default;
EntityMonsterNormal::~EntityMonsterNormal() = default;

// ---- Making one

void EntityMonsterNormal::CreateActualModel(int32 nRoleID) {
  // Has to come before LoadRes, which reads monsterProperty and roleResource straight away.
  monsterInfo->init(nRoleID);
  LoadRes();
}

void EntityMonsterNormal::CreaterPlayerModel(int32 RoleJob, int32 JobSkillType, int32 camp) {
  auto row = DataManager::Instance()->GetRoleCombatinfo(RoleJob, JobSkillType, camp);
  monsterInfo->InitRoleId(RoleJob, JobSkillType, row->monster_id());
  LoadRes();
}

void EntityMonsterNormal::CreaterOtherPlayerModel(Shared<Proto::Com::RoleInfo> role) {
  monsterInfo->InitOtherRoleId(*role);
  // The model comes from the main player's avatar loader, so LoadRes and Dress are bypassed and
  // MonsterFashionInfo isn't filled here. OnModelLoad still reads roleResource, so the info is set
  // up first.
  AppGlobal::m_MainPlayer->GetAvatarObject(
      ResLoadDelegate(this,
                      [this](Shared<ResLoadParams>, Handle<Object> model) { OnModelLoad(model.As<SceneObject>()); }),
      role->role_job(), role->skill_type());
  AppGlobal::ActiveGameWrold->AddEntity(this);
}

void EntityMonsterNormal::CreaterUserPlayerAttr(int32 nRoleID, Shared<Proto::CS::OtherRoleInfoRes> role,
                                                Data::Camp camp) {
  monsterInfo->initPlayerAttr(nRoleID, role);
  monsterInfo->Kyv2NewCamp = camp;
  LoadRes();
}

void EntityMonsterNormal::CreateNpcActualModel(int32 monsterID) {
  monsterCreateType = MonsterCreateType::ChaosNPCMonster;
  monsterInfo->SetChaosNpcMonsterProperty(monsterID);
  LoadRes();
}

void EntityMonsterNormal::LoadRes() {
  if (monsterInfo->monsterProperty->anim_group_name().size() > 2 && AppGlobal::m_MainPlayer) {
    UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
    AppGlobal::GetAnimatorController(hero.property_id, nullptr, true, hero.JobSign);
  }
  const Data::RoleResource& resource = *monsterInfo->roleResource;
  const std::string prefab = Dress(resource.prefab());
  Logger::Log(LoggerChannel::LOADING_CHANNEL, "Loading a monster's model: ", prefab);
  if (resource.load_from_scene()) {
    // A model from the scene is there at once, so OnModelLoad, with the creator's callback, has
    // finished before AddEntity below.
    OnModelLoad(CommonUtil::Find(prefab));
  } else {
    ResourceManager::Instance()->LoadResource(
        prefab, ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> loaded) {
          OnModelLoad(loaded.As<SceneObject>());
        }));
  }
  // Added without waiting for the model, so the world can hold a monster whose m_EntityGo is still
  // empty or whose load has failed.
  AppGlobal::ActiveGameWrold->AddEntity(this);
}

void EntityMonsterNormal::OnModelLoad(Handle<SceneObject> model) {
  const Data::RoleResource& resource = *monsterInfo->roleResource;
  const bool isOfScene = resource.load_from_scene();
  if (!model) {
    Logger::Error(LoggerChannel::LOADING_CHANNEL, "A monster's model can't be loaded: ", resource.prefab());
    // The creator learns of the failure by two nulls, so its callback must accept them.
    mInitCB(nullptr, nullptr);
    return;
  }
  // An object of the scene is used itself and keeps its name, active state and colour; a loaded
  // asset is copied, so that several monsters can share it.
  m_EntityGo = isOfScene ? model : model->Copy();
  if (initPosition_) setPosition(initPosition_);
  m_EntityGo->tag = TagManager::Monster;
  if (!isOfScene) m_EntityGo->name = monsterInfo->monsterProperty->name();
  const Handle<FashionControl> wardrobe = MonsterFashionInfo ? m_EntityGo->Get<FashionControl>() : nullptr;
  if (wardrobe) wardrobe->InitFashionList(MonsterFashionInfo->commonFashionDic, true);

  m_ActorCtrl = m_EntityGo->Add<ActorMonsterCtrl>();
  m_ActorCtrl->SetEntity(this);
  m_ActorCtrl->InitCtrl();
  InitStateCtrl();
  monsterInfo->CreateActionData(resource.action_xml(), this);
  if (isUseAI) Init();
  if (!isPreload) m_ActorCtrl->AddHPBar();
  if (!isOfScene) m_EntityGo->SetActive(!isPreload);
  mInitCB(m_EntityGo, model);
  if (!CommonUtil::Find(kWater)) LoadShadow();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ModelLoadSuccess, 0, this);

  // The pause may have begun before this model came, so the new animation control has to join it.
  if (AreMonstersPaused()) CurAnimCtrl()->SetIsPause(true);
  if (auto look = m_EntityGo->Get<FourAttribute>()) look->SetAttribute(monsterInfo->fourattribute);
  if (auto look = m_EntityGo->Get<FourAttributeMonster>()) look->SetAttribute(monsterInfo->fourattribute);
  if (!isOfScene) ChangeColor(monsterInfo->monsterProperty->id());
  StateCtrl().InitWeaponFashion();
  if (!wardrobe) return;
  wardrobe->ReActive();
  // ChangeColor reaches only the renderers present when it runs, so the tint is applied again once
  // the clothes are on.
  wardrobe->WhenDressed(Action<>(this, [this] {
    ChangeColor(monsterInfo->monsterProperty->id());
    m_ActorCtrl->materialChangeCtrl->Init();
  }));
}

// A player's image wears what he does, somebody of the chaos what his row says. Returns his model: clothes have one of
// their own.
std::string EntityMonsterNormal::Dress(const std::string& usualModel) {
  // A player's record takes precedence over the chaos case. If MonsterFashionInfo is empty at the
  // end, job and style go unused and the usual model is returned.
  int32 job = 0, style = 0;
  if (auto player = monsterInfo->OtherRoleInfo) {
    job = player->roleinfo().role_job();
    style = player->roleinfo().skill_type();
    MonsterFashionInfo = FashionInfoManager::GetLoadFashionInfo(*player, job, style);
  } else if (Store()->IsChaosNPCBoss) {
    const int32 id = monsterInfo->property_id;
    auto npc = DataManager::Instance()->GetNpcBattleByMonsterId(id);
    if (!npc) Console::Error("There is no NPC with the id " + std::to_string(id));
    if (!npc) return usualModel;
    job = npc->role_id();
    style = npc->job_id();
    LoadFashionData(npc->fashion_id(), job, style);
  }
  return MonsterFashionInfo ? MonsterFashionInfo->GetRolePrefabPath(job, style, usualModel) : usualModel;
}

// Takes ids separated by semicolons and keeps the first row of each fashion_id. If "11;12;13"
// names rows of the fashions 5, 5 and 6, rows 11 and 13 remain. Ids without a row are dropped, and
// an empty list leaves MonsterFashionInfo as it was.
void EntityMonsterNormal::LoadFashionData(const std::string& fashion, int32 roleId, int32 jobId) {
  if (fashion.empty()) return;
  std::vector<Ptr<Data::FashionInfo>> rows;  // one for each fashion
  for (auto& id : Split(fashion, ';')) {
    auto row = DataManager::Instance()->GetFashionDataById(Ex::ParseInt(id));
    auto isSame = [&](auto& other) { return other->fashion_id() == row->fashion_id(); };
    // The test of row must stay in front, because isSame reads through it.
    if (row && std::none_of(rows.begin(), rows.end(), isSame)) rows.push_back(row);
  }
  MonsterFashionInfo = Store()->FashionInfo()->GetMonsterLoadFashionInfo(rows, roleId, jobId);
}

// Made at the first call, so callers get a valid reference even before the model is there.
SwitchStateCtrl& EntityMonsterNormal::StateCtrl() {
  if (!stateCtrl_) stateCtrl_ = std::make_unique<SwitchStateCtrl>();
  return *stateCtrl_;
}

// The cases are tried in order: the job and linked style of another player, the local skill type
// for a mirror, the NPC's row for a chaos boss. An ordinary monster matches none, and its control
// gets no Init here.
void EntityMonsterNormal::InitStateCtrl() {
  if (auto role = monsterInfo->OtherRoleInfo) {
    StateCtrl().Init(this, role->roleinfo().role_job(), GetSkillLinkInfo(*role)->job);
  } else if (monsterInfo->IsMirror()) {
    StateCtrl().Init(this, monsterInfo->property_id, Store()->JobSkillType());
  } else if (Store()->IsChaosNPCBoss) {
    const int32 id = monsterInfo->property_id;
    if (auto npc = DataManager::Instance()->GetNpcBattleByMonsterId(id))
      StateCtrl().Init(this, npc->role_id(), npc->job_id());
    else
      Console::Error("There is no NPC with the id " + std::to_string(id));
  }
}

void EntityMonsterNormal::LoadShadow() {
  BattleLogicManager::Instance()->LoadResourceFromBattlePreload(ResPathConst::Shadow,
                                                                On<&EntityMonsterNormal::OnModel_Shadow_Load>(this));
}

void EntityMonsterNormal::OnModel_Shadow_Load(Handle<SceneObject> shadow) {
  Logger::Log(LoggerChannel::FIGHTING_CHANNEL, "A monster's shadow is loaded");
  if (!shadow) return;
  PlaneShadowGO = shadow->Copy(m_EntityGo);
  PlaneShadowGO->SetLocalEulerAngles({90, 0, 0});
  // Commas separate the parts, so the offset itself can't contain any. "2" gives a scale of 2 and
  // no offset; an empty scale gives 1.5, and parts after the second are ignored.
  const auto info = Split(monsterInfo->roleResource->shadow_info(), ',');  // scale, offset
  SetPlaneShadowScale(info[0].empty() ? 1.5f : Ex::ParseFloat(info[0]));
  PlaneShadowGO->localPosition = info.size() > 1 ? ParseVectorString(info[1]) : Vector3::zero;
  SetShadowVisible(isPreload);
  BattleSceneManager::Instance()->AddWaterRipper(this);
}

// Monsters of two blocks of ids are tinted: every other hundred in blue, the rest in red. The latter are pale, or one
// would take them for oneself.
void EntityMonsterNormal::ChangeColor(int32 id) {
  // Ids outside 20130000 to 20149999 keep their colours. Inside, the hundreds digit decides:
  // 20130150 / 100 = 201301 is odd, so blue; 20130250 gives 201302, so red.
  if (id < 20130000 || id > 20149999) return;
  constexpr float kByte = 1.0f / 255;
  const bool isBlue = id / 100 % 2 == 1;
  CommonUtil::ChangeColor(m_EntityGo, isBlue ? Color{13 * kByte, 45 * kByte, 1, kByte} : Color{1, 0, 0, kByte}, 3);
  if (isBlue) return;
  std::vector<Handle<Renderer>> renderers;
  CommonUtil::GetAllRenderer(m_EntityGo, renderers);
  for (auto& renderer : renderers)
    for (auto& material : renderer->OwnMaterials()) {
      material->SetColor("_Color", {0.9f, 1.1f, 1.2f, 1});
      material->SetFloat("_Grey", 0.9f);
      material->SetFloat("_Glow", 0.3f);
    }
}

// ---- Loaded ahead

void EntityMonsterNormal::Show() {
  // Marked as taken before it shows. In PvP the request goes to the network object instead of
  // ShowLocal; without that object nothing more happens.
  isTaken = true;
  if (!AppGlobal::isInPvp)
    ShowLocal();
  else if (m_NetworkMonsterServer)
    m_NetworkMonsterServer->Show();
}

void EntityMonsterNormal::ShowLocal() {
  Console::Info(isPreload ? "A monster shows at its place, preloaded" : "A monster shows at its place");
  if (!isPreload) return;
  // Cleared before the model is touched: if that is still loading, OnModelLoad reads the flag,
  // makes it active and adds the HP bar itself.
  isPreload = false;
  if (m_EntityGo) m_EntityGo->SetActive(true);  // or it will be when it comes
  ChangeDefaultState();
  if (!m_ActorCtrl) return;
  CurAnimCtrl()->SetIsPause(AreMonstersPaused());  // it may have been loaded, or come, while dice are thrown
  m_ActorCtrl->AddHPBar();
  BattleLogicManager::Instance()->CheckMonsterAIEvent(this, BattleSceneManager::Instance()->CurBattleIndex);
  BattleSceneManager::Instance()->CheckNestPlayEmission(this);
}

void EntityMonsterNormal::ChangeStatePvp(const std::string& name) { fsmMotion->ChangeStatePvp(this, name); }

// ---- Relay rooms

void EntityMonsterNormal::CreateEntryMonster(const SummonedMonster& monster) {
  if (AppGlobal::isInPvp && m_NetworkMonsterServer) m_NetworkMonsterServer->JXCreateEntryMonsterServerRpc(monster);
}

void EntityMonsterNormal::CreateEntryMonsterLocal(const SummonedMonster& monster) {
  // Only the server summons, so a call on another client has no effect.
  if (AppGlobal::isServer()) NetworkMonsterServer::Summon(monster);
}

// ---- Place

void EntityMonsterNormal::setPosition(Handle<SceneObject> spawnPoint) {
  // Kept even when there is no model yet, for OnModelLoad to apply and for GetPos and GetForward
  // to fall back on.
  initPosition_ = spawnPoint;
  if (!m_EntityGo) return;
  m_EntityGo->SetPosition(spawnPoint->Position());
  m_EntityGo->SetForward(spawnPoint->Forward());
}

void EntityMonsterNormal::setPosition(Vector3 pos, Vector3 forward) {
  auto place = SceneObject::Create("refreshPos");
  place->SetPosition(pos);
  place->SetForward(forward);
  setPosition(place);
}

Vector3 EntityMonsterNormal::GetPos() const {
  // The order is the model, the place of death, the spawn point. Zero stands for unset, so a death
  // exactly at the origin reports the spawn point.
  if (m_EntityGo) return EntityBase::GetPos();
  if (diePos_ != Vector3::zero) return diePos_;
  return initPosition_ ? initPosition_->Position() : Vector3::zero;
}
Vector3 EntityMonsterNormal::GetForward() const {
  if (m_EntityGo) return EntityBase::GetForward();
  if (dieForward_ != Vector3::zero) return dieForward_;
  return initPosition_ ? initPosition_->Forward() : Vector3::zero;
}
Handle<SceneObject> EntityMonsterNormal::GetTransform() const { return m_EntityGo ? m_EntityGo : initPosition_; }
Vector3 EntityMonsterNormal::LockPoint() const { return lockTransform ? lockTransform->Position() : GetPos(); }

// ---- Animation

void EntityMonsterNormal::UpdateAnimEvent(const std::string& actionName, float normalTime) {
  monsterInfo->actionData()->Update(actionName, normalTime);
}
void EntityMonsterNormal::ResetAnimEvent(const std::string& actionName) {
  monsterInfo->actionData()->Reset(actionName);
  // The areas of the present attack go with its animation, so that none outlasts the reset.
  ClearAttackAreaPoints();
}

// ---- Where effects strike the body

Handle<SceneObject> EntityMonsterNormal::GetNearBones(Handle<SceneObject> effect) {
  // Needs a loaded model. Besides the part it returns, it leaves the collider's centre in delPos
  // and the relative size in effsize; both keep their old values when the result is null.
  auto body = m_EntityGo->Get<HitReaction>();
  if (!body || !effect) return nullptr;
  Handle<Collider> nearest;
  // This is also the reach: a part 1000 or more away is never chosen.
  float least = 1000;
  for (auto& part : body->effectorHitPoints) {
    if (!part.collider) continue;
    const float distance = Vector3::Distance(part.collider->object->Position(), effect->Position());
    if (distance < least) nearest = part.collider, least = distance;
  }
  if (!nearest) return nullptr;
  delPos = nearest->center;
  // The size is relative to 0.3: a sphere of radius 0.6 gives 2, one of radius 0.15 gives 0.5.
  effsize = SizeOf(*nearest) / 0.3f;
  return nearest->object;
}

float EntityMonsterNormal::GetEffSize(Handle<SceneObject> effect) {
  if (!effect) return 1;
  GetNearBones(effect);
  // A small part never shrinks the effect: 0.5 becomes 1, while 2 stays 2.
  return std::max(1.0f, effsize);
}
