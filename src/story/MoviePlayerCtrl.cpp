/*
 * Shows subtitles by the position of the playing film and lets the list of its makers rise over
 * it. Choosing a film reads its rows into subtitles_, and Update compares them with the position
 * of the player. Labels pass between subtitles_ and unusedLines_, so new ones are made only when
 * none is free. A row of the kind Producers starts ProducerListCtrl, which then moves by the same
 * film time.
 */
#include "story/MoviePlayerCtrl.h"

#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_movie_subtitle.pb.h"
#include "data/data_producer_list.pb.h"
#include "ui/SmallWords.h"

// ---- Who made it

void ProducerListCtrl::Init(int32 time) {
  startTime_ = time;
  for (auto& row : DataManager::Instance()->GetAllProducerList()) {
    auto item = AddChild(tableProducers->object, goOneProducerItem)->Get<OneProducerItem>();
    item->lbTitle->SetText(GetUIText(row->title()));
    item->lbNames->SetText(GetUIText(row->names()));
    item->tbOneProducer->Reposition();
  }
  isUsing_ = true;
  tableProducers->Reposition();
  UpdateProducerShow(time);
}

void ProducerListCtrl::UpdateProducerShow(int32 time) {
  // Worked out from the film's time, so the list stands while the film does: at 50 units a second,
  // 4000 ms after its start it is at 200.
  if (isUsing_)
    tableProducers->object->localPosition = {0, slideSpeed * static_cast<float>(time - startTime_) / 1000, 0};
}

// ---- Films

void MoviePlayerCtrl::SetFileName(const std::string& file) {
  playerCtrl->fileName = file;
  ReadSubtitles();
}

void MoviePlayerCtrl::Load(const std::string& file) {
  playerCtrl->Load(file);
  ReadSubtitles();
}

void MoviePlayerCtrl::ReadSubtitles() {
  // Lines still on the screen go back to the stock before their rows are dropped.
  for (auto& subtitle : subtitles_) {
    ::Show(subtitle.line, false);
    if (subtitle.line) unusedLines_.push_back(subtitle.line);
  }
  subtitles_.clear();
  for (auto& row : DataManager::Instance()->GetMovieSubtitleByID(playerCtrl->fileName)) subtitles_.push_back({row, {}});
}

void MoviePlayerCtrl::Update() {
  const int32 time = playerCtrl->Position();
  for (auto& subtitle : subtitles_) {
    const int32 start = subtitle.row->start_time(), end = subtitle.row->end_time();
    // With start 1000 and end 3000 a line stays from 1001 to 3000, but can't begin later than
    // 2999.
    if (subtitle.line && (time <= start || time > end)) {
      subtitle.line->object->SetActive(false);
      unusedLines_.push_back(std::exchange(subtitle.line, nullptr));
    }
    if (!subtitle.line && !subtitle.isOver && start < time && time < end) Show(subtitle, time);
  }
  if (producerListCtrl) producerListCtrl->UpdateProducerShow(time);
}

void MoviePlayerCtrl::Show(Subtitle& subtitle, int32 time) {
  enum SubtitleType : int32 { Line = 1, Producers };
  auto& row = *subtitle.row;
  if (row.subtitle_type() != Line) {
    // Set before the kind is looked at, so the list starts, or the error is logged, once and not
    // in each frame.
    subtitle.isOver = true;
    if (row.subtitle_type() != Producers)
      Logger::Error(LoggerChannel::NORMAL_CHANNEL, "A subtitle has an unknown type: ", row.id());
    else if (producerListCtrl)
      producerListCtrl->Init(time);
    return;
  }
  if (!GoSubtitleItem) return;
  auto line = unusedLines_.empty() ? AddChild(object, GoSubtitleItem) : unusedLines_.back();
  if (!unusedLines_.empty()) unusedLines_.pop_back();
  line->object->SetActive(true);
  line->SetText(GetUIText(row.subtitle_text()));
  line->SetFontSize(row.size());
  line->object->localPosition = {static_cast<float>(row.pos_x()), static_cast<float>(row.pos_y()), 0};
  subtitle.line = line;
}
