#pragma once
#include <vector>

#include "engine/scene/Component.h"

class Light;

// The lights of the stage on which roles are created: general ones, and a set for each job.
class LightCtrl final : public Component {
 public:
  static inline Handle<LightCtrl> instance;  // the latest
  Handle<SceneObject> realtime_light, realtime_light1003, realtime_light1006, realtime_light1009;

  void Enter(int32 job);  // the job's lights in place of the general ones
  void Back(int32 job);

  void Awake() override;
  void Fields(FieldList& f) override;

 private:
  struct LightSet {
    Handle<SceneObject> root;
    std::vector<std::pair<Handle<Light>, float>> lights;  // with the intensity that they have by themselves
  };
  static LightSet Take(Handle<SceneObject> root);
  static void Fade(const LightSet& set, bool in);
  void FadeJob(int32 job, bool in) const;
  LightSet general_, job1003_, job1006_, job1009_;
};
