/*
 * Fits timelines to the running game. Enabling a binder runs UpdateBinder, then Bind, which gives
 * tracks their scene objects, takes over the hero and empties the tracks of other jobs; the
 * director starts a frame later. Disabling it undoes what hasHero_, DyBone_ and WeaponTF_ have
 * recorded. The library's binder writes the hero's name into one entry, which Bind then looks up
 * like the rest. The small parts at the end pose clips, switch lights, aim cameras and play single
 * timelines.
 */
#include "story/TimeLineBinder.h"

#include "app/AppGlobal.h"
#include "battle/action/AdditiveMove.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "content/ResourceManager.h"
#include "core/TimerBehaviour.h"
#include "data/KnownIds.h"
#include "engine/physics/CharacterController.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/timeline/VirtualCamera.h"
#include "lang/Text.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "ui/SmallWords.h"

// ---- On and off

void TimeLineBinder::Awake() {
  director_ = Get<TimelineDirector>();
  // PlayLater starts it instead, once Bind has filled the tracks.
  director_->playOnAwake = false;
}

void TimeLineBinder::OnEnable() {
  UpdateBinder();
  Bind();
  StartRoutine(PlayLater());
}

Routine TimeLineBinder::PlayLater() {
  AWAIT(NextFrame());
  director_->Play();
}

// With refreshBind set, only the first enabling gets past the first line; hero and weapons are
// left alone later on.
void TimeLineBinder::Bind() {
  if (isBind_ && refreshBind) return;
  isBind_ = true;
  if (auto camera = AppGlobal::MainCamera(); camera && !bindMainCameraTracks.empty()) {
    camera->GetOrAdd<VirtualCameraBrain>();
    for (auto& track : bindMainCameraTracks) director_->Bind(track, camera);
  }
  if (auto hero = AppGlobal::m_MainPlayer; hero && hero->m_EntityGo) {
    if (!bindHeroTracks.empty()) TakeHero();
    MuteOtherJobs();
    HideWeapons();
  }
  for (auto& info : bindInfo) BindByName(info);
}

// The whole name is tried first. Only then is "door#House/Room" split: House/Room is found in the
// scene and door below it. A name that leads nowhere leaves the track as it was.
void TimeLineBinder::BindByName(const TrankBindInfo& info) {
  if (info.SceneObjectName.empty()) return;
  auto found = Scenes::Find(info.SceneObjectName);
  const auto parts = Split(info.SceneObjectName, '#');
  if (!found && parts.size() == 2)
    if (auto parent = Scenes::Find(parts[1])) found = parent->Find(parts[0]);
  if (found) director_->Bind(info.TrackName, found);
}

// ---- The hero

static void SetMoving(SceneObject& actor, bool moves) {
  if (auto controller = actor.Get<CharacterController>()) controller->SetEnabled(moves);
  if (auto move = actor.Get<AdditiveMove>()) move->SetEnabled(moves);
}

// hasHero_ tells OnDisable that there is a hero to give back. The parent is set before
// localPosition, as the zero is meant relative to parentObj.
void TimeLineBinder::TakeHero() {
  auto hero = AppGlobal::m_MainPlayer;
  auto actor = hero->m_ActorCtrl->object;
  hasHero_ = true;
  hero->ApplyRootMotion(false);
  actor->SetParent(parentObj);
  actor->localPosition = {};
  SetMoving(*actor, false);
  // Only bones that were off go into DyBone_, so that OnDisable leaves on those that were on
  // before.
  for (auto bone : actor->GetAllBelow<SpringBone>(true)) {
    if (bone->Enabled()) continue;
    bone->SetEnabled(true);
    DyBone_.push_back(bone);
  }
  for (auto& track : bindHeroTracks) director_->Bind(track, hero->m_EntityGo);
}

// Binding nullptr empties a track. kMaren keeps ValaTracks, kGorran keeps IreneTracks, and
// ChaosTracks are for neither.
void TimeLineBinder::MuteOtherJobs() {
  auto mute = [this](const std::vector<std::string>& tracks) {
    for (auto& track : tracks) director_->Bind(track, nullptr);
  };
  const int32 job = Store()->RoleJob();
  if (job != kMaren) mute(ValaTracks);
  if (job != kGorran) mute(IreneTracks);
  if (job == kMaren || job == kGorran) mute(ChaosTracks);
  if (job != kGorran || IreneTracks.size() < 2) return;
  // She looks different with each of her weapons.
  const std::vector<std::string> looks[] = {{"irene"}, {"irene_23", "irene23"}, {"irene_24", "irene24"}};
  // Type 1 keeps irene_23 and irene23 and empties the tracks of the two other looks. A negative
  // type becomes a huge size_t, fails the test of the loop and empties none.
  const auto own = static_cast<size_t>(Store()->JobSkillType());
  for (size_t i = 0; i < std::size(looks) && own < std::size(looks); i++)
    if (i != own) mute(looks[i]);
}

// The paths start below the actor's object and must follow the hierarchy of the models bone by
// bone. The range is checked before the cast, since type indexes kModels.
static std::vector<std::string> WeaponPaths(int32 job, int32 skillType) {
  if (skillType < 0 || skillType > 2) return {};
  const auto type = static_cast<size_t>(skillType);
  if (job == kMaren) {
    constexpr const char* kModels[] = {"role03_pf", "role03_assassins_pf", "role03_warriors_pf"};
    std::vector<std::string> paths;
    for (bool isRight : {true, false}) {
      std::string path = std::string(kModels[type]) + "(Clone)/Bip001/Bip001 Pelvis/Bip001 Spine/Bip001 Spine1";
      for (auto bone : {"Clavicle", "UpperArm", "Forearm", "Hand"})
        path += std::string(isRight ? "/Bip001 R " : "/Bip001 L ") + bone;
      paths.push_back(path + (isRight ? "/weapon_hand_right" : "/weapon_hand_left"));
    }
    return paths;
  }
  if (job != kGorran) return {};
  switch (type) {
    case 0:
      return {"role04_irene_pf(Clone)/Shortgunb", "role04_irene_pf(Clone)/Shortgunw", "role04_irene_pf(Clone)/Sniperw"};
    case 1: return {"role05_irene_caster_pf(Clone)/Shortgund", "role05_irene_caster_pf(Clone)/Sniperb"};
    default: return {"role06_irene_gunner_pf(Clone)/Shortgunh_left", "role06_irene_gunner_pf(Clone)/Shortgunh_right"};
  }
}

void TimeLineBinder::HideWeapons() {
  auto net = Store();
  const int32 level = net->InstEnterId();
  if (level != kPrologue && level != 1064 && level != 1065) return;
  for (auto& path : WeaponPaths(net->RoleJob(), net->JobSkillType()))
    if (auto weapon = AppGlobal::m_MainPlayer->m_ActorCtrl->object->Find(path)) {
      weapon->SetActive(false);
      WeaponTF_.push_back(weapon);
    }
}

void TimeLineBinder::OnDisable() {
  auto hero = AppGlobal::m_MainPlayer;
  // std::exchange clears each record as it is read, so a second disabling finds nothing to undo.
  if (std::exchange(hasHero_, false) && hero && hero->m_ActorCtrl) {
    hero->ApplyRootMotion(true);
    SetMoving(*hero->m_ActorCtrl->object, true);
    hero->m_ActorCtrl->object->SetParent(nullptr);
  }
  for (auto& bone : std::exchange(DyBone_, {}))
    if (bone) bone->SetEnabled(false);
  for (auto& weapon : std::exchange(WeaponTF_, {})) Show(weapon, true);
  // Comes after SetParent(nullptr), so that the hero is placed free of parentObj. Only the first
  // point of the group counts.
  if (refreshPosID == 0 || !hero) return;
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(refreshPosID);
  if (!places.empty()) hero->SetPosition(places[0]->Position(), places[0]->Forward());
}

void TimeLineBinder::Fields(FieldList& f) {
  f("bindMainCameraTracks", bindMainCameraTracks, Optional)("bindHeroTracks", bindHeroTracks, Optional);
  f("bindInfo", bindInfo, Optional)("ValaTracks", ValaTracks, Optional)("IreneTracks", IreneTracks, Optional);
  f("ChaosTracks", ChaosTracks, Optional)("parentObj", parentObj, Optional)("refreshPosID", refreshPosID, Optional);
  f("refreshBind", refreshBind, Optional);
}

// ---- The library

void TimeLineBookCtrl::Awake() {
  TimeLineBinder::Awake();
  refreshBind = false;
  // Noted once, while the names are still empty: after UpdateBinder has filled one in, it couldn't
  // be told from the others.
  for (size_t i = 0; i < bindInfo.size(); i++)
    if (bindInfo[i].SceneObjectName.empty()) index_.push_back(i);
}

// For kGorran, type 0 wants irene without 23 or 24, type 1 wants 23 and any other type 24. So
// irene_23 fails for 0 and fits 1.
static bool IsTrackOf(const std::string& track, int32 job, int32 skillType) {
  auto has = [&](const char* word) { return track.find(word) != std::string::npos; };
  if (job == kMaren) return has("role03");
  if (job != kGorran) return false;
  return skillType == 0 ? has("irene") && !has("23") && !has("24") : has(skillType == 1 ? "23" : "24");
}

// A single nameless entry gets the hero whatever its track is called; of several, the first that
// fits his job and skill type.
void TimeLineBookCtrl::UpdateBinder() {
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero || !hero->m_EntityGo) return;
  auto net = Store();
  for (size_t i : index_) {
    if (index_.size() > 1 && !IsTrackOf(bindInfo[i].TrackName, net->RoleJob(), net->JobSkillType())) continue;
    bindInfo[i].SceneObjectName = hero->m_EntityGo->name;
    return;
  }
}

// ---- Small ones

void TimeLineMainCityEffAnimCtrl::Update() {
  auto show = [](Animation& animation, float rate) {
    constexpr float kSeconds = 10;
    animation.Play();
    auto state = animation.State();
    if (!state) return;
    state->enabled = true;
    // Speed 0 holds the clip at the time set here: a rate of 0.25 shows it at 2.5 s. The state is
    // enabled just for Sample, so it doesn't play on by itself.
    state->speed = 0;
    state->time = rate * kSeconds;
    animation.Sample();
    state->enabled = false;
  };
  show(*SacrificeAnima, SacrificeRate);
  show(*SaviorAnima, SaviorRate);
}

void TimelineLightController::Switch(bool on) {
  for (auto& light : lights) Show(light, on);
}

void VirtualCameraBinder::Start() {
  auto camera = Get<VirtualCamera>();
  if (auto target = Scenes::Find(FollowSceneObjName)) camera->follow = target;
  if (auto target = Scenes::Find(LookAtSceneObjName)) camera->lookAt = target;
}

void TimelineMangaer::PlayOneTimeline(const std::string& param) {
  const auto parts = Split(param, ',');
  auto parent = parts.size() > 1 ? Scenes::Find(parts[1]) : nullptr;
  if (!parent) return;
  // The callback tests parent again, since it may have gone during the load.
  ResourceManager::Instance()->LoadResource(parts[0], [parent](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto model = loaded.As<SceneObject>();
    if (!model || !parent) return;
    auto timeline = model->Copy(parent);
    auto director = timeline->Get<TimelineDirector>();
    auto camera = Camera::Main();
    if (camera) camera->SetEnabled(false);
    // Without a director the time is 0, and the copy goes as soon as the timer fires.
    TimerBehaviour::After(director ? director->Duration() : 0, [timeline, camera] {
      if (camera) camera->SetEnabled(true);
      if (timeline) Destroy(timeline);
    });
  });
}
