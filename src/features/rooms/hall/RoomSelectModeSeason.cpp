// The season below the board of modes.
#include "com/com_quest.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_passport_activity.pb.h"
#include "data/Formatting.h"
#include "engine/animation/Animation.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Widgets.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportRewardItem.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/quests/passport/PassportTaskItem.h"
#include "features/rooms/hall/RoomSelectModePanel.h"
#include "net/NetDataMgr.h"
#include "net/send/Passport.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using enum Proto::Com::QuestType;

// Asks the store each time, so no handler keeps an old manager.
static Shared<PassportInfoManager> Passport() { return Store()->PassportInfo(); }

// Redraws level, bar, reward and, through UpdateCurStageReward, both quest rows.
void RoomSelectModePanel::UpdateScreen() {
  auto passport = Passport();
  SetTxt(passportLevel, passport->CurrentLevel());
  if (passport->CurrentLevel() < passport->MaxLevel())
    ShowExperience(passport->CurrentExp(), passport->ExpNextLevel());
  else
    ShowFullExperience();
  UpdateCurStageReward(passport->CurrentLevel());
  // A message can arrive while the panel is hidden; OnEnable then starts the countdown when it is
  // shown again.
  if (object->ActiveInHierarchy()) StartCountDown();
}

void RoomSelectModePanel::StartCountDown() {
  // Both OnEnable and UpdateScreen come here, so the earlier run is stopped to keep a single
  // countdown.
  StopRoutine(leftTime);
  leftTime = StartRoutine(CountDown());
}

// ---- The bar

static void SetEdge(Handle<ParticleSystem> particles, float scale) {
  if (!particles) return;
  auto renderer = particles->Get<ParticleSystemRenderer>();
  if (renderer && !renderer->sharedMaterials.empty()) renderer->sharedMaterials[0]->SetFloat("_EdgeMaskScale", scale);
}

void RoomSelectModePanel::ShowExperience(int32 exp, int32 next) {
  constexpr float kEdgeMasks[] = {60, 55, 35, 20, 17, 13, 11, 9, 8, 7};  // the fuller, the narrower
  const float share = next > 0 ? static_cast<float>(exp) / static_cast<float>(next) : 0;
  // Picks the mask by tenths. With 450 of 1000 the index is 4 and the mask 17; a full 1000 of 1000
  // gives 10, which the clamp brings back to 9. If next is 0, the first mask is used and nothing
  // is divided.
  SetEdge(tps, kEdgeMasks[next > 0 ? std::clamp(exp * 10 / next, 0, 9) : 0]);
  const float width = static_cast<float>(spExp->Width());
  if (ExpShine) ExpShine->localPosition = {share * width, 0, 0};
  spExp->fillAmount = share;
  if (!ExpBar) return;
  ExpBar->Play();
  // Poses the bar by hand: every state gets full weight at the share's place in the clip, and
  // Sample applies it. They are disabled afterwards so that the clip doesn't run on from there.
  for (auto& state : ExpBar->States()) {
    state.enabled = true;
    state.weight = 1;
    state.SetNormalizedTime(share);
  }
  ExpBar->Sample();
  for (auto& state : ExpBar->States()) state.enabled = false;
}

void RoomSelectModePanel::ShowFullExperience() {
  SetEdge(tps, 0);
  if (ExpShine) ExpShine->localPosition = {static_cast<float>(spExp->Width()), 0, 0};
  spExp->fillAmount = 1;
  if (!ExpBar) return;
  ExpBar->playAutomatically = true;
  for (auto& state : ExpBar->States()) {
    // Speed 0 at normalized time 1 holds the last frame once the object is switched off and on
    // again below.
    state.speed = 0;
    state.SetNormalizedTime(1);
  }
  ExpBar->object->SetActive(false);
  ExpBar->object->SetActive(true);
}

// ---- Its time, and its next tenth level

Routine RoomSelectModePanel::CountDown() {
  auto show = [this] {
    const int64 left = Passport()->LeftActivityTime();
    ::Show(passportLeftTime, left > 0);
    SetTxt(passportLeftTime, Ex::FormatTimeStr2WithDays(left));
    return left > 0;
  };
  // A time that was already up ends the routine without a request. Just a countdown that runs out
  // while it is going asks the server for the new state.
  if (!show()) co_return;
  for (bool isOn = true; isOn; isOn = show()) AWAIT(Seconds(1));
  CClientSendMessage::SendPassportInfoGetReq();
}

void RoomSelectModePanel::UpdateCurStageReward(int32 level) {
  constexpr int32 per_stage = 10, kRepeated = -1;
  auto passport = Passport();
  // Rounds up to the tenth level: 1 and 10 both give 10, 11 gives 20. A level of 0 is held at the
  // first stage by the max.
  const int32 stage = std::max(0, level - 1) / per_stage * per_stage + per_stage;
  // With a maximum of 100, level 100 still shows stage 100, while 101 gives 110 and falls back to
  // the repeated reward under key -1.
  const bool isBeyond = passport->MaxLevel() < stage;
  const int32 key = isBeyond ? kRepeated : stage;
  // If the table has no entry for the key, the item keeps its earlier reward.
  if (auto* reward = passport->LevelRewardDic().Find(key)) stageRewardItem->UpdateRewardItem(key, *reward, passport);
  stageRewardItem->ShowRepeatChest(isBeyond);
  for (auto& cell : stageRewardItem->highRewardItemList) cell->BindClick();  // no figure here wears what it points at
  UpdateTaskRows();
}

// ---- A quest of the day and a challenge

void RoomSelectModePanel::UpdateTaskRows() {
  UpdateEverydayTaskRows(false);
  UpdateChallengeTaskRows(false);
}

// The next one that isn't done with, beginning at the given place. When all are, it is that one again. A reward that
// waits comes first, unless the player turns on.
static void ShowQuest(Handle<PassportTaskItem> row, Proto::Com::QuestType type, int32& index, bool next) {
  const auto quests = Passport()->GetPassportQuestListByType(type);
  row->SetLock(quests.empty());
  // Leaves the index alone and keeps the modulo below from dividing by zero.
  if (quests.empty()) return;
  const int32 count = static_cast<int32>(quests.size());
  auto waits = std::ranges::find(quests, RewardState::AbleClaim, [](auto& quest) { return quest->ClaimState(); });
  // The modulo wraps, so turning on from index 2 of 3 gives 0. It also brings a remembered index
  // back into range when the list has become shorter.
  if (next || waits == quests.end())
    index = (index + (next ? 1 : 0)) % count;
  else
    index = static_cast<int32>(waits - quests.begin());
  // At most one full round. If all quests are completed and received, the index ends where it
  // began.
  for (int32 looks = 0; looks < count; looks++) {
    auto& quest = *quests[static_cast<size_t>(index)];
    // A challenge with id 0 stops the search whatever its counts say.
    const bool isPlaceOnly = type == QT_PassportChallenge && quest.QuestId() == 0;
    if (isPlaceOnly || quest.CompleteCount() < quest.MaxCount() || !quest.IsReceive()) break;
    index = (index + 1) % count;
  }
  // The index is a reference to the panel's member, so the place found here is where the next call
  // begins.
  row->InitTaskInfo(quests[static_cast<size_t>(index)], Passport(), false);
}
void RoomSelectModePanel::UpdateEverydayTaskRows(bool next) {
  ShowQuest(DailyTaskItem, QT_PassportDaily, curDailyTaskIndex, next);
}
void RoomSelectModePanel::UpdateChallengeTaskRows(bool next) {
  ShowQuest(ChallageTaskItem, QT_PassportChallenge, curCchallengeTaskIndex, next);
}

void RoomSelectModePanel::OnReward(const Message<UIMsg>& message) {
  const bool isClaimedHere = !GameUIRoots::Get<PassportScreen>();  // which shows by itself what it brings
  // A message without a map shows as an empty set of items.
  if (isClaimedHere) GetItemScreen::ShowGetItems(message.data.Or(Map<int32, int32>()));
  UpdateScreen();
}

void RoomSelectModePanel::OnQuestReward(const Message<UIMsg>& message) {
  auto reply = message.data.As<Shared<Proto::CS::ResPassportOneTaskRewardGet>>();
  // Another payload is ignored altogether, without a redraw.
  if (!reply) return;
  auto isShown = [&](Handle<PassportTaskItem> row, int32 type) {
    auto quest = row->GetQuestInfo();
    return (*reply)->quest_type() == type && quest && quest->QuestId() == (*reply)->quest_id();
  };
  UpdateScreen();  // its bar has grown
  // UpdateScreen has already refreshed both rows, so these tests compare the reply with the quest
  // each row shows now.
  if (isShown(DailyTaskItem, QT_PassportDaily)) UpdateEverydayTaskRows(false);
  if (isShown(ChallageTaskItem, QT_PassportChallenge)) UpdateChallengeTaskRows(false);
}
