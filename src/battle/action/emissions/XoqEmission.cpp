/*
 * Runs one emission from launch to removal. Create makes and registers its object, Start places it
 * and requests its effect, and Tick waits for that effect, then cuts each frame into short calls
 * of Advance. Advance lets it age, strikes through Hit, asks Disappear whether it ends, and flies
 * on only if it doesn't. The end has two stages: isDisappear_ marks it, and a later Advance
 * removes the object through EndEmission, which for one returning to its launcher waits until it
 * has arrived. Disappear also plays the closing effect and launches the follower, which takes over
 * target, param and launch place.
 */
#include "battle/action/emissions/XoqEmission.h"

#include <cmath>

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "battle/action/XoqActionUtil.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/action/emissions/XoqEmissionGroup.h"
#include "battle/action/emissions/XoqEmissionManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Pauses.h"
#include "battle/skill/buffs/BuffAreaItem.h"
#include "battle/unit/UnitBaseInfo.h"
#include "core/TagManager.h"
#include "data/rows/Emissions.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "fx/effects/EffectHurt.h"
#include "level/XoqComplexLevelConfig.h"
#include "player/auto/PlayerAIeditor.h"
#include "xml_data/data_XoqEmissionData.pb.h"

constexpr float kArrival = 0.5f;     // so near it has come back
constexpr size_t kShortestName = 3;  // of an emission that follows

// With changeemissioncamp the two sides swap, so it acts for the enemy against the one who sent
// it; the object still hangs on the real launcher if isautoforward is set. The entities struck
// earlier in a chain are kept only if attackdiffenemy is set. Position and forward are set after
// the parent, so they hold as given.
Handle<XoqEmission> XoqEmission::Create(Handle<EntityBase> launcher, Handle<EntityBase> enemy,
                                        Shared<const Data::XoqEmissionData> data, std::string param, Vector3 pos,
                                        Vector3 forward, Vector3 launchPos, Vector3 launchForward, Entities entities) {
  auto place = SceneObject::Create(data->name(), data->isautoforward() ? launcher->GetTransform() : nullptr);
  place->SetPosition(pos);
  place->SetForward(forward);
  auto emission = place->Add<XoqEmission>();
  if (data->attackdiffenemy()) emission->chain_ = std::move(entities);
  emission->launchPos_ = launchPos;
  emission->launchForward_ = launchForward;
  emission->launcher = data->changeemissioncamp() ? enemy : launcher;
  emission->enermy = data->changeemissioncamp() ? launcher : enemy;
  emission->param = std::move(param);
  emission->emissionData = data;
  XoqEmissionManager::Instance()->Regist(emission);
  return emission;
}

// --- start ---

Handle<SceneObject> XoqEmission::PointOn(Handle<EntityBase> entity, const std::string& name) const {
  const auto root = entity->GetTransform();
  const auto node = root ? root->FindBelow(name) : nullptr;
  return node ? node : launcher->GetVirtualPoint(name);
}

// The order matters: the launch point and the wait must be known before Appear and LoadResource
// use them, and createPos_ is read only after Appear and OpenBuffArea have moved the object.
void XoqEmission::Start() {
  const auto& data = *emissionData;
  moveSpeed_ = data.startspeed();
  if (!data.skeletonpos().empty() && launcher) {
    const auto point = PointOn(launcher, data.skeletonpos());
    launchPos_ = point->Position();
    // It follows this point from now on and starts with the point's own pose.
    if (data.forwardskeletonang()) {
      object->SetParent(point);
      object->ResetLocalPose();
    }
  }
  // Aimed at another player, it flies to where he is as he sees it come, and that is known here later still.
  if (!isLate_ && data.appeartype() == Data::LAUNCHER && data.startspeed() > 0 && launcher.As<EntityMonsterNormal>())
    unseenFor_ = SecondsToPlayer(enermy);
  // Launch hands isLate_ on to a single follower, so a chain waits once and not again at each
  // link.
  isLate_ |= unseenFor_ > 0;
  // Counts checks, not hits: see Hit.
  checksLeft_ = data.hurtmaxcount();
  othersLaunched_.resize(static_cast<size_t>(data.otheremissions_size()));
  enemiesCreated_.resize(static_cast<size_t>(data.createnemy_size()));
  Appear();
  LoadResource();
  if (!data.soundname().empty()) StartRoutine(PlaySound(data.soundname(), data.sounddelay() + unseenFor_));
  if (data.addbuffarea()) OpenBuffArea();
  TakeOver();
  createPos_ = object->Position();
  // How high above the launcher's feet it started; Home adds this to where the launcher stands
  // later.
  if (data.back_toattack() && launcher) height_ = createPos_.y - launcher->GetPos().y;
  StartParabola();
}

// Advance calls this again in each step while the emission is unseen, so it must set the place
// anew instead of adding to the last one. Foe and scene have places of their own; the others start
// from the launch place and take an offset.
void XoqEmission::Appear() {
  const auto& data = *emissionData;
  if (data.appeartype() == Data::ENERMY) {
    if (enermy && enermy->m_EntityGo) {
      const auto point = data.skeletonpos().empty() ? enermy->m_EntityGo : PointOn(enermy, data.skeletonpos());
      object->SetPosition(point->Position() + point->TransformVector(DeltaPos(data)));
      object->SetEulerAngles(point->EulerAngles() + DeltaForward(data));
    } else if (!enermy && launcher && launcher->m_EntityGo) {
      // Before nobody, as before a foe: what rises or falls there does so, too.
      object->SetPosition(launcher->GetPos() +
                          launcher->m_EntityGo->TransformVector(Vector3(0, 0, 10) + DeltaPos(data)));
      object->SetEulerAngles(object->EulerAngles() + DeltaForward(data));
    }
    return;
  }
  if (data.appeartype() == Data::SCENE) {
    const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(data.refreshid());
    // Only the first place of the group counts; without one it appears at the origin.
    object->SetPosition(places.empty() ? Vector3::zero : places[0]->Position());
    if (!places.empty()) object->SetForward(places[0]->Forward());
    return;
  }
  if (data.appeartype() == Data::LAUNCHER) {
    object->SetPosition(launchPos_);
    object->SetForward(launchForward_);
  }
  // The offset is turned by the object's own rotation, so its forward must be set before. The aim
  // comes after, as it is measured from the final place.
  object->Translate(object->TransformVector(DeltaPos(data)));
  if (data.isautoforwardtoenermy() && enermy)
    object->SetForward(enermy->GetBip001Pos()->Position() - object->Position());
  else
    object->SetEulerAngles(object->EulerAngles() + DeltaForward(data));
}

// Whom its launcher holds hangs on it from now on, until it lets go.
void XoqEmission::TakeOver() {
  const auto held = launcher ? launcher->GrabEntity : nullptr;
  if (!held) return;
  for (auto& grab : emissionData->grabenemyfunction()) {
    // Only an emission that will let go again takes over the held one; OnDestroy does that for the
    // same UnGrab entries.
    if (grab.grabstate() != Data::UnGrab) continue;
    launcher->grabPoint = object;
    held->GetTransform()->SetPosition(object->Position());
    return;
  }
}

// Each has its own: the first of several fires goes on burning. It lies on the ground, though whom it came for was in
// the air just then.
void XoqEmission::OpenBuffArea() {
  constexpr float kDeepest = 4, kAbove = 0.08f;            // m; so far above the floor everybody stands
  const Vector3 above = object->Position() + Vector3::up;  // up a slope its place lies below the ground
  // The ray starts 1 m above the emission and is 5 m long, so it finds a floor down to 4 m below
  // it. What moves keeps its height.
  const auto floor = Physics::Raycast({above, Vector3::down}, kDeepest + 1, TagManager::FloorLayerMask);
  if (floor && emissionData->startspeed() == 0) object->SetPosition(floor->point + Vector3::up * kAbove);
  const auto& data = emissionData->buffareaitemdata();
  BuffAreaItemData area;
  area.parent = object;  // others are called like it
  area.areaName = "XoqEmission_" + data.areaname();
  area.centerPos = CenterPos(data);
  area.duration = data.duration();
  area.triggerInterval = data.triggerinterval();
  area.triggerTimes = data.triggertimes();
  area.areaType = data.areatype();
  area.raidu = data.raidu();
  area.area = Area(data);
  area.buffID = data.buffid();
  area.buffValue = data.buffvalue();
  area.onlyAddSelf = data.onlyaddself();
  area.friendEXSelf = data.friendexself();
  area.ismechanism_buff = data.ismechanism_buff();
  launcher->GetUnitInfo()->AddBufferAreaDic(area, launcher);
}

void XoqEmission::LoadResource() {
  // Must be set before the request, since the callback turns it to true.
  isReady_ = emissionData->emiresname().empty();
  if (isReady_) return;
  const auto loaded = [this](Handle<SceneObject> effect) {
    // Set even if no effect came: the emission then flies and strikes unseen, instead of waiting
    // forever in Tick.
    isReady_ = true;
    if (!effect) return;
    resource_ = effect;
    // Hidden until ShowResource has waited out its delay.
    effect->SetActive(false);
    effect->SetParent(object);
    effect->ResetLocalPose();
    if (auto control = effect->Get<EffectPrefabCtrl>()) {
      control->role = launcher;
      control->isUse = true;
      EffectManager::MarkRoleMonster(*control, launcher);
    }
    for (auto& area : effect->GetAllBelow<EffectHurt>(true)) area->SetParent(launcher);
    StartRoutine(ShowResource());
  };
  EffectManager::Instance()->XoqEmissionGetResourcrs(emissionData->emiresname(), {this, loaded});
}

Routine XoqEmission::ShowResource() {
  const float delay = emissionData->emiresdelay(), end = emissionData->emiresexittime();
  // Tick does nothing before the effect is loaded, so unseenFor_ still holds the whole wait here.
  AWAIT(Seconds(delay + unseenFor_));
  if (isDisappear_ || !resource_) co_return;
  resource_->SetActive(true);
  XoqActionUtil::playParticles(resource_);
  // Both times count from the same moment: delay 0.5 and end 2 show it for 1.5 s. An end not after
  // the delay means that it stays until EndEmission.
  if (end <= delay) co_return;
  AWAIT(Seconds(end - delay));
  GiveBackResource();
}

void XoqEmission::GiveBackResource() {
  EffectManager::GiveBack(resource_);  // free for the next one
  resource_ = nullptr;
}

// The name is taken by value, as the routine goes on after its caller has returned.
Routine XoqEmission::PlaySound(std::string name, float delay) {
  AWAIT(Seconds(delay));
  SoundManager::PlaySoundAt(object, name);
}

// --- life ---

bool XoqEmission::IsBroken() {
  // Without iscanpozhao only one case is left, that of a monster in PvP whose m_EntityGo is gone.
  if (!emissionData->iscanpozhao() && !AppGlobal::isInPvp) return false;
  if (auto hero = launcher.As<EntityPlayerMain>()) return emissionData->iscanpozhao() && hero->breakJudge(enermy);
  auto monster = launcher.As<EntityMonsterNormal>();
  if (!monster) return false;
  return (AppGlobal::isInPvp && !monster->m_EntityGo) || (emissionData->iscanpozhao() && monster->breakJudge(enermy));
}

// Slow motion spares the hero's, but not a talk or a warning for which time stands still.
bool XoqEmission::Pause() {
  const bool stands = AreStatesPaused() || Time::timeScale == 0;
  // The particles' speed is touched only when the state changes, not in each frame.
  if (isPaused_ != stands) {
    isPaused_ = stands;
    if (resource_) XoqActionUtil::SetParticlesSpeed(resource_, isPaused_ ? 0 : 1);
  }
  return isPaused_;
}

void XoqEmission::Tick(float deltaTime, float unscaledDeltaTime) {
  // Nothing ages while the effect loads, so a slow load doesn't shorten its life.
  if (!isReady_) return;
  if (PlayerAIeditor::isInMovieStory && resource_) resource_->SetActive(false);
  // Asked before the pause, so it can be broken off even while time stands still.
  if (IsBroken()) {
    EndEmission();
    return;
  }
  if (Pause()) return;
  // In one long step what flies fast would pass through walls and people.
  constexpr float kLongest = 0.0175f;  // s
  // A frame of 0.05 s gives ceil(2.86) = 3 steps of about 0.0167 s. The longer of the two times
  // decides, so neither is cut too coarsely. If both are 0, no step is made.
  const float steps = std::ceil(std::max(deltaTime, unscaledDeltaTime) / kLongest);
  for (float i = 0; i < steps; i++) {
    Advance(deltaTime / steps, unscaledDeltaTime / steps);
    // The object stays until the next Tick, whose first Advance removes it.
    if (IsGone()) return;
  }
}

void XoqEmission::Advance(float deltaTime, float unscaledDeltaTime) {
  const auto& data = *emissionData;
  // Slow motion doesn't slow the hero.
  const bool isHeros = launcher.As<EntityPlayerMain>() && launcher->GetUnitInfo()->Un_deltatime >= 0;
  const float step = isHeros || data.un_scaletime() ? unscaledDeltaTime : deltaTime;
  // This wait comes before its life: currentPastTime stands still and nothing is hit. Place, aim
  // and parabola are redone in each step, so it sets off towards where its target is by then.
  if (unseenFor_ > 0) {
    unseenFor_ -= step;
    Appear();
    return StartParabola();
  }
  currentPastTime += step;
  if (data.back_toattack() && data.backtriggertype() == Data::BackByTime && currentPastTime >= data.backtime())
    isReturning_ = true;
  if (IsGone()) {
    EndEmission();
    return;
  }
  if (IsUnseen()) Appear();
  LimitLife();
  // Gets the scaled time, not step: the wait between two hits on one entity stretches in slow
  // motion even for the hero's. LimitLife comes first, but doesn't stop this, so in the step in
  // which its time runs out it can still hit.
  const bool hasHit = Hit(deltaTime);
  if (!Disappear(hasHit)) Fly(step);
}

// What comes up below another player lies where he is as he hears of it, and that is known here later still.
bool XoqEmission::IsUnseen() const {
  return !isLate_ && emissionData->appeartype() == Data::ENERMY && emissionData->startspeed() == 0 &&
         currentPastTime < SecondsToPlayer(enermy);
}

// Into the hand, not to his feet.
Vector3 XoqEmission::Home() const {
  // Any other backpos means the place where it appeared, which doesn't move.
  if (emissionData->backpos() != Data::BackEntity || !launcher) return createPos_;
  return launcher->GetPos() + Vector3::up * height_;
}
bool XoqEmission::IsBack() const {
  // Without a launcher there is nobody left to reach, so it counts as back; else it would fly on
  // forever.
  return (emissionData->backpos() == Data::BackEntity && !launcher) ||
         Vector3::Distance(object->Position(), Home()) <= kArrival;
}

bool XoqEmission::ReturnsToEntity() const { return isReturning_ && emissionData->backpos() == Data::BackEntity; }

// One frame passes between its end and its removal: what follows it starts where it is.
bool XoqEmission::IsGone() const { return isDisappear_ && (!ReturnsToEntity() || IsBack()); }
// Ends it by age or by its return. On the way to its launcher age doesn't count. With a follower
// to launch, isEndDue_ is set as well, so that Disappear still goes through its rules; a return
// sets only isDisappear_.
void XoqEmission::LimitLife() {
  if (isDisappear_) return;
  if (currentPastTime >= emissionData->existtime() && !ReturnsToEntity()) {
    isDisappear_ = true;
    if (emissionData->nextemissionid().size() >= kShortestName) isEndDue_ = true;
  }
  if (isReturning_ && IsBack()) isDisappear_ = true;
}

void XoqEmission::EndEmission() {
  // The effect hangs on the object, so it must be given back before that is destroyed.
  GiveBackResource();
  isReturning_ = false;
  Destroy(object);
}

void XoqEmission::OnDestroy() {
  // Create sets the data only after adding the component, so it may be absent here.
  if (!emissionData) return;
  for (auto& grab : emissionData->grabenemyfunction())
    if (grab.grabstate() == Data::UnGrab) LetGo(launcher);
  if (emissionData->issoundstopondestroy() && !emissionData->soundname().empty())
    SoundManager::StopSound(emissionData->soundname(), true);
}

// Strikes whoever is inside and tells whether anybody was. It is open from safeattacktime on, for
// attacktimeduration or, if that is 0 or less, without end: 0.2 and 0.5 mean from 0.2 s to 0.7 s.
bool XoqEmission::Hit(float deltaTime) {
  const auto& data = *emissionData;
  const float opened = currentPastTime - data.safeattacktime();
  const bool isOpen = opened >= 0 && (data.attacktimeduration() <= 0 || opened <= data.attacktimeduration());
  if (!isOpen || checksLeft_ == 0) return false;
  // Each open check costs one, even if nobody is inside, and a long frame makes several. With
  // hurtmaxcount 3, a frame of 0.05 s uses up all three. A negative count never meets the 0 that
  // closes it.
  checksLeft_--;
  FindInside();
  bool hasHit = false;
  for (auto& entity : inside_) {
    if (!entity) continue;
    // A count of 0 still allows one hit on each entity.
    int32 hitsLeft = std::max(data.singlehurtmaxcount(), 1);
    if (Struck* before = struck_.Find(entity)) {
      // Tested before the time is taken off, so the next hit comes in the check after the one in
      // which the wait ran out. It runs only while the entity is inside and the checks are open.
      const bool mustWait = before->wait > 0;
      before->wait -= deltaTime;
      if (mustWait || before->hitsLeft < 1) continue;
      hitsLeft = before->hitsLeft;
    }
    struck_[entity] = {hitsLeft - 1, data.singlehurtinterval()};
    hasHit = true;
    if (!launcher) {  // what it brings arrives nevertheless
      if (data.emissiontype() != Data::SKILL)
        Guard("gift of an emission", [&] { entity->BeHittedByEmission(nullptr, this); });
      continue;
    }
    const auto row = HurtOf(launcher, data.hurtid(), launcher->GetUnitInfo()->currentSkillLevel);
    // A failure with one entity leaves the others inside to be struck all the same.
    Guard("hit of an emission", [&] {
      if (CampOf(*entity) != CampOf(*launcher)) Flinch(*launcher, entity, data.hurtid());
      entity->BeHittedByEmission(launcher, this);
      if (row) launcher->Hitted(entity, row);
    });
    if (data.back_toattack() && data.backtriggertype() == Data::BackByHit) isReturning_ = true;
  }
  return hasHit;
}

// The more it has hurt, and the longer it flies, the weaker it is. It may draw whom it hits to its launcher.
void XoqEmission::Strike(Handle<EntityBase> attacker, EntityBase& struck) {
  const auto& data = *emissionData;
  const auto row = HurtOf(attacker, data.hurtid(), attacker->GetUnitInfo()->currentSkillLevel);
  if (!row) return;
  // Counted before use, so the first one struck is already weakened once. With 10 by enemy and 5
  // by time, the second one struck at 2 s gives 10 * 2 + 5 * 2 = 30. Without a row nothing is
  // counted.
  hurtEnemy++;
  const int32 weaker = data.emissionreducebyenemy() * hurtEnemy + data.emissionreducebytime() * ToInt(currentPastTime);
  bool isGrab = false;
  // Negative means that this hit has no grab; otherwise it is an index into grabenemyfunction.
  if (grabEffNum >= 0) {
    if (grabEffNum >= data.grabenemyfunction_size()) Give("an emission without that grab");
    const auto& grab = data.grabenemyfunction(grabEffNum);
    isGrab = grab.grabstate() == Data::Grab;
    if (isGrab) {
      attacker->startGrab = true;
      attacker->grabPoint = BattleLogicManager::GetTarget(attacker->GetTransform(), grab.grabpoint());
      attacker->grabSpeed = grab.grabspeed();
    }
  }
  BattleLogicManager::Instance()->EmissionHurt(attacker, struck, *this, weaker, isGrab);
}

// The emission is gone when it is heard.
static Routine Bang(Vector3 place, std::string sound, float delay) {
  // Runs on the SoundManager, as routines of the emission would end with it. The arguments are
  // copies for the same reason. The spot lives 10 s more for the sound to play out.
  AWAIT(Seconds(delay));
  auto spot = SceneObject::Create(sound);
  spot->SetPosition(place);
  SoundManager::PlaySoundAt(spot, sound);
  Destroy(Handle<Object>(spot), 10);
}

// The first condition that is met ends it.
bool XoqEmission::Disappear(bool hasHit) {
  constexpr float kMargin = 0.01f;
  // An end already dealt with, or one that isn't due, such as a return without a rule for it,
  // brings no effect and no follower.
  if (isDisappear_ && !isEndDue_) return false;
  for (auto& rule : emissionData->disappear()) {
    // The margin keeps a rule with safetime 0 from acting before 0.01 s.
    if (currentPastTime < rule.safetime() + kMargin) continue;
    switch (rule.type()) {
      case Data::ATTACK_ENERMY: isDisappear_ |= hasHit; break;
      case Data::ATTACK_FLOOR: isDisappear_ |= Touches(Vector3::down, TagManager::FloorLayerMask); break;
      case Data::ATTACK_WALL: isDisappear_ |= Touches(object->Forward(), TagManager::WallLayerMask); break;
      case Data::ATTACK_AIRWALL: isDisappear_ |= Touches(object->Forward(), TagManager::AirWallLayerMask); break;
      case Data::Attack_LAUNCHER: isDisappear_ = TouchesLauncher(); break;
      // Doesn't end it, but makes the end due: when LimitLife ends it later, the rules are gone
      // through even without a follower.
      default: isEndDue_ = true; break;
    }
    if (!isDisappear_) continue;
    isEndDue_ = false;
    // The effect may have been given back already at its exit time; then the object's place
    // serves.
    const Vector3 place = resource_ ? resource_->Position() : object->Position();
    if (!rule.effectname().empty())
      EffectManager::Instance()->PlayEffect(nullptr, rule.effectname(), place, rule.existtime());
    if (!rule.soundname().empty())
      SoundManager::Instance()->StartRoutine(Bang(place, rule.soundname(), rule.sounddelay()));
    // Only reached through a rule that applies, so an emission without rules launches no follower.
    if (emissionData->nextemissionid().size() >= kShortestName) LaunchNext();
    return true;
  }
  return false;
}

void XoqEmission::LaunchNext() {
  const auto& data = *emissionData;
  // Goes from foe to foe. With A and B near and A as the first target, the first end notes A and
  // aims at A again, the second picks B, and the third finds nobody new, clears the chain and
  // stays with B. If no foe is near, target and chain remain as they are.
  if (data.attackdiffenemy()) {
    Entities near = BattleLogicManager::Instance()->GetEnemy(launcher, 100);
    if (!near.empty() && chain_.empty()) {
      chain_ = {enermy};
    } else if (!near.empty()) {
      std::erase_if(near, [&](auto& entity) { return Has(chain_, entity); });
      if (near.empty()) {
        chain_.clear();
      } else {
        enermy = near.front();
        chain_.push_back(enermy);
      }
    }
  }
  Launch(data.nextemissionid(), data.nextluncherpos() == Data::DisappearPOS ? object->Position() : launchPos_, chain_);
}

// A group's name goes before that of a single emission. Only a single one gets the chain and
// isLate_, which must be set before its Start reads it. For an unknown name Create gets an empty
// definition, not null.
void XoqEmission::Launch(const std::string& name, Vector3 launchPos, Entities entities) {
  auto manager = EmissionManager::Instance();
  if (manager->GetEmissionGroupData(name))
    manager->PlayEmissionGroupByEmission(launcher, enermy, name, param, object->Position(), object->Forward(),
                                         launchPos, launchForward_);
  else
    Create(launcher, enermy, manager->GetEmissionData(name), param, object->Position(), object->Forward(), launchPos,
           launchForward_, std::move(entities))
        ->isLate_ = isLate_;
}
