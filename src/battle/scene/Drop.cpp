/*
 * Carries a reward from where it appears to whoever receives it. InitEff picks the data row and
 * starts routines that run side by side: the arc through the air, the effects at the landing
 * place, and the name, which waits half a second. TTOBInitEff does without arc and name and goes
 * straight to a timed pick. Both ways meet in PickItem, which stops the routines and sets
 * goToTarget_; from then on Update steers the drop until Arrive destroys it. Effects, models and
 * icons come through callbacks, so their handles can still be empty when other methods use them.
 */
#include "battle/scene/Drop.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SacrificeSaviorScreen.h"
#include "com/com_drop_item.pb.h"
#include "content/ResourceManager.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_treasure.pb.h"
#include "data/rows/Icons.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/AtlasSheet.h"
#include "engine/ui/Label.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "features/trial/TTOBManager.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

namespace {

constexpr const char* kLight = "JieSuan_DiaoLuo_Light_SP_eff";
constexpr const char* kMarker = "JieSuan_ShiQu_XuanZHong_eff";
constexpr const char* kArrival = "JieSuan_HuoQu_baodian_eff";
constexpr const char* kNamePlates = "arts/effect/3d_prefeb/$common/JieSuan_ShiQu_XuanZHong_Icon_eff_";
constexpr float kAlways = 1000;  // s
constexpr float kPickSpeed = 10, kArrived = 0.8f;
constexpr Vector3 kMarkerPlace{0, 0.75f, 0}, kNamePlace{0, 1.5f, 0};
constexpr int32 kTreasure = 10;  // type of an item

// Parts of the names of effects, by quality from 1.
constexpr std::array<const char*, 8> kColors = {"",         "01_Bai", "02_Lan",  "03_Zi",
                                                "05_Cheng", "SP_Lv",  "SP_Hong", "04_Jin"};
// By the place where equipment is worn, from 1.
constexpr std::array<const char*, 11> kModels = {"",
                                                 "drop_heavy weapons_pf",
                                                 "drop_light weapons_pf",
                                                 "drop_head_pf",
                                                 "drop_armor_pf",
                                                 "drop_boots_pf",
                                                 "drop_ornaments_pf",
                                                 "drop_remains_pf",
                                                 "drop_sacred vessel_pf",
                                                 "drop_chaos_pf",
                                                 "drop_yiddam_pf"};

// Quality 2 with "ShiQu" and "_eff" gives JieSuan_ShiQu_02_Lan_eff. For a quality below 1 or above
// 7 both colour and ending are left out, and the name stops after "JieSuan_ShiQu_".
std::string EffectOf(int32 quality, const char* kind, const char* end) {
  const bool isKnown = quality > 0 && quality < static_cast<int32>(kColors.size());
  return std::string("JieSuan_") + kind + "_" +
         (isKnown ? kColors[static_cast<size_t>(quality)] + std::string(end) : "");
}

}  // namespace

// ---- What it is

int32 Drop::Quality() const { return iData_ ? iData_->quality() : eData_ ? eData_->quality() : quality_; }
int32 Drop::Id() const { return iData_ ? iData_->id() : eData_ ? eData_->id() : 0; }
std::string Drop::Name() const { return iData_ ? iData_->name() : eData_ ? eData_->name() : ""; }

std::pair<std::string, std::string> Drop::IconRes() const {
  if (iData_) return {::IconRes(*iData_).atlas, ::IconRes(*iData_).sprite};
  if (eData_) return {::IconRes(*eData_).atlas, ::IconRes(*eData_).sprite};
  Console::Error("a drop is neither item nor equipment");
  return {};
}

// Sets one of the two rows, and IsItem, Quality and Name go by which one it is. The row has to be
// there before ShowSpoil and Fly, since they or what they start read it. Without flyTo the drop
// goes to the main player.
void Drop::InitEff(bool isItem, int32 dataId, int32 amount, Handle<EntityBase> flyTo) {
  auto tables = DataManager::Instance();
  auto store = Store();
  if (isItem)
    iData_ = tables->GetItemInfo(dataId);
  else
    eData_ = tables->GetEquipInfo(dataId, store->RoleJobId(), store->DifficultyMode());
  count = amount;
  target_ = flyTo ? flyTo : AppGlobal::m_MainPlayer;
  Play(kLight, object, kAlways, [this](Handle<SceneObject> light) {
    flight_ = light;
    light->SetActive(false);
  });
  ShowMarker(false);
  ShowSpoil();
  StartRoutine(ShowName());
  Fly();
}

// No row is set, so the quality comes from the argument, and Note later adds nothing to the
// results. The drop stays where it was made until the timer picks it.
void Drop::TTOBInitEff(TTOBItemType type, int32 quality) {
  TTOBType = type;
  quality_ = quality;
  target_ = AppGlobal::m_MainPlayer;
  Play(kLight, object, kAlways, [this](Handle<SceneObject> light) { flight_ = light; });
  TimerBehaviour::After(1, On<&Drop::PickItem>(this), false);
}

void Drop::Play(const std::string& effect, Handle<SceneObject> place, float seconds, Shown shown) {
  EffectManager::Instance()->PlayEffectTransform(place, effect, Vector3::zero, seconds, true,
                                                 {this, [effect, shown](Handle<EffectPrefabCtrl> played) {
                                                    if (!played) return Console::Error("no effect " + effect);
                                                    shown(played->object);
                                                  }});
}

void Drop::ShowSpoil() {
  auto treasure = iData_ && iData_->type() == kTreasure ? DataManager::Instance()->GetWealthTreasureById(iData_->id())
                                                        : Ptr<Data::Treasure>();
  if (!treasure) return;
  ResourceManager::Instance()->LoadResource(
      "arts/scenes/scenefiles/city01_greyhall_library/$prefab/" + treasure->prefab() + ".prefab",
      {this, [this](Shared<ResLoadParams>, Handle<Object> loaded) {
         auto asset = loaded.As<SceneObject>();
         if (!asset) return;
         spoil_ = asset->Copy(object);
         spoil_->localPosition = Vector3::zero;
         spoil_->SetActive(true);
       }});
}

// ---- Out of the place, along an arc

Drop::Ring Drop::RingOf(int32 index, int32 total) {
  // The first ring holds up to 8 drops, the next 12, the third 20, and the last takes the rest.
  // With 12 drops, indexes 0 to 7 get 8 places, and indexes 8 to 11 get 12 - 8 = 4 places one unit
  // farther out.
  total = std::max(total, 1);
  Ring ring = index < 8    ? Ring{total > 8 ? 8 : total, 0}
              : index < 20 ? Ring{total > 20 ? 12 : total - 8, 1}
              : index < 40 ? Ring{total > 30 ? 20 : total - 20, 2}
                           : Ring{total - 40, 3};
  // An index beyond the total, such as 8 of 8, would give 8 - 8 = 0 places, and Fly divides by
  // this number.
  if (ring.places < 1) ring.places = 8;
  return ring;
}

void Drop::Fly() {
  auto drops = SceneDropingManager::Instance();
  const Ring ring = RingOf(drops->dropIdx, drops->dropTotalCount);
  // Overwrites dist, so Fly may run just once per drop: a second call would add ring and scale
  // again. With dist 1, the second ring and scale 1 it becomes 2.
  dist = (dist + ring.farther) * dropRangeScale;
  // The index isn't counted anew for each ring, but whole turns drop out: with 4 places, index 8
  // gives two full turns, the same direction as 0, and index 9 a quarter turn more.
  const float angle =
      2 * std::numbers::pi_v<float> * static_cast<float>(drops->dropIdx) / static_cast<float>(ring.places);
  StartRoutine(ShootThenDrop({std::cos(angle), std::sin(angle)}));
}

// Where a drop comes to lie: on the floor, and not beyond a wall.
Vector3 Drop::LandingPoint(Vector3 from, Vector3 far) const {
  const float floor = SceneDropingManager::Instance()->floorPosY;
  far.y = std::isfinite(floor) ? floor : 0;
  if (!std::isfinite(far.x) || !std::isfinite(far.z)) return {0, far.y, 0};
  const Vector3 below{from.x, far.y, from.z};
  // Stays a tenth of the way short of the wall, measured on the floor: from x 0 towards a wall at
  // x 10 it lands at 9.
  if (auto wall = Physics::Linecast(from, far, TagManager::SolidMask))
    far = Vector3::Lerp(below, {wall->point.x, far.y, wall->point.z}, 0.9f);
  // Beside a roof it would hang in the air.
  auto hasFloor = [&] { return Physics::Raycast({far + Vector3::up, Vector3::down}, 2, TagManager::FloorLayerMask); };
  // Draws the point back to 0.6 of the way, at most four times: 10 becomes 6, 3.6, 2.16 and 1.3.
  // The ray starts one unit above the point and is 2 long, so a floor up to one unit below counts.
  // After the fourth step the point is taken as it is.
  for (int steps = 4; steps > 0 && !hasFloor(); steps--) far = Vector3::Lerp(below, far, 0.6f);
  return far;
}

// Flies along a quadratic curve with top as its control point, which the drop itself doesn't
// reach. If start and end lie 1.5 below the drop and top 10 above it, the middle of the curve is
// 0.5 * 10 - 0.5 * 1.5 = 4.25 above.
Routine Drop::ShootThenDrop(Vector2 direction) {
  constexpr float kEnd = 0.99f;
  const Vector3 out{direction.x, 0, direction.y};
  object->Translate(out);
  AWAIT(FixedStep());
  const Vector3 start = object->Position() - Vector3{0, 1.5f, 0};
  y += Random::Range(0.0f, 1.0f);
  const Vector3 top = object->Position() + out * dist + Vector3{0, y, 0};
  // Taking out off start brings the wall test back to where the drop first stood; otherwise a wall
  // within that first unit would be missed. The far point is twice dist away.
  const Vector3 end = LandingPoint(start - out, top + out * dist);
  Show(flight_, true);
  Play(EffectOf(Quality(), "ShiQu", "_ChuXian_eff"), Eff_stay, kAlways);
  Play(EffectOf(Quality(), "ShiQu", "_eff"), Eff_stay, kAlways);
  // Runs beside the flight. With dropSpeed 2 the arc takes 0.99 / 2, about 0.5 s, and Land waits
  // 0.45 s, so the effects show at the landing place just before the drop gets there.
  StartRoutine(Land(end));
  for (float t = 0; t < kEnd; t += Time::deltaTime * dropSpeed) {
    object->SetPosition(start * ((1 - t) * (1 - t)) + top * (2 * t * (1 - t)) + end * (t * t));
    AWAIT(NextFrame());
  }
  object->SetPosition(end);
}

Routine Drop::Land(Vector3 place) {
  AWAIT(Seconds(effStayShowDelayTime));
  object->localRotation = Quaternion();
  // Init has to come before SetActive: switching on calls OnEnable, whose routine reads left_, and
  // at 0 it would remove the component without holding anything.
  if (auto stay = Eff_stay->Get<DropStayEff>()) stay->Init(5, place);
  Eff_stay->SetActive(true);
  AWAIT(Seconds(effFlyHideDelayTime));
  if (!flight_) co_return;
  if (auto effect = flight_->Get<EffectPrefabCtrl>()) effect->finishEffect(false);
  flight_->SetActive(false);
}

void DropStayEff::Init(float seconds, Vector3 place) {
  left_ = seconds;
  endPos_ = place;
}
void DropStayEff::OnEnable() { StartRoutine(Hold()); }
// Sets the position anew in each frame, so that the flying drop doesn't carry the effects along.
// When the time is up just this component goes; the object that it held stays.
Routine DropStayEff::Hold() {
  for (; left_ > 0; left_ -= Time::deltaTime) {
    object->SetPosition(endPos_);
    AWAIT(NextFrame());
  }
  Destroy(this);
}

void Drop::Start() { StartRoutine(CloseCollider()); }
// PickItem stops this routine too and therefore turns the collider off itself.
Routine Drop::CloseCollider() {
  AWAIT(Seconds(0.5f));
  if (auto body = object->Get<Collider>()) body->SetEnabled(false);
}

// ---- Its name, and a model of equipment

Routine Drop::ShowName() {
  AWAIT(Seconds(0.5f));
  // Read after the wait, not when the drop is made. Kind 0 shows neither model nor name; 1 and 2
  // have plates of their own, and the others share the middle one, among them 4, the kind that
  // FadeName fades.
  const int32 kind = SceneDropingManager::Instance()->DropType;
  if (kind == 0) co_return;
  ShowModel();
  const std::string plate = kind == 1 ? "Buttom" : kind == 2 ? "Top" : "Middle";
  ResourceManager::Instance()->LoadResource(kNamePlates + plate + ".prefab",
                                            {this, [this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                               if (auto asset = loaded.As<SceneObject>()) OnNameLoaded(asset);
                                             }});
}

std::string Drop::ModelOf(int32 place) {
  if (place < 1 || place >= static_cast<int32>(kModels.size())) return "";
  return std::string("arts/character/prefab/$drop/") + kModels[static_cast<size_t>(place)] + ".prefab";
}

void Drop::ShowModel() {
  if (!eData_ || Quality() <= 1) return;
  const std::string model = ModelOf(eData_->wear_pos());
  if (model.empty()) return;
  ResourceManager::Instance()->LoadResource(model, {this, [this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                                      auto asset = loaded.As<SceneObject>();
                                                      if (!asset) return;
                                                      model_ = asset->Copy(Eff_stay);
                                                      model_->localPosition = kMarkerPlace;
                                                      model_->SetActive(true);
                                                    }});
}

void Drop::OnNameLoaded(Handle<SceneObject> asset) {
  name_ = asset->Copy(Eff_stay);
  name_->localPosition = kNamePlace;
  name_->SetActive(true);
  const Color color = DataManager::Instance()->GetColorByItemQuality(static_cast<ItemOREquipQuality>(Quality()));
  for (auto& renderer : name_->GetAllBelow<Renderer>(true)) {
    renderer->PropertyBlock().SetColor("_EdgeColor", color);
    renderer->PropertyBlock().SetColor("_InnerGlowColor", color);
  }
  if (auto text = name_->Find("GameObject/ChineseName")) {
    text->Get<TextMesh>()->text = GetUIText(Name());
    nameRenderer_ = text->Get<Renderer>();
  }
  if (auto plane = name_->Find("GameObject/ChineseName/Plane")) iconPlane_ = plane->Get<Renderer>();
  if (iconPlane_) ShowIcon();
}

// Shows the icon beside the name. It is cut out of its atlas, since the plane shows whole textures.
void Drop::ShowIcon() {
  // The row names atlas and picture in one string: "a,b" means picture b in atlas a. Anything but
  // two parts leaves the plane as it is.
  const auto icon = Split(iData_ ? iData_->icon_res() : eData_->icon_res_1003(), ',');
  if (icon.size() != 2) return;
  const std::string path = (iData_ ? "Prefab/Atlas/$Icon/" : "Prefab/Atlas/$Kyv2IconEquip/") + icon[0];
  // The last of three steps: the atlas loads first, then the sheet from the same path as .png,
  // then the picture is cut from its pixels.
  auto cut = [this, picture = icon[1]](Handle<Atlas> atlas, Handle<Texture2D> sheet) {
    if (!sheet->isReadable) return Console::Error("The pixels of " + sheet->name + " can't be read");
    icon_ = AtlasSheet::Cut(*atlas, *sheet, picture);
    auto material = iconPlane_->OwnMaterial();
    material->SetTexture("_MainTex", icon_);
    material->SetFloat("_Alpha", iData_ ? -0.001f : 0.5f);
  };
  auto withAtlas = [this, path, cut, picture = icon[1]](Handle<Atlas> atlas) {
    if (!atlas || !atlas->Find(picture)) return;
    ResourceManager::Instance()->LoadTexture(path + ".png",
                                             {this, [atlas, cut](Shared<ResLoadParams>, Handle<Object> loaded) {
                                                if (auto sheet = loaded.As<Texture2D>()) cut(atlas, sheet);
                                              }});
  };
  ResourceManager::Instance()->LoadIcon(path + ".prefab", Action<Handle<Atlas>>(this, withAtlas));
}

void Drop::OnDestroy() {
  // The picture was cut for this drop, which therefore has to free it.
  if (icon_) Destroy(icon_);
}

// Whoever is nearer, hero or camera, decides how well it can be read.
void Drop::FadeName() {
  if (SceneDropingManager::Instance()->DropType != 4 || !nameRenderer_ || !iconPlane_ || !target_) return;
  auto distance = [&](Vector3 from) {
    const Vector3 way = from - object->Position();
    return Vector3{way.x, 0, way.z}.Length();
  };
  float nearest = distance(target_->GetPos());
  if (auto camera = AppGlobal::MainCamera()) nearest = std::min(nearest, distance(camera->Position()));
  // With showDist 10, a nearest distance of 2.5 gives 0.75, and from 10 on it is 0. Differences in
  // height don't count.
  const float alpha = 1 - std::clamp(nearest / showDist, 0.0f, 1.0f);
  nameRenderer_->PropertyBlock().SetColor("_Color", {1, 1, 1, alpha});
  iconPlane_->PropertyBlock().SetFloat("_finalAlpha", alpha);
}

// ---- Chosen and picked

void Drop::ShowMarker(bool show) {
  Play(kMarker, object, kAlways, [this, show](Handle<SceneObject> marker) {
    marker_ = marker;
    marker->localPosition = kMarkerPlace;
    marker->SetActive(show);
  });
}

void Drop::ShowChose(bool show) {
  if (!marker_) return ShowMarker(show);
  // Leaves early when nothing changes, so the sound plays when the marker appears and not at every
  // call.
  if (marker_->ActiveSelf() == show) return;
  marker_->SetActive(show);
  if (!show) return;
  marker_->SetParent(object);
  marker_->localPosition = kMarkerPlace;
  SoundManager::PlayUISound(UISoundID::ChoseDrop);
}

// What has been picked, results list once more.
void Drop::Note() const {
  if (!iData_ && !eData_) return;
  auto item = MakeShared<Proto::Com::InstanceDropItem>();
  item->set_item_id(Id());
  item->set_data_id(Id());
  item->set_item_count(count);
  item->set_is_equip(!IsItem());
  SceneDropingManager::Instance()->allDropItemList.push_back(item);
}

void Drop::PickItem() {
  // The first call alone counts, so that a drop picked twice isn't noted twice.
  if (std::exchange(isPick_, true)) return;
  Note();
  // Ends the arc if it is still running; ShootThenDrop would otherwise go on setting the position
  // against Update.
  StopAllRoutines();
  if (Eff_stay)
    for (auto& effect : Eff_stay->GetAllBelow<EffectPrefabCtrl>(true)) effect->finishEffect(false);
  // Loosed from the drop, this effect stays where the drop was picked while the drop flies off.
  Play(EffectOf(Quality(), "ShiQu", "_XiaoShi_eff"), object, 2,
       [](Handle<SceneObject> end) { end->SetParent(nullptr); });
  Play(EffectOf(Quality(), "GuiJi", "_eff"), object, 10);
  SoundManager::PlayUISound(UISoundID::PickItemFlash);
  SoundManager::PlayUISound(UISoundID::ItemFly);
  goToTarget_ = true;
  for (auto& part : {spoil_, name_, model_}) Show(part, false);
  if (target_) object->LookAt(target_->EmissionLockPostion());
  if (auto body = object->Get<Collider>()) body->SetEnabled(false);
}

void Drop::Update() {
  if (!isPick_) Show(name_, !GameUIRoots::Get<SacrificeSaviorScreen>());  // beside that choice nothing is picked up
  if (!goToTarget_) return FadeName();
  // Clearing goToTarget_ keeps the error from coming again in each frame. The drop then stays
  // where it is.
  if (!target_) {
    goToTarget_ = false;
    return Console::Error("Whom a drop flies to is gone");
  }
  const Vector3 way = target_->EmissionLockPostion() - object->Position();
  if (way.Length() <= kArrived) return Arrive();
  const float step = Time::deltaTime * kPickSpeed;
  // Turns by a share instead of at once, so the drop flies a bend: at 60 frames a second the share
  // is 10 / 60, a sixth. The cap matters in frames longer than 0.1 s, where the share would pass
  // 1.
  object->SetForward(Vector3::Lerp(object->Forward(), way.Normalized(), std::min(step, 1.0f)));
  object->Translate(object->Forward() * step);
}

void Drop::Arrive() {
  const Vector3 place = target_->EmissionLockPostion();
  // The effect may come after the drop has been destroyed, so the callback holds a copy of the
  // place and not the drop.
  EffectManager::Instance()->PlayEffectTransform(
      target_->GetTransform(), kArrival, Vector3::zero, 1, true,
      [place](Handle<EffectPrefabCtrl> effect) { effect->object->SetPosition(place); });
  object->SetActive(false);
  goToTarget_ = false;
  SoundManager::PlayUISound(UISoundID::ItemPlayerPick);
  // Rewards were noted in PickItem and need nothing more here. Of the trial drops, Hp goes
  // straight to the manager and is taken off drop3D here; the others are handed to the panel if
  // there is one.
  if (TTOBType == TTOBItemType::Hp) {
    TTOBManager::Instance()->PickItem(TTOBType);
    std::erase(SceneDropingManager::Instance()->drop3D, Handle<Drop>(this));
  } else if (auto panel = GameUIRoots::Get<PickDropItemPanel>(); panel && TTOBType != TTOBItemType::None) {
    panel->TTOBPickItem(this);
  }
  Destroy(object);
}
