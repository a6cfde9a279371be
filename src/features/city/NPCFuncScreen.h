#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Holds.h"
#include "ui/Screen.h"

class NPCFuncControl;
class UnitNpcInfo;

// An NPC of the city talks to the hero, line by line.
class NPCFuncScreen final : public Screen<NPCFuncControl> {
 public:
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;
  void ShowNpcTalkUI(bool bShow);  // its name and words; hidden while a story plays

 private:
  void StandBelow();
  void UpdateTalkData(const std::vector<Ptr<Data::Talk>>& talk);
  void OnClickTalkNext();
  void OnClickBtnClose();

  Handle<UnitNpcInfo> npcInfo;
  std::vector<Ptr<Data::Talk>> lstTalk;
  size_t stringIndex = 0;  // of the next line
  Held<HideCity> city_;
};
