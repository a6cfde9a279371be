#include "engine/animation/FullBodySolver.h"

#include "engine/scene/Time.h"

void FullBodySolver::SolveAll() {
  if (Time::deltaTime <= 0) return;
  all_.Run("solver", [](FullBodySolver& solver) {
    OffsetModifier::Prepare(solver);
    solver.offsets_ = {};
  });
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
