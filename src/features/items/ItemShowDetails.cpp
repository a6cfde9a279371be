/*
 * Loads the detail panels that a tap on an icon opens, fills them and puts them above what is
 * already on screen. The static loaders all go through OpenPanel, which attaches a prefab
 * asynchronously and gives it to the caller's callback. OpenDetails and OpenSoulcore use those
 * loaders with callbacks tied to an owner: each stores the panel in its handle, sets its close
 * action and renumbers its layers with Lift. Closing one panel reaches OnCloseInfo, which destroys
 * whatever the four handles hold and then tells the listener.
 */
#include "features/items/ItemShowDetails.h"

#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "features/items/ItemInfoControl.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagInfo.h"
#include "features/items/equips/EquipDrawingInfo.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/WidgetTemplates.h"

WIDGET(SoulCoreInfoControl);

namespace {

// Three steps above the panel that it hangs below, and below each page that opens later.
void Layer(const DetailControl& control, Handle<SceneObject> parent) {
  // Only a Panel on the parent itself counts. Without one the prefab keeps its own depths.
  auto above = parent ? parent->Get<Panel>() : nullptr;
  if (!above) return;
  for (int32 i = 3; auto& panel : control.object->GetAllBelow<Panel>(true)) {
    // Below a parent at depth 10 the panels get 13, 14, 15 and so on, in the order in which
    // GetAllBelow lists them.
    panel->depth = above->depth + i++;
    panel->sortingOrder = above->sortingOrder;
  }
}

// Whoever closes his page before the panel has loaded doesn't see it any more.
template <class Control, class Callback, class Then>
void OpenPanel(const char* path, Handle<SceneObject> parent, Callback callback, Then then) {
  // Layer below still gets the original parent, not this fallback, so a panel without a parent
  // isn't numbered after fixedLayout4.
  Handle<SceneObject> place = parent ? parent : GameUIRoots::Instance->fixedLayout4;
  AttachAsset(path, place, [=](Handle<SceneObject> panel) {
    // This has to come before anything else: the callbacks of OpenDetails capture a bare this,
    // which may be used only while their owner exists.
    if (callback.IsGone()) return Destroy(panel);
    auto control = panel->Get<Control>();
    Layer(*control, parent);
    // The parent may stand anywhere on its page, so the mask is placed by the fixed layout instead
    // of by the parent.
    control->btnInfoCloseMask->SetPosition(GameUIRoots::Instance->fixedLayout4->Position());
    then(control);
  });
}

constexpr const char* kItem = "Prefab/UI/$EquipBagScreen/$ItemBagInfo/ItemBagInfo.prefab";
constexpr const char* kEquip = "Prefab/UI/$EquipBagScreen/$EquipBagInfo/EquipBagInfo.prefab";
constexpr const char* kDrawing = "Prefab/UI/$EquipBagScreen/$DrawingBagInfo/DrawingBagInfo.prefab";
constexpr const char* kSoulCore = "Prefab/UI/$SkillLinkScreen/SoulCoreBagInfo.prefab";

}  // namespace

// The callback comes last and finds a panel that is already filled and switched, so it can still
// change both.
void ItemShowDetails::LoadItemInfo(Handle<SceneObject> parent, Action<Handle<ItemInfoControl>> callback, int32 itemId,
                                   bool isActive) {
  OpenPanel<ItemInfoControl>(kItem, parent, callback, [=](Handle<ItemInfoControl> control) {
    control->UpdateItemInfo(itemId);
    Show(control, isActive);
    Show(control->btnInfoCloseMask, isActive);
    callback(control);
  });
}

// The prefab brings only the control; EquipBagInfo is added here and gets its mControl before it
// is filled. Without a piece the panel stays hidden whatever isActive says, until the callback
// fills and shows it.
void ItemShowDetails::LoadEquipInfo(Handle<SceneObject> parent, Action<Handle<EquipBagInfo>> callback,
                                    Shared<RoleBagItemVo> itemVo, EquipBagInfoPanelType infoPanelType, bool isActive) {
  OpenPanel<EquipInfoControl>(kEquip, parent, callback, [=](Handle<EquipInfoControl> control) {
    auto panel = control->Add<EquipBagInfo>();
    panel->mControl = control;
    Show(control, itemVo && isActive);
    panel->UpdateEquipInfo(itemVo, infoPanelType);
    callback(panel);
  });
}

void ItemShowDetails::LoadLegendFrogeInfo(Handle<SceneObject> parent,
                                          Action<Handle<EquipBagInfo>, Ptr<Data::LegendFroge>> callback,
                                          Ptr<Data::LegendFroge> legendFroge, Shared<RoleBagItemVo> itemVo,
                                          EquipBagInfoPanelType infoPanelType, bool isActive) {
  // The forge row only travels along to the callback; the panel itself is filled from itemVo
  // alone.
  LoadEquipInfo(
      parent, [=](Handle<EquipBagInfo> panel) { callback(panel, legendFroge); }, itemVo, infoPanelType, isActive);
}

void ItemShowDetails::LoadEquipDrawingInfo(Handle<SceneObject> parent, Action<Handle<EquipDrawingInfo>> callback,
                                           int32 itemId, bool isActive) {
  OpenPanel<DrawingBagInfoControl>(kDrawing, parent, callback, [=](Handle<DrawingBagInfoControl> control) {
    auto panel = control->Add<EquipDrawingInfo>();
    // Unlike in the other loaders, the callback runs before the panel is shown and filled, so its
    // close action and layers are set by then.
    callback(panel);
    Show(control, isActive);
    Show(control->btnInfoCloseMask, isActive);
    panel->InitEquipDrawingPanel(itemId);
  });
}

void ItemShowDetails::LoadSoulcoreInfo(Handle<SceneObject> parent, Action<Handle<SoulCoreBagInfo>> callback,
                                       Shared<SoulCoreItemVo> itemVo, SoulCorepBagPanelType infoPanelType,
                                       bool isActive) {
  OpenPanel<SoulCoreInfoControl>(kSoulCore, parent, callback, [=](Handle<SoulCoreInfoControl> control) {
    auto panel = control->Add<SoulCoreBagInfo>();
    panel->mControl = control;
    // A missing core hides the panel even if isActive is true, but the callback still receives it.
    Show(control, itemVo && isActive);
    panel->UpdateSoulCoreInfo(itemVo, infoPanelType);
    callback(panel);
  });
}

// --- a tap on an icon ---

// In place of what another tap has brought meanwhile.
template <class Panel>
static void Take(Handle<Panel>& shown, Handle<Panel> panel) {
  if (shown) Destroy(shown->object);
  shown = panel;
}

// The highest panel of the page where something stands.
static Handle<Panel> TopOfPage(const SceneObject& object) {
  auto page = object.GetAbove<Panel>();
  // Climbs from panel to panel and stops at one directly below the UI root, keeping the last one
  // before it. With root, layer, screen and popup nested in this order, something in the popup
  // yields the screen, not the whole layer.
  for (auto outer = page; outer && outer->object->Parent() != GameUIRoots::Instance->object;
       outer = outer->PanelAbove())
    page = outer;
  if (!page) return nullptr;
  const auto panels = page->object->GetAllBelow<Panel>();
  // The sorting order decides first and the depth only among equals: order 5 with depth 1 beats
  // order 0 with depth 900.
  return *std::ranges::max_element(panels, {}, [](auto& one) { return std::pair(one->sortingOrder, one->depth); });
}

// Details without a parent of their own lie above all screens, others above all else of their page.
template <class Control>
void ItemShowDetails::Lift(const Control& control) const {
  const auto below = infoParent ? TopOfPage(*infoParent) : nullptr;
  // With a parent that stands in no panel there is nothing to measure against, so the depths stay
  // as they are.
  if (infoParent && !below) return;
  // Replaces the numbers from Layer. If the top of the page has depth 40 and order 2, the panels
  // get depths 41, 42 and so on, all in order 2. Without a parent they get 2000, 2001 and so on,
  // with orders 100, 101 and so on.
  int32 depth = below ? below->depth + 1 : 2000, order = below ? below->sortingOrder : 100;
  for (auto& panel : control.object->template GetAllBelow<Panel>(true)) {
    panel->depth = depth++;
    panel->sortingOrder = below ? order : order++;
  }
}

// The id in the table is dataId, the one in the bag infoId, where 0 means that there is none.
// None, Exp and Gold match no branch, so they load no panel.
void ItemShowDetails::OpenDetails(Handle<Object> owner, ItemShowType type, int32 dataId, uint64 infoId) {
  using enum ItemShowType;
  Click();
  auto store = Store();
  auto closed = Action<>(owner, [this] { OnCloseInfo(); });
  if (type == ItemShowType_Item) {
    LoadItemInfo(infoParent,
                 Action<Handle<ItemInfoControl>>(owner,
                                                 [=, this](Handle<ItemInfoControl> panel) {
                                                   // The listener is called last, when the handle,
                                                   // close action and layers are set, so it can rely on
                                                   // them or change them.
                                                   Take(itemInfo, panel);
                                                   panel->close = closed;
                                                   Lift(*panel);
                                                   callItemInfo(panel);
                                                 }),
                 dataId, true);
  } else if (type == ItemShowType_Equip) {
    // For an infoId of 0 the panel loads hidden, and OnCallEquipInfo fills it from dataId.
    auto piece = infoId ? store->RoleBagEquips.Or(infoId) : nullptr;
    LoadEquipInfo(infoParent,
                  Action<Handle<EquipBagInfo>>(owner,
                                               [=, this](Handle<EquipBagInfo> panel) {
                                                 panel->close = closed;
                                                 OnCallEquipInfo(panel, dataId, infoId);
                                               }),
                  piece, EquipBagInfoPanelType::BagPanel, true);
  } else if (type == ItemShowType_Soulcore) {
    // The bag keys soul cores by int32, hence the narrowing.
    auto core = infoId ? store->SoulCoreBagitems().Or(static_cast<int32>(infoId)) : nullptr;
    OpenSoulcore(owner, core);
  } else if (type == ItemShowType_Drawing) {
    // There is no listener for drawings, so nothing is called after Lift.
    auto loaded = [=, this](Handle<EquipDrawingInfo> panel) {
      Take(drawingInfo, panel);
      panel->close = closed;
      Lift(*panel->mControl);
    };
    LoadEquipDrawingInfo(infoParent, {owner, loaded}, dataId, true);
  }
}

// Also serves callers that already hold a core and need no lookup in the bag.
void ItemShowDetails::OpenSoulcore(Handle<Object> owner, Shared<SoulCoreItemVo> core) {
  auto loaded = [=, this](Handle<SoulCoreBagInfo> panel) {
    Take(soulcoreInfo, panel);
    panel->close = {owner, [this] { OnCloseInfo(); }};
    Show(panel->mControl->btnInfoCloseMask, true);
    Lift(*panel->mControl);
    panel->ResetStarOrder();
    callSoulcoreInfo(panel);
  };
  LoadSoulcoreInfo(infoParent, {owner, loaded}, core, SoulCorepBagPanelType::SoulCoreBagPress, true);
}

// A piece of the bag is only shown; one that only the table knows is shown as it would be.
void ItemShowDetails::OnCallEquipInfo(Handle<EquipBagInfo> panel, int32 dataId, uint64 infoId) {
  Take(equipInfo, panel);
  auto& control = *panel->mControl;
  // With an infoId the loader has already filled the panel from the bag, so only the parts for
  // handling the piece are switched off.
  if (infoId) {
    panel->ShowActions(false);
    Show(control.spIsEquip, false);
  } else {
    // The preview has table data but no eInfo, so scores that depend on a real piece, such as
    // GetBattleScore, are 0 for it.
    auto preview = MakeShared<RoleBagItemVo>();
    preview->eData = DataManager::Instance()->GetEquipInfo(dataId);
    panel->UpdateInfoLegendForge(preview, nullptr);
    // LoadEquipInfo hid the panel because it got no piece; now that it has content it can appear.
    Show(panel, true);
  }
  Show(control.btnInfoCloseMask, true);
  Lift(control);
  callEquipInfo(panel);
}

void ItemShowDetails::OnCloseInfo() {
  for (Handle<Component> panel : {Handle<Component>(itemInfo), Handle<Component>(equipInfo),
                                  Handle<Component>(soulcoreInfo), Handle<Component>(drawingInfo)})
    if (panel) Destroy(panel->object);
  // The handles are emptied before closeInfo runs, so a listener that opens new details at once
  // starts without old ones.
  itemInfo = nullptr;
  equipInfo = nullptr;
  soulcoreInfo = nullptr;
  drawingInfo = nullptr;
  closeInfo();
}
