/*
 * Runs the lobby of the trial, from the view of the current run to the way into a room.
 * InitLanguage and OnLoadSuccess bind messages and buttons; UpdateProgress then fills the page
 * from the store, and the server is asked for the season and, if few are left, for images. Whether
 * a run is in progress decides the price, the text of the enter button and whether layer and score
 * are shown. News of friends, of the room and of the season arrives as messages, not as results of
 * the calls made here.
 */
#include "features/trial/TheTrialOfBraveScreen.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "content/ResourceManager.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/RoleLevel.h"
#include "data/data_warrior_trial_score.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/OnceMore.h"
#include "features/rooms/RoomScreen.h"
#include "features/rooms/hall/BaseRoomPanel.h"
#include "features/rooms/hall/RoomControl.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserServer.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveControl.h"
#include "features/versus/PvpRoomScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "net/send/Trials.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/MainButton.h"

using Lobby = TheTrialOfBraveScreen;

class CreateRoomInfoScreen;
class SocialScreen;

namespace {
// Colour tags for label text. A tag holds until the next one, so kPlain also ends a highlight.
constexpr const char* kNoted = "[F7E5BE]";
constexpr const char* kPlain = "[B7B2AD]";
}  // namespace

void Lobby::InitLanguage() {
  ScreenBase::InitLanguage();
  Listen(UIMsg::OtherRole_Info, On<&Lobby::HandleOtherRoleInfo>(this));
  // A friend added or removed is no special case: the same handler serves all three events.
  for (auto event : {UIMsg::Friend_ListGet, UIMsg::Friend_List_Add, UIMsg::Friend_List_Reduce})
    Listen(event, On<&Lobby::FillFriends>(this));
  Listen(UIMsg::TTOB_RoomIn, On<&Lobby::HandleInRoom>(this));
  Listen(UIMsg::TTOB_otherPlayerModeFinish, On<&Lobby::OtherPlayerLoadFinish>(this));
  // The new state travels in the message as a number, and 0 is taken if there is none.
  Listen(UIMsg::TTOB_otherPlayerStateSwitch,
         {this,
          [this](Msg message) { SetOtherPlayerState(static_cast<TTOBOtherPlayerState>(message.data.Or<int32>(0))); }});
  Listen(UIMsg::TTobSeasonInfo, On<&Lobby::OnMsg_TTOBSeasonInfo>(this));
  Listen(UIMsg::TTobRankList, On<&Lobby::RefreshDragArea>(this));
}

void Lobby::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // A new day runs Update, which asks the server again instead of keeping yesterday's data on the
  // page.
  Listen(DayMsg::NewDay, On<&Lobby::Update>(this));
  Listen(UIMsg::Refresh_Currency, On<&Lobby::ShowTicket>(this));
  enterMultipStart = false;
  auto& c = *control;
  BindClick(c.btnEnter, On<&Lobby::OnClickEnter>(this));
  BindClick(c.btnClose, On<&Lobby::OnClickClose>(this));
  BindClick(c.btnRank, On<&Lobby::OnClickRank>(this));
  BindClick(c.chatBtn, On<&Lobby::OnClickBtnChatSystem>(this));
  BindClick(c.friendOKBtn, On<&Lobby::EnterGameClick>(this));
  BindClick(c.friendCloseBtn, On<&Lobby::FriendClose>(this));
  UpdateProgress();
  BindClick(c.invitationPlayerList->toggleFriend, On<&Lobby::ShowFriendItemToggle>(this));
  BindClick(c.invitationPlayerList->toggleChannel, On<&Lobby::ShowChannelItemToggle>(this));
  BindClick(c.invitationPlayerList->toggleLately, On<&Lobby::ShowLatelyItemToggle>(this));
  BindClick(c.inroomBtn, On<&Lobby::InroomBtnClick>(this));
  BindClick(c.pvpCloseBtn, [](Handle<SceneObject>) { GameNetPortal::Instance()->StopConnection(true); });
  BindClick(c.closebtnLobby, {this, [this] { Show(control->lobbyPanel, false); }});
  BindClick(c.addItemBtn, {this, [this] { Show(control->invitationPlayerList, true); }});
  BindClick(c.prepareBtn, On<&Lobby::PrepareOnClick>(this));
  BindClick(c.btnSystemHelper, On<&Lobby::OnClickShowRule>(this));
  BindClick(c.deletePlayer, On<&Lobby::OnClickRemoveRoomer>(this));
  ClientInroomAtTTOB();
  CClientSendMessage::SendTheTrialOfBraveSeasonInfoReq(AppGlobal::GetChannelId());
  auto* images = Store()->invatesDic.Find(Proto::CS::IT_TTOBImage);
  // Three images in the store are enough; with fewer, or without a list, new ones are requested.
  if (!images || images->size() <= 2) AskForImages();
  QevCollectClient::OpenScreen(QevCollectOpenScreenType::UIBossRush);
  control->StartRoutine(Greet());
  OnceMore::Instance()->ComeIntoLobby();
}

// Asks for images of players of about the role's level.
void Lobby::AskForImages() {
  const auto own = RoleLevel::Own();
  const auto levels = MirrorLevels::Of(own.level, own.last);
  CClientSendMessage::SendInstanceLuanRuReq(levels.min, levels.max, own.isPeak, 3, Proto::CS::IT_TTOBImage, false, 0,
                                            0);
}

// What the server says of the run would change the room that he waits in.
void Lobby::Update() {
  if (!MultiplayManager::Instance()->GetRoomSetting()) CClientSendMessage::SendTheTrialOfBraveInfoReq();
  CClientSendMessage::SendTheTrialOfBraveSeasonInfoReq(AppGlobal::GetChannelId());
  ShowLastSeasonTip();
}

// ---- Before a room

void Lobby::UpdateProgress() {
  auto store = Store();
  auto& c = *control;
  // Drops an image chosen earlier, since InvitationImage puts its role into this list.
  store->warriorFriends.clear();
  ShowWorldDifficulty();
  SetTxt(c.lbGold, store->TTOBStoreCoin());
  ShowTicket();
  RfreshArchiveArea(IsRunning());

  // Emptied first, or each refresh would add the same awards once more.
  TransformExtension::DestroyImmediateAllChild(c.awardGrid->object);
  auto list = c.awardGrid->object->GetAbove<ScrollView>();
  // Without a run the order is 0, so the awards of layer 1 are shown, at the chosen difficulty.
  for (auto& award : DataManager::Instance()->GetTTOBCurLevelAwardListByOrder(
           std::max(store->TheTrialOfBraveOrderID(), 1), store->TTOBDiff))
    ItemShowCompent::CopyItemShowCompent(award.itemId, award.itemNum, c.awardGrid->object, list)->SetIconScale(0.7f);
  c.awardGrid->Reposition();
  ShowRewardsLeft();
}

void Lobby::ShowRewardsLeft() {
  auto store = Store();
  const int32 used = store->receivedRewardsCnt, most = store->ReceivedRewardsMax();
  // Shows what is left: with 3 of 10 used it reads 7/10 in the plain colour. Once all are used,
  // the 0 takes kWarningTag, and the kPlain behind it keeps the colour from running on into the
  // maximum.
  control->rewardTimes->SetText(GetUIText("uiTheTrialOfBraveScreen_lbRewardTimes") + " " +
                                (used < most ? kPlain : kWarningTag) + std::to_string(most - used) + kPlain + "/" +
                                std::to_string(most));
}

void Lobby::ShowWorldDifficulty() {
  auto tables = DataManager::Instance();
  const int32 mode = Store()->DifficultyMode();
  Show(control->worldDiff, mode != 0);
  // Mode 0 only hides the mark; no icon, name or effect is looked up for it.
  if (mode == 0) return;
  control->worldDiffSp->spriteName = tables->GetHardModeIconName(mode, false).second;
  control->worldDiff->SetText(tables->GetHardModeNameWithColor(mode));
  const std::string effect = tables->GetHardModeEffectPath(mode);
  if (effect.empty()) return;
  // The effect is handed to HardModeEffectRes once it is loaded, so name and icon do not wait for
  // it.
  ResourceManager::Instance()->LoadResource(
      effect, {this, [this](Shared<ResLoadParams>, Handle<Object> loaded) { HardModeEffectRes(loaded); }});
}

void Lobby::HardModeEffectRes(Handle<Object> loaded) {
  auto effect = loaded.As<SceneObject>();
  if (!effect) return;
  // The page can be filled more than once, so the earlier copy goes first; otherwise effects would
  // pile up on the label.
  if (HardModeEffect) Destroy(HardModeEffect);
  HardModeEffect = effect->Copy(control->worldDiff->object);
  // Scale and place are taken from the loaded original again, now that the copy hangs under the
  // label.
  HardModeEffect->localScale = effect->localScale;
  HardModeEffect->localPosition = effect->localPosition;
  HardModeEffect->SetActive(true);
}

bool Lobby::IsRunning() {
  // Doors that wait while the order is still 0 count as a run too. TheTrialOfBraveDiff::IsOpen
  // makes the same test, so the two must be changed together.
  return Store()->TheTrialOfBraveOrderID() != 0 || !Store()->TheTrialOfBraveNextOrderDoors.empty();
}
// True outside a room, and in one for a host whose run is in progress; a mere client in a room
// gets false.
bool Lobby::NeedsNobody() { return !AppGlobal::isInPvp || (IsRunning() && !AppGlobal::isJustCliect()); }

// Going on with a run costs nothing.
void Lobby::ShowTicket() {
  const auto [item, count] = TTOBManager::Ticket();
  // The real price is set first, and for a run in progress the last lines put a white 0 over it.
  // The other way round, the price would come back.
  control->itemNeed->InitItemWithNum(item, count, nullptr);
  MarkMain(control->btnEnter, IsRunning() || TTOBManager::HasTicket());
  if (!IsRunning()) return;
  control->itemNeed->itemNum->color = Color::white;
  control->itemNeed->itemNum->SetText("0");
}

void Lobby::RfreshArchiveArea(bool show) {
  auto store = Store();
  auto& c = *control;
  Show(c.archiveArea, show);
  Show(c.noRun, !show);
  c.btnEnterLb->SetText(
      GetUIText(show ? "uiTheTrialOfBraveScreen_ContinueGameBtn" : "uiTheTrialOfBraveScreen_StartGameBtn"));
  if (!show) return;
  // A run whose doors wait at order 0 is shown as layer 1.
  c.lbCurLevel->SetText(
      GetUIText("uiTheTrialOfBraveScreen_lbLayer", {std::to_string(std::max(store->TheTrialOfBraveOrderID(), 1))}));
  auto row = DataManager::Instance()->GetWarriorTrialScore(store->TTOBDiff, store->DifficultyMode());
  c.monsterLevel->SetText(GetUIText("uiTheTrialOfBraveScreen_lbBaseScore") + kNoted +
                          std::to_string(row->score_base()));
  c.scoregetspeed->SetText(GetUIText("uiTheTrialOfBraveScreen_lbGetScoreSpeed") + kNoted + "+" +
                           std::to_string(row->score_time_ratio()) + "%");
  c.lbDiff->SetText(GetUIText("uiTheTrialOfBraveScreen_lbDiffNum", {TTOBManager::LevelOf(*row)}));
}

void Lobby::OnClickEnter() {
  SoundManager::PlayUISound(UISoundID::BtnLevelStart);
  // Set before the screen opens, so that the mode is already BossRush when it does.
  MultiplayManager::Instance()->SetPlayerMode(MultiplayerType::BossRush);
  GameUIRoots::Open<CreateRoomInfoScreen>();
}

void Lobby::OnClickClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  // The instance is quit and a room's connection stopped before the screen itself closes.
  BattleSceneManager::Instance()->OnInstanceQuitRes();
  if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);
  OnClose();
}

void Lobby::OnClickBtnChatSystem() {
  Click();
  GameUIRoots::Open<SocialScreen>();
}

void Lobby::InroomBtnClick() {
  // The callback looks up the hall, so it needs the screen to be open. SetRoomPanel comes first,
  // so that lastPanel is cleared on the panel just set and not on an earlier one.
  GameUIRoots::Open<RoomScreen>({.post = [] {
    auto hall = GameUIRoots::Get<RoomScreen>();
    hall->SetRoomPanel(hall->control->lobbyPanel);
    hall->curRoomPanel->lastPanel = nullptr;  // back to the trial, not to all that could be played elsewhere
  }});
}

void Lobby::OnClickShowRule(Handle<SceneObject> button) {
  // Opened without a button, the rules make no sound.
  if (button) SoundManager::PlayUISound(UISoundID::BossRushRule);
  // Stays set as long as the dialog is open. Closing it clears the flag first and then gives
  // TellOfSeason its turn.
  readsRules_ = true;
  GameUIRoots::ShowHelperDialog("14", {this, [this] {
                                         readsRules_ = false;
                                         TellOfSeason();
                                       }});
}

SCREEN(TheTrialOfBraveScreen);
