/*
 * Runs the quest screen with its daily and chapter tabs. On loading, both panels are filled and
 * hidden, then SelectPage shows the one that panelType names. The page and the place in its list
 * are kept in statics, so they outlive the screen and can be set before it opens. A new day fills
 * both panels again, and messages about red points renew the marks on the tabs.
 */
#include "features/quests/QuestScreen.h"

#include <optional>

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_quest.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "features/quests/QuestScreenControl.h"
#include "net/NetDataMgr.h"
#include "ui/ComeBack.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"

using enum Proto::Com::QuestType;

// Can also hold QT_CampRandom, which is no page of its own: it asks for the daily page scrolled to
// its end, and SelectPage then turns it into QT_Daily.
static Proto::Com::QuestType panelType = QT_Chapter;  // that the next one opens on

// Filled by the callback of ComeBackToList and emptied by the next OnLoadSuccess, so it serves
// once.
static std::optional<Vector3> scrolled;  // so far is that page's list then

static FunctionType FunctionOf(bool isDaily) { return isDaily ? FunctionType::DailyQuest : FunctionType::ChapterQuest; }
static bool IsOpen(bool isDaily) { return DataManager::Instance()->IsFunctionOpen(FunctionOf(isDaily)); }

void QuestScreen::OpenQuestScreenByQuestType(Proto::Com::QuestType type) {
  // Set before opening, since OnLoadSuccess reads it.
  panelType = type;
  GameUIRoots::Open<QuestScreen>();
}

void QuestScreen::ForgetPage() { panelType = QT_Chapter; }

void QuestScreen::ComeBackToList(Handle<ScrollView> list) {
  // The position is copied at once, because the list may be gone when the callback runs.
  ComeBackTo<QuestScreen>([place = list->object->localPosition] { scrolled = place; });
}

// Every type but QT_Chapter leads to the daily list, QT_CampRandom included.
Handle<ScrollView> QuestScreen::List() const {
  auto grid =
      panelType == QT_Chapter ? control->chapterQuestPanel->gridQuestList : control->dailyQuestPanel->gridQuestList;
  return grid->object->GetAbove<ScrollView>();
}

void QuestScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&QuestScreen::Update>(this));
  TittleBar::ShowTittle(true, On<&QuestScreen::GoBack>(this), "");
  TittleBar::HideBackground();
  auto quests = Store()->QuestInfo();
  // Both are filled whichever page is shown, since a tab only switches between them and the red
  // points read the daily rows.
  control->dailyQuestPanel->Init(quests);
  control->chapterQuestPanel->Init(quests);
  for (bool isDaily : {true, false}) {
    auto tab = isDaily ? control->btnDailyQuest : control->btnChapterQuest;
    BindClick(tab, {this, [this, isDaily] { SelectPage(isDaily, true); }});
    Show(tab->object->Find("goLock"), !IsOpen(isDaily));
    Show(tab->object->Find("goUnSelect"), IsOpen(isDaily));
    Show(tab->object->Find("goSelect"), false);
  }
  // SelectPage returns early when the function is not open, so without this both pages could stay
  // visible.
  Show(control->dailyQuestPanel, false);
  Show(control->chapterQuestPanel, false);
  if (panelType == QT_CampRandom)
    StartRoutine(ShowCampQuests());
  else if (panelType == QT_Daily || panelType == QT_Chapter)
    SelectPage(panelType == QT_Daily, false);
  // Comes after SelectPage, because List depends on panelType. MoveRelative wants the difference:
  // saved at 240 and now at 40, the list moves by 200. The bounds then pull it back if it has
  // become shorter.
  if (auto place = std::exchange(scrolled, {})) {
    List()->MoveRelative(*place - List()->object->localPosition);
    List()->RestrictWithinBounds();
  }
  Listen(UIMsg::RedPoint_Refresh, On<&QuestScreen::OnRedPointRefresh>(this));
  UpdateRedPoints();
}

void QuestScreen::Update() {
  control->dailyQuestPanel->Init(Store()->QuestInfo());
  control->chapterQuestPanel->Init(Store()->QuestInfo());
  UpdateRedPoints();
}

void QuestScreen::SelectPage(bool isDaily, bool isClick) {
  if (isClick) SoundManager::PlayUISound(UISoundID::SidebarNormalClick);
  // A refusal leaves panelType, tabs and pages as they were.
  if (!ExFunctionOpen::CheckFunctionOpen(FunctionOf(isDaily), "{0}", true)) return;
  panelType = isDaily ? QT_Daily : QT_Chapter;
  for (bool daily : {true, false}) {
    auto tab = (daily ? control->btnDailyQuest : control->btnChapterQuest)->object;
    Show(tab->Find("goSelect"), daily == isDaily);
    Show(tab->Find("goUnSelect"), daily != isDaily && IsOpen(daily));
    // The rest is for the chosen tab alone. There is one effect for both tabs, so it is moved
    // under the chosen one.
    if (daily != isDaily || !control->goSelectEff) continue;
    control->goSelectEff->SetParent(tab, false);
    control->goSelectEff->localPosition = {0, 3, 0};
    Show(control->goSelectEff, true);
  }
  Show(control->dailyQuestPanel, isDaily);
  Show(control->chapterQuestPanel, !isDaily);
}

// During the wait neither page is visible, as OnLoadSuccess has hidden both. The page is selected
// before the list is scrolled.
Routine QuestScreen::ShowCampQuests() {
  AWAIT(Seconds(0.3f));
  SelectPage(true, false);
  if (auto list = List()) list->SetDragAmount(0, 1);
}

void QuestScreen::OnRedPointRefresh(const Message<UIMsg>& message) {
  // A message that names no type counts as ALL.
  const auto changed = message.data.Or(RedPointType::ALL);
  if (changed == RedPointType::ALL || changed == RedPointType::QUESTSCREEN) UpdateRedPoints();
}
void QuestScreen::UpdateRedPoints() {
  auto red = RedPointManager::Instance();
  // The daily mark is touched only while that function is open. Either a claimable quest or a
  // chest is enough to light it.
  if (IsOpen(true))
    control->dailyQuestRedPoint->SetActive(control->dailyQuestPanel->IsHaveQuestReward() ||
                                           red->HaveDailyChestReward());
  control->chapterQuestRedPoint->SetActive(red->HaveChapterQuestReward());
}

void QuestScreen::OnClose() {
  // Makes a second call harmless: the panels are closed and the message is sent only once.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  control->dailyQuestPanel->OnClose();
  control->chapterQuestPanel->OnClose();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Event_SurveyUpdate, 0);
}

SCREEN(QuestScreen);
