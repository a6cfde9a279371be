/*
 * Lends a model other materials for a state, takes them off again, and flashes them. Capture
 * records the renderers with their own materials, so an Init must come first. ChangeMaterial
 * decides what is worn, Wear loads the pattern and puts copies on, and Update counts down to
 * ResetMaterial, which brings back the own ones and offers the lasting ones again. curMaterialId_
 * and resetTime_ hold what is worn and for how many ms; -1 means nothing worn, or no end. The
 * flashes are routines that write shader values on whatever is worn.
 */
#include "fx/materials/MaterialChangeCtrl.h"

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "data/data_materialCfg.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_resource_material.pb.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Solid.h"
#include "engine/scene/Time.h"
#include "fx/FourAttribute.h"
#include "fx/materials/MaterialTransfer.h"
#include "net/NetDataMgr.h"

static bool Mentions(const std::string& text, std::string_view part) { return text.find(part) != std::string::npos; }
// Gives an empty name when there is no material or shader, so no mark is found in it.
static std::string ShaderOf(const Renderer& renderer) {
  auto material = renderer.SharedMaterial();
  return material && material->shader ? material->shader->name : "";
}
static bool IsHurt(const std::string& path) { return Mentions(path, "Hurt") || Mentions(path, "hurt"); }

// --- what it wears by itself ---

void MaterialChangeCtrl::Init(int32 roleResId) {
  roleResId_ = roleResId;
  Capture();
  const int32 job = Store()->RoleJob();
  // Other jobs keep the time that is set already.
  if (job == 1003) hurtShineTime_ = 0.2f;
  if (job == 1006) hurtShineTime_ = 0.25f;
}
void MaterialChangeCtrl::Init() { Invoke(On<&MaterialChangeCtrl::Capture>(this), 0.2f); }

// Can run again while something is lent. That is taken off first, or it would be recorded as the
// model's own, and put back at the end without touching its remaining time.
void MaterialChangeCtrl::Capture() {
  auto lent = curMaterialId_ == -1 ? nullptr : DataManager::Instance()->GetMaterial(curMaterialId_);
  if (lent) TakeOff();  // it isn't its own, and goes on with whatever it has turned into
  parts_.clear();
  // The copies are matched to parts_ by index, so they can't be used with a new list. Their
  // materials stay in made_ until OnDestroy.
  copies_.clear();
  auto take = [this](Handle<Renderer> renderer) {
    const std::string shader = ShaderOf(*renderer);
    // Particles and renderers with an effect shader are left out and so never change.
    if (!renderer->Get<ParticleSystem>() && !Mentions(shader, "Eff") && !Mentions(shader, "eff"))
      parts_.push_back({renderer, renderer->sharedMaterials});
  };
  for (auto& renderer : object->GetAllBelow<SkinnedMeshRenderer>()) take(renderer);
  for (auto& renderer : object->GetAllBelow<Solid>()) take(renderer);
  for (auto& renderer : object->GetAllBelow<MeshRenderer>())
    if (!Mentions(renderer->object->name, "Shadow")) take(renderer);
  if (lent) Wear(*lent);
}

void MaterialChangeCtrl::OnDestroy() {
  for (auto& material : made_)
    if (material) DestroyNow(material);
}

// --- changes ---

// On the materials of an element a hit is a flash.
bool MaterialChangeCtrl::WearsElement() const {
  // Judges by the first part alone, for the whole model.
  auto material = parts_.empty() || !parts_[0].renderer ? nullptr : parts_[0].renderer->SharedMaterial();
  if (!material || !Mentions(material->name, "Buff") || !Mentions(ShaderOf(*parts_[0].renderer), "FourAttributeMixed"))
    return false;
  for (const char* element : {"Ice", "Thunder", "Posion", "Fire"})
    if (Mentions(material->name, element)) return true;
  return false;
}

// Puts on the material of a row for endTime ms, or with -1 until ResetMaterial is called. An id of
// 0 or without a row changes nothing. A change may also be refused for its priority, or become a
// mere flash.
void MaterialChangeCtrl::ChangeMaterial(int32 id, int32 endTime) {
  auto data = DataManager::Instance();
  auto row = id ? data->GetMaterial(id) : nullptr;
  if (!row) return;
  // Noted before the priority is looked at, so a lasting one that is refused now gets its turn
  // when the present one goes.
  if (endTime == -1 && !Has(lasting_, id)) lasting_.push_back(id);
  const bool isHurt = IsHurt(row->path());
  const int32 atLeast = isHurt ? ToInt(hurtShineTime_ * 1000) : endTime;
  if (id == curMaterialId_) {
    // Worn already: the time is set anew, not added. A hurt gets at least its shine time, so 0.2 s
    // and an endTime of 50 give 200 ms.
    resetTime_ = std::max(atLeast, endTime);
    skyThunderId_ = 0;
    return;
  }
  auto worn = curMaterialId_ == -1 ? nullptr : data->GetMaterial(curMaterialId_);
  // Equal priority replaces what is worn; a hurt is let through whatever its priority.
  if (worn && !isHurt && row->priority() < worn->priority()) return;

  if (Mentions(row->path(), "SkyThunder")) {  // as the latest thunder
    // Never shortens what is left: with 2000 ms to go, a new 500 leaves 2000.
    endTime = std::max(endTime, resetTime_);
    // Remembers for whom the thunder material stands in, so ResetMaterial can end it by this id.
    // If thunder is worn already in its own right, nothing is noted and the end of this one leaves
    // it on.
    if (curMaterialId_ != thunderMatId_) skyThunderId_ = id;
    row = data->GetMaterial(thunderMatId_);
    if (!row) return;
  } else if (Mentions(row->path(), "Thunder")) {
    thunderMatId_ = id;
    skyThunderId_ = 0;
  }
  if (isHurt) {
    if (WearsElement()) {
      // Nothing is swapped here, so curMaterialId_ and its time go on. The shine only ever gets
      // longer, and later flashes keep it: 0.2 s and an endTime of 500 make 0.5 s.
      hurtShineTime_ = std::max(hurtShineTime_, static_cast<float>(endTime) / 1000);
      return Restart(hurtFlash_, HurtFlash());
    }
    endTime = std::max(atLeast, endTime);
  }
  // Has to be set before Wear, whose load drops a result that isn't for the current id. For a sky
  // thunder this is the id of the thunder row.
  curMaterialId_ = row->id();
  resetTime_ = endTime;
  Wear(*row);
}

// Uses the copies made earlier for this id, or loads the pattern and makes them once it arrives.
void MaterialChangeCtrl::Wear(const Data::MaterialCfg& row) {
  const int32 id = row.id();
  const bool isThunder = Mentions(row.path(), "Thunder"), isHurt = IsHurt(row.path());
  auto wear = [this, isThunder](const std::vector<Materials>& copies) {
    // Comes first, because the two setters below write to the materials worn at that moment. They
    // clear what an interrupted flash may have left.
    PutOn(copies);
    if (isThunder) SetThunder(0.2f);
    SetHurtLight(Color::black, 0, 0);
  };
  if (const auto found = copies_.find(id); found != copies_.end()) return wear(found->second);
  auto loaded = [this, id, isHurt, wear](Shared<ResLoadParams>, Handle<Object> asset) {
    auto pattern = asset.As<Material>();
    // By the time the pattern arrives something else may be worn, or nothing; then it is dropped.
    if (!pattern || id != curMaterialId_) return;
    auto& copies = copies_[id];
    copies.clear();
    for (auto& [renderer, own] : parts_) {
      // A lost renderer still gets an empty list, which keeps the indices equal to those of
      // parts_.
      copies.push_back(renderer ? DressedCopies(*object, *renderer, own, *pattern, isHurt) : Materials());
      // Only materials that differ from the own ones go to made_, as OnDestroy destroys all that
      // is in there.
      for (size_t i = 0; i < copies.back().size(); i++)
        if (copies.back()[i] != own[i]) made_.push_back(copies.back()[i]);
    }
    wear(copies);
  };
  // Hurt rows share one pattern; their own path only marks them as hurt.
  const std::string path = isHurt && !parts_.empty() ? "arts/Prefab_Preload/$material/NoneAttributeHurt" : row.path();
  ResourceManager::Instance()->LoadResourceFromPreload(path, ResLoadDelegate(this, loaded), nullptr,
                                                       AssetKind::Material);
}

// Needs one list per part, in the order of parts_.
void MaterialChangeCtrl::PutOn(const std::vector<Materials>& materials) {
  for (size_t i = 0; i < parts_.size(); i++)
    if (parts_[i].renderer) parts_[i].renderer->sharedMaterials = materials[i];
}

// Gives back the own materials, then has a monster's colour and element set again on top of them.
// Without an ActorMonsterCtrl it ends after the first step.
void MaterialChangeCtrl::TakeOff() {
  for (auto& [renderer, own] : parts_)
    if (renderer) renderer->sharedMaterials = own;
  auto actor = Get<ActorMonsterCtrl>();
  if (!actor) return;
  auto monster = actor->m_OwnerEnity.As<EntityMonsterNormal>();
  if (monster && monster->isRoleMonster) monster->ChangeColor(monster->monsterInfo->monsterProperty->id());
  const int32 element = actor->m_OwnerEnity->monsterInfo->fourattribute;
  if (auto look = Get<FourAttribute>()) look->ForceSetAttribute(element);
  if (auto look = Get<FourAttributeMonster>()) look->ForceSetAttribute(element);
}

void MaterialChangeCtrl::ResetMaterial(int32 id) {
  // Done even if the id isn't worn, so that it won't come back later.
  std::erase(lasting_, id);
  // Ends the thunder that is worn in place of this sky thunder, although the two ids differ.
  const bool isSkyThunder = id != 0 && id == skyThunderId_ && curMaterialId_ == thunderMatId_;
  if ((id != curMaterialId_ && !isSkyThunder) || id == -1) return;
  // Cleared before the loop below, or ChangeMaterial would still weigh the lasting ones against
  // the material just taken off.
  curMaterialId_ = resetTime_ = -1;
  skyThunderId_ = 0;
  TakeOff();
  // ChangeMaterial sorts them out by priority: of 1, 3 and 2 in this order, 3 stays on. The loop
  // walks a copy, since ChangeMaterial works on lasting_ too.
  for (int32 lasting : std::vector(lasting_)) ChangeMaterial(lasting, -1);
}

void MaterialChangeCtrl::Update() {
  if (resetTime_ == -1 || curMaterialId_ == -1) return;
  // Stops at 0 because -1 stands for no end: 10 ms left and a frame of 16 would give -6, which the
  // test below would miss.
  resetTime_ = std::max(resetTime_ - ToInt(Time::deltaTime * 1000), 0);
  if (resetTime_ == 0) ResetMaterial(curMaterialId_);
}

// Gives 0 for a role without a row and for types other than these two; callers take that as no
// material.
int32 MaterialChangeCtrl::MaterialOf(MaterialChangeType type) const {
  auto row = DataManager::Instance()->GetRoleResourceMatl(roleResId_);
  if (!row) return 0;
  return type == MaterialChangeType::Attack ? row->material_id_attack()
         : type == MaterialChangeType::Weak ? row->material_id_weak()
                                            : 0;
}
void MaterialChangeCtrl::ChangeMaterialByType(MaterialChangeType type) {
  if (const int32 id = MaterialOf(type))
    ChangeMaterial(id, -1);
  else
    Console::Error("Role " + std::to_string(roleResId_) + " has no material of the type " +
                   NamesOf(type).NameOf(static_cast<int32>(type)));
}
void MaterialChangeCtrl::ResetMaterialByType(MaterialChangeType type) {
  if (const int32 id = MaterialOf(type)) ResetMaterial(id);
}

// --- flashes ---

template <class Set>
void MaterialChangeCtrl::EachWith(std::string_view shader, Set set) {
  // Reaches what is worn now, so a flash goes on with the new materials if they change halfway,
  // provided their shader matches.
  for (auto& part : parts_)
    if (part.renderer && Mentions(ShaderOf(*part.renderer), shader))
      for (auto& material : part.renderer->OwnMaterials())
        if (material) set(*material);
}

// Black with two zeros puts the light out.
void MaterialChangeCtrl::SetHurtLight(Color color, float power, float scale) {
  EachWith("FourAttributeMixed VF add", [&](Material& material) {
    if (material.HasProperty("_HurtFresnelColor")) material.SetColor("_HurtFresnelColor", color);
    if (material.HasProperty("_HurtFresnelPower")) material.SetFloat("_HurtFresnelPower", power);
    if (material.HasProperty("_HurtFresnelScale")) material.SetFloat("_HurtFresnelScale", scale);
  });
}
void MaterialChangeCtrl::SetThunder(float scale) {
  constexpr const char* kScale = "_Thunder_fresnel_scale";
  EachWith("Thunder", [&](Material& material) {
    if (material.HasProperty(kScale)) material.SetFloat(kScale, scale);
  });
}

void MaterialChangeCtrl::Restart(Handle<RoutineRun>& run, Routine routine) {
  // Two runs at once would write the same shader value in turn, so the old one is stopped first.
  if (run) StopRoutine(run);
  run = StartRoutine(std::move(routine));
}

Routine MaterialChangeCtrl::HurtFlash() {
  SetHurtLight({1.88f, 0.765f, 0.31f, 1}, 9, 1);
  // The time is read when the flash starts, which is why ChangeMaterial raises it before Restart.
  AWAIT(Seconds(hurtShineTime_));
  SetHurtLight(Color::black, 0, 0);
}

void MaterialChangeCtrl::FlashLighting() { Restart(thunderFlash_, ThunderFlash()); }
Routine MaterialChangeCtrl::ThunderFlash() {
  // From 0.2 to 10 takes about 0.08 s, and as long back. It uses unscaled time, so slow motion
  // doesn't stretch it.
  constexpr float kLeast = 0.2f, kMost = 10, kSpeed = 120;  // a second
  float scale = kLeast;
  for (; scale < kMost; scale += kSpeed * Time::unscaledDeltaTime) {
    SetThunder(scale);
    AWAIT(NextFrame());
  }
  for (; scale > kLeast; scale -= kSpeed * Time::unscaledDeltaTime) {
    SetThunder(scale);
    AWAIT(NextFrame());
  }
  // The steps rarely meet the lowest value: at 60 frames a second each is 2 wide. This sets it
  // exactly.
  SetThunder(kLeast);
}

void MaterialChangeCtrl::IceProgress() { Restart(freeze_, Freeze()); }
Routine MaterialChangeCtrl::Freeze() {
  // The shader value runs at four times the clock: 2 after 0.5 s, and just under 6 at the end,
  // where it stays.
  for (float time = 0; time < 1.5f; time += Time::unscaledDeltaTime) {
    EachWith("Ice Tess", [&](Material& material) {
      if (material.HasProperty("_StartFreeze")) material.SetFloat("_StartFreeze", time * 4);
    });
    AWAIT(NextFrame());
  }
}

// Writes to the property block of each slot and not to the material, so other renderers with the
// same material aren't affected. It looks at what is worn now and skips slots without the
// property.
void MaterialChangeCtrl::SetMask(int32 value) {
  for (auto& [renderer, own] : parts_)
    for (size_t i = 0; renderer && i < renderer->sharedMaterials.size(); i++)
      if (auto& material = renderer->sharedMaterials[i]; material && material->HasProperty("_MaskToggle"))
        renderer->PropertyBlock(static_cast<int32>(i)).SetInt("_MaskToggle", value);
}
