/*
 * Shows the role's figure in a single fashion. ShowPreviewFashion opens the screen and hands the
 * row over in the post step; the model is made at first use and dropped on closing.
 */
#include "features/skills/fashion/FashionPreviewScreen.h"

#include "features/skills/fashion/FashionPreviewScreenControl.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

void FashionPreviewScreen::ShowPreviewFashion(Ptr<Data::FashionInfo> fashionInfo) {
  if (!fashionInfo) return;
  GameUIRoots::Open<FashionPreviewScreen>({.post = [fashionInfo] {
    // The screen is looked up again here, as it may be gone by then.
    if (auto screen = GameUIRoots::Get<FashionPreviewScreen>()) screen->UpdateShowFashionModel(fashionInfo);
  }});
}

void FashionPreviewScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnClose, On<&FashionPreviewScreen::OnClose>(this));
}

void FashionPreviewScreen::UpdateShowFashionModel(Ptr<Data::FashionInfo> fashionInfo) {
  // A further call while the screen stands reuses the model and only dresses it anew.
  if (!previewModel)
    previewModel.emplace(control->fashionParent, control->camera3d, control->texture3d, control->dragObject, 1500,
                         1024);
  auto store = Store();
  previewModel->UpdateRoleModel(store->RoleJobId(), store->JobSkillType(), MakeShared<LoadFashionInfo>(fashionInfo),
                                nullptr, 180, 1);
}

void FashionPreviewScreen::OnClose() {
  ScreenBase::OnClose();
  previewModel.reset();
}

SCREEN(FashionPreviewScreen);
