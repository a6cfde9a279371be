/*
 * Builds the traps of a level from an XML file and runs each by its own clock. LoadXML makes one
 * child object with a XoqTrapItem per node; events then start or end these children by name. A
 * started item goes through rounds in Update: a time when it is shown and hurts, then a time when
 * it is hidden, until its rounds are used up. Creating the visible objects and finding out who is
 * hit is left to the level logic.
 */
#include "level/traps/XoqTrapManager.h"

#include "audio/SoundManager.h"
#include "battle/flow/Pauses.h"
#include "core/TransformExtension.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"

using namespace XoqGameComplexUtil;

static Handle<XoqLevelLogicInterface> Logic() { return XoqComplexLevelConfig::Instance()->levelLogicInterface; }

// ---- One trap

void XoqTrapItem::Start() {
  if (!data.followPath.empty()) followObj_ = CommonUtil::Find(data.followPath);
}

// The pieces are loaded at the first start only; a later start resets the clock, the rounds and
// the hurting, and uses the same pieces.
void XoqTrapItem::StartTrap() {
  if (!std::exchange(isLoaded_, true)) LoadPieces();
  currentPastTime_ = 0;
  currentLeftTimes_ = data.excuteTimes;
  NextHurt(0);
  isStart_ = true;
}

void XoqTrapItem::LoadPieces() {
  // The callback and the stored pieces refer to entries of data.trapRes, so that vector must not
  // change once loading has begun.
  for (auto& res : data.trapRes)
    Logic()->createTrapObj(res, {this, [this, &res](Handle<SceneObject> go) { AddPiece(res, go); }});
}

void XoqTrapItem::AddPiece(const XoqTrapRes& res, Handle<SceneObject> go) {
  if (!go) return;
  if (res.isEffect) {
    go->SetParent(object, false);
    go->localPosition = res.effectDeltaPos;
    go->SetLocalEulerAngles(res.effectDeltaAngle);
  }
  trapObjects_.push_back({go, &res});
}

// Runs in every frame of a phase, but acts on a piece only when its state changes. A piece that
// arrives late is therefore still shown in the next frame of the round.
void XoqTrapItem::Show(bool isShown) {
  for (auto& piece : trapObjects_) {
    if (!piece.go || piece.isShown == isShown) continue;
    piece.isShown = isShown;
    if (piece.res->isEffect) {
      piece.go->SetActive(false);  // it begins anew
      piece.go->SetActive(isShown);
    } else {
      piece.go->Get<Animator>()->Play(isShown ? piece.res->goStartAction : piece.res->goBackAction);
    }
    if (isShown && !piece.res->soundName.empty())
      SoundManager::PlaySoundAt(piece.res->isEffect ? object : piece.go, piece.res->soundName);
  }
}

void XoqTrapItem::NextHurt(float seconds) {
  hurtCountdown_ = seconds;
  hurtDuration_ = 0;
  alreadyHurts_.clear();
}

// Counts down the pause, then hurts for a while, then sets the next pause. With a hurtDuration of
// 0.1 and frames of 0.04 s it calls TrapHurt at 0, 0.04 and 0.08; at 0.12 it starts over. As the
// time is tested before it is added to, even a duration of 0 gives one frame of hurting.
void XoqTrapItem::Hurt() {
  if (hurtCountdown_ > 0) {
    hurtCountdown_ -= Time::deltaTime;
  } else if (hurtDuration_ <= data.hurtDuration) {
    hurtDuration_ += Time::deltaTime;
    Logic()->TrapHurt(data, alreadyHurts_);
  } else {
    NextHurt(data.hurtInterval);
  }
}

void XoqTrapItem::Update() {
  if (!isStart_ || AreMonstersPaused()) return;
  // Reached in the frame after the last round, or at once if excuteTimes is 0. A negative count
  // moves further away from 0, which makes the trap go on without end.
  if (currentLeftTimes_ == 0) return EndTrap();
  if (followObj_) {
    data.position = followObj_->Position();
    object->SetPosition(data.position);
  }
  // The trap's object takes over just the place of what it follows; the rotation goes into the
  // data, which TrapHurt receives.
  data.rotation = (followObj_ ? followObj_ : object)->Rotation();

  currentPastTime_ += Time::deltaTime;
  const float now = currentPastTime_ - data.startDelayTime;
  if (now < 0) return;
  if (now < data.trapDuration) {
    Show(true);
    Hurt();
  } else if (now < data.trapDuration + data.intervalTime) {
    Show(false);
  } else if (--currentLeftTimes_ != 0) {
    // Takes off one round but keeps the start delay in the clock, so the delay isn't waited for
    // again and no time is lost. With delay 2, duration 3 and interval 1, a clock of 6.02 becomes
    // 2.02, which is 0.02 into the next round.
    currentPastTime_ -= data.trapDuration + data.intervalTime;
    NextHurt(data.hurtDelay);
  }
}

// ---- All of them

void XoqTrapManager::Awake() { AddTriggerReciever(object, ConstComplexEvent::TrapEvents); }

void XoqTrapManager::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "Trap");
  if (!root) return;
  // Comes after the file has been opened, so the old traps stay if that fails.
  TransformExtension::DestroyImmediateAllChild(object);
  for (auto& node : root.Children()) {
    auto text = [](const XmlNode& node, const char* name) { return node.Attribute(name, ""); };
    auto number = [&](const char* name) { return Ex::ParseFloat(text(node, name)); };
    auto place = SceneObject::Create(text(node, "name"), object);
    place->SetPosition(Vector3FromString(text(node, "position")));
    auto& data = place->Add<XoqTrapItem>()->data;
    data.position = place->Position();
    data.hurtID = Ex::ParseInt(text(node, "hurtID"));
    data.followPath = text(node, "followPath");
    data.startDelayTime = number("startDelayTime");
    data.trapDuration = number("trapDuration");
    data.intervalTime = number("intervalTime");
    data.excuteTimes = Ex::ParseInt(text(node, "excuteTimes"));
    data.hurtDelay = number("hurtDelay");
    data.hurtDuration = number("hurtDuration");
    data.hurtInterval = number("hurtInterval");
    // The values are matched to the members of XoqTrapRes by order alone; swapping two strings
    // would still compile.
    for (auto& res : node.Child("trapResBase").Children())
      data.trapRes.push_back({Ex::ParseBool(text(res, "isEffect")), text(res, "resName"), text(res, "goStartAction"),
                              text(res, "goBackAction"), Vector3FromString(text(res, "effectDeltaPos")),
                              Vector3FromString(text(res, "effectDeltaAngle")), text(res, "soundName")});
    for (auto& area : node.Child("dataAreaBase").Children())
      data.dataArea.push_back({Vector3FromString(text(area, "deltaPos")), Ex::ParseFloat(text(area, "radius"))});
  }
}

void XoqTrapManager::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  if (action != XoqTriggerActionType::TrapStart && action != XoqTriggerActionType::TrapEnd) return;
  for (SceneObject* trap : object->Children()) {
    if (!Has(args, trap->name)) continue;
    auto item = trap->Get<XoqTrapItem>();
    action == XoqTriggerActionType::TrapStart ? item->StartTrap() : item->EndTrap();
  }
}
