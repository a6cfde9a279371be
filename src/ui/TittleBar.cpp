#include "ui/TittleBar.h"

#include "core/ExUIEvent.h"
#include "engine/ui/Widgets.h"

void TittleBar::Awake() {
  instance_ = this;
  BindClick(btnBack, On<&TittleBar::OnClickBack>(this));
  object->SetActive(false);
}

void TittleBar::ShowTittle(Action<> onBack, const std::string& title) {
  if (!instance_) return;
  instance_->shown_.push_back({std::move(onBack), title});
  instance_->lbTitle->SetText(title);
  instance_->object->SetActive(true);
}

void TittleBar::OnClickBack() {
  auto onBack = shown_.back().first;
  shown_.pop_back();
  object->SetActive(!shown_.empty());
  if (!shown_.empty()) lbTitle->SetText(shown_.back().second);
  onBack();
}

void TittleBar::Fields(FieldList& f) { f("btnBack", btnBack)("lbTitle", lbTitle); }
