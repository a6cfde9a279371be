#pragma once
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "net/records/RuneLink.h"

// A rune word: its runes, where it can form, and what it gives from which level on.
class RuneWordsItem final : public Component {
 public:
  void UpdataUI(int32 id);          // as it stands on the piece that the rune screen is about
  void UpdataUIRuneBag(int32 id);   // the same, with a button that sets all its runes
  void UpdataUIHandbook(int32 id);  // without any piece
  void Fields(FieldList& f) override;

 private:
  void ShowRunes(const Data::RuneWords& word, bool marksMissing);
  void ShowName(const Data::RuneWords& word, bool withRepeat);
  void ShowEntries(int32 id, int32 level);
  void CheckBtnClick();

  std::vector<Handle<Sprite>> runeSpGrid;
  std::vector<Handle<Label>> runeArrtGrid;
  Handle<Label> tip, tip_limit;
  Handle<SceneObject> CheckBtn, CheckTip;
  Handle<Label> CheckTipLb;

  Ptr<Data::RuneWords> runeWords_lv1;
  bool haveAll = true;  // every rune is in the bag or on the piece
  bool activeRunewords = false;
  bool haveMoreLevel = false;  // the bag has better runes for it
};

// Those that a link of the piece can form.
class RuneWordArea final : public Component {
 public:
  void Refresh(const std::vector<int32>& ids);
  void Fields(FieldList& f) override;

 private:
  Handle<TableLayout> runeWordTable;
  Handle<RuneWordsItem> runeWordsItem;  // template
};
