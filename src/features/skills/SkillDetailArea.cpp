/*
 * Shows the details of one leaf in a screen of its own, by passing the request on to
 * SkillLeafDetail, and closes when the background is clicked.
 */
#include "features/skills/SkillDetailArea.h"

#include "features/skills/talents/SkillLeafDetail.h"
#include "ui/UIControlBase.h"

class SkillDetailAreaControl final : public UIControlBase {
 public:
  Handle<SkillLeafDetail> skillLeafDetail;
  Handle<SceneObject> bg;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("skillLeafDetail", skillLeafDetail)("bg", bg);
  }
};

void SkillDetailArea::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->bg, On<&SkillDetailArea::GoBack>(this));
}
void SkillDetailArea::Refresh(int32 leafid, int32 skillLevel, bool needUpdatetData, int32 soulCoreId, bool showBtn) {
  // The star level goes in as 0, whichever core is given.
  control->skillLeafDetail->UpdateInfo(leafid, skillLevel, needUpdatetData, soulCoreId, showBtn, 0);
}
SCREEN(SkillDetailArea);
