#pragma once
#include <vector>

#include "core/MessageDispatcher.h"
#include "engine/scene/SceneObject.h"
#include "features/guild/GuildData.h"

class Grid;
class InputField;
class Label;
class Sprite;
class Toggle;
enum class UIMsg : int32;
struct ResGuildList;

// A guild in the list.
class GuildInfoItem final : public Component {
 public:
  GuildSimpleInfo guildInfo;
  void Init();
  void RefreshGuildInfo(const GuildSimpleInfo& info);
  void OnClickBtnSelect(Handle<SceneObject> source);  // absent: chosen by the list itself
  void SetSelected(bool selected);

  Handle<Sprite> spGuildIcon;
  Handle<Label> lbGuildName, lbGuildMemberCount, lbGuildActive;
  Handle<SceneObject> goApplyTip, btnSelect, goSelected;
  void Fields(FieldList& f) override;
};

// For a role without a guild: all guilds by pages, search, the chosen one, and the form for a new one.
class GuildListPanel final : public Component {
 public:
  void Init();
  void OnClose();
  void HandleGuildListRes(const ResGuildList& reply);
  void ShowCreatePanel();
  void ShowJoinPanel(const ResGuildList& reply);

  // The list
  Handle<SceneObject> goGuildListPanel, btnNextPage, btnLastPage, btnApplyAll, btnCreate, btnSearch, btnCancelSearch;
  Handle<Grid> gridItemList;
  Handle<GuildInfoItem> itemTemplate;
  Handle<Label> lbNoGuildTip;
  Handle<InputField> inputField;  // of the search
  // The chosen guild
  Handle<SceneObject> goGuildSimpleInfoPanel, btnApply;
  Handle<Label> lbGuildName, lbGuildPresident, lbGuildMemberCount, lbGuildFightForce, lbGuildNotice, lbLevelLimit,
      lbApplyType, lbGuildActive;
  Handle<Sprite> spGuildIcon;
  // The form
  Handle<SceneObject> goCreatePanel, btnClose, btnCreateSubmit, btnIconTemp, btnAdd, btnSubtract;
  Handle<InputField> inputGuildName, inputGuildNotice, inputLevelLimit;
  Handle<Grid> gridIconList;
  Handle<Toggle> tgAutoAgree, tgCheckApply;
  Handle<Sprite> spConsumeIcon;
  Handle<Label> lbConsumeCount;
  void Fields(FieldList& f) override;

 private:
  using Msg = const Message<UIMsg>&;
  void Listen(bool on);
  void ShowGuilds(const std::vector<GuildSimpleInfo>& guilds, int32 chosen = 0);  // the first, if that isn't there
  void ShowPage(int32 chosen = 0);                                                // and the buttons that turn it
  void UpdateGuildSimpleInfo(const GuildSimpleInfo& guild);
  void Renew(const GuildSimpleInfo& guild);  // where it is shown
  void TurnPage(int32 by);
  void HandleApply(Msg message);
  void HandleSearch(Msg message);
  void HandleSelect(Msg message);
  void OnClickBtnSearch();
  void OnClickBtnCancelSearch();
  void OnClickBtnApply();
  void OnClickBtnApplyAll();

  void InitGuildCreatePanel();
  void ShowPrice();
  void ShowIcons();
  void OnClickBtnCreate();
  void OnClickBtnCreateClose();
  void OnClickBtnCreateSubmit();

  GuildSimpleInfo guildInfo;  // the chosen one, as it is shown
  Handle<GuildInfoItem> selectGuild;
  int32 selectIconId = 0;
  int32 index = 1;  // of the page
  std::vector<Handle<GuildInfoItem>> guildItemList;
  std::vector<GuildSimpleInfo> guildList;  // of the page
  bool hasPage_ = false;
};
