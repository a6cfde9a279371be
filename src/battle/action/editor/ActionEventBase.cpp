/*
 * Turns the events of an action into scene objects that designers can edit and try out, and back
 * into XML. parseEvents keeps attributes as text by the tables in kKinds, and AddEvents writes
 * them out again. In between, Update handles events under debugging in every frame: Show first
 * starts the action, later lets ShowTimes tie a time to the slider, and hands the normalised time
 * to Preview, which the classes below override. lastNormalTime_ carries the time of one step over
 * to the next.
 */
#include "battle/action/editor/ActionEventBase.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "battle/action/ActionEventReader.h"
#include "battle/action/AdditiveMove.h"
#include "battle/action/EventNames.h"
#include "battle/action/XoqActionUtil.h"
#include "battle/action/editor/EditorParts.h"
#include "core/Xml.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "engine/scene/Time.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "tools/XoqActionUI.h"

using XoqGame::action::XoqActionEffectUI;
using XoqGame::action::XoqActionUI;

// ---- What each kind writes. After the colon: b flag, f number, i whole number, t text or name, v vector;
// and what a missing one counts as.

namespace {

struct KindOfEvent {
  const char* attributes;
  const char* list = nullptr;  // element with further ones
  const char* item = nullptr;
  const char* itemAttributes = "";
};

// The space at the end matters: the pieces are joined as they stand and later split at spaces.
#define TIMES "startNormalTime:f endNormalTime:f "
#define COMMON TIMES "level:i anotherParam:t "
#define EFFECT                                                                                              \
  COMMON                                                                                                    \
  "parentTransformName:t parentVP:t deltaPos:v effectID:i effectExistTime:f effectName:t isFollowParent:b " \
  "endFollowTime:f effectEluAngles:v canbeForceDestroy:b useUnscaledTime:b showUPofUI:b segmentEffect:b "   \
  "startEffect:t exisEffect:t endEffect:t"
// Indexed by the number of ActionEventType, so the rows have to follow the order of that enum; a
// row in the wrong place gives a kind another's attributes.
const KindOfEvent kKinds[] = {
    {"eventName:t " COMMON "param:t"},
    {"soundID:i soundName:t soundParamName:t " COMMON},
    {EFFECT},
    {COMMON
     "parentTransformName:t isFollowParent:b attackAreaType:t=ATTACK hurtID:i hitDirectionParent:t hitDeltaEluAngle:v "
     "hitHeight:f EmissionReduceByEnemy:i isHitReturn:b",
     "points", "pointItem", "deltaPos:v rotateAngle:v areaType:i radius:f size:v"},
    {COMMON "speedType:t speed:f"},
    {"heroCameraName:t " COMMON},
    {"scale:f " COMMON},
    {"eventName:t param:t " COMMON
     "parentTransformName:t centerPos:v duration:f triggerTimes:i triggerInterval:f areaType:i raidu:f area:v buffID:i "
     "buffValue:i camp:i=2 onlyAddSelf:b friendEXSelf:b ismechanism_buff:b areaName:t",
     "animNameList", "animName", "value:t"},
    {"radius:f deltaPos:v " COMMON},
    {TIMES "timeScale:f duration:f hitPos:v hitCount:i"},
    {TIMES "timeScale:f", "points", "pointItem", "duration:f hitPos:v"},
    {TIMES "timeScale:f duration:f sliderRot:f angleRange:f"},
    {"startKeySpeed:f endKeySpeed:f " COMMON},
    {"parentTransformName:t deltaPos:v radius:f " COMMON "param:t messageType:t messageTarget:t excuteType:t=MESSAGE"},
    {"eventName:t " COMMON "param:t canforceStop:b stopDis:f"},
    {COMMON "parentTransformName:t isFollowParent:b attackAreaType:t=ATTACK hurtID:i deltaPos:v hitDirectionParent:t "
            "hitDeltaEluAngle:v hitHeight:f startRadius:f endRadius:f"},
    {COMMON
     "startTransformName:t=hero endTransformName:t=hero isFollowParent:b attackAreaType:t=ATTACK hurtID:i length:f "
     "hitDirectionParent:t hitDeltaEluAngle:v hitHeight:f ignoreYAxis:b radius:f startDeltaPos:v endDeltaPos:v"},
    {EFFECT}};
// Further attributes of events named RelelEntity, whatever their kind.
const char* kReleEntity = "ransformName:t delPos:v followParent:b releDis:f releTime:f releArea:f";

ActionEventBase::Attributes Read(const XmlNode& node, const char* attributes) {
  ActionEventBase::Attributes read;
  for (auto& attribute : Split(attributes, ' ')) {
    if (attribute.empty()) continue;
    const size_t colon = attribute.find(':');
    // In "camp:i=2" the colon is at 4, the letter at 5, and the default starts at 7. "level:i" has
    // none: 5 + 3 = 8 is cut to its size of 7, where substr gives an empty text instead of
    // throwing.
    const std::string name = attribute.substr(0, colon),
                      otherwise = attribute.substr(std::min(colon + 3, attribute.size()));
    read[name] = Written(attribute[colon + 1], node.Attribute(name.c_str(), otherwise));
  }
  return read;
}
void Write(XmlNode node, const ActionEventBase::Attributes& attributes) {
  for (auto& [name, value] : attributes) node.Set(name.c_str(), value);
}

}  // namespace

// Checks a value for an attribute and returns the complaint, or an empty text when there is none.
// An empty value passes for each kind; texts and vectors aren't checked. Attributes of items and
// those in kReleEntity aren't known here.
std::string ActionEventBase::MistakeIn(ActionEventType type, const std::string& attribute, const std::string& value) {
  for (auto& known : Split(kKinds[static_cast<size_t>(type)].attributes, ' ')) {
    // The colon belongs to the search: without it "area" would match "areaType:i".
    if (!known.starts_with(attribute + ":")) continue;
    const char kind = known[attribute.size() + 1];
    const bool isNumber = kind == 'f' || kind == 'i';
    if (kind == 'b' && !value.empty() && Lower(value) != "true" && Lower(value) != "false")
      return attribute + ": neither True nor False: " + value;
    return isNumber && !value.empty() && !ParseNumber<float>(value) ? attribute + ": no number: " + value : "";
  }
  return "there is no attribute " + attribute;
}

// ---- Kinds that act in the preview

static Handle<SceneObject> Model() { return CommonUtil::Find("/hero"); }

// Start makes a hidden copy of the effect and finds its parent once; Preview then shows, places
// and plays that same copy each time the start is passed.
class ActionPlayEffectEvent final : public ActionEventBase {
 public:
  void Start() override {
    ActionEventBase::Start();
    parentTransform = Parent();
    auto effect = XoqEffect::Instance ? XoqEffect::Instance->GetEffect(Text("effectName")) : nullptr;
    if (!effect) return;
    effectGO = effect->Copy();
    effectGO->SetActive(false);
  }
  bool HasPreview() const override { return true; }
  void Preview(float time) override {
    if (!Passes(StartTime(), time) || !effectGO || !parentTransform) return;
    effectGO->SetActive(true);
    // Parenting comes first, so that rotation and position are set last. Without isFollowParent
    // the effect stays where the parent was at this moment.
    if (Ex::ParseBool(Text("isFollowParent"))) effectGO->SetParent(parentTransform, false);
    effectGO->SetEulerAngles(parentTransform->EulerAngles() +
                             parentTransform->TransformVector(Ex::ParseVector3(Plain("effectEluAngles"))));
    effectGO->SetPosition(parentTransform->TransformPoint(Ex::ParseVector3(Plain("deltaPos"))));
    XoqActionUtil::playParticles(effectGO);
    if (const float seconds = Number("effectExistTime"); seconds > 0)
      Invoke(Action<>(this, [this] { effectGO->SetActive(false); }), seconds);
  }

 private:
  // Vectors are kept in brackets: "(1,2,3)" becomes "1,2,3", and a text of fewer than two
  // characters becomes empty.
  std::string Plain(const char* vector) const {
    const std::string text = Text(vector);
    return text.size() < 2 ? "" : text.substr(1, text.size() - 2);
  }
  Handle<SceneObject> Parent() const {
    const std::string name = Text("parentTransformName");
    if (name == "MainCamera" || name == "Main Camera") return AppGlobal::MainCamera();
    auto model = Model();
    if (name.empty() || name == "hero" || !model) return model;
    // Drops the first part of a path: "hero/body/hand" is searched as "body/hand". Without a slash
    // npos + 1 wraps to 0 and the whole name stays. What isn't found falls back to the model.
    auto found = CommonUtil::FindTransform(model, name.substr(name.find('/') + 1), true);
    return found ? found : model;
  }
  Handle<SceneObject> parentTransform, effectGO;
};

class ActionPlaySoundEvent final : public ActionEventBase {
 public:
  bool HasPreview() const override { return true; }
  void Preview(float time) override {
    if (Passes(StartTime(), time)) SoundManager::PlaySoundWithParam(Text("soundName"), Text("soundParamName"));
  }
};

class ActionPlayHeroCameraEvent final : public ActionEventBase {
 public:
  bool HasPreview() const override { return true; }
  void Preview(float time) override {
    if (Passes(StartTime(), time))
      XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::HeroAnim_Start,
                                   {Text("heroCameraName")});
  }
};

// Of the area events just MOVING_AREA is shown, as a move of the model from start to end time.
// Rewind ends it too, so that a preview broken off doesn't leave it running.
class ActionNormalAreaEvent final : public ActionEventBase {
 public:
  bool HasPreview() const override { return true; }
  void Preview(float time) override {
    auto model = Model();
    if (!model || Text("eventName") != "MOVING_AREA") return;
    if (Passes(StartTime(), time))
      model->GetOrAdd<AdditiveMove>()->StartMove(Number("param"), Number("anotherParam"), false, false, 0);
    if (Passes(EndTime(), time)) Rewind();
  }
  void Rewind() override {
    auto model = Model();
    if (auto move = model ? model->Get<AdditiveMove>() : nullptr) move->EndMove();
  }
};

class ActionMoveEvent final : public ActionEventBase {
 public:
  bool HasPreview() const override { return true; }
  void Preview(float time) override {
    const float start = StartTime(), end = EndTime();
    if (time < start || time > end) return;
    // Keeps the division below from being by zero.
    if (start == end) return Console::Warning("A move needs an end that differs from its start");
    const float from = Number("startKeySpeed"), to = Number("endKeySpeed");
    // The speed goes in a straight line from one key to the other: with times 0.2 to 0.6 and
    // speeds 1 to 3, time 0.4 gives 1 + 0.5 * 2 = 2 units a second, times the length of the frame.
    if (auto model = Model())
      model->Translate(Vector3::up * ((from + (time - start) / (end - start) * (to - from)) * Time::deltaTime));
  }
};

class ActionPlaySpeedEvent final : public ActionEventBase {
 public:
  bool HasPreview() const override { return !IsDisplayNormalTime; }
  void Preview(float time) override {
    const bool isInside = time >= StartTime() && time <= EndTime();
    const float speed = isInside ? Number("speed") : 1;
    auto screen = XoqActionUI::Instance;
    if (!screen) return;
    // Outside the event's times both scales return to 1, whatever the speedType; inside, just the
    // one it names changes.
    if (!isInside || Text("speedType") == "GLOBAL") screen->SetTimeScale(speed);
    if (!isInside || Text("speedType") == "SELF") screen->SetActionTimeScale(speed);
  }
};

// ---- Elements

static Handle<ActionEventBase> AddComponent(SceneObject& object, ActionEventType type) {
  // Kinds without a preview of their own get the base class, which still carries their data for
  // editing and saving.
  switch (type) {
    case ActionEventType::PLAY_EFFECT:
    case ActionEventType::PLAY_EFFECT_WATER: return object.Add<ActionPlayEffectEvent>();
    case ActionEventType::PLAY_SOUND: return object.Add<ActionPlaySoundEvent>();
    case ActionEventType::PLAY_HERO_CAMERA: return object.Add<ActionPlayHeroCameraEvent>();
    case ActionEventType::NORMAL_AREA: return object.Add<ActionNormalAreaEvent>();
    case ActionEventType::MOVE_UP: return object.Add<ActionMoveEvent>();
    case ActionEventType::PLAY_SPEED: return object.Add<ActionPlaySpeedEvent>();
    default: return object.Add<ActionEventBase>();
  }
}

// What the game refuses is refused here, too, but for two gaps that designers may still have to fill.
static void FillGaps(XmlNode element) {
  if (!element.Has("hurtID")) element.Set("hurtID", "0");
  // Parse gives 0 for what it can't read, so an unknown name turns into that of value 0.
  if (element.Attribute("eventType", "") == NameOf(ActionEventType::NONE))
    element.Set("eventName", NameOf(XoqActionUtil::Parse<EventNameType>(element.Attribute("eventName", ""))));
}

void ActionEventBase::parseEvents(const XmlNode& element, Handle<SceneObject> eventObject) {
  FillGaps(element);
  // Read in the game's way only for the type and the checks; the event itself is dropped, and the
  // component keeps texts. The gaps must be filled before, or they would be refused here.
  const auto type = ReadActionEvent(element)->eventType;
  const KindOfEvent& kind = kKinds[static_cast<size_t>(type)];
  auto event = AddComponent(*eventObject, type);
  event->eventType = type;
  event->data = Read(element, kind.attributes);
  if (event->Text("eventName") == "RelelEntity")
    for (auto& [name, value] : Read(element, kReleEntity)) event->data[name] = value;
  if (!kind.list) return;
  if (const XmlNode list = element.Child(kind.list))
    for (auto& item : list.Children()) {
      event->items.push_back(Read(item, kind.itemAttributes));
      // An item without a size takes it from its radius: radius 2 becomes "(2,0,0)".
      if (auto* size = event->items.back().Find("size"); size && item.Attribute("size", "").empty())
        *size = Written('v', "(" + item.Attribute("radius", "") + ",0,0)");
    }
}

void ActionEventBase::AddEvents(XmlNode element, const SceneObject& eventObject) {
  element.Set("name", eventObject.name);
  auto event = eventObject.Get<ActionEventBase>();
  if (!event) return;
  // The type is no attribute in kKinds, so it is written from the component.
  element.Set("eventType", NameOf(event->eventType));
  Write(element, event->data);
  const KindOfEvent& kind = kKinds[static_cast<size_t>(event->eventType)];
  if (!kind.list) return;
  XmlNode list = element.Add(kind.list);
  for (auto& item : event->items) Write(list.Add(kind.item), item);
}

// ---- Every frame

float ActionEventBase::Number(const char* attribute) const { return Ex::ParseFloat(data.Or(attribute)); }

// The action's name is that of the object above, so an event's object has to lie directly below
// that of its action.
void ActionEventBase::Start() { actionName_ = object->Parent() ? object->Parent()->name : ""; }

void ActionEventBase::Update() {
  // Relies on the quick-time kinds lying side by side in the enum.
  const bool isQTE = eventType >= ActionEventType::QTE_QUICK_HIT && eventType <= ActionEventType::QTE_SLIDER;
  if (!IsDebug || data.empty() || isQTE || eventType == ActionEventType::SET_MOTION_SCALE) return;
  const bool isEffect = eventType == ActionEventType::PLAY_EFFECT || eventType == ActionEventType::PLAY_EFFECT_WATER;
  if (XoqActionUI::Instance)
    Show(*XoqActionUI::Instance);
  else if (isEffect && XoqActionEffectUI::Instance && XoqActionEffectUI::Instance->CheckIsCurASI(actionName_))
    Show(*XoqActionEffectUI::Instance);
}

template <class Screen>
void ActionEventBase::Show(Screen& screen) {
  // Until lastDebug_ is set, the action is only started at 0; the times are touched in later
  // calls, so the slider's value isn't taken over before that start.
  if (lastDebug_)
    ShowTimes(screen);
  else
    screen.PlayAction(actionName_, 0);
  lastDebug_ = true;
  if (!HasPreview()) return;
  if (screen.IsDebug()) {
    // Lies below the range of 0 to 1, so an event that starts at 0 can be passed again.
    lastNormalTime_ = -1;
    return Rewind();
  }
  const float time = screen.GetNormalLizedTime();
  Preview(time);
  lastNormalTime_ = time;
}

template <class Screen>
void ActionEventBase::ShowTimes(Screen& screen) {
  screen.DisplayPoint1(IsDisplayNormalTime, StartTime(), "Start");
  screen.DisplayPoint2(IsDisplayNormalTime, EndTime(), "End");
  if (normalTimeType == NormalTimeChangeType::NONE) return;
  const char* point = normalTimeType == NormalTimeChangeType::START_NORMAL_TIME ? "startNormalTime" : "endNormalTime";
  // One of two directions: the stored time moves the action, or the slider's value is stored. For
  // the end time, a slider at 0.35 is written into endNormalTime.
  if (IsDisplayNormalTime)
    screen.PlayAction(actionName_, Number(point));
  else
    data[point] = ToText(screen.ActionTimeSliderValue());
}

void ResetEvents::Update() {
  // Works like a button: the flag is cleared before the reset, which so runs once for each time it
  // is set.
  if (std::exchange(IsResetDebug, false)) ResetDebug();
}
void ResetEvents::ResetDebug() {
  for (auto& event : object->GetAllBelow<ActionEventBase>()) event->IsDebug = false;
  Console::Info("The preview is reset");
}
