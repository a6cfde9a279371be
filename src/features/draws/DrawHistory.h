/*
 * Declares a paged list and its row. The list keeps a count and a fill function instead of the
 * records themselves, which lets one set of paging methods serve both record types.
 */
#pragma once
#include <functional>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class Grid;
class Label;

// One line of the list, with an Init for each record type.
class DrawHistoryItem final : public Component {
 public:
  Handle<Label> time, cardPoolName, cardName;
  void Init(const Proto::CS::DrawHistory& entry);
  void Init(const Proto::CS::TurntableDrawRecord& entry);
  void Fields(FieldList& f) override;

 private:
  void ShowTime(int64 seconds);
};

// Past draws, seven on a page: those of soul cores, or those of the turntable.
class DrawHistory final : public Component {
 public:
  void InitDrawCard(const std::vector<Shared<Proto::CS::DrawHistory>>& records);  // the last one comes first
  void OpenTurntableDrawRecord(Shared<Proto::CS::ResTurntableDrawRecord> record);

  Handle<SceneObject> leftPage, rightPage, btnClose, none;
  Handle<Label> totalPage;
  // The member has the name of its type, so the type needs the leading colons.
  Handle<::Grid> Grid;
  Handle<DrawHistoryItem> tempItem;
  void Fields(FieldList& f) override;

 private:
  static constexpr int32 everPageItem = 7;
  using Fill = std::function<void(DrawHistoryItem& row, int32 index)>;
  void Open(int32 count, Fill fill);
  void Close();
  void PageBefore();
  void NextPage();
  void ShowPage();

  int32 count_ = 0;
  // Set by Open before ShowPage can run; calling it empty would throw.
  Fill fill_;
  // Grows to at most one page of rows.
  std::vector<Handle<DrawHistoryItem>> itemList;
  int32 pageIndex = 1, totalPageCount = 1;
};
