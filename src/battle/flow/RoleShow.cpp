// Another player's role at the hero's side, and the model of a role for display.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/ExProto.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/TransformExtension.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/RigidBody.h"
#include "features/challenges/DefBossManager.h"
#include "fx/AnimEffectCtrl.h"
#include "fx/avatar/AvatarAnimControl.h"
#include "net/NetDataMgr.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

constexpr const char* kLayer = "UI3DObject";
// Also handed to the animation control as the last argument, next to the animation that is wanted.
constexpr const char* kIdle = "standby";
constexpr const char* kKatana = "arts/character/prefab/$weapon/show_katana";
constexpr const char* kAssassin = "arts/character/prefab/$weapon/show_assassin";
constexpr const char* kSheath = "arts/character/prefab/$weapon/show_assassin_sheath";
constexpr const char* kWarrior = "arts/character/prefab/$weapon/show_warrior";

// Puts all of the figure on the layer that this camera sees, but for its shadow.
void PutOnLayer(SceneObject& object) {
  // Returning here leaves out everything below the shadow object too, not just the object itself.
  if (object.layer == Layers::Find("shadow_active_object")) return;
  object.layer = Layers::Find(kLayer);
  for (auto* child : object.Children()) PutOnLayer(*child);
}

// Works on a copy, so the loaded asset stays as it was. The local pose is reset so that the weapon
// sits exactly on its slot, and the layer is set on the copy because it brings the layers of its
// asset.
Handle<SceneObject> Hang(Handle<Object> asset, Handle<SceneObject> place) {
  auto weapon = asset.As<SceneObject>()->Copy(place);
  weapon->ResetLocalPose();
  PutOnLayer(*weapon);
  return weapon;
}

}  // namespace

void BattleSceneManager::CreatePlayerFriend(Shared<Proto::Com::RoleInfo> role, Handle<SceneObject> place) {
  // Role and place are kept in members because HandlePlayerFriendLoadSuccess receives only the
  // finished monster and still needs name, level and job. They describe the latest friend, so a
  // second call before the first has loaded replaces them. OnModelLoad uses the same place as the
  // parent of the displayed model.
  RoleInfo = role;
  pos = place;
  StartRoutine(_CreatePlayerFriend(role, place));
}

Routine BattleSceneManager::_CreatePlayerFriend(Shared<Proto::Com::RoleInfo> role, Handle<SceneObject> place) {
  // The first one is made without waiting; each later one lets a frame pass before the costly
  // work.
  if (!isFirstMonsterCreate) AWAIT(NextFrame());
  isFirstMonsterCreate = false;
  auto ally = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  ally->CreaterOtherPlayerModel(role);
  // The camp is set before Show and AddEntity, so the ally never enters the battle on another
  // side.
  ally->monsterInfo->Kyv2NewCamp = Data::CampFRIENDLY;
  ally->setPosition(place);
  ally->monsterInfo->BloodEnable = true;
  ally->monsterInfo->FightObjId = monsterUId++;
  ally->Show();
  BattleLogicManager::Instance()->AddEntity(ally);
  DefBossManager::Instance()->OtherPlayerList.push_back(ally);
  // Sent last, when camp, place and fight id are settled.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_MonsterCreated, 0, ally);
}

// Gives the ally name and strength once the model is there. The values come from the property
// tables for job, style and level, not from what the other player really wears.
void BattleSceneManager::HandlePlayerFriendLoadSuccess(const Message<MsgConst>& message) {
  constexpr int32 kMoreAttack = 100;
  auto ally = message.data.As<EntityMonsterNormal>();
  ally->m_ActorCtrl->HPBar->SetName(RoleInfo->name() + ".LV" + std::to_string(RoleInfo->level()));
  auto tables = DataManager::Instance();
  const int32 job = RoleInfo->role_job(), style = RoleInfo->skill_type();
  Proto::Com::RoleAttrInfo attributes;
  auto& base = *attributes.mutable_base_layer();
  base = ExProto::GetRoleAttrLayer(*tables->GetRoleProperty(job, style, RoleInfo->level()));
  // Top levels add to the base only above 0, so a role without them needs no row for them.
  if (RoleInfo->top_level() > 0)
    ExProto::RoleAttrLayerAddExlvAttr(base, tables->GetRoleExlvProperty(job, style), RoleInfo->top_level());
  // Added after the top levels, as a flat bonus: an attack of 250 becomes 350.
  base.set_attack(base.attack() + kMoreAttack);
  // Calling the mutable accessor is enough to make a message field present. Both equipment layers
  // therefore exist but are empty, and gear adds nothing.
  attributes.mutable_equip_layer();
  attributes.mutable_equip_append_layer();
  ally->monsterInfo->InitPlayMonsterMonsterProperty(attributes);
  ally->tempInfo = RoleInfo->id();
}

// ---- A role on display

void BattleSceneManager::OnModelLoad(Shared<ResLoadParams>, Handle<Object> loaded) {
  auto model = loaded.As<SceneObject>();
  // On display the figure is placed by its parent alone, so the controller must not act on it.
  if (auto body = model->Get<CharacterController>()) body->SetEnabled(false);
  PutOnLayer(*model);
  // Remembered because resetting the pose would lose the size that the model was made with.
  const Vector3 scale = model->localScale;
  model->SetParent(pos, false);
  model->ResetLocalPose();
  model->localScale = scale;
  mGoCurrentRoleShow = model;
  // The first model is turned by half a circle and its rotation is stored. Later models take the
  // stored rotation instead of a new turn, so a change of model keeps the view.
  if (std::exchange(bFirstLoad, false)) {
    model->Rotate({0, 180, 0});
    mRoleTransBak = model->localRotation;
  } else {
    model->localRotation = mRoleTransBak;
  }
  // The model's own animator comes first. Below it only those tagged as accessories join, so that
  // they play in step; the test against the model keeps its own from being listed twice.
  ActorAnims = {model->Get<Animator>()};
  for (auto& animator : model->GetAllBelow<Animator>(true))
    if (animator->object != model && animator->object->tag == "Accessory") ActorAnims.push_back(animator);
  // Needs mGoCurrentRoleShow to be the new model already, and must run before the effects are
  // started below.
  UpdateAnimEffectCtrls();
  // The request for a show animation holds for one load. The flag is cleared while it is read, so
  // the next model stands idle unless it is set again.
  const std::string animation = std::exchange(playShowAnim, false) ? showAnimName : kIdle;
  for (auto& animator : ActorAnims) AvatarAnimControl::Instance()->PlayOneAnimation(animator, animation, true, kIdle);
  UpdateAnimEffect(animation);

  auto load = [](const char* path, auto take) { ResourceManager::Instance()->LoadResource(path, take); };
  const auto right = On<&BattleSceneManager::OnPlayerWeapon_Load>(this);
  // The hero's style picks the weapon. Style 1 needs two loads, blade and sheath, and neither
  // waits for the other, so the callbacks must not rely on an order.
  switch (Store()->JobSkillType()) {
    case 0: return load(kKatana, right);
    case 1: load(kAssassin, right); return load(kSheath, On<&BattleSceneManager::OnPlayerWeapon_RightLoad>(this));
    default: return load(kWarrior, right);
  }
}

void BattleSceneManager::UpdateAnimEffectCtrls() {
  // The list belongs to one model. It has to be collected again whenever another is shown, or
  // UpdateAnimEffect would drive the effects of the old one.
  animEffCtrls = mGoCurrentRoleShow->GetAllBelow<AnimEffectCtrl>(true);
}
void BattleSceneManager::UpdateAnimEffect(const std::string& _animName) {
  for (auto& effects : animEffCtrls) effects->UpdateEffs(_animName);
}

void BattleSceneManager::OnPlayerWeapon_Load(Shared<ResLoadParams>, Handle<Object> loaded) {
  if (!loaded) return;
  // The slot is looked up from the hero's own property id, so it fits a displayed figure of his
  // kind.
  const std::string slot = DataManager::Instance()->GetDefaultSlot(Proto::Com::EWP_Weapon,
                                                                   AppGlobal::m_MainPlayer->roleInfo->property_id, -1);
  auto weapon = Hang(loaded, CommonUtil::FindTransform(mGoCurrentRoleShow, slot, true));
  // Kinematic bodies aren't moved by forces or gravity, so the weapon stays in the hand.
  for (auto& body : weapon->GetAllBelow<RigidBody>(true)) body->isKinematic = true;
}

void BattleSceneManager::OnPlayerWeapon_RightLoad(Shared<ResLoadParams>, Handle<Object> loaded) {
  // Used for the sheath, which goes to the left hand in spite of the method's name. A failed load
  // leaves the hand empty.
  if (loaded) Hang(loaded, CommonUtil::FindTransform(mGoCurrentRoleShow, "weapon_hand_left", true));
}
