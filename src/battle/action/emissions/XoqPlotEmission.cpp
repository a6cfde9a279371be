/*
 * Flies the projectiles of a story and launches them by a timetable. A group's Update creates the
 * latest due emission and removes its item, until the list is empty and the group goes. An
 * emission's Start places it and asks for its effect and sound; each Update then advances its
 * clock, ends it if its time is over, and lets it fly on only if Strike finds nothing. Emissions
 * can launch further ones, handing on the same flight_, so launcher, target and launch pose stay
 * those of the first.
 */
#include "battle/action/emissions/XoqPlotEmission.h"

#include <algorithm>

#include "audio/SoundManager.h"
#include "battle/action/XoqActionUtil.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/action/emissions/XoqEmissionGroup.h"
#include "battle/flow/Pauses.h"
#include "core/TagManager.h"
#include "data/rows/Emissions.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "player/auto/PlayerAIeditor.h"
#include "xml_data/data_XoqEmissionData.pb.h"
#include "xml_data/data_XoqEmissionGroupData.pb.h"

// A follower's name of one or two characters counts as none, both after a strike and during
// flight.
constexpr size_t kShortestName = 3;  // of one that follows

// The pose given here is provisional: Appear may replace it in Start, depending on the appear
// type.
Handle<XoqPlotEmission> XoqPlotEmission::Create(Flight flight, Shared<const Data::XoqEmissionData> data,
                                                Vector3 position, Vector3 forward) {
  auto place = SceneObject::Create(data->name());
  place->SetPosition(position);
  place->SetForward(forward);
  auto emission = place->Add<XoqPlotEmission>();
  emission->flight_ = std::move(flight);
  emission->data_ = data;
  return emission;
}

// --- start ---

void XoqPlotEmission::Start() {
  moveSpeed_ = data_->startspeed();
  // One flag for each entry of otheremissions, at the same index; Fly relies on the two sizes
  // being equal.
  othersLaunched_.resize(static_cast<size_t>(data_->otheremissions_size()));
  Appear();
  if (!data_->emiresname().empty()) LoadResource();
  if (!data_->soundname().empty()) SoundManager::PlaySoundDelay(data_->soundname(), data_->sounddelay());
}

void XoqPlotEmission::Appear() {
  const auto& enermy = flight_.enermy;
  switch (data_->appeartype()) {
    case Data::LAUNCHER:
      // The recorded launch pose is used, not the launcher's present one, so it doesn't matter if
      // he has moved since. The direction is set before the offset, which is therefore measured
      // along the launch direction.
      object->SetPosition(flight_.launchPos);
      object->SetForward(flight_.launchForward);
      object->TranslateLocal(DeltaPos(*data_));
      // The aim is taken after the offset, from the place where the emission really starts.
      // Without a target the angle offset applies instead.
      if (data_->isautoforwardtoenermy() && enermy)
        object->SetForward(enermy->Position() - object->Position());
      else
        object->SetEulerAngles(object->EulerAngles() + DeltaForward(*data_));
      return;
    case Data::ENERMY:
      // Without a target it starts ten units along the launcher's own z axis and keeps the
      // direction given to Create.
      if (!enermy)
        return object->SetPosition(flight_.launcher->Position() + flight_.launcher->TransformVector({0, 0, 10}));
      // The offset is in the target's axes, so it turns with him: a negative z lies behind him.
      object->SetPosition(enermy->Position() + enermy->TransformVector(DeltaPos(*data_)));
      return object->SetEulerAngles(enermy->EulerAngles() + DeltaForward(*data_));
    case Data::SCENE: {
      // Only the first place of the group counts. If there is none, the emission starts at the
      // world's origin.
      const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(data_->refreshid());
      object->SetPosition(places.empty() ? Vector3::zero : places[0]->Position());
      if (!places.empty()) object->SetForward(places[0]->Forward());
      return;
    }
    default: return;  // where it was made
  }
}

void XoqPlotEmission::LoadResource() {
  EffectManager::Instance()->XoqEmissionGetResourcrs(data_->emiresname(),
                                                     {this, [this](Handle<SceneObject> effect) {
                                                        if (!effect) return;
                                                        resource_ = effect;
                                                        // Hidden until ShowResource has waited out the
                                                        // delay.
                                                        effect->SetActive(false);
                                                        effect->SetParent(object);
                                                        // Done after the change of parent, so that the
                                                        // effect sits exactly on the emission and moves
                                                        // along with it.
                                                        effect->ResetLocalPose();
                                                        if (auto control = effect->Get<EffectPrefabCtrl>())
                                                          control->isUse = true;
                                                        StartRoutine(ShowResource());
                                                      }});
}

Routine XoqPlotEmission::ShowResource() {
  // Both times count from the arrival of the effect. A delay of 0.5 and an exit time of 2 show it
  // at 0.5 s and hide it 1.5 s later; an exit time that isn't beyond the delay leaves it visible
  // until the emission ends.
  const float delay = data_->emiresdelay(), end = data_->emiresexittime();
  AWAIT(Seconds(delay));
  // Looked at again after each wait, since the effect may have gone in the meantime.
  if (!resource_) co_return;
  resource_->SetActive(true);
  XoqActionUtil::playParticles(resource_);
  if (end <= delay) co_return;
  AWAIT(Seconds(end - delay));
  if (resource_) resource_->SetActive(false);
}

// --- life ---

void XoqPlotEmission::EndPlotEmission() {
  // The effect goes back before the object that it hangs on is destroyed.
  EffectManager::GiveBack(resource_);
  resource_ = nullptr;
  Destroy(object);
}

bool XoqPlotEmission::Pause() {
  if (std::exchange(isPaused_, AreMonstersPaused()) != isPaused_ && resource_)
    XoqActionUtil::SetParticlesSpeed(resource_, isPaused_ ? 0 : 1);
  return isPaused_;
}

void XoqPlotEmission::Update() {
  // Repeated each frame, so an effect that ShowResource has just switched on is hidden too. The
  // emission itself flies on.
  if (PlayerAIeditor::isInMovieStory && resource_) resource_->SetActive(false);
  // Comes before the clock is advanced: lifetime, strikes and flight all stand still together.
  if (Pause()) return;
  pastTime_ += Time::deltaTime;
  // The frame that ends it neither strikes nor flies. With an existtime of 0 this is its first
  // Update outside a pause.
  if (pastTime_ >= data_->existtime() || isDisappear_) return EndPlotEmission();
  if (!Strike()) Fly(Time::deltaTime);
}

// Looks half a unit from the centre: down for floors, straight ahead for both kinds of wall, so a
// wall at its side isn't noticed. A type without a case never touches, which makes its rule idle.
bool XoqPlotEmission::Touches(int32 type) const {
  auto hits = [this](Vector3 direction, int32 layers) {
    return Physics::Raycast({object->Position(), direction}, 0.5f, layers).has_value();
  };
  switch (type) {
    case Data::ATTACK_FLOOR: return hits(Vector3::down, TagManager::FloorLayerMask);
    case Data::ATTACK_WALL: return hits(object->Forward(), TagManager::WallLayerMask);
    case Data::ATTACK_AIRWALL: return hits(object->Forward(), TagManager::AirWallLayerMask);
    default: return false;
  }
}

// The first thing that it strikes ends it, a frame later.
bool XoqPlotEmission::Strike() {
  // The rules are tried in list order, and the first that fits decides effect, sound and follower.
  // One with a safetime of 0.3 is passed over during the first 0.3 s.
  for (auto& rule : data_->disappear()) {
    if (rule.safetime() > pastTime_ || !Touches(rule.type())) continue;
    // The next Update that isn't paused ends the emission before it gets to Strike, so effect,
    // sound and follower come only once.
    isDisappear_ = true;
    if (!rule.effectname().empty())
      EffectManager::Instance()->PlayEffect(nullptr, rule.effectname(), object->Position(), rule.existtime());
    if (!rule.soundname().empty()) SoundManager::PlaySoundDelay(rule.soundname(), rule.sounddelay());
    if (data_->nextemissionid().size() >= kShortestName) Launch(data_->nextemissionid());
    return true;
  }
  return false;
}

void XoqPlotEmission::Launch(const std::string& name) {
  // The new one gets this pose, but flight_ is unchanged: if it appears by LAUNCHER, it starts at
  // the first launch point, not here.
  Create(flight_, EmissionManager::Instance()->GetEmissionData(name), object->Position(), object->Forward());
}

// --- flight ---

void XoqPlotEmission::ChooseSegment(float time) {
  // Takes the segment with the latest start not after time; of equal starts the later in the list
  // wins. Starts of 0, 1 and 2.5 give the second one at 1.7 s. Before the first start segment_
  // stays null, which Fly allows for. It points into data_, which the emission keeps alive.
  for (auto& segment : data_->flyingspeed())
    if (segment.safetime() <= time && (!segment_ || segment.safetime() >= segment_->safetime())) segment_ = &segment;
}

void XoqPlotEmission::Steer(float step) {
  // Without tracking it turns at a constant rate, the offset being the angle for one second.
  if (!segment_->istracking()) return object->Rotate(OffsetAngle(*segment_) * step);
  // Once the target is gone, it keeps steering to the place where it last saw him.
  if (flight_.enermy) enermyPos_ = flight_.enermy->Position();
  const Vector3 aim = (enermyPos_ - object->Position()).Normalized();
  // A trackingrate of 3 and a step of 0.02 s bring the direction 6% closer to the aim.
  Vector3 forward = Vector3::Lerp(object->Forward(), aim, step * segment_->trackingrate());
  // Flattened after the blend, so that it flies level whatever the target's height.
  if (segment_->is2dtracking()) forward.y = 0;
  object->SetForward(forward);
}

void XoqPlotEmission::Fly(float step) {
  // The flight runs one step behind the clock. With steps of 0.02 s the first call has time 0 and
  // moves nothing; the second has time 0.02 and covers 0.02 s.
  const float time = pastTime_ - step;
  ChooseSegment(time);
  if (segment_) moveSpeed_ += step * segment_->accelespeed();
  // A maxspeed of 0 means a limit of 50, not a standstill. The limit also holds for the start
  // speed, before a segment applies.
  moveSpeed_ = std::min(moveSpeed_, data_->maxspeed() == 0 ? 50 : static_cast<float>(data_->maxspeed()));
  if (segment_) Steer(step);
  // A stopping segment holds it in place, though Steer still turns it.
  if (!segment_ || !segment_->isstopemission()) object->TranslateLocal({0, 0, (time - lastPastTime_) * moveSpeed_});
  for (size_t i = 0; i < othersLaunched_.size(); i++) {
    const auto& other = data_->otheremissions(static_cast<int32>(i));
    if (othersLaunched_[i] || other.starttime() > time) continue;
    // Marked even if the name is too short to launch, so each entry is dealt with once. Several
    // that fall due together all go in the same frame.
    othersLaunched_[i] = true;
    if (other.emissionid().size() >= kShortestName) Launch(other.emissionid());
  }
  // Advanced during a stop as well; otherwise the next moving segment would begin with a leap over
  // the whole time stood still.
  lastPastTime_ = time;
}

// --- groups ---

Handle<XoqPlotEmissionGroup> XoqPlotEmissionGroup::Create(Handle<SceneObject> launcher, Handle<SceneObject> enermy,
                                                          Shared<Data::XoqEmissionGroupData> data, std::string param) {
  auto place = SceneObject::Create(data->name());
  place->SetPosition(launcher->Position());
  place->SetForward(launcher->Forward());
  auto group = place->Add<XoqPlotEmissionGroup>();
  // The launch pose is fixed now, while the handles still follow launcher and target as they move.
  group->flight_ = {launcher, enermy, std::move(param), launcher->Position(), launcher->Forward()};
  group->data_ = data;
  return group;
}

// One a frame: the latest that is due.
void XoqPlotEmissionGroup::Update() {
  pastTime_ += Time::deltaTime;
  auto& items = *data_->mutable_datalist();
  int32 due = -1;
  // Of equal starts the later in the list goes first: at 0.6 s, starts of 0, 0.5 and 0.5 are
  // launched from last to first, in three frames.
  for (int32 i = 0; i < items.size(); i++)
    if (items[i].starttime() <= pastTime_ && (due < 0 || items[i].starttime() >= items[due].starttime())) due = i;
  if (due >= 0) {
    // Looked up before the item is deleted, as the name lives in the item. An unknown emission is
    // skipped, but its item is used up all the same.
    const auto emission = EmissionManager::Instance()->GetEmissionData(items[due].emissionname());
    items.DeleteSubrange(due, 1);
    if (!emission->name().empty()) XoqPlotEmission::Create(flight_, emission, object->Position(), object->Forward());
  }
  // What has been launched flies on without the group, having its own copy of flight_.
  if (items.empty()) Destroy(object);
}
