/*
 * Fills the texts for a door of the trial and passes a click on it to the combat panel. OpenUI
 * looks up the door's row, splits its description at the semicolons and puts the numbers in, with
 * ValueOf choosing the one that suits the kind of reward. Difficulty enters through the drop ratio
 * of the score table.
 */
#include "features/trial/fight/TTOBDoorBtnControl.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_warrior_trial_random.pb.h"
#include "data/data_warrior_trial_score.pb.h"
#include "engine/ui/Widgets.h"
#include "features/trial/TheTrialOfBraveDoor.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

// The number for the text of a door: how much its kind of reward is.
static int32 ValueOf(const Data::WarriorTrialRandom& door, int32 dropRatio) {
  using enum TTOBDoorType;
  switch (static_cast<TTOBDoorType>(door.type())) {
    case Rebate: return door.sale();
    case Coin: return door.item_drop() * (dropRatio / 100) / 2;
    case Buff: return 1;
    case AddCount: return door.shop_goods_add();
    case Interest: return door.interest();
    case Score: return door.score();
    default: return 0;
  }
}

void TTOBDoorBtnControl::OpenUI(TTOBDoorInfo door) {
  object->SetActive(true);
  auto tables = DataManager::Instance();
  auto store = Store();
  auto row = tables->GetTTOBLevelConf(door.typeDoor);
  const auto parts = Split(GetUIText(row->desc()), ';');
  // The object is active by now, so after this error it stays in sight with its former texts.
  if (parts.size() < 3) return Console::Error("A door's text needs three parts: " + row->desc());
  const int32 ratio = tables->GetWarriorTrialScore(store->TTOBDiff, store->DifficultyMode())->drop_ratio();
  tipName->SetText(parts[0]);
  con1->SetText(Replace(parts[1], "{0}", ""));
  // Reckoned in floats to keep the fraction: a drop of 5 at a ratio of 150 makes 7.5.
  Num->SetText("x" + ToText(static_cast<float>(row->item_drop()) * static_cast<float>(ratio) / 100));
  // At the last level or beyond, the first text and its number are hidden.
  const bool isStoreAhead = store->TheTrialOfBraveOrderID() < tables->GetTTOBLastOrder(store->TTOBDiff);
  for (auto& label : {con1, Num}) Show(label, isStoreAhead);
  con2->SetText(Replace(parts[2], "{0}", std::to_string(ValueOf(*row, ratio))));
  const bool waits = TheTrialOfBraveDoor::IsForHost();
  if (auto go = object->Find("go"))
    SetTxt(go->Get<Label>(), GetUIText(waits ? "PushTipTTOBWaitingLeaderSelect" : "uiTTOBDoorEnter"));
}

void TTOBDoorBtnControl::OnEnable() {
  BindClick(object, [](Handle<SceneObject> clicked) {
    // Without an open panel the click is dropped.
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->onClicked(clicked);
  });
}

void TTOBDoorBtnControl::Fields(FieldList& f) {
  f("tipName", tipName, Optional)("con1", con1, Optional)("con2", con2, Optional)("Num", Num, Optional);
}
