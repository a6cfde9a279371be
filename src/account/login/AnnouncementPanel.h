#pragma once
#include "Forward.h"
#include "engine/scene/SceneObject.h"
#include "ui/widgets/AnnouncementPage.h"

class Panel;
class ScrollView;
class TableLayout;

// The notices of the server: a tab for each, and the text of the chosen one.
class AnnouncementPanel final : public Component {
 public:
  using Notices = std::vector<Shared<Proto::CS::AnnouncementInfo>>;

  Handle<Panel> selfPanel;
  std::vector<Handle<Panel>> allPanels;  // inside of it; drawn above it
  Handle<Label> contentTitle, contentLabel, contentSign;
  Handle<TableLayout> contentTable, pageTable;
  Handle<ScrollView> contentScrollView;
  Handle<AnnouncementPage> pagePerfab;  // the first tab, and the template of the others
  Handle<SceneObject> pageSelected, btnClose;
  Color pageColorNormal = Color::white, pageColorSelected = Color::white;

  void ReciveAnnouncement(const Notices& noticeList) { UpdateNotices(noticeList); }
  void RefreshNotices(const Notices& noticeList) { UpdateNotices(noticeList); }
  void DisplayContent(int32 index, bool forceUpdate);  // outside of the list: nothing

  void Awake() override;
  void OnEnable() override { DisplayContent(dataList_.empty() ? -1 : 0, true); }
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void UpdateNotices(const Notices& noticeList);
  void SpecialForm(const Proto::CS::AnnouncementInfo& notice);
  void HandlePageSelect(Handle<SceneObject> button);
  void onClickClose();
  Routine ShowSelection();

  Notices dataList_;
  std::vector<Handle<AnnouncementPage>> pageList_;
  int32 selectIndex_ = 0;
};
