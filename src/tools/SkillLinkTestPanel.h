#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/SceneObject.h"

class Grid;
class Label;
class Sprite;
class TableLayout;

// A skill of a chain, or a soul core, in the lists below.
class SkillLinkTestItem final : public Component {
 public:
  Handle<Sprite> skillIcon, selectBG;
  Handle<Label> id, skillname;
  void Fields(FieldList& f) override;

  int32 skill = 0;
  int32 linkID = 0, posID = 0;           // status and place in its chain, from 0
  Handle<SkillLinkTestItem> selectItem;  // the soul core that it has been given
  Ptr<Data::Soulcore> soulInfo;
};

// Tries out chains of skills: a click chooses a skill, two lock it, so that each press plays it; a soul core that is
// clicked then becomes that skill's.
class SkillLinkTestPanel final : public Component {
 public:
  Handle<SkillLinkTestItem> skillPrefab, luncherPrefab;
  Handle<TableLayout> skillTable;
  Handle<Grid> luncherTable;
  Handle<Sprite> selectBG, downistBtn;
  Handle<Label> luncherName;  // shows only soul cores with one of these words: "fire|ice"

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void InitSkills(int32 state);
  void InitSoulCores();
  void ChangeSelect(Handle<SceneObject> go);
  void LockState(Handle<SceneObject> go);
  void SetSoulCoreSkill(Handle<SceneObject> go);
  void DownBtnDown();
  void RebuildEntries() const;

  Handle<SkillLinkTestItem> selectSkill;
  std::vector<Handle<SkillLinkTestItem>> testSkillLisk;  // those with a soul core, in the order of choice
  bool isLock = false;
};
