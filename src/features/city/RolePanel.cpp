/*
 * Keeps the hero's side of the city screen up to date: name, level and money, red points, buttons
 * that come and go, and the offer of better equipment. The methods read the current state from the
 * store and the managers and write it into the controls. Two things are remembered between calls:
 * the last gold with its running roll, and the offered piece in curItemVo. UpdateRecommendTip
 * starts an offer and OnClickRecommendCancel ends it; the other ways of ending one go through that
 * method, so the slide and the clean-up stay in one place.
 */
#include "app/AppGlobal.h"
#include "app/GameRunner.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/TimeUtil.h"
#include "core/TimerBehaviour.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/RoleLevel.h"
#include "data/TableEnums.h"
#include "data/data_effectCfg.pb.h"
#include "data/data_equip.pb.h"
#include "engine/scene/Time.h"
#include "features/activities/ChargeRewardInfoManager.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/friends/FriendScreen.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guide/GuideMgr.h"
#include "features/guide/RecommendManager.h"
#include "features/guild/LabourUnionManager.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "fx/EffectManager.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/bars/MainPlayerVisualEffect.h"
#include "ui/redpoints/RedPointManager.h"

// ---- Who he is, and what he has

void MainCityScreen::UpdateRoleInfo(bool isMsg_) {
  auto store = Store();
  auto& role = *store->RoleBaseInfo;
  SetTxt(control->labelName, CommonUtil::Typed(role.name()));
  SetTxt(control->labelLevel, store->GetLevelShow());
  const auto level = RoleLevel::Of(role);
  SetTxt(control->labelExp, level.ExpText());
  control->ExpSlider->SetValue(level.ExpShare());
  ShowGold(role.gold(), isMsg_);
  SetTxt(control->labelDiamond, role.diamond());
  SetTxt(control->labelHunyu, role.hunyu());
  SetTxt(control->labelFightForce, store->FightForce());
  ShowBloodBottles();
  // A negative energy is shown as 0.
  SetTxt(control->lblLotteryNum, std::max(0, store->GetRoleEnergyCurrent()));
  PlayerInfoItem::LoadCampIcon(role.camp(), control->spCamp, 1);
}

// A gain rolls in, as long as it can be read digit by digit.
void MainCityScreen::ShowGold(int32 gold, bool isMsg_) {
  constexpr int32 kMostDigits = 99999;
  // The new amount is stored before any return, so the next gain is counted from it. From 500 to
  // 800 by message the label rolls; down to 300 it is set at once.
  const int32 before = std::exchange(coinTemp, gold);
  // Has to come before Stop: a message about something else would otherwise break off a roll that
  // is still running.
  if (isMsg_ && gold == before) return;
  // An older roll would go on writing its own amounts over the new one.
  Stop(goldRoll_);
  if (isMsg_ && gold > before && gold <= kMostDigits) {
    SoundManager::PlayUISound(UISoundID::GoldAdd);
    Restart(goldRoll_, GoldChangeEff(before, gold));
  } else {
    SetTxt(control->labelGold, Ex::ChangeCurrencyByW(gold));
  }
}

Routine MainCityScreen::GoldChangeEff(int32 from, int32 to) {
  constexpr float kTime = 2;  // s
  SoundManager::PlaySound(100015);
  // The share grows with time, not with frames: from 500 to 800, one second in, it is 0.5 and the
  // label says 650.
  for (float share = 0; share < 1; share += Time::deltaTime / kTime) {
    SetTxt(control->labelGold, Ex::ChangeCurrencyByW(from + ToInt(static_cast<float>(to - from) * share)));
    AWAIT(NextFrame());
  }
  // The loop ends before share 1 is ever written, so the exact amount is set here.
  SetTxt(control->labelGold, Ex::ChangeCurrencyByW(to));
  // The label's effect is a template; a copy flashes and is gone after 3 seconds, so several gains
  // can each have their own.
  auto flash = control->labelGoldEff->Copy(control->labelGoldEff->Parent());
  flash->SetActive(true);
  Destroy(flash, 3);
}

void MainCityScreen::Msg_RoleLevelUp() {
  constexpr int32 kLevelUp = 14021;
  auto row = DataManager::Instance()->GetEffect(kLevelUp);
  // Without the row neither the effect nor the hero's new visual level is set.
  if (!row) return Logger::Error(LoggerChannel::LOADING_CHANNEL, "There is no effect ", kLevelUp);
  auto hero = AppGlobal::m_MainPlayer;
  EffectManager::Instance()->AttachEffect(hero->m_EntityGo, row->path(), 5);
  if (hero->m_MainPlayerVisualEffect) hero->m_MainPlayerVisualEffect->SetRoleLevel(Store()->RoleBaseInfo->level());
}

void MainCityScreen::ShowHeadIcons() {
  if (!Store()->HeadIconInfo()->EquipHeadshot) return;  // the server still has to say it
  HeadIconInfo::SetSelfHeadshotIcon(control->spHeadIcon);
  HeadIconInfo::SetSelfHeadframesIconWithLv(control->spHeadframe, control->spLvFrame);
  HeadIconInfo::SetSelfTitleIcon(control->spTitle, control->lbTitle, true, 2.2f);
}

void MainCityScreen::ShowBloodBottles() {
  const int32 bottles = Store()->GetRoleBagItemVoQtyByDataId(kDiamonds);
  SetTxt(control->labelBloodBottle, Ex::ChangeCurrencyByW(std::max(0, bottles)));
}

void MainCityScreen::UpdatePanel() {
  ShowBloodBottles();
  UpdateRecommendTip();
  UpdateChatSystemRedpoint();
  ShowTimeLimitedMall();
}

// The black market has its button for the hour in which it is open.
void MainCityScreen::ShowTimeLimitedMall() {
  // The comparison is strict, so 3601 keeps the button through second 3600: opened at 10:00:00, it
  // is still there at 11:00:00 and gone at 11:00:01.
  constexpr int64 kOpen = 3601;  // s
  auto shop = Store()->ShopInfo;
  const bool isOpen = shop && TimeUtil::GetDateTime() / 1000 - shop->flash_store_last_open_time() < kOpen;
  auto button = control->btnTimeLimitedMall->object;
  // The grid is laid out again only if the button has really come or gone.
  if (button->ActiveSelf() == isOpen) return;
  button->SetActive(isOpen);
  control->grFuncIcons->Reposition();
}

// ---- Red points

void MainCityScreen::MsgUpdateRedPoint() {
  using enum FunctionType;
  auto red = RedPointManager::Instance();
  auto& skills = red->SkillRedPointState();
  auto& cores = red->SoulCoreRedPointState();
  auto isOpen = [](FunctionType type) { return DataManager::Instance()->IsFunctionOpen(type); };
  // A function that isn't open yet never lights its daily point.
  auto daily = [&](FunctionType type) { return isOpen(type) && red->CheckNeedShowDailyRefreshRedPoint(type); };
  // A mask of three bits, 28 in all. The soul core's own point asks for bit 1 as well, 29, so it
  // can light up while this part of the skill point's test stays dark.
  constexpr uint8 kCanGrow = 4 | 8 | 16;
  const bool hasPassport = red->EnablePassportScreenRedPoint();
  // Each row pairs a point with its condition, and the loop below writes true as well as false, so
  // a point whose reason is gone goes out. A new point needs just a row here.
  const std::pair<Handle<SceneObject>, bool> points[] = {
      {control->goBagRedPoint, red->EquipCheckNeedShow() || red->EnableBagEquipResolveRedPoint() || red->RcRedPoint()},
      {control->goSkillRedPoint, skills.CheckNeedShow() || cores.CheckNeedShow(kCanGrow) || red->TalentTree()},
      {control->goSoulcoreRedPoint, cores.CheckNeedShow(1 | kCanGrow) || red->EnableBagSoulCoreResolveRedPoint()},
      {control->goCastingRedPoint, red->CastingRedPointState().CheckNeedShow()},
      {control->goQuestRedPoint, red->EnableQuestScreenRedPoint()},
      {control->goMailRedPoint, red->MailRedPointState().CheckNeedShow()},
      {control->goHandbookRedPoint, red->EnableHandbookScreenRedPoint()},
      {control->exchangeRedPoint, red->ExchangeShopRedPoint().CheckNeedShow()},
      {control->goDrawCardRedPoint, daily(DrawCard) || red->CheckAllSoulCoreDrawPoolCost()},
      {control->goWanFaRedPoint, daily(WanFa)},
      {control->goMultiplayRedPoint, daily(MultiPlay) || (isOpen(MultiPlay) && (red->HavePassportDailyQuestReward ||
                                                                                red->HavePassportSeasonQuestReward))},
      {control->goPassportRedPoint, hasPassport},
      {control->goPassportTopRightRedPoint, hasPassport},
      {control->goActivityCalendarRedPoint, red->HaveActivityCalendarReward},
      {control->goCalendarFoldedRedPoint, red->HaveActivityCalendarReward},
      {control->goHeadIconRedPoint, red->EnableHeadIconRedPoint()},
  };
  for (auto& [point, show] : points) point->SetActive(show);
  OnRefreshNpcChatFuncRedPoint();
  UpdateRedPointRightBtnGrid();
}

void MainCityScreen::OnMsgRedPointRefresh(const Message<UIMsg>& message) {
  auto red = RedPointManager::Instance();
  // The message has to carry a RedPointType; the result is dereferenced without a test.
  const auto changed = *message.data.As<RedPointType>();
  // The condition comes as a function, so it is worked out only if its type was meant and its
  // function is open. Otherwise the points keep their present state.
  auto show = [&](RedPointType type, FunctionType function, auto isOn, std::initializer_list<Handle<SceneObject>> at) {
    if ((changed != RedPointType::ALL && changed != type) || !DataManager::Instance()->IsFunctionOpen(function)) return;
    const bool on = isOn();
    for (auto& point : at) point->SetActive(on);
  };
  show(RedPointType::PAYSHOPSCREEN, FunctionType::Shop, [&] { return red->EnablePayShopScreenRedPoint(); },
       {control->goPayShopRedPoint, control->goPayShopTopRightRedPoint});
  show(RedPointType::EVENTSCREEN, FunctionType::Event, [&] { return red->EnableEventScreenRedPoint(); },
       {control->goEventScreenRedPoint, control->goEventTopRightRedPoint});
  show(RedPointType::FASHIONSCREEN, FunctionType::FashionSystem, [&] { return red->EnableFashionScreenRedPoint(); },
       {control->goFashionScreenRedPoint});
  if (changed == RedPointType::ALL || changed == RedPointType::ChargeReward)
    control->goChargeRewardRedPoint->SetActive(red->HaveChargeReward);
  // Runs for whatever type has changed, so the points of the table there are refreshed with each
  // of these messages.
  MsgUpdateRedPoint();
}

void MainCityScreen::UpdateChatSystemRedpoint() {
  const bool show = RedPointManager::Instance()->EnableChatFriendRedPoint();
  control->goChatRedPoint->SetActive(show);
  const bool hasNews = show || FriendScreen::HasNew();
  // The chat's point is already set; only a change of the friends' point makes the grid worth
  // laying out again.
  if (control->goFriendRedPoint->ActiveSelf() == hasNews) return;
  control->goFriendRedPoint->SetActive(hasNews);
  UpdateRedPointRightBtnGrid();
}

void MainCityScreen::ShowChargeReward() {
  auto info = Store()->EventInfoManager()->ChargeRewardInfoManager();
  control->btnChargeReward->object->SetActive(
      info->IsInit() && DataManager::Instance()->IsFunctionOpen(FunctionType::ChargeReward) && !info->IsAllClaimed());
  control->gridTopRight->Reposition();
}

// ---- Better equipment

void MainCityScreen::UpdateRecommendTip() {
  auto panel = control->recommendPanel;
  // While this holds, an open offer is hidden but curItemVo is kept, so the same piece comes back
  // afterwards instead of a new one from the list.
  const bool mustWait = !GuideMgr::BNotInGuide() || CurrentPushPop;  // it would lie below that
  if (panel->object->ActiveSelf()) {
    if (mustWait || !curItemVo) panel->object->SetActive(false);
    return;
  }
  auto recommended = RecommendManager::Instance();
  // Emptying the list makes the tip appear once for what has gathered. In the guild's hall the
  // list is left alone, so the tip can still come in the city. This stands before the return for
  // mustWait, which doesn't hold the tip back.
  if (!recommended->EquipListMore.empty() && !LabourUnionManager::Find()) {  // the guild's hall has no menu
    recommended->EquipListMore.clear();
    control->equipMoreTip->SetActive(true);
  }
  if (mustWait) return;
  auto piece = curItemVo ? curItemVo : recommended->GetOneEquipFromEquipList();  // it was hidden
  if (!piece) return;
  curItemVo = piece;
  panel->object->SetActive(true);
  if (panel->tPos) {
    // OnClickRecommendCancel leaves the tween running backwards, and a reset goes to the start of
    // the current direction. Reset first, and the panel would begin at the wrong end.
    panel->tPos->PlayForward();
    panel->tPos->ResetToBeginning();  // of that direction
  }
  auto& row = *piece->eData;
  ItemShowCompent::UpdateItemIcon(row.id(), panel->itemIcon->spIcon, panel->itemIcon->spQuality);
  SetTxt(panel->lbItemName, GetUIText(row.name()));
  DataManager::GetQualityInfoColor(ItemOREquipQuality{row.quality()}, panel->lbItemName->color);
}

void MainCityScreen::OnClickRecommendSure() {
  Click();
  if (!curItemVo) return;
  auto store = Store();
  auto recommended = RecommendManager::Instance();
  // Agreeing covers more than the piece on show: the whole bag is offered to the list, and
  // whatever beats the worn piece is put on.
  for (auto& [id, piece] : store->RoleBagEquips) recommended->AddEquipToRecommendList(piece);
  // Walks over a copy, so the list itself may change during the loop without spoiling the
  // iteration.
  for (auto& piece : std::vector(recommended->EquipList)) {
    const uint64 id = piece->eInfo->item_info().id();
    if (!store->GetRoleBagItemVoById(id, BagShowType::BagShowType_Item)) continue;
    // Read anew for each piece, so it is compared with what is worn at that moment. An empty place
    // takes the piece without a comparison.
    auto worn = store->GetRoleEquipByWearPos(piece->eData->wear_pos(), false);
    if (worn && !recommended->IsBetter(*piece, *worn)) continue;  // that has grown meanwhile
    store->PutOnEquip(id);
    RedPointManager::Instance()->EquipHidePoint(static_cast<int32>(id), EquipRedPoint::GetNewEquip);
    EquipBagScreen::SendWearEquip();
  }
  EquipBagScreen::SendWearEquip();
  OnClickRecommendCancel();
}

// The offer slides away, even if the city is hidden meanwhile.
void MainCityScreen::OnClickRecommendCancel() {
  constexpr float kSlide = 0.2f;  // s
  // The test for a piece has to come first. Without one no timer would start, and a flag set here
  // would stay true and block later closings. During the 0.2 seconds of the slide a second call
  // ends here.
  if (!curItemVo || std::exchange(ClosingRecommendPanel, true)) return;
  if (control->recommendPanel->tPos) control->recommendPanel->tPos->PlayReverse();
  TimerBehaviour::After(kSlide, Action<>(this, [this] {
                          // The piece is let go only after the slide, so until then curItemVo
                          // still names what the panel shows.
                          control->recommendPanel->object->SetActive(false);
                          curItemVo = nullptr;
                          ClosingRecommendPanel = false;
                        }));
}

void MainCityScreen::HandleEquipPuton(const Message<UIMsg>& message) {
  // A message without a piece gives null and changes nothing. Otherwise the offer goes once
  // something better than it has been put on.
  auto worn = message.data.Or(Shared<RoleBagItemVo>());
  if (worn && curItemVo && RecommendManager::Instance()->IsBetter(*worn, *curItemVo)) OnClickRecommendCancel();
}

void MainCityScreen::Msg_UpdateEquip() {
  Store()->NeedRefreshRepeat = true;
  Msg_BagDelItem();
  // The offer is withdrawn if its piece has left the bag or is already worn, which a wear_pos
  // above 0 tells.
  if (curItemVo && (!Store()->GetRoleBagItemVoById(curItemVo->eInfo->item_info().id(), BagShowType::BagShowType_Item) ||
                    curItemVo->eInfo->equip_spec_info().wear_pos() > 0))
    OnClickRecommendCancel();
}

void MainCityScreen::Msg_BagDelItem() {
  auto blink = control->taRoleBag;
  if (!blink) return;
  const bool isFull = Store()->IsBagFull();
  blink->SetEnabled(isFull);
  // Switched off in the middle of a blink, it would keep an in-between look; this puts it at the
  // end of its course.
  if (!isFull) blink->Sample(1);
}
