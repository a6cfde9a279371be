#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/SceneObject.h"

class Label;
class ScrollView;
class TableLayout;
enum class RankType : int32;

class RankSonItem final : public Component {
 public:
  Handle<Label> iLabel;
  Handle<SceneObject> selected;
  void Fields(FieldList& f) override { f("iLabel", iLabel)("selected", selected, Optional); }
};

// The kinds of rankings, and what there is of the chosen one: camps, levels, stages.
class RankMenuUICtrl final : public Component {
 public:
  static constexpr const char* ReqTag = "RankDetail.ReqRank";

  Handle<TableLayout> ITable, ITableSon;
  std::vector<Handle<SceneObject>> btnsType;  // from the ranking of combat power on
  Handle<SceneObject> effect;                 // marks the chosen one
  Handle<RankSonItem> rankSonItem;            // to copy from
  Handle<Label> valueName;                    // over the column of values

  void RefreshMenu();
  void DefauteCheck();  // chooses what the screen was opened for
  void btnsTypeCall(int32 index);
  void AskAgain() { ReqRankInfo(selectType); }
  void ShowRank();       // the season is known: its entries, and what is in the first of them
  int32 Chosen() const;  // entry, for the god challenge its level

  RankType selectType{};
  int32 select = 0;                       // entry, from 0
  std::vector<Ptr<Data::Instance>> tLst;  // levels of the god challenge behind its entries

  void Fields(FieldList& f) override;

 private:
  void ReqRankInfo(RankType type);
  std::vector<std::string> Entries();
  void Choose(int32 index);
  void Ask(int32 index);

  RankType shownType_{};
};
