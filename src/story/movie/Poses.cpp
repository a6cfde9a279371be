// Where the actors of a movie, the hero, the camera and other objects stand, and what they do there.
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexRefresh.h"
#include "level/XoqGameComplexUtil.h"
#include "story/XoqStoryMovie.h"
#include "story/movie/MFE_Base.h"

namespace {

// The state in which a person ends: SetPos plays it on arrival, and SetAction takes it as the rest
// of a person.
constexpr const char* kRest = "standby";

// Whom an event is about.
struct Actor {
  // The name under which SetPos files the position. Each kind of target has its own, so one
  // template can read all their fields.
  static constexpr const char* kPlace = "pos";
  std::string actorName;
  Handle<SceneObject> Get() const { return XoqStoryMovie::GetActor(actorName); }
  void Fields(FieldList& f) { f("actorName", actorName); }
};
struct Hero {
  static constexpr const char* kPlace = "pos";
  Handle<SceneObject> Get() const {  // who has fallen lies where he is, while his friend acts
    // Only a hero who is known to be dead yields nothing, and the events below then skip him.
    // Without a main player the level config is still asked.
    const auto hero = AppGlobal::m_MainPlayer;
    return hero && hero->roleInfo->IsDie ? nullptr : XoqComplexLevelConfig::Instance()->hero();
  }
  void Fields(FieldList&) {}
};
struct MainCamera {
  static constexpr const char* kPlace = "cameraPos";
  Handle<SceneObject> Get() const { return XoqComplexLevelConfig::Instance()->MainCamera(); }
  void Fields(FieldList&) {}
};
struct Thing {
  static constexpr const char* kPlace = "position";
  std::string objectPath;
  Handle<SceneObject> Get() const { return XoqGameComplexUtil::Find(objectPath); }
  void Fields(FieldList& f) { f("objectPath", objectPath); }
};
// Persons face where they go and come to rest afterwards. The camera and other objects do neither.
template <class Who>
constexpr bool kIsPerson = std::is_same_v<Who, Actor> || std::is_same_v<Who, Hero>;

// The hero has a way of his own to stand and to walk with a heavy weapon: "standby_hammer", "walk_hammer".
template <class Who>
std::string OwnWay(const Animator& animator, const std::string& action) {
  // For all but the Hero this is null, so the action comes back unchanged.
  const auto hero = std::is_same_v<Who, Hero> ? AppGlobal::m_MainPlayer : nullptr;
  if (!hero || (hero->fashionInfo && hero->fashionInfo->Holds(kDroversGauntlet))) return action;  // nobody shoulders it
  // The hammer is asked for first. With a sickle "walk" becomes "walk_longsickle"; with neither,
  // the name stays as it is.
  const std::string own = action + (hero->HoldsHammer() ? "_hammer" : hero->HoldsSickle() ? "_longsickle" : "");
  // An animator without the special state gets the plain one, so not every controller needs the
  // variants.
  return animator.HasState(own) ? own : action;
}

// ---- Who is there

class MFE_AddActor final : public MFE_Base {
 public:
  std::string actorName;
  XoqStoryMovie::Pose pose;
  bool inScene = false;  // not the movie's own

  void ExcuteEvent() override { XoqStoryMovie::AddActor(actorName, &pose); }
  void Jump() override {
    MFE_Base::Jump();
    ExcuteEvent();
    auto actor = XoqStoryMovie::GetActor(actorName);
    // The 1 shows the default action as already finished, where SetAction::ExcuteEvent begins with
    // 0. An actor who couldn't be found is skipped.
    if (auto animator = actor ? actor->GetBelow<Animator>() : nullptr) animator->Play(pose.action, 1);
  }
  // Actors that the movie brought are removed. One that belongs to the scene has to survive for a
  // replay, so he is only put 1000 below the ground plane.
  void TSReset() override {
    if (!inScene) return XoqStoryMovie::RemoveActor(actorName);
    if (auto actor = XoqStoryMovie::GetActor(actorName)) actor->SetPosition({0, -1000, 0});
  }
  void Fields(FieldList& f) override {
    f("actorName", actorName)("defaultPos", pose.position)("defaultEluAngle", pose.angles);
    f("defaultAction", pose.action)("inScene", inScene);
  }
};

class MFE_RemoveActor final : public MFE_Base {
 public:
  std::string actorName;
  void ExcuteEvent() override { XoqStoryMovie::RemoveActor(actorName); }
  void Jump() override {
    MFE_Base::Jump();
    ExcuteEvent();
  }
  // Goes through Jump, so the actor is gone at the end even if the event's own moment was never
  // reached. RemoveActor may therefore be asked twice for the same name.
  void Finish() override { Jump(); }
  void Fields(FieldList& f) override { f("actorName", actorName); }
};

template <class Who>
class SetVisible final : public MFE_Base {
 public:
  Who who;
  bool isVisible = false;
  void ExcuteEvent() override {
    if (Handle<SceneObject> go = who.Get()) go->SetActive(isVisible);
  }
  void Jump() override {
    MFE_Base::Jump();
    ExcuteEvent();
  }
  void Fields(FieldList& f) override {
    who.Fields(f);
    f("isVisible", isVisible);
  }
};

// ---- Where

template <class Who>
class SetForward final : public MFE_Base {
 public:
  Who who;
  Vector3 eluAngle;
  float duration = 0;

  void ExcuteEvent() override {
    Handle<SceneObject> go = who.Get();
    if (!go) return;
    if (duration == 0) return go->SetEulerAngles(eluAngle);
    // The start is taken once, here, and the share runs from there to 1. The object can vanish
    // during the turn, so each step tests the handle again.
    Over(duration, [go, from = go->Rotation(), to = Quaternion::Euler(eluAngle)](float share) {
      if (go) go->SetRotation(Quaternion::Lerp(from, to, share));
    });
  }
  void Jump() override {
    MFE_Base::Jump();
    // A turn still under way has to end first, or its next step would overwrite the final angles.
    Stop();
    if (Handle<SceneObject> go = who.Get()) go->SetEulerAngles(eluAngle);
  }
  void Finish() override {
    MFE_Base::Finish();
    if constexpr (!std::is_same_v<Who, Actor>) Stop();  // hero and camera belong to the game again
  }
  void Fields(FieldList& f) override {
    who.Fields(f);
    f("eluAngle", eluAngle)("duration", duration);
  }
};

// People walk there, looking ahead, and rest at the end.
template <class Who>
class SetPos final : public MFE_Base {
 public:
  Who who;
  Vector3 pos;
  float duration = 0;

  void ExcuteEvent() override {
    Handle<SceneObject> go = who.Get();
    if (!go) return;
    const Vector3 from = go->Position(), to = Goal(from), way = to - from;
    // The height is left out of the direction, so that a person who goes up or down a slope
    // doesn't tilt.
    if (kIsPerson<Who>) go->SetForward({way.x, 0, way.z});
    // A move without duration ends here and doesn't call Arrive: the person keeps the action that
    // he is playing. Jump, by contrast, does call it.
    if (duration == 0) return go->SetPosition(to);
    // Otherwise the walking animation would push the actor on while the steps below set his
    // position, and he would move twice.
    if (std::is_same_v<Who, Actor>) HoldRootMotion(go);
    Over(duration, [this, go, from, to](float share) {
      if (!go) return;
      Vector3 place = Vector3::Lerp(from, to, share);
      // From (0, 0, 0) to (4, 2, 0) at share 0.5 an actor stands at x = 2, but at the height he
      // has at that moment. Jump sets the height of the goal, too.
      if (std::is_same_v<Who, Actor>) place.y = go->Position().y;  // on its own ground
      go->SetPosition(place);
      if (share == 1) Arrive(go);
    });
  }
  void Jump() override {
    MFE_Base::Jump();
    Stop();
    Handle<SceneObject> go = who.Get();
    if (!go) return;
    // If the walk had already begun, Goal returns what it found then, so a jump out of the middle
    // ends in the same place.
    go->SetPosition(Goal(go->Position()));
    Arrive(go);
  }
  // A replay may start from elsewhere, so the goal is worked out anew. Root motion is given back
  // here because a walk that was broken off never reached Arrive.
  void TSReset() override {
    MFE_Base::TSReset();
    goal_.reset();
    FreeRootMotion();
  }
  void Finish() override {
    MFE_Base::Finish();
    // Only actors have their root motion held, so stopping the others midway leaves nothing to
    // give back.
    if constexpr (!std::is_same_v<Who, Actor>) Stop();
  }
  void Fields(FieldList& f) override {
    who.Fields(f);
    f(Who::kPlace, pos)("duration", duration);
  }

 private:
  // Friends who start a level side by side arrive side by side; later the guest comes to stand beside the host.
  Vector3 Goal(const Vector3& from) {
    // Fixed at the first call: later ones come with a position on the way, which would no longer
    // match any start.
    if (goal_) return *goal_;
    goal_ = pos;
    if (!std::is_same_v<Who, Hero> || !AppGlobal::isInPvp || !XoqComplexRefresh::instance) return pos;
    const auto starts = XoqComplexRefresh::instance->GetGroupPos(1);
    // In the first battle whoever stands within 0.5 of a start keeps its offset from the first
    // one. With starts at x = 0 and 2 and pos at x = 10, a hero at x = 2.1 goes to 12, and one at
    // 0 to 10.
    if (BattleSceneManager::Instance()->CurBattleIndex == 0) {
      for (auto& start : starts)
        if (Vector3::Distance(start->Position(), from) < 0.5f) *goal_ += start->Position() - starts[0]->Position();
    } else if (starts.size() > 1 && AppGlobal::isJustCliect()) {
      // Only the direction between the first two starts counts, not their distance: if they lie 5
      // apart along x, the goal still moves by 1.2.
      constexpr float kBeside = 1.2f;  // m: both reach what the film is about
      *goal_ += (starts[1]->Position() - starts[0]->Position()).Normalized() * kBeside;
    }
    return *goal_;
  }
  void HoldRootMotion(Handle<SceneObject> go) {
    Handle<Animator> animator = go->GetBelow<Animator>();
    if (!animator || !animator->applyRootMotion) return;
    // Only an animator that had root motion is remembered, so FreeRootMotion doesn't switch it on
    // where it was off.
    animator->applyRootMotion = false;
    held_ = animator;
  }
  void FreeRootMotion() {
    if (held_) held_->applyRootMotion = true;
    held_ = nullptr;
  }
  void Arrive(Handle<SceneObject> go) {
    FreeRootMotion();
    if (!kIsPerson<Who>) return;
    if (Handle<Animator> animator = go->GetBelow<Animator>()) animator->Play(OwnWay<Who>(*animator, kRest));
  }
  Handle<Animator> held_;
  std::optional<Vector3> goal_;
};

// ---- What they do

template <class Who>
class SetAction final : public MFE_Base {
 public:
  Who who;
  std::string action;
  std::string rest = kIsPerson<Who> ? kRest : "";  // afterwards; empty: it stays as the action leaves it
  bool isEnterStandby = true;

  void ExcuteEvent() override {
    auto animator = GetAnimator();
    if (!animator) return;
    animator->Play(OwnWay<Who>(*animator, action), 0);
    // The name of the rest is settled now, with the weapon held at the start of the action, and
    // not when the routine gets to it.
    if (Rests()) return_ = StartRoutine(ReturnTo(animator, OwnWay<Who>(*animator, rest)));
  }
  void Jump() override {
    MFE_Base::Jump();
    // Otherwise the routine would still play the rest later, over whatever follows the jump.
    StopRoutine(return_);
    if (auto animator = GetAnimator())
      Rests() ? animator->Play(OwnWay<Who>(*animator, rest), 0) : animator->Play(OwnWay<Who>(*animator, action), 1);
  }
  void TSReset() override { StopRoutine(return_); }
  void Finish() override {
    MFE_Base::Finish();
    // Objects other than persons still return to their rest after the event is over.
    if (kIsPerson<Who>) StopRoutine(return_);
  }
  void Fields(FieldList& f) override {
    who.Fields(f);
    // Persons can't name another rest, so theirs stays "standby". Things have no switch: an empty
    // resumeAnimName is what keeps them from resting.
    if (kIsPerson<Who>)
      f("actionName", action)("isEnterStandby", isEnterStandby);
    else
      f("animName", action)("resumeAnimName", rest);
  }

 private:
  bool Rests() const { return isEnterStandby && !rest.empty(); }
  Handle<Animator> GetAnimator() const {
    Handle<SceneObject> go = who.Get();
    return go ? go->GetBelow<Animator>() : nullptr;
  }
  Handle<RoutineRun> return_;
};

// Ties the class names in movie data to the templates above, so one template serves several names:
// SetPos alone stands behind four rows.
constexpr FrameEventClass kRows[] = {
    {"XoqGame.complex.MFE_AddActor", ComponentType::Of<MFE_AddActor>},
    {"XoqGame.complex.MFE_RemoveActor", ComponentType::Of<MFE_RemoveActor>},
    {"XoqGame.complex.MFE_SetActorVisible", ComponentType::Of<SetVisible<Actor>>},
    {"XoqGame.complex.MFE_SetActorForward", ComponentType::Of<SetForward<Actor>>},
    {"XoqGame.complex.MFE_SetActorPos", ComponentType::Of<SetPos<Actor>>},
    {"XoqGame.complex.MFE_SetActorAction", ComponentType::Of<SetAction<Actor>>},
    {"XoqGame.complex.MFE_SetHeroVisible", ComponentType::Of<SetVisible<Hero>>},
    {"XoqGame.complex.MFE_SetHeroForward", ComponentType::Of<SetForward<Hero>>},
    {"XoqGame.complex.MFE_SetHeroPos", ComponentType::Of<SetPos<Hero>>},
    {"XoqGame.complex.MFE_SetHeroAction", ComponentType::Of<SetAction<Hero>>},
    {"XoqGame.complex.MFE_SetCameraForward", ComponentType::Of<SetForward<MainCamera>>},
    {"XoqGame.complex.MFE_SetCameraPos", ComponentType::Of<SetPos<MainCamera>>},
    {"XoqGame.complex.MFE_SetObjectVisible", ComponentType::Of<SetVisible<Thing>>},
    {"XoqGame.complex.MFE_SetObjectPosition", ComponentType::Of<SetPos<Thing>>},
    {"XoqGame.complex.MFE_SetSceneObjAnim", ComponentType::Of<SetAction<Thing>>},
};

}  // namespace

std::span<const FrameEventClass> PoseEvents() { return kRows; }
