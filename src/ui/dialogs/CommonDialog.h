#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"

class GoDialogHintPublic;
class Label;
class Sprite;
class Widget;
enum class PlotType : int32;

// The small box of the story: a speaker and a line that types itself, over the running game. Each row ends by itself;
// then the next one follows, or the story ends.
class CommonDialog final : public Component {
 public:
  void TriggerDialog(Ptr<Data::PlotDialog> row);
  void EndPlot(PlotType type, bool forceEnd);
  void ClearPlot();  // at once

  // The hint of the tutorial of fighting.
  void ShowDialogHintPublic(Ptr<Data::FightGuide> row, Action<> endActionCallBack, Action<> startActionCallBack);
  void CloseDialogHintPublic();

  Handle<Label> lbDialog, lbName;
  Handle<SceneObject> GoAppear;  // the box
  Handle<Widget> fitScreenWidget;
  Handle<Sprite> bgSprite;
  Handle<SceneObject> DialogPrefab;  // a picture instead of the line
  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void Prepare();
  void Appear(Action<> then);
  void Disappear(Action<> then);
  void Play();
  void PlaySound();
  Routine EndLater(float seconds);
  void Stop();
  Ptr<Data::PlotDialog> curPlotDialog;
  Handle<RoutineRun> typing_, ending_;
  Handle<GoDialogHintPublic> goDialogHintPublic;
};
