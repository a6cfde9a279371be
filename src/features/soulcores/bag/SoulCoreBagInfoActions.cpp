// What can be done with the soul core that a panel shows.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/unit/FightForce.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "data/data_yoke.pb.h"
#include "features/city/MainCityScreen.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/SkillLinkSoulCoreItem.h"
#include "features/soulcores/SkillLInkTips.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCorePreviewScreen.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "features/soulcores/bag/SoulCoreBagEquip.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/MainButton.h"
#include "ui/widgets/Prices.h"

using enum SoulCorepBagPanelType;

// Decides which buttons a shown soul core gets, and carries out the clicks on them. SetBagButtons
// works on the open bag screen, SetLinkButtons on the panel's own control, where the panel type
// also picks what the equip button does. Both read mItemInfo without testing it, so a core must be
// set before either runs. Equipping and unequipping also take their target from the shared
// s_SelectBagItem, the chosen socket, and end in a request to the server without touching the
// local records.
static bool HasMark(int32 id, RedPointMask marks) {
  return RedPointManager::Instance()->SoulCoreRedPointState().CheckPointOneTrue(id, marks);
}

// ---- In the bag: its screen has the buttons

// Levels of its skills, or their limits, can still be raised.
static bool CanFuse(const Shared<SoulCoreItemVo>& core) {
  if (!Ex::IsAllSkillFull(core.Get(), -1)) return true;
  const Data::Soulcore& row = *core->sData;
  // Reached only when the skills are full. From layer 1 on, what counts is whether the core is not
  // yet cherished and its row names a cherish_id; below that, whether the skill total is still
  // under what the limits can be raised to.
  if (row.layer() >= 1) return !row.is_cherish() && row.cherish_id();
  return SoulCoreUtils::GetSouldCoreSkillTotalBBlv(*core) < SoulCoreUtils::GetSkillTotalLimitAddMax(row);
}

void SoulCoreBagInfo::SetBagButtons() {
  auto screen = GameUIRoots::Get<SoulCoreBagScreen>();
  if (!screen) return;
  auto& bag = *screen->control;
  auto tables = DataManager::Instance();
  const SoulCoreInfo& info = *mItemInfo->sInfo;
  const Data::Soulcore& row = *mItemInfo->sData;
  const bool isFighter = SoulCoreUtils::IsFighter(row);
  const int32 quality = row.quality();
  bag.btnSoulCoreProtect->SetValue(info.protect);

  // The last step depends on quality: at ProgLv 5 a core of quality 2 is finished, while one of
  // quality 3 goes on to 10.
  const bool isAdvanced = info.ProgLv >= (quality <= 2 ? 5 : 10);
  // Even below the last step the button needs a table row for the next one, so a core without such
  // a row gets no button.
  const bool canAdvance = isFighter && !isAdvanced && tables->IsFunctionShow(FunctionType::SoulCoreAdvance) &&
                          tables->GetSoulcoreProgressConsum(row.id(), info.ProgLv + 1);
  auto here = tables->GetSoulcoreExpInfo(info.StarLv, info.Lv, quality);
  const bool canRise = isFighter && here && here->upgrade_exp() >= 1;
  // A star spans ten levels, so the next star is looked up by its last level: at StarLv 2 this
  // asks for star 3 at level 30.
  const bool hasNextStar = isFighter && tables->GetSoulcoreExpInfo(info.StarLv + 1, info.StarLv * 10 + 10, quality);
  // Nothing is left to gain in level: no experience to fill, no further star, and the level at its
  // star's limit, such as 50 at StarLv 5.
  const bool isAtEnd = isFighter && !canRise && !hasNextStar && info.Lv == info.StarLv * 10;
  const bool canFuse = isFighter && !canRise && CanFuse(mItemInfo);
  // When everything is finished, one button stands for it all, and the separate full buttons for
  // advancing and upgrading are held back below.
  const bool isAllFull = isFighter && isAdvanced && isAtEnd && !canFuse;
  Show(bag.btnSoulCoreAdvanced, canAdvance);
  Show(bag.spSoulCoreAdvancedRedpoint, canAdvance && SoulCoreBagItem::CanAdvanced(*mItemInfo));
  Show(bag.btnSoulCoreAdvancedFull, isFighter && isAdvanced && !isAllFull);
  // Raise picks between this button and the next, so they never show together: 0 is for breach, 1
  // for sublimation, which also needs a quality above 2.
  Show(bag.btnSoulCoreBreach, hasNextStar && info.Raise == 0 && tables->IsFunctionShow(FunctionType::SoulCoreSublime));
  Show(bag.btnSoulCoreSublimation,
       hasNextStar && info.Raise == 1 && quality > 2 && tables->IsFunctionShow(FunctionType::SoulCoreAwaken));
  Show(bag.btnSoulCoreUpgrade, canRise);
  Show(bag.btnSoulCoreUpgradeFull, isAtEnd && !isAllFull);
  Show(bag.btnSoulCoreFuse, canFuse);
  Show(bag.btnSoulCoreAllFull, isAllFull);
  // Comes after the Show calls, so that the grid is laid out with the final set of buttons.
  bag.soulCoreCultivateBtnGrid->Reposition();
  ButtonAndTxt::ShowButtonLight(bag.soulCoreCultivateBtnGrid, false);
  Show(bag.goBagSoulCoreBreachRedPoint, HasMark(info.Id, SoulCoreRedPointPos::EquipSoulCoreCanUpgrade));
  Show(bag.goBagSoulCoreLevelUpRedPoint, HasMark(info.Id, SoulCoreRedPointPos::EquipSoulCoreCanLvUp));
}

// ---- On the screen of skill links

void SoulCoreBagInfo::SetLinkButtons() {
  auto& c = *mControl;
  auto socket = SkillLinkSoulCoreItem::s_SelectBagItem;
  // Only a filled socket on the links screen counts as placed; an empty socket or another panel
  // type gets the equip button instead of change, unequip and cultivate.
  const bool isPlaced = infoPanelType == SkillLinkSoulcore && socket && socket->soulcoreInfo;
  Show(c.btnSoulCoreEquip, !isPlaced);
  // Looks for a worn core with the same id and layer, which may be this very core or a twin of it.
  // The one in the chosen socket doesn't count as elsewhere, since it is the one to be replaced.
  auto same = Store()->GetSoulCoreWearInSkillByLayer(mItemInfo->sData->id(), mItemInfo->sData->layer());
  const bool isElsewhere = same && !(socket && socket->soulcoreInfo && socket->soulcoreInfo->id == same->id);
  MarkMain(*c.btnSoulCoreEquip, infoPanelType != SoulCoreEquip || !isElsewhere);  // that skill would lose it
  // One button, two uses: in the equip panel it places the core, in other panels it opens the list
  // to choose from. It is bound anew on each call because the panel type can change.
  BindClick(c.btnSoulCoreEquip, infoPanelType == SoulCoreEquip
                                    ? Action<Handle<SceneObject>>(On<&SoulCoreBagInfo::OnClickSoulCoreEquip>(this))
                                    : Action<Handle<SceneObject>>(On<&SoulCoreBagInfo::OnClickSoulCoreChange>(this)));
  Show(c.btnSoulCoreChange, isPlaced);
  Show(c.btnSoulCoreUnequip, isPlaced);
  Show(c.btnSoulCoreCultivate, isPlaced);
  Show(c.cultivateRedPoint, isPlaced && HasMark(mItemInfo->sInfo->Id, 4 | 8 | 16));
  Show(c.soulCoreHandleBtnGrid, !Store()->isLimitState);
  c.soulCoreHandleBtnGrid->Reposition();
  ButtonAndTxt::ShowButtonLight(c.soulCoreHandleBtnGrid, false);
}

void SoulCoreBagInfo::OnClickSoulCoreEquip() {
  auto store = Store();
  auto socket = SkillLinkSoulCoreItem::s_SelectBagItem;
  const Data::Soulcore& row = *mItemInfo->sData;
  const int32 id = mItemInfo->sInfo->Id, old = socket->soulcoreInfo ? socket->soulcoreInfo->id : 0;
  // A core that is already worn skips both checks below and goes straight to the request.
  if (!store->IsSoulCoreWearInSkillById(id)) {
    auto same = store->GetSoulCoreWearInSkillByLayer(row.id(), row.layer());
    // A twin may not be worn twice, except when it sits in the chosen socket and makes way for
    // this one.
    if (same && same->id != old) return Refuse("uiSoulcore_sample");
    auto oldCore = store->GetSoulCoreBagItemVoById(old);
    // The cost as it would be after the swap. With 20 in use, a new core of 6, a reduction of 2
    // and an old core of 4, it is 20 + 6 - 2 - 4 = 20, which still fits a maximum of 20.
    const int32 cost =
        store->SoulCoresCost + row.cost() - store->SoulNeedLess() - (oldCore ? oldCore->sData->cost() : 0);
    // If the socket holds a core that isn't found in the bag, its cost can't be taken off, so the
    // limit isn't applied here.
    if ((!old || oldCore) && cost > store->SoulCoresCostMax()) return Refuse("uiHunGe_NotEnough");
  }
  SoundManager::PlayUISound(UISoundID::BtnInlay);
  CClientSendMessage::SendSoulcoreEquipReq(socket->skillLinkID, socket->skillPosID, socket->num, id);
}

void SoulCoreBagInfo::OnClickSoulCoreUnequip() {
  auto socket = SkillLinkSoulCoreItem::s_SelectBagItem;
  SoundManager::PlayUISound(UISoundID::BtnTakeOf);
  CClientSendMessage::SendSoulcoreUnequipReq(socket->skillLinkID, socket->skillPosID, socket->num,
                                             mItemInfo->sInfo->Id);
}

void SoulCoreBagInfo::OnClickSoulCoreChange(Handle<SceneObject> btn) {
  // A null btn means the call came from code and not from a touch.
  if (btn) Click();
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  if (!screen) return;
  screen->soulCoreEquip->ShowEquipPanel();
  screen->ShowSoulCoreDetail(false);
}

void SoulCoreBagInfo::OnClickSoulCoreCultivate() {
  Click();
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  if (!screen) return;
  // The id is copied now, because the panel may show another core, or none, by the time the
  // callback runs. The links screen is tested again there for the same reason.
  GameUIRoots::Open<SoulCoreBagScreen>({.post = [screen, id = mItemInfo->sInfo->Id] {
    GameUIRoots::Get<SoulCoreBagScreen>()->OpenCardCultivate(id);
    if (screen) Show(screen->mPanelRoot, false);
  }});
}

// ---- What binds it to others

void SoulCoreBagInfo::SetFetter() {
  auto& c = *mControl;
  const int32 yoke = mItemInfo->sData->yoke_id();
  const bool isCounted = infoPanelType == SkillLinkSoulcore && yoke > 0;
  Show(c.btnSoulCoreFetter, yoke > 0);
  Show(c.spFetterProgress, isCounted);
  // Cleared before the early return, or the counts of the core shown before would stay.
  SetTxt(c.lbSoulCoreFetterCount, "");
  SetTxt(c.lbSoulCoreFetterMax, "");
  if (!isCounted) return;
  const int32 star = Store()->CheckSoulCoreYoke(*mItemInfo);
  const auto levels = DataManager::Instance()->GetSoulcoreYokeInfo(yoke);
  // If CheckSoulCoreYoke gives 5 and the levels need 2, 4 and 6, two are reached: the labels read
  // 2 and /3, and the bar is filled to two thirds.
  const auto reached = std::ranges::count_if(levels, [&](auto& level) { return level->effect_star() <= star; });
  SetTxt(c.lbSoulCoreFetterCount, static_cast<int32>(reached));
  SetTxt(c.lbSoulCoreFetterMax, "/" + std::to_string(levels.size()));
  // Without levels the division would be by zero, so the bar is left as it is.
  if (c.spFetterProgress && !levels.empty())
    c.spFetterProgress->fillAmount = static_cast<float>(reached) / static_cast<float>(levels.size());
}

void SoulCoreBagInfo::OnClickSoulCoreFetter() {
  Click();
  if (!mItemInfo) return;
  // Compares the objects themselves, not their ids: a core with a matching id that isn't the bag's
  // own record is not the player's.
  const bool isOwn = Store()->GetSoulCoreBagItemVoById(mItemInfo->sInfo->Id) == mItemInfo;  // else: the handbook's
  ShowFetter(mItemInfo->sData->yoke_id(), isOwn);
}
void SoulCoreBagInfo::OnClickYokeItem(int32 yokeId) {
  Click();
  if (yokeId > 0) ShowFetter(yokeId, true);
}

void SoulCoreBagInfo::ShowFetter(int32 yokeId, bool withCores) {
  auto screen = GameUIRoots::Get<SoulCoreBagScreen>();
  // Tips that were loaded once are kept on the bag screen and used again; without that screen they
  // are loaded on each call.
  if (screen && screen->mSoulCoreFetterTips) return screen->mSoulCoreFetterTips->ShowFetterTips(yokeId, withCores);
  auto show = [this, yokeId, withCores](Handle<SceneObject> loaded) {
    auto tips = loaded->Get<SkillLInkTips>();
    // The screen is looked up again, since it may have opened or closed during the load.
    if (auto bag = GameUIRoots::Get<SoulCoreBagScreen>()) bag->mSoulCoreFetterTips = tips;
    auto& above = *mControl->infoPanels.back();
    // Lifts the tips above the topmost panel of this one while keeping their own order. Over depth
    // 50 and sortingOrder 3, two panels get 1050 and 13, then 1051 and 14. Needs at least one
    // entry in infoPanels.
    for (int32 i = 0; auto& panel : tips->infoPanels) {
      panel->depth = above.depth + i + 1000;
      panel->sortingOrder = above.sortingOrder + 10 + i++;
    }
    tips->ShowFetterTips(yokeId, withCores);
  };
  AttachAsset("Prefab/UI/$SkillLinkScreen/SoulCoreFetterTips.prefab", GameUIRoots::Instance->fixedLayout4,
              {this, show});
}

// ---- Trying it

void SoulCoreBagInfo::SetEnterTrialRoomShow(bool flag) { Show(mControl->btnEnterTrialRoom, flag); }

void SoulCoreBagInfo::OnClickEnterTrialRoom() {
  constexpr int32 kTrialRoom = 1900001;
  // Read before a screen is closed below, as this panel may go with it; nothing after the closing
  // reads its fields.
  const int32 dataId = mItemInfo->sData->id();
  if (infoPanelType == SoulCorePreview) {
    if (auto preview = GameUIRoots::Get<SoulCorePreviewScreen>()) {
      preview->CloseLastPanel();
      // Handed over before the preview closes, since the callback is stored on that screen.
      MainCityScreen::loadSuccessCallback = preview->afterTrial;
    }
    GameUIRoots::Close<SoulCorePreviewScreen>();
  } else if (infoPanelType == SoulCoreBag) {
    GameUIRoots::Close<SoulCoreBagScreen>();
  }
  Store()->HandlerTrialRoomEnterRes(kTrialRoom, dataId);
}
