/*
 * Lists the store's system messages under a history title, after the store has set their texts for
 * the language.
 */
#include "features/rooms/ranked/InstanceRankMultiPanel.h"

#include "data/Language.h"
#include "engine/ui/Label.h"
#include "net/NetDataMgr.h"

void InstanceRankMultiPanel::Init(Handle<SocialMultiPanel> screenControl) {
  MultiPanel::Init(screenControl);
  lbChannelName->SetText(GetUIText("uiHistoryTitle"));
  Store()->SetChatMessageContextByLanguage();
  InitMessageList(Store()->multiSystemMessageList);
}
