#pragma once
#include <string>
#include <vector>

#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "lang/Pointers.h"

class ConverseItem;
class CustomerServerHTMLContent;
class Grid;
class InputField;
class Label;
class LeftMenuGeneral;
class Panel;
class ScrollView;
class TableLayout;
class Texture2D;
class TextureWidget;
struct FAQInfomation;
struct FeedbackChatMessage;

// The people who run the game: questions to them with their answers, and what is asked often.
class CustomerServerPanel final : public Component {
 public:
  Handle<LeftMenuGeneral> leftMenu;
  Handle<SceneObject> btnClose;
  Handle<Panel> selfPanel;
  std::vector<Handle<Panel>> allPanels;  // inside of it; drawn above it

  Handle<SceneObject> FAQContentPage, questionPage, answerPage, btnQuestionBack, FAQButtonPrefab, selectEffect;
  Handle<Grid> FAQGrid;
  Handle<ScrollView> answerScrollView;
  Handle<Label> answerTitle;
  Handle<CustomerServerHTMLContent> answerContent;

  Handle<SceneObject> FeedbackContentPage, btnFeedbackSubmit;
  Handle<InputField> feedbackInputfield;
  Handle<ScrollView> chatScrollView;
  Handle<TableLayout> chatTable;
  Handle<ConverseItem> selfPrefab, otherPrefab;  // a question and an answer; each is the first of its kind, too
  Handle<Label> SupportTip, lbTitle, lbTitleShadow, lbBtnSubmit;

  void SelectPage(int32 id);  // 0 questions and answers, 1 what is asked often
  void InitLanguage();
  static std::string TitleWithEllipsis(const std::string& title, int32 limit);  // in wide characters

  void Awake() override;
  void OnEnable() override;
  void Start() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void OnSelectPage(int32 id);
  void DisplayFeedback(bool display);
  void DisplayFAQ(bool display);
  Routine WaitForFAQ();
  void UpdateFAQButtons(const std::vector<Shared<FAQInfomation>>& list);
  void onClickFAQButton(int32 index);
  void onClickQuestionBack();
  void onClickFeedbackSubmit();
  void HandleUpdateFeedbackChat();
  void HandleSendFeedbackSuccess();
  void UpdateFeedbackChat(const std::vector<Shared<FeedbackChatMessage>>& chats, bool toBottom);
  void AddSelfChat(const FeedbackChatMessage& entry);
  void AddOtherChat(const FeedbackChatMessage& entry);
  void OnChatMove();
  Routine LoadHistoryChat();

  Map<int32, int32> answers;  // shown so far, by question
  int64 lastShowTime = 0;     // ticks
  bool isLoadHistory = false, historyLoaded = false, isWaitingForHistory = false;
  std::vector<Handle<SceneObject>> faqButtons;
};

// A simple HTML text as labels and pictures, one below the other.
class CustomerServerHTMLContent final : public Component {
 public:
  Handle<TableLayout> table;
  Handle<TextureWidget> texturePrefab;  // the first picture, too
  Handle<Label> labelPrefab;            // the same
  int32 textureWidthMax = 540;

  void UpdateContent(const std::string& content, int32 id);  // pictures are kept by id; below 0 they are not
  void Fields(FieldList& f) override;

 private:
  void Take(const std::string& tag);
  void AddLabel();
  void AddPicture(const std::string& address);
  Routine Download(std::string address, Handle<TextureWidget> widget, int32 id, size_t place);

  std::string paragraph;
  std::vector<Handle<Label>> labels;
  std::vector<Handle<TextureWidget>> textures;
  size_t labelCount = 0, textureCount = 0;  // of the present text
  int32 checkID = -1;
  Map<int32, std::vector<Handle<Texture2D>>> textureCache;
};
