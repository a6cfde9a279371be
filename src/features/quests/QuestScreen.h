#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class QuestScreenControl;
enum class UIMsg : int32;

// Daily quests and those of the chapter, on a page each.
class QuestScreen final : public Screen<QuestScreenControl> {
 public:
  static void OpenQuestScreenByQuestType(Proto::Com::QuestType type);
  static void ForgetPage();                             // the next hero begins with the chapter's
  static void ComeBackToList(Handle<ScrollView> list);  // and to where it is scrolled now
  void OnLoadSuccess() override;
  void OnClose() override;
  void Update() override;

 private:
  void SelectPage(bool isDaily, bool isClick);
  Handle<ScrollView> List() const;  // of the page that shows
  void OnRedPointRefresh(const Message<UIMsg>& message);
  void UpdateRedPoints();
  Routine ShowCampQuests();  // they stand at the end of the daily ones
};
