/*
 * Shows the three star chests of a chapter behind one icon and lets the player open them.
 * UpdateInfo compares the chapter's stars with each chest's need and keeps the outcome in three
 * flags. A click on a chest reads its flag and either asks the server to open it or shows the
 * preview of rewards. Sending the request doesn't change the flags; they stay until the next
 * UpdateInfo. The folding of the chest row has its own state and lock.
 */
#include "features/chapters/story/StoryLevelChestRewards.h"

#include "com/com_instance.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_instance_chapter.pb.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "net/NetDataMgr.h"
#include "net/send/Chapters.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void StoryLevelChestRewardsControl::Fields(FieldList& f) {
  f("btnChest", btnChest)("spMask", spMask)("spLock", spLock)("spCanGet", spCanGet)("goChestInfo", goChestInfo);
  f("btnLowChest", btnLowChest)("btnMidChest", btnMidChest)("btnHighChest", btnHighChest);
  f("btnRewardPreview", btnRewardPreview)("spLowLock", spLowLock)("spMidLock", spMidLock)("spHighLock", spHighLock);
  f("spLowCanGet", spLowCanGet)("spMidCanGet", spMidCanGet)("spHighCanGet", spHighCanGet)("lbLowStars", lbLowStars);
  f("lbMidStars", lbMidStars)("lbHighStars", lbHighStars)("spStarProgress", spStarProgress);
}

void StoryLevelChestRewardsPanel::Start() {
  using Panel = StoryLevelChestRewardsPanel;
  auto& control = Control();
  BindClick(control.btnChest, On<&Panel::OnClickChest>(this));
  BindClick(control.spMask, On<&Panel::OnClickChest>(this));
  BindClick(control.btnRewardPreview, On<&Panel::OnClickRewardPreview>(this));
  // The flags are read at the time of the click, not of the binding, so binding once is enough
  // although UpdateInfo changes them later.
  BindClick(control.btnLowChest, {this, [this] { OnClick(1, lowChestisEnabled); }});
  BindClick(control.btnMidChest, {this, [this] { OnClick(2, midChestisEnabled); }});
  BindClick(control.btnHighChest, {this, [this] { OnClick(3, highChestisEnabled); }});
}

void StoryLevelChestRewardsPanel::UpdateInfo(int32 chapterId) {
  mChapterId = chapterId;
  mBTweening = false;
  auto row = DataManager::Instance()->GetInstanceRewardByChapterId(chapterId);
  // Without a reward row the widgets keep what they showed before.
  if (!row) return;
  auto& control = Control();
  auto chests = Store()->GetChapteChestInfo(chapterId, 1);
  const int32 stars = Store()->GetTotalPassStarsByChapterId(chapterId, 1);
  auto show = [&](Handle<Label> label, int32 needed, Handle<Sprite> closed, Handle<Sprite> opened, bool isOpen) {
    SetTxt(label, needed);
    Show(opened, isOpen);
    Show(closed, !isOpen);
    // Needs the chest record as well as the stars: 12 stars for a need of 10 make a closed chest
    // wait to be opened, but without a record nothing can be opened.
    const bool canOpen = chests && stars >= needed && !isOpen;
    Show(closed->object->Find("waits"), canOpen);
    return canOpen;
  };
  lowChestisEnabled = show(control.lbLowStars, row->low_star(), control.spLowLock, control.spLowCanGet,
                           chests && chests->low_chest_open());
  midChestisEnabled = show(control.lbMidStars, row->mid_star(), control.spMidLock, control.spMidCanGet,
                           chests && chests->mid_chest_open());
  highChestisEnabled = show(control.lbHighStars, row->high_star(), control.spHighLock, control.spHighCanGet,
                            chests && chests->high_chest_open());
  // Chests fill up from the high one: a chapter with 1 has only the high chest, with 2 also the
  // mid one, with 3 all.
  Show(control.btnLowChest, row->total_chest_number() > 2);
  Show(control.btnMidChest, row->total_chest_number() > 1);
  Show(control.btnHighChest, row->total_chest_number() > 0);
  const bool canOpen = lowChestisEnabled || midChestisEnabled || highChestisEnabled;
  Show(control.spCanGet, canOpen);
  Show(control.spLock, !canOpen);
  // Measured against the high chest, so 15 stars of 30 fill half. A need of 0 would divide by zero
  // and leaves the bar empty.
  control.spStarProgress->fillAmount =
      row->high_star() > 0 ? static_cast<float>(stars) / static_cast<float>(row->high_star()) : 0;
  for (auto& button : {control.btnChest, control.btnLowChest, control.btnMidChest, control.btnHighChest})
    for (auto& tween : button->object->GetAll<Tween>()) tween->SetEnabled(false);
}

// ---- They fold out of the icon, and back

void StoryLevelChestRewardsPanel::OnClickChest() {
  Click();
  // Clicks during the movement are dropped until OnTweenChestFinish releases the lock.
  if (std::exchange(mBTweening, true)) return;
  const Vector3 open, folded{0, 90, 0};
  Show(Control().goChestInfo, true);
  auto fold = Control().goChestInfo->GetOrAdd<RotationTween>();
  fold->method = TweenMethod::EaseIn;
  // GetOrAdd may return the tween of an earlier click, which still has this handler. Added twice,
  // it would flip mBExtendState twice and leave it as it was.
  fold->onFinished.Remove(On<&StoryLevelChestRewardsPanel::OnTweenChestFinish>(this));
  fold->onFinished.Add(On<&StoryLevelChestRewardsPanel::OnTweenChestFinish>(this));
  fold->PlayFrom(mBExtendState ? open : folded, mBExtendState ? folded : open, 0.2f);
}

void StoryLevelChestRewardsPanel::OnTweenChestFinish() {
  mBExtendState = !mBExtendState;
  // The row stays visible while it folds in and is hidden only here, at the end.
  Show(Control().goChestInfo, mBExtendState);
  mBTweening = false;
}

// ---- Opening

void StoryLevelChestRewardsPanel::OnClick(int32 chest, bool canOpen) {
  // The preview calls Click itself, so this returns before the Click below.
  if (!canOpen) return OnClickRewardPreview();
  Click();
  CClientSendMessage::SendInstanceOpenChestReq(mChapterId, chest);
}

void StoryLevelChestRewardsPanel::OnClickRewardPreview() {
  Click();
  if (auto screen = GameUIRoots::Get<StoryLevelScreen2>()) screen->OnClickRewardPreview(mChapterId);
}
