/*
 * Registers the widget components by type, so that templates can name them and fill in their
 * fields. The includes supply the full definitions of the types in the lists below.
 */
#include "ui/widgets/WidgetComponents.h"

#include "engine/template/ComponentNames.h"
#include "ui/DropItemInfo.h"
#include "ui/ScreenAnimationConfig.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/bars/MemberInfoItem.h"
#include "ui/bars/UISpriteEff.h"
#include "ui/fight/FightUIFuncBtnControl.h"
#include "ui/tips/ClickFeedBack.h"
#include "ui/tips/SmallTips.h"
#include "ui/widgets/CaptionTween.h"
#include "ui/widgets/DragIcon.h"
#include "ui/widgets/FitScreen.h"
#include "ui/widgets/LanguageSwitches.h"
#include "ui/widgets/MaterialWidgets.h"
#include "ui/widgets/OneAttribute.h"
#include "ui/widgets/Prices.h"
#include "ui/widgets/RawTouches.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/TabLooks.h"
#include "ui/widgets/lists/DynamicGrid.h"
#include "ui/widgets/lists/LoopScrollView.h"
#include "ui/widgets/lists/SpecialScrollView.h"

// A new widget needs its header included above and its type added to one of these lists; until
// then this function doesn't register it. The calls differ only in the types they pass, and the
// split is just for reading. Types that declare no fields of their own, such as Text3DController
// and SetSpecialBgScale, are listed in the same way as the others.
void AddWidgetComponents() {
  // Lists and places
  ComponentNames::AddWithFields<DragIcon, DynamicGrid, EffectTestUIFitScreen, EmptyNote, FitScreen, LoopScrollView,
                                MyScrollView, SpecialScrollItem, SpecialScrollView, SubTabList, TouchController>();
  // Looks
  ComponentNames::AddWithFields<ArcText, CaptionTween, CaptionTween3D, ChangeUIMaterial, ClickFeedBack,
                                FightUIFuncBtnControl, ParticleClip4UIScrollView, ScreenAnimationConfig,
                                SetSpecialBgScale, Text3DController, UIRenderQueueSorter, UISpriteEff,
                                UISuspendTextFinish, UITextureMaterialChange, UIToggledColor, nuqiAction1>();
  // By language and platform
  ComponentNames::AddWithFields<ChangeMaterialLanguage, DialogLanguage, SetPlatformLabel, SwitchSpriteLanguage,
                                SwitchUI2DSpriteLanguage>();
  // Items and prices
  ComponentNames::AddWithFields<CommonBuyOneItem, RewardChestTips, ShowGoodInfo>();
}
