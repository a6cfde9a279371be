#pragma once
#include "core/UIMsg.h"
#include "engine/ui/Widgets.h"
#include "features/skills/talents/TalentItem.h"

template <class T>
struct Message;

// The card of a talent tree.
class HomeTopTreeItem final : public Component {
 public:
  Ptr<Data::TopAvailableTree> TopAvailableTree() const { return topAvailableTree_; }

  void RefreshUI(Ptr<Data::TopAvailableTree> tree);
  void SetCheck(bool refreshCheckEffect);  // it is the chosen one; the effect only when it has just become that
  void CancelCheck();
  void Fields(FieldList& f) override;

 private:
  void ShowTalents();
  void OpenTopTreeInfoPanel();
  void CheckClick();
  void SetLook(const char* background, const char* effect);

  Handle<Sprite> icon, title;
  Handle<Label> progressMax, progressCur, lockLb;
  Handle<SceneObject> checkBtn, uiGrid, redPoint, checkObj;
  std::vector<Handle<ShowTopTreeItem>> talentItems;
  Handle<Sprite2D> bg;
  Ptr<Data::TopAvailableTree> topAvailableTree_;
  bool isLockTree_ = false;
  std::string look_;  // path of the effect that it wants
  Handle<SceneObject> effect_;
};

// The talents of the role: a card for each tree, and behind each its grid of talents.
class TopTreePanel final : public Component {
 public:
  void RefreshUI();  // the cards
  void SetActive(bool show) { object->SetActive(show); }
  void OpenTopTreeInfo(Ptr<Data::TopAvailableTree> tree);
  void RefreshTalentDetail(Ptr<Data::TopAvailable> talent) { talentDetail->RefreshUI(talent); }

  // The screen passes on what it hears of talents.
  void RefreshCheckTopTree(const Message<UIMsg>& message);
  void UpgradeTopTree();
  void RefreshTopTreeHome() { RefreshUI(); }

  void Fields(FieldList& f) override;

 private:
  void RefreshTopTreeUI(Ptr<Data::TopAvailableTree> tree, bool upgreade);
  void RefreshTopTreeInfoByCheckTree();
  void ShowTips();
  void CloseTopTreeInfo();
  void CheckClick();
  void BtnOpenAtt();
  void RefreshAttShow();
  void BtnHelpClick();

  Handle<HomeTopTreeItem> homeTopTreeItem;  // template
  Handle<Grid> homeTopTreeGrid, talentGrid;
  Handle<SceneObject> home, topTreeInfo;
  Handle<TalentItem> talentItem;  // template
  Handle<Label> talentNumTip, talentNum;
  Handle<TalentDetail> talentDetail;
  Handle<SceneObject> darkTip, lightTip, setToptreeBtn, openAttBtn, btnHelp, resetBtn, ShowAttTrf;
  Handle<Sprite2D> Bg;
  Handle<Label> attItem;  // template
  Handle<TableLayout> attTable;
  Ptr<Data::TopAvailableTree> openTopAvailableTree_;
  bool stateShow_ = false;  // the list of all that talents bring is out
};
