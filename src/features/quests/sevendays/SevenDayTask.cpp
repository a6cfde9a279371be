/*
 * Draws the parts of the seven-day event page: the tag of a day, a quest with its rewards, and a
 * chest that can glow. A quest gets its number and progress from outside, reads the rest from the
 * table and derives one of three states that decides which buttons are seen. Claiming only sends a
 * request; the row turns to received when the reply comes over the message bus. Widgets and
 * effects are kept and reused when a part is filled again.
 */
#include "features/quests/sevendays/SevenDayTask.h"

#include "core/ExUIEvent.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_seven_days.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/data_seven_daylist.pb.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "features/activities/events/EventScreen.h"
#include "features/quests/QuestTrackScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

using UIBus = MessageDispatcher<UIMsg>;

// ---- A day

void SevenDayTag::SetDay(int32 d) {
  day = d;
  SetTxt(dayNumLabel, d);
}
void SevenDayTag::SetLock(bool isLock) {
  Show(lockSign, isLock);
  // Fades the group almost away under the lock sign, which is switched separately.
  labelGroup->color.a = isLock ? 0.15f : 1;
}
void SevenDayTag::SetRedPointVisible(bool isShow) { Show(goRedPoint, isShow); }
void SevenDayTag::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("dayNumLabel", dayNumLabel)("labelGroup", labelGroup)("lockSign", lockSign)("goRedPoint", goRedPoint, Optional);
}

// ---- A quest

void SevenDayTask::Awake() {
  UIControlBase::Awake();
  BindClick(btnGet, On<&SevenDayTask::OnClickGet>(this));
  BindClick(btnGo, On<&SevenDayTask::OnClickGo>(this));
  SetTxt(lbGo, GetUIText("uiSevenDayBtnGo"));
  SetTxt(lbRecived, GetUIText("uiSevenDayBtnRecived"));
  CommonUtil::PictureSwitch(spGetReward, "Btn_Activity_7DAYS_Available");
}
// A row listens only while enabled. A reply that comes while it is disabled passes it by, and the
// row then shows its old state until UpdateQuestInfo is called again.
void SevenDayTask::OnEnable() { UIBus::AddListener(UIMsg::Quest_SevenQuest_Reward, On<&SevenDayTask::OnReward>(this)); }
void SevenDayTask::OnDisable() {
  UIBus::RemoveListener(UIMsg::Quest_SevenQuest_Reward, On<&SevenDayTask::OnReward>(this));
}

void SevenDayTask::UpdateQuestInfo(int32 qid, Shared<Proto::CS::QuestInfo> info) {
  // Set before anything else, since UpdateState looks up its table row by this number. In the same
  // way progressRequest must be known before the progress and the state are worked out.
  questID = qid;
  questInfo = info;
  if (auto row = DataManager::Instance()->GetSevenDaylistQuest(qid)) {
    SetTxt(questDes, GetUIText(row->quest_desc()));
    progressRequest = row->quest_param1();
    questProgress->UpdateAnchors();
    UpdateReward(row->quest_reward());
  }
  const int32 done = info ? info->completecount() : 0;
  UpdateProgress(done);
  // Received is tested first, because a claimed quest has usually reached its count too. With 5
  // asked for, a count of 7 is Done and 3 is Doing; without a record the quest is Doing whatever
  // it asks for.
  UpdateState(info && info->isreceive()         ? State::Received
              : info && done >= progressRequest ? State::Done
                                                : State::Doing);
}

void SevenDayTask::UpdateProgress(int32 progress) {
  // The count is capped at what is asked for, so 7 of 5 reads "5/5". The colour covers the count
  // alone.
  SetTxt(questProgress,
         "[f7e5be]" + std::to_string(std::min(progressRequest, progress)) + "[-]/" + std::to_string(progressRequest));
}

void SevenDayTask::UpdateReward(int32 dropGroup) {
  auto data = DataManager::Instance();
  // Counts the cells in use. Cells from an earlier quest are refilled first and new ones are made
  // only when these run out, so the list grows but never shrinks.
  size_t shown = 0;
  if (auto lines = data->getDropGroupById(dropGroup))
    for (auto& line : *lines) {
      auto group = data->GetDropWeightGroupDataById(line.WeightId);
      // A line without a usable group takes no cell, so no gap is left in the grid. Of a group
      // with several items, the first stands for it.
      if (!group || group->DataList.empty()) continue;
      if (shown == rewardList.size()) rewardList.push_back(ItemShowCompent::CopyItemShowCompent());
      auto cell = rewardList[shown++];
      const auto& item = group->DataList[0].DefaultDropItem;
      auto drag = object->Get<DragScroll>();
      cell->SetItemIcon(item.Id, item.Count, rewardGrid->object, false, true, drag ? drag->GetView() : nullptr);
      cell->BindClick();
      cell->SetIconScale(0.8f);
    }
  // Runs even if the drop group wasn't found, which hides the cells of the previous quest. After a
  // quest with 4 rewards, one with 2 hides the last two.
  for (size_t i = 0; i < rewardList.size(); i++) Show(rewardList[i], i < shown);
  rewardGrid->Reposition();
}

void SevenDayTask::UpdateState(State state) {
  auto row = DataManager::Instance()->GetSevenDaylistQuest(questID);
  Show(btnGo, state == State::Doing && row && row->guid_id() != 0);  // nothing leads to the next days
  Show(btnGet, state == State::Done);
  Show(goRecived, state == State::Received);
  Show(finishMask, state == State::Received);
}

// A second touch right after the first isn't meant.
void SevenDayTask::OnClickGet() {
  if (auto collider = btnGet->Get<BoxCollider>()) {
    collider->SetEnabled(false);
    Invoke(Action<>(collider, [collider] { collider->SetEnabled(true); }), 0.2f);
  }
  // The state isn't touched here; OnReward changes it once the server has answered.
  CClientSendMessage::SendSevenDayRewardGetReq(questID);
}

// Some first ask for a level: its difficulty and itself.
void SevenDayTask::OnClickGo() {
  Click();
  auto row = DataManager::Instance()->GetSevenDaylistQuest(questID);
  if (!row) return;
  // Written with the difficulty first, while IsInstancePass takes the level first: "2,1005" asks
  // for level 1005 at difficulty 2. Text that doesn't split into two parts sets no condition.
  const auto limit = Split(row->quest_limit(), ',');
  if (limit.size() == 2 && !Store()->IsInstancePass(Ex::ParseInt(limit[1]), Ex::ParseInt(limit[0]))) return;
  const int32 guide = row->guid_id();
  // Checked before the event page is closed, so a player who may not go there yet stays on it. The
  // way back is noted before the guide starts.
  if (!QuestTrackScreen::CheckFunctionOpen(guide)) return;
  ComeBackTo<EventScreen>([] { EventScreen::OpenningPage = ActivityEventSID::SevenDay; });
  if (auto events = GameUIRoots::Get<EventScreen>()) events->OnClose();
  QuestTrackScreen::NewQuestGuide(guide);
}

void SevenDayTask::OnReward(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<Proto::CS::SevenDayRewardGetRes>());
  // The message reaches the other listening rows as well, so each picks out its own quest.
  if (!reply || reply->questid() != questID) return;
  // Marks the record itself too, so that filling a row from it again gives Received.
  if (questInfo) questInfo->set_isreceive(true);
  UpdateState(State::Received);
}

void SevenDayTask::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnGet", btnGet)("btnGo", btnGo)("goRecived", goRecived)("finishMask", finishMask)("lbGo", lbGo, Optional);
  f("lbRecived", lbRecived, Optional)("questDes", questDes)("questProgress", questProgress)("rewardGrid", rewardGrid);
  f("spGetReward", spGetReward, Optional);
}

// ---- A chest

void SevenDayChest::UpdateAbleClaimEff(bool isShow) {
  // Remembers the latest wish, because the effect arrives later. If the glow is turned off while
  // loading, the effect starts hidden.
  isGlowing_ = isShow;
  Show(goAbleClaimEff, isShow);
  // Asked for once, at the first glow; a chest that never glows loads nothing, since isAsked_
  // isn't set when isShow is false.
  if (!isShow || std::exchange(isAsked_, true)) return;
  auto loaded = [this](Handle<SceneObject> effect) {
    goAbleClaimEff = effect;
    effect->localPosition = {0, -3, 0};
    effect->localScale = {0.25f, 1, 1};
    for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true)) renderer->sortingOrder = 21;
    effect->SetActive(isGlowing_);
  };
  AttachAsset("arts/effect/$2d_prefeb/$Common/UI_shopdraw_2_eff.prefab", object, {this, loaded});
}
void SevenDayChest::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("itemInfo", itemInfo)("overButton", overButton)("overRecived", overRecived);
}
