/*
 * Fills an entry with a phrase's translation; a click passes back the untranslated key, of which
 * the lambda holds a copy.
 */
#include "features/rooms/QuickChatItem.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/ui/Label.h"

void QuickChatItem::Init(const std::string& describe, Action<const std::string&> callack) {
  object->SetActive(true);
  lbItemDescribe->SetText(GetUIText(describe));
  BindClick(lbItemDescribe, {this, [=] { callack(describe); }});
}
