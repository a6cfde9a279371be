/*
 * Brings a city character to life in two steps and then passes its behaviour on to a state
 * machine. CreateActualModel fills in the data and starts the load; when the asset arrives,
 * OnModelLoad copies it into the scene, adds the shadow, applies the remembered position, enters
 * the entity in the world and attaches its controller, AI and job listener. From then on a job
 * switch can show or hide the character, while Update, SendEvent and ChangeState go to fsmMotion
 * with this entity as an argument. OnLeaveWorld takes back the listener and the model.
 */
#include "battle/entity/player/EntityPlayerNPC.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/FSMXMLMotion.h"
#include "battle/unit/UnitNpcInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_XianJiJiuShuSoulcore.pb.h"
#include "data/data_dead_alive.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_npc_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "features/city/NpcCtrl.h"
#include "fx/AnimCtrl.h"
#include "fx/LookAtTarget.h"
#include "net/NetDataMgr.h"

namespace {

constexpr int32 kFirstWithSoulCore = 4000;  // NPCs from here on show one
constexpr const char* kSoulCorePlace = "GameObject/JieSuan_SoulCore_eff1/position/danru/SoulCorePos";

}  // namespace

// The machine is made with the entity and not with the model, so Update has something to call
// while the load still runs.
EntityPlayerNPC::EntityPlayerNPC() : fsmMotion(std::make_unique<FSMXMLMotion>()) {}
// Defaulted here because the header merely declares the types behind its unique_ptrs, and deleting
// them needs their definitions.
EntityPlayerNPC::~EntityPlayerNPC() = default;

Handle<UnitBaseInfo> EntityPlayerNPC::GetUnitInfo() const { return NpcInfo.get(); }

// ---- Model

void EntityPlayerNPC::CreateActualModel(int32 rid) {
  NpcInfo = std::make_unique<UnitNpcInfo>();
  NpcInfo->owner = this;
  NpcInfo->init(rid);
  ResourceManager::Instance()->LoadResource(NpcInfo->ModelPath(),
                                            ResLoadDelegate(this, [this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                              OnModelLoad(loaded.As<SceneObject>());
                                            }));
}

void EntityPlayerNPC::OnModelLoad(Handle<SceneObject> model) {
  if (!model) return Console::Error("An NPC's model can't be loaded: " + NpcInfo->ModelPath());
  m_EntityGo = model->Copy();
  m_EntityGo->name = NpcInfo->npcProperty->model_name();
  LoadShadow();
  // A place given before the model came was just stored, so it is applied now.
  if (curPosition_) setPosition(curPosition_);
  AppGlobal::ActiveGameWrold->AddEntity(this);
  // The controller has to exist before the AI and the job check, because CurAnimCtrl and
  // OnRoleSwitchJob reach through it.
  CurNpcCtrl = m_EntityGo->Add<NpcCtrl>();
  CurNpcCtrl->InitCtrl(this);
  UseAI(NpcInfo->roleResource->ai_xml());
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_OnRoleSwitchJob, On<&EntityPlayerNPC::OnRoleSwitchJob>(this));
  // The message tells of later switches, so the present job is checked once by hand.
  OnRoleSwitchJob();
  if (NpcInfo->property_id >= kFirstWithSoulCore)
    Guard("An NPC's soul core can't be shown", [this] { ShowSoulCore(); });
}

void EntityPlayerNPC::LoadShadow() {
  BattleLogicManager::Instance()->LoadResourceFromBattlePreload(
      ResPathConst::Shadow, {this, [this](Handle<SceneObject> shadow) {
                               Logger::Log(LoggerChannel::FIGHTING_CHANNEL, "An NPC's shadow is loaded");
                               PlaneShadowGO = shadow->Copy(m_EntityGo);
                               PlaneShadowGO->localPosition = Vector3::zero;
                               PlaneShadowGO->SetLocalEulerAngles({90, 0, 0});
                               SetPlaneShadowScale(1.5f);
                               SetShadowVisible(true);
                             }});
}

// Follows the tables from the level that the store reports to its instance, on to the scene and to
// the first id in the scene's list, whose monster name carries the number of the core. OnModelLoad
// runs this last and inside Guard, when the rest of the character is already in place.
void EntityPlayerNPC::ShowSoulCore() {
  auto place = m_EntityGo->Find(kSoulCorePlace);
  auto data = DataManager::Instance();
  const LevelCheckInfo level = Store()->GetLevelCheckState();
  auto instance = data->GetInstByIdByDiff(level.levelid, level.leveldiff);
  auto scene = data->GetLevelCfg(Ex::ParseInt(instance->level_cfg_id()));
  auto fate = data->GetDeadAliveData(Ex::ParseInt(Split(scene->doa_idid(), ',')[0]));
  // "boss_1203" gives the core "1203" and the file "soulcore_1203.prefab"; "boss_1203_b" has three
  // pieces and shows no core.
  const auto name = Split(fate->monstername(), '_');
  if (name.size() != 2) return;

  const std::string core = name[1];
  ResourceManager::Instance()->LoadResource(
      "arts/effect/$soulcore/$soulcore_" + core + "/soulcore_" + core + ".prefab",
      ResLoadDelegate(this, [place, core](Shared<ResLoadParams>, Handle<Object> loaded) {
        auto model = loaded.As<SceneObject>()->Copy(place);
        // Without a row the core keeps the pose of its prefab.
        if (auto row = DataManager::Instance()->GetXianJiJiuShuData(Ex::ParseInt(core))) {
          model->localPosition = Ex::ParseVector3(row->position());
          model->localScale = Ex::ParseVector3(row->scale());
        }
        auto look = model->Add<LookAtTarget>();
        look->Target = AppGlobal::MainCamera();
        look->EulerAnglesOff = {0, 180, 0};
      }));
}

void EntityPlayerNPC::setPosition(Handle<SceneObject> place) {
  curPosition_ = place;
  if (!m_EntityGo) return;
  m_EntityGo->SetPosition(place->Position());
  m_EntityGo->SetForward(place->Forward());
}

// Some are there only for some jobs.
void EntityPlayerNPC::OnRoleSwitchJob() {
  const bool isThere = DataManager::Instance()->IsIncludeJob(Store()->RoleJobId(), NpcInfo->npcProperty->job_sign());
  // The controller is called on a difference only, so a switch between two jobs that both see the
  // character does nothing.
  if (m_EntityGo && m_EntityGo->ActiveSelf() != isThere) CurNpcCtrl->OnEnableNpc(isThere);
}

void EntityPlayerNPC::OnLeaveWorld() {
  // Until the model is there, no listener has been added and there is nothing to destroy.
  if (!m_EntityGo) return;
  // Built from the same method and object as in OnModelLoad, so that it names the listener added
  // there.
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_OnRoleSwitchJob,
                                              On<&EntityPlayerNPC::OnRoleSwitchJob>(this));
  Destroy(m_EntityGo);
}

// ---- State machine

void EntityPlayerNPC::Update() { fsmMotion->UpdateState(this); }
void EntityPlayerNPC::SendEvent(StateEventType event, const Args& args) { fsmMotion->ProcessEvent(this, event, args); }
void EntityPlayerNPC::UseAI(const std::string& aiXML) { fsmMotion->UseAI(aiXML, this); }
void EntityPlayerNPC::ChangeState(const std::string& name) { fsmMotion->ChangeState(this, name); }
bool EntityPlayerNPC::IsDefaultState() const { return GetCurStateName() == fsmMotion->sDefaultStateName; }
std::string EntityPlayerNPC::GetCurStateName() const {
  // There may be no current state, and then the name is empty.
  auto state = fsmMotion->GetCurrState();
  return state ? state->StateName : "";
}
std::string EntityPlayerNPC::GetCurStateGroupName() const {
  auto state = fsmMotion->GetCurrState();
  return state ? state->StateGroupName : "";
}
void EntityPlayerNPC::PlayAnim(const std::string& name) { CurAnimCtrl()->Play(name); }
Handle<AnimCtrl> EntityPlayerNPC::CurAnimCtrl() const { return CurNpcCtrl->m_AnimCtrl; }
