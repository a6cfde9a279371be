/*
 * Keeps a pool of effect copies by name and plays them at places, on entities, for actions and
 * before the camera. Playing goes through Provide, which takes a free copy or loads the template,
 * copies it and files it with Keep; a callback then places the copy and Begin starts it, possibly
 * some frames after the request. GiveBack hides a copy and frees it for the next request.
 * AttachEffect and CreateNameEff work without the pool, and the blood on the ground has a small
 * pool of its own. Start has to load the blood's templates before addSplatterOnGround can show
 * any.
 */
#include "fx/EffectManager.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "battle/action/PlayEventData.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitBaseInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/data_effectCfg.pb.h"
#include "engine/animation/Animator.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Random.h"
#include "fx/EffectPrefabCtrl.h"
#include "fx/effects/EffectLifeTimeCtrl.h"
#include "fx/effects/EffectlocalScale.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/NameEffect.h"
#include "xml_data/data_XoqEmissionData.pb.h"

static constexpr LoggerChannel kChannel = LoggerChannel::LOADING_CHANNEL;

void EffectManager::Start() {
  const char* paths[] = {"arts/Prefab_Preload/$Other/GroundBlood.prefab",
                         "arts/Prefab_Preload/$Other/GroundBlood2.prefab"};
  // Each answer carries its own index, so the two templates land in the right slots in whatever
  // order they arrive.
  for (size_t i = 0; i < std::size(paths); i++)
    ResourceManager::Instance()->LoadResourceFromPreload(
        paths[i], ResLoadDelegate(this, [this, i](Shared<ResLoadParams>, Handle<Object> loaded) {
          groundBlood_[i] = loaded.As<SceneObject>();
        }));
  struct {
    float saturation = 1, brightness = 1;
    void Fields(FieldList& f) { f("Effect_Saturation", saturation)("Effect_Brighness", brightness); }
  } look;
  BuiltIn::Read("EffectPvpPostprocessing", look);
  ShaderGlobals::Values().SetFloat("_Effect_Saturation", look.saturation);
  ShaderGlobals::Values().SetFloat("_Effect_Brighness", look.brightness);
}

// Copies wait below the manager's object, where Clear finds them; when the manager itself has gone
// the effect stays where it is.
void EffectManager::TakeBack(Handle<SceneObject> effect) {
  if (auto manager = Instance()) effect->SetParent(manager->object);
}

// Being inactive with isUse down is what FindFree looks for, and without a role StopEffect no
// longer takes the copy for that of its last owner.
void EffectManager::GiveBack(Handle<SceneObject> effect) {
  if (!effect) return;
  effect->SetActive(false);
  TakeBack(effect);
  auto control = effect->Get<EffectPrefabCtrl>();
  if (!control) return;
  control->isUse = false;
  control->role = nullptr;
}

void EffectManager::Clear() {
  // Counts down because destroying a child would shift the indices of those after it.
  for (size_t i = object->ChildCount(); i-- > 0;) DestroyNow(object->Child(i));
  effectPrefabs_.clear();
  groundBloods_ = {};
}

// --- templates ---

std::string EffectManager::PathOf(const Data::EffectCfg& effect) const {
  // A path_lod1 of "1" is no path but a mark that path() serves here as well.
  return EnableLOD0 || effect.path_lod1() == "1" ? effect.path() : effect.path_lod1();
}

static ResLoadDelegate AsTemplate(EffectManager::Loaded loaded) {
  return [loaded](Shared<ResLoadParams>, Handle<Object> asset) { loaded(asset.As<SceneObject>()); };
}

// ID 0, an unknown ID and an empty path still answer, with null, because Preload waits until its
// count of answers is complete.
void EffectManager::LoadEffect(int32 effectID, Loaded loaded) {
  auto row = effectID ? DataManager::Instance()->GetEffect(effectID) : nullptr;
  if (effectID && !row) Logger::Warn(kChannel, "No effect in configs ", effectID);
  const std::string path = row ? PathOf(*row) : "";
  if (path.empty() || path.find("CeHuaTest") != std::string::npos) return loaded(nullptr);  // a designer's trial
  ResourceManager::Instance()->LoadResource(path, AsTemplate(loaded));
}

void EffectManager::LoadEffect(const std::string& effectName, Loaded loaded) {
  auto row = effectName.empty() ? nullptr : DataManager::Instance()->GetEffect(effectName);
  if (!effectName.empty() && !row) Logger::Warn(kChannel, "No effect in configs " + effectName);
  const std::string path = row ? PathOf(*row) : "";
  if (path.empty()) return loaded(nullptr);
  ResourceManager::Instance()->LoadResource(path, AsTemplate([loaded, path](Handle<SceneObject> effect) {
                                              if (!effect)
                                                Logger::Error(kChannel, "An effect can't be loaded: " + path);
                                              loaded(effect);
                                            }));
}

void EffectManager::GetEffectPrefab(const std::string& effectName, Loaded loaded) {
  LoadEffect(effectName, [loaded](Handle<SceneObject> effect) {
    // The caller gets a copy of its own; the loaded template stays as it is for the next one.
    if (loaded) loaded(effect ? effect->Copy() : nullptr);
  });
}

// --- the pool ---

Handle<EffectPrefabCtrl> EffectManager::Keep(Handle<SceneObject> effect, const std::string& effectName,
                                             bool isPreload) {
  auto control = effect->Add<EffectPrefabCtrl>();
  effectPrefabs_[effectName].push_back(control);
  // A preloaded copy is finished at once, so that it lies ready in the pool instead of counting as
  // in use.
  if (isPreload) control->finishEffect(true);
  return control;
}

// Sorts out copies that have been destroyed, then picks by age, as Keep appends new ones at the
// end. With A, B and C in the pool and B in use, oldest gives A; otherwise the search runs on and
// ends with C.
Handle<EffectPrefabCtrl> EffectManager::FindFree(const std::string& effectName, bool oldest) {
  auto* effects = effectPrefabs_.Find(effectName);
  if (!effects) return nullptr;
  std::erase_if(*effects, [](auto& effect) { return !effect; });
  Handle<EffectPrefabCtrl> free;
  for (auto& effect : *effects) {
    if (effect->object->ActiveSelf() || effect->isUse) continue;
    free = effect;
    if (oldest) break;
  }
  return free;
}

// place runs at once when a copy is free and after loading otherwise, so callers must capture by
// value what it needs. When loading fails it isn't called at all.
void EffectManager::Provide(const std::string& effectName, Played place, bool oldest) {
  if (auto free = FindFree(effectName, oldest)) return place(free);
  GetEffectPrefab(effectName, Loaded(this, [this, effectName, place](Handle<SceneObject> effect) {
                    if (effect) place(Keep(effect, effectName, false));
                  }));
}

void EffectManager::PreLoadEffect(int32 effectID) {
  if (effectID == 0) return;
  auto row = DataManager::Instance()->GetEffect(effectID);
  if (!row) return Logger::Error(kChannel, "There is no effect ", effectID);
  const std::string name = row->name();
  GetEffectPrefab(name, Loaded(this, [this, name](Handle<SceneObject> effect) { PreLoadEffectObj(effect, name); }));
}
void EffectManager::PreLoadEffectObj(Handle<SceneObject> effect, const std::string& effectName) {
  if (effect) Keep(effect, effectName, true);
}

void EffectManager::PreloadEffectsByIDs(const std::vector<int32>& ids, Action<> preloadFinish, int32 count) {
  std::vector<int32> wanted = ids;
  // A count of 3 with 10 IDs keeps the first 3, more than there are keeps them all, and a negative
  // one means no limit.
  if (count >= 0) wanted.resize(std::min(ids.size(), static_cast<size_t>(count)));
  if (wanted.empty()) return preloadFinish();
  StartRoutine(Preload(std::move(wanted), std::move(preloadFinish)));
}

Routine EffectManager::Preload(std::vector<int32> ids, Action<> preloadFinish) {
  // Starts at the full number: were it counted up request by request, an answer that comes at once
  // could bring it to 0 and report the end too early. Failed effects count down too.
  auto left = std::make_shared<size_t>(ids.size());
  for (int32 id : ids) {
    LoadEffect(id, Loaded(this, [this, left, preloadFinish](Handle<SceneObject> effect) {
                 if (effect) {
                   auto copy = effect->Copy();
                   copy->name = effect->name;
                   Keep(copy, copy->name, true);
                 }
                 if (--*left == 0) preloadFinish();
               }));
    if (AppGlobal::BackGroundLoadingPrioriyLow()) AWAIT(NextFrame());
  }
}

// --- playing ---

static void Begin(EffectPrefabCtrl& effect, const std::string& name, float existTime) {
  effect.effectName = name;
  effect.existTime = existTime;
  effect.StartEffect();
}

static bool HasName(const std::string& effectName) {
  if (effectName.empty()) Logger::Warn(kChannel, "effectname is null or empty");
  return !effectName.empty();
}

void EffectManager::PlayEffectTransform(Handle<SceneObject> place, int32 effectID, Vector3 deltapos, float existTime,
                                        bool isFollowParent, Played played) {
  if (effectID == 0) return;
  auto row = DataManager::Instance()->GetEffect(effectID);
  if (!row) return Logger::Error(kChannel, "There is no effect ", effectID);
  PlayEffectTransform(place, row->name(), deltapos, existTime, isFollowParent, played);
}

void EffectManager::PlayEffectTransform(Handle<SceneObject> place, const std::string& effectName, Vector3 deltapos,
                                        float existTime, bool isFollowParent, Played played) {
  if (!HasName(effectName)) return;
  // A handle whose object has gone looks like one that was never set. isAtPlace remembers the
  // difference; without it an effect for a vanished place would appear in the world at deltapos.
  Provide(effectName, [=, isAtPlace = static_cast<bool>(place)](Handle<EffectPrefabCtrl> effect) {
    if (isAtPlace && !place) return effect->finishEffect(true);  // it has gone while this loaded
    auto& object = *effect->object;
    if (isFollowParent && place) {
      object.SetParent(place, false);
      // As a child it takes deltapos in the parent's space; without following, the same point is
      // worked out once in the world.
      object.localPosition = deltapos;
    } else {
      object.SetPosition(place ? place->TransformPoint(deltapos) : deltapos);
    }
    object.localRotation = Quaternion::identity;
    Begin(*effect, effectName, existTime);
    played(effect);
  });
}

void EffectManager::PlayEffect(Handle<EntityBase> entity, const std::string& effectName, Vector3 deltapos,
                               float existTime, Played played, bool isReverse) {
  if (!HasName(effectName)) return;
  Provide(
      effectName,
      [=, isOnEntity = static_cast<bool>(entity)](Handle<EffectPrefabCtrl> effect) {
        auto model = entity ? entity->m_EntityGo : nullptr;
        if (isOnEntity && !model) return effect->finishEffect(true);
        effect->object->SetPosition(model ? model->TransformPoint(deltapos) : deltapos);
        // By default played comes before the start and can still change the effect; isReverse
        // hands over one that is already running.
        if (!isReverse) played(effect);
        Begin(*effect, effectName, existTime);
        if (isReverse) played(effect);
      },
      true);
}

void EffectManager::StopEffect(const std::string& effectName, Handle<EntityBase> role) {
  auto* found = effectPrefabs_.Find(effectName);
  if (!found) return Logger::Warn(kChannel, "NO Effect in cache");
  // The loop walks over a copy of the list, so a pool that changes during finishEffect doesn't
  // invalidate it.
  const Effects effects = *found;
  for (auto& effect : effects) {
    if (!effect || (role && effect->role != role)) continue;
    effect->finishEffect();
    if (role) return;
  }
}

// Unlike Provide it answers null when loading fails, and it starts nothing. A copy handed out
// still counts as free while it is inactive and isUse is down.
void EffectManager::XoqEmissionGetResourcrs(const std::string& effectName, Loaded loaded) {
  if (!HasName(effectName)) return;
  if (auto free = FindFree(effectName)) return loaded(free->object);
  GetEffectPrefab(effectName, Loaded(this, [this, effectName, loaded](Handle<SceneObject> effect) {
                    if (effect) Keep(effect, effectName, false);
                    loaded(effect);
                  }));
}

// --- effects of actions ---

static Handle<SceneObject> ParentOf(const ActionPlayEffectEventData& data) {
  if (!data.entityGO) return nullptr;
  const std::string& name = data.parentTransformName;
  if (name == "MainCamera" || name == "Main Camera") {
    auto camera = Camera::Main();
    return camera ? camera->object : nullptr;
  }
  if (name.empty() || name == "hero") return data.entityGO;
  // The part up to the first slash is dropped: "hero/Body/Hand" becomes "Body/Hand". Without a
  // slash npos + 1 is 0 and the name stays whole. A node that isn't found falls back to the figure
  // itself.
  auto node = CommonUtil::FindTransform(data.entityGO, name.substr(name.find('/') + 1), true);
  return node ? node : data.entityGO;
}

static void Place(EffectPrefabCtrl& effect, const ActionPlayEffectEventData& data, Handle<SceneObject> parent) {
  auto& object = *effect.object;
  if (data.isFollowParent) {
    object.SetParent(parent);
    // A pooled copy may bring a scale from its last use, so it is set back unless an
    // EffectlocalScale is attached.
    if (!object.Get<EffectlocalScale>()) object.localScale = Vector3::one;
    effect.isfollow = true;
    effect.followParentTime = data.endFollowTime == 0 ? 999 : data.endFollowTime;
  }
  object.SetPosition(parent->TransformPoint(data.deltaPos));
  object.SetEulerAngles(parent->EulerAngles() + parent->TransformVector(data.effectEluAngles));
}

// With 3 s asked for, a longest lifetime of 2 s becomes 3 and one of 5 s stays.
static void LastAtLeast(SceneObject& object, float seconds) {
  for (auto& particles : object.GetAllBelow<ParticleSystem>(true))
    if (particles->main.startLifetime.constantMax < seconds) particles->main.startLifetime = seconds;
}

static void ShowAboveUI(Handle<SceneObject> object) {
  ResourceManager::Instance()->LoadResource(
      EffectManager::OverlayShader,
      [object](Shared<ResLoadParams>, Handle<Object> loaded) {
        auto shader = loaded.As<Shader>();
        if (!shader) return Console::Error("The shader for effects above screens is missing");
        for (auto& particles : object->GetAllBelow<ParticleSystemRenderer>(true))
          if (auto material = particles->OwnMaterial()) material->shader = shader;
      },
      nullptr, AssetKind::Shader);
}

// Effects of hostile images of players look different.
void EffectManager::MarkRoleMonster(EffectPrefabCtrl& effect, Handle<EntityBase> owner) {
  auto monster = owner.As<EnitiyMonsterBase>();
  const bool is = monster && monster->isRoleMonster && monster->GetUnitInfo()->Kyv2NewCamp == Data::CampENERMY;
  // Copies are reused by other owners, so the mark is compared with the last one: materials are
  // touched when it changes, and the keyword goes off again for an owner that isn't such an image.
  if (std::exchange(effect.isRoleMonster, is) == is) return;
  for (auto& particles : effect.object->GetAllBelow<ParticleSystemRenderer>(true))
    for (auto& material : particles->OwnMaterials()) material->EnableKeyword("_EFFECT_POSTPROCESSING", is);
}

void EffectManager::CreateEffect(Shared<ActionPlayEffectEventData> data, Played played) {
  if (!data || data->effectName.empty()) return;
  const std::string name = data->effectName;  // events with several parts go on to the next
  const float existTime = data->effectExistTime;
  Provide(name, [=](Handle<EffectPrefabCtrl> effect) {
    // Looked up now and not at the request, since the owner may have gone or moved while the
    // effect loaded.
    auto parent = ParentOf(*data);
    if (!parent) return effect->finishEffect(true);  // the owner has gone: it is free again
    Place(*effect, *data, parent);
    effect->role = data->entity;
    Begin(*effect, name, existTime);
    if (data->useUnscaledTime) SetRealTime(*effect->object, true);
    if (data->segmentEffect) LastAtLeast(*effect->object, existTime);
    if (data->showUPofUI) ShowAboveUI(effect->object);
    played(effect);
    MarkRoleMonster(*effect, data->entity);
  });
  // Stands outside the callback, so the glass breaks without waiting for the effect to load.
  if (data->entityGO && data->anotherParam == "screen_broken") TestPlayCameraBroken();
}

// --- before the camera ---

void EffectManager::PlayCameraEffect(const std::string& effectName, Vector3 deltapos, float existTime) {
  auto camera = AppGlobal::MainCamera();
  if (!camera && Camera::Main()) camera = Camera::Main()->object;
  if (camera) PlayEffectTransform(camera, effectName, deltapos, existTime, true);
}

void EffectManager::PlayCameraBroken() {
  SoundManager::PlaySound("crunches");
  // Random by up to 0.4 sideways and up or down, 1 along the camera's z axis, and following the
  // camera for its 1 s.
  PlayCameraEffect("E_glass", {Random::Range(-0.4f, 0.4f), Random::Range(-0.4f, 0.4f), 1}, 1);
}
void EffectManager::TestPlayCameraBroken() { StartRoutine(BreakThrice()); }
// Breaks at 0, 0.7 and 1.7 s.
Routine EffectManager::BreakThrice() {
  PlayCameraBroken();
  AWAIT(Seconds(0.7f));
  PlayCameraBroken();
  AWAIT(Seconds(1));
  PlayCameraBroken();
}

// --- without the pool ---

void EffectManager::AttachEffect(Handle<SceneObject> parent, const std::string& path, float seconds) {
  ResourceManager::Instance()->LoadResource(path, AsTemplate([=](Handle<SceneObject> effect) {
                                              if (!effect || !parent) return;
                                              auto copy = effect->Copy(parent);
                                              copy->ResetLocalPose();
                                              // The copy isn't in the pool; this component
                                              // destroys it when its time is over.
                                              auto life = copy->Add<EffectLifeTimeCtrl>();
                                              life->SetDestroyOnEnd(true);
                                              life->SetLifeTimeLen(seconds);
                                            }));
}

void EffectManager::CreateNameEff(Handle<SceneObject> target, const std::string& text, Color color, Vector3 offset,
                                  NameEffType nameType, const std::string& path) {
  ResourceManager::Instance()->LoadResource(path, AsTemplate([=](Handle<SceneObject> label) {
                                              if (!label || !target) return;
                                              auto name =
                                                  label->Copy(GameUIRoots::Instance->fixedLayout0)->Add<NameEffect>();
                                              name->SetColor(color);
                                              name->SetDes(text);
                                              name->SetTarget(target);
                                              name->SetOffset(offset);
                                              name->SetType(nameType);
                                            }));
}

// --- blood on the ground ---

Handle<SceneObject> EffectManager::GetGroundBlood(size_t kind) {
  // Reuses a hidden copy of this kind and makes another when all are showing, so the list grows to
  // the largest number shown at once.
  auto& copies = groundBloods_.at(kind);
  std::erase_if(copies, [](auto& blood) { return !blood; });
  for (auto& blood : copies)
    if (!blood->ActiveSelf()) return blood;
  copies.push_back(groundBlood_.at(kind)->Copy());
  TakeBack(copies.back());
  return copies.back();
}

void EffectManager::addSplatterOnGround(float stay, Vector3 place, int32 /*bloodType*/) {
  // Both must be there, as the kind is drawn at random further down.
  if (!groundBlood_[0] || !groundBlood_[1]) return Logger::Error(kChannel, "The blood on the ground isn't loaded");
  if (stay == 0) {
    Logger::Warn(kChannel, "Blood on the ground stays for no time");
    stay = 3;
  }
  auto blood = GetGroundBlood(static_cast<size_t>(Random::Range(0, 2)));
  blood->SetActive(true);
  if (auto hero = AppGlobal::m_MainPlayer; hero && hero->m_EntityGo) {
    // A hero facing 90 degrees gives 270; the angles around x and z stay the blood's own.
    const Vector3 angles = blood->EulerAngles();
    blood->SetEulerAngles({angles.x, hero->m_EntityGo->EulerAngles().y + 180, angles.z});
  }
  // Comes after the turn, because the offset is turned along with the blood.
  blood->SetPosition(place + blood->TransformVector({2.2f, 2.5f, 0.1f}));
  StartRoutine(HideLater(blood, stay));
}

Routine EffectManager::HideLater(Handle<SceneObject> blood, float seconds) {
  AWAIT(Seconds(seconds));
  // Clear may have destroyed it meanwhile; hidden, it is free for GetGroundBlood again.
  if (blood) blood->SetActive(false);
}
