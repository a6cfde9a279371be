#pragma once
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "features/friends/chat/MessageList.h"

// Of several channels with a button each one is open; their host knows which. Clicked: by the player, with a sound.
template <class Host, class Panel>
void OpenChannel(Host& host, Panel& panel, bool isClicked) {
  if (host.currentPanel.Get() == &panel) return;
  if (isClicked) SoundManager::PlayUISound(UISoundID::SidebarNormalClick);
  if (host.currentPanel) host.currentPanel->SetSelect(false);
  host.currentPanel = &panel;
  host.Mark()->MoveTo(panel.btnChannel);
  panel.SetSelect(true);
}
