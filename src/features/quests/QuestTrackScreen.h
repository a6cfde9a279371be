#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Maths.h"
#include "ui/Holds.h"
#include "ui/UIControlBase.h"

class Grid;
class GuideTipsItem;
class Label;
class NewQuestInfo;
class ScrollView;
class UIAdapitionGrid;
class Widget;
enum class MsgConst : int32;
enum class UIMsg : int32;
template <class T>
struct Message;

// Beside the city: what is to be done next of the chapter, of the day and of the season, reminders, and short cuts.
class QuestTrackScreen final : public UIControlBase {
 public:
  using Type = Proto::Com::QuestType;
  void RefreshShowQuest(Type type);
  void RepositionQuestGrid();  // a moment later, once for all
  Shared<NewQuestInfo> CurChapterQuest();
  Shared<NewQuestInfo> CurDailyQuest();
  Shared<NewQuestInfo> CurPassportQuest();

  static void Claim(const NewQuestInfo& quest);  // of a chapter or a day
  static void NoteClaim();                       // of any other quest whose row makes way for the next one
  static bool HasJustClaimed();  // the next quest stands there by then: a double click's second one leads nowhere

  // ---- Ways to where quests are done: rows of their table (QuestNavigation.cpp)
  static bool CheckFunctionOpen(int32 guideId);  // or the player learns why it isn't
  static bool CheckFunctionOpen(const Data::QuestGuide& row, std::string& lockTip);
  static bool NewQuestGuide(int32 guideId);                // false when nothing could be done
  static void NavWorldTree(Action<bool> ended = nullptr);  // to the tree of the city
  static void GoToLevels(int32 level = 0);                 // and opens them there; out of the guild's hall first
  static void moveToRefreshPoint(int32 refreshPoint);

  // ---- Its widgets
  struct Row {
    Handle<SceneObject> root, button, title, go, claim;
    Handle<Label> name, progress, head, final;
    Handle<Grid> description;
  };
  Row chapter, daily, passport;
  Handle<ScrollView> scrollQuest;
  Handle<UIAdapitionGrid> gridQuestList;
  Handle<SceneObject> questExpend, questContract, btnExpend, btnContract;
  Handle<SceneObject> btnPassport, btnActivityCalendar, btnRewardTips;
  Handle<SceneObject> btnChapterSymbol, btnDailySymbol, btnPassportSymbol;
  Handle<Grid> btnConGrid;
  Handle<SceneObject> btnConPassport, btnConActivityCalendar, btnConRewardTips, btnConChapterQuest, btnConDailyQuest;
  Handle<SceneObject> questGuideTipsPanel, btnCloseGuideTips;
  Handle<Widget> guideTipsArea;
  Handle<UIAdapitionGrid> tipsGrid;
  Handle<GuideTipsItem> guideTipsItem;  // to copy from
  Handle<SceneObject> expedGuideTipsRedPoint;

  void Start() override;
  void Update() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void BindClicks();
  void AddListeners();
  void ShowRow(const Row& row, Shared<NewQuestInfo> quest, bool showProgress);
  static void ShowDescription(const Row& row, const std::string& text, bool canClaim);
  void Forget(Type type);  // and asks for it anew
  void OnQuestInfoChange(const Message<UIMsg>& message);
  void OnQuestReward(const Message<UIMsg>& message);
  void OnChapterUnlock(const Message<UIMsg>& message);
  void OnPassportReward(const Message<UIMsg>& message);
  void OnPassportProgress(const Message<UIMsg>& message);
  void OnLanguageSwitch();
  void RenewGuideTips();

  void OnClickQuest(Shared<NewQuestInfo> quest);
  void OnClickPassportQuest();
  void OnClickPassportTitle();
  void InitShortcuts();
  void Expand(bool expand);
  void ShowGuideTips();
  void OpenGuideTips(Vector3 place);
  void LayOutTips();
  void OnDrag(bool begins);
  Held<HoldJoystick> joystick_;
  void ShowFinger(bool show);

  Shared<NewQuestInfo> curChapterQuest_, curDailyQuest_, curPassportQuest_;  // absent: to be asked for
  std::vector<Handle<GuideTipsItem>> guideTipsItems_;
  Handle<RoutineRun> questReposition_;
  Handle<SceneObject> finger_;
  bool isFingerAsked_ = false, showFinger_ = false;
  int32 fingerRenderQueueBase_ = 0;
  float fingerTimer_ = 0;  // s
};
