/*
 * Switches bosses and monsters between the looks of five elements. A setter stores the new element
 * in current_ and calls Refresh, which destroys the old effects, changes the materials at once and
 * requests new effects. Their callbacks compare the element they were requested for with current_,
 * so an effect that arrives after a change to another element is not put on. Those that are put on
 * gather in effects_, where the next Refresh finds them.
 */
#include "fx/FourAttribute.h"

#include "content/ResourceManager.h"
#include "core/common/SceneSearch.h"
#include "engine/render/ParticleSystem.h"
#include "fx/materials/MaterialChangeCtrl.h"

static constexpr const char* kElements[] = {"Ice", "Fire", "Bio", "Tho", "None"};

static int32 Parse(const std::string& name) {
  const int32* value = NamesOf(CommonAttribute()).Find(name);
  if (!value) Give("no element: " + name);
  return *value;
}

// Says whether anything is to be done.
static bool Take(int32 value, CommonAttribute& current) {
  // -1 leaves current as it is, 0 to 4 are stored, and other numbers go to Give.
  if (value == -1) return false;
  if (value < 0 || value > static_cast<int32>(CommonAttribute::None)) Give("no element: " + std::to_string(value));
  current = static_cast<CommonAttribute>(value);
  return true;
}

static void Remove(std::vector<Handle<SceneObject>>& effects) {
  // The list is emptied before the first effect is destroyed, so it holds no dead handles
  // afterwards.
  for (auto& effect : std::exchange(effects, {}))
    if (effect) Destroy(effect);
}

// --- bosses ---

void FourAttribute::Fields(FieldList& f) {
  f("_BossName", _BossName, Optional);
  for (size_t i = 0; i < looks.size(); i++) {
    // Built once and kept until the program ends, so the c_str pointers stay valid after this
    // call. Index 3, for example, gives "_ThoEffectPos" and "_ThoReplacePos".
    static const auto names = [] {
      std::array<std::pair<std::string, std::string>, 5> all;
      for (size_t n = 0; n < all.size(); n++)
        all[n] = {std::string("_") + kElements[n] + "EffectPos", std::string("_") + kElements[n] + "ReplacePos"};
      return all;
    }();
    f(names[i].first.c_str(), looks[i].effects, Optional)(names[i].second.c_str(), looks[i].parts, Optional);
  }
}

void FourAttribute::SetAttribute(const std::string& name) { SetAttribute(Parse(name)); }
void FourAttribute::SetAttribute(int32 value) {
  // The comparison has to come before Take, which overwrites current_. Init runs once Refresh has
  // put the new materials on.
  if (value == static_cast<int32>(current_) || !Take(value, current_)) return;
  Refresh();
  if (auto materials = Get<MaterialChangeCtrl>()) materials->Init();
}
void FourAttribute::ForceSetAttribute(int32 value) {
  if (Take(value, current_)) Refresh();
}

// shown_ is the look whose materials are still on, while current_ is already the new one. The old
// originals go back first, because the loop below may save what a part wears as its original.
// Without that, a part that belongs to both Ice and Fire could keep the Ice material as its
// original for Fire.
void FourAttribute::Refresh() {
  Remove(effects_);
  for (auto& part : looks[static_cast<size_t>(shown_)].parts)
    if (part.partRender && !part.originMaterial.empty()) part.partRender->sharedMaterials = part.originMaterial;

  auto& look = looks[static_cast<size_t>(current_)];
  for (auto& effect : look.effects) {
    auto node = CommonUtil::FindTransform(object, effect.parentTransformName, true);
    auto loaded = [this, node, element = current_](Shared<ResLoadParams>, Handle<Object> asset) {
      auto pattern = asset.As<SceneObject>();
      if (pattern && element == current_) effects_.push_back(pattern->Copy(node));
    };
    ResourceManager::Instance()->LoadResource(
        "arts/Effect/3D_Prefeb/boss/" + _BossName + "/" + effect.EffectName + ".prefab", ResLoadDelegate(this, loaded));
  }
  for (auto& part : look.parts) {
    if (!part.partRender) continue;
    auto& worn = part.partRender->sharedMaterials;
    // A differing count means that the originals are not saved yet: with two materials worn and
    // none saved, both are stored. Replacements go on only if there is one for each material worn;
    // otherwise the part keeps its originals.
    if (part.originMaterial.size() != worn.size()) part.originMaterial = worn;
    if (part.partMaterial.size() == worn.size()) worn = part.partMaterial;
  }
  shown_ = current_;
}

// --- monsters ---

void FourAttributeMonster::Fields(FieldList& f) {
  f("replaceMaterial", replaceMaterial, Optional)("_IceReplacePos", looks[0], Optional);
  f("_FireReplacePos", looks[1], Optional)("_BioReplacePos", looks[2], Optional)("_ThoReplacePos", looks[3], Optional);
  f("_NoneReplacePos", looks[4], Optional)("_WeaponEffPos", _WeaponEffPos, Optional);
}

void FourAttributeMonster::SetAttribute(const std::string& name) { SetAttribute(Parse(name)); }
void FourAttributeMonster::SetAttribute(int32 value) {
  if (value == static_cast<int32>(current_) || !Take(value, current_)) return;
  Refresh();
  if (auto materials = Get<MaterialChangeCtrl>()) materials->Init();
}
void FourAttributeMonster::ForceSetAttribute(int32 value) {
  if (Take(value, current_)) Refresh();
}

// Brightens in powers of two: 0 steps leave the color as it is, 1 step multiplies it by about
// 3.73, so 0.5 becomes about 1.87. Alpha is set to 1 whatever it was.
static Color Shine(Color color, float steps) {
  const float strength = std::exp2(steps * 1.9f);
  return {color.r * strength, color.g * strength, color.b * strength, 1};
}

void FourAttributeMonster::Tint(Renderer& renderer, const ReplacePosForMonster& look) const {
  if (replaceMaterial) {
    renderer.sharedMaterials = look.partMaterial;
    return;
  }
  for (auto& material : renderer.OwnMaterials()) {
    if (!material) continue;
    material->SetColor("_SideLightColor", Shine(look.sideLightColor, look.sideLightIntensity));
    material->SetColor("_baseColor", Shine(look.baseAddColor, look.baseAddIntensity));
    material->SetColor("_NoiselColor", Shine(look.noiseColor, look.noiseIntensity));
  }
}

// The entries of all looks go by the same index, with the list for None as the measure. An empty
// look gets default entries. A look with 2 entries for 3 parts has the first two treated, then the
// error ends the method before the weapons get effects.
void FourAttributeMonster::Refresh() {
  Remove(effects_);
  const auto& parts = looks.back();  // without an element: which parts there are
  auto& look = looks[static_cast<size_t>(current_)];
  if (look.empty()) look.resize(parts.size());
  for (size_t i = 0; i < parts.size(); i++) {
    if (i >= look.size()) return Console::Error("This element lacks parts of the monster " + object->name);
    // A look's own renderer counts only when whole materials are replaced; tints go to the
    // renderer listed for None.
    auto renderer = replaceMaterial && look[i].partRender ? look[i].partRender : parts[i].partRender;
    if (renderer) Tint(*renderer, look[i]);
  }
  for (auto& weapon : _WeaponEffPos)
    if (weapon.weaponEffMesh) LoadWeaponEffect(weapon);
}

// Multiplies the x scales up to the root: 0.5 below 2 below 1 gives 1. The other axes are ignored,
// so it holds for even scaling.
static float ScaleOf(Handle<SceneObject> node) {
  float scale = 1;
  for (; node; node = node->Parent()) scale *= node->localScale.x;
  return scale;
}

void FourAttributeMonster::LoadWeaponEffect(WeaponEffPos& weapon) {
  constexpr const char* kEffects[] = {"ice", "fire", "bio", "thro"};
  // None has no name in kEffects, so it must leave before the index is used. Refresh has removed
  // the old sparks by then.
  if (current_ == CommonAttribute::None) return;
  auto skin = weapon.weaponEffMesh.As<SkinnedMeshRenderer>();
  weapon.weaponParent = skin && skin->rootBone ? skin->rootBone : weapon.weaponEffMesh->object;
  auto loaded = [this, element = current_, renderer = weapon.weaponEffMesh, parent = weapon.weaponParent](
                    Shared<ResLoadParams>, Handle<Object> asset) {
    auto pattern = asset.As<SceneObject>();
    if (!pattern || !parent || !renderer || element != current_) return;
    auto effect = pattern->Copy(parent);
    effect->ResetLocalPose();
    effects_.push_back(effect);
    for (auto* child : effect->Children()) {
      child->localPosition = Vector3::zero;
      child->localRotation = Quaternion::identity;
      auto particles = child->Get<ParticleSystem>();
      if (!particles) continue;
      constexpr int32 kMesh = 6;
      particles->shape.shapeType = kMesh;
      if (auto skinned = renderer.As<SkinnedMeshRenderer>()) {
        particles->shape.mesh = skinned->sharedMesh;
      } else if (auto filter = renderer->Get<MeshFilter>()) {
        particles->shape.mesh = filter->mesh;
        // Only the unskinned mesh is enlarged by the scale that its parent has in the scene.
        particles->shape.scale *= ScaleOf(parent);
      }
    }
  };
  ResourceManager::Instance()->LoadResource(std::string("arts/effect/3d_prefeb/$common/FourAttribute_") +
                                                kEffects[static_cast<size_t>(current_)] + "_eff.prefab",
                                            ResLoadDelegate(this, loaded));
}
