// What can be done with the selected soul core, and the questions before it.
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_soulcore.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "features/soulcores/growth/SoulCoreBreachShortcut.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/Draws.h"
#include "net/send/SoulCores.h"
#include "ui/ExFunctionOpen.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/widgets/Prices.h"

using enum SoulCorepBagPanelType;

void SoulCoreBagScreen::BindActions() {
  auto& c = *control;
  // Makes a handler for each of the four growth buttons. The panel is captured by value because
  // the handler runs long after this method has returned.
  auto opens = [this](SoulCorepBagPanelType panel) {
    return Action<Handle<SceneObject>>(this, [this, panel] { OnClickStar(panel); });
  };
  BindClick(c.btnSoulCoreProtect, On<&SoulCoreBagScreen::OnClickProtect>(this));
  BindClick(c.btnSoulCoreResolve, On<&SoulCoreBagScreen::OnClickResolve>(this));
  BindClick(c.btnSoulCoreUpgrade, opens(SoulCoreUpgrade));
  BindClick(c.btnSoulCoreBreach, opens(SoulCoreBreach));
  BindClick(c.btnSoulCoreSublimation, opens(SoulCoreSublimation));
  BindClick(c.btnSoulCoreAdvanced, opens(SoulCoreAdvanced));
  BindClick(c.btnSoulCoreFuse, On<&SoulCoreBagScreen::OnClickFuse>(this));
  BindClick(c.btnMultiResolve, On<&SoulCoreBagScreen::OnClickMultiResolve>(this));
  BindClick(c.btnCard, On<&SoulCoreBagScreen::OnClickCard>(this));
  // This button opens nothing; a press only gives a refusal.
  BindClick(c.btnHandbook, [](auto) { Refuse("UISkillDetail_FunOpen"); });
  BindClick(c.btnBreachShortcut, {this, [this] {
                                    Click();
                                    control->goSoulCoreBreachShortcut->init();
                                  }});
  BindClick(c.btnTipsCloseMask, {this, [this] { CloseBoxes(true); }});
}

void SoulCoreBagScreen::OnClickProtect() {
  Click();
  auto core = mSoulCoreBagInfo->mItemInfo;
  // The new state is the opposite of the stored one. The button, the server and the local record
  // all get this same value, so the display does not wait for an answer.
  const bool isProtected = !core->sInfo->protect;
  control->btnSoulCoreProtect->SetValue(isProtected);
  CClientSendMessage::SendSoulcoreProtectReq(core->sInfo->Id, isProtected);
  Store()->HandleRoleSoulCoreProtected(core->sInfo->Id, isProtected);
}

// ---- Resolving

void SoulCoreBagScreen::OnClickResolve() {
  constexpr int32 kOfValue = 3;
  auto core = mSoulCoreBagInfo->mItemInfo;
  // A protected core, or one worn in a skill, is turned away before any box opens or any request
  // is sent.
  if (core->sInfo->protect) return Refuse("SoulCoreResolveProtect");
  if (Store()->IsSoulCoreWearInSkillById(core->sInfo->Id)) return Refuse("SoulcoreResolveOnEquip");
  Click();
  // Quality 1 or 2 goes straight to the preview. From 3 up the warning comes first and its sure
  // button leads to the same preview, so such a core is confirmed twice.
  if (core->sData->quality() < kOfValue) return PreviewResolve(core);
  SoulCoreResolveWarning({this, [this, core] { PreviewResolve(core); }}, {core});
}

void SoulCoreBagScreen::PreviewResolve(Shared<SoulCoreItemVo> core) {
  // The request goes out only from the sure button of this box. The id is copied now, so a later
  // change of selection cannot redirect it.
  ShowBox(control->gainPreview, [id = core->sInfo->Id] {
    SoundManager::PlayUISound(UISoundID::GetRewards);
    CClientSendMessage::SendSoulcoreBreakdownReq({id});
  });
  ItemShowCompent::ShowItemsGain(control->gainPreview->grid, SoulCoreBagMultiResolve::GainsOf({core}), 1);
}

void SoulCoreBagScreen::SoulCoreResolveGainShow(const Map<int32, int32>& gains) {
  ShowBox(control->gainBox, nullptr);
  ItemShowCompent::ShowItemsGain(control->gainBox->grid, gains, 1);
}

void SoulCoreBagScreen::SoulCoreResolveWarning(Action<> sure, const std::vector<Shared<SoulCoreItemVo>>& cores) {
  // Only the display stops at 50 cells. The sure action comes from the caller and does not depend
  // on how many are shown.
  constexpr size_t kMost = 50, kCentred = 4;
  auto& box = *control->resolveWarning;
  ShowBox(control->resolveWarning, sure);
  // Each call adds fresh copies of the first bag cell, so those of the previous warning have to go
  // first.
  TransformExtension::DestroyAllChild(box.grid->object);
  for (size_t i = 0; i < std::min(cores.size(), kMost); i++) {
    auto cell = AddChild(box.grid->object, control->soulCoreItemRow->soulCoreItems[0]);
    cell->bagPanel = box.panel;
    auto item = cell->Add<SoulCoreBagItem>();
    item->mControl = cell;
    item->rowIndex = item->colIndex = -1;
    // Each cell keeps its own core in the capture, so a click shows the details of that one.
    BindClick(cell->btnSoulCoreItem, {this, [this, core = cores[i]] {
                                        Click();
                                        ShowBagSoulCoreInfo(core);
                                      }});
    item->UpdateSoulCoreItem(cores[i]);
  }
  // Up to four cells are centred around 0; from five on the row starts at the left, at -190. Pivot
  // and position are set before Reposition lays out the cells.
  const bool isLong = cores.size() > kCentred;
  box.grid->pivot = isLong ? Pivot::Left : Pivot::Center;
  box.grid->object->localPosition = {isLong ? -190.0f : 0, 0, 0};
  box.grid->Reposition();
}

// ---- Boxes

void SoulCoreBagScreen::ShowBox(Handle<SoulCoreBoxControl> box, Action<> sure) {
  // Boxes share one mask, so any other is closed before this one is shown.
  CloseBoxes(false);
  Show(box, true);
  Show(control->btnTipsCloseMask, true);
  BindClick(box->btnSure, {this, [this, sure] {
                             Click();
                             // Closing comes before the action because the action may open the
                             // next box, as the resolve warning does with the preview. In the
                             // other order that new box would be hidden at once.
                             CloseBoxes(false);
                             sure();
                           }});
  // Not every box has a cancel button. Cancelling counts as closing by the player and so plays the
  // back sound, like a press on the mask.
  if (box->btnCancel) BindClick(box->btnCancel, {this, [this] { CloseBoxes(true); }});
}

void SoulCoreBagScreen::CloseBoxes(bool isByPlayer) {
  auto& c = *control;
  if (isByPlayer) SoundManager::PlayUISound(UISoundID::BtnBack);
  for (auto& box : {c.resolveWarning, c.gainPreview, c.gainBox, c.fuseWarning}) Show(box, false);
  // The quality choice of the resolve panel belongs to the boxes too, though it lies in another
  // control, because it has to vanish together with the mask.
  Show(c.goCultivatePanel->multiResolveControl->multiResolveQualitysTips, false);
  Show(c.btnTipsCloseMask, false);
}

// ---- Growing

void SoulCoreBagScreen::OpenPanel(SoulCorepBagPanelType panel) {
  // The core has to be stored before the panel opens: the growth screen reads it from here to know
  // what is being grown, and clears it on closing.
  Store()->soulCoreSelect = Selected();
  mSoulCoreCultivate->ShowCultivatePanel(panel);
}

void SoulCoreBagScreen::OnClickStar(SoulCorepBagPanelType panel) {
  // What has to hold before a panel opens: the function must be open, and where a level text is
  // given, the next star must be within the player's reach.
  struct Gate {
    SoulCorepBagPanelType panel;
    FunctionType function;
    const char *closed, *level;  // why not
  };
  static constexpr Gate kGates[] = {
      {SoulCoreBreach, FunctionType::SoulCoreSublime, "UIUnlockTips_SoulcoreBreach", "uiSoulCoreBreachNeedLv"},
      {SoulCoreSublimation, FunctionType::SoulCoreAwaken, "UIUnlockTips_SoulcoreSublimation", "uiSoulCoreAwakeNeedLv"},
      {SoulCoreAdvanced, FunctionType::SoulCoreAdvance, "UIUnlockTips_SoulcoreAdvanced", nullptr}};
  // Upgrading has no gate and goes straight to the panel. Advancing is checked for its function
  // only, as its level text is null.
  const auto gate = std::ranges::find(kGates, panel, &Gate::panel);
  if (gate != std::end(kGates)) {
    auto tables = DataManager::Instance();
    if (!ExFunctionOpen::CheckFunctionOpen(gate->function, GetUIText(gate->closed), true)) return;
    auto& role = *Store()->RoleBaseInfo;
    int32 level = 0, topLevel = 0;
    // The star asked about is the one to be reached: a core at 3 is checked for 4. The two levels
    // are filled in by this call and then shown in the refusal.
    if (gate->level &&
        !tables->IsSoulcoreStarOpen(Selected()->sInfo->StarLv + 1, role.level(), role.top_level(), level, topLevel)) {
      // The top level is coloured by the player's own hard mode, or white when no row is found for
      // it.
      auto mode = tables->GetHardmodeExlevelByTopLevel(role.top_level());
      return Refuse(gate->level,
                    {std::to_string(level), (mode ? tables->GetHardModeTextColor(mode->hardmode_id()) : "[ffffff]") +
                                                std::to_string(topLevel) + "[-]"});
    }
  }
  Click();
  OpenPanel(panel);
}

void SoulCoreBagScreen::OnClickFuse() {
  Click();
  auto store = Store();
  // Once the player has switched the warning off, the panel opens directly.
  if (!store->showFuseWarning()) return OpenPanel(SoulCoreFuse);
  auto never = control->fuseWarning->tgDontShow;
  ShowBox(control->fuseWarning, {this, [this] { OpenPanel(SoulCoreFuse); }});
  if (!never) return;
  // The box appears only while the warning is on, so its tick always starts empty.
  never->SetValue(false);
  BindClick(never, [never, store](auto) {
    Click();
    // The tick shows the opposite of the stored flag: the first click turns the warning off and
    // sets the tick, the second undoes both. This is stored at the click, whether or not the
    // player then goes on.
    store->SetShowFuseWarning(!store->showFuseWarning());
    never->SetValue(!store->showFuseWarning());
  });
}

void SoulCoreBagScreen::OnClickMultiResolve() {
  if (Store()->CurrentSoulCoreBagNum() < 1) return Refuse("PushTipNoCanResolveSoulcore");
  Click();
  // Resolving many has no single core to grow, so this bypasses OpenPanel and leaves
  // soulCoreSelect alone.
  mSoulCoreCultivate->ShowCultivatePanel(SoulCoreMultiResolve);
}

void SoulCoreBagScreen::OnClickCard() {
  const auto state = GameAppStateManager::GetCurrentWorldState();
  if (state != GameAppState::MainCity && state != GameAppState::GuildCamp) return Refuse("UIOpenDrawCardInCity");
  Click();
  // Nothing opens here; the press only asks the server for the draw data.
  CClientSendMessage::SendDrawCardInfoReq();
}
