/*
 * Shows one quest of the season as a row, with text, progress, rewards and a button, and handles
 * its clicks. InitTaskInfo fills the row for a quest and may be called again with another, so its
 * steps overwrite what the former quest left. Go closes the open screens and leads to the place
 * where the quest is done. Claim plays an effect and sends the request a second later, without
 * relying on the row still being there. The light effects load on first need and are then switched
 * on and off.
 */
#include "features/quests/passport/PassportTaskItem.h"

#include "com/com_quest.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/render/ParticleSystem.h"
#include "features/quests/NewQuestInfo.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreen.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Passport.h"
#include "ui/ComeBack.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UiPanelClip.h"

class RoomScreen;

using enum Proto::Com::QuestType;

// A row has one of the two pictures; the daily one wins if both are set.
void PassportTaskItem::Start() {
  if (spDaily)
    CommonUtil::PictureSwitch(spDaily, "Img_Day");
  else if (spChallenge)
    CommonUtil::PictureSwitch(spChallenge, "Img_TiaoZhan");
}

void PassportTaskItem::InitTaskInfo(Shared<NewQuestInfo> quest, Shared<PassportInfoManager> passport,
                                    bool isPassPortScreen) {
  constexpr float kRoom = 850;
  // Has to stand before the assignment, as it compares the quest that the row still holds with the
  // new one. The same quest coming in again leaves a running effect alone.
  if (info && quest && info->QuestId() != quest->QuestId()) Show(questFinish, false);  // it shone for the former one
  info = quest;
  if (!quest) return;
  // Set before UpdateBtnState, which ends in UpdateRewardLight, where this flag decides whether
  // there are effects at all.
  isPassPortScreen_ = isPassPortScreen;
  UpdateLabelDes(kRoom, quest->QuestDes());
  const int32 done = quest->CompleteCount(), all = quest->MaxCount();
  // 3 of 4 fills 0.75; a quest with a maximum of 0 stays empty instead of dividing by zero.
  if (spProgress) spProgress->fillAmount = all > 0 ? static_cast<float>(done) / static_cast<float>(all) : 0;
  SetTxt(lbTaskProgress, "[FFDEAE]" + std::to_string(done) + "[-][C4A569]/" + std::to_string(all) + "[-]");
  if (quest->type == QT_PassportDaily) {
    const auto [received, limit] = quest->RecevieInfo();
    SetTxt(lbReceiveLimit,
           GetUIText("UIPassportScreen_ReceiveLimit", {std::to_string(received), std::to_string(limit)}));
  }
  // Writes only the words. UpdateLabelDes has already chosen which of the two marks is seen.
  if (quest->IsRecommend())
    for (auto& mark : {lbRecommend, lbRecommend2}) SetTxt(mark, GetUIText("UIPassportScreen_RecommendQuest"));
  UpdateBtnState(quest->IsReceive(), quest->IsAbleClaim());
  UpdateRewardItemList();
  BindClick(btnGuide, On<&PassportTaskItem::Go>(this));
  BindClick(btnClaim, On<&PassportTaskItem::Claim>(this));
  // After UpdateBtnState, because an empty place has to hide the button that was just shown.
  UpdateQuestState(*passport);
  // Reading the flag clears it on the quest itself, so the mark of a new quest appears the first
  // time it is shown and not on the next refresh.
  Show(goRefresh, std::exchange(quest->IsNewSeasonQuest, false));
}

// A long text goes on in a second line, behind a blank. The mark of a recommended quest stands behind its end.
void PassportTaskItem::UpdateLabelDes(float width, const std::string& text) {
  constexpr float kMark = 300;
  Show(lbRecommend, false);
  Show(lbRecommend2, false);
  size_t split = std::string::npos;
  // Without a second label the text stays whole in the first one.
  if (lbTaskDes2) {
    const float limit = info->IsRecommend() ? width - kMark : width;
    // Measured by UTF-16 units but cut in UTF-8, so the place found is turned back into a length
    // in bytes.
    const std::u16string all = ToU16(text);
    float way = 0;
    for (size_t i = 0; i < all.size() && split == std::string::npos; i++) {
      // Breaks at the first blank after the limit is passed, not at the last one before it. With
      // characters 20 wide and a limit of 850, that is the first blank from index 43 on; with a
      // mark the limit is 550 and the index 28. A text without a blank after that is not split.
      if (all[i] == u' ' && way > limit) split = FromU16(all.substr(0, i)).size();
      way += Label::Advance(all[i], lbTaskDes->FontSize());
    }
  }
  const bool isLong = split != std::string::npos;
  SetTxt(lbTaskDes, text.substr(0, split));
  // The blank itself is one byte in UTF-8 and is left out.
  if (isLong) SetTxt(lbTaskDes2, text.substr(split + 1));
  Show(lbTaskDes2, isLong);
  if (info->IsRecommend()) Show(isLong && lbRecommend2 ? lbRecommend2 : lbRecommend, true);
}

void PassportTaskItem::UpdateBtnState(bool isClaimed, bool isAble) {
  // One of the three buttons is seen: claimed beats claimable, and the guide is left for a quest
  // that is neither.
  const bool canClaim = isAble && !isClaimed;
  UpdateRewardLight(canClaim);
  Show(btnCliamed, isClaimed);
  Show(btnClaim, canClaim);
  Show(btnGuide, !isClaimed && !isAble);
}

void PassportTaskItem::UpdateRewardItemList() {
  // Cells are added but not removed. After a quest with three rewards, one with two switches the
  // third cell off and keeps it for later.
  auto& rewards = info->QuestRewardList();
  while (rewardItemList.size() < rewards.size()) rewardItemList.push_back(AddChild(gridReward->object, templateReward));
  for (size_t i = 0; i < rewardItemList.size(); i++) {
    auto cell = rewardItemList[i];
    cell->object->SetActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    cell->SetItemIcon(rewards[i].Id(), rewards[i].Count);
    cell->BindClick();
    cell->SetIconScale(0.69f);
    SetTxt(cell->lbItemNum, rewards[i].Count);
    Show(cell->object->Find("LbBuff"), info->IsRecommend());
  }
  gridReward->RepositionLater();
}

void PassportTaskItem::UpdateQuestState(const PassportInfoManager& passport) {
  constexpr int32 kEndless = -1;
  Show(lbReceiveLimit, info->type == QT_PassportDaily && info->RecevieInfo().second != kEndless);
  // A challenge with id 0 is a place without a quest. It shows goBuyLock if it belongs to the paid
  // list and no edition is owned, otherwise goLock.
  const bool isEmpty = info->type == QT_PassportChallenge && info->QuestId() == 0;
  const bool isForSale = isEmpty && info->GroupId() == PassportInfoManager::PayListId && !passport.IsBuy();
  Show(goQuest, !isEmpty);
  Show(goBuyLock, isForSale);
  Show(goLock, isEmpty && !isForSale);
  if (!isEmpty) return;
  for (auto& button : {btnClaim, btnGuide, btnCliamed}) Show(button, false);
  UpdateRewardLight(false);
}

// Holds until the next InitTaskInfo, which sets goLock from the quest again.
void PassportTaskItem::SetLock(bool isLock) { Show(goLock, isLock); }

// Hours and minutes, with the seconds dropped: 3725 gives 01:02. Hours do not turn into days, so
// 90000 gives 25:00.
std::string PassportTaskItem::GetActivityTime(int64 seconds) {
  char text[32];
  std::snprintf(text, sizeof text, "%02d:%02d", static_cast<int32>(seconds / 3600),
                static_cast<int32>(seconds % 3600 / 60));
  return text;
}

// ---- Clicks

void PassportTaskItem::Go() {
  if (QuestTrackScreen::HasJustClaimed()) return;
  Click();
  // Copied, and checked for being open, before any screen closes: a locked function must leave the
  // player where he is, and the row may go with its screen.
  const int32 guide = info->GuideId();
  if (!QuestTrackScreen::CheckFunctionOpen(guide)) return;
  // The page is set by a callback because PassportScreen::OnClose, which the closing below sets
  // off, puts openType back to 0.
  if (isPassPortScreen_)
    ComeBackTo<PassportScreen>([page = info->type == QT_PassportDaily ? 1 : 2] { PassportScreen::openType = page; });
  else
    ComeBackTo<RoomScreen>();  // shows tasks, too
  // The count is read once, before the first close changes it.
  for (int32 left = TittleBar::GetTitleStackCount(); left > 0; left--) TittleBar::InvokebtnClose();
  QuestTrackScreen::NewQuestGuide(guide);
}

void PassportTaskItem::Claim() {
  Click();
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::Passport)) return Tip("PushTipFunctionNotOpen2");
  // The name marks the waiting request of this quest, so a second click within the second does
  // nothing while other quests can still be claimed.
  const std::string claim = "quest of the season " + std::to_string(info->QuestId());
  if (TimerBehaviour::Instance()->IsExecuting(claim)) return;
  if (questFinish) {
    questFinish->SetActive(true);
    // Stopped first, so that an effect still running from an earlier claim starts from its
    // beginning.
    for (auto& particles : questFinish->GetAllBelow<ParticleSystem>(true)) {
      particles->Stop(true, true);
      particles->Play();
    }
  }
  // Whatever the row shows by then, and whether or not it is still there.
  auto send = [row = Handle<PassportTaskItem>(this), type = info->type, quest = info->QuestId(),
               group = info->GroupId()] {
    // The row may be gone or show another quest by now; then its effect is not this claim's to
    // hide.
    if (row && row->info->QuestId() == quest) Show(row->questFinish, false);
    const auto quests = Store()->PassportInfo()->GetPassportQuestListByType(type);  // "Claim all" may have been quicker
    // Looks the quest up afresh in the store, and sends nothing if it has left the list or can no
    // longer be claimed.
    if (std::ranges::none_of(quests, [&](auto& one) { return one->QuestId() == quest && one->IsAbleClaim(); })) return;
    const Action<> ask = [=] { CClientSendMessage::SendPassportOneQuestRewardGetReq(type, quest, group); };
    row ? ask() : CClientSendMessage::AskQuietly(ask);  // he may be doing something else by now
  };
  // The second gives the effect time to be seen before the answer changes the row.
  TimerBehaviour::After(1, send, true, claim);
}

// ---- Effects

void PassportTaskItem::UpdateRewardLight(bool on) {
  if (!isPassPortScreen_) return;
  // Remembered because the effects load later: AddEffect reads it on arrival and so shows the
  // state of that moment, not that of the request.
  isLit_ = on;
  Show(questRewardLight, on);
  Show(questAbleClaim, on);
  // Nothing is loaded until the row is lit for the first time, and after that nothing is loaded
  // twice.
  if (!on || std::exchange(areEffectsAsked_, true)) return;
  AddEffect("UI_passcheck_eff", {74, -14, 0}, {0.96f, 1, 1}, questRewardLight, true);
  AddEffect("UI_passcheck_close_eff", {21, 0, 0}, {66.5f, 69.909f, 69.909f}, questFinish, false);
  AddEffect("UI_passcard_eff 1", {0, 41, 0}, {1.3f, 0.42f, 1}, questAbleClaim, true);
}

void PassportTaskItem::AddEffect(const std::string& name, Vector3 place, Vector3 scale, Handle<SceneObject>& kept,
                                 bool isMark) {
  // kept is held by reference and written when loading ends, so it must be a member of the row and
  // not a local.
  auto loaded = [this, place, scale, &kept, isMark](Handle<SceneObject> effect) {
    kept = effect;
    effect->localPosition = place;
    effect->localScale = scale;
    // The two marks follow the light. The finish effect starts hidden and waits for Claim.
    effect->SetActive(isMark && isLit_);
    // The panel is looked for two levels above the row. Without one, the effect stays but gets
    // neither order nor clipping.
    auto holder = object->Parent() ? object->Parent()->Parent() : nullptr;
    auto panel = holder ? holder->Get<Panel>() : nullptr;
    if (!panel) return;
    // One above the panel, so a panel at 10 has its particles at 11, in front of its own widgets.
    for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true))
      renderer->sortingOrder = panel->sortingOrder + 1;
    for (auto& particles : effect->GetAllBelow<ParticleSystem>(true)) {
      auto clip = particles->Add<UiPanelClip>();
      // The panel has to be set before OnStart is called.
      clip->parentUIPanel = panel;
      clip->OnStart();
    }
  };
  AttachAsset("arts/effect/$2d_prefeb/$Common/" + name + ".prefab", object, {this, loaded});
}

// questFinish, questRewardLight and questAbleClaim are not bound here. AddEffect fills them, and
// until then they are empty, which is why Claim tests questFinish.
void PassportTaskItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("goQuest", goQuest)("btnGuide", btnGuide)("btnClaim", btnClaim)("btnCliamed", btnCliamed)("goLock", goLock);
  f("goBuyLock", goBuyLock)("goRefresh", goRefresh)("lbTaskDes", lbTaskDes)("lbTaskDes2", lbTaskDes2, Optional);
  f("lbRecommend", lbRecommend)("lbRecommend2", lbRecommend2, Optional)("lbTaskProgress", lbTaskProgress);
  f("lbReceiveLimit", lbReceiveLimit)("spDaily", spDaily, Optional)("spChallenge", spChallenge, Optional);
  f("spProgress", spProgress, Optional)("templateReward", templateReward)("gridReward", gridReward);
}
