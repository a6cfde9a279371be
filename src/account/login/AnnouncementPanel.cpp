/*
 * Shows the server's notices as a column of tabs beside the text of the chosen one. Every new list
 * comes through UpdateNotices, which copies it into dataList_, matches the tabs in pageList_ to it
 * by index and then has DisplayContent draw the first notice. A click climbs from the button to
 * its tab and ends in DisplayContent too, which moves the highlight and lets SpecialForm split the
 * text. selectIndex_ remembers the highlighted tab between these calls.
 */
#include "account/login/AnnouncementPanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "cs/cs_announcement.pb.h"
#include "engine/ui/Widgets.h"
#include "net/NetDataMgr.h"
#include "net/send/Login.h"
#include "ui/SmallWords.h"

// Of the entries marked Optional, the panel, scroll view and content table are tested before use;
// the others are used unchecked and have to be bound.
void AnnouncementPanel::Fields(FieldList& f) {
  f("selfPanel", selfPanel, Optional)("allPanels", allPanels, Optional)("contentTitle", contentTitle);
  f("contentLabel", contentLabel)("contentSign", contentSign)("contentTable", contentTable, Optional);
  f("contentScrollView", contentScrollView, Optional)("pageTable", pageTable)("pagePerfab", pagePerfab);
  f("pageSelected", pageSelected)("pageColorNormal", pageColorNormal, Optional);
  f("pageColorSelected", pageColorSelected, Optional)("btnClose", btnClose);
}

void AnnouncementPanel::Awake() { BindClick(btnClose, On<&AnnouncementPanel::onClickClose>(this)); }

void AnnouncementPanel::Start() {
  auto& notices = Store()->AnnountcementList;
  if (notices.empty()) CClientSendMessage::SendAnnouncementReq();
  UpdateNotices(notices);
  // The depths are added to, not set, so a second pass would push the panels up again.
  if (selfPanel)
    for (auto& panel : allPanels) panel->depth += selfPanel->depth;
}

void AnnouncementPanel::onClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  object->SetActive(false);
}

void AnnouncementPanel::UpdateNotices(const Notices& noticeList) {
  constexpr size_t kWithoutScrolling = 4;
  dataList_ = noticeList;
  pageSelected->SetParent(object);  // it isn't part of the tab to copy from
  for (size_t i = 0; i < dataList_.size(); i++) {
    // Tabs are added only when the list outgrows them, and the template itself serves as tab 0.
    // Three notices give the template and two copies; five later on add two more.
    if (i == pageList_.size()) pageList_.push_back(i ? AddChild(pageTable->object, pagePerfab) : pagePerfab);
    auto page = pageList_[i];
    page->Init(static_cast<int32>(i), dataList_[i]->id(), dataList_[i]->title(), pageColorNormal,
               On<&AnnouncementPanel::HandlePageSelect>(this));
    page->object->SetActive(true);
    if (auto drag = page->pageButton->Get<DragScroll>(); drag && dataList_.size() > kWithoutScrolling)
      drag->SetEnabled(true);
  }
  // Spare tabs are hidden rather than destroyed, so pageList_ never shrinks and a longer list can
  // use them again.
  for (size_t i = dataList_.size(); i < pageList_.size(); i++) pageList_[i]->object->SetActive(false);
  DisplayContent(0, true);
}

void AnnouncementPanel::HandlePageSelect(Handle<SceneObject> button) {
  for (auto object = button; object; object = object->Parent())
    if (auto page = object->Get<AnnouncementPage>()) return DisplayContent(page->PageID(), false);
}

void AnnouncementPanel::DisplayContent(int32 index, bool forceUpdate) {
  if (index < 0 || index >= std::ssize(dataList_)) {
    contentTitle->SetText("");
    contentLabel->SetText("");
    Show(contentSign, false);
    return Show(pageSelected, false);
  }
  if (index == selectIndex_ && !forceUpdate) return;
  // After a shorter list the old index may point to a hidden tab, which still exists. The test is
  // for the time before any tab was made.
  if (selectIndex_ < std::ssize(pageList_)) pageList_[static_cast<size_t>(selectIndex_)]->SetColor(pageColorNormal);
  selectIndex_ = index;
  auto page = pageList_[static_cast<size_t>(index)];
  page->SetColor(pageColorSelected);
  pageSelected->SetParent(page->object);
  pageSelected->localPosition = Vector3{26, 3, 0};
  SpecialForm(*dataList_[static_cast<size_t>(index)]);
  // The marker stays hidden while the tables are laid out anew; ShowSelection brings it back at
  // the end of the frame. In an inactive panel no routine starts, and OnEnable draws again later.
  Show(pageSelected, false);
  if (contentScrollView) contentScrollView->ResetPosition();
  pageTable->Reposition();
  // Only a forced redraw scrolls the tabs back to the start; after a click they stay where the
  // player left them.
  if (auto tabs = pageTable->object->GetAbove<ScrollView>(); tabs && forceUpdate) tabs->ResetPosition();
  if (object->ActiveInHierarchy()) StartRoutine(ShowSelection());
}

Routine AnnouncementPanel::ShowSelection() {
  AWAIT(EndOfFrame());
  Show(pageSelected, true);
}

// "[title]A title, a line break, the text[sign]A name".
void AnnouncementPanel::SpecialForm(const Proto::CS::AnnouncementInfo& notice) {
  constexpr std::string_view kTitle = "[title]", kSign = "[sign]";
  std::string text = notice.content(), title = notice.title(), sign;
  const size_t tag = text.find(kTitle), line = text.find('\n');
  if (tag != std::string::npos && line != std::string::npos && line > tag + kTitle.size()) {
    title = text.substr(tag + kTitle.size(), line - tag - kTitle.size());
    text.erase(tag, line + 1 - tag);
  }
  // Runs on what the title left over. The sign is copied before resize cuts it off, and reaches to
  // the end of the text.
  if (const size_t at = text.find(kSign); at != std::string::npos) {
    sign = text.substr(at + kSign.size());
    text.resize(at);
  }
  contentTitle->SetText(title);
  contentLabel->SetText(text);
  contentSign->SetText(sign);
  Show(contentSign, !sign.empty());
  if (contentTable) contentTable->Reposition();
}
