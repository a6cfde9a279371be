/*
 * Shows one list of rewards, or two, each under its own title. ShowRewards opens the screen and,
 * once it is open, sets the titles, the lists and the way to close it. Each list keeps its icons,
 * so later updates use them again. The button for the season's editions hands over to
 * PassportScreen and closes this one.
 */
#include "features/shop/RewardDisplayScreen.h"

#include "cs/cs_passport_activity.pb.h"
#include "data/Language.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/quests/passport/PassportScreen.h"
#include "features/shop/RewardDisplayScreenControl.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "ui/DropItemInfo.h"
#include "ui/GameUIRoots.h"

void RewardDisplayScreen::ShowRewards(const std::string& normalTitle, const std::string& highTitle, const Items& normal,
                                      const Items& high, int32 panelType) {
  // The action runs after opening, so it copies the titles and items instead of holding references
  // to the caller's.
  GameUIRoots::Open<RewardDisplayScreen>({.post = [=] {
    auto screen = GameUIRoots::Get<RewardDisplayScreen>();
    screen->UpdateTitle(normalTitle, highTitle);
    screen->UpdateReward(normal, high);
    screen->UpdateBtnState(panelType);
  }});
}

void RewardDisplayScreen::ShowEdition(const Proto::CS::ResPassportHighBuy& bought) {
  const Items more = Store()->PassportInfo()->StillToCome();
  // With nothing still to come the second title is blank and its list empty, so only what was
  // bought shows.
  ShowRewards(GetUIText("uiAchObtainTips"), more.empty() ? "" : GetUIText("UIPassportScreen_PassportBuyTip"),
              MapOf(bought.reward()), more, 0);
}

void RewardDisplayScreen::OnLoadSuccess() {
  Screen::OnLoadSuccess();
  title_.emplace();
}

void RewardDisplayScreen::UpdateTitle(const std::string& normalTitle, const std::string& highTitle) {
  SetTxt(control->lbTitleNormal, normalTitle);
  SetTxt(control->lbTitleHigh, highTitle);
}

void RewardDisplayScreen::UpdateReward(const std::optional<Items>& normal, const std::optional<Items>& high) {
  // A missing list leaves its icons as they are, while an empty one hides them all.
  if (normal) UpdateRewardItemList(normalItemList, control->gridNormal, *normal, false);
  if (high) UpdateRewardItemList(highItemList, control->gridHigh, *high, true);
}

void RewardDisplayScreen::UpdateRewardItemList(Icons& icons, Handle<Grid> grid, const Items& items, bool isHigh) {
  size_t shown = 0;
  for (auto& [item, count] : items) {
    // Icons are made only when there are too few. With 5 from before, 7 items add 2, and 3 items
    // leave 2 to be hidden below.
    if (shown == icons.size()) icons.push_back(AddChild(grid->object, control->templateReward));
    auto icon = icons[shown++];
    icon->object->SetActive(true);
    icon->SetItemIcon(item, count, nullptr, true);
    icon->SetNameAndNumColor();
    icon->SetIconScale(0.8f);
    icon->infoParent = control->itemInfoParent;
    icon->BindClick();
    // Icons of the second list appear locked, those of the first don't.
    icon->SetLockState(isHigh);
  }
  for (; shown < icons.size(); shown++) icons[shown]->object->SetActive(false);
  // Comes last, when it is settled which icons are active.
  ArrangeDrops(grid, grid->object->GetAbove<ScrollView>());
}

void RewardDisplayScreen::UpdateBtnState(int32 panelType) {
  // Type 0 leaves the two passport buttons as they are laid out. A value other than 0 or 1 binds
  // nothing, so the screen would get no way to close from here.
  if (panelType == 0) {
    BindClick(control->btnCloseMask, On<&RewardDisplayScreen::OnClickBtnClose>(this));
    Show(control->goCloseTip, true);
  } else if (panelType == 1) {
    Show(control->btnPassportClose, true);
    Show(control->btnPassportBuy, true);
    BindClick(control->btnPassportClose, On<&RewardDisplayScreen::OnClickBtnClose>(this));
    BindClick(control->btnPassportBuy, On<&RewardDisplayScreen::OnClickBtnPassportBuy>(this));
    Show(control->goCloseTip, false);
  }
}

void RewardDisplayScreen::OnClickBtnPassportBuy() {
  title_.reset();  // that page covers it, too
  // If the season's screen isn't open, the button just closes this one.
  if (auto season = GameUIRoots::Get<PassportScreen>()) season->OnClickBtnUnlock();
  OnClose();
}

SCREEN(RewardDisplayScreen);
