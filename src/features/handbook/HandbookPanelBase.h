#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "features/handbook/HandbookSuits.h"

class HandbookScreen;

// A choice out of a list that drops down. The first one means all.
class PopupHandbook final : public Component {
 public:
  using OnSelectBack = Action<int32>;
  using SetItemLb = std::string (*)(int32);  // what a choice is called
  void Init(int32 choices, OnSelectBack onSelectBack, SetItemLb setItemLb);
  void Fields(FieldList& f) override;

 private:
  void EquipPosSelectBtn();
  void Choose(int32 choice, SetItemLb setItemLb, const OnSelectBack& onSelectBack);
  void ShowList(bool show);
  Handle<SceneObject> equipPosSelectBtn, closeBnt;
  Handle<Label> equipPosSelectLb;
  Handle<Sprite> icon;                 // an arrow
  Handle<SceneObject> equipPosSelect;  // the open list
  Handle<Grid> equipPosBtnGrid;        // its first entry is copied for the others
  Handle<Sprite> plate;                // behind them
};

// Names for the numbers in the filters of the handbook.
std::string GetequipPosString(int32 pos);
std::string GetequipQuaString(int32 qua);
std::string GetSoulTypeString(int32 type);
std::string GetSoulQualityString(int32 quality);
std::string GetRuneTypeString(int32 type);
std::string GetRuneQualityString(int32 quality);

// A page of the handbook: all things of a kind, their sets, and the rewards for whole collections. It is built when it
// is opened for the first time, a little in each frame.
class HandbookPanelBase : public Component {
 public:
  Handle<HandbookScreen> hs;
  Handle<Label> selectLb;  // the present choice

  void RefreshPanel(Handle<SceneObject> clicked);  // opens it; absent: no player did
  void RefreshRedPoint();
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

  struct Words {
    Proto::CS::HandbookRewardType kind;
    const char *title, *itemCount, *setCount;
    PopupHandbook::SetItemLb typeName, qualityName;
    int32 types, qualities;
  };

 protected:
  virtual const Words& Says() const = 0;
  virtual int32 Count() const = 0;  // of what the role has
  virtual bool HasRedPoint() const = 0;
  virtual std::vector<HandbookSet> Sets() const = 0;  // in their order
  virtual bool HasSets() const { return true; }
  virtual Handle<HSSuitInfoBse> Details() const = 0;  // of the chosen set
  virtual void BuildItems() = 0;                      // ends with ShowBuilt
  virtual void Filter(int32 type, int32 quality) = 0;
  void ShowBuilt();

  Handle<Grid> equipGrid;
  Handle<ScrollView> equipGridScrollView;
  static constexpr const char* CreaItemWaitTag = "req.CreaItemWaitTag";

 private:
  void ShowPanelClick();
  void BackHomeClick();
  void BuildSets();
  void SelectType(int32 type);
  void SelectEquipQua(int32 quality);
  void SuitSelect(int32 type);
  void CheckEquipHS();
  void CheckSuitHS();
  void CheckCollectTaskHS();
  void ShowTab(Handle<SceneObject> tab);  // absent: the rewards

  Handle<Label> Tip, unlockInfo, unlockSuitInfo;
  Handle<SceneObject> closeBtn, collectTaskBtn, rewardRedPoint;
  Handle<PopupHandbook> equipPosSelect, equipQuaSelect, suitSelect;
  Handle<SceneObject> equipObj, suitObj, equipBtn, suitBtn;
  Handle<HandbookSuitItemBae> handbookEquipSuitItem;  // template
  Handle<TableLayout> suitTable;
  Handle<ScrollView> suitGridScrollView;

  std::vector<Handle<HandbookSuitItemBae>> ShowSuit;
  bool isBuilt_ = false;
  int32 type_ = 0, quality_ = 0;  // chosen; 0: all
  int32 setType_ = 0;             // the same for the sets
};
