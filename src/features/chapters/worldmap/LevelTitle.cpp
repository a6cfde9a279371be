/*
 * Splits the displayed name of a level into its number and the name proper, sets the three labels,
 * and lays out what stands beside them.
 */
#include "features/chapters/worldmap/LevelTitle.h"

#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "lang/Text.h"

// "3-5 The old light" tells all; otherwise the numbers are those of the row.
void LevelTitle::Show(const Data::Instance& row) {
  const std::string text = GetUIText(row.lv_name());
  const size_t blank = text.find(' ');
  const bool hasNumber = blank != std::string::npos && blank > 0;
  const auto numbers = Split(hasNumber ? text.substr(0, blank) : "", '-');
  if (!hasNumber)
    name->SetText(text);
  else if (blank + 1 < text.size())
    name->SetText(text.substr(blank + 1));
  const int32 id = row.id();
  // Without two parts around a hyphen, the last two digits of the id serve: 1035 gives "3-" and
  // "5".
  level->SetText(numbers.size() > 1 ? numbers[1] : std::to_string(id % 10));
  chapter->SetText((numbers.size() > 1 ? numbers[0] : std::to_string(id % 100 / 10)) + "-");
  name->object->SetActive(true);
  if (name->object->ChildCount() > 0)
    name->object->Child(0)->localPosition = {static_cast<float>(name->Width() + 9), -1, 0};
  table->Reposition();
}
