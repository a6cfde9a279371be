/*
 * Loads the models of fashion pieces, hangs them on named places of a model, switches the model's
 * own head and weapons on and off, and changes its look between two states. InitFashionList counts
 * the parts and LoadPart fetches each; the last arrival places them all together and then calls
 * whoever waits in WhenDressed. The static loaders instead hand loose pieces to a callback, and
 * SetPartPos hangs such a piece on a model. Both ways rest on LoadModels and NewPiece, and the
 * tables of places decide where an object goes.
 */
#include "features/skills/fashion/FashionControl.h"

#include <algorithm>

#include "com/com_item.pb.h"
#include "com/com_skill.pb.h"
#include "content/ResourceManager.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_role_SPState_info.pb.h"
#include "data/rows/Fashions.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "features/skills/fashion/FashionTryOnInfo.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/avatar/OutfitParts.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

using namespace Proto::Com;

namespace {

constexpr int32 kCaster = 1007;  // holds both weapons in one hand
constexpr int32 kFromSlot = 2;   // way of wearing: an object at a place of the model

// Places on a model: for a single object, then for the first and the second of two.
const std::vector<std::string>& PlacesOf(int32 fashionType) {
  // An index past the end means that there is no such place, and so does an empty name: a single
  // object at the waist has none, while a single epaulet goes to the right. Head wear has two sets
  // of three, the second for use with a helmet.
  static const Map<int32, std::vector<std::string>> places = {
      {FT_Helmet, {"slots_helmet"}},
      {FT_Hair, {"slots_hair"}},
      {FT_HeadWear,
       {"slots_headwear_C", "slots_headwear_R", "slots_headwear_L", "slots_helmet_headwear_C",
        "slots_helmet_headwear_R", "slots_helmet_headwear_L"}},
      {FT_Back, {"slots_back_C", "slots_back_R", "slots_back_L"}},
      {FT_Tail, {"slots_tail"}},
      {FT_Waist, {"", "slots_waist_R", "slots_waist_L"}},
      {FT_Pet, {"slots_pet"}},
      {FT_Epaulet, {"slots_epaulet_R", "slots_epaulet_R", "slots_epaulet_L"}},
  };
  static const std::vector<std::string> none;
  auto* found = places.Find(fashionType);
  return found ? *found : none;
}

// Where a job holds its weapons in a state. A fashion has a model for each, in this order.
const std::vector<std::string>& WeaponPlaces(int32 onlyJobId, int32 status) {
  struct Places {
    int32 onlyJobId, status;
    std::vector<std::string> names;
  };
  // State 2 is listed for jobs 1003 to 1005 alone. For others the lookup gives an empty list, so
  // DefaultWeapons drops their entries and nothing is loaded for that state.
  static const Places all[] = {
      {1003, 1, {"weapon_hand_right"}},
      {1003, 2, {"weapon_hand_right"}},
      {1004, 1, {"weapon_hand_right"}},
      {1004, 2, {"weapon_hand_right"}},
      {1005, 1, {"weapon_hand_right"}},
      {1005, 2, {"weapon_hand_right"}},
      {1006, 1, {"Shortgunw", "Shortgunb"}},
      {kCaster, 1, {"Shortgund", "Shortgund"}},
      {1008, 1, {"Shortgunh_right", "Shortgunh_left"}},
  };
  static const std::vector<std::string> none;
  for (auto& places : all)
    if (places.onlyJobId == onlyJobId && places.status == status) return places.names;
  return none;
}

// One model, or two with a ';' between them.
std::string PathOf(const Data::FashionInfo& fashion, int32 onlyJobId) {
  auto job = DataManager::Instance()->GetJobChangeById(onlyJobId);
  return GetRealFashionPath(fashion, job ? *job : Data::JobChange::default_instance());
}

// The models that a path names; of more than two only the first.
using Models = Action<Handle<SceneObject>, Handle<SceneObject>>;
// Calls loaded once whichever model fails, because LoadPart and LoadWeapons count the answers and
// would otherwise never finish. The second model is requested only after the first has come: for
// "a;b" with a missing, loaded gets two nulls; with b missing, it gets a and null.
void LoadModels(const std::string& path, Models loaded) {
  const auto paths = Split(path, ';');
  auto onFirst = [=, second = paths.size() == 2 ? paths[1] : ""](Shared<ResLoadParams>, Handle<Object> asset) {
    auto first = asset.As<SceneObject>();
    if (!first || second.empty()) return loaded(first, nullptr);
    auto onSecond = [=](Shared<ResLoadParams>, Handle<Object> other) { loaded(first, other.As<SceneObject>()); };
    ResourceManager::Instance()->LoadResource(second, onSecond);
  };
  ResourceManager::Instance()->LoadResource(paths[0], onFirst);
}

// The caller must have checked first, which is copied without a test. Pieces hold copies because
// SetPartPos reparents, moves and rescales them, and that mustn't touch the loaded asset.
Shared<FashionTryOnInfo> NewPiece(Ptr<Data::FashionInfo> row, Handle<SceneObject> first, Handle<SceneObject> second) {
  auto piece = MakeShared<FashionTryOnInfo>();
  piece->fashionData = row;
  piece->goPrefab = first->Copy();
  if (second) piece->goPrefab2 = second->Copy();
  return piece;
}

}  // namespace

void FashionControl::Fields(FieldList& f) {
  f("renderBlinderList", renderBlinderList, Optional)("renderHair", renderHair, Optional);
  f("renderVeil", renderVeil, Optional)("renderFace", renderFace, Optional);
  f("defaultSheath", defaultSheath, Optional)("defaultWeapon", defaultWeapon, Optional);
}

// ---- Dressing the model

// What sits on the head comes after the helmet.
void FashionControl::InitFashionList(const Rows& fashions, bool isInScene) {
  if (fashions.empty()) return;
  isInSence = isInScene;
  fashionDic = fashions;
  std::vector<Ptr<Data::FashionInfo>> parts;
  for (auto& [type, row] : fashionDic)
    if (row->wear_type() == kFromSlot) parts.push_back(row);
  // The count is complete, head wear included, before the first load starts. An answer that comes
  // at once can't bring it to zero early, and head wear that is held back below keeps it above
  // zero.
  loadCount = static_cast<int32>(parts.size());
  isHideHead |= fashionDic.contains(FT_Helmet);
  const bool hasHelmet = std::ranges::any_of(parts, [](auto& row) { return row->fashion_type() == FT_Helmet; });
  for (auto& row : parts)
    if (!hasHelmet || row->fashion_type() != FT_HeadWear) LoadPart(row);
}

void FashionControl::LoadPart(Ptr<Data::FashionInfo> row) {
  auto arrived = [this, row](Handle<SceneObject> first, Handle<SceneObject> second) {
    if (first) fashionList.push_back(NewPiece(row, first, second));
    // A failed model is counted down as well, or those waiting in WhenDressed would never be
    // called.
    if (--loadCount == 0) {
      PlaceParts();
      // The handlers are taken out before they run, so that each runs once and one added meanwhile
      // goes to a fresh event.
      std::exchange(onDressed_, {})();
    }
    // With helmet, head wear and back the count starts at 3. The back makes it 2, the helmet 1 and
    // only then is the head wear requested, whose arrival makes it 0. This holds even if the
    // helmet failed to load. Head wear worn in another way was never counted, so it mustn't be
    // loaded here.
    auto headWear = fashionDic.Or(FT_HeadWear);
    if (row->fashion_type() == FT_Helmet && headWear && headWear->wear_type() == kFromSlot) LoadPart(headWear);
  };
  LoadModels(PathOf(*row, Store()->OnlyJobId()), Models(this, arrived));
}

// What sits on the head sits on the helmet, if there is one: that came first.
void FashionControl::PlaceParts() {
  // Pieces stand in order of arrival, so the helmet is known before the head wear is reached. Job
  // and state are passed as 0 below, since only the places of weapons depend on them.
  Handle<SceneObject> helmet;
  for (auto& piece : fashionList) {
    const int32 type = piece->fashionData->fashion_type();
    piece->SetGoLayer(isInSence ? "hero" : "UI3DObject");
    SetPartPos(*piece, type == FT_HeadWear && helmet ? helmet : object, 0, 0, false);
    if (type == FT_Helmet) helmet = piece->goPrefab;
  }
}

void FashionControl::WhenDressed(Action<> then) {
  if (loadCount == 0) return then();
  onDressed_.Add(std::move(then));
}

// Whoever wears other hair doesn't show his own.
static bool WearsHair(Handle<SceneObject> model) {
  const auto place = CommonUtil::FindTransform(model, "slots_hair", false);
  return place && std::ranges::any_of(place->Children(), &SceneObject::ActiveSelf);
}

void FashionControl::ShowModelHead(bool isShow, Handle<SceneObject> model) {
  auto fashion = model ? model->Get<FashionControl>() : nullptr;
  if (!fashion) return;
  auto show = [isShow](Handle<Renderer> part) {
    if (part) part->SetEnabled(isShow);
  };
  std::ranges::for_each(fashion->renderBlinderList, show);
  for (auto& part : {fashion->renderHair, fashion->renderVeil, fashion->renderFace}) show(part);
  // Comes last because the hair has just been enabled with the rest; done earlier, this would be
  // undone and both would be seen.
  if (isShow && fashion->renderHair && WearsHair(model)) fashion->renderHair->SetEnabled(false);
}

void FashionControl::HideDefaultWeapon(Handle<SceneObject> model) {
  auto fashion = model ? model->Get<FashionControl>() : nullptr;
  if (!fashion) return;
  Show(fashion->defaultWeapon, false);
  Show(fashion->defaultSheath, false);
}

// Whoever looks for sheath and weapon by name finds these first.
void FashionControl::UpdateDefaultWeapon(int32 onlyJobId, const Rows& weapons) {
  if (!defaultSheath || !defaultWeapon) return;
  // Puts other where usual is, under the same name and ahead of it among the siblings. The active
  // state is copied too, so usual must not be hidden until this has run.
  auto shadow = [](Handle<SceneObject> usual, Handle<SceneObject> other) {
    other->SetParent(usual->Parent(), false);
    other->localPosition = usual->localPosition;
    other->localRotation = usual->localRotation;
    other->localScale = usual->localScale;
    other->SetAsFirstSibling();
    other->SetActive(usual->ActiveSelf());
    other->name = usual->name;
  };
  shadow(defaultSheath, SceneObject::Create());
  // The model carries the weapon of state 1. Without such a row, or if its model can't be loaded,
  // the default weapon isn't hidden, since that happens only on arrival.
  auto row = weapons.Or(1);
  if (!row) return;
  auto arrived = [this, shadow](Shared<ResLoadParams>, Handle<Object> asset) {
    auto weapon = asset.As<SceneObject>();
    if (!weapon) return;
    shadow(defaultWeapon, weapon->Copy());
    HideDefaultWeapon(object);
  };
  ResourceManager::Instance()->LoadResource(PathOf(*row, onlyJobId), ResLoadDelegate(this, arrived));
}

// ---- Pieces to try on

namespace {

// Weapons that are loaded together.
struct Weapon {
  Ptr<Data::FashionInfo> row;
  std::string path;
  int32 onlyJobId, status;
};
// Gathers several loads and answers once, when the last has ended. The shared counter starts at
// the full number, so an early answer can't end it too soon, and a failed weapon lowers it without
// adding a piece. Pieces stand in order of arrival, not of request; the wear info tells which job
// and state each is for.
void LoadWeapons(const std::vector<Weapon>& weapons, bool isDefault, Action<const FashionControl::Pieces&> loaded) {
  if (weapons.empty()) return loaded({});
  auto pieces = MakeShared<FashionControl::Pieces>();
  auto waiting = MakeShared<size_t>(weapons.size());
  for (auto& weapon : weapons) {
    auto arrived = [=](Handle<SceneObject> first, Handle<SceneObject> second) {
      if (loaded.IsGone()) return;
      if (first) {
        pieces->push_back(NewPiece(weapon.row, first, second));
        pieces->back()->isDefault = isDefault;
        pieces->back()->AddWearInfo(weapon.onlyJobId, weapon.status);
      }
      if (--*waiting == 0) loaded(*pieces);
    };
    LoadModels(weapon.path, arrived);
  }
}

// The weapons that a job holds in a state, from the last to the first.
std::string DefaultWeapons(int32 jobId, int32 skillType, int32 onlyJobId, int32 status) {
  auto tables = DataManager::Instance();
  auto row = tables->GetRoleSPStateInfo(jobId, status, skillType);
  // The text holds pairs of place and equipment id, joined by ';'. For job 1006 in state 1,
  // "Shortgunw,5;Shortgunb,6" gives the path of 6, a ';' and the path of 5. A pair is left out if
  // it is incomplete, its place is unknown for the job or its equipment has no path.
  const auto entries = Split(row ? row->weaponroot() : "", ';');
  std::string paths;
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
    const auto parts = Split(*entry, ',');
    if (parts.size() < 2 ||
        FashionControl::GetFashionWeaponIndexByJobStatusAndSlotName(onlyJobId, status, parts[0]) < 0)
      continue;
    if (auto path = tables->GetEquipAvatarPath(Ex::ParseInt(parts[1]), jobId, ImprintNone); !path.empty())
      paths += (paths.empty() ? "" : ";") + path;
  }
  return paths;
}

Ptr<Data::FashionInfo> DefaultWeaponRow() {
  // Pieces keep a pointer to this row, so it has to outlive them. All default weapons share it,
  // and it tells nothing but the type.
  static Data::FashionInfo row;
  row.set_fashion_type(FT_Weapon);
  return &row;
}

}  // namespace

void FashionControl::LoadDefaultWeaponList(Action<const Pieces&> loaded, int32 jobId, int32 skillType) {
  const int32 job = DataManager::Instance()->GetJobChangeByIDJOB(jobId, skillType)->other_job_id();
  std::vector<Weapon> weapons;
  for (int32 status : {1, 2})
    if (auto paths = DefaultWeapons(jobId, skillType, job, status); !paths.empty())
      weapons.push_back({DefaultWeaponRow(), paths, job, status});
  LoadWeapons(weapons, true, loaded);
}

void FashionControl::LoadFashionWeaponList(Action<const Pieces&> loaded, int32 onlyJobId, const Rows& weaponDic) {
  std::vector<Weapon> weapons;
  for (auto& [status, row] : weaponDic) weapons.push_back({row, PathOf(*row, onlyJobId), onlyJobId, status});
  LoadWeapons(weapons, false, loaded);
}

void FashionControl::LoadTryOnFashion(int32 jobId, int32 skillType, Ptr<Data::FashionInfo> fashion,
                                      Action<Shared<FashionTryOnInfo>> loaded) {
  const bool isClothes = fashion->fashion_type() == FT_Clothes;
  auto arrived = [=](Handle<SceneObject> first, Handle<SceneObject> second) {
    if (!first || loaded.IsGone()) return loaded(nullptr);
    auto piece = NewPiece(fashion, first, second);
    if (isClothes) piece->SetFashion(piece->goPrefab, skillType);
    loaded(piece);
  };
  // Clothes are a whole role model chosen by job and style, and SetFashion is run on its copy;
  // anything else is loaded as a loose piece.
  LoadModels(isClothes ? LoadFashionInfo(fashion).GetRolePrefabPath(jobId, skillType, "")
                       : GetRealFashionPath(*fashion, *DataManager::Instance()->GetJobChangeByIDJOB(jobId, skillType)),
             arrived);
}

// ---- Places

int32 FashionControl::GetFashionWeaponIndexByJobStatusAndSlotName(int32 onlyJobId, int32 status,
                                                                  const std::string& slotName) {
  // The first match counts, so kCaster, which has the same name twice, gets 0 and never 1.
  auto& places = WeaponPlaces(onlyJobId, status);
  auto found = std::ranges::find(places, slotName);
  return found == places.end() ? -1 : static_cast<int32>(found - places.begin());
}

std::string FashionControl::GetFashionSlotName(int32 onlyJobId, int32 status, int32 fashionType, size_t index,
                                               bool isHaveHelmet) {
  constexpr size_t kOnHelmet = 3;
  const bool isWeapon = fashionType == FT_Weapon;
  auto& places = isWeapon ? WeaponPlaces(onlyJobId, status) : PlacesOf(fashionType);
  // Weapon lists have no separate entry for a single object: 0 and 1 both mean the first name and
  // 2 the second. Job 1006 in state 1 gets Shortgunw for 0 and 1, and Shortgunb for 2; a job with
  // one place gets an empty name for 2.
  if (isWeapon) index = index < 2 ? 0 : 1;
  if (fashionType == FT_HeadWear && isHaveHelmet) index += kOnHelmet;
  return index < places.size() ? places[index] : "";
}

void FashionControl::SetPartPos(const FashionTryOnInfo& piece, Handle<SceneObject> model, int32 onlyJobId, int32 status,
                                bool isDefault) {
  if (!piece.goPrefab || !model) return;
  const int32 type = piece.fashionData->fashion_type();
  const bool isFashionWeapon = type == FT_Weapon && !isDefault;
  auto place = [&](size_t index) -> Handle<SceneObject> {
    // The helmet flag stays false because PlaceParts passes the helmet itself as the model, and
    // the plain places are then looked for on it.
    const std::string name = GetFashionSlotName(onlyJobId, status, type, index, false);
    return name.empty() ? nullptr : CommonUtil::FindTransform(model, name, false);
  };
  // Fashions are held as the hand of the place says.
  auto put = [&](Handle<SceneObject> object, Handle<SceneObject> at, const char* handName) {
    if (!object || !at) return;
    // The hand lends only its position and rotation; the parent is still the place. Default
    // weapons and other pieces sit at the origin of the place.
    auto hand = isFashionWeapon ? CommonUtil::FindTransform(at, handName, false) : nullptr;
    object->SetParent(at, false);
    object->localPosition = hand ? hand->localPosition : Vector3::zero;
    object->localRotation = hand ? hand->localRotation : Quaternion();
  };
  if (piece.IsDoublePrefab()) {
    // Both weapons of kCaster go to place 1 and are held as in the right hand, while other pairs
    // are split between 1 and 2.
    const bool isInOneHand = type == FT_Weapon && onlyJobId == kCaster;
    put(piece.goPrefab, place(1), "slots_hand_R");
    put(piece.goPrefab2, place(isInOneHand ? 1 : 2), isInOneHand ? "slots_hand_R" : "slots_hand_L");
  } else {
    put(piece.goPrefab, place(0), "slots_hand_R");
  }
  piece.goPrefab->localScale = Vector3::one;
  if (auto fashion = model->Get<FashionControl>(); type == FT_Hair && fashion && fashion->renderHair)
    fashion->renderHair->SetEnabled(false);
  if (piece.goPrefab2) piece.goPrefab2->localScale = Vector3::one;
}

// ---- States

std::vector<Handle<Material>>& FashionControl::GetMaterialArryList(std::vector<Handle<Material>>& originalMaterial,
                                                                   Handle<Material> newMaterial, size_t index) {
  // Changes the list it was given and returns that same list, so callers may ignore the result. An
  // index past the end changes nothing.
  if (index < originalMaterial.size()) originalMaterial[index] = newMaterial;
  return originalMaterial;
}

// Acts on jobs 1003 to 1005 in state 1 or 2 and leaves the model alone otherwise. Parts that the
// model lacks are passed over one by one. Depending on part and job, a look changes by showing
// another renderer or by swapping a material.
void FashionControl::ModelStateChange(Handle<SceneObject> playerModel, int32 jobId, int32 targetStatus) {
  auto parts = playerModel ? playerModel->Get<PartsControl>() : nullptr;
  const bool isFirst = targetStatus == 1;
  if (!parts || jobId < 1003 || jobId > 1005 || (!isFirst && targetStatus != 2)) return;
  auto wear = [](Handle<PartsAnimCtrl> part, size_t index, Handle<Material> material) {
    if (part->render) GetMaterialArryList(part->render->sharedMaterials, material, index);
  };
  if (auto eyes = parts->Blinder; eyes && jobId != 1005) {
    Show(eyes->render1, false);
    Show(eyes->render2, isFirst);
    Show(eyes->render3, !isFirst);
  }
  if (auto body = parts->Body.As<BodyAnimCtrl>()) wear(body, 0, isFirst ? body->body_2 : body->body_3);
  if (auto cloth = parts->Cloth_1234.As<ClothAnimCtrl>()) {
    if (jobId == 1005) {
      Show(cloth->render, isFirst);
      Show(cloth->render1, !isFirst);
    } else {
      wear(cloth, 1, isFirst ? cloth->cloth_2 : cloth->cloth_3);
    }
  }
  if (auto hose = parts->Hose.As<HoseAnimCtrl>())
    wear(hose, 0, !isFirst ? hose->hose_3 : jobId == 1003 ? hose->hose_1 : hose->hose_2);
  // Hair and veil take turns for this job: the veil is shown in state 1, the hair with its hair_3
  // material in state 2.
  if (jobId == 1003) {
    if (auto hair = parts->Hair.As<HairAnimCtrl>()) {
      Show(hair->render, !isFirst);
      if (!isFirst) wear(hair, 0, hair->hair_3);
    }
    if (parts->Veil) Show(parts->Veil->render, isFirst);
  }
  if (auto veil = parts->Veil.As<ClothAnimCtrl>(); veil && jobId == 1004 && !isFirst) wear(veil, 0, veil->cloth_3);
}
