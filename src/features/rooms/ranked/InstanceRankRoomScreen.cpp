/*
 * Runs the waiting room of a ranked floor: the floor and its rewards, a card for each seat, the
 * start or ready button and the invitations. Loading draws it once; later, messages about members
 * redraw cards and mark the button, and a change of currency recomputes the host's price. The
 * host's SelectLevelId carries the level to the guests, and selectInstanceId keeps it for the
 * look-up of monsters. AppGlobal::isServer decides who starts the game and who only reports
 * himself ready.
 */
#include "features/rooms/ranked/InstanceRankRoomScreen.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "audio/UISoundID.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_entry.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_rank.pb.h"
#include "features/items/ItemShowCompent.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/FloorRecords.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/lobby/RoomLimits.h"
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"
#include "features/rooms/ranked/InstanceRankRoomScreenControl.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/NetworkUserServer.h"
#include "features/shop/CommonBuyItem.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/MainButton.h"

using enum UISoundID;

static CustomRoomProperty& Room() { return *MultiplayManager::Instance()->RoomProperty; }

void InstanceRankRoomScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  TittleBar::ShowTittle(true, On<&InstanceRankRoomScreen::OnClickClose>(this), NameOf(Room()));
  // Exactly one of the two lists shows: a room for 5 takes teamList, a room for 6 takes
  // tenTeamList. Both limits have to move together.
  Show(control->teamList, Room().MaxRoomNum < 6);
  Show(control->tenTeamList, Room().MaxRoomNum > 5);
  // This goes before ShowBossEntry, which finds the monsters by selectInstanceId. Until
  // ShowBossDraw has set it, that is 0.
  ShowBossDraw();
  ShowBossEntry();
  ShowPassLevelReward();
  HandleUpdateRoomerInfo2UI();
  Listen(UIMsg::Room_AddRoomer, On<&InstanceRankRoomScreen::HandleUpdateRoomerInfo2UI>(this));
  Listen(UIMsg::Room_RemoveRoomer, On<&InstanceRankRoomScreen::HandleUpdateRoomerInfo2UI>(this));
  SetReadlyButton();
  Listen(UIMsg::Room_IsReady, On<&InstanceRankRoomScreen::HandleUpdatePlayerReadyState>(this));
  InitInvietListPanel();
  Listen(UIMsg::Refresh_Currency, On<&InstanceRankRoomScreen::RefreshCostItem>(this));
  RefreshCostItem();
  QevCollectClient::OpenScreen(QevCollectOpenScreenType::UIRank);
  control->playerInfoPanel->Init();
  control->playerInfoPanel->hidden = mPanelRoot;
  BindClick(control->btnTips, On<&InstanceRankRoomScreen::OnClickShowTips>(this));
}

void InstanceRankRoomScreen::OnClose() {
  // A second close must not take the title bar's close handler away again.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  TittleBar::PopCloseNoClick(On<&InstanceRankRoomScreen::OnClickClose>(this));
}

void InstanceRankRoomScreen::OnClickClose() {
  GoBack();
  MultiplayManager::Instance()->ActiveDisconnectExitRoom();
}

// ---- The floor

Shared<InstanceRankMonsterInfo> InstanceRankRoomScreen::Monsters() const {
  // The room's own RandomSeed goes into the look-up, so the monsters named here belong to the seed
  // the host chose when he made the room.
  auto& room = Room();
  return DataManager::Instance()->GetInstRankMonsterInfo(selectInstanceId, room.Difficulty, room.Rank, room.RandomSeed);
}

void InstanceRankRoomScreen::ShowBossDraw() {
  auto host = GameNetPortal::Host();
  if (!host) return;
  // The host writes the level first and then reads it back like a guest, so both go by the same
  // networked value.
  if (AppGlobal::isServer()) host->SelectLevelId.Set(Room().LevelId);
  selectInstanceId = host->SelectLevelId;
  auto level = DataManager::Instance()->GetInstById(selectInstanceId, Room().Difficulty);
  if (!level) return;
  // A level without a picture name leaves the present picture as it is.
  if (!level->lv_bosspic().empty())
    CommonUtil::LoadSprite("Prefab/UI/$LevelAndMap/$LevelPic/" + level->lv_bosspic(), control->spBossDraw);
  control->lbBossTitle->SetText(GetUIText(level->lv_name()));
  // The difficulty is itself a text key: Difficulty 2 and Rank 7 fill the line with the text of
  // "LevelWorldPrefix2" and with "7".
  control->lbBossLevel->SetText(
      GetUIText("UIInstanceRank_RoomInfo",
                {GetUIText("LevelWorldPrefix" + std::to_string(Room().Difficulty)), std::to_string(Room().Rank)}));
}

void InstanceRankRoomScreen::ShowBossEntry() {
  auto monsters = Monsters();
  // Only the first entry of the boss is shown. No monsters, an empty list or an id without a row
  // all end in null, which hides the whole block.
  auto entry = monsters && !monsters->boss_entrys.empty()
                   ? DataManager::Instance()->GetEntryById(monsters->boss_entrys[0])
                   : nullptr;
  if (entry)
    control->lbBossEntry->SetText(GetUIText(entry->entry_name()));
  else
    Show(control->BossEntryRoot, false);
}

void InstanceRankRoomScreen::ShowPassLevelReward() {
  auto host = GameNetPortal::Host();
  auto floor =
      host ? DataManager::Instance()->GetInstRankByIdByDiffByRank(host->SelectLevelId, Room().Difficulty, Room().Rank)
           : nullptr;
  if (!floor) return Show(control->PassLevelRewardRoot, false);
  auto grid = control->PassLevelRewardGrid;
  // The old items go first, or a second call would add the rewards once more.
  TransformExtension::DestroyAllChild(grid->object);
  for (auto& [item, isFirst] : RewardsOf(*floor, AppGlobal::isJustCliect()))
    ItemShowCompent::CopyItemShowCompent(item.itemId, item.itemNum, grid->object)->SetIconScale(0.6f);
  grid->RepositionLater();
}

void InstanceRankRoomScreen::OnClickShowTips() {
  // The rules are worked out now and kept as text in the callback, so the dialog doesn't depend on
  // the monsters after this.
  if (auto monsters = GameNetPortal::Host() ? Monsters() : nullptr)
    GameUIRoots::ShowHelperDialog("13", nullptr, [text = monsters->Rules()] { GameUIRoots::AddPage(text, ""); });
}

// ---- Members

// The host begins once everybody is ready.
static void MarkStart(const SceneObject& button) {
  // A guest's button is left alone here; OnClickReadly marks it by his own flag.
  if (AppGlobal::isServer()) MarkMain(button, MultiplayManager::Instance()->IsAllPlayerReadly());
}

void InstanceRankRoomScreen::HandleUpdateRoomerInfo2UI() {
  using Click = Action<Handle<SceneObject>>;
  const Click showMenu(this, [this](Handle<SceneObject> info) { control->playerInfoPanel->Open(info); });
  // The cards are dealt out anew below, so an old entry could lead to a card that now shows
  // somebody else.
  teamBattleRoomItemDic.clear();
  std::vector<std::pair<uint64, Handle<NetworkUserData>>> seats;
  for (auto& [client, member] : GameNetPortal::Instance()->ConnectPlayerDic) seats.emplace_back(client, member);
  // Members come first and empty pairs fill up the rest: 3 members in a room for 5 give 2 open
  // seats. The maximum keeps a member from being cut off should there be more of them than
  // MaxRoomNum.
  seats.resize(std::max(seats.size(), static_cast<size_t>(Room().MaxRoomNum)));
  teamBattleRoomItems.Fill(control->grid, control->roomerInfoPrefab, seats, [&](auto& card, auto& seat) {
    if (seat.second) {
      card->Init(seat.second, nullptr, showMenu);
      teamBattleRoomItemDic[seat.first] = card;
    } else {
      // An open seat gets the click that invites instead of the one that opens the member menu.
      card->Init(nullptr, On<&InstanceRankRoomScreen::OnClickOpenInvitePanel>(this), nullptr);
    }
  });
  MarkStart(*control->btnReadly);
  control->inviteMenu->RefreshFriends();
  // A panel that is open when it stops being of use, after somebody came or went, is closed from
  // here.
  if (control->btnCloseInviteMask->ActiveSelf() && !control->inviteMenu->IsOfUse())
    control->inviteMenu->CloseBefore(control->btnCloseInviteMask,
                                     On<&InstanceRankRoomScreen::OnClickCloseInvitePanel>(this));
}

void InstanceRankRoomScreen::HandleUpdatePlayerReadyState(const Message<UIMsg>& message) {
  auto client = message.data.As<uint64>();
  // A message without a client id, or for a client without a card, changes no card; the button is
  // marked all the same, since it depends on all members.
  if (auto card = client ? teamBattleRoomItemDic.Or(*client) : nullptr) card->UpdatePlayerReadyInfo();
  MarkStart(*control->btnReadly);
}

void InstanceRankRoomScreen::SetReadlyButton() {
  if (AppGlobal::isServer()) {
    BindClick(control->btnReadly, On<&InstanceRankRoomScreen::OnClickStartGame>(this));
    control->lbReadly->SetText(GetUIText("UIPvpRoom_BattleStart"));
  } else {
    BindClick(control->btnReadly, On<&InstanceRankRoomScreen::OnClickReadly>(this));
    control->lbReadly->SetText(GetUIText("uiTeamBattleGameReady"));
  }
}

void InstanceRankRoomScreen::OnClickStartGame() {
  // RefreshCostItem has set the flag beforehand. If the host can't pay, the guests are told as
  // well, and he is offered the exchange instead of the battle.
  if (haveEnoughItem) return MultiplayManager::Instance()->StartInstanceRankGame();
  Tip("UIInstanceRank_ItemEnough");
  NetworkUserServer::Local()->HostLacksSealClientRpc();
  GameUIRoots::Instance->CommonBuyItem->InitExchangeInstanceRankItem();
}

void InstanceRankRoomScreen::OnClickReadly() {
  auto own = GameNetPortal::Instance()->LocalUser();
  if (!own) return;
  // The label and the mark below read the flag after it has turned: from false to true gives the
  // "be ready" text and takes the main mark off.
  own->IsReady.Set(!own->IsReady);
  control->lbReadly->SetText(GetUIText(own->IsReady ? "uiTeamBattleGameBeReady" : "uiTeamBattleGameReady"));
  MarkMain(*control->btnReadly, !own->IsReady);  // Enter doesn't take it back
}

void InstanceRankRoomScreen::RefreshCostItem() {
  const bool isHost = AppGlobal::isServer();
  Show(control->costLabel, isHost);
  // Guests don't pay, so they count as having enough. For the host, a price that can't be told
  // keeps the last answer, which is false at the beginning.
  haveEnoughItem = !isHost || ShowFloorPrice({control->costIcon}, {control->costLabel}).value_or(haveEnoughItem);
}

// ---- Invitations

void InstanceRankRoomScreen::InitInvietListPanel() {
  control->rightMenuTweener->SetProgress(1);  // out
  control->inviteMenu->Init({.channels = GameInviteControl::AllChannels(), .tabSound = IntstanceRankChangeChannel});
  BindClick(control->btnCloseInviteMask, On<&InstanceRankRoomScreen::OnClickCloseInvitePanel>(this));
}

void InstanceRankRoomScreen::OnClickOpenInvitePanel() {
  // The tween starts at local position zero, so being there means the panel is open and a further
  // click has nothing to do.
  if (control->rightMenuTweener->object->localPosition == Vector3()) return;  // it is in
  Show(control->btnCloseInviteMask, true);
  control->inviteMenu->RefreshFriends();
  // Progress 1 is out, so playing in reverse brings the panel in and playing forward sends it
  // away.
  control->rightMenuTweener->PlayReverse();
}

void InstanceRankRoomScreen::OnClickCloseInvitePanel() {
  Show(control->btnCloseInviteMask, false);
  control->rightMenuTweener->PlayForward();
}

SCREEN(InstanceRankRoomScreen);
