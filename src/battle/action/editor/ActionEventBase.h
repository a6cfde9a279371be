#pragma once
#include <string>
#include <vector>

#include "battle/action/ActionEventDataBase.h"
#include "lang/Map.h"

class XmlNode;

NAMED_ENUM(NormalTimeChangeType, NONE, START_NORMAL_TIME, END_NORMAL_TIME);

// An event of an action in the editing scene. Its object is called like the event, the one above like the action. It
// keeps the attributes of its element, and lets the preview of the model show when it acts; some kinds act there.
class ActionEventBase : public Component {
 public:
  using Attributes = Map<std::string, std::string>;
  Attributes data;
  std::vector<Attributes> items;  // elements below it
  ActionEventType eventType{};

  bool IsDebug = false;                   // it is being looked at
  bool IsDisplayNormalTime = false;       // its start and end stand on the time line, and the preview jumps there
  NormalTimeChangeType normalTimeType{};  // otherwise the preview's slider sets this one

  // Gives an object the event of an element, or the other way round.
  static void parseEvents(const XmlNode& element, Handle<SceneObject> eventObject);
  static void AddEvents(XmlNode element, const SceneObject& eventObject);

  // What is wrong with an attribute of such an element; empty: nothing.
  static std::string MistakeIn(ActionEventType type, const std::string& attribute, const std::string& value);

  void Start() override;
  void Update() override;

 protected:
  float Number(const char* attribute) const;
  std::string Text(const char* attribute) const { return data.Or(attribute); }
  float StartTime() const { return Number("startNormalTime"); }
  float EndTime() const { return Number("endNormalTime"); }
  // Whether the preview has passed a point since its last step.
  bool Passes(float point, float time) const { return lastNormalTime_ <= point && point <= time; }

  virtual bool HasPreview() const { return false; }
  virtual void Preview(float time) {}  // as the model plays
  virtual void Rewind() {}             // its time is held, and moved by hand

 private:
  template <class Screen>
  void Show(Screen& screen);
  template <class Screen>
  void ShowTimes(Screen& screen);

  std::string actionName_;
  bool lastDebug_ = false;  // the preview has been switched to its action
  float lastNormalTime_ = -1;
};

// Takes all events below it out of the preview.
class ResetEvents final : public Component {
 public:
  bool IsResetDebug = false;
  void ResetDebug();
  void Update() override;
};
