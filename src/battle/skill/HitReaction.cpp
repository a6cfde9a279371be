/*
 * Makes bodies flinch under hits by pushing the effectors of a FullBodySolver along curves that
 * last one second. A hit picks the set of parts for its strength and starts those with the struck
 * collider; OnModifyOffset then advances the active set and adds its offsets to the solver. AddTo
 * gives a model its solver and bones, and LoadXML fills the sets from a file, finding bones by
 * name. IKHitTrigger turns contacts into hits.
 */
#include "battle/skill/HitReaction.h"

#include "core/Xml.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataFiles.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Time.h"

// ---- One part of the body

void HitPointEffector::Hit(Vector3 by) {
  // Whatever part is struck, the body is to move along. The link is added on the first hit and
  // stays; its weight is that of the left shoulder, or 1 without one.
  if (std::ranges::none_of(effectorLinks, [](auto& link) { return link.effector == BodyEffector::Body; })) {
    float weight = 1;
    for (auto& link : effectorLinks)
      if (link.effector == BodyEffector::LeftShoulder) weight = link.weight;
    effectorLinks.push_back({BodyEffector::Body, weight});
  }
  // A timer below 1 means that a flinch is still running. The new one then fades over from the
  // offsets reached, which the next line keeps, instead of jumping to its own start.
  if (timer < 1) crossFader = 0;
  for (auto& link : effectorLinks) link.lastValue = link.current;
  timer = 0;
  force = by;
}

void HitPointEffector::Push(FullBodySolver& own, float weight) {
  if (timer >= 1) return;
  // Stops at exactly 1, so the end of the curves is applied once before the check above ends the
  // flinch.
  timer = std::min(timer + Time::deltaTime, 1.0f);
  // With a crossFadeTime of 0.1 s and frames of 0.02 s it grows by 0.2 and is done after five. A
  // time of 0 takes over at once and avoids the division.
  crossFader = crossFadeTime > 0 ? std::min(crossFader + Time::deltaTime / crossFadeTime, 1.0f) : 1;
  // Scaled by the force, so the upward curve answers to its strength as the one along it does.
  const Vector3 up = own.rootUp * force.Length();
  const Vector3 offset =
      (force * offsetInForceDirection.Evaluate(timer) + up * offsetInUpDirection.Evaluate(timer)) * weight;
  for (auto& link : effectorLinks) {
    // A link with a solver of its own moves that one instead. Offsets are added up because several
    // parts and links can push the same effector.
    link.current = Vector3::Lerp(link.lastValue, offset * link.weight, crossFader);
    (link.EffectIK ? *link.EffectIK : own).Offset(link.effector) += link.current;
  }
}

// ---- The body

void HitReaction::Hit(Vector3 force, Vector3 /*point*/, int32 strength) {
  if (strength == -1) return;
  // An unknown strength falls back to 0. The active strength needs its own check because its set
  // is not in the map.
  UsePower(effectorLinkPowers.contains(strength) || strength == HitPower ? strength : 0);
  // Without a struck collider the first part of the set stands in. A collider that no part has
  // moves nothing.
  if (!tcollider && !effectorHitPoints.empty()) tcollider = effectorHitPoints[0].collider;
  for (auto& part : effectorHitPoints)
    if (part.collider == tcollider) part.Hit(force);
}

// Exactly one set is active, in effectorHitPoints, and the others wait in the map. With 0 active
// and 1 and 2 waiting, a call with 2 leaves 0 and 1 in the map. An unknown strength changes
// nothing.
void HitReaction::UsePower(int32 strength) {
  auto* other = effectorLinkPowers.Find(strength);
  if (strength == HitPower || !other) return;
  // Moved out before the erase, which ends the life of what other points to.
  auto next = std::move(*other);
  effectorLinkPowers.erase(strength);
  // Files the old set under its old strength, so HitPower may change only afterwards.
  effectorLinkPowers[HitPower] = std::exchange(effectorHitPoints, std::move(next));
  HitPower = strength;
}

bool HitReaction::InProgress() const {
  return std::ranges::any_of(effectorHitPoints, [](auto& part) { return part.timer < 1; });
}

void HitReaction::OnModifyOffset() {
  for (auto& part : effectorHitPoints) part.Push(*ik, weight);
}

void HitReaction::AddTo(Handle<SceneObject> model) {
  if (model->Get<HitReaction>()) return;
  // "L Hand" looks for "Bip001 L Hand", so the model's bones have to carry this prefix.
  auto bone = [&](const std::string& name) { return model->FindBelow("Bip001 " + name); };
  auto limb = [&](const char* upper, const char* lower, const char* end) {
    return FullBodySolver::Limb{bone(upper), bone(lower), bone(end)};
  };
  auto body = model->GetOrAdd<FullBodySolver>();
  body->pelvis = bone("Pelvis");
  body->head = bone("Head");
  if (auto spine = bone("Spine")) body->spine = {spine};
  body->leftArm = limb("L UpperArm", "L Forearm", "L Hand");
  body->rightArm = limb("R UpperArm", "R Forearm", "R Hand");
  body->leftLeg = limb("L Thigh", "L Calf", "L Foot");
  body->rightLeg = limb("R Thigh", "R Calf", "R Foot");
  model->Add<HitReaction>();
}

// ---- Its file

Handle<SceneObject> HitReaction::BoneOf(const std::string& name) const {
  // Files may be read before ik is set, so the solver on the same object serves as well.
  auto body = ik ? ik : Get<FullBodySolver>();
  if (!body) return nullptr;
  // An index past the end gives no bone. With the single spine bone that AddTo sets, "Chest" finds
  // none, and ReadPower skips such a part.
  auto spine = [&](size_t i) { return i < body->spine.size() ? body->spine[i] : Handle<SceneObject>(); };
  // Files name parts in English or Chinese, so several bones are listed twice. A new name needs a
  // row here, or its parts are skipped.
  const std::pair<std::string_view, Handle<SceneObject>> bones[] = {{"Hips", body->pelvis},
                                                                    {"Chest", spine(1)},
                                                                    {"胸部", spine(1)},
                                                                    {"Spine", spine(0)},
                                                                    {"腹部", spine(0)},
                                                                    {"Head", body->head},
                                                                    {"LeftUpperArm", body->leftArm.upper},
                                                                    {"左臂", body->leftArm.upper},
                                                                    {"LeftLowerArm", body->leftArm.lower},
                                                                    {"LeftHand", body->leftArm.end},
                                                                    {"左手", body->leftArm.end},
                                                                    {"RightUpperArm", body->rightArm.upper},
                                                                    {"右臂", body->rightArm.upper},
                                                                    {"RightLowerArm", body->rightArm.lower},
                                                                    {"RightHand", body->rightArm.end},
                                                                    {"右手", body->rightArm.end},
                                                                    {"LeftUpperLeg", body->leftLeg.upper},
                                                                    {"左腿", body->leftLeg.upper},
                                                                    {"LeftLowerLeg", body->leftLeg.lower},
                                                                    {"左小腿", body->leftLeg.lower},
                                                                    {"LeftFoot", body->leftLeg.end},
                                                                    {"RightUpperLeg", body->rightLeg.upper},
                                                                    {"右腿", body->rightLeg.upper},
                                                                    {"RightLowerLeg", body->rightLeg.lower},
                                                                    {"右小腿", body->rightLeg.lower},
                                                                    {"RightFoot", body->rightLeg.end}};
  for (auto& [known, bone] : bones)
    if (known == name) return bone;
  return nullptr;
}

static AnimationCurve ReadCurve(const XmlNode& part, const char* name, AnimationCurve otherwise) {
  auto curve = part.FirstBelow(name);
  // The default is for a missing curve; one that is there without keys stays empty.
  if (!curve) return otherwise;
  AnimationCurve read;
  auto number = [](const XmlNode& key, const char* attribute) { return Ex::ParseFloat(key.Attribute(attribute, "")); };
  for (auto& key : curve.Children())
    read.keys.push_back(
        {number(key, "time"), number(key, "value"), number(key, "inTangent"), number(key, "outTangent")});
  return read;
}

// Goes down through all levels, so links count for the part however deeply they are nested.
static void ReadLinks(const XmlNode& node, Handle<SceneObject> parent, HitPointEffector& part) {
  for (auto& child : node.Children()) {
    if (child.Name() == "IKPowerLinks") {
      // A name that is no effector counts as Body, and Hit then adds no further Body link.
      auto effector = ParseEnum<BodyEffector>(child.Attribute("name", ""));
      const std::string other = child.Attribute("effectIK", "");
      // Searched below parent. Without a parent, a name or a match the solver stays null, and Push
      // uses the body's own.
      auto place = !other.empty() && parent ? CommonUtil::FindTransform(parent, other, false) : nullptr;
      part.effectorLinks.push_back({effector.value_or(BodyEffector::Body),
                                    Ex::ParseFloat(child.Attribute("weight", "")),
                                    place ? place->Get<FullBodySolver>() : nullptr});
    }
    ReadLinks(child, parent, part);
  }
}

void HitReaction::ReadPower(const XmlNode& power, Handle<SceneObject> parent) {
  // For parts without curves of their own: along the force a peak of 0.14 at 0.1 s that is gone at
  // 1 s, and nothing upward. A force of length 2 thus gives 0.28 before the weights.
  const AnimationCurve along{{{0, 0}, {0.1f, 0.14f}, {0.35f, 0.04f}, {1, 0}}}, up{{{0, 0}, {1, 0}}};
  std::vector<HitPointEffector> parts;
  for (auto& node : power.Children()) {
    std::string name = node.Attribute("En_Name", "");
    if (name.empty()) name = node.Attribute("name", "");
    auto bone = BoneOf(name);
    // Skipped before emplace_back, so that no part without a bone gets into the set.
    if (!bone) continue;
    auto& part = parts.emplace_back();
    part.name = node.Attribute("name", "");
    // Hit finds the part by this collider.
    part.collider = bone->Get<Collider>();
    part.offsetInForceDirection = ReadCurve(node, "offsetInForceDirection", along);
    part.offsetInUpDirection = ReadCurve(node, "offsetInUpDirection", up);
    ReadLinks(node, parent, part);
  }
  // A later power with the same number replaces the earlier one.
  effectorLinkPowers[Ex::ParseInt(power.Attribute("name", ""))] = std::move(parts);
}

void HitReaction::LoadXML(const std::string& path, Handle<SceneObject> parent) {
  XmlDocument document;
  CommonUtil::LoadXml(document, path);
  auto root = document.Root("actionEditor");
  // Leaves before anything is cleared, so a failed load keeps the sets there were.
  if (!root) return Console::Error("The flinching of bodies could not be loaded");
  effectorLinkPowers.clear();
  effectorHitPoints.clear();
  HitPower = 0;
  for (auto& level : root.Children("IKPowerLevel")) {
    const std::string model = level.Attribute("name", "");
    // A level without a name suits every model. If several suit, the last one sets the weight, and
    // its powers replace those of the same number.
    if (!model.empty() && model != object->name) continue;
    weight = static_cast<float>(Ex::ParseInt(level.Attribute("Weight", ""), 1));
    for (auto& power : level.Children("IKPowerInfo")) ReadPower(power, parent);
  }
  // Power 0 starts as the active set and leaves the map, as UsePower expects; without one the body
  // starts with no parts.
  effectorHitPoints = effectorLinkPowers.Or(0);
  effectorLinkPowers.erase(0);
}

void HitReactionManager::LoadXML(const std::string& path) {
  reactions = object->GetAllBelow<HitReaction>(true);
  // The manager's own object is the parent, so effectIK can name a solver anywhere below it, also
  // on another body.
  for (auto& reaction : reactions) reaction->LoadXML(path, object);
}

void IKHitTrigger::Fields(FieldList& f) { f("hitReaction", hitReaction, Optional)("col", col, Optional); }

void IKHitTrigger::OnTriggerEnter(Handle<Collider> other) {
  const SceneObject& from = *other->object;
  // Ignores whatever lacks the tag, and also objects with "Bip" in their name, such as "Bip001 L
  // Hand", which are bones of a body.
  if (!hitReaction || from.tag != "IKCollider" || from.name.find("Bip") != std::string::npos) return;
  // Points from the other object to this one, with length 1: from (1, 0, 0) to (3, 0, 0) gives (1,
  // 0, 0), so the body is pushed away from what touched it.
  hitReaction->Hit(col, (object->Position() - from.Position()).Normalized(), from.Position());
}
