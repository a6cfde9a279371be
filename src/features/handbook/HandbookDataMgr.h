#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"
#include "data/Load.h"
#include "lang/Map.h"

enum class HandbookWorldTreeType : int32;

enum class CollectState : int32 { receive = 0, noCollect, finish };  // of a reward: there to be had, not yet, taken

// The book of all that can be collected: what the server says of it, and the tables' rows that it shows. It is empty
// until the first reply.
class HandbookDataMgr {
 public:
  using Kind = Proto::CS::HandbookRewardType;
  using Tree = HandbookWorldTreeType;

  static Ptr<HandbookDataMgr> Instance() { return Singleton<HandbookDataMgr>::Instance(); }
  void Clear();  // another role comes

  // ---- Server
  void SendHandbookInfoReq();  // the newest state
  void HandleHandbookInfoRes(Shared<Proto::CS::HandbookInfoRes> reply);
  void HandleHandbookActiveRes(Shared<Proto::CS::HandbookActiveRes> reply);
  void HandleHandbookRewardRes(Shared<Proto::CS::HandbookRewardRes> reply);
  void HandleHandbookChestRewardRes(Shared<Proto::CS::HandbookChestRewardRes> reply);
  bool IsHandbookInited() const { return static_cast<bool>(handbookInfoRes); }
  bool IsActive() const { return isActive; }  // a chest waits to be opened

  // ---- The material that an activation takes
  int32 HandbookCostId() const { return handbookCostId; }
  int32 HandbookCostCount() const { return handbookCostCount; }
  int32 HandbookBagCount() const;
  int32 InstMaterialCount = 0;  // picked up in the present level

  // ---- What the role has. A soul core whose id ends in 0 is there as well when its next one is.
  bool ContainsEquip(uint64 id) const;
  bool ContainsSoul(uint64 id) const;
  bool ContainsRune(uint64 id) const;
  bool Contains(Kind kind, uint64 id) const;  // the same
  bool ContainsActiveEquip(uint64 id) const;
  bool ContainsActiveSoul(uint64 id) const;
  bool ContainsActiveRune(uint64 id) const;
  bool ContainsActiveWorld(uint64 id) const;
  bool ContainsActiveMusic(uint64 id) const;
  bool ContainsHandbookReward(Kind kind, int32 row) const;  // it has been taken
  int32 ContainsRewardCount(Kind kind) const;
  bool IsHandboobWorldActive(Tree tree, Ptr<Data::HandbookWorld> row) const;
  bool IsHandbookMusicActive(Ptr<Data::HandbookMusic> row) const;

  int32 EquipCount() const;
  int32 SoulCount() const;
  int32 RuneCount() const;
  int32 SoulActiveCount() const;
  int32 WorldActiveCount() const;
  int32 MusicActiveCount() const;
  int32 QaActiveCount() const { return Count(HandbookQaActive); }
  int32 HandbookEquipsCount() const { return Count(HandbookEquips); }
  int32 HandbookSoulsCount() const { return Count(HandbookSouls); }
  int32 HandbookRunesCount() const { return Count(HandbookRunes); }
  int32 HandboobWorldAllCount() const;
  int32 tHandbookQaALLCount() const { return Count(tHandbookQaALL); }
  int32 MusicAllCount() const { return Count(HandbookMusics); }
  int32 GetTreeActiveCountByType(Tree tree) const { return Count(HandboobWorldActive.Or(tree)); }

  // ---- What the book shows
  Rows<Data::Equip> HandbookEquips;  // for the role's job and difficulty
  Rows<Data::Soulcore> HandbookSouls;
  Rows<Data::Rune> HandbookRunes;
  Map<Tree, Rows<Data::HandbookWorld>> HandboobWorldAll;     // unlocked ones first
  Map<Tree, Rows<Data::HandbookWorld>> HandboobWorldActive;  // only trees that have any
  Rows<Data::HandbookQa> tHandbookQaALL, HandbookQaActive;
  Rows<Data::HandbookQaGroup> handbookQaGroupsActive;
  Rows<Data::HandbookMusic> HandbookMusics, HandbookMusicsActive;

  Rows<Data::Equip> InitHandbookEquips();  // in the order of the book, like the next two
  const Rows<Data::Soulcore>& SortHandbookSoulcores();
  const Rows<Data::Rune>& SortHandbookRunes();
  void FiltHandbookEquips(Rows<Data::Equip>& show, int32 wearPos, int32 quality) const;  // 0: any
  Ptr<Data::Soulcore> GetHandbookSouls(int32 index) const;                               // the one that the role has
  Rows<Data::HandbookWorld> GetHandbookWorldList(Tree tree) const { return HandboobWorldAll.Or(tree); }
  Rows<Data::HandbookQa> GetActiveMenuSon(int32 group) const;
  Rows<Data::HandbookQa> GetSearchResult(const std::string& search) const;

  // ---- Collections: rows of the handbook's own tables
  std::vector<uint64> GetMembers(Kind kind, int32 row) const;
  CollectState GetCollectState(Kind kind, int32 row) const;
  CollectState GetEquipCollectState(int32 row) const;
  CollectState GetSoulCollectState(int32 row) const;
  CollectState GetRuneCollectState(int32 row) const;
  void CollectRewardSort(Kind kind, std::vector<int32>& rows) const;
  Map<int32, int32> GetCollectRewards(Kind kind, int32 row) const;  // item -> count

  // ---- Progress, 1 for all
  bool CompleteHandbookCollect() const;  // nothing is left to activate
  bool CanAddEntry() const;              // there are blank pages enough, and something is left
  float GetActiveHandbookCollectProgress() const;
  float GetCollectAllProgress() const;
  Map<int32, float> GetYokeCollectPregress() const;  // by yoke, in percent

 private:
  template <class List>
  static int32 Count(const List& list) {
    return static_cast<int32>(list.size());
  }
  const Proto::CS::HandbookInfoRes& Info() const;
  void InitData();
  void AddNewActiveWorldTree(int32 id);

  Shared<Proto::CS::HandbookInfoRes> handbookInfoRes;  // the last one, with what came to it since
  bool isActive = false;
  int32 handbookCostId = 0, handbookCostCount = 0;
};
