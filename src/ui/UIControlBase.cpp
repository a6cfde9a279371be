/*
 * Registers the help button, its text key and the two fit widgets, all as Optional, so a screen
 * may do without them.
 */
#include "ui/UIControlBase.h"

#include "engine/ui/Widgets.h"

void UIControlBase::Fields(FieldList& f) {
  f("btnSystemHelper", btnSystemHelper, Optional)("systemHelperStrId", systemHelperStrId, Optional);
  f("fitScreenWidget", fitScreenWidget, Optional)("fitFullScreenWidget", fitFullScreenWidget, Optional);
}
