#include "features/rooms/ranked/InstanceRankMultiPanel.h"

#include "app/AppGlobal.h"
#include "core/common/Language.h"
#include "engine/ui/Label.h"
#include "net/NetDataMgr.h"

void InstanceRankMultiPanel::Init(Handle<SocialMultiPanel> screenControl) {
  MultiPanel::Init(screenControl);
  lbChannelName->SetText(CommonUtil::GetUIText("uiHistoryTitle"));
  AppGlobal::NetData()->SetChatMessageContextByLanguage();
  InitMessageList(AppGlobal::NetData()->multiSystemMessageList);
}
