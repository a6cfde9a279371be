#include "app/GameComponents.h"

#include "app/LoadingTipBox.h"
#include "battle/skill/ElementResistView.h"
#include "content/PatchManager.h"
#include "content/PatchableLogic.h"
#include "content/ResourceManager.h"
#include "content/patch/PatchPanel.h"
#include "core/config/VersionInfo.h"
#include "engine/template/ComponentNames.h"
#include "fx/EffectComponents.h"
#include "tools/TestComponentNames.h"
#include "ui/GameUIRoots.h"
#include "ui/ProgressBar.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/WidgetTemplates.h"

void AddGameComponents() {
  ComponentNames::Add<PatchManager, PatchPanel, GoToShopTipPanel, PatchableCtrl, LoadingTipBox, ProgressBar,
                      VersionInfo>();
  ComponentNames::AddWithFields(ComponentType::Of<GameUIRoots>());
  ComponentNames::AddWithFields(ComponentType::Of<TittleBar>());
  ComponentNames::AddWithFields(ComponentType::Of<UISuspendTextMgr>());
  ComponentNames::AddWithFields(ComponentType::Of<ElementResistView>());
  AddTestComponents();
  ScreenRow::AddControls();
  AddEffectComponents();
  ResourceManager::makeMissing = &WidgetTemplates::Make;
}
