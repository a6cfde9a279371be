/*
 * Shows the event's quests in two tabs and lets the player claim a reward or go to where a quest
 * is done. The screen holds no quest data: it asks the server, and redraws from the manager when
 * the matching message arrives. UpdateQuestPanel does all the drawing and hands each quest to a
 * row, whose buttons send the claim or leave for the guide. The static opensOn carries the tab
 * across closing and reopening.
 */
#include "features/activities/version/VersionActivityQuestScreen.h"

#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "cs/cs_activity.pb.h"
#include "data/DropRecords.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/activities/version/VersionActivityQuestScreenControl.h"
#include "features/activities/version/VersionActivityScreen.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestTrackScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Common.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/lists/StayScrolled.h"

static auto Activity() { return Store()->VersionActivityInfoNew(); }

void VersionActivityQuestScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&VersionActivityQuestScreen::Update>(this));
  Listen(UIMsg::Refresh_Currency, On<&VersionActivityQuestScreen::Update>(this));  // what is spent or won may count
  auto& c = *control;
  Listen(UIMsg::VersionActivityQuestClaim, On<&VersionActivityQuestScreen::OnClaimed>(this));
  Listen(UIMsg::VersionActivityQuestInfo, {this, [this] {  // the player may be reading
                                             StayScrolled(control->panelQuest,
                                                          [this] { UpdateQuestPanel(currentTab); });
                                           }});
  BindClick(c.btnTab1, {this, [this] { UpdateQuestPanel(0); }});
  BindClick(c.btnTab2, {this, [this] { UpdateQuestPanel(1); }});
  BindClick(c.btnClose, {this, [this] { OnClose(); }});
  // Taking the value also resets it to 0, so a remembered tab serves one opening and the next one
  // starts on the first tab.
  UpdateQuestPanel(std::exchange(opensOn, 0));
}

// Only sends the request; the list is redrawn when VersionActivityQuestInfo comes in.
void VersionActivityQuestScreen::Update() {
  CClientSendMessage::AskQuietly(On<&CClientSendMessage::SendVersionActivityQuestInfoReq>());
}

void VersionActivityQuestScreen::UpdateQuestPanel(int32 tab) {
  auto& c = *control;
  currentTab = tab;
  const int32 today = Activity()->TodayTokenCount(), most = Activity()->DailyTokenMax();
  // Without the casts this would be integer division: 30 of 120 must give 0.25, not 0.
  c.spProgress->fillAmount = static_cast<float>(today) / static_cast<float>(most);
  SetTxt(c.lbProgress, std::to_string(today) + "/" + std::to_string(most));
  // The first tab holds the quests with reset type 1, the daily ones, and the second those with
  // type 0.
  auto quests = Activity()->GetQuestListByRefreshType(tab == 0 ? 1 : 0);
  // Stable, so quests that compare equal stay in table order and do not swap places between
  // redraws.
  std::ranges::stable_sort(quests, [](auto& a, auto& b) { return a->CompareTo(*b) < 0; });
  while (questItemList.size() < quests.size()) questItemList.push_back(AddChild(c.gridQuest->object, c.templateQuest));
  // Rows are reused and never removed: after five quests, a tab with three hides the last two.
  // Hidden rows keep their old quest until Init is called again.
  for (size_t i = 0; i < questItemList.size(); i++) {
    Show(questItemList[i], i < quests.size());
    if (i < quests.size()) questItemList[i]->Init(quests[i]);
  }
  c.gridQuest->Reposition();
  for (auto& [button, isChosen] : {std::pair{c.btnTab1, tab == 0}, {c.btnTab2, tab == 1}}) {
    Show(button->Find("GoSelect"), isChosen);
    Show(button->Find("GoUnSelect"), !isChosen);
  }
  // Jumps back to the top, which is why the quest info listener wraps this method in StayScrolled.
  c.panelQuest->ResetPosition();
}

// Redraws from the manager's data, so the quest appears as claimed only if
// HandleVersionActivityQuestClaimRes has already run. Without a claim reply in the message the
// reward map stays empty.
void VersionActivityQuestScreen::OnClaimed(Msg message) {
  Map<int32, int32> rewards;
  if (auto reply = message.data.Or(Shared<Proto::CS::ResVersionActivityQuestClaim>()))
    for (auto& reward : reply->reward()) rewards[reward.key()] = reward.value();
  GetItemScreen::ShowGetItems(rewards);
  UpdateQuestPanel(currentTab);
}

// ---- A quest

void ActivityQuestInfoItem::Start() {
  // Bound once per row; the handlers read info when clicked, so a reused row acts on the quest it
  // shows now.
  BindClick(btnGuide, On<&ActivityQuestInfoItem::OnClickBtnGuide>(this));
  BindClick(btnClaim, On<&ActivityQuestInfoItem::OnClickBtnClaim>(this));
}

void ActivityQuestInfoItem::Init(Shared<NewQuestInfo> quest) {
  info = quest;
  SetTxt(lbQuestDes, quest->QuestDes());
  const RewardState state = quest->ClaimState();
  // An unfinished quest gets the guide button if it has a guide id, otherwise the button that
  // marks it as not yet claimable.
  const bool isGoingOn = state == RewardState::UnableClaim, hasWay = quest->GuideId() != 0;
  Show(btnGuide, isGoingOn && hasWay);
  Show(btnUnableClaim, isGoingOn && !hasWay);
  Show(btnClaim, state == RewardState::AbleClaim);
  Show(btnClaimed, state == RewardState::Claimed);
  // The bracketed codes colour the two parts separately: for 3 of 10, "3" has one colour and "/10"
  // the other.
  SetTxt(lbProgress, "[FFDEAE]" + std::to_string(quest->CompleteCount()) + "[-][C4A569]/" +
                         std::to_string(quest->MaxCount()) + "[-]");
  UpdateRewardItemList();
}

void ActivityQuestInfoItem::UpdateRewardItemList() {
  auto& rewards = info->QuestRewardList();
  while (rewardItemList.size() < rewards.size()) rewardItemList.push_back(AddChild(gridReward->object, templateReward));
  for (size_t i = 0; i < rewardItemList.size(); i++) {
    Show(rewardItemList[i], i < rewards.size());
    // Surplus icons are already hidden by now and have no reward to read.
    if (i >= rewards.size()) continue;
    rewardItemList[i]->SetItemIcon(rewards[i].Id(), rewards[i].Count);
    rewardItemList[i]->SetIconScale(0.8f);
    rewardItemList[i]->BindClick();
  }
  gridReward->Reposition();
}

void ActivityQuestInfoItem::OnClickBtnGuide() {
  if (QuestTrackScreen::HasJustClaimed()) return;
  const int32 guide = info->GuideId();
  if (!QuestTrackScreen::CheckFunctionOpen(guide)) return;
  // The tab is read here, while the screen is still open. On return, opensOn is set before the
  // event's screen opens, so the next quest screen finds it.
  const Action<> back = [tab = GameUIRoots::Get<VersionActivityQuestScreen>()->Tab()] {
    VersionActivityQuestScreen::opensOn = tab;
    GameUIRoots::Open<VersionActivityScreen>({.post = On<&CClientSendMessage::SendVersionActivityQuestInfoReq>()});
  };
  ComeBackTo<VersionActivityScreen>(back);
  // Closing may take this row with it, so what follows uses only locals, and the guide id is
  // captured by value.
  GameUIRoots::Close<VersionActivityQuestScreen>();
  auto go = [guide] { QuestTrackScreen::NewQuestGuide(guide); };
  // If the event's screen is open, it receives both actions and handles the departure itself;
  // otherwise the guide starts at once.
  if (auto festival = GameUIRoots::Get<VersionActivityScreen>())
    festival->Leave(go, back);
  else
    go();
}
void ActivityQuestInfoItem::OnClickBtnClaim() {
  // Noted before the request goes out, since OnClickBtnGuide ignores clicks while HasJustClaimed
  // holds. The row itself changes only when the reply leads to a redraw.
  QuestTrackScreen::NoteClaim();
  CClientSendMessage::SendVersionActivityQuestClaimReq(info->QuestId());
}

// Lists the widgets only; info and rewardItemList are filled at run time and stay out.
void ActivityQuestInfoItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbQuestDes", lbQuestDes)("lbProgress", lbProgress)("btnGuide", btnGuide)("btnClaim", btnClaim);
  f("btnClaimed", btnClaimed)("btnUnableClaim", btnUnableClaim)("gridReward", gridReward);
  f("templateReward", templateReward);
}

SCREEN(VersionActivityQuestScreen);
