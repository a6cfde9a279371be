/*
 * Shows short texts in a few fixed rows and lets the rest queue. PushText fills the pool and
 * queues the text, CheckDeque hands it to a free row, and OnFaded frees the row and calls
 * CheckDeque again, so the queue drains by itself. A row may get its text before its panel has
 * loaded; OnLoadSuccess then puts it up.
 */
#include "ui/UI_SuspendTip.h"

#include <deque>

#include "engine/ui/Label.h"
#include "engine/ui/Tween.h"
#include "lang/Statics.h"

struct UI_SuspendTip::Pool {
  std::vector<Handle<UI_SuspendTip>> tips;
  std::deque<std::string> waiting;
  ~Pool() {
    for (auto& tip : tips) delete tip.Get();
  }

  // Makes the tips, and again once their panels have gone with the rest of the interface.
  void Fill() {
    constexpr size_t kTips = 2;
    // A panel that still loads has no root either; hasLoaded_ tells it from one that was lost.
    auto isGone = [](auto& tip) { return !tip || tip->IsClosed() || (tip->hasLoaded_ && !tip->mPanelRoot); };
    if (std::ranges::any_of(tips, isGone))
      for (auto& tip : std::exchange(tips, {})) Destroy(tip);
    while (tips.size() < kTips) tips.push_back(new UI_SuspendTip);
    for (auto& tip : tips)
      if (tip->mStrUIName.empty()) tip->StartLoad(std::string(ScreenRow::Of<UI_SuspendTip>().name), {});
  }
};

void UI_SuspendTipControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("Label", lbValue);
}

void UI_SuspendTip::PushText(const std::string& text) {
  auto& pool = Global<Pool>();
  if (text.empty()) return;
  pool.Fill();
  if (std::ranges::any_of(pool.tips, [&](auto& tip) { return tip && tip->mText == text; })) return;
  pool.waiting.push_back(text);
  CheckDeque();
}

void UI_SuspendTip::CheckDeque() {
  auto& pool = Global<Pool>();
  for (int32 i = 0; auto& tip : pool.tips) {
    // Counts busy rows too, so a tip keeps its height: the first at the drawn place, the second 50
    // above.
    const int32 place = i++;
    if (tip->bIsInShow || pool.waiting.empty()) continue;
    const std::string text = std::move(pool.waiting.front());
    pool.waiting.pop_front();
    tip->SetText(place, text);
  }
}

void UI_SuspendTip::SetText(int32 index, const std::string& text) {
  mIndex = index;
  mText = text;
  bIsInShow = true;
  Update();
}

void UI_SuspendTip::OnLoadSuccess() {
  hasLoaded_ = true;
  Screen::OnLoadSuccess();
  mVLbPos = control->lbValue->object->localPosition;
  Update();
}

void UI_SuspendTip::Update() {
  if (!control) return;  // it loads
  constexpr float kRowHeight = 50, kShown = 1.5f, kFading = 0.5f, kFaded = 0.3f;
  mPanelRoot->SetActive(bIsInShow);
  if (!bIsInShow) return;
  auto label = control->lbValue;
  label->object->localPosition = mVLbPos + Vector3::up * (kRowHeight * static_cast<float>(mIndex));
  label->SetText(mText);
  // The last fade left it at 0.3.
  SetAlpha(label, 1);
  auto fade = AlphaTween::Begin(label->object, kFading, kFaded);
  fade->delay = kShown;
  fade->onFinished.Set(On<&UI_SuspendTip::OnFaded>(this));
}

void UI_SuspendTip::OnFaded() {
  bIsInShow = false;
  // From here on the same text is accepted again.
  mText.clear();
  mPanelRoot->SetActive(false);
  CheckDeque();
}

SCREEN(UI_SuspendTip);
