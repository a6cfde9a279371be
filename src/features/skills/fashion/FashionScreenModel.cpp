// The figure in the wardrobe, and what it tries on.
#include <algorithm>
#include <cmath>

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_item.pb.h"
#include "content/ResourceManager.h"
#include "core/ex/Parse.h"
#include "core/ex/SceneChores.h"
#include "data/DataManager.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_job_change.pb.h"
#include "data/rows/Fashions.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Time.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/FashionScreen.h"
#include "features/skills/fashion/FashionScreenControl.h"
#include "features/skills/fashion/FashionTryOnInfo.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/AnimEffectCtrl.h"
#include "fx/avatar/AvatarAnimControl.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "ui/DoubleClick.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

using namespace Proto::Com;
using enum UISoundID;

namespace {

constexpr const char* kLayer = "UI3DObject";
constexpr const char* kStand = "standby";
// Pieces of both ways are loaded to be tried on, but UpdatePlayerFashion fixes only those of
// kFromSlot to the figure.
constexpr int32 kFromSlot = 2, kWhole = 3;  // ways of wearing
constexpr int32 kCaster = 1007;             // its weapons appear by themselves

// Reads fashionData unchecked, so it must not be given the record of the usual clothes, which has
// none.
int32 TypeOf(const FashionTryOnInfo& piece) { return piece.fashionData->fashion_type(); }

// A weapon with two objects shows the second alone in the caster's hand.
void ShowWeaponObjects(FashionTryOnInfo& weapon, int32 job) {
  // A hidden weapon is left alone, or its first object would come back into view.
  if (weapon.isActive) Show(weapon.goPrefab, job != kCaster);
}

void Stand(SceneObject& figure) {
  auto play = [](Handle<Animator> animator) {
    AvatarAnimControl::Instance()->PlayOneAnimation(animator, kStand, true, kStand);
  };
  // Plays on the figure and on the accessories below it. Other animators below the figure are not
  // touched.
  if (auto own = figure.Get<Animator>()) play(own);
  for (auto& animator : figure.GetAllBelow<Animator>(true))
    if (animator->object->tag == "Accessory") play(animator);
  for (auto& effects : figure.GetAllBelow<AnimEffectCtrl>(true)) effects->UpdateEffs(kStand);
}

}  // namespace

// Null until a first figure is there, and also when the current clothes have none for this style,
// so callers must check.
Handle<SceneObject> FashionScreen::GoModel() const {
  return curModel ? curModel->goModelDic.Or(curSkillType) : nullptr;
}

// ---- Figures, one for each job and clothes

void FashionScreen::UpdateCurrentJob(int32 style) {
  auto row = DataManager::Instance()->GetJobChangeByIDJOB(roleId, style);
  curOnlyJobId = row->other_job_id();
  // The exchange stands first so that the style is stored in any case, even on the first load. The
  // weapon is changed only if the style is really another one and what he holds is not a fashion
  // that the new job can hold too.
  if (std::exchange(curSkillType, style) != style && !isFirstLoad &&
      (!showWeapon || showWeapon->isDefault || !IsAbleWear(*showWeapon->fashionData, curOnlyJobId, 0))) {
    HoldWeapon(nullptr);
    // One more answer to wait for: a settled -1 becomes 1, while 1 with a load under way becomes
    // 2. OnFashionWeaponLoad has to be called once for it even if nothing is missing, or the count
    // never returns to 0.
    weaponLoads = std::max(weaponLoads, 0) + 1;  // after the last CheckWeapons finds what he holds in this style
    FashionControl::Rows missing;
    // Only weapons held in the present state that the page hasn't loaded yet; the others are found
    // in wearFashionList.
    for (auto& own : TempFashionInfo()->FashionInfoList())
      if (own->data->fashion_type() == FT_Weapon && !GetFashionInfo(own->DataId()) &&
          IsCurrentStateWear(*own->info, FashionInfoManager::Wearer(roleId, style), currentStatus))
        missing[currentStatus] = own->data;
    FashionControl::LoadFashionWeaponList(On<&FashionScreen::OnFashionWeaponLoad>(this), curOnlyJobId, missing);
  }
  // Clothes being tried on are kept across styles. A figure that exists is shown at once; the
  // usual clothes, or a fashion without a path for this job, need a bare figure; otherwise the
  // fashion is loaded for the new style.
  auto cloth = curPreviewCloth ? curPreviewCloth : defaultCloth;
  if (isFirstLoad) return LoadPlayerModel(false);
  if (cloth && cloth->goModelDic.Or(curSkillType)) return UpdateCurrenModel(cloth);
  if (!cloth || cloth->isDefault || GetRealFashionPath(*cloth->fashionData, *row).empty()) return LoadPlayerModel(true);
  UINetWaitting::WaitForever(kLoadWait, true);
  FashionControl::LoadTryOnFashion(roleId, style, cloth->fashionData, On<&FashionScreen::OnJobClothLoad>(this));
}

Shared<LoadFashionInfo> FashionScreen::RoleFashion() const {
  return !IsOwn() && otherFashionInfo ? otherFashionInfo : TempFashionInfo()->GetMyLoadFashionInfo();
}

void FashionScreen::LoadPlayerModel(bool isBare) {
  UINetWaitting::WaitForever(kLoadWait, true);
  // The style is captured because another may be chosen before the figure arrives, and it must be
  // filed under the one it was made for.
  auto loaded = [screen = Handle<FashionScreen>(this), style = curSkillType](Shared<ResLoadParams>,
                                                                             Handle<Object> asset) {
    auto figure = asset.As<SceneObject>();
    // With the page closed nobody else takes the figure over, so it is destroyed here.
    if (!screen || screen->IsClosed()) return Destroy(figure);
    figure ? screen->OnModelLoad(figure, style) : screen->OnLoadFailed();
  };
  const bool isComing = Guard("figure of the wardrobe", [&] {
    tempPlayerMain->GetAvatarObject(loaded, roleId, curSkillType, {}, isBare ? nullptr : RoleFashion());
  });
  // When the request itself fails, the failure is handled here, so that the endless wait is still
  // taken away.
  if (!isComing) OnLoadFailed();
}

// The list can be used without a figure.
void FashionScreen::OnLoadFailed() {
  UINetWaitting::RemoveByTag(kLoadWait);
  Tip("PushTipFashionLoadFailed");
  // OnModelLoad would have asked for those weapons, so their share of the count is taken off here.
  // This must come before ShowFirstType, which resets isFirstLoad.
  if (isFirstLoad) weaponLoads--;  // the role's own would come with it
  ShowFirstType();
}

void FashionScreen::OnModelLoad(Handle<SceneObject> figure, int32 style) {
  Ex::SetModelLayer(figure, kLayer);
  PutOnStage(figure);
  // The common root is made once, with the first figure.
  if (!FashionRoleModel) {
    FashionRoleModel = SceneObject::Create("FashionRoleModel");
    FollowPage();
  }
  figure->SetParent(FashionRoleModel);
  figure->Rotate({0, 180, 0});
  Stand(*figure);

  auto fashion = figure->Get<FashionControl>();
  Piece record = fashion ? fashion->clothFashion : nullptr;
  if (record) {
    // Each fashion has one record, holding a figure per style, so a figure for known clothes joins
    // the record that is there.
    if (auto known = ClothOf(record->fashionData->fashion_id()))
      record = known;
    else
      fashionClothList.push_back(record);
  } else {
    // The usual clothes share a single record in the same way.
    if (!defaultCloth) defaultCloth = MakeShared<FashionTryOnInfo>();
    defaultCloth->isDefault = true;
    record = defaultCloth;
  }
  record->SetFashion(figure, style);
  // UpdateCurrenModel below ends the first load through ShowFirstType, so this block has to come
  // before it. The rotation kept here is given to every later figure.
  if (isFirstLoad) {
    roleQuater = figure->localRotation;
    if (fashion) fashion->WhenDressed(Action<>(this, [this, fashion] { TakeParts(fashion->fashionList); }));
    FashionControl::LoadFashionWeaponList(On<&FashionScreen::OnFashionWeaponLoad>(this), curOnlyJobId,
                                          RoleFashion()->weaponFashionDic);
  }
  UINetWaitting::RemoveByTag(kLoadWait);
  UpdateCurrenModel(record);
}

// Its figures are as large as the page, which changes with the display.
void FashionScreen::FollowPage() {
  // The display may change before the first figure has come.
  if (!FashionRoleModel) return;
  FashionRoleModel->SetPosition(control->goModelParent->Position());
  FashionRoleModel->localScale = control->goModelParent->Scale();
}
void FashionScreen::FitScreen() {
  ScreenBase::FitScreen();
  FollowPage();
}

void FashionScreen::PutOnStage(Handle<SceneObject> figure) {
  if (auto mover = figure->Get<CharacterController>()) mover->SetEnabled(false);
  figure->SetParent(control->goModelParent, false);
  figure->localPosition = {};
  figure->localScale = Vector3::one;
  // The page shows weapons of its own through HoldWeapon; the figure's would be seen beside them.
  FashionControl::HideDefaultWeapon(figure);
}

void FashionScreen::UpdateCurrenModel(Piece record) {
  // Hides the figures of all styles. This is needed even when the record stays the same, because
  // the figure of the former style would otherwise remain in view.
  if (curModel) curModel->SetFashionActive(false, curSkillType);
  curModel = record;
  curModel->SetFashionActive(true, curSkillType);
  // The usual clothes don't replace the preview: if a fashion has no figure for one style, it is
  // worn again on return to a style that has one.
  if (!record->isDefault) curPreviewCloth = record;
  if (auto figure = GoModel()) figure->localRotation = roleQuater;
  FashionControl::ModelStateChange(GoModel(), curOnlyJobId, currentStatus);
  UpdatePlayerFashion();
  // The weapons may have come before the figure; CheckWeapons then did nothing and has to be
  // called again.
  CheckWeapons();
  // What is selected can't stay so if the new job may not wear it.
  if (selectFashion && selectFashion->data->job_limit().find(std::to_string(curOnlyJobId)) == std::string::npos) {
    ClearSelection();
    ClearDetails();
  }
  ShowFirstType();
}

// Once: the list begins with all kinds.
void FashionScreen::ShowFirstType() {
  // The flag is cleared even without buttons, so this is never tried twice.
  if (!std::exchange(isFirstLoad, false) || fashionTypeButtonItemList.empty()) return;
  fashionTypeButtonItemList[0]->OnClickBtnTypeSelect(nullptr);
}

// ---- Weapons

void FashionScreen::LoadDefaultWeapon() {
  // Three loads, each answered by OnDefaultWeaponLoad, which lowers weaponLoads by one. The count
  // must hold these three and the one for the role's own weapons before the answers come.
  for (int32 style : {0, 1, 2})
    FashionControl::LoadDefaultWeaponList(On<&FashionScreen::OnDefaultWeaponLoad>(this), roleId, style);
}

void FashionScreen::OnDefaultWeaponLoad(const std::vector<Piece>& weapons) {
  for (auto& weapon : weapons) {
    weapon->SetGoLayer(kLayer);
    // Kept below the page until UpdatePlayerFashion fixes them to a figure.
    for (auto& part : {weapon->goPrefab, weapon->goPrefab2})
      if (part) part->SetParent(control->object);
    for (auto& [job, states] : weapon->wearInfo)
      for (int32 state : states) defaultWeaponDic.try_emplace({job, state}, weapon);
    weapon->SetFashionActive(false);
  }
  weaponLoads--;
  CheckWeapons();
}

void FashionScreen::OnFashionWeaponLoad(const std::vector<Piece>& weapons) {
  for (auto& weapon : weapons) {
    weapon->SetGoLayer(kLayer);
    wearFashionList.push_back(weapon);
    weapon->SetFashionActive(false);
  }
  // Counts answers, not weapons, so an empty list lowers it too.
  weaponLoads--;
  CheckWeapons();
}

FashionScreen::Piece FashionScreen::DefaultWeapon() const {
  auto found = defaultWeaponDic.find({curOnlyJobId, currentStatus});
  return found == defaultWeaponDic.end() ? nullptr : found->second;
}

void FashionScreen::HoldWeapon(Piece weapon) {
  // Hiding comes before showing, so that handing over the weapon already held leaves it in view.
  // Null empties the hand.
  if (showWeapon) showWeapon->SetFashionActive(false);
  showWeapon = weapon;
  if (showWeapon) showWeapon->SetFashionActive(true);
}

// The one that the role holds in the style and state that are seen; absent: its usual one.
FashionScreen::Piece FashionScreen::WornWeapon() const {
  auto isHeld = [this](auto& piece) {
    if (TypeOf(*piece) != FT_Weapon) return false;
    // For another role the states stored with the piece are enough. For one's own the current
    // records are asked, and a weapon only tried on is passed over as well.
    if (!IsOwn()) return piece->IsCurrentStateWear(curOnlyJobId, currentStatus);
    const int32 wearer = FashionInfoManager::Wearer(roleId, curSkillType);  // he may have changed it on this page
    return std::ranges::any_of(TempFashionInfo()->FashionInfoList(), [&](auto& own) {
      return own->DataId() == piece->fashionData->fashion_id() && IsCurrentStateWear(*own->info, wearer, currentStatus);
    });
  };
  auto own = std::ranges::find_if(wearFashionList, isHeld);
  return own == wearFashionList.end() ? nullptr : *own;
}

// The figure takes one when all of them and itself are there.
void FashionScreen::CheckWeapons() {
  // Above 0, answers are still due; 0 means all have come; -1 means that this has been dealt with.
  // Without a figure the 0 stays, and UpdateCurrenModel calls again once there is one.
  if (weaponLoads != 0 || !GoModel()) return;
  weaponLoads = -1;
  // A weapon tried on in the meantime is kept.
  if (!showWeapon) {
    auto own = WornWeapon();
    HoldWeapon(own ? own : DefaultWeapon());
  }
  UpdatePlayerFashion();
}

// ---- What the figure wears

void FashionScreen::TakeParts(const std::vector<Piece>& parts) {
  for (auto& piece : parts) {
    piece->SetGoLayer(kLayer);
    // Not hidden, unlike loaded weapons, since these parts are worn from the start.
    wearFashionList.push_back(piece);
  }
  UpdatePlayerFashion();
}

// The first object of a helmet that is seen.
Handle<SceneObject> FashionScreen::GetActiveHelmet() const {
  for (auto& piece : wearFashionList)
    if (TypeOf(*piece) == FT_Helmet && piece->goPrefab && piece->goPrefab->ActiveSelf()) return piece->goPrefab;
  // Without a visible helmet the figure itself is returned; UpdatePlayerFashion compares the two
  // to learn whether there is one.
  return GoModel();
}

// All that it wears goes along when the figure changes. What sits on the head sits on the helmet, if there is one.
void FashionScreen::UpdatePlayerFashion() {
  auto figure = GoModel();
  if (!figure) return;
  auto attach = [this](FashionTryOnInfo& piece, Handle<SceneObject> to) {
    if (piece.fashionData->wear_type() != kFromSlot) return;
    FashionControl::SetPartPos(piece, to, curOnlyJobId, currentStatus, false);
    if (TypeOf(piece) == FT_Weapon) ShowWeaponObjects(piece, curOnlyJobId);
  };
  // Headwear has to wait for a second pass, because the helmet it sits on must first be in place
  // on the new figure.
  for (auto& piece : wearFashionList)
    if (TypeOf(*piece) != FT_HeadWear) attach(*piece, figure);
  auto helmet = GetActiveHelmet();
  for (auto& piece : wearFashionList)
    if (TypeOf(*piece) == FT_HeadWear) attach(*piece, helmet);
  // The usual weapons of all states are placed, even hidden ones, so that a change of state only
  // has to show another.
  for (auto& [place, weapon] : defaultWeaponDic)
    if (place.first == curOnlyJobId) FashionControl::SetPartPos(*weapon, figure, curOnlyJobId, place.second, true);
  // The head is shown only when no helmet covers it.
  FashionControl::ShowModelHead(helmet == figure, figure);
  // A usual weapon gives way to that of the present job and state; a fashion stays in the hand.
  if (showWeapon && showWeapon->isDefault && DefaultWeapon()) HoldWeapon(DefaultWeapon());
}

// ---- Trying on

FashionScreen::Piece FashionScreen::ClothOf(int32 fashionId) const {
  // Reads fashionData of each record, so the usual clothes must never be put into this list.
  auto found =
      std::ranges::find(fashionClothList, fashionId, [](auto& piece) { return piece->fashionData->fashion_id(); });
  return found == fashionClothList.end() ? nullptr : *found;
}

// As it has been loaded for this job.
FashionScreen::Piece FashionScreen::GetFashionInfo(int32 fashionId) const {
  for (auto& piece : wearFashionList)
    if (piece->fashionData->fashion_id() == fashionId) return piece;
  auto cloth = ClothOf(fashionId);
  // Clothes known only from another style count as not loaded, which makes TryOnFashion load them
  // for this one.
  return cloth && cloth->goModelDic.Or(curSkillType) ? cloth : nullptr;
}

void FashionScreen::TryOnFashion(Shared<FashionInfo> fashion) {
  auto row = fashion->data;
  auto piece = GetFashionInfo(row->fashion_id());
  if (!piece) {
    // First pass: start the load and leave. OnTryOnLoad files the piece and calls this again, and
    // then it is found. The message comes only if the wait runs out before it is removed.
    UINetWaitting::WaitForSeconds(
        kLoadWait, 5, [](int32) { Tip("PushTipFashionLoadFailed"); }, true);
    if (row->wear_type() == kFromSlot || row->wear_type() == kWhole)
      FashionControl::LoadTryOnFashion(roleId, curSkillType, row, On<&FashionScreen::OnTryOnLoad>(this));
    return;
  }
  if (row->fashion_type() == FT_Clothes) {
    UpdateCurrenModel(piece);
  } else {
    if (row->fashion_type() == FT_Weapon) HoldWeapon(piece);
    // Puts away what can't be worn together with the piece. The piece itself also comes into view
    // here, so HideEachOther has to be true for a row and itself.
    for (auto& other : wearFashionList)
      if (HideEachOther(*row, *other->fashionData)) other->SetFashionActive(other == piece);
  }
  UpdatePlayerFashion();
  ShowDetails(*fashion);
}

// Nothing comes when it can't be loaded: the wait then ends by itself, and says so.
void FashionScreen::OnTryOnLoad(Piece piece) {
  if (!piece) return;
  piece->SetGoLayer(kLayer);
  piece->SetFashionActive(false);  // until it is worn
  if (TypeOf(*piece) == FT_Clothes)
    TakeCloth(piece);
  else
    wearFashionList.push_back(piece);
  // Before trying on, since that may begin a new wait with the same tag.
  UINetWaitting::RemoveByTag(kLoadWait);
  // Takes what is selected now, not what was loaded: after a change of mind the loaded piece stays
  // hidden for later use.
  if (selectFashion) TryOnFashion(selectFashion);
}

void FashionScreen::OnJobClothLoad(Piece piece) {
  if (!piece) return LoadPlayerModel(true);
  piece->SetGoLayer(kLayer);
  // TakeCloth may return an older record of the same fashion, and that one has to be shown.
  UpdateCurrenModel(TakeCloth(piece));
  UINetWaitting::RemoveByTag(kLoadWait);
}

// A figure in new clothes. It moves like all of its job.
FashionScreen::Piece FashionScreen::TakeCloth(Piece piece) {
  auto figure = piece->goPrefab;
  // The piece must come with its figure filed under the style it was loaded for.
  const int32 style = piece->goModelDic.begin()->key;  // another may have been chosen since
  PutOnStage(figure);
  AppGlobal::GetAnimatorController(
      roleId,
      [figure](Handle<AnimatorController> controller) {
        // The controller may arrive after the figure has been destroyed.
        if (!figure) return;
        if (auto animator = figure->Get<Animator>()) animator->controller = controller;
        Stand(*figure);
      },
      false, style);
  auto known = ClothOf(piece->fashionData->fashion_id());
  // Known clothes gain a figure for one more style instead of a second record.
  if (!known) fashionClothList.push_back(known = piece);
  known->SetFashion(figure, style);
  return known;
}

// ---- Taking off

void FashionScreen::OnClickPutOff() {
  if (!selectFashion || IsDoubleClick()) return;
  // Kept because UpdateCurrentJob can clear the selection before the fashion is handed to
  // PutOffFashion.
  auto taken = selectFashion;
  const int32 id = taken->DataId(), type = taken->data->fashion_type();
  if (type == FT_Clothes) {
    if (curModel && curModel->fashionData && curModel->fashionData->fashion_id() == id) {
      // With no preview, UpdateCurrentJob falls back to the usual clothes.
      curPreviewCloth = nullptr;
      UpdateCurrentJob(curSkillType);
    }
  } else {
    for (auto& piece : wearFashionList)
      if (piece->fashionData->fashion_id() == id) piece->SetFashionActive(false);
  }
  if (type == FT_Weapon) HoldWeapon(DefaultWeapon());
  UpdatePlayerFashion();
  isPutOn = false;
  TempFashionInfo()->PutOffFashion(taken);
  ClearSelection();
  ClearDetails();
}

// Gives the figure back what the role wears.
void FashionScreen::OnClickReset() {
  SoundManager::PlayUISound(BtnNormalClick);
  auto worn = TempFashionInfo()->GetFashionListOnBody(FashionInfoManager::Wearer());
  auto isWorn = [&](const FashionTryOnInfo& piece) {
    return std::ranges::find(worn, piece.fashionData->fashion_id(), &::FashionInfo::DataId) != worn.end();
  };
  HoldWeapon(nullptr);
  Piece cloth;
  // Hides every weapon, worn or not; the right one is chosen after the loops.
  for (auto& piece : wearFashionList) piece->SetFashionActive(TypeOf(*piece) != FT_Weapon && isWorn(*piece));
  for (auto& piece : fashionClothList) {
    piece->SetFashionActive(false, curSkillType);
    if (isWorn(*piece)) cloth = piece;
  }
  auto weapon = WornWeapon();  // each style may hold its own
  HoldWeapon(weapon ? weapon : DefaultWeapon());
  // Read by UpdateCurrentJob. If it is null, the usual clothes come back. The style is unchanged
  // there, so the weapon chosen above stays.
  curPreviewCloth = cloth;
  UpdateCurrentJob(curSkillType);
  ClearSelection();
  ClearDetails();
}

// ---- Looking at it

void FashionScreen::OnDragModel(Vector2 delta) {
  auto figure = GoModel();
  if (!figure) return;
  figure->Rotate({0, -delta.x, 0});
  // Kept so that the next figure faces the same way.
  roleQuater = figure->localRotation;
}

// "30;0,1,-5": the angle of the figure, and the place of the camera.
void FashionScreen::MoveCameraFor(const std::string& cameraInfo) {
  const auto parts = Split(cameraInfo, ';');
  if (parts.size() < 2) return;
  const Vector3 place = Ex::ParseVector3(parts[1]);
  // For "30;0,1,-5" the figure turns to 30 + 180 = 210 degrees, and the camera goes to (0, 1, -5)
  // within its parent.
  const auto rotation = Quaternion::Euler({roleQuater.x, Ex::ParseFloat(parts[0]) + 180, roleQuater.z});
  if (control->camera3D->object->localPosition == place && roleQuater == rotation) return;
  // Two routines at once would pull the camera to different places.
  if (cameraCoroutine) control->StopRoutine(cameraCoroutine);
  cameraCoroutine = StartRoutine(MoveCamera(place, rotation));
}

Routine FashionScreen::MoveCamera(Vector3 place, Quaternion rotation) {
  constexpr float kSpeed = 7, kNear = 10;
  auto camera = control->camera3D->object;
  auto turn = [this](Quaternion to) {
    // Asked for anew in each step, since the figure may change on the way.
    if (auto figure = GoModel()) figure->localRotation = to;
    roleQuater = to;
  };
  while (Vector3::Distance(camera->localPosition, place) > kNear) {
    // Makes the pace independent of the frame rate: one frame of 0.1 s covers 1 - exp(-0.7), about
    // half of the way left, and so do two frames of 0.05 s.
    const float share = 1 - std::exp(-kSpeed * Time::deltaTime);
    camera->localPosition = Vector3::Lerp(camera->localPosition, place, share);
    turn(Quaternion::Lerp(roleQuater, rotation, share));
    AWAIT(NextFrame());
  }
  // Within kNear the rest is done in one jump. A camera that starts that close never enters the
  // loop.
  camera->localPosition = place;
  turn(rotation);
}
