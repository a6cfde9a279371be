/*
 * Shows the items the player has received as a grid of icons under a title. Icons arrive in two
 * ways: AddIcons and the list forms of AddItem put them up at once, while AddItem with an id and a
 * count parks a hidden holder in itemList until StartAction runs Reveal, which shows the holders
 * one by one. Both ways size the grid through FitInto, and FitScreen does so again. Closing runs
 * the callback and then sends GetItemScreenClose.
 */
#include "features/items/GetItemScreen.h"

#include "app/GameAppStateManager.h"
#include "app/loading/LoadingPanel.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/UIMsg.h"
#include "data/Language.h"
#include "engine/ui/UIRoot.h"
#include "features/items/GetItemControl.h"
#include "ui/GameUIRoots.h"

void GetItemScreen::Fill(std::function<void(GetItemScreen&)> fill) {
  // The screen is looked up again when this runs, so one that has gone by then is simply skipped.
  auto now = [fill] {
    if (auto screen = GameUIRoots::Get<GetItemScreen>()) fill(*screen);
  };
  if (GameUIRoots::Get<GetItemScreen>())
    now();
  else
    GameUIRoots::Open<GetItemScreen>({.post = now});
}

void GetItemScreen::ShowGetItems(const Map<int32, int32>& itmes, const std::string& title) {
  std::vector<ItemShowVo> list;
  for (auto& [id, count] : itmes) list.push_back({id, count});
  Fill([=](GetItemScreen& screen) {
    screen.AddIcons(list);
    // The icons just added need no reveal; this is for holders that AddItem left waiting on a
    // screen that was already open.
    screen.StartAction();
    screen.InitTitle(title.empty() ? "uiAchObtainTips" : title);
  });
}

// Claimed in the moment in which a fight begins, it would lie over the fight.
static bool IsTooLate() {
  const auto state = GameAppStateManager::GetCurrentWorldState();
  return LoadingPanel::IsLoading && state != GameAppState::MainCity && state != GameAppState::GuildCamp;
}

void GetItemScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  if (IsTooLate()) return OnClose();
  SoundManager::PlayUISound(UISoundID::GetRewards);
  Show(control->itemTemp, false);
  BindClick(control->btnClose, On<&GetItemScreen::OnClickClose>(this));
}

void GetItemScreen::InitLanguage() {
  control->lbGetItemTitle->SetText(GetUIText("uiPopDialogGetItem"));
  control->lbBtnSure->SetText(GetUIText("uiTouchToContinue"));
}
void GetItemScreen::InitTitle(const std::string& title) { control->lbGetItemTitle->SetText(GetUIText(title)); }

// However many there are, they stay between the title and what stands below.
static void FitInto(Grid& grid, size_t count) {
  constexpr float kHeight = 260, kBeside = 40, kBelowTitle = 112, kMiddle = 6;
  const float width = UIRoot::DisplaySize().x - 2 * kBeside;
  float scale = 0, height = 0;
  for (size_t rows = 1; rows < 6; rows++) {
    // Rounds up: 7 icons in 2 rows give (7 + 1) / 2 = 4 per line. The lower bound of 1 keeps the
    // division below from zero when count is 0.
    const size_t inRow = std::max<size_t>((count + rows - 1) / rows, 1);
    const float fitting = std::min({1.0f, width / (grid.cellWidth * static_cast<float>(inRow)),
                                    kHeight / (grid.cellHeight * static_cast<float>(rows))});
    // On a tie the layout with fewer rows stays.
    if (fitting <= scale) continue;
    scale = fitting, height = scale * grid.cellHeight * static_cast<float>(rows);
    grid.maxPerLine = static_cast<int32>(inRow);
  }
  grid.object->localScale = Vector3::one * scale;
  // Up to a height of 212 the grid stays at 6; at 260 it drops to 112 - 130 = -18.
  grid.object->localPosition.y = std::min(kMiddle, kBelowTitle - height / 2);
}

void GetItemScreen::FitScreen() {
  ScreenBase::FitScreen();
  const size_t count = control->itemGrid->object->Children().size();
  if (count == 0) return;
  FitInto(*control->itemGrid, count);
  control->itemGrid->Reposition();
}

GetItemScreen::Icons GetItemScreen::AddItem(const Map<int32, int32>& items) {
  std::vector<ItemShowVo> list;
  for (auto& [id, count] : items) list.push_back({id, count});
  return AddItem(list);
}

GetItemScreen::Icons GetItemScreen::AddItem(const std::vector<ItemShowVo>& items) {
  TransformExtension::DestroyAllChild(control->itemGrid->object);
  itemList.clear();
  return AddIcons(items);
}

GetItemScreen::Icons GetItemScreen::AddIcons(const std::vector<ItemShowVo>& items) {
  Icons icons;
  for (auto& item : items) {
    auto icon = AddChild(control->itemGrid->object, control->itemTemp);
    icon->SetItemIcon(item.itemId, item.itemNum, nullptr, true);
    icon->SetNameAndNumColor();
    icon->infoParent = control->parentItem;
    icon->BindClick();
    icons.push_back(icon);
  }
  FitInto(*control->itemGrid, control->itemGrid->GetChildList().size());
  control->itemGrid->Reposition();
  return icons;
}

void GetItemScreen::AddItem(int32 id, int32 cnt) {
  auto holder = SceneObject::Create("item", control->itemGrid->object);
  holder->SetActive(false);
  ItemShowCompent::CopyItemShowCompent(id, cnt, holder, false, true, true)->SetNameAndNumColor();
  itemList.push_back(holder);
}

void GetItemScreen::StartAction() { StartRoutine(Reveal()); }

Routine GetItemScreen::Reveal() {
  // Taking the list empties it, so a second StartAction during the waits cannot reveal the same
  // holders.
  auto icons = std::exchange(itemList, {});
  // Sized for all of them before the first one shows, so the scale need not change as they appear.
  if (!icons.empty()) FitInto(*control->itemGrid, control->itemGrid->GetChildList().size() + icons.size());
  for (auto& icon : icons) {
    // A holder may have been destroyed during a wait, for instance by AddItem with a list.
    if (!icon) continue;
    icon->SetActive(true);
    control->itemGrid->Reposition();
    AWAIT(Seconds(0.3f));
  }
}

void GetItemScreen::OnClickClose() {
  GoBack();
  // The callback is taken out before it runs, so it cannot run twice.
  Guard("close of the rewards", std::exchange(OnCloseCallback, nullptr));
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::GetItemScreenClose, 0);
}

SCREEN(GetItemScreen);
