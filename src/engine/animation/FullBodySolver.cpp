/*
 * Bends figures on top of their animated pose and takes the bending back. ReleaseAll restores the
 * rotations kept in bent_, the animation then poses the bones, and SolveAll gathers the pushes and
 * bends again. Without the release, a pose already bent could become the start of the next bend.
 */
#include "engine/animation/FullBodySolver.h"

#include "engine/scene/Time.h"

void FullBodySolver::ReleaseAll() {
  all_.Run("solver", [](FullBodySolver& solver) { solver.Release(); });
}

// While time stands, bodies stay as they were bent.
void FullBodySolver::SolveAll() {
  all_.Run("solver", [](FullBodySolver& solver) {
    if (Time::deltaTime > 0) {
      OffsetModifier::Prepare(solver);
      // Emptying offsets_ makes a push last for one solve. While time stands, solved_ keeps the
      // last pushes and Bend repeats them after the release.
      solver.solved_ = std::exchange(solver.offsets_, {});
    }
    solver.Bend();
  });
}

// Once out of the list, ReleaseAll no longer reaches it, so the bones go back here.
void FullBodySolver::OnDisable() {
  all_.Remove(this);
  Release();
}

void FullBodySolver::Release() {
  for (auto& [bone, rotation] : bent_)
    if (bone) bone->localRotation = rotation;
  bent_.clear();
}

void FullBodySolver::Bend() {
  auto pushed = [this](BodyEffector effector) { return solved_[static_cast<size_t>(effector)]; };
  const Vector3 shoulders = (pushed(BodyEffector::LeftShoulder) + pushed(BodyEffector::RightShoulder)) * 0.5f;
  // The trunk goes first, as the limbs are then measured from where it has carried them.
  if (!spine.empty()) Turn(spine[0], head, pushed(BodyEffector::Body) + shoulders + pushed(BodyEffector::Head));
  Turn(leftArm.upper, leftArm.end, pushed(BodyEffector::LeftHand));
  Turn(rightArm.upper, rightArm.end, pushed(BodyEffector::RightHand));
  Turn(leftLeg.upper, leftLeg.end, pushed(BodyEffector::LeftThigh) + pushed(BodyEffector::LeftFoot));
  Turn(rightLeg.upper, rightLeg.end, pushed(BodyEffector::RightThigh) + pushed(BodyEffector::RightFoot));
}

// Turns bone until tip lies in the direction of its pushed place, at unchanged distance: a limb
// reaching 1 m down and pushed 1 m forward swings by 45 degrees.
void FullBodySolver::Turn(Handle<SceneObject> bone, Handle<SceneObject> tip, Vector3 way) {
  if (!bone || !tip || way == Vector3::zero) return;
  const Vector3 limb = tip->Position() - bone->Position();
  bent_.emplace_back(bone, bone->localRotation);
  bone->SetRotation(Quaternion::FromToRotation(limb, limb + way) * bone->Rotation());
}

void FullBodySolver::Fields(FieldList& f) {
  f("pelvis", pelvis, Optional)("head", head, Optional)("spine", spine, Optional)("rootUp", rootUp, Optional);
  f("leftArm", leftArm, Optional)("rightArm", rightArm, Optional);
  f("leftLeg", leftLeg, Optional)("rightLeg", rightLeg, Optional);
}

void OffsetModifier::OnEnable() {
  if (!ik) ik = Get<FullBodySolver>();
  all_.Add(this);
}

void OffsetModifier::Prepare(const FullBodySolver& solver) {
  all_.Run("OnModifyOffset", [&](OffsetModifier& modifier) {
    if (modifier.weight > 0 && modifier.ik.Get() == &solver) modifier.OnModifyOffset();
  });
}
