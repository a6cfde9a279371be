#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "engine/video/VideoPlayer.h"

// The list of those who made the game. It rises over a film.
class ProducerListCtrl final : public Component {
 public:
  Handle<TableLayout> tableProducers;
  Handle<SceneObject> goOneProducerItem;  // to copy from
  float slideSpeed = 50;                  // units a second

  void Init(int32 time);  // of the film, ms
  void UpdateProducerShow(int32 time);
  void Fields(FieldList& f) override {
    f("tableProducers", tableProducers)("goOneProducerItem", goOneProducerItem)("slideSpeed", slideSpeed, Optional);
  }

 private:
  int32 startTime_ = 0;
  bool isUsing_ = false;
};

class OneProducerItem final : public Component {
 public:
  Handle<TableLayout> tbOneProducer;
  Handle<Label> lbTitle, lbNames;
  void Fields(FieldList& f) override { f("tbOneProducer", tbOneProducer)("lbTitle", lbTitle)("lbNames", lbNames); }
};

// Plays a film with its subtitles.
class MoviePlayerCtrl final : public Component {
 public:
  Handle<VideoPlayer> playerCtrl;
  Handle<Label> GoSubtitleItem;  // to copy from
  Handle<ProducerListCtrl> producerListCtrl;

  void SetFileName(const std::string& file);  // it plays as soon as the player is switched on
  void Load(const std::string& file);
  void Play() { playerCtrl->Play(); }
  void Pause() { playerCtrl->Pause(); }
  void Stop() { playerCtrl->Stop(); }
  void UnLoad() { playerCtrl->Unload(); }
  void SetOnEnd(Action<> onEnd) { playerCtrl->onEnd = std::move(onEnd); }
  void SetOnStateError(Action<std::string> onError) { playerCtrl->onError = std::move(onError); }

  void Update() override;
  void Fields(FieldList& f) override {
    f("playerCtrl", playerCtrl)("GoSubtitleItem", GoSubtitleItem, Optional);
    f("producerListCtrl", producerListCtrl, Optional);
  }

 private:
  struct Subtitle {
    Ptr<Data::MovieSubtitle> row;
    Handle<Label> line;   // while it is shown
    bool isOver = false;  // of what comes only once
  };
  void ReadSubtitles();
  void Show(Subtitle& subtitle, int32 time);
  std::vector<Subtitle> subtitles_;
  std::vector<Handle<Label>> unusedLines_;
};
