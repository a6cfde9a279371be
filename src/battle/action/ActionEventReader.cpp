/*
 * Builds an event object from one XML element of an action file. ReadActionEvent takes the
 * eventType as an index into kMakers, the maker there creates the class for that kind and reads
 * the common fields, and an overload of Read adds the kind's own. A new kind therefore needs a
 * value in the enum, a maker at the same place in the table and a Read that accepts its class.
 * Attacks share one more step, ReadAttack, which their overloads call first.
 */
#include "battle/action/ActionEventReader.h"

#include "battle/action/ActionAttributes.h"
#include "battle/action/AttackEventData.h"
#include "battle/action/NormalEventData.h"
#include "battle/action/PlayEventData.h"
#include "battle/action/QTEEventData.h"
#include "battle/skill/buffs/BuffAreaItem.h"
#include "core/ex/Parse.h"

namespace {

using Attributes = ActionAttributes;

// For children that an event can't do without. One that is there but holds no elements passes, and
// the loop over it then adds nothing.
XmlNode Required(const XmlNode& parent, const char* name) {
  const XmlNode child = parent.Child(name);
  if (!child) Give("no \"" + std::string(name) + "\" in an action file");
  return child;
}

// --- plain events ---

void Read(const Attributes& a, ActionNormalEventData& event) {
  a.Get("eventName", event.eventName).Get("param", event.param);
}

// The area is filled in here and handed out as const, so that events which share it can't change
// it for one another.
Shared<const BuffAreaItemData> ReadBuffArea(const Attributes& a) {
  auto area = MakeShared<BuffAreaItemData>();
  a.Get("parentTransformName", area->parentTransformName)
      .Get("areaName", area->areaName)
      .OrEmpty("centerPos", area->centerPos)
      .OrEmpty("duration", area->duration)
      .OrEmpty("triggerInterval", area->triggerInterval)
      .OrEmpty("triggerTimes", area->triggerTimes)
      .OrEmpty("areaType", area->areaType)
      .OrEmpty("raidu", area->raidu)
      .OrEmpty("area", area->area)
      .OrEmpty("buffID", area->buffID)
      .OrEmpty("buffValue", area->buffValue);
  // These three flags are read from the node itself, with a text of their own for a missing
  // attribute, and not through the getters above.
  auto isSet = [&](const char* name) { return Ex::ParseBool(a.node.Attribute(name, "")); };
  area->onlyAddSelf = isSet("onlyAddSelf");
  area->friendEXSelf = isSet("friendEXSelf");
  area->ismechanism_buff = isSet("ismechanism_buff");
  return area;
}

Shared<const ReleEntityData> ReadReleEntity(const Attributes& a) {
  auto zone = MakeShared<ReleEntityData>();
  // The file gives the camp as a number, so it is read into an int32 and cast afterwards.
  int32 camp = 0;
  a.Get("ransformName", zone->ransformName)
      .Get("delPos", zone->delPos)
      .Get("followParent", zone->followParent)
      .Get("camp", camp)
      .Get("duration", zone->duration)
      .Get("releDis", zone->releDis)
      .Get("releTime", zone->releTime)
      .Get("releArea", zone->releArea);
  zone->camp = static_cast<Data::Camp>(camp);
  return zone;
}

void Read(const Attributes& a, ActionNormalOneEventData& event) {
  a.Lenient("eventName", event.eventName).Get("param", event.param);
  // The list may be missing, and entries without a value are passed over, so animNameList can be
  // empty or shorter than in the file.
  if (const XmlNode names = a.node.Child("animNameList"))
    for (auto& name : names.Children())
      if (name.Has("value")) event.animNameList.push_back(name.Attribute("value"));
  // Read whatever the eventName is, while releEntityData is filled for RelelEntity alone. Code
  // that uses releEntityData has to go by the name first.
  event.buffData = ReadBuffArea(a);
  if (event.eventName == EventNameType::RelelEntity) event.releEntityData = ReadReleEntity(a);
  // This works because Make reads startNormalTime before it calls Read; the other way round the
  // file's value would win.
  if (event.eventName == EventNameType::PLAY_DISSOLVE) event.startNormalTime = 0;  // whatever the file says
}

void Read(const Attributes& a, ActionNormalAreaEventData& event) {
  a.Lenient("eventName", event.eventName)
      .Get("param", event.param)
      .OrAbsent("canforceStop", event.canforceStop)
      .OrEmpty("stopDis", event.stopDis);
}

void Read(const Attributes& a, ActionFSMEventData& event) {
  // The quoted names are those in the action files and have to keep their spelling, also where the
  // field is spelled differently, as parentTransFormName is here.
  a.Get("parentTransformName", event.parentTransFormName)
      .Get("deltaPos", event.deltaPos)
      .Get("param", event.param)
      .Lenient("radius", event.radius)
      .Lenient("messageType", event.messageType)
      .Lenient("messageTarget", event.messageTarget)
      .LenientOrAbsent("excuteType", event.excuteType);
}

// --- attacks ---

void ReadAttack(const Attributes& a, ActionAttackEventData& event) {
  // What areas, spheres and lines have in common. Each of their overloads passes its event here as
  // the base class, then reads the rest.
  a.LenientOrAbsent("attackAreaType", event.attackAreaType)
      .Get("hurtID", event.hurtID)
      .Get("hitDirectionParent", event.hitDirectionParent)
      .Get("hitDeltaEluAngle", event.hitDeltaEluAngle)
      .LenientOrAbsent("hitHeight", event.hitHeight);
}

void Read(const Attributes& a, ActionAttackAreaEventData& event) {
  ReadAttack(a, event);
  a.Get("parentTransformName", event.parentTransformName)
      .LenientOrAbsent("EmissionReduceByEnemy", event.EmissionReduceByEnemy)
      .OrEmpty("isHitReturn", event.isHitReturn);
  for (auto& element : Required(a.node, "points").Children()) {
    AttackAreaPoint point;
    const Attributes of(element);
    of.Get("deltaPos", point.deltaPos).Get("rotateAngle", point.rotateAngle).Get("radius", point.radius);
    // Needs the radius, so it stands after the reading of it, and before the reading of the size,
    // which replaces it where the file gives one. A point with a radius of 2 and no size keeps {2,
    // 0, 0}.
    point.size = {point.radius, 0, 0};
    of.OrEmpty("areaType", point.areaType).OrEmpty("size", point.size);
    // The points keep the order of the file.
    event.points.push_back(point);
  }
}

void Read(const Attributes& a, ActionAttackSphereData& event) {
  ReadAttack(a, event);
  a.Get("parentTransformName", event.parentTransformName)
      .Get("deltaPos", event.deltaPos)
      .Get("startRadius", event.startRadius)
      .Get("endRadius", event.endRadius);
}

void Read(const Attributes& a, ActionAttackLineData& event) {
  // The shared fields first, then the two ends of the line; the attributes read with OrAbsent are
  // those that a file may leave out.
  ReadAttack(a, event);
  a.Get("startDeltaPos", event.startDeltaPos)
      .Get("endDeltaPos", event.endDeltaPos)
      .Get("radius", event.radius)
      .OrAbsent("startTransformName", event.startTransformName)
      .OrAbsent("endTransformName", event.endTransformName)
      .OrAbsent("length", event.length)
      .OrAbsent("ignoreYAxis", event.ignoreYAxis);
}

// --- what is seen and heard ---

void Read(const Attributes& a, ActionPlaySoundEventData& event) {
  a.Get("soundID", event.soundID).Get("soundName", event.soundName).Get("soundParamName", event.soundParamName);
}

void Read(const Attributes& a, ActionPlayEffectEventData& event) {
  a.Get("parentTransformName", event.parentTransformName)
      .Get("parentVP", event.parentVP)
      .Get("deltaPos", event.deltaPos)
      .Get("effectID", event.effectID)
      .Get("effectName", event.effectName)
      .Get("effectExistTime", event.effectExistTime)
      .Get("effectEluAngles", event.effectEluAngles)
      .Get("isFollowParent", event.isFollowParent)
      .Get("canbeForceDestroy", event.canbeForceDestroy)
      .Get("startEffect", event.startEffect)
      .Get("exisEffect", event.exisEffect)
      .Get("endEffect", event.endEffect)
      .Lenient("endFollowTime", event.endFollowTime)
      .OrEmpty("useUnscaledTime", event.useUnscaledTime)
      .OrEmpty("showUPofUI", event.showUPofUI)
      .OrEmpty("segmentEffect", event.segmentEffect);
}

void Read(const Attributes& a, ActionPlayHeroCameraEventData& event) { a.Get("heroCameraName", event.heroCameraName); }
void Read(const Attributes& a, ActionPlaySpeedEventData& event) {
  a.Get("speedType", event.speedType).Get("speed", event.speed);
}
void Read(const Attributes& a, ActionSetMotionScaleEventData& event) { a.Get("scale", event.scale); }
void Read(const Attributes& a, ActionMoveEventData& event) {
  a.Lenient("startKeySpeed", event.startKeySpeed).Lenient("endKeySpeed", event.endKeySpeed);
}

// --- quick-time events ---

void Read(const Attributes& a, ActionCheckQTEAreaEventData& event) {
  a.Get("deltaPos", event.deltaPos).Lenient("radius", event.radius);
}
void Read(const Attributes& a, ActionQuickHitQTEEventData& event) {
  a.Get("hitPos", event.hitPos)
      .Lenient("timeScale", event.timeScale)
      .Lenient("duration", event.duration)
      .Lenient("hitCount", event.hitCount);
}
void Read(const Attributes& a, ActionSeriesHitQTEEventData& event) {
  a.Lenient("timeScale", event.timeScale);
  for (auto& element : Required(a.node, "points").Children()) {
    SeriesHitPointData point;
    Attributes{element}.Get("hitPos", point.hitPos).Lenient("duration", point.duration);
    // Here, too, the order of the file is kept, so the first element becomes points[0].
    event.points.push_back(point);
  }
}
void Read(const Attributes& a, ActionSliderQTEEventData& event) {
  a.Lenient("timeScale", event.timeScale)
      .Lenient("duration", event.duration)
      .Lenient("sliderRot", event.sliderRot)
      .Lenient("angleRange", event.angleRange);
}

// One instance stands in kMakers for each kind. The overload of Read is chosen by Kind while
// compiling, so a class without an overload for itself or a base doesn't build. The common fields
// are read before, which lets a Read overrule them.
template <class Kind>
Shared<ActionEventDataBase> Make(const Attributes& a, ActionEventType type) {
  auto event = MakeShared<Kind>();
  event->eventType = type;
  a.Get("startNormalTime", event->startNormalTime).Get("endNormalTime", event->endNormalTime);
  // This holds only while the three kinds stand side by side in the enum: counted from NONE as 0
  // they are 9, 10 and 11, and MOVE_UP as 12 is outside. A kind put between them would count as
  // one of them and lose its level and anotherParam.
  const bool isQTE = type >= ActionEventType::QTE_QUICK_HIT && type <= ActionEventType::QTE_SLIDER;
  if (!isQTE) a.Get("level", event->level);
  if (!isQTE && type != ActionEventType::CHECK_QTE_AREA) a.Get("anotherParam", event->anotherParam);
  Read(a, *event);
  return event;
}

// In the order of ActionEventType.
constexpr Shared<ActionEventDataBase> (*kMakers[])(const Attributes&, ActionEventType) = {
    Make<ActionNormalEventData>,         Make<ActionPlaySoundEventData>,    Make<ActionPlayEffectEventData>,
    Make<ActionAttackAreaEventData>,     Make<ActionPlaySpeedEventData>,    Make<ActionPlayHeroCameraEventData>,
    Make<ActionSetMotionScaleEventData>, Make<ActionNormalOneEventData>,    Make<ActionCheckQTEAreaEventData>,
    Make<ActionQuickHitQTEEventData>,    Make<ActionSeriesHitQTEEventData>, Make<ActionSliderQTEEventData>,
    Make<ActionMoveEventData>,           Make<ActionFSMEventData>,          Make<ActionNormalAreaEventData>,
    Make<ActionAttackSphereData>,        Make<ActionAttackLineData>,        Make<ActionPlayEffectEventData_Water>};

}  // namespace

Shared<ActionEventDataBase> ReadActionEvent(const XmlNode& element) {
  const Attributes attributes(element);
  ActionEventType type{};
  attributes.Get("eventType", type);
  // As a size_t a negative value becomes a huge one, so the single comparison below covers both
  // ends of the table.
  const auto kind = static_cast<size_t>(type);
  if (kind >= std::size(kMakers)) Give("no such kind of event: " + element.Attribute("eventType"));
  // ADD_ATTACK_SPHERE, for example, is 15, and the maker at index 15 creates an
  // ActionAttackSphereData. A table in another order would build the wrong class without any error
  // here.
  return kMakers[kind](attributes, type);
}
