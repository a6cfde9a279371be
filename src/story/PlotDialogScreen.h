#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "battle/flow/Pauses.h"
#include "core/UIMsg.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class PlotDialogContorl;
class PlotDialogScreenContorl;

// Shows the story's dialogues, row by row: who speaks, in front of what, and the words as they are typed. It runs in
// real time, as some rows stop the game.
class PlotDialogScreen final : public Screen<PlotDialogScreenContorl> {
 public:
  void TriggerPlot(Ptr<Data::PlotDialog> row);
  void EndPlot(bool forceEnd);  // the row, or the whole dialogue
  void SetHeadAndName(const std::string& picture, const std::string& name);
  void PlayGetItem();  // the gift of the row

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;
  void CloseToCity() override;  // as if he had skipped the rest

 private:
  Routine Begin();
  void HideOthers(bool hide);
  void PushAction();
  void PopActionBtn();

  // What a row has
  void ChooseLayout();
  void ShowSpeakers();
  void ShowNames(const std::vector<std::string>& names, const std::vector<int32>& places);
  void LoadHead(size_t place, const std::string& picture, int32 effect, float scale);
  Routine FitHead(size_t place, float scale);
  void ShowModelNames();
  void ShowBackground();
  void UseSceneCamera(bool use);
  void ShowChoices();
  void ShowSite();
  void AskForItem(int32 id);
  void OnItem(const Message<UIMsg>& message);
  Routine TakeItem(Ptr<Data::PlotDialogItem> gift);
  void ChangeFavour();

  // Its words
  void Speak();
  Routine Type();
  void OnAllWords();
  Routine ShowNext(float seconds);
  void OnSpeed();
  void OnNext();
  void OnSkip();
  void TakeRest();
  void OnChoice(size_t choice);
  Routine Choose(int32 next, float seconds);

  // Shakes and flashes
  void ShakeAsRowSays();
  Routine Shake(Handle<SceneObject> target, Vector3 offset, bool isRandom, float interval, int32 count);
  Routine ShakeForBoss();
  Routine Flash(Color color);

  bool HasChoices() const { return !choices_.empty(); }

  Ptr<Data::PlotDialog> row_;
  Handle<PlotDialogContorl> layout_;
  int32 layoutType_ = 5;
  std::vector<std::string> choices_;
  Handle<RoutineRun> typing_;
  bool isEntering_ = false;  // the new layout
  bool isGettingItem_ = false;
  bool isEnding_ = false;  // the row
  double nextFrom_ = 0;    // s: the next click counts
  Held<HideFightButtons> buttons_;
  Held<HideCity> city_;
  Held<StopTimeAlone> time_;
};
