#pragma once
#include "Forward.h"
#include "features/items/equips/EquipInfoControl.h"
#include "net/records/RuneLink.h"

struct RoleBagItemVo;

enum class EquipBagInfoPanelType : int32 {
  BagPanel,  // of the role: things can be done with it
  MasterPanel,
  Evolution,
  EvolutionNew,  // what it would become
  RoleInfo,      // of another player
  EquipAchievePerfect,
  EquipDrawingPanel,
  ExLvEvolutionNew
};

// Everything about a piece of equipment. Whoever adds it to a panel's object sets mControl.
class EquipBagInfo final : public Component {
 public:
  using Rows = std::vector<Handle<EquipEntryControl>>;
  Handle<EquipInfoControl> mControl;
  Shared<RoleBagItemVo> mItemInfo;               // none after closing
  Action<> close;                                // the player has closed it
  Rows lbEquipAttributes;                        // a line for each attribute and affix
  Shared<Proto::CS::OtherRoleInfoRes> stranger;  // who wears it, if not the player

  void UpdateEquipInfo(Shared<RoleBagItemVo> itemVo, EquipBagInfoPanelType infoPanelType);
  // One of which perhaps only the table knows, and the drawing that makes it, if any.
  void UpdateInfoLegendForge(Shared<RoleBagItemVo> itemVo, Ptr<Data::LegendFroge> row);
  void Clear() { mItemInfo = nullptr; }

  // Marks what is better or worse than another piece.
  void AttrInfoCompare(bool show, const Rows& current);
  void CompareFightValue(Handle<EquipBagInfo> lastEquipBagInfo);
  void HideFightValueAdd();
  void PlayEffectEntry(int32 index, bool isBaseEntry);  // it has grown
  void ShowActions(bool show);                          // where they are missing, more lines are seen

  // --- Runes
  void RuneUpdata();
  // A place for a rune: closed, empty or with its rune. The label may be absent.
  static void SetRuneIcon(bool isUnLook, int32 runeID, Handle<Sprite> icon, int32 PosType, Handle<Label> label);
  static void UnLockRunePos(uint64 id, const Proto::Com::RunePosInfo& place);  // asks for the price first
  void ShowEquipRuneEffect();                                                  // one has been set

  // The panel that rolls places anew
  static inline bool isRunePosRandomPanel = false;  // it is there
  void RefreshRunePosRandom(bool refresh, bool showEffect);
  void ChangeRuneLink(int32 Link);
  bool LockRunePos(const ItemBtnRandomRunePos& place);  // or opens it again; false when too many are locked

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  const RuneLink& Link(int32 link) const;

  void ShowHeader(EquipBagInfoPanelType infoPanelType);
  void ShowFight();
  void ShowButtons();
  void CheckRedPoint();
  void ShowSuit();
  void LayOut();

  // Lines
  void ClearRows();
  Handle<EquipEntryControl> AddRow(Handle<EquipEntryControl> copyFrom, const std::string& text, bool splits,
                                   const std::string& otherwise = "");
  Handle<EquipEntryControl> AddEntryRow(Handle<EquipEntryControl> copyFrom, int32 entryId, float value,
                                        int32 colorQuality);
  void UpdateAttrInfo(EquipBagInfoPanelType infoPanelType);
  void AddBaseAttributes();
  void AddEntries();
  void SortEntry();
  int32 GetAttrStrengValue() const;
  void UpdateAttrInfoEvolutionNew();
  void AddRange(int32 extraLevel, int32 difficulty, int32 own = 0, int32 strength = 0);
  void AddEntryCount();
  void addOneSpecEntry(int32 entryId);
  void ShowAttrCompareIcon(EquipEntryControl& row, bool show, bool have, bool add, const std::string& val);
  void SetSpBattleCompare(int32 fightOld, int32 fightNew);

  // Runes
  Ptr<Data::RuneWords> WordInReach() const;
  std::vector<Ptr<Data::RuneWords>> RuneWordCandidates() const;
  void ShowRuneLink(int32 link, int32 lit);
  void CreatRuneWords(std::pair<int32, int32> word, Handle<TableLayout> table, Handle<Label> title);
  void RuneIconClick(Shared<Proto::Com::RunePosInfo> place);
  void RefreshCostBtn(int32 Link);
  void OnClickResharpen();
  void UnEquipRuneAll();
  void CloseRunePosRandom();
  void HideRunePosRandom();

  // What can be done with it
  void OnClickEquip();
  void OnClickEquipProtect();
  void OnClickEquipResolve();
  void DoFenJie();
  void OnClickRune();
  void OnClickEquipResharpen();
  void OnClickEquipRefine();
  void OnClickEquipStrengthen();
  void OnClickEquipDescription();
  void CloseDescriptionPanel();
  void ShowFightDesc();
  void OnClickClose();

  bool isProtected = false, IsEquipWearInbody = false, isStrengLvMax = false;
  std::vector<Handle<Label>> lbEquipSuitAttributes;
  std::vector<Handle<ItemRuneEquip>> RunePos_1, RunePos_2;

  // Of a link whose places are rolled.
  struct RolledLink {
    std::vector<Handle<ItemBtnRandomRunePos>> buttons;
    std::vector<int32> locks;  // places that stay
    int32 canLock = 0;
  };
  RolledLink& Rolled(int32 link) { return rolled_[link == 2]; }
  RolledLink rolled_[2];
  int32 checkRuneLink = 1;  // the one that is rolled
  double rolledAt_ = -1;
};
