#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

class VideoPlayer;

// Explains one skill of a soul core, or one that the core changes.
class SoulCoreSkillInfoPanel final : public Component {
 public:
  void Init(Action<Handle<SceneObject>> onClose);
  // It opens at a star level of the core.
  void UpdateInfo(Ptr<Data::SoulcoreSkill> skill, int32 lv, int32 maxLv, int32 curStar, int32 unlockStarLv);
  void UpdateInfo(Ptr<Data::SkillHun> fusion, int32 curStar);
  void Close(Handle<SceneObject> btn);  // absent: no player did

  Handle<Label> lbSkillName, lbSkillTypeTitle, lbSkillType, lbSkillLvTitle, lbSkillLv, lbSkillState, lbSkillDes;
  Handle<Sprite> spSkillIcon, spSkillPic;
  Handle<Label> skillHunname;
  Handle<SceneObject> skillHunTipsBg, goMovie, btnClose;
  Handle<TableLayout> tableSkillInfo;
  Handle<VideoPlayer> moviePlayer;
  Handle<Panel> panelSkillDes;
  Handle<Grid> gridStars;
  Handle<SceneObject> star_yellow, star_purple, star_Sun;  // templates
  void Fields(FieldList& f) override;

  // The values in the description of a skill at a level; none when its row is damaged.
  static std::vector<std::string> ValuesOf(const Data::SoulcoreSkill& skill, int32 level);

 private:
  void ShowPicture(const std::string& text);
  void ShowState(int32 curStar, int32 unlockStarLv);
  Action<Handle<SceneObject>> onPanelClose_;
};

// Gives the glow of the display another mask while it is on.
class SoulCoreMovieBloomCtrl final : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
};
