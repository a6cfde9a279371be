#include "app/GameComponents.h"

#include "app/AppInitializer.h"
#include "app/CGPlay.h"
#include "app/GameRunner.h"
#include "app/LoadingTexts.h"
#include "app/LoadingTipBox.h"
#include "battle/scene/Drop.h"
#include "battle/scene/SceneEventTrigger.h"
#include "battle/skill/ElementResistView.h"
#include "content/PatchManager.h"
#include "content/PatchableLogic.h"
#include "content/ResourceManager.h"
#include "content/patch/PatchPanel.h"
#include "core/config/VersionInfo.h"
#include "engine/template/ComponentNames.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/SceneHintTexCtrl.h"
#include "features/items/ItemShowCompent.h"
#include "fx/EffectComponents.h"
#include "player/ESCBtn.h"
#include "player/JoystickView.h"
#include "story/CameraPathData.h"
#include "story/StoryComponents.h"
#include "tools/TestComponentNames.h"
#include "ui/BlankWhitePanel.h"
#include "ui/CommonBuyItem.h"
#include "ui/CommonDialog.h"
#include "ui/GameUIRoots.h"
#include "ui/KeyPanels.h"
#include "ui/ProgressBar.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/WidgetTemplates.h"

void AddGameComponents() {
  ComponentNames::Add<PatchManager, PatchPanel, GoToShopTipPanel, PatchableCtrl, LoadingTipBox, ProgressBar,
                      VersionInfo, AppInitializer, logo_start, GameRunner, CGPlay, CameraPathData, FullScreenLoading,
                      ResolutionSetter, SceneEventTrigger, Drop, DropStayEff, ESCBtn, ExitPcPanel, JiaohuPcPanel,
                      JoystickView>();
  for (auto* type :
       {&ComponentType::Of<GameUIRoots>(), &ComponentType::Of<TittleBar>(), &ComponentType::Of<UISuspendTextMgr>(),
        &ComponentType::Of<BlankWhitePanel>(), &ComponentType::Of<ItemShowCompent>(),
        &ComponentType::Of<CommonBuyItem>(), &ComponentType::Of<CommonDialog>(),
        &ComponentType::Of<ElementResistView>(), &ComponentType::Of<SceneHintTexCtrl>()})
    ComponentNames::AddWithFields(*type);
  AddTestComponents();
  ScreenRow::AddControls();
  AddEffectComponents();
  AddStoryComponents();
  ResourceManager::makeMissing = &WidgetTemplates::Make;
}
