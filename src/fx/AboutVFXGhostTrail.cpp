/*
 * Leaves fading after-images behind a moving figure. GetskinnedMesh reads the settings and
 * switches the trail on once its material is loaded; from then on Update calls Snap at intervals
 * until the count is reached, and Draw in each frame while images are left. Snap keeps the baked
 * forms by animation and number, so a later trail can use them again. Baked meshes and copied
 * materials are noted in made_ and live until ResetList destroys them.
 */
#include "fx/AboutVFXGhostTrail.h"

#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/common/SceneSearch.h"
#include "engine/render/Graphics.h"
#include "engine/render/Mesh.h"
#include "engine/render/Solid.h"
#include "engine/scene/Time.h"
#include "fx/AnimCtrl.h"
#include "lang/Text.h"
#include "player/ActorCtrl.h"

static constexpr const char* kReduced = "_REDUCED";  // simple meshes, made for this

void AboutVFXGhostTrail::GetskinnedMesh(const std::string& material, const std::string& param) {
  const auto entries = Split(param, ',');
  if (entries.size() <= 3) return;
  const auto count = ParseNumber<int32>(entries[0]);
  const auto life = ParseNumber<float>(entries[2]), frames = ParseNumber<float>(entries[3]);
  if (!count || !life || !frames) Give("no after-images like that: " + param);
  auto begin = [this, count = *count, life = *life, frames = *frames] {
    maxCount_ = count;
    lifeTime_ = life;
    // Starting with a full interval makes the first image appear in the next Update instead of one
    // gap later.
    interval_ = sinceLast_ = frames / 30;
    isOn_ = true;
  };
  BattleLogicManager::Instance()->LoadGhostMaterial(material, Action<>(this, begin));
}

// Stops new images only; those in shown_ fade to their end. As the count starts again at 0, the
// next trail finds the same names in baked_.
void AboutVFXGhostTrail::ResetskinnedMesh() {
  count_ = 0;
  isOn_ = false;
}

// The lists that refer to the meshes and materials are emptied before these are destroyed, so that
// Draw can't meet a dead one.
void AboutVFXGhostTrail::ResetList() {
  shown_.clear();
  baked_.clear();
  for (auto& thing : std::exchange(made_, {}))
    if (thing) DestroyNow(thing);
}

void AboutVFXGhostTrail::Update() {
  if (isOn_) {
    if (sinceLast_ >= interval_) Snap();
    sinceLast_ += Time::deltaTime;
    if (count_ >= maxCount_) ResetskinnedMesh();
  }
  // Outside the check of isOn_, because the last images outlive the trail.
  if (!shown_.empty()) Draw();
}

void AboutVFXGhostTrail::Snap() {
  Handle<AnimCtrl> animation;
  if (auto hero = Get<ActorCtrl>()) {
    entity_ = hero->m_OwnerEnity;
    animation = hero->m_AnimCtrl;
  } else if (auto monster = Get<ActorMonsterCtrl>()) {
    entity_ = monster->m_OwnerEnity;
    animation = monster->m_AnimCtrl;
  }
  // Leaves before the count and the clock are touched, so the next frame tries again and no image
  // is lost.
  if (!entity_ || !BattleLogicManager::Instance()->GhostMaterial) return;
  // The number is part of the key as each image of a trail has its own pose: "run_0", "run_1" and
  // so on.
  const std::string name = animation->NowAnimName() + "_" + std::to_string(count_++);
  sinceLast_ = 0;
  auto& items = baked_[name];
  const auto isGone = [](const Item& item) { return !item.source; };  // with the figure before a change of style
  if (items.empty() || std::ranges::any_of(items, isGone)) items = Bake(name);
  // A copy on purpose: the entry in baked_ stays a pattern, while the copy gets the place and the
  // remaining life of this one image.
  for (Item item : items) {
    item.place = item.source->LocalToWorld();
    item.left = lifeTime_;
    shown_.push_back(item);
  }
}

std::vector<Handle<SceneObject>> AboutVFXGhostTrail::Weapons() const {
  std::vector<Handle<SceneObject>> weapons;
  auto hero = entity_.As<EntityPlayerMain>();
  if (!hero) return weapons;
  auto add = [&](Handle<SceneObject> model, const std::string& name) {
    auto point = model ? CommonUtil::FindTransform(model, name, true) : nullptr;
    // A weapon's path and a hand can lead to the same point, which would otherwise be drawn twice.
    if (point && !Has(weapons, point)) weapons.push_back(point);
  };
  for (auto& path : hero->roleInfo->weaponPaths) add(hero->m_EntityGo, path);
  for (const char* hand : {"weapon_hand_left", "weapon_hand_right"}) add(hero->m_EntityGoTemp, hand);
  return weapons;
}

std::vector<AboutVFXGhostTrail::Item> AboutVFXGhostTrail::Bake(const std::string& name) {
  std::vector<Item> items;
  // Each image needs its own copy, since Draw sets the fading on the material and images of
  // different age would otherwise share one value.
  auto material = BattleLogicManager::Instance()->GhostMaterial->Copy();
  material->name = "after-image " + name;
  made_.push_back(material);
  for (auto& skin : object->GetAllBelow<SkinnedMeshRenderer>()) {
    if (skin->object->name.find(kReduced) == std::string::npos) continue;
    auto mesh = skin->BakeMesh();
    mesh->name = "VFXGhostTrail_" + object->name + "_" + name;
    // Only what is made here goes into made_. The solids and weapon meshes below belong to the
    // figure itself and must not be destroyed with the trail.
    made_.push_back(mesh);
    items.push_back({mesh, material, {}, 0, skin->object});
  }
  for (auto& solid : object->GetAllBelow<Solid>())  // simple enough
    items.push_back({solid, material, {}, 0, solid->object});
  for (auto& weapon : Weapons())  // they don't bend
    for (auto& filter : weapon->GetAllBelow<MeshFilter>()) {
      auto renderer = filter->Get<MeshRenderer>();
      if (renderer && renderer->Enabled() && filter->object->name.find(kReduced) == std::string::npos)
        items.push_back({filter->mesh, material, {}, 0, filter->object});
    }
  return items;
}

void AboutVFXGhostTrail::Draw() {
  // Removing comes first, so the share below is never negative. With a life of 0.5 an image starts
  // at 1 and is at 0.5 when 0.25 seconds are left.
  std::erase_if(shown_, [](auto& item) { return item.left < 0; });
  for (auto& item : shown_) {
    item.material->SetFloat("_FadeInOutAlpha", item.left / lifeTime_);
    item.left -= Time::deltaTime;
    Graphics::DrawMesh(item.form, item.place, item.material);
  }
}
