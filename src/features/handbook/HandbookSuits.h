#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "features/forge/RuneWordsItem.h"
#include "features/soulcores/SoulCoreSkillItemControl.h"

// A suit, a yoke or a rune word.
struct HandbookSet {
  struct Member {
    int32 icon = 0, type = 0;
    bool isCollected = false;
  };
  int32 id = 0;
  std::string name;
  std::vector<Member> members;
};

// Everything about the chosen set.
class HSSuitInfoBse : public Component {
 public:
  virtual void Refresh(int32 suitid, const std::string& activeCount) {}  // "3/6"
};

class HSEquipSuitInfo final : public HSSuitInfoBse {
 public:
  void Refresh(int32 suitid, const std::string& activeCount) override;
  void Fields(FieldList& f) override;

 private:
  Handle<Label> suitName, reqLevel, activeCountLb;
  Handle<Label> equipSuitAttribute;  // template: one for each number of pieces that gives something
  Handle<TableLayout> equipSuitAttributeTable;
};

class HSEquipYokeInfo final : public HSSuitInfoBse {
 public:
  void Refresh(int32 yokeID, const std::string& activeCount) override;
  void Fields(FieldList& f) override;

 private:
  void FetterImageInit(const std::vector<Ptr<Data::Soulcore>>& soulcoreLst);
  Handle<Label> soulcoreNames;
  Handle<SoulCoreSkillItemControl> lbFetterEffect;  // template
  Handle<TableLayout> fetterEffectTable;
};

class HSRuneWordsInfo final : public HSSuitInfoBse {
 public:
  void Refresh(int32 runeWordsID, const std::string& activeCount) override;
  void Fields(FieldList& f) override;

 private:
  Handle<RuneWordsItem> itemRuneWords;  // template
  Handle<TableLayout> runeWordsTable;
};

// A set in the list.
class HandbookSuitItemBae final : public Component {
 public:
  static inline Handle<HandbookSuitItemBae> lastSelectItem;  // one for all pages
  bool unlock = false;                                       // every member is there

  void Init(HandbookSet set, Handle<HSSuitInfoBse> details, Handle<ScrollView> scrollView, bool isOfSoulCores);
  bool SuitHaveEquipPos(int32 type) const;  // a member is of it
  void BtnClick(Handle<SceneObject> clicked);
  void Refresh() { BtnClick(nullptr); }
  void Fields(FieldList& f) override;

 private:
  Handle<Grid> equipGrid;
  Handle<Label> suitName, suitCollectInfo;
  Handle<SceneObject> selectSp;
  Handle<Sprite> spBg;
  HandbookSet set_;
  std::string activeCountStr;
  Handle<HSSuitInfoBse> details_;
};
