/*
 * Runs the guild screen, which shows another guild's page, the role's own guild or the list of
 * guilds, and the guide screen that leads roles into it. What the next guild screen shall show
 * waits in the static otherGuild, which OnLoadSuccess takes out. Signs stored with the role keep
 * the first gift and the first explanation from coming again. Both buttons of the guide go through
 * InGuildScreen, which sees to a camp and an open guild screen before it acts on that screen.
 */
#include "features/guild/GuildScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_role.pb.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "core/keys/SignValueConst.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "features/challenges/camps/CampScreen.h"
#include "features/challenges/camps/CampTipsScreen.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildScreenControl.h"
#include "features/items/GetItemScreen.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/send/Guild.h"
#include "net/send/Items.h"
#include "net/send/Roles.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"

namespace {

void Note(const char* sign) { CClientSendMessage::SaveRoleSignStrValue(sign, "true"); }
bool IsNoted(const char* sign) { return !Store()->GetSignStrValueWithOutClear(sign).empty(); }
// The gift is due between two signs: joining has been noted, receiving has not. NoteFirstJoin sets
// the first sign, GiveFirstJoinReward sets both.
bool HasGiftToCome() {
  return Store()->GuildNetInfo()->BeInGuild() && IsNoted(SignValueConst::FirstJoinGuild) &&
         !IsNoted(SignValueConst::GetJoinGuildReward);
}

}  // namespace

// The guild has to be put down before the screen opens, since OnLoadSuccess decides by it which
// page to show.
void GuildScreen::OpenOtherGuildInfo(Shared<ResGuildInfo> guild) {
  otherGuild = guild;
  GameUIRoots::Open<GuildScreen>();
}

// Doesn't ask whether the gift has been given already: that is up to the caller, as Init does with
// HasGiftToCome.
void GuildScreen::GiveFirstJoinReward(Action<> then) {
  // Before the items: the server answers those with the whole role, signs included.
  Note(SignValueConst::FirstJoinGuild);
  Note(SignValueConst::GetJoinGuildReward);
  const int32 group = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::GuildGraceRewards, ""));
  Map<int32, int32> rewards;
  for (auto& item : SceneDropingManager::DropItemByGroup(group)) {
    // An item drawn twice is shown as one sum, while the server is told of both draws.
    rewards[item.Id()] += item.Count;
    CClientSendMessage::SendItemGetItem(item.Id(), item.Count);
  }
  GetItemScreen::Fill([=](GetItemScreen& screen) {
    screen.AddItem(rewards);
    screen.StartAction();
    screen.InitTitle("UIGuildScreen_FirstJoinReward");
    screen.SetOnCloseCallback(then);
  });
}

void GuildScreen::NoteFirstJoin() { Note(SignValueConst::FirstJoinGuild); }

// Whoever had to choose a camp first reads which one he has joined; who was taken in while away sees his gift.
static Routine Explain() {
  // A gift still to come has no screen yet. Without this wait the next one would find nothing open
  // and let the explanation start before the gift.
  if (HasGiftToCome()) AWAIT(Until([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }));
  AWAIT(Until([] { return !GameUIRoots::Get<CampTipsScreen>() && !GameUIRoots::Get<GetItemScreen>(); }));
  Note(SignValueConst::FirstOpenGuildScreen);
  GameUIRoots::ShowHelperDialog("10");
}

void GuildScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  TittleBar::ShowTittle(true, On<&GuildScreen::OnClickBtnClose>(this), GetUIText("UIGuildScreen_Title"));
  control->guildInfoPanel->object->SetActive(false);
  control->guildListPanel->object->SetActive(false);
  auto store = Store();
  // A role without a camp can't stay here: this screen closes and a new one opens after the
  // choice. The guild put down is dropped, so that the new screen shows the role's own side.
  if (store->RoleBaseInfo->camp() == 0) {
    otherGuild = nullptr;
    TittleBar::InvokebtnClose();
    return CampScreen::ChooseFor([] { GameUIRoots::Open<GuildScreen>(); });
  }
  // Has to start before Init, which gives the gift and notes it: after that HasGiftToCome is
  // false, and Explain wouldn't wait for the gift's screen.
  if (!IsNoted(SignValueConst::FirstOpenGuildScreen)) StartRoutine(Explain());
  // Taking the guild out empties otherGuild, so the next screen that opens without one shows the
  // role's own guild.
  if ((other_ = std::exchange(otherGuild, nullptr))) {
    control->guildInfoPanel->InitOtherGuildInfo(*other_);
    GameUIRoots::AddPanelsDepth(mPanelRoot, 150);  // above the ranking's layer, below the shop's
  } else {
    Init();
    RedPointManager::Instance()->SetDailyRefreshRedPoint(FunctionType::GuildSystem);
  }
  // Founding a guild runs Init again, which swaps the list for the guild's page; leaving one
  // brings the list back.
  Listen(UIMsg::Guild_Create, On<&GuildScreen::Init>(this));
  Listen(UIMsg::Guild_Exit, On<&GuildScreen::ShowGuilds>(this));
  FillBackground();
}

// Runs on opening and again after a guild is founded, so it closes the list even if that was never
// shown.
void GuildScreen::Init() {
  if (!Store()->GuildNetInfo()->BeInGuild()) return ShowGuilds();
  control->guildListPanel->OnClose();
  control->guildInfoPanel->Init();
  if (HasGiftToCome()) GiveFirstJoinReward();
}

void GuildScreen::ShowGuilds() {
  control->guildInfoPanel->OnClose();
  control->guildListPanel->Init();
}

// The form would cover which camp he has just joined for it, and "How it works" would come while he writes.
Routine GuildScreen::OpenForm() {
  AWAIT(Until([] { return !GameUIRoots::Get<CampTipsScreen>(); }));
  // Asked after the wait, because the role may have got into a guild meanwhile.
  if (!Store()->GuildNetInfo()->BeInGuild()) control->guildListPanel->ShowCreatePanel();
}
void GuildScreen::ShowCreatePanel() { StartRoutine(OpenForm()); }
void GuildScreen::ShowJoinPanel(const ResGuildList& guilds) { control->guildListPanel->ShowJoinPanel(guilds); }

// Whoever has opened another guild's page from the ranking comes back to it.
void GuildScreen::OnClickBtnClose() {
  OnClose();
  SoundManager::PlayUISound(UISoundID::BtnBack);
  if (auto ranks = GameUIRoots::Get<RankDetailPanelScreen>()) Show(ranks->mPanelRoot, true);
}

void GuildScreen::ShowProfile(uint64 role) {
  RoleInfoScreen::ShowOtherRoleInfo(
      role, mPanelRoot,
      [other = other_] {
        // Puts the guild down again for the screen that comes back. For the role's own guild this
        // is null, which leads to Init.
        ComeBackTo<GuildScreen>([other] { otherGuild = other; });
        if (GameUIRoots::Get<GuildScreen>()) TittleBar::InvokebtnClose();
        GameUIRoots::Close<RankDetailPanelScreen>();  // that has led here: it would cover the chat
      },
      false);
}

// The panels are closed while the control is still there, before the base class closes the screen.
// A second call skips them.
void GuildScreen::OnClose() {
  if (!IsClosed() && control) {
    control->guildListPanel->OnClose();
    control->guildInfoPanel->OnClose();
  }
  ScreenBase::OnClose();
}

void GuildScreen::FillBackground() {
  if (!control->Bg) return;
  auto& picture = *control->Bg;
  Show(control->textureBgPC, true);
  // Anchors at 0 and 1 with no offset stretch the picture over its whole parent.
  picture.leftAnchor.relative = picture.bottomAnchor.relative = 0;
  picture.rightAnchor.relative = picture.topAnchor.relative = 1;
  for (auto* anchor : {&picture.leftAnchor, &picture.bottomAnchor, &picture.rightAnchor, &picture.topAnchor})
    anchor->absolute = 0;
  // A ratio of 1 taken from the width makes it square: 1920 wide means 1920 high, which covers a
  // screen of 1920 by 1080.
  picture.aspectMode = AspectMode::BasedOnWidth;
  picture.aspectRatio = 1;
}

SCREEN(GuildScreen);

// ---- What a guild is

void GuildGuideScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnSingle, On<&GuildGuideScreen::OnClickBtnCreate>(this));
  BindClick(control->btnMulti, On<&GuildGuideScreen::OnClickBtnJoin>(this));
  BindClick(control->btnClose, On<&GuildGuideScreen::GoBack>(this));
  control->lblSingle->SetText(GetUIText("uiSingle"));
  control->lblMulti->SetText(GetUIText("uiMulti"));
  control->lblJoinGuild->SetText(GetUIText("uiJoinGuild"));
  control->lblCanChangeGuildLater->SetText(GetUIText("uiCanChangeGuildLater"));
  control->lblJoinGuildDesc->SetText(GetUIText("uiJoinGuildDesc"));
  control->lblAcceptRewardWhenJoinGuild->SetText(GetUIText("uiAcceptRewardWhenJoinGuild"));
  control->lblAcceptRewardDailyAfterJoinGuild->SetText(GetUIText("uiAcceptRewardDailyAfterJoinGuild"));
}

// Without a camp it calls itself again after the choice. Opening the screen first would lose the
// action, since GuildScreen then closes and reopens itself without it. The action is held by value
// because it may run long after the click.
static void InGuildScreen(std::function<void(GuildScreen&)> then) {
  if (Store()->MyCamp() == 0) return CampScreen::ChooseFor([then] { InGuildScreen(then); });
  if (auto open = GameUIRoots::Get<GuildScreen>()) return then(*open);
  GameUIRoots::Open<GuildScreen>({.post = [then] { then(*GameUIRoots::Get<GuildScreen>()); }});
}

void GuildGuideScreen::OnClickBtnCreate() {
  SoundManager::PlayUISound(UISoundID::GuildGuideBtnClick);
  InGuildScreen([](GuildScreen& guilds) { guilds.ShowCreatePanel(); });
}

void GuildGuideScreen::OnClickBtnJoin() {
  SoundManager::PlayUISound(UISoundID::GuildGuideBtnClick);
  CClientSendMessage::SendGuildListReq(1, On<&GuildGuideScreen::HandleGuildList>(this));
}

// A failed request or a reply without a list leaves the guide as it is. The list is shared with
// the action, so it lives on through a choice of camp.
void GuildGuideScreen::HandleGuildList(const CNetRecvMsg& msg) {
  auto guilds = msg.nRetCode == 0 ? msg.GetMsgDataJson<ResGuildList>() : nullptr;
  if (guilds) InGuildScreen([guilds](GuildScreen& screen) { screen.ShowJoinPanel(*guilds); });
}

SCREEN(GuildGuideScreen);
