/*
 * Lets the player raise the star of several soul cores in one go. Opening the panel through init
 * asks the store for a plan and builds a row for each entry in it. Rows and panel share the same
 * row records: a click on a row flips isChoosed in its record, and the confirm button later reads
 * those flags to build a single request. Start fills the fixed texts, while init has to run at
 * each opening.
 */
#include "features/soulcores/growth/SoulCoreBreachShortcut.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreMaterialItem.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCoreGrowth.h"
#include "net/send/SoulCores.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

// ---- A row

void SoulCoreBreachShortcutRow::Fields(FieldList& f) {
  f("scItemOrigin", scItemOrigin)("scItemMaterials", scItemMaterials, 3)("scItemResult", scItemResult);
  f("IconChoose", IconChoose)("btnbg", btnbg);
}

// The materials array has three places, so scItemMaterials must hold no more than three controls,
// as bound in Fields. A place without a material is hidden and skipped before its core is touched.
// Each material item gets its control and the origin core before the update call that draws it.
void SoulCoreBreachShortcutRow::init(Shared<BreachShortcutRowData> row, Handle<Panel> panel) {
  mRowData = row;
  scItemOrigin->bagPanel = scItemResult->bagPanel = panel;
  ShowItem(scItemOrigin, row->mOrigin);
  const Shared<SoulCoreItemVo> materials[] = {row->mMaterial1, row->mMaterial2, row->mMaterial3};
  for (size_t i = 0; i < scItemMaterials.size(); i++) {
    auto& control = scItemMaterials[i];
    Show(control, static_cast<bool>(materials[i]));
    if (!materials[i]) continue;
    control->bagPanel = panel;
    auto item = control->object->GetOrAdd<SoulCoreBreachChooseItem>();
    item->mControl = control;
    item->mSelect = row->mOrigin;
    item->UpdateSoulCoreItem(materials[i]);
  }
  ShowItem(scItemResult, row->mResult);
  Show(IconChoose, row->isChoosed);
  BindClick(btnbg, On<&SoulCoreBreachShortcutRow::OnClickChoose>(this));
}

// GetOrAdd keeps one item component on the control, so showing another core there reuses it.
void SoulCoreBreachShortcutRow::ShowItem(Handle<SoulCoreItemControl> control, Shared<SoulCoreItemVo> core) {
  auto item = control->object->GetOrAdd<SoulCoreBagItem>();
  item->mControl = control;
  item->UpdateSoulCoreItem(core);
}

// The flag lives in the shared record and not in the row, which is how OnClickConfirm sees the
// choice without asking the widgets.
void SoulCoreBreachShortcutRow::OnClickChoose() {
  mRowData->isChoosed = !mRowData->isChoosed;
  Show(IconChoose, mRowData->isChoosed);
}

// ---- The panel

void SoulCoreBreachShortcut::Fields(FieldList& f) {
  f("btnConfirm", btnConfirm)("lbConfirm", lbConfirm, Optional)("scBreachShortcutRow", scBreachShortcutRow);
  f("ugBreachShortcutGrid", ugBreachShortcutGrid)("scPanel", scPanel)("lbDes", lbDes)("lbEmpty", lbEmpty);
}

void SoulCoreBreachShortcut::Start() {
  BindClick(btnConfirm, On<&SoulCoreBreachShortcut::OnClickConfirm>(this));
  SetTxt(lbEmpty, GetUIText("uiSoulCoreBreachEmpty"));
  SetTxt(lbConfirm, GetUIText("soulcore_BreachSure"));
}

void SoulCoreBreachShortcut::init() {
  TittleBar::ShowTittle(true, {this, [this] { Close(); }}, GetUIText("uiSoulCoreBreachTitle"));
  object->SetActive(true);
  RefreshGrid();
  auto store = Store();
  SetTxt(lbDes, GetUIText("uiSoulCoreBreachDes", {std::to_string(store->starLow), std::to_string(store->starUp)}));
}

void SoulCoreBreachShortcut::Close() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  object->SetActive(false);
}

// Takes a fresh plan and throws the old rows away first, so the ticks shown are those of the new
// records. With an empty plan the confirm button gives way to the empty label. The scroll position
// is reset last, once the grid has been laid out.
void SoulCoreBreachShortcut::RefreshGrid() {
  bsRowData = Store()->BreachShortcutExecution();
  TransformExtension::DestroyAllChild(ugBreachShortcutGrid->object);
  for (auto& row : bsRowData) AddChild(ugBreachShortcutGrid->object, scBreachShortcutRow)->init(row, scPanel);
  Show(scBreachShortcutRow, false);
  ugBreachShortcutGrid->Reposition();
  Show(btnConfirm, !bsRowData.empty());
  Show(lbEmpty, bsRowData.empty());
  if (auto view = scPanel->Get<ScrollView>()) view->ResetPosition();
}

void SoulCoreBreachShortcut::OnClickConfirm() {
  SoundManager::PlayUISound(UISoundID::SoulAwakeUp);
  std::vector<SoulcoreUpgradeReq> breaches;
  // Unticked rows are left out and empty material places are dropped: origin 5 with materials 8, 9
  // and none becomes {5, {8, 9}}.
  for (auto& row : bsRowData) {
    if (!row->isChoosed) continue;
    SoulcoreUpgradeReq breach{row->mOrigin->sInfo->Id, {}};
    for (auto& material : {row->mMaterial1, row->mMaterial2, row->mMaterial3})
      if (material) breach.materials.push_back(material->sInfo->Id);
    breaches.push_back(breach);
  }
  if (breaches.empty())
    Tip("没有选择可突破的魂核");
  else
    CClientSendMessage::SendSoulcoreUpgradeListReq(breaches);
  // Closing goes through the title bar, where init registered Close, and it happens whether a
  // request was sent or just the tip was shown.
  TittleBar::InvokebtnClose();
}
