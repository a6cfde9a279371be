/*
 * Writes an advised power into a label, and makes it bold, outlined and warning-coloured when the
 * player's fight level is lower.
 */
#include "features/chapters/AdvisedPower.h"

#include "data/QualityColors.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "net/NetDataMgr.h"

void ShowAdvisedPower(Handle<Label> label, const std::string& caption, int32 advised) {
  const bool isTooHigh = Store()->FightLevel() < advised;
  label->fontStyle = isTooHigh ? FontStyle::Bold : FontStyle::Normal;  // its edge would fill thin letters
  // With 900 against an advised 1000 the text is "⚠ ", caption, "1000"; equal power gets no sign.
  label->SetText(advised < 1 ? "" : (isTooHigh ? "⚠ " : "") + caption + std::to_string(advised));
  label->color = isTooHigh ? LevelSelectPanel::WarningColor : LevelSelectPanel::NormalColor;
  label->effect = isTooHigh ? LabelEffect::Outline : LabelEffect::None;
  label->effectColor = kPaleEdge;
}
