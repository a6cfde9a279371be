/*
 * Keeps the pages of a menu in a pool: menuPageList grows when needed, and its first
 * actualPageCount entries are the ones in use. A page carries two numbers, its place in that list
 * and the id that the screen gave it; methods that take an id look the page up first and then work
 * by place. A click selects the page and afterwards hands its id to the screen, whereas SelectPage
 * called from code changes only the looks. AddPage without reposision leaves the layout as it is
 * until RepositionPage is called.
 */
#include "ui/widgets/LeftMenuGeneral.h"

#include "cs/cs_activity.pb.h"
#include "data/Language.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Grid.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/AnnouncementPage.h"

namespace {
// Indices into pageColors, so a list set in the scene needs three colours in this order; at()
// throws for a missing one.
enum { Usual, Selected, Locked };  // colours
}

// With two pages in use and three in the list, the new one gets place 2 and takes over the third
// object. Only when the place equals the list's size is another object made.
void LeftMenuGeneral::AddPage(int32 spID, const std::string& text, bool reposision) {
  const auto place = static_cast<size_t>(actualPageCount);
  if (place == menuPageList.size())
    menuPageList.push_back(place == 0 ? menuPagePrefab : AddChild(menuGrid->object, menuPagePrefab));
  auto page = menuPageList[place];
  page->Init(actualPageCount, spID, GetUIText(text), pageColors.at(Usual), On<&LeftMenuGeneral::OnClickPage>(this));
  // A page that is used again may still carry the mark of its former entry.
  page->SetRedPoint(false);
  Show(page, true);
  actualPageCount++;
  if (reposision) RepositionPage();
}

void LeftMenuGeneral::RepositionPage() { menuGrid->Reposition(); }

void LeftMenuGeneral::OnClickPage(Handle<SceneObject> clicked) {
  auto page = clicked->GetAbove<AnnouncementPage>();
  if (!page) return;
  SelectPage(page->PageID());
  onSelectPage(page->AnnouncementID());
}

// Measures against the pages in use and not against the list, so a hidden spare page counts as
// missing.
Handle<AnnouncementPage> LeftMenuGeneral::PageAt(int32 index) const {
  if (index >= 0 && index < actualPageCount) return menuPageList[static_cast<size_t>(index)];
  Console::Error("There is no such page: " + std::to_string(index) + " / " + std::to_string(actualPageCount));
  return nullptr;
}

void LeftMenuGeneral::SelectPage(int32 index) {
  auto page = PageAt(index);
  if (!page) return;
  // The old page loses its colour before the new one gets its own, so selecting the same page
  // twice leaves it selected. The range is checked because the number outlives ClearAllPage and is
  // -1 at first.
  if (curSelectPageID >= 0 && curSelectPageID < actualPageCount)
    menuPageList[static_cast<size_t>(curSelectPageID)]->SetColor(pageColors.at(Usual));
  curSelectPageID = index;
  page->SetColor(pageColors.at(Selected));
  if (!selectedEffect) return;
  // One effect serves the whole menu and moves to the selected page.
  selectedEffect->SetParent(page->object, false);
  selectedEffect->localPosition = page->pageButton->localPosition;
  selectedEffect->SetActive(true);
}
void LeftMenuGeneral::SelectPage(const AnnouncementPage& page) { SelectPage(page.PageID()); }
void LeftMenuGeneral::SelectPageSP(int32 spID) {
  if (int32 index = GetPageIndexViaSPID(spID); index != -1) SelectPage(index);
}

// Hidden spare pages may still hold old ids, hence the limit. If two pages share an id, the first
// one is found.
Handle<AnnouncementPage> LeftMenuGeneral::GetPageViaSPID(int32 spID) const {
  for (int32 i = 0; i < actualPageCount; i++)
    if (auto page = menuPageList[static_cast<size_t>(i)]; page->AnnouncementID() == spID) return page;
  Console::Error("There is no such entry of the menu: " + std::to_string(spID));
  return nullptr;
}
int32 LeftMenuGeneral::GetPageIndexViaSPID(int32 spID) const {
  auto page = GetPageViaSPID(spID);
  return page ? page->PageID() : -1;
}

void LeftMenuGeneral::RemovePageSID(int32 sid) {
  if (int32 index = GetPageIndexViaSPID(sid); index != -1) RemovePage(index);
}

// The pages behind it move up; each keeps its own place.
void LeftMenuGeneral::RemovePage(int32 index) {
  if (actualPageCount == 0) return;
  // The contents move, not the objects: taking away place 1 of 4 copies 2 into 1 and 3 into 2,
  // then hides the object at place 3.
  for (int32 i = std::max(index, 0); i + 1 < actualPageCount; i++) {
    auto page = menuPageList[static_cast<size_t>(i)], next = menuPageList[static_cast<size_t>(i) + 1];
    page->InitFromPage(*next);
    page->Init(i, next->AnnouncementID(), "", On<&LeftMenuGeneral::OnClickPage>(this));
  }
  Show(menuPageList[static_cast<size_t>(--actualPageCount)], false);
}

void LeftMenuGeneral::ClearAllPage() {
  for (auto& page : menuPageList) Show(page, false);
  actualPageCount = 0;
}

void LeftMenuGeneral::SetPageSelectable(AnnouncementPage& page, bool selectable) {
  page.selectable = selectable;
  // Being locked outranks being selected.
  page.SetColor(pageColors.at(!selectable ? Locked : curSelectPageID == page.PageID() ? Selected : Usual));
}

void LeftMenuGeneral::SetRedPoint(int32 spID, bool visible) {
  if (auto page = GetPageViaSPID(spID)) page->SetRedPoint(visible);
}
void LeftMenuGeneral::SetRedPointIndex(int32 index, bool visible) {
  if (auto page = PageAt(index)) page->SetRedPoint(visible);
}

// Reads the id as a kind of event and asks the matching state for its mark. Ids without a case
// here keep the mark they have.
void LeftMenuGeneral::SetRedPointBySPID(int32 spID) {
  auto page = GetPageViaSPID(spID);
  if (!page) return;
  auto marks = RedPointManager::Instance();
  switch (static_cast<ActivityEventSID>(spID)) {
    case ActivityEventSID::Community: return page->SetRedPoint(!Store()->OfficialAccounts->community().finished());
    case ActivityEventSID::SevenDay: return page->SetRedPoint(Store()->haveSevenDaysRewardWaitRecive);
    case ActivityEventSID::NewPlayerLogin: return page->SetRedPoint(marks->HaveLoginNewPlayerReward);
    case ActivityEventSID::LoginTimeLimit: return page->SetRedPoint(marks->HaveLoginTimeLimitReward);
    case ActivityEventSID::AccountBind: return page->SetRedPoint(marks->HaveAccountBind);
    case ActivityEventSID::TurntableLottery: return page->SetRedPoint(marks->CheckTurntableLottery());
    default: return;
  }
}

// The title is a key, as in AddPage.
void LeftMenuGeneral::SetPageTitleByIndex(int32 index, const std::string& title) {
  if (auto page = PageAt(index)) page->SetTitle(GetUIText(title));
}

void LeftMenuGeneral::UpdateSelectEffSortOrder(int32 sortOrder) {
  if (!selectedEffect) return;
  for (auto& renderer : selectedEffect->GetAllBelow<ParticleSystemRenderer>(true)) renderer->sortingOrder = sortOrder;
}

void LeftMenuGeneral::Fields(FieldList& f) {
  f("menuPagePrefab", menuPagePrefab)("menuGrid", menuGrid)("pageColors", pageColors, Optional);
  f("selectedEffect", selectedEffect, Optional);
}
