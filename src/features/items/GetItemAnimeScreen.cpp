/*
 * Plays the reward animation as a routine that takes entries from the front of rewardList until
 * none are left. For a package it sends a use request and waits; OnMsgItem_Get puts the contents
 * at the front of the same list, so the loop carries on with them. isOpeningPackage ties the
 * routine to that answer, and isShowSoulCore makes it wait for the card that ShowCard plays. A
 * click closes the screen only after the routine has set isAbleClick.
 */
#include "features/items/GetItemAnimeScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "content/ResourceManager.h"
#include "core/UIMsg.h"
#include "cs/cs_item.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/render/Renderer.h"
#include "features/draws/DrawEffects.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/items/GetItemAnimeScreenControl.h"
#include "net/send/Common.h"
#include "net/send/Items.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"

using enum UISoundID;

// Packages with one soul core each.
static bool IsPackage(int32 item) { return item == kCoreParcel || item == kGoldenCoreParcel; }

// With an empty list nothing opens, and onCloseCallback is not called either.
void GetItemAnimeScreen::ShowGetReward(const std::vector<ItemShowVo>& itemList, Action<> onCloseCallback) {
  if (itemList.empty()) return;
  GameUIRoots::Open<GetItemAnimeScreen>({.post = [=] {
    auto screen = GameUIRoots::Get<GetItemAnimeScreen>();
    screen->SetShowReward(itemList);
    screen->onCloseCallback_ = onCloseCallback;
    screen->StartRoutine(screen->ShowReward());
  }});
}

void GetItemAnimeScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  for (auto& hidden : {c.hint, c.block, c.goChest, c.goPackage, c.goPurplePackage, c.goGoldPackage,
                       c.tweenSoulCore->object, c.templateReward->object})
    Show(hidden, false);
  BindClick(c.btnClose, On<&GetItemAnimeScreen::OnClickClose>(this));
  Listen(UIMsg::Item_Get, [this](const Message<UIMsg>& message) {
    // Without an opening under way the message is ignored, because OnMsgItem_Get removes the front
    // entry and would take a reward instead of the package.
    if (isOpeningPackage) OnMsgItem_Get(**message.data.As<Shared<Proto::CS::ItemUseGeneralRes>>());
  });
}

void GetItemAnimeScreen::OnClickClose() {
  if (isAbleClick) OnClose();
}
void GetItemAnimeScreen::OnClose() {
  // Together with the exchange below, which empties the field before the call, this keeps the
  // callback from running twice.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  std::exchange(onCloseCallback_, nullptr)();
}

// Packages of the same id are merged and opened with one request: entries of 3 and 2 become one of
// 5. They count as five icons, one for each core inside.
void GetItemAnimeScreen::SetShowReward(const std::vector<ItemShowVo>& itemList) {
  size_t icons = 0;
  for (auto& item : itemList) {
    auto known = std::ranges::find(rewardList, item.itemId, &ItemShowVo::itemId);
    if (IsPackage(item.itemId) && known != rewardList.end())
      known->itemNum += item.itemNum;
    else
      rewardList.push_back(item);
    icons += IsPackage(item.itemId) ? static_cast<size_t>(item.itemNum) : 1;
  }
  PrepareIcons(icons);
}

// The pool only grows. Icons that already carry a reward stay visible, so it can be called in the
// middle of the animation.
void GetItemAnimeScreen::PrepareIcons(size_t count) {
  if (itemList_.size() >= count) return;
  while (itemList_.size() < count) itemList_.push_back(AddChild(control->gridReward->object, control->templateReward));
  control->gridReward->Reposition();
  for (auto& icon : itemList_)
    if (!icon->mItemVo) Show(icon, false);
}

Routine GetItemAnimeScreen::ShowReward() {
  AWAIT(Seconds(0.2f));
  auto& c = *control;
  Show(c.block, true);
  Show(c.goChest, true);
  SoundManager::PlayUISound(ChestOpen);
  AWAIT(Seconds(1.5f));
  int32 fromPackage = 0;
  // Shared with the callback, which may still write to it after this routine has ended. After one
  // refusal the remaining packages appear as ordinary icons.
  const auto isRefused = MakeShared<bool>(false);  // the others would be, too
  for (size_t next = 0; !rewardList.empty(); next++) {
    if (IsPackage(rewardList[0].itemId) && !*isRefused) {
      // A copy, since OnMsgItem_Get removes the front entry while this routine waits.
      const ItemShowVo package = rewardList[0];
      Show(c.goPackage, true);
      Show(package.itemId == kCoreParcel ? c.goPurplePackage : c.goGoldPackage, true);
      SoundManager::PlayUISound(SoulcorePackageOpen);
      // Set before sending, so that the answer finds the flag in place.
      isOpeningPackage = true;
      CClientSendMessage::SendItemUseGeneralReq(package.itemId, package.itemNum,
                                                [isRefused](bool opened) { *isRefused = !opened; });
      // Refused or without an answer it stays closed in the bag.
      auto server = CClientSendMessage::GameLogicProcessLayer();
      // Polls every 0.1 s for about 15 s at most, and stops early on success, refusal or a lost
      // connection.
      for (float waited = 0; isOpeningPackage && !*isRefused && server->IsConnected() && waited < 15; waited += 0.1f)
        AWAIT(Seconds(0.1f));
      // A flag still set means the package was not opened: it stays in front and is shown as an
      // icon itself. Otherwise the next itemNum rewards came out of it, so a stack of 3 allows
      // three cards. Clearing the flag also shuts out a late answer.
      fromPackage = std::exchange(isOpeningPackage, false) ? 0 : package.itemNum;
      for (auto& part : {c.goPackage, c.goPurplePackage, c.goGoldPackage}) Show(part, false);
      // An answer without rewards can leave the list empty, and front() needs an entry.
      if (rewardList.empty()) break;
    }
    const ItemShowVo reward = rewardList.front();
    rewardList.pop_front();
    auto data = DataManager::Instance();
    auto row = data->GetItemInfo(reward.itemId);
    if (fromPackage > 0) {
      fromPackage--;
      const bool isCore = row && row->type() == Proto::Com::IT_SoulCore;
      if (auto core = isCore ? data->GetSoulcoreInfo(row->effect_value()) : nullptr) {
        SetCardShow(*core);
        // The icon appears only after the card is gone.
        AWAIT(Until([this] { return !isShowSoulCore; }));
      }
    }
    // A package may hold more than was reckoned with, so the icon for this index is ensured here.
    PrepareIcons(next + 1);
    auto& icon = itemList_[next];
    icon->SetItemIcon(reward.itemId, reward.itemNum, nullptr, true);
    icon->SetNameAndNumColor();
    Show(icon, true);
    icon->infoParent = c.itemInfoTra;
    icon->BindClick();
    icon->PlayTween();
    // An item without a table row still gets its icon, but no sound.
    if (row) SoundManager::PlayUISound(row->quality() >= 4 ? ItemHighPop : ItemNormalPop);
    AWAIT(Seconds(0.12f));
  }
  isAbleClick = true;
  Show(c.hint, true);
  Show(c.block, false);
}

void GetItemAnimeScreen::OnMsgItem_Get(const Proto::CS::ItemUseGeneralRes& reply) {
  rewardList.pop_front();
  // Pushed in reverse to keep their order: C, B, A to the front gives A, B, C ahead of the older
  // rewards.
  for (int32 i = reply.reward_size() - 1; i >= 0; i--)
    rewardList.push_front({reply.reward(i).data_id(), reply.reward(i).count()});
  // ShowReward waits for this flag, so the opened package stays in view for another 2.5 s.
  control->Invoke(Action<>(this, [this] { isOpeningPackage = false; }), 2.5f);
}

// ---- The card of a soul core

void GetItemAnimeScreen::SetCardShow(const Data::Soulcore& core) {
  auto& c = *control;
  isShowSoulCore = true;
  Show(c.tweenSoulCore, true);
  Show(c.goSpr, false);
  ShowOnly(c.roleBack_eff, -1);  // that of the core before
  c.lbSoulCoreFirstName->SetText(GetUIText(core.first_name()));
  c.lbSoulCoreLastName->SetText(GetUIText(core.last_name()));
  const std::string english = GetUIText(core.eng_name());
  Show(c.lbSoulCoreEngName, !english.empty());
  c.lbSoulCoreEngName->SetText(DrawRewardsPanel::GetQualityColor(core.quality()) + english);
  c.gridSoulCoreName->Reposition();
  Show(c.goCherishEff, core.is_cherish());
  c.spSoulCoreType->spriteName = DrawRewardsPanel::GetSprName(core.type());
  c.lbSoulCoreType->SetText(DrawRewardsPanel::SetSoulCoreType(core.type()));
  CommonUtil::PictureSwitch(c.spSoulCoreQuality, DrawRewardsPanel::GetQualityPic(core.quality()));
  c.lbSoulCoreLine->SetText(GetUIText(core.stage_lines()));

  TransformExtension::DestroyImmediateAllChild(c.goSpr);
  // Two neighbouring ids share a picture, stored under the even one: 1204 and 1205 both load 1204.
  const std::string id = std::to_string(core.id() - core.id() % 2);
  const std::string path = "arts/effect/$soulcore/$soulcore_" + id + "/soulcore_" + id + ".prefab";
  // The row is captured by reference and must outlive the loading.
  auto loaded = [this, &core, path](Shared<ResLoadParams>, Handle<Object> copyFrom) {
    if (!copyFrom) Console::Error("There is no picture of the soul core: " + path);
    ShowCharacter(copyFrom.As<SceneObject>(), core);
  };
  ResourceManager::Instance()->LoadResource(path, Action<Shared<ResLoadParams>, Handle<Object>>(this, loaded));
}

// The card is started even without a picture; otherwise isShowSoulCore would stay set and
// ShowReward would wait forever.
void GetItemAnimeScreen::ShowCharacter(Handle<SceneObject> character, const Data::Soulcore& core) {
  constexpr int32 kAboveCard = 47;
  if (character) {
    auto figure = AddChild(control->goSpr, character);
    const auto meshes = figure->GetAllBelow<MeshRenderer>(true);
    for (auto& renderer : meshes) renderer->sortingOrder = kAboveCard;
    if (meshes.empty()) DrawRewardsPanel::ShowFlatFigure(figure, core, kAboveCard);
  }
  StartRoutine(ShowCard(core.quality()));
}

// Above quality 4 the special effect runs for 2 s before the figure appears, otherwise 0.1 s. With
// the 2 s of display a card takes about 4 s or 2.1 s.
Routine GetItemAnimeScreen::ShowCard(int32 quality) {
  auto& c = *control;
  const bool isSpecial = quality > 4;
  if (!isSpecial) SoundManager::PlayUISound(CommonCardShow);
  Show(isSpecial ? c.goSpecialEff : c.goNormalEff, true);
  if (auto colours = isSpecial ? nullptr : c.goNormalEff->Get<DrawEffectColorChange>())
    colours->ChangeColor(SoulCore_QUALITY{quality});
  AWAIT(Seconds(isSpecial ? 2 : 0.1f));
  Show(c.goSpr, true);
  c.goSpr->GetOrAdd<DrawSpineAniShow>()->Init(0.5f);
  c.tweenSoulCore->Play();
  SetRoleBackEff(quality);
  Show(c.goSpecialEff, false);
  Show(c.goNormalEff, false);
  AWAIT(Seconds(2));
  // Lets ShowReward continue with the icon of this core.
  isShowSoulCore = false;
  Show(c.tweenSoulCore, false);
}

// Qualities count from 1 and the effects from 0, so quality 5 picks entry 4.
void GetItemAnimeScreen::SetRoleBackEff(int32 quality) { ShowOnly(control->roleBack_eff, quality - 1); }

SCREEN(GetItemAnimeScreen);
