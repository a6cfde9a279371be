// The pages of the book of play modes. The second pair carries the new mode while the leaf turns.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_system_guide.pb.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "features/chapters/modes/InstanceEntranceScreenControl.h"
#include "features/items/ItemShowCompent.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"

// Fills one pair of pages, resting or turning, from a single entry of the list. The index is a
// place in instanceList and not a system_id; at() throws for a place outside the list, so at least
// one mode must be listed.
void InstanceEntranceScreen::UpdatePage(BookPages pages, int32 index) {
  auto& row = *instanceList.at(static_cast<size_t>(index))->data;
  pages.title->SetText(GetUIText(row.system_title()));
  pages.description->SetText(GetUIText(row.system_desc()));
  pages.rules->SetText(GetUIText(row.system_rule()));
  if (auto panel = pages.rules->GetPanel(); panel && panel->Get<ScrollView>()) {  // back to its top
    panel->clipOffset = {};
    panel->object->localPosition = {};
  }
  UpdateInstanceReward(pages, row.system_award());
  UpdateInstaceStar(pages, row.system_difficulty());
  // These three modes take their limit from the store and the others from their row, where 0
  // stands for no limit. A row with 0 therefore gets the no-limit text, while a store limit of 0
  // is written out as a number.
  const bool isDaily = row.system_id() == 4 || row.system_id() == 5 || row.system_id() == 9;
  const int32 limit = isDaily ? Store()->DailyLevelEnterLimit : row.system_limit();
  pages.count->SetText(GetUIText("UIBookScreen_LimitTimes") +
                       (isDaily || limit != 0 ? GetUIText("UIBookScreen_Times", {std::to_string(limit)})
                                              : GetUIText("UIBookScreen_NoLimitTimes")));
}

// Reads entries like "101$5;102": five of item 101, then one of item 102. Each pair of pages has
// its own pool of icons, which grows when needed and is reused from call to call.
void InstanceEntranceScreen::UpdateInstanceReward(BookPages pages, const std::string& text) {
  auto& icons = pages.isTurning ? rewards_1 : rewards;
  size_t used = 0;
  for (auto& entry : Split(text, ';')) {
    const auto parts = Split(entry, '$');
    // An item id that can't be read becomes 0 and is skipped without using up an icon.
    const int32 item = ParseNumber<int32>(parts[0]).value_or(0);
    const int32 count = parts.size() > 1 ? ParseNumber<int32>(parts[1]).value_or(1) : 1;
    if (item <= 0) continue;
    if (used == icons.size()) {
      auto icon = ItemShowCompent::CopyItemShowCompent(item, count, pages.rewardGrid->object);
      icon->SetIconScale(0.87f);
      if (!pages.isTurning) icon->infoParent = pages.right->object;
      icons.push_back(icon);
    } else {
      icons[used]->SetItemIcon(item, count);
    }
    Show(icons[used++], true);
  }
  // Icons left from a mode with more rewards are hidden, not destroyed: after five rewards, a mode
  // with three hides the last two.
  for (size_t i = used; i < icons.size(); i++) Show(icons[i], false);
  pages.isTurning ? pages.rewardGrid->RepositionLater() : pages.rewardGrid->Reposition();
}

// A count of 3 shows stars 0 to 2 and hides the rest; a count above the number of stars shows them
// all.
void InstanceEntranceScreen::UpdateInstaceStar(BookPages pages, int32 count) {
  for (size_t i = 0; i < pages.stars.size(); i++) Show(pages.stars[i], static_cast<int32>(i) < count);
  pages.isTurning ? pages.starGrid->RepositionLater() : pages.starGrid->Reposition();
}

// Puts the previous mode on the front pair and the chosen one on the turning pair, plays the turn
// for 0.6 s, then lets LayPages move the chosen mode to the front. select_item must already be the
// new one, while previous is the place of the old.
Routine InstanceEntranceScreen::UpdateInstanceDetailCoro(int32 direction, int32 previous) {
  constexpr float kTurn = 0.6f;
  SoundManager::StopUISound(UISoundID::LevelMapFlip);
  SoundManager::PlayUISound(UISoundID::LevelMapFlip);
  if (!control->pageUIAni) {  // no leaf hides one mode behind the other
    LayPages();
    co_return;
  }
  const int32 chosen = select_item->index;
  // At the first opening previous is 0 and direction 1. Opening at place 0 leaves nothing under
  // the leaf; opening at place 2 shows the mode at place 0 there.
  const bool isBack = direction < 0, hasPage = isBack || chosen > 0;  // under the leaf
  if (hasPage) UpdatePage(control->Front(), previous);
  Show(control->goLeftPage, hasPage);
  Show(control->goRightPage, hasPage);
  if (control->animatorBook) control->animatorBook->Play(isBack ? "FlipLeftStay" : "FlipStay");
  UpdatePage(control->Turning(), chosen);
  Show(control->goLeftPage_1, true);
  Show(control->goRightPage_1, true);
  control->pageUIAni->clip = isBack ? "InstanceBookPageUIAni_LeftToRight" : "InstanceBookPageUIAni_RightToLeft";
  control->pageUIAni->Play();
  AWAIT(Seconds(kTurn));
  LayPages();
}

// Brings the book to rest from any state, in the middle of a turn too. The animation is stopped
// first, since one still playing could move the pages after they are laid.
void InstanceEntranceScreen::LayPages() {
  if (control->pageUIAni) control->pageUIAni->Stop();
  UpdatePage(control->Front(), select_item->index);
  Show(control->goLeftPage, true);
  Show(control->goRightPage, true);
  Show(control->goLeftPage_1, false);
  Show(control->goRightPage_1, false);
  auto rest = [](const Handle<Panel>& page, float x, float content) {
    page->object->localRotation = {};
    page->object->localPosition = {x, 0, 0};
    if (page->object->ChildCount() > 0) page->object->Child(0)->localPosition = {content, 0, 0};
  };
  // Both pairs get the same pose, so that the next turn starts from a known place.
  for (auto& pages : {control->Front(), control->Turning()}) {
    rest(pages.left, -25, -225);
    rest(pages.right, -20, 235);
  }
}
