#pragma once
#include "engine/ui/Widgets.h"
#include "features/soulcores/SoulCoreSkillItemControl.h"

class DrawResCard;
class VideoPlayer;
struct SoulCoreItemVo;

// Explains a yoke: two or three soul cores that do more when all are on skills. Its levels come with their stars.
class SkillLInkTips final : public Component {
 public:
  void ShowFetterTips(int32 yokeID, bool isShowInfo);  // with the stars of the role's own cores
  void SetCloseCallback(Action<> closed) { closeCallback_ = std::move(closed); }

  std::vector<Handle<Panel>> infoPanels;
  Handle<SceneObject> btnCloseMask;
  Handle<TableLayout> fetterEffectTable;
  Handle<SoulCoreSkillItemControl> lbFetterEffect;  // template
  Handle<Label> soulcoreNames;
  Handle<SceneObject> twoFetters, threeFetters;
  std::vector<Handle<DrawResCard>> twoFetterImages, threeFetterImages;
  Handle<SceneObject> audioBtn, audioGO, audioMask;
  Handle<VideoPlayer> audioControl;
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void ShowCards(const std::vector<Ptr<Data::Soulcore>>& members);
  void ShowLevels(const std::vector<Ptr<Data::Soulcore>>& members);
  Routine OpenCard(Handle<DrawResCard> card);
  void OnClickClose();
  void OnClickSkillTipsClose(Handle<SceneObject> btn);
  void OnClickSoulCoreAudio();
  std::vector<Ptr<Data::Yoke>> levels_;
  bool withCores_ = false;
  Action<> closeCallback_;
};
