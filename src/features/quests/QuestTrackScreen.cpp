/*
 * Keeps three rows beside the city, for the quest of the chapter, of the day and of the season.
 * Each quest is fetched from its store on first need and cached; bus messages empty the cache and
 * draw the row again. A click claims a finished chapter or daily quest, or leads to where an
 * unfinished one is done, and the time of a claim is kept so that the next click doesn't lead away
 * by mistake. Redraws end in a delayed layout of the list. Reminders have a panel and item pool of
 * their own, and a finger effect follows the chapter's row from Update.
 */
#include "features/quests/QuestTrackScreen.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/Heroes.h"
#include "com/com_quest.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/common/Widgets.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/NpcFunctionIcons.h"
#include "features/guide/GuideMgr.h"
#include "features/guide/GuideTips.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestGuideInfo.h"
#include "features/quests/QuestNetInfo.h"
#include "features/quests/QuestScreen.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreen.h"
#include "lang/Statics.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/Quests.h"
#include "net/send/Common.h"
#include "net/send/Passport.h"
#include "net/send/Quests.h"
#include "player/input/CustomInputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/widgets/lists/UIAdapitionGrid.h"

using UIBus = MessageDispatcher<UIMsg>;
using enum Proto::Com::QuestType;

// Local positions of the reminder panel: beside the unfolded list, and beside the folded one.
// Expand moves an open panel from one to the other.
static constexpr Vector3 kTipsBesideExpanded = {317, 56, 0}, kTipsBesideContracted = {96, -34, 0};

static bool IsOpen(FunctionType function) { return DataManager::Instance()->IsFunctionOpen(function); }
static Handle<MainCityScreen> City() { return GameUIRoots::Get<MainCityScreen>(); }
// A count beyond the maximum is done as well, so progress that overshoots can't leave a quest
// stuck.
static bool IsDone(const NewQuestInfo& quest) { return quest.CompleteCount() >= quest.MaxCount(); }

// All three rows use the same struct under different key names, so a widget added to Row needs
// three entries here.
void QuestTrackScreen::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("goChapterQuest", chapter.root)("btnQuest", chapter.button)("btnTitle", chapter.title);
  f("lbQuestName", chapter.name)("lbQuestProgress", chapter.progress)("lbHeadLine", chapter.head);
  f("lbFinalLine", chapter.final)("btnGo", chapter.go)("btnGetReward", chapter.claim);
  f("gridQuestDes", chapter.description);
  f("goDailyQuest", daily.root)("btnDailyQuest", daily.button)("btnDailyTitle", daily.title);
  f("lbDailyQuestName", daily.name)("lbDailyQuestProgress", daily.progress)("lbDailyHeadLine", daily.head);
  f("lbDailyFinalLine", daily.final)("btnDailyGo", daily.go)("btnDailyGetReward", daily.claim);
  f("gridDailyQuestDes", daily.description);
  f("goPassportQuest", passport.root)("btnPassportQuest", passport.button)("btnPassportTitle", passport.title);
  f("lbPassportQuestName", passport.name)("lbPassportQuestProgress", passport.progress);
  f("lbPassportHeadLine", passport.head)("lbPassportFinalLine", passport.final)("btnPassportGo", passport.go);
  f("btnPassportGetReward", passport.claim)("gridPassportQuestDes", passport.description);
  f("scrollQuest", scrollQuest)("gridQuestList", gridQuestList)("questExpend", questExpend);
  f("questContract", questContract)("btnExpend", btnExpend)("btnContract", btnContract)("btnPassport", btnPassport);
  f("btnActivityCalendar", btnActivityCalendar)("btnRewardTips", btnRewardTips)("btnChapterSymbol", btnChapterSymbol);
  f("btnDailySymbol", btnDailySymbol)("btnPassportSymbol", btnPassportSymbol)("btnConGrid", btnConGrid);
  f("btnConPassport", btnConPassport)("btnConActivityCalendar", btnConActivityCalendar);
  f("btnConRewardTips", btnConRewardTips)("btnConChapterQuest", btnConChapterQuest);
  f("btnConDailyQuest", btnConDailyQuest)("questGuideTipsPanel", questGuideTipsPanel);
  f("btnCloseGuideTips", btnCloseGuideTips)("guideTipsArea", guideTipsArea)("tipsGrid", tipsGrid);
  f("guideTipsItem", guideTipsItem)("expedGuideTipsRedPoint", expedGuideTipsRedPoint);
}

// ---- Beginning and end

void QuestTrackScreen::Start() {
  // The listeners must stand before the season's info is asked for. Its row isn't drawn in Start
  // at all but waits for Passport_Info, while the other two are drawn at once from what the store
  // holds.
  BindClicks();
  AddListeners();
  RefreshShowQuest(QT_Chapter);
  RefreshShowQuest(QT_Daily);
  InitShortcuts();
  Store()->QuestGuideInfo()->Init();  // the role may come with more than it left with
  ShowGuideTips();
  if (!Store()->IsInstancePass(kFirstLevel, 1)) Expand(false);  // until then all rows lead to the same place
  CClientSendMessage::AskQuietly([] { CClientSendMessage::SendPassportInfoGetReq(); });  // fills the season's row
}

void QuestTrackScreen::BindClicks() {
  // Gives several buttons the same action, since most targets have one button in the unfolded list
  // and another in the folded one.
  auto bind = [this](std::initializer_list<Handle<SceneObject>> buttons, auto act) {
    for (auto& button : buttons) BindClick(button, {this, [act] { act(); }});
  };
  auto openQuests = [](Type type) {
    SoundManager::PlayUISound(UISoundID::QuestTrackBtn);
    QuestScreen::OpenQuestScreenByQuestType(type);
  };
  auto openTips = [this](Vector3 place) {
    Click();
    OpenGuideTips(place);
  };
  // The quest is looked up at the click and not when the button is bound, so the click acts on the
  // one that is current by then.
  bind({chapter.button, chapter.title}, [this] { OnClickQuest(CurChapterQuest()); });
  bind({daily.button, daily.title}, [this] { OnClickQuest(CurDailyQuest()); });
  bind({passport.button}, [this] { OnClickPassportQuest(); });
  bind({passport.title}, [this] { OnClickPassportTitle(); });
  bind({btnPassport, btnPassportSymbol, btnConPassport}, [] {
    if (auto city = City()) city->OnClickPassport();
  });
  bind({btnActivityCalendar, btnConActivityCalendar}, [] {
    if (auto city = City()) city->OnClickBtnActivityCalendar();
  });
  // These copy openTips and openQuests by value. Both are locals of this method, and a capture by
  // reference would dangle as soon as it returns.
  bind({btnRewardTips}, [=] { openTips(kTipsBesideExpanded); });
  bind({btnConRewardTips}, [=] { openTips(kTipsBesideContracted); });
  bind({btnCloseGuideTips}, [this] {
    SoundManager::PlayUISound(UISoundID::BtnBack);
    questGuideTipsPanel->SetActive(false);
  });
  bind({btnChapterSymbol, btnConChapterQuest}, [=] { openQuests(QT_Chapter); });
  bind({btnDailySymbol, btnConDailyQuest}, [=] { openQuests(QT_Daily); });
  bind({btnExpend}, [this] { Expand(true); });
  bind({btnContract}, [this] { Expand(false); });
  scrollQuest->onDragStarted.Add(Action<>(this, [this] { OnDrag(true); }));
  scrollQuest->onDragFinished.Add(Action<>(this, [this] { OnDrag(false); }));
}

// The bus forgets those whose object is gone.
void QuestTrackScreen::AddListeners() {
  using Heard = Action<const Message<UIMsg>&>;
  // For handlers that need nothing from the message; those that read its data are added one by one
  // below.
  auto listen = [this](UIMsg event, auto act) {
    UIBus::AddListener(event, Heard(this, [act](const Message<UIMsg>&) { act(); }));
  };
  listen(UIMsg::Quest_LoadSuccess, [this] {
    Forget(QT_Chapter);
    Forget(QT_Daily);
  });
  listen(UIMsg::Passport_Info, [this] {
    Forget(QT_PassportDaily);
    RenewGuideTips();
  });
  listen(UIMsg::QuestGuideTips_UpdateTips, [this] { ShowGuideTips(); });
  listen(UIMsg::Activity_CalendarInfo, [this] { RenewGuideTips(); });
  listen(UIMsg::GetItemScreenClose, [] { NoteClaim(); });  // he may go on where the next quest has come up
  UIBus::AddListener(UIMsg::Passport_OneQuestReward, On<&QuestTrackScreen::OnPassportReward>(this));
  UIBus::AddListener(UIMsg::Passport_AllQuestReward, On<&QuestTrackScreen::OnPassportReward>(this));
  UIBus::AddListener(UIMsg::Passport_QuestInfo_Trap, On<&QuestTrackScreen::OnPassportProgress>(this));
  UIBus::AddListener(UIMsg::Quest_Info_Change, On<&QuestTrackScreen::OnQuestInfoChange>(this));
  UIBus::AddListener(UIMsg::Quest_Reward, On<&QuestTrackScreen::OnQuestReward>(this));
  UIBus::AddListener(UIMsg::Quest_Chapter_Unlock, On<&QuestTrackScreen::OnChapterUnlock>(this));
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_LanguageWordsSwitch,
                                           On<&QuestTrackScreen::OnLanguageSwitch>(this));
  CustomInputManager::Instance()->OnChange.Add(On<&QuestTrackScreen::OnLanguageSwitch>(this));  // quests name keys
}

// The delayed layout runs on TimerBehaviour, not on this object, and would otherwise go on after
// the screen is gone.
void QuestTrackScreen::OnDestroy() {
  if (questReposition_) TimerBehaviour::Instance()->StopRoutine(questReposition_);
}

// ---- Quests

Shared<NewQuestInfo> QuestTrackScreen::CurChapterQuest() {
  // Only a quest that was found is cached. While the store has none, each call asks again, so a
  // quest that turns up later is found without a call of Forget.
  if (!curChapterQuest_) curChapterQuest_ = Store()->QuestInfo()->GetCurrentChapterQuest();
  return curChapterQuest_;
}
Shared<NewQuestInfo> QuestTrackScreen::CurDailyQuest() {
  if (!curDailyQuest_) curDailyQuest_ = Store()->QuestInfo()->GetCurrentDailyQuest();
  return curDailyQuest_;
}
Shared<NewQuestInfo> QuestTrackScreen::CurPassportQuest() {
  if (!curPassportQuest_) curPassportQuest_ = Store()->PassportInfo()->GetCurrentPassportQuest();
  return curPassportQuest_;
}

// The cache is emptied before the redraw; the other way round the row would show the old quest
// once more. Whatever is neither chapter nor day, QT_PassportChallenge included, clears the
// season's quest.
void QuestTrackScreen::Forget(Type type) {
  (type == QT_Chapter ? curChapterQuest_ : type == QT_Daily ? curDailyQuest_ : curPassportQuest_) = nullptr;
  RefreshShowQuest(type);
}

void QuestTrackScreen::RefreshShowQuest(Type type) {
  auto city = City();
  // Both kinds of season quest share one row, so either type redraws it.
  if (type == QT_PassportDaily || type == QT_PassportChallenge) {
    const bool hasSurvey = city && city->control->goSurvey->ActiveSelf();  // it stands there
    ShowRow(passport, hasSurvey ? nullptr : CurPassportQuest(), false);
  } else if (type == QT_Chapter) {
    ShowRow(chapter, CurChapterQuest(), true);
    if (city && city->currNpcFun) city->currNpcFun->UpdateNpcFun();  // he may have the next part, or no more
  } else if (type == QT_Daily) {
    ShowRow(daily, CurDailyQuest(), false);
  }
  // Needed after hiding a row as well as after showing one, since both change how the others are
  // stacked.
  RepositionQuestGrid();
}

// The row is hidden first and shown again only once all checks are passed. No quest, a quest with
// id 0 and a function that isn't open yet thus end the same way, with the row out of sight.
void QuestTrackScreen::ShowRow(const Row& row, Shared<NewQuestInfo> quest, bool showProgress) {
  row.root->SetActive(false);
  // The row is known by its address because quest may be null here. Only the chapter's row may
  // touch the finger, or a redraw of the daily row would switch it off.
  if (&row == &chapter) ShowFinger(false);
  if (!quest || quest->QuestId() == 0) return;
  if (!IsOpen(quest->type == QT_Chapter ? FunctionType::ChapterQuest
              : quest->type == QT_Daily ? FunctionType::DailyQuest
                                        : FunctionType::Passport))
    return;
  if (quest->type == QT_Chapter) ShowFinger(quest->ShowGuideFinger && !IsDone(*quest));
  row.root->SetActive(true);
  // Colour tags wrap both numbers: 3 of 5 becomes "[FFDEAE]3[-][C4A569]/5[-]". The text is set for
  // each row, though only the chapter's label is shown.
  SetTxt(row.progress, "[FFDEAE]" + std::to_string(quest->CompleteCount()) + "[-][C4A569]/" +
                           std::to_string(quest->MaxCount()) + "[-]");
  Show(row.progress, showProgress);
  SetTxt(row.name, GetUIText(quest->QuestName()));
  ShowDescription(row, quest->QuestDes(), quest->IsAbleClaim());

  // Indexed by the number of active children in the list, this row included, as it was switched on
  // above. With two rows the panel gets 180; from three on it stays at 241.
  constexpr int32 kHeights[] = {0, 124, 180, 241};  // of the panel behind them
  size_t shown = 0;
  for (auto* child : gridQuestList->object->Children()) shown += child->ActiveSelf();
  if (auto panel = btnContract->Get<Widget>(); panel && shown > 0)
    panel->SetHeight(kHeights[std::min<size_t>(shown, 3)]);
}

// ---- Texts in two lines

namespace {

// Characters kept free at the end of the last line. That leaves 20 of 23 in English and 9 of 12 in
// the other languages.
constexpr size_t kRoomForButton = 3;

size_t LineLength() { return AppGlobal::WordsLanguage == LanguageType::en ? 23 : 12; }

// Where a text breaks that shall have so many characters at most: behind a blank or a Chinese character, but not within
// a bracket that has just opened.
size_t BreakLength(std::u16string_view text, size_t limit) {
  // The index of the latest place to break, so the length is one more. "Defeat the guards" with
  // limit 8: the blank at 6 is noted, the loop stops at 9, and 7 comes back, which is "Defeat "
  // with its blank.
  size_t last = 0;
  for (size_t i = 0; i < text.size(); i++) {
    if (text[i] == u' ' || (text[i] >= 0x3000 && text[i] != u'（')) last = i;
    if (i > limit && last >= 1) break;
  }
  return last + 1;
}

// A text too long for the room beside the button is cut at a break and gets dots. A shorter one
// gets two blanks to keep it off the button, and an empty one stays empty.
std::string FinalLine(std::u16string_view text) {
  const size_t room = LineLength() - kRoomForButton;
  if (text.size() > room) return FromU16(text.substr(0, BreakLength(text, room - 1))) + "... ";
  return FromU16(text) + (text.empty() ? "" : "  ");
}

}  // namespace

void QuestTrackScreen::ShowDescription(const Row& row, const std::string& text, bool canClaim) {
  // Lengths and cuts are counted in UTF-16 units. In UTF-8 a Chinese character takes three bytes,
  // so a cut by bytes could split one.
  const std::u16string all = ToU16(text);
  const size_t line = LineLength();
  const size_t first = all.size() > line ? BreakLength(all, line) : line;
  // Three cases, here with a line of 12. Eight characters fit beside the button, so head stays 0
  // and all goes into the last line. Eleven fit a line but not beside the button, so head is 11
  // and the last line is left to the button. Thirty are split at a break, and FinalLine shortens
  // the rest if need be.
  size_t head = 0;  // characters in the first line
  if (first < all.size())
    head = first;
  else if (all.size() > line - kRoomForButton)
    head = all.size();
  Show(row.head, head > 0);
  SetTxt(row.head, FromU16(std::u16string_view(all).substr(0, head)));
  // Stays on even when it is empty: the finger is attached to the chapter's last line and would
  // vanish with it.
  Show(row.final, true);
  SetTxt(row.final, FinalLine(std::u16string_view(all).substr(head)));
  // Exactly one of the two buttons shows at a time.
  row.claim->SetActive(canClaim);
  row.go->SetActive(!canClaim);
  row.description->Reposition();
}

static Routine Later(Handle<UIAdapitionGrid> grid) {
  // The grid may be destroyed during this half second, hence the check of the handle after the
  // wait.
  AWAIT(Seconds(0.5f));
  if (grid) grid->Reposition();
}
void QuestTrackScreen::RepositionQuestGrid() {
  auto timer = TimerBehaviour::Instance();
  // A new request stops the one still waiting and starts the half second again. Three rows redrawn
  // in a row, as after a change of language, thus cost one layout.
  if (questReposition_) timer->StopRoutine(questReposition_);
  questReposition_ = timer->StartRoutine(Later(gridQuestList));
}

// ---- News

void QuestTrackScreen::OnQuestInfoChange(const Message<UIMsg>& message) {
  auto trap = message.data.Or(Shared<TrapQuestInfoChange>());
  // News of other types is dropped here, so the cast yields one of the two types whose rows this
  // message can change.
  if (trap->type == QT_Chapter || trap->type == QT_Daily) Forget(static_cast<Type>(trap->type));
}

void QuestTrackScreen::OnQuestReward(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResQuestReward>());
  // A row is renewed only if the rewarded quest is the one it shows. This comes before the look
  // for QuestScreen, because the rows have to move on whether or not that screen is open.
  auto isIt = [&](const Shared<NewQuestInfo>& quest) { return quest && quest->QuestId() == reply->QuestId; };
  if (reply->type == QT_Chapter && isIt(CurChapterQuest())) Forget(QT_Chapter);
  if (reply->type == QT_Daily && isIt(CurDailyQuest())) Forget(QT_Daily);
  if (GameUIRoots::Get<QuestScreen>()) return;  // it shows them itself
  SoundManager::PlayUISound(UISoundID::GetRewards);
  for (auto& item : reply->Reward) UISuspendTextMgr::PushItemGetTipText(item.Id, item.Count);
}

void QuestTrackScreen::OnChapterUnlock(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResQuestChapterUnlock>());
  Forget(QT_Chapter);
  Map<int32, int32> items;
  // The same item may be listed more than once. Entries of 5 and 3 for one id are shown as 8.
  for (auto& item : reply->MainChapterReward) items[item.Id] += item.Count;
  GetItemScreen::ShowGetItems(items, "uiAchObtainTips");
}

void QuestTrackScreen::OnPassportReward(const Message<UIMsg>& message) {
  // Generic because two reply types come to this handler, for one task and for all of them. They
  // have the same reward entries, and whichever cast below doesn't fit the message gives null and
  // is passed over.
  auto showItems = [](const auto& reply) {
    Map<int32, int32> items;
    for (auto& entry : reply->reward()) items[entry.key()] += entry.value();
    GetItemScreen::ShowGetItems(items);
  };
  if (!GameUIRoots::Get<PassportScreen>()) {
    if (auto one = message.data.Or(Shared<Proto::CS::ResPassportOneTaskRewardGet>())) showItems(one);
    if (auto all = message.data.Or(Shared<Proto::CS::ResPassportAllTaskRewardGet>())) showItems(all);
  }
  // Done even while PassportScreen is open, since only the display of the items is left to that
  // screen.
  Forget(QT_PassportDaily);
}

void QuestTrackScreen::OnPassportProgress(const Message<UIMsg>& message) {
  auto trap = message.data.Or(Shared<Proto::CS::TrapPassportQuestInfo>());
  auto quest = CurPassportQuest();
  if (!quest) return;
  // The quest must match in type and in id. Progress of other season quests leaves the row alone,
  // and the first match is enough to renew it.
  for (auto& kind : trap->progress_info())
    if (kind.quest_type() == quest->type &&
        std::ranges::any_of(kind.progress(), [&](auto& entry) { return entry.key() == quest->QuestId(); }))
      return Forget(QT_PassportDaily);
}

void QuestTrackScreen::OnLanguageSwitch() {
  // The quests stay the same, so they are drawn again without Forget. ShowRow reads their texts
  // afresh, and the length of a line depends on the language, too.
  for (auto type : {QT_Chapter, QT_Daily, QT_PassportDaily}) RefreshShowQuest(type);
  for (auto& item : guideTipsItems_) item->InitLanguage();
  LayOutTips();
}

void QuestTrackScreen::RenewGuideTips() {
  // The list is rebuilt first, as ShowGuideTips only draws what is in it.
  Store()->QuestGuideInfo()->Init();
  ShowGuideTips();
}

// ---- Clicks

static double claimedAt = -1;
void QuestTrackScreen::NoteClaim() {
  claimedAt = Time::unscaledTime;
  AtReset([] { claimedAt = -1; });
}
// The time is noted before the request goes out, so it is in place whenever the answer brings up
// the next quest. Types other than these two only leave their time here and send nothing.
void QuestTrackScreen::Claim(const NewQuestInfo& quest) {
  NoteClaim();
  if (quest.type == QT_Chapter) CClientSendMessage::SendQuestChapterRewardGetReq(quest.QuestId());
  if (quest.type == QT_Daily) CClientSendMessage::SendQuestDailyRewardGetReq(quest.QuestId());
}
bool QuestTrackScreen::HasJustClaimed() {
  constexpr double kNextClick = 0.8;  // s, of who claims one after the other
  // The start value of -1 never counts as a claim: at time 0 it already gives 1 s, which is over
  // 0.8. A negative result, from a clock that has begun anew, doesn't count either.
  const double since = Time::unscaledTime - claimedAt;
  return since >= 0 && since < kNextClick;
}

void QuestTrackScreen::OnClickQuest(Shared<NewQuestInfo> quest) {
  if (!quest || quest->QuestId() == 0) return SoundManager::PlayUISound(UISoundID::NoClick);
  // Finished quests are handled before HasJustClaimed is asked, so several can be claimed in quick
  // succession. Only the way to a quest is held back: after a claim at 10.0 s a click at 10.3 s on
  // an unfinished quest does nothing.
  if (IsDone(*quest)) {
    SoundManager::PlayUISound(UISoundID::GetRewards);
    return Claim(*quest);
  }
  if (HasJustClaimed()) return;
  SoundManager::PlayUISound(UISoundID::WorldMapGo);
  // The guide starts only if the function is open; otherwise CheckFunctionOpen has told the player
  // why not.
  if (CheckFunctionOpen(quest->GuideId())) NewQuestGuide(quest->GuideId());
}

void QuestTrackScreen::OnClickPassportQuest() {
  auto quest = CurPassportQuest();
  // Season quests aren't claimed from the row. A finished one, or none at all, leads to the
  // season's page instead.
  if (!quest || IsDone(*quest)) return OnClickPassportTitle();
  SoundManager::PlayUISound(UISoundID::WorldMapGo);
  if (CheckFunctionOpen(quest->GuideId())) NewQuestGuide(quest->GuideId());
}

void QuestTrackScreen::OnClickPassportTitle() {
  auto city = City();
  if (!city) return;
  // Set before the page is opened: 1 for a daily quest, 2 for the other kind. Without a quest the
  // former value stays.
  if (auto quest = CurPassportQuest()) PassportScreen::openType = quest->type == QT_PassportDaily ? 1 : 2;
  city->OnClickPassport();
}

// Nobody walks while the list is dragged.
void QuestTrackScreen::OnDrag(bool begins) {
  // A list that fits its view can't be scrolled, so a drag on it has no need to stop the hero.
  if (!scrollQuest->CanMoveVertically()) return;
  joystick_ = begins;
  if (begins) Heroes::StandForPage();
}

// ---- Short cuts

void QuestTrackScreen::InitShortcuts() {
  constexpr int32 kHidden = -1;
  bool hidesAny = false;
  for (auto& [button, function] : {std::pair{btnPassport, FunctionType::Passport},
                                   {btnActivityCalendar, FunctionType::ActivityCalendar},
                                   {btnRewardTips, FunctionType::FunctionTips}}) {
    auto row = DataManager::Instance()->GetFunctionOpen(function);
    // Two things must hold: the function is closed, and its row says -1. A closed function with
    // any other value keeps its button.
    const bool isHidden = !IsOpen(function) && row && row->front_show() == kHidden;
    button->SetActive(!isHidden);
    hidesAny |= isHidden;
  }
  if (!hidesAny) return;
  btnContract->SetActive(false);
  // This adds to the present position, so InitShortcuts may run only once for each screen; a
  // second run would lift the list by another 35.
  questExpend->localPosition = questExpend->localPosition + Vector3{0, 35, 0};
}

void QuestTrackScreen::Expand(bool expand) {
  questExpend->SetActive(expand);
  questContract->SetActive(!expand);
  if (questGuideTipsPanel->ActiveSelf())
    questGuideTipsPanel->localPosition = expand ? kTipsBesideExpanded : kTipsBesideContracted;
  if (expand) return gridQuestList->Reposition();  // its rows change while it is folded
  // Looked up at each folding, since functions open in the course of play.
  btnConPassport->SetActive(IsOpen(FunctionType::Passport));
  btnConActivityCalendar->SetActive(IsOpen(FunctionType::ActivityCalendar));
  btnConChapterQuest->SetActive(IsOpen(FunctionType::ChapterQuest));
  btnConDailyQuest->SetActive(IsOpen(FunctionType::DailyQuest));
  // Comes last: it settles the folded reminder button and then lays out btnConGrid, which has to
  // follow the switching of the buttons above.
  ShowGuideTips();
}

// ---- Reminders

void QuestTrackScreen::ShowGuideTips() {
  auto& tips = Store()->QuestGuideInfo()->GuideTipsList();
  Show(guideTipsItem, false);
  for (size_t i = 0; i < tips.size(); i++) {
    // Items are reused and never removed. After five tips, a list of three fills the first three
    // items and the loop below hides the other two. That loop also switches on new copies, whose
    // model was hidden above.
    if (i == guideTipsItems_.size()) guideTipsItems_.push_back(AddChild(tipsGrid->object, guideTipsItem));
    guideTipsItems_[i]->Init(tips[i]);
  }
  for (size_t i = 0; i < guideTipsItems_.size(); i++) Show(guideTipsItems_[i], i < tips.size());
  for (auto& star : {btnRewardTips, btnConRewardTips})
    star->SetActive(!tips.empty() && IsOpen(FunctionType::FunctionTips));
  btnConGrid->Reposition();
  expedGuideTipsRedPoint->SetActive(!tips.empty());
  // An open panel closes with the last tip, as OpenGuideTips does nothing for an empty list and so
  // couldn't close it.
  if (tips.empty()) questGuideTipsPanel->SetActive(false);
  LayOutTips();
}

void QuestTrackScreen::OpenGuideTips(Vector3 place) {
  if (Store()->QuestGuideInfo()->GuideTipsList().empty()) return;
  questGuideTipsPanel->SetActive(!questGuideTipsPanel->ActiveSelf());  // the star that opens them closes them, too
  questGuideTipsPanel->localPosition = place;
  LayOutTips();
}

void QuestTrackScreen::LayOutTips() {
  constexpr int32 kBorder = 20;
  // The grid is laid out first because the area takes its height from the result: a total of 180
  // gives 200.
  tipsGrid->Reposition();
  guideTipsArea->SetHeight(ToInt(tipsGrid->TotalHeight()) + kBorder);
}

// ---- The finger that points at a beginner's quest

void QuestTrackScreen::ShowFinger(bool show) {
  showFinger_ = show;
  // The effect is loaded once, at the first wish to show it; a call with false leaves the flag as
  // it is. The wish is stored above, so a finger that arrives late still follows the latest one.
  if (!show || std::exchange(isFingerAsked_, true)) return;
  AttachAsset("arts/effect/$2d_prefeb/$Common/$guide/UI_Finger_01_eff.prefab", chapter.final->object,
              {this, [this](Handle<SceneObject> finger) {
                 finger_ = finger;
                 finger->localScale = Vector3::one * 0.45f;  // below the count
                 if (auto ring = finger->Find("ring")) ring->SetActive(false);
                 // Hidden on arrival; Update decides within its next interval whether it may be
                 // seen.
                 finger->SetActive(false);
               }});
}

// It is drawn right over the text, and waits while the tutorial points at something else.
void QuestTrackScreen::Update() {
  constexpr float kInterval = 0.2f;
  fingerTimer_ += Time::deltaTime;
  if (fingerTimer_ <= kInterval) return;
  // The rest is carried over and not dropped: 0.25 s leaves 0.05 s for the next round. After a
  // long frame the following frames each run until it is used up.
  fingerTimer_ -= kInterval;
  if (!finger_) return;
  finger_->SetActive(showFinger_ && GuideMgr::BNotInGuide());
  finger_->SetPosition(chapter.go->Position());
  // Without a draw call there is no queue to read yet. The stored one stays untouched, so a change
  // is still noticed later.
  if (!finger_->ActiveInHierarchy() || !chapter.head->drawCall) return;
  const int32 queue = chapter.head->drawCall->renderQueue;
  // The label's queue can change while the screen is up. The effect is sorted anew only when it
  // differs from the one seen last.
  if (std::exchange(fingerRenderQueueBase_, queue) != queue)
    CommonUtil::SetUIEffectRenderQueue(finger_, chapter.head, 1, false);
}
