/*
 * Prepares a unit for fighting from its role resource and carries its skills from start to end.
 * InitRoleResource finds the row and has its action files loaded; CreateActionData and
 * CreateBSActionData then bind one of them to an entity, rebuilding its virtual points, hit areas
 * and colliders. StartSkill and EndSkill form a pair that works on the same level, type, block and
 * steel values, while ResetSkill sets those back outright.
 */
#include <algorithm>

#include "battle/action/XoqActionEventManager.h"
#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/entity/EntityChestObj.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/HitReaction.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/TagManager.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/physics/CharacterController.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "net/StoreRecords.h"
#include "player/ActorCtrl.h"

namespace {

constexpr auto kFighting = LoggerChannel::FIGHTING_CHANNEL;

// A child that already has the name is used again, so binding a second file to the same model
// moves the existing point instead of adding a twin.
Handle<SceneObject> ChildNamed(Handle<SceneObject> parent, const std::string& name) {
  if (auto child = parent->Find(name)) return child;
  return SceneObject::Create(name, parent);
}

// Weak monsters and those that play a player are solid to movers.
bool HasCharacterCollider(const UnitBaseInfo& unit) {
  auto monster = dynamic_cast<const UnitMonsterInfo*>(&unit);
  if (!monster) return false;
  const int32 type = monster->monsterProperty->monster_type();
  return type == 1 || type == 4;
}

// An upright body takes the wider of a cube's two ground sides: a cube of 2 x 3 x 1 gives radius
// max(2, 1) * 0.5 = 1 and height 3. It sits on a child of its own below place.
void AddCharacterCollider(Handle<SceneObject> place, const ColliderAreaData& area) {
  auto body = SceneObject::Create("cld_chara", place)->Add<CharacterController>();
  body->center = area.deltaPos;
  const bool isBox = area.areaType == AreaType::Cube;
  body->radius = isBox ? std::max(area.area.x, area.area.z) * 0.5f : area.radius;
  body->height = isBox ? area.area.y : area.radius;
}

void AddPlainCollider(Handle<SceneObject> place, const ColliderAreaData& area) {
  if (area.areaType == AreaType::Cube) {
    auto box = place->Add<BoxCollider>();
    box->center = area.deltaPos;
    box->size = area.area;
  } else {
    auto sphere = place->Add<SphereCollider>();
    sphere->center = area.deltaPos;
    sphere->radius = area.radius;
  }
}

}  // namespace

// --- model ---

void UnitBaseInfo::InitRoleResource(int32 resourceID, int32 jobSkillType) {
  roleResource = DataManager::Instance()->GetRoleResource(resourceID, jobSkillType);
  // Without a row the camp keeps its earlier value and no action file is loaded.
  if (!roleResource) {
    Logger::Error(kFighting, "There is no role resource " + std::to_string(resourceID));
    return;
  }
  Kyv2NewCamp = static_cast<Data::Camp>(roleResource->camp());
  LoadActionData(*roleResource);
}

void UnitBaseInfo::LoadActionData(const Data::RoleResource& resource) {
  // A fighter whose file has a mistake still fights.
  auto read = [](const std::string& name, void (*load)(const std::string&, const std::string&)) {
    const std::string path = XoqActionEventManager::PathOf(name);
    Guard(path.c_str(), [&] { load(name, path); });
  };
  if (!resource.action_xml().empty()) read(resource.action_xml(), &XoqActionEventManager::LoadData);
  if (!resource.bs_action_xml().empty())
    read(OfTransformation(resource.bs_action_xml()), &XoqActionEventManager::LoadData);
  for (auto& name : Split(resource.action_items_xml(), ','))
    if (!name.empty()) read(name, &XoqActionEventManager::LoadActionItemData);
}

std::string UnitBaseInfo::OfTransformation(const std::string& names) {
  auto forms = Split(names, ',');
  // The cast turns a negative form into a huge index, so that too falls back to the first name. Of
  // "a,b", form 1 gives b and form 2 gives a.
  const auto form = static_cast<size_t>(Store()->WolfType);
  return forms[form < forms.size() ? form : 0];
}

// An empty name leaves the present binding alone. Otherwise the old data is ended before
// BindActionData clears the entity's points and areas, and the assignment then destroys it.
void UnitBaseInfo::CreateActionData(const std::string& actionPathName, Handle<EntityBase> entity) {
  if (actionPathName.empty()) return;
  if (actionData_) actionData_->End();
  actionData_ = BindActionData(actionPathName, entity);
  CreateIk(entity, actionPathName);
  CreateMonsterCamera(entity);
}

// This shares BindActionData, so the entity's points, hit areas and colliders now come from this
// file. IK and monster camera stay as CreateActionData left them.
void UnitBaseInfo::CreateBSActionData(const std::string& actionPathName, Handle<EntityBase> entity) {
  if (actionPathName.empty()) return;
  if (bsActionData_) bsActionData_->End();
  bsActionData_ = BindActionData(actionPathName, entity);
}

std::unique_ptr<RoleActionData> UnitBaseInfo::BindActionData(const std::string& file, Handle<EntityBase> entity) {
  // Each unit holds its own object, because entity and entityGO are written into it and would
  // clash between units that use the same file.
  auto data = std::make_unique<RoleActionData>(XoqActionEventManager::GetRoleActionData(file));
  data->entity = entity;
  data->entityGO = entity->m_EntityGo;
  CreateVPandAD(*entity, *data);
  if (auto hero = entity.As<EntityPlayerMain>(); hero && hero->m_ActorCtrl && hero->m_ActorCtrl->buffController)
    hero->m_ActorCtrl->buffController->FollowModel();
  return data;
}

void UnitBaseInfo::CreateVPandAD(EntityBase& entity, const RoleActionData& data) {
  // Clearing drops the handles of the former binding only; its scene objects stay under the model,
  // where ChildNamed can find them again.
  entity.GetHitAreaDatas.clear();
  entity.VirtualPoints.clear();
  entity.ColliderAreaDatas.clear();
  const Handle<SceneObject> root = entity.ModelRoot();

  for (auto& point : data.virtualPointsData) {
    auto place = ChildNamed(BattleLogicManager::GetTarget(root, point.parentTransformName), point.name);
    place->localPosition = point.deltaPos;
    entity.VirtualPoints[point.name] = place;
  }

  for (auto& area : data.getHitAreasData) {
    if (!entity.m_EntityGo) {
      Logger::Error(kFighting, "A unit has no model: " + roleResource->prefab());
      continue;
    }
    auto parent = BattleLogicManager::GetTarget(entity.m_EntityGo, area.parentTransformName);
    entity.GetHitAreaDatas.push_back({owner, parent, area.deltaPos, area.radius, area.name});
  }

  const bool isSolid = !data.colliderAreaData.empty() && HasCharacterCollider(*this);
  for (auto& area : data.colliderAreaData) {
    auto place = ChildNamed(BattleLogicManager::GetTarget(root, area.parentTransformName), area.name);
    place->layer = area.IsDefaultCol ? TagManager::DefaultrLayer : TagManager::MonsterLayer;
    (isSolid ? AddCharacterCollider : AddPlainCollider)(place, area);
    // The object that holds the collider is turned, so the offset in area.deltaPos swings round
    // with it.
    if (area.areaType == AreaType::Cube) place->SetLocalEulerAngles(area.angle);
    entity.ColliderAreaDatas.push_back(place);
    place->SetActive(false);
  }
}

void UnitBaseInfo::CreateIk(Handle<EntityBase> entity, const std::string& actionPathName) {
  auto model = entity->ModelRoot();
  if (!model) return;
  const bool isChest = static_cast<bool>(entity.As<EntityChestObj>());
  if (!isChest && !roleResource) return;
  const std::string& name = isChest ? actionPathName : roleResource->ik_xml();
  // The component must be on the model before the lookup below, or a model without one would have
  // nothing to load the file into.
  if (!isChest && !name.empty()) HitReaction::AddTo(model);
  const std::string file = "/data/xml/IKDatas/" + name + ".xml";
  if (auto reaction = model->Get<HitReaction>()) reaction->LoadXML(file);
  if (auto reactions = model->Get<HitReactionManager>()) reactions->LoadXML(file);
}

void UnitBaseInfo::CreateMonsterCamera(Handle<EntityBase> entity) {
  auto monster = dynamic_cast<const UnitMonsterInfo*>(this);
  if (!monster) return;
  const std::string& camera = monster->monsterProperty->lockcamera_name();
  if (!camera.empty()) XoqComplexLevelConfig::Instance()->LoadEnemyCameraXmlInPlayer(camera, entity);
}

// --- skills ---

static void LogNoSkill(int32 sid, const char* between, int32 level) {
  Logger::Error(kFighting, "There is no skill " + std::to_string(sid) + between + std::to_string(level));
}

// The level is stored before the lookup because EndSkill finds its row by it. If there is no row,
// that level stays, while toughness, type, block and steel are untouched.
SkillStart UnitBaseInfo::StartSkill(int32 sid) {
  currentSkillLevel = GetCurSkillLevel(sid);
  // WithWeapon runs before the check for an absent skill, so an override has to accept one.
  auto skill = WithWeapon(DataManager::Instance()->GetSkillUpgrade(sid, currentSkillLevel));
  if (!skill) {
    LogNoSkill(sid, " skillLevel is ", currentSkillLevel);
    return {};
  }
  ToughLogic()->SetSkillToughness(static_cast<float>(skill->toughness_skill()));
  currentSkillType = static_cast<UnitSkillType>(skill->skill_type());
  if (currentSkillType == UnitSkillType::Hurt || currentSkillType == UnitSkillType::BSSkill)
    grabType = UnitGrabType::GrabBreak;
  // These are added to the sums, so each start needs its own end: two starts with a block_add of
  // 10 leave 20.
  blockAdd += skill->block_add();
  steelAdd += skill->steel_add();
  if (actionData_) actionData_->currentLevel = skill->level();
  // AddSkillBuff picks the imprint slot from currentSkillType, so the type must be set by now.
  AddSkillBuff(*skill);
  return {skill, true};
}

void UnitBaseInfo::EndSkill(int32 sid) {
  // The row is found by the level that StartSkill stored, which is why the level goes back to 1
  // only further down.
  auto skill = DataManager::Instance()->GetSkillUpgrade(sid, currentSkillLevel);
  if (!skill) {
    LogNoSkill(sid, "level ", currentSkillLevel);
    return;
  }
  ToughLogic()->SetSkillToughness(0);
  currentSkillType = UnitSkillType::Common;
  blockAdd -= skill->block_add();
  steelAdd -= skill->steel_add();
  currentSkillLevel = 1;
  FinishSkillBuff(-2);
  FinishSkillBuff(-3);
}

// Zeroing works however many skills were started. An EndSkill for one of them must not follow, as
// it would subtract from the cleared sums: 0 - 10 = -10.
void UnitBaseInfo::ResetSkill() {
  currentSkillLevel = 1;
  currentSkillType = UnitSkillType::Common;
  blockAdd = 0;
  steelAdd = 0;
  if (actionData_) actionData_->currentLevel = 0;
  FinishSkillBuff(-2);
}

void UnitBaseInfo::AddSkillBuff(const Data::SkillUpgrade& skill) {
  for (auto& buff : Split(skill.buff_add(), '|')) ParseBuffString(buff, {}, {});
  auto* role = dynamic_cast<UnitRoleInfo*>(this);
  if (!role) return;
  auto slotOf = [](UnitSkillType type) {
    switch (type) {
      case UnitSkillType::Grab: return UnitSkillSlotType::Grab_slot;
      case UnitSkillType::Hurt: return UnitSkillSlotType::Hurt_slot;
      default: return UnitSkillSlotType::Counteraatack_slot;
    }
  };
  role->AddImprintBuff(slotOf(currentSkillType), 2, {}, {});
}

// An owner that is neither player nor monster has nothing to finish. For those two, m_ActorCtrl
// and its buffController must exist before a skill ends or is reset.
void UnitBaseInfo::FinishSkillBuff(int32 buffType) {
  if (auto hero = owner.As<EntityPlayerBase>())
    hero->m_ActorCtrl->buffController->FinishBuff(buffType);
  else if (auto monster = owner.As<EnitiyMonsterBase>())
    monster->m_ActorCtrl->buffController->FinishBuff(buffType);
}
