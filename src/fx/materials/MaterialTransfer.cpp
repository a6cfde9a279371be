/*
 * Makes one copy of the pattern for each worn material and fills it from that material. The table
 * in Transfers says which property feeds which; Dress walks through it, and FitMonster and FitHero
 * then correct single values by who wears the copy, so they have to run after Dress. The result
 * has as many entries as the worn list and keeps its order. An entry is a new copy or, for some
 * heroes, the worn material itself.
 */
#include "fx/materials/MaterialTransfer.h"

#include "battle/entity/EnitiyMonsterBase.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "data/data_monster_property.pb.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"

namespace {

// Texture passes on even an empty texture, while TextureIfAny mostly leaves the copy's own in
// place then. LinearColor converts from gamma space, Color takes the values as they are.
enum class Kind { Texture, TextureIfAny, Number, LinearColor, Color };

// A copy's property, and where it comes from: the first of these that the worn material has.
struct Transfer {
  const char* to;
  Kind kind;
  // Order decides: a worn material with both _Smooth and _Glossiness gives the copy its _Smooth.
  std::vector<const char*> from;
  // False keeps the pattern's own value when the copy is made for a hit.
  bool forHurt = true;
};

const std::vector<Transfer>& Transfers() {
  static const std::vector<Transfer> transfers = {
      {"_AlbedoMap", Kind::TextureIfAny, {"_MainTex", "_Albedo", "_AlbedoMap", "_StockingTex"}},
      {"_NormalMap", Kind::Texture, {"_NormalMap", "_BumpMap", "_Normal"}},
      {"_MaskMap", Kind::Texture, {"_MaskMap", "_MetallicGlossMap", "_Mask"}},
      {"_SideLightColor", Kind::LinearColor, {"_SideLightColor"}, false},
      {"_SideLightScale", Kind::Number, {"_SideLightScale"}, false},
      {"_SideLightPower", Kind::Number, {"_SideLightPower"}, false},
      {"_Smooth", Kind::Number, {"_Smooth", "_Glossiness", "_Smoothness"}},
      {"_Metallic", Kind::Number, {"_Metallic"}},
      {"_AdditionMask", Kind::Texture, {"_AdditionMask", "_MainTex", "_Albedo", "_AlbedoMap"}},
      {"_Metallic_addtion", Kind::Number, {"_Metallic_addtion"}},
      {"_Glossiness_addtion", Kind::Number, {"_Glossiness_addtion"}},
      {"_Addtion_Normal", Kind::Texture, {"_Addtion_Normal"}},
      {"_MaskValue", Kind::Number, {"_MaskValue"}},
      {"_baseColor", Kind::Color, {"_baseColor"}},
      {"_StartDitheringFade", Kind::Number, {"_StartDitheringFade"}},
      {"_EndDitheringFade", Kind::Number, {"_EndDitheringFade"}},
      {"_DitherClip", Kind::Number, {"_DitherClip"}},
  };
  return transfers;
}

bool HasShader(const Material& material, std::string_view part) {
  return material.shader && material.shader->name.find(part) != std::string::npos;
}

// The sRGB curve, for one channel: 0.5 becomes about 0.214. Alpha isn't a light value, so Copy
// leaves it out of this.
float ToLinear(float gamma) { return gamma <= 0.04045f ? gamma / 12.92f : std::pow((gamma + 0.055f) / 1.055f, 2.4f); }

void Copy(Material& to, const Material& from, const Transfer& transfer, const char* source) {
  switch (transfer.kind) {
    case Kind::Texture: to.SetTexture(transfer.to, from.GetTexture(source)); break;
    case Kind::TextureIfAny:
      // Only the _MainTex of a hair shader may empty the copy's map; from other sources a missing
      // texture changes nothing.
      if (auto texture = from.GetTexture(source);
          texture || (source == std::string_view("_MainTex") && HasShader(from, "KajiyaKayHair")))
        to.SetTexture(transfer.to, texture);
      break;
    case Kind::Number: to.SetFloat(transfer.to, from.GetFloat(source)); break;
    case Kind::Color: to.SetColor(transfer.to, from.GetColor(source)); break;
    case Kind::LinearColor: {
      const Color color = from.GetColor(source);
      to.SetColor(transfer.to, {ToLinear(color.r), ToLinear(color.g), ToLinear(color.b), color.a});
      break;
    }
  }
}

void Dress(Material& copy, const Material& worn, bool isHurt) {
  for (auto& transfer : Transfers()) {
    if (!copy.HasProperty(transfer.to) || (isHurt && !transfer.forHurt)) continue;
    // A pattern without _EndDitheringFade keeps its own _DitherClip.
    if (transfer.to == std::string_view("_DitherClip") && !copy.HasProperty("_EndDitheringFade")) continue;
    for (const char* source : transfer.from)
      if (worn.HasProperty(source)) {
        Copy(copy, worn, transfer, source);
        // The first property that exists ends the search, even if its texture is empty; later
        // names aren't tried then.
        break;
      }
  }
  constexpr const char* kScale = "_SideLightScale";
  // A cap that has to follow the loop, which writes the uncapped value: 0.01 becomes 0.003, while
  // 0.002 stays.
  if (!isHurt && copy.HasProperty(kScale) && worn.HasProperty(kScale) &&
      (HasShader(worn, "BlueRedSoul") || HasShader(worn, "Character")))
    copy.SetFloat(kScale, std::min(0.003f, copy.GetFloat(kScale)));
}

void SetIf(Material& copy, const char* property, Color color) {
  if (copy.HasProperty(property)) copy.SetColor(property, color);
}

void FitMonster(Material& copy, const Data::MonsterProperty& monster) {
  // Stands before the check for _VertexOffset, so that it also reaches patterns without that
  // property.
  if (monster.name() == "boss08") SetIf(copy, "_IceColor", Color::black);
  if (!copy.HasProperty("_VertexOffset")) return;
  // A height of 20 gives 1.0, one of 60 gives 2.0.
  copy.SetFloat("_VertexOffset", static_cast<float>(monster.height()) / 40 + 0.5f);
  copy.SetFloat("_StartFreeze", 0);
}

// Says whether the hero keeps what it wears.
bool FitHero(Material& copy, const Material& worn, bool isSkin, bool isHurt) {
  if (isHurt) {
    SetIf(copy, "_HurtFresnelColor", {2.4f, 0.14f, 0, 1});
    if (copy.HasProperty("_HurtFresnelPower")) copy.SetFloat("_HurtFresnelPower", 4);
  }
  const int32 job = Store()->OnlyJobId();
  if (job == 1005 || (isSkin && (job == 1003 || job == 1004))) {
    // True makes the caller throw the copy away and keep the worn material in this place.
    if (HasShader(worn, "E3D-ActorPBR-Mask-Star-Flow")) return true;
    if (HasShader(worn, "Standard Stocks Cutoff_white") && copy.HasProperty("_AlbedoMap"))
      copy.SetTexture("_AlbedoMap", nullptr);
  }
  if (job == 1008 && isHurt && worn.name.find("Role04_Irene_Gunner_01") != std::string::npos) {
    // Overrides what Dress has just taken over: smoothness on skinned parts, metallic on the
    // others.
    if (isSkin && copy.HasProperty("_Smooth")) copy.SetFloat("_Smooth", 0.7f);
    if (!isSkin && copy.HasProperty("_Metallic") && worn.HasProperty("_Metallic")) copy.SetFloat("_Metallic", 0.5f);
  }
  return false;
}

}  // namespace

std::vector<Handle<Material>> DressedCopies(const SceneObject& character, const Renderer& renderer,
                                            const std::vector<Handle<Material>>& worn, const Material& pattern,
                                            bool isHurt) {
  const bool isSkin = dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
  auto monster = character.Get<ActorMonsterCtrl>();
  std::vector<Handle<Material>> copies;
  for (auto& base : worn) {
    auto copy = pattern.Copy();
    bool isKept = false;
    // An empty place still gets a plain copy of the pattern, so that the places after it don't
    // shift.
    if (base) Dress(*copy, *base, isHurt);
    if (monster) FitMonster(*copy, *monster->m_OwnerEnity->monsterInfo->monsterProperty);
    if (base && character.Get<ActorCtrl>()) isKept = FitHero(*copy, *base, isSkin, isHurt);
    // It doesn't go into the result, so nobody could destroy it later.
    if (isKept) DestroyNow(copy);
    copies.push_back(isKept ? base : copy);
  }
  return copies;
}
