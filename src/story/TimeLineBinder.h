#pragma once
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/animation/SpringBone.h"
#include "engine/render/Light.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/TimelineDirector.h"

struct TrankBindInfo {
  std::string TrackName;
  std::string SceneObjectName;  // a path; or "child#parent" for what can't be found by itself. Empty: nobody
  void Fields(FieldList& f) { f("TrackName", TrackName)("SceneObjectName", SceneObjectName, Optional); }
};

// Timelines are made without the hero, the camera and the scene. This one, on the object of the director, brings them
// together whenever it is switched on, lets it play, and frees the hero when it is switched off.
class TimeLineBinder : public Component {
 public:
  std::vector<std::string> bindMainCameraTracks, bindHeroTracks;
  std::vector<TrankBindInfo> bindInfo;
  std::vector<std::string> ValaTracks, IreneTracks, ChaosTracks;  // each for one job only
  Handle<SceneObject> parentObj;                                  // where the hero stands meanwhile
  int32 refreshPosID = 0;                                         // spawn points where he stands afterwards
  bool refreshBind = true;                                        // false: binds each time, not only the first

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 protected:
  virtual void UpdateBinder() {}

 private:
  void Bind();
  void TakeHero();
  void MuteOtherJobs();
  void HideWeapons();
  void BindByName(const TrankBindInfo& info);
  Routine PlayLater();

  Handle<TimelineDirector> director_;
  std::vector<Handle<SpringBone>> DyBone_;     // switched on for it
  std::vector<Handle<SceneObject>> WeaponTF_;  // hidden for it
  bool isBind_ = false, hasHero_ = false;
};

// In the library, where the hero's own figure plays along: the track of his job gets it.
class TimeLineBookCtrl final : public TimeLineBinder {
 public:
  void Awake() override;

 private:
  void UpdateBinder() override;
  std::vector<size_t> index_;  // entries that name nobody
};

// Lets a timeline go through two clips by hand: 0 to 1 is their first 10 s.
class TimeLineMainCityEffAnimCtrl final : public Component {
 public:
  Handle<Animation> SacrificeAnima, SaviorAnima;
  float SacrificeRate = 0, SaviorRate = 0;
  void Update() override;
  void Fields(FieldList& f) override {
    f("SacrificeAnima", SacrificeAnima)("SaviorAnima", SaviorAnima)("SacrificeRate", SacrificeRate, Optional);
    f("SaviorRate", SaviorRate, Optional);
  }
};

// A timeline has lights of its own: while it is on, these are out.
class TimelineLightController final : public Component {
 public:
  std::vector<Handle<Light>> lights;
  void OnEnable() override { Switch(false); }
  void OnDisable() override { Switch(true); }
  void Fields(FieldList& f) override { f("lights", lights); }

 private:
  void Switch(bool on);
};

// Points the virtual camera on its object at something in the scene.
class VirtualCameraBinder final : public Component {
 public:
  std::string FollowSceneObjName, LookAtSceneObjName;
  void Start() override;
  void Fields(FieldList& f) override {
    f("FollowSceneObjName", FollowSceneObjName, Optional)("LookAtSceneObjName", LookAtSceneObjName, Optional);
  }
};

namespace TimelineMangaer {
// "asset,path of its parent": plays it once. The main camera is off meanwhile.
void PlayOneTimeline(const std::string& param);
}  // namespace TimelineMangaer
