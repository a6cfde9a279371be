/*
 * Runs a help panel with two pages picked in the left menu: 0 is a chat with support, 1 a list of
 * frequent questions with their answers. Both pages send requests and draw from Store(): the chat
 * when a UIMsg message says that it has changed, the questions once a routine finds that the list
 * is no longer empty. Chat rows are only added, and the answers map remembers how many replies of
 * each question already have one. The flag isLoadHistory tells the next chat update whether it was
 * asked for as history.
 */
#include "features/settings/CustomerServerPanel.h"

#include "account/ProxyUser.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "core/time/DateTime.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/chat/ConverseItem.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/CustomerService.h"
#include "net/records/ServerControl.h"
#include "net/send/CustomerService.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/LeftMenuGeneral.h"

static constexpr const char* leftMenuTitle[] = {"UIServerCenterSuggest", "UIServerCenterFAQ"};

void CustomerServerPanel::Fields(FieldList& f) {
  f("leftMenu", leftMenu)("btnClose", btnClose)("selfPanel", selfPanel, Optional)("allPanels", allPanels, Optional);
  f("FAQContentPage", FAQContentPage)("questionPage", questionPage)("answerPage", answerPage);
  f("btnQuestionBack", btnQuestionBack)("FAQButtonPrefab", FAQButtonPrefab)("selectEffect", selectEffect);
  f("FAQGrid", FAQGrid)("answerScrollView", answerScrollView)("answerTitle", answerTitle);
  f("answerContent", answerContent)("FeedbackContentPage", FeedbackContentPage)("chatTable", chatTable);
  f("btnFeedbackSubmit", btnFeedbackSubmit)("feedbackInputfield", feedbackInputfield)("selfPrefab", selfPrefab);
  f("chatScrollView", chatScrollView)("otherPrefab", otherPrefab)("SupportTip", SupportTip);
  f("lbTitle", lbTitle, Optional)("lbTitleShadow", lbTitleShadow, Optional)("lbBtnSubmit", lbBtnSubmit);
}

void CustomerServerPanel::Awake() {
  InitLanguage();
  for (int32 i = 0; i < 2; i++) leftMenu->AddPage(i, leftMenuTitle[i], false);
  leftMenu->SetOnSelectCallBack(On<&CustomerServerPanel::OnSelectPage>(this));
  leftMenu->RepositionPage();
  BindClick(btnClose, {this, [this] { object->SetActive(false); }});
  BindClick(btnQuestionBack, On<&CustomerServerPanel::onClickQuestionBack>(this));
  BindClick(btnFeedbackSubmit, On<&CustomerServerPanel::onClickFeedbackSubmit>(this));
  Show(selfPrefab, false);
  Show(otherPrefab, false);
  // Comes after the menu has its pages and the buttons are bound, since it opens the chat page and
  // sends its first request.
  SelectPage(0);
  chatScrollView->onMomentumMove.Add(On<&CustomerServerPanel::OnChatMove>(this));
  // Added here and not in OnEnable, so that a hidden panel takes on the new words too.
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_LanguageWordsSwitch,
                                           On<&CustomerServerPanel::InitLanguage>(this));
}
void CustomerServerPanel::Start() {
  // The depths of allPanels are set relative to this panel. Start runs once, so the sum is not
  // added again at each showing.
  if (selfPanel)
    for (auto& panel : allPanels) panel->depth += selfPanel->depth;
}

void CustomerServerPanel::OnEnable() {
  isWaitingForHistory = false;  // hiding has ended the wait
  // Hiding has also ended WaitForFAQ, so an open question page has to start over.
  if (FAQContentPage->ActiveSelf()) DisplayFAQ(true);
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Feedback_UpdateChat,
                                        On<&CustomerServerPanel::HandleUpdateFeedbackChat>(this));
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Feedback_SendSuccess,
                                        On<&CustomerServerPanel::HandleSendFeedbackSuccess>(this));
}
void CustomerServerPanel::OnDisable() {
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Feedback_UpdateChat,
                                           On<&CustomerServerPanel::HandleUpdateFeedbackChat>(this));
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Feedback_SendSuccess,
                                           On<&CustomerServerPanel::HandleSendFeedbackSuccess>(this));
}

void CustomerServerPanel::InitLanguage() {
  for (auto& title : {lbTitle, lbTitleShadow})
    if (title) title->SetText(GetUIText("UIServerCenterTitle"));
  lbBtnSubmit->SetText(GetUIText("UIServerCenterSubmit"));
  feedbackInputfield->defaultText = GetUIText("UIServerCenterInputTip");
  feedbackInputfield->UpdateLabel();
  // Awake adds the menu's pages after the first call, so this loop matters when the language is
  // switched later.
  for (int32 i = 0; i < leftMenu->actualPageCount; i++) leftMenu->SetPageTitleByIndex(i, leftMenuTitle[i]);
}

void CustomerServerPanel::SelectPage(int32 id) {
  leftMenu->SelectPage(id);
  OnSelectPage(id);
}
void CustomerServerPanel::OnSelectPage(int32 id) {
  // Both are called for either choice, because each also hides its own page when it is not the one
  // chosen.
  DisplayFeedback(id == 0);
  DisplayFAQ(id == 1);
}

// ---- Questions and answers

void CustomerServerPanel::DisplayFeedback(bool display) {
  Show(FeedbackContentPage, display);
  if (!display) return;
  // Marks the coming answer as recent chat, in case an earlier request for history was never
  // answered.
  isLoadHistory = false;
  CClientSendMessage::GetFeedbackReq(0);
  const std::string& contact = ProxyUser::Instance()->ServerControl->SwitchControl.SupportContact;
  // A lone "-" stands for no contact and leaves the line empty.
  SupportTip->SetText(contact == "-" ? "" : contact);
}

void CustomerServerPanel::onClickFeedbackSubmit() {
  // Only the check trims; the text is sent as it was typed.
  if (Trim(feedbackInputfield->Value()).empty()) return Refuse("UIServerCenterInputTip");
  CClientSendMessage::SendFeedbackReq(feedbackInputfield->Value());
}
void CustomerServerPanel::HandleSendFeedbackSuccess() {
  // The field is emptied only on success, so a question that did not get through stays there to be
  // sent again. The new request then brings it into the chat.
  feedbackInputfield->SetValue("");
  isLoadHistory = false;
  CClientSendMessage::GetFeedbackReq(0);
}

void CustomerServerPanel::HandleUpdateFeedbackChat() {
  // Taking the flag and clearing it in one step makes one update count as history; those after it
  // are recent again until more history is asked for.
  const bool isHistory = std::exchange(isLoadHistory, false);
  historyLoaded |= isHistory;
  UpdateFeedbackChat(Store()->feedbackChatList, !isHistory);
}

// The newest question stands first, and of its answers the earliest. Only what is new gets a row.
void CustomerServerPanel::UpdateFeedbackChat(const std::vector<Shared<FeedbackChatMessage>>& chats, bool toBottom) {
  // Goes from the end, so the oldest question gets its row first. Each round takes the entries
  // from start up to end that share an AskId: with ids 7, 7, 5 the first round covers the 5 and
  // the second both 7s.
  for (size_t end = chats.size(); end > 0;) {
    const int32 question = chats[end - 1]->AskId;
    size_t start = end - 1;
    while (start > 0 && chats[start - 1]->AskId == question) start--;
    if (!answers.contains(question)) {
      answers[question] = 0;
      AddSelfChat(*chats[end - 1]);
    }
    int32 answered = 0;
    // Empty responses are not counted. If one reply of this question is on show and two have come,
    // the count reaches 1, which is passed over, and then 2, which gets a row.
    for (size_t i = start; i < end; i++)
      if (!chats[i]->Response.empty() && ++answered > answers[question]) AddOtherChat(*chats[i]);
    // A shorter list must not lower the count, or replies already on show would get a second row.
    answers[question] = std::max(answers[question], answered);
    end = start;
  }
  chatTable->Reposition();
  // History leaves the view where the player has scrolled to.
  if (toBottom) chatScrollView->ResetPosition();
}

// Its plate grows with what is written on it.
static void FitPlate(const ConverseItem& row) {
  // Needs the text to be set first, as its height decides. A text 30 high gives 46, which is
  // raised to 58, and the time stands at 58 / 2 + 13 = 42; one 100 high gives 116 and 71.
  constexpr int32 kLeast = 58, kRim = 16;
  auto plate = row.object->Find("back")->Get<Sprite>();
  plate->SetHeight(std::max(row.ChatContext->Height() + kRim, kLeast));
  row.lbSendTime->object->localPosition.y = static_cast<float>(plate->Height()) / 2 + 13;
}

void CustomerServerPanel::AddSelfChat(const FeedbackChatMessage& entry) {
  constexpr int64 kHour = 3600 * DateTime::kTicksPerSecond;
  const DateTime time = DateTime::Parse(entry.AskTime).value_or(DateTime());
  // Measured from the last time shown, not from the last question: after a time shown at 10:00, a
  // question at 10:40 has none and one at 11:05 has it again.
  const bool showTime = time.Ticks() - lastShowTime > kHour;
  if (showTime) lastShowTime = time.Ticks();
  auto row = AddChild(chatTable->object, selfPrefab);
  row->Init(0, "", CommonUtil::Typed(entry.Ask), Store()->GetLevelShow(), 0, showTime, time.Format("yyyy/M/d H:mm:ss"),
            0);
  HeadIconInfo::SetSelfHeadshotIcon(row->HeadIcon);
  FitPlate(*row);
}

void CustomerServerPanel::AddOtherChat(const FeedbackChatMessage& entry) {
  constexpr const char* kLevelOfSupport = "50";
  auto row = AddChild(chatTable->object, otherPrefab);
  // The response goes through GetUIText like a text key, and the row shows no time.
  row->Init(0, "", GetUIText(entry.Response), kLevelOfSupport, 0, false, "", 0);
  FitPlate(*row);
}

// All of it, once the player has scrolled on; at most every 5 seconds until it has come.
void CustomerServerPanel::OnChatMove() {
  if (historyLoaded || isWaitingForHistory || chatScrollView->GetPanel()->clipOffset.y <= 50) return;
  StartRoutine(LoadHistoryChat());
}
Routine CustomerServerPanel::LoadHistoryChat() {
  // Set before the request goes out, so that its answer is taken for history and further scrolling
  // does not ask again.
  isLoadHistory = isWaitingForHistory = true;
  // Older questions lie before the last time shown, and the negative difference would keep their
  // times hidden.
  lastShowTime = 0;
  CClientSendMessage::GetFeedbackReq(1);
  AWAIT(Seconds(5));
  isWaitingForHistory = false;
}

// ---- What is asked often

void CustomerServerPanel::DisplayFAQ(bool display) {
  Show(FAQContentPage, display);
  if (!display) return;
  // The page opens on the list of questions, even if an answer was open when it was left.
  onClickQuestionBack();
  // Questions already in the store are not asked for again; the routine below then finds them at
  // once.
  if (Store()->FAQuestions.empty()) CClientSendMessage::SendFAQuestionReq();
  StartRoutine(WaitForFAQ());
}
Routine CustomerServerPanel::WaitForFAQ() {
  AWAIT(Until([] { return !Store()->FAQuestions.empty(); }));
  UpdateFAQButtons(Store()->FAQuestions);
}

// The limit counts wide characters: those above 0xFF take two places, others one. A limit of 2
// gives 4 places, so "ab两" fits, while "abcde" becomes "abcd...". The cut falls where a character
// starts, so none is split, and the dots come on top of the limit.
std::string CustomerServerPanel::TitleWithEllipsis(const std::string& title, int32 limit) {
  int32 room = 2 * limit;
  for (size_t at = 0; at < title.size();) {
    const size_t start = at;
    room -= NextCharacter(title, at) > 0xFF ? 2 : 1;
    if (room < 0) return title.substr(0, start) + "...";
  }
  return title;
}

void CustomerServerPanel::UpdateFAQButtons(const std::vector<Shared<FAQInfomation>>& list) {
  for (size_t i = 0; i < list.size(); i++) {
    if (i == faqButtons.size()) {
      // The first button is the prefab itself, the others are copies. Each is bound once with its
      // index, which stays right because buttons are reused in the order of the list.
      faqButtons.push_back(i ? AddChild(FAQGrid->object, FAQButtonPrefab) : FAQButtonPrefab);
      BindClick(faqButtons[i], {this, [this, i] { onClickFAQButton(static_cast<int32>(i)); }});
    }
    faqButtons[i]->GetBelow<Label>(true)->SetText(TitleWithEllipsis(GetUIText(list[i]->TITLE), 12));
  }
  // A shorter list than before leaves buttons over; they are hidden and kept for later.
  for (size_t i = 0; i < faqButtons.size(); i++) Show(faqButtons[i], i < list.size());
  FAQGrid->Reposition();
}

void CustomerServerPanel::onClickFAQButton(int32 index) {
  auto entry = Store()->GetFAQuestion(index);
  selectEffect->SetParent(faqButtons[static_cast<size_t>(index)], false);
  // The marker keeps its old offset when it moves to another button, so it is set back to the
  // centre.
  selectEffect->localPosition = {};
  Show(selectEffect, true);
  // Without an entry the marker still moves, but the list of questions stays open.
  if (!entry) return;
  Show(questionPage, false);
  Show(answerPage, true);
  answerTitle->SetText(TitleWithEllipsis(GetUIText(entry->TITLE), 15));
  // The entry's id is the key under which the answer's pictures are kept, so opening it again need
  // not load them anew.
  answerContent->UpdateContent(GetUIText(entry->CONTENT), entry->ID);
  // One scroll view serves all answers, so it goes back to the top for each.
  answerScrollView->ResetPosition();
}
void CustomerServerPanel::onClickQuestionBack() {
  Show(questionPage, true);
  Show(answerPage, false);
}
