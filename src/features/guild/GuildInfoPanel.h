#pragma once
#include <vector>

#include "core/MessageDispatcher.h"
#include "engine/scene/SceneObject.h"

class GuildData;
class Grid;
class InputField;
class JoinLevel;
class Label;
class Panel;
class PlayerInfoItem;
class Sprite;
class TableLayout;
class Toggle;
enum class UIMsg : int32;
struct NewGuildDynamicInfo;
struct NewGuildMemberInfo;
struct ResGuildInfo;

// A piece of news: its time, and below it what happened.
class GuildDynamicItem final : public Component {
 public:
  Shared<NewGuildDynamicInfo> dynamicInfo;
  void Init(Shared<NewGuildDynamicInfo> info);
  void Init(const std::string& date, const std::string& content);  // both lines into one label
  static std::string GetDynamicDes(const NewGuildDynamicInfo& info);

  Handle<Label> lbDateTime, lbDes;
  void Fields(FieldList& f) override;
};

// A guild: its members, and for the own one news, applicants and conditions of joining. Only the president may change
// anything.
class GuildInfoPanel final : public Component {
 public:
  void Init();                                         // the own guild
  void InitOtherGuildInfo(const ResGuildInfo& guild);  // another one, to look at
  void OnClose();
  void InitGuildDynamicList(const std::vector<Shared<NewGuildDynamicInfo>>& news);
  void InitGuildApplyList(const std::vector<Shared<NewGuildMemberInfo>>& applicants);

  static void GuildIconLoad(int32 iconId, Handle<Sprite> sprite);  // an unknown one changes nothing
  static std::string NoticeOf(const std::string& notice);          // for a label; the game's own in each language
  static bool WritesEnglish();                                     // names and notices may then be longer

  Handle<Label> lbGuildId, lbGuildName, lbGuildPresident, lbGuildMemberCount, lbGuildFightForce, lbGuildNotice,
      lbLevelLimit, lbApplyType, lbGuildActive;
  Handle<Sprite> spGuildIcon;
  Handle<InputField> inputGuildNotice;
  Handle<SceneObject> btnNoticeEdit, btnGuildCancel, btnHall;
  Handle<SceneObject> btnMemberList, btnDynamicList, btnApplyList, applyDot;
  Handle<SceneObject> goMemberListPanel, goDynamicListPanel, goApplyListPanel, lbAlone;
  Handle<Grid> gridMemberList, gridDynamicList, gridApplyList;
  Handle<PlayerInfoItem> itemTemplate, templateApply;  // a member, an applicant
  Handle<Panel> panelMemberList;
  Handle<SceneObject> goBtnPanel, btnCheck, btnDismiss, btnCancelSelect, btnPos;  // what can be done with a member
  Handle<TableLayout> tableDynamic;
  Handle<GuildDynamicItem> templateDynamic;
  Handle<SceneObject> goApplyOption, btnAdd, btnSubtract;
  Handle<InputField> inputLevelLimit;
  Handle<Toggle> tgAutoAgree, tgCheckApply;
  void Fields(FieldList& f) override;

 private:
  using Msg = const Message<UIMsg>&;
  void Listen(bool on);
  void Bind();
  void ShowTab(Handle<SceneObject> tab);
  void HandleGuildInfo();
  void Fill(GuildData& guild);
  void UpdateGuildBaseInfo(GuildData& guild);
  void UpdateMemberCount(const GuildData& guild);
  void UpdateMemberItemList(const GuildData& guild);
  void ShowNotice(const std::string& notice);
  void ShowJoinOption(const GuildData& guild);
  void CommitJoinOption();
  void ShowConditions(const GuildData& guild);

  void HandleNoticeChange();
  void HandleMemberAdd(Msg message);
  void HandleMemberReduce(Msg message);
  void HandleMemberSelect(Msg message);
  void PlaceActions();
  void HandleMemberInfoChange(Msg message);
  void HandleApplyAdd(Msg message);
  void HandleApplyReduce(Msg message);
  void HandleApplyOption();
  void MarkApplicants();

  void OnClickBtnNoticeEdit();
  void OnClickBtnGuildCancel();
  void OnClickBtnHall();
  void OnClickBtnCheck();
  void OnClickBtnDismiss();
  void OnClickBtnCancelSelect();

  bool isFilled_ = false;  // the members of the own guild are listed already
  int32 originalApplyType = 0, originalApplyLevel = 0;
  Handle<JoinLevel> joinLevel_;
  Handle<SceneObject> selectPanel;  // the tab that shows
  Handle<PlayerInfoItem> selectMember;
  Shared<GuildData> otherGuildData;  // absent: the own one shows
  std::vector<Handle<PlayerInfoItem>> memberItemList, applyItemList;
  std::vector<Handle<GuildDynamicItem>> dynamicItemList;
};
