/*
 * Draws the city's areas and their gifts from the AreaInfo in the store, and passes on the
 * player's wish to open an area or take a gift. Update is the centre: it runs on loading, after
 * the gift and chest messages and when the opening sequence ends, and hands the same info to the
 * button, area and gift refreshes. Blocks, gifts and the lists in the info are matched by areaId.
 */
#include "features/chapters/AreaPizzaScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_area.pb.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "core/ex/SceneChores.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_area_unlock.pb.h"
#include "engine/physics/Collider.h"
#include "features/chapters/AreaPizzaScreenControl.h"
#include "features/items/ItemShowCompent.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/City.h"
#include "ui/ExFunctionOpen.h"
#include "ui/Refuse.h"

// "item,count": its picture, and how many.
static void ShowGift(const std::string& gift, Handle<Sprite> icon, Handle<Label> count) {
  // "1001,5" gives the picture of 1001 and "x5". Without a second part, or with a null label, the
  // count stays as it was.
  const auto parts = Split(gift, ',');
  ItemShowCompent::UpdateItemIcon(Ex::ParseInt(parts[0]), icon, nullptr);
  if (count && parts.size() > 1) count->SetText("x" + std::to_string(Ex::ParseInt(parts[1], 1)));
}

// ---- Its parts

void AreaBlockItem::Refresh(AreaLook state) {
  CurAreaState = state;
  const bool isActive = state == AreaLook::Active, isLocked = state == AreaLook::Locked;
  Ex::SetActiveWithArpha(spArea, isActive);
  Ex::SetActiveWithArpha(spAreaLocked, isLocked);
  // The click that tells what opens the area is bound to this object, so its collider is live just
  // in the locked look.
  if (auto body = spAreaLocked->Get<BoxCollider>()) body->SetEnabled(isLocked);
  Ex::SetActiveWithArpha(spAreaNeedActive, state == AreaLook::Waiting);
  Ex::SetActiveWithArpha(spAreaBlack, !isActive);
  Show(spAreaBoss, !isActive);
  Show(goAreaBossBg, isLocked);
  Show(goAreaBossBgSelect, state == AreaLook::Waiting);
}

void AreaGiftItem::Refresh(bool isGet, bool isUnlock, bool haveButterfly, bool alreadyGetAll) {
  constexpr float kShade = 0.6549f;
  static const Color gray(kShade, kShade, kShade, kShade), yellow(0.9804f, 0.8627f, 0.6353f);
  // A taken gift loses its light until all are taken; then each unlocked one is lit again.
  const bool isLit = isUnlock && (!isGet || alreadyGetAll);
  Show(spLevelBgLight, isLit);
  Show(spSandLine, isUnlock);
  Show(goIsGet, isGet);
  Show(spGiftBgLight, isUnlock && !isGet);
  Show(spButterfly, haveButterfly);
  lbChapter->color = lbLevel->color = isLit ? yellow : isGet ? Color::white : gray;
  auto row = DataManager::Instance()->GetAreaUnlockByid(areaId);
  if (!row) return;
  const std::string& level = row->open_level();  // "1011" opens with the first level of the first chapter
  // "1024" gives "2" and "-4", the third and fourth characters. Anything shorter leaves both
  // labels as they are.
  if (level.size() >= 4) {
    lbChapter->SetText(level.substr(2, 1));
    lbLevel->SetText("-" + level.substr(3, 1));
  }
  ShowGift(row->item_id(), spGiftIcon, lbGiftCount);
}

// ---- The screen

static void TellWhatOpens(int32 area) {
  auto row = DataManager::Instance()->GetAreaUnlockByid(area);
  // "1024,1" names level 1024 at difficulty 1. A missing row or a missing second part tells
  // nothing.
  const auto parts = Split(row ? row->open_level() : "", ',');  // level and difficulty
  if (parts.size() >= 2) ExFunctionOpen::TellLevelToWin(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]));
}

void AreaPizzaScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  for (auto& block : control->areaBlockItems)
    if (block) BindClick(block->spAreaLocked, [area = block->areaId](auto) { TellWhatOpens(area); });
  BindClick(control->btnActiveArea, On<&AreaPizzaScreen::OnClickActive>(this));
  BindClick(control->btnGetAreaGift, On<&AreaPizzaScreen::OnClickGift>(this));
  BindClick(control->btnGetAreaFinalChest, On<&AreaPizzaScreen::OnClickFinalChest>(this));
  BindClick(control->btnClose, On<&AreaPizzaScreen::GoBack>(this));
  Listen(UIMsg::Area_HandleGetAreaGift, On<&AreaPizzaScreen::Update>(this));
  Listen(UIMsg::Area_HandleGetAreaChest, On<&AreaPizzaScreen::Update>(this));
  Listen(UIMsg::Area_AreaTimelineStrat, On<&AreaPizzaScreen::OnTimelineStart>(this));
  Listen(UIMsg::Area_AreaTimelineEnd, On<&AreaPizzaScreen::OnTimelineEnd>(this));
  auto info = Store()->AreaInfo();
  refreshFinalGift(info && info->is_chest_get() == 1);
  Update();
}

void AreaPizzaScreen::InitLanguage() {
  SetTxt(control->lbBtnUnlock, GetUIText("UIPizza_BtnUnlock"));
  SetTxt(control->lbBtnGift, GetUIText("UIPizza_BtnGift"));
}

void AreaPizzaScreen::Update() {
  // Both are hidden first, so that without info no button from an earlier refresh stays.
  Show(control->btnActiveArea, false);
  Show(control->btnGetAreaGift, false);
  auto info = Store()->AreaInfo();
  if (!info) return;
  refreshBtnState(*info);
  refreshAreaState(*info);
  refreshAreaGiftState(*info);
}

// Shows one of the two buttons: new areas come before gifts.
void AreaPizzaScreen::refreshBtnState(const Proto::Com::AreaInfo& info) {
  // With area 4 waiting and the gift of area 2 untaken, only btnActiveArea shows; the gift's turn
  // comes once no area waits.
  const bool canOpen = std::ranges::any_of(
      control->areaBlockItems, [&](auto& block) { return block && Has(info.areaunlock_infos(), block->areaId); });
  const bool hasGift = std::ranges::any_of(control->areaGiftItems, [&](auto& gift) {
    return gift && Has(info.areaactive_infos(), gift->areaId) && !Has(info.area_gift_infos(), gift->areaId);
  });
  Show(control->btnActiveArea, canOpen);
  Show(control->btnGetAreaGift, !canOpen && hasGift);
}

void AreaPizzaScreen::refreshAreaState(const Proto::Com::AreaInfo& info) {
  // Locked is asked first, and an area in neither list is taken as open.
  for (auto& block : control->areaBlockItems)
    if (block)
      block->Refresh(Has(info.areaunactive_infos(), block->areaId) ? AreaLook::Locked
                     : Has(info.areaunlock_infos(), block->areaId) ? AreaLook::Waiting
                                                                   : AreaLook::Active);
}

void AreaPizzaScreen::refreshAreaGiftState(const Proto::Com::AreaInfo& info) {
  auto& gifts = control->areaGiftItems;
  // Counted in a round of its own, because the Refresh of each gift needs to know whether all are
  // taken.
  size_t taken = 0, opened = 0;
  for (auto& gift : gifts) {
    taken += Has(info.area_gift_infos(), gift->areaId);
    opened += Has(info.areaactive_infos(), gift->areaId);
    // Waiting areas count too: with 8 gifts, 3 active areas and 1 waiting, opened is 4 and the
    // sand stands at 4 / 8 = 0.5.
    opened += Has(info.areaunlock_infos(), gift->areaId);
  }
  const bool hasAll = taken == gifts.size();
  bool isMarked = false;  // the next one to take
  for (auto& gift : gifts) {
    const bool isGet = Has(info.area_gift_infos(), gift->areaId), isActive = Has(info.areaactive_infos(), gift->areaId);
    // The first untaken gift of an active area in list order: with 1 to 3 active and 1 taken, it
    // is 2.
    const bool isNext = !isGet && isActive && !isMarked;
    isMarked |= isNext;
    gift->Refresh(isGet, isActive, isNext, hasAll);
  }
  Show(control->goSandButterfly, hasAll);
  Show(control->goSandEffRoot, opened > 0);
  if (opened == 0) return;
  isAllAreaOpen = opened >= gifts.size();
  constexpr const char* kSand = "AreaPizzaScreen_sand_ani_01";
  auto sand = control->animSandEff;
  if (!sand || gifts.empty() || !sand->Play(kSand)) return;
  auto state = sand->State(kSand);
  // The clip serves as a gauge: it is started so that its time can be set, and speed 0 holds it at
  // the share given below.
  state->speed = 0;
  state->SetNormalizedTime(static_cast<float>(opened) / static_cast<float>(gifts.size()));
}

void AreaPizzaScreen::refreshFinalGift(bool isGet) {
  const std::string chest = DataManager::Instance()->GetGlobalValue(GlobalType::OPENBOX, "");
  // Once the chest is taken, its label gets the "already" text below instead of a count, hence the
  // null.
  ShowGift(chest, control->spFinalGiftIcon, isGet ? nullptr : control->lbFinalGiftCount);
  Show(control->btnGetAreaFinalChest, !isGet);
  Show(control->goFinalGiftEff, !isGet);
  control->spFinalGiftIcon->color = isGet ? Color::black : Color::white;
  if (isGet) control->lbFinalGiftCount->SetText(GetUIText("uiCampScreenAlreadyGet"));
}

void AreaPizzaScreen::OnClickActive(Handle<SceneObject>) {
  SoundManager::PlayUISound(UISoundID::BtnAreaActive);
  Store()->AreaActiveMainCity();
}
void AreaPizzaScreen::OnClickGift(Handle<SceneObject>) {
  SoundManager::PlayUISound(UISoundID::BtnGetAreGift);
  auto info = Store()->AreaInfo();
  // The return ends the loop, so one press asks for one gift, the first in block order. The Update
  // after the gift message offers the button again while another is left.
  for (auto& block : control->areaBlockItems)
    if (block && Has(info->areaactive_infos(), block->areaId) && !Has(info->area_gift_infos(), block->areaId))
      return CClientSendMessage::SendGetAreaGiftReq(block->areaId);
}
void AreaPizzaScreen::OnClickFinalChest(Handle<SceneObject>) {
  Refuse(isAllAreaOpen ? "PushTipHowToGetAreaFinalChest2" : "PushTipHowToGetAreaFinalChest");
}

// The city shows how the area opens.
void AreaPizzaScreen::OnTimelineStart() { Show(control, false); }
void AreaPizzaScreen::OnTimelineEnd() {
  // Redrawn while still hidden, so that the screen comes back with the new state.
  Update();
  Show(control, true);
}
SCREEN(AreaPizzaScreen);
