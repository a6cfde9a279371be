/*
 * Lists past draws page by page, with the same rows for two kinds of records. Each entry point
 * hands Open a count and a function that writes one record into one row; Open resets the paging
 * and shows the first page. From then on the page buttons change pageIndex and ShowPage fills the
 * rows again through the stored function, so the records have to stay alive as long as the list
 * may turn its pages.
 */
#include "features/draws/DrawHistory.h"

#include "core/ExUIEvent.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/draws/DrawRewardsPanel.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerTimeRes.h"
#include "ui/SmallWords.h"

// ---- Rows

void DrawHistoryItem::ShowTime(int64 seconds) { time->SetText(TimeHere(seconds)); }

// What a table doesn't know keeps the words that are there.
void DrawHistoryItem::Init(const Proto::CS::DrawHistory& entry) {
  ShowTime(entry.time());
  cardPoolName->SetText(GetUIText(entry.poolnmae()));
  if (auto core = DataManager::Instance()->GetSoulcoreInfo(entry.cardid()))
    cardName->SetText(DrawRewardsPanel::GetQualityColor(core->quality()) + GetUIText(core->name()));
}

void DrawHistoryItem::Init(const Proto::CS::TurntableDrawRecord& entry) {
  ShowTime(entry.draw_date());
  auto turntable = Store()->EventInfoManager()->TurntableLotteryManager();
  // The names of the two steps are known only through the turntable's info, so without it the pool
  // name is left alone.
  if (turntable->info) {
    if (entry.step_id() == turntable->info->stepone().activityid())
      cardPoolName->SetText(GetUIText("UIEventScreen_TurntableStepOne"));
    else if (entry.step_id() == turntable->info->steptwo().activityid())
      cardPoolName->SetText(GetUIText("UIEventScreen_TurntableStepTwo"));
  }
  // A record may hold no reward. Of several, only the first is shown, with its amount, as in
  // "name×3".
  if (entry.reward().empty()) return;
  auto& reward = entry.reward(0);
  cardName->SetText(DataManager::Instance()->GetItemName(reward.key()) + "×" + std::to_string(reward.value()));
}

void DrawHistoryItem::Fields(FieldList& f) { f("time", time)("cardPoolName", cardPoolName)("cardName", cardName); }

// ---- The list

void DrawHistory::InitDrawCard(const std::vector<Shared<Proto::CS::DrawHistory>>& records) {
  // The function keeps its own copy of the vector, as it runs again on later page turns. It counts
  // from the back: of 10 records, row 0 shows records[9] and row 9 shows records[0].
  Open(static_cast<int32>(records.size()),
       [=](DrawHistoryItem& row, int32 index) { row.Init(*records[records.size() - 1 - static_cast<size_t>(index)]); });
}

void DrawHistory::OpenTurntableDrawRecord(Shared<Proto::CS::ResTurntableDrawRecord> record) {
  // Captures the shared pointer, which keeps the reply alive for later pages, and leaves the
  // records in the order they came in.
  Open(record->record_list_size(), [=](DrawHistoryItem& row, int32 index) { row.Init(record->record_list(index)); });
}

void DrawHistory::Open(int32 count, Fill fill) {
  BindClick(btnClose, On<&DrawHistory::Close>(this));
  BindClick(leftPage, On<&DrawHistory::PageBefore>(this));
  BindClick(rightPage, On<&DrawHistory::NextPage>(this));
  Show(object, true);
  Show(tempItem, false);
  Show(none, count == 0);
  count_ = count;
  fill_ = std::move(fill);
  // Rounds up: 14 records make 2 pages and 15 make 3. An empty list still has one page, so the
  // label reads "1/1".
  totalPageCount = std::max((count + everPageItem - 1) / everPageItem, 1);
  pageIndex = 1;
  ShowPage();
}

void DrawHistory::Close() { Show(object, false); }
void DrawHistory::PageBefore() {
  // Neither page method checks a limit; they rely on ShowPage hiding the button that would lead
  // past the end.
  pageIndex--;
  ShowPage();
}
void DrawHistory::NextPage() {
  pageIndex++;
  ShowPage();
}

void DrawHistory::ShowPage() {
  // Of 15 records, page 3 starts at 14 and shows 1 row. The clamp keeps shown between none and a
  // full page.
  const int32 first = everPageItem * (pageIndex - 1), shown = std::clamp(count_ - first, 0, everPageItem);
  while (static_cast<int32>(itemList.size()) < shown) itemList.push_back(AddChild(Grid->object, tempItem));
  // Rows are made when first needed and then reused, so those a shorter page doesn't fill must be
  // hidden. The fill function gets the index in the whole list, not on the page.
  for (int32 i = 0; i < static_cast<int32>(itemList.size()); i++) {
    auto& row = itemList[static_cast<size_t>(i)];
    Show(row, i < shown);
    if (i < shown) fill_(*row, first + i);
  }
  // Comes after the rows are shown or hidden, so the grid is laid out for this page's rows.
  Grid->Reposition();
  Show(leftPage, pageIndex > 1);
  Show(rightPage, pageIndex < totalPageCount);
  totalPage->SetText(std::to_string(pageIndex) + "/" + std::to_string(totalPageCount));
}

void DrawHistory::Fields(FieldList& f) {
  f("leftPage", leftPage)("rightPage", rightPage)("totalPage", totalPage)("Grid", Grid)("btnClose", btnClose);
  f("tempItem", tempItem)("none", none);
}
