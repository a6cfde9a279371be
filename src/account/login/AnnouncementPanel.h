#pragma once
#include "Forward.h"
#include "engine/scene/SceneObject.h"

class Label;
class Panel;
class ScrollView;
class TableLayout;

// A tab with a title. Lists of other screens use it too, with a red point and a countdown.
class AnnouncementPage final : public Component {
 public:
  Handle<Label> title, lbTimeCounter;
  Handle<SceneObject> pageButton, redPoint;
  bool selectable = true;

  int32 PageID() const { return pageID_; }  // its place among the tabs
  int32 AnnouncementID() const { return announcementID_; }
  // Without a handler a click posts UIMsg::Event_PageSelect. An empty text leaves the title as it is.
  void Init(int32 id, int32 aId, const std::string& text, Action<Handle<SceneObject>> onClick);
  void Init(int32 id, int32 aId, const std::string& text, Color color, Action<Handle<SceneObject>> onClick);
  void InitFromPage(const AnnouncementPage& from);
  void SetTitle(const std::string& text);
  void SetColor(Color color);
  void SetOnClickCallBack(Action<Handle<SceneObject>> onClick);
  void SetRedPoint(bool visible);
  Vector3 GetTitleLocalPos() const;
  void UpdtaeTimeCounter(int32 second);

  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  static Routine CountDown(Handle<AnnouncementPage> page, int32 second);
  void onClickMsg();
  int32 pageID_ = 0, announcementID_ = 0;
  Action<Handle<SceneObject>> onClickCallBack_;
  Handle<RoutineRun> timeCounter_;
};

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
  void OnEnable() override { DisplayContent(dataList_.empty() ? -1 : 0, false); }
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
