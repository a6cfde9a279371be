#pragma once
#include <vector>

#include "Forward.h"
#include "net/StoreRecords.h"
#include "net/records/RuneLink.h"
#include "ui/Screen.h"

class EquipBagInfo;
class ItemBtnEquipRune;
class RuneBagItem;
class RuneBagItemRow;
class RuneInfoControl;
struct RoleBagItemVo;

// What the rune screen is open for.
enum class RuneBagInfoType : int32 {
  None,
  equipRune,     // the rune in a place of a piece
  replace,       // one of the bag, perhaps for that place
  equipRuneBtn,  // a piece
  runeBtn,       // the bag alone
  runeLinkPanel  // an empty place
};

// The runes in the bag, and those on a piece of equipment beside them. Whoever opens it says first what it is about.
class RuneBagInfo final : public Screen<RuneInfoControl> {
 public:
  static inline Handle<EquipBagInfo> equipBagInfo;            // the piece's panel
  static inline Shared<RoleBagItemVo> equipInfoVo;            // the piece; none: only the bag
  static inline Shared<Proto::Com::RunePosInfo> runePosInfo;  // the present place, ...
  static inline Ptr<Data::Rune> runeInfo;                     // ... and its rune
  static inline RuneBagInfoType runeBagInfoType = RuneBagInfoType::runeBtn;
  static inline RuneBagType runeBagType{};
  static inline int32 s_GridNumPreRow = 4;
  static inline std::vector<Handle<ItemBtnEquipRune>> itemBtnEquips;  // both links, one after the other
  static const RuneLink* runePosInfos();                        // the link of the present place; null without a piece
  static Handle<SceneObject> GetRuneBtnByDataId(int32 dataId);  // for the tutorial: the cell comes to the top

  void UpdataUIPanel();
  void UpdataRuneInfoUIPanel(Ptr<Data::Rune> rune);  // its details; none: hidden
  void RuneLinkAreaRefesh();
  void UpdataRuneBagRows(RuneBagType type);
  void ShowMerged(uint64 made);  // goes on with the runes that the player has merged, or with what they have become
  void ShowRuneComEffect(int32 stack, bool setBar);  // it has just been made

  void OnLoadSuccess() override;
  void OnClose() override;
  void InitLanguage() override;

 private:
  void RefreshRuneWords();
  void UpdataRuneWordPanel();
  void ShowButtons(Ptr<Data::Rune> rune);
  void updateRuneBagRows(const std::vector<Shared<RoleBagItemVo>>& runes);
  void FollowBag();
  void FollowDay();
  Handle<RuneBagItem> FindCell(const std::function<bool(const RuneBagItem&)>& isIt) const;
  void UpdateRedPoint();
  void SortBag();
  void SelectType(RuneBagType type);
  void Upgrade(bool isEquipped);
  void SendReplace(int32 runeItem, Proto::CS::RuneReplaceType type);
  void OnClickRuneAllUp();
  void OnClickRuneSortByLevel();
  void OnClickRuneSortDownOrUp();
  void OnClickBtnRuneChange();
  void OnClickBtnRuneUpLevel() { Upgrade(false); }
  void OnClickBtnRuneUpLevelEquip() { Upgrade(true); }
  void OnClickBtnRuneEquip();
  void OnClickBtnRuneUnEquip();
  void RuneWordsRuleClick();

  Ptr<Data::Rune> showRune;  // in the details
  bool sortsByNumber_ = false, sortsUp_ = false;
  double offeredAt_ = -1;  // when "Merge" took the place of "Change"
  std::vector<Handle<RuneBagItemRow>> mRuneRows;
};
