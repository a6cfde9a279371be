#pragma once
#include <vector>

#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

class ConverseItem;
class Grid;
class Label;
class Panel;
class ScrollView;
struct ChatMessage;
enum class Alignment : int32;

// The lines of a chat, oldest first. The newest comes into view, unless the player reads older ones.
class MessageList {
 public:
  Handle<Grid> gridMessageList;
  Handle<ScrollView> scMessageList;
  Handle<Panel> scPanel;    // cuts them off
  Handle<Label> lbSilence;  // seen while there are none
  void Fields(FieldList& f);

  void Init();      // once its panel stands where it belongs
  void FitPanel();  // it has been put elsewhere, or has another size
  void Clear();
  void Add(Shared<ChatMessage> message, Handle<ConverseItem> copyFrom);
  int32 Count() const { return msgCount; }

 private:
  void MakeRoom();
  void SetGridPos();
  int32 msgCount = 0;
  float beyondCells_ = 0;  // the height of long texts
  float end_ = 0;          // where the newest was in view
  Vector2 originalOffset;
  Vector3 originalPos;
};

// A label in a bubble grows with its text; from a width on the text wraps. Below 1 it stays as its template has it.
void FitBubble(Handle<Label> label, int32 maxWidth, Alignment& original, Action<> setText);

// The glow on whatever is chosen in a list of channels or players. It comes a little after the first choice.
class SelectionMark final : public Component {
 public:
  void MoveTo(Handle<SceneObject> chosen);
  Handle<SceneObject> goEffSelect;

 private:
  void Load();
  bool isLoading_ = false;
  Handle<SceneObject> chosen_;
};
