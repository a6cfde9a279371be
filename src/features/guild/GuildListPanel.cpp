/*
 * Lets the player leaf through pages of guilds, search for one, apply, or fill in the form for a
 * new one. ShowGuilds builds the rows and selects one by way of a Guild_Select message;
 * HandleSelect then copies that guild into guildInfo, which feeds the details and the application.
 * Since even this first selection goes over the bus, Init has to listen before a list arrives. The
 * page in guildList is kept apart from what a search finds, and btnCancelSearch, when it shows,
 * marks that search results are on screen.
 */
#include "features/guild/GuildListPanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "core/common/Widgets.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_guild_icon.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildInfoPanel.h"
#include "features/guild/JoinLevel.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/send/Guild.h"
#include "player/input/CustomInputManager.h"
#include "ui/Refuse.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/widgets/MainButton.h"

using CommonUtil::Typed;
using Bus = MessageDispatcher<UIMsg>;

namespace {

// Has to match the number of guilds the server puts on a page. A full page is taken to have
// another after it: with nine guilds in all, the next page comes back empty and HandleGuildListRes
// returns to the first.
constexpr size_t kPageSize = 9;

std::string MembersOf(const GuildSimpleInfo& guild) {
  return std::to_string(guild.guildMemberCount) + "/" + std::to_string(Store()->GuildNetInfo()->GuildMemberMaxCount());
}

}  // namespace

// ---- A guild in the list

void GuildInfoItem::Fields(FieldList& f) {
  f("spGuildIcon", spGuildIcon)("lbGuildName", lbGuildName)("lbGuildMemberCount", lbGuildMemberCount);
  f("lbGuildActive", lbGuildActive)("goApplyTip", goApplyTip)("btnSelect", btnSelect)("goSelected", goSelected);
}

void GuildInfoItem::Init() { BindClick(btnSelect, On<&GuildInfoItem::OnClickBtnSelect>(this)); }

void GuildInfoItem::RefreshGuildInfo(const GuildSimpleInfo& info) {
  // The row keeps a copy, from which the list later reads the id and the state of the application.
  guildInfo = info;
  GuildInfoPanel::GuildIconLoad(info.guildIcon, spGuildIcon);
  lbGuildName->SetText(Typed(info.guildName));
  lbGuildMemberCount->SetText(MembersOf(info));
  SetTxt(lbGuildActive, info.guildActive);
  Show(goApplyTip, info.isApply);
}

// ShowGuilds calls this without a source, so a selection made by the code is silent. The row
// doesn't mark itself; HandleSelect does, because it must also clear the mark of the row before.
void GuildInfoItem::OnClickBtnSelect(Handle<SceneObject> source) {
  if (source) SoundManager::PlayUISound(UISoundID::ChoseDrop);
  Bus::SendMessage(UIMsg::Guild_Select, 0, this);
}
void GuildInfoItem::SetSelected(bool selected) { Show(goSelected, selected); }

// ---- The list

void GuildListPanel::Fields(FieldList& f) {
  f("goGuildListPanel", goGuildListPanel)("gridItemList", gridItemList)("itemTemplate", itemTemplate);
  f("lbNoGuildTip", lbNoGuildTip)("btnNextPage", btnNextPage)("btnLastPage", btnLastPage)("btnApplyAll", btnApplyAll);
  f("btnCreate", btnCreate)("inputField", inputField)("btnSearch", btnSearch)("btnCancelSearch", btnCancelSearch);
  f("goGuildSimpleInfoPanel", goGuildSimpleInfoPanel)("lbGuildName", lbGuildName);
  f("lbGuildPresident", lbGuildPresident)("lbGuildMemberCount", lbGuildMemberCount);
  f("lbGuildFightForce", lbGuildFightForce)("lbGuildNotice", lbGuildNotice)("spGuildIcon", spGuildIcon);
  f("lbLevelLimit", lbLevelLimit)("lbApplyType", lbApplyType)("lbGuildActive", lbGuildActive)("btnApply", btnApply);
  f("goCreatePanel", goCreatePanel)("btnClose", btnClose)("inputGuildName", inputGuildName);
  f("inputGuildNotice", inputGuildNotice)("btnCreateSubmit", btnCreateSubmit)("btnIconTemp", btnIconTemp);
  f("gridIconList", gridIconList)("inputLevelLimit", inputLevelLimit)("btnAdd", btnAdd)("btnSubtract", btnSubtract);
  f("tgAutoAgree", tgAutoAgree)("tgCheckApply", tgCheckApply)("spConsumeIcon", spConsumeIcon);
  f("lbConsumeCount", lbConsumeCount);
}

// Refresh_Currency leads to ShowPrice, so the price shows anew whether the player has enough while
// the form is open.
void GuildListPanel::Listen(bool on) {
  auto set = [&](UIMsg event, Action<Msg> handler) {
    on ? Bus::AddListener(event, handler) : Bus::RemoveListener(event, handler);
  };
  set(UIMsg::Guild_Apply, On<&GuildListPanel::HandleApply>(this));
  set(UIMsg::Guild_Search, On<&GuildListPanel::HandleSearch>(this));
  set(UIMsg::Guild_Select, On<&GuildListPanel::HandleSelect>(this));
  set(UIMsg::Refresh_Currency, On<&GuildListPanel::ShowPrice>(this));
}

void GuildListPanel::Init() {
  object->SetActive(true);
  BindClick(btnApplyAll, On<&GuildListPanel::OnClickBtnApplyAll>(this));
  BindClick(btnCreate, On<&GuildListPanel::OnClickBtnCreate>(this));
  BindClick(btnSearch, On<&GuildListPanel::OnClickBtnSearch>(this));
  BindClick(btnCancelSearch, On<&GuildListPanel::OnClickBtnCancelSearch>(this));
  BindClick(btnApply, On<&GuildListPanel::OnClickBtnApply>(this));
  BindClick(btnClose, On<&GuildListPanel::OnClickBtnCreateClose>(this));
  BindClick(btnCreateSubmit, On<&GuildListPanel::OnClickBtnCreateSubmit>(this));
  BindClick(btnNextPage, {this, [this] { TurnPage(1); }});
  BindClick(btnLastPage, {this, [this] { TurnPage(-1); }});
  Listen(true);
  lbNoGuildTip->SetText(GetUIText("EcGuildNoGuildOnList"));
  Show(itemTemplate, false);
  // Must be hidden before a list arrives, because HandleGuildListRes takes a visible button as a
  // running search and would build no rows.
  Show(btnCancelSearch, false);
  inputField->SetValue("");
  Show(goCreatePanel, false);
  InitGuildCreatePanel();
  // index isn't set back, so a panel opened again asks for the page where the player left off.
  CClientSendMessage::SendGuildListReq(index);
}

void GuildListPanel::OnClose() {
  for (auto& panel : {object, goCreatePanel, goGuildSimpleInfoPanel}) Show(panel, false);
  InitGuildCreatePanel();
  Listen(false);
}

// An empty page after the first asks for the one before: nothing on page 3 leads to a request for
// page 2. Page 1 is accepted even if empty, which ends the chain and shows the tip.
void GuildListPanel::HandleGuildListRes(const ResGuildList& reply) {
  if (reply.GuildList.empty() && index > 1) return CClientSendMessage::SendGuildListReq(--index);  // none is left there
  guildList.clear();
  for (auto& guild : reply.GuildList) guildList.emplace_back(guild);
  hasPage_ = true;
  if (btnCancelSearch->ActiveSelf()) {  // the page comes back when he has done with what he has found
    // Guilds that the search also found get their new state at once; the rest of the page waits in
    // guildList for OnClickBtnCancelSearch.
    for (auto& guild : guildList) Renew(guild);
    return;
  }
  // Passing the id keeps the same guild selected when its page is loaded again.
  ShowPage(guildInfo.guildId);
  Show(lbNoGuildTip, guildList.empty());
}

void GuildListPanel::ShowPage(int32 chosen) {
  Show(btnNextPage, guildList.size() == kPageSize);
  Show(btnLastPage, index > 1);
  Show(btnApplyAll, true);
  ShowGuilds(guildList, chosen);
}

void GuildListPanel::ShowGuilds(const std::vector<GuildSimpleInfo>& guilds, int32 chosen) {
  // Each row is bound, filled and unmarked before one is selected below.
  guildItemList = CommonUtil::InitGridList(
      guilds, gridItemList, itemTemplate,
      [](const GuildSimpleInfo& guild, Handle<GuildInfoItem> item) {
        item->Init();
        item->RefreshGuildInfo(guild);
        item->SetSelected(false);
      },
      true);
  // With an empty list the details stay hidden, as there is no guild to describe.
  Show(goGuildSimpleInfoPanel, false);
  if (guildItemList.empty()) return;
  // Of the guilds 5, 12 and 8, a chosen 12 selects the second row; an id that isn't among them
  // selects the first, 5.
  auto item = std::ranges::find_if(guildItemList, [&](auto& row) { return row->guildInfo.guildId == chosen; });
  (item == guildItemList.end() ? guildItemList[0] : *item)->OnClickBtnSelect(nullptr);
}

// Brings a single guild up to date without building the list again, so the selection stays. A
// guild that isn't on screen is ignored.
void GuildListPanel::Renew(const GuildSimpleInfo& guild) {
  auto item = std::ranges::find_if(guildItemList, [&](auto& row) { return row->guildInfo.guildId == guild.guildId; });
  if (item == guildItemList.end()) return;
  (*item)->RefreshGuildInfo(guild);
  if (*item == selectGuild) UpdateGuildSimpleInfo(guild);
}

// Going back from page 1 would give 0 and is refused without a click. index moves before the reply
// comes, and HandleGuildListRes takes it back if the page turns out empty.
void GuildListPanel::TurnPage(int32 by) {
  if (index + by < 1) return;
  Click();
  index += by;
  CClientSendMessage::SendGuildListReq(index);
}

void GuildListPanel::HandleSelect(Msg message) {
  // Before the first selection there is no row to unmark.
  if (selectGuild) selectGuild->SetSelected(false);
  selectGuild = message.data.As<GuildInfoItem>();
  selectGuild->SetSelected(true);
  UpdateGuildSimpleInfo(selectGuild->guildInfo);
}

void GuildListPanel::UpdateGuildSimpleInfo(const GuildSimpleInfo& guild) {
  // Kept as a copy: OnClickBtnApply sends it, and its id finds the guild again when the page is
  // renewed.
  guildInfo = guild;
  // The details are filled even under the open form but don't show there; OnClickBtnCreateClose
  // brings them back.
  Show(goGuildSimpleInfoPanel, !goCreatePanel->ActiveSelf());
  lbGuildName->SetText(Typed(guild.guildName));
  lbGuildPresident->SetText(Typed(guild.guildPresident));
  lbGuildMemberCount->SetText(MembersOf(guild));
  SetTxt(lbGuildFightForce, guild.guildFightForce);
  lbGuildNotice->SetText(GuildInfoPanel::NoticeOf(guild.guildNotice));
  lbApplyType->SetText(GetUIText(guild.operation_type != 0 ? "UIGuildScreen_ApplyAuto" : "UIGuildScreen_ApplyCheck"));
  SetTxt(lbLevelLimit, guild.join_level);
  SetTxt(lbGuildActive, guild.guildActive);
  GuildInfoPanel::GuildIconLoad(guild.guildIcon, spGuildIcon);
  Show(btnApply, !guild.isApply);
  // Room and level don't hide the button, they only decide how it is marked. At a limit of 30 and
  // a join level of 20, a guild of 29 gives true for a player of level 20 and false for one of
  // level 19; a guild of 30 gives false for both.
  const bool hasRoom = guild.guildMemberCount < Store()->GuildNetInfo()->GuildMemberMaxCount();
  MarkMain(*btnApply, hasRoom && Store()->RoleBaseInfo->level() >= guild.join_level);
}

// ---- Search

void GuildListPanel::OnClickBtnSearch() {
  if (inputField->Value().empty()) return Refuse("PushTipKeywordSearch");
  Click();
  // guildList and index stay untouched, so the page can come back later without a request.
  CClientSendMessage::SendGuildSearchReq(inputField->Value());
}

void GuildListPanel::HandleSearch(Msg message) {
  auto& found = *message.data.As<std::vector<GuildSimpleInfo>>();
  // Also shown when nothing was found, since it is the way back to the page.
  Show(btnCancelSearch, true);
  // These three act on the page and not on the search results.
  for (auto& ofPage : {btnNextPage, btnLastPage, btnApplyAll}) Show(ofPage, false);
  ShowGuilds(found);
  if (!found.empty()) return;
  Tip("EcGuildguildNotExist");
  ScreenKeys::WriteIn(inputField->object);  // another name
}

void GuildListPanel::OnClickBtnCancelSearch() {
  Click();
  // Hidden before the page is drawn, so the next list reply is shown again and not just used to
  // renew rows.
  Show(btnCancelSearch, false);
  inputField->SetValue("");
  ShowPage();
}

// ---- Applications

void GuildListPanel::OnClickBtnApply() {
  Click();
  CClientSendMessage::SendGuildApplyReq({guildInfo}, 1);
}
void GuildListPanel::OnClickBtnApplyAll() {
  Click();
  // Before the first reply there is no page to apply to. During a search the button is hidden, so
  // guildList is what the player sees.
  if (hasPage_) CClientSendMessage::SendGuildApplyReq(guildList, 0);
}

void GuildListPanel::HandleApply(Msg message) {
  auto& applied = *message.data.As<std::vector<int32>>();
  for (auto& item : guildItemList) {
    // Changed in a copy and handed to Renew, which stores it in the row and, for the selected
    // guild, takes btnApply away.
    GuildSimpleInfo guild = item->guildInfo;
    if (!Has(applied, guild.guildId)) continue;
    guild.isApply = true;
    Renew(guild);
  }
}

// ---- The form for a new guild

void GuildListPanel::OnClickBtnCreate() {
  Click();
  ShowCreatePanel();
}
void GuildListPanel::ShowCreatePanel() {
  Show(goCreatePanel, true);
  Show(goGuildSimpleInfoPanel, false);
  // A name that is already there isn't overwritten.
  if (CustomInputManager::Instance()->IsGamePadInput() && inputGuildName->Value().empty())
    inputGuildName->SetValue(Store()->RoleBaseInfo->name());  // a gamepad can't write one
}

void GuildListPanel::ShowJoinPanel(const ResGuildList& reply) {
  // The form closes first, because the reply selects a guild, and its details would stay hidden
  // while the form is open.
  Show(goCreatePanel, false);
  HandleGuildListRes(reply);
}

// Runs when the panel opens, when the form is closed and when the panel closes, so each step must
// bear being repeated.
void GuildListPanel::InitGuildCreatePanel() {
  const bool isEnglish = GuildInfoPanel::WritesEnglish();
  inputGuildName->characterLimit = isEnglish ? 12 : 7;
  inputGuildNotice->characterLimit = isEnglish ? 120 : 50;
  inputGuildNotice->SetValue(GetUIText("UIGuildScreen_DefaultNotice"));
  ShowPrice();
  // 0 means no icon. ShowIcons then picks the first one, so it stays 0 only if the player's camp
  // has none, and OnClickBtnCreateSubmit refuses that.
  selectIconId = 0;
  JoinLevel::On(inputLevelLimit, btnAdd, btnSubtract)->Show(1);
  tgCheckApply->SetValue(false);
  tgAutoAgree->SetValue(true);
  ShowIcons();
}

void GuildListPanel::ShowPrice() {
  auto data = DataManager::Instance();
  // The value is an item and a count with a comma between them: "2,500" stands for 500 of item 2.
  const auto price = Split(data->GetGlobalValue(GlobalType::GUILD_CREATE_CONSUME, ""), ',');
  const int32 currency = ParseNumber<int32>(price[0]).value_or(0);
  const auto item = data->GetItemInfo(currency);
  if (item) ItemShowCompent::SetItemIcon(spConsumeIcon, IconRes(*item));
  const auto count = price.size() > 1 ? ParseNumber<int32>(price[1]) : std::nullopt;
  if (!count) Console::Error("The price of a guild has no count: GUILD_CREATE_CONSUME");
  lbConsumeCount->SetText(price.size() > 1 ? price[1] : "");
  // With a price of 500, a player who has 499 is short and one who has 500 isn't. An unreadable
  // count is compared as 0.
  ShowLack(lbConsumeCount, Store()->GetRoleBagItemVoQtyByDataId(currency) < count.value_or(0), ToColor(0xf2d58a));
  // Hidden only for a count of exactly 0. A missing count is not equal to 0, so the line stays in
  // view.
  Show(lbConsumeCount->object->Parent(), count != 0);
}

void GuildListPanel::ShowIcons() {
  // The form is set up repeatedly, so the old icons go first. btnIconTemp has to stand outside the
  // grid, as it is copied again below.
  TransformExtension::DestroyAllChild(gridIconList->object);
  Show(btnIconTemp, false);
  auto choose = [this](Handle<SceneObject> icon) {
    // The object's name carries the icon's id, written when the icon is made, so nothing else may
    // rename it.
    selectIconId = ParseNumber<int32>(icon->name).value_or(0);
    for (size_t i = 0; i < gridIconList->object->ChildCount(); i++) {
      auto other = gridIconList->object->Child(i);
      // The chosen icon is opaque and the others faded, which undoes an earlier choice in the same
      // pass.
      SetAlpha(other, other == icon ? 1 : 0.45f);
    }
  };
  Handle<SceneObject> first;
  for (auto row : DataManager::Instance()->GetGuildIconListByCampId(Store()->RoleBaseInfo->camp())) {
    auto icon = AddChild(gridIconList->object, btnIconTemp);
    icon->name = std::to_string(row->id());
    GuildInfoPanel::GuildIconLoad(row->id(), icon->Get<Sprite>());
    // choose is copied into the handler, which outlives this call.
    BindClick(icon, {this, [choose](Handle<SceneObject> clicked) {
                       Click();
                       choose(clicked);
                     }});
    if (!first) first = icon;
  }
  // The first icon is chosen directly and not through its handler, so no click is given.
  if (first) choose(first);
  gridIconList->Reposition();
}

void GuildListPanel::OnClickBtnCreateClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  InitGuildCreatePanel();
  Show(goCreatePanel, false);
  // The details come back only if there is a guild in the list to which they can belong.
  Show(goGuildSimpleInfoPanel, !guildItemList.empty());
}

void GuildListPanel::OnClickBtnCreateSubmit() {
  // The checks run in this order, and the player is told only the first thing that is lacking.
  if (selectIconId == 0) return Refuse("PushTipSelectGroupIcon");
  if (inputGuildName->Value().empty()) return Refuse("PushTipEnterGroupName");
  if (inputGuildNotice->Value().empty()) return Refuse("PushTipEnterGroupNotice");
  Click();
  // InitGuildCreatePanel has put the JoinLevel on this field. A field that shows no level counts
  // as 1, the value the form starts with.
  const int32 level = inputLevelLimit->Get<JoinLevel>()->Shown().value_or(1);
  // The last argument is the type of admission as GuildInfoPanel uses it: 0 if applications are
  // checked, 1 if they are accepted automatically.
  CClientSendMessage::SendGuildCreateReq(inputGuildName->Value(), selectIconId, inputGuildNotice->Value(), level,
                                         tgCheckApply->Value() ? 0 : 1);
}
