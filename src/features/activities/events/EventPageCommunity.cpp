/*
 * Opens the address of a player community and claims the reward for the first visit. The finished
 * flag of the stored community record steers it: a click sets the flag and asks the server, and
 * the answer then confirms the flag or takes it back. ShowRewards draws from that record when the
 * page is enabled, on a new day and after an answer.
 */
#include "features/activities/events/EventPageCommunity.h"

#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/events/DayMsg.h"
#include "core/ex/Pairs.h"
#include "cs/cs_activity.pb.h"
#include "data/Language.h"
#include "engine/render/Texture.h"
#include "engine/scene/Device.h"
#include "engine/ui/Widgets.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/DropItemInfo.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

// The pointer leads into the stored message itself, so a flag set through it is seen by later
// calls. It is null until the server has sent a community.
static Ptr<Proto::CS::OfficialAccountCommunity> Community() {
  auto accounts = Store()->OfficialAccounts;
  return accounts && accounts->has_community() ? accounts->mutable_community() : nullptr;
}
static const std::vector<int32>& CommunityRewards() { return Store()->RewardCommunityList; }

bool EventPageCommunity::isEventEnable() { return Community() != nullptr; }

void EventPageCommunity::Awake() {
  const std::string end = communityType == CommunityType::FaceBook ? "FB" : "";
  BindClick(btnJoinCommunity, On<&EventPageCommunity::onClickFollow>(this));
  MessageDispatcher<DayMsg>::AddListener(DayMsg::NewDay, On<&EventPageCommunity::ShowRewards>(this));
  lbSubTitle->SetText(GetUIText("uiCommunitySubTitle"));
  lbRewardDes->SetText(GetUIText("uiCommunityRewardDes" + end));
  lbBtnLabel->SetText(GetUIText("uiCommunityBtnJoin" + end));
}

void EventPageCommunity::OnEnable() {
  // The page can be enabled before its data has arrived; then a routine waits for it. The cast to
  // void gives both branches of the conditional the same type.
  Store()->OfficialAccounts ? ShowRewards() : (void)StartRoutine(WaitForRewardInfo());
  if (spTitleText) CommonUtil::PictureSwitch(spTitleText, "Pic_Title_JY");
  SpreadBackground(bg, pcTexture, 1.3333f);
}
Routine EventPageCommunity::WaitForRewardInfo() {
  while (CommunityRewards().empty()) AWAIT(NextFrame());
  ShowRewards();
}

void EventPageCommunity::onClickFollow() {
  auto community = Community();
  if (!community) return;
  Device::openedAddresses.push_back(community->jump_url());
  // From the second visit on, the click just opens the address.
  if (community->finished()) return;
  // Listening starts before the request goes out, so the answer cannot be missed. The flag is set
  // without waiting, which keeps a second tap from sending another request.
  AddListener();
  community->set_finished(true);
  CClientSendMessage::SendCommunityRewardsReqGetReq(community->id());
}

// The first icon gets the mark itself, each other one a copy.
void EventPageCommunity::Mark(Handle<SceneObject> mark, size_t index, Vector3 position) {
  auto icon = rewardList.at(index)->object;
  if (index == 0)
    mark->SetParent(icon, false);
  else
    mark = AddChild(icon, mark);
  // Relative to the icon, so one offset fits them all.
  mark->localPosition = position;
  mark->SetActive(true);
}
void EventPageCommunity::UpdateRewardIcons_AddInsert(int32 index) {
  Mark(rewardTray, static_cast<size_t>(index), {0, -60, 0});
}
void EventPageCommunity::ShowRewards() {
  // The icons must exist before they can be marked below.
  UpdateRewardIcons(CommunityRewards());
  auto community = Community();
  if (!community || !community->finished()) return;
  SetRedPoint(false);
  // This method runs many times, but the marks are added once; without the exchange each run would
  // put further copies on the icons. The red point is cleared before this return, so that happens
  // on each run.
  if (std::exchange(isTicked_, true)) return;
  for (size_t i = 0; i < rewardList.size(); i++) Mark(rewardGot, i, Vector3::zero);
}

void EventPageCommunity::HandleRewardGot(const Message<UIMsg>& message) {
  auto ok = message.data.As<bool>();
  // Tells a message without a bool from an answer of false: the first is ignored and listening
  // goes on.
  if (!ok) return;
  if (auto community = Community()) {
    // A false puts back the flag that the click had set early, so the next click asks again.
    community->set_finished(*ok);
    if (*ok)
      for (auto& [item, count] : Ex::PairsOf(community->items())) UISuspendTextMgr::PushItemGetTipText(item, count);
  }
  ShowRewards();
  RemoveListener();
}

void EventPageCommunity::Fields(FieldList& f) {
  EventPage::Fields(f);
  f("communityType", communityType, Optional)("btnJoinCommunity", btnJoinCommunity)("rewardTray", rewardTray);
  f("lbSubTitle", lbSubTitle)("lbRewardDes", lbRewardDes)("lbBtnLabel", lbBtnLabel);
  f("spTitleText", spTitleText, Optional)("bg", bg, Optional)("pcTexture", pcTexture, Optional);
}
