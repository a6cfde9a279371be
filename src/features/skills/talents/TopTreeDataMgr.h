#pragma once
#include <array>
#include <vector>

#include "battle/entries/EntryMap.h"
#include "core/Singletons.h"

class HomeTopTreeItem;
class TalentItem;

// The role's talents. They belong to trees, of which one can be chosen: an active talent works only in the chosen tree,
// a passive one always.
class TopTreeDataMgr {
 public:
  static Ptr<TopTreeDataMgr> Instance() { return Singleton<TopTreeDataMgr>::Instance(); }
  void Clear();  // another role

  int32 CheckTopTree() const { return checkTopTree_; }  // the chosen tree, or 0
  int32 GetTopTalentLevel(int32 id) const;
  bool IsTopTalentMaxLevel(int32 id) const;
  bool GetTopTalentActive(int32 id) const;               // all that it asks for are at their limit
  bool CanRise(const Data::TopAvailable& talent) const;  // now, for the points that the role has
  int32 GetTopTreeAllLevel(int32 treeId) const;
  int32 GetTalentNumDepleteByID(const Data::TopAvailable& talent) const;
  int32 GetTalentNumDepleteByTreeID(int32 treeId) const;
  int32 GetUpgreadCostCount(int32 upgradeId, int32 level) const;  // points for the level after it

  // What the talents in force bring, into each map that is given, merged by kind.
  void GetTopTreeEntry(EntryMap* topTreeEntry, EntryMap* entries) const;
  // As the server tells them, for other players; and what those of another role bring.
  Proto::CS::GetTopTreeInfoRes Record() const;
  static void AddEntries(const Proto::CS::GetTopTreeInfoRes& talents, EntryMap& entries);

  void HandleGetTopTreeInfoRes(Shared<Proto::CS::GetTopTreeInfoRes> reply);
  void HandleUpgradeTopTreeRes(Shared<Proto::CS::UpgradeTopTreeRes> reply);
  void HandleResetTopTreeRes(Shared<Proto::CS::ResetTopTreeRes> reply);
  void HandleCheckTopTree(int32 treeId);

  // ---- The open panel
  std::vector<Handle<HomeTopTreeItem>> HomeTopTreeItems;
  std::array<std::array<Handle<TalentItem>, 4>, 4> TalentItems;  // row, column
  Ptr<Data::TopAvailableTree> OpenTopTreeInfo;                   // the tree opened last
  Handle<TalentItem> CheckTalentItem;                            // the selected talent

 private:
  static void RefreshEntry();
  void Take(const Proto::CS::GetTopTreeInfoRes& talents);

  Map<int32, int32> levels_;  // by talent
  int32 checkTopTree_ = 0;
};
