/*
 * Lists the help topics as toggles and shows text and picture of the chosen one. Awake builds a
 * toggle per table row, and ChangeTip finds the row again by the toggle's name.
 */
#include "features/guide/HelpTipsControl.h"

#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_help_tips.pb.h"
#include "engine/ui/Widgets.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void HelpTipsControl::Awake() {
  for (auto& row : DataManager::Instance()->AllTipsList()) {
    auto button = AddChild(grid, buttonModel);
    // The name is the key into tipList, so it must not change afterwards.
    button->name = std::to_string(row->id());
    auto label = button->Find("Label")->Get<Label>();
    label->SetText(row->item_name());
    tipList[button->name] = row;
    button->Get<Toggle>()->onChange.Add(Action<>(this, [this, label] { ChangeTip(label); }));
  }
  if (auto cells = grid->Get<Grid>()) cells->Reposition();
}

void HelpTipsControl::ChangeTip(Handle<Label> label) {
  // Toggle::current is the toggle whose change is being reported, so this works only from
  // onChange. One being switched off is just restyled and leaves the shown topic alone.
  auto toggle = Toggle::current;
  const float shade = 191 / 255.0f;
  label->color = toggle->Value() ? Color(37 / 255.0f, 18 / 255.0f, 9 / 255.0f) : Color(shade, shade, shade);
  label->fontStyle = toggle->Value() ? FontStyle::Bold : FontStyle::Normal;
  if (!toggle->Value()) return;
  auto row = *tipList.Find(toggle->object->name);
  item_info->SetText(GetUIText(row->item_info()));
  CommonUtil::PictureSwitch(item_picture, row->item_picture());
}

void HelpTipsControl::Fields(FieldList& f) {
  f("item_picture", item_picture)("item_info", item_info)("grid", grid)("buttonModel", buttonModel);
}
